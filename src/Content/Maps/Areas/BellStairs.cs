using static Game.Spirit;

namespace Content;

/// <summary>High above the yards: a stone carries the player to a needle of rock from where the way is opened, and a bell calls the last isle.</summary>
static class BellStairs
{
    /// <summary>Of the tower's top, where the bridge begins.</summary>
    const float Edge = 4.3f;

    static readonly Vector3 Needle = new(-19, 3.5f, 13);

    public static void Build(Site site)
    {
        var kit = site.Kit;
        BuildTowerTop(site);
        BuildNeedle(kit, site.Way(kit.Shutter(new(0, 0, Edge), 2.6f, 1.4f)));
        BuildBellIsle(site);
        site.GoalCourt(new(0, 2, 42.5f), size: 8, floors: 6);
        site.PlaceMobs(new(0, 1, 22));
    }

    static void BuildTowerTop(Site site)
    {
        var kit = site.Kit;
        foreach (var side in Kit.Sides)
        {
            kit.Railing(new(side * 1.4f, 0, Edge), new(side * 7.2f, 0, Edge));
            kit.Railing(new(side * 7.2f, 0, -6), new(side * 7.2f, 0, Edge));
            kit.Lantern(new(side * 2.2f, 0, 3.6f));
        }
        kit.WarpStone(new(-5, 0, 2), Needle + new Vector3(0.6f, 0, -0.8f), 40);
        kit.Plaque(new(-3.5f, 0, 3.5f), "Level.Text.Stone", -42);
        kit.Bridge(new(0, 0, 4.5f), new(0, 1, 15.5f), 2.4f, 0.7f);
    }

    static void BuildNeedle(Kit kit, SceneObject shutter)
    {
        kit.Isle(Needle - new Vector3(0, 0.08f, 0), 6.5f, 6.5f);
        // A wall hides the lever from the tower.
        kit.Lever(Needle + new Vector3(1.6f, 0, 0.8f), 50, shutter);
        kit.Wall(Needle + new Vector3(2.3f, 0, 0.2f), 2.2f, 1.7f, 130);
        kit.WarpStone(Needle + new Vector3(-1.6f, 0, 1.2f), new(-3.4f, 0, 1), 30).Name = "WarpStoneBack";
        kit.Charger(Needle + new Vector3(-0.6f, 0, -2), SpiritType.Wind);
        // It hangs below the bridge, where only the needle shows it.
        kit.SecretTarget(new(-0.6f, -2.2f, 9), 2, 70);
        kit.Chain(new(-0.6f, -1.9f, 9), new(-0.6f, 0.8f, 9), 0, 0.16f);
    }

    static void BuildBellIsle(Site site)
    {
        var kit = site.Kit;
        kit.Isle(new(0, 0.92f, 22.5f), 20, 17);
        kit.Floor(new(0, 1, 22), 5, 12.6f);
        kit.Tree(new(-6, 0.92f, 19), 4.8f);
        kit.Tree(new(6.6f, 0.92f, 25), 4);
        kit.Rock(new(6.4f, 0.92f, 18), 1.6f);

        // A bell rings, lights go up the way to the goal, and the last isle comes.
        var last = site.Ferry(new(-22, 9, 44), new(0, 1.4f, 36), 8, 7, new(0, 1.05f, 30.2f), new(0, 2, 41.8f));
        site.Event(new(0, 1, 23), last, site.Lamps(2.6f, 2, 43.4f, 46, 48.6f));
    }
}
