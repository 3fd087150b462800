namespace Tests;

/// <summary>Every fight of the story on Normal, played by a beginner with mouse and keyboard.</summary>
public sealed class StoryFightTests
{
    static readonly string[] MapsWithFights =
    [
        "Ch1_Map2", "Ch1_Map3", "Ch2_Map1", "Ch2_Map2", "Ch2_Map4", "Ch3_Map2", "Ch3_Map3", "Ch3_Map4", "Ch3_Map6",
        "Ch4_Map2", "Ch4_Map3", "Ch4_Map4", "Ch5_Map2", "Ch5_Map3", "Ch5_Map4", "Ch6_Map1", "Ch6_Map2", "Ch6_Map3",
    ];

    /// <summary>A brief run plays only the hardest.</summary>
    public static TheoryData<string> Maps => [.. RunLength.IsLong ? MapsWithFights : ["Ch3_Map3", "Ch4_Map4", "Ch5_Map4"]];

    [Theory]
    [MemberData(nameof(Maps))]
    public void A_beginner_keeps_a_third_of_the_health_in_nine_fights_of_ten(string map)
    {
        var recipe = Array.Find(MapRecipes.All, recipe => recipe.Id == map)!;
        var seeds = RunLength.Of(brief: 1, full: 10);
        var closeFights = new List<string>();
        for (var seed = 1u; seed <= seeds; seed++)
        {
            using var run = new Playthrough(ControlScheme.Desktop, seed, isBeginner: true);
            run.Game.ContinueFirstSlot(map);
            try
            {
                run.Play(Walkthrough.Of(recipe));
            }
            catch (LostFightException) { }
            Assert.NotEmpty(run.Bot.Fights);
            foreach (var (fight, lowestHealth) in run.Bot.Fights)
                if (lowestHealth < 33) closeFights.Add($"Seed {seed}: {fight} left {lowestHealth} health.");
        }
        Assert.True(closeFights.Count <= seeds / 10, string.Join('\n', closeFights));
    }
}
