namespace Tests;

public sealed class NavMeshTests : EngineFixture
{
    readonly NavPath _path = new();

    static NavGeometry Floor(float size = 20)
    {
        var geometry = new NavGeometry();
        geometry.AddBox(new(0, -0.5f, 0), new(size, 1, size));
        return geometry;
    }

    static bool HasMesh(Vector3 point, NavFilter filter) => NavMeshUtils.HasNavMesh(point, out _, filter);

    float Length
    {
        get
        {
            var length = 0f;
            for (var i = 1; i < _path.Corners.Length; i++) length += Vector3.Distance(_path.Corners[i - 1].Flat(), _path.Corners[i].Flat());
            return length;
        }
    }

    [Theory]
    [InlineData(0.3f, NavPathStatus.Complete)]
    [InlineData(0.5f, NavPathStatus.Partial)]
    public void Stairs_are_climbed_up_to_the_step_height(float riser, NavPathStatus expected)
    {
        var geometry = Floor();
        for (var i = 0; i < 6; i++) geometry.AddBox(new(i * 0.4f, (i + 1) * riser / 2, 0), new(0.4f, (i + 1) * riser, 3));
        geometry.AddBox(new(4.2f, 3 * riser, 0), new(4, 6 * riser, 3));
        NavMesh.Build(geometry);

        var top = new Vector3(4, 6 * riser, 0);
        Assert.True(NavMesh.Path(new(-5, 0, 0), top, NavMesh.AllAreas, _path));
        Assert.Equal(expected, _path.Status);
        Assert.Equal(expected == NavPathStatus.Complete, Vector3.Distance(top, _path.Corners[^1]) < 0.01f);
    }

    [Theory]
    [InlineData(40, true)]
    [InlineData(50, false)]
    public void Ramps_are_climbed_up_to_the_steepest_slope(float degrees, bool climbed)
    {
        var geometry = Floor();
        var (rise, run) = MathF.SinCos(degrees * Maths.DegToRad);
        geometry.AddBox(new(run * 2, rise * 2 - 0.25f / run, 0), new(4, 0.5f, 3), Maths.Euler(0, 0, degrees));
        geometry.AddBox(new(run * 4 + 2, rise * 4 - 0.25f, 0), new(4, 0.5f, 3));
        NavMesh.Build(geometry);

        Assert.True(NavMesh.Path(new(-4, 0, 0), new(run * 4 + 2, rise * 4, 0), NavMesh.AllAreas, _path));
        Assert.Equal(climbed, _path.Status == NavPathStatus.Complete);
        if (climbed) Assert.Equal(rise * 2, Height(new(run * 2, rise * 2, 0)), 0.05f);

        static float Height(Vector3 near) => NavMesh.Sample(near, 1, NavMesh.AllAreas, out var hit) ? hit.Position.Y : float.NaN;
    }

    [Fact]
    public void Point_queries_report_the_distance_to_the_mesh_and_rays_stop_at_its_edge()
    {
        var geometry = Floor();
        geometry.AddBox(new(3, 1, 0), new(1, 2, 8));
        NavMesh.Build(geometry);

        Assert.False(NavMesh.Ray(new(0, 0.3f, 0), new(0, 0.3f, 0), NavMesh.AllAreas, out var hit));
        Assert.Equal((NavMesh.Walkable, 0.3f), (hit.Mask, MathF.Round(hit.Distance, 4)));
        Assert.False(HasMesh(new(0, 0.45f, 0), NavMesh.AllAreas));
        Assert.False(HasMesh(new(3, 0, 0), NavMesh.AllAreas));
        NavMesh.Ray(new(30, 0, 0), new(30, 0, 0), NavMesh.AllAreas, out hit);
        Assert.Equal(0, hit.Mask);

        // The wall stands at 2.5, and an agent keeps its radius from it.
        Assert.True(NavMesh.Ray(new(0, 0, 1), new(6, 0, 1), NavMesh.AllAreas, out hit));
        Assert.InRange(hit.Position.X, 2.1f, 2.25f);
        Assert.Equal(-Vector3.UnitX, hit.Normal);
        Assert.Equal(hit.Position.X, hit.Distance, 4);
        Assert.False(NavMesh.Ray(new(0, 0, 1), new(0, 0, 6), NavMesh.AllAreas, out hit));
        Assert.Equal(new Vector3(0, 0, 6), hit.Position);
    }

