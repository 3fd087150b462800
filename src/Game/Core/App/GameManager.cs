namespace Game;

/// <summary>Owns what outlives a map, and takes the player from one map to the next.</summary>
public sealed partial class GameManager : SingletonMonoBehaviour<GameManager>
{
    public SubtitleController _SubtitleController = null!;
    public MapResultRoom _MapResultRoom = null!;

    /// <summary>Where player and partner wait while maps are swapped.</summary>
    public Transform _SafePoint = null!;

    public GameHealth GameHealth { get; set; } = null!;
    public SubtitleController SubtitleController => _SubtitleController;

    /// <summary>The map in play; none while maps are swapped.</summary>
    public Map? CurrentMap { get; private set; }
}
