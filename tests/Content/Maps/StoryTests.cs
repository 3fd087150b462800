namespace Tests;

/// <summary>All walkthroughs in one game, for faults that carry over from one map to the next.</summary>
public sealed class StoryTests
{
    /// <summary>Each map's own test already covers every control scheme, so a brief run takes only one.</summary>
    public static TheoryData<ControlScheme> Schemes => RunLength.IsLong ? [.. Enum.GetValues<ControlScheme>()] : [ControlScheme.Desktop];

    [Theory]
    [MemberData(nameof(Schemes))]
    public void From_the_title_through_every_map_and_back(ControlScheme controls)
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
        run.Bot.Choose("Map/Board/Title");
        run.WaitForMap(Const.MainMapID);
        run.Bot.Choose("TitlePage/Buttons/Quit");
        Assert.True(Loop.IsQuitting);
    }
}
