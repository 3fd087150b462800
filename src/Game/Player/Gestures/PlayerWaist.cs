namespace Game;

/// <summary>
/// Estimates the pose of the player's waist from the head: below the eyes, and ignoring brief glances to the side. It is updated only
/// while a hand is empty.
/// </summary>
public sealed class PlayerWaist : Component
{
    /// <summary>The rise of the rotation weight per second during a full turn.</summary>
    const float FullRotateSpeed = 3;

    /// <summary>Per-axis blend from the player's root (0) to the eyes (1).</summary>
    public Vector3 _PositionWeight = new(1, 0.667f, 1);

    /// <summary>The fraction of the head's yaw that the waist follows immediately.</summary>
    public float _RotationWeight = 0.2f;

    /// <summary>Looking aside by this many degrees for this many seconds counts as turning the whole body.</summary>
    public float _AngleThreshold = 60, _FullRotateWaitTime = 3;

    /// <summary>In degrees.</summary>
    float _bodyYaw;
    float _timer, _weight;
    bool _isTurning;

    public bool IsTracking { get; private set; }

    /// <summary>Snaps the position to the head and the rotation to the player's root.</summary>
    public void Sync(bool syncPos = true, bool syncRot = true)
    {
        if (!IsTracking) return;
        if (syncPos) UpdatePosition();
        if (!syncRot) return;
        ResetBodyYaw(Player.Instance.Transform.Rotation.Yaw());
        Transform.Rotation = Maths.Euler(0, _bodyYaw, 0);
    }

    public void SetTrackingEnabled(bool enable)
    {
        if (IsTracking == enable) return;
        IsTracking = enable;
        Sync();
    }

    protected override void Start()
    {
        Player.Instance.LeftHandDevice.OnHoldDeviceStateChanged += OnHoldDeviceStateChanged;
        Player.Instance.RightHandDevice.OnHoldDeviceStateChanged += OnHoldDeviceStateChanged;
    }

    protected override void LateStep()
    {
        if (!IsTracking || Clock.Delta <= 0) return;
        UpdatePosition();
        var ahead = Player.Instance.FaceTransform!.Forward.Flat();
        if (ahead.LengthSquared() > 0.0001f) UpdateRotation(MathF.Atan2(ahead.X, ahead.Z) * Maths.RadToDeg);
    }

    void OnHoldDeviceStateChanged(HandDevice device, bool enable) =>
        SetTrackingEnabled(!device.IsHoldingDevice || !Array.TrueForAll(device.OtherHandDevices, static d => d.IsHoldingDevice));

    void UpdatePosition()
    {
        Vector3 eyes = Player.Instance.FaceTransform!.Position, root = Player.Instance.Transform.Position;
        Transform.Position = root + (eyes - root) * _PositionWeight;
    }

    void UpdateRotation(float headYaw)
    {
        var yawOffset = Maths.DeltaAngle(_bodyYaw, headYaw);
        if (!_isTurning)
        {
            _timer = MathF.Abs(yawOffset) < _AngleThreshold ? 0 : _timer + Clock.Delta;
            _isTurning = _timer >= _FullRotateWaitTime;
        }
        if (_isTurning) _weight = MathF.Min(_weight + FullRotateSpeed * Clock.Delta, 1);
        Transform.Rotation = Maths.Euler(0, _bodyYaw + yawOffset * _weight, 0);
        if (_weight >= 1) ResetBodyYaw(headYaw);
    }

    void ResetBodyYaw(float yaw)
    {
        _bodyYaw = yaw;
        _timer = 0;
        _weight = _RotationWeight;
        _isTurning = false;
    }
}
