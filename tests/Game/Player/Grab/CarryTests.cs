using Content;

namespace Tests;

public sealed class CarryTests : IDisposable
{
    readonly MagnetYard _yard = new();

    public void Dispose() => _yard.Dispose();

    [Theory]
    [InlineData(10, 45)]
    [InlineData(10, -170)]
    [InlineData(2, 45)]
    [InlineData(60, 45)]
    public void A_swung_crate_comes_to_rest_where_the_hand_points(float mass, float yaw)
    {
        var crate = _yard.Take(_yard.Crate(new(0.3f, 0, 5), mass));
        var still = _yard.Watch(crate, 1);
        Assert.True(still.TopSpeed < 0.05f, $"{still}");

        _yard.Swing(crate, -5, yaw);
        var rest = _yard.Watch(crate, 4);
        Assert.True(rest.RestsAfter < 2, $"{rest}");
        var tip = _yard.Hand._Tip;
        var away = Vector3.Cross(crate.Transform.Position + 0.4f * Vector3.UnitY - tip.Position, tip.Forward).Length();
        Assert.True(away < 0.5f, $"{away} m beside the line");
    }

    [Fact]
    public void A_large_object_caught_from_close_by_moves_away_until_it_no_longer_fills_the_view()
    {
        const float Size = 1.6f;
        var crate = _yard.Take(_yard.Crate(new(0.3f, 0, 2), size: Size));
        _yard.Swing(crate, 0, 0, seconds: 1.5f);
        var eyes = Player.Instance.FaceTransform!.Position;
        Assert.InRange(Vector3.Distance(crate.Get<Collider>()!.Bounds.Center, eyes), 1.6f * Size, 2.4f * Size);
    }

    [Fact]
    public void The_release_speed_is_limited()
    {
        var crate = _yard.Take(_yard.Crate(new(0.3f, 0, 5)));
        _yard.Swing(crate, -10, 0, seconds: 1);
        Assert.True(_yard.Swing(crate, -10, 90).TopSpeed > 6);
        _yard.LetGo(1);
        Assert.InRange(crate._Rigidbody.Velocity.Length(), 3, 5.2f);
    }

    [Fact]
    public void Walls_steps_and_walking_do_not_break_the_grab()
    {
        MagnetYard.Box(new(4, 2, 5), new(0.4f, 4, 10));
        for (var i = 0; i < 5; i++) MagnetYard.Box(new(-3, 0.15f * (i + 1), 7 + i * 0.4f), new(6, 0.3f * (i + 1), 4));
        var crate = _yard.Take(_yard.Crate(new(0.3f, 0, 4)));
        _yard.Swing(crate, 0, 0, seconds: 1);

        var wall = _yard.Swing(crate, 0, 80, seconds: 2);
        Assert.True(wall.Farthest(p => p.X) < 3.5f, $"through the wall\n{wall}");
        var pressed = _yard.Watch(crate, 2);
        Assert.True(pressed.RestsAfter < 1, $"{pressed}");

        _yard.Swing(crate, 4, -10, seconds: 1);
        _yard.Game.RightHand.Hold(Button.Two);
        var caught = _yard.Watch(crate, 3);
        Assert.True(caught.End.Z < 6, $"through the steps\n{caught}");
        _yard.Game.RightHand.Release(Button.Two);
        var free = _yard.Swing(crate, -25, -10, seconds: 1);
        Assert.True(free.TopSpeed < 15 && free.End.Y > 1.5f, $"{free}");

        _yard.Watch(crate, 2, walk: new(0, 0, 4));
        _yard.Watch(crate, 2, walk: new(-4, 0, 0));
        Player.Instance.Transform.Rotation = Maths.Euler(0, 45, 0);
        var end = _yard.Watch(crate, 3);
        Assert.True(crate.IsBeingGrabbed && end.RestsAfter < 2, $"{end}");
    }

    [Theory]
    [InlineData(12, 24, 58)]
    [InlineData(60, 24, 58)]
    [InlineData(60, 19, 38)]
    public void A_crate_pushed_past_others_into_a_corner_does_not_jitter(float mass, float pitch, float yaw)
    {
        MagnetYard.Box(new(4, 2, 5), new(0.4f, 4, 10));
        foreach (var position in (Vector3[])[new(0.3f, 0, 6), new(0.5f, 0.8f, 6), new(2.5f, 0, 4)]) _yard.Crate(position);
        var crate = _yard.Take(_yard.Crate(new(0.3f, 0, 4), mass, size: 0.7f));
        _yard.Game.RightHand.Hold(Button.Two);
        _yard.Swing(crate, pitch, yaw);
        _yard.Game.RightHand.Release(Button.Two);
        var rest = _yard.Watch(crate, 3);
        Assert.True(rest.RestsAfter < 2, $"{rest}");
    }

