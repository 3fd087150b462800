namespace Game;

/// <summary>Walks with one hand's stick and turns with the other's.</summary>
public sealed partial class HandDeviceFreeMoveAction : HandDeviceAction
{
    public enum ControlTypes { Strafe, Turn }

    /// <summary>The stick counts from that time on.</summary>
    readonly record struct MoveBufferData(float ActiveTime, Vector2 Input);

    /// <summary>Seconds from the stick to the step.</summary>
    const float AnalogInputLatencySeconds = 0.1f;

    /// <summary>A longer frame moves the player no farther, in seconds.</summary>
    const float LongestFrame = 0.15f;

    /// <summary>Farther aside than this, in degrees, and backwards the player is slower by that factor.</summary>
    const float AsideAngle = 30, AsideSpeed = 0.70710677f;

    /// <summary>Metres a second by the player's choice.</summary>
    const float SlowSpeed = 2.5f, NormalSpeed = 4, FastestSlowSpeed = 3;

    public ControlTypes _ControlType;

    /// <summary>Metres a second, and the same while the stick is pressed in.</summary>
    public float _WalkSpeed = 2.4f, _RunSpeed = 4.8f;
    public bool _StrafeAndBackSpeedDown;
    public PlayerOptions.ForwardDirection _ForwardDirection;

    /// <summary>How much the view narrows by the angle, in degrees, between the way and the view.</summary>
    public Curve _MoveVignetteStrengthCurve = Curve.Constant(0);

    readonly List<MoveBufferData> _buffer = new(10);
    Vector3 _forward;
    bool _isRunning;

    public ControlTypes ControlType => _ControlType;
    public PlayerOptions.ForwardDirection ForwardDirection { get => _ForwardDirection; set => _ForwardDirection = value; }

    /// <summary>Once this was chosen, pressing the stick in changes nothing.</summary>
    public PlayerOptions.MoveSpeed MoveSpeed
    {
        get => _WalkSpeed <= FastestSlowSpeed ? PlayerOptions.MoveSpeed.Slow : PlayerOptions.MoveSpeed.Normal;
        set => _WalkSpeed = _RunSpeed = value == PlayerOptions.MoveSpeed.Slow ? SlowSpeed : NormalSpeed;
    }

    /// <summary>Also while something is in the way.</summary>
    public bool IsMoving { get; private set; }
    public Vector3 DeltaMovement { get; private set; }

    float Speed => _isRunning ? _RunSpeed : _WalkSpeed;

    public void SetControlType(ControlTypes type) => _ControlType = type;

    public override void DisableAction()
    {
        _isTurned = IsTurning = false;
        _buffer.Clear();
        _forward = Vector3.Zero;
        Stand();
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

        // Half a frame early counts as now, or rounding would let a frame pass without a step.
        var due = _buffer.FindLastIndex(static m => m.ActiveTime <= Clock.Now + Clock.Delta / 2);
        if (due < 0)
        {
            if (_buffer.Count == 0) _forward = Vector3.Zero;
            Stand();
            return;
        }
        IsMoving = Device.AllowMove;
        DeltaMovement = IsMoving ? Walk(Player.Instance, _buffer[due].Input) : Vector3.Zero;
        _buffer.RemoveRange(0, due + 1);
        Player.Instance.SetMoveSicknessStrength(DeltaMovement == Vector3.Zero ? 0 : _MoveVignetteStrengthCurve.At(AngleFromView(DeltaMovement)));
    }

    /// <summary>Answers how far the player has come.</summary>
    Vector3 Walk(Player player, Vector2 stick)
    {
        FindForward(player.FaceTransform!);
        var start = player.Transform.Position;
        var way = _forward * stick.Y + new Vector3(_forward.Z, 0, -_forward.X) * stick.X;
        var speed = _StrafeAndBackSpeedDown && AngleFromView(way) > AsideAngle ? Speed * AsideSpeed : Speed;
        var end = GroundStep.From(start, start + way * speed * MathF.Min(Clock.Delta, LongestFrame), player.NavMeshSettings, player.FootCollider);
        if (end == start) return Vector3.Zero;

        player.Transform.Position = end;
        KeepHead(player);
        return end - start;
    }

    static float AngleFromView(Vector3 way) => Maths.Angle(way.Flat(), Player.Instance.FaceTransform!.Forward.Flat());

    /// <summary>Where the stick's forward leads. Some players steer while they walk, others keep the way that they began.</summary>
    void FindForward(Transform face)
    {
        var isKept = _ForwardDirection is PlayerOptions.ForwardDirection.HeadOnStart or PlayerOptions.ForwardDirection.HandOnStart;
        if (isKept && _forward != Vector3.Zero) return;
        var isByHead = _ForwardDirection is PlayerOptions.ForwardDirection.Head or PlayerOptions.ForwardDirection.HeadOnStart;
        _forward = (isByHead ? face : Device.Transform).Forward.Flat().Normal();
    }

    void Stand()
    {
        IsMoving = false;
        DeltaMovement = Vector3.Zero;
        if (_ControlType == ControlTypes.Strafe && Player.IsExists) Player.Instance.SetMoveSicknessStrength(0);
    }

    /// <summary>A head that had left the ground is brought back above the player's place.</summary>
    static void KeepHead(Player player)
    {
        if (player.MoveByCamera is { IsPositionValid: false } follower) follower.AdjustCameraOffset(optional: true);
    }
}
