namespace Tests;

/// <summary>The partner, riding on the carried fetters, gets past scenery and stays where the player can see her.</summary>
public class CarriedPastSceneryTests
{
    static Player Player => Player.Instance;
    static Fetters Fetters => PartnerYard.Fetters;

    static void Wall(Vector3 at, Vector3 size) => SceneObject.Create("Wall", o =>
    {
        o.Transform.Position = at;
        o.Add(new BoxCollider { Size = size });
    });

    static Controls PickUpWithMouse(GameDriver game)
    {
        var desk = game.UseDesktopControls();
        game.LookAt(Fetters.Transform.Position + Vector3.UnitY * 0.2f);
        desk.Set(KeyCode.MouseLeft, true);
        game.RunUntil(() => Fetters.IsMountedPartner, seconds: 4);
        return desk;
    }

    [Fact]
    public void She_is_lifted_over_a_railing()
    {
        using var yard = new PartnerYard();
        yard.PickUp();
        Wall(new(1.5f, 0.55f, 4), new(0.1f, 1.1f, 20));
        yard.AimAt(new(4, 0.6f, 4));
        yard.Game.Run(seconds: 3);
        Assert.True(Fetters.Grabbable.IsBeingGrabbed && Fetters.Transform.Position.X > 2.5f, $"{Fetters.Transform.Position}");
    }

    [Theory]
    [InlineData(0.95f)]
    [InlineData(1.2f)]
    public void She_is_pushed_over_a_railing_that_the_player_stands_at(float height)
    {
        using var yard = new PartnerYard();
        var desk = PickUpWithMouse(yard.Game);
        Fetters.Transform.Position = Player.Transform.Position + new Vector3(0, 0.2f, 1.2f);
        Wall(Player.Transform.Position + new Vector3(0, height / 2, 1.6f), new(30, height, 0.14f));
        yard.Game.LookAt(Player.FaceTransform!.Position + Maths.Euler(15, 0, 0).Forward());
        desk.Set(KeyCode.Q, true);
        yard.Game.Run(seconds: 2);
        Assert.True(Fetters.Transform.Position.Z > Player.Transform.Position.Z + 3, $"{Fetters.Transform.Position}");
    }

    /// <summary>The hand points at a wall, or so closely past a post that she is too wide to follow.</summary>
    [Theory]
    [InlineData(12, 0)]
    [InlineData(0.5f, 0.35f)]
    public void A_push_presses_her_against_an_obstacle(float width, float aimX)
    {
        using var yard = new PartnerYard();
        yard.PickUp();
        Wall(new(0, 3, 8), new(width, 6, 0.4f));
        yard.AimAt(new(aimX, 1, 7.8f));
        yard.Game.Run(seconds: 1);
        yard.Game.RightHand.Hold(Button.Two);
        yard.Game.Run(seconds: 1);
        yard.Game.RightHand.Release(Button.Two);
        yard.Game.Run(seconds: 2);
        Assert.InRange(Fetters.Transform.Position.Z, 7, 7.8f);
    }

    [Fact]
    public void Held_against_a_wall_with_a_mouse_she_hangs_still()
    {
        using var yard = new PartnerYard();
        var desk = PickUpWithMouse(yard.Game);
        Wall(new(0, 3, 6.5f), new(12, 6, 0.4f));
        yard.Game.LookAt(new(0.7f, 1.6f, 6.3f));
        desk.Set(KeyCode.Q, true);
        yard.Game.Run(seconds: 1);
        desk.Set(KeyCode.Q, false);
        yard.Game.Run(seconds: 1);
        var height = Fetters.Transform.Position.Y;
        for (var i = 0; i < 60; i++)
        {
            yard.Game.Step();
            Assert.InRange(Fetters.Transform.Position.Y, height - 0.05f, height + 0.05f);
        }
    }

