namespace Tests;

public sealed class Chapter6Map4Walkthrough() : BossWalkthrough(Chapter6Map4.Recipe)
{
    protected override string[] InterruptingEvents => [BossBird.DamageEventName];
}
