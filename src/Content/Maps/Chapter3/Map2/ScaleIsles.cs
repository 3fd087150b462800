/*
 * Builds an area in which three plates, each weighed down by a crate, open the three locks of a
 * shutter in front of a tower. Build places the ground, the shutter, the plates and the first
 * crate, then leaves the other two crates to BuildCage and BuildNeedle. On the tower's top a bell
 * event with its flag and lamps stands before the end, and everything up there takes its height
 * from TowerHeight.
 */
namespace Content;

/// <summary>Three plates need three crates: one on a pillar, one in a cage with a timed shutter, one hidden behind the tower.</summary>
static class ScaleIsles
{
    const float TowerHeight = 8;

    /// <summary>
    /// The arrival point, the isle and the stone back are offsets from this point, so the lookout
    /// moves as a whole when it changes.
    /// </summary>
    static readonly Vector3 Needle = new(17.5f, 4.6f, 15);

    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        BuildGround(area);
        var shutter = area.KeepOpen(kit.Shutter(new(0, 0, 23.6f), width: 2.6f, height: 2));
        var locks = kit.Locks(new(0, 0, 23.6f), width: 2.8f, shutter, count: 3);
        kit.FlankingWalls(new(0, 0, 23.6f), from: 1.5f, to: 12, height: 2);
        kit.Plate(new(-4.6f, 0, 12), mass: 8, locks[0]).Named("LeftPlate");
        kit.Plate(new(0, 0, 14.4f), mass: 8, locks[1]).Named("MiddlePlate");
        kit.Plate(new(4.6f, 0, 12), mass: 8, locks[2]).Named("RightPlate");

        // Introduction: high on a pillar, but in plain view.
        kit.Ledge(new(-9.4f, -0.08f, 17), width: 1.6f, depth: 1.6f, height: 4.6f);
        // The pillar starts at -0.08 and is 4.6 high, so its top is at 4.52 and the crate is set
        // 0.04 above it. A change to the pillar's height has to be repeated here.
        area.Crate(new(-9.4f, 4.56f, 17), size: 0.75f).Named("PillarCrate");
        BuildCage(area);
        BuildNeedle(area);

        var flag = kit.Flag(new(-5.4f, TowerHeight, 38.4f));
        area.BellEvent(new(0, TowerHeight, 35), flag, area.LampPairs(x: 2.4f, y: TowerHeight, z: [37.4f, 39]));
        area.EndAt(new(0, TowerHeight, 40));
    }

    static void BuildGround(AreaBuilder area)
    {
        var kit = area.Kit;
        kit.Isle(new(0, -0.08f, 15.4f), width: 27, depth: 26);
        kit.Terrace(new(0, 0, 11), radius: 5.6f);
        kit.Floor(new(0, 0, 20.4f), width: 4.6f, depth: 8);
        // The z is that of the tower's front, not of its centre: 27.85 + 13.5 = 41.35, which takes
        // in the railings up to 41 and the end at 40.
        area.Tower(new(0, 0, 27.85f), width: 15, depth: 13.5f, height: TowerHeight);
        foreach (var side in Kit.Sides)
        {
            kit.Railing(new(side * 7.2f, TowerHeight, 28.4f), new(side * 7.2f, TowerHeight, 41));
            kit.Wall(new(side * 4.8f, TowerHeight, 40), width: 5.4f, height: 2.4f);
        }
        kit.Tree(new(8.8f, -0.08f, 6.6f), height: 4.8f);
        kit.Tree(new(-9.6f, -0.08f, 8), height: 4.2f);
        kit.Petals(new(0, 0, 14), width: 20);
        kit.Meadow(height: -0.08f, (-7, 6), (7.6f, 19), (-6, 21), (10, 12));
    }

    /// <summary>Challenge: the crate can be pulled out only while the shutter is open.</summary>
    static void BuildCage(AreaBuilder area)
    {
        var kit = area.Kit;
        kit.ShutterRow(new(8.6f, 0, 17.6f), width: 2.3f, height: 1.9f, yaw: 0, "Calm");
        // The inner faces are 1.4 - 0.25 = 1.15 from the middle, which leaves 2.3 clear, just the
        // width of the shutter in front.
        foreach (var side in Kit.Sides) kit.Ledge(new(8.6f + side * 1.4f, -0.08f, 18.8f), width: 0.5f, depth: 2.6f, height: 2.1f);
        kit.Ledge(new(8.6f, -0.08f, 20.2f), width: 3.3f, depth: 0.4f, height: 2.1f);
        area.Crate(new(8.6f, 0, 18.9f), size: 0.75f).Named("CagedCrate");
        area.Marker("CageView", new(8.4f, 0, 12.4f));
    }

    /// <summary>Twist: the crate lies behind the tower, visible only from the needle.</summary>
    static void BuildNeedle(AreaBuilder area)
    {
        var kit = area.Kit;
        kit.WarpStone(new(6.4f, 0, 5), to: Needle + new Vector3(-0.8f, 0, -0.6f), arrivalYaw: 10);
        kit.Isle(Needle - new Vector3(0, 0.08f, 0), width: 6.5f, depth: 6.5f);
        kit.WarpStone(Needle + new Vector3(1.6f, 0, -1), to: new(5, 0, 7), arrivalYaw: -20).Named("StoneBack");
        // The isle's near edge is at x 11.6 - 2.5 = 9.1, clear of the tower's side at 7.5, so it
        // is a separate isle and not part of the tower's ground.
        kit.Isle(new(11.6f, 0.9f, 41), width: 5, depth: 5);
        foreach (var side in Kit.Sides) kit.Lantern(new(11.6f + side * 1.5f, 0.98f, 41.6f));
        area.Crate(new(11.6f, 1, 41), size: 0.75f).Named("FarCrate");
    }
}