    [Theory]
    [InlineData(5, 60)]
    [InlineData(8, 90)]
    public void A_crate_caught_behind_a_door_frame_comes_free_slowly(float distance, float yaw)
    {
        var crate = _yard.Take(_yard.Crate(new(0.3f, 0, distance)));
        _yard.Swing(crate, 0, 0, seconds: 2);
        var frame = MagnetYard.Box(new(1.2f, 2, distance), new(0.4f, 4, 3));
        _yard.Swing(crate, 0, yaw, seconds: 1);
        var caught = _yard.Watch(crate, 2);
        frame.Destroy();
        var freed = _yard.Watch(crate, 2);
        Assert.True(caught.TopSpeed < 9 && freed.TopSpeed < 9 && freed.End.X > 1.2f, $"{caught}\n{freed}");
    }

    [Fact]
    public void A_distant_crate_swung_against_a_gate_post_comes_round_it()
    {
        MagnetYard.Box(new(0, 2, 7.5f), new(20, 4, 1));
        MagnetYard.Box(new(-2, 2, 6), new(0.3f, 4, 2));
        var crate = _yard.Take(_yard.Crate(new(7, 0.4f, 5)));
        _yard.Swing(crate, pitch: 3, yaw: -50, seconds: 1);
        var hand = Devices.Hand(Engine.Hand.Right).Pose;
        var end = _yard.Watch(crate, seconds: 5).End;
        MathUtils.NearestPointOnLine(hand.Position, hand.Position + hand.Forward * 20, end, out var onPointer,
            allowExtendedLine: false, clampStartEnd: true);
        Assert.InRange(Vector3.Distance(end, onPointer), 0, 1);
    }

    [Fact]
    public void An_overstretched_tether_pays_out_when_the_player_backs_away()
    {
        var crate = _yard.Take(_yard.Crate(new(0.3f, 0, 8)));
        _yard.Swing(crate, 0, 0, seconds: 2);
        MagnetYard.Box(new(0, 2, 7), new(2.5f, 4, 0.4f));
        _yard.Watch(crate, 2, walk: new(0, 0, -4));
        Assert.True(crate.IsBeingGrabbed);
        Assert.InRange(crate.Transform.Position.Z - _yard.Hand._ControlAction!._MagnetOrigin.Position.Z, 0, 3);
    }

    [Fact]
    public void A_fast_swing_does_not_tunnel_a_small_crate_through_a_thin_wall()
    {
        MagnetYard.Box(new(2, 2, 5), new(0.15f, 8, 8));
        var crate = _yard.Take(_yard.Crate(new(0.3f, 0, 5), size: 0.3f));
        _yard.Swing(crate, -5, 0);
        _yard.Watch(crate, 1);
        _yard.Swing(crate, -5, 80, seconds: 0.15f);
        var stopped = _yard.Watch(crate, 1);
        Assert.True(stopped.TopSpeed > 10 && stopped.Farthest(p => p.X) < 2, $"{stopped}");
    }

    [Fact]
    public void Buttons_pull_and_push_a_crate_within_reach()
    {
        var crate = _yard.Take(_yard.Crate(new(0.3f, 0, 5)));
        _yard.Swing(crate, 0, 0, seconds: 1);
        _yard.Game.RightHand.Hold(Button.Two);
        var push = _yard.Swing(crate, 0, 0, seconds: 1);
        Assert.True(push.End.Z > 10, $"{push}");
        _yard.Game.RightHand.Release(Button.Two).Hold(Button.One);
        Assert.True(_yard.Watch(crate, 0.1f).End.Z < 30 && _yard.Hand.IsMagnetPullingByButton);
        var pull = _yard.Watch(crate, 4);
        Assert.Equal(1, pull.End.Z - 0.4f - _yard.Hand._Tip.Position.Z, 0.2f);
    }

