namespace Tests;

/// <summary>The wrong moves that the walkthroughs of the second chapter never make.</summary>
public class CisternPuzzleTests
{
    [Fact]
    public void The_last_pad_keeps_its_ball_while_the_partner_is_in_the_line_of_fire()
    {
        using var game = GameDriver.Enter("Ch2_Map4");
        var player = game.StartIn("Area3");
        player.PullIn("Fetters");
        player.GoTo("Panel", right: 3.6f, ahead: 1);
        player.PutDown("Panel");
        player.GoTo("LaunchPad", ahead: -4);
        player.Load("FirstBall", "LaunchPad");
        player.Use("LaunchPad/Drum");
        player.Wait(seconds: 3);

        Assert.Equal("Off", game.Machine("FrontJar").ActiveState);
        Assert.NotNull(game.The<LaunchPad>("Area3").Load);
        Assert.Contains("VO_P0001_DontFire_01", game.Sounds);
    }

    [Fact]
    public void A_stone_lost_behind_the_shutter_returns_to_the_socket_that_opens_it()
    {
        using var game = GameDriver.Enter("Ch2_Map1");
        game.StartIn("Area3");
        game.Health.SetInvincibleMode(true);
        game.Object("Area3/SquareStone").Transform.Position = game.Object("Bottom").Transform.PointToWorld(new(-8, 0.5f, 2));

        game.RunUntil(() => game.Machine("Bottom/Shutter").ActiveState == "On", seconds: 14);
    }

    [Fact]
    public void A_strong_gong_refuses_a_single_spirit()
    {
        using var game = GameDriver.Enter("Ch2_Map3");
        var player = game.StartIn("Area1");
        player.GoTo("PlayerStart", right: -1, ahead: 4.6f);
        player.Shoot("LeftCharger", "Gong/Disc");
        player.Wait(seconds: 1.5f);

        Assert.Contains("SE_COMMON_BARRIER", game.Sounds);
        Assert.DoesNotContain("SE_MAP_GONG", game.Sounds);
        Assert.Contains("VO_P0001_HintTwins_01", game.Sounds);
    }

    [Fact]
    public void The_hints_at_the_bucket_follow_the_stage_of_the_puzzle()
    {
        using var game = GameDriver.Enter("Ch2_Map1");
        var player = game.StartIn("Area2");

        ExpectHint("Panel");
        player.PullIn("Fetters");
        player.GoTo("Panel", ahead: -3.6f);
        player.PutDown("Panel");
        ExpectHint("Stone");
        player.GoTo("SpoutView");
        player.Carry("RoundStone", to: "RoundSocket/Seat");
        ExpectHint("Console");
        for (var i = 0; i < 2; i++)
        {
            player.Use("Panel/Console");
            player.Wait(seconds: 3);
        }
        ExpectHint("Bucket");

        void ExpectHint(string name)
        {
            var heard = game.Sounds.Count;
            string? NextHint() => game.Sounds.Skip(heard).FirstOrDefault(id => id.StartsWith("VO_P0001_Hint"));
            player.Wait(() => NextHint() != null);
            Assert.Equal($"VO_P0001_Hint{name}_01", NextHint());
        }
    }

    [Fact]
    public void Gongs_stay_struck_and_lamps_lit_in_a_resumed_game()
    {
        using var game = GameDriver.Boot();
        game.ContinueFirstSlot("Ch2_Map3");
        game.RunUntil(() => Map.Current?.MapID == "Ch2_Map3", seconds: 30).Arrive();
        game.StartIn("Area2");
        game.Run(seconds: 2);

        game.Kill().ContinueFirstSlot("Ch2_Map3");
        game.RunUntil(() => Map.Current?.MapID == "Ch2_Map3", seconds: 30).Arrive().Run(seconds: 1);

        Assert.True(game.Object("Area1/Gong/Disc/Rays").Active);
        Assert.True(game.Object("Area1/GongLamps/Flames").Active);
        Assert.False(game.Object("Area2/Gong/Disc/Rays").Active);
    }

    [Fact]
    public void A_screen_keeps_the_Masks_bullets_off_the_partner_until_it_wears_down()
    {
        using var game = GameDriver.Enter("Ch2_Map2");
        var player = game.StartIn("Area1");
        player.PullIn("Fetters");
        player.GoTo("Seal", ahead: -3.8f);
        player.PutDown("Seal");
        var wall = game.The<ShieldWall>("Area1");
        player.Wait(() => !wall.IsStanding, seconds: 90);

        Assert.True(game.Health.IsFullHealth);
    }
}
