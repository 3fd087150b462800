namespace Game;

/// <summary>Snaps the warp arc to an event spot when the player aims at it.</summary>
public sealed class EventSpotSnapArea : Component
{
    public EventSpot? _EventSpot;

    /// <summary>The point that the warp arc snaps to.</summary>
    public Transform? _WarpSnapLocator;
    public bool _StartEventSpotOnActivate = true;
    public Action? _OnActivate;

    public EventSpot? EventSpot => _EventSpot;
    public Transform? WarpSnapLocator => _WarpSnapLocator;

    /// <summary>Called when the player confirms a warp into this area.</summary>
    public void Activate()
    {
        _OnActivate?.Invoke();
        if (_StartEventSpotOnActivate) _EventSpot.Alive()?.StartEvent(restart: false);
    }
}
