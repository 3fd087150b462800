using static Game.Spirit;

namespace Content;

/// <summary>
/// A bough sweeps the high ground around the tree, and thorns sprout there: the sunken lane is safe. With the second wave the lane
/// sprouts too.
/// </summary>
static class RootPit
{
    const float LaneRadius = 9, CourtRadius = 17;

    static readonly Vector3 Center = new(0, 0, 18.5f);

    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        kit.Isle(new(0, -0.08f, 0.6f), width: 9, depth: 7.4f);
        kit.SunkenLane(Center, LaneRadius, CourtRadius);
        var exit = area.EndAtBridge(Center + Growth.Around(90, CourtRadius - 0.6f), yaw: 90);
        var screen = area.KeepOpen(exit.FoldingScreen(new(0, 0, 2.4f)));
        var bough = kit.Bough(Center, length: 14);
        var bankThorns = kit.SproutingThorns(Center + Vector3.UnitY * 0.4f, size: new(30, 1.6f, 28));
        var laneThorns = kit.SproutingThorns(Center - Vector3.UnitY * 1.2f, size: new(30, 1.6f, 28), isAwake: false);
        kit.Remark(new(0, 1, 2), size: new(10, 4, 6), "VO_P0001_Bough");

        var secondWave = kit.ForChild(area.Mobs).Within("SecondWave", default);
        secondWave.Root.SetActive(false);
        var lastFight = secondWave.Fight([screen, kit.Inverter(bough, bankThorns, laneThorns)],
            new Foe(MobKind.Top, SpiritType.Earth, InLane(-20)),
            new Foe(MobKind.Top, SpiritType.Wind, InLane(20)));
        area.Area._MobSpawners = lastFight.Spawners;
        area.Fight(kit.Graph(m =>
            {
                m.State("Wait").On(Kit.Activate, "Call");
                m.State("Call", new ActivateObject { Object = secondWave.Root }, Kit.SendEventTo(Kit.Activate, laneThorns),
                    new MakeRemark { TalkId = "VO_P0001_LaneSprouts" });
            }, "WaveCaller"),
            new Foe(MobKind.Clapper, SpiritType.Wind, InLane(-70)),
            new Foe(MobKind.Clapper, SpiritType.Earth, InLane(70)));

        foreach (var (yaw, element) in new[] { (155, SpiritType.Wind), (205, SpiritType.Earth), (-45, SpiritType.Wind),
            (45, SpiritType.Earth) })
            kit.Charger(InLane(yaw, outwards: 1.2f), element, $"Charger{yaw}");
        area.Marker("Lane", InLane(180));
        kit.SecretTarget(Center + new Vector3(0, 4.6f, 2.6f), id: 2, yaw: 180);
        area.Marker("SecretView", InLane(10));
        AddScenery(kit);
        area.Bounds = Bounds.FromCenterSize(new Vector3(6, 5, 16), new Vector3(50, 20, 42));
    }

    static Vector3 InLane(float yaw, float outwards = 0) =>
        Center + Growth.Around(yaw, LaneRadius + outwards) - Vector3.UnitY * SunkenLanePiece.Depth;

    static void AddScenery(Kit kit)
    {
        kit.Put("Trunk", Center, 0, o => o.Add(new CapsuleCollider { Radius = 2.2f, Height = 12, Center = Vector3.UnitY * 3 }));
        kit.ForestGiant(Center, height: 24);
        kit.HedgeArc(Center, CourtRadius - 0.8f, fromYaw: -163, toYaw: 76, height: 3.4f);
        kit.HedgeArc(Center, CourtRadius - 0.8f, fromYaw: 104, toYaw: 163, height: 3.4f);
        foreach (var yaw in (float[])[-135, -90, -45, 0, 45, 135]) kit.Crag(Center + Growth.Around(yaw, 22) + Vector3.UnitY * 8, radius: 5);
        foreach (var yaw in (float[])[-120, 0, 120]) kit.Lantern(InLane(yaw, outwards: -1.4f));
    }
}
