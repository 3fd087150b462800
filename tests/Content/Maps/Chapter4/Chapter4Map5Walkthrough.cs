namespace Tests;

public sealed class Chapter4Map5Walkthrough() : BossWalkthrough(Chapter4Map5.Recipe)
{
    protected override string[] InterruptingEvents => [BossDragon.DamageByRockEventName];
}
