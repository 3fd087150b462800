namespace Tests;

public class DesktopPlayerTests
{
    static GameDriver Begin()
    {
        var game = Gym.Play(_ => { });
        Player.Instance.WarpTo(new Vector3(3, 0, 5), Maths.Euler(0, 90, 0));
        return game.Step();
    }

    static SceneObject Wall(float distance, string layer = "Default", float size = 40) => SceneObject.Create("Wall", o =>
    {
        o.Layer = Layers.IndexOf(layer);
        o.Transform.SetPose(new Vector3(3 + distance, Devices.EyeHeight, 5), Maths.Euler(0, 90, 0));
        o.Add(new BoxCollider { Size = new Vector3(size, size, 0.1f) });
    });

    /// <summary>Intersects the forward ray of the eyes or a hand with the plane of a wall.</summary>
    static Vector3 WallHit(Transform? it, float distance) => it!.Position + it.Forward * ((3 + distance - it.Position.X) / it.Forward.X);

    static TrackedSpace Space => Devices.Space!;

    [Fact]
    public void Both_hands_point_at_what_the_player_looks_at_also_while_the_view_turns()
    {
        using var game = Begin();
        var desk = game.UseDesktopControls();
        Wall(distance: 5);
        game.Step(60);
        for (var i = 0; i < 30; i++)
        {
            desk.MoveMouse(new Vector2(10, 5));
            game.Step();
            var seen = WallHit(Space.Head, 5);
            Assert.True(Vector3.Distance(seen, WallHit(Space.LeftHand, 5)) < 0.02f);
            Assert.True(Vector3.Distance(seen, WallHit(Space.RightHand, 5)) < 0.02f);
        }
        Assert.Equal(27, Devices.Head.Rotation.Yaw(), 1);
    }

    [Theory]
    [InlineData(2)]
    [InlineData(8)]
    public void A_held_object_hangs_low_and_the_other_hand_aims_past_it(float distance)
    {
        using var game = Begin();
        var desk = game.UseDesktopControls();
        Wall(distance: 12);
        var held = Wall(distance, "Pointable", size: 0.7f);
        held.Add(new Grabbable { _Rigidbody = held.Add(new Body { IsKinematic = true }) });
        Player.Instance.SetPlayerFunctionMask(HandDevice.Functions.Magnet | HandDevice.Functions.HoldDevice);
        game.Step(30);
        desk.Set(KeyCode.MouseLeft, true);
        game.Step(90);
        Assert.True(Vector3.Distance(WallHit(Space.Head, 12), WallHit(Space.LeftHand, 12)) < 0.02f);
        Assert.InRange(WallHit(Space.Head, distance).Y - WallHit(Space.RightHand, distance).Y, 0.4f, 0.5f);

        desk.Set(KeyCode.E, true);
        game.Step();
        Assert.True(VRInput.GetButtonOne(Const.LeftOrRight.Right) && !VRInput.GetButtonOne(Const.LeftOrRight.Left));
    }

    [Fact]
    public void In_a_menu_the_view_rests_and_one_hand_follows_the_mouse()
    {
        using var game = Begin();
        var desk = game.UseDesktopControls();
        Wall(distance: 2, "UI");
        desk.MoveMouse(new Vector2(0, 600));
        game.Step();
        Player.Instance.SetHandType(Player.HandType.MenuHand);
        game.Step(60);
        Assert.Equal(0, Devices.Head.Rotation.Forward().Y, 0.01f);
        desk.MoveMouse(new Vector2(100, 0));
        game.Step();
        Assert.Equal(0, Devices.Head.Rotation.Yaw(), 3);
        Assert.Equal(2 * MathF.Tan(9 * Maths.DegToRad), WallHit(Space.Head, 2).Z - WallHit(Space.RightHand, 2).Z, 0.02f);
        Assert.True(Space.LeftHand!.Forward.Y < -0.9f);

        desk.Set(KeyCode.PadSouth, true);
        game.Step();
        Assert.True(VRInput.GetTriggerDown(Const.LeftOrRight.Right));
        Press(desk, game, KeyCode.PadEast);
        Assert.True(VRInput.GetGrip(Const.LeftOrRight.Right));

        desk.MoveMouse(new Vector2(1000, 1000));
        game.Run(seconds: 0.5f);
        Assert.True(Maths.Angle(Vector3.UnitZ, Devices.Head.Rotation.Forward()) < 0.1f);
    }

