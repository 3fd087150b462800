using static Tests.PartnerYard;

namespace Tests;

/// <summary>The partner and her fetters: mounting, being carried, and getting off.</summary>
public sealed class RidingTests
{
    static Partner Partner => Partner.Instance;
    static Fetters Fetters => Partner.Fetters;
    static Vector3 Position => Partner.Transform.Position;

    [Fact]
    public void Grabbed_fetters_wait_for_her_and_she_gets_off_where_they_land()
    {
        using var yard = new PartnerYard();
        var start = Fetters.Transform.Position;
        yard.Grab();
        yard.AimAt(new Vector3(3, 3, 2));
        yard.Game.Run(seconds: 0.5f);
        Assert.InRange(Vector3.Distance(start, Fetters.Transform.Position), 0.1f, 0.21f);

        yard.Game.Run(seconds: 2.5f);
        Assert.True(Fetters.Transform.Position is { X: > 1.5f, Y: > 1.5f } && Position == Fetters.Transform.Position);
        var hitTriggers = Physics.OverlapSphere(
            Position + Vector3.UnitY, 0.1f, new Collider?[2], 1 << Const.LayerPartnerHitTrigger, QueryTriggers.Collide);
        Assert.True(hitTriggers > 0, "A rider can be hit");

        yard.Release();
        yard.WaitUntilAtEase();
        Assert.Equal(1, Vector3.Distance(Position, Fetters.Transform.Position), 0.05f);
        Assert.True(Fetters.IsLanded() && Partner.IsObstacleEnabled());
    }

    /// <summary>The map has a wide stair between walls, jars and an open rim; a steep ramp is added.</summary>
    [Fact]
    public void However_she_is_thrown_about_she_ends_up_standing_on_free_ground_or_seated()
    {
        using var yard = new PartnerYard("Ch1_Map2");
        var game = yard.Game;
        Map.Current!._Areas[0].ClearArea();
        new Kit(game.Object("Area1").Child("Extra"), Palette.Of(1)).Ramp(new(3.6f, 0, 6), width: 2.6f, length: 4, height: 2.5f, yaw: 180);
        game.Run(seconds: 1);
        var random = new Random(1);
        Vector3[] spots =
            [new(0, 2.2f, 17), new(2.3f, 1.2f, 15), new(3.6f, 0.9f, 4.8f), new(-5.4f, 0, 11.8f), new(-3, 0, -2.5f), new(0, 0, -2.5f)];
        var dismounts = 0;
        const int Rides = 50;
        for (var ride = 0; ride < Rides; ride++)
        {
            var spot = spots[ride % spots.Length] + new Vector3(Range(-0.5f, 0.5f), 0, Range(-0.5f, 0.5f));
            FacePlayerTowardsFetters();
            yard.SetDownAt(spot);
            FacePlayerTowardsFetters();
            // Caught again at any moment of the landing or the dismount, and flung in some direction.
            game.Run(Range(0, 1.5f));
            if (ride % 3 > 0)
            {
                yard.Grab();
                game.Run(Range(0, 1.5f));
                yard.AimAt(Fetters.Transform.Position + new Vector3(Range(-2, 2), Range(0, 2), Range(-2, 2)));
                game.Run(Range(0.05f, 0.5f));
                yard.Release();
            }
            game.RunUntil(() => IsAtEase || IsSeatedAtRest(), seconds: 30).Run(seconds: 1.5f);
            game.RunUntil(() => IsAtEase || IsSeatedAtRest(), seconds: 30);
            if (!IsAtEase) continue;

            dismounts++;
            Assert.True(Physics.Sphere(Position + Vector3.UnitY * 0.5f, 0.19f, -Vector3.UnitY, out _, 0.36f, 1 << Const.LayerDefault),
                $"Ride {ride}: she stands on air at {Position}");
            Assert.True(Physics.OverlapSphere(Position + Vector3.UnitY * 0.9f, 0.15f, new Collider?[1], 1 << Const.LayerDefault) == 0,
                $"Ride {ride}: she stands in a wall at {Position}");
            Assert.InRange(Vector3.Distance(Position, Fetters.Transform.Position), 0.5f, Partner.ChainLimitDistance);
        }
        Assert.InRange(dismounts, Rides * 3 / 4, Rides);

        float Range(float from, float to) => from + (to - from) * random.NextSingle();

        static bool IsSeatedAtRest() => Fetters.IsMountedPartner && Fetters.IsStable() && Position == Fetters.Transform.Position
            && Partner.IsTaggedMotion(Partner.FettersIdleTagHash, acceptInTransition: false);

        static void FacePlayerTowardsFetters()
        {
            // A spot on the terrace that no lever or charger hides anything from.
            var standpoint = new Vector3(0, 0, 10.5f);
            Player.Instance.WarpTo(standpoint, MathUtils.LookRotationXZ(Fetters.Transform.Position - standpoint));
        }
    }

