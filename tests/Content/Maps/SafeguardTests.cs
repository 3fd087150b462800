namespace Tests;

/// <summary>The safeguards that keep a map solvable.</summary>
public class SafeguardTests
{
    [Fact]
    public void She_calls_when_the_player_goes_on_without_her_but_not_when_he_sent_her_ahead()
    {
        using var game = GameDriver.Enter("Ch2_Map4");
        var next = Map.Current!._Areas[1].Transform;
        bool HasCalled() => game.Sounds.Contains("VO_P0001_LeftBehind_01");

        Partner.Instance.Teleport(next.PointToWorld(new(0, 0, 18)), Quaternion.Identity);
        Player.Instance.WarpTo(next.PointToWorld(new(0, 0, -1)), Quaternion.Identity);
        game.Run(seconds: 3);
        Assert.False(HasCalled());

        Partner.Instance.Teleport(next.PointToWorld(new(0, 0, -10)), Quaternion.Identity);
        Player.Instance.WarpTo(next.PointToWorld(new(0, 0, -1)), Quaternion.Identity);
        game.Run(seconds: 10);
        Assert.False(HasCalled());
        Player.Instance.WarpTo(next.PointToWorld(new(0, 0, 4)), Quaternion.Identity);
        game.RunUntil(HasCalled);

        // The warning comes before the damage, even if she has just spoken.
        Player.Instance.WarpTo(next.PointToWorld(new(0, 0, 28)), Quaternion.Identity);
        game.RunUntil(() => game.Sounds.Any(sound => sound.StartsWith("VO_P0001_BondHurt")), seconds: 4);
        Assert.True(game.Health.CurrentHitPoint == game.Health.MaxHitPoint);
    }

    [Fact]
    public void After_a_fall_she_says_where_she_is_and_is_marked_until_the_player_looks()
    {
        using var game = GameDriver.Enter("Ch4_Map2");
        var bridge = game.Object("Area1/Exit").Transform;
        var (partner, player) = (Partner.Instance, Player.Instance);
        player.WarpTo(bridge.Position, bridge.Rotation);
        partner.Teleport(bridge.PointToWorld(new(1, 0, -4)), bridge.Rotation, bridge.PointToWorld(new(0, 0, -4)), bridge.Rotation);
        game.Run(seconds: 3);
        var marker = game.The<PartnerMarker>();
        Assert.False(marker.IsUp);

        partner.Fetters.SetEnableKinematic(false);
        partner.Fetters.Transform.Position -= Vector3.UnitY * 12;
        game.RunUntil(() => game.Sounds.Contains("VO_P0001_BroughtBack_01"));
        Assert.True(marker.IsUp && Vector3.Distance(partner.Transform.Position, player.Transform.Position) < 6);
        player.WarpTo(bridge.Position, bridge.Rotation * Maths.Euler(0, 180, 0));
        game.RunUntil(() => !marker.IsUp, seconds: 1);
    }

    [Fact]
    public void She_calls_a_player_who_stands_beside_the_goals_ring_into_it()
    {
        using var game = GameDriver.Enter("Ch4_Map3");
        var player = game.StartIn("Area3");
        player.PullIn("Fetters");
        player.PutDown("Goal");
        player.GoTo("PlayerSpot", right: 1.8f);
        player.Wait(() => game.Sounds.Contains("VO_P0001_HintGoalRing_01"), seconds: 5);
        player.GoTo("PlayerSpot");
        player.Wait(() => game.Sounds.Any(sound => sound.StartsWith("VO_P0001_OfferHand")), seconds: 5);
    }

    [Theory]
    [InlineData("Ch4_Map2", 0, 6.8f)]
    [InlineData("Ch5_Map3", 9.5f, 3)]
    public void An_area_starts_for_a_player_who_has_warped_over_its_entry_or_walked_round_it(string map, float right, float ahead)
    {
        using var game = GameDriver.Enter(map);
        var areas = Map.Current!._Areas;
        Partner.Instance.Teleport(areas[1].Transform.Position, Quaternion.Identity);
        Player.Instance.WarpTo(areas[1].Transform.PointToWorld(new(0, 0, -1)), Quaternion.Identity);
        game.Run(seconds: 1);
        Assert.False(areas[1].IsStarted);
        Player.Instance.WarpTo(areas[1].Transform.PointToWorld(new(right, 0, ahead)), Quaternion.Identity);
        game.Run(seconds: 1);
        Assert.True(areas[0].IsCleared && areas[1].IsStarted);
    }

    [Fact]
    public void Fetters_dropped_out_of_sight_right_after_a_lift_ride_return_to_the_players_level()
    {
        using var game = GameDriver.Enter("Ch5_Map3");
        var player = game.StartIn("Area3");
        var area = game.Object("Area3").Transform;
        player.PullIn("Fetters");
        player.BoardLift();
        player.Wait(() => area.PointToLocal(Player.Instance.Transform.Position).Y > 4);
        Partner.Instance.Teleport(area.PointToWorld(new(7, 0, 18)), area.Rotation, area.PointToWorld(new(6.2f, 0.1f, 18)), area.Rotation);
        player.Wait(() => area.PointToLocal(Partner.Instance.Fetters.Transform.Position).Y > 4, seconds: 12);
    }

    [Fact]
    public void A_lift_leaves_with_a_player_who_has_stopped_in_its_entrance()
    {
        using var game = GameDriver.Enter("Ch5_Map3");
        var player = game.StartIn("Area3");
        player.PullIn("Fetters");
        player.GoTo("Lift", ahead: -4);
        player.PutDown("Lift/Cage/Riders/Floor");
        Player.Instance.WarpTo(game.Object("Lift").Transform.PointToWorld(new(0, 0, -2.1f)), Quaternion.Identity);
        player.Wait(() => Player.Instance.Transform.Position.Y > game.Object("Lift").Transform.Position.Y + 4, seconds: 8);
    }

