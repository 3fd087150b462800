using Content;

namespace Tests;

/// <summary>The game as far as it goes, played from the title by somebody who has head and hands.</summary>
public sealed class StoryTests : IDisposable
{
    /// <summary>Where the game is torn down in the middle of a map, and goes on with what it has saved.</summary>
    static readonly string[] Breaks = ["Ch1_Map1/Area3", "Ch3_Map6/Area4"];

    readonly GameDriver _game = GameDriver.Boot();

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData(typeof(HeadsetScriptedPlayer))]
    [InlineData(typeof(DesktopScriptedPlayer))]
    [InlineData(typeof(WarpScriptedPlayer))]
    public void From_the_title_through_every_map_and_its_result(Type player)
    {
        ScriptedPlayer SitDown()
        {
            SaveDataManager.Instance.SystemData.PlayerMoveMode = player == typeof(WarpScriptedPlayer) ? PlayerOptions.MoveMode.WarpMove : PlayerOptions.MoveMode.FreeMove;
            return (ScriptedPlayer)Activator.CreateInstance(player, _game)!;
        }
        var traveller = SitDown();
        traveller.Choose("Slot1/Sign/Open");
        foreach (var recipe in Recipes.All)
        {
            Arrive(recipe.Id);
            for (var i = 0; i < recipe.Areas.Length; i++)
            {
                var area = $"Area{recipe.FirstArea + i}";
                if (Breaks.Contains($"{recipe.Id}/{area}"))
                {
                    _game.Kill();
                    traveller = SitDown();
                    traveller.Choose("Slot1/Sign/Open");
                    Arrive(recipe.Id);
                }
                traveller.Area = area;
                Walkthrough.Play(recipe.Areas[i], traveller);
            }
            if (!recipe.IsFirstHalf) AssertResult(traveller);
        }
        Arrive(Recipes.All[^1].Next);
        Assert.Single(_game.Sounds, s => s.StartsWith("VO_P0001_SecretPoint"));
        traveller.Choose("Board/Title");
        Arrive(Const.MainMapID);
        traveller.Choose("Exit/Sign/Quit");
        Assert.True(Loop.IsQuitting);
        Assert.Empty(_game.Errors);
    }

    void Arrive(string map) => _game.RunUntil(() => Map.Current?.MapID == map, seconds: 30).Arrive();

    /// <summary>A practised player finds both secret points and wins all stars.</summary>
    void AssertResult(ScriptedPlayer traveller)
    {
        var room = _game.The<MapResultRoom>();
        _game.RunUntil(() => room.Object.Active && !ScreenFade.IsPlaying(), seconds: 20);
        var result = SaveDataManager.Instance.GetCurrentUserData()!.TempClearInfo!;
        Assert.Equal((2, Const.MapRankMax), (result.SecretPoint, result.Rank));
        GameManager.Instance.MapManager.GetMapDataByID(SaveDataManager.Instance.GetCurrentUserData()!.TempCurrentMap!)!.GetScoreAndRankFromTime(result.ClearTimeMs, out var score, out _);
        Assert.Equal(MapSO.Data.GetFinalScore(score, result.SecretPoint, PlayerOptions.DifficultyMode.Normal), result.Score);
        Assert.Equal(PlayerPartnerBond.State.Normal, Player.Instance.PlayerPartnerBond!.CurrentState);
        traveller.Choose("Next");
    }
}
