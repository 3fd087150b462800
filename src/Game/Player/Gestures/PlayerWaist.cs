namespace Game;

/// <summary>
/// Where the player's belt is: below the eyes, and facing ahead even while the player looks aside for a moment.
/// It follows while a hand is free.
/// </summary>
public sealed class PlayerWaist : Component
{
    /// <summary>How quickly it turns all the way, as shares of that way in a second.</summary>
    const float FullRotateSpeed = 3;

    /// <summary>The share of the eyes' place against that of the player, for each axis.</summary>
    public Vector3 _PositionWeight = new(1, 0.667f, 1);

    /// <summary>The share that it takes of the head's turn at once.</summary>
    public float _RotationWeight = 0.2f;

    /// <summary>Who looks so many degrees aside for so many seconds has turned the whole body.</summary>
    public float _AngleThreshold = 60, _FullRotateWaitTime = 3;

    /// <summary>Where the body faces, in degrees.</summary>
    float _ahead;
    float _timer, _weight;
    bool _isTurning;

    public bool IsTracking { get; private set; }

    /// <summary>Places it at once, or turns it to where the player's place faces.</summary>
    public void Sync(bool syncPos = true, bool syncRot = true)
    {
        if (!IsTracking) return;
        if (syncPos) Place();
        if (!syncRot) return;
        FaceAhead(Player.Instance.Transform.Rotation.Yaw());
        Transform.Rotation = Maths.Euler(0, _ahead, 0);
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
        Place();
        var ahead = Player.Instance.FaceTransform!.Forward.Flat();
        if (ahead.LengthSquared() > 0.0001f) Turn(MathF.Atan2(ahead.X, ahead.Z) * Maths.Deg);
    }

    void OnHoldDeviceStateChanged(HandDevice device, bool enable) =>
        SetTrackingEnabled(!device.IsHoldingDevice || !Array.TrueForAll(device.OtherHandDevices, static d => d.IsHoldingDevice));

    void Place()
    {
        Vector3 eyes = Player.Instance.FaceTransform!.Position, root = Player.Instance.Transform.Position;
        Transform.Position = root + (eyes - root) * _PositionWeight;
    }

    void Turn(float head)
    {
        var aside = Maths.DeltaAngle(_ahead, head);
        if (!_isTurning)
        {
            _timer = MathF.Abs(aside) < _AngleThreshold ? 0 : _timer + Clock.Delta;
            _isTurning = _timer >= _FullRotateWaitTime;
        }
        if (_isTurning) _weight = MathF.Min(_weight + FullRotateSpeed * Clock.Delta, 1);
        Transform.Rotation = Maths.Euler(0, _ahead + aside * _weight, 0);
        if (_weight >= 1) FaceAhead(head);
    }

    void FaceAhead(float yaw)
    {
        _ahead = yaw;
        _timer = 0;
        _weight = _RotationWeight;
        _isTurning = false;
    }
}
