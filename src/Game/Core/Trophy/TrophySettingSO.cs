namespace Game;

/// <summary>The trophies and what they are given for.</summary>
public sealed class TrophySettingSO : SODictionary<TrophySettingSO.Data>
{
    public enum TrophyType { Condition, MapRank, TotalSecretPoint, MobDefeated, CureCount, TrophyCount }

    public sealed class Data
    {
        /// <summary>Its name at the platform service.</summary>
        public string Id = "";
        public TrophyType Type;

        /// <summary>What counts: maps, occasions or other trophies; with none, everything does.</summary>
        public List<string> ConditionIds = [];
        public int ConditionCount;

        /// <summary>The platform service is told how far it has come.</summary>
        public bool HasProgress;
    }

    public override string GetId(Data row) => row.Id;

    public List<Data> GetDataList() => [.. Dic.Values];
}