    [Fact]
    public void A_crate_is_set_down_where_the_player_looks()
    {
        var crate = _yard.Crate(new(0, 0, 6));
        var desk = _yard.Game.UseDesktopControls();
        desk.MoveMouse(new(0, 130));
        _yard.Game.Run(seconds: 0.5f);
        desk.Set(KeyCode.MouseLeft, true);
        _yard.Game.Run(seconds: 0.5f);
        desk.MoveMouse(new(-100, 180));
        _yard.Game.Run(seconds: 1.5f);
        desk.Set(KeyCode.MouseLeft, false);
        _yard.Game.Run(seconds: 0.5f);
        var eyes = Player.Instance.FaceTransform!;
        var spot = eyes.Position + eyes.Forward * (eyes.Position.Y / -eyes.Forward.Y);
        Assert.True(spot.Z < 3.1f && Vector3.Distance(spot, crate.Transform.Position) < 0.2f, $"{crate.Transform.Position}, not {spot}");
    }

    [Fact]
    public void A_held_crate_climbs_stairs_ahead_of_the_player()
    {
        for (var i = 0; i < 12; i++) MagnetYard.Box(new(0, 0.09f * (i + 1), 8 + i * 0.32f), new(4, 0.18f * (i + 1), 6));
        SceneObject.Create("Mesh", o => o.Add<NavSurface>());
        var crate = _yard.Crate(new(0, 0, 3), size: 0.7f);
        var desk = _yard.Game.UseDesktopControls();
        desk.MoveMouse(new(0, 250));
        _yard.Game.Run(seconds: 0.5f);
        desk.Set(KeyCode.MouseLeft, true);
        _yard.Game.Run(seconds: 0.5f);
        desk.MoveMouse(new(0, -360));
        _yard.Game.Run(seconds: 0.5f);
        desk.Set(KeyCode.W, true);
        for (var i = 0; i < 180; i++)
        {
            _yard.Game.Step();
            var ahead = crate.Transform.Position - Player.Instance.Transform.Position;
            Assert.True(ahead.Z > 0.7f, $"{ahead} at {Player.Instance.Transform.Position}");
        }
        Assert.Equal(2.16f, Player.Instance.Transform.Position.Y, 0.1f);
    }

    [Theory]
    [InlineData(0, Button.Two, 1)]
    [InlineData(20, Button.One, -1)]
    public void A_button_tap_moves_a_crate_a_little_even_on_the_ground(float pitch, Button button, float sign)
    {
        var crate = _yard.Take(_yard.Crate(new(0.3f, 0, 5)));
        _yard.Swing(crate, pitch, 0);
        var before = _yard.Watch(crate, 2).End.Z;
        _yard.Game.RightHand.Hold(button);
        _yard.Game.Step(5);
        _yard.Game.RightHand.Release(button);
        Assert.InRange((_yard.Watch(crate, 1).End.Z - before) * sign, 0.1f, 0.5f);
    }

    [Fact]
    public void A_crate_left_behind_passes_through_the_player()
    {
        var crate = _yard.Take(_yard.Crate(new(0.3f, 0, 4)));
        _yard.Swing(crate, 0, 0, seconds: 1);
        Player.Instance.Transform.Position = new(0.3f, 0, 8);
        var back = _yard.Watch(crate, 2, walk: new(0, 0, 2));
        Assert.True(back.End.Z > Player.Instance.Transform.Position.Z + 1, $"{back}");
    }

    [Fact]
    public void A_crate_released_between_player_and_wall_is_not_squeezed()
    {
        MagnetYard.Box(new(0, 2, 5), new(10, 4, 0.4f));
        var crate = _yard.Take(_yard.Crate(new(0.3f, 0, 4.3f)));
        _yard.Swing(crate, 15, 0, seconds: 1);
        Player.Instance.Transform.Position = crate.Transform.Position.Flat() - Vector3.UnitZ * 0.2f;
        _yard.LetGo();
        var lies = _yard.Watch(crate, 1);
        Assert.True(lies.RestsAfter < 0.5f, $"{lies}");
        Player.Instance.Transform.Position -= Vector3.UnitZ;
        _yard.Game.Step(2);
        Assert.False(Physics.IsPairIgnored(Player.Instance.FootCollider!, crate.Get<BoxCollider>()!));
    }

