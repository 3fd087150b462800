namespace Game;

/// <summary>A map while it is played. Each map scene has one, on an object at its top.</summary>
public sealed class Map : Component
{
    public enum State { Inactive, Loading, Entered, Exiting }

    public MapSettings _MapSettings = null!;
    public Player.HandType _HandType = Player.HandType.HandDevice;

    /// <summary>Fades in through the link with the partner, and how long that waits, in seconds.</summary>
    public bool _UseLinkFadeIn;
    public float _FadeInDelayTime;

    float _clearTime;

    public bool AllowFadeInOnEnterMap { get; set; } = true;
    public Player.LinkEffectType LinkEffectType { get; set; }

    public State CurrentState { get; private set; }
    public MapSO.Data? MapData { get; private set; }
    public bool IsCleared { get; private set; }
    public int ClearScore { get; private set; }
    public int ClearRank { get; private set; }
    public bool TempIsMoreSecretPointAfterClearFlavorPlayed { get; set; }
    public List<int> ObtainedSecretPoints { get; } = [];

    public ShaderVariantPrewarmCamera? ShaderVariantPrewarmCamera => _MapSettings.ShaderVariantPrewarmCamera;
    public TimelineInitializer? TimelineInitializer => _MapSettings.TimelineInitializer;

    public int[] GetObtainedSecretPoints() => [.. ObtainedSecretPoints];
    public int GetClearTimeMs() => (int)(_clearTime * 1000);

    public void GetClearScoreAndRank(out int clearScore, out int clearRank, out int clearSecretPoint) =>
        (clearScore, clearRank, clearSecretPoint) = (ClearScore, ClearRank, ObtainedSecretPoints.Count);

    /// <summary>The goal is reached: what the time was worth is settled now.</summary>
    public void DetermineMapClearScoreAndRank()
    {
        if (MapData == null) return;
        MapData.GetScoreAndRankFromTime(GetClearTimeMs(), out var score, out var rank);
        var difficulty = SaveDataManager.Instance.GetCurrentUserData()?.CurrentMapDifficulty ?? PlayerOptions.DifficultyMode.Normal;
        (ClearScore, ClearRank, IsCleared) = (MapSO.Data.GetFinalScore(score, ObtainedSecretPoints.Count, difficulty), rank, true);
    }

    /// <summary>Gets everybody into place. The view is still covered.</summary>
    public IEnumerator<Wait> EnterMapAsync(string mapID, MapSO.Data mapData, UserData.AreaProgressRecord? areaProgress)
    {
        MapData = mapData;
        IsCleared = false;
        if (Player.IsExists)
        {
            var player = Player.Instance;
            if (_MapSettings.PlayerEntryPoint is { } entry) player.Transform.Pose = entry.Pose;
            player.SetOptionParams(SaveDataManager.Instance.SystemData, SaveDataManager.Instance.GetCurrentUserData());
            player.SetDefaultHandType(_HandType);
        }
        if (Partner.IsExists)
        {
            if (_MapSettings.PartnerEntryPoint is { } entry) Partner.Instance.Teleport(entry.Position, entry.Rotation);
            Partner.Instance.EnterMap(mapData.IsIngameMap());
        }
        var game = GameManager.Instance;
        game.GameHealth.Recover();
        game.GameHealth.SetInvincibleMode(false);
        game.SetCurrentMapToRetryMap();

        _clearTime = areaProgress?.ProgressTimeMs / 1000f ?? 0;
        ObtainedSecretPoints.Clear();
        ObtainedSecretPoints.AddRange(areaProgress?.SecretPoints ?? []);
        SaveDataManager.Instance.SaveCurrentUserData();
        CurrentState = State.Entered;
        yield break;
    }

    public IEnumerator<Wait> ExitMapAsync()
    {
        CurrentState = State.Exiting;
        if (Player.IsExists) Player.Instance.SetDefaultHandType(Player.HandType.MenuHand);
        if (Partner.IsExists) Partner.Instance.ExitMap();
        foreach (var light in _MapSettings._LightObjects) light.SetActive(false);
        CurrentState = State.Inactive;
        yield break;
    }

    protected override void Start() => CurrentState = State.Loading;
    protected override void Step() => _clearTime += Clock.Delta;
}
