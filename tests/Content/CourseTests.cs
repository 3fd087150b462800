namespace Tests;

/// <summary>Solves the test course's stations through head and controller input.</summary>
public sealed class CourseTests : IDisposable
{
    readonly GameDriver _game = GameDriver.Enter("Test_Gimmicks");

    public void Dispose() => _game.Dispose();

    Vector3 PointIn(string station, float x, float y, float z) => _game.Object(station).Transform.PointToWorld(new Vector3(x, y, z));

    /// <summary>Teleports the player to a position in a station's local space, by default in front of it.</summary>
    void StandAt(string station, float x = 0, float z = -1.5f, float yaw = 0, float y = 0)
    {
        Player.Instance.Transform.SetPose(PointIn(station, x, y, z), _game.Object(station).Transform.Rotation * Maths.Euler(0, yaw, 0));
        _game.RightHand.Hold(Button.Grip);
        _game.Run(seconds: 0.3f);
    }

    void Walk(params (float X, float Z, float Seconds)[] moves)
    {
        foreach (var (x, z, seconds) in moves)
        {
            _game.LeftHand.Push(x, z);
            _game.Run(seconds);
        }
        _game.LeftHand.Push(0, 0);
    }

    void Use(string name) => Use(_game.Object(name));

    void Use(SceneObject target)
    {
        _game.RightHand.AimAt(target);
        _game.Run(seconds: 0.3f);
        _game.RightHand.Press(Button.Trigger);
    }

    /// <summary>Carries an object to a goal with the magnet, standing equally far from both so that a sideways swing is enough.</summary>
    void Carry(SceneObject item, string station, float x, float y, float z, float distance = 4)
    {
        var from = _game.Object(station).Transform.PointToLocal(item.Transform.Position);
        var to = new Vector3(x, y, z);
        var aside = Vector3.Cross(Vector3.UnitY, (to - from).Flat().Normalized());
        if (aside.Z > 0) aside = -aside;
        var stand = (from + to).Flat() / 2 + aside * distance;
        StandAt(station, stand.X, stand.Z, Maths.LookRotation(-aside).Yaw());

        _game.RightHand.AimAt(item);
        // A fish leaps out of the pointer now and then.
        _game.Run(seconds: 0.3f).RunUntil(() => item.GetInChildren<Grabbable>() is { PointingCount: > 0 } or { IsEnabled: false });
        _game.RightHand.Hold(Button.Trigger);
        _game.Run(seconds: 0.3f);
        var aim = SceneObject.Create("Aim", o => o.Transform.Position = item.Transform.Position);
        _game.RightHand.AimAt(aim);
        MoveAim(aim.Transform, aim.Transform.Position + Vector3.UnitY * 0.8f);
        MoveAim(aim.Transform, PointIn(station, x, y, z));
        _game.Run(seconds: 1);
        _game.RightHand.Release(Button.Trigger);
        _game.Run(seconds: 0.5f);
    }

    void MoveAim(Transform aim, Vector3 goal)
    {
        while (aim.Position != goal)
        {
            aim.Position = Maths.MoveTowards(aim.Position, goal, 0.05f);
            _game.Step();
        }
    }

    SceneObject[] All(string station, string name) =>
        [.. _game.Object(station).Transform.Children.Select(c => c.Object).Where(o => o.Name == name)];
    bool IsUp(string station) => _game.Machine($"{station}/Flag").ActiveState == "Up";
    void WaitForFlag(string station) => _game.RunUntil(() => IsUp(station), seconds: 12, station);

    [Fact]
    public void Spirit_stations_can_be_solved()
    {
        (string Station, string Target)[] cases =
        [
            ("GongStation", "Gong/Disc"), ("ChangeStation", "Gong/Disc"), ("WellsStation", "Garden"), ("WhirlStation", "Millstone"),
        ];
        foreach (var (station, target) in cases)
        {
            StandAt(station);
            Use($"{station}/Charger");
            _game.Run(seconds: 1.5f);
            if (_game.TryObject($"{station}/Charger2") != null) Use($"{station}/Charger2");
            _game.Run(seconds: 1.5f);
            Use($"{station}/{target}");
            WaitForFlag(station);
        }

        StandAt("ClockStation");
        var angle = _game.Machine("ClockStation/Graph").Variables.Find<float>("Angle")!;
        foreach (var (from, isUp) in new[] { (20, false), (170, false), (170, false), (170, true) })
        {
            Use("ClockStation/Charger");
            _game.Run(seconds: 3).RightHand.AimAt("ClockStation/Dial");
            _game.RunUntil(() => angle.Value > from && angle.Value < from + 10).RightHand.Press(Button.Trigger);
            _game.Run(seconds: 3);
            Assert.Equal(isUp, IsUp("ClockStation"));
        }
    }