    [Fact]
    public void Storeys_and_their_headroom_are_kept_apart()
    {
        var geometry = Floor();
        geometry.AddBox(new(0, 2.5f, 0), new(8, 0.2f, 8));
        geometry.AddBox(new(-7, 1.4f, 0), new(3, 0.2f, 12));
        NavMesh.Build(geometry);

        Assert.True(HasMesh(new(1, 0, 1), NavMesh.AllAreas));
        Assert.True(HasMesh(new(1, 2.6f, 1), NavMesh.AllAreas));
        Assert.False(HasMesh(new(1, 1.3f, 1), NavMesh.AllAreas));
        Assert.False(HasMesh(new(-7, 0, 0), NavMesh.AllAreas));
        Assert.True(NavMesh.Path(new(3, 2.6f, 3), new(8, 0, 8), NavMesh.AllAreas, _path));
        Assert.Equal(NavPathStatus.Partial, _path.Status);
        Assert.Equal(2.6f, _path.Corners[^1].Y, 3);
    }

    [Fact]
    public void Flyers_pass_over_what_stops_walkers()
    {
        const int Flyer = -334000983;
        var geometry = Floor();
        geometry.AddBox(new(0, 0.4f, 0), new(1, 0.8f, 30));
        NavMesh.Build(geometry);
        NavMesh.Build(geometry, Flyer);

        Vector3 from = new(-5, 0, 0), to = new(5, 0, 0), up = new(0, 2, 0);
        Assert.True(NavMesh.Path(from, to, new NavFilter(NavMesh.AllAreas, 0), _path));
        Assert.Equal(NavPathStatus.Partial, _path.Status);
        // Without an agent type, the mesh closer to the start is used.
        Assert.True(NavMesh.Path(from + up, to, NavMesh.AllAreas, _path));
        Assert.Equal((NavPathStatus.Complete, to + up), (_path.Status, _path.Corners[^1]));
    }

    [Fact]
    public void Areas_can_be_left_out()
    {
        var geometry = Floor();
        geometry.AddBox(new(0, 0, 0), new(2, 0.02f, 16), area: 3);
        geometry.AddBox(new(-6, 0, 0), new(2, 0.02f, 2), area: NavGeometry.NotWalkable);
        NavMesh.Build(geometry);

        Assert.False(HasMesh(new(-6, 0, 0), NavMesh.AllAreas));
        Assert.True(HasMesh(new(0, 0, 0), 1 << 3));
        Assert.False(HasMesh(new(0, 0, 0), NavMesh.Walkable));
        NavMesh.Path(new(-3, 0, 0), new(3, 0, 0), NavMesh.AllAreas, _path);
        Assert.Equal(6, Length, 3);
        NavMesh.Path(new(-3, 0, 0), new(3, 0, 0), NavMesh.Walkable, _path);
        Assert.Equal(NavPathStatus.Complete, _path.Status);
        Assert.InRange(Length, 17.5f, 18.5f);
    }

    [Fact]
    public void An_obstacle_cuts_a_hole_of_its_present_size_and_leaves_no_trace()
    {
        NavMesh.Build(Floor());
        var before = NavMesh.Triangles(0);
        var obstacle = SceneObject.Create("Cage", o => o.Add(new NavObstacle { Radius = 1 })).Get<NavObstacle>()!;

        Assert.False(HasMesh(Vector3.Zero, NavMesh.AllAreas));
        NavMesh.Sample(Vector3.Zero, 5, NavMesh.AllAreas, out var hit);
        Assert.Equal(1.25f, hit.Distance, 0.01f);
        NavMesh.Path(new(-4, 0, 0), new(4, 0, 0), NavMesh.AllAreas, _path);
        Assert.InRange(Length, 8.2f, 8.6f);

        obstacle.Radius = 2;
        Assert.False(HasMesh(new(1.8f, 0, 0), NavMesh.AllAreas));
        foreach (var (height, isOpen) in new[] { (0.3f, false), (0.5f, true), (3, true), (0.3f, false), (-1.9f, false), (-2.1f, true) })
        {
            obstacle.Transform.Position = new(0, height, 0);
            Assert.Equal(isOpen, HasMesh(Vector3.Zero, NavMesh.AllAreas));
        }
        obstacle.Transform.Position = new(0, 0, 5);
        Assert.False(HasMesh(new(0, 0, 5), NavMesh.AllAreas));
        obstacle.Object.SetActive(false);
        Assert.Equal(before, NavMesh.Triangles(0));
    }

