/*
 * Builds three parallel lanes that meet at a path to the exit on the right, and one fight that
 * holds the screen there. Racks, lanes and foes are all placed by LaneWidth, with lane numbers -1,
 * 0 and 1 counted from the middle. InLane makes the foe for a lane, and its weakness must match
 * the charger at that lane's mouth. The talk and the hint both read the same fight and fall silent
 * when it is over.
 */
using static Game.Spirit;

namespace Content;

/// <summary>Three lanes between racks of drying paper. Each has one mob, and at its mouth the charger that beats it.</summary>
static class PaperLanes
{
    /// <summary>
    /// From centre to centre. Racks stand at half steps, x -9, -3, 3 and 9, so the lanes run along
    /// x -6, 0 and 6.
    /// </summary>
    const float LaneWidth = 6;

    /// <summary>
    /// Gate, screen, lanterns, bridge and the area's end are placed from here, so the way out moves
    /// as one.
    /// </summary>
    static readonly Vector3 Exit = new(13.4f, 0, 25);

    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        kit.Isle(new(0, -0.08f, 14.5f), width: 31, depth: 42);
        kit.Terrace(new(0, 0, 2), radius: 4.4f);
        kit.Floor(new(0, 0, 15), width: 2.6f, depth: 17);
        kit.Floor(new(6, 0, Exit.Z), width: 14.6f, depth: 3);
        foreach (var rack in (float[])[-1.5f, -0.5f, 0.5f, 1.5f])
            kit.DryingRack(new(rack * LaneWidth, -0.08f, 16.5f), length: 12, height: MathF.Abs(rack) > 1 ? 5.2f : 3.8f);
        // Turned across the lanes and higher than their racks, it closes the view behind them.
        kit.DryingRack(new(-1, -0.08f, 30), length: 16, height: 6.4f, yaw: 90);

        kit.Charger(new(-4.6f, 0, 6.4f), SpiritType.Earth, "EarthCharger");
        kit.Charger(new(-2.2f, 0, 7.4f), SpiritType.Fire, "FireCharger");
        kit.Charger(new(4.6f, 0, 6.4f), SpiritType.Wind, "WindCharger");
        // The screen is 2.2 m beyond the gate, on the bridge. All three foes belong to this one
        // fight, so a single cleared lane does not end it.
        var fight = area.Fight(area.KeepOpen(kit.FoldingScreen(Exit + new Vector3(2.2f, 0, 0), width: 3, yaw: 90)),
            InLane(0, SpiritType.Fire, nearZ: 17), InLane(-1, SpiritType.Earth, nearZ: 18.5f), InLane(1, SpiritType.Wind, nearZ: 16));

        kit.Talk(new(0, 1, 2), size: new(12, 4, 8), "VO_P0001_PaperLanes", when: () => fight.IsOn);
        area.Hint("VO_P0001_HintLanes", afterSeconds: 35, when: () => fight.IsOn);

        // On the back of the shard, which faces away from the whole route.
        var shard = kit.ForChild(kit.ShardWall(new(8.6f, -0.08f, 3), width: 5, height: 3.4f, yaw: 122));
        // Both points are in the wall's own space and turn with it. The target's yaw of 180 puts
        // it on the back, and the waymark at x 3.5 lies 1 m past the edge of the 5 m wide wall.
        shard.Waymarks(shard.SecretTarget(new(0, 1.5f, 0.42f), id: 1, yaw: 180), new Vector3(3.5f, 0, 0.3f));
        area.Marker("SecretView", new(11.4f, 0, 3.6f));

        AddScenery(kit);
        kit.Gate(Exit, width: 3.4f, height: 3.8f, yaw: 90);
        kit.Bridge(Exit, Exit + new Vector3(8, 0, 0), width: 2.6f, arch: 0);
        area.Bounds = Bounds.FromCenterSize(new Vector3(3, 5, 14), new Vector3(38, 20, 44));
        area.EndAt(Exit + new Vector3(10, 0, 0), yaw: 90);
    }

    /// <summary>Paces up and down its lane.</summary>
    static Foe InLane(int lane, SpiritType weakness, float nearZ)
    {
        // InLane(-1, Earth, 18.5) gives far (-6, 0, 23) and near (-6, 0, 18.5). The far end, where
        // the foe starts, is just past the racks, which end at z 22.5; nearZ sets how close to the
        // chargers it comes.
        Vector3 far = new(lane * LaneWidth, 0, 23), near = far with { Z = nearZ };
        return new Foe(MobSpecies.Clapper, weakness, far) { Patrol = [near, far] };
    }

    /// <summary>
    /// Scenery only: nothing made here is passed to the fight, the hints or the exit.
    /// </summary>
    static void AddScenery(Kit kit)
    {
        kit.Pavilion(new(-10.5f, -0.08f, 5), width: 4, depth: 3.4f, yaw: 30);
        kit.Pots(new(-10.5f, -0.08f, 5), yaw: -60);
        kit.Tree(new(12.4f, -0.08f, 15), height: 5.4f);
        kit.Tree(new(-12.6f, -0.08f, 19), height: 4.6f);
        kit.Rock(new(7, -0.08f, -1), size: 1.3f);
        foreach (var side in Kit.Sides) kit.Lantern(Exit + new Vector3(-2, 0, side * 2.1f));
        kit.Meadow(height: -0.08f, (-7, 11), (7.4f, 10), (-6, 1), (11, 20), (-11, 25), (4, 29));
        kit.Bushes(height: -0.08f, (-12.6f, 12), (11.6f, 21), (-8, 32), (5, 32.6f), (-5, -3));
        kit.Bunting(new(-7.6f, -0.08f, 9.4f), new(7.6f, -0.08f, 9.4f), height: 7);
        kit.Cranes(new(0, 13, 18), radius: 18, count: 5);
    }
}
