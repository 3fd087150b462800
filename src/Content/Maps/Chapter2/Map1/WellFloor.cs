using static Content.Well;
using static Game.Spirit;

namespace Content;

/// <summary>Twist: one stone for two gates. From behind the first, the player pulls it out of its socket through a window.</summary>
static class WellFloor
{
    const float WallHeight = 3.4f, WindowX = 7.6f, WindowWidth = 3.2f, InnerWallZ = 8.5f;

    public static void Build(AreaBuilder area)
    {
        SetStorey(area);
        area.Kit.Terrace(Center, Outer + 0.5f);
        // From the axis, looking away from the lift.
        var kit = area.Kit.Within("Bottom", Center, yaw: -90);
        Vector3 InArea(float x, float z) => Center + new Vector3(-z, 0, x);
        BuildWalls(kit);
        BuildScenery(kit);

        kit.Charger(new(3, 0, -8.2f), SpiritType.Fire);
        kit.Charger(new(-3, 0, -8.2f), SpiritType.Earth);
        area.Fight(area.KeepOpen(kit.FoldingScreen(new(0, 0, -0.5f), width: 3.4f)),
            new Foe(MobKind.Clapper, SpiritType.Fire, InArea(13, -4), Yaw: 145),
            new Foe(MobKind.Clapper, SpiritType.Earth, InArea(-13.5f, -3), Yaw: 35));

        var shutter = kit.Shutter(default, width: 2.8f, height: 3);
        area.Area._ClearEvent += shutter.Get<GimmickActivator>()!.Activate;
        var socket = kit.StoneSocket(new(WindowX, 0, -2.6f), yaw: 0, StoneShape.Square, keepsStone: false, shutter).Named("OuterSocket");
        Stone(area, InArea(-5, -4.6f), StoneShape.Square)
            .Add(new StoneRecall { Area = area, Gate = shutter.Transform, Socket = socket.Transform });

        // The inner socket opens the shutter again, for a partner who was left outside.
        var door = area.KeepOpen(kit.Door(new(0, 0, InnerWallZ), width: 3, height: WallHeight));
        var hint = kit.Hint(new(0, 1, InnerWallZ / 2), size: new(2 * Outer, 4, InnerWallZ), "VO_P0001_HintWindow", afterSeconds: 25);
        kit.StoneSocket(new(-5, 0, 6.4f), yaw: 0, StoneShape.Square, keepsStone: true, door, shutter, hint).Named("InnerSocket");
        kit.Put("Window", new(WindowX, 0, 0));

        kit.Charger(new(12, 0, 5), SpiritType.Wind, "InnerCharger");
        kit.SecretTarget(new(0, Storey - 1.7f, 2.3f), id: 2, yaw: 180).Named("BucketSecret");
        area.EndAtGoal(InArea(0, 14.6f), yaw: -90);
    }

    static void BuildWalls(Kit kit)
    {
        const float Sill = 0.7f;
        void WallBetween(float left, float right) => kit.Wall(new((left + right) / 2, 0, 0), right - left, WallHeight);
        WallBetween(-Outer, -1.4f);
        WallBetween(1.4f, WindowX - WindowWidth / 2);
        WallBetween(WindowX + WindowWidth / 2, Outer);
        kit.Wall(new(WindowX, 0, 0), WindowWidth, Sill);
        kit.Gate(new(WindowX, 0, 0), WindowWidth + 0.4f, WallHeight);
        // Hides the socket from the gateway, where the stone could otherwise be taken along.
        kit.Wall(new(4.6f, 0, -2.1f), width: 4.2f, height: 2.6f, yaw: 90);
        kit.FlankingWalls(new(0, 0, InnerWallZ), from: 1.8f, to: 16.2f, WallHeight);
        kit.Gate(new(0, 0, 17), width: 4, height: 4);
    }

    static void BuildScenery(Kit kit)
    {
        kit.Seam(new(WindowX - 1, 0, -4.6f), new(0, 0, -4.8f));
        kit.Seam(new(0, 0, -4.8f), new(0, 0, -0.8f));
        kit.Jar(new(-9, 0, -13.4f), height: 3.6f);
        kit.Jar(new(-11.6f, 0, -11.4f), height: 2);
        kit.Jar(new(-13, 0, 4.6f), height: 4.6f);
        kit.Tree(new(-8, 0, -1.4f), height: 5);
        kit.Tree(new(12, 0, -11.4f), height: 4.4f);
        kit.Lantern(new(WindowX + 2.2f, 0, -2.6f));
        foreach (var side in Kit.Sides)
        {
            kit.Lantern(new(side * 2.6f, 0, InnerWallZ - 1));
            kit.Lantern(new(side * 3, 0, 14));
            kit.Tree(new(side * 6, 0, 14.6f), height: 5);
        }
    }
}
