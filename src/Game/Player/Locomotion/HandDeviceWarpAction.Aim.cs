using System.Runtime.InteropServices;

namespace Game;

// The curve is thrown from the hand like a stone, and where it comes down the player can stand, or can't.
public sealed partial class HandDeviceWarpAction
{
    /// <summary>The curve leaves the hand straight for so many metres.</summary>
    const float Stem = 0.37f;

    /// <summary>How far over and under the ground the mesh is looked for, in metres.</summary>
    const float MeshReach = 0.5f;

    /// <summary>So far behind the front of a step is its top, in metres.</summary>
    const float StepDepth = 0.05f;

    /// <summary>So often, and so far behind each hit, it is looked past what the hand holds.</summary>
    const int MostPasses = 5;
    const float PassDepth = 1e-3f;

    /// <summary>Draws the curve in the world, with its "_Length" and, when it leads nowhere, the switch "BARRED".</summary>
    public LineRenderer _PointerLineRenderer = null!;

    /// <summary>Where the player will stand and face, and where nobody can stand.</summary>
    public SceneObject _WarpLocatorEffect = null!, _PointerBlockEffect = null!;

    /// <summary>Metres a second, seen from the hand, and the steepest throw in degrees.</summary>
    public Vector3 _InitialVelocity = new(0, 0, 9);
    public float _LimitAngle = 45;

    /// <summary>The most pieces of the curve, and the length of each in metres.</summary>
    public int _PointNum = 46;
    public float _PointSpacing = 0.2f;

    readonly List<Vector3> _points = new(48);
    readonly NavPath _path = new();
    EventSpotSnapArea? _snapArea;
    int _handLayers;

    /// <summary>What the curve can come down on.</summary>
    public int HitLayers { get; private set; }

    public bool IsWarpable { get; private set; }
    public Vector3 PointPosition { get; private set; }
    public float PointAngleY { get; private set; }

    /// <summary>
    /// Degrees upwards at which the hand throws the curve down onto a place that lies so from it, or as far that way as it gets.
    /// </summary>
    public float AngleTo(Vector3 way)
    {
        var straight = _PointerLineRenderer.Transform.LocalPosition.Z + Stem;
        var angle = 0f;
        // Where it begins to fall follows from the angle.
        for (var i = 0; i < 3; i++)
        {
            var (sin, cos) = MathF.SinCos(angle);
            angle = ThrowingAngle(way.Flat().Length() - straight * cos, way.Y - straight * sin);
        }
        return angle * Maths.Deg;
    }

    protected override void Start()
    {
        HitLayers = Layers.Mask("Default", "Pointable", "PointableBullet", "EventSpotSnap");
        _handLayers = Layers.Mask("Default", "Pointable");
    }

    float ThrowingAngle(float far, float high)
    {
        float gravity = -Physics.Gravity.Y, square = _InitialVelocity.LengthSquared();
        var root = square * square - gravity * (gravity * far * far + 2 * high * square);
        return root < 0 ? _LimitAngle * Maths.Rad : MathF.Atan2(square - MathF.Sqrt(root), gravity * far);
    }

    void Aim()
    {
        IsWarpable = false;
        _snapArea = null;
        var hand = _PointerLineRenderer.Transform.Position;
        _points.Clear();
        _points.Add(hand);
        _points.Add(hand + Transform.Forward * Stem);
        Show(Device.IsDevicePositionValid(_handLayers) ? Throw() : -Transform.Forward);
    }

    /// <summary>Answers the direction away from what the curve ends at; none in the air.</summary>
    Vector3? Throw()
    {
        Vector3 hand = _points[0], start = _points[1], velocity = FindVelocity();
        // Close to a wall the curve would begin behind it.
        if (Meets(hand, start, _handLayers, out var wall))
        {
            _points.RemoveAt(1);
            return Land(wall);
        }
        var time = 0f;
        for (var i = 0; i < _PointNum; i++)
        {
            time += _PointSpacing / (velocity + Physics.Gravity * time).Length();
            var end = start + velocity * time + Physics.Gravity * (time * time / 2);
            if (Meets(_points[^1], end, HitLayers, out var hit)) return Land(hit);
            _points.Add(end);
        }
        return null;
    }