    [Fact]
    public void Magnet_stations_can_be_solved()
    {
        Carry(_game.Object("RainStation/Crate"), "RainStation", 0.4f, 0.8f, 5.6f);
        Assert.Equal("Up", _game.Machine("RainStation/Plate").ActiveState);
        Use("RainStation/Lever");
        WaitForFlag("RainStation");

        StandAt("NestStation");
        // The plaque hides its foot.
        Use("NestStation/Lever/Arm");
        Carry(_game.Object("NestStation/Egg"), "NestStation", 2.2f, 1.2f, 5.4f);
        WaitForFlag("NestStation");

        Carry(_game.Object("ShelfStation/Crate"), "ShelfStation", 0.6f, 1.5f, 6.5f);
        WaitForFlag("ShelfStation");

        foreach (var (ball, isUp) in All("SorterStation", "Ball").Zip([false, true]))
        {
            Carry(ball, "SorterStation", 1.4f, 1.6f, 5.4f);
            _game.Run(seconds: 2);
            Assert.Equal(isUp, IsUp("SorterStation"));
            ball.Transform.Position = PointIn("SorterStation", 0, 0, 0);
            _game.Step(3);
        }

        Carry(_game.Object("HandInHandStation/Block"), "HandInHandStation", 1.6f, 1.2f, 6, distance: 5.5f);
        Assert.False(IsUp("HandInHandStation"));
        Use(All("HandInHandStation", "Lever")[1]);
        Carry(_game.Object("HandInHandStation/Block"), "HandInHandStation", 1.6f, 1.2f, 6, distance: 5.5f);
        WaitForFlag("HandInHandStation");
    }

    [Fact]
    public void A_crate_goes_through_thin_paper_and_fish_into_the_basket()
    {
        StandAt("BoothStation", x: 0.8f);
        Push(isUp: false);
        Use("BoothStation/Lever");
        Push(isUp: true);

        for (var kept = 0; kept < 3; kept++)
        {
            var fish = _game.RunUntil(() => _game.All<SpawnObject>().Exists(IsSwimming)).All<SpawnObject>().Find(IsSwimming)!;
            Carry(fish.Object, "PondStation", 2.4f, 0.9f, 3.4f);
        }
        WaitForFlag("PondStation");

        bool IsSwimming(SpawnObject fish) =>
            fish.Object.Active && fish.Transform.IsSelfOrDescendantOf(_game.Object("PondStation").Transform);

        void Push(bool isUp)
        {
            _game.RightHand.AimAt("BoothStation/Crate");
            _game.Run(seconds: 0.3f).RightHand.Hold(Button.Trigger);
            _game.Run(seconds: 0.3f).RightHand.AimAt("BoothStation/Plate");
            _game.Run(seconds: 1.5f).RightHand.Hold(Button.Two);
            _game.Run(seconds: 1).RightHand.Release(Button.Trigger | Button.Two);
            _game.Run(seconds: 3);
            Assert.Equal(isUp, IsUp("BoothStation"));
        }
    }

