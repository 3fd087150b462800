using static Content.MobSpecies;
using static Game.Spirit;
using static Game.Spirit.SpiritType;

namespace Content;

/// <summary>
/// An isle for trying out the mobs. One of each kind stands on show and does no harm. The left lever sets them loose; the right one sends
/// two waves instead, whose last mob drops the second Earth charger that a strong spirit needs.
/// </summary>
static class Arena
{
    const float Radius = 14;
    const string Loose = "LOOSE", Waves = "WAVES";

    /// <summary>In an arc that the player looks into from the entrance. Each drops a charger of the next element.</summary>
    static readonly Foe[] Foes = [.. MobSpecies.All.Select(static (species, i) =>
    {
        var yaw = Maths.Lerp(-80, 80, i / (MobSpecies.All.Length - 1f));
        return new Foe(species, (SpiritType)(i % 3), Maths.Polar(yaw, 8)) { Drops = (SpiritType)((i + 1) % 3) };
    })];

    public static void Build(Kit isle)
    {
        const float BridgeEndZ = 13;
        isle.Bridge(new(0, 0.05f, 6.4f), new(0, 0.05f, BridgeEndZ + 0.8f), 2.2f, 0.3f);
        var kit = isle.Within("Arena", new(0, 0.05f, BridgeEndZ + Radius));
        kit.Isle(new(0, -0.08f, 0), 2 * Radius + 1, 2 * Radius + 1);
        kit.Terrace(default, radius: 9);
        kit.Gate(new(0, 0, 1.5f - Radius));
        kit.Plaque(new(-2.8f, 0, 3 - Radius), "Course.Text.Arena");
        foreach (var side in Kit.Sides)
        {
            kit.Column(new(side * 8.5f, 0, -3), isBroken: side < 0);
            kit.Banner(new(side * 10, 0, 8));
        }
        foreach (var (x, z, element) in (ReadOnlySpan<(float, float, SpiritType)>)
                 [(-9, -8, Fire), (-11, -5.5f, Fire), (9, -8, Wind), (11, -5.5f, Wind), (6, -10.5f, Earth)])
            kit.Charger(new(x, 0, z), element, $"Arena{element}Charger");

        var mobs = kit.Within("Mobs", default);
        var spawners = Array.ConvertAll(Foes, foe => mobs.Spawner(foe));
        foreach (var spawner in spawners) spawner.Object.SetActive(false);
        var waves = MobSpawnerModel.AddWaves(
            kit.Put("Waves", Vector3.UnitZ * 3), radius: 7, [Piper, Clapper, Top, Cart, Kite], new MobWaveManager.PhaseParam(2, 3));
        var entry = kit.Zone("Entry", default, new Vector3(2 * Radius + 4, 8, 2 * Radius + 4));
        var flow = kit.Graph(m => BuildFlow(m, entry, spawners, waves), "ArenaFlow");
        AddLever(kit, x: -1.6f, Loose, flow).Named("LooseLever");
        AddLever(kit, x: 1.6f, Waves, flow).Named("WavesLever");
    }

    /// <summary>Sends the same event whichever way it is pulled.</summary>
    static SceneObject AddLever(Kit kit, float x, string sends, SceneObject flow) => kit.Lever(new(x, 0, 5 - Radius), 0, kit.Graph(m =>
    {
        m.State("Wait").On(Kit.Activate, "Send").On(Kit.Deactivate, "Send");
        m.State("Send", Kit.SendEventTo(sends, flow)).Then("Wait");
    }));

    static void BuildFlow(StateMachine m, SceneObject entry, MobSpawner[] spawners, MobWaveManager waves)
    {
        const MobSetDetectionDistance.Operation Blind = MobSetDetectionDistance.Operation.Overwrite;
        var objects = Array.ConvertAll(spawners, s => s.Object);

        m.State("Empty", PlayerCrosses(ContactKind.Enter, "ENTER")).On("ENTER", "OnShow");
        m.State("OnShow", [Open(), .. SetSenses(Blind, MobSetMoveEnabled.OperationType.Overwrite),
            new StopMobAttack { MobSpawner = objects }, Leaving()]);
        m.State("Loose", [new Call(waves.ClosePhase), Open(),
            .. SetSenses(MobSetDetectionDistance.Operation.Reset, MobSetMoveEnabled.OperationType.Reset), Leaving()]);
        m.State("Waves", new CloseMobSpawner { MobSpawners = objects }, new Call(() => waves.OpenPhase(0, Earth)), Leaving(),
            new WaitTime { Seconds = 2.5f, FinishEvent = "NEXT" }).On("NEXT", "Wave");
        m.State("Wave", new Call(waves.OpenWave), Leaving(), new WaitTime { Seconds = 1, FinishEvent = "NEXT" }).On("NEXT", "Wave");
        m.State("Left", new CloseMobSpawner { MobSpawners = objects }, new Call(waves.ClosePhase)).Then("Empty");
        m.On(Loose, "Loose").On(Waves, "Waves").On("LEAVE", "Left");

        // Each fight begins without the chargers of the one before.
        FsmAction Open() => new Call(() => Array.ForEach(spawners, static spawner =>
        {
            if (spawner.HasDroppedCharger) spawner.RequestClose();
            spawner.Open();
        }));
        FsmAction Leaving() => PlayerCrosses(ContactKind.Exit, "LEAVE");

        FsmAction PlayerCrosses(ContactKind kind, string sends) =>
            new AdvancedTriggerEvent { Trigger = kind, ColliderOwnerObject = entry, OnlyPlayer = true, SendEvent = sends };

        IEnumerable<FsmAction> SetSenses(MobSetDetectionDistance.Operation sight, MobSetMoveEnabled.OperationType patrol) =>
            objects.SelectMany(spawner => new FsmAction[]
            {
                new MobSetDetectionDistance
                {
                    TargetSpawner = spawner,
                    PlayerDetectionDistOperation = sight,
                    PartnerDetectionDistOperation = sight,
                    PlayerDetectionDist = 0,
                    PartnerDetectionDist = 0,
                },
                new MobSetMoveEnabled { TargetSpawner = spawner, Operation = patrol, MoveEnabled = false },
            });
    }
}
