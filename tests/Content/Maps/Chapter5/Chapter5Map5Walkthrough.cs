namespace Tests;

public sealed class Chapter5Map5Walkthrough() : BossWalkthrough(Chapter5Map5.Recipe)
{
    protected override string[] InterruptingEvents => [BossTiger.StunEventName];

    protected override void AssertNothingIsLeft(GameDriver game, string when)
    {
        base.AssertNothingIsLeft(game, when);
        Assert.DoesNotContain(game.All<BossTigerSword>(), sword => sword.IsShowing);
        Assert.True(game.The<BossTigerThunderSkyEffect>().IsStopped, $"The storm outlasts {when}.");
    }
}
