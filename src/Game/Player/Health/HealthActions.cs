namespace Game;

/// <summary>Heals player and partner, fully or by some points.</summary>
public sealed class CureHealth : InstantAction
{
    public enum CureKind { Recover, Cure }

    public CureKind CurrentKind;
    public Var<int> CureValue;

    protected override void Run()
    {
        if (!GameManager.IsExists) return;
        var health = GameManager.Instance.GameHealth;
        if (CurrentKind == CureKind.Recover) health.Recover();
        else health.Cure(CureValue.Value);
    }
}

/// <summary>Whether player and partner are alive.</summary>
public sealed class IsAlive : FsmAction
{
    [Names(Named.Event)] public string? YesEvent, NoEvent;

    public override void Enter() => Send(GameManager.IsExists && GameManager.Instance.GameHealth.IsAlive() ? YesEvent : NoEvent);
}

/// <summary>Lets player and partner heal by themselves, or not.</summary>
public sealed class SetRegenerationActive : InstantAction
{
    public bool IsActive = true;

    protected override void Run()
    {
        if (GameManager.IsExists) GameManager.Instance.GameHealth.SetRegenerationActive(IsActive);
    }
}

/// <summary>Hurts the player or the partner once. Without a place the hit comes from in front of them.</summary>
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
        Vector3? position = HitPosition.IsNone ? null : HitPosition.Value;
        Quaternion? direction = HitDirection.IsNone ? null : HitDirection.Value;
        if (Target == ReferenceResolver.Type.Player && Player.IsExists)
            Player.Instance.DamagePlayer(Damage.Value, Source, position, direction, IgnoreShieldMode.Value);
        else if (Target == ReferenceResolver.Type.Partner && Partner.IsExists)
            Partner.Instance.DamagePartner(Damage.Value, Source, position, direction, IgnoreShieldMode.Value);
    }
}

/// <summary>Tells each hit of one kind on the partner or the player.</summary>
public sealed class OnDamage : FsmAction
{
    public bool CheckPartner = true, CheckPlayer = true;
    public HealthSystem.DamageSource DamageSource;
    [Names(Named.Event)] public string? OnPartnerDamaged, OnPlayerDamaged;
    public Var<int> Damage;
    public Var<float> RemainHP;

    GameHealth? _health;

    public override void Enter()
    {
        FsmActionUtils.Assert(CheckPartner || CheckPlayer, this, "チェック対象が設定されていない");
        _health = GameManager.IsExists ? GameManager.Instance.GameHealth.Alive() : null;
        FsmActionUtils.Assert(_health != null, this, "GameHealthを取得できない");
        if (_health == null || !CheckPartner && !CheckPlayer)
        {
            Finish();
            return;
        }
        if (CheckPartner) _health.OnHitPartner += HearPartner;
        if (CheckPlayer) _health.OnHitPlayer += HearPlayer;
    }

    public override void Exit()
    {
        if (_health == null) return;
        _health.OnHitPartner -= HearPartner;
        _health.OnHitPlayer -= HearPlayer;
        _health = null;
    }

    void HearPartner(int damage, GradualHitEffectData? data, HealthSystem.HitInfo hit) => Hear(damage, hit, OnPartnerDamaged);
    void HearPlayer(int damage, GradualHitEffectData? data, HealthSystem.HitInfo hit) => Hear(damage, hit, OnPlayerDamaged);

    void Hear(int damage, in HealthSystem.HitInfo hit, string? name)
    {
        if (hit.Source != DamageSource) return;
        Damage.Value = damage;
        RemainHP.Value = _health!.CurrentHitPoint;
        Send(name);
    }
}
