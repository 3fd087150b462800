namespace Tests;

/// <summary>Putting a carried object down with the mouse.</summary>
public sealed class DropTargetTests
{
    static Fetters Fetters => Partner.Instance.Fetters;

    /// <summary>From a place, takes with the mouse what is seen at a point.</summary>
    static Controls Take(GoalYard yard, Vector3 from, Vector3 at)
    {
        var desk = yard.Game.UseDesktopControls();
        Player.Instance.WarpTo(from, Quaternion.Identity);
        yard.Game.LookAt(at);
        desk.Set(KeyCode.MouseLeft, true);
        yard.Game.Run(seconds: 0.5f);
        return desk;
    }

    static bool IsOverPlace(Magnet magnet) => magnet.DropTarget?.IsBelow(magnet.HeldBounds.Center) == true;

    [Theory]
    [InlineData(0, 1, false)]
    [InlineData(35, 1, false)]
    [InlineData(-50, 1, false)]
    [InlineData(35, 1, true)]
    [InlineData(0, 0, false)]
    public void A_stone_glides_into_the_socket_that_the_view_rests_on(float yaw, float height, bool isPushed)
    {
        ShapedStone stone = null!;
        SceneObject socket = null!;
        using var yard = new GoalYard(build: kit =>
        {
            stone = kit.ShapedStone("Stone", new(0, 0, 2), StoneShape.Square);
            socket = kit.StoneSocket(Maths.Polar(yaw, 7), 0, stone, keepsStone: false);
        });
        var desk = Take(yard, from: new(0, 0, -2), stone.Object.Transform.Position + Vector3.UnitY * 0.2f);
        yard.Game.LookAt(socket.Transform.Position + Vector3.UnitY * height);
        var magnet = Player.Instance.RightHandDevice.Magnet;
        Assert.False(IsOverPlace(magnet));
        desk.Set(KeyCode.Q, isPushed);
        yard.Game.Run(seconds: 2);
        Assert.True(IsOverPlace(magnet));
        desk.Set(KeyCode.MouseLeft, false);
        yard.Game.Run(seconds: 2);
        Assert.True(socket.Get<FitGrabbable>()!.IsFitted(stone.Object.Get<Grabbable>()), $"{stone.Object.Transform.Position}");
    }

    [Fact]
    public void A_crate_that_is_let_go_in_its_glide_stays_on_the_plate()
    {
        SceneObject crate = null!, plate = null!;
        using var yard = new GoalYard(build: kit =>
        {
            crate = kit.Crate(new(0, 0, 2));
            plate = kit.Plate(new(6, 0, 5), mass: 1);
        });
        var desk = Take(yard, from: new(0, 0, -2), crate.Transform.Position + Vector3.UnitY * 0.3f);
        yard.Game.LookAt(plate.Transform.Position);
        yard.Game.RunUntil(() => Offset() < 0.6f, seconds: 5);
        desk.Set(KeyCode.MouseLeft, false);
        yard.Game.Run(seconds: 2);
        Assert.InRange(Offset(), 0, 0.8f);

        float Offset() => (crate.Transform.Position - plate.Transform.Position).Flat().Length();
    }

    /// <summary>Rows of three places: what is carried, metres to the first place and between them, their height and the player's.</summary>
    public static TheoryData<bool, float, float, float, float> Rows
    {
        get
        {
            var rows = new TheoryData<bool, float, float, float, float>();
            foreach (var isPartner in (bool[])[false, true])
                foreach (var (first, gap) in ((float, float)[])[(3.5f, 2.5f), (5, 4), (8, 3)])
                    foreach (var height in (float[])[0, 0.9f])
                        foreach (var playerHeight in (float[])[0, 1.2f, 2.5f])
                            rows.Add(isPartner, first, gap, height, playerHeight);
            return rows;
        }
    }

