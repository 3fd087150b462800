namespace Tests;

public sealed class Chapter3Map5Walkthrough() : BossWalkthrough(Chapter3Map5.Recipe)
{
    protected override string[] InterruptingEvents => [BossKirin.StunEventName, BossKirin.WeakStunEventName];

    protected override void AssertNothingIsLeft(GameDriver game, string when)
    {
        base.AssertNothingIsLeft(game, when);
        var kirin = game.The<BossKirin>();
        SceneObject[] effects = [kirin.GravityBallEffect.Object, kirin.TractorBeamRoot, kirin.AbsorbBeamRoot, kirin.RapidShootEffect];
        Assert.Empty(effects.Where(effect => effect.ActiveSelf).Select(effect => $"{effect.Name} after {when}"));
        Assert.False(Partner.Instance.Fetters.IsBeingAbsorbed, when);
    }
}
