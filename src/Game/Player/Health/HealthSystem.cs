/*
 * Keeps the hit points as a fraction but reports them in whole points. Damage lowers them and
 * starts two countdowns, one for brief invincibility and one that holds back regeneration. Step
 * runs the countdowns and regenerates when the lock is over. NotifyHPChanged and NotifyHit choose
 * the matching effect, apply it and then raise their event. For one hit the order is OnHPChanged,
 * OnHit, OnDeath.
 */
namespace Game;

/// <summary>Hit points with damage, regeneration and invincibility.</summary>
public sealed partial class HealthSystem : Component
{
    public enum DamageSource { Bond, Boss, Mob, Gimmick }

    /// <summary>
    /// Each flag is 1 shifted left by the DamageSource value, so both enums must keep the same
    /// order: Mob is 2 there and 4 here.
    /// </summary>
    [Flags]
    public enum DamageSourceFlags { Bond = 1, Boss = 2, Mob = 4, Gimmick = 8 }

    /// <summary>Describes a hit. The message identifies the victim.</summary>
    public readonly record struct HitInfo(Vector3 Position, Quaternion Rotation, DamageSource Source, string? Message);

    public delegate void HPEvent(int hp, float hpRate, GradualHPEffectData? data);
    public delegate void HitEvent(int damage, GradualHitEffectData? data, HitInfo hitInfo);

    public int _MaxHitPoint = 100, _HealthyHPThreshold = 50, _HeavyWoundHPThreshold = 25;

    /// <summary>Seconds of invincibility after a hit.</summary>
    public float _InvincibleTime = 0.5f;

    /// <summary>Regenerates health, in points per second, once no hit has landed for the lock time in seconds.</summary>
    public bool _HasRegeneration;
    public float _RegenerationPerSec = 1, _RegenerationLockTime = 10;

    /// <summary>The damage sources that the Shield difficulty weakens.</summary>
    public DamageSourceFlags _ShieldModeApplySources = DamageSourceFlags.Boss | DamageSourceFlags.Mob;
    public float _ShieldModeDamageModifier = 0.3333334f;

    public HPEffectMapping _RemainHPEffects = [];
    public HitEffectMapping _HitEffects = [];
    public bool _IsAutoApplyAnimParamForHP = true, _IsAutoApplyAnimParamForHit = true;

    Animator? _animator;
    VoicePlayListPlayer? _voicePlayListPlayer;
    /// <summary>
    /// Countdowns in seconds, apart from _boostedRegenPerSec, which is a rate. They can end
    /// slightly below zero, so the code tests for greater than zero.
    /// </summary>
    float _invincibleRest, _regenerationLockRest, _boostedRegenPerSec, _boostedRegenTime;

    /// <summary>Raised when the health, in whole points, changes.</summary>
    public event HPEvent? OnHPChanged;
    public event HitEvent? OnHit;
    public event Action? OnDeath;

    public int MaxHitPoint => _MaxHitPoint;
    /// <summary>
    /// Setting it directly raises no event and applies no limits.
    /// </summary>
    public float CurrentHitPoint { get; set; }
    public float CurrentHPRate => _MaxHitPoint <= 0 ? 0 : Maths.Clamp01(CurrentHitPoint / _MaxHitPoint);

    /// <summary>True on the easier Shield difficulty.</summary>
    public bool IsShieldMode { get; set; }

    /// <summary>While set, neither damage nor <see cref="Kill"/> has any effect.</summary>
    public bool InvincibleModeEnabled { get; private set; }

    public bool IsFullHealth => CurrentHitPoint >= _MaxHitPoint;
    /// <summary>
    /// The first test keeps a full gauge healthy even if the maximum is below the threshold, such
    /// as 40 against 50.
    /// </summary>
    public bool IsHealthy => IsFullHealth || CurrentHitPoint >= _HealthyHPThreshold;
    public bool IsHeavyWound => CurrentHitPoint < _HeavyWoundHPThreshold;

    /// <summary>
    /// Tests the exact value: 0.4 points count as alive, although OnHPChanged reports 0.
    /// </summary>
    public bool IsAlive() => CurrentHitPoint > 0;
    /// <summary>
    /// The dead count as invincible, so further damage is refused and does not raise OnDeath again.
    /// </summary>
    public bool IsInvincible() => InvincibleModeEnabled || _invincibleRest > 0 || !IsAlive();
    /// <summary>
    /// Boss has the value 1 and gives bit 2, which the default mask of 2 and 4 contains. Gimmick
    /// has the value 3 and gives bit 8, which it does not.
    /// </summary>
    public bool IsApplyShieldModeDamage(DamageSource source) => ((int)_ShieldModeApplySources & 1 << (int)source) != 0;

    public void SetInvincibleMode(bool enabled) => InvincibleModeEnabled = enabled;
    public void SetRegenerationActive(bool active) => _HasRegeneration = active;
    public void SetAnimator(Animator? animator) => _animator = animator;
    public void SetVoicePlayListPlayer(VoicePlayListPlayer? player) => _voicePlayListPlayer = player;

