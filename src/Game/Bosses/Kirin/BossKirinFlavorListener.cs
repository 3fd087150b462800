namespace Game;

/// <summary>The hint events that only the Kirin has.</summary>
public sealed class BossKirinFlavorListener : BossFlavorListener
{
    /// <summary>How many hits by a spot earn a hint.</summary>
    public int _NoticeHitCount = 2;
    public bool _EnableMoveToVisibleSpotEvent;

    public void OnHitSpot() => SendEvery(_NoticeHitCount, "HIT_SPOT");
    public void OnBreakSpot() => SendOnce("BREAK_SPOT");

    public void OnMoveToVisibleSpot()
    {
        if (_EnableMoveToVisibleSpotEvent) SendEventToFSM("MOVE_TO_VISIBLE_SPOT");
    }
}
