namespace Game;

/// <summary>The hint events that only the Tiger has.</summary>
public sealed class BossTigerFlavorListener : BossFlavorListener
{
    public const string StartSwordFenceEventName = "START_SWORD_FENCE";
    public const string StartSwordThrowingEventName = "START_SWORD_THROWING";
    public const string InvokeSwordFenceEventName = "INVOKE_SWORD_FENCE";
    public const string StartSwordCageEventName = "START_SWORD_CAGE";
    public const string HitInvalidSpiritToFireCageEventName = "HIT_INVALID_SPIRIT_TO_FIRE_CAGE";
    public const string HitInvalidSpiritToWindCageEventName = "HIT_INVALID_SPIRIT_TO_WIND_CAGE";
    public const string HitInvalidSpiritToEarthCageEventName = "HIT_INVALID_SPIRIT_TO_EARTH_CAGE";
    public const string BreakSwordCageEventName = "BREAK_SWORD_CAGE";
    public const string StartThunderEventName = "START_THUNDER";
    public const string HitThunderToPlayerEventName = "HIT_THUNDER_TO_PLAYER";
    public const string ReflectionFailedEventName = "REFLECTION_FAILED";
    public const string ReflectionSucceededEventName = "REFLECTION_SUCCEEDED";

    /// <summary>Indexed by <see cref="Spirit.SpiritType"/>.</summary>
    static readonly string[] InvalidCageHitEvents =
        [HitInvalidSpiritToFireCageEventName, HitInvalidSpiritToEarthCageEventName, HitInvalidSpiritToWindCageEventName];

    /// <summary>Seconds from an attack to its hint.</summary>
    public float _NoticeInvokeSwordFenceDelayTime = 30, _NoticeSwordCageDelayTime = 8, _NoticeStartThunderDelayTime = 30;

    /// <summary>The thunder hit on the player that earns a hint.</summary>
    public int _HitThunderCount = 2;

    Routine? _fenceNotice, _cageNotice, _thunderNotice;
    int _currentHitThunderCount;

    public void OnStartSwordFence() => SendOnce(StartSwordFenceEventName);
    public void OnStartSwordThrowing() => SendOnce(StartSwordThrowingEventName);
    public void OnInvokeSwordFence() => Notice(ref _fenceNotice, _NoticeInvokeSwordFenceDelayTime, InvokeSwordFenceEventName);
    public void OnStartSwordCage() => Notice(ref _cageNotice, _NoticeSwordCageDelayTime, StartSwordCageEventName);
    public void OnStartThunderAttack() => Notice(ref _thunderNotice, _NoticeStartThunderDelayTime, StartThunderEventName);
    public void OnHitInvalidSpiritToSwordCage(Spirit.SpiritType cageElement) => SendEventToFSM(InvalidCageHitEvents[(int)cageElement]);
    public void OnBreakSwordCage() => SendEventToFSM(BreakSwordCageEventName);
    public void OnReflectionFailed() => SendOnce(ReflectionFailedEventName);
    public void OnReflectionSucceeded() => SendOnce(ReflectionSucceededEventName);

    public void OnHitThunderToPlayer()
    {
        if (++_currentHitThunderCount == _HitThunderCount) SendEventToFSM(HitThunderToPlayerEventName);
    }

    /// <summary>Sends the event later, unless it is already on its way.</summary>
    void Notice(ref Routine? pending, float seconds, string eventName)
    {
        if (pending is not { IsDone: false }) pending = SendAfter(seconds, eventName);
    }
}
