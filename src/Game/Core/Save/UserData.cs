using System.Text.Json.Serialization;

namespace Game;

/// <summary>A save slot: story progress, the record of each map, and a pending result that is not confirmed yet.</summary>
public sealed class UserData : SaveData
{
    /// <summary>The result of clearing a map.</summary>
    public sealed class MapRecord
    {
        public MapRun Run { get; set; } = new() { TimeMs = -1 };
        public int Score { get; set; }
        public int Rank { get; set; }

        // Stored as well, because older saves have no run.

        /// <summary>-1 if the map has not been cleared.</summary>
        public int ClearTimeMs { get => Run.TimeMs; set => Run = Run with { TimeMs = value }; }

        /// <summary>Older saves tell only how many secret points were found, not which.</summary>
        public int SecretPoint
        {
            get => Run.SecretPoints.Length;
            set
            {
                if (value != SecretPoint) Run = Run with { SecretPoints = [.. Enumerable.Range(1, value)] };
            }
        }

        /// <summary>Stars and secret points together.</summary>
        [JsonIgnore] public int Marks => Rank + SecretPoint;
    }

    /// <summary>The checkpoint reached within a map.</summary>
    public sealed class AreaProgressRecord
    {
        /// <summary>The start map of the group.</summary>
        public string MapID { get; set; } = "";
        public int AreaID { get; set; }
        public MapRun Run { get; set; } = new();

        // Stored as well, because older saves have no run.
        public int ProgressTimeMs { get => Run.TimeMs; set => Run = Run with { TimeMs = value }; }
        public int[] SecretPoints { get => Run.SecretPoints; set => Run = Run with { SecretPoints = value }; }
    }

    public int SaveSlotNo { get; set; }

    /// <summary>The confirmed records by start map.</summary>
    [JsonInclude] public Dictionary<string, MapRecord> MapRecords { get; private set; } = [];

    /// <summary>The map to continue at; empty in an unused slot.</summary>
    public string CurrentMap { get; set; } = "";
    public string CurrentStartMap { get; set; } = "";

    /// <summary>Whether a result is pending, to be confirmed or discarded.</summary>
    [JsonInclude] public bool IsMapCleared { get; private set; }

    /// <summary>In units of 100 nanoseconds since 1601.</summary>
    public long SaveDataTime { get; set; }

    // Totals of confirmed results. Time adds up every run; the others count each map once.
    [JsonInclude] public int ProgressTimeMs { get; private set; }
    [JsonInclude] public int CurrentScore { get; private set; }
    [JsonInclude] public int CurrentRank { get; private set; }
    [JsonInclude] public int CurrentSecretPoint { get; private set; }

    public PlayerOptions.DifficultyMode CurrentMapDifficulty { get; set; }
    public PlayerOptions.DifficultyMode DefaultDifficulty { get; set; }
    public bool NoPromptDifficultyOnStart { get; set; }

    [JsonInclude] public MapRecord? TempClearInfo { get; private set; }
    [JsonInclude] public string? TempCurrentMap { get; private set; }
    public string? TempNextMap { get; set; }
    public bool TempIsEnding { get; set; }

    /// <summary>The difficulty of the pending result. Stored after the result, because in older saves the result has none.</summary>
    [JsonInclude]
    public PlayerOptions.DifficultyMode TempMapDifficulty
    {
        get => TempClearInfo?.Run.Difficulty ?? DefaultDifficulty;
        private set => TempClearInfo?.Run = TempClearInfo.Run with { Difficulty = value };
    }

    public AreaProgressRecord? AreaProgress { get; set; }

    /// <summary>The number of the costume, as text.</summary>
    public string CostumeId { get; set; } = "";
    [JsonInclude] public bool IsGameCleared { get; private set; }

    /// <summary>The prologue is over, but the scene after it, which opens the first map, has been neither watched nor skipped.</summary>
    public bool IsMeetingDue { get; set; }

    // Flags for the partner's one-time talks.
    public bool IsMoreSecretPointAfterClearFlavorPlayed { get; set; }
    public bool IsFirstLargeBulletReduceFlavorPlayed { get; set; }
    public bool IsDisableLargeBulletFlavor { get; set; }

    [JsonIgnore] public bool HasData => CurrentMap != "";

