namespace Content;

/// <summary>Three plates want their weights: one stands in view, one is let out now and then, and one shows itself only from above.</summary>
static class ScaleIsles
{
    const float TowerHeight = 8;

    static readonly Vector3 Needle = new(17.5f, 4.6f, 15);

    public static void Build(Site site)
    {
        var kit = site.Kit;
        BuildGround(site);
        var locks = kit.Locks(new(0, 0, 23.6f), 2.8f, site.Way(kit.Shutter(new(0, 0, 23.6f), 2.6f, 2)), 3);
        kit.Flank(new(0, 0, 23.6f), 1.5f, 12, 2);
        kit.Plate(new(-4.6f, 0, 12), 8, locks[0]);
        kit.Plate(new(0, 0, 14.4f), 8, locks[1]);
        kit.Plate(new(4.6f, 0, 12), 8, locks[2]);

        // Shown: high on a pillar, but in view.
        kit.Ledge(new(-9.4f, -0.08f, 17), 1.6f, 1.6f, 4.6f);
        site.Crate(new(-9.4f, 4.56f, 17), 0.75f).Name = "PillarCrate";
        BuildCage(site);
        BuildNeedle(site);

        site.PlaceMobs(new(0, 0, 9));
        site.Event(new(0, TowerHeight, 35), kit.Flag(new(-5.4f, TowerHeight, 38.4f)), site.Lamps(2.4f, TowerHeight, 37.4f, 39));
        site.LeadsTo(new(0, TowerHeight, 40));
    }

    static void BuildGround(Site site)
    {
        var kit = site.Kit;
        kit.Isle(new(0, -0.08f, 15.4f), 27, 26);
        kit.Terrace(new(0, 0, 11), 5.6f);
        kit.Floor(new(0, 0, 20.4f), 4.6f, 8);
        site.Tower(new(0, 0, 27.85f), 15, 13.5f, TowerHeight);
        foreach (var side in Kit.Sides)
        {
            kit.Railing(new(side * 7.2f, TowerHeight, 28.4f), new(side * 7.2f, TowerHeight, 41));
            kit.Wall(new(side * 4.8f, TowerHeight, 40), 5.4f, 2.4f);
        }
        kit.Tree(new(8.8f, -0.08f, 6.6f), 4.8f);
        kit.Tree(new(-9.6f, -0.08f, 8), 4.2f);
        kit.Petals(new(0, 0, 14), 20);
        kit.Meadow(-0.08f, (-7, 6), (7.6f, 19), (-6, 21), (10, 12));
    }

    /// <summary>Asked for: it can be pulled out while the shutter is down.</summary>
    static void BuildCage(Site site)
    {
        var kit = site.Kit;
        kit.ShutterRow(new(8.6f, 0, 17.6f), 2.3f, 1.9f, 0, "Calm");
        foreach (var side in Kit.Sides) kit.Ledge(new(8.6f + side * 1.4f, -0.08f, 18.8f), 0.5f, 2.6f, 2.1f);
        kit.Ledge(new(8.6f, -0.08f, 20.2f), 3.3f, 0.4f, 2.1f);
        site.Crate(new(8.6f, 0, 18.9f), 0.75f).Name = "CagedCrate";
    }

    /// <summary>Turned round: it lies behind the tower, where only this needle looks.</summary>
    static void BuildNeedle(Site site)
    {
        var kit = site.Kit;
        kit.WarpStone(new(6.4f, 0, 5), Needle + new Vector3(-0.8f, 0, -0.6f), 10);
        kit.Isle(Needle - new Vector3(0, 0.08f, 0), 6.5f, 6.5f);
        kit.WarpStone(Needle + new Vector3(1.6f, 0, -1), new(5, 0, 7), -20).Name = "StoneBack";
        kit.Isle(new(11.6f, 0.9f, 41), 5, 5);
        foreach (var side in Kit.Sides) kit.Lantern(new(11.6f + side * 1.5f, 0.98f, 41.6f));
        site.Crate(new(11.6f, 1, 41), 0.75f).Name = "FarCrate";
    }
}
