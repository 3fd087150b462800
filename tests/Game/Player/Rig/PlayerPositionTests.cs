/*
 * Tests how the player's root tracks the head across a walkable floor, and what happens at walls,
 * edges and places without ground. Each test gets its own booted game with the map already loaded
 * by the constructor. Walk moves the tracked head in small frames and the desktop driver simulates
 * mouse and keys, while Position and Eyes read the root and the face back from the Player.Instance
 * singleton. Results are compared with a small tolerance through Near, except where the root must
 * not have moved at all.
 */
namespace Tests;

/// <summary>Room-scale movement on a 10 by 10 m floor. The map's entry direction is +x.</summary>
public sealed class PlayerPositionTests : IDisposable
{
    static readonly Quaternion ToTheRight = Maths.Euler(0, 90, 0);

    readonly GameDriver _game = GameDriver.Boot();

    public PlayerPositionTests()
    {
        // Registration comes first because GoTo finds the map by this name. The entry point has a
        // rotation but no offset, so the player begins at the origin.
        TestMaps.Add("Field", map =>
        {
            map.Get<BoxCollider>()!.Size = new Vector3(10, 1, 10);
            map._MapSettings.PlayerEntryPoint = map.Object.Child("Entry", e => e.Transform.Rotation = ToTheRight).Transform;
        });
        _game.GoTo("Field");
        _game.Step(2);
    }

    public void Dispose() => _game.Dispose();

    static Player Player => Player.Instance;
    static Vector3 Position => Player.Transform.Position;
    static Vector3 Eyes => Player.FaceTransform!.Position;

    /// <summary>Moves the head through the tracking space by an offset, over ten frames.</summary>
    void Walk(Vector3 offset)
    {
        // An offset of 0.8 m becomes ten moves of 0.08 m with a frame after each. The root reacts
        // differently to a single jump, as the edge test shows.
        for (var i = 0; i < 10; i++)
        {
            _game.Head.MoveTo(Devices.Head.Position + offset / 10);
            _game.Step();
        }
    }

    /// <summary>
    /// The tolerance is 2 cm on the full 3D distance, so height counts as well unless the caller
    /// flattens it.
    /// </summary>
    static void Near(Vector3 expected, Vector3 actual) =>
        Assert.True(Vector3.Distance(expected, actual) < 0.02f, $"expected {expected}, is at {actual}");

    [Fact]
    public void The_root_follows_the_head_through_the_room()
    {
        // Forward in tracking space is +x in this map.
        Walk(Vector3.UnitZ * 0.5f);
        Near(new Vector3(0.5f, 0, 0), Position);
        Near(new Vector3(0.5f, 1.6f, 0), Eyes);
        _game.Head.Turn(yaw: 90);
        _game.Step();
        // Entry yaw 90 plus head yaw 90 gives 180. Turning the root must not swing the eyes away
        // from their place.
        Assert.Equal(180, Player.Transform.Rotation.ToEuler().Y, 0.1f);
        Near(new Vector3(0.5f, 1.6f, 0), Eyes);
    }

    [Fact]
    public void Walking_after_a_desktop_lean_goes_straight_ahead()
    {
        var desk = _game.UseDesktopControls();
        desk.Set(KeyCode.Shift, true);
        desk.MoveMouse(new Vector2(400, 0));
        _game.Step(2);
        // Facing +x, the player's right is -z, so the mouse move to the right ends 0.6 m down that
        // axis.
        Near(new Vector3(0, 0, -0.6f), Position);
        desk.Set(KeyCode.Shift, false);
        desk.MoveMouse(new Vector2(500, 0));
        _game.Step(2);

        // Start and direction are read after both mouse moves, which keeps the expected path
        // independent of how far these moved or turned the player.
        var start = Position;
        var ahead = Player.FaceTransform!.Forward;
        desk.Set(KeyCode.W, true);
        _game.Run(seconds: 1.1f);
        // W held for 1.1 s must cover 4 m along the view. A leftover sideways lean would miss this
        // point.
        Near(start + ahead * 4, Position);
    }

    [Fact]
    public void Walls_stop_a_desktop_lean()
    {
        // Out of the way: she enters this map where the player does.
        var aside = new Vector3(-3, 0, -3);
        Partner.Instance.Teleport(aside, Quaternion.Identity, aside + Vector3.UnitX, Quaternion.Identity);
        SceneObject.Create("Wall", o =>
        {
            o.Transform.Position = new Vector3(0.7f, 1, 0);
            o.Add(new BoxCollider { Size = new Vector3(0.4f, 2, 4) });
            o.Add<DiveInObject>();
        });
        var desk = _game.UseDesktopControls();
        desk.Set(KeyCode.Shift, true);
        // Twenty moves of 40 push the lean far past the wall, so it is the wall that sets the
        // limit and not the amount of input.
        for (var i = 0; i < 20; i++)
        {
            desk.MoveMouse(new Vector2(0, -40));
            _game.Step();
        }
        // The box reaches from x = 0.5 to 0.9. The eyes are held roughly 20 to 25 cm before its
        // near face.
        Assert.InRange(Eyes.X, 0.25f, 0.31f);
        desk.MoveMouse(new Vector2(400, 0));
        _game.Step(2);
        Assert.InRange(Eyes.Z, -0.65f, -0.55f);
    }

