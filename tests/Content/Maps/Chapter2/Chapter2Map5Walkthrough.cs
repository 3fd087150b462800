namespace Tests;

public sealed class Chapter2Map5Walkthrough() : BossWalkthrough(Chapter2Map5.Recipe)
{
    protected override string[] InterruptingEvents => [BossGiant.StunEventName];

    protected override void Interrupt(GameDriver game, string eventName) => game.The<BossGiant>().Stun();
}
