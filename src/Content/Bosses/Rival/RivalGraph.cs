using CommonTracks;
using static Content.BossGraph;
using static Game.BossGiantRocketPunch;

namespace Content;

/// <summary>
/// The Rival's fight. Phase 1 is a round of shot, cut, warp and punch, and is won with two returned punches. In phase 2 he seals the
/// stand that the partner draws her bow on, wrecks the stands after each of her first two arrows, and falls to the third.
/// </summary>
static class RivalGraph
{
    const string ShieldBrokenEventName = "SHIELD_BROKEN";

    public static void Build(BossBuilder builder, BossRival rival)
    {
        builder.AddDeath(WriteDeath(rival));
        builder.AddGraph(m =>
        {
            AddChoice(m, rival);
            AddFirstPhase(m, rival);
            AddSecondPhase(m);
            AddReactions(m);
        }, dead: new Call(() => ClearAttacks(rival)));
        rival._ArrowShield._BreakEvent = () => rival.SendEventToBossFSM(ShieldBrokenEventName);

        rival.ArrowShieldDamageEventFSM = BuildOneShot(builder.Object.Child("ArrowStun"), RivalClips.ArrowStun.Length,
            new SetAnimatorTrigger { Object = rival.Animator.Object, Parameter = "ArrowStun" },
            Kit.PlaySound(rival.Object, "SE_BOSS_06_MOTION_FALTER"));
        var arrowStun = new Sequence("Arrow stun");
        // Her warning waits until he has spoken.
        arrowStun.Command(rival, 0.1f, "SetLowHealthEffect").Command(rival, 0.5f, "PlayArrowStunVoice")
            .Signal(2.5f, () => rival.FlavorListener!.SendEventToFSM(RivalHints.Rage));
        rival.ArrowShieldDamageEventFSM.Object.Add(new Director { Sequence = arrowStun, PlayOnActivate = true });

        rival._HidePunchEventFSM = BuildOneShot(builder.Object.Child("HidePunch"), seconds: 1,
            Kit.PlaySound(rival.RocketPunch.Object, "SE_SWORD_HIDE"));
    }

    static void AddChoice(StateMachine m, BossRival rival)
    {
        m.State("Fight", new BossRivalCheckDebugSkip { SkipEvent = Yes, NoSkipEvent = No }).On(Yes, "Beaten").On(No, "Dead?");
        m.Ask("Dead?", new BossRivalIsDead(), yes: "Dead", no: "Ready?");
        m.State("Ready?", new BossRivalIsActiveAI { ActiveEvent = Yes, InactiveEvent = No }).On(Yes, "Rest").On(No, "Wait");
        m.State("Rest", new BossRest { Boss = rival }).Then("Phase?");
        m.State("Wait", new WaitTime { Seconds = 0.25f }).Then("Fight");
        var getCoolTimes = new BossRivalGetCoolTime
        {
            StoreCoolTime = m.Var<float>("CoolTime"),
            StoreHinderingCoolTime = m.Var<float>("HinderingCoolTime"),
        };
        m.State("Phase?", [getCoolTimes, .. IsFirstPhase(m)]).On(Yes, "Shot").On(No, "Raged?");
    }

    static FsmAction[] IsFirstPhase(StateMachine m) =>
    [
        new BossRivalGetPhase { StorePhase = m.Var<int>("Phase") },
        new IsEqual<int> { Value = m.Var<int>("Phase"), To = 1, YesEvent = Yes, NoEvent = No },
    ];

    static void AddFirstPhase(StateMachine m, BossRival rival)
    {
        Attack(m, "Shot", new BossRivalActionBulletAttack(), then: "Cut?");
        AddCut(m, "Cut", then: "FistHome?");
        // A punch that is fired back must find him in his place.
        m.State("FistHome?", new Check(() => rival.RocketPunch.State == PunchState.HandConnecting) { YesEvent = Yes, NoEvent = No })
            .On(Yes, "Warp?").On(No, "Remove?");
        AttackIf(m, "Warp", new BossRivalCanWarpAttack(), new BossRivalActionWarpAttack(), then: "Fist?");
        AttackIf(m, "Fist", new BossRivalCanShootRocketPunch(), new BossRivalActionShootRocketPunch(), then: "Fight");
        AttackIf(m, "Remove", new BossRivalCanRemoveRocketPunch(), new BossRivalActionRemoveRocketPunch(), then: "Fight");
    }

