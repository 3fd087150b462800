using Content;

namespace Tests;

/// <summary>A desktop player among solid things: a wall ahead, a narrow door to the left, a charger-sized post to the right.</summary>
public sealed class EyeClearanceTests : IDisposable
{
    const float ClearanceMetres = 0.5f;

    readonly GameDriver _game = Gym.Play(scene =>
    {
        scene.Create("Mesh", o => o.Add<NavSurface>());
        Gym.Box(scene, "Wall", new(0, 1.5f, 5), new(4, 3, 0.4f));
        Gym.Box(scene, "LeftJamb", new(-7, 1.5f, 5), new(2, 3, 0.4f));
        Gym.Box(scene, "RightJamb", new(-4.2f, 1.5f, 5), new(2, 3, 0.4f));
        Gym.Box(scene, "Post", new(8, 1, 5), new(0.6f, 2, 0.6f), build: o => o.Layer = Const.LayerPointable);
        Gym.Box(scene, "Crate", new(12, 0.4f, 5), new(0.8f, 0.8f, 0.8f), build: o => o.Layer = Const.LayerPointable);
    });

    readonly Controls _desk;

    public EyeClearanceTests()
    {
        _desk = _game.UseDesktopControls();
        Player.Instance.SetPlayerFunctionMask(HandRoom.Everything);
        _game.Step(2);
    }

    public void Dispose() => _game.Dispose();

    static Vector3 Eyes => Player.Instance.FaceTransform!.Position;

    float EyesTo(string name)
    {
        var collider = _game.Object(name).Get<Collider>()!;
        return Vector3.Distance(collider.ClosestPoint(Eyes), Eyes);
    }

    void WalkAhead(float x, float yaw = 0)
    {
        Player.Instance.WarpTo(new Vector3(x, 0, 2), Maths.Euler(0, yaw, 0));
        _desk.Set(KeyCode.W, true);
        _game.Run(seconds: 1.5f);
        _desk.Set(KeyCode.W, false);
        _game.Run(seconds: 0.5f);
    }

    static Kit Kit() => new(SceneObject.Create("Kit"), Palette.Of(1));

    /// <summary>How far the eyes move, there and back included.</summary>
    float MetresInOneSecond()
    {
        var metres = 0f;
        for (var i = 0; i < 60; i++)
        {
            var before = Eyes;
            _game.Step();
            metres += Vector3.Distance(before, Eyes);
        }
        return metres;
    }

    /// <summary>Takes an object and turns the view.</summary>
    void Hold(Grabbable thing, Vector3 from, float pitch, float yaw)
    {
        Player.Instance.WarpTo(from, Quaternion.Identity);
        _game.LookAt(thing.Get<Collider>()!.Bounds.Center);
        _desk.Set(KeyCode.MouseLeft, true);
        _game.Run(seconds: 0.5f).LookAt(Eyes + Maths.Euler(pitch, yaw, 0).Forward());
    }

    /// <summary>Takes a crate that is 1.2 m wide, turns and holds W.</summary>
    Grabbable WalkWithLargeCrate(float pitch)
    {
        var crate = Kit().Crate(new(9, 0, -5), size: 1.2f, mass: 10).Get<Grabbable>()!;
        Hold(crate, from: new(9, 0, -2), pitch, yaw: 220);
        _desk.Set(KeyCode.W, true);
        return crate;
    }

    [Theory]
    [InlineData("Wall", 0, 0)]
    [InlineData("Wall", -1, 30)]
    [InlineData("Post", 8, 0)]
    public void Walking_up_to_a_solid_thing_stops_before_it_fills_the_view(string name, float x, float yaw)
    {
        WalkAhead(x, yaw);
        Assert.InRange(EyesTo(name), ClearanceMetres - 0.02f, ClearanceMetres + 0.1f);
    }

    [Fact]
    public void Along_a_wall_that_he_has_walked_up_to_the_player_keeps_straight_on()
    {
        WalkAhead(x: -1.5f);
        _desk.Set(KeyCode.W, true);
        _game.Run(seconds: 0.5f);
        _desk.Set(KeyCode.W, false);
        _desk.Set(KeyCode.D, true);
        _game.Run(seconds: 0.5f);
        Assert.InRange(EyesTo("Wall"), ClearanceMetres - 0.02f, ClearanceMetres + 0.1f);
    }

    [Fact]
    public void A_large_object_that_is_carried_up_to_a_wall_stops_the_player_before_it_fills_the_view()
    {
        const float Size = 1.6f;
        var crate = Kit().Crate(new(0, 0, 3), Size, mass: 10).Get<Grabbable>()!;
        Player.Instance.WarpTo(new Vector3(0, 0, -1), Quaternion.Identity);
        _game.LookAt(crate.Get<Collider>()!.Bounds.Center);
        _desk.Set(KeyCode.MouseLeft, true);
        _desk.Set(KeyCode.W, true);
        _game.Run(seconds: 2);
        Assert.True(crate.IsBeingGrabbed);
        Assert.InRange(crate.Get<Collider>()!.Bounds.Min.Z - Eyes.Z, ClearanceMetres - 0.02f, ClearanceMetres + Size / 2);
    }

