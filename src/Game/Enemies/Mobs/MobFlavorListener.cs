namespace Game;

/// <summary>Turns what mobs and large bullets do into events for the state machine of what the partner says about them.</summary>
public sealed class MobFlavorListener : Component
{
    public const string AttackToPlayerEventName = "ATTACK_TO_PLAYER";
    public const string CloseToPlayerOrPartnerEventName = "CLOSE_TO_PLAYER_OR_PARTNER";
    public const string DeathEventName = "DEATH";
    public const string DisableLargeBulletFlavorEventName = "DISABLE_LARGE_BULLET_FLAVOR";
    public const string DisappearLargeBulletByLv2SpiritEventName = "DISAPPEAR_LARGE_BULLET_BY_LV2_SPIRIT";
    public const string FirstReduceLargeBulletEventName = "FIRST_REDUCE_LARGE_BULLET";
    public const string ReduceLargeBulletEventName = "REDUCE_LARGE_BULLET";
    public const string HitLargeBulletToObstacleEventName = "HIT_LARGE_BULLET_TO_OBSTACLE";
    public const string MobNeedFireSpiritEventName = "MOB_NEED_FIRE_SPIRIT";
    public const string MobNeedEarthSpiritEventName = "MOB_NEED_EARTH_SPIRIT";
    public const string MobNeedWindSpiritEventName = "MOB_NEED_WIND_SPIRIT";

    public StateMachine? _FSM;

    public bool _EnableAttackToPlayerEvent = true;

    /// <summary>The partner only warns of attackers within this many metres of her.</summary>
    public float _AttackToPlayerDetectPartnerRange = 40;
    public float _AttackToPlayerDelayTime = 0.1f, _AttackToPlayerCoolTime = 10;

    public bool _EnableCloseToPlayerOrPartnerEvent = true;
    public float _CloseToPlayerOrPartnerDelayTime = 0.1f, _CloseToPlayerOrPartnerCoolTime = 10;

    public bool _EnableDeathEvent = true;
    public bool _EnableLargeBulletEvent = true;
    public float _HitLargeBulletToObstacleCoolTime = 30;
    public bool _EnableBarrierEvent = true;

    float _attackCooldown, _closeCooldown, _obstacleCooldown;

    public void OnAttackToPlayer(Vector3 attackerMobPos)
    {
        if (!Allows(_EnableAttackToPlayerEvent) || _attackCooldown > 0) return;
        if (Vector3.Distance(attackerMobPos, Partner.Instance.Transform.Position) > _AttackToPlayerDetectPartnerRange) return;
        _attackCooldown = _AttackToPlayerCoolTime;
        SendAfter(_AttackToPlayerDelayTime, AttackToPlayerEventName);
    }

    public void OnCloseToPlayerOrPartner()
    {
        if (!Allows(_EnableCloseToPlayerOrPartnerEvent) || _closeCooldown > 0 || !PlatformUtils.IsQuest2()) return;
        _closeCooldown = _CloseToPlayerOrPartnerCoolTime;
        SendAfter(_CloseToPlayerOrPartnerDelayTime, CloseToPlayerOrPartnerEventName);
    }

    public void OnHitLargeBulletToObstacle()
    {
        if (!Allows(_EnableLargeBulletEvent) || _obstacleCooldown > 0) return;
        _obstacleCooldown = _HitLargeBulletToObstacleCoolTime;
        SendEventToFSM(HitLargeBulletToObstacleEventName);
    }

    public void OnDeath() => SendIf(_EnableDeathEvent, DeathEventName);
    public void OnDisableLargeBulletFlavor() => SendIf(_EnableLargeBulletEvent, DisableLargeBulletFlavorEventName);
    public void OnDisappearLargeBulletByLv2Spirit() => SendIf(_EnableLargeBulletEvent, DisappearLargeBulletByLv2SpiritEventName);
    public void OnFirstReduceLargeBullet() => SendIf(_EnableLargeBulletEvent, FirstReduceLargeBulletEventName);
    public void OnReduceLargeBullet() => SendIf(_EnableLargeBulletEvent, ReduceLargeBulletEventName);
    public void OnInvokeFireBarrier() => SendIf(_EnableBarrierEvent, MobNeedFireSpiritEventName);
    public void OnInvokeEarthBarrier() => SendIf(_EnableBarrierEvent, MobNeedEarthSpiritEventName);
    public void OnInvokeWindBarrier() => SendIf(_EnableBarrierEvent, MobNeedWindSpiritEventName);

    public void SendEventToFSM(string eventName)
    {
        if (_FSM.Alive() is { } stateMachine) stateMachine.Offer(eventName);
        else Log.Warning($"MobFlavorListenerが{eventName}を通知しようとしましたが、通知対象のFSMが存在しません");
    }

    protected override void Step()
    {
        if (_attackCooldown > 0) _attackCooldown -= Clock.Delta;
        if (_closeCooldown > 0) _closeCooldown -= Clock.Delta;
        if (_obstacleCooldown > 0) _obstacleCooldown -= Clock.Delta;
    }

    bool Allows(bool isSwitchedOn) => isSwitchedOn && IsActiveAndEnabled;

    void SendIf(bool isSwitchedOn, string eventName)
    {
        if (Allows(isSwitchedOn)) SendEventToFSM(eventName);
    }

    void SendAfter(float seconds, string eventName) => Timers.After(this, seconds, () => SendEventToFSM(eventName));
}
