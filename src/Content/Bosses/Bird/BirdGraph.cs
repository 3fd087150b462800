using static Game.BossBirdActionFlying.MovementToriiType;

namespace Content;

/// <summary>
/// The Bird's fight. Each lost hit point brings a new round of attacks, which ends in beams. If the core survives those, the Bird rests
/// before it repeats the round. The last round always opens on the 12 o'clock gate.
/// </summary>
static class BirdGraph
{
    public static void Build(StateMachine m, BossBird bird)
    {
        m.State("Fight", new BossBirdActionJumpUp()).Then("Version?");
        m.Ask("Version?", new BossBirdCheckEnhancedVersion(), yes: "Enhanced", no: "Normal");
        m.State("Damage", new BossBirdActionDamage()).Then("Version?");
        m.State("DebugJumpUp", new BossBirdActionDebugJumpUp()).Then("Version?");
        m.On(BossBird.DamageEventName, "Damage").On("DEBUG_JUMP_UP", "DebugJumpUp");

        m.BranchByHitPoints("Normal", bird, "Shots", "Snatch", "Rings");
        Round(m, "Shots", rest: ToriiAt12OfClock,
            new BossBirdActionBulletAttack(), Fly(ToriiAt3Or9OfClock), new BossBirdActionSingleFlashBall(),
            new BossBirdActionBulletAttack(), Fly(ToriiAt12OfClock), new BossBirdActionSingleBeam());
        Round(m, "Snatch", rest: ToriiAt3Or9OfClock,
            Fly(ToriiFarthestFromThePlayer), new BossBirdActionMultiBulletAttack(), new BossBirdActionGrab(),
            Fly(ToriiAt3Or9OfClock), new BossBirdActionTwinBeam());
        Round(m, "Rings", rest: ToriiAt12OfClock,
            Fly(ToriiFarthestFromThePlayer), new BossBirdActionBurstFlashBall(), Fly(ToriiAt3Or9OfClock),
            new BossBirdActionWideRangeBurstFlashBall(), Fly(ToriiAt12OfClock), new BossBirdActionTwinBeam());

        m.BranchByHitPoints("Enhanced", bird, "BlackShots", "BlackSnatch", "BlackRings");
        Round(m, "BlackShots", rest: ToriiAt3Or9OfClock,
            new BossBirdActionMultiBulletAttack(), new BossBirdActionSingleFlashBall(), Fly(ToriiAt3Or9OfClock),
            new BossBirdActionTwinBeam());
        Round(m, "BlackSnatch", rest: ToriiAt3Or9OfClock,
            Fly(ToriiFarthestFromThePlayer), new BossBirdActionBurstFlashBall(), new BossBirdActionGrab(),
            Fly(ToriiAt3Or9OfClock), new BossBirdActionTwinBeam());
        Round(m, "BlackRings", rest: ToriiAt12OfClock,
            Fly(ToriiFarthestFromThePlayer), new BossBirdActionWideRangeBurstFlashBall(), Fly(ToriiAt3Or9OfClock),
            new BossBirdActionMultiBulletAttack(), Fly(ToriiAt12OfClock), new BossBirdActionTwinBeam());
    }

    static void Round(StateMachine m, string name, BossBirdActionFlying.MovementToriiType rest, params FsmAction[] attacks) =>
        m.Chain(name, then: "Fight", [.. attacks, Fly(rest), new BossBirdActionWasteHeat()]);

    static BossBirdActionFlying Fly(BossBirdActionFlying.MovementToriiType to) => new() { MovementType = to };
}
