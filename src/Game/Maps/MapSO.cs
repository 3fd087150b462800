using System.Diagnostics.CodeAnalysis;

namespace Game;

/// <summary>The maps of the game.</summary>
public sealed class MapSO : SODictionary<MapSO.Data>
{
    public sealed class Data
    {
        public string Id = "";

        /// <summary>From 1 on: a map in which the game is played; 0: title, result and the like; below: for tests.</summary>
        public int ChapterNo;

        /// <summary>One limit for each star, the slowest first.</summary>
        public int[] ScoreClearMsTimes = [];
        public int SecretPointNum;

        /// <summary>What the partner lacks here.</summary>
        public PartnerModelBinding.RecoverParts.PartsKindFlag PartnerDeprivedParts;

        public bool IsOptionEnabled;

        /// <summary>One of several scenes that make up a map; secret points may lie in the others.</summary>
        public bool IsSplitMap;

        /// <summary>Records and progress are kept under this map.</summary>
        [Names(Named.Map), AllowNull] public string StartMapId { get => field ?? Id; init; }
        [Names(Named.Scene), AllowNull] public string MapSceneName { get => field ?? Id; init; }

        public bool IsIngameMap() => ChapterNo > 0;
        public bool IsOutgameMap() => ChapterNo == 0;
        public bool IsTestMap() => ChapterNo < 0;
        public bool HasScoreParam() => ScoreClearMsTimes.Length > 0 || SecretPointNum > 0;

        /// <summary>The number of the map as players know it, like 2-3, behind a word of theirs.</summary>
        public string GetDisplayName(string chapter = "") => StartMapId.Replace("Ch", chapter).Replace("_Map", "-");

        /// <summary>The rank is the number of limits met. Inside a rank every moment saved counts, the more the higher it is.</summary>
        public void GetScoreAndRankFromTime(int timeMs, out int score, out int rank)
        {
            var star = Array.FindLastIndex(ScoreClearMsTimes, limit => limit >= timeMs);
            rank = star + 1;
            score = 1000;
            if (star < 0) return;
            var pointsPerMs = star switch { 0 => 0.01f, 1 => 0.05f, _ => 0.1f };
            score = 2000 + 1000 * star + (int)(pointsPerMs * (ScoreClearMsTimes[star] - timeMs));
        }

        /// <summary>Each secret point adds a fifth; behind a shield the score is worth half.</summary>
        public static int GetFinalScore(int score, int secretPoints, PlayerOptions.DifficultyMode difficulty)
        {
            if (secretPoints > 0) score = (int)((secretPoints * 0.2f + 1) * score);
            return difficulty == PlayerOptions.DifficultyMode.Shield ? score / 2 : score;
        }
    }

    public override string GetId(Data row) => row.Id;
}