    /// <summary>A long wall bounds a stair or closes a hall.</summary>
    [Theory]
    [InlineData("Ch1_Map2", -1.1f, 1, 15.2f, 112, 19, -108)]
    [InlineData("Ch2_Map2", -0.2f, 0, 97.1f, -57, 21, -157)]
    public void Turned_to_a_wall_close_by_she_does_not_bob_up_and_down(
        string map, float x, float y, float z, float firstYaw, float pitch, float yaw)
    {
        using var yard = new PartnerYard(map);
        var at = new Vector3(x, y, z);
        var ahead = Maths.Polar(firstYaw, 1);
        Player.WarpTo(at, Quaternion.Identity);
        PartnerYard.Partner.Teleport(at + ahead * 3, Maths.LookRotation(-ahead), at + ahead * 2.2f, Quaternion.Identity);
        yard.Game.Run(seconds: 1);
        PickUpWithMouse(yard.Game);
        yard.Game.Run(seconds: 0.6f);
        yard.Game.LookAt(Player.FaceTransform!.Position + Maths.Euler(pitch, yaw, 0).Forward()).Run(seconds: 2.5f);
        var height = Fetters.Transform.Position.Y;
        for (var i = 0; i < 60; i++)
        {
            yard.Game.Step();
            Assert.InRange(Fetters.Transform.Position.Y, height - 0.1f, height + 0.1f);
        }
    }

    /// <summary>
    /// He slides along the wall only at a slant, at a share of his speed. Stepping aside from her, he would go along it on his own.
    /// </summary>
    [Theory]
    [InlineData(0, KeyCode.W, 0, 0)]
    [InlineData(20, KeyCode.W, 0.33f, 0.34f)]
    [InlineData(5, KeyCode.A, -0.9f, 0)]
    public void A_player_who_carries_her_up_to_a_wall_stops_before_her(float yaw, KeyCode alsoHeld, float minShare, float maxShare)
    {
        const int Steps = 500;
        using var yard = new PartnerYard();
        var desk = PickUpWithMouse(yard.Game);
        Wall(new(0, 1, 9), new(80, 2, 0.4f));
        yard.Game.LookAt(Player.FaceTransform!.Position + Maths.Euler(10, yaw, 0).Forward());
        yard.Game.Run(seconds: 1);
        desk.Set(KeyCode.W, true);
        desk.Set(alsoHeld, true);
        for (var i = 0; i < Steps; i++)
        {
            var z = Player.Transform.Position.Z;
            yard.Game.Step();
            Assert.True((Fetters.Transform.Position - Player.Transform.Position).Flat().Length() > 0.8f, $"{i}");
            if (i > 250) Assert.Equal(z, Player.Transform.Position.Z, 0.02f);
        }
        Assert.True(Fetters.Transform.Position.Z < 9, $"{Fetters.Transform.Position}");
        var metres = Gym.WalkSpeed * Steps * Clock.Step;
        Assert.InRange(Player.Transform.Position.X, minShare * metres - 0.1f, maxShare * metres + 0.1f);
    }

    [Fact]
    public void He_gets_past_a_pilaster_with_her()
    {
        using var yard = new PartnerYard();
        var desk = PickUpWithMouse(yard.Game);
        Player.Transform.Position = new Vector3(0, 0, 5);
        Wall(new(0, 3, 9), new(80, 6, 0.4f));
        Wall(new(6, 3, 8.65f), new(0.6f, 6, 0.3f));
        yard.Game.LookAt(Player.FaceTransform!.Position + Maths.Euler(10, 35, 0).Forward());
        desk.Set(KeyCode.W, true);
        yard.Game.Run(seconds: 6);
        Assert.True(Player.Transform.Position.X > 9, $"{Player.Transform.Position}");
    }

    [Fact]
    public void Whoever_walks_along_a_wall_with_her_does_not_catch_up_with_her()
    {
        using var yard = new PartnerYard();
        var desk = PickUpWithMouse(yard.Game);
        yard.Game.LookAt(Player.FaceTransform!.Position + Maths.Euler(10, -90, 0).Forward());
        yard.Game.Run(seconds: 1.5f);
        Wall(new(0, 3, 1), new(200, 6, 0.4f));
        yard.Game.LookAt(Player.FaceTransform!.Position + Maths.Euler(10, -80, 0).Forward());
        desk.Set(KeyCode.W, true);
        yard.Game.Run(seconds: 1);
        for (var i = 0; i < 240; i++)
        {
            yard.Game.Step();
            Assert.True((Fetters.Transform.Position - Player.Transform.Position).Flat().Length() > 0.6f, $"{i}");
        }
    }

