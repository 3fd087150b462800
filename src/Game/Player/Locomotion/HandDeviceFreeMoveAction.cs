namespace Game;

/// <summary>Smooth locomotion: one hand's stick walks and the other's turns.</summary>
public sealed partial class HandDeviceFreeMoveAction : HandDeviceAction
{
    public enum ControlTypes { Strafe, Turn }

    /// <summary>A buffered stick input and the time at which it takes effect.</summary>
    readonly record struct MoveBufferData(float ActiveTime, Vector2 Input);

    /// <summary>The delay from stick input to movement.</summary>
    const float AnalogInputLatencySeconds = 0.1f;

    /// <summary>The frame time is clamped to this for movement.</summary>
    const float MaxFrameSeconds = 0.15f;

    // Moving at more than this angle to the view direction scales the speed by this factor.
    const float StrafeAngleDegrees = 30;
    const float StrafeSpeedFactor = 0.70710677f;

    // The speeds of the move speed option, in metres per second.
    const float SlowSpeed = 2.5f;
    const float NormalSpeed = 4;
    const float SlowSpeedThreshold = 3;

    public ControlTypes _ControlType;

    /// <summary>Metres per second. The run speed applies while the stick is clicked.</summary>
    public float _WalkSpeed = 2.4f, _RunSpeed = 4.8f;
    public bool _StrafeAndBackSpeedDown;
    public PlayerOptions.ForwardDirection _ForwardDirection;

    /// <summary>Vignette strength by the angle in degrees between the move and the view direction.</summary>
    public Curve _MoveVignetteStrengthCurve = Curve.Constant(0);

    readonly List<MoveBufferData> _buffer = new(10);
    Vector3 _forward;
    bool _isRunning;

    public ControlTypes ControlType => _ControlType;
    public PlayerOptions.ForwardDirection ForwardDirection { get => _ForwardDirection; set => _ForwardDirection = value; }

    /// <summary>Setting this makes the walk and run speeds equal, so that clicking the stick has no effect.</summary>
    public PlayerOptions.MoveSpeed MoveSpeed
    {
        get => _WalkSpeed <= SlowSpeedThreshold ? PlayerOptions.MoveSpeed.Slow : PlayerOptions.MoveSpeed.Normal;
        set => _WalkSpeed = _RunSpeed = value == PlayerOptions.MoveSpeed.Slow ? SlowSpeed : NormalSpeed;
    }

    /// <summary>Also true while the player pushes against an obstacle.</summary>
    public bool IsMoving { get; private set; }
    public Vector3 DeltaMovement { get; private set; }

    float Speed => _isRunning ? _RunSpeed : _WalkSpeed;

    public void SetControlType(ControlTypes type) => _ControlType = type;

    public override void DisableAction()
    {
        _hasSnapTurned = IsTurning = false;
        _buffer.Clear();
        _forward = Vector3.Zero;
        StopMoving();
        if (_ControlType == ControlTypes.Turn) Player.Instance.SetTurnSicknessStrength(0);
    }

    public override void Reset()
    {
        DisableAction();
        _isRunning = false;
    }

    public override void OnDownStick() => _isRunning = _ControlType == ControlTypes.Strafe;
    public override void OnUpStick() => _isRunning = false;

    public override void InputStickVector(Vector2 stick)
    {
        if (_ControlType == ControlTypes.Turn) TurnBy(stick);
        else if (stick != Vector2.Zero && Speed > 0) _buffer.Add(new(Clock.Now + AnalogInputLatencySeconds, stick));
        else _buffer.Clear();
    }

    protected override void Step()
    {
        if (_ControlType != ControlTypes.Strafe) return;

        // Allow half a frame of tolerance, or rounding would drop the movement of some frames.
        var due = _buffer.FindLastIndex(static m => m.ActiveTime <= Clock.Now + Clock.Delta / 2);
        if (due < 0)
        {
            if (_buffer.Count == 0) _forward = Vector3.Zero;
            StopMoving();
            return;
        }
        IsMoving = Device.AllowMove;
        DeltaMovement = IsMoving ? Walk(Player.Instance, _buffer[due].Input) : Vector3.Zero;
        _buffer.RemoveRange(0, due + 1);
        var vignette = DeltaMovement == Vector3.Zero ? 0 : _MoveVignetteStrengthCurve.At(AngleFromView(DeltaMovement));
        Player.Instance.SetMoveSicknessStrength(vignette);
    }

    /// <summary>Returns the player's displacement.</summary>
    Vector3 Walk(Player player, Vector2 stick)
    {
        UpdateForward(player.FaceTransform!);
        var start = player.Transform.Position;
        var direction = _forward * stick.Y + new Vector3(_forward.Z, 0, -_forward.X) * stick.X;
        var speed = _StrafeAndBackSpeedDown && AngleFromView(direction) > StrafeAngleDegrees ? Speed * StrafeSpeedFactor : Speed;
        var step = direction * speed * MathF.Min(Clock.Delta, MaxFrameSeconds);
        step = player._EyeClearance?.Steer(step) ?? step;
        var end = GroundMovement.Move(start, start + step, player.NavMeshSettings, player.FootCollider);
        if (end == start) return Vector3.Zero;

        player.Transform.Position = end;
        RecenterHeadIfOffGround(player);
        return end - start;
    }

    static float AngleFromView(Vector3 direction) => Maths.Angle(direction.Flat(), Player.Instance.FaceTransform!.Forward.Flat());

    /// <summary>
    /// Updates the direction of stick-forward from the head or the hand. The "on start" modes keep it for the whole walk.
    /// </summary>
    void UpdateForward(Transform face)
    {
        var isKept = _ForwardDirection is PlayerOptions.ForwardDirection.HeadOnStart or PlayerOptions.ForwardDirection.HandOnStart;
        if (isKept && _forward != Vector3.Zero) return;
        var isByHead = _ForwardDirection is PlayerOptions.ForwardDirection.Head or PlayerOptions.ForwardDirection.HeadOnStart;
        _forward = (isByHead ? face : Device.Transform).Forward.Flat().Normalized();
    }

    void StopMoving()
    {
        IsMoving = false;
        DeltaMovement = Vector3.Zero;
        if (_ControlType == ControlTypes.Strafe) Player.Instance.SetMoveSicknessStrength(0);
    }

    /// <summary>Recenters the head over the player's root if it had left the walkable ground.</summary>
    static void RecenterHeadIfOffGround(Player player)
    {
        if (player.MoveByCamera is { IsPositionValid: false } follower) follower.AdjustCameraOffset(optional: true);
    }
}
