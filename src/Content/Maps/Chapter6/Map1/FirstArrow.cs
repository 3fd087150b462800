/*
 * Lays out the first hall: the shared nave, a causeway between two trenches, and a bow stand whose
 * target above the far door opens the exit. The pieces are built backwards along that chain, since
 * the target needs the door and the stand needs the target. The hints watch the stand and the
 * target, and fall silent once the target is hit.
 */
using static Content.ArrowGallery;
using static Game.Spirit;

namespace Content;

/// <summary>Introduction: set her on the stand, and she shoots the lock above the far door.</summary>
static class FirstArrow
{
    const float End = 26;

    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        BuildNave(kit, End);
        // BuildNave leaves the near end open, so this hall, the first, closes it here.
        kit.Wall(new(0, 0, -Porch), Width, Height);
        kit.KilnGable(new(0, Height, -Porch), Width);
        kit.WayIn(new(0, 0, -Porch));
        HangBow(kit, new(0, 8.2f, 15.5f));
        BuildFloor(kit, -Porch, 5);
        BuildFloor(kit, 5, 22, width: 6);
        BuildFloor(kit, 22, End);
        foreach (var side in Kit.Sides)
        {
            kit.Lantern(new(side * 3.6f, 0, 4.4f), height: 2);
            kit.Lantern(new(side * 3.6f, 0, 22.6f), height: 2);
            kit.WareShelf(new(side * 6, 0, 23), width: 3.6f);
            kit.Tree(new(side * 6.8f, 0, 1), height: 5);
        }

        var target = BuildHighLock(kit, End, BuildExit(area, End));
        var stand = kit.BowStand(new(0, 0, 8.5f), target).Named("FirstStand");
        area.Hint("VO_P0001_HintBowStand", afterSeconds: 35, when: () => stand.IsIn("Empty") && !target.IsHit.Value, about: "FirstStand");
        kit.Talk(new(0, 1, 3), size: new(Width, 4, 8), "VO_P0001_ArrowGallery", when: () => !target.IsHit.Value, about: "FirstStand");

        // Down in the trench, under the near edge: visible when looking back from the causeway.
        kit.Charger(new(-4.6f, 0, 3), SpiritType.Wind);
        kit.SecretTarget(new(5.6f, -0.7f, 5.25f), id: 1, yaw: 180);
        area.Marker("SecretView", new(2.2f, 0, 12));
        // The next hall begins Porch behind its own start, so ending Porch past the door makes the
        // two meet there.
        area.EndAt(new(0, 0, End + Porch));
    }
}