    [Fact]
    public void Beside_her_he_stops_far_enough_from_a_wall_for_her_to_fit_in_between()
    {
        using var yard = new PartnerYard();
        var desk = PickUpWithMouse(yard.Game);
        Wall(new(0, 3, 9), new(80, 6, 0.4f));
        yard.Game.LookAt(Player.FaceTransform!.Position + Maths.Euler(10, 0, 0).Forward());
        desk.Set(KeyCode.W, true);
        yard.Game.Run(seconds: 3);
        desk.Set(KeyCode.A, true);
        yard.Game.Run(seconds: 3);
        desk.Set(KeyCode.W, false);
        desk.Set(KeyCode.A, false);
        var place = Player.Transform.Position;
        yard.Game.Run(seconds: 1.5f);
        Assert.Equal(0, (Player.Transform.Position - place).Length(), 0.2f);
    }

    [Theory]
    [InlineData(-55)]
    [InlineData(27)]
    public void In_a_corner_or_a_nook_a_player_who_carries_her_stands_still(float yaw)
    {
        using var yard = new PartnerYard(kit => kit.Jar(new(6, 0, 8.1f), height: 3.3f));
        var desk = PickUpWithMouse(yard.Game);
        Wall(new(-3, 3, 0), new(0.4f, 6, 60));
        Wall(new(0, 3, 9), new(60, 6, 0.4f));
        yard.Game.LookAt(Player.FaceTransform!.Position + Maths.Euler(5, yaw, 0).Forward());
        desk.Set(KeyCode.W, true);
        yard.Game.Run(seconds: 6);
        var place = Player.Transform.Position;
        for (var i = 0; i < 120; i++)
        {
            yard.Game.Step();
            Assert.InRange((Player.Transform.Position - place).Length(), 0, 0.05f);
        }
    }

    [Fact]
    public void He_can_back_out_of_a_nook_with_her()
    {
        using var yard = new PartnerYard(kit => kit.Jar(new(4.55f, 0, -2.4f), height: 4));
        var desk = PickUpWithMouse(yard.Game);
        Wall(new(6, 3, 0), new(0.3f, 6, 60));
        Wall(new(0, 3, -5), new(60, 6, 0.3f));
        yard.Game.LookAt(Player.FaceTransform!.Position + Maths.Euler(2, 131, 0).Forward());
        yard.Game.Run(seconds: 0.7f);
        desk.Set(KeyCode.W, true);
        yard.Game.Run(seconds: 5);
        desk.Set(KeyCode.W, false);
        var nook = Player.Transform.Position;
        desk.Set(KeyCode.S, true);
        yard.Game.Run(seconds: 1.5f);
        Assert.True(Vector3.Distance(nook, Player.Transform.Position) > 1.5f, $"{nook} {Player.Transform.Position}");
    }

    /// <summary>The share is of his walking speed; sideways he is slower than ahead.</summary>
    [Theory]
    [InlineData(KeyCode.D, 0.8f, 0.675f)]
    [InlineData(KeyCode.S, 0, 0)]
    public void Between_two_walls_he_can_step_sideways_past_her_but_not_back_into_her(KeyCode key, float herX, float share)
    {
        const float Seconds = 2;
        using var yard = new PartnerYard();
        var desk = PickUpWithMouse(yard.Game);
        yard.Game.LookAt(Player.FaceTransform!.Position + new Vector3(0, -0.1f, 1));
        Fetters.Transform.Position = Player.Transform.Position + new Vector3(herX, 0.8f, 0.4f);
        Wall(new(0, 3, 0.8f), new(60, 6, 0.4f));
        Wall(new(0, 3, -0.7f), new(60, 6, 0.4f));
        yard.Game.Run(seconds: 2);
        var place = Player.Transform.Position;
        desk.Set(key, true);
        yard.Game.Run(Seconds);
        Assert.Equal(share * Gym.WalkSpeed * Seconds, (Player.Transform.Position - place).Length(), 0.1f);
    }

    /// <summary>He turns round on the spot, or walks on at a slant.</summary>
    [Theory]
    [InlineData(1, 0, 360)]
    [InlineData(1.5f, 0, 360)]
    [InlineData(2.5f, 135, 135)]
    public void Between_two_walls_the_view_does_not_shake_while_he_carries_her(float gap, float fromYaw, float toYaw)
    {
        const int Steps = 480;
        using var yard = new PartnerYard();
        var desk = PickUpWithMouse(yard.Game);
        foreach (var side in new[] { -1, 1 }) Wall(Player.Transform.Position + Vector3.UnitX * (side * (gap / 2 + 0.2f)), new(0.4f, 6, 80));
        yard.Game.LookAt(Player.FaceTransform!.Position + Maths.Euler(8, fromYaw, 0).Forward()).Run(seconds: 1);
        desk.Set(KeyCode.W, fromYaw == toYaw);
        var lastStep = Vector3.Zero;
        var metresBack = 0f;
        for (var i = 0; i < Steps; i++)
        {
            var place = Player.Transform.Position;
            var yaw = Maths.Lerp(fromYaw, toYaw, (float)i / Steps);
            yard.Game.TurnTo(Player.FaceTransform!.Position + Maths.Euler(8, yaw, 0).Forward()).Step();
            var step = Player.Transform.Position - place;
            if (Vector3.Dot(step, lastStep) < 0) metresBack += step.Length();
            if (step != Vector3.Zero) lastStep = step;
        }
        Assert.InRange(metresBack, 0, 0.3f);
    }

