using System.Diagnostics;

namespace Tests;

public sealed class BodyTests : EngineFixture
{
    static SceneObject Crate(Vector3 at, Action<Body>? set = null) => Make<BoxCollider>(at, more: o =>
    {
        o.Name = "Crate";
        o.Add(set);
        o.Add<ContactRecorder>();
    });

    static List<string> Events(SceneObject it) => it.Get<ContactRecorder>()!.Events;

    [Fact]
    public void A_crate_falls_rests_and_sleeps_until_its_ground_goes()
    {
        var floor = Floor();
        var crate = Crate(new(0, 2, 0));
        Make<BoxCollider>(new(5, 0.5f, 0), more: o => { o.Name = "Sleeper"; o.Add<Body>(); });
        Steps(200);
        AssertNear(new(0, 0.5f, 0), crate.Transform.Position, 0.02f);
        Assert.True(BodyOf(crate).IsSleeping);
        Assert.Equal(["hit BoxCollider", "rest BoxCollider"], Events(crate).Distinct());
        Assert.True(Events(crate).Count > 150, "a sleeper still rests on it");

        var late = floor.Add<ContactRecorder>();
        Steps(1);
        Assert.Equal(["hit Sleeper", "rest Crate"], late.Events.Order());

        floor.Transform.Position += new Vector3(0, -2, 0);
        Steps(120);
        AssertNear(new(0, -1.5f, 0), crate.Transform.Position, 0.02f);
    }

    [Fact]
    public void A_crate_that_is_set_in_motion_while_it_falls_asleep_moves()
    {
        const int First = 20, Last = 50;
        var crates = Enumerable.Range(0, Last + 1).Select(i => Crate(new(0, 3 * i, 0), body => body.UseGravity = false)).ToArray();
        for (var step = 0; step <= Last; step++)
        {
            Steps(1);
            if (step >= First) BodyOf(crates[step]).Velocity = Vector3.UnitX * 6;
        }
        Steps(10);
        for (var i = First; i <= Last; i++)
            Assert.True(crates[i].Transform.Position.X > 0.9f, $"after {i} steps: {crates[i].Transform.Position}");
    }

    [Fact]
    public void A_crate_follows_a_kinematic_box_that_shrinks()
    {
        var platform = Make<BoxCollider>(new(-3, 0, 0), more: o => o.Add(new Body { IsKinematic = true }));
        var box = platform.Child("Post", o => o.Transform.Position = Vector3.Zero).Add(new BoxCollider { Size = new(2, 4, 2) });
        var crate = Crate(new(0, 2.5f, 0));
        Steps(10);
        box.Size = new(2, 2, 2);
        Steps(120);
        AssertNear(new(0, 1.5f, 0), crate.Transform.Position, 0.02f);
    }

    public static TheoryData<string, Action<SceneObject>, float> Shapes => new()
    {
        { "ball", o => o.Add(new SphereCollider { Radius = 0.5f, Center = new(0, 1, 0) }), -0.5f },
        { "capsule", o => o.Add(new CapsuleCollider { Radius = 0.25f, Height = 2, Axis = Axis.Z }), 0.25f },
        { "hull", o => o.Add(new HullCollider { Mesh = Cube() }), 1 },
        { "flat box", o => { o.Add<BoxCollider>(); o.Transform.LocalScale = new(1, 0, 1); }, 0 },
    };

    [Theory, MemberData(nameof(Shapes))]
    public void Every_shape_comes_to_rest_on_boxes_and_on_triangles(string name, Action<SceneObject> shape, float height)
    {
        Floor();
        Make<MeshCollider>(new(20, -5, 0), c => c.Mesh = Cube()).Transform.LocalScale = new(5);
        foreach (var x in new[] { 0, 20 })
        {
            var it = SceneObject.Create(name, o =>
            {
                o.Transform.Position = new(x, height + 0.3f, 0.2f); o.Add(new Body
                {
                    Freeze = Freeze.Rotation,
                }); shape(o);
            });
            Steps(100);
            AssertNear(new(x, height, 0.2f), it.Transform.Position, 0.03f);
        }
    }

