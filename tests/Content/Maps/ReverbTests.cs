namespace Tests;

public sealed class ReverbTests
{
    public static TheoryData<string> IndoorMaps => [.. MapRecipes.All.Where(recipe => recipe.IsIndoors).Select(recipe => recipe.Id)];

    /// <summary>In one straight line from area to area, through doors and walls.</summary>
    [Theory]
    [MemberData(nameof(IndoorMaps))]
    public void Indoors_sounds_reverberate_everywhere_but_on_a_doorstep(string map)
    {
        const float StepMetres = 0.1f, DoorstepMetres = 0.35f;
        using var game = GameDriver.Enter(map);
        var position = Player.Instance.Transform.Position;
        var silentMetres = 0f;
        foreach (var area in Map.Current!._Areas)
            for (var start = area._PlayerStartPoint!.Position; position != start;)
            {
                Player.Instance.WarpTo(position = Maths.MoveTowards(position, start, StepMetres), Quaternion.Identity);
                game.Step();
                silentMetres = Player.Instance.CurrentSoundEnvironment == Const.SoundEnvironment.Default ? silentMetres + StepMetres : 0;
                Assert.InRange(silentMetres, 0, DoorstepMetres);
            }
        Assert.NotEqual(0, Audio.Reverb.Gain);
    }

    [Fact]
    public void A_dome_reverberates_and_the_open_air_outside_does_not()
    {
        using var game = GameDriver.Enter("Ch6_Map5");
        Assert.Equal(Const.SoundEnvironment.IndoorStrongReverb, Player.Instance.CurrentSoundEnvironment);
        Map.Current!._Areas[1].JumpTo();
        game.Run(seconds: 3);
        Assert.Equal(0, Audio.Reverb.Gain);
    }
}
