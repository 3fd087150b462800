namespace Tests;

/// <summary>Random mouse and keyboard input in every area of the story's maps.</summary>
public sealed class RandomMapPlayTests
{
    const float MaxDropMetres = 30;

    public static TheoryData<string> Maps =>
        [.. MapRecipes.All.Take(RunLength.Of(brief: 1, full: MapRecipes.All.Length)).Select(r => r.Id)];

    [Theory]
    [MemberData(nameof(Maps))]
    public void Random_input_raises_no_error_and_nobody_falls(string mapId)
    {
        using var game = GameDriver.Enter(mapId);
        var player = new RandomPlayer(game, seed: 5);
        var map = Map.Current!;
        foreach (var area in game.All<Area>().Where(a => a._PlayerStartPoint != null))
        {
            var lowest = area.Transform.Position.Y - MaxDropMetres;
            if (!area.IsStarted) area.JumpTo();
            for (var inputs = 0; inputs < 200; inputs++)
            {
                // She may be lost, which ends the map.
                if (Map.Current != map || GameManager.Instance.IsLoading) return;
                game.Health.Cure(100);
                while (Player.Instance._PlayerOption.IsOpen()) game.Press(KeyCode.Escape);
                player.Act();
                Assert.True(Player.Instance.Transform.Position.Y > lowest && Partner.Instance.Transform.Position.Y > lowest,
                    $"in {area.Name} after {inputs} inputs: {Player.Instance.Transform.Position} {Partner.Instance.Transform.Position}");
            }
        }
    }
}
