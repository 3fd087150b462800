namespace Tests;

/// <summary>The left hand aims the warp arc. Held 1.3 m high and 30 degrees down, the arc lands 1.94 m ahead of the player.</summary>
public sealed class WarpTests : IDisposable
{
    readonly GameDriver _game = Gym.Play(scene =>
    {
        scene.Create("Mesh", o => o.Add<NavSurface>());
        Gym.Box(scene, "Island", new(30, -0.5f, 0), new(16, 1, 16));
    });

    public WarpTests()
    {
        _game.ChangeOptions(options => options.PlayerMoveMode = PlayerOptions.MoveMode.WarpMove);
        Player.SetPlayerFunctionMask(HandRoom.Everything);
        Point(pitch: 30);
    }

    static Player Player => Player.Instance;
    static HandDeviceWarpAction Warp => Player.LeftHandDevice._WarpAction!;

    public void Dispose() => _game.Dispose();

    void Point(float pitch, float yaw = 0)
    {
        _game.LeftHand.MoveTo(new Vector3(0, 1.3f, 0), Maths.Euler(pitch, yaw, 0));
        _game.Step();
    }

    /// <summary>Pushes the stick and releases it over some frames. Returns whether the player moved.</summary>
    bool Flick(float x = 0, float y = 1, int releaseFrames = 1)
    {
        var start = Player.Transform.Position;
        _game.LeftHand.Push(x, y);
        _game.Step(5);
        _game.LeftHand.Push(x / 2, y / 2);
        _game.Step(releaseFrames);
        _game.LeftHand.Push(0, 0);
        _game.Step();
        return Player.Transform.Position != start;
    }

    [Theory]
    [InlineData(0, 1, 0)]
    [InlineData(1, 0, 90)]
    [InlineData(0, -1, 180)]
    [InlineData(-0.7f, 0.7f, -45)]
    public void A_flick_of_the_stick_warps_and_says_where_to_face(float x, float y, float yaw)
    {
        Assert.True(Flick(x, y));
        Assert.Equal(0, Vector3.Distance(new Vector3(0, 0, 1.94f), Player.Transform.Position), 0.01f);
        Assert.Equal(0, Maths.DeltaAngle(yaw, Player.Transform.Rotation.Yaw()), 0.1f);
        _game.Step();
        Assert.Equal(0, Player.StandStillDuration);
    }

    [Fact]
    public void A_stick_that_comes_back_slowly_or_too_soon_after_a_warp_does_nothing()
    {
        Assert.False(Flick(releaseFrames: 10));
        Assert.True(Flick());
        _game.Run(seconds: 0.05f);
        Assert.False(Flick());
        _game.Run(seconds: 0.3f);
        Assert.True(Flick());
    }

    [Theory]
    [InlineData(-10, 90, true)] // An island with no path to it.
    [InlineData(-60, -90, false)] // Open air beyond the floor.
    [InlineData(-85, 0, false)]
    public void An_unreachable_target_is_shown_as_blocked(float pitch, float yaw, bool lands)
    {
        Player.Transform.Position = new Vector3(yaw > 0 ? 17 : -17, 0, 0);
        _game.Step();
        Point(pitch, yaw);
        Assert.False(Flick());
        _game.LeftHand.Push(0, 1);
        _game.Run(seconds: 0.5f);
        Assert.Equal((false, lands), (Warp._WarpLocatorEffect.Active, Warp._PointerBlockEffect.Active));
        Assert.True(Warp._PointerLineRenderer.Values.IsKeywordOn("BARRED"));
    }

    [Fact]
    public void The_arc_disappears_when_the_player_dies_or_a_scene_begins_while_he_aims()
    {
        _game.LeftHand.Push(0, 1);
        _game.Run(seconds: 0.2f);
        Assert.True(Warp._PointerLineRenderer.Object.Active);
        Player.SetEventMode(true);
        _game.Step(2);
        Assert.False(Warp._PointerLineRenderer.Object.Active || Warp._WarpLocatorEffect.Active);
    }

