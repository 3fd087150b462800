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
        // The drum also answers a spirit.
        game.Object("Area2/Charger").Transform.Position = player.Find("Aside").Transform.Position - Vector3.UnitZ * 6;
        player.Shoot("Area2/Charger", "LaunchPad/Drum");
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
        // Behind the fight's screen, a lost stone would simply respawn.
        game.Machine("Bottom/FoldingScreen").Send(Kit.Activate);
        game.Object("Area3/LastStone").Transform.Position = game.Object("Bottom").Transform.PointToWorld(new(-8, 0.5f, 2));

        game.RunUntil(() => game.Machine("Bottom/Shutter").ActiveState == "On", seconds: 14);
    }

    [Theory]
    [InlineData("Area1", "FirstStone", "Area2/RoundSocket")]
    [InlineData("Area2", "SquareStone", "Bottom/InnerSocket")]
    [InlineData("Area3", "LastStone", "Area2/SquareSocket")]
    public void A_stone_that_falls_on_the_socket_of_another_storey_comes_back(string area, string name, string socket)
    {
        using var game = GameDriver.Enter("Ch2_Map1");
        game.StartIn(area);
        var stone = game.Object($"{area}/{name}");
        stone.SetActive(true);
        game.Run(seconds: 1);
        var home = stone.Transform.Position;

        stone.Transform.Position = game.Object(socket).Transform.Position + Vector3.UnitY * 1.5f;
        game.Run(seconds: 4);

        Assert.True(stone.Get<Grabbable>()!.IsEnabled);
        Assert.InRange(Vector3.Distance(stone.Transform.Position, home), 0, 2);
    }

    [Fact]
    public void The_goal_of_the_well_does_not_keep_fetters_that_are_lowered_from_a_gallery()
    {
        using var game = GameDriver.Enter("Ch2_Map1");
        var player = game.StartIn("Area2");
        player.PullIn("Fetters");
        var fetters = Partner.Instance.Fetters.Grabbable;
        player.PutDown("PlayerStart", ahead: 3);

        fetters.Transform.Position = game.Object("Goal").Transform.Position + Vector3.UnitY;
        game.Run(seconds: 5);

        Assert.True(fetters.IsEnabled);
    }

    [Fact]
    public void A_stone_dropped_over_the_wall_onto_the_inner_socket_opens_only_the_shutter()
    {
        using var game = GameDriver.Enter("Ch2_Map1");
        game.StartIn("Area3");
        game.Health.SetInvincibleMode(true);
        game.Machine("Bottom/FoldingScreen").Send(Kit.Activate);
        game.Object("Area3/LastStone").Transform.Position = game.Object("InnerSocket").Transform.Position + Vector3.UnitY * 2;

        game.RunUntil(() => game.Machine("Bottom/Shutter").ActiveState == "On", seconds: 14);

        Assert.Equal("Off", game.Machine("Bottom/Door").ActiveState);
    }

    [Fact]
    public void A_partner_dropped_onto_a_sunken_isle_comes_back()
    {
        using var game = GameDriver.Enter("Ch2_Map3");
        var player = game.StartIn("Area1");
        player.PullIn("Fetters");
        player.GoTo("PlayerStart", ahead: 9.5f);
        player.Drop("MovingIsle");
        player.Wait(seconds: 3);

        Assert.InRange(Partner.Instance.Fetters.Transform.Position.Y, -0.1f, 0.5f);
    }

    [Fact]
    public void A_pad_refuses_the_ball_of_another_hall()
    {
        using var game = GameDriver.Enter("Ch2_Map4");
        var pad = game.The<LaunchPad>("Area1");
        var ball = game.Object("Area2/FirstBall").Transform;
        var home = ball.Position;

        ball.Position = pad.Cradle.Position;
        game.Run(seconds: 4);

        Assert.Null(pad.Load);
        Assert.InRange(Vector3.Distance(ball.Position, home), 0, 2);
    }

    [Fact]
    public void A_strong_gong_refuses_a_single_spirit()
    {
        using var game = GameDriver.Enter("Ch2_Map3");
        var player = game.StartIn("Area1");
        player.GoTo("PlayerStart", right: -1, ahead: 4.6f);
        player.Shoot("LeftCharger", "Gong/Disc");
        player.Wait(seconds: 4);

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
        player.CarryPartnerTo("Panel", ahead: -3.6f);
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
    public void A_hint_that_a_busy_player_has_walked_away_from_waits_for_them()
    {
        using var game = GameDriver.Enter("Ch2_Map1");
        var player = game.StartIn("Area2");
        var lift = game.Object("Area2/Lift").Transform.Position;
        bool HasHeard() => game.Sounds.Contains("VO_P0001_HintLift_01");

        Player.Instance.WarpTo(lift - Vector3.UnitX * 2, Quaternion.Identity);
        player.Use("Charger");
        game.Run(seconds: 14);
        Player.Instance.WarpTo(player.Find("SpoutView").Transform.Position, Quaternion.Identity, releaseSpirit: true);
        game.Run(seconds: 10);
        Assert.False(HasHeard());

        Player.Instance.WarpTo(lift - Vector3.UnitX * 2, Quaternion.Identity);
        game.RunUntil(HasHeard);
    }

    [Fact]
    public void The_toys_at_the_bottom_of_the_well_appear_once_the_player_has_left_the_lift_and_let_him_reach_the_chargers()
    {
        const float Reach = 1;
        using var game = GameDriver.Enter("Ch2_Map1");
        var player = game.StartIn("Area3");
        var cage = game.Object("Area2/Lift").Get<Elevator>()!._UpLocator.Transform.Position;
        foreach (var offset in (Vector3[])[new(-Reach, 0, 0), new(Reach, 0, 0), new(0, 0, -Reach), new(0, 0, Reach)])
        {
            Player.Instance.WarpTo(cage + offset, Quaternion.Identity);
            Assert.DoesNotContain(game.Run(seconds: 2).All<Mob>(), mob => mob.Object.Active);
        }

        player.GoTo("Bottom", ahead: -9.6f);
        game.RunUntil(() => game.All<Mob>().Count(mob => mob.Object.Active) == 3);
        for (var time = 0; time < 15; time++)
            Assert.DoesNotContain(game.Run(seconds: 1).All<Mob>(), mob => mob.AI.Perception.Target != null);
    }

    [Fact]
    public void Gongs_stay_struck_and_lamps_lit_in_a_resumed_game()
    {
        using var game = GameDriver.Boot();
        Resume(game, "Ch2_Map3", area: 2);

        Assert.True(game.Object("Area1/Gong/Disc/Rays").Active);
        Assert.True(game.Object("Area1/GongLamps/Flames").Active);
        Assert.False(game.Object("Area2/Gong/Disc/Rays").Active);
    }

    [Fact]
    public void Stones_lie_in_their_sockets_in_a_resumed_game()
    {
        using var game = GameDriver.Boot();
        Resume(game, "Ch2_Map1", area: 3);

        Assert.All(["Area1/RoundSocket", "Area2/RoundSocket", "Area2/TriangleSocket", "Area2/SquareSocket"],
            socket => Assert.Equal("Filled", game.Machine(socket).ActiveState));
    }

    [Fact]
    public void Spent_balls_stay_away_in_a_resumed_game()
    {
        using var game = GameDriver.Boot();
        Resume(game, "Ch2_Map4", area: 3);

        Assert.All(["Area1/Ball", "Area2/FirstBall", "Area2/SecondBall"], ball => Assert.False(game.Object(ball).Active));
    }

    [Fact]
    public void A_screen_keeps_the_Masks_bullets_off_the_partner_until_it_wears_down()
    {
        using var game = GameDriver.Enter("Ch2_Map2");
        var player = game.StartIn("Area1");
        player.CarryPartnerTo("Seal", ahead: -3.8f);
        var wall = game.The<ShieldWall>("Area1");
        var hits = 0;
        game.Health.OnHitPartner += (_, _, _) => hits++;
        player.Wait(() => !wall.IsStanding, seconds: 90);

        Assert.Equal(0, hits);
    }

    static void Resume(GameDriver game, string map, int area)
    {
        game.ContinueFirstSlot(map);
        game.RunUntil(() => Map.Current?.MapID == map, seconds: 30).Arrive();
        for (var next = 2; next <= area; next++) game.StartIn($"Area{next}");
        game.Run(seconds: 2);

        game.Kill().ContinueFirstSlot(map);
        game.RunUntil(() => Map.Current?.MapID == map, seconds: 30).Arrive().Run(seconds: 1);
    }
}
