/*
 * Presents one HealthSystem as the common pool of player and partner, so damage to either drains
 * the same hit points. Queries and healing are passed straight on. DamagePlayer and DamagePartner
 * tag the hit with a message, which comes back in the HitInfo, and Relay uses it to raise the
 * event of the right victim. Relay is attached in Start, so hits before that reach neither event.
 */
namespace Game;

/// <summary>The health shared by player and partner. Hits are reported separately for each of them.</summary>
public sealed class GameHealth : Component
{
    /// <summary>
    /// Relay compares the returned message with these, so a new victim needs its own tag, event and
    /// branch there.
    /// </summary>
    public const string MessageHitPlayer = "Player", MessageHitPartner = "Partner";

    public HealthSystem _HealthSystem = null!;

    /// <summary>
    /// Subscribers are stored in the health system itself, so this event needs no relay and works
    /// before Start.
    /// </summary>
    public event HealthSystem.HPEvent? OnHPChanged
    {
        add => _HealthSystem.OnHPChanged += value;
        remove => _HealthSystem.OnHPChanged -= value;
    }

    public event HealthSystem.HitEvent? OnHitPlayer, OnHitPartner;
    public event Action? OnDeath { add => _HealthSystem.OnDeath += value; remove => _HealthSystem.OnDeath -= value; }

    public float MaxHitPoint => _HealthSystem.MaxHitPoint;
    public float CurrentHitPoint => _HealthSystem.CurrentHitPoint;
    public bool IsFullHealth => _HealthSystem.IsFullHealth;
    public bool IsHealthy => _HealthSystem.IsHealthy;
    public bool IsHeavyWound => _HealthSystem.IsHeavyWound;
    public bool InvincibleModeEnabled => _HealthSystem.InvincibleModeEnabled;
    public bool IsShieldMode { get => _HealthSystem.IsShieldMode; set => _HealthSystem.IsShieldMode = value; }

    public bool IsAlive() => _HealthSystem.IsAlive();
    public void Cure(float hp) => _HealthSystem.Cure(hp);
    public void Recover() => _HealthSystem.Recover();
    public void Kill() => _HealthSystem.Kill();
    public void SetInvincibleMode(bool enabled) => _HealthSystem.SetInvincibleMode(enabled);
    public void SetRegenerationActive(bool active) => _HealthSystem.SetRegenerationActive(active);
    public void SetBoostedRegen(float boostTime, float hpPerSec) => _HealthSystem.SetBoostedRegen(boostTime, hpPerSec);

    /// <summary>
    /// Whether the hit landed is not returned. A refused hit, such as one during invincibility,
    /// raises no hit event.
    /// </summary>
    public void DamagePlayer(
        int damageAmount, HealthSystem.DamageSource source, Vector3 hitPos, Quaternion hitDir, bool ignoreShieldMode) =>
        _HealthSystem.Damage(damageAmount, source, hitPos, hitDir, ignoreShieldMode, MessageHitPlayer);

    public void DamagePartner(
        int damageAmount, HealthSystem.DamageSource source, Vector3 hitPos, Quaternion hitDir, bool ignoreShieldMode) =>
        _HealthSystem.Damage(damageAmount, source, hitPos, hitDir, ignoreShieldMode, MessageHitPartner);

    protected override void Start() => _HealthSystem.OnHit += Relay;

    void Relay(int damage, GradualHitEffectData? data, HealthSystem.HitInfo hit)
    {
        // A hit with another message, or none, raises neither event here.
        if (hit.Message == MessageHitPlayer) OnHitPlayer?.Invoke(damage, data, hit);
        else if (hit.Message == MessageHitPartner) OnHitPartner?.Invoke(damage, data, hit);
    }
}
