using static Game.Spirit;

namespace Content;

/// <summary>
/// A nested pod weighs a plate down and keeps a gong's shutter up. While strong Wind holds it aloft, the gong can be hit.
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
        var exit = area.EndAtBridge(Center + Growth.Around(80, 12), yaw: 80, rise: 2.5f);
        var locks = exit.Locks(new(0, 0, -0.6f), width: 3.6f, area.BarBridge(exit));

        var shutter = kit.Shutter(Niche - Vector3.UnitZ * 1.3f, width: 3, height: 2.8f);
        kit.HedgeArc(Niche - Vector3.UnitZ * 0.2f, radius: 2.1f, fromYaw: -122, toYaw: 122, height: 3);
        var hint = kit.Hint(Center, size: new(24, 6, 24), "VO_P0001_HintLiftPod", afterSeconds: 45);
        kit.Gong(Niche, yaw: 0, SpiritType.Fire, locks[0], hint);
        kit.Plate(Nest, PodPieces.PodMass - 1, kit.Inverter(shutter));
        kit.NestedPod(Nest);
        kit.Seam(Nest + new Vector3(0, 0.01f, 1.4f), Niche + new Vector3(0, 0.01f, -1.7f), width: 0.12f);
        area.Marker("PodView", new(-2, 0, 6));

        kit.Charger(new(-6.6f, 0, 6), SpiritType.Wind, "WindCharger");
        kit.Charger(new(-6.8f, 0, 8), SpiritType.Wind, "TwinCharger");
        kit.Charger(new(2.8f, 0, 7), SpiritType.Fire, "FireCharger");
        area.Fight(locks[1],
            new Foe(MobKind.Clapper, SpiritType.Fire, new(3, 0, 18)),
            new Foe(MobKind.Clapper, SpiritType.Wind, new(6.5f, 0, 17)));

        kit.Tree(new(-9.6f, -0.08f, 14), height: 9);
        kit.RootArch(Niche, width: 8, height: 5.5f);
        kit.GreatLeaf(new(8, 0, 3), height: 7, yaw: -40);
        kit.Meadow(height: -0.08f, (-7, 2), (7, 8), (1, 14), (2, 20));
        area.Bounds = Bounds.FromCenterSize(new Vector3(6, 5, 10), new Vector3(42, 20, 28));
    }
}