    [Fact]
    public void Only_ground_that_an_obstacle_cuts_off_is_closed_off()
    {
        var geometry = new NavGeometry();
        geometry.AddBox(new(0, -0.5f, 0), new(2, 1, 12));
        geometry.AddBox(new(14, -0.5f, 0), new(4, 1, 4));
        NavMesh.Build(geometry);
        var door = SceneObject.Create("Door", o => o.Add(new NavObstacle { Radius = 1 }));
        Vector3 player = new(0, 0, -4), behind = new(0, 0, 4), overAbyss = new(4, 0, 5), isle = new(14, 0, 0);

        Assert.Equal([false, true, true, false], Closed());
        door.SetActive(false);
        Assert.Equal([false, false, false, false], Closed());

        IEnumerable<bool> Closed() =>
            new[] { player, behind, overAbyss, isle }.Select(goal => NavMesh.IsClosedOff(player, goal, NavMesh.AllAreas));
    }

    /// <summary>A shortest path is equally long in both directions, and none of its segments is blocked.</summary>
    [Fact]
    public void Paths_through_random_ruins_are_shortest_and_unblocked()
    {
        for (var seed = 0ul; seed < 25; seed++)
        {
            Rng.Seed(seed);
            var geometry = Floor(30);
            for (var i = 0; i < 25; i++)
                geometry.AddBox(Place(1), new(Rng.Range(0.1f, 5), 2, Rng.Range(0.1f, 1.5f)), Maths.Euler(0, Rng.Range(0, 360), 0));
            for (var i = 0; i < 4; i++)
                geometry.AddBox(Place(Rng.Range(1f, 4)), new(Rng.Range(2f, 9), 0.3f, Rng.Range(2f, 9)),
                    Maths.Euler(Rng.Range(-35, 35), Rng.Range(0, 360), 0));
            NavMesh.Build(geometry);
            for (var i = 0; i < 3; i++)
                SceneObject.Create("Pillar", o =>
                {
                    o.Transform.Position = Place(0);
                    o.Add<NavObstacle>().Radius = Rng.Range(0.1f, 2);
                });

            var from = Vector3.Zero;
            for (var i = 0; i < 40; i++)
            {
                if (!NavMesh.Sample(Place(Rng.Range(0f, 4)), 3, NavMesh.AllAreas, out var hit)) continue;

                Assert.True(NavMesh.Path(hit.Position, from, NavMesh.AllAreas, _path));
                var back = Length;
                Assert.True(NavMesh.Path(from, hit.Position, NavMesh.AllAreas, _path));
                if (_path.Status == NavPathStatus.Complete)
                    Assert.True(MathF.Abs(back - Length) < 0.01f, $"Seed {seed}: {from} to {hit.Position} takes {Length}, back {back}");
                for (var k = 1; k < _path.Corners.Length; k++)
                {
                    NavMesh.Ray(_path.Corners[k - 1], _path.Corners[k], NavMesh.AllAreas, out var end);
                    Assert.True(Vector3.Distance(end.Position.Flat(), _path.Corners[k].Flat()) < 0.02f,
                        $"Seed {seed}: blocked at {end.Position}");
                }
                from = hit.Position;
            }
            foreach (var pillar in Scenes.Persistent.RootObjects.ToArray()) pillar.Destroy();
            Loop.Step();
        }

        static Vector3 Place(float height) => new(Rng.Range(-14f, 14), height, Rng.Range(-14f, 14));
    }

