namespace Game;

/// <summary>Gives a body a gravity of its own, and measures how close it is to the ground.</summary>
public sealed class GravityController : Component
{
    public enum LandState { Landed, LandApproaching, Floating }

    const float LandApproachingDistance = 0.5f;
    const float RaycastDistanceMax = 1000;

    /// <summary>The ground ray starts this many metres above the pivot.</summary>
    const float RaycastStartPositionAdjust = 0.3f;

    public bool _Enable = true;
    public Body _Rigidbody = null!;

    /// <summary>In m/s².</summary>
    public Vector3 _LocalGravity = Physics.Gravity;

    /// <summary>What counts as ground.</summary>
    public int _LayerMask;

    /// <summary>Cushions the landing: the drag applies within this ray distance and above this speed. Zero turns it off.</summary>
    public float _DragDistance, _DragStrength, _DragMinSpeed;

    /// <summary>The height in metres that still counts as landed.</summary>
    public float _RaycastApproximatelyMin = 0.01f;

    Grabbable? _grabbable;
    float _defaultDrag;

    public LandState CurrentState { get; private set; }

    /// <summary>Measured from the start of the ground ray, not from the pivot.</summary>
    public float DistanceFromGround { get; private set; }

    /// <summary>The last ground point found.</summary>
    public Vector3 LandPoint { get; set; }

    Vector3 Gravity => _Enable ? _LocalGravity : Physics.Gravity;

    public bool IsLanded() => CurrentState == LandState.Landed;
    public bool IsLandApproaching() => CurrentState == LandState.LandApproaching;
    public void SetEnable(bool enable) => _Enable = enable;

    public void EnableGravitySettings()
    {
        _Rigidbody.UseGravity = false;
        _Enable = true;
    }

    public void DisableGravitySettings()
    {
        _Rigidbody.UseGravity = true;
        _Enable = false;
    }

    protected override void Start()
    {
        _grabbable = _Rigidbody.Get<Grabbable>();
        _defaultDrag = _Rigidbody.Drag;
        if (_Enable) EnableGravitySettings();
    }

    protected override void PhysicsStep()
    {
        ProbeGround();
        if (_grabbable is { IsBeingGrabbed: true }) return;
        _Rigidbody.Drag = IsCushioned() ? _DragStrength : _defaultDrag;
        if (!_Rigidbody.UseGravity && !_Rigidbody.IsKinematic) _Rigidbody.AddForce(Gravity, ForceMode.Acceleration);
    }

    void ProbeGround()
    {
        var origin = Transform.Position + Vector3.UnitY * RaycastStartPositionAdjust;
        var hasGround = Physics.Ray(origin, Gravity, out var hit, RaycastDistanceMax, _LayerMask);
        if (hasGround) LandPoint = hit.Point;
        DistanceFromGround = hasGround ? hit.Distance : RaycastDistanceMax;

        var height = DistanceFromGround - RaycastStartPositionAdjust;
        CurrentState =
            height > LandApproachingDistance ? LandState.Floating :
            height < _RaycastApproximatelyMin ? LandState.Landed :
            LandState.LandApproaching;
    }

    bool IsCushioned() => _Enable && IsLandApproaching() && _DragStrength > 0 && DistanceFromGround <= _DragDistance
        && Vector3.Dot(_Rigidbody.Velocity, Gravity) > 0 && _Rigidbody.Velocity.Length() > _DragMinSpeed;
}
