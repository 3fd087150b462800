using Content;

namespace Tests;

/// <summary>The short cuts that the walkthroughs of the third chapter never try.</summary>
public class SkyIslePuzzleTests
{
    const float PointerMetres = 40;

    /// <summary>Looks from every second metre of the ground that can be walked to from the area's start.</summary>
    [Theory]
    [InlineData("Ch3_Map1", "Area2", "Nest/Alcove/Lever", 1)]
    [InlineData("Ch3_Map1", "Area3", "Lookout/Alcove/Gong", 1.6f)]
    [InlineData("Ch3_Map2", "Area2", "FarCrate", 0.5f)]
    public void What_needs_a_warp_stone_is_out_of_sight_without_it(string map, string areaName, string name, float height)
    {
        using var game = GameDriver.Enter(map);
        var area = game.Object(areaName).Transform;
        var target = game.Object($"{areaName}/{name}").Transform;
        var point = target.Position + Vector3.UnitY * height;
        var filter = Player.Instance.NavMeshQueryFilter;
        var path = new NavPath();
        for (var x = -20; x <= 20; x += 2)
            for (var z = -16; z <= 24; z += 2)
            {
                if (!NavMesh.Sample(area.PointToWorld(new(x, 0, z)), 1.4f, filter, out var ground)) continue;
                if (!NavMeshUtils.IsReachable(area.Position, ground.Position, filter, path)) continue;
                var eyes = ground.Position + Vector3.UnitY * 1.6f;
                var isHidden = PhysicsUtils.LinecastNonAlloc(eyes, point, out var hit, 1 << Const.LayerDefault)
                    && !hit.Collider!.Transform.IsSelfOrDescendantOf(target);
                Assert.True(isHidden || Vector3.Distance(eyes, point) > PointerMetres, $"In sight from {x}, {z}");
            }
    }

    [Fact]
    public void No_marker_warns_of_a_drop_from_the_needle_onto_the_plates()
    {
        using var game = GameDriver.Enter("Ch3_Map2");
        var player = game.StartIn("Area2");
        player.Warp("WarpStone");
        player.PullIn("FarCrate");
        game.RightHand.AimAt("RightPlate");
        game.Run(seconds: 2);

        Assert.True(game.The<Grabbable>("FarCrate").IsBeingGrabbed);
        Assert.DoesNotContain(game.All<CarryShadow>(), shadow => shadow.IsOverVoid);
    }

    [Fact]
    public void A_shot_past_the_hoop_is_answered_with_what_the_gong_wants()
    {
        using var game = GameDriver.Enter("Ch3_Map2");
        var player = game.StartIn("Area1");
        player.Use("Charger");
        player.GoTo("WindGongView", right: 5);
        player.Use("WindGong");
        game.RunUntil(() => game.Texts.Any(text => text.StartsWith("The hoop turns Fire into Wind", StringComparison.Ordinal)), seconds: 6);
    }

    [Fact]
    public void The_fetters_are_too_light_for_a_crates_plate()
    {
        using var game = GameDriver.Enter("Ch3_Map2");
        var player = game.StartIn("Area2");
        player.CarryPartnerTo("MiddlePlate", ahead: -4);

        Assert.DoesNotContain("SE_MAP_PLATE", game.Sounds);
    }

    [Fact]
    public void The_counterweight_comes_off_only_hand_in_hand_and_returns_to_firm_ground_when_lost()
    {
        using var game = GameDriver.Enter("Ch3_Map6");
        var player = game.StartIn("Area4");
        player.GoTo("QuaySeal", right: -3);
        game.RightHand.AimAt("Counterweight");
        game.Run(seconds: 0.5f).RightHand.Hold(Button.Trigger);
        game.Run(seconds: 0.5f).RightHand.Hold(Button.One);
        game.Run(seconds: 4);
        Assert.True(game.The<Grabbable>("Counterweight").IsBeingGrabbed);
        Assert.Equal("Far", player.StateOf("MovingIsle"));

        game.RightHand.Release(Button.One).Release(Button.Trigger);
        game.Run(seconds: 1).Object("Counterweight").Transform.Position += Vector3.UnitZ * 6;
        game.Run(seconds: 15);
        Assert.Equal("Near", player.StateOf("MovingIsle"));
        Assert.Single(game.Sounds, "SE_PLY_WARP_ARK");
    }