    /// <summary>Stepping aside from it, he would go on along the wall without end.</summary>
    [Fact]
    public void With_a_large_object_before_a_wall_the_player_stands_still()
    {
        SceneObject.Create("LongWall", o => o.Add(new BoxCollider { Center = new(0, 1.5f, -9), Size = new(40, 3, 0.4f) }));
        var crate = WalkWithLargeCrate(pitch: 10);
        _game.Run(seconds: 4);
        _desk.Set(KeyCode.W, false);
        _game.Run(seconds: 0.5f);
        var stopped = Eyes;
        _game.Run(seconds: 1);
        Assert.True(crate.IsBeingGrabbed);
        Assert.Equal(stopped.X, Eyes.X, 0.05f);
    }

    [Fact]
    public void In_a_corner_with_a_large_object_the_player_stands_still()
    {
        SceneObject.Create("Corner", o =>
        {
            o.Add(new BoxCollider { Center = new(0, 1.5f, -11), Size = new(40, 3, 0.4f) });
            o.Add(new BoxCollider { Center = new(6, 1.5f, 0), Size = new(0.4f, 3, 40) });
        });
        var crate = WalkWithLargeCrate(pitch: 5);
        _game.Run(seconds: 5);
        var place = Eyes;
        for (var i = 0; i < 60; i++)
        {
            _game.Step();
            Assert.InRange((Eyes - place).Length(), 0, 0.05f);
        }
        Assert.True(crate.IsBeingGrabbed);
    }

    [Theory]
    [InlineData(55)]
    [InlineData(75)]
    public void Looking_down_at_a_crate_does_not_move_or_slow_the_player(float pitch)
    {
        Hold(Kit().Crate(new(3, 0, -11), size: 0.75f).Get<Grabbable>()!, from: new(3, 0, -14), pitch, yaw: 0);
        _desk.Set(KeyCode.W, true);
        _game.Run(seconds: 0.5f);
        Assert.Equal(Gym.WalkSpeed, MetresInOneSecond(), 0.1f);
        _desk.Set(KeyCode.W, false);
        _game.Run(seconds: 0.5f);
        Assert.Equal(0, MetresInOneSecond(), 0.05f);
    }

    [Theory]
    [InlineData(10, 1.1f)]
    [InlineData(60, 1.1f)]
    [InlineData(75, 3)]
    public void With_a_crate_before_an_obstacle_the_player_stands_still(float pitch, float height)
    {
        SceneObject.Create("Obstacle", o => o.Add(new BoxCollider { Center = new(0, height / 2, -15), Size = new(30, height, 0.14f) }));
        var crate = Kit().Crate(new(-3, 0, -11.5f), size: 0.75f).Get<Grabbable>()!;
        Hold(crate, from: new(-3, 0, -8), pitch, yaw: 182);
        _desk.Set(KeyCode.W, true);
        _game.Run(seconds: 2.5f);
        // At a slant of 2°, he slides slowly along the obstacle.
        Assert.InRange(MetresInOneSecond(), 0, 0.4f);
        _desk.Set(KeyCode.W, false);
        _game.Run(seconds: 0.5f);
        Assert.Equal(0, MetresInOneSecond(), 0.05f);
        Assert.True(crate.IsBeingGrabbed);
    }

    /// <summary>He walks at a slant against it.</summary>
    [Theory]
    [InlineData(5, 48, 3)]
    [InlineData(20, 45, 3)]
    [InlineData(50, 30, 3)]
    [InlineData(50, 66, 0.95f)]
    [InlineData(30, 35, 0.95f)]
    public void With_a_crate_the_player_slides_along_a_wall_or_railing(float pitch, float yaw, float height)
    {
        SceneObject.Create("LongWall", o => o.Add(new BoxCollider { Center = new(0, height / 2, -8), Size = new(40, height, 0.4f) }));
        _game.Object("Mesh").Get<NavSurface>()!.Build();
        var crate = Kit().Crate(new(-12, 0, -11), size: 0.75f).Get<Grabbable>()!;
        Hold(crate, from: new(-12, 0, -13.2f), pitch, yaw);
        _desk.Set(KeyCode.W, true);
        _game.Run(seconds: 2);
        Assert.Equal(Gym.WalkSpeed * MathF.Sin(yaw * Maths.DegToRad), MetresInOneSecond(), 0.4f);
        Assert.InRange((crate.Get<Collider>()!.ClosestPoint(Eyes) - Eyes).Length(), 0.3f, 2);
    }

