namespace Content;

/// <summary>
/// Animates a hand device from its state: the petals open around what it holds or aims at, the lamp takes that colour, a ring shows
/// controller vibration, and a light band runs along the barrel when the held spirit changes.
/// </summary>
[Runs(Late = LateOrder.Visuals)]
sealed class HandDeviceVisuals : Component
{
    public static readonly Color Idle = Color.Hex("#E9B44C");
    public static readonly Color Magnet = Color.Hex("#7FB8FF");
    public static readonly Color Warp = Color.Hex("#9B7BFF");
    public static readonly Color Plain = Color.Hex("#FFF3DC");
    public static readonly Color[] Elements = [.. SpiritElement.All.Select(e => e.Color)];

    // Petal angles: no target, aiming at a target, holding something.
    const float ClosedDegrees = 4;
    const float ReadyDegrees = 20;
    const float OpenDegrees = 52;

    const float PetalStiffness = 420;
    const float PetalDamping = 26;

    /// <summary>Time to shrink away when the hand opens, and to grow back.</summary>
    const float FoldSeconds = 0.12f;

    // Exponential smoothing rates, per second.
    const float ColorRate = 14;
    const float FlashRate = 7;
    const float PulseRate = 12;

    /// <summary>Draws hands that are shown beside the eyes in front of the walls that they would stick into.</summary>
    const float FrontDepthScale = 0.1f;

    static readonly int DepthScale = ShaderValue.Id("_DepthScale");

    // In units of the band shader's "_Position".
    const float BandSpeed = 2.2f;
    const float BandEnd = 2;

    public HandDevice Device = null!;
    public Transform[] Petals = [];
    public Renderer Lamp = null!, Ring = null!, Band = null!, Glove = null!;
    public HandDeviceRecordBandPosition BandPosition = null!;
    public ParticleSystem Sparks = null!;

    Renderer[] _shownParts = [];
    bool _isInFront;
    float _petalAngle = ClosedDegrees, _angularSpeed, _flash, _pulse;
    Color _flashColor = Plain;

    /// <summary>The lamp's colour. It follows what the hand holds or aims at, with a short delay.</summary>
    public Color Color { get; private set; } = Idle;

    /// <summary>Flashes the lamp and kicks the petals open. A strength above 1 also emits sparks.</summary>
    public void Flash(Color color, float strength)
    {
        _flashColor = color;
        _flash = MathF.Min(strength, 1);
        _angularSpeed += strength * 400;
        if (strength <= 1) return;
        Sparks.Color = color;
        Sparks.Emit((int)(strength * 8));
    }

    protected override void Wake()
    {
        Device.AddHoldSpiritChangedListener(StartBand);
        Device.OnInputFeedback += FlashSoftly;
    }

    protected override void Start() =>
        _shownParts = [.. Device._Shown.Object.GetAll<Renderer>(inactive: true).Where(part => part is not LineRenderer)];

    /// <summary>Flashes the lamp, or the glove while the hand is bare.</summary>
    void FlashSoftly() => _flash = MathF.Max(_flash, 0.6f);

    protected override void LateStep()
    {
        var (color, angle) = TargetLook();

        _angularSpeed += ((angle - _petalAngle) * PetalStiffness - _angularSpeed * PetalDamping) * Clock.Delta;
        _petalAngle = Math.Clamp(_petalAngle + _angularSpeed * Clock.Delta, 0, 80);
        for (var i = 0; i < Petals.Length; i++) Petals[i].LocalRotation = Maths.Euler(0, 0, i * 120) * Maths.Euler(-_petalAngle, 0, 0);

        var size = Maths.MoveTowards(Transform.LocalScale.X, Device.IsHoldingDevice ? 1 : 0, Clock.Delta / FoldSeconds);
        Transform.LocalScale = new Vector3(size);

        Color = Color.Lerp(Color, color, Clock.Delta * ColorRate);
        _flash = MathF.Max(_flash - Clock.Delta * FlashRate * _flash - 0.001f, 0);
        Lamp.Values.Set("_Color", Color.Lerp(Color, _flashColor, _flash) * (0.8f + 0.8f * _flash));
        Glove.Values.Set("_Flash", Device.IsHoldingDevice ? 0 : _flash * 0.5f);
        ShowPulse();
        KeepInFront(Device._Shown.LocalPosition != Vector3.Zero);
        if (Band.Enabled) StepBand();
    }

    /// <summary>Draws parts in front of everything, or at their true depth.</summary>
    public static void DrawInFront(Renderer[] parts, bool isInFront)
    {
        foreach (var part in parts) part.Values.Set(DepthScale, isInFront ? FrontDepthScale : 1);
    }

    void KeepInFront(bool isInFront)
    {
        if (_isInFront == isInFront) return;
        _isInFront = isInFront;
        DrawInFront(_shownParts, isInFront);
    }

    (Color Color, float Angle) TargetLook()
    {
        if (!Device.IsHoldingDevice) return (Idle * 0.4f, ClosedDegrees);
        if (Device.HoldSpirit is { } spirit) return (Elements[(int)spirit.Type], OpenDegrees);
        if (Device.HoldGrabbable != null) return (Magnet, OpenDegrees);
        return Device.Pointer.CurrentPointable.Alive() switch
        {
            Charger charger => (Elements[(int)charger.SpiritType], ReadyDegrees),
            Grabbable => (Magnet, ReadyDegrees),
            WarpStone => (Warp, ReadyDegrees),
            null => (Idle, ClosedDegrees),
            _ => (Plain, ReadyDegrees),
        };
    }

    /// <summary>Visualises vibration for players without a controller that rumbles.</summary>
    void ShowPulse()
    {
        var strength = VRInput.GetVibrationStrength(Device._AttachHand);
        _pulse = strength > _pulse ? strength : MathF.Max(_pulse - (_pulse - strength) * PulseRate * Clock.RealDelta - 0.001f, 0);
        Ring.Enabled = _pulse > 0.02f;
        if (!Ring.Enabled) return;
        var beat = 0.5f + 0.5f * MathF.Sin(Clock.RealNow * 40);
        Ring.Transform.LocalScale = new Vector3(1 + _pulse * (0.35f + 0.2f * beat));
        Ring.Values.Set("_Color", Color.Lerp(Color, Plain, 0.5f) * (0.4f + 0.8f * _pulse));
    }

    void StartBand()
    {
        BandPosition.RecordAndSetTrigger(0);
        Band.Enabled = true;
    }

    void StepBand()
    {
        var position = Band.Values.Float("_Position") + Clock.Delta * BandSpeed;
        Band.Values.Set("_Position", position);
        Band.Values.Set("_Color", Color);
        Band.Enabled = position < BandEnd;
    }
}
