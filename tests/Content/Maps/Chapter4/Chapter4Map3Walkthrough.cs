namespace Tests;

public sealed class Chapter4Map3Walkthrough() : Walkthrough(Chapter4Map3.Recipe, BrambleRim, RootPit, player => player.FinishAtGoal())
{
    static void BrambleRim(ScriptedPlayer player)
    {
        player.Fight();
        player.GoTo("FireCharger", right: 1, ahead: 3);
        player.FindSecret("FireCharger");
        player.LeaveByBridge();
    }

    static void RootPit(ScriptedPlayer player)
    {
        player.GoTo("Lane", right: -2.5f);
        player.PutDown("Lane", right: 1);
        player.Fight();
        player.Fight("Mobs/SecondWave/Fight");
        player.GoTo("SecretView");
        player.Shoot("Charger-45", "SecretTarget");
        player.GoTo("Lane", right: -2.5f);
        player.PullIn("Fetters");
        player.GoToNextArea();
    }

    [Fact]
    public void Thorns_wait_for_the_player_to_set_out_then_warn_and_sprout_under_her()
    {
        using var game = GameDriver.Enter("Ch4_Map3");
        foreach (var fight in game.All<Fight>()) fight.Object.SetActive(false);
        game.Run(seconds: 10);
        Assert.DoesNotContain("SE_MAP_RING_WARN", game.Sounds);
        Player.Instance.WarpTo(new(-2, 0, 4), Quaternion.Identity);
        game.RunUntil(() => game.Sounds.Contains("SE_MAP_RING_WARN"), seconds: 4).Run(seconds: 4.5f);
        Assert.True(game.Health.IsFullHealth);
        game.Run(seconds: 1.5f);
        Assert.False(game.Health.IsFullHealth);
    }

    [Fact]
    public void Thorns_leave_her_alone_while_she_heals_the_player()
    {
        using var game = GameDriver.Enter("Ch4_Map3");
        var player = game.StartIn("Area1");
        foreach (var fight in game.All<Fight>()) fight.Object.SetActive(false);
        Player.Instance.WarpTo(new(-2, 0, 4), Quaternion.Identity);
        player.Wait(() => game.Sounds.Contains("SE_MAP_RING_WARN"), seconds: 8);
        game.Health.DamagePlayer(80, HealthSystem.DamageSource.Gimmick, Vector3.Zero, Quaternion.Identity, ignoreShieldMode: true);
        player.GetCured();
        Assert.DoesNotContain("SE_MAP_THORNS_SPROUT", game.Sounds);
    }

    [Fact]
    public void Thorns_wake_when_the_player_fells_a_mob_from_the_landing()
    {
        using var game = GameDriver.Enter("Ch4_Map3");
        var player = game.StartIn("Area1");
        Battlefield.Kill(game.All<Mob>().First(mob => mob.Object.Active));
        player.Wait(() => game.Sounds.Contains("SE_MAP_RING_WARN"), seconds: 8);
    }

    [Fact]
    public void Thorns_and_bough_rest_in_a_game_that_resumes_past_them()
    {
        using var game = GameDriver.Enter("Ch4_Map3");
        foreach (var area in Map.Current!._Areas[..2]) area.ClearArea();
        game.Run(seconds: 3);
        Player.Instance.WarpTo(new(-2, 0, 4), Quaternion.Identity);
        game.Run(seconds: 10);
        Assert.DoesNotContain("SE_MAP_RING_WARN", game.Sounds);
        Assert.Equal("Dead", game.Machine("Area2/SproutingThorns").ActiveState);
        Assert.Equal("Rest", game.Machine("Bough").ActiveState);
    }

    [Theory]
    [InlineData(0, 4.5f, true)]
    [InlineData(-SunkenLanePiece.LaneDepth, 9, false)]
    // On the scratch beside the lane, and between it and the lane.
    [InlineData(-0.6f, 11.45f, true)]
    [InlineData(-0.87f, 10.8f, false)]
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