    /// <summary>He slides along one wall until the other stops him.</summary>
    [Theory]
    [InlineData(-3, 18)]
    [InlineData(3, 18)]
    [InlineData(3, 35)]
    public void In_a_corner_a_crate_does_not_get_into_the_player_s_face(float pitch, float yaw)
    {
        SceneObject.Create("Corner", o =>
        {
            o.Add(new BoxCollider { Center = new(0, 1.5f, -8), Size = new(40, 3, 0.4f) });
            o.Add(new BoxCollider { Center = new(-8, 1.5f, -12), Size = new(0.4f, 3, 8) });
        });
        _game.Object("Mesh").Get<NavSurface>()!.Build();
        var crate = Kit().Crate(new(-11, 0, -11), size: 0.75f).Get<Grabbable>()!;
        Hold(crate, from: new(-11, 0, -13.2f), pitch, yaw);
        _desk.Set(KeyCode.W, true);
        _game.Run(seconds: 5);
        Assert.InRange((crate.Get<Collider>()!.ClosestPoint(Eyes) - Eyes).Length(), 0.4f, 2);
    }

    /// <summary>He walks to the right of it and looks to its left, where the crate is.</summary>
    [Fact]
    public void With_a_crate_the_player_passes_a_post()
    {
        SceneObject.Create("Post", o =>
        {
            o.Transform.SetPose(new(0, 1.5f, -8), Maths.Euler(0, 18, 0));
            o.Add(new BoxCollider { Size = new(0.5f, 3, 0.5f) });
        });
        _game.Object("Mesh").Get<NavSurface>()!.Build();
        Hold(Kit().Crate(new(-1.1f, 0, -7.2f), size: 0.75f).Get<Grabbable>()!, from: new(0.2f, 0, -9), pitch: 5, yaw: -35);
        _desk.Set(KeyCode.W, true);
        _desk.Set(KeyCode.D, true);
        _game.Run(seconds: 2);
        Assert.True(Eyes.Z > -7, $"{Eyes}");
    }

    /// <summary>He turns away from it and walks on.</summary>
    [Theory]
    [InlineData(0, -60)]
    [InlineData(20, -70)]
    public void A_crate_that_has_caught_on_a_rock_beside_the_player_does_not_stop_him(float pitch, float yaw)
    {
        SceneObject.Create("Rock", o => o.Add(new BoxCollider { Center = new(-1.1f, 0.75f, -9.9f), Size = new(1, 1.5f, 1) }));
        _game.Object("Mesh").Get<NavSurface>()!.Build();
        Hold(Kit().Crate(new(0, 0, -10), size: 0.75f).Get<Grabbable>()!, from: new(0, 0, -12), pitch, yaw);
        _desk.Set(KeyCode.W, true);
        _game.Run(seconds: 2);
        Assert.True(Eyes.X < -4, $"{Eyes}");
    }

    [Fact]
    public void The_player_does_not_walk_into_a_crate_that_a_tree_keeps_from_moving_on()
    {
        SceneObject.Create("Trunk", o => o.Add(new BoxCollider { Center = new(0, 1.5f, -6), Size = new(0.4f, 3, 0.4f) }));
        _game.Object("Mesh").Get<NavSurface>()!.Build();
        var crate = Kit().Crate(new(0, 0, -12), size: 0.75f).Get<Grabbable>()!;
        Hold(crate, from: new(0, 0, -15), pitch: 10, yaw: 0);
        _desk.Set(KeyCode.W, true);
        _game.Run(seconds: 4);
        Assert.InRange((crate.Get<Collider>()!.Bounds.Center - Eyes).Flat().Length(), 0.75f, 1.2f);
    }

    [Theory]
    [InlineData(35)]
    [InlineData(50)]
    public void The_player_does_not_walk_into_a_block_that_is_too_heavy_for_him(float pitch)
    {
        var block = Kit().Block(new(0, 0, -11), size: 1.2f).Get<Grabbable>()!;
        Hold(block, from: new(0, 0, -15), pitch, yaw: 0);
        _desk.Set(KeyCode.W, true);
        _game.Run(seconds: 3);
        Assert.InRange(block.Get<Collider>()!.Bounds.Min.Z - Eyes.Z, ClearanceMetres - 0.02f, 3);
    }

    /// <summary>Also at a slant, towards their edge.</summary>
    [Theory]
    [InlineData(0, 0)]
    [InlineData(5, 15)]
    [InlineData(25, 15)]
    [InlineData(45, 15)]
    public void A_crate_that_catches_on_stairs_does_not_keep_the_player_down(float pitch, float yaw)
    {
        var kit = Kit();
        kit.Steps(new(0, 0, -10), width: 4, height: 3);
        _game.Object("Mesh").Get<NavSurface>()!.Build();
        Hold(kit.Crate(new(0, 0, -12), size: 0.75f).Get<Grabbable>()!, from: new(0, 0, -15), pitch, yaw);
        _desk.Set(KeyCode.W, true);
        _game.Run(seconds: 8);
        Assert.Equal(3, Player.Instance.Transform.Position.Y, 0.1f);
    }

