namespace Game;

// Aiming: traces a ballistic arc from the hand and tests whether the player can stand where it lands.
public sealed partial class HandDeviceWarpAction
{
    /// <summary>The length of the arc's straight first segment.</summary>
    const float StraightSegmentMetres = 0.37f;

    /// <summary>How far above and below the hit point to search for the navigation mesh.</summary>
    const float NavMeshProbeMetres = 0.5f;

    /// <summary>How far behind a step's riser to probe for its top.</summary>
    const float StepProbeMetres = 0.05f;

    /// <summary>How often the cast may be restarted behind the object that this hand holds.</summary>
    const int MaxRecasts = 5;
    const float RecastOffsetMetres = 1e-3f;

    /// <summary>Draws the arc in world space. Its shader takes "_Length", and the keyword "BARRED" for an invalid target.</summary>
    public LineRenderer _PointerLineRenderer = null!;

    /// <summary>The markers for a valid destination and for a blocked one.</summary>
    public SceneObject _WarpLocatorEffect = null!, _PointerBlockEffect = null!;

    /// <summary>The arc's launch velocity in hand space, in metres per second, and its maximum elevation in degrees.</summary>
    public Vector3 _InitialVelocity = new(0, 0, 9);
    public float _LimitAngle = 45;

    /// <summary>The maximum number of arc segments, and the length of each in metres.</summary>
    public int _PointNum = 46;
    public float _PointSpacing = 0.2f;

    readonly List<Vector3> _points = new(56);
    readonly NavPath _path = new();
    EventSpotSnapArea? _snapArea;
    int _handLayers;

    /// <summary>The layers that the arc can hit.</summary>
    public int HitLayers { get; private set; }

    public bool IsWarpable { get; private set; }
    public Vector3 PointPosition { get; private set; }
    public float PointAngleY { get; private set; }

    /// <summary>
    /// Returns the elevation in degrees at which the arc lands at this offset from the hand, or the maximum if it is out of range.
    /// </summary>
    public float ElevationToReach(Vector3 offset)
    {
        var straight = _PointerLineRenderer.Transform.LocalPosition.Z + StraightSegmentMetres;
        var angle = 0f;
        // Iterate, since the end of the straight segment depends on the angle.
        for (var i = 0; i < 3; i++)
        {
            var (sin, cos) = MathF.SinCos(angle);
            angle = LaunchAngle(offset.Flat().Length() - straight * cos, offset.Y - straight * sin);
        }
        return angle * Maths.RadToDeg;
    }

    protected override void Start()
    {
        HitLayers = Layers.Mask("Default", "Pointable", "PointableBullet", "EventSpotSnap");
        _handLayers = Layers.Mask("Default", "Pointable");
    }

    float LaunchAngle(float distance, float height)
    {
        var gravity = -Physics.Gravity.Y;
        var speedSquared = _InitialVelocity.LengthSquared();
        var discriminant = speedSquared * speedSquared - gravity * (gravity * distance * distance + 2 * height * speedSquared);
        return discriminant < 0 ? _LimitAngle * Maths.DegToRad : MathF.Atan2(speedSquared - MathF.Sqrt(discriminant), gravity * distance);
    }

    void Aim()
    {
        IsWarpable = false;
        _snapArea = null;
        var hand = _PointerLineRenderer.Transform.Position;
        _points.Clear();
        _points.Add(hand);
        _points.Add(hand + Transform.Forward * StraightSegmentMetres);
        Show(Device.IsDevicePositionValid(_handLayers) ? TraceArc() : -Transform.Forward);
    }

    /// <summary>Traces the arc. Returns the surface normal at its end, or null if it hits nothing.</summary>
    Vector3? TraceArc()
    {
        Vector3 hand = _points[0], start = _points[1], velocity = LaunchVelocity();
        // Close to a wall, the straight segment would otherwise pass through it.
        if (Linecast(hand, start, _handLayers, out var wall))
        {
            _points.RemoveAt(1);
            return EndArcAt(wall);
        }
        var time = 0f;
        for (var i = 0; i < _PointNum; i++)
        {
            time += _PointSpacing / (velocity + Physics.Gravity * time).Length();
            var end = start + velocity * time + Physics.Gravity * (time * time / 2);
            if (Linecast(_points[^1], end, HitLayers, out var hit)) return EndArcAt(hit);
            _points.Add(end);
        }
        return null;
    }

    Vector3 LaunchVelocity()
    {
        var velocity = Transform.DirectionToWorld(_InitialVelocity);
        var horizontal = velocity.Flat().Normalized();
        var (sin, cos) = MathF.SinCos(_LimitAngle * Maths.DegToRad);
        var speed = velocity.Length();
        return velocity.Y > sin * speed ? (horizontal * cos + Vector3.UnitY * sin) * speed : velocity;
    }