    /// <summary>Locked, as by a boss that has knocked them out of the player's hand, they can't be caught in the air.</summary>
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Dropped_over_an_edge_both_come_back_to_where_she_last_stood(bool isLocked)
    {
        const float MaxFallMetres = 12;
        using var yard = new PartnerYard("Ch1_Map2");
        yard.Game.Run(seconds: 1.5f);
        var (stood, lay) = (Position, Fetters.Transform.Position);
        yard.SetDownAt(new Vector3(0, 0, -12));
        using var hold = isLocked ? Fetters.HoldPointing(this, blackMode: true) : null;
        yard.Game.RunUntil(() => Position.Y < -5).RunUntil(() => Position.Y is > -1 or < -MaxFallMetres);
        Assert.True(Position.Y > -1);
        yard.WaitUntilAtEase();
        hold?.Dispose();
        Assert.True(Vector3.Distance(stood, Position) < 0.1f && Vector3.Distance(lay, Fetters.Transform.Position) < 0.1f);
        Assert.True(yard.Game.Health.IsFullHealth && Partner.IsObstacleEnabled());
        yard.PickUp();
    }

    [Theory]
    [InlineData("on a heavy block")]
    [InlineData("on the player's head")]
    [InlineData("on a ledge")]
    [InlineData("on the brink of a ledge")]
    public void Set_down_where_she_cannot_stay_she_gets_off_on_the_ground_and_can_be_carried_on(string where)
    {
        using var yard = new PartnerYard(kit =>
        {
            kit.Block(new(3, 0, 5), size: 1.2f);
            kit.Ledge(new(-3, 0, 5), width: 0.7f, depth: 0.7f, height: 0.8f);
            kit.Ledge(new(-2, 0, 9), width: 4, depth: 4, height: 1);
        });
        yard.PickUp();
        yard.Release();
        Fetters.Transform.Position = where switch
        {
            "on a heavy block" => new(2.9f, 1.5f, 4.8f),
            "on a ledge" => new(-3, 1, 5),
            "on the brink of a ledge" => new(0.03f, 1.2f, 9),
            _ => Player.Instance.Transform.Position + Vector3.UnitY * 2.2f,
        };
        Fetters.Rigidbody.Reset();
        yard.WaitUntilAtEase();
        Assert.Equal(where == "on the brink of a ledge" ? 1 : 0, Position.Y, 0.05f);
        yard.PickUp();
    }

    [Fact]
    public void Set_down_anywhere_on_some_stairs_she_gets_off()
    {
        const float Tread = 0.3f;
        using var yard = new PartnerYard(kit => kit.Steps(new(0, 0, 3), width: 3, height: 0.9f, tread: Tread));
        for (var step = 0; step < 4; step++)
            foreach (var beforeEdge in (float[])[0.02f, 0.05f, 0.1f, 0.2f])
            {
                yard.SetDownAt(new Vector3(0.5f, 0.225f * (step + 1), 3 + step * Tread - beforeEdge));
                yard.WaitUntilAtEase(seconds: 5);
            }
    }

    [Fact]
    public void Picked_up_while_she_holds_the_players_hand_she_stays_on_the_fetters()
    {
        using var yard = new PartnerYard(kit => kit.HandSeal(new(0, 0, 3), ScreenText.Always));
        var game = yard.Game;
        yard.SetDownAt(new Vector3(0, 0, 3));
        yard.Release();
        game.UseDesktopControls();
        var human = new HumanPlayer(game);
        Player.Instance.Transform.Position = new Vector3(0, 0, 1);
        human.LookAt(() => Partner.TorsoTransform.Position);
        Assert.True(human.WaitUntil(() => GoalYard.IsIn("WaitHoldHand"), seconds: 10));
        human.WalkTo(Partner.Transform.PointToWorld(Vector3.UnitZ * 0.8f));
        game.Press(KeyCode.F);
        Assert.True(human.WaitUntil(() => Partner.IsHoldingHand, seconds: 3));

        human.LookAt(() => Fetters.Transform.Position + Vector3.UnitY * 0.2f);
        Assert.True(human.WaitUntil(() => Fetters.Grabbable.PointingCount > 0, seconds: 3));
        game.DesktopControls.Set(KeyCode.MouseLeft, true);
        game.DesktopControls.Set(KeyCode.MouseRight, true);
        human.Wait(4);
        Assert.True(Fetters.Grabbable.IsBeingGrabbed && Fetters.IsMountedPartner);
    }

