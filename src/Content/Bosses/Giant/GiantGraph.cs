using static Content.BossGraph;
using static Game.BossGiantRocketPunch;

namespace Content;

/// <summary>
/// The Giant's fight. It shoots at the player, then throws its fist at the partner. While the fist is away it keeps shooting, in rage
/// once the fist has been on the launch pad.
/// </summary>
static class GiantGraph
{
    /// <summary>An early lock-on before the throw's own, to leave time for carrying the partner to a screen.</summary>
    const float WarningSeconds = 3;
    const float RagePauseSeconds = 2.5f;

    /// <summary>Enough to carry the partner from a broken screen to the other one.</summary>
    const float ScreenLossPauseSeconds = 5;

    public static void Build(StateMachine m, BossGiant giant)
    {
        var coolTime = m.Var<float>("CoolTime");
        m.Chain("Fight", then: "Burst?",
            new BossGiantGetCoolTime { StoreCoolTime = coolTime }, new WaitTime { Seconds = coolTime }, new BossRest { Boss = giant });
        m.Ask("Burst?", new BossGiantCanMultiBulletAttack(), yes: "Burst", no: "Shot");
        m.State("Shot", new BossGiantActionBulletAttack()).Then("Pause");
        m.Chain("Burst", then: "Pause", new BossGiantActionMultiBulletAttack(), new WaitTime { Seconds = coolTime });
        AddThrow(m, giant);

        m.Ask("Recall?", new BossGiantCanReturnPunch(), yes: "Recall", no: "Raged?");
        m.Ask("Raged?", new BossGiantIsRaged(), yes: "RagedBurst", no: "Harass");
        m.State("Harass", new BossGiantActionBulletAttack()).Then("Recall?");
        m.Chain("RagedBurst", then: "Recall?", new BossGiantActionMultiBulletAttack(), new WaitTime { Seconds = RagePauseSeconds });
        m.State("Recall", new BossGiantActionReturnRocketPunch()).Then("Fight");

        var isDamaged = m.Var<bool>("Damaged");
        m.On(BossGiant.StunEventName, "Stun");
        m.State("Stun", new BossGiantActionStun { StoreDamaged = isDamaged }).On(BossGiant.ReturnPunchEventName, "Damaged?");
        m.State("Damaged?", new IsEqual<bool> { Value = isDamaged, To = true, YesEvent = Yes }).On(Yes, "Revenge").Then("Recall");
        m.Chain("Revenge", then: "Recall", new BossGiantActionRage(), new BossGiantActionMultiBulletAttack());
    }

    /// <summary>The state machine of the launch pad.</summary>
    public static void BuildPad(StateMachine m, BossGiant giant, LaunchPad pad)
    {
        m.State("Empty");
        m.State("Loaded", new BossGiantSetPunchLaunchPad { RocketPunch = giant.Punch.Object });
        m.State("Fired", new BossGiantShootPunchFromLaunchPad { BossGiant = giant.Object }).Then("Empty");
        m.On("LOAD", "Loaded").On("FIRE", "Fired");
        pad.Loaded += _ => m.Send("LOAD");
        pad.Fired += _ => m.Send("FIRE");
    }

    static void AddThrow(StateMachine m, BossGiant giant)
    {
        var punch = giant.Punch;
        m.State("Pause", new PauseAfterScreenLoss(punch)).Then("Warn");
        m.State("Warn", new BossGiantTargetting { Boss = giant, RocketPunchObject = punch, LockOnTime = WarningSeconds },
            new WaitTime { Seconds = WarningSeconds }).Then("Throw");
        m.State("Throw",
                new BossGiantActionShootRocketPunch { PunchDroppedEvent = "DROPPED", PunchReturnedEvent = "RETURNED" },
                new BossGiantCheckRocketPunchState
                {
                    RocketPunch = punch.Object,
                    PunchStates = [PunchState.PartnerHitReturning],
                    YesEvent = "HIT",
                })
            .On("DROPPED", "Recall?").On("RETURNED", "Fight").On("HIT", "Gloat");
        m.State("Gloat", Kit.PlaySound(giant._VoiceTransform.Object, "SE_BOSS_02_LAUGH"),
                new SendEvent { Event = GiantHints.PartnerHitEventName, Target = new EventTarget(giant.FlavorListener!.Object) },
                new BossGiantRocketPunchPostAttackIdle { RocketPunchObject = punch, PunchReturnedEvent = "RETURNED" })
            .On("RETURNED", "Fight");
    }

    /// <summary>Bullets break screens too, and would leave the partner without cover just as the fist is aimed at her.</summary>
    sealed class PauseAfterScreenLoss(BossGiantRocketPunch punch) : FsmAction
    {
        int? _standing;
        float _end;

        public override void Enter()
        {
            var standing = punch._StopColliders.Count(static screen => screen.Enabled);
            _end = standing < (_standing ?? punch._StopColliders.Count) ? Clock.Now + ScreenLossPauseSeconds : 0;
            _standing = standing;
            Step();
        }

        public override void Step()
        {
            if (Clock.Now >= _end) Finish();
        }
    }
}