    [Theory]
    [InlineData(-25)]
    [InlineData(0)]
    public void She_does_not_end_up_on_a_lamp_that_he_walks_up_to(float yaw)
    {
        using var yard = new PartnerYard(kit => kit.Lantern(new(0, 0, 8.4f), height: 2));
        var desk = PickUpWithMouse(yard.Game);
        Wall(new(0, 3, 9), new(60, 6, 0.4f));
        Player.Transform.Position = new Vector3(MathF.Tan(yaw * Maths.DegToRad) * -5, 0, 3);
        yard.Game.LookAt(Player.FaceTransform!.Position + Maths.Euler(3, yaw, 0).Forward());
        yard.Game.Run(seconds: 1);
        desk.Set(KeyCode.W, true);
        yard.Game.Run(seconds: 4);
        Assert.InRange(Fetters.Transform.Position.Y, -0.1f, 1.3f);
    }

    /// <summary>The player looks past a lantern or a jar on either side or over it, and then down at its foot.</summary>
    [Theory]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(5)]
    public void She_does_not_stay_on_top_of_a_lantern_or_a_jar(float distance)
    {
        using var yard = new PartnerYard(kit =>
        {
            kit.Lantern(new(-10, 0, 9), height: 1.7f);
            kit.Jar(new(10, 0, 9), height: 1.5f);
        });
        PickUpWithMouse(yard.Game);
        foreach (var x in new[] { -10, 10 })
            foreach (var aside in new[] { -2, 0, 2 })
            {
                Player.Transform.Position = new Vector3(x, 0, 9 - distance);
                yard.Game.LookAt(new(x + aside, 2, 9)).Run(seconds: 1);
                yard.Game.LookAt(new(x, 0.1f, 8.8f)).Run(seconds: 2);
                Assert.True(Fetters.Transform.Position.Y < 0.6f, $"{x} {aside}: {Fetters.Transform.Position}");
            }
    }

    [Fact]
    public void She_is_drawn_past_the_stalk_of_a_great_leaf()
    {
        using var yard = new PartnerYard(kit => kit.GreatLeaf(new(0, 0, 4), height: 4.5f, yaw: 0));
        yard.PickUp();
        Fetters.Transform.Position = new Vector3(0, 2.4f, 4.35f);
        Fetters.Rigidbody.Reset();
        yard.AimAt(new(0.3f, 0.3f, 3.3f));
        yard.Game.Run(seconds: 3);
        Assert.True(Fetters.Transform.Position.Y < 1.5f, $"{Fetters.Transform.Position}");
    }

    [Fact]
    public void She_is_lowered_onto_a_platform_from_above()
    {
        using var yard = new PartnerYard();
        yard.PickUp();
        yard.AimAt(new(0, 3, 4));
        yard.Game.Run(seconds: 2);
        Wall(new(0, 0.45f, 4), new(3, 0.9f, 3));
        yard.AimAt(new(0, 0.9f, 4));
        yard.Game.Run(seconds: 3);
        Assert.Equal(0.9f, Fetters.Transform.Position.Y, 0.1f);
    }

    /// <summary>The railings beside the gate are low enough to lift her over them, but they fence in the same ground.</summary>
    [Fact]
    public void She_stays_before_a_low_gate_until_it_opens()
    {
        SceneObject gate = null!;
        using var yard = new PartnerYard(kit =>
        {
            foreach (var side in Kit.Sides) kit.Railing(new(side * 1.7f, 0, 7), new(side * 40, 0, 7));
            gate = kit.Grille(new(0, 0, 7), width: 3.2f, height: 1.7f);
            kit.Rock(new(4, 0, 9), size: 1.4f);
        });
        yard.PickUp();
        Player.Transform.Position = new Vector3(0, 0, 4.8f);
        foreach (var x in new[] { 0f, 4 })
            foreach (var y in new[] { 3f, 0.6f })
            {
                yard.AimAt(new(x, y, 10));
                yard.Game.Run(seconds: 2);
                Assert.True(Fetters.Transform.Position.Z < 7, $"{x} {y}: {Fetters.Transform.Position}");
            }
        Player.Transform.Position = new Vector3(4, 0, 6.4f);
        yard.AimAt(new(4, 3, 10));
        yard.Game.Run(seconds: 2);
        Assert.True(Fetters.Transform.Position.Z < 7, $"{Fetters.Transform.Position}");
        gate.Get<StateMachine>()!.Send("ON");
        Player.Transform.Position = new Vector3(0, 0, 6);
        yard.AimAt(new(0, 0.6f, 12));
        yard.Game.Run(seconds: 3);
        Assert.True(Fetters.Transform.Position.Z > 8, $"{Fetters.Transform.Position}");
    }

    [Fact]
    public void She_follows_the_player_round_a_high_wall()
    {
        using var yard = new PartnerYard();
        yard.PickUp();
        yard.AimAt(new(4, 0.6f, 3));
        yard.Game.Run(seconds: 2);
        Wall(new(4.5f, 3, 5), new(8, 6, 0.4f));
        for (var i = 0; i < 120; i++)
        {
            Player.Transform.Position += new Vector3(-1, 0, 8) / 120;
            yard.AimAt(Player.Transform.Position + new Vector3(2, 0.6f, 4));
            yard.Game.Step();
        }
        yard.Game.Run(seconds: 2);
        Assert.True(Fetters.Transform.Position.Z > 8, $"{Fetters.Transform.Position}");
    }

    [Fact]
    public void She_is_held_above_the_player_s_feet_over_an_abyss()
    {
        using var yard = new PartnerYard();
        yard.PickUp();
        Player.Transform.Position = new Vector3(0, 6, 0);
        yard.AimAt(new(0, 4.5f, 5));
        yard.Game.Run(seconds: 3);
        Assert.InRange(Fetters.Transform.Position.Y, 5.8f, 7);

        yard.AimAt(new(0, 3, 2));
        yard.Game.Run(seconds: 3);
        Assert.True(Fetters.Transform.Position.Y < 5, $"{Fetters.Transform.Position}");
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.12f)]
    public void She_slides_off_a_lamp_above_which_she_is_let_go(float aside)
    {
        using var yard = new PartnerYard(kit => kit.Lantern(new(0, 0, 9), height: 2));
        yard.SetDownAt(new(aside, 2, 9));
        yard.WaitUntilAtEase();
        Assert.InRange(Fetters.Transform.Position.Y, -0.1f, 0.1f);
        Assert.InRange(PartnerYard.Partner.Transform.Position.Y, -0.1f, 0.1f);
    }

    [Fact]
    public void She_does_not_vanish_below_the_platform_that_the_player_looks_down_at()
    {
        using var yard = new PartnerYard(kit => kit.Floor(new(0, 6, 0), width: 4, depth: 4));
        yard.PickUp();
        Player.Transform.Position = new Vector3(0, 6, 0);
        yard.AimAt(new(0, 5.5f, 5));
        yard.Game.Run(seconds: 3);
        yard.AimAt(new(0, 6, 1));
        yard.Game.Run(seconds: 3);
        Assert.True(Fetters.Transform.Position.Y > 5.5f, $"{Fetters.Transform.Position}");
    }

    [Theory]
    [InlineData(1.3f)]
    [InlineData(-0.5f)]
    public void She_comes_over_a_rising_bridge_and_not_below_it(float aimY)
    {
        using var yard = new PartnerYard(kit => kit.Bridge(new(0, 6, 1), new(0, 9, 15), width: 3, arch: 0.8f));
        Player.Transform.Position = new Vector3(0, 0, -5);
        yard.PickUp();
        Player.Transform.Position = new Vector3(0, 6.1f, 1);
        yard.AimAt(Player.Transform.Position + new Vector3(6, 1.3f, 10));
        yard.Game.Run(seconds: 3);
        yard.AimAt(Player.Transform.Position + new Vector3(0, aimY, 10));
        yard.Game.Run(seconds: 3);
        var position = Fetters.Transform.Position;
        Assert.True(MathF.Abs(position.X) < 1.5f && position.Y > 6 + position.Z * 0.2f, $"{position}");
    }
}
