namespace Game;

/// <summary>Finds the floor of an arena. Only the default layer counts, so keep everything but floors and walls off it.</summary>
public static class GroundProbe
{
    /// <summary>Casts a ray straight down, starting <paramref name="lift"/> metres above the position.</summary>
    public static Vector3? Below(Vector3 position, float maxDistance = 1000, float lift = 1) =>
        PhysicsUtils.RaycastNonAlloc(position + Vector3.UnitY * lift, -Vector3.UnitY, out var hit, maxDistance, 1 << Const.LayerDefault)
            ? hit.Point
            : null;

    /// <summary>Without a floor, logs the warning and returns the point below at height 0.</summary>
    public static Vector3 BelowOrZero(Vector3 position, string warning)
    {
        if (Below(position) is { } ground) return ground;
        Log.Warning(warning);
        return position.Flat();
    }
}
