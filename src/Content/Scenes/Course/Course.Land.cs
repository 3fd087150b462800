namespace Content;

// The ring of isles and the ways between them.
static partial class Course
{
    const int IsleCount = 12;

    /// <summary>From the middle of the yard to those of the isles, and to the two to which ways lead from it: the first behind its gate, and the one opposite.</summary>
    const float Radius = 41, NearRadius = 32.6f;
    const float IsleWidth = 17, IsleDepth = 15;

    /// <summary>The way along the inner side of an isle, and where it ends.</summary>
    const float WayDepth = -4.9f, WayReach = 7.2f;

    static readonly Vector3 Middle = new(0, 0, 6);
    static readonly float[] Heights = [1.4f, 0.9f, 0.2f, 0.6f, 0, 0.5f, 0, 0.3f, 1, 0.4f, 0.9f, 1.2f];

    static Kit[] BuildLand(Kit kit, SceneObject ground)
    {
        Kit[] isles = [.. Enumerable.Range(0, IsleCount).Select(i => BuildIsle(kit, i))];
        kit.Bridge(WayEnd(kit, isles[0], 1, -3), WayEnd(kit, isles[1], -1), 2.4f, 0.35f);
        for (var i = 1; i < IsleCount - 1; i++) kit.Bridge(WayEnd(kit, isles[i], 1), WayEnd(kit, isles[i + 1], -1), 2.4f, 0.35f);

        var south = isles[IsleCount / 2];
        kit.Bridge(new(0, 0, -9.6f), kit.Root.Transform.PointToLocal(south.Root.Transform.PointToWorld(new(0, 0.05f, -6.6f))), 2.4f);
        BuildFerry(kit, WayEnd(kit, isles[^1], 1), WayEnd(kit, isles[0], -1, -3), ground);
        return isles;
    }

    /// <summary>The yard has built the first one itself.</summary>
    static Kit BuildIsle(Kit course, int index)
    {
        var angle = index * 360f / IsleCount;
        var place = Middle + Maths.Euler(0, angle, 0).Forward() * (index % (IsleCount / 2) == 0 ? NearRadius : Radius) + Vector3.UnitY * Heights[index];
        var kit = course.Within($"Isle{index}", place, angle);
        if (index == 0) return kit;
        kit.Isle(default, IsleWidth, IsleDepth);
        kit.Floor(new(0, 0.05f, WayDepth), WayReach * 2, 2.4f);
        if (index % 2 == 0) kit.Tree(new(0.2f, 0, 6.3f), 3 + index % 3 * 0.5f);
        else kit.Rock(new(0.1f, 0, 6.4f), 1.1f);
        foreach (var (x, z) in (ReadOnlySpan<(float, float)>)[(0.1f, 4.6f), (-7.4f, 1.6f), (7.5f, 0.4f), (index % 3 * 2 - 2, -6.7f)]) kit.Grass(new(x, 0, z), 0.7f, 6);
        return kit;
    }

    /// <summary>A small isle on the inner side of another one, which it faces.</summary>
    static Kit BuildAnnex(Kit isle, string name)
    {
        isle.Bridge(new(0, 0.05f, WayDepth - 1.8f), new(0, 0.05f, -12.4f), 2.2f, 0.3f);
        var kit = Begin(isle, name, new(0, 0.05f, -11.8f), 180);
        kit.Isle(new(0, -0.05f, 4.6f), 11.4f, 10.4f);
        foreach (var side in Kit.Sides) kit.Grass(new(side * 4.6f, -0.05f, 2.6f), 0.7f, 6);
        return kit;
    }

    static Vector3 WayEnd(Kit course, Kit isle, int side, float depth = WayDepth) =>
        course.Root.Transform.PointToLocal(isle.Root.Transform.PointToWorld(new Vector3(side * WayReach, 0.05f, depth)));

    /// <summary>The last gap has no bridge. A small isle fills it for whoever calls it, and rocks drift around it.</summary>
    static void BuildFerry(Kit kit, Vector3 from, Vector3 to, SceneObject ground)
    {
        var way = to - from;
        var place = kit.Within("Ferry", (from + to) / 2, Maths.LookRotation(way.Flat()).Yaw());
        var ferry = place.MovingIsle(new(-12, -3, 0), new(0, -0.1f, 0), 4, way.Flat().Length() + 0.6f, ground);
        Var<SceneObject?>[] rocks =
        [
            place.DriftingRock(new(-9, 1, 5), 0.9f),
            place.DriftingRock(new(-15, 3, -4), 1.4f),
            place.DriftingRock(new(-7, -4, -6), 0.7f),
            place.DriftingRock(new(-17, -1, 6), 1.1f),
            place.DriftingRock(new(-11, 5, 1), 0.6f),
        ];
        var drift = place.Graph(m =>
        {
            // They hold their breath while it passes.
            m.State("Drift", new AdvancedEnableComponents<FloatingRock> { Objects = rocks, Enable = true }).On(Kit.Activate, "Hold");
            m.State("Hold", new AdvancedEnableComponents<FloatingRock> { Objects = rocks, Enable = false }, new WaitTime { Seconds = 7 }).Then("Drift");
        }, "Rocks");
        foreach (var side in Kit.Sides) place.Lever(new(1.7f, side * way.Y / 2, side * (way.Flat().Length() / 2 + 0.9f)), side * 90, ferry, drift);
    }
}