    [Fact]
    public void Carried_with_a_mouse_she_leaves_the_middle_of_the_view_free()
    {
        using var yard = new PartnerYard(kit => kit.Put("Far", new(0, 0, 30)));
        var player = new DesktopScriptedPlayer(yard.Game);
        player.PullIn("Fetters");
        player.GoTo("Far");
        player.Wait(seconds: 1);
        var eyes = Player.Instance.FaceTransform!;
        const float HatRadius = 0.35f;
        Assert.True(MathF.Abs(eyes.PointToLocal(Partner.HeadTransform.Position).X) > HatRadius);
    }

    [Fact]
    public void A_pause_after_every_frame_of_a_ride_changes_nothing()
    {
        Assert.Equal(Ride(pauses: false), Ride(pauses: true));

        static (int Frames, int MountSounds) Ride(bool pauses)
        {
            using var yard = new PartnerYard();
            yard.Grab();
            yard.Release();
            var frames = 0;
            for (; !IsAtEase && frames < 600; frames++)
            {
                if (pauses) yard.Game.PauseFor(frames: 2);
                yard.Game.Step();
            }
            Assert.True(IsAtEase);
            return (frames, yard.Game.Sounds.Count(s => s == Fetters.OnFettersFromIdleSE));
        }
    }

    [Theory]
    [InlineData(FettersPlace.Constraint.None, true, true)]
    [InlineData(FettersPlace.Constraint.DismountForward, false, true)]
    [InlineData(FettersPlace.Constraint.DismountForward, true, false)]
    [InlineData(FettersPlace.Constraint.CantDismount, false, false)]
    public void A_place_decides_whether_and_where_she_gets_off(FettersPlace.Constraint rule, bool hasWallsAround, bool getsOff)
    {
        FettersPlace place = null!;
        var dismounts = 0;
        using var yard = new PartnerYard(kit =>
        {
            place = kit.AddFettersSocket(kit.Put("Place", new(6, 0, 6), yaw: 90));
            place._Constraint = rule;
            place._DismountEvent = () => dismounts++;
            if (!hasWallsAround) return;
            kit.Wall(new(6.9f, 0, 6), width: 3, height: 2, yaw: 90);
            foreach (var side in Kit.Sides) kit.Wall(new(6, 0, 6 + side * 0.9f), width: 2, height: 2);
        });
        yard.SetDownAt(new Vector3(5.8f, 0, 6.2f));
        yard.Game.Run(seconds: 5);

        Assert.True(place.IsFettersExists && Fetters.StayOnFitLocator);
        Assert.Equal((getsOff, getsOff ? 1 : 0), (place.HasPartnerDismounted, dismounts));
        if (getsOff) Assert.Equal(hasWallsAround ? 5 : 7, Position.X, 0.35f);
    }

    [Theory]
    [InlineData("released")]
    [InlineData("grabbed")]
    [InlineData("shaken off")]
    public void A_mount_that_a_boss_asked_for_ends_with_her_on_her_feet(string how)
    {
        using var yard = new PartnerYard();
        var command = (PartnerCommandMount)Fetters.RequestMountCommand("Boss", acceptPhysics: false, null, null)!.FirstCommand!;
        yard.Game.Run(seconds: 2);
        Assert.True(Fetters.IsMountedPartner);
        Assert.Null(Fetters.RequestMountCommand("Other", acceptPhysics: false, null, null));

        if (how == "released") command.RequestDismount();
        if (how == "shaken off") command.RequestShakeDown(AnimatorParameter.Trigger("FettersRestraintDamage"));
        if (how == "grabbed")
        {
            yard.PickUp();
            yard.Release();
        }
        yard.WaitUntilAtEase();
        Assert.Equal(how == "shaken off", command.IsSucceeded());

        yard.Game.Health.Kill();
        yard.Game.RunUntil(() => Partner.IsTaggedMotion(Partner.DeathTagHash, acceptInTransition: true), seconds: 1);
    }

