namespace Content;

/// <summary>Shows a spirit in the hand, where it grows when it has arrived, how hard it strikes, and how it shrinks at the end of its range.</summary>
[Runs(Late = 10)]
sealed class SpiritLook : Component
{
    /// <summary>Seconds from the trigger until its light is in the hand, and until it has grown there.</summary>
    public const float Arrival = 0.42f;
    const float Growth = 0.18f;

    /// <summary>Degrees a second, by level.</summary>
    const float Turn = 60, StrongTurn = 200;

    /// <summary>How much larger everything is where a strong one strikes.</summary>
    const float StrongHit = 1.8f;

    public Spirit Spirit = null!;
    public Transform Held = null!, StrongHeld = null!;
    public Transform[] Bullets = [];
    public ParticleSystem[] HitEffects = [];

    float _time, _angle;
    bool _isFading;

    public void Strike()
    {
        foreach (var effect in HitEffects) effect.SizeFactor = Spirit.IsLevelUp ? StrongHit : 1;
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
        Held.Object.SetActive(false);
        StrongHeld.Object.SetActive(false);
        foreach (var bullet in Bullets) bullet.LocalScale = Vector3.One;
    }

    protected override void LateStep()
    {
        _time += Clock.Delta;
        // A menu hides the devices and what they hold.
        var isHeld = Spirit.IsCharge() && _time > Arrival && Player.Instance.CurrentHandType == Player.HandType.HandDevice;
        Show(Held, isHeld && !Spirit.IsLevelUp);
        Show(StrongHeld, isHeld && Spirit.IsLevelUp);
        if (!_isFading) return;
        foreach (var bullet in Bullets) bullet.LocalScale = new Vector3(MathF.Max(1 - _time / 2, 0));
    }

    /// <summary>Upright however the hand is turned.</summary>
    void Show(Transform form, bool isShown)
    {
        form.Object.SetActive(isShown);
        if (!isShown) return;
        _angle += (Spirit.IsLevelUp ? StrongTurn : Turn) * Clock.Delta;
        form.Rotation = Maths.Euler(0, _angle, 0);
        var grown = MathF.Min((_time - Arrival) / Growth, 1);
        form.LocalScale = new Vector3(grown * (2 - grown) * (1 + 0.05f * MathF.Sin(_time * 7)));
    }
}
