namespace Tests;

/// <summary>The first room, played from the title on.</summary>
public class YardTests
{
    [Fact]
    public void Whoever_steps_on_the_stone_opens_the_gate()
    {
        using var game = GameDriver.Boot();
        game.RightHand.AimAt("Gimmicks/Sign/Open");
        game.Run(seconds: 0.3f);
        game.RightHand.Press(Button.Trigger);
        game.RunUntil(() => GameManager.Instance.IsLoading).Arrive();
        Assert.Contains("Step on the stone,\nand a crate opens the way.", game.Texts);

        game.Run(seconds: 3);
        Assert.Equal("Off", game.Machine("Yard/Door").ActiveState);
        Player.Instance.Transform.Position = new Vector3(-4.4f, 0, 6);
        game.RunUntil(() => game.Machine("Yard/Door").ActiveState == "On", seconds: 8);
        Assert.Empty(game.Errors);
    }
}
