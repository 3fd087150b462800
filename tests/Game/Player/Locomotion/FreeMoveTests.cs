namespace Tests;

/// <summary>Walks over a floor of 40 m with steps, walls and an edge. Forward is along z.</summary>
public sealed class FreeMoveTests : IDisposable
{
    readonly GameDriver _game = Gym.Play(scene =>
    {
        scene.Create("Mesh", o => o.Add<NavSurface>());
        Gym.Box(scene, "LowStep", new(5, 0.15f, 3), new(3, 0.3f, 2));
        Gym.Box(scene, "HighStep", new(10, 0.25f, 3), new(3, 0.5f, 2));
        Gym.Box(scene, "Wall", new(-5, 1, 3), new(0.2f, 2, 8), build: o => o.Transform.Rotation = Maths.Euler(0, 45, 0));
    });

    static Player Player => Player.Instance;
    static Vector3 Place { get => Player.Transform.Position; set => Player.Transform.Position = value; }

    public FreeMoveTests()
    {
        Player.SetPlayerFunctionMask(HandRoom.Everything, playSE: false);
        _game.Step(2);
    }

    public void Dispose() => _game.Dispose();

    /// <summary>Stands somewhere and holds the stick for a while.</summary>
    Vector3 Walk(Vector3 from, float seconds, float x = 0, float y = 1)
    {
        Place = from;
        _game.Step(2);
        var start = Place;
        _game.LeftHand.Push(x, y);
        _game.Run(seconds);
        _game.LeftHand.Push(0, 0);
        _game.Step();
        var way = Place - start;
        _game.Run(seconds: 0.2f);
        Assert.Equal(start + way, Place);
        return way;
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
        var refused = Walk(new(10, 0, 0), seconds: 0.9f);
        Assert.Equal(0, refused.Y, 3);
        Assert.True(refused.Z < 2);
    }

    [Fact]
    public void The_eyes_glide_over_steps()
    {
        var eyes = Player.FaceTransform!;
        Place = new(5, 0, 0);
        _game.Step(2);
        _game.LeftHand.Push(0, 1);
        var (start, last, jolt) = (eyes.Position.Y, eyes.Position.Y, 0f);
        for (var i = 0; i < 60; i++)
        {
            _game.Step();
            jolt = MathF.Max(jolt, MathF.Abs(eyes.Position.Y - last));
            last = eyes.Position.Y;
        }
        Assert.Equal(0.3f, Place.Y, 3);
        Assert.InRange(jolt, 0.01f, 0.05f);
        Assert.Equal(start + 0.3f, last, 0.01f);
    }

    [Fact]
    public void Walls_are_slid_along_and_edges_never_left()
    {
        var slid = Walk(new(-5, 0, 0), seconds: 1.1f);
        Assert.True(slid.Z > 3 && slid.X > 0.8f, $"{slid}");

        // A door that has closed since the mesh was made is a wall too. Its line is where x and z add up to 3.
        var door = Gym.Box(Scenes.Active, "Door", new(0, 1, 3), new(30, 2, 0.1f), build: o => o.Transform.Rotation = Maths.Euler(0, 45, 0));
        var along = Walk(default, seconds: 2);
        Assert.True(along.X + along.Z < 3 && along.X < -1.5f, $"{along}");
        door.Destroy();

        var dice = new Random(5);
        Place = new(12, 0, 12);
        for (var push = 0; push < RunLength.Of(brief: 60, full: 3000); push++)
        {
            var (x, y) = MathF.SinCos(dice.NextSingle() * MathF.Tau);
            _game.LeftHand.Push(x, y);
            _game.Step(dice.Next(10, 90));
            Assert.True(NavMeshUtils.HasNavMesh(Place, out _, Player.NavMeshQueryFilter) && MathF.Max(MathF.Abs(Place.X), MathF.Abs(Place.Z)) < 20, $"{push}: {Place}");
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
        var start = Place;
        _game.Run(seconds: 0.3f);
        var way = Place - start;
        Assert.Equal(expected, MathF.Atan2(way.X, way.Z) * Maths.Deg, 0.5f);
    }

    [Fact]
    public void Each_push_turns_by_one_step_behind_a_black_frame()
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

        // Who dies in that frame, or is led into an event, is not left in the dark, nor in the light.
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
    public void Who_switches_the_narrowing_off_while_turning_sees_all_again()
    {
        var options = SaveDataManager.Instance.SystemData;
        options.PlayerTurnMode = PlayerOptions.TurnMode.Smooth;
        foreach (var isOn in new[] { true, false })
        {
            options.EnableMoveSicknessEffect = isOn;
            Player.SetOptionParams(options, null);
            _game.RightHand.Push(1, 0);
            _game.Run(seconds: 1);
            Assert.Equal(isOn, Player.EyeEffect._EyeEffectMeshRenderer!.Values.IsOn("MOVE_EYE_COVER"));
        }
    }

    static int Yaw => (int)MathF.Round(Player.Transform.Rotation.Yaw());
}
