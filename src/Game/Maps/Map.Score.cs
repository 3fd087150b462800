namespace Game;

public sealed partial class Map
{
    MapRun _run = new();

    public bool IsCleared { get; private set; }
    public int ClearScore { get; private set; }
    public int ClearRank { get; private set; }

    /// <summary>All secret points in this scene, found or not.</summary>
    public List<SecretPoint> SecretPoints { get; } = [];

    /// <summary>What has been counted in this run so far.</summary>
    public MapRun CurrentRun
    {
        get => _run with { TimeMs = GetClearTimeMs(), Difficulty = CurrentDifficulty };
        private set
        {
            _run = value;
            ClearTimeSecond = value.TimeMs / 1000;
            ClearTimeSubsecond = value.TimeMs % 1000 / 1000f;
        }
    }

    /// <summary>The IDs of the secret points found in this run, in the order found.</summary>
    public IReadOnlyList<int> ObtainedSecretPoints => _run.SecretPoints;

    /// <summary>The partner's once-per-save-slot talk was played in this run and is not saved yet.</summary>
    public bool TempIsMoreSecretPointAfterClearFlavorPlayed { get; set; }

    public int[] GetObtainedSecretPoints() => [.. ObtainedSecretPoints];

    static PlayerOptions.DifficultyMode CurrentDifficulty =>
        SaveDataManager.InstanceOrNull?.GetCurrentUserData()?.CurrentMapDifficulty ?? PlayerOptions.DifficultyMode.Normal;

    /// <summary>Hides the point if it was already found before the game was resumed.</summary>
    public void RegisterSecretPoint(SecretPoint secretPoint)
    {
        if (SecretPoints.Exists(known => known.ID == secretPoint.ID))
            Log.Warning($"同じID ({secretPoint.ID}) のSecretPointが既に存在している: {secretPoint.Object}");
        SecretPoints.Add(secretPoint);
        if (ObtainedSecretPoints.Contains(secretPoint.ID)) secretPoint.Hide();
    }

    public void AddSecretPoint(int id)
    {
        _run = _run with { SecretPoints = [.. _run.SecretPoints, id] };
        if (IsCleared) DetermineScoreAndRank(MapData!);
        SoundManager.Instance.Play2D("SE_MAP_SECRET_TARGET_HIT");
    }

    /// <summary>
    /// Computes the final score and rank. Called when the goal is reached, which stops the clock. A secret point that is found while the
    /// picture fades still counts.
    /// </summary>
    public void DetermineMapClearScoreAndRank()
    {
        if (MapID == "" || MapData == null) return;
        if (!IsCleared) SetClearTimePause(true);
        IsCleared = true;
        DetermineScoreAndRank(MapData);
    }

    public void GetClearScoreAndRank(out int clearScore, out int clearRank, out int clearSecretPoint)
    {
        clearScore = ClearScore;
        clearRank = ClearRank;
        clearSecretPoint = ObtainedSecretPoints.Count;
    }

    void DetermineScoreAndRank(MapSO.Data mapData)
    {
        var run = CurrentRun;
        mapData.GetScoreAndRankFromTime(run.TimeMs, out var score, out var rank);
        ClearScore = MapSO.Data.GetFinalScore(score, run.SecretPoints.Length, run.Difficulty);
        ClearRank = rank;
    }
}