    [Fact]
    public void Normals_point_out_of_the_other_side_and_the_velocity_is_that_before_the_impact()
    {
        var floor = Floor();
        floor.Add<ContactRecorder>();
        var crate = Crate(new(0, 0.6f, 0), b => b.Velocity = new(0, -5, 0));
        while (Events(crate).Count == 0) Loop.Step();
        var fromCrate = crate.Get<ContactRecorder>()!.Last!;
        var fromFloor = floor.Get<ContactRecorder>()!.Last!;
        AssertNear(Vector3.UnitY, fromCrate.Points[0].Normal);
        AssertNear(-Vector3.UnitY, fromFloor.Points[0].Normal);
        Assert.InRange(fromCrate.RelativeVelocity.Y, 4.9f, 6);
        Assert.Equal(BodyOf(crate), fromFloor.OtherBody);
        Assert.Equal(0, fromCrate.Points[0].Position.Y, 0.1f);
    }

    public static TheoryData<string, Action<SceneObject>> Movers => new()
    {
        { "kinematic", o => o.Add(new Body { IsKinematic = true }) },
        { "frozen", o => o.Add(new Body { Freeze = Freeze.All, UseGravity = false }) },
        { "without a body", _ => { } },
    };

    [Theory, MemberData(nameof(Movers))]
    public void Colliders_moved_by_code_hit_walls_and_kinematic_cores(string name, Action<SceneObject> body)
    {
        Make<BoxCollider>(new(3, 0, 0), more: o => o.Name = "Wall");
        Make<BoxCollider>(new(6, 0, 0), more: o => { o.Name = "Core"; o.Add(new Body { IsKinematic = true }); });
        var spirit = Make<SphereCollider>(Vector3.Zero, c => c.Radius = 0.1f, o => { o.Name = name; o.Add<ContactRecorder>(); body(o); });
        for (var i = 0; i < 80; i++)
        {
            spirit.Transform.Position += new Vector3(0.1f, 0, 0);
            Loop.Step();
            if (Events(spirit) is ["hit Wall"]) AssertNear(-Vector3.UnitX, spirit.Get<ContactRecorder>()!.Last!.Points[0].Normal);
        }
        Assert.Equal(["hit Wall", "rest Wall", "leave Wall", "hit Core", "rest Core", "leave Core"], Events(spirit).Distinct());
    }

    static SceneObject ShootAtWall()
    {
        Make<BoxCollider>(new(20, 0, 0), c => c.Size = new(0.05f, 4, 4));
        return Make<SphereCollider>(Vector3.Zero, c => c.Radius = 0.05f, o =>
        {
            o.Add<ContactRecorder>();
            o.Add(new Body { UseGravity = false, CollisionMode = CollisionMode.Continuous, Velocity = new(100, 0, 0) });
        });
    }

    [Fact]
    public void A_shot_caught_before_the_wall_raises_no_collision()
    {
        var shot = ShootAtWall();
        while (shot.Transform.Position.X < 19) Steps(1);
        BodyOf(shot).IsKinematic = true;
        Steps(5);
        Assert.Empty(Events(shot));
    }

    [Fact]
    public void A_fast_shot_stops_at_a_thin_wall_and_raises_the_collision_when_it_touches()
    {
        var shot = ShootAtWall();
        while (Events(shot).Count == 0 && Clock.Frame < 60) Loop.Step();
        Assert.Equal(19.925f, shot.Transform.Position.X, 0.03f);
        Assert.Equal(-100, shot.Get<ContactRecorder>()!.Last!.RelativeVelocity.X, 1f);
    }

    public static TheoryData<ForceMode, float> Modes => new()
    {
        { ForceMode.Force, 3 / 2f / 60 },
        { ForceMode.Impulse, 3 / 2f },
        { ForceMode.VelocityChange, 3 },
        { ForceMode.Acceleration, 3 / 60f },
    };

    [Theory, MemberData(nameof(Modes))]
    public void A_force_acts_by_its_mode_in_the_next_step(ForceMode mode, float speed)
    {
        var crate = Crate(Vector3.Zero, b =>
        {
            b.Mass = 2;
            b.UseGravity = false;
            b.AngularDrag = 0;
            b.MaxAngularVelocity = 100;
        });
        Steps(100);
        Assert.True(BodyOf(crate).IsSleeping);
        BodyOf(crate).AddForceAt(new(3, 0, 0), new(0, 0.5f, 0), mode);
        BodyOf(crate).AddExplosionForce(6, new(0, 0, -1), 2, mode);
        Assert.Equal(Vector3.Zero, BodyOf(crate).Velocity);
        Steps(1);
        AssertNear(new(speed, 0, speed), BodyOf(crate).Velocity);

        // The moment of inertia of a 1 m cube is its mass / 6.
        var turning = mode is ForceMode.Force or ForceMode.Impulse ? speed * 3 : speed / 2;
        Assert.Equal(-turning, BodyOf(crate).AngularVelocity.Z, 0.01f * turning);
    }

