namespace Tests;

public sealed class Chapter1Map4Walkthrough() : BossWalkthrough(Chapter1Map4.Recipe)
{
    protected override string[] InterruptingEvents => [BossBird.DamageEventName];
}
