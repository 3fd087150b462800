using System.Text.Json.Serialization;

namespace Game;

/// <summary>A save slot: how far the player has come, what each map brought, and a result that waits for an answer.</summary>
public sealed class UserData : SaveData
{
    /// <summary>What clearing a map brought.</summary>
    public sealed class MapRecord
    {
        /// <summary>-1 while there is none.</summary>
        public int ClearTimeMs { get; set; } = -1;
        public int Score { get; set; }
        public int Rank { get; set; }
        public int SecretPoint { get; set; }
    }

    /// <summary>How far the player has come inside a map.</summary>
    public sealed class AreaProgressRecord
    {
        /// <summary>The start map of the group.</summary>
        public string MapID { get; set; } = "";
        public int AreaID { get; set; }
        public int ProgressTimeMs { get; set; }
        public int[] SecretPoints { get; set; } = [];
    }

    public int SaveSlotNo { get; set; }

    /// <summary>The confirmed records by start map.</summary>
    [JsonInclude] public Dictionary<string, MapRecord> MapRecords { get; private set; } = [];

    /// <summary>Where the game goes on; empty in an empty slot.</summary>
    public string CurrentMap { get; set; } = "";
    public string CurrentStartMap { get; set; } = "";

    /// <summary>A result waits to be confirmed or discarded.</summary>
    [JsonInclude] public bool IsMapCleared { get; private set; }

    /// <summary>In units of 100 nanoseconds since 1601.</summary>
    public long SaveDataTime { get; set; }

    // Totals of what is confirmed. Time counts every run, the others each map once.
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
    [JsonInclude] public PlayerOptions.DifficultyMode TempMapDifficulty { get; private set; }

    public AreaProgressRecord? AreaProgress { get; set; }

    /// <summary>The number of the costume, as text.</summary>
    public string CostumeId { get; set; } = "";
    [JsonInclude] public bool IsGameCleared { get; private set; }

    // Remarks of the partner that are made once.
    public bool IsMoreSecretPointAfterClearFlavorPlayed { get; set; }
    public bool IsFirstLargeBulletReduceFlavorPlayed { get; set; }
    public bool IsDisableLargeBulletFlavor { get; set; }

    [JsonIgnore] public bool HasData => CurrentMap != "";
    [JsonIgnore] public int ClearedMapClearTimeMs => TempClearInfo?.ClearTimeMs ?? -1;
    [JsonIgnore] public int ClearedMapScore => TempClearInfo?.Score ?? 0;
    [JsonIgnore] public int ClearedMapRank => TempClearInfo?.Rank ?? 0;

    /// <summary>The totals as they will be when the waiting result is confirmed.</summary>
    [JsonIgnore] public int CurrentTempRank => CurrentRank + Gain(static r => r.Rank);
    [JsonIgnore] public int CurrentTempSecretPoint => CurrentSecretPoint + Gain(static r => r.SecretPoint);

    public void Reset() => OnDeserialize(new UserData());

    /// <summary>Keeps a result until the player answers it. The answer is always false.</summary>
    public bool SetTempClearInfo(string nextMapID, int clearTimeMs, int clearScore, int clearRank, int clearSecretPoint)
    {
        IsMapCleared = true;
        TempCurrentMap = CurrentMap;
        TempNextMap = nextMapID;
        TempIsEnding = nextMapID == Const.EndingMapID;
        TempClearInfo = new MapRecord { ClearTimeMs = clearTimeMs, Score = clearScore, Rank = clearRank, SecretPoint = clearSecretPoint };
        TempMapDifficulty = CurrentMapDifficulty;
        return false;
    }

    /// <summary>The waiting result replaces the map's earlier one, better or not, and the story moves on.</summary>
    public bool ConfirmTempClearInfo()
    {
        var result = TempClearInfo ?? throw new InvalidOperationException("No result waits to be confirmed.");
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
        CurrentMapDifficulty = TempMapDifficulty = DefaultDifficulty;
        return true;
    }

    public void ConfirmGameCleared() => IsGameCleared = true;

    /// <summary>Keeps the shorter time and the higher score; whether anything was better.</summary>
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

    /// <summary>The secret points of all maps. In the last one those count that are being found right now.</summary>
    public int GetTotalSecretPoint()
    {
        if (CurrentMap != Const.LastMapID) return CurrentSecretPoint;
        return MapRecords.Sum(record => record.Key == Const.LastMapID ? PointsOfLastMap() : record.Value.SecretPoint);
    }

    int PointsOfLastMap() => GameManager.Instance.CurrentMapData?.Id switch
    {
        Const.LastMapID => GameManager.Instance.CurrentMap?.ObtainedSecretPoints.Count ?? 0,
        Const.EndingMapID => TempClearInfo?.SecretPoint ?? 0,
        _ => 0,
    };

    /// <summary>What the waiting result adds to a total, less what the same map brought before.</summary>
    int Gain(Func<MapRecord, int> value) =>
        TempClearInfo == null ? 0 : value(TempClearInfo) - (MapRecords.TryGetValue(CurrentStartMap, out var before) ? value(before) : 0);
}
