namespace Game;

/// <summary>A shape on the body that keeps the tips of spring bones out. Its radius ignores the object's scale.</summary>
public abstract class SpringCollider : Component
{
    public float Radius = 0.5f;
    public Vector3 Center;

    /// <summary>Tests a sphere against the shape, and gives the nearest position at which it just touches.</summary>
    public bool CheckHit(Vector3 tipWorldPos, float radius, out Vector3 newPos)
    {
        var core = ClosestCorePoint(tipWorldPos);
        var hit = Vector3.Distance(tipWorldPos, core) < Radius + radius;
        newPos = hit ? core + (tipWorldPos - core).Normalized() * (Radius + radius) : tipWorldPos;
        return hit;
    }

    protected abstract Vector3 ClosestCorePoint(Vector3 point);
}

public sealed class SpringSphereCollider : SpringCollider
{
    protected override Vector3 ClosestCorePoint(Vector3 point) => Transform.PointToWorld(Center);
}

public sealed class SpringCapsuleCollider : SpringCollider
{
    public enum CapsuleDirection { XAxis, YAxis, ZAxis }

    public float Height = 1;
    public CapsuleDirection Direction;

    protected override Vector3 ClosestCorePoint(Vector3 point)
    {
        var half = Vector3.Zero;
        half[(int)Direction] = MathF.Max(Height / 2 - Radius, 0);
        MathUtils.NearestPointOnLine(Transform.PointToWorld(Center + half), Transform.PointToWorld(Center - half), point, out var nearest,
            allowExtendedLine: false, clampStartEnd: true);
        return nearest;
    }
}
