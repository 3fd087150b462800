namespace Tests;

public sealed class Chapter6Map7Walkthrough() : BossWalkthrough(Chapter6Map7.Recipe)
{
    protected override bool ReturnsFetters => false;
}