    [Fact]
    public void Walking_and_looking_stations_can_be_solved()
    {
        var health = _game.Health;
        StandAt("ThornsStation", 0.8f, 4.6f);
        _game.Run(seconds: 2.5f);
        Assert.Equal(98, health.CurrentHitPoint);
        StandAt("ThornsStation", -0.2f, 6.8f);
        Use("ThornsStation/WarpStone");
        Assert.Equal(0, Vector3.Distance(PointIn("ThornsStation", 0, 0, -1.5f), Player.Instance.Transform.Position), 0.01f);
        StandAt("ThornsStation", -2.6f, 4.8f);
        _game.RunUntil(() => health.CurrentHitPoint == 100, seconds: 2);

        StandAt("FenceStation");
        Use("FenceStation/Lever");
        StandAt("FenceStation", z: 4.6f);
        StandAt("FenceStation", z: 6.6f);
        _game.Run(seconds: 4);
        Assert.Equal(100, health.CurrentHitPoint);
        StandAt("FenceStation", z: 4.6f);
        Assert.Equal(90, health.CurrentHitPoint);

        foreach (var (x, z) in new[] { (-2, 4), (0.2f, 5.4f), (2.2f, 4) })
        {
            StandAt("WardrobeStation", x, z);
            _game.Run(seconds: 5);
            StandAt("WardrobeStation");
        }
        Assert.Equal((Player.HandType.HandDevice, (HandDevice.Functions)(-1)),
            (Player.Instance.CurrentHandType, Player.Instance.RightHandDevice.EffectiveFunctionMask));

        StandAt("CaveStation", 0.6f, 5.8f);
        _game.Run(seconds: 1);
        Assert.False(IsUp("CaveStation"));
        _game.Head.MoveTo(new Vector3(0, 1.6f, 0.5f)).Run(seconds: 1).Head.MoveTo(new Vector3(0, 1.6f, 0));

        StandAt("ClimbStation", z: 2.5f);
        Walk((0, 1, 2));
        Assert.Equal(0, Player.Instance.Transform.Position.Y - PointIn("ClimbStation", 0, -0.05f, 0).Y, 0.01f);
        StandAt("ClimbStation", -1.7f, 2.5f);
        Walk((0, 1, 0.6f), (1, 0, 0.5f), (0, 1, 0.7f));

        StandAt("StatueStation");
        _game.Run(seconds: 2);
        Assert.Equal("Still", _game.Machine("StatueStation/Graph").ActiveState);
        StandAt("StatueStation", yaw: 180);
        string[] stations = ["ThornsStation", "FenceStation", "WardrobeStation", "CaveStation", "ClimbStation", "StatueStation"];
        foreach (var station in stations) WaitForFlag(station);
    }

    [Fact]
    public void The_lightning_fence_blocks_warping()
    {
        _game.ChangeOptions(options => options.PlayerMoveMode = PlayerOptions.MoveMode.WarpMove);
        StandAt("FenceStation", z: 2);
        _game.LeftHand.Hold(Button.Grip).MoveTo(new Vector3(0, 1.3f, 0.3f), Maths.Euler(20, 0, 0)).Push(0, 1);
        _game.Run(seconds: 0.2f);
        var warp = _game.All<HandDeviceWarpAction>().Find(w => w.Device == Player.Instance.LeftHandDevice)!;
        Assert.False(warp.IsWarpable);
        Use("FenceStation/Lever");
        Assert.True(warp.IsWarpable);
    }

    [Fact]
    public void Balls_come_to_rest()
    {
        _game.Run(seconds: 8);
        Assert.All(_game.All<Grabbable>().Where(g => g.Name == "Ball"), ball => Assert.True(ball._Rigidbody.IsSleeping, $"{ball}"));
    }

    /// <summary>Blocks the intended entrance with obstacles and checks that no other path reaches the plate.</summary>
    [Theory]
    [InlineData("ThornsStation", -1.9f, 3.5f, 4.6f, -0.2f, 6.8f)]
    [InlineData("FenceStation", -1, 1, 4.6f, 0, 6.6f)]
    [InlineData("ShuttersStation", -0.8f, 0.8f, 2.8f, 0, 7.4f)]
    public void Station_obstacles_cannot_be_walked_around(string station, float left, float right, float z, float plateX, float plateZ)
    {
        for (var x = left; x <= right; x += 0.4f)
            _game.Object(station).Child("Bar", b => b.Transform.LocalPosition = new Vector3(x, 0, z)).Add(new NavObstacle
            {
                Radius = 0.4f,
                Height = 2,
            });
        _game.Step(2);
        var path = new NavPath();
        NavMeshUtils.CalculatePath(
            PointIn(station, 0, 0, 1), PointIn(station, plateX, 0, plateZ), Player.Instance.NavMeshQueryFilter, path);
        Assert.Equal(NavPathStatus.Partial, path.Status);
    }

