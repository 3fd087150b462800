namespace Content;

/// <summary>Animates a spirit: in the hand, on leaving it, its hit effects by level, and shrinking at the end of its range.</summary>
[Runs(In = Phase.Constraints, Late = LateOrder.Visuals)]
sealed class SpiritVisuals : Component
{
    /// <summary>Time from the trigger press until the trail ball reaches the hand.</summary>
    public const float ArrivalSeconds = 0.42f;
    const float GrowSeconds = 0.18f;

    const float SpinDegreesPerSecond = 60;
    const float StrongSpinDegreesPerSecond = 200;

    /// <summary>A shot is drawn from the held spirit's place and joins its true path over this distance.</summary>
    const float JoinMetres = 1.5f;

    /// <summary>Size multiplier for a level 2 spirit's hit effects.</summary>
    const float StrongHitScale = 1.8f;

    public Spirit Spirit = null!;
    public Transform Held = null!, StrongHeld = null!;
    public Transform[] Bullets = [];
    public ParticleSystem[] HitEffects = [];

    Renderer[] HeldParts => field ??= [.. Held.Object.GetAll<Renderer>(), .. StrongHeld.Object.GetAll<Renderer>()];

    /// <summary>Where the spirit was last held, and where its shot began.</summary>
    Vector3? _held, _muzzle;
    float _time, _angle;
    bool _isFading;

    public void ScaleHitEffects()
    {
        foreach (var effect in HitEffects) effect.SizeFactor = Spirit.IsLevelUp ? StrongHitScale : 1;
    }

    public void Fade()
    {
        _isFading = true;
        _time = 0;
    }

    protected override void OnEnable()
    {
        _isFading = false;
        _time = 0;
        _held = _muzzle = null;
        Held.Object.SetActive(false);
        StrongHeld.Object.SetActive(false);
        foreach (var bullet in Bullets) bullet.LocalScale = Vector3.One;
    }

    protected override void Step()
    {
        if (Spirit.IsCharge())
        {
            // Like the hand that holds it.
            if (_held == null) HandDeviceVisuals.DrawInFront(HeldParts, Devices.Source is DesktopPlayer);
            _held = Transform.Position;
        }
        if (Spirit.CurrentState != Spirit.State.Bullet || _held is not { } held) return;
        var muzzle = _muzzle ??= Transform.Position;
        var joined = Maths.Clamp01(Vector3.Distance(muzzle, Transform.Position) / JoinMetres);
        foreach (var bullet in Bullets) bullet.Position = Transform.Position + (held - muzzle) * (1 - joined);
    }

    protected override void LateStep()
    {
        _time += Clock.Delta;
        // Menus hide the devices, so the held spirit hides too.
        var isHeld = Spirit.IsCharge() && _time > ArrivalSeconds && Player.Instance.CurrentHandType == Player.HandType.HandDevice;
        Show(Held, isHeld && !Spirit.IsLevelUp);
        Show(StrongHeld, isHeld && Spirit.IsLevelUp);
        if (!_isFading) return;
        foreach (var bullet in Bullets) bullet.LocalScale = new Vector3(MathF.Max(1 - _time / 2, 0));
    }

    /// <summary>Keeps the mesh upright regardless of the hand's rotation.</summary>
    void Show(Transform form, bool isShown)
    {
        form.Object.SetActive(isShown);
        if (!isShown) return;
        _angle += (Spirit.IsLevelUp ? StrongSpinDegreesPerSecond : SpinDegreesPerSecond) * Clock.Delta;
        form.Rotation = Maths.Euler(0, _angle, 0);
        var grown = MathF.Min((_time - ArrivalSeconds) / GrowSeconds, 1);
        form.LocalScale = new Vector3(grown * (2 - grown) * (1 + 0.05f * MathF.Sin(_time * 7)));
    }
}