    [Theory]
    [InlineData(0.2f)]
    [InlineData(2)]
    public void Killed_during_a_ride_she_dies_on_the_fetters(float secondsAfterGrab)
    {
        using var yard = new PartnerYard();
        yard.Grab();
        yard.Game.Run(secondsAfterGrab).Health.Kill();
        yard.Game.RunUntil(() => Partner.IsTaggedMotion(Partner.FettersDeathTagHash, acceptInTransition: true), seconds: 2);
    }

    [Theory]
    [InlineData(0.05f)]
    [InlineData(0.3f)]
    [InlineData(2)]
    public void A_teleport_during_a_ride_leaves_her_standing_and_ready_for_the_next(float secondsAfterGrab)
    {
        using var yard = new PartnerYard();
        yard.Grab();
        yard.Game.Run(secondsAfterGrab);
        yard.Release();
        Partner.Teleport(new Vector3(3, 0, 6), Maths.Euler(0, 180, 0));
        yard.WaitUntilAtEase(seconds: 1);
        Assert.Equal(0, Vector3.Distance(new Vector3(3, 0, 6), Position), 0.05f);
        yard.PickUp();
    }

    [Fact]
    public void A_veil_cuts_the_tether_and_the_fetters_can_be_caught_inside_it()
    {
        using var yard = PushFettersIntoVeil();
        Assert.Equal(6.6f, Fetters.Transform.Position.Z, 0.4f);

        // Swaying back from the veil's face doesn't count as leaving it.
        yard.Release();
        Fetters.Transform.Position -= Vector3.UnitZ * 0.5f;
        yard.Game.Run(seconds: 0.1f);
        yard.Grab();
        yard.Game.RunUntil(() => Fetters.Transform.Position.Z > 9, seconds: 3);
    }

    [Fact]
    public void A_click_near_the_fetters_catches_them_in_the_veil()
    {
        using var yard = PushFettersIntoVeil();
        yard.Release();

        var desk = yard.Game.UseDesktopControls();
        var eyes = Player.Instance.FaceTransform!;
        yard.Game.Run(seconds: 0.2f);
        var beside = eyes.Right * Vector3.Distance(Fetters.Transform.Position, eyes.Position) * 0.12f;
        yard.Game.LookAt(Fetters.Transform.Position + beside);
        desk.Set(KeyCode.MouseLeft, true);
        yard.Game.Run(seconds: 0.5f);
        Assert.True(Fetters.Grabbable.IsBeingGrabbed && !Fetters.IsSinking);
    }

    static PartnerYard PushFettersIntoVeil()
    {
        var yard = new PartnerYard(kit => kit.Veil(new(0, 0, 7), width: 8));
        yard.PickUp();
        yard.AimAt(new Vector3(0, 3, 9));
        yard.Game.RightHand.Hold(Button.Two);
        yard.Game.RunUntil(() => !Fetters.Grabbable.IsBeingGrabbed, seconds: 3);
        return yard;
    }

    [Fact]
    public void A_panel_works_when_she_gets_off_and_on_each_click_or_tap_while_she_stands_there()
    {
        var uses = 0;
        using var yard = new PartnerYard(kit => kit.Panel(new(-2, 0, 4), yaw: -60, activeSeconds: 0.2f, kit.Graph(m =>
        {
            m.State("Wait");
            m.State("Count", new Call(() => uses++));
            m.On(Kit.Activate, "Count");
        })));
        ClickConsole();
        Assert.Equal(0, uses);

        yard.SetDownAt(new Vector3(-2, 0, 4));
        yard.WaitUntilAtEase();
        yard.Game.Run(seconds: 0.5f);
        ClickConsole();
        Assert.Equal(2, uses);

        yard.Grab();
        yard.Release();
        yard.Game.Run(seconds: 4);
        Assert.Equal((3, 1), (uses, yard.Game.Sounds.Count(s => s == Fetters.OnFettersFromIdleSE)));
        yard.PickUp();

        void ClickConsole()
        {
            yard.AimAt(yard.Game.Object("Gem").Transform.Position + Vector3.UnitY * 1.6f);
            yard.Game.Step(5).RightHand.Press(Button.Trigger);
            yard.Game.Run(seconds: 0.5f);
        }
    }

    [Fact]
    public void Fetters_behind_a_wall_are_marked_until_they_are_grabbed()
    {
        using var yard = new PartnerYard(kit => kit.Wall(new(0, 0, 2.5f), width: 4, height: 3));
        var marker = Fetters._ObstructionChecker!._ObstructionEffectRoot;
        yard.Game.RunUntil(() => marker.Active, seconds: 2.1f);
        yard.Grab();
        yard.Game.Step(2);
        Assert.False(marker.Active);
    }
}
