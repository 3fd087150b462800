/*
 * Builds two isles with a gap between them, and three gongs whose locks hold the isle that fills
 * it. Build makes that isle first, then its locks, then the gongs that each take one.
 * BuildNearIsle supplies a charger for each of the three elements.
 */
using static Game.Spirit;

namespace Content;

/// <summary>Three gongs for three elements, behind shutters that keep time. One of those opens only under a weight.</summary>
static class ShutterGallery
{
    /// <summary>
    /// Shared by the tower and the point that LeadsTo gets, so that the way on stays level with the
    /// top.
    /// </summary>
    const float TowerHeight = 7;

    public static void Build(Site site)
    {
        var kit = site.Kit;
        BuildNearIsle(kit);
        kit.Isle(new(0, -0.08f, 33.4f), 27, 18);
        kit.Floor(new(0, 0, 31.6f), 4.6f, 12);
        site.Tower(new(0, 0, 38.7f), 16, 11, TowerHeight);

        var isle = site.Ferry(new(-20, 5, 30), new(0, 0, 20.6f), 7, 5.6f, new(0, 0.02f, 15.4f), new(0, 0.02f, 25.8f));
        // The count of 3 is needed because locks[2] is used below.
        var locks = kit.Locks(new(0, 0, 15.6f), 10, isle, 3);
        // Shown, asked for, and turned round: the third one does not open by itself.
        kit.Gong(new(-8, 0, 28.4f), -12, SpiritType.Fire, locks[0]).Name = "FireGong";
        // Has its gong's yaw and stands about 1.6 m before it, as do the other two, so move gong
        // and shutter together.
        kit.ShutterRow(new(-7.7f, 0, 26.8f), 2.4f, 2.6f, -12, "Calm");
        kit.Isle(new(-14.6f, 1.2f, 19.6f), 5.4f, 5.4f);
        kit.Gong(new(-15.2f, 1.28f, 20.2f), -46, SpiritType.Earth, locks[1]).Name = "EarthGong";
        kit.ShutterRow(new(-14.1f, 1.28f, 19.1f), 2.4f, 2.6f, -46, "Brisk");
        kit.Gong(new(8, 0, 28.4f), 12, SpiritType.Wind, locks[2]).Name = "WindGong";
        // The plate lies on the near isle, across the gap from the shutter that it works.
        kit.Plate(new(8.6f, 0, 5), 0, kit.Shutter(new(7.7f, 0, 26.8f), 3.4f, 2.6f, 12));

        site.PlaceMobs(new(0, 0, 5));
        site.LeadsTo(new(0, TowerHeight, 45.4f));
    }

    static void BuildNearIsle(Kit kit)
    {
        kit.Isle(new(0, -0.08f, 7), 26, 20);
        kit.Terrace(new(0, 0, 8), 6.4f);
        foreach (var (type, x, z) in (ReadOnlySpan<(SpiritType, float, float)>)[(SpiritType.Fire, -4, 11), (SpiritType.Earth, 0, 12.6f), (SpiritType.Wind, 4, 11)])
            kit.Charger(new(x, 0, z), type, $"{type}Charger");
        foreach (var side in Kit.Sides)
        {
            kit.Column(new(side * 4.4f, 0, 2), 4.6f, 0.42f);
            kit.Tree(new(side * 10, -0.08f, 0.6f + side), 4.4f);
        }
        kit.Meadow(-0.08f, (-7.6f, 4), (9.6f, 9), (-9.4f, 11));
    }
}
