using static Content.BossGraph;
using static Game.BossDragon;
using static Game.BossDragonActionMove.Type;

namespace Content;

/// <summary>
/// The Dragon's fight. It throws rocks until one comes back, then leaps to the player's isle. There it runs through the phase's combo
/// before its core opens, and fights on until the core is hit or melee mode runs out.
/// </summary>
sealed class DragonGraph(StateMachine m, BossDragon dragon)
{
    const string Hop = "HOP";

    readonly Variable<int> _phase = m.Var<int>("PhaseIndex"), _isle = m.Var<int>("IsleIndex");
    readonly Variable<SceneObject?> _locator = m.Var<SceneObject?>("Locator");
    readonly Variable<float> _shootingPause = m.Var<float>("ShootingPause"), _meleePause = m.Var<float>("MeleePause");

    public void Build()
    {
        m.State("Fight", new BossDragonGetCoolTime { StoreShootingModeCoolTime = _shootingPause, StoreMeleeModeCoolTime = _meleePause },
            new BossDragonSendPhaseToFSM { PhaseIndex = _phase }).Then("Pause");
        AddShooting();
        AddCombos();
        AddMelee();

        m.On(DamageByWeakSpiritEventName, "Damage");
        m.Chain("Damage", then: "Retreat",
            new BossDragonActionDamage { DamageReason = BossDragonActionDamage.Reason.ByWeakSpirit, PhaseIndex = _phase },
            new Add<int> { Variable = _phase, Amount = 1 }, new BossDragonSendPhaseToFSM { PhaseIndex = _phase });
        m.Chain("Retreat", then: "Pause",
            Reach(DragonStage.HandReach.Nowhere), new BossDragonChangeBattleMode { IsMeleeMode = false },
            new BossDragonGetPhaseParam { PhaseIndex = _phase, StoreShootingLocator = _locator },
            new BossDragonActionMove { MoveType = MoveBack, MoveTarget = _locator });
    }

    void AddShooting()
    {
        FsmState[] shooting =
        [
            m.State("Pause", new WaitTime { Seconds = _shootingPause }).Then("Rest").On(GuardEventName, "Guard"),
            m.State("Rest", new BossRest { Boss = dragon }).Then("Throw").On(GuardEventName, "Guard"),
            m.State("Guard", new BossDragonActionGuard()).Then("Mode?"),
            m.State("Throw", new BossDragonActionRockAttack
            {
                RockCatchOffset = DragonAnimator.RockCatchPoint,
                RockOffsetPos = DragonBody.RockInHand,
                PartnerTargetHeightOffset = 1.1f,
            }).Then("Pause"),
        ];
        foreach (var state in shooting) state.On(DamageByRockEventName, "Stun");
        m.State("Mode?", new BossDragonCheckBattleMode { ShootModeEvent = No, MeleeModeEvent = Yes }).On(No, "Throw").On(Yes, "Melee");
        m.Chain("Stun", then: "Combo",
            new BossDragonActionDamage { DamageReason = BossDragonActionDamage.Reason.ByRock },
            new BossDragonFindMeleeLocator { StoreMeleeLocator = _locator, StoreIsleIndex = _isle }, JumpToIsle(MoveFront));
    }

    /// <summary>In the last combo the hand comes wherever the partner is; later only if she lies in a lane.</summary>
    void AddCombos()
    {
        m.BranchByHitPoints("Combo", dragon, "FireCombo", "EarthCombo", "WindCombo");
        m.Chain("FireCombo", then: "Open", DownwardCut(), DownwardCut());
        m.Chain("EarthCombo", then: "Open", FlatCut(), DownwardCut(), DownwardCut());
        m.Chain("WindCombo", then: "WindGrab?", DownwardCut(), FlatCut(),
            Reach(DragonStage.HandReach.LanesAndPads), new WaitTime { Seconds = 0.5f });
        AddGrab("WindGrab", then: "WindFinish");
        m.Chain("WindFinish", then: "Open", Reach(DragonStage.HandReach.Lanes), DownwardCut());
    }

    void AddMelee()
    {
        m.State("Open", new BossDragonChangeBattleMode { IsMeleeMode = true }).Then("Melee");
        m.State("Melee", new WaitTime { Seconds = _meleePause }).Then("Grab?");
        AddGrab("Grab", then: "Continue?");
        m.State("Continue?", new BossDragonCheckContinueMeleeMode { ModeContinueEvent = Yes, ModeEndEvent = No })
            .On(Yes, "Reach?").On(No, "Retreat");
        m.State("Reach?", new BossDragonCanMeleeAttack
        {
            CanMeleeAttackEvent = Yes,
            MoveToOtherMeleeLocatorEvent = Hop,
            CantMeleeAttackEvent = No,
            StoreMeleeLocator = _locator,
            StoreIsleIndex = _isle,
        }).On(Yes, "FlatCut?").On(Hop, "Hop").On(No, "Retreat");
        m.State("Hop", JumpToIsle(MoveSide)).Then("Melee");
        m.Ask("FlatCut?", new BossDragonCanHorizontalSlashAttack(), yes: "FlatCut", no: "DownwardCut");
        m.State("FlatCut", FlatCut()).Then("Melee");
        m.State("DownwardCut", DownwardCut()).Then("Melee");
    }

    void AddGrab(string name, string then)
    {
        m.Ask($"{name}?", new BossDragonCanPredationAttack(), yes: name, no: then);
        m.State(name, new BossDragonActionPredationAttack()).Then(then);
    }

    Call Reach(DragonStage.HandReach reach) => new(() => DragonStage.SetHandReach(dragon, reach));

    BossDragonActionMove JumpToIsle(BossDragonActionMove.Type type) => new() { MoveType = type, MoveTarget = _locator, IsleIndex = _isle };

    static BossDragonActionVerticalSlashAttack DownwardCut() => new();

    static BossDragonActionHorizontalSlashAttack FlatCut() =>
        new() { ShockwaveHeightOffset = DragonShockwave.FlatHeight - DragonStage.DragonHeight };
}
