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

    /// <summary>The share of the hand's motion that is left a frame later.</summary>
    const float PositionHistoryDecayFactor = 0.85f;

    /// <summary>Where the hand wants the object to be: on the line along which it points.</summary>
    public Transform _MagnetOrigin = null!;
    public GrabActionParams _GrabActionParams = new();

    /// <summary>While the player walks, nearer objects hurry: up to so many times as fast within the first distance, no more beyond the second.</summary>
    public float _MovingSpeedupMultiplier = 7.5f, _MovingSpeedupDistMin = 2, _MovingSpeedupDistMax = 4;

    float _followSpeed;

    /// <summary>Where the device is, and how it has moved lately, in the player's axes.</summary>
    Vector3 _devicePlace, _deviceMotion;

    Vector3 DevicePlace => _player.Transform.VectorToLocal(Device.Transform.Position - _player.Transform.Position);

    protected override void LateStep()
    {
        if (!IsGrabbingAnything || IsPaused) return;
        if (MagnetHeightLimit > 0 && GrabObject!.Transform.Position.Y > _player.Transform.Position.Y + MagnetHeightLimit)
        {
            BreakGrab();
            return;
        }
        var place = DevicePlace;
        _deviceMotion = _deviceMotion * PositionHistoryDecayFactor + place - _devicePlace;
        _devicePlace = place;
    }

    void BeginCarrying() => (_followSpeed, _deviceMotion, _devicePlace) = (0, Vector3.Zero, DevicePlace);

    /// <summary>Each frame while something is held.</summary>
    void CarryObject()
    {
        var tip = Device._Tip;
        var distance = Vector3.Distance(_TargetTether.Transform.Position, tip.Position);
        StepFollowSpeed(distance);
        var goal = _MagnetOrigin.Position + PushOrPull(tip.Forward);
        var (near, far) = ReachOf(tip, distance);

        var step = Clock.Delta * _GrabActionParams.OriginMoveMaxSpeed;
        var hurry = Hurry(distance);
        if (hurry <= 1 && IsLeftBehind) goal = GrabPoint;
        MathUtils.NearestPointOnLine(near, far, goal, out var place, allowExtendedLine: false, clampStartEnd: true);
        _MagnetOrigin.Position = Maths.MoveTowards(_MagnetOrigin.Position, place, step * hurry);

        var hand = _HandTether.Transform;
        var back = Math.Clamp(Clock.Delta, 0.1f, 1);
        (hand.LocalPosition, hand.LocalRotation) = (Maths.Lerp(hand.LocalPosition, Vector3.Zero, back), Maths.Slerp(hand.LocalRotation, Quaternion.Identity, back));
        ShowTether();
    }

    void StepFollowSpeed(float distance)
    {
        var wanted = TetherSet.MagnetFollowSpeed;
        if (_player.IsMoving && distance < _MovingSpeedupDistMin) _followSpeed = _MovingSpeedupMultiplier;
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

    void MoveMagnetByButton(Vector3 direction)
    {
        _deviceMotion = _player.Transform.DirectionToLocal(direction);
        if (!IsGrabbingAnything || _player.IsMoving) return;

        // Against a stretched tether the button would only slacken it, so it begins anew at the object.
        var stretch = _TargetTether.Transform.Position - GrabPoint;
        if (stretch.Length() <= 0.5f || Vector3.Dot(direction, stretch) >= 0) return;
        _TargetTether.Transform.Position = GrabPoint;
        var back = (Device._Tip.Position - GrabPoint).Normal();
        _TetherRoot.Transform.Position = GrabPoint + back * _handJoint!.ConnectedAnchor.Length();
        _MagnetOrigin.Position = _TetherRoot.Transform.Position + back;
    }
}
