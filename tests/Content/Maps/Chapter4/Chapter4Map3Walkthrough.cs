namespace Tests;

public sealed class Chapter4Map3Walkthrough() : Walkthrough(Chapter4Map3.Recipe, BrambleRim, RootPit, player => player.FinishAtGoal())
{
    static void BrambleRim(ScriptedPlayer player)
    {
        player.Fight();
        player.GoTo("FireCharger", right: 1, ahead: 3);
        player.Use("FireCharger");
        player.GoTo("SecretView");
        player.Use("SecretTarget");
        player.GoTo("PlayerStart", ahead: 6);
        player.PullIn("Fetters");
        player.GoToNextArea();
    }

    static void RootPit(ScriptedPlayer player)
    {
        player.GoTo("Lane", right: -2.5f);
        player.PutDown("Lane", right: 1);
        player.Fight();
        player.Fight("Mobs/SecondWave/Fight");
        player.GoTo("SecretView");
        player.Shoot("Charger45", "SecretTarget");
        player.GoTo("Lane", right: -2.5f);
        player.PullIn("Fetters");
        player.GoToNextArea();
    }

    [Fact]
    public void Thorns_warn_and_then_sprout_under_her()
    {
        using var game = GameDriver.Enter("Ch4_Map3");
        foreach (var fight in game.All<Fight>()) fight.Object.SetActive(false);
        Player.Instance.WarpTo(new(-2, 0, 4), Quaternion.Identity);
        game.RunUntil(() => game.Sounds.Contains("SE_MAP_RING_WARN"), seconds: 4).Run(seconds: 4.5f);
        Assert.True(game.Health.IsFullHealth);
        game.Run(seconds: 1.5f);
        Assert.False(game.Health.IsFullHealth);
    }

    [Theory]
    [InlineData(0, 4.5f, true)]
    [InlineData(-SunkenLanePiece.Depth, 9, false)]
    public void The_bough_strikes_on_high_ground_but_not_in_the_lane(float height, float distance, bool isHit)
    {
        using var game = GameDriver.Enter("Ch4_Map3");
        Map.Current!._Areas[1].JumpTo();
        game.Step(2);
        foreach (var fight in game.All<Fight>()) fight.Object.SetActive(false);
        Player.Instance.WarpTo(game.Object("Bough").Transform.PointToWorld(new(0, height, -distance)), Quaternion.Identity);
        game.Run(seconds: 13);
        Assert.Equal(isHit, !game.Health.IsFullHealth);
    }
}
