using static Game.Spirit;

namespace Content;

/// <summary>
/// Two pods lie in furrows, to be pushed onto their beds. The second furrow runs towards the start, so one must walk round it.
/// </summary>
static class PodFurrows
{
    const float FurrowLength = 6;

    static readonly Vector3 Center = new(0, 0, 10);

    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        kit.Mound(Center - Vector3.UnitY * 0.08f, radius: 13);
        kit.Floor(new(0, 0, 9), width: 2.2f, depth: 22);
        var exit = area.EndAtBridge(Center + Growth.Around(30, 12.4f), yaw: 30, rise: 2.5f);
        var locks = exit.Locks(new(0, 0, -0.6f), width: 3.6f, area.BarBridge(exit));
        Furrow(kit, new(-4, -0.08f, 8), direction: 1, "Left", locks[0]);
        Furrow(kit, new(5.5f, -0.08f, 12), direction: -1, "Right", locks[1]);
        kit.Charger(new(-6.6f, 0, 4.6f), SpiritType.Earth, "LeftCharger");
        kit.Charger(new(8.4f, 0, 15), SpiritType.Fire, "RightCharger");
        kit.Remark(new(0, 1, 3), size: new(16, 4, 8), "VO_P0001_Pods");

        kit.StupaHill(new(33, 15, 12), radius: 6, tiers: 11);
        kit.Stupa(new(-7, -0.08f, 17.4f), radius: 1.6f);
        kit.SecretTarget(new(-8.2f, 1.5f, 19.2f), id: 1, yaw: -110);
        area.Marker("SecretView", new(-3, 0, 21));
        kit.GreatLeaf(new(-10.6f, 0, 10), height: 8, yaw: 90);
        kit.GreatLeaf(new(8.6f, 0, 2.6f), height: 6, yaw: -50);
        kit.Meadow(height: -0.08f, (-8, 9), (9, 8), (-3, 1), (3, 17), (-9, 13));
        kit.ForestGiant(new(-26, -22, 40), height: 50);
        area.Bounds = Bounds.FromCenterSize(new Vector3(0, 5, 15), new Vector3(32, 20, 40));
    }

    /// <summary>The pod starts at the position, and its bed lies along z in the given direction.</summary>
    static void Furrow(Kit kit, Vector3 at, int direction, string name, SceneObject opens)
    {
        Vector3 Point(float x, float along) => at + new Vector3(x, 0, along * direction);

        kit.RootKerb(Point(-1.1f, -1), Point(-1.1f, FurrowLength + 1), Point(1.1f, FurrowLength + 1), Point(1.1f, -1), Point(-1.1f, -1));
        var pod = kit.Pod(at, home: new Vector3(2, 2, 2 * FurrowLength + 2)).Named($"{name}Pod");
        kit.SeedBed(Point(0, FurrowLength), radius: 0.9f, pod, opens).Named($"{name}Bed");
        kit.Put($"{name}PodView", Point(0, -3.5f));
    }
}
