namespace Game;

/// <summary>A shape on the body that keeps the tips of spring bones out. Its radius ignores the object's scale.</summary>
public abstract class SpringCollider : Component
{
    public float Radius = 0.5f;
    public Vector3 Center;

    long _placedFrame = -1;

    /// <summary>Tests a sphere against the shape, and gives the nearest position at which it just touches.</summary>
    public bool CheckHit(Vector3 tipWorldPos, float radius, out Vector3 newPos)
    {
        if (_placedFrame != Clock.Frame) UpdateWorldShape();
        _placedFrame = Clock.Frame;

        var core = ClosestCorePoint(tipWorldPos);
        var hit = Vector3.Distance(tipWorldPos, core) < Radius + radius;
        newPos = hit ? core + (tipWorldPos - core).Normalized() * (Radius + radius) : tipWorldPos;
        return hit;
    }

    /// <summary>Called once per frame, however many bones test the shape.</summary>
    protected abstract void UpdateWorldShape();

    /// <summary>The nearest point of the shape without its radius: a sphere's centre, or a point on a capsule's axis.</summary>
    protected abstract Vector3 ClosestCorePoint(Vector3 point);
}

public sealed class SpringSphereCollider : SpringCollider
{
    Vector3 _worldCenter;

    public void Set(float radius, Vector3 center)
    {
        Radius = radius;
        Center = center;
    }

    protected override void UpdateWorldShape() => _worldCenter = Transform.PointToWorld(Center);
    protected override Vector3 ClosestCorePoint(Vector3 point) => _worldCenter;
}

public sealed class SpringCapsuleCollider : SpringCollider
{
    public enum CapsuleDirection { XAxis, YAxis, ZAxis }

    public float Height = 1;
    public CapsuleDirection Direction;

    Vector3 _worldStart, _worldEnd;

    public void Set(float height, float radius, Vector3 center, CapsuleDirection direction)
    {
        Height = height;
        Radius = radius;
        Center = center;
        Direction = direction;
    }

    protected override void UpdateWorldShape()
    {
        var half = Vector3.Zero;
        half[(int)Direction] = MathF.Max(Height / 2 - Radius, 0);
        _worldStart = Transform.PointToWorld(Center + half);
        _worldEnd = Transform.PointToWorld(Center - half);
    }

    protected override Vector3 ClosestCorePoint(Vector3 point)
    {
        MathUtils.NearestPointOnLine(_worldStart, _worldEnd, point, out var nearest, allowExtendedLine: false, clampStartEnd: true);
        return nearest;
    }
}
