using static Game.Spirit;

namespace Content;

/// <summary>Teaches warp stones: a lever on a distant rock needle opens the bridge, then a bell event calls the last ferry.</summary>
static class BellStairs
{
    /// <summary>Z of the tower's top edge, where the bridge starts.</summary>
    const float EdgeZ = 4.3f;

    static readonly Vector3 Needle = new(-19, 3.5f, 13);

    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        BuildTowerTop(area);
        BuildNeedle(kit, area.KeepOpen(kit.Shutter(new(0, 0, EdgeZ), width: 2.6f, height: 1.4f)));
        BuildBellIsle(area);
        area.GoalCourt(new(0, 2, 42.5f), pagodaWidth: 8, floors: 6);
    }

    static void BuildTowerTop(AreaBuilder area)
    {
        var kit = area.Kit;
        foreach (var side in Kit.Sides)
        {
            kit.Railing(new(side * 1.4f, 0, EdgeZ), new(side * 7.2f, 0, EdgeZ));
            kit.Railing(new(side * 7.2f, 0, -6), new(side * 7.2f, 0, EdgeZ));
            kit.Lantern(new(side * 6.7f, 0, 3.8f));
        }
        kit.WarpStone(new(-5, 0, 2), to: Needle + new Vector3(0.6f, 0, -0.8f), arrivalYaw: 40);
        kit.Plaque(new(-3.5f, 0, 3.5f), "Level.Text.Stone", yaw: -42);
        kit.Bridge(new(0, 0, 4.5f), new(0, 1, 15.5f), width: 2.4f, arch: 0.7f);
    }

    static void BuildNeedle(Kit kit, SceneObject shutter)
    {
        kit.Isle(Needle - new Vector3(0, 0.08f, 0), width: 6.5f, depth: 6.5f);
        // A wall hides the lever from the tower.
        kit.Lever(Needle + new Vector3(1.6f, 0, 0.8f), yaw: 50, shutter);
        kit.Wall(Needle + new Vector3(2.3f, 0, 0.2f), width: 2.2f, height: 1.7f, yaw: 130);
        kit.WarpStone(Needle + new Vector3(-1.6f, 0, 1.2f), to: new(-3.4f, 0, 1), arrivalYaw: 30).Named("StoneBack");
        kit.Charger(Needle + new Vector3(-0.6f, 0, -2), SpiritType.Wind);
        // Hangs below the bridge, visible only from the needle.
        kit.SecretTarget(new(-0.6f, -2.2f, 9), id: 2, yaw: 70);
        kit.Chain(new(-0.6f, -1.9f, 9), new(-0.6f, 0.8f, 9), sag: 0, size: 0.16f);
    }

    static void BuildBellIsle(AreaBuilder area)
    {
        var kit = area.Kit;
        kit.Isle(new(0, 0.92f, 22.5f), width: 20, depth: 17);
        kit.Floor(new(0, 1, 22), width: 5, depth: 12.6f);
        kit.Tree(new(-6, 0.92f, 19), height: 4.8f);
        kit.Tree(new(6.6f, 0.92f, 25), height: 4);
        kit.Rock(new(6.4f, 0.92f, 18), size: 1.6f);

        // The bell event lights the lamps towards the goal and calls the ferry.
        var ferry = area.Ferry(from: new(-22, 9, 44), to: new(0, 1.4f, 36), width: 8, depth: 7,
            near: new(0, 1.05f, 30.2f), far: new(0, 2, 41.8f));
        area.BellEvent(new(0, 1, 23), ferry, area.LampPairs(x: 2.6f, y: 2, z: [43.4f, 46, 48.6f]));
    }
}
