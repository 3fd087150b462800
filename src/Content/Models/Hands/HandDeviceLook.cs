namespace Content;

/// <summary>
/// Shows on a device what its hand is up to: petals open round what it holds or could take, the lamp takes that colour,
/// a ring beats with every pulse, and a light runs along the barrel when a spirit comes or goes.
/// </summary>
[Runs(Late = 10)]
sealed class HandDeviceLook : Component
{
    public static readonly Color Idle = Color.Hex("#E9B44C"), Magnet = Color.Hex("#7FB8FF"), Warp = Color.Hex("#9B7BFF"), Plain = Color.Hex("#FFF3DC");
    public static readonly Color[] Elements = [.. SpiritElement.All.Select(e => e.Color)];

    /// <summary>Degrees of the petals when there is nothing to do, when something could be taken, and when something is held.</summary>
    const float Closed = 4, Ready = 20, Open = 52;

    /// <summary>The spring of the petals: how quickly it pulls, and how soon it rests.</summary>
    const float Pull = 420, Rest = 26;

    /// <summary>Seconds in which it folds up into the sleeve of a hand that opens, or comes out of it.</summary>
    const float FoldTime = 0.12f;

    /// <summary>How quickly colours, flashes and pulses follow, as rates for each second.</summary>
    const float ColorRate = 14, FlashRate = 7, PulseRate = 12;

    /// <summary>How far along the barrel the light gets in a second, and where it is gone.</summary>
    const float BandSpeed = 2.2f, BandEnd = 2;

    public HandDevice Device = null!;
    public HandDeviceControlAction Control = null!;
    public Transform[] Petals = [];
    public Renderer Lamp = null!, Ring = null!, Band = null!, Glove = null!;
    public HandDeviceRecordBandPosition BandPosition = null!;
    public ParticleSystem Sparks = null!;

    float _angle = Closed, _speed, _flash, _pulse;
    Color _color = Idle, _flashColor = Plain;

    /// <summary>Lights up in a colour and throws the petals open for a moment; above 1 with sparks.</summary>
    public void Flash(Color color, float strength)
    {
        _flashColor = color;
        _flash = MathF.Min(strength, 1);
        _speed += strength * 400;
        if (strength <= 1) return;
        Sparks.Color = color;
        Sparks.Emit((int)(strength * 8));
    }

    protected override void Wake()
    {
        Device.AddHoldSpiritChangedListener(RunBand);
        Device.OnAnswer += Answer;
    }

    /// <summary>The lamp shows it on the device, a bare hand on its glove.</summary>
    void Answer() => _flash = MathF.Max(_flash, 0.6f);

    protected override void LateStep()
    {
        var (color, angle) = Present();

        _speed += ((angle - _angle) * Pull - _speed * Rest) * Clock.Delta;
        _angle = Math.Clamp(_angle + _speed * Clock.Delta, 0, 80);
        for (var i = 0; i < Petals.Length; i++) Petals[i].LocalRotation = Maths.Euler(0, 0, i * 120) * Maths.Euler(-_angle, 0, 0);

        var size = Maths.MoveTowards(Transform.LocalScale.X, Device.IsHoldingDevice ? 1 : 0, Clock.Delta / FoldTime);
        Transform.LocalScale = new Vector3(size);

        _color = Color.Lerp(_color, color, Clock.Delta * ColorRate);
        _flash = MathF.Max(_flash - Clock.Delta * FlashRate * _flash - 0.001f, 0);
        Lamp.Values.Set("_Color", Color.Lerp(_color, _flashColor, _flash) * (0.8f + 0.8f * _flash));
        Glove.Values.Set("_Flash", Device.IsHoldingDevice ? 0 : _flash * 0.5f);
        ShowPulse();
        if (Band.Enabled) StepBand();
    }

    (Color Color, float Angle) Present()
    {
        if (!Device.IsHoldingDevice) return (Idle * 0.4f, Closed);
        if (Device.HoldSpirit is { } spirit) return (Elements[(int)spirit.Type], Open);
        if (Device.HoldGrabbable != null) return (Magnet, Open);
        return Control.CurrentPointable.Alive() switch
        {
            Charger charger => (Elements[(int)charger.SpiritType], Ready),
            Grabbable => (Magnet, Ready),
            WarpStone => (Warp, Ready),
            null => (Idle, Closed),
            _ => (Plain, Ready),
        };
    }

    /// <summary>Who holds no controller that shakes sees the pulse instead.</summary>
    void ShowPulse()
    {
        var strength = VRInput.GetVibrationStrength(Device._AttachHand);
        _pulse = strength > _pulse ? strength : MathF.Max(_pulse - (_pulse - strength) * PulseRate * Clock.RealDelta - 0.001f, 0);
        Ring.Enabled = _pulse > 0.02f;
        if (!Ring.Enabled) return;
        var beat = 0.5f + 0.5f * MathF.Sin(Clock.RealNow * 40);
        Ring.Transform.LocalScale = new Vector3(1 + _pulse * (0.35f + 0.2f * beat));
        Ring.Values.Set("_Color", Color.Lerp(_color, Plain, 0.5f) * (0.4f + 0.8f * _pulse));
    }

    void RunBand()
    {
        BandPosition.RecordAndSetTrigger(0);
        Band.Enabled = true;
    }

    void StepBand()
    {
        var position = Band.Values.Float("_Position") + Clock.Delta * BandSpeed;
        Band.Values.Set("_Position", position);
        Band.Values.Set("_Color", _color);
        Band.Enabled = position < BandEnd;
    }
}