    [Fact]
    public void A_surface_is_made_of_the_solid_ground_around_it()
    {
        var scene = SceneObject.Create("Map", map =>
        {
            map.Add(new NavSurface { Layers = 1 | 1 << 4 });
            Box("Floor", new(0, -0.5f, 0), new(20, 1, 20));
            Box("Gate", new(0, 1, 0), new(0.5f, 2, 30));
            Box("Door", new(5, 1, 5), new(2, 2, 2)).Layer = 7;
            Box("Zone", new(-5, 1, 5), new(2, 2, 2)).Get<BoxCollider>()!.IsTrigger = true;
            Box("Crate", new(5, 1, -5), new(2, 2, 2)).Add<Body>();
            Box("Thorns", new(-5, 0, -5), new(4, 0.1f, 4)).Add<NavArea>();
            map.Child("Ball", o =>
            {
                o.Layer = 4;
                o.Transform.Position = new(-8, 1, 0);
                o.Add(new CapsuleCollider { Radius = 0.6f, Height = 3 });
            });

            SceneObject Box(string name, Vector3 at, Vector3 size) => map.Child(name, o =>
            {
                o.Transform.Position = at;
                o.Add(new BoxCollider { Size = size });
            });
        });
        foreach (var open in new Vector3[] { new(5, 0, 5), new(-5, 0, 5), new(5, 0, -5) }) Assert.True(HasMesh(open, NavMesh.AllAreas));
        foreach (var closed in new Vector3[] { new(0, 0, 0), new(-5, 0, -5), new(-8, 0, 0) })
            Assert.False(HasMesh(closed, NavMesh.AllAreas));

        scene.Transform.Find("Gate")!.Object.SetActive(false);
        Assert.False(HasMesh(new(0, 0, 0), NavMesh.AllAreas));
        scene.Get<NavSurface>()!.Build();
        Assert.True(HasMesh(new(0, 0, 0), NavMesh.AllAreas));

        // The next map takes over before this one is gone.
        var next = SceneObject.Create("Next", map =>
        {
            map.Add<NavSurface>();
            map.Add(new BoxCollider { Size = new(6, 0, 6) });
        });
        Assert.True(HasMesh(new(1, 0, 1), NavMesh.AllAreas));
        scene.SetActive(false);
        Assert.True(HasMesh(new(1, 0, 1), NavMesh.AllAreas));
        next.SetActive(false);
        Assert.False(HasMesh(new(1, 0, 1), NavMesh.AllAreas));
    }

    [Fact]
    public void A_large_mesh_is_rebuilt_over_several_frames_while_the_old_one_stays_in_use()
    {
        var surface = SceneObject.Create("Map", map =>
        {
            map.Add(new BoxCollider { Size = new(60, 0, 60) });
            map.Add<NavSurface>();
        }).Get<NavSurface>()!;
        Loop.Step();
        surface.Object.Child("Gate", o => o.Add(new BoxCollider { Size = new(1, 2, 60) }));
        surface.BeginRebuild();
        var frames = 0;
        for (; surface.IsRebuilding; frames++)
        {
            Assert.True(HasMesh(Vector3.Zero, NavMesh.AllAreas));
            Loop.Step();
        }
        Assert.InRange(frames, 5, 60);
        Assert.False(HasMesh(Vector3.Zero, NavMesh.AllAreas));
    }

    [Fact]
    public void Points_beside_the_mesh_snap_onto_it()
    {
        NavMesh.Build(Floor());
        Assert.True(NavMeshUtils.FindNavMeshValidPosition(new(14, 0, 0), -Vector3.UnitX, 6, out var hit, NavMesh.AllAreas));
        Assert.Equal((9.75f, 4.25f), (hit.Position.X, hit.Distance));
        Assert.False(NavMeshUtils.FindNavMeshValidPosition(new(14, 0, 0), -Vector3.UnitX, 3, out _, NavMesh.AllAreas));
        Assert.False(NavMeshUtils.FindNavMeshValidPosition(new(14, 0, 0), -Vector3.UnitX, 0, out _, NavMesh.AllAreas));

        // A target high above the mesh is sampled at the height of the start.
        Assert.True(NavMeshUtils.CalculatePath(new(0, 0.2f, 0), new(5, 8, 0), NavMesh.AllAreas, _path));
        Assert.Equal(new Vector3(5, 0, 0), _path.Corners[^1]);
        Assert.False(NavMeshUtils.CalculatePath(Vector3.Zero, new(14, 0, 0), NavMesh.AllAreas, _path));
    }
}
