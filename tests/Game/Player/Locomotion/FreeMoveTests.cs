namespace Tests;

/// <summary>Smooth locomotion on a 40 m floor with steps, a crack, walls and an edge. Forward is +z.</summary>
public sealed class FreeMoveTests : IDisposable
{
    readonly GameDriver _game = Gym.Play(scene =>
    {
        scene.Create("Mesh", o => o.Add<NavSurface>());
        Gym.Box(scene, "LowStep", new(5, 0.15f, 3), new(3, 0.3f, 2));
        Gym.Box(scene, "FullStep", new(-15, 0.2f, 3), new(3, 0.4f, 2));
        Gym.Box(scene, "HighStep", new(10, 0.25f, 3), new(3, 0.5f, 2));
        Gym.Box(scene, "NearDeck", new(15, 0.5f, 0), new(3, 1, 3));
        Gym.Box(scene, "FarDeck", new(15, 0.5f, 3.57f), new(3, 1, 4));
        Gym.Box(scene, "Wall", new(-5, 1, 3), new(0.2f, 2, 8), build: o => o.Transform.Rotation = Maths.Euler(0, 45, 0));
    });

    static Player Player => Player.Instance;
    static Vector3 Position { get => Player.Transform.Position; set => Player.Transform.Position = value; }

    public FreeMoveTests()
    {
        Player.SetPlayerFunctionMask(HandRoom.Everything);
        _game.Step(2);
    }

    public void Dispose() => _game.Dispose();

    /// <summary>Holds the stick for a while from a start position, and returns the displacement.</summary>
    Vector3 Walk(Vector3 from, float seconds, float x = 0, float y = 1)
    {
        Position = from;
        _game.Step(2);
        var start = Position;
        _game.LeftHand.Push(x, y);
        _game.Run(seconds);
        _game.LeftHand.Push(0, 0);
        _game.Step();
        var displacement = Position - start;
        _game.Run(seconds: 0.2f);
        Assert.Equal(start + displacement, Position);
        return displacement;
    }

    [Fact]
    public void The_stick_walks_at_once_and_stops_at_once()
    {
        Assert.InRange(Walk(default, seconds: 1.1f).Z, 3.9f, 4);
        Assert.Equal(0, Walk(default, seconds: 0.09f).Length());
        for (var i = 0; i < 5; i++) Assert.InRange(Walk(new(0, 0, -15), seconds: 5.1f).Z, 19.9f, 20.1f);
        Assert.InRange(Walk(default, seconds: 1.1f, x: 1, y: 0).X, 3.9f * 0.707f, 4 * 0.708f);
        Player.MoveSpeed = PlayerOptions.MoveSpeed.Slow;
        Assert.InRange(Walk(default, seconds: 1.1f).Z, 2.4f, 2.5f);
    }

    [Fact]
    public void Low_steps_are_climbed_and_high_ones_refused()
    {
        var up = Walk(new(5, 0, 0), seconds: 0.9f);
        Assert.Equal(0.3f, up.Y, 3);
        Assert.True(up.Z > 2.5f);
        Assert.Equal(0.4f, Walk(new(-15, 0, 0), seconds: 0.9f).Y, 3);
        var refused = Walk(new(10, 0, 0), seconds: 0.9f);
        Assert.Equal(0, refused.Y, 3);
        Assert.True(refused.Z < 2);
    }

    [Fact]
    public void A_crack_that_the_navigation_mesh_bridges_is_stepped_over() =>
        Assert.True(Walk(new(15, 1, 0), seconds: 0.9f).Z > 2.5f);

    [Fact]
    public void The_eyes_glide_over_steps()
    {
        var eyes = Player.FaceTransform!;
        Position = new(5, 0, 0);
        _game.Step(2);
        _game.LeftHand.Push(0, 1);
        var start = eyes.Position.Y;
        var last = start;
        var jolt = 0f;
        for (var i = 0; i < 60; i++)
        {
            _game.Step();
            jolt = MathF.Max(jolt, MathF.Abs(eyes.Position.Y - last));
            last = eyes.Position.Y;
        }
        Assert.Equal(0.3f, Position.Y, 3);
        Assert.InRange(jolt, 0.01f, 0.05f);
        Assert.Equal(start + 0.3f, last, 0.01f);
    }

