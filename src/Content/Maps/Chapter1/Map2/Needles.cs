/*
 * Lays out a hilltop, two needles and a lower goal isle, and wires them into one chain. The fight
 * holds the screen before the first warp stone, the stones lead in a loop over both needles, and a
 * gong for each needle drives one flap of the chute. Build's order matters: ChuteRide takes the
 * gate that BuildGoalIsle returns, and BuildNeedles takes the flaps of the finished chute. The
 * hint conditions capture fight, chute, ride and gate and read their state during play, so one
 * hint gives way to the next.
 */
using static Content.Chapter1Map2;
using static Game.Spirit;

namespace Content;

/// <summary>
/// The hilltop. The first mob guards a warp stone; from two needles, one gong each can be seen, which raises a flap of the last chute.
/// Then the partner rides that chute round the mill, and opens the stair to the goal from below.
/// </summary>
static class Needles
{
    /// <summary>
    /// Steps, ledge and the chute's first point meet at PlatformHeight. GoalY lies below the
    /// hilltop's zero, so the stair to the goal is -GoalY = 4 high. ExitZ is shared by floors,
    /// gate, grille and stair, which keeps them in one line.
    /// </summary>
    const float PlatformHeight = 3.6f, GoalY = -4, ExitZ = 11;

    /// <summary>
    /// The mill, its isle and the high gong are placed from this point, but the chute's points are
    /// plain numbers. If the mill moves, the chute must be rerouted by hand.
    /// </summary>
    static readonly Vector3 Mill = new(4, 0, 32);
    static readonly Vector3 LowNeedle = new(-19, 1.5f, 26);
    static readonly Vector3 HighNeedle = new(18, 3, 29);

    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        BuildHilltop(area);
        var fight = BuildFight(area);
        var gate = BuildGoalIsle(area);
        // The points pass the mill on its left, back and right, then drop to the goal's isle: the
        // last two lie 0.7 and 0.1 above GoalY, at -3.3 and -3.9. The two entries of flapsAt give
        // two flaps, which BuildNeedles reads as Flaps[0] and Flaps[1], so the gongs depend on
        // both their number and their order.
        var chute = new Chute(kit,
        [
            new(0, PlatformHeight, 20.6f), new(-3, 3.7f, 22.4f), new(-5.4f, 3.3f, 26), new(-4.6f, 2.9f, 33), new(-1, 2.4f, 39.4f),
            new(6, 1.9f, 41.4f), new(12, 1.5f, 36), new(12.6f, 1.2f, 28.4f), new(16.4f, -0.6f, 24.4f),
            new(22, GoalY + 0.7f, 23), new(25, GoalY + 0.1f, 23),
        ], flapsAt: [1, 7]);
        // Nobody walks through the last stretch, which lies on the goal's isle.
        GimmickParts.AddNavObstacles(kit.Put("ChuteMouth", new(23.2f, GoalY, 23)), Vector3.UnitY * 0.5f, new(3.4f, 1, 1.4f));
        // The ride gets the gate because the partner's trip down the chute is what opens the stair
        // from below.
        var ride = kit.ChuteRide(chute, gate);
        BuildNeedles(kit, chute);

