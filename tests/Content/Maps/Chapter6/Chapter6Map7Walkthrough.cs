namespace Tests;

public sealed class Chapter6Map7Walkthrough() : BossWalkthrough(Chapter6Map7.Recipe)
{
    protected override bool ReturnsFetters => false;
    protected override bool LetsPartnerHeal => false;
    protected override string[] InterruptingEvents => [BossGod.DamageEventName];

    /// <summary>The God is interrupted only by the loss of an eye.</summary>
    protected override void Interrupt(GameDriver game, string eventName)
    {
        var god = game.The<BossGod>();
        var core = god._CoreList[god.CurrentPhaseIndex];
        if (!core.CanTakeDamage()) return;
        core.Damage(isLastCore: god.HitPoint == 1);
        god.Damage(1);
    }
}
