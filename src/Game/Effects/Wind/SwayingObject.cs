namespace Game.Effect;

/// <summary>A prop that hangs from its origin and swings like a pendulum under gravity and wind, while it is near and in view.</summary>
[Runs(Late = LateOrder.ReadBones)]
public sealed class SwayingObject : Component
{
    const int DelayResumeMaxFrame = 10;
    const float UpdateLimitSqrDistance = 15 * 15;

    /// <summary>The cosine of the view cone's half angle.</summary>
    const float CheckAngleLimitDot = 0.49999997f;

    /// <summary>Divides the wind's acceleration.</summary>
    public float _Density = 1;

    /// <summary>From the pivot to the tip; the centre of mass lies halfway.</summary>
    public float _Length = 1;

    /// <summary>Per step: the damping factor, and the pull of the forward axis back to where it started.</summary>
    public float _AttenuationPerUpdate = 0.99f, _RotationPullBack = 0.001f;

    /// <summary>Whether the object trails behind a moving pivot.</summary>
    public bool _UseMovementInertia;
    public float _InertiaIntensity = 0.1f;

    static readonly PerGame<int> StartedCount = new(() => 0);

    WindController? _wind;
    Vector3 _centerOffset, _centerSpeed, _startForward, _previousPosition;
    bool _isStopping = true;

    /// <summary>The frame, out of ten, in which it checks whether to resume.</summary>
    int _resumeSlot;

    float HalfLength => _Length / 2;

    protected override void Start()
    {
        _centerOffset = -Transform.Up * HalfLength;
        _startForward = Transform.Forward * HalfLength;
        _wind = WindController.InstanceOrNull;
        _resumeSlot = StartedCount.Value++ % DelayResumeMaxFrame;
    }

    protected override void LateStep()
    {
        if (Clock.Delta <= 0 || (_isStopping && Clock.Frame % DelayResumeMaxFrame != _resumeSlot)) return;
        // Movement while it was stopped must not arrive as one push.
        if (_isStopping) _previousPosition = Transform.Position;
        _isStopping = !IsInView();
        if (!_isStopping) Simulate(Clock.Delta);
    }

    bool IsInView()
    {
        if (Camera.Main?.Transform is not { } eye) return false;
        var offset = Transform.Position - eye.Position;
        return offset.LengthSquared() < UpdateLimitSqrDistance && Vector3.Dot(offset.Normalized(), eye.Forward) > CheckAngleLimitDot;
    }

    void Simulate(float seconds)
    {
        _centerSpeed += (Physics.Gravity + WindAcceleration()) * seconds;
        var inertia = _UseMovementInertia ? (_previousPosition - Transform.Position) * (0.5f * _InertiaIntensity) : Vector3.Zero;
        _previousPosition = Transform.Position;
        var move = (inertia + _centerSpeed * seconds) * _AttenuationPerUpdate;

        // A look rotation keeps its forward axis exactly, so a swing along that axis has to tilt it first.
        var tilt = new Vector3(-move.X, -move.Y, 0);
        if (tilt != Vector3.Zero) tilt *= Vector3.TransformNormal(move, Transform.InverseMatrix).Z / tilt.Length();
        var forward = Maths.Lerp(Transform.VectorToWorld(tilt with { Z = HalfLength }), _startForward, _RotationPullBack);
        Transform.Rotation = Maths.LookRotation(forward, -(_centerOffset + move));

        var center = -Transform.Up * HalfLength;
        _centerSpeed = (center - _centerOffset) / seconds;
        _centerOffset = center;
    }

    Vector3 WindAcceleration()
    {
        if (_wind is not { IsActiveAndEnabled: true, WindVector: var direction }) return Vector3.Zero;
        // Neighbours along the wind sway out of phase.
        var wave = 0.35f * MathF.Sin(3 * Clock.Now + 2 * Vector3.Dot(Transform.Position, direction)) + 0.65f;
        var exposure = 1 - MathF.Abs(Vector3.Dot(Transform.Up, direction));
        return direction * (_wind.WindForce * exposure * wave / MathF.Max(_Density, 0.001f));
    }
}
