namespace Game;

/// <summary>The hint events that only the Kirin has.</summary>
public sealed class BossKirinFlavorListener : BossFlavorListener
{
    public const string HitSpotEventName = "HIT_SPOT";
    public const string BreakSpotEventName = "BREAK_SPOT";
    public const string MoveToVisibleSpotEventName = "MOVE_TO_VISIBLE_SPOT";

    /// <summary>How many hits by a spot earn a hint.</summary>
    public int _NoticeHitCount = 2;
    public bool _EnableMoveToVisibleSpotEvent;

    public void OnHitSpot() => SendEvery(_NoticeHitCount, HitSpotEventName);
    public void OnBreakSpot() => SendOnce(BreakSpotEventName);

    public void OnMoveToVisibleSpot()
    {
        if (_EnableMoveToVisibleSpotEvent) SendEventToFSM(MoveToVisibleSpotEventName);
    }
}