        kit.Talk(new(0, 1, 10), size: new(26, 8, 24), "VO_P0001_HintNeedles",
            when: () => fight.IsWon && !chute.IsWhole, about: "WarpStone");
        // The same line as the Talk above under the same condition, but offered after 50 seconds
        // instead of by place. The condition fails before the fight is won and again once the
        // chute is whole.
        area.Hint("VO_P0001_HintNeedles", afterSeconds: 50, when: () => fight.IsWon && !chute.IsWhole, about: "WarpStone");
        // Takes over from the needle hint: that one needs a chute that is not whole, this one a
        // whole chute, an empty ride and a gate that is still off.
        area.Hint("VO_P0001_HintChuteRide", afterSeconds: 12,
            when: () => chute.IsWhole && ride.IsIn("Empty") && gate.IsIn("Off"), about: "ChuteSeal");
        kit.Talk(chute.Head, size: new(14), "VO_P0001_ChuteNotYet", when: () => ride.IsIn("Wait"), about: "Flap");
        kit.Hint(new(0, 4, 16), size: new(46, 9, 40), "VO_P0001_HintComeDown", afterSeconds: 15, when: () => gate.IsIn("On"));
        kit.Hint(new(31, GoalY, 17), size: new(21, 4, 24), "VO_P0001_HintGoal", afterSeconds: 30,
            when: () => area.Goal!.IsWaitingForFetters, about: "Goal");
        // Spans x -29 to 41, y -6 to 16 and z -5 to 47, so it takes in both needles, the chute
        // behind the mill (z 41.4) and the goal's floor at -4. Widen it if a piece moves further
        // out.
        area.Bounds = Bounds.FromCenterSize(new Vector3(6, 5, 21), new Vector3(70, 22, 52));
    }

    static void BuildHilltop(AreaBuilder area)
    {
        var kit = area.Kit;
        kit.Isle(new(0, -0.08f, 10), width: 26, depth: 24);
        kit.Terrace(new(0, 0, 7), radius: 5.4f);
        // The base sits at -0.08 like the isle, so 0.08 is added to the height to bring the top to
        // exactly 3.6, where the chute begins. The steps below do the same.
        kit.Ledge(new(0, -0.08f, 20.4f), width: 4, depth: 4.4f, height: PlatformHeight + 0.08f);
        kit.Steps(new(0, -0.08f, 11.8f), width: 3, height: PlatformHeight + 0.08f);
        foreach (var side in Kit.Sides) kit.Jar(new(side * 2.1f, -0.08f, 12.4f), height: 1.4f);
        area.Marker("ChuteHead", new(0, PlatformHeight, 18.6f));
        kit.Isle(Mill - Vector3.UnitY * 0.08f, width: 9, depth: 12);
        kit.ClayMill(Mill - Vector3.UnitZ * 2);
        kit.BlossomTree(new(-8.4f, -0.08f, 2.4f), height: 6.4f, Maple);
        kit.BlossomTree(new(10.4f, -0.08f, 15.4f), height: 5, Maple);
        kit.Pottery(new(8.2f, -0.08f, 3.9f), width: 5, depth: 3.4f, yaw: 128);
        kit.Pots(new(-9, -0.08f, 17));
        kit.BowlShelf(new(-9.6f, -0.08f, 7), yaw: -80);
        kit.Bunting(new(-6.4f, -0.08f, 13.4f), new(6.4f, -0.08f, 13.4f), height: 6.4f);
        kit.Meadow(height: -0.08f, (-7, 6), (10.6f, 8), (-6, 15), (5, 15));
    }

    /// <summary>The mob waits at the far end, so that there is time to see it and fetch a spirit.</summary>
    static Fight BuildFight(AreaBuilder area)
    {
        var kit = area.Kit;
        // Positions given to this kit are measured from the jetty and turned with it: its +Z
        // points 70 degrees to the left. The isle's centre at local z 7.4 is thus about (-19,
        // 14.5) on the hilltop, which is why the warp stone, placed with the outer kit, stands at
        // (-19.4, 14.7).
        var jetty = kit.Within("Jetty", new(-12, 0, 12), yaw: -70);
        jetty.Bridge(default, new(0, 0, 5.4f), width: 2.6f, arch: 0);
        jetty.Isle(new(0, -0.08f, 7.4f), width: 5.6f, depth: 5.6f);
        jetty.Gate(new(0, 0, 0.2f), width: 3.4f, height: 3.6f);
        kit.WarpStone(new(-19.4f, 0, 14.7f), to: LowNeedle + new Vector3(-1.8f, 0, 0), arrivalYaw: 82);
        // The same element as the foe's weakness below, so the first fight can be won with what
        // the hilltop offers. It is 12.6 m nearer the entry than the foe's starting point,
        // measured along z.
        kit.Charger(new(-3.2f, 0, 6.4f), SpiritType.Fire, "HillCharger");
        var fight = area.Fight(area.KeepOpen(jetty.FoldingScreen(new(0, 0, 2.4f), width: 2.8f)),
            new Foe(MobSpecies.Clapper, SpiritType.Fire, new(-4.8f, 0, 19)) { Patrol = [new(-6.6f, 0, 14.4f), new(-4.8f, 0, 19)] });
        kit.Talk(new(0, 1, 4), new(26, 4, 8), "VO_P0001_FirstMob", when: () => fight.IsOn);
        area.Hint("VO_P0001_FirstMob", afterSeconds: 25, when: () => fight.IsOn);
        return fight;
    }

    static void BuildNeedles(Kit kit, Chute chute)
    {
        kit.Isle(LowNeedle - Vector3.UnitY * 0.08f, width: 7.4f, depth: 7.4f);
        kit.Charger(LowNeedle + new Vector3(1.2f, 0, 2.6f), SpiritType.Fire, "LowCharger");
        // The stones form a one-way loop: hilltop, low needle, high needle, hilltop. Each arrival
        // point lies apart from the stone that leads on; here she lands 3.4 m to the right of the
        // high needle's stone.
        kit.WarpStone(LowNeedle + new Vector3(1.6f, 0, -2.4f), to: HighNeedle + new Vector3(1.4f, 0, -0.6f), arrivalYaw: -72)
            .Named("SecondStone");
        kit.Isle(new(-9.6f, -0.08f, 28.4f), width: 5.6f, depth: 6);
        // With no element given, this gong is not tied to one as those of the shutter gallery are.
        // It drives the first flap, so the low needle must be visited for the chute to become
        // whole.
        kit.GongHouse(kit.Gong(new(-9.4f, 0, 28.4f), yaw: 112, element: null, chute.Flaps[0]).Named("LowGong"));

        kit.Isle(HighNeedle - Vector3.UnitY * 0.08f, width: 7.4f, depth: 7.4f);
        kit.Charger(HighNeedle + new Vector3(-0.6f, 0, 2.6f), SpiritType.Fire, "HighCharger");
        kit.WarpStone(HighNeedle + new Vector3(-2, 0, -1.8f), to: new(-2, 0, 9.6f), arrivalYaw: 10).Named("StoneBack");
        // Stands at z 35, behind the mill at z 30, and looks towards the high needle at x 18. It
        // drives the second flap.
        kit.GongHouse(kit.Gong(Mill + new Vector3(0, 0, 3), yaw: -96, element: null, chute.Flaps[1]).Named("HighGong"));
    }

    /// <summary>Returns the gate of the stair that leads down to it.</summary>
    static SceneObject BuildGoalIsle(AreaBuilder area)
    {
        var kit = area.Kit;
        kit.Floor(new(8.8f, -0.02f, ExitZ), width: 12.8f, depth: 3);
        kit.Gate(new(14.4f, 0, ExitZ), width: 3.4f, height: 3.6f, yaw: 90);
        // The base is on the goal's level and the height is 4, so the top step ends at 0, level
        // with the hilltop.
        kit.Steps(new(22.3f, GoalY, ExitZ), width: 3, height: -GoalY, yaw: -90);
        kit.Floor(new(24.6f, GoalY, ExitZ), width: 6, depth: 3);
        kit.Isle(new(31, GoalY - 0.08f, 17), width: 21, depth: 24);
        area.Marker("ChuteFoot", new(26, GoalY, 19));
        kit.Gate(new(36.4f, GoalY - 0.08f, 17), width: 4, height: 4.2f, yaw: 90);
        kit.BlossomTree(new(36, GoalY - 0.08f, 24), height: 9, Maple);
        kit.BlossomTree(new(35, GoalY - 0.08f, 9), height: 7, Maple);
        kit.Terrace(new(32, GoalY - 0.03f, 17), radius: 5.4f);
        kit.BowlShelf(new(27.6f, GoalY - 0.08f, 26), yaw: -20);
        kit.Bunting(new(28.6f, GoalY - 0.08f, 10.4f), new(30, GoalY - 0.08f, 23.4f), height: 6);
        kit.Pots(new(31, GoalY - 0.08f, 26.4f));
        kit.Meadow(GoalY - 0.08f, (28, 8), (31, 22), (38.6f, 20));

        // On the hilltop's cliff, behind the stair.
        kit.Charger(new(30, GoalY, 8), SpiritType.Wind, "GoalCharger");
        kit.SecretTarget(new(12.55f, -1.4f, 5.4f), id: 2, yaw: -75);
        area.Marker("SecretView", new(26, GoalY, 8));
        area.EndAtGoal(new(33, GoalY, 17), yaw: 90);
        // Stands in the frame of the gate built above at the same spot, 3.1 wide inside 3.4. Build
        // hands it to the chute ride and reads its "On" and "Off" for the hints.
        return area.KeepOpen(kit.Grille(new(14.4f, 0, ExitZ), width: 3.1f, yaw: 90));
    }
}
