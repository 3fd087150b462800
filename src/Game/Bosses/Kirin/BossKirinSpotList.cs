using static Game.BossKirinSpot;

namespace Game;

/// <summary>All spots of an arena, with the Kirin's rules for choosing one.</summary>
public sealed class BossKirinSpotList : Component
{
    public BossKirinSpot[] _Spots = [];

    public List<BossKirinSpot> GetVisibleSpots() => [.. _Spots.Where(spot => !spot.IsHidden)];

    public BossKirinSpot? GetRandomSpecificStateVisibleSpot(State state) => GetRandomSpecificStateSpot(state, onlyHiddenSpot: false);
    public BossKirinSpot? GetRandomSpecificStateHiddenSpot(State state) => GetRandomSpecificStateSpot(state, onlyHiddenSpot: true);

    /// <summary>Chooses among either the hidden or the visible spots; a deprecated one only if there is no other.</summary>
    public BossKirinSpot? GetRandomSpecificStateSpot(State state, bool onlyHiddenSpot)
    {
        var candidates = Array.FindAll(_Spots, spot => spot.CurrentState == state && spot.IsHidden == onlyHiddenSpot);
        if (Array.FindAll(candidates, spot => !spot.IsDeprecated) is { Length: > 0 } preferred) candidates = preferred;
        return candidates.Length == 0 ? null : candidates[Rng.Range(0, candidates.Length)];
    }

    /// <summary>The nearest free visible spot.</summary>
    public BossKirinSpot? GetNearestUsableSpot(Vector3 pos) => _Spots
        .Where(spot => spot is { IsHidden: false, CurrentState: State.Free })
        .MinBy(spot => Vector3.DistanceSquared(spot.StandLocator.Position, pos));
}
