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
        foreach (var areaId in game.All<Area>().Where(a => a._PlayerStartPoint != null).Select(a => a.ID))
        {
            if (HasLeftMap()) game.Arrive().GoTo(mapId);
            var area = game.All<Area>().Single(a => a.ID == areaId);
            var lowest = area.Transform.Position.Y - MaxDropMetres;
            if (!area.IsStarted) area.JumpTo();
            for (var inputs = 0; inputs < 200; inputs++)
            {
                game.Health.Cure(100);
                while (Player.Instance._PlayerOption.IsOpen()) game.Press(KeyCode.Escape);
                player.Act();
                if (HasLeftMap()) break;
                Assert.True(Player.Instance.Transform.Position.Y > lowest && Partner.Instance.Transform.Position.Y > lowest,
                    $"in {area.Name} after {inputs} inputs: {Player.Instance.Transform.Position} {Partner.Instance.Transform.Position}");
            }
        }

        // She may be lost to the dark ball, which ends the map; the next area is then played in a new one.
        bool HasLeftMap() => GameManager.Instance.IsLoading || Map.Current?.MapID != mapId;
    }
}