    [Fact]
    public void A_hand_that_turns_with_the_player_does_not_push_but_one_that_reaches_out_does()
    {
        var crate = _yard.Take(_yard.Crate(new(0.3f, 0, 5)));
        _yard.Swing(crate, 0, 0, seconds: 1);
        for (var yaw = 0; yaw <= 90; yaw += 3) Turn(yaw);
        _yard.Game.Step(120);
        Assert.Equal(4.6f, crate.Transform.Position.X, 0.4f);

        for (var reach = 0f; reach < 0.3f; reach += 0.02f)
        {
            _yard.Game.RightHand.MoveTo(new(0.3f + reach, 1.3f, -0.3f), Maths.Euler(0, 90, 0));
            _yard.Game.Step();
        }
        _yard.Game.Step(120);
        Assert.True(crate.Transform.Position.X > 5.5f, $"{crate.Transform.Position}");

        void Turn(float yaw)
        {
            var turn = Maths.Euler(0, yaw, 0);
            _yard.Game.RightHand.MoveTo(turn.Rotate(new(0.3f, 1.3f, 0.3f)), turn);
            _yard.Game.Step();
        }
    }

    [Fact]
    public void A_heavy_block_rises_a_little_and_straight_up_until_the_partner_helps()
    {
        var block = _yard.Take(_yard.Block(new(0.3f, 0, 5)));
        var alone = _yard.Swing(block, -20, 40, seconds: 2);
        Assert.Equal(0.3f, alone.Farthest(p => p.Y), 0.02f);
        Assert.True(alone.Farthest(p => (p - new Vector3(0.3f, 0, 5)).Flat().Length()) < 0.01f, $"{alone}");
        _yard.Swing(block, 20, 0);
        var down = _yard.Watch(block, 2);
        Assert.True(down.End.Y < 0.05f, $"{down}");

        Partner.Instance.HoldingPlayerHand = _yard.Hands.Left.Transform;
        _yard.Swing(block, -20, 0);
        var helped = _yard.Watch(block, 3);
        Assert.True(helped.End.Y > 1.5f && helped.RestsAfter < 3, $"{helped}");

        Partner.Instance.HoldingPlayerHand = null;
        _yard.Game.Step(2);
        Assert.False(block.IsBeingGrabbed);
        Assert.Contains("SE_PLY_MAGNET_BREAK", _yard.Game.Sounds);
    }

    [Fact]
    public void Hand_in_hand_a_heavy_block_is_lifted_with_the_free_hand()
    {
        SceneObject.Create("Mesh", o => o.Add<NavSurface>());
        Partner.Instance.Teleport(new Vector3(0.6f, 0, 0.9f), Maths.Euler(0, 200, 0));
        Partner.Instance.Animator.SetBool("HoldHand", true);
        Partner.Instance.Animator.Play("holdHandLoop");
        var block = _yard.Block(new(-1.5f, 0, 5));
        var desk = _yard.Game.UseDesktopControls();
        _yard.Game.Run(seconds: 1);
        _yard.Game.Press(KeyCode.F).Run(seconds: 1);
        _yard.Game.LookAt(block.Get<Collider>()!.Bounds.Center);
        desk.Set(KeyCode.MouseRight, true);
        _yard.Game.Run(seconds: 0.5f);
        desk.MoveMouse(new(0, -210));
        var lifted = _yard.Watch(block, 2);
        Assert.True(lifted.End.Y > 1, $"{lifted}");
    }

    [Fact]
    public void A_level_2_wind_lift_hovers_below_the_magnet_ceiling()
    {
        var crate = SpiritTarget.Build(_yard.Crate(new(3, 0, 5), size: 1.3f).Object);
        ShootingRange.Shoot(Spirit.SpiritType.Wind, isLevelUp: true, x: 3);
        _yard.Game.Run(seconds: 4);
        Assert.True(crate.IsWindLv2Effecting && crate.Transform.Position.Y > 3, $"{crate.Transform.Position}");
    }

    [Fact]
    public void The_magnet_ceiling_lets_a_crate_fall_through_and_stops_it_rising_without_breaking_the_grab()
    {
        var ceiling = GameManager.Instance.MagnetCeilingLimiter;
        ceiling.EnableCeilingLimiter(3);
        var crate = _yard.Crate(new(0.3f, 5, 5));
        _yard.Game.Run(seconds: 3);
        Assert.Equal(0, crate.Transform.Position.Y, 0.05f);

        _yard.Take(crate);
        _yard.Swing(crate, -45, 0);
        var stopped = _yard.Watch(crate, 2);
        Assert.Equal(3 - 0.8f, stopped.End.Y, 0.05f);
        Assert.True(crate.IsBeingGrabbed && stopped.RestsAfter < 1.5f, $"{stopped}");
        ceiling.DisableCeilingLimiter();
        // The overstretched tether has shortened meanwhile, so the crate rises only by the stretch that is left.
        var free = _yard.Watch(crate, 1);
        Assert.True(free.End.Y > stopped.End.Y + 0.5f, $"{free}");
    }
}