    /// <summary>He never warps here: the arrows in his sphere would stay behind.</summary>
    static void AddSecondPhase(StateMachine m)
    {
        var stage = m.Var<BossRival.BowStageType>("BowStage");
        m.Ask("Raged?", new BossRivalIsRaged(), yes: "Wreck", no: "OnStand?");
        Attack(m, "Wreck", new BossRivalActionBreakBowStage(), then: "Fight");

        m.State("OnStand?", IsOnStand()).On(Yes, "Full?").On(No, "LateShot");
        m.State("Full?", IsFull()).On(Yes, "Thunder").On(No, "Seal");
        m.State("Seal", new BossRivalActionThrowSword { TargetBowStageType = stage }).Then("Sealed?");
        m.State("Sealed?", IsFull()).On(Yes, "Thunder").On(No, "SealCool");
        m.State("SealCool", new WaitTime { Seconds = m.Var<float>("HinderingCoolTime") }).Then("Fight");
        Attack(m, "Thunder", new BossRivalActionThunderAttack { TargetBowStageType = stage }, then: "Fight");

        Attack(m, "LateShot", new BossRivalActionBulletAttack(), then: "StillOff?");
        m.State("StillOff?", IsOnStand()).On(Yes, "Full?").On(No, "LateCut?");
        AddCut(m, "LateCut", then: "Fight");

        BossRivalIsActiveBowStage IsOnStand() => new() { ActiveBowStageType = stage, YesEvent = Yes, NoEvent = No };
        BossRivalCanThunderAttack IsFull() => new() { TargetBowStageType = stage, CanEvent = Yes, CantEvent = No };
    }

    /// <summary>
    /// Both stuns come as one event. The punch is gone in phase 2 and the bow comes only then, so the phase tells them apart.
    /// </summary>
    static void AddReactions(StateMachine m)
    {
        const string Stun = BossRival.StunEventName;
        m.State("Stun", IsFirstPhase(m)).On(Yes, "PunchStun").On(No, "ArrowStun");
        m.State("PunchStun", new BossRivalActionRocketPunchStun()).Then("Fight").On(Stun, null);
        m.State("ArrowStun", new BossRivalActionArrowStun()).Then("Fight").On(Stun, null);
        m.State("DebugDamage", new BossRivalActionDebugDamage()).Then("Fight");
        m.State("Beaten", new BossRivalForcedDead()).Then("Dead");
        m.On(Stun, "Stun").On(ShieldBrokenEventName, "Beaten").On("DEBUG_DAMAGE", "DebugDamage");
    }

    static void AddCut(StateMachine m, string name, string then)
    {
        var isPlayerTarget = m.Var<bool>("IsPlayerTarget");
        AttackIf(m, name, new BossRivalCanSwordAttack { IsPlayerTargetResult = isPlayerTarget },
            new BossRivalActionSwordAttack { IsPlayerTarget = isPlayerTarget }, then);
    }

    /// <summary>Adds the state "name?", which skips the attack unless the query allows it.</summary>
    static void AttackIf(StateMachine m, string name, BossCanQuery<BossRival> query, FsmAction attack, string then)
    {
        m.Ask($"{name}?", query, yes: name, no: then);
        Attack(m, name, attack, then);
    }

    static void Attack(StateMachine m, string name, FsmAction attack, string then) =>
        m.Chain(name, then, attack, new WaitTime { Seconds = m.Var<float>("CoolTime") });

    static StateMachine BuildOneShot(SceneObject o, float seconds, params FsmAction[] actions)
    {
        o.SetActive(false);
        return ScrapEffects.HideAfter(o, seconds, actions).Get<StateMachine>()!;
    }

    /// <summary>The sphere cracks all over and bursts, and he drops to his knees.</summary>
    static Sequence WriteDeath(BossRival rival)
    {
        var death = new Sequence("Death").WithDuration(MirrorSphere.BurstSeconds + 2.5f)
            .Signal(0, () => rival.Animator.SetTrigger("Death"))
            .Signal(0, () => rival.PlayVoice("VO_SABI_Death_01"))
            .Signal(0.4f, () => BossSound.Play("SE_BOSS_CORE_BEFORE_BREAK", rival.BodyCenterTransform))
            .Command(rival, MirrorSphere.BurstSeconds, "SetLowHealthEffect");
        death.Track<EventObjectCommandTrack>().On(rival._ArrowShield).At(0, 0.1f, new EventObjectCommand(ArrowShield.BreakCommand));
        return death;
    }

    static void ClearAttacks(BossRival rival)
    {
        rival.LookAtSystem!.ResetAllLayers();
        rival.RocketPunch.RemovePunch();
        rival.SwordShockwave.SetActive(false);
        rival.DisableBodyColliders();
    }
}
