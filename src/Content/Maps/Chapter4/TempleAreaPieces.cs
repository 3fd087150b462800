namespace Content;

/// <summary>Arrangements that the areas of the overgrown temple share.</summary>
static class TempleAreaPieces
{
    /// <summary>Where a bridge is barred, relative to its exit: over the void, so that nobody walks round.</summary>
    public static readonly Vector3 Barrier = new(0, 0, 2.4f);

    /// <summary>Ends an area with a gate and a bridge. Returns a kit at the gate.</summary>
    public static Kit EndAtBridge(this AreaBuilder area, Vector3 at, float yaw, float rise = 0)
    {
        const float Length = 12, LandingMetres = 1.6f;
        // Just above the ground, to avoid z-fighting.
        var exit = area.Kit.Within("Exit", at + Vector3.UnitY * 0.02f, yaw);
        exit.Gate(default, width: 3.6f, height: 3.8f);
        exit.Bridge(default, new(0, 0, 4), width: 2.6f, arch: 0);
        // A level landing, or a rising deck would cut through the next lawn.
        var landing = new Vector3(0, rise, Length - LandingMetres);
        exit.Bridge(new(0, 0, 4), landing, width: 2.6f, arch: 0);
        exit.Bridge(landing, landing + Vector3.UnitZ * LandingMetres, width: 2.6f, arch: 0);
        area.EndAt(at + Maths.Polar(yaw, Length + 2, rise), yaw);
        return exit;
    }

    /// <summary>Bars an exit's bridge until both of the returned lamps are lit.</summary>
    public static SceneObject[] LockBridge(this AreaBuilder area, Kit exit)
    {
        var shutter = area.KeepOpen(exit.Shutter(Barrier, width: 3, height: 2.4f));
        return Array.ConvertAll(exit.Locks(new(0, 0, -0.6f), width: 3.6f, shutter), area.KeepSolved);
    }

    /// <summary>A secret target inside a hollow stump, seen by whoever looks in the direction of the yaw.</summary>
    public static void SecretInStump(this AreaBuilder area, Vector3 at, float yaw, int id)
    {
        area.Kit.HollowStump(at, yaw);
        area.Kit.Waymarks(area.Kit.SecretTarget(at with { Y = 1.2f }, id, yaw), at - Maths.Polar(yaw + 60, 2.3f));
        area.Marker("SecretView", at - Maths.Polar(yaw, 2.7f));
    }
}