    /// <summary>A linecast that ignores the object held by this hand's magnet.</summary>
    bool Linecast(Vector3 start, Vector3 end, int layers, out RayHit hit)
    {
        var feet = Player.Instance.FootCollider;
        for (var pass = 0; PhysicsUtils.LinecastNonAlloc(start, end, out hit, layers, QueryTriggers.Ignore, feet); pass++)
        {
            if (pass == MaxRecasts || !IsHeld(hit.Body)) return true;
            start = hit.Point + (end - start).Normalized() * RecastOffsetMetres;
        }
        return false;
    }

    bool IsHeld(Body? body) => !Device._ExclusiveWarpAndControl && body?.Get<Grabbable>() is { } grabbable && Device.IsGrabbing(grabbable);

    Vector3 EndArcAt(RayHit hit)
    {
        if (hit.Collider!.Object.Get<EventSpotSnapArea>() is { EventSpot: { } spot, WarpSnapLocator: { } locator } area)
        {
            _snapArea = area;
            Aim(spot.Transform.Position, spot.Transform.Rotation.Yaw());
            SnapArcTo(locator);
            return locator.Up;
        }
        if (TryFindStepTop(hit, out var top)) hit = top;
        _points.Add(hit.Point);
        if (IsReachable(hit)) Aim(hit.Point, Transform.Rotation.Yaw() + MathF.Atan2(_stick.X, _stick.Y) * Maths.RadToDeg);
        return hit.Normal;
    }

    /// <summary>Redirects a hit on a step's riser to the top of the step.</summary>
    bool TryFindStepTop(in RayHit front, out RayHit top)
    {
        top = default;
        if (MathF.Abs(front.Normal.Y) > 0.5f) return false;

        var inwards = -front.Normal.Flat().Normalized() * StepProbeMetres;
        var over = front.Point + Vector3.UnitY * Player.Instance.NavMeshSettings.StepHeight;
        return !PhysicsUtils.LinecastNonAlloc(over - inwards, over + inwards, out _, HitLayers, QueryTriggers.Ignore)
            && PhysicsUtils.LinecastNonAlloc(over + inwards, front.Point + inwards, out top, HitLayers, QueryTriggers.Ignore);
    }

    void Aim(Vector3 position, float yaw)
    {
        IsWarpable = true;
        PointPosition = position;
        PointAngleY = yaw;
    }

    /// <summary>Whether the hit is on the navigation mesh and a path leads there from the player.</summary>
    bool IsReachable(in RayHit hit)
    {
        var filter = Player.Instance.NavMeshQueryFilter;
        var position = Player.Instance.Transform.Position;
        var above = hit.Point + hit.Normal * NavMeshProbeMetres;
        var below = hit.Point - hit.Normal * NavMeshProbeMetres;
        return !NavMesh.Ray(above, below, filter, out var mesh) && mesh.Distance <= 2 * NavMeshProbeMetres
            && NavMeshUtils.HasNavMesh(position, out _, filter)
            && NavMeshUtils.IsReachable(position, hit.Point, filter, _path);
    }

    /// <summary>Replaces the arc with a cubic Bézier curve that ends at the snap locator.</summary>
    void SnapArcTo(Transform locator)
    {
        Vector3 hand = _points[0], start = _points[1], end = locator.Position;
        var bend = Math.Clamp(Vector3.DistanceSquared(start, end) / 16, 0.1f, 1);
        var first = start + (start - hand).Normalized() * bend;
        var second = end + ((start - end).Normalized() + locator.Up) * (bend / 2);
        _points.RemoveRange(2, _points.Count - 2);
        for (var i = 1; i <= _PointNum; i++)
        {
            float t = (float)i / _PointNum, u = 1 - t;
            _points.Add(start * (u * u * u) + first * (3 * u * u * t) + second * (3 * u * t * t) + end * (t * t * t));
        }
    }

    void Show(Vector3? normal)
    {
        _PointerLineRenderer.Object.SetActive(true);
        DrawArcFrom(Device._ShownTip.Position);
        _PointerLineRenderer.Values.Set("_Length", _points.Count * _PointSpacing);
        _PointerLineRenderer.Values.SetKeyword("BARRED", !IsWarpable);
        _WarpLocatorEffect.SetActive(IsWarpable);
        _PointerBlockEffect.SetActive(!IsWarpable && normal != null);
        if (IsWarpable) _WarpLocatorEffect.Transform.SetPose(_points[^1], Maths.Euler(0, PointAngleY, 0));
        else if (normal is { } up) _PointerBlockEffect.Transform.SetPose(_points[^1], Maths.FromTo(Vector3.UnitY, up));
    }

    /// <summary>Draws the arc from the shown hand. Its offset fades out along the way, so the line still ends at the destination.</summary>
    void DrawArcFrom(Vector3 tip)
    {
        _PointerLineRenderer.SetCount(_points.Count);
        var offset = tip - _points[0];
        for (var i = 0; i < _points.Count; i++)
            _PointerLineRenderer.Points[i] = _points[i] + offset * (1 - i / (_points.Count - 1f));
    }

    void Hide()
    {
        _PointerLineRenderer.Object.SetActive(false);
        _WarpLocatorEffect.SetActive(false);
        _PointerBlockEffect.SetActive(false);
    }
}
