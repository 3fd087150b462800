namespace Tests;

public sealed class Chapter6Map6Walkthrough() : BossWalkthrough(Chapter6Map6.Recipe)
{
    protected override string[] InterruptingEvents => [BossRival.StunEventName];

    protected override void Interrupt(GameDriver game, string eventName)
    {
        // In phase 2 he takes any stun for an arrow's, and warns when it doesn't add up with the arrows and the broken stands.
        game.Expect("矢によるスタン回数が想定外です").Expect("壊れた弓矢台の数が不正です");
        game.The<BossRival>().SendStunEvent();
    }

    protected override void Kill(BossBase boss) => ((BossRival)boss).ForcedKill();

    protected override void AssertNothingIsLeft(GameDriver game, string when)
    {
        base.AssertNothingIsLeft(game, when);
        Assert.False(game.All<BossTigerSword>().Exists(sword => sword.IsShowing), $"A sword outlasts {when}.");
    }
}