    [Fact]
    public void Walls_are_slid_along_and_edges_never_left()
    {
        var slid = Walk(new(-5, 0, 0), seconds: 1.1f);
        Assert.True(slid.Z > 3 && slid.X > 0.8f, $"{slid}");

        // A door that closed after the navigation mesh was built blocks too. It runs along x + z = 3.
        var door = Gym.Box(Scenes.Active, "Door", new(0, 1, 3), new(30, 2, 0.1f));
        door.Transform.Rotation = Maths.Euler(0, 45, 0);
        var along = Walk(default, seconds: 2);
        Assert.True(along.X + along.Z < 3 && along.X < -1.5f, $"{along}");
        door.Destroy();

        var random = new Random(5);
        Position = new(12, 0, 12);
        for (var push = 0; push < RunLength.Of(brief: 60, full: 3000); push++)
        {
            var (x, y) = MathF.SinCos(random.NextSingle() * MathF.Tau);
            _game.LeftHand.Push(x, y);
            _game.Step(random.Next(10, 90));
            var isOnFloor = MathF.Max(MathF.Abs(Position.X), MathF.Abs(Position.Z)) < 20;
            Assert.True(isOnFloor && NavMeshUtils.HasNavMesh(Position, out _, Player.NavMeshQueryFilter), $"{push}: {Position}");
        }
    }

    [Theory]
    [InlineData(PlayerOptions.ForwardDirection.Head, 90)]
    [InlineData(PlayerOptions.ForwardDirection.HeadOnStart, 0)]
    [InlineData(PlayerOptions.ForwardDirection.Hand, 40)]
    public void The_player_walks_where_head_or_hand_point_or_pointed_at_first(PlayerOptions.ForwardDirection forward, float expected)
    {
        Player.MoveForwardDirection = forward;
        _game.LeftHand.MoveTo(new Vector3(0, 1.2f, 0.3f), Maths.Euler(20, 40, 0)).Push(0, 1);
        _game.Run(seconds: 0.3f);
        _game.Head.Turn(yaw: 90).Step(2);
        var start = Position;
        _game.Run(seconds: 0.3f);
        var displacement = Position - start;
        Assert.Equal(expected, MathF.Atan2(displacement.X, displacement.Z) * Maths.RadToDeg, 0.5f);
    }

    [Fact]
    public void Each_push_makes_one_snap_turn_behind_a_black_frame()
    {
        _game.RightHand.Push(0.9f, 0);
        _game.Step();
        Assert.Equal((Color.Black, 0), (ScreenFade.Instance.CurrentColor, Yaw));
        _game.Step();
        Assert.Equal((Color.Clear, 45), (ScreenFade.Instance.CurrentColor, Yaw));
        _game.Run(seconds: 1);
        Assert.Equal(45, Yaw);
        _game.RightHand.Push(0, 0);
        _game.Step();

        // A death during the black frame still clears it; a fade started during it is not cleared.
        _game.RightHand.Push(-1, 0);
        _game.Step();
        _game.Health.Kill();
        _game.Step();
        Assert.Equal((Color.Clear, 45), (ScreenFade.Instance.CurrentColor, Yaw));
        _game.Health.Recover();
        _game.RightHand.Push(0, 0);
        _game.Step();
        _game.RightHand.Push(-1, 0);
        _game.Step();
        ScreenFade.Play(Color.Black, 0, 0);
        _game.Step();
        Assert.Equal((Color.Black, 0), (ScreenFade.Instance.CurrentColor, Yaw));
    }

    [Fact]
    public void Smooth_turning_has_one_speed_and_narrows_the_view()
    {
        Player.TurnInputDevice!.MoveTurnMode = PlayerOptions.TurnMode.Smooth;
        _game.RightHand.Push(0.85f, 0.1f);
        _game.Run(seconds: 0.5f);
        Assert.Equal(150, Yaw);
        Assert.True(Player.TurnSicknessStrength > 0);
        _game.RightHand.Push(0.7f, 0);
        _game.Run(seconds: 0.5f);
        Assert.Equal((150, 0), (Yaw, Player.TurnSicknessStrength));
    }

    [Fact]
    public void A_scene_that_begins_while_the_player_turns_shows_the_whole_view()
    {
        Player.TurnInputDevice!.MoveTurnMode = PlayerOptions.TurnMode.Smooth;
        _game.RightHand.Push(1, 0);
        _game.Run(seconds: 0.2f);
        Player.SetEventMode(true);
        _game.Step();
        Assert.Equal((false, 0), (Player.IsTurning, Player.TurnSicknessStrength));
    }

    [Fact]
    public void Disabling_the_vignette_while_turning_clears_it()
    {
        _game.ChangeOptions(options => options.PlayerTurnMode = PlayerOptions.TurnMode.Smooth);
        foreach (var isOn in new[] { true, false })
        {
            _game.ChangeOptions(options => options.EnableMoveSicknessEffect = isOn);
            _game.RightHand.Push(1, 0);
            _game.Run(seconds: 1);
            Assert.Equal(isOn, Player.EyeEffect._EyeEffectMeshRenderer!.Values.IsKeywordOn("MOVE_EYE_COVER"));
        }
    }

    static int Yaw => (int)MathF.Round(Player.Transform.Rotation.Yaw());
}
