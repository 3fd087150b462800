/*
 * Checks how the player's root and eyes react when the head moves in the real room or the desk
 * controls are used. The constructor boots a game and loads a flat map for each test. Walk and the
 * desk driver feed input in, and Place and Eyes read the outcome from the Player.Instance
 * singleton. Input takes effect when the game steps, so the tests step or run the game between
 * input and check. Dispose ends the game, since xUnit makes a new instance for each test.
 */
namespace Tests;

/// <summary>Where the player is, on a floor of 10 by 10 metres. The map wants eyes that look to the right.</summary>
public sealed class PlayerPlaceTests : IDisposable
{
    /// <summary>
    /// A yaw of 90 degrees turns +z into +x, so a step ahead in the room becomes a step along +x in
    /// the world.
    /// </summary>
    static readonly Quaternion ToTheRight = Maths.Euler(0, 90, 0);

    readonly GameDriver _game = GameDriver.Boot();

    /// <summary>
    /// The map must be registered before GoTo asks for it by name. The check on errors lets a
    /// faulty load fail here and not as a puzzling position in some test.
    /// </summary>
    public PlayerPlaceTests()
    {
        TestMaps.Add("Field", map =>
        {
            map.Get<BoxCollider>()!.Size = new Vector3(10, 1, 10);
            // The entry child is only turned, not moved, so the player starts at the origin and
            // the tests can expect plain distances from zero.
            map._MapSettings.PlayerEntryPoint = map.Object.Child("Entry", e => e.Transform.Rotation = ToTheRight).Transform;
        });
        _game.GoTo("Field");
        _game.Step(2);
        Assert.Empty(_game.Errors);
    }

    public void Dispose() => _game.Dispose();

    static Player Player => Player.Instance;
    static Vector3 Place => Player.Transform.Position;
    static Vector3 Eyes => Player.FaceTransform!.Position;

    /// <summary>Steps through the real room, from where the head is now.</summary>
    void Walk(Vector3 way)
    {
        // Ten small moves and not one jump: a way of 0.5 m is 0.05 m per frame. Each move starts
        // from where the device is now, so the tenths add up.
        for (var i = 0; i < 10; i++)
        {
            _game.Head.MoveTo(Devices.Head.Position + way / 10);
            _game.Step();
        }
    }

    static void Near(Vector3 expected, Vector3 actual) => Assert.True(Vector3.Distance(expected, actual) < 0.02f, $"expected {expected}, is at {actual}");

    [Fact]
    public void Who_walks_through_the_room_walks_through_the_world()
    {
        // The head looks ahead in its room, and that is to the right in this map.
        Walk(Vector3.UnitZ * 0.5f);
        Near(new Vector3(0.5f, 0, 0), Place);
        Near(new Vector3(0.5f, 1.6f, 0), Eyes);
        _game.Head.Turn(yaw: 90);
        _game.Step();
        // The map's 90 degrees and the head's 90 add up to 180. The root turns under the eyes,
        // which must stay where they are.
        Assert.Equal(180, Player.Transform.Rotation.ToEuler().Y, 0.1f);
        Near(new Vector3(0.5f, 1.6f, 0), Eyes);
    }

    [Fact]
    public void Who_has_leaned_aside_at_the_desk_walks_straight_on()
    {
        var desk = _game.SitDown();
        desk.Set(KeyCode.Shift, true);
        desk.MoveMouse(new Vector2(400, 0));
        _game.Step(2);
        // With Shift held the mouse leans the body. The view is along +x, so leaning to the right
        // goes toward -z.
        Near(new Vector3(0, 0, -0.6f), Place);
        desk.Set(KeyCode.Shift, false);
        desk.MoveMouse(new Vector2(500, 0));
        _game.Step(2);

        // Taken only after the lean and the mouse move, so the way is measured from wherever these
        // have left the player and along his actual view.
        var (start, ahead) = (Place, Player.FaceTransform!.Forward);
        desk.Set(KeyCode.W, true);
        _game.Run(seconds: 1.1f);
        // A lean that still had a say in the direction would end more than 2 cm beside this point.
        Near(start + ahead * 4, Place);
    }

    [Fact]
    public void At_the_desk_walls_stop_who_leans()
    {
        SceneObject.Create("Wall", o =>
        {
            o.Transform.Position = new Vector3(0.7f, 1, 0);
            o.Add(new BoxCollider { Size = new Vector3(0.4f, 2, 4) });
            o.Add<DiveInObject>();
        });
        var desk = _game.SitDown();
        desk.Set(KeyCode.Shift, true);
        for (var i = 0; i < 20; i++)
        {
            desk.MoveMouse(new Vector2(0, -40));
            _game.Step();
        }
        // The wall's near face is at 0.7 - 0.2 = 0.5, so the eyes stop about 20 to 25 cm before
        // it, however far the mouse goes on.
        Assert.InRange(Eyes.X, 0.25f, 0.31f);
        desk.MoveMouse(new Vector2(400, 0));
        _game.Step(2);
        // Being stopped ahead does not block the lean along the wall.
        Assert.InRange(Eyes.Z, -0.65f, -0.55f);
    }