    [Fact]
    public void Fetters_inside_a_solid_respawn()
    {
        using var game = GameDriver.Enter("Ch4_Map1");
        var head = game.Object("StoneHead").Transform.Position;
        var partner = Partner.Instance;
        game.Run(seconds: 2);
        partner.Teleport(head - Vector3.UnitZ * 3.2f, Quaternion.Identity, head + new Vector3(0, 0.3f, -2.2f), Quaternion.Identity);
        game.Run(seconds: 10);
        Assert.True(Vector3.Distance(head, partner.Fetters.Transform.Position) > 4);
    }

    [Fact]
    public void Warp_stones_are_enabled_only_when_the_player_can_walk_to_them()
    {
        using var game = GameDriver.Enter("Ch3_Map2");
        var area = Map.Current!._Areas[1].Transform;
        var below = game.The<WarpStone>("WarpStone");
        var onNeedle = game.The<WarpStone>("StoneBack");
        var court = area.PointToWorld(new(0, 0, 9));
        var needle = below._PlayerLocator.Position;
        var tower = area.PointToWorld(new(4, 8, 30));
        foreach (var (point, isBelow, isOnNeedle) in new[] { (court, true, false), (needle, false, true), (tower, false, false) })
        {
            Player.Instance.WarpTo(point, Quaternion.Identity);
            game.Run(seconds: 0.5f);
            Assert.Equal((isBelow, isOnNeedle), (below.IsEnabled, onNeedle.IsEnabled));
        }
    }

    [Fact]
    public void Neither_she_nor_the_fetters_hang_in_the_air_when_their_isle_moves_away()
    {
        using var game = GameDriver.Enter("Ch1_Map1");
        var isle = game.The<FloatingIsland>();
        var partner = Partner.Instance;
        Player.Instance.WarpTo(game.Object("Area2/Terrace").Transform.Position, Quaternion.Identity);
        partner.Teleport(isle.Transform.Position, Maths.Euler(0, 90, 0));
        game.Run(seconds: 1);
        var start = partner.Fetters.Transform.Position;
        isle.Get<GimmickActivator>()!.Activate();
        game.RunUntil(() => partner.Fetters.IsMountedPartner, seconds: 1).RunUntil(() => PartnerYard.IsAtEase, seconds: 20);
        Assert.True(Vector3.Distance(start, partner.Fetters.Transform.Position) > 5);
        Assert.True(partner.Fetters.IsLanded() && game.Health.IsFullHealth);
    }

    [Fact]
    public void Crates_and_fetters_respawn_after_falling_off_the_map_or_behind_a_door()
    {
        using var game = GameDriver.Enter("Ch1_Map1");
        var crates = new[] { game.Object("Crate").Transform, game.Object("HighCrate").Transform };
        Vector3[] homes = [.. crates.Select(c => c.Position)];
        var fetters = Partner.Instance.Fetters!;
        crates[0].Position = new Vector3(40, 0, 10);
        crates[1].Position = new Vector3(3, -2.4f, 31);
        foreach (var point in new Vector3[] { new(40, 0, 0), new(-3, -2.2f, 31) })
        {
            fetters.SetEnableKinematic(false);
            fetters.Transform.Position = point;
            game.Run(seconds: 10);
            Assert.InRange(Vector3.Distance(Partner.Instance.Transform.Position, fetters.Transform.Position), 0.5f, 2);
        }
        for (var i = 0; i < crates.Length; i++) Assert.InRange(Vector3.Distance(homes[i], crates[i].Position), 0, 0.3f);
    }

    [Fact]
    public void Lost_fetters_return_to_a_player_who_has_gone_on_from_where_she_stood()
    {
        using var game = GameDriver.Enter("Ch1_Map1");
        game.Run(seconds: 3);
        foreach (var shutter in game.All<ShutterBox>()) shutter.Get<StateMachine>()!.Send(Kit.Activate);
        Player.Instance.WarpTo(new Vector3(0, -2.4f, 16), Quaternion.Identity);
        game.Run(seconds: 1);
        var fetters = Partner.Instance.Fetters!;
        fetters.SetEnableKinematic(false);
        fetters.Transform.Position = new Vector3(40, 0, 0);
        game.Run(seconds: 10);
        Assert.InRange(Vector3.Distance(Player.Instance.Transform.Position, fetters.Transform.Position), 1, 3);
    }

    [Fact]
    public void Crates_and_fetters_hidden_just_behind_a_wall_respawn_once_each()
    {
        using var game = GameDriver.Enter("Ch3_Map2");
        var area = game.Object("Area2").Transform;
        var crate = game.Object("FarCrate").Transform;
        var partner = Partner.Instance;
        var home = crate.Position;
        crate.Position = area.PointToWorld(new(7.4f, 0.3f, 25));
        partner.Teleport(area.PointToWorld(new(0, 0, 20)), Quaternion.Identity,
            area.PointToWorld(new(2.2f, 0.1f, 24.1f)), Quaternion.Identity);
        Player.Instance.WarpTo(area.PointToWorld(new(0, 0, 18)), Quaternion.Identity);
        game.Run(seconds: 12);
        Assert.InRange(Vector3.Distance(home, crate.Position), 0, 0.3f);
        Assert.True(area.PointToLocal(partner.Fetters!.Transform.Position).Z < 23);
        game.Run(seconds: 12);
        Assert.Equal(2, game.Sounds.Count(s => s == "SE_PLY_WARP_ARK"));
    }
}
