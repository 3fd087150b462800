namespace Game;

/// <summary>The Rival's own events for the hint state machine.</summary>
public sealed class BossRivalFlavorListener : BossFlavorListener
{
    public const string StunEventName = "STUN";
    public const string Phase1StunEventName = "PHASE1_STUN";
    public const string HitAttackEventName = "HIT_ATTACK";
    public const string MissAttackEventName = "MISS_ATTACK";
    public const string StartThunderEventName = "START_THUNDER";
    public const string StartSwordAttackEventName = "START_SWORD_ATTACK";
    public const string BreakBowStageEventName = "BREAK_BOW_STAGE";
    public const string StartSwordThrowingEventName = "START_SWORD_THROWING";
    public const string SummonSwordEventName = "SUMMON_SWORD";
    public const string StartWarpAttackEventName = "START_WARP_ATTACK";
    public const string StartPhase2AttackEventName = "START_PHASE2_ATTACK";

    /// <summary>After a hit or a miss is reported, further ones are ignored for a random number of seconds in this range.</summary>
    public float _HitAttackIgnoreTimeMin = 20, _HitAttackIgnoreTimeMax = 40, _MissAttackIgnoreTimeMin = 20, _MissAttackIgnoreTimeMax = 40;

    /// <summary>The throw after which <see cref="SummonSwordEventName"/> is sent.</summary>
    public int _SummonSwordCount = 3;

    readonly HashSet<string> _pausedEvents = [];

    public void OnStun(int phase)
    {
        SendOnce(StunEventName);
        if (phase == 1) SendEventToFSM(Phase1StunEventName);
    }

    public void OnHitAttack() => SendAndPause(HitAttackEventName, _HitAttackIgnoreTimeMin, _HitAttackIgnoreTimeMax);
    public void OnMissAttack() => SendAndPause(MissAttackEventName, _MissAttackIgnoreTimeMin, _MissAttackIgnoreTimeMax);
    public void OnStartSingleThunder() => SendEventToFSM(StartThunderEventName);
    public void OnStartSwordAttack() => SendOnce(StartSwordAttackEventName);
    public void OnStartWarpAttack() => SendEventToFSM(StartWarpAttackEventName);
    public void OnStartPhase2Attack() => SendOnce(StartPhase2AttackEventName);
    public void OnBreakBowStage() => SendOnce(BreakBowStageEventName);

    public void OnStartSwordThrowing()
    {
        SendEventToFSM(StartSwordThrowingEventName);
        if (Memory.IsEvery(_SummonSwordCount, SummonSwordEventName)) SendOnce(SummonSwordEventName);
    }

    void SendAndPause(string eventName, float minSeconds, float maxSeconds)
    {
        if (_pausedEvents.Contains(eventName)) return;
        SendEventToFSM(eventName);
        var pause = Rng.Range(minSeconds, maxSeconds);
        if (pause <= 0) return;
        _pausedEvents.Add(eventName);
        Timers.After(this, pause, () => _pausedEvents.Remove(eventName));
    }
}
