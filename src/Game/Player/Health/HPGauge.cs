namespace Game;

/// <summary>
/// Shows the shared health on a hand device; it drains quickly and refills slowly. While both hands are healing, it floats between player
/// and partner.
/// </summary>
public sealed partial class HPGauge : Component
{
    public Renderer _HPGaugeRenderer = null!;

    /// <summary>Drain and refill speeds as fractions of the gauge per second, and the refill delay in seconds.</summary>
    public float _HPGaugeDamageSpeed = 0.72f, _HPGaugeRecoverySpeed = 0.12f, _HPGaugeRecoveryDelay = 1;

    GameHealth? _health;
    Routine? _display;
    float _shown, _target = 1;

    protected override void Start()
    {
        _shown = _HPGaugeRenderer.Values.Float("_HPRate");
        EndEffect();
        _health = GameManager.Instance.GameHealth;
        _health.OnHPChanged += OnHPChanged;
    }

    protected override void OnDestroy()
    {
        if (_health != null) _health.OnHPChanged -= OnHPChanged;
    }

    void OnHPChanged(int hp, float hpRate, GradualHPEffectData? data)
    {
        var isFalling = _shown > _target;
        var isSameDirection = _display is { IsDone: false } && (isFalling ? hpRate < _shown : hpRate > _shown);
        _target = hpRate;
        if (isSameDirection) return;

        _display?.Stop();
        var isRevival = _shown < 0.0001f && _target > 0.9999f;
        if (isRevival) Show(_target);
        else _display = Timers.Run(this, _target < _shown ? Fall() : Rise());
    }

    IEnumerator<Wait> Fall()
    {
        while (_shown != _target)
        {
            yield return Wait.Frame;
            Show(Maths.MoveTowards(_shown, _target, _HPGaugeDamageSpeed * Clock.Delta));
        }
    }

    IEnumerator<Wait> Rise()
    {
        yield return Wait.Seconds(_HPGaugeRecoveryDelay);
        while (_shown != _target)
        {
            Show(Maths.MoveTowards(_shown, _target, _HPGaugeRecoverySpeed * Clock.Delta));
            yield return Wait.Frame;
        }
    }

    void Show(float rate)
    {
        _shown = rate;
        _HPGaugeRenderer.Values.Set("_HPRate", rate);
    }
}
