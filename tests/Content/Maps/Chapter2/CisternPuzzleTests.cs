namespace Tests;

/// <summary>The wrong moves that the walkthroughs of the second chapter never make.</summary>
public class CisternPuzzleTests
{
    [Fact]
    public void The_last_pad_keeps_its_ball_while_the_partner_is_in_the_line_of_fire()
    {
        using var game = GameDriver.Enter("Ch2_Map4");
        var player = StartIn(game, "Area3");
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
        StartIn(game, "Area3");
        game.Health.SetInvincibleMode(true);
        game.Object("Area3/SquareStone").Transform.Position = game.Object("Bottom").Transform.PointToWorld(new(-8, 0.5f, 2));

        game.RunUntil(() => game.Machine("Bottom/Shutter").ActiveState == "On", seconds: 14);
    }

    [Fact]
    public void A_strong_gong_refuses_a_single_spirit()
    {
        using var game = GameDriver.Enter("Ch2_Map3");
        var player = StartIn(game, "Area1");
        player.GoTo("PlayerStart", right: -1, ahead: 4.6f);
        player.Shoot("LeftCharger", "Gong/Disc");
        player.Wait(seconds: 1.5f);

        Assert.Contains("SE_COMMON_BARRIER", game.Sounds);
        Assert.DoesNotContain("SE_MAP_GONG", game.Sounds);
    }

    [Fact]
    public void A_screen_keeps_the_Masks_bullets_off_the_partner_until_it_wears_down()
    {
        using var game = GameDriver.Enter("Ch2_Map2");
        var player = StartIn(game, "Area1");
        player.PullIn("Fetters");
        player.GoTo("Seal", ahead: -3.8f);
        player.PutDown("Seal");
        var wall = game.The<ShieldWall>("Area1");
        player.Wait(() => !wall.IsStanding, seconds: 90);

        Assert.True(game.Health.IsFullHealth);
    }

    static HeadsetScriptedPlayer StartIn(GameDriver game, string name)
    {
        var area = game.Object(name).Get<Area>()!;
        var (partner, fetters) = (area._PartnerStartPoint!, area._FettersStartPoint!);
        SaveDataManager.Instance.SystemData.PlayerMoveMode = PlayerOptions.MoveMode.FreeMove;
        Player.Instance.WarpTo(area.Transform.Position, area.Transform.Rotation);
        Partner.Instance.Teleport(partner.Position, partner.Rotation, fetters.Position, fetters.Rotation);
        var player = new HeadsetScriptedPlayer(game) { Area = name };
        player.Wait(seconds: 1);
        return player;
    }
}