    /// <summary>A map was left at a checkpoint, or before its result was confirmed.</summary>
    [JsonIgnore] public bool HasMapInProgress => AreaProgress != null || IsMapCleared;
    [JsonIgnore] public Const.CostumeType Costume => (Const.CostumeType)StringConversionUtils.StringToInt(CostumeId, 0);
    [JsonIgnore] public int ClearedMapClearTimeMs => TempClearInfo?.ClearTimeMs ?? -1;
    [JsonIgnore] public int ClearedMapScore => TempClearInfo?.Score ?? 0;
    [JsonIgnore] public int ClearedMapRank => TempClearInfo?.Rank ?? 0;

    /// <summary>The totals including the pending result.</summary>
    [JsonIgnore] public int CurrentTempRank => CurrentRank + Gain(static r => r.Rank);
    [JsonIgnore] public int CurrentTempSecretPoint => CurrentSecretPoint + Gain(static r => r.SecretPoint);

    public void Reset() => OnDeserialize(new UserData());

    /// <summary>Stores a pending result until the player confirms or discards it. Always returns false.</summary>
    public bool SetTempClearInfo(string nextMapID, MapRun run, int clearScore, int clearRank)
    {
        IsMapCleared = true;
        TempCurrentMap = CurrentMap;
        TempNextMap = nextMapID;
        TempIsEnding = nextMapID == Const.EndingMapID;
        TempClearInfo = new MapRecord { Run = run, Score = clearScore, Rank = clearRank };
        return false;
    }

    /// <summary>Replaces the map's record with the pending result, even if it is worse, and advances to the next map.</summary>
    public bool ConfirmTempClearInfo()
    {
        var result = TempClearInfo ?? throw new InvalidOperationException("There is no pending result to confirm.");
        CurrentScore += Gain(static r => r.Score);
        CurrentRank += Gain(static r => r.Rank);
        CurrentSecretPoint += Gain(static r => r.SecretPoint);
        ProgressTimeMs += result.ClearTimeMs;
        MapRecords[CurrentStartMap] = result;
        CurrentMap = CurrentStartMap = TempNextMap ?? "";
        return DiscardTempClearInfo();
    }

    public bool DiscardTempClearInfo()
    {
        IsMapCleared = TempIsEnding = false;
        TempClearInfo = null;
        TempCurrentMap = TempNextMap = null;
        CurrentMapDifficulty = DefaultDifficulty;
        return true;
    }

    public void ConfirmGameCleared() => IsGameCleared = true;

    /// <summary>Keeps the shorter time and the higher score. Returns whether either improved.</summary>
    public bool SetMapRecord(string mapID, int clearTimeMs, int clearScore)
    {
        if (string.IsNullOrEmpty(mapID)) return false;
        var record = MapRecords.GetOrCreate(mapID);
        var faster = record.ClearTimeMs < 0 || clearTimeMs < record.ClearTimeMs;
        var higher = clearScore > record.Score;
        if (faster) record.ClearTimeMs = clearTimeMs;
        if (higher) record.Score = clearScore;
        return faster || higher;
    }

    public bool TryGetMapRecord(string mapID, out MapRecord? record) => MapRecords.TryGetValue(mapID, out record);
    public Dictionary<string, MapRecord> GetMapRecordList() => MapRecords;

    /// <summary>The secret points of all maps. For the last map, the current run counts instead of its record.</summary>
    public int GetTotalSecretPoint()
    {
        if (CurrentMap != Const.LastMapID) return CurrentSecretPoint;
        return PointsOfLastMap() + MapRecords.Sum(static record => record.Key == Const.LastMapID ? 0 : record.Value.SecretPoint);
    }

    int PointsOfLastMap() => GameManager.Instance.CurrentMapData?.Id switch
    {
        Const.LastMapID => GameManager.Instance.CurrentMap?.ObtainedSecretPoints.Count ?? 0,
        Const.EndingMapID => TempClearInfo?.SecretPoint ?? 0,
        _ => 0,
    };

    /// <summary>The change to a total if the pending result replaces the map's earlier record.</summary>
    int Gain(Func<MapRecord, int> value) =>
        TempClearInfo == null ? 0 : value(TempClearInfo) - (MapRecords.TryGetValue(CurrentStartMap, out var before) ? value(before) : 0);
}