    /// <summary>Overrides the regeneration rate for a while. The regeneration lock after a hit still applies.</summary>
    public void SetBoostedRegen(float boostTime, float hpPerSec)
    {
        _boostedRegenTime = boostTime;
        _boostedRegenPerSec = boostTime > 0 ? hpPerSec : 0;
    }

    /// <summary>Returns whether the hit landed.</summary>
    public bool Damage(float damage, DamageSource source, Vector3 hitPos, Quaternion hitDir, bool ignoreShieldMode, string? message)
    {
        if (IsInvincible()) return false;

        // With the default modifier, a Boss hit of 30 takes about 10 points.
        if (!ignoreShieldMode && IsShieldMode && IsApplyShieldModeDamage(source)) damage *= _ShieldModeDamageModifier;
        // Compared in whole points: going from 80.9 to 80.2 raises OnHit but not OnHPChanged.
        var before = (int)CurrentHitPoint;
        CurrentHitPoint = MathF.Max(CurrentHitPoint - damage, 0);
        // Set before the notifications, so that a handler that deals damage in turn is refused
        // while this time runs.
        _invincibleRest = _InvincibleTime;
        if ((int)CurrentHitPoint != before) NotifyHPChanged();
        NotifyHit(damage, new HitInfo(hitPos, hitDir, source, message));

        // Life is tested after the handlers have run, so one that heals during OnHit can still
        // prevent OnDeath.
        _regenerationLockRest = IsAlive() ? _RegenerationLockTime : 0;
        if (!IsAlive()) OnDeath?.Invoke();
        return true;
    }

    /// <summary>Also revives.</summary>
    public void Cure(float hp)
    {
        // Leaves the countdowns alone, unlike Recover, so a regeneration lock continues after the
        // cure.
        CurrentHitPoint = MathF.Min(CurrentHitPoint + hp, _MaxHitPoint);
        NotifyHPChanged();
    }

    public void Recover()
    {
        // Ends both countdowns, so the next hit can land at once and regeneration is not held
        // back.
        _invincibleRest = _regenerationLockRest = 0;
        CurrentHitPoint = _MaxHitPoint;
        NotifyHPChanged();
    }

    public void Kill()
    {
        // Only the invincible mode protects here; the short invincibility after a hit does not.
        if (InvincibleModeEnabled || !IsAlive()) return;
        CurrentHitPoint = 0;
        OnDeath?.Invoke();
    }

    protected override void Wake()
    {
        // The effects are hidden first, because Recover then shows the one that belongs to full
        // health.
        _HitEffects.HideAll();
        _RemainHPEffects.HideAll();
        Recover();
    }

    protected override void Step()
    {
        // Time stands still for the dead: no countdown runs and nothing regenerates until the
        // health is raised again.
        if (!IsAlive()) return;
        if (_invincibleRest > 0) _invincibleRest -= Clock.Delta;
        // Runs during the regeneration lock too, so a boost of 5 seconds is used up within a lock
        // of 10.
        if (_boostedRegenTime > 0) _boostedRegenTime -= Clock.Delta;
        if (_regenerationLockRest > 0) _regenerationLockRest -= Clock.Delta;
        else if (_HasRegeneration && !IsFullHealth) Regenerate();
    }

    void Regenerate()
    {
        var before = (int)CurrentHitPoint;
        // The boost replaces the normal rate and is not added to it.
        var perSecond = _boostedRegenTime > 0 ? _boostedRegenPerSec : _RegenerationPerSec;
        CurrentHitPoint = MathF.Min(CurrentHitPoint + perSecond * Clock.Delta, _MaxHitPoint);
        // At 1 point per second and 0.02 seconds per frame, listeners are told about once in 50
        // frames.
        if ((int)CurrentHitPoint != before) NotifyHPChanged();
    }

    void NotifyHPChanged()
    {
        var hp = (int)CurrentHitPoint;
        var effect = _RemainHPEffects.ShowHPEffect(hp);
        // Without an animator the parameter is skipped, but the effect object chosen above still
        // shows.
        effect?.ApplyTo(_IsAutoApplyAnimParamForHP ? _animator : null);
        OnHPChanged?.Invoke(hp, CurrentHPRate, effect);
    }

    void NotifyHit(float damage, in HitInfo hit)
    {
        var effect = _HitEffects.ShowHitEffect(damage);
        // Passes the health left after the hit, which selects the voice line.
        effect?.ApplyTo(hit.Position, hit.Rotation, _IsAutoApplyAnimParamForHit ? _animator : null, _voicePlayListPlayer, CurrentHitPoint);
        // Listeners get the damage cut to whole points, so 0.9 arrives as 0, while the effect was
        // chosen by the exact value.
        OnHit?.Invoke((int)damage, effect, hit);
    }
}