    [Fact]
    public void Frozen_axes_hold_and_a_written_pose_keeps_the_speed()
    {
        var crate = Crate(Vector3.Zero, b =>
        {
            b.UseGravity = false;
            b.Freeze = Freeze.PositionY | Freeze.Rotation;
            b.Velocity = new(1, 1, 0);
        });
        Steps(60);
        AssertNear(new(1, 0, 0), crate.Transform.Position, 0.01f);
        crate.Transform.Position = new(10, 5, 0);
        Steps(60);
        AssertNear(new(11, 5, 0), crate.Transform.Position, 0.01f);
    }

    [Fact]
    public void A_lift_carries_what_stands_on_it_and_ends_exactly_where_it_was_sent()
    {
        var lift = Make<BoxCollider>(Vector3.Zero, c => c.Size = new(4, 1, 4), o => o.Add(new Body { IsKinematic = true }));
        var crate = Crate(new(0, 1, 0));
        Steps(30);
        for (var i = 1; i <= 120; i++)
        {
            BodyOf(lift).MovePosition(new(i / 60f, i / 40f, 0));
            Loop.Step();
        }
        Assert.Equal(new(2, 3, 0), lift.Transform.Position);
        AssertNear(new(2, 4, 0), crate.Transform.Position, 0.05f);
        Steps(30);
        AssertNear(Vector3.Zero, BodyOf(lift).Velocity, 0);
    }

    [Fact]
    public void A_body_takes_all_colliders_below_it_for_its_shape_wherever_they_move()
    {
        Floor();
        var barbell = SceneObject.Create("Barbell", o =>
        {
            o.Transform.Position = new(0, 1, 0);
            o.Add(new Body { Freeze = Freeze.Rotation });
            o.Child("Left", l => { l.Transform.LocalPosition = new(-2, 0, 0); l.Add<SphereCollider>(); });
            o.Child("Right", r => { r.Transform.LocalPosition = new(2, 0, 2); r.Add<SphereCollider>(); });
        });
        Steps(100);
        AssertNear(new(0, 0.5f, 0), barbell.Transform.Position, 0.02f);
        AssertNear(new(0, 0, 1), BodyOf(barbell).CenterOfMass);

        barbell.Transform.Find("Left")!.LocalPosition = new(-2, -0.3f, 0);
        Steps(100);
        AssertNear(new(0, 0.8f, 0), barbell.Transform.Position, 0.02f);

        BodyOf(barbell).DetectCollisions = false;
        Assert.False(Physics.Ray(new(-2, 5, 0), -Vector3.UnitY, out var hit) && hit.Body != null);
        Steps(30);
        Assert.True(barbell.Transform.Position.Y < 0.5f);
    }

    [Fact]
    public void The_simulation_is_bit_identical_across_runs_and_processes()
    {
        var here = Heap();
        Assert.Equal(here, Heap());
        var start = new ProcessStartInfo("dotnet", [typeof(BodyTests).Assembly.Location, nameof(Heap)]) { RedirectStandardOutput = true };
        using var other = Process.Start(start)!;
        Assert.Equal(here, other.StandardOutput.ReadToEnd().TrimEnd());
    }

    /// <summary>Drops crates onto each other and removes some. Returns the final positions and the collisions.</summary>
    public static string Heap()
    {
        Loop.Begin(7);
        Floor();
        var heard = new List<string>();
        var crates = new List<SceneObject>();
        for (var i = 0; i < 60; i++)
        {
            var crate = Crate(Rng.InSphere() * 2 + new Vector3(0, 3, 0));
            crate.Name = $"{i}";
            crate.Get<ContactRecorder>()!.Events = heard;
            crates.Add(crate);
            if (i % 3 == 0) crates[Rng.Range(0, i)].Destroy();
            Loop.Step();
        }
        for (var i = 0; i < 6; i++) crates.Add(Crate(new(9, 0.5f + i * 1.01f, 0)));
        Steps(200);
        return string.Join(" ", crates.Where(c => c.IsAlive).Select(c => c.Transform.Pose)) + string.Join(" ", heard);
    }
}
