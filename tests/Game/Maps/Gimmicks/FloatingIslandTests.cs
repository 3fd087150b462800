namespace Tests;

public class FloatingIslandTests
{
    [Theory]
    [InlineData(1, 1)]
    [InlineData(2, 2)]
    [InlineData(3, 3)]
    [InlineData(6, 6)]
    [InlineData(15, 15)]
    [InlineData(2.5f, 3)]
    public void An_island_docks_at_the_first_zero_of_its_wobble_from_the_move_time_on(float moveSeconds, float dockSeconds)
    {
        using var game = GameDriver.Scene(scene => scene.Create("Island", o => o.Add<FloatingIsland>()));
        var island = game.The<FloatingIsland>();
        var dock = SceneObject.Create("Dock", o => o.Transform.Position = new Vector3(10, 0, 0)).Transform;
        island.MoveTo(dock, moveSeconds, easingType: default);

        game.Run(seconds: dockSeconds - 0.1f);
        Assert.True(island.IsMoving);
        game.Run(seconds: 0.2f);
        Assert.False(island.IsMoving);
        Assert.Equal(dock.Position, island.Transform.Position);
    }
}
