namespace Game;

/// <summary>Damages the player or the partner on entry, and repeatedly while they stay inside.</summary>
public sealed class DamageArea : Component
{
    [Flags]
    public enum Targets { Player = 1, Partner = 2 }

    public Targets _DamageTarget = (Targets)~0;
    public HealthSystem.DamageSource _DamageSource = HealthSystem.DamageSource.Gimmick;
    public bool _IsDamageOverTime = true;

    /// <summary>Seconds between two hits on the same target.</summary>
    public float _IntervalTime = 2;
    [Names(Named.Sound)] public string _DamageSEID = "";

    float _partnerLastDamageTime, _playerLastDamageTime;

    public int Damage { get; set; } = 1;

    protected override void OnTriggerEnter(Collider other) => Attack(other);

    protected override void OnTriggerStay(Collider other)
    {
        if (!_IsDamageOverTime) return;
        var last = IsPlayer(other) ? _playerLastDamageTime : _partnerLastDamageTime;
        if (Clock.Now - last >= _IntervalTime) Attack(other);
    }

    void Attack(Collider other)
    {
        var victim = other.Transform;
        var direction = Maths.LookRotation(victim.Forward);
        if (IsPlayer(other))
        {
            Player.Instance.DamagePlayer(Damage, _DamageSource, victim.Position, direction);
            _playerLastDamageTime = Clock.Now;
        }
        else if (IsPartner(other))
        {
            Partner.Instance.DamagePartner(Damage, _DamageSource, victim.Position, direction);
            _partnerLastDamageTime = Clock.Now;
        }
        else return;

        if (_DamageSEID != "") SoundManager.Instance.Play3D(_DamageSEID, victim.Pose);
    }

    bool IsPlayer(Collider other) => (_DamageTarget & Targets.Player) != 0 && GameUtils.IsPlayerHitGroupLayer(other.Object.Layer);
    bool IsPartner(Collider other) => (_DamageTarget & Targets.Partner) != 0 && GameUtils.IsPartnerHitGroupLayer(other.Object.Layer);
}
