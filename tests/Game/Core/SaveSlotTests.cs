/*
 * Exercises a save slot and the score arithmetic in memory, without files or a running game. A
 * finished map first becomes a pending result, which is then either confirmed into the records and
 * totals or discarded. Clear produces such a pending result, and Totals reads the confirmed
 * figures, so a test can look at the slot before and after the decision.
 */
namespace Tests;

public sealed class SaveSlotTests
{
    readonly UserData _slot = new() { CurrentMap = "Ch1_Map1", CurrentStartMap = "Ch1_Map1" };

    /// <summary>
    /// The map becomes both the current and the starting one, so its record is filed under that
    /// name. Secret points count by number, so an array of zeros will do.
    /// </summary>
    void Clear(string map, int score, int rank, int secretPoints, int time, string next = "Ch1_Map2")
    {
        _slot.CurrentMap = _slot.CurrentStartMap = map;
        var run = new MapRun { TimeMs = time, SecretPoints = new int[secretPoints], Difficulty = _slot.CurrentMapDifficulty };
        _slot.SetTempClearInfo(next, run, score, rank);
    }

    (int, int, int, int) Totals => (_slot.CurrentScore, _slot.CurrentRank, _slot.CurrentSecretPoint, _slot.ProgressTimeMs);

    [Fact]
    public void A_replay_replaces_the_earlier_result_and_adds_its_time()
    {
        Clear("Ch1_Map1", 5000, 2, 1, 300_000);
        Assert.Equal((0, 0, 0, 0), Totals);
        _slot.ConfirmTempClearInfo();
        Assert.Equal((5000, 2, 1, 300_000), Totals);
        Assert.Equal(("Ch1_Map2", "Ch1_Map2", false), (_slot.CurrentMap, _slot.CurrentStartMap, _slot.IsMapCleared));

        Clear("Ch1_Map1", 4000, 1, 2, 200_000);
        _slot.ConfirmTempClearInfo();
        // The replay's score and rank replace the better earlier ones, while the time adds up:
        // 300,000 + 200,000.
        Assert.Equal((4000, 1, 2, 500_000), Totals);
        Assert.Equal(4000, _slot.MapRecords["Ch1_Map1"].Score);
    }

    [Fact]
    public void Totals_with_a_pending_result_count_each_map_once()
    {
        Clear("Ch3_Map1", 0, 1, 1, 0);
        _slot.ConfirmTempClearInfo();
        Clear("Ch3_Map2", 0, 3, 2, 0);
        _slot.ConfirmTempClearInfo();
        Clear("Ch3_Map3", 0, 2, 2, 0);
        // Ranks give 1 + 3 confirmed and 2 pending, secret points 1 + 2 + 2.
        Assert.Equal((6, 5), (_slot.CurrentTempRank, _slot.CurrentTempSecretPoint));
        _slot.DiscardTempClearInfo();

        // The second scene of a map whose record lies under the first.
        _slot.CurrentMap = "Ch3_Map6";
        _slot.CurrentStartMap = "Ch3_Map2";
        _slot.SetTempClearInfo("Ch3_Map3", new MapRun { SecretPoints = [1] }, 0, 1);
        // The pending result stands in for the record of the starting map, Ch3_Map2. Its rank 3
        // gives way to 1, so the sum is 1 + 1. Looking under Ch3_Map6 would give 1 + 3 + 1.
        Assert.Equal((2, 2), (_slot.CurrentTempRank, _slot.CurrentTempSecretPoint));
        _slot.ConfirmTempClearInfo();
        Assert.Equal((2, 2), (_slot.CurrentRank, _slot.CurrentSecretPoint));
    }

    [Fact]
    public void A_difficulty_chosen_for_one_map_ends_with_its_result()
    {
        _slot.CurrentMapDifficulty = PlayerOptions.DifficultyMode.Shield;
        Clear("Ch6_Map7", 1, 1, 1, 1, next: Const.EndingMapID);
        Assert.True(_slot.TempIsEnding);
        Assert.Equal(PlayerOptions.DifficultyMode.Shield, _slot.TempMapDifficulty);

        _slot.DiscardTempClearInfo();
        Assert.Equal(PlayerOptions.DifficultyMode.Normal, _slot.CurrentMapDifficulty);
        // Minus one marks that no clear time is at hand.
        Assert.Equal(("Ch6_Map7", false, -1), (_slot.CurrentMap, _slot.TempIsEnding, _slot.ClearedMapClearTimeMs));
    }

    [Fact]
    public void A_map_record_keeps_the_best_of_each()
    {
        Assert.False(_slot.SetMapRecord("", 1, 1));
        Assert.True(_slot.SetMapRecord("Ch1_Map1", 300, 10));
        Assert.False(_slot.SetMapRecord("Ch1_Map1", 400, 10));
        // Time and score improve separately: the slower 400 is dropped and the higher 20 is kept.
        Assert.True(_slot.SetMapRecord("Ch1_Map1", 400, 20));
        Assert.Equal((300, 20), (_slot.MapRecords["Ch1_Map1"].ClearTimeMs, _slot.MapRecords["Ch1_Map1"].Score));
    }

    /// <summary>
    /// Meeting a limit exactly counts. Within the strictest limit, the score is 4000 plus a tenth
    /// of the milliseconds left: 250,000 leaves 50,000, which gives 9000.
    /// </summary>
    [Theory]
    [InlineData(0, 3, 34_000)]
    [InlineData(250_000, 3, 9000)]
    [InlineData(300_000, 3, 4000)]
    [InlineData(350_000, 2, 6500)]
    [InlineData(500_000, 1, 3000)]
    [InlineData(700_000, 0, 1000)]
    public void The_clear_time_gives_score_and_rank(int time, int rank, int score)
    {
        var map = new MapSO.Data { ScoreClearMsTimes = [600_000, 420_000, 300_000] };
        map.GetScoreAndRankFromTime(time, out var gotScore, out var gotRank);
        Assert.Equal((rank, score), (gotRank, gotScore));
    }

    /// <summary>
    /// Each secret point adds a fifth of the score, so 1000 with two becomes 1400, and the shield
    /// makes that 700. Half of 9001 loses its fraction.
    /// </summary>
    [Theory]
    [InlineData(1000, 2, false, 1400)]
    [InlineData(1000, 2, true, 700)]
    [InlineData(9000, 2, false, 12_600)]
    [InlineData(9000, 3, false, 14_400)]
    [InlineData(9001, 0, true, 4500)]
    public void Secret_points_raise_the_score_and_the_shield_halves_it(int score, int secretPoints, bool shield, int final)
    {
        var difficulty = shield ? PlayerOptions.DifficultyMode.Shield : PlayerOptions.DifficultyMode.Normal;
        Assert.Equal(final, MapSO.Data.GetFinalScore(score, secretPoints, difficulty));
    }
}
