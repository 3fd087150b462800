namespace Tests;

/// <summary>All walkthroughs in one game, for faults that carry over from one map to the next.</summary>
public sealed class StoryTests
{
    /// <summary>Each map's own test already covers every control scheme, so a brief run takes only one.</summary>
    public static TheoryData<ControlScheme> Schemes => RunLength.IsLong ? [.. Enum.GetValues<ControlScheme>()] : [ControlScheme.Desktop];

    [Theory]
    [MemberData(nameof(Schemes))]
    public void From_the_title_through_every_map_to_both_endings(ControlScheme controls)
    {
        var walkthroughs = Array.ConvertAll(MapRecipes.All, Walkthrough.Of);
        using var run = new Playthrough(controls);
        run.PressStart();
        run.Bot.Choose("EmptySlot1/Open");
        run.Bot.Choose("DifficultyPrompt/Normal");
        run.WaitForMap(Const.FirstMapID);
        var meeting = run.Game.The<EventSpot>("Meeting");
        run.Game.RunUntil(() => meeting is { IsStarted: true, IsRunning: false }, seconds: 30);
        foreach (var walkthrough in walkthroughs) run.Play(walkthrough);

        Assert.Single(run.Game.Sounds, s => s.StartsWith("VO_P0001_SecretPoint"));
        LeaveGameResult(run, "BGM_MOVIE_STAY", Const.CostumeType.BlackPriestess);
        Assert.False(SaveDataManager.Instance.SystemData.IsUnlockedAllCostumes());

        // With every secret point found, the last map now leads to the other ending.
        string[] toLastMap = ["Buttons/SaveData", "Slot1/Open", "Costume2", Const.LastMapID, "ConfirmStart/Start"];
        foreach (var button in toLastMap) run.Bot.Choose(button);
        run.Bot.Choose("DifficultyPrompt/Normal");
        run.Play(walkthroughs[^1]);
        LeaveGameResult(run, "BGM_MOVIE_LEAVE", Const.CostumeType.ModernGirl);

        EarnRemainingTrophies(run);
        run.Bot.Choose("TitlePage/Buttons/Quit");
        Assert.True(Loop.IsQuitting);
    }

    /// <summary>The story earns every trophy but the one for cures, which a good player hardly needs.</summary>
    static void EarnRemainingTrophies(Playthrough run)
    {
        run.Game.GoTo("Ch2_Map3");
        for (var cures = 0; cures < 3; cures++)
        {
            run.Game.Health.DamagePlayer(70, HealthSystem.DamageSource.Gimmick, Vector3.Zero, Quaternion.Identity, ignoreShieldMode: true);
            run.Bot.GetCured();
            run.Bot.Wait(seconds: 5);
        }
        var earned = SaveDataManager.Instance.SystemData.TrophyProgressList.Where(p => p.IsCompleted).Select(p => p.Id);
        Assert.Empty(TrophyManager.Instance.GetTrophyList().Select(t => t.Id).Except(earned));
        run.Game.GoTo(Const.MainMapID);
    }

    static void LeaveGameResult(Playthrough run, string endingMusic, Const.CostumeType reward)
    {
        Assert.Single(run.Game.Sounds, endingMusic);
        Assert.True(SaveDataManager.Instance.SystemData.IsUnlockedCostume(reward));
        run.Bot.Choose("Map/Board/Title");
        run.WaitForMap(Const.MainMapID);
    }
}