    [Fact]
    public void After_the_menu_the_player_looks_where_he_did_and_his_load_hangs_still()
    {
        using var yard = new MagnetYard();
        var game = yard.Game;
        var desk = game.UseDesktopControls();
        var crate = yard.Crate(new(0, 0.4f, 3));
        game.LookAt(crate.Transform.Position);
        desk.Set(KeyCode.MouseLeft, true);
        game.Run(seconds: 2);
        var (pitch, place) = (Space.Head!.Euler.X, crate.Transform.Position);
        Assert.True(pitch > 15 && Player.Instance.IsGrabbing(crate));

        // The second time, the view is still on its way back.
        foreach (var openSeconds in (float[])[1, 0.3f])
        {
            Player.Instance.OpenPlayerOption();
            game.Run(openSeconds);
            Assert.Equal(0, Maths.DeltaAngle(0, Space.Head.Euler.X), 1f);
            Player.Instance._PlayerOption.Close(forcedClose: true);
            game.Run(seconds: 0.2f);
        }
        Assert.InRange(yard.Watch(crate, seconds: 1).Farthest(at => Vector3.Distance(at, place)), 0, 0.05f);
        Assert.Equal(pitch, Space.Head.Euler.X, 0.1f);
    }

    [Fact]
    public void A_stick_that_is_still_walking_when_the_menu_opens_doesnt_move_the_pointer()
    {
        using var game = GameDriver.Enter("Ch1_Map1");
        game.UseDesktopControls().Set(PadAxis.LeftY, -1);
        game.Run(seconds: 0.3f).Press(KeyCode.PadStart).Run(seconds: 0.5f);
        Assert.True(Framework.Instance.IsPause());
        Assert.Equal(0, Devices.Head.Rotation.Forward().Y, 0.01f);
    }

    /// <summary>The D-pad also nods, and the left stick walks or warps.</summary>
    [Theory]
    [InlineData("D-pad", PlayerOptions.MoveMode.FreeMove)]
    [InlineData("left stick", PlayerOptions.MoveMode.FreeMove)]
    [InlineData("left stick", PlayerOptions.MoveMode.WarpMove)]
    public void In_a_menu_the_gamepad_only_moves_the_pointer_until_it_is_let_go(string with, PlayerOptions.MoveMode mode)
    {
        using var game = GameDriver.Enter("Ch1_Map1");
        var desk = game.UseDesktopControls();
        game.ChangeOptions(options => options.PlayerMoveMode = mode);
        game.Press(KeyCode.PadStart).Run(seconds: 0.5f);
        var (head, hand, feet) = (Devices.Head.Rotation, Space.RightHand!.Forward, Player.Instance.Transform.Position);
        Push(true);
        game.Run(seconds: 0.1f);
        Assert.True(Space.RightHand.Forward.Y > hand.Y + 0.05f);

        game.Press(KeyCode.PadStart).Run(seconds: 1);
        Push(false);
        game.Run(seconds: 1);
        Assert.True(!Framework.Instance.IsPause() && Maths.Angle(head.Forward(), Devices.Head.Rotation.Forward()) < 0.1f);
        Assert.Equal(feet, Player.Instance.Transform.Position);
        Push(true);
        game.Run(seconds: 0.2f);
        Push(false);
        game.Run(seconds: 1);
        Assert.Equal(with == "left stick", Vector3.Distance(feet, Player.Instance.Transform.Position) > 0.1f);

        // A worn stick doesn't quite return to its centre.
        void Push(bool on)
        {
            if (with == "D-pad") desk.Set(KeyCode.PadUp, on);
            else desk.Set(PadAxis.LeftY, on ? -1 : -0.2f);
        }
    }

    [Fact]
    public void The_view_rests_while_the_screen_is_black()
    {
        using var game = GameDriver.Boot();
        var desk = game.UseDesktopControls();
        Player.Instance.SetHandType(Player.HandType.HandDevice);
        foreach (var (color, yaw) in new[] { (Color.Black, 0), (Color.Clear, 45) })
        {
            ScreenFade.Play(color, 0, 0);
            game.Step(2);
            desk.MoveMouse(new Vector2(500, 0));
            game.Step();
            Assert.Equal(yaw, Devices.Head.Rotation.Yaw(), 1);
        }
    }

