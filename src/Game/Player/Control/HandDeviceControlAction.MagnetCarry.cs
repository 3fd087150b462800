using static Game.HandDevice;

namespace Game;

// How the hand swings, pushes and pulls what it holds.
public sealed partial class HandDeviceControlAction
{
    public sealed record GrabActionParams
    {
        /// <summary>From the tip of the device, in metres.</summary>
        public float MagnetMinDistance = 1, MagnetMaxDistance = 50;

        public float PullPushSpeedModifier = 8, MaxPullPushSpeed = 50, OriginMoveMaxSpeed = 10;

        /// <summary>A hand that moves less than this holds still.</summary>
        public float PosDeltaLowPassFilter = 0.02f;
    }

    /// <summary>Who walks keeps what he holds this much farther off, and even more when it is near.</summary>
    const float WalkingDistance = 0.5f, WalkingDistanceNear = 2;

    /// <summary>How far ahead of the object the hand may push or pull.</summary>
    const float LongestLead = 3;

    /// <summary>Who turns round with more tether than this out, in metres, begins anew at the object.</summary>
    const float SlackLength = 0.5f;

    /// <summary>Seconds in which a held button gathers its full speed, so that a tap moves things only a little.</summary>
    const float GatheringTime = 0.3f;

    /// <summary>The share of the hand's motion that is left a frame later.</summary>
    const float PositionHistoryDecayFactor = 0.85f;

    /// <summary>Where the hand wants the object to be: on the line along which it points.</summary>
    public Transform _MagnetOrigin = null!;
    public GrabActionParams _GrabActionParams = new();

    /// <summary>While the player walks, nearer objects hurry: up to so many times as fast within the first distance, no more beyond the second.</summary>
    public float _MovingSpeedupMultiplier = 7.5f, _MovingSpeedupDistMin = 2, _MovingSpeedupDistMax = 4;

    float _followSpeed;

    /// <summary>Where the device is, in the player's axes, and how it has moved lately.</summary>
    Pose _devicePlace;
    Vector3 _deviceMotion;

    public bool IsMagnetPullingByButton { get; private set; }

    Pose DevicePlace => _player.Transform.PoseToLocal(Device.Transform.Pose);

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
            LetGo(isBreak: true);
            return;
        }
        var place = DevicePlace;
        _deviceMotion = _deviceMotion * PositionHistoryDecayFactor + ArmMotion(_devicePlace, place);
        _devicePlace = place;
    }

    /// <summary>How far the arm has moved. That the whole player turns, and the arm with him, is neither a push nor a pull.</summary>
    static Vector3 ArmMotion(in Pose from, in Pose to)
    {
        var turn = Maths.Euler(0, to.Rotation.Yaw() - from.Rotation.Yaw(), 0);
        Vector3 moved = to.Position - from.Position, movedBesides = to.Position - turn.Rotate(from.Position);
        return movedBesides.LengthSquared() < moved.LengthSquared() ? movedBesides : moved;
    }

    void BeginCarrying()
    {
        _followSpeed = 0;
        _isSnagged = false;
        _deviceMotion = Vector3.Zero;
        _devicePlace = DevicePlace;
    }

    /// <summary>Each frame while something is held.</summary>
    void CarryObject()
    {
        var tip = Device._Tip;
        var distance = Vector3.Distance(_TargetTether.Transform.Position, tip.Position);
        StepFollowSpeed(distance);

        var way = PushOrPull(tip.Forward);
        // What is caught behind something is not pushed any farther: it would shoot off when it comes free.
        var lead = _MagnetOrigin.Position - GrabPoint;
        if (lead.Length() > LongestLead && Vector3.Dot(lead, way) > 0) way = Vector3.Zero;
        var (near, far) = ReachOf(tip, distance);
        var goal = IsStretchingFurther() ? GrabPoint : _MagnetOrigin.Position + way;
        MathUtils.NearestPointOnLine(near, far, goal, out var place, allowExtendedLine: false, clampStartEnd: true);
        _MagnetOrigin.Position = Maths.MoveTowards(_MagnetOrigin.Position, place, Clock.Delta * _GrabActionParams.OriginMoveMaxSpeed * Hurry(distance));

        _HandTether.Transform.Position = PlaceOverSteps(PlaceBeforeWalls(tip));
        ShowTether();
    }

    void StepFollowSpeed(float distance)
    {
        var wanted = TetherSet.MagnetFollowSpeed;
        if (_player.IsMoving && distance < _MovingSpeedupDistMin) _followSpeed = MathF.Max(_followSpeed, _MovingSpeedupMultiplier);
        else if (_followSpeed > wanted) _followSpeed = Maths.Lerp(_followSpeed, wanted, 2 * Clock.Delta);
        else _followSpeed = Maths.MoveTowards(_followSpeed, wanted, wanted * 0.5f * Clock.Delta);
        _TetherRoot.SetFollowSpeed(_followSpeed);
    }

    /// <summary>The way that a moving hand or a pressed button sends it along the pointer.</summary>
    Vector3 PushOrPull(Vector3 forward)
    {
        var motion = _deviceMotion.Length();
        var way = Vector3.Zero;
        if (motion > _GrabActionParams.PosDeltaLowPassFilter)
        {
            var speed = MathF.Min(_GrabActionParams.MaxPullPushSpeed, MathF.Floor(motion * 10000));
            way = forward * (Clock.Delta * speed * Vector3.Dot(_player.Transform.DirectionToLocal(forward), _deviceMotion));
        }
        GrabObject!.SetCurrentMagnetMotionVector(way * 100);
        return way;
    }

    (Vector3 Near, Vector3 Far) ReachOf(Transform tip, float distance)
    {
        var near = _GrabActionParams.MagnetMinDistance;
        if (_player.IsMoving)
        {
            near += WalkingDistance;
            if (distance <= near * 2) near += WalkingDistanceNear;
        }
        var far = MathF.Max(_GrabActionParams.MagnetMaxDistance, near);
        return (tip.Position + tip.Forward * near, tip.Position + tip.Forward * far);
    }

    float Hurry(float distance)
    {
        if (!_player.IsMoving || distance >= _MovingSpeedupDistMax) return 1;
        var (least, most) = (_MovingSpeedupDistMin * _MovingSpeedupDistMin, _MovingSpeedupDistMax * _MovingSpeedupDistMax);
        return Easing.EaseInCubic(_MovingSpeedupMultiplier, 1, Maths.InverseLerp(least, most, distance * distance));
    }

    /// <summary>A button does what a hand does that reaches out or draws back, faster and faster.</summary>
    void MoveMagnetByButton(Vector3 direction)
    {
        var way = _player.Transform.DirectionToLocal(direction).Normal();
        var speed = MathF.Max(Vector3.Dot(_deviceMotion, way) / PositionHistoryDecayFactor, _GrabActionParams.PosDeltaLowPassFilter);
        var fullSpeed = direction.Length();
        _deviceMotion = way * MathF.Min(speed + fullSpeed * Clock.Delta / GatheringTime, fullSpeed);
        if (!IsGrabbingAnything || _player.IsMoving) return;

        var tip = Device._Tip;
        var distance = Vector3.Distance(tip.Position, GrabPoint);
        var lead = Vector3.Distance(tip.Position, _MagnetOrigin.Position) - distance;
        if (lead * Vector3.Dot(tip.Forward, direction.Normal()) > -SlackLength) return;

        // Against a stretched tether the button would only slacken it, so it begins anew at the object.
        _TargetTether.Transform.Position = _TetherRoot.Transform.Position = GrabPoint;
        _MagnetOrigin.Position = tip.Position + tip.Forward * distance;
    }
}
