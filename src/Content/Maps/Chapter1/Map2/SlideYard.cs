using static Game.Spirit;

namespace Content;

/// <summary>Two chutes flank a wide stair. Each holds a load behind a latch; released, it slides down onto a plate.</summary>
static class SlideYard
{
    const float TopY = 4.8f;
    const float ChuteHeight = 3.6f;
    const float ChuteLength = 5.8f;
    const float FootZ = 13;

    /// <summary>The chutes lie this far to the left and right of the stair.</summary>
    const float ChuteX = 7.4f;

    public static void Build(AreaBuilder area)
    {
        var kit = area.Kit;
        BuildGround(kit);

        var door = area.KeepOpen(kit.Door(new(0, TopY, 30), width: 3.4f, height: 3.4f));
        var locks = kit.Locks(new(0, TopY, 30), width: 3.4f, door, count: 3);
        // Introduction: a lever releases the crate.
        kit.Lever(new(-3.6f, 0, 9.6f), yaw: -20, BuildChute(area, -ChuteX, locks[0], isHeavy: false));
        // Challenge: this block is too heavy for the magnet, and only a spirit reaches the gong that releases it.
        kit.Isle(new(12.6f, ChuteHeight - 0.08f, 21.6f), width: 4.6f, depth: 4);
        kit.Gong(new(12.4f, ChuteHeight, 21.4f), yaw: -30, element: null, BuildChute(area, ChuteX, locks[1], isHeavy: true));
        kit.Charger(new(3.4f, 0, 7), SpiritType.Wind);
        kit.Remark(new(0, 1, 8), size: new(20, 4, 8), "VO_P0001_SlideYard");
        // Twist: the third lock has no chute, and needs the fetters.
        kit.Seal(new(0, TopY, 26.4f), locks[2]);

        // Behind a column, visible when looking back from the top of the stairs.
        kit.SecretTarget(new(-3.4f, 3.8f, 12.98f), id: 1, yaw: 180);
        area.Marker("StairsTop", new(0, TopY, 22));
        kit.Bridge(new(0, TopY, 33), new(6, TopY, 42.5f), width: 2.6f, arch: 0.5f);
        area.EndAt(new(6.3f, TopY, 43), yaw: 32);
    }

    static void BuildGround(Kit kit)
    {
        kit.Isle(new(0, -0.08f, 10), width: 32, depth: 28);
        kit.Terrace(new(0, 0, 5), radius: 5.4f);
        kit.Floor(new(0, 0, 11.4f), width: 5, depth: 3.6f);
        kit.Steps(new(0, 0, 13), width: 5, height: TopY, tread: 0.4f);
        kit.Isle(new(0, TopY - 0.08f, 28), width: 19, depth: 13);
        kit.Ledge(new(0, -0.08f, 24), width: 6, depth: 3.2f, height: TopY + 0.08f);
        kit.Floor(new(0, TopY, 28), width: 5, depth: 10);
        kit.FlankingWalls(new(0, TopY, 30), from: 2.2f, to: 9.4f, height: 2.8f);
        foreach (var side in Kit.Sides)
        {
            kit.Railing(new(side * 2.8f, TopY, 22.6f), new(side * 8, TopY, 23.6f));
            kit.Column(new(side * 3.4f, 0, 12.4f), height: 5.4f, radius: 0.45f, isBroken: side > 0);
            kit.Lantern(new(side * 3, 0, 0.6f));
            kit.Tree(new(side * 12.4f, -0.08f, 4 + side), height: 4.8f);
        }
        kit.Rock(new(-10.4f, -0.08f, 0.4f), size: 2);
        kit.Meadow(height: -0.08f, (-6.6f, 1), (7, 0.6f), (-11.6f, 9), (11.8f, 10));
    }

    /// <summary>A ramp with side walls, a load behind a latch at the top and a plate at the foot. Returns the latch.</summary>
    static SceneObject BuildChute(AreaBuilder area, float x, SceneObject doorLock, bool isHeavy)
    {
        const float LandingDepth = 3.4f;
        var kit = area.Kit;
        kit.Ramp(new(x, -0.08f, FootZ), width: 2.6f, length: ChuteLength, height: ChuteHeight + 0.08f);
        kit.Ledge(new(x, -0.08f, FootZ + ChuteLength + LandingDepth / 2), width: 4, depth: LandingDepth, height: ChuteHeight + 0.08f);
        foreach (var side in Kit.Sides)
            kit.Ledge(new(x + side * 1.6f, -0.08f, FootZ + ChuteLength / 2 - 1.2f), width: 0.6f, depth: ChuteLength + 2.5f, height: 1.2f);
        kit.Plate(new(x, -0.05f, FootZ - 0.75f), mass: 8, doorLock);
        // Backstop for the sliding load.
        kit.Ledge(new(x, -0.08f, FootZ - 2.2f), width: 3.8f, depth: 0.5f, height: 0.9f);

        var size = isHeavy ? 1.1f : 0.9f;
        var latch = kit.Shutter(OnSlope(x, 3.6f), width: 2.2f, height: 1.1f);
        var load = OnSlope(x, 3.6f + 0.25f + size * 0.75f) + Vector3.UnitY * (size * 0.35f);
        // If the block jams, a spirit can push it on.
        if (isHeavy) SpiritTarget.Build(area.Block(load, size));
        else area.Crate(load, size);
        return latch;
    }

    /// <summary>The point on a chute at a horizontal distance from its foot.</summary>
    static Vector3 OnSlope(float x, float distance) => new(x, distance * ChuteHeight / ChuteLength, FootZ + distance);
}