    static KeyCode[] BoundKeys(bool pad) =>
        [.. Enum.GetValues<InputAction>().Select(action => Bindings.KeyOf(action, pad)).Where(key => key != 0)];

    [Fact]
    public void Before_there_is_a_player_any_two_keys_do_no_harm()
    {
        using var game = GameDriver.Scene(_ => { });
        var desk = game.UseDesktopControls();
        KeyCode[] keys = [.. BoundKeys(pad: false), .. BoundKeys(pad: true)];
        foreach (var first in keys)
            foreach (var second in keys)
            {
                desk.Set(first, true);
                game.Step();
                desk.Set(second, true);
                game.Step(2);
                desk.ReleaseAll();
                game.Step();
            }
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    public void What_is_pressed_while_the_game_loads_does_nothing(int seed)
    {
        using var game = GameDriver.Scene("Boot");
        var desk = game.UseDesktopControls();
        var keys = BoundKeys(pad: false);
        new Random(seed).Shuffle(keys);
        foreach (var pressed in keys.Chunk(2))
        {
            foreach (var key in pressed) desk.Set(key, true);
            desk.Scroll(1);
            desk.MoveMouse(new Vector2(50, 20));
            game.Step();
        }
        desk.ReleaseAll();
        game.Arrive();
        Assert.True(VRInput.GetGrip(Const.LeftOrRight.Left) && VRInput.GetGrip(Const.LeftOrRight.Right));
        Assert.False(Player.Instance._PlayerOption.IsOpen());
        Assert.Equal(0, Devices.Head.Rotation.Yaw(), 1);
    }

    [Fact]
    public void A_hand_is_given_to_the_partner_and_stays_with_her_until_it_is_taken_back()
    {
        using var game = GameDriver.Boot();
        var desk = game.UseDesktopControls();
        Player.Instance.SetHandType(Player.HandType.HandDevice);
        Player.Instance.SetPlayerFunctionMask(HandRoom.Everything);
        var partnerHand = OfferHand(game);

        Press(desk, game, KeyCode.F);
        Assert.True(VRInput.GetGripUp(Const.LeftOrRight.Right) && VRInput.GetGrip(Const.LeftOrRight.Left));
        game.Run(seconds: 1);
        Assert.True(VRInput.GetGrip(Const.LeftOrRight.Right));
        Press(desk, game, KeyCode.MouseLeft);
        Assert.True(VRInput.GetTrigger(Const.LeftOrRight.Left));

        desk.MoveMouse(new Vector2(300, 100));
        game.Step(10);
        Assert.Equal(0, Vector3.Distance(partnerHand.Position, Space.RightHand!.PointToWorld(DesktopPlayer.PalmOffset)), 0.02f);

        Press(desk, game, KeyCode.F);
        Assert.False(VRInput.GetGrip(Const.LeftOrRight.Right));
        game.Run(seconds: 0.5f);
        Assert.True(VRInput.GetGrip(Const.LeftOrRight.Right) && Vector3.Distance(partnerHand.Position, Space.RightHand.Position) > 0.3f);
    }

    [Fact]
    public void A_warp_aims_where_the_player_looks_and_ignores_characters()
    {
        using var game = GameDriver.Boot();
        var desk = game.UseDesktopControls();
        Player.Instance.SetHandType(Player.HandType.HandDevice);
        Player.Instance.SetPlayerFunctionMask(HandRoom.Everything);
        game.ChangeOptions(options => options.PlayerMoveMode = PlayerOptions.MoveMode.WarpMove);
        var floor = Player.Instance.Transform.Position.Y;
        SceneObject.Create("Ground", o =>
        {
            o.Transform.Position = Player.Instance.Transform.Position - Vector3.UnitY / 2;
            o.Add(new BoxCollider { Size = new Vector3(40, 1, 40) });
        });
        SceneObject.Create("Somebody", o =>
        {
            o.Layer = Const.LayerPartner;
            o.Transform.Position = Player.Instance.Transform.Position + Vector3.UnitZ;
            o.Add(new BoxCollider { Size = new Vector3(4, 4, 0.1f) });
        });
        desk.MoveMouse(new Vector2(200, 250));
        desk.Set(KeyCode.W, true);
        game.Step(60);

        var eyes = Space.Head!;
        var seen = eyes.Position + eyes.Forward * ((floor - eyes.Position.Y) / eyes.Forward.Y);
        Assert.Equal(0, Vector3.Distance(seen, WarpArcEnd()), 0.1f);

        // Looking at the horizon aims at the maximum distance.
        desk.MoveMouse(new Vector2(0, -300));
        game.Step(60);
        Assert.Equal(8.5f, Vector3.Distance(Player.Instance.Transform.Position, WarpArcEnd()), 0.1f);
    }

    [Fact]
    public void A_warp_from_a_height_reaches_distant_lower_ground()
    {
        using var game = Begin();
        var desk = game.UseDesktopControls();
        Player.Instance.SetPlayerFunctionMask(HandRoom.Everything);
        game.ChangeOptions(options => options.PlayerMoveMode = PlayerOptions.MoveMode.WarpMove);
        Player.Instance.WarpTo(new Vector3(0, 2.4f, 0), Quaternion.Identity);
        desk.MoveMouse(new Vector2(0, 250));
        desk.Set(KeyCode.W, true);
        game.Step(60);
        Assert.Equal(0, WarpArcEnd().Y, 0.01f);
    }

    static Vector3 WarpArcEnd() => Player.Instance.LeftHandDevice._WarpAction!._PointerLineRenderer.Points[^1];

    /// <summary>The partner holds her left hand out, within the player's reach.</summary>
    static Transform OfferHand(GameDriver game)
    {
        var controller = new AnimatorController("Offer");
        controller.Layer("Base").State("Offer").Tagged("WaitHoldHand");
        Partner.Instance.Animator.Controller = controller;
        Partner.Instance.Rigidbody.IsKinematic = true;
        game.Step(30);
        var hand = Partner.Instance.Transform.Find("SKLk_L_weapon")!;
        Partner.Instance.Transform.Position += (Player.Instance.Transform.Position + new Vector3(0.1f, 0, 0.6f) - hand.Position).Flat();
        return hand;
    }

    static void Press(Controls desk, GameDriver game, KeyCode key)
    {
        desk.Set(key, true);
        desk.Set(key, false);
        game.Step();
    }

    [Theory]
    [InlineData("with both devices", (KeyCode)0,
        KeyCode.MouseLeft, KeyCode.MouseRight, KeyCode.E, KeyCode.Q, KeyCode.F, KeyCode.Y, KeyCode.N, KeyCode.G)]
    [InlineData("with bare hands", KeyCode.G, KeyCode.MouseLeft, KeyCode.MouseRight, KeyCode.E, KeyCode.Q, KeyCode.F, KeyCode.G)]
    [InlineData("in the menu", KeyCode.Escape, KeyCode.MouseLeft, KeyCode.Escape)]
    public void Every_press_is_seen_in_its_frame_and_heard_unless_it_pulls_or_pushes(string when, KeyCode before, params KeyCode[] keys)
    {
        using var game = Gym.Play(_ => { });
        var desk = game.UseDesktopControls();
        Player.Instance.SetPlayerFunctionMask((HandDevice.Functions)(-1));
        Player.Instance.SetPlayerOptionEnabled(true);
        if (before != 0) Press(desk, game, before);
        foreach (var key in keys)
        {
            game.Run(seconds: 1);
            var still = game.Look(640, 360);
            var soundCount = game.Sounds.Count;
            game.Step();
            var idleChanges = Changes(still, game.Look(640, 360));
            Press(desk, game, key);
            var changes = Changes(still, game.Look(640, 360));
            var isHeard = game.Sounds.Count > soundCount;
            Assert.True(idleChanges < 50 && changes > 100 && isHeard == key is not (KeyCode.E or KeyCode.Q),
                $"{key} {when}: {changes} values changed ({idleChanges} when idle), {game.Sounds.Count - soundCount} sounds");
        }

        static int Changes(Image a, Image b) => a.Pixels.Zip(b.Pixels).Count(p => Math.Abs(p.First - p.Second) > 8);
    }

    [Fact]
    public void Only_the_keys_for_yes_and_no_are_gestures()
    {
        using var game = Begin();
        var desk = game.UseDesktopControls();
        Assert.Equal(0, Travel(() => desk.MoveMouse(new Vector2(0, 200))).Length());

        desk.Set(KeyCode.Y, true);
        var nod = Travel();
        Assert.True(nod.X > 2 * 18 && nod.Y == 0);
        desk.Set(KeyCode.N, true);
        var shake = Travel();
        Assert.True(shake.Y > 50 && shake.X == 0);

        Vector2 Travel(Action? each = null)
        {
            var total = Vector2.Zero;
            var last = Devices.HeadGesture;
            for (var i = 0; i < 60; i++)
            {
                each?.Invoke();
                game.Step();
                total += Vector2.Abs(Devices.HeadGesture - last);
                last = Devices.HeadGesture;
            }
            return total;
        }
    }

    [Fact]
    public void The_keys_reach_the_controllers_of_the_hands_they_are_for()
    {
        using var game = Begin();
        var desk = game.UseDesktopControls();
        desk.Set(KeyCode.W, true);
        desk.Set(KeyCode.Right, true);
        desk.Set(KeyCode.MouseRight, true);
        game.Step();
        Assert.Equal(Vector2.UnitY, VRInput.GetThumbstickPos(Const.LeftOrRight.Left));
        Assert.Equal(Vector2.UnitX, VRInput.GetThumbstickPos(Const.LeftOrRight.Right));
        Assert.True(VRInput.GetTriggerDown(Const.LeftOrRight.Left) && !VRInput.GetTrigger(Const.LeftOrRight.Right));
        Assert.True(VRInput.GetGrip(Const.LeftOrRight.Left) && VRInput.GetGrip(Const.LeftOrRight.Right));

        VRInput.MoveController = Const.LeftOrRight.Right;
        desk.Set(KeyCode.G, true);
        desk.Scroll(-1);
        game.Step();
        Assert.Equal(Vector2.UnitY, VRInput.GetThumbstickPos(Const.LeftOrRight.Right));
        Assert.True(VRInput.GetGripUp(Const.LeftOrRight.Left) && VRInput.GetButtonOne(Const.LeftOrRight.Right));
        game.Step(10);
        Assert.False(VRInput.GetButtonOne(Const.LeftOrRight.Right));
    }

    [Theory]
    [InlineData(10)]
    [InlineData(4)]
    public void The_gamepads_heavy_motor_answers_to_a_hit_and_rests_while_the_tether_hums(int chosenLevel)
    {
        using var game = GameDriver.Enter("Ch1_Map2");
        game.UseDesktopControls();
        game.ChangeOptions(options => options.VibrationStrengthLevel = chosenLevel).Step();
        Assert.Equal((0, 0), DesktopPlayer.Vibration);
        Player.Instance.RightHandDevice.Vibrate(new(0.25f, 0.25f), HandDevice.VibrateType.Ingame);
        game.Step();
        Assert.Equal((0, 0.025f * chosenLevel), DesktopPlayer.Vibration);

        GameManager.Instance.GameHealth.DamagePlayer(5, HealthSystem.DamageSource.Mob, default, Quaternion.Identity, false);
        game.Step();
        Assert.Equal((chosenLevel / 10f, chosenLevel / 10f), DesktopPlayer.Vibration);
        game.Press(KeyCode.Escape);
        Assert.Equal((0, 0), DesktopPlayer.Vibration);
    }

    [Theory]
    [InlineData("Pointable", 0.5f, 0.5f)]
    [InlineData("Pointable", 1, 1)]
    [InlineData("Partner", 0.5f, 1)]
    public void The_stick_turns_the_view_more_slowly_across_a_target_but_not_away_from_it(string layer, float deflection, float share)
    {
        using var game = Begin();
        var desk = game.UseDesktopControls();
        desk.Set(PadAxis.RightX, deflection);
        var free = Turned();
        var seen = Wall(distance: 5, layer);
        seen.Add(new SpiritCollisionController { _Rigidbody = seen.Add(new Body { IsKinematic = true }) });
        Assert.Equal(share, Turned() / free, 0.1f);

        float Turned()
        {
            game.Step(3);
            var from = Devices.Head.Rotation.Yaw();
            game.Run(seconds: 0.1f);
            return Devices.Head.Rotation.Yaw() - from;
        }
    }
}
