namespace Game;

/// <summary>Catches the warp of a player who aims at an event spot.</summary>
public sealed class EventSpotSnapArea : Component
{
    public EventSpot? _EventSpot;

    /// <summary>Where the warp's curve ends instead.</summary>
    public Transform? _WarpSnapLocator;
    public bool _StartEventSpotOnActivate = true;
    public Action? _OnActivate;

    public EventSpot? EventSpot => _EventSpot;
    public Transform? WarpSnapLocator => _WarpSnapLocator;

    /// <summary>The player warps here.</summary>
    public void Activate()
    {
        _OnActivate?.Invoke();
        if (_StartEventSpotOnActivate) _EventSpot.Alive()?.StartEvent(restart: false);
    }
}
