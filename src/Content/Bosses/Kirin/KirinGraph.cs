using static Content.BossGraph;
using static Game.BossKirin;
using static Game.BossKirinFindSpot;

namespace Content;

/// <summary>
/// The Kirin's fight. It alternates between the air, where it uses its blocks and its gravity ball, and a block, where it only shoots and
/// a bell can bring it down.
/// </summary>
static class KirinGraph
{
    const int VolleysOnABlock = 3;

    /// <summary>A head start, so that the ball comes in the first round that allows it.</summary>
    const int InitialRounds = 2;

    public static void Build(StateMachine m, BossKirin kirin, KirinStage stage)
    {
        var coolTime = m.Var<float>("CoolTime");
        m.State("Fight", new BossKirinGetCoolTime { StoreCoolTime = coolTime }, new WaitTime { Seconds = coolTime })
            .Then("Rest").On(GuardEventName, "Guard");
        m.State("Rest", new BossRest { Boss = kirin }).Then("InAir?").On(GuardEventName, "Guard");
        m.Ask("InAir?", new BossKirinIsStayingHiddenSpot(), yes: "Throw?", no: "Volley");
        AddEntrance(m);
        AddAirAttacks(m);
        AddVolley(m);
        AddMove(m, stage);
        AddReactions(m, kirin);
    }

    static void AddEntrance(StateMachine m)
    {
        var spot = m.Var<SceneObject?>("NextSpot");
        m.State("AppearSummon", new BossKirinActionSummonSpotAttack { ForAppear = true }).Then("WaitEntry");
        m.State("AppearFindSpot", Find(FindType.Hidden, BossKirinSpot.State.Free, spot)).On(Yes, "AppearMove").On(No, "WaitEntry");
        m.State("AppearMove", new BossKirinActionMoveSpot { NextSpot = spot }).Then("WaitEntry");
        m.On(SummonForAppearEventName, "AppearSummon").On(MoveForAppearEventName, "AppearFindSpot").On(SetupBattleEventName, "WaitEntry");
    }

    static void AddAirAttacks(StateMachine m)
    {
        var rounds = m.Var("Rounds", InitialRounds);
        var swings = m.Var<int>("Swings");
        m.Ask("Throw?", new BossKirinCanShootSpotAttack(), yes: "Throw", no: "Swing?");
        m.State("Throw", new BossKirinActionShootSpotAttack()).Then("Swing?");
        m.State("Swing?", Find(FindType.Visible, BossKirinSpot.State.Lost)).On(Yes, "Swing").On(No, "Absorb?");
        m.Chain("Swing", then: "Absorb?",
            new BossKirinGetSummonSpotNum { StoreSpotNum = swings }, new BossKirinActionSummonSpotAttack { SummonSpotMaxNum = swings });
        m.Ask("Absorb?", new BossKirinCanAbsorbAttack { AttackRoutineCount = rounds }, yes: "Absorb", no: "Volley");
        m.Chain("Absorb", then: "Leave", new SetValue<int> { Variable = rounds, Value = 0 }, new BossKirinActionAbsorbAttack());
    }

    static void AddVolley(StateMachine m)
    {
        var atPlayer = m.Var<bool>("AtPlayer");
        var volleys = m.Var<int>("Volleys");
        m.State("Volley", new BossKirinGetBulletAttackTarget { StoreIsPlayerTarget = atPlayer },
                new BossKirinSelectBulletAttackType { UseBulletEvent = "SINGLE", UseMultiBulletEvent = "BURST" })
            .On("SINGLE", "Single").On("BURST", "Burst");
        m.State("Single", new BossKirinActionBulletAttack { IsPlayerTarget = atPlayer }).Then("Stay?");
        m.State("Burst", new BossKirinActionMultiBulletAttack { IsPlayerTarget = atPlayer }).Then("Stay?");
        m.Ask("Stay?", new BossKirinIsStayingHiddenSpot(), yes: "Leave", no: "Again?");
        m.State("Again?", new Add<int> { Variable = volleys, Amount = 1 },
            new Compare<int> { Value = volleys, To = VolleysOnABlock, LessEvent = Yes }).On(Yes, "Fight").Then("Leave");
    }

    static void AddMove(StateMachine m, KirinStage stage)
    {
        var next = m.Var<SceneObject?>("NextSpot");
        var lastHidden = m.Var<SceneObject?>("LastHiddenSpot");
        var atPlayer = m.Var<bool>("AtPlayer");
        var shoots = m.Var<bool>("ShootsOnMove");
        m.Ask("Leave", new BossKirinIsStayingHiddenSpot(), yes: "ToBlock", no: "ToAir");
        m.State("ToBlock", new Add<int> { Variable = m.Var<int>("Rounds"), Amount = 1 }, new Call(stage.KeepABellSpot),
                new BossKirinGetShootBulletOnMove { StoreIsShootBulletOnMove = shoots },
                Find(FindType.Visible, BossKirinSpot.State.Free, next))
            .On(Yes, "Move").On(No, "Fight");
        m.State("ToAir", new SetValue<bool> { Variable = shoots, Value = false }, Find(FindType.Hidden, BossKirinSpot.State.Free, next))
            .On(Yes, "AvoidRepeat").On(No, "Fight");
        m.State("AvoidRepeat", new BossKirinSetDeprecatedSpot { Spot = lastHidden },
            new BossKirinSetDeprecatedSpot { Spot = next, IsDeprecated = true },
            new SetValue<SceneObject?> { Variable = lastHidden, Value = next }).Then("Move");
        m.State("Move", new SetValue<int> { Variable = m.Var<int>("Volleys"), Value = 0 },
            new BossKirinGetBulletAttackTarget { StoreIsPlayerTarget = atPlayer },
            new BossKirinActionMoveSpot { NextSpot = next, ShootBulletOnMove = shoots, IsPlayerTarget = atPlayer }).Then("Fight");
    }

    static void AddReactions(StateMachine m, BossKirin kirin)
    {
        m.State("Guard", new BossKirinActionGuard()).Then("InAir?");
        m.State("Stun", new BossKirinActionStun()).Then("ToAir").On(StunEventName, null).On(WeakStunEventName, null);
        m.State("WeakStun", BossHints.Announce(kirin, WeakStunEventName), new BossKirinActionWeakStun())
            .Then("Leave").On(WeakStunEventName, null);
        m.On(StunEventName, "Stun").On(WeakStunEventName, "WeakStun");
    }

    static BossKirinFindSpot Find(FindType type, BossKirinSpot.State state, Var<SceneObject?> store = default) =>
        new() { SpotType = type, SpotState = state, StoreSpot = store, FoundEvent = Yes, NotFoundEvent = No };
}