    Vector3 FindVelocity()
    {
        var velocity = Transform.DirectionToWorld(_InitialVelocity);
        var level = velocity.Flat().Normal();
        var (sin, cos) = MathF.SinCos(_LimitAngle * Maths.Rad);
        var speed = velocity.Length();
        return velocity.Y > sin * speed ? (level * cos + Vector3.UnitY * sin) * speed : velocity;
    }

    /// <summary>What this hand's magnet holds is thrown past.</summary>
    bool Meets(Vector3 start, Vector3 end, int layers, out RayHit hit)
    {
        for (var pass = 0; PhysicsUtils.LinecastNonAlloc(start, end, out hit, layers, QueryTriggers.Ignore, Player.Instance.FootCollider); pass++)
        {
            if (pass == MostPasses || !IsHeld(hit.Body)) return true;
            start = hit.Point + (end - start).Normal() * PassDepth;
        }
        return false;
    }

    bool IsHeld(Body? body) => !Device._ExclusiveWarpAndControl && body?.Get<Grabbable>() is { } thing && Device.IsGrabbing(thing);

    Vector3 Land(RayHit hit)
    {
        if (hit.Collider!.Object.Get<EventSpotSnapArea>() is { EventSpot: { } spot, WarpSnapLocator: { } locator } area)
        {
            _snapArea = area;
            Aim(spot.Transform.Position, spot.Transform.Rotation.Yaw());
            BendTo(locator);
            return locator.Up;
        }
        if (TopOfStep(hit, out var top)) hit = top;
        _points.Add(hit.Point);
        if (IsReachable(hit)) Aim(hit.Point, Transform.Rotation.Yaw() + MathF.Atan2(_stick.X, _stick.Y) * Maths.Deg);
        return hit.Normal;
    }

    /// <summary>Whoever aims at the front of a step means the step.</summary>
    bool TopOfStep(in RayHit front, out RayHit top)
    {
        top = default;
        if (MathF.Abs(front.Normal.Y) > 0.5f) return false;

        var inwards = -front.Normal.Flat().Normal() * StepDepth;
        var over = front.Point + Vector3.UnitY * Player.Instance.NavMeshSettings.StepHeight;
        return !PhysicsUtils.LinecastNonAlloc(over - inwards, over + inwards, out _, HitLayers, QueryTriggers.Ignore)
            && PhysicsUtils.LinecastNonAlloc(over + inwards, front.Point + inwards, out top, HitLayers, QueryTriggers.Ignore);
    }

    void Aim(Vector3 place, float yaw)
    {
        IsWarpable = true;
        PointPosition = place;
        PointAngleY = yaw;
    }

    /// <summary>On the mesh, with a way from where the player stands.</summary>
    bool IsReachable(in RayHit hit)
    {
        var filter = Player.Instance.NavMeshQueryFilter;
        var place = Player.Instance.Transform.Position;
        return !NavMesh.Ray(hit.Point + hit.Normal * MeshReach, hit.Point - hit.Normal * MeshReach, filter, out var mesh) && mesh.Distance <= 2 * MeshReach
            && NavMeshUtils.HasNavMesh(place, out _, filter)
            && NavMeshUtils.IsReachable(place, hit.Point, filter, _path);
    }

    /// <summary>Lets the curve end softly at a place of its own.</summary>
    void BendTo(Transform locator)
    {
        Vector3 hand = _points[0], start = _points[1], end = locator.Position;
        var bend = Math.Clamp(Vector3.DistanceSquared(start, end) / 16, 0.1f, 1);
        var first = start + (start - hand).Normal() * bend;
        var second = end + ((start - end).Normal() + locator.Up) * (bend / 2);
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
        _PointerLineRenderer.Set(CollectionsMarshal.AsSpan(_points));
        _PointerLineRenderer.Values.Set("_Length", _points.Count * _PointSpacing);
        _PointerLineRenderer.Values.Switch("BARRED", !IsWarpable);
        _WarpLocatorEffect.SetActive(IsWarpable);
        _PointerBlockEffect.SetActive(!IsWarpable && normal != null);
        if (IsWarpable) _WarpLocatorEffect.Transform.SetPose(_points[^1], Maths.Euler(0, PointAngleY, 0));
        else if (normal is { } up) _PointerBlockEffect.Transform.SetPose(_points[^1], Maths.FromTo(Vector3.UnitY, up));
    }

    void Hide()
    {
        _PointerLineRenderer.Object.SetActive(false);
        _WarpLocatorEffect.SetActive(false);
        _PointerBlockEffect.SetActive(false);
    }
}