    [Fact]
    public void Beyond_the_edge_the_place_stays_until_the_head_is_back_beside_it()
    {
        Player.WarpTo(new Vector3(4.6f, 0, 0), ToTheRight);
        // The floor ends at x = 5, and 4.6 + 0.8 puts the head at 5.4.
        Walk(Vector3.UnitZ * 0.8f);
        var edge = Place;
        Assert.InRange(edge.X, 4.6f, 5);
        Assert.False(Player.IsPositionValid(allowComfortZone: false) || Player.IsPositionValid(allowComfortZone: true));

        // To other ground half a metre away, all at once, is no way back.
        _game.Head.MoveTo(Devices.Head.Position - Vector3.UnitZ * (Eyes.X - edge.X + 0.5f));
        // The one move takes the eyes to half a metre inside the edge position, over good floor,
        // and the root must still not stir.
        _game.Step();
        Assert.Equal(edge, Place);
        // Small steps from 0.5 m away to about 0.2 m bring the head beside the root, which then
        // follows it again.
        Walk(Vector3.UnitZ * 0.3f);
        Assert.True(Player.IsPositionValid(allowComfortZone: false));
        Near(Place, Eyes with { Y = 0 });
    }

    [Fact]
    public void Nobody_gets_through_a_thin_wall_by_leaning()
    {
        SceneObject.Create("Wall", o =>
        {
            o.Transform.Position = new Vector3(0.5f, 1, 0);
            o.Add(new BoxCollider { Size = new Vector3(0.1f, 2, 4) });
        });
        Walk(Vector3.UnitZ * 0.9f);
        // The near face is at 0.5 - 0.05 = 0.45. The head ends at 0.9, beyond the wall, while the
        // root stays before it.
        Assert.InRange(Place.X, 0.3f, 0.45f);
        Assert.False(Player.IsPositionValid(allowComfortZone: false));
        Walk(Vector3.UnitZ * -0.9f);
        Near(Vector3.Zero, Place);
    }

    [Fact]
    public void Who_may_not_move_may_lean_farther()
    {
        Player.SetPlayerFunctionMask(0, playSE: false);
        Walk(Vector3.UnitZ * 0.6f);
        Near(Vector3.Zero, Place);
        Assert.True(Player.IsPositionValid(allowComfortZone: true));
        // Setting all bits allows everything again. The head is still 0.6 m away and no frame
        // passes, so the same distance is judged by the new mask at once.
        Player.SetPlayerFunctionMask((HandDevice.Functions)(-1), playSE: false);
        Assert.False(Player.IsPositionValid(allowComfortZone: true));
    }

    [Fact]
    public void Who_stands_off_the_ground_is_warned_and_then_brought_back()
    {
        Player.Transform.Position = new Vector3(0, 3, 0);
        _game.RunUntil(() => Player.PlayerPartnerBond!.IsEventMode, seconds: 2.2f);
        // He is still up there after 4.9 s and back 0.5 s later, so the return comes about five
        // seconds after the warning starts.
        _game.Run(seconds: 4.9f);
        Assert.Equal(3, Place.Y);
        _game.Run(seconds: 0.5f);
        Near(Vector3.Zero, Place);
        Assert.Contains("SE_PLY_WARP_ARK", _game.Sounds);
        _game.Run(seconds: 1);
        Assert.False(Player.PlayerPartnerBond!.IsEventMode);

        // The floor ends 45 m before this point, so there is no ground to bring him back to, and
        // he dies instead.
        Player.SetRestorePoint(new Vector3(50, 0, 0), Quaternion.Identity);
        Player.Transform.Position = new Vector3(0, 3, 0);
        _game.RunUntil(() => !_game.Health.IsAlive());
    }

    [Fact]
    public void The_view_is_turned_to_where_the_map_or_its_event_wants_it()
    {
        _game.Head.Turn(yaw: 130);
        Walk(Vector3.UnitX * 0.4f);
        var place = Place;
        Player.RequestRecenter();
        // The head is turned by 130 degrees in the room, yet root and face both end at the entry's
        // 90, without a frame in between.
        Assert.Equal((90, 90), (MathF.Round(Player.Transform.Euler.Y), MathF.Round(Player.FaceTransform!.Euler.Y)));

        var spot = SceneObject.Create("Spot", o => o.Transform.Rotation = Maths.Euler(0, 200, 0));
        // An active event spot goes before the map's entry: 200 degrees now, not 90.
        Map.Current!.EventSpotManager!.ActiveEventSpot = spot.Add(new EventSpot { _EventFSM = spot.Child("Story").Add<StateMachine>() });
        Player.RequestRecenter();
        Assert.Equal(200, Player.FaceTransform.Euler.Y, 0.1f);
        // The view turns about the head, so neither root nor eyes may shift on the ground.
        Near(place, Place);
        Near(place, Eyes with { Y = 0 });
    }
}
