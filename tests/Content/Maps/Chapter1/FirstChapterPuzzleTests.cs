namespace Tests;

/// <summary>The short cuts that the walkthroughs of the first chapter never try.</summary>
public class FirstChapterPuzzleTests
{
    static Fetters Fetters => Partner.Instance.Fetters;

    [Fact]
    public void A_plate_rises_again_after_a_crate_has_only_brushed_it()
    {
        using var game = GameDriver.Enter("Ch1_Map1");
        var plate = game.Machine("FarPlate");
        var crate = game.Object("Crate").Transform;
        var home = crate.Position;
        crate.Position = plate.Transform.Position + Vector3.UnitY * 0.2f;
        game.RunUntil(() => plate.ActiveState != "Up");
        crate.Position = home;
        game.Run(seconds: 2);

        Assert.Equal("Up", plate.ActiveState);
    }

    [Fact]
    public void She_speaks_of_the_first_target_once_the_player_can_see_it()
    {
        using var game = GameDriver.Enter("Ch1_Map1");
        game.StartIn("Area2");
        var area = game.Object("Area2").Transform;
        new EventTarget(game.Object("Area2/Door")).Send(Kit.Activate);
        bool HasSpoken() => game.Sounds.Contains("VO_P0001_FirstTarget_01");
        Player.Instance.WarpTo(area.PointToWorld(new(3, 0, 26)), area.Rotation);
        game.Run(seconds: 12);
        Assert.False(HasSpoken());

        Player.Instance.WarpTo(area.PointToWorld(new(-1, 0, 27)), area.Rotation);
        game.RunUntil(HasSpoken);
    }

    [Fact]
    public void She_no_longer_says_how_to_board_the_lift_once_it_is_up()
    {
        using var game = GameDriver.Enter("Ch1_Map1");
        game.StartIn("Area2");
        var lift = game.Object("Area2/Lift");
        new EventTarget(game.Object("Area2/Door")).Send(Kit.Activate);
        Player.Instance.WarpTo(lift.Transform.Position + Vector3.UnitY * 0.12f, Quaternion.Identity);
        new EventTarget(lift).Send(Kit.Activate);
        game.RunUntil(() => Player.Instance.Transform.Position.Y > lift.Transform.Position.Y + 7).Run(seconds: 50);
        Assert.DoesNotContain("VO_P0001_FirstLift_01", game.Sounds);
    }

    [Theory]
    [InlineData(8, 1.5f)]
    [InlineData(0, 9)]
    [InlineData(0, 1.5f)]
    public void Fetters_that_pass_beside_the_veil_or_over_it_or_jump_it_are_caught_in_it(float x, float y)
    {
        using var game = GameDriver.Enter("Ch1_Map3");
        var player = game.StartIn("Area3");
        var veil = game.Object("Veil").Transform;
        player.PullIn("Fetters");
        Fetters.Transform.Position = veil.PointToWorld(new(x, y, -2));
        game.Step();
        Fetters.Transform.Position = veil.PointToWorld(new(x, y, 2));
        game.Run(seconds: 0.3f);

        var position = veil.PointToLocal(Fetters.Transform.Position);
        Assert.False(Fetters.Grabbable.IsBeingGrabbed);
        Assert.True(Vector3.LessThanAll(Vector3.Abs(position), new(6.5f, 7.5f, 1)), $"At {position}");
    }

    [Fact]
    public void The_shard_scene_does_not_fetch_her_from_before_the_veil()
    {
        using var game = GameDriver.Enter("Ch1_Map3");
        var player = game.StartIn("Area3");
        player.GoTo("Area3/Terrace", ahead: -1.5f);
        player.Wait(seconds: 5);

        Assert.True(game.Object("Veil").Transform.PointToLocal(Fetters.Transform.Position).Z < 0);
    }

    [Fact]
    public void She_is_lifted_over_the_rim_onto_the_head_of_the_chute()
    {
        using var game = GameDriver.Enter("Ch1_Map2");
        game.StartIn("Area3");
        var player = new DesktopScriptedPlayer(game) { Area = "Area3" };
        var head = game.Object("Area3/ChuteHead").Transform;
        foreach (var side in Kit.Sides)
        {
            Partner.Instance.Teleport(head.PointToWorld(new(side * 3.4f, -3.6f, 2)), head.Rotation,
                head.PointToWorld(new(side * 3, -3.6f, 1)), head.Rotation);
            Player.Instance.WarpTo(head.PointToWorld(new(side * 1.7f, 0, 0)), head.Rotation);
            player.Wait(seconds: 1);
            player.PullIn("Fetters");
            player.LookAt("ChuteSeal");
            player.Wait(() => Vector3.Distance(Fetters.Transform.Position, game.Object("ChuteSeal").Transform.Position) < 1, seconds: 6);
            player.PutDown("ChuteSeal");
        }
    }
}
