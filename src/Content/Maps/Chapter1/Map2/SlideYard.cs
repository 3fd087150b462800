/*
 * Builds a yard and a landing above it, each with a chute whose ball opens the next stair. Both
 * are wired from the end backwards, since a piece takes its target when it is made: first the
 * stair's gate, then the chute, the hopper with a glow line to the gate, and last the lever or
 * gong that sets the hopper off. The landing has its own kit, so its positions count from the
 * landing's origin, while the area's end is given in the area's space.
 */
using static Content.Chapter1Map2;
using static Content.HopperPiece;
using static Game.Spirit;

namespace Content;

/// <summary>The first two flights. A lever sends a ball to the first gate's cup; the chute to the second has a gap.</summary>
static class SlideYard
{
    const float FirstStairZ = 13, FirstRise = 3.6f;

    /// <summary>Measured from the landing's origin.</summary>
    const float SecondStairZ = 14, SecondRise = 5.4f;

    /// <summary>
    /// FirstRise sets only the height. The z of 22 is a plain number, so a change to the first
    /// stair's place or rise needs it adjusted too.
    /// </summary>
    static readonly Vector3 Landing = new(0, FirstRise, 22);

    public static void Build(AreaBuilder area)
    {
        BuildYard(area);
        BuildLanding(area, area.Kit.Within("Landing", Landing));
        // Adds the landing's origin back, because EndAt is called on the area. The height is 3.6 +
        // 5.4 = 9, and z is 22 + 14 plus the stair's length, which is its rise times Run, plus 2.4
        // beyond the top.
        area.EndAt(Landing + new Vector3(0, SecondRise, SecondStairZ + SecondRise * GreatStairPiece.Run + 2.4f));
    }

    /// <summary>Introduction: the whole run of the ball is in view from the lever.</summary>
    static void BuildYard(AreaBuilder area)
    {
        var kit = area.Kit;
        kit.Isle(new(0, -0.08f, 7.5f), width: 31, depth: 23);
        kit.Terrace(new(0, 0, 4), radius: 5);
        kit.Floor(new(0, -0.02f, 11), width: 5, depth: 5.2f);
        var gate = area.KeepOpen(kit.GreatStair(new(0, 0, FirstStairZ), FirstRise));
        // Ends at CupHeight, which comes from the hopper piece, so that the chute's foot and the
        // cup agree. Keep that for the last point if the route changes.
        var chute = new Chute(kit,
        [
            new(-9, 7.6f, 15.6f), new(-3.4f, 7.2f, 15.4f), new(3, 6.6f, 17.4f), new(9.6f, 5.8f, 18), new(13, 4.8f, 14),
            new(11.4f, 3.7f, 10.4f), new(5.6f, CupHeight, 11),
        ]);
        var hopper = kit.Hopper(chute, kit.GlowLine(gate, new(5.2f, 0, 11.4f), new(0, 0, 11.4f), new(0, 0, 12.8f)));
        // The lever's target is a line to the hopper, not to the gate; it ends at x -9 below the
        // chute's head. The gate waits for the ball.
        kit.Lever(new(-3, 0, 7.4f), yaw: -15, kit.GlowLine(hopper, new(-3.4f, 0, 7.6f), new(-9, 0, 11), new(-9, 0, 14.6f)));
        kit.Talk(new(0, 1, 3), size: new(20, 4, 12), "VO_P0001_SlideYard", when: ScreenText.Always, about: "Hopper");
        area.Hint("VO_P0001_HintLever", afterSeconds: 30, when: () => gate.IsIn("Off") && hopper.IsIn("Ready"), about: "Lever");

        kit.Pottery(new(-11.6f, -0.08f, 5.6f), width: 6, depth: 4, yaw: -80);
        kit.BlossomTree(new(11.4f, -0.08f, 3.4f), height: 7, Maple);
        kit.BlossomTree(new(-11, -0.08f, -0.2f), height: 5.4f, Maple);
        kit.Pots(new(-6.2f, -0.08f, 13.4f));
        kit.Jar(new(8.6f, -0.08f, 15), height: 3.4f);
        kit.BowlShelf(new(7.6f, -0.08f, 6.4f), yaw: 50);
        kit.Rock(new(-6, -0.08f, -1.6f), size: 1.8f);
        kit.Meadow(height: -0.08f, (-6.6f, 2), (7, 1.6f), (-11, 11), (8.6f, 9));
    }

    /// <summary>Challenge: the gong releases balls, but they fall through the gap unless her weight holds the flap up.</summary>
    static void BuildLanding(AreaBuilder area, Kit kit)
    {
        kit.Isle(new(0, -0.08f, 8.6f), width: 29, depth: 20);
        kit.Floor(new(0, -0.02f, 8), width: 5, depth: 13);
        var gate = area.KeepOpen(kit.GreatStair(new(0, 0, SecondStairZ), SecondRise));
        // A single flap, so Flaps[0] is the only valid index. The seal raises it and the gong
        // releases the ball, two separate inputs that must coincide for the ball to reach the cup.
        var chute = new Chute(kit,
        [
            new(9, 8.2f, 16.4f), new(3.6f, 7.8f, 16), new(-2, 7.2f, 16.4f), new(-5.8f, 6.6f, 16.4f), new(-11, 5.5f, 15.8f),
            new(-13.2f, 4.5f, 12.4f), new(-10.6f, 3.5f, 10.4f), new(-5.4f, CupHeight, 12.2f),
        ], flapsAt: 3);
        var flap = chute.Flaps[0];
        var hopper = kit.Hopper(chute, kit.GlowLine(gate, new(-5.2f, 0, 12.4f), new(0, 0, 12.4f), new(0, 0, 13.8f))).Named("FlapHopper");
        kit.Gong(new(7.6f, 0, 13.6f), yaw: 25, element: null, hopper);
        kit.Charger(new(6.6f, 0, 6.4f), SpiritType.Wind);
        kit.Seal(new(-3.4f, 0, 8.4f), kit.GlowLine(flap, new(-4.7f, 0, 8.8f), new(-7.6f, 0, 9.8f), new(-7.6f, 0, 15.6f)));

        // Measured from the landing, this covers x -14.5 to 14.5 and z -2 to 18. Both hints share
        // it; their conditions exclude each other, pointing first to the seal while the flap is
        // off, then to the gong once it is on.
        var (center, size) = (new Vector3(0, 1, 8), new Vector3(29, 4, 20));
        kit.Hint(center, size, "VO_P0001_HintFlap", afterSeconds: 25, when: () => gate.IsIn("Off") && flap.IsIn("Off"), about: "Seal");
        kit.Hint(center, size, "VO_P0001_HintHopperGong", afterSeconds: 15,
            when: () => gate.IsIn("Off") && flap.IsIn("On") && hopper.IsIn("Ready"), about: "Gong");

        // On the wall beside the stair.
        kit.SecretTarget(new(-4.2f, 1.9f, 13.9f), id: 1);
        // Put through the landing's kit, so it ends up at (0, 3.6, 28) in the area.
        kit.Put("SecretView", new(0, 0, 6));
        kit.Jar(new(10.4f, -0.08f, 4.4f), height: 3.6f);
        kit.BlossomTree(new(-10.4f, -0.08f, 3), height: 6.6f, Maple);
        kit.Pots(new(11.6f, -0.08f, 12), yaw: 60);
        kit.Meadow(height: -0.08f, (-6.6f, 2), (6, 2), (-11, 7));
    }
}
