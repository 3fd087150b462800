/*
 * Compares the distance to the partner each frame and lets Relax, Warn or Hurt set the state,
 * effect weight, sound and damage timer for it. They work through Show, Hide and SetVolume, which
 * the event routine also uses, so Step stands back while an event runs. SetEnabled resets the
 * state and timer from outside, whichever way it switches.
 */
namespace Game;

/// <summary>The bond between player and partner. Stretching it first gives a visual and audible warning, then deals damage.</summary>
public sealed partial class PlayerPartnerBond : Component
{
    public enum State { Normal, Warning, Damage }

    /// <summary>Repeated damage dealt beyond a distance.</summary>
    public sealed record GradualDamageData(float Distance = 40, float TimeInterval = 5, int Amount = 10);

    static readonly NameHash Weight = "Weight";

    /// <summary>The screen effects, indexed by <see cref="Player.LinkEffectType"/>.</summary>
    public Animator[] _Animators = [];

    /// <summary>Distance in metres at which the warning starts, and the effect's weight at the first and last damage distance.</summary>
    public float _WarningDistance = 35, _MaxWarningWeight = 0.5f, _MaxDamageWeight = 1;

    /// <summary>At least one entry, sorted by ascending distance.</summary>
    public GradualDamageData[] _DamageSettings = [new()];

    [Names(Named.Sound)] public string? _SEId;
    /// <summary>
    /// Maps distance to volume: by default 0 at 35 m, 0.5 at 37.5 m and 1 at 40 m.
    /// </summary>
    public Curve _SEVolumeCurve = Curve.Linear(35, 0, 40, 1);
    public Action? _OnNormal, _OnWarning, _OnDamage;

    Animator? _active;
    SoundManager.Handle? _sound;
    float _damageTimer;

    public State CurrentState { get; private set; }

    public void SetEnabled(bool enabled)
    {
        _damageTimer = 0;
        CurrentState = State.Normal;
        if (!enabled)
        {
            _OnNormal?.Invoke();
            foreach (var animator in _Animators) Hide(animator);
            if (!IsEventMode) SetVolume(0);
        }
        Enabled = enabled;
    }

    /// <summary>
    /// An index outside the array gives null; the effect then stays unseen, while sound and damage
    /// go on.
    /// </summary>
    public void SetLinkEffectType(Player.LinkEffectType type) => _active = _Animators.ElementAtOrDefault((int)type);

    protected override void Wake() => _active ??= _Animators.FirstOrDefault();
    protected override void OnDestroy() => SetVolume(0);

    protected override void Step()
    {
        if (IsEventMode) return;
        if (Framework.Instance.IsPause())
        {
            // State and damage timer stay as they are, so the count resumes after the pause.
            Player.Instance.EyeEffect.SetLinkEffect(0);
            return;
        }
        var distance = Vector3.Distance(Transform.Position, Partner.Instance.Transform.Position);
        if (distance < _WarningDistance) Relax();
        else if (distance < _DamageSettings[0].Distance) Warn(distance);
        else Hurt(distance);
    }

    void Relax()
    {
        if (CurrentState != State.Normal) _OnNormal?.Invoke();
        CurrentState = State.Normal;
        _damageTimer = 0;
        Hide(_active);
        SetVolume(0);
    }

    void Warn(float distance)
    {
        // Only from Normal: coming back from Damage raises no warning callback.
        if (CurrentState == State.Normal) _OnWarning?.Invoke();
        CurrentState = State.Warning;
        _damageTimer = 0;
        // With the default distances and weight, 37.5 m is halfway: the cubic ease gives 0.875 of
        // 0.5, so the weight is about 0.44.
        Show(Easing.EaseOutCubic(0, _MaxWarningWeight, Maths.InverseLerp(_WarningDistance, _DamageSettings[0].Distance, distance)));
        SetVolume(_SEVolumeCurve.At(distance));
    }

    void Hurt(float distance)
    {
        GradualDamageData? damage = null;
        // The ascending order makes the last match the farthest distance passed: with entries at
        // 40, 50 and 60, a distance of 55 picks the 50 one.
        foreach (var setting in _DamageSettings)
            if (setting.Distance < distance) damage = setting;
        if (damage == null) return;

        if (CurrentState != State.Damage) _OnDamage?.Invoke();
        CurrentState = State.Damage;
        float first = _DamageSettings[0].Distance, last = _DamageSettings[^1].Distance;
        // With a single entry this is always true here, so the interpolation below never gets an
        // empty range.
        var isWorst = distance >= last;
        Show(isWorst ? _MaxDamageWeight : Maths.Lerp(_MaxWarningWeight, _MaxDamageWeight, Maths.InverseLerp(first, last, distance)));
        SetVolume(isWorst ? 1 : _SEVolumeCurve.At(distance));

        // The count runs on when another entry takes over; only a retreat below the first distance
        // or SetEnabled clears it early. The first damage comes after a full interval, not on
        // entry.
        _damageTimer += Clock.Delta;
        if (_damageTimer < damage.TimeInterval) return;
        _damageTimer = 0;
        Player.Instance.DamagePlayer(damage.Amount, HealthSystem.DamageSource.Bond);
    }

    void Show(float weight)
    {
        _active?.Object.SetActive(true);
        _active?.SetFloat(Weight, weight);
    }

    static void Hide(Animator? animator)
    {
        animator?.SetFloat(Weight, 0);
        animator?.Object.SetActive(false);
    }

    /// <summary>
    /// Zero or less stops the loop and drops the handle, so the next positive volume starts a new
    /// loop; while one is running, only its volume is adjusted.
    /// </summary>
    void SetVolume(float volume)
    {
        if (string.IsNullOrEmpty(_SEId) || !SoundManager.IsExists) return;
        var sounds = SoundManager.Instance;
        if (volume <= 0)
        {
            if (_sound != null) sounds.Stop(_sound);
            _sound = null;
        }
        else if (_sound == null) _sound = sounds.Play2D(_SEId, Maths.Clamp01(volume), isLoop: true);
        else sounds.SetVolume(_sound, Maths.Clamp01(volume));
    }
}
