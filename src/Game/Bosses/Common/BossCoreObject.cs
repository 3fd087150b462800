using static Game.Spirit;

namespace Game;

/// <summary>An elemental weak point. It hands every spirit hit to its boss, which decides what the hit does.</summary>
public sealed class BossCoreObject : Component
{
    const float ShortBreakSeconds = 1;

    /// <summary>The length of the warning sound that leads up to a break.</summary>
    const float BreakWarningSeconds = 2.6f;

    static readonly string[] ElementTriggers = ["SetToFire", "SetToEarth", "SetToWind"];

    /// <summary>With -1 the core has no hit points of its own and never breaks by damage; with 0 it accepts no spirit.</summary>
    public int _CoreHp = -1;
    public Action? _CoreBreakEvent;
    public SpiritType _WeakSpiritType;
    public bool _CanDamageLv1Spirit;
    public SpiritCollisionController _SpiritCollisionCtr = null!;
    public Animator? _CoreAnimator;
    public BossBase _BossBase = null!;
    public Collider _Collider = null!;
    public WeaknessPointable _WeaknessPointable = null!;

    /// <summary>Shown at the boss's death, and when a core other than the last runs out of hit points.</summary>
    public SceneObject _BreakEffect = null!, _ShortBreakEffect = null!;
    public BossRemoveEffectController _RemoveEffectController = null!;

    public SpiritType WeakSpiritType => _WeakSpiritType;
    public bool CanDamageLv1Spirit => _CanDamageLv1Spirit;

    /// <summary>Whether the core is open.</summary>
    public bool IsActiveCore { get; private set; }
    public int CurrentHp { get; private set; }

    /// <summary>True from the start of a break effect.</summary>
    public bool IsBroken { get; private set; }

    /// <summary>Opens or closes the core. A spent core can look open, but no longer reacts to the pointer.</summary>
    public void SetActiveCore(bool active)
    {
        _CoreAnimator?.SetBool("Active", active);
        _WeaknessPointable.IsEnabled = active && !IsBroken && _SpiritCollisionCtr.Enabled;
        IsActiveCore = active;
        _BossBase.OnChangeCoreState(this, active);
    }

    public void ChangeWeakSpiritType(SpiritType spiritType)
    {
        _WeakSpiritType = spiritType;
        if (IsElement(spiritType)) _CoreAnimator?.SetTrigger(ElementTriggers[(int)spiritType]);
        UpdateWeakness();
    }

    public void ChangeDamageableLevel(bool canDamageLv1Spirit)
    {
        _CanDamageLv1Spirit = canDamageLv1Spirit;
        UpdateWeakness();
    }

    /// <summary>Whether a spirit of this element and level counts, regardless of whether the core is open.</summary>
    public bool CanDamage(SpiritType spiritType, bool isLevelUp) =>
        spiritType == _WeakSpiritType && (_CanDamageLv1Spirit || isLevelUp) && _CoreHp != 0;

    public bool CanTakeDamage() => IsActiveCore && CurrentHp > 0;

    /// <summary>Takes one of the core's own hit points. The last core is left for the death cut-scene to break.</summary>
    public void Damage(bool isLastCore)
    {
        if (!CanTakeDamage()) return;
        SetHp(CurrentHp - 1);
        if (CurrentHp > 0)
        {
            BossSound.Play("SE_BOSS_CORE_DAMAGE", Transform);
            return;
        }
        _SpiritCollisionCtr.Enabled = false;
        _WeaknessPointable.IsEnabled = false;
        if (!isLastCore) ShowShortBreakEffect(ShortBreakSeconds);
        _CoreBreakEvent?.Invoke();
    }

    public void ShowBreakEffect(float breakCoreTime) => Break(_BreakEffect, breakCoreTime);
    public void ShowShortBreakEffect(float breakCoreTime) => Break(_ShortBreakEffect, breakCoreTime);

    public void ShowRemoveEffect(ObjectCoverEffectController.TimeSetting? timeSetting = null) =>
        _RemoveEffectController.ShowRemoveEffect(null, timeSetting);

    protected override void Wake()
    {
        _SpiritCollisionCtr.OnInvokeSpirit += OnHitSpirit;
        SetHp(_CoreHp);
        ChangeWeakSpiritType(_WeakSpiritType);
        _BreakEffect.SetActive(false);
        _ShortBreakEffect.SetActive(false);
        SetActiveCore(false);
    }

    protected override void OnDestroy() => _SpiritCollisionCtr.OnInvokeSpirit -= OnHitSpirit;

    void OnHitSpirit(SpiritReleaseController.SpiritEvent evt)
    {
        if (!_BossBase.IsDead) _BossBase.OnHitSpirit(this, evt);
    }

    void SetHp(int hp)
    {
        CurrentHp = hp;
        _CoreAnimator?.SetFloat("CoreHP", _CoreHp <= 0 ? 1 : Maths.Clamp01((float)hp / _CoreHp));
    }

    void UpdateWeakness()
    {
        var element = IsElement(_WeakSpiritType) ? (SpiritTypeFlags)(1 << (int)_WeakSpiritType) : 0;
        _WeaknessPointable.SetWeakness(_CanDamageLv1Spirit ? element : 0, element);
    }

    static bool IsElement(SpiritType type) => (uint)type < ElementTriggers.Length;

    void Break(SceneObject effect, float seconds)
    {
        if (IsBroken) return;
        IsBroken = true;
        effect.SetActive(true);
        _WeaknessPointable.IsEnabled = false;
        Timers.After(this, seconds, Shatter);
        if (seconds >= BreakWarningSeconds)
            Timers.After(this, seconds - BreakWarningSeconds, () => BossSound.Play("SE_BOSS_CORE_BEFORE_BREAK", Transform));
    }

    void Shatter()
    {
        BossSound.Play("SE_BOSS_CORE_BREAK", Transform);
        _CoreAnimator?.SetTrigger("Broken");
        _Collider.Enabled = false;
    }
}