    [Fact]
    public void The_root_stays_at_an_edge_until_the_head_returns_to_it()
    {
        Player.WarpTo(new Vector3(4.6f, 0, 0), ToTheRight);
        // From 4.6 the head gets to 5.4, which is 0.4 m past the end of the floor at x = 5.
        Walk(Vector3.UnitZ * 0.8f);
        var edge = Position;
        Assert.InRange(edge.X, 4.6f, 5);
        // Neither call may return true: this far out, even the comfort zone does not cover the
        // head.
        Assert.False(Player.IsPositionValid(allowComfortZone: false) || Player.IsPositionValid(allowComfortZone: true));

        // Jumping to walkable ground half a metre from the root does not count as coming back.
        _game.Head.MoveTo(Devices.Head.Position - Vector3.UnitZ * (Eyes.X - edge.X + 0.5f));
        _game.Step();
        // Exact equality, because the root must not move at all here, not even within the
        // tolerance.
        Assert.Equal(edge, Position);
        // The eyes are now 0.5 m behind the root. Walking 0.3 m toward it in small steps leaves
        // about 0.2 m, near enough for the root to join them.
        Walk(Vector3.UnitZ * 0.3f);
        Assert.True(Player.IsPositionValid(allowComfortZone: false));
        Near(Position, Eyes with { Y = 0 });
    }

    [Fact]
    public void Leaning_does_not_move_the_root_through_a_thin_wall()
    {
        SceneObject.Create("Wall", o =>
        {
            o.Transform.Position = new Vector3(0.5f, 1, 0);
            o.Add(new BoxCollider { Size = new Vector3(0.1f, 2, 4) });
        });
        Walk(Vector3.UnitZ * 0.9f);
        // The wall begins at x = 0.45. The head passes through to 0.9, but the root must remain on
        // the near side.
        Assert.InRange(Position.X, 0.3f, 0.45f);
        Assert.False(Player.IsPositionValid(allowComfortZone: false));
        // The head retraces its way, and the root comes back with it to the start.
        Walk(Vector3.UnitZ * -0.9f);
        Near(Vector3.Zero, Position);
    }

    [Fact]
    public void The_comfort_zone_is_larger_while_movement_is_disabled()
    {
        Player.SetPlayerFunctionMask(0);
        Walk(Vector3.UnitZ * 0.6f);
        Near(Vector3.Zero, Position);
        Assert.True(Player.IsPositionValid(allowComfortZone: true));
        // All bits set enables movement again. The 0.6 m between head and root, accepted a moment
        // ago, is now too much, and this shows without another frame.
        Player.SetPlayerFunctionMask((HandDevice.Functions)(-1));
        Assert.False(Player.IsPositionValid(allowComfortZone: true));
    }

    [Fact]
    public void A_player_off_the_navigation_mesh_is_warned_and_then_restored()
    {
        Player.Transform.Position = new Vector3(0, 3, 0);
        _game.RunUntil(() => Player.PlayerPartnerBond!.IsEventMode, seconds: 2.2f);
        // Together with the next run this pins the delay: not yet restored 4.9 s after the
        // warning, but restored by 5.4 s.
        _game.Run(seconds: 4.9f);
        Assert.Equal(3, Position.Y);
        _game.Run(seconds: 0.5f);
        Near(Vector3.Zero, Position);
        Assert.Contains("SE_PLY_WARP_ARK", _game.Sounds);
        _game.Run(seconds: 1);
        Assert.False(Player.PlayerPartnerBond!.IsEventMode);

        // Where the ground has gone meanwhile, he arrives beside the gap. With no ground near, he dies.
        NavMesh.Sample(new Vector3(50, 0, 0), 100, Player.NavMeshQueryFilter, out var edge);
        // Sampling from x = 50 yields the mesh point closest to it, on the +x edge. Three metres
        // further out there is no floor, so the warp has to fall back to that edge point.
        Player.SetRestorePoint(edge.Position + Vector3.UnitX * 3, Quaternion.Identity);
        Player.WarpToRestorePoint();
        Near(edge.Position, Position);
        // This point is some 45 m from the floor, too far for such a fallback.
        Player.SetRestorePoint(new Vector3(50, 0, 0), Quaternion.Identity);
        Player.Transform.Position = new Vector3(0, 3, 0);
        _game.RunUntil(() => !_game.Health.IsAlive());
    }

    [Fact]
    public void Recentering_faces_the_map_entry_or_the_active_event_spot()
    {
        _game.Head.Turn(yaw: 130);
        Walk(Vector3.UnitX * 0.4f);
        var position = Position;
        Player.RequestRecenter();
        // Whatever way the head faces in the room, here 130 degrees, both root and face end at the
        // entry's yaw. Rounding hides small float errors.
        Assert.Equal((90, 90), (MathF.Round(Player.Transform.Euler.Y), MathF.Round(Player.FaceTransform!.Euler.Y)));

        var spot = SceneObject.Create("Spot", o => o.Transform.Rotation = Maths.Euler(0, 200, 0));
        // The spot's yaw of 200 now takes precedence over the entry's 90.
        Map.Current!.EventSpotManager!.ActiveEventSpot = spot.Add(new EventSpot { _EventFSM = spot.Child("Story").Add<StateMachine>() });
        Player.RequestRecenter();
        Assert.Equal(200, Player.FaceTransform.Euler.Y, 0.1f);
        // Recentering may only rotate. The head has walked 0.4 m away from the tracking origin, so
        // a turn about that origin would shift the eyes and fail here.
        Near(position, Position);
        Near(position, Eyes with { Y = 0 });
    }
}
