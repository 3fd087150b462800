namespace Game;

/// <summary>Turns what happens in a boss fight into events for the hint state machine, and keeps them from repeating.</summary>
public class BossFlavorListener : Component
{
    [Flags]
    public enum ResetTarget { WrongCoreSpiritType = 1 }

    public const string AttackToExceptActiveCoreEventName = "ATTACK_TO_EXCEPT_ACTIVE_CORE";
    public const string AttackToInactiveCoreEventName = "ATTACK_TO_INACTIVE_CORE";
    public const string ActiveCoreEventName = "ACTIVE_CORE";
    public const string WrongCoreSpiritTypeEventName = "WRONG_CORE_SPIRIT_TYPE";
    public const string NotEnoughFireSpiritLevelEventName = "NOT_ENOUGH_FIRE_SPIRIT_LEVEL";
    public const string NotEnoughWindSpiritLevelEventName = "NOT_ENOUGH_WIND_SPIRIT_LEVEL";
    public const string NotEnoughEarthSpiritLevelEventName = "NOT_ENOUGH_EARTH_SPIRIT_LEVEL";
    public const string CoreDamageEventName = "CORE_DAMAGE";
    public const string ExceptLastCoreDamageEventName = "EXCEPT_LAST_CORE_DAMAGE";
    public const string ShootTargetBeamEventName = "SHOOT_TARGET_BEAM";
    public const string ShootBulletEventName = "SHOOT_BULLET";
    public const string ApproachBulletEventName = "APPROACH_BULLET";
    public const string AfterShootBulletEventName = "AFTER_SHOOT_BULLET";
    public const string ComboAttackEventName = "COMBO_ATTACK";
    public const string FireAttackEventName = "FIRE_ATTACK";
    public const string StartBattleEventName = "START_BATTLE";

    /// <summary>Indexed by <see cref="Spirit.SpiritType"/>.</summary>
    static readonly string[] LowLevelEvents =
        [NotEnoughFireSpiritLevelEventName, NotEnoughEarthSpiritLevelEventName, NotEnoughWindSpiritLevelEventName];

    public StateMachine? _FSM;

    /// <summary>How many useless hits of each kind earn a hint.</summary>
    public int _AttackExceptCoreCount = 3, _AttackInactiveCoreCount = 3, _NotEnoughSpiritLevelCount = 1;
    public bool _ActiveCoreEventOnlyOnce = true;

    /// <summary>Delays in seconds.</summary>
    public float _NoticeTargetBeamDelayTime = 1;
    public int _NoticeAfterShootBulletTime = 2, _NoticeAfterComboAttackTime = 2;

    /// <summary>In metres from the player's face.</summary>
    public float _BulletApproachDistance = 5;

    protected HintMemory Memory { get; } = new();

    public void SendEventToFSM(string eventName)
    {
        if (_FSM != null) _FSM.Offer(eventName);
        else Log.Warning($"BossFlavorListenerが{eventName}を通知しようとしましたが、通知対象のFSMが存在しません");
    }

    public void OnStartBattle() => SendOnce(StartBattleEventName);

    /// <summary>The body was hit while a core was open.</summary>
    public void OnAttackToExceptActiveCore()
    {
        if (Memory.IsEvery(_AttackExceptCoreCount, AttackToExceptActiveCoreEventName)) SendOnce(AttackToExceptActiveCoreEventName);
    }

    public void OnAttackToInactiveCore() => SendEvery(_AttackInactiveCoreCount, AttackToInactiveCoreEventName);

    public void OnActiveCore(BossCoreObject core)
    {
        if (_ActiveCoreEventOnlyOnce) SendOnce(ActiveCoreEventName, core.Object.Id);
        else SendEventToFSM(ActiveCoreEventName);
    }

    public void OnHitWrongTypeSpirit(BossCoreObject core) => SendOnce(WrongCoreSpiritTypeEventName, core.Object.Id);

    public void OnHitLowLevelSpirit(Spirit.SpiritType coreSpiritType)
    {
        if ((uint)coreSpiritType < LowLevelEvents.Length) SendEvery(_NotEnoughSpiritLevelCount, LowLevelEvents[(int)coreSpiritType]);
    }

    public void OnDamageCore(bool isLastCore)
    {
        SendEventToFSM(CoreDamageEventName);
        if (!isLastCore) SendEventToFSM(ExceptLastCoreDamageEventName);
    }

    public void OnShootTargetBeam(int attackKind) => SendOnceAfter(_NoticeTargetBeamDelayTime, ShootTargetBeamEventName, attackKind);

    /// <summary>A spirit bullet is one that a spirit can shoot down.</summary>
    public void OnShootBullet(bool isHomingBullet, bool isSpiritBullet, int attackKind)
    {
        if (isHomingBullet) SendOnce(ShootBulletEventName, attackKind);
        if (isSpiritBullet) SendOnceAfter(_NoticeAfterShootBulletTime, AfterShootBulletEventName);
    }

    public void OnMoveHomingBullet(Vector3 bulletPos, int attackKind)
    {
        if (Player.Instance.FaceTransform is not { } face) return;
        if (Vector3.DistanceSquared(bulletPos, face.Position) <= _BulletApproachDistance * _BulletApproachDistance)
            SendOnce(ApproachBulletEventName, attackKind);
    }

    public void OnInvokeComboAttack(int attackKind) => SendOnceAfter(_NoticeAfterComboAttackTime, ComboAttackEventName, attackKind);
    public void OnInvokeFireAttack(int attackKind) => SendOnce(FireAttackEventName, attackKind);

    public void Reset(ResetTarget resetTargets)
    {
        if (resetTargets.HasFlag(ResetTarget.WrongCoreSpiritType)) Memory.Forget(WrongCoreSpiritTypeEventName);
    }

    /// <summary>Sends the event once for each key, such as an attack kind or a core's object ID.</summary>
    protected void SendOnce(string eventName, int key = 0)
    {
        if (Memory.IsFirst(eventName, key)) SendEventToFSM(eventName);
    }

    protected void SendOnceAfter(float seconds, string eventName, int key = 0)
    {
        if (Memory.IsFirst(eventName, key)) SendAfter(seconds, eventName);
    }

    /// <summary>Dispose of the result to cancel the event.</summary>
    protected Routine? SendAfter(float seconds, string eventName) => Timers.After(this, seconds, () => SendEventToFSM(eventName));

    protected void SendEvery(int count, string eventName)
    {
        if (Memory.IsEvery(count, eventName)) SendEventToFSM(eventName);
    }
}

/// <summary>Remembers which hints were given, and counts the occasions for those that need several.</summary>
public sealed class HintMemory
{
    readonly HashSet<(string Hint, int Key)> _given = [];
    readonly Dictionary<string, int> _counts = [];

    /// <summary>True only for the first call with this hint and key.</summary>
    public bool IsFirst(string hint, int key = 0) => _given.Add((hint, key));

    /// <summary>True for every <paramref name="count"/>-th call with this hint.</summary>
    public bool IsEvery(int count, string hint)
    {
        var seen = _counts.GetValueOrDefault(hint) + 1;
        _counts[hint] = seen >= count ? 0 : seen;
        return seen >= count;
    }

    public void Forget(string hint)
    {
        _given.RemoveWhere(entry => entry.Hint == hint);
        _counts.Remove(hint);
    }
}
