namespace Content;

/// <summary>Line-of-sight tests for objects that lie on the ground.</summary>
static class LineOfSight
{
    static int BlockingLayers => 1 << Const.LayerDefault | 1 << Const.LayerPointable;

    /// <summary>Rays start this far above an object's origin, which may have sunk slightly into the ground.</summary>
    public static readonly Vector3 GroundClearance = new(0, 0.25f, 0);

    public static bool PlayerSees(Vector3 objectPosition) =>
        Player.Instance.FaceTransform is { } eyes && IsClear(objectPosition, eyes.Position);

    public static bool IsClear(Vector3 objectPosition, Vector3 to) =>
        !PhysicsUtils.LinecastNonAlloc(objectPosition + GroundClearance, to, out _, BlockingLayers);
}
