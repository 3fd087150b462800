using static Game.HandDevice;

namespace Game;

// Magnet: steering the held object by swinging, pushing and pulling.
public sealed partial class HandDeviceControlAction
{
    public sealed record GrabActionParams
    {
        /// <summary>Reach in metres, measured from the device's tip.</summary>
        public float MagnetMinDistance = 1, MagnetMaxDistance = 50;

        public float PullPushSpeedModifier = 8, MaxPullPushSpeed = 50, OriginMoveMaxSpeed = 10;

        /// <summary>Dead zone in metres: less hand motion than this is ignored.</summary>
        public float PosDeltaLowPassFilter = 0.02f;
    }

    /// <summary>Added to the minimum reach while the player walks.</summary>
    const float WalkingReachMetres = 0.5f;

    /// <summary>Added on top of that while the object is near.</summary>
    const float WalkingNearReachMetres = 2;

    /// <summary>How far the magnet origin may be pushed or pulled ahead of the object.</summary>
    const float MaxLeadMetres = 3;

    /// <summary>Reversing direction with more slack than this snaps the magnet origin back to the object.</summary>
    const float MaxSlackMetres = 0.5f;

    /// <summary>A held button ramps up to full speed over this time, so that a tap moves the object only a little.</summary>
    const float ButtonRampSeconds = 0.3f;

    /// <summary>Fraction of the accumulated hand motion that is kept each frame.</summary>
    const float PositionHistoryDecayFactor = 0.85f;

    /// <summary>The object's goal position, on the pointer ray.</summary>
    public Transform _MagnetOrigin = null!;
    public GrabActionParams _GrabActionParams = new();

    /// <summary>
    /// While the player walks, near objects follow faster: by the full multiplier within DistMin, fading to 1 at DistMax.
    /// </summary>
    public float _MovingSpeedupMultiplier = 7.5f, _MovingSpeedupDistMin = 2, _MovingSpeedupDistMax = 4;

    float _followSpeed;

    /// <summary>The device's previous pose and its recent motion, both in player space.</summary>
    Pose _previousDevicePose;
    Vector3 _deviceMotion;

    public bool IsMagnetPullingByButton { get; private set; }

    Pose LocalDevicePose => _player.Transform.PoseToLocal(Device.Transform.Pose);

    public override void OnPressingButton1() { if (IsGrabbingAnything) GrabPull(); }
    public override void OnPressingButton2() { if (IsGrabbingAnything) GrabPush(); }
    public override void OnUpButton1() => GrabPullRelease();

    public void GrabPull()
    {
        IsMagnetPullingByButton = true;
        MoveMagnetByButton(-Device.Transform.Forward * _GrabActionParams.PullPushSpeedModifier);
    }

    public void GrabPush() => MoveMagnetByButton(Device.Transform.Forward * _GrabActionParams.PullPushSpeedModifier);
    public void GrabPullRelease() => IsMagnetPullingByButton = false;

    protected override void LateStep()
    {
        if (!IsGrabbingAnything || IsPaused) return;
        if (MagnetHeightLimit > 0 && GrabObject!.Transform.Position.Y > _player.Transform.Position.Y + MagnetHeightLimit)
        {
            EndGrab(isBreak: true);
            return;
        }
        var pose = LocalDevicePose;
        _deviceMotion = _deviceMotion * PositionHistoryDecayFactor + ArmMotion(_previousDevicePose, pose);
        _previousDevicePose = pose;
    }

    /// <summary>The hand's displacement, less any part caused by the player turning on the spot: that must not push or pull.</summary>
    static Vector3 ArmMotion(in Pose from, in Pose to)
    {
        var rotation = Maths.Euler(0, to.Rotation.Yaw() - from.Rotation.Yaw(), 0);
        var moved = to.Position - from.Position;
        var movedWithoutTurn = to.Position - rotation.Rotate(from.Position);
        return movedWithoutTurn.LengthSquared() < moved.LengthSquared() ? movedWithoutTurn : moved;
    }

    void BeginCarrying()
    {
        _followSpeed = 0;
        _isSnagged = false;
        _deviceMotion = Vector3.Zero;
        _previousDevicePose = LocalDevicePose;
    }

