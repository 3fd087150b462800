using static Game.Spirit;

namespace Content;

/// <summary>All that was learned, once more before the sun is gone: a stone, a lever, a gong, and an isle that comes for the last way.</summary>
static class LastLight
{
    static readonly Vector3 Needle = new(16, 4, 16);

    public static void Build(Site site)
    {
        var kit = site.Kit;
        kit.Isle(new(0, -0.08f, 8), 25, 24);
        kit.Terrace(new(0, 0, 8), 6);
        kit.Tree(new(-9, -0.08f, 4), 5.4f);
        kit.Tree(new(9, -0.08f, 11), 4.4f);
        foreach (var side in Kit.Sides) kit.Column(new(side * 4.6f, 0, 1.4f), 4.4f, 0.42f);
        kit.Petals(new(0, 0, 10), 20);

        var isle = site.Ferry(new(-20, 8, 34), new(0, 0.3f, 25), 8, 6.4f, new(0, 0.02f, 18.6f), new(0, 1.02f, 31.6f));
        var locks = kit.Locks(new(0, 0, 17), 5, isle);

        kit.Charger(new(-4.4f, 0, 10), SpiritType.Wind);
        // The gong is walled in, until a lever on the needle opens its cell to the sky.
        var shutter = kit.Shutter(new(-8.6f, 0, 14.4f), 2.6f, 2.8f, -34);
        kit.Gong(new(-9.4f, 0, 15.6f), -34, SpiritType.Wind, locks[0]);
        kit.WarpStone(new(5.4f, 0, 5), Needle + new Vector3(-0.8f, 0, -0.8f), 20);
        kit.Isle(Needle - new Vector3(0, 0.08f, 0), 6.5f, 6.5f);
        kit.Lever(Needle + new Vector3(0.4f, 0, 1.9f), 10, shutter);
        // One looks over this parapet, but nobody below sees the lever.
        kit.Ledge(Needle + new Vector3(-2.3f, -0.08f, 0.4f), 0.5f, 5, 1.4f);
        kit.Ledge(Needle + new Vector3(0.4f, -0.08f, -2.3f), 5, 0.5f, 1.4f);
        kit.WarpStone(Needle + new Vector3(1.8f, 0, -1), new(4, 0, 7), -45).Name = "StoneBack";
        // Below the rim, for whoever looks back from the isle that came.
        kit.SecretTarget(new(5, -1.5f, 20.3f), 2, 180);

        site.PlaceMobs(new(0, 0, 8));
        site.GoalCourt(new(0, 1, 31.4f), size: 8, floors: 6);
        site.Event(new(0, 0, 13.4f), locks[1], site.Lamps(2.8f, 1, 32.6f, 35));
    }
}
