using static Game.Spirit;

namespace Content;

/// <summary>Spirits reach what hands can't: a gong calls an isle, the next one wants another element, and one hangs behind whoever walks on.</summary>
static class GongCourt
{
    const float TowerHeight = 8;

    public static void Build(Site site)
    {
        var kit = site.Kit;
        BuildNearIsle(kit);
        BuildCrossing(site);
        BuildFarIsle(site);

        var shutter = site.Way(kit.Shutter(new(0, 0, 39.6f), 2.6f, 2));
        kit.Flank(new(0, 0, 39.6f), 1.5f, 11.5f, 2);
        var locks = kit.Locks(new(0, 0, 39.6f), 2.8f, shutter);
        BuildShutteredGong(kit, locks[0]);
        BuildHiddenGong(kit, locks[1]);

        site.PlaceMobs(new(0, 0, 33));
        site.LeadsTo(new(0, TowerHeight, 50));
    }

    static void BuildNearIsle(Kit kit)
    {
        kit.Isle(new(0, -0.08f, 6.6f), 20, 20);
        kit.Terrace(new(0, 0, 6.5f), 5);
        kit.Charger(new(-3.4f, 0, 7.6f), SpiritType.Fire);
        kit.Plaque(new(-1.4f, 0, 4.4f), "Level.Text.Spirit", -14);
        kit.Tree(new(-7.4f, -0.08f, 2), 4.6f);
        kit.Rock(new(7.8f, -0.08f, 4), 1.8f);
        foreach (var side in Kit.Sides) kit.Lantern(new(side * 2.1f, 0, 1));
        kit.Meadow(-0.08f, (-6, 10), (6.6f, 8), (4, 1), (-5, -0.6f));
    }

    /// <summary>Shown: a gong in full view, and what it calls comes by itself.</summary>
    static void BuildCrossing(Site site)
    {
        var kit = site.Kit;
        var isle = site.Ferry(new(17, 4, 27), new(0, 0, 21.3f), 8, 6, new(0, 0.02f, 16.1f), new(0, 0.02f, 26.5f));
        new Kit(isle, kit.Look).Tree(new(-2.6f, 0, 0.6f), 3);
        kit.Gong(new(4.4f, 0, 27.8f), 10, null, isle).Name = "CallingGong";
    }

    static void BuildFarIsle(Site site)
    {
        var kit = site.Kit;
        kit.Isle(new(0, -0.08f, 35.4f), 25, 20);
        kit.Floor(new(0, 0, 33.6f), 5, 11.8f);
        foreach (var side in Kit.Sides) kit.Tree(new(side * 9.4f, -0.08f, 29.6f + side), 4.4f);
        site.Tower(new(0, 0, 43.7f), 15, 11, TowerHeight);
    }

    /// <summary>Asked for: the element that it listens to, in the moment in which the way is free.</summary>
    static void BuildShutteredGong(Kit kit, SceneObject key)
    {
        kit.Charger(new(-4.6f, 0, 31.6f), SpiritType.Earth, "EarthCharger");
        kit.Gong(new(9.2f, 0, 37), 40, SpiritType.Earth, key).Name = "ShutteredGong";
        kit.ShutterRow(new(7.6f, 0, 35.1f), 1.6f, 2.6f, 40, "Calm", "Brisk");
    }

    /// <summary>Turned round: it hangs behind a wall that one has passed, and shows itself to whoever looks back.</summary>
    static void BuildHiddenGong(Kit kit, SceneObject key)
    {
        kit.Wall(new(6.6f, 0, 11.8f), 3.4f, 3, -12);
        kit.Gong(new(6.8f, 0, 12.8f), 168, SpiritType.Earth, key).Name = "HiddenGong";
    }
}