    [Fact]
    public void She_offers_no_hand_for_a_block_that_is_out_of_sight()
    {
        using var game = GameDriver.Enter("Ch3_Map6");
        var player = game.StartIn("Area3");
        player.Fight();
        player.CarryPartnerTo("FirstSeal", ahead: -4);
        player.TakeHand();
        player.Carry("NearBlock", to: "RightPlate");
        player.LetGoOfHand();
        player.Wait(seconds: 5);
        Assert.True(Partner.Instance.IsIdle());
    }

    [Fact]
    public void The_last_Mortars_lob_their_bullets_over_their_shutters_and_are_safe_behind_them()
    {
        using var game = GameDriver.Enter("Ch3_Map3");
        var player = game.StartIn("Area3");
        player.GoTo("Seal", right: -2);
        for (var i = 0; i < 3; i++) player.Shoot("FireCharger", "Mobs/FirstFight/MortarSpawner");
        player.Wait(() => !game.Health.IsFullHealth, seconds: 12);

        Assert.Equal("Left1", player.StateOf("Mobs/FirstFight"));
    }

    [Fact]
    public void The_partner_calls_it_quiet_only_after_the_second_Mortar()
    {
        using var game = GameDriver.Enter("Ch3_Map3");
        var player = game.StartIn("Area3");
        game.Health.SetInvincibleMode(true);
        Battlefield.Kill(game.AwaitMob(player.Find("Mobs/FirstFight/MortarSpawner").Get<MobSpawner>()!));
        player.Wait(seconds: 8);
        Assert.DoesNotContain(game.Sounds, sound => sound.StartsWith("VO_P0001_MobsGone"));

        Battlefield.Kill(game.AwaitMob(player.Find("Mobs/LastFight/MortarSpawner").Get<MobSpawner>()!));
        game.RunUntil(() => game.Sounds.Any(sound => sound.StartsWith("VO_P0001_MobsGone")), seconds: 8);
    }

    [Fact]
    public void A_Mortars_shutter_waits_until_the_player_has_left_its_niche()
    {
        using var game = GameDriver.Enter("Ch3_Map3");
        var player = game.StartIn("Area3");
        game.Health.SetInvincibleMode(true);
        player.CarryPartnerTo("Seal", ahead: -4);
        player.GoTo("Alcove", right: 0.6f, ahead: -1.4f);
        player.PullIn("Fetters");
        player.Wait(seconds: 2);
        Assert.Equal("On", player.StateOf("Alcove/Shutter"));

        player.GoTo("Seal", ahead: 6);
        player.Wait(seconds: 1);
        Assert.Equal("Off", player.StateOf("Alcove/Shutter"));
    }

    [Fact]
    public void A_Mortars_shutter_does_not_shut_her_in()
    {
        using var game = GameDriver.Enter("Ch3_Map3");
        var player = game.StartIn("Area3");
        game.Health.SetInvincibleMode(true);
        foreach (var mob in game.All<Mob>()) mob.Object.SetActive(false);
        player.CarryPartnerTo("Seal", ahead: -4);
        player.GoTo("Alcove", ahead: -2.3f);
        player.PullIn("Fetters");
        player.PutDown("Alcove", ahead: 0.6f);
        player.Wait(seconds: 2);
        player.GoTo("Seal", ahead: 6);
        player.Wait(seconds: 12);

        Assert.Equal("On", player.StateOf("Alcove/Shutter"));
    }
}
