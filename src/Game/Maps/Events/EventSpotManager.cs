namespace Game;

/// <summary>Tracks the map's active event spot and lets the player skip it with a long press.</summary>
public sealed partial class EventSpotManager : Component
{
    public EventSkipControl _EventSkipCtrl = new();

    /// <summary>The running scene has been seen. A press from before that was meant for the game and doesn't skip the scene.</summary>
    bool _hasBeenSeen;

    public EventSpot? ActiveEventSpot { get; set; }

    /// <summary>Whether a story scene is running in the current map.</summary>
    public static bool IsSceneRunning => Map.Current?.EventSpotManager?.ActiveEventSpot.Alive() != null;

    public bool CanSkipEventWithLongPress
    {
        get;
        set
        {
            field = value;
            if (VRInput.GetEventSkipEnabled() == value) return;
            VRInput.SetEventSkipEnabled(value);
            VRInput.CancelDelayedEventSkip();
        }
    }

    public void SkipActiveEventSpot()
    {
        if (ActiveEventSpot.Alive() is { } spot) spot.SkipEvent();
        else Log.Info("再生中のEventSpotがない");
    }

    public void RegisterActiveEventSpot(EventSpot spot)
    {
        ActiveEventSpot = spot;
        _hasBeenSeen = false;
        CanSkipEventWithLongPress = true;
        VRInput.CancelDelayedEventSkip();
    }

    public void UnregisterActiveEventSpot(EventSpot spot)
    {
        if (ActiveEventSpot == spot) ActiveEventSpot = null;
    }

    protected override void Step()
    {
        if (ActiveEventSpot.Alive() is not { } spot || !CanSkipEventWithLongPress)
        {
            CanSkipEventWithLongPress = false;
            _EventSkipCtrl.ShowUI(false, 0);
            return;
        }
        _hasBeenSeen |= spot._EventFSM.Object.Active
            && !ScreenFade.IsPlaying() && !ScreenFade.HidesPicture && !Player.Instance.IsLinkFading;
        var holdingTime = 0f;
        var isHeld = _hasBeenSeen && VRInput.GetDelayedEventSkip(out holdingTime);
        if (isHeld) VRInput.CancelDelayedMenuOpen();
        var skips = isHeld && holdingTime >= _EventSkipCtrl.HoldingTime;
        _EventSkipCtrl.ShowUI(isHeld && !skips && holdingTime >= _EventSkipCtrl.ShowUITime, holdingTime);
        if (!skips) return;
        SkipActiveEventSpot();
        CanSkipEventWithLongPress = false;
    }
}
