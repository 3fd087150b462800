using static Content.RivalClips;

namespace Content;

/// <summary>The Rival's animator controller.</summary>
static class RivalAnimator
{
    public const string LowHealth = "Effect_LowHealth";

    public static readonly AnimatorController Controller = Build();

    static AnimatorController Build()
    {
        var controller = new AnimatorController("Rival").Floats(LowHealth).Curves(Sink, Shrink, Warning).Bools("Talk")
            .Triggers("Death", "Ascend");
        var layer = controller.Layer("Base Layer");

        // Only the states of this group answer the triggers of the fight, so none can raise him once he has fallen.
        var fight = layer.Group("Fight");
        fight.State("idle", Idle).To("talk").When("Talk").Over(0.6f);
        fight.State("talk", Talk).To("idle").Unless("Talk").Over(0.8f);
        fight.AnyState.To("death").When("Death").Over(0.1f);
        On("BattleStart", "battleIdle", BattleIdle, then: null, fade: 0.6f);
        controller.Triggers("AbortThrowSword");
        fight.AnyState.To("battleIdle").When("AbortThrowSword").Over(0);

        On("ShootStart", "ShootStart", ShootStart, then: null);
        On("Shoot", "Shoot", Shoot, fade: 0.05f);
        On("SwordAttack", "SwordAttack", SwordAttack);
        On("ThrowSword", "ThrowSword", ThrowSword);
        On("ThunderAttack", "ThunderAttack", ThunderAttack);
        On("RocketPunchCharge", "RocketPunchChargeStart", PunchCharge, then: null);
        On("RocketPunch", "RocketPunch", Punch, fade: 0.05f);
        On("RemovePunch", "RemovePunch", RemovePunch);
        On("WarpAttack_Start", "WarpAttackCharge", WarpCharge, then: null);
        On("WarpAttack_Warp", "WarpAttackWarp", Warp, then: null, fade: 0).To("WarpAttackSlash").Over(0);
        fight.State("WarpAttackSlash", WarpSlash).To("WarpAttackWarpBack").Over(0);
        fight.State("WarpAttackWarpBack", WarpBack).To("battleIdle");

        On("Stun_Start", "StunStart", StunStart, then: "StunLoop", fade: 0.08f);
        fight.State("StunLoop", Stunned);
        On("Stun_Recover", "StunRecover", StunRecover);
        On("Damage", "Damage", Damage, fade: 0.05f);
        On("ArrowStun", "ArrowStun", ArrowStun, fade: 0.08f);

        layer.State("death", Death).To("beaten");
        layer.State("beaten", Stunned).To("ascend").When("Ascend").Over(1.5f);
        layer.State("ascend", Ascend);
        return controller.WithFaceAndBreath();

        AnimatorState On(string trigger, string name, AnimationClip clip, string? then = "battleIdle", float fade = 0.2f) =>
            fight.TriggeredState(trigger, name, clip, then, fade);
    }
}
