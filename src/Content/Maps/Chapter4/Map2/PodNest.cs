using static Content.UndergrowthPieces;
using static Game.Spirit;

namespace Content;

/// <summary>
/// A nested pod weighs a plate down and keeps a lattice up before a gong. While strong Wind holds it aloft, the gong can be hit.
/// </summary>
static class PodNest
{
    static readonly Vector3 Center = new(0, 0, 10), Nest = new(-3, -0.08f, 11), Niche = new(-3, -0.08f, 18);

    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        area.SetEntry(new(0, 2, 3), new(12, 6, 6));
        kit.Mound(Center - Vector3.UnitY * 0.08f, radius: 12.6f, tiers: 7);
        kit.Terrace(new(0, 0, 3.6f), radius: 5);
        var locks = area.LockBridge(area.EndAtBridge(Center + Maths.Polar(80, 12), yaw: 80, rise: 2.5f));

        var lattice = kit.Shutter(Niche - Vector3.UnitZ * 1.3f, width: 3, height: 3);
        kit.HedgeArc(Niche - Vector3.UnitZ * 0.2f, radius: 2.1f, fromYaw: -122, toYaw: 122, height: 3);
        // Nobody may step into the niche, or the lattice would shut them in.
        kit.Put("Thicket", Niche, 0, o => o.Add(new NavObstacle { Radius = 1.7f }));
        kit.Patch(Niche with { Y = 0 }, radius: 1.2f, Fern);
        area.KeepSolved(kit.Gong(Niche, yaw: 0, SpiritType.Fire, locks[0]));
        var plate = kit.Plate(Nest, PodPieces.PodMass - 1,
            kit.Inverter(kit.GlowLine(lattice, Nest + Vector3.UnitZ * 1.4f, Niche - Vector3.UnitZ * 1.8f)));
        kit.NestedPod(Nest);
        area.Marker("PodView", new(-2, 0, 6));

        kit.Charger(new(-6.6f, 0, 6), SpiritType.Wind, "WindCharger");
        kit.Charger(new(-6.8f, 0, 8), SpiritType.Wind, "TwinCharger");
        kit.Charger(new(0.4f, 0, 9.6f), SpiritType.Fire, "FireCharger");
        var fight = area.Fight(locks[1],
            new Foe(MobSpecies.Clapper, SpiritType.Fire, new(3, 0, 18)) { Drops = SpiritType.Earth, Revives = true },
            new Foe(MobSpecies.Clapper, SpiritType.Wind, new(6.5f, 0, 17)) { Patrol = [new(8.6f, 0, 13), new(5.4f, 0, 18)] },
            new Foe(MobSpecies.Piper, SpiritType.Earth, new(8.4f, 0, 16)),
            new Foe(MobSpecies.Piper, SpiritType.Wind, new(4.6f, 0, 19.4f)));
        area.Hint("VO_P0001_HintLiftPod", afterSeconds: 12,
            when: () => fight.IsWon && locks[0].IsIn("Dark") && plate.IsIn("Held"), about: "Pod");

        // Under the next bridge, where it shows only from the lawn's edge to the right. Stray stones lead there.
        kit.SecretTarget(Center + Maths.Polar(80, 17.6f, -0.8f), id: 2, yaw: 0);
        kit.Floor(Center + Maths.Polar(120, 9.6f), width: 1.1f, depth: 4.4f, yaw: 78);
        area.Marker("SecretView", Center + Maths.Polar(112, 11.6f));

        kit.Tree(new(-9.6f, -0.08f, 14), height: 9);
        kit.RootArch(Niche, width: 8, height: 5.5f);
        kit.HollowStump(new(2.4f, -0.08f, 20), yaw: -120);
        kit.PodVine(new(20, 0, 27), yaw: -110, reach: 22, height: 12);
        kit.Floor(new(7.2f, 0, 9.2f), width: 2.2f, depth: 9.6f, yaw: 58);
        kit.Border(Center, radius: 11.4f, fromYaw: -160, toYaw: 58, Reeds);
        kit.Border(Center, radius: 11.4f, fromYaw: 120, toYaw: 160, Reeds);
        area.Bounds = Bounds.FromCenterSize(new Vector3(6, 5, 10), new Vector3(42, 20, 28));
    }
}
