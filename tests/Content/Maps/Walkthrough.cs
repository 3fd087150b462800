namespace Tests;

/// <summary>
/// The solution of one map, as one script for each area. A subclass inherits the test below, so each map passes or fails on its own.
/// </summary>
public abstract class Walkthrough(MapRecipe recipe, params Action<ScriptedPlayer>[] areas)
{
    public MapRecipe Recipe => recipe;
    public Action<ScriptedPlayer>[] Areas => areas;

    public static Walkthrough Of(MapRecipe map) =>
        typeof(Walkthrough).Assembly.GetTypes()
            .Where(type => type.IsSubclassOf(typeof(Walkthrough)) && !type.IsAbstract)
            .Select(type => (Walkthrough)Activator.CreateInstance(type)!)
            .SingleOrDefault(walkthrough => walkthrough.Recipe == map)
        ?? throw new KeyNotFoundException($"{map.Id} has no walkthrough.");

    [Theory]
    [InlineData(ControlScheme.Headset, false)]
    [InlineData(ControlScheme.Desktop, true)]
    [InlineData(ControlScheme.DesktopWarp, false)]
    public void Can_be_played_to_its_goal(ControlScheme controls, bool restartsInEveryArea)
    {
        // Bosses are beaten unhurt here, so other seeds would show nothing new.
        var seeds = recipe.IsBossMap ? 1 : RunLength.Of(brief: 1, full: 10);
        var lostFights = new List<string>();
        for (var seed = 1u; seed <= seeds; seed++)
        {
            using var run = new Playthrough(controls, seed);
            run.Game.ContinueFirstSlot(recipe.Id);
            try
            {
                run.Play(this, restartsInEveryArea);
                // Without a fight, other seeds would show nothing new either.
                if (!run.Game.Sounds.Contains("SE_MOB_KILL_SMALL")) break;
            }
            catch (LostFightException lost)
            {
                lostFights.Add($"Seed {seed}: {lost.Message}");
            }
        }
        Assert.True(lostFights.Count <= seeds / 10, string.Join('\n', lostFights));
    }
}
