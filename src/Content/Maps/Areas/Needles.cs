/*
 * Builds an area whose way ahead is opened from places off to the side. Build rails the starting
 * tower, BuildMiddleIsle sets the isle beyond the gap, BuildNeedles adds needles, stones, gongs
 * and locks, and GoalCourt closes the area. One gong calls the isle that fills the gap; the fight
 * on the middle isle and the other gong each serve one lock of the shutter behind it.
 */
using static Game.Spirit;

namespace Content;

/// <summary>What one looks for shows itself only from elsewhere: stones carry the player from needle to needle, and each sees another gong.</summary>
static class Needles
{
    /// <summary>
    /// The z of the tower's front railings, which leave 2.8 m open in the middle, where the called
    /// isle connects.
    /// </summary>
    const float Edge = 4;

    static readonly Vector3 First = new(-17, 3, 9), Second = new(-15, 7, 27);

    public static void Build(Site site)
    {
        var kit = site.Kit;
        foreach (var side in Kit.Sides)
        {
            kit.Railing(new(side * 1.4f, 0, Edge), new(side * 7.6f, 0, Edge));
            kit.Railing(new(side * 7.6f, 0, -5.6f), new(side * 7.6f, 0, Edge));
            kit.Lantern(new(side * 2.2f, 0, Edge - 0.7f));
        }
        BuildMiddleIsle(site);
        BuildNeedles(site);
        site.GoalCourt(new(0, 2, 41), size: 7, floors: 4);
        site.PlaceMobs(new(0, 0.8f, 24));
    }

    static void BuildMiddleIsle(Site site)
    {
        var kit = site.Kit;
        kit.Isle(new(0, 0.72f, 24.5f), 22, 17);
        kit.Floor(new(0, 0.8f, 24.4f), 5, 13);
        kit.Tree(new(6.6f, 0.72f, 20), 4.8f);
        kit.Tree(new(-6, 0.72f, 29), 4.2f);
        // Ends at height 2, the same that Build gives to GoalCourt, so the two must change
        // together.
        kit.Bridge(new(0, 0.8f, 32), new(0, 2, 42), 2.4f, 0.6f);
        foreach (var side in Kit.Sides) kit.Railing(new(side * 1.5f, 0.8f, 31.4f), new(side * 7, 0.8f, 31.4f));
    }

    static void BuildNeedles(Site site)
    {
        var kit = site.Kit;
        var isle = site.Ferry(new(14, 7, 14), new(0, 0.2f, 10), 7, 5, new(0, 0.02f, 4), new(0, 0.82f, 16.4f));
        var locks = kit.Locks(new(0, 0.8f, 31.4f), 2.8f, site.Way(kit.Shutter(new(0, 0.8f, 31.4f), 2.8f, 1.5f)));
        // Flags go up for whoever has come so far.
        SceneObject[] Flags(float aside, float z) => Array.ConvertAll(Kit.Sides, side => kit.Flag(new(side * aside, 0.8f, z), 4.4f));
        site.Event(new(0, 0.8f, 24), locks[0], Flags(4.6f, 29.5f), Flags(6.6f, 29.1f));

        kit.WarpStone(new(-5, 0, 1), First + new Vector3(0.8f, 0, -0.8f), 50);
        kit.Isle(First - new Vector3(0, 0.08f, 0), 7, 7);
        kit.Charger(First + new Vector3(1.6f, 0, 1.6f), SpiritType.Fire);
        kit.WarpStone(First + new Vector3(-1.8f, 0, 1), Second + new Vector3(0.6f, 0, -0.6f), 130).Name = "SecondStone";
        // Its back is turned to whoever stands on the tower.
        kit.Wall(new(-4.4f, 0.8f, 19.4f), 3.4f, 2.8f, 80);
        kit.Gong(new(-5.4f, 0.8f, 19.2f), 80, null, isle).Name = "CallingGong";

        kit.Isle(Second - new Vector3(0, 0.08f, 0), 7, 7);
        kit.Charger(Second + new Vector3(-1.4f, 0, -1.6f), SpiritType.Fire, "HighCharger");
        // Closes the round trip: tower to First, First to Second, and from there back to the
        // tower.
        kit.WarpStone(Second + new Vector3(-1.6f, 0, 1.4f), new(-3, 0, 0), 20).Name = "StoneBack";
        // The isle reaches 3.5 m from its middle, so at 3.7 m this hangs just outside the rim.
        kit.SecretTarget(First + new Vector3(0.2f, -1.2f, 3.7f), 2, 180);
        // Right below the tower's edge, for whoever sees the tower from behind.
        kit.Ledge(new(4.4f, -5.6f, 6), 3.6f, 2.6f, 0.4f);
        // Stands on the ledge: -5.6 + 0.4 = -5.2.
        kit.Gong(new(4.4f, -5.2f, 6), 150, null, locks[1]).Name = "LowGong";
    }
}
