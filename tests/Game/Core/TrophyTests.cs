/*
 * Checks how conditions become trophy progress, how that progress reaches the platform service and
 * how wins are shown. Count feeds the manager, Saved reads the progress in the game's own data and
 * AtService asks the service, so a test can tell the two records apart. The service answers during
 * Loop.Step, which is why steps stand between a request and its check. Begin can run again after
 * Loop.End to imitate a restart on the same folder.
 */
using static Game.TrophySettingSO;

namespace Tests;

public sealed class TrophyTests : IDisposable
{
    /// <summary>
    /// Stays the same across a second Begin, which therefore finds the files that the first one
    /// left.
    /// </summary>
    readonly string _folder = Directory.CreateTempSubdirectory("trophies").FullName;
    TrophyManager _trophies = null!;

    public TrophyTests() => Begin();

    public void Dispose()
    {
        Loop.End();
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>
    /// The order matters: the save folder and the service are set up first, and one step lets the
    /// service finish starting before the manager is created. The names given to Define are the ids
    /// in the table below.
    /// </summary>
    void Begin()
    {
        SavedGame.Begin(_folder);
        PlatformService.Define(["Both", "Rank", "Mobs", "Shelf"]);
        PlatformService.Initialize(() => { });
        Loop.Step();
        // Shelf needs three completed trophies, which are just the other three with an id. The row
        // without an id has no counterpart at the service.
        SceneObject.Create("Trophies", o => _trophies = o.Add(new TrophyManager
        {
            _TrophySettingSO = new TrophySettingSO
            {
                _List =
                [
                    new() { Id = "Both", Type = TrophyType.Condition, ConditionIds = ["A", "B"], ConditionCount = 2 },
                    new() { Type = TrophyType.Condition, ConditionCount = 1 },
                    new() { Id = "Rank", Type = TrophyType.MapRank, ConditionIds = ["Ch1_Map1"], ConditionCount = 3 },
                    new() { Id = "Mobs", Type = TrophyType.MobDefeated, ConditionCount = 3, HasProgress = true },
                    new() { Id = "Shelf", Type = TrophyType.TrophyCount, ConditionCount = 3 },
                ],
            },
        }));
    }

    void Count(TrophyType type, string condition = "", int count = 1) => _trophies.UpdateTrophyProgress(new(type, condition, count));

    /// <summary>
    /// A trophy without an entry gives (0, false), the same as one with an entry that has not
    /// begun.
    /// </summary>
    static (int, bool) Saved(string id) =>
        SaveDataManager.Instance.SystemData.TrophyProgressList.Find(t => t.Id == id) is { } found
            ? (found.CurrentCount, found.IsCompleted) : default;

    static Achievement AtService(string id)
    {
        Achievement found = default;
        PlatformService.GetAchievements(reply => found = reply.Value.Find(a => a.Name == id));
        // The reply comes only with the next frame; without this step the default value would be
        // returned. The step also gives unlocks that are still waiting a frame to go out.
        Loop.Step();
        return found;
    }

    [Fact]
    public void Each_trophy_type_counts_by_its_rule_and_completions_count_for_meta_trophies()
    {
        // A condition counts once however often it is met, so A twice gives 1 and only B brings
        // the 2 that Both needs.
        Count(TrophyType.Condition, "A");
        Count(TrophyType.Condition, "A");
        Assert.Equal((1, false), Saved("Both"));
        Count(TrophyType.Condition, "B");
        Assert.Equal((2, true), Saved("Both"));

        // A rank is not added up; the best one stays. After 2 and then 1 the count is 2, and rank
        // 3 on Ch2_Map1 changes nothing because that map is not among the conditions.
        Count(TrophyType.MapRank, "Ch1_Map1", 2);
        Count(TrophyType.MapRank, "Ch1_Map1", 1);
        Count(TrophyType.MapRank, "Ch2_Map1", 3);
        Assert.Equal((2, false), Saved("Rank"));
        Count(TrophyType.MapRank, "Ch1_Map1", 3);
        Assert.Equal((3, true), Saved("Rank"));

        Assert.Equal((2, false), Saved("Shelf"));
        // Four times 5 makes 20, but the count stops at the 3 required. Shelf goes from 2 to 3, so
        // the repeated calls after completion don't count Mobs again.
        for (var i = 0; i < 4; i++) Count(TrophyType.MobDefeated, count: 5);
        Assert.Equal((3, true), Saved("Mobs"));
        Assert.Equal((3, true), Saved("Shelf"));
        Assert.True(AtService("Both").IsUnlocked && AtService("Rank").IsUnlocked && AtService("Shelf").IsUnlocked);
    }

    [Fact]
    public void Two_mobs_in_one_frame_count_as_two_at_the_service()
    {
        Count(TrophyType.MobDefeated);
        // No step lies between the two counts, so the service must not lose one of them by
        // receiving the same total twice.
        Count(TrophyType.MobDefeated);
        Loop.Step();
        Assert.Equal(2, AtService("Mobs").Count);
    }

    [Fact]
    public void An_unlock_missed_in_an_outage_is_sent_again()
    {
        PlatformService.Outage = new ServiceError(1, "Closed for today.", 503);
        Count(TrophyType.Condition, "A");
        Count(TrophyType.Condition, "B");
        Loop.Step();
        PlatformService.Outage = null;
        Assert.Equal((2, true), Saved("Both"));
        Assert.False(AtService("Both").IsUnlocked);

        // Both is already complete in the saved data and A is not new, yet meeting the condition
        // again must repeat the unlock that the service missed.
        Count(TrophyType.Condition, "A");
        Loop.Step();
        Assert.True(AtService("Both").IsUnlocked);
    }

    [Fact]
    public void Completions_outlive_the_saved_games()
    {
        Count(TrophyType.Condition, "A");
        Count(TrophyType.Condition, "B");
        Count(TrophyType.MapRank, "Ch1_Map1", 3);
        Loop.End();
        // Removes the saved games but leaves the service's own file, so after the restart the
        // unlocks of Both and Rank are known only there. The sync brings the count for Shelf back
        // from 0 to 2.
        File.Delete(Path.Combine(_folder, "saves.json"));

        Begin();
        Assert.Equal((0, false), Saved("Shelf"));
        _trophies.SyncTrophyCountProgressWithRemote();
        Loop.Step();
        Assert.Equal((2, false), Saved("Shelf"));
    }

    [Fact]
    public void A_trophy_file_that_cannot_be_read_is_set_aside_and_the_game_starts()
    {
        Loop.End();
        var file = Path.Combine(_folder, "account.json");
        File.WriteAllText(file, "half a file");
        Begin();
        // The trouble is queued for later display, with the path of the file set aside. Its
        // content must be unchanged, while the service carries on with a new record.
        Assert.True(FailureReport.Current.StorageTroubles.TryDequeue(out var trouble));
        Assert.Equal((StorageTrouble.Kind.TrophiesSetAside, "half a file"), (trouble.What, File.ReadAllText(trouble.Path!)));
        Count(TrophyType.Condition, "A");
        Count(TrophyType.Condition, "B");
        Assert.True(AtService("Both").IsUnlocked);
    }

    [Fact]
    public void The_leaderboard_keeps_the_highest_score()
    {
        var replies = new List<(bool, bool)>();
        foreach (var score in new[] { 500, 400, 600 })
            LeaderboardUtils.WriteEntry("TotalScore", score, (success, updated) => replies.Add((success, updated)));
        Assert.Empty(replies);
        Loop.Step();
        // Each pair holds success and updated. A score of 400 after 500 is still a success but
        // does not replace the entry; 600 does.
        Assert.Equal([(true, true), (true, false), (true, true)], replies);
    }

    [Fact]
    public void Won_trophies_are_shown_one_after_the_other()
    {
        using var game = GameDriver.Scene("Boot").RunUntil(() => GameManager.IsExists && !GameManager.Instance.IsLoading, seconds: 30);
        var notice = game.The<TrophyNotice>();
        // Goes through the Instance of the booted game, whose trophy table knows these conditions;
        // the small table from Begin does not.
        TrophyManager.Instance.UpdateTrophyProgress(new(TrophyType.Condition, "LargeBulletDestroyed"));
        TrophyManager.Instance.UpdateTrophyProgress(new(TrophyType.Condition, "Ending"));

        // The game's clock stands still from here, so the notice must measure its time
        // independently of Clock.Scale. Both trophies are already won, and the second has to wait
        // until the first has had its _ShowTime.
        Clock.Scale = 0;
        Assert.Equal(("★ Out of the Sky", true), (notice._Text.Text, notice._Plate.Active));
        game.Run(notice._ShowTime + 0.1f);
        Assert.Equal(("★ The Story Told", true), (notice._Text.Text, notice._Plate.Active));
        game.Run(notice._ShowTime + 0.1f);
        Assert.False(notice._Plate.Active);
    }

    [Theory]
    [InlineData(false, "Both")]
    [InlineData(true, "Both Shelf")]
    public void A_condition_leads_to_its_trophies_and_on_request_to_those_that_count_them(bool isRecursive, string expected)
    {
        // The shelf also names itself, which must not loop.
        _trophies._TrophySettingSO.Get("Shelf").ConditionIds = ["Both", "Shelf"];
        // B belongs to Both, and Shelf names Both as a condition, so only the recursive search
        // goes on to Shelf.
        var found = _trophies.GetTrophyListByConditionId(TrophyType.Condition, "B", isRecursive);
        Assert.Equal(expected, string.Join(' ', found.Select(row => row.Id)));
    }
}
