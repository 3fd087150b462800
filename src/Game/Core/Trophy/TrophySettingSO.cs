namespace Game;

/// <summary>The table of trophies and their unlock conditions.</summary>
public sealed class TrophySettingSO : SODictionary<TrophySettingSO.Data>
{
    public enum TrophyType { Condition, MapRank, TotalSecretPoint, MobDefeated, CureCount, TrophyCount }

    public sealed class Data
    {
        /// <summary>The achievement's name at the platform service.</summary>
        public string Id = "";
        public TrophyType Type;

        /// <summary>The map, event or trophy IDs that count. If empty, every ID counts.</summary>
        public List<string> ConditionIds = [];
        public int ConditionCount;

        /// <summary>Whether partial progress is reported to the platform service.</summary>
        public bool HasProgress;
    }

    public override string GetId(Data row) => row.Id;

    public List<Data> GetDataList() => [.. Dic.Values];
}