    [Theory]
    [MemberData(nameof(Rows))]
    public void Of_a_row_of_places_a_load_goes_to_the_one_that_the_view_rests_on(
        bool isPartner, float first, float gap, float height, float playerHeight)
    {
        SceneObject[] places = [];
        using var yard = new GoalYard(build: kit =>
        {
            kit.Ledge(RowStart, width: 2, depth: 2, playerHeight + 0.01f);
            places = Array.ConvertAll([0, 1, 2], i =>
            {
                var at = RowStart + Vector3.UnitZ * (first + i * gap);
                if (height > 0) kit.Ledge(at, width: 1.9f, depth: 1.9f, height);
                at.Y = height;
                return isPartner ? kit.Seal(at) : kit.Plate(at, mass: 1);
            });
        });
        var (desk, load) = TakeFromBeside(yard, isPartner, playerHeight);
        foreach (var i in (int[])[0, 1, 2, 0, 2]) Place(i);
        yard.Game.Press(KeyCode.E, frames: 60).Run(seconds: 2);
        Assert.True(load.Position.Z < places[1].Transform.Position.Z + 0.4f, $"Went back to {load.Position} after the pull");
        foreach (var i in (int[])[0, 2]) Place(i);

        void Place(int i)
        {
            yard.Game.LookAt(places[i].Transform.Position + Vector3.UnitY * 0.1f);
            yard.Game.Run(seconds: 2);
            Assert.InRange((load.Position - places[i].Transform.Position).Flat().Length(), 0, 0.4f);
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_load_that_hangs_over_a_place_can_be_pushed_on_by_whoever_looks_behind_it(bool isPartner)
    {
        SceneObject place = null!;
        var at = RowStart + Vector3.UnitZ * 8;
        using var yard = new GoalYard(build: kit => place = isPartner ? kit.Seal(at) : kit.Plate(at, mass: 1));
        var (desk, load) = TakeFromBeside(yard, isPartner, playerHeight: 0);
        Push(viewMetres: 0);
        Assert.InRange((load.Position - at).Flat().Length(), 0, 0.4f);
        Push(viewMetres: 8);
        Assert.InRange(load.Position.Z - at.Z, 2, 8);
        yard.Game.LookAt(at);
        yard.Game.Run(seconds: 2);
        Assert.InRange((load.Position - at).Flat().Length(), 0, 0.4f);

        void Push(float viewMetres)
        {
            yard.Game.LookAt(at + Vector3.UnitZ * viewMetres);
            yard.Game.Run(seconds: 2);
            Assert.True(IsOverPlace(Player.Instance.RightHandDevice.Magnet));
            yard.Game.Press(KeyCode.Q, frames: 40).Run(seconds: 2);
        }
    }

    /// <summary>He looks at the load rather than at the ring below it, and takes a moment to see that it is there.</summary>
    [Theory]
    [InlineData(false, KeyCode.Q)]
    [InlineData(true, KeyCode.Q)]
    [InlineData(false, KeyCode.E)]
    [InlineData(true, KeyCode.E)]
    public void A_push_or_pull_that_brings_a_load_to_a_place_ends_there(bool isPartner, KeyCode key)
    {
        SceneObject place = null!;
        var at = RowStart + Vector3.UnitZ * 6;
        using var yard = new GoalYard(build: kit => place = isPartner ? kit.Seal(at) : kit.Plate(at, mass: 1));
        var (desk, load) = TakeFromBeside(yard, isPartner, playerHeight: 0);
        if (key == KeyCode.E)
        {
            yard.Game.LookAt(RowStart + new Vector3(5, 1, 10));
            yard.Game.Press(KeyCode.Q, frames: 70).Run(seconds: 0.5f);
            Assert.True(load.Position.Z > at.Z + 1, $"{load.Position}");
        }
        desk.Set(key, true);
        yard.Game.LookAt(at + Vector3.UnitY * 0.5f);
        yard.Game.RunUntil(() => Offset() < 0.5f).Run(seconds: 0.5f);
        desk.Set(key, false);
        yard.Game.Run(seconds: 2);
        Assert.InRange(Offset(), 0, 0.4f);

        // A tap is not enough to take it away.
        yard.Game.Press(key, frames: 8).Run(seconds: 2);
        Assert.InRange(Offset(), 0, 0.4f);

        float Offset() => (load.Position - place.Transform.Position).Flat().Length();
    }

    /// <summary>It comes from the side, so that it hardly moves away from the player.</summary>
    [Fact]
    public void A_push_brings_a_crate_to_the_plate_beside_it()
    {
        SceneObject crate = null!, plate = null!;
        using var yard = new GoalYard(build: kit =>
        {
            crate = kit.Crate(new(-2, 0, 4), size: 0.75f);
            plate = kit.Plate(new(-5.5f, 0, 4.2f), mass: 1);
        });
        Player.Instance.WarpTo(new(-5.5f, 0, -0.5f), Quaternion.Identity);
        var desk = yard.Game.UseDesktopControls();
        yard.Game.LookAt(crate.Transform.Position + Vector3.UnitY * 0.3f);
        desk.Set(KeyCode.MouseLeft, true);
        yard.Game.Run(seconds: 0.8f);
        yard.Game.LookAt(plate.Transform.Position + Vector3.UnitY * 0.6f);
        yard.Game.Press(KeyCode.Q, frames: 70).Run(seconds: 1);
        Assert.InRange((crate.Transform.Position - plate.Transform.Position).Flat().Length(), 0, 0.4f);
    }

    [Fact]
    public void A_load_stays_at_its_place_when_the_player_turns_the_wheel_a_little_too_far()
    {
        var at = RowStart + Vector3.UnitZ * 8;
        using var yard = new GoalYard(build: kit => kit.Plate(at, mass: 1));
        var (desk, load) = TakeFromBeside(yard, isPartner: false, playerHeight: 0);
        yard.Game.LookAt(at + Vector3.UnitY * 0.5f);
        for (var notchesLeft = 6; notchesLeft > 0;)
        {
            desk.Scroll(1);
            yard.Game.Run(seconds: 0.1f);
            if (Offset() < 0.5f) notchesLeft--;
        }
        yard.Game.Run(seconds: 2);
        Assert.InRange(Offset(), 0, 0.4f);

        float Offset() => (load.Position - at).Flat().Length();
    }

    [Theory]
    [InlineData(0.1f)]
    [InlineData(0.3f)]
    [InlineData(0.6f)]
    public void The_wheel_takes_a_load_away_from_its_place_however_slowly_it_turns(float secondsPerNotch)
    {
        var at = RowStart + Vector3.UnitZ * 8;
        using var yard = new GoalYard(build: kit => kit.Plate(at, mass: 1));
        var (desk, load) = TakeFromBeside(yard, isPartner: false, playerHeight: 0);
        yard.Game.LookAt(at);
        yard.Game.Run(seconds: 3);
        for (var i = 0; i < 8; i++)
        {
            desk.Scroll(-1);
            yard.Game.Run(secondsPerNotch);
        }
        yard.Game.Run(seconds: 1);
        Assert.True(load.Position.Z < at.Z - 1.5f, $"{load.Position}");
    }

    [Fact]
    public void A_load_stays_at_its_place_while_the_player_looks_at_the_load_and_not_at_the_next_ring()
    {
        SceneObject[] plates = [];
        using var yard = new GoalYard(build: kit =>
            plates = Array.ConvertAll([4, 8], z => kit.Plate(RowStart + Vector3.UnitZ * z, mass: 1)));
        var (desk, load) = TakeFromBeside(yard, isPartner: false, playerHeight: 0);
        foreach (var above in (float[])[0.1f, 0.5f, 1.1f])
        {
            yard.Game.LookAt(plates[0].Transform.Position + Vector3.UnitY * above);
            yard.Game.Run(seconds: 2);
            Assert.InRange((load.Position - plates[0].Transform.Position).Flat().Length(), 0, 0.4f);
        }
    }

    /// <summary>In a headset, an arm that draws back pulls as the button does, but one that only sways doesn't.</summary>
    [Fact]
    public void An_arm_takes_a_load_away_from_its_place_only_with_a_jerk()
    {
        SceneObject crate = null!, plate = null!;
        using var yard = new GoalYard(ControlScheme.Headset, kit =>
        {
            crate = kit.Crate(new(-3, 0, 0));
            plate = kit.Plate(new(-5, 0, 4), mass: 1);
        });
        Player.Instance.WarpTo(RowStart + Vector3.UnitZ * 2, Quaternion.Identity);
        var hand = yard.Game.RightHand;
        MoveArm(from: 0.5f, to: 0.5f, seconds: 0.5f, crate);
        hand.Hold(Button.Trigger);
        MoveArm(from: 0.5f, to: 0.5f, seconds: 0.5f, crate);
        MoveArm(from: 0.5f, to: 0.5f, seconds: 3, plate);
        MoveArm(from: 0.5f, to: 0.3f, seconds: 0.5f, plate);
        MoveArm(from: 0.3f, to: 0.5f, seconds: 2, plate);
        Assert.InRange((crate.Transform.Position - plate.Transform.Position).Flat().Length(), 0, 0.4f);

        MoveArm(from: 0.5f, to: 0.1f, seconds: 0.3f, plate);
        MoveArm(from: 0.1f, to: 0.1f, seconds: 2, plate);
        Assert.True(crate.Transform.Position.Z < plate.Transform.Position.Z - 0.8f, $"{crate.Transform.Position}");

        void MoveArm(float from, float to, float seconds, SceneObject target)
        {
            hand.AimAt(target);
            for (var time = 0f; time < seconds; time += Clock.Step)
            {
                hand.MoveTo(new(0.2f, 1.2f, Maths.Lerp(from, to, time / seconds)));
                yard.Game.Step();
            }
        }
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void A_crate_gets_past_a_lantern_on_its_way_to_a_far_plate(bool isUnderRoof)
    {
        var at = RowStart + Vector3.UnitZ * 21;
        using var yard = new GoalYard(build: kit =>
        {
            kit.Lantern(RowStart + new Vector3(0.35f, 0, 11));
            if (isUnderRoof) kit.Put("Roof", RowStart + new Vector3(0, 2.3f, 11), 0, AddRoof);
            kit.Plate(at, mass: 1);
        });
        var (desk, load) = TakeFromBeside(yard, isPartner: false, playerHeight: 0);
        yard.Game.LookAt(at);
        yard.Game.RunUntil(() => (load.Position - at).Flat().Length() < 0.4f);

        static void AddRoof(SceneObject o) => o.Add(new BoxCollider { Size = new Vector3(4, 0.2f, 6) });
    }

    static readonly Vector3 RowStart = new(-5, 0, -5);

    /// <summary>The player stands where the row starts, and takes a crate or the partner's fetters from beside it.</summary>
    static (Controls Desk, Transform Load) TakeFromBeside(GoalYard yard, bool isPartner, float playerHeight)
    {
        var beside = RowStart + new Vector3(2.5f, 0, 2);
        var load = isPartner ? Fetters.Transform : new Kit(SceneObject.Create("Kit"), Palette.Of(1)).Crate(beside).Transform;
        var away = isPartner ? Vector3.Zero : Vector3.UnitX * 8;
        Partner.Instance.Teleport(beside + away + Vector3.UnitX, Quaternion.Identity, beside + away, Quaternion.Identity);
        Player.Instance.WarpTo(RowStart + Vector3.UnitY * playerHeight, Quaternion.Identity);
        var desk = yard.Game.UseDesktopControls();
        yard.Game.Run(seconds: 2);
        yard.Game.LookAt(load.Position + Vector3.UnitY * 0.2f);
        desk.Set(KeyCode.MouseLeft, true);
        if (isPartner) yard.Game.RunUntil(() => Fetters.IsMountedPartner);
        yard.Game.Run(seconds: 0.5f);
        return (desk, load);
    }

    /// <summary>Its load hides a plate at the height of the eyes, so the player looks at the load.</summary>
    [Fact]
    public void A_crate_that_hangs_over_a_high_plate_sinks_onto_it()
    {
        SceneObject crate = null!;
        using var yard = new GoalYard(build: kit =>
        {
            crate = kit.Crate(new(0, 0, 2), size: 1);
            kit.Ledge(new(0, 0, 7), width: 2, depth: 2, height: 1);
            kit.Plate(new(0, 1, 7), mass: 1);
        });
        var desk = Take(yard, from: new(0, 0, -2), crate.Transform.Position + Vector3.UnitY * 0.5f);
        yard.Game.LookAt(new Vector3(0, 2.7f, 7));
        desk.Set(KeyCode.Q, true);
        yard.Game.RunUntil(() => crate.Transform.Position.Z > 6.5f, seconds: 5);
        desk.Set(KeyCode.Q, false);
        yard.Game.Run(seconds: 2);
        Assert.True(IsOverPlace(Player.Instance.RightHandDevice.Magnet));
        Assert.InRange(crate.Transform.Position.Y, 1, 1.4f);
    }

    [Fact]
    public void A_place_behind_a_closed_door_attracts_nothing()
    {
        SceneObject crate = null!, plate = null!;
        using var yard = new GoalYard(build: kit =>
        {
            crate = kit.Crate(new(-4, 0, 2));
            plate = kit.Plate(new(-4, 0, 9), mass: 1);
            kit.Shutter(new(-4, 0, 6), width: 6, height: 3);
        });
        var desk = Take(yard, from: new(-4, 0, -2), crate.Transform.Position + Vector3.UnitY * 0.3f);
        yard.Game.LookAt(plate.Transform.Position);
        yard.Game.Run(seconds: 2);
        var eyes = Player.Instance.FaceTransform!;
        Assert.Null(DropTarget.Find(crate.Get<Grabbable>()!, eyes.Position, eyes.Forward));
        Assert.InRange(crate.Transform.Position.Z, 1, 5);
    }

    [Theory]
    [InlineData(0)]
    [InlineData(0.1f)]
    [InlineData(0.3f)]
    public void The_partner_lands_on_the_place_before_which_the_player_has_just_stopped(float secondsAfterStop)
    {
        using var yard = new GoalYard(build: kit =>
        {
            kit.Floor(new(0, 0, -20), width: 16, depth: 26);
            kit.Put("Shelter", new(0, 0, -12), 0, o => kit.AddDropTarget(o, default, hover: 0.55f, ringRadius: 0.85f, _ => true));
        });
        var desk = PickUpPartner(yard, lyingAt: 0, playerAt: 3);
        yard.Game.LookAt(new(0, 0.9f, -12));
        desk.Set(KeyCode.W, true);
        yard.Game.RunUntil(() => Player.Instance.Transform.Position.Z < -9.5f);
        desk.Set(KeyCode.W, false);
        yard.Game.Run(secondsAfterStop);
        desk.Set(KeyCode.MouseLeft, false);
        yard.Game.Run(seconds: 3);
        Assert.InRange((Fetters.Transform.Position - new Vector3(0, 0, -12)).Flat().Length(), 0, 0.85f);
    }

    /// <summary>The fetters lie at one z, and the player stands at another.</summary>
    static Controls PickUpPartner(GoalYard yard, float lyingAt, float playerAt)
    {
        var desk = yard.Game.UseDesktopControls();
        Partner.Instance.Teleport(new(1, 0, lyingAt), Quaternion.Identity, new(0, 0, lyingAt), Quaternion.Identity);
        Player.Instance.WarpTo(new(0, 0, playerAt), Maths.Euler(0, playerAt < lyingAt ? 0 : 180, 0));
        yard.Game.Run(seconds: 2);
        yard.Game.LookAt(Fetters.Transform.Position);
        desk.Set(KeyCode.MouseLeft, true);
        yard.Game.RunUntil(() => Fetters.IsMountedPartner).Run(seconds: 0.5f);
        return desk;
    }

    [Fact]
    public void A_stone_that_is_pulled_away_from_its_socket_stays_with_a_player_who_still_looks_there()
    {
        ShapedStone stone = null!;
        SceneObject socket = null!;
        using var yard = new GoalYard(build: kit =>
        {
            stone = kit.ShapedStone("Stone", new(0, 0, 2), StoneShape.Square);
            socket = kit.StoneSocket(new(0, 0, 7), 0, stone, keepsStone: false);
        });
        var desk = Take(yard, from: new(0, 0, -1), stone.Object.Transform.Position + Vector3.UnitY * 0.2f);
        yard.Game.LookAt(socket.Transform.Position + Vector3.UnitY);
        yard.Game.RunUntil(() => stone.Object.Transform.Position.Z > 6.5f, seconds: 5);
        desk.Set(KeyCode.E, true);
        yard.Game.Run(seconds: 1.5f);
        desk.Set(KeyCode.E, false);
        yard.Game.Run(seconds: 2);
        Assert.True(stone.Object.Transform.Position.Z < 4, $"{stone.Object.Transform.Position}");
    }

    [Fact]
    public void Somebody_who_lifts_the_partner_from_a_seal_and_walks_on_does_not_walk_into_her()
    {
        using var yard = new GoalYard(build: kit => kit.Seal(new(0, 0, 3)));
        var desk = PickUpPartner(yard, lyingAt: 3, playerAt: -2);
        desk.Set(KeyCode.W, true);
        for (var i = 0; i < 150; i++)
        {
            yard.Game.Step();
            var distance = Vector3.Distance(Partner.Instance.NeckTransform!.Position, Player.Instance.FaceTransform!.Position);
            Assert.True(distance > 1.2f, $"{distance} m before the eyes at {Player.Instance.Transform.Position}");
        }
    }

    [Fact]
    public void Somebody_who_carries_the_partner_up_to_a_wall_does_not_walk_into_her()
    {
        using var yard = new GoalYard(build: kit => kit.Wall(new(0, 0, 6), width: 8, height: 3));
        var desk = PickUpPartner(yard, lyingAt: 3, playerAt: -2);
        desk.Set(KeyCode.W, true);
        yard.Game.Run(seconds: 4);
        var toHer = Partner.Instance.NeckTransform!.Position - Player.Instance.FaceTransform!.Position;
        Assert.True(toHer.Flat().Length() > 0.8f, $"{toHer}");
    }

    [Fact]
    public void The_partner_comes_back_from_a_far_seal_that_the_player_only_glanced_at_while_walking()
    {
        using var yard = new GoalYard(build: kit => kit.Seal(new(6, 0, 12)));
        var desk = PickUpPartner(yard, lyingAt: 0, playerAt: -4);
        yard.Game.LookAt(new(6, 0.6f, 12));
        yard.Game.RunUntil(() => Distance() > 8);
        yard.Game.LookAt(new(-6, 1, 12));
        desk.Set(KeyCode.W, true);
        yard.Game.Run(seconds: 2);
        Assert.InRange(Distance(), 1, 6);

        float Distance() => Vector3.Distance(Fetters.Transform.Position, Player.Instance.Transform.Position);
    }

    [Fact]
    public void A_load_that_was_gently_pushed_on_from_a_place_does_not_come_back_when_the_player_walks()
    {
        using var yard = new GoalYard(build: kit => kit.Plate(RowStart + Vector3.UnitZ * 8, mass: 1));
        var (desk, load) = TakeFromBeside(yard, isPartner: false, playerHeight: 0);
        yard.Game.LookAt(RowStart + Vector3.UnitZ * 8);
        yard.Game.Run(seconds: 2);
        yard.Game.LookAt(RowStart + new Vector3(6, 1, 12));
        for (var i = 0; i < 8; i++)
        {
            desk.Scroll(1);
            yard.Game.Run(seconds: 0.25f);
        }
        var pushedTo = Distance();
        desk.Set(KeyCode.W, true);
        yard.Game.Run(seconds: 1);
        Assert.InRange(Distance(), pushedTo - 1, pushedTo + 1);

        float Distance() => Vector3.Distance(load.Position, Player.Instance.Transform.Position);
    }

    [Theory]
    [InlineData(0.05f)]
    [InlineData(0.7f)]
    public void A_crate_is_carried_over_a_gap_whichever_edge_it_was_caught_by(float height)
    {
        SceneObject crate = null!;
        using var yard = new GoalYard(build: kit =>
        {
            crate = kit.Crate(new(0, 8, 3), size: 0.75f);
            kit.Ledge(new(0, 0, 0), width: 4, depth: 10, height: 8);
            kit.Ledge(new(0, 0, 12), width: 4, depth: 10, height: 8);
        });
        var desk = yard.Game.UseDesktopControls();
        Player.Instance.WarpTo(new(0, 8, 0), Quaternion.Identity);
        yard.Game.Run(seconds: 0.5f);
        yard.Game.LookAt(crate.Transform.Position + Vector3.UnitY * height);
        desk.Set(KeyCode.MouseLeft, true);
        yard.Game.Run(seconds: 0.5f);
        yard.Game.LookAt(new(0, 8, 12));
        desk.Set(KeyCode.Q, true);
        yard.Game.Run(seconds: 2);
        desk.Set(KeyCode.MouseLeft, false);
        yard.Game.Run(seconds: 2);
        Assert.True(crate.Transform.Position is { Y: > 7.9f, Z: > 7 }, $"{crate.Transform.Position}");
    }

    [Fact]
    public void A_marker_warns_that_a_carried_crate_would_be_lost()
    {
        SceneObject crate = null!;
        using var yard = new GoalYard(build: kit => crate = kit.Crate(new(0, 0, 4)));
        var desk = Take(yard, from: default, crate.Transform.Position + Vector3.UnitY * 0.4f);
        var marker = yard.Game.All<CarryShadow>().Single(shadow => shadow._Hand == Player.Instance.RightHandDevice);
        Assert.False(marker.IsOverVoid);
        yard.Game.LookAt(new Vector3(12, 1.6f, 2));
        desk.Set(KeyCode.Q, true);
        yard.Game.RunUntil(() => marker.IsOverVoid, seconds: 6);
    }
}
