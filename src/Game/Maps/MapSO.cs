using System.Diagnostics.CodeAnalysis;

namespace Game;

/// <summary>The map table.</summary>
public sealed class MapSO : SODictionary<MapSO.Data>
{
    public sealed class Data
    {
        public string Id = "";

        /// <summary>1 and above: a playable map; 0: title, result and other menu maps; negative: a test map.</summary>
        public int ChapterNo;

        /// <summary>The time limit for each star, slowest first.</summary>
        public int[] ScoreClearMsTimes = [];
        public int SecretPointNum;

        /// <summary>The body parts that the partner is missing in this map.</summary>
        public PartnerModelBinding.RecoverParts.PartsKindFlag PartnerDeprivedParts;

        public bool IsOptionEnabled;

        /// <summary>One of several scenes that make up a map; secret points may lie in the others.</summary>
        public bool IsSplitMap;

        /// <summary>The map under which records and progress are saved.</summary>
        [Names(Named.Map), AllowNull] public string StartMapId { get => field ?? Id; init; }
        [Names(Named.Scene), AllowNull] public string MapSceneName { get => field ?? Id; init; }

        public bool IsIngameMap() => ChapterNo > 0;
        public bool IsOutgameMap() => ChapterNo == 0;
        public bool IsTestMap() => ChapterNo < 0;
        public bool HasScoreParam() => ScoreClearMsTimes.Length > 0 || SecretPointNum > 0;

        /// <summary>The map's display number, such as 2-3, after an optional localised prefix.</summary>
        public string GetDisplayName(string chapter = "") => DisplayNameOf(StartMapId, chapter);

        public static string DisplayNameOf(string mapId, string chapter) => mapId.Replace("Ch", chapter).Replace("_Map", "-");

        /// <summary>
        /// The rank is the number of time limits met. Time saved within a rank earns a bonus, at a higher rate in higher ranks.
        /// </summary>
        public void GetScoreAndRankFromTime(int timeMs, out int score, out int rank)
        {
            var star = Array.FindLastIndex(ScoreClearMsTimes, limit => limit >= timeMs);
            rank = star + 1;
            score = 1000;
            if (star < 0) return;
            var pointsPerMs = star switch { 0 => 0.01f, 1 => 0.05f, _ => 0.1f };
            score = 2000 + 1000 * star + (int)(pointsPerMs * (ScoreClearMsTimes[star] - timeMs));
        }

        /// <summary>Each secret point adds 20 %. The Shield difficulty halves the score.</summary>
        public static int GetFinalScore(int score, int secretPoints, PlayerOptions.DifficultyMode difficulty)
        {
            if (secretPoints > 0) score = (int)((secretPoints * 0.2f + 1) * score);
            return difficulty == PlayerOptions.DifficultyMode.Shield ? score / 2 : score;
        }
    }

    public override string GetId(Data row) => row.Id;
}
