/*
 * Lets state machines heal, damage and watch the health that player and partner share. CureHealth,
 * SetRegenerationActive and DamageAction do their work once in Run. IsAlive sends its answer on
 * entry, while OnDamage subscribes to the hit events in Enter and stays subscribed until Exit.
 * DamageAction goes through Player or Partner; the others use the GameHealth of the GameManager
 * directly.
 */
namespace Game;

/// <summary>Heals player and partner, fully or by some points.</summary>
public sealed class CureHealth : InstantAction
{
    public enum CureKind { Recover, Cure }

    public CureKind CurrentKind;
    /// <summary>
    /// Read only for Cure; Recover fills the health completely and ignores it.
    /// </summary>
    public Var<int> CureValue;

    protected override void Run()
    {
        var health = GameManager.Instance.GameHealth;
        if (CurrentKind == CureKind.Recover) health.Recover();
        else health.Cure(CureValue.Value);
    }
}

/// <summary>Tests whether player and partner are alive.</summary>
public sealed class IsAlive : FsmAction
{
    [Names(Named.Event)] public string? YesEvent, NoEvent;

    public override bool NeverFinishes => true;

    /// <summary>
    /// Tests once, on entry. A death or revival later in the same state sends nothing.
    /// </summary>
    public override void Enter() => Send(GameManager.Instance.GameHealth.IsAlive() ? YesEvent : NoEvent);
}

/// <summary>Enables or disables health regeneration.</summary>
public sealed class SetRegenerationActive : InstantAction
{
    public bool IsActive = true;

    protected override void Run() => GameManager.Instance.GameHealth.SetRegenerationActive(IsActive);
}

/// <summary>Damages the player or the partner once. By default the hit comes from the front.</summary>
public sealed class DamageAction : InstantAction
{
    public ReferenceResolver.Type Target;
    public Var<int> Damage = 1;
    public HealthSystem.DamageSource Source = HealthSystem.DamageSource.Gimmick;
    public Var<Vector3> HitPosition;
    public Var<Quaternion> HitDirection;
    public Var<bool> IgnoreShieldMode;

    protected override void Run()
    {
        // An unset variable is passed on as null, which keeps a missing position distinct from a
        // hit at the origin. The direction works the same way.
        Vector3? position = HitPosition.IsNone ? null : HitPosition.Value;
        Quaternion? direction = HitDirection.IsNone ? null : HitDirection.Value;
        // Any other target type does no damage.
        if (Target == ReferenceResolver.Type.Player)
            Player.Instance.DamagePlayer(Damage.Value, Source, position, direction, IgnoreShieldMode.Value);
        else if (Target == ReferenceResolver.Type.Partner)
            Partner.Instance.DamagePartner(Damage.Value, Source, position, direction, IgnoreShieldMode.Value);
    }
}

/// <summary>Sends an event for each hit on the partner or the player from one damage source.</summary>
public sealed class OnDamage : FsmAction
{
    public bool CheckPartner = true, CheckPlayer = true;
    public HealthSystem.DamageSource DamageSource;
    [Names(Named.Event)] public string? OnPartnerDamaged, OnPlayerDamaged;
    public Var<int> Damage;
    public Var<float> RemainHP;

    GameHealth? _health;

    public override bool NeverFinishes => true;

    public override void Enter()
    {
        FsmActionUtils.Assert(CheckPartner || CheckPlayer, this, "チェック対象が設定されていない");
        _health = GameManager.Instance.GameHealth.Alive();
        FsmActionUtils.Assert(_health != null, this, "GameHealthを取得できない");
        // Without a health object or a victim to watch, no event could ever arrive, so the action
        // finishes instead of waiting.
        if (_health == null || !CheckPartner && !CheckPlayer)
        {
            Finish();
            return;
        }
        if (CheckPartner) _health.OnHitPartner += HandlePartnerHit;
        if (CheckPlayer) _health.OnHitPlayer += HandlePlayerHit;
    }

    public override void Exit()
    {
        // Null when Enter found no health, or when Exit has already run.
        if (_health == null) return;
        // Both handlers are removed whatever the check flags say, since removing one that was
        // never added has no effect.
        _health.OnHitPartner -= HandlePartnerHit;
        _health.OnHitPlayer -= HandlePlayerHit;
        _health = null;
    }

    void HandlePartnerHit(int damage, GradualHitEffectData? data, HealthSystem.HitInfo hit) => HandleHit(damage, hit, OnPartnerDamaged);
    void HandlePlayerHit(int damage, GradualHitEffectData? data, HealthSystem.HitInfo hit) => HandleHit(damage, hit, OnPlayerDamaged);

    void HandleHit(int damage, in HealthSystem.HitInfo hit, string? name)
    {
        // Hits from other sources leave the variables untouched.
        if (hit.Source != DamageSource) return;
        // The variables are filled before the event is sent, so whatever reacts to it can read
        // this hit's values.
        Damage.Value = damage;
        // Already reduced by this hit, because HealthSystem subtracts the damage before it raises
        // OnHit.
        RemainHP.Value = _health!.CurrentHitPoint;
        Send(name);
    }
}
