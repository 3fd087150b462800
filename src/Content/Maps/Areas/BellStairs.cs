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
        BuildGoal(site);
        site.PlaceMobs(new(0, 1, 22));
    }

    static void BuildTowerTop(Site site)
    {
        var kit = site.Kit;
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            kit.Railing(new(side * 1.4f, 0, Edge), new(side * 7.2f, 0, Edge));
            kit.Railing(new(side * 7.2f, 0, -6), new(side * 7.2f, 0, Edge));
            kit.Lantern(new(side * 2.2f, 0, 3.6f));
        }
        kit.WarpStone(new(-5, 0, 2), Needle + new Vector3(0.6f, 0, -0.8f), 40);
        kit.Bridge(new(0, 0, 4.5f), new(0, 1, 15.5f), 2.4f, 0.7f);
    }

    static void BuildNeedle(Kit kit, SceneObject shutter)
    {
        kit.Isle(Needle - new Vector3(0, 0.08f, 0), 6.5f, 6.5f);
        kit.Lever(Needle + new Vector3(1.9f, 0, 0.6f), 50, shutter);
        kit.WarpStone(Needle + new Vector3(-1.6f, 0, 1.2f), new(-3.4f, 0, 1), 30).Name = "WarpStoneBack";
        ChargerModel.Build(kit.Put("Charger", Needle + new Vector3(-0.6f, 0, -2)), SpiritType.Wind);
        kit.SecretTarget(new(2.6f, -3.4f, 8.6f), 2, 60);
    }

    static void BuildBellIsle(Site site)
    {
        var kit = site.Kit;
        kit.Isle(new(0, 0.92f, 22.5f), 20, 17);
        kit.Floor(new(0, 1, 22), 5, 12.6f);
        kit.Tree(new(-6, 0.92f, 19), 4.8f);
        kit.Tree(new(6.6f, 0.92f, 25), 4);
        kit.Rock(new(6.4f, 0.92f, 18), 1.6f);

        var last = site.Way(kit.MovingIsle(new(-22, 9, 44), new(0, 1.4f, 36), 8, 7, site.Map, 5));
        var deck = new Kit(last, kit.Look);
        deck.Bridge(new(0, -0.35f, -5.8f), new(0, 0.02f, -2.6f), 2.4f, 0.1f);
        deck.Bridge(new(0, 0.02f, 2.6f), new(0, 0.6f, 5.8f), 2.4f, 0.1f);
        var bell = kit.Put("Bell", new(0, 1, 26.8f));
        EventPlace.Build(kit.Put("Event", new(0, 1, 23)), (m, spot) =>
        {
            spot._OnStart = spot._OnSkip = last.Get<GimmickActivator>()!.Activate;
            m.State("Watch", new WaitTime { Seconds = 5.5f }).Then("End");
            m.State("End", new EventSpotEndEvent { EventSpot = spot });
        });
    }

    static void BuildGoal(Site site)
    {
        var kit = site.Kit;
        kit.Isle(new(0, 1.92f, 50.5f), 22, 20);
        kit.Floor(new(0, 2, 49), 5, 14);
        var shutter = kit.Shutter(new(0, 2, 51.4f), 3, 1.7f);
        kit.Seal(new(0, 2, 47.6f), shutter);
        foreach (var side in (ReadOnlySpan<int>)[-1, 1])
        {
            kit.Wall(new(side * 5.7f, 2, 51.4f), 8, 2);
            kit.Lantern(new(side * 2.4f, 2, 43.6f));
        }
        kit.Pagoda(new(0, 2, 57.6f), 5.4f, 5);
        site.LeadsTo(new(0, 2, 53));
    }
}