    [Fact]
    public void A_narrow_door_is_passed_and_a_low_crate_looked_over()
    {
        WalkAhead(x: -5.6f);
        Assert.True(Eyes.Z > 6);
        WalkAhead(x: 12);
        Assert.True(Eyes.Z > 6);
    }

    /// <summary>He walks through, or stops between the posts.</summary>
    [Theory]
    [InlineData(0, 9)]
    [InlineData(20, 9)]
    [InlineData(0, 5.3f)]
    public void The_player_does_not_leap_out_of_a_narrow_door(float yaw, float stopZ)
    {
        Player.Instance.WarpTo(new Vector3(-5.6f, 0, 5) - Maths.Polar(yaw, 3), Maths.Euler(0, yaw, 0));
        _game.Step();
        for (var i = 0; i < 90; i++)
        {
            var before = Eyes;
            _desk.Set(KeyCode.W, before.Z < stopZ);
            _game.Step();
            Assert.InRange(Vector3.Distance(before, Eyes) / Clock.Step, 0, 6);
        }
        Assert.True(Eyes.Z > 5.3f);
    }

    /// <summary>The edge keeps him from making as much room for it as he would like to.</summary>
    [Theory]
    [InlineData(0)]
    [InlineData(-20)]
    public void The_player_passes_a_charger_on_a_narrow_ridge(float yaw)
    {
        const float Top = 4;
        SceneObject.Create("Ridge", o => o.Add(new BoxCollider { Center = new(8, Top - 0.5f, -8), Size = new(2, 1, 14) }));
        Kit().Charger(new(8, Top, -8), Spirit.SpiritType.Earth);
        _game.Object("Mesh").Get<NavSurface>()!.Build();
        Player.Instance.WarpTo(new Vector3(7.5f, Top, -12), Maths.Euler(0, yaw, 0));
        _desk.Set(KeyCode.W, true);
        _game.Run(seconds: 2.5f);
        Assert.InRange(Eyes.Z, -5, 0);
    }

    [Fact]
    public void A_thing_that_comes_up_to_the_player_pushes_him_aside()
    {
        Player.Instance.WarpTo(new Vector3(8, 0, 0), Quaternion.Identity);
        var post = _game.Object("Post").Transform;
        for (var i = 0; i < 120; i++)
        {
            post.Position = Maths.MoveTowards(post.Position, new Vector3(8, 1, 0), 3 * Clock.Step);
            _game.Step();
        }
        _game.Run(seconds: 0.5f);
        Assert.InRange(EyesTo("Post"), ClearanceMetres - 0.02f, 1);
    }

    [Fact]
    public void A_thing_that_comes_up_to_a_walking_player_does_not_pass_through_his_eyes()
    {
        Player.Instance.WarpTo(new Vector3(8, 0, 0), Quaternion.Identity);
        var post = _game.Object("Post").Transform;
        _desk.Set(KeyCode.W, true);
        for (var i = 0; i < 240; i++)
        {
            post.Position -= Vector3.UnitZ * Clock.Step;
            _game.Step();
            Assert.InRange(EyesTo("Post"), 0.2f, 9);
        }
    }

    [Theory]
    [InlineData(0)]
    [InlineData(40)]
    public void Neither_walking_nor_leaning_takes_the_eyes_past_a_bridge_s_railing(float yaw)
    {
        const float Width = 2.6f, RailRadius = 0.06f;
        var bridge = Kit().Bridge(new(-8, 4, -8), new Vector3(-8, 4, -8) + Maths.Polar(yaw, 12), Width).Transform;
        _game.Object("Mesh").Get<NavSurface>()!.Build();
        Player.Instance.WarpTo(bridge.PointToWorld(new(0, 0.5f, 6)), bridge.Rotation);
        float EyesAside() => MathF.Abs(bridge.PointToLocal(Eyes).X);

        foreach (var key in new[] { KeyCode.A, KeyCode.W, KeyCode.D })
        {
            _desk.Set(key, true);
            _game.Run(seconds: 1);
            _desk.Set(key, false);
            Assert.InRange(EyesAside(), 0.4f, Width / 2 - 4 * RailRadius);
        }
        _desk.Set(KeyCode.Shift, true);
        for (var i = 0; i < 60; i++)
        {
            _desk.MoveMouse(new Vector2(20, 0));
            _game.Step();
        }
        Assert.InRange(EyesAside(), 1, Width / 2);
    }
}
