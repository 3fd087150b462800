namespace Game;

/// <summary>Owns the systems that persist across maps, and runs map changes.</summary>
public sealed partial class GameManager : SingletonMonoBehaviour<GameManager>
{
    static readonly PerGame<bool> Quitting = new(() => false);
    static readonly PerGame<float> MapLoadTime = new(() => 0);

    public MapManager _MapManager = null!;
    public SubtitleController _SubtitleController = null!;
    public VoiceActionSO _VoiceActionSO = null!;
    public MapResultRoom _MapResultRoom = null!;

    /// <summary>Where player and partner are parked while maps are swapped.</summary>
    public Transform _SafePoint = null!;
    public SceneObject _LoadingScreen = null!;

    /// <summary>Initialises the cut-scenes that belong to no map.</summary>
    public TimelineInitializer? _TimelineInitializer;

    /// <summary>True during shutdown, when components can skip their clean-up.</summary>
    public static bool IsQuitting => Quitting.Value;

    public static float TimeSinceMapLoad => MathF.Max(0, Clock.Now - MapLoadTime.Value);

    public GameHealth GameHealth { get; set; } = null!;
    public MapManager MapManager => _MapManager;
    public SubtitleController SubtitleController => _SubtitleController;
    public VoiceActionSO VoiceActionSO => _VoiceActionSO;

    public MagnetCeilingLimiter MagnetCeilingLimiter { get; set; } = null!;

    /// <summary>The barrier pools shared by all maps.</summary>
    public BarrierPoolManager? BarrierPoolManager { get; set; }

    /// <summary>Whether the title should open on the map selection.</summary>
    public bool IsReturnMapSelect { get; private set; }

    /// <summary>The play style chosen at the title; valid once <see cref="PlayStyleSelected"/> is set.</summary>
    public PlayerOptions.PlayStyle SelectedPlayStyle { get; set; }
    public bool PlayStyleSelected { get; set; }

    /// <summary>The map that a retry goes back to.</summary>
    public MapSO.Data? RetryMapData { get; private set; }

    /// <summary>
    /// What a retry should know of the try that has just failed. Forgotten as soon as the player goes anywhere else, so that it never
    /// reaches another save slot.
    /// </summary>
    public HashSet<string> RetryNotes { get; } = [];

    public MapSO.Data? GetRetryMapData() => RetryMapData;

    public void SetCurrentMapToRetryMap()
    {
        if (CurrentMapData is { Id: not (Const.GameOverMapID or Const.EndingMapID) } map) RetryMapData = map;
    }

    public void SetRetryMap(string mapId)
    {
        if (RetryMapData?.Id != mapId && MapManager.GetMapDataByID(mapId) is { } map) RetryMapData = map;
    }

    public void SetReturnMapSelect(bool isSet) => IsReturnMapSelect = isSet;

    public void SetPreviousAnotherEnding(bool previous)
    {
        var saves = SaveDataManager.Instance;
        saves.SystemData.PreviousAnotherEnding = previous;
        saves.SaveSystemData();
    }

    public void MoveToSafePoint()
    {
        Player.Instance.Transform.Pose = _SafePoint.Pose;
        // The loading screen stands straight ahead.
        Player.Instance.MoveByCamera?.AdjustCameraOffset(false);
        Partner.Instance.Teleport(_SafePoint.Position, _SafePoint.Rotation);
    }

    protected override void Wake()
    {
        if (!CheckInstance()) return;
        _MapResultRoom.Object.SetActive(false);
        Loop.Quit += static () => Quitting.Value = true;
    }

    protected override void Start()
    {
        GameHealth.OnDeath += () => _hasPlayerDied = true;
        MoveToSafePoint();
    }
}