    /// <summary>Moves the magnet origin and the tether's hand end. Runs every frame during a grab.</summary>
    void CarryObject()
    {
        var tip = Device._Tip;
        var distance = Vector3.Distance(_TargetTether.Transform.Position, tip.Position);
        StepFollowSpeed(distance);

        var offset = PushOrPull(tip.Forward);
        // Limit the lead, or a blocked object would shoot off when it comes free.
        var lead = _MagnetOrigin.Position - GrabPoint;
        if (lead.Length() > MaxLeadMetres && Vector3.Dot(lead, offset) > 0) offset = Vector3.Zero;
        var (near, far) = ReachSegment(tip, distance);
        // A deliberate push or pull may use the full lead, so that the player can drag a snagged object free.
        var goal = GrabObject!.CurrentMagnetMotionVector == Vector3.Zero && IsStretchingFurther()
            ? GrabPoint
            : _MagnetOrigin.Position + offset;
        MathUtils.NearestPointOnLine(near, far, goal, out var position, allowExtendedLine: false, clampStartEnd: true);
        var maxStep = Clock.Delta * _GrabActionParams.OriginMoveMaxSpeed * WalkingSpeedup(distance);
        _MagnetOrigin.Position = Maths.MoveTowards(_MagnetOrigin.Position, position, maxStep);

        _HandTether.Transform.Position = GoalOverSteps(GoalBeforeWalls(tip));
        UpdateTetherVisuals();
    }

    void StepFollowSpeed(float distance)
    {
        var wanted = CurrentTetherParams.MagnetFollowSpeed;
        if (_player.IsMoving && distance < _MovingSpeedupDistMin) _followSpeed = MathF.Max(_followSpeed, _MovingSpeedupMultiplier);
        else if (_followSpeed > wanted) _followSpeed = Maths.Lerp(_followSpeed, wanted, 2 * Clock.Delta);
        else _followSpeed = Maths.MoveTowards(_followSpeed, wanted, wanted * 0.5f * Clock.Delta);
        _TetherRoot.SetFollowSpeed(_followSpeed);
    }

    /// <summary>Returns this frame's displacement along the pointer, from hand motion or a held button.</summary>
    Vector3 PushOrPull(Vector3 forward)
    {
        var motion = _deviceMotion.Length();
        var offset = Vector3.Zero;
        if (motion > _GrabActionParams.PosDeltaLowPassFilter)
        {
            var speed = MathF.Min(_GrabActionParams.MaxPullPushSpeed, MathF.Floor(motion * 10000));
            offset = forward * (Clock.Delta * speed * Vector3.Dot(_player.Transform.DirectionToLocal(forward), _deviceMotion));
        }
        GrabObject!.SetCurrentMagnetMotionVector(offset * 100);
        return offset;
    }

    (Vector3 Near, Vector3 Far) ReachSegment(Transform tip, float distance)
    {
        var near = _GrabActionParams.MagnetMinDistance;
        if (_player.IsMoving)
        {
            near += WalkingReachMetres;
            if (distance <= near * 2) near += WalkingNearReachMetres;
        }
        var far = MathF.Max(_GrabActionParams.MagnetMaxDistance, near);
        return (tip.Position + tip.Forward * near, tip.Position + tip.Forward * far);
    }

    float WalkingSpeedup(float distance)
    {
        if (!_player.IsMoving || distance >= _MovingSpeedupDistMax) return 1;
        var minSquared = _MovingSpeedupDistMin * _MovingSpeedupDistMin;
        var maxSquared = _MovingSpeedupDistMax * _MovingSpeedupDistMax;
        return Easing.EaseInCubic(_MovingSpeedupMultiplier, 1, Maths.InverseLerp(minSquared, maxSquared, distance * distance));
    }

    /// <summary>Emulates a hand that reaches out or draws back, with an accelerating speed.</summary>
    void MoveMagnetByButton(Vector3 direction)
    {
        var localDirection = _player.Transform.DirectionToLocal(direction).Normalized();
        var previousSpeed = Vector3.Dot(_deviceMotion, localDirection) / PositionHistoryDecayFactor;
        var speed = MathF.Max(previousSpeed, _GrabActionParams.PosDeltaLowPassFilter);
        var fullSpeed = direction.Length();
        _deviceMotion = localDirection * MathF.Min(speed + fullSpeed * Clock.Delta / ButtonRampSeconds, fullSpeed);
        if (!IsGrabbingAnything || _player.IsMoving) return;

        var tip = Device._Tip;
        var distance = Vector3.Distance(tip.Position, GrabPoint);
        var lead = Vector3.Distance(tip.Position, _MagnetOrigin.Position) - distance;
        if (lead * Vector3.Dot(tip.Forward, direction.Normalized()) > -MaxSlackMetres) return;

        // The button would only take up the tether's slack, so restart from the object's position.
        _TargetTether.Transform.Position = _TetherRoot.Transform.Position = GrabPoint;
        _MagnetOrigin.Position = tip.Position + tip.Forward * distance;
    }
}