    [Fact]
    public void Lever_button_and_event_stations_can_be_solved()
    {
        StandAt("BallRunStation");
        for (var blows = 0; !IsUp("BallRunStation") && blows < 5; blows++)
        {
            Use("BallRunStation/Lever");
            _game.Run(seconds: 6);
        }
        StandAt("BellsStation");
        Use("BellsStation/Lever");
        _game.Run(seconds: 3);
        Assert.Equal([1, 2, 3, 4], _game.Sounds.Where(s => s.StartsWith("SE_MAP_BELL_", StringComparison.Ordinal))
            .Select(s => s[^1] - '0'));

        StandAt("FirefliesStation");
        var flies = All("FirefliesStation", "Firefly");
        var posts = All("FirefliesStation", "Button");
        for (var caught = 0; caught < 3; caught++)
        {
            var active = -1;
            _game.RunUntil(() => (active = Array.FindIndex(flies, 0, 3, f => f.Active)) >= 0);
            Use(posts[active]);
            _game.RunUntil(() => !flies[active].Active);
        }
        StandAt("ShuttersStation", z: 7.4f);
        StandAt("LamplighterStation", 0.6f, 2.6f);
        foreach (var station in new[] { "BallRunStation", "BellsStation", "FirefliesStation", "ShuttersStation", "LamplighterStation" })
            WaitForFlag(station);
    }

    [Fact]
    public void The_cage_waits_for_the_fetters_and_five_flags_lead_home()
    {
        StandAt("ClockStation");
        Use("ClockStation/Charger");
        _game.RunUntil(() => Player.Instance.RightHandDevice.HoldSpirit != null);
        StandAt("LiftStation", z: 1.9f, y: 0.12f);
        _game.Run(seconds: 4);
        Assert.Equal("Off", _game.Machine("LiftStation/Elevator").ActiveState);
        Partner.Instance.Teleport(
            PointIn("LiftStation", 0.8f, 0.12f, 3.2f), Quaternion.Identity, PointIn("LiftStation", 0, 0.12f, 3.2f), Quaternion.Identity);
        _game.RunUntil(() => _game.Machine("LiftStation/Elevator/Cage").ActiveState == "Arrived");
        // The spirit doesn't ride along, and she says so.
        Assert.Null(Player.Instance.RightHandDevice.HoldSpirit);
        Assert.Contains("VO_P0001_SpiritLeft_01", _game.Sounds);
        _game.LeftHand.Push(0, 1);
        WaitForFlag("LiftStation");
        // It stays up while she is still aboard.
        Assert.Equal("Unloading", _game.Machine("LiftStation/Elevator/Cage").ActiveState);

        foreach (var station in new[] { "GongStation", "RainStation", "NestStation", "BellsStation" })
            _game.Machine($"{station}/Flag").Send("ACTIVATE");
        StandAt("HomeStation");
        _game.RunUntil(() => Map.Current?.MapID == Const.MainMapID, seconds: 30).Arrive();
        _game.LeftHand.Push(0, 0);
    }

    [Fact]
    public void Bridges_lead_from_isle_to_isle_and_a_ferry_closes_the_ring()
    {
        var path = new NavPath();
        for (var i = 0; i < 11; i++) Assert.InRange(PathLengthTo(i + 1), 10, 35);
        Assert.True(PathLengthTo(0, from: 11) > 150);

        StandAt("Ferry", z: -7);
        Use("Ferry/Lever");
        _game.RunUntil(() => _game.Machine("Ferry/MovingIsle").ActiveState == "Near");
        Assert.InRange(PathLengthTo(0, from: 11), 10, 35);

        float PathLengthTo(int isle, int from = -1)
        {
            var begin = OnWalkway(from < 0 ? isle - 1 : from);
            var end = OnWalkway(isle);
            Assert.True(NavMeshUtils.CalculatePath(begin, end, Player.Instance.NavMeshQueryFilter, path));
            Assert.Equal(0, Vector3.Distance(path.Corners[^1].Flat(), end.Flat()), 0.1f);
            var length = 0f;
            for (var i = 1; i < path.Corners.Length; i++) length += Vector3.Distance(path.Corners[i - 1], path.Corners[i]);
            return length;
        }

        Vector3 OnWalkway(int isle) => PointIn($"Isle{isle}", isle == 0 ? 3 : 0, 0, -4.5f);
    }
}
