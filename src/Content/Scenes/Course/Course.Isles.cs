namespace Content;

// The ring of isles and the bridges between them.
static partial class Course
{
    const int IsleCount = 12;

    /// <summary>The isle from whose outer edge a bridge leads to the arena.</summary>
    const int ArenaIsle = 11;

    /// <summary>Their annexes hang on the outer edge, because on the inner one they would touch the yard.</summary>
    const int GreeterIsle = 1, PanelIsle = 6, CureIsle = 10;

    /// <summary>Distance from the yard's centre to an isle's centre, in metres.</summary>
    const float RingRadius = 41;

    /// <summary>The same for the two isles bridged to the yard: the one behind its gate and the one opposite.</summary>
    const float NearRingRadius = 32.6f;
    const float IsleWidth = 17;
    const float IsleDepth = 15;

    // The walkway along an isle's inner edge, in the isle's local space.
    const float WalkwayZ = -4.9f;
    const float WalkwayHalfLength = 7.2f;

    static readonly Vector3 YardCentre = new(0, 0, 6);
    static readonly float[] IsleHeights = [1.4f, 0.9f, 0.2f, 0.6f, 0, 0.5f, 0, 0.3f, 1, 0.4f, 0.9f, 1.2f];

    static Kit[] BuildLand(Kit kit, SceneObject ground)
    {
        Kit[] isles = [.. Enumerable.Range(0, IsleCount).Select(i => BuildIsle(kit, i))];
        kit.Bridge(WalkwayEnd(kit, isles[0], 1, -3), WalkwayEnd(kit, isles[1], -1), 2.4f, 0.35f);
        for (var i = 1; i < IsleCount - 1; i++) kit.Bridge(WalkwayEnd(kit, isles[i], 1), WalkwayEnd(kit, isles[i + 1], -1), 2.4f, 0.35f);

        var south = isles[IsleCount / 2];
        kit.Bridge(new(0, 0, -9.6f), kit.Root.Transform.PointToLocal(south.Root.Transform.PointToWorld(new(0, 0.05f, -6.6f))), 2.4f);
        BuildFerry(kit, WalkwayEnd(kit, isles[^1], 1), WalkwayEnd(kit, isles[0], -1, -3), ground);
        return isles;
    }

    /// <summary>Isle 0 gets no terrain here because <see cref="Yard"/> builds it.</summary>
    static Kit BuildIsle(Kit course, int index)
    {
        var angle = index * 360f / IsleCount;
        var radius = index % (IsleCount / 2) == 0 ? NearRingRadius : RingRadius;
        var position = YardCentre + Maths.Polar(angle, radius, IsleHeights[index]);
        var kit = course.Within($"Isle{index}", position, angle);
        if (index == 0) return kit;
        kit.Isle(default, IsleWidth, IsleDepth);
        kit.Floor(new(0, 0.05f, WalkwayZ), WalkwayHalfLength * 2, 2.4f);
        // Aside, so that an annex can be bridged to the outer edge.
        if (index % 2 == 0) kit.Tree(new(3.6f, 0, 6.2f), 3 + index % 3 * 0.5f);
        else if (index != ArenaIsle) kit.Rock(new(3.6f, 0, 6.2f), 1.1f);
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(0.1f, 4.6f), (-7.4f, 1.6f), (7.5f, 0.4f), (index % 3 * 2 - 2, -6.7f)])
            kit.Grass(new(x, 0, z), radius: 0.7f, tufts: 6);
        return kit;
    }

    /// <summary>A small extra isle, bridged to the inner or the outer edge of another one.</summary>
    static Kit BuildAnnex(Kit isle, string name, bool isOutside = false)
    {
        var outwards = isOutside ? 1 : -1;
        isle.Bridge(new(0, 0.05f, outwards * 6.7f), new(0, 0.05f, outwards * 12.4f), 2.2f, 0.3f);
        var kit = AddStation(isle, name, new(0, 0.05f, outwards * 11.8f), isOutside ? 0 : 180);
        kit.Isle(new(0, -0.05f, 4.6f), 11.4f, 10.4f);
        foreach (var side in Kit.Sides) kit.Grass(new(side * 4.6f, -0.05f, 2.6f), radius: 0.7f, tufts: 6);
        return kit;
    }

    static Vector3 WalkwayEnd(Kit course, Kit isle, int side, float depth = WalkwayZ) =>
        course.Root.Transform.PointToLocal(isle.Root.Transform.PointToWorld(new Vector3(side * WalkwayHalfLength, 0.05f, depth)));

    /// <summary>The last gap has no bridge. A lever calls a moving isle into it, past drifting rocks.</summary>
    static void BuildFerry(Kit kit, Vector3 from, Vector3 to, SceneObject ground)
    {
        var span = to - from;
        var crossing = kit.Within("Ferry", (from + to) / 2, Maths.LookRotation(span.Flat()).Yaw());
        var ferry = crossing.MovingIsle(new(-12, -3, 0), new(0, -0.1f, 0), 4, span.Flat().Length() + 0.6f, ground);
        Var<SceneObject?>[] rocks =
        [
            crossing.DriftingRock(new(-9, 1, 5), 0.9f),
            crossing.DriftingRock(new(-15, 3, -4), 1.4f),
            crossing.DriftingRock(new(-7, -4, -6), 0.7f),
            crossing.DriftingRock(new(-17, -1, 6), 1.1f),
            crossing.DriftingRock(new(-11, 5, 1), 0.6f),
        ];
        var drift = crossing.Graph(m =>
        {
            // The rocks stop drifting while the ferry passes.
            m.State("Drift", new AdvancedEnableComponents<FloatingRock> { Objects = rocks, Enable = true }).On(Kit.Activate, "Hold");
            m.State("Hold", new AdvancedEnableComponents<FloatingRock> { Objects = rocks, Enable = false }, new WaitTime { Seconds = 7 })
                .Then("Drift");
        }, "Rocks");
        foreach (var side in Kit.Sides)
            crossing.Lever(new(1.7f, side * span.Y / 2, side * (span.Flat().Length() / 2 + 0.9f)), side * 90, ferry, drift);
    }
}