    static void Block(float z, float height, float depth) => SceneObject.Create("Block", o =>
    {
        o.Transform.Position = new Vector3(0, height / 2, z + depth / 2);
        o.Add(new BoxCollider { Size = new Vector3(3, height, depth) });
    });

    [Fact]
    public void The_front_of_a_step_leads_onto_it_and_the_eyes_are_there_at_once()
    {
        float EyeHeight() => Player.FaceTransform!.Position.Y - Player.Transform.Position.Y;
        var height = EyeHeight();
        Block(z: 1.85f, height: 0.3f, depth: 2);
        Assert.True(Flick());
        Assert.Equal(0.3f, Player.Transform.Position.Y, 0.001f);
        Assert.Equal(height, EyeHeight(), 0.001f);
    }

    [Fact]
    public void A_wall_right_in_front_of_the_hand_blocks_the_warp()
    {
        Block(z: 0.2f, height: 3, depth: 3);
        Assert.False(Flick());
    }

    [Fact]
    public void Warping_is_refused_while_the_head_is_in_a_wall()
    {
        // The beam is above the hand, so the arc itself is free.
        var beam = SceneObject.Create("Beam", o =>
        {
            o.Transform.Position = Player.FaceTransform!.Position;
            o.Add(new BoxCollider { Size = new Vector3(0.2f) });
            o.Add<DiveInObject>();
        });
        _game.Step(2);
        Assert.True(Player.DiveInControl.IsInsideStaticObject);
        Assert.False(Flick());
        Assert.True(Warp.IsWarpable);

        beam.Destroy();
        _game.Run(seconds: 0.5f);
        Assert.True(Flick());
    }

    [Fact]
    public void The_arc_passes_through_the_object_that_the_same_hand_holds()
    {
        var crate = SceneObject.Create("Crate", o =>
        {
            o.Layer = Const.LayerPointable;
            o.Transform.Position = new Vector3(0, 0.6f, 1.2f);
            o.Add(new BoxCollider { Size = new Vector3(0.5f) });
            o.Add(new Grabbable { _Rigidbody = o.Add(new Body { UseGravity = false }) });
        });
        Assert.False(Flick());
        _game.LeftHand.Hold(Button.Grip);
        _game.Run(seconds: 0.3f);
        _game.LeftHand.Hold(Button.Trigger);
        _game.Run(seconds: 0.1f);
        Assert.True(Player.IsGrabbing(crate.Get<Grabbable>()));
        Assert.True(Flick());
    }

    [Fact]
    public void An_event_spot_catches_the_warp_and_begins()
    {
        EventSpot spot = null!;
        SceneObject.Create("Snap", o =>
        {
            o.Layer = Const.LayerEventSpotSnap;
            o.Transform.Position = new Vector3(0, 0, 2.1f);
            o.Add(new BoxCollider { Size = new Vector3(2, 0.2f, 2) });
            spot = o.Child("Spot", s => s.Transform.Position = new Vector3(1, 0, 3))
                .Add<EventSpot>(s => s._EventFSM = s.Object.Child("Story").Add<StateMachine>());
            var end = o.Child("End", e => e.Transform.LocalPosition = Vector3.UnitX).Transform;
            o.Add(new EventSpotSnapArea { _EventSpot = spot, _WarpSnapLocator = end, _StartEventSpotOnActivate = false });
            o.Get<EventSpotSnapArea>()!._OnActivate = () => spot.Object.Name = "Called";
        });
        _game.LeftHand.Push(0, 1);
        _game.Step(5);
        Assert.Equal(0, Vector3.Distance(new Vector3(1, 0, 2.1f), Warp._PointerLineRenderer.Points[^1]), 0.001f);
        _game.LeftHand.Push(0, 0);
        _game.Step();
        Assert.Equal(("Called", Vector3.Zero), (spot.Object.Name, Player.Transform.Position));
    }
}
