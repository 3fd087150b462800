/*
 * Checks what Physics answers to ray, sphere and capsule casts, overlaps, closest points and
 * penetration against values worked out by hand from the sizes and places of the colliders. The
 * cases build a few objects, query them and often change them without a Loop.Step in between, so a
 * new pose, scale or active state has to show in the very next query. Casts that can return
 * several hits fill the shared Hits buffer and return a count; only that many leading entries
 * belong to the latest call.
 */
namespace Tests;

public sealed class CastTests : EngineFixture
{
    static readonly RayHit[] Hits = new RayHit[16];

    /// <summary>
    /// Each shape must reach exactly 1 from its centre along X, since one set of expected numbers
    /// serves the whole table. The capsule does so with Height = 2 along X, its round ends
    /// included.
    /// </summary>
    public static TheoryData<string, Action<SceneObject>> Shapes => new()
    {
        { "box", o => o.Add(new BoxCollider { Size = new(2, 2, 2) }) },
        { "ball", o => o.Add(new SphereCollider { Radius = 1 }) },
        { "capsule", o => o.Add(new CapsuleCollider { Radius = 0.5f, Height = 2, Axis = Axis.X }) },
        { "hull", o => o.Add(new HullCollider { Mesh = Cube() }) },
        { "mesh", o => o.Add(new MeshCollider { Mesh = Cube() }) },
    };

    [Theory, MemberData(nameof(Shapes))]
    public void A_ray_hits_each_shape_at_its_current_pose_but_not_from_inside(string name, Action<SceneObject> shape)
    {
        var it = SceneObject.Create(name, shape);
        // The pose is set after creation and no step follows, so the ray must use the current
        // transform. The near surface lies at x = 10 - 1 = 9.
        it.Transform.SetPose(new(10, 0, 3), Maths.Euler(0, 0, 180));

        // The direction has length 7, yet the distance must come back as 9 world units and not as
        // a multiple of the direction.
        Assert.True(Physics.Ray(new(0, 0, 3), Vector3.UnitX * 7, out var hit));
        AssertNear(new(9, 0, 3), hit.Point);
        AssertNear(-Vector3.UnitX, hit.Normal);
        Assert.Equal(9, hit.Distance, 1e-3);

        // From inside, between x = 9 and x = 11, not even the far side counts as a hit.
        Assert.False(Physics.Ray(new(9.5f, 0, 3), Vector3.UnitX, out _));
        Assert.False(Physics.Ray(new(9 + 1e-5f, 0, 3), Vector3.UnitX, out _), "just below the surface");
        Assert.True(Physics.Ray(new(9, 0, 3), Vector3.UnitX, out hit), "on the surface");
        Assert.Equal(0, hit.Distance);
        Assert.False(Physics.Ray(new(0, 0, 3), Vector3.UnitX, out _, distance: 8.9f));

        // Three times the size puts the surface at 10 - 3 = 7.
        it.Transform.LocalScale = new(3);
        Assert.True(Physics.Ray(new(0, 0, 3), Vector3.UnitX, out hit));
        Assert.Equal(7, hit.Distance, 1e-3);

        // A shape shrunk to nothing cannot be hit, and the two steps below run the simulation with
        // it still in the scene.
        it.Transform.LocalScale = Vector3.Zero;
        Assert.False(Physics.Ray(new(0, 0.1f, 3), Vector3.UnitX, out _));
        Steps(2);
    }

    [Fact]
    public void A_sphere_cast_stops_at_the_first_hit_and_reports_an_initial_overlap_at_distance_zero()
    {
        Floor();
        // The wall is 1 thick around x = 5, so its face is at 4.5 and a sphere of radius 0.5 stops
        // with its centre at 4.
        var wall = Make<BoxCollider>(new(5, 1, 0), c => c.Size = new(1, 2, 4));
        Assert.True(Physics.Sphere(new(0, 1, 0), 0.5f, Vector3.UnitX, out var hit));
        Assert.Equal(wall, hit.Collider!.Object);
        Assert.Equal(4, hit.Distance, 1e-3);
        AssertNear(new(4.5f, 1, 0), hit.Point);
        AssertNear(-Vector3.UnitX, hit.Normal);

        // The start is 0.3 from the wall and 0.4 from the floor, both less than the radius of 0.5,
        // so both are overlapped at distance 0.
        Assert.Equal(2, Physics.SphereAll(new(4.2f, 0.4f, 0), 0.5f, Vector3.UnitX, 10, Hits));
        Assert.All(Hits[..2], h => Assert.Equal(0, h.Distance));

        // Standing on the floor, a capsule slides along it and hits only the wall.
        Assert.Equal(1, Physics.CapsuleAll(new(0, 0.3f, 0), new(0, 1.5f, 0), 0.3f, Vector3.UnitX, 10, Hits));
        // The face at 4.5 less the radius of 0.3 gives 4.2. The lower end, 0.3 above the floor,
        // only touches it, and touching is not an overlap.
        Assert.Equal(4.2f, Hits[0].Distance, 1e-3f);
    }

    [Fact]
    public void A_cast_is_filtered_by_layer_mask_trigger_option_and_source()
    {
        var shooter = Make<BoxCollider>(Vector3.Zero, more: o =>
        {
            o.Add<Body>(); o.Child("Gun", g => g.Add(new SphereCollider
            {
                Center = new(1, 0, 0),
            }));
        });
        var trigger = Make<SphereCollider>(new(3, 0, 0), c => c.IsTrigger = true);
        var glass = Make<SphereCollider>(new(5, 0, 0), more: o => o.Layer = Layers.IgnoreCasts);
        var friend = Make<SphereCollider>(new(7, 0, 0));
        var plate = Make<PlateCollider>(new(9, 0, 0));
        var source = shooter.Get<Collider>()!;
        Physics.IgnorePair(source, friend.Get<Collider>()!);

        // Without a source the gun is hit, while the trigger is dropped by the option and the
        // glass by the default mask.
        Assert.Equal(["Gun", friend.Name, plate.Name], Met(QueryTriggers.Ignore));
        // A source leaves out the colliders of its own body, here the gun, as well as the friend
        // it is paired with in IgnorePair.
        Assert.Equal([plate.Name], Met(QueryTriggers.UseGlobal, source: source));
        Assert.Equal([trigger.Name, glass.Name, plate.Name], Met(QueryTriggers.Collide, mask: -1, source: source));

        var found = new Collider?[8];
        Assert.Equal(1, Physics.OverlapBox(new(8, 0, 0), new(1.2f, 1, 1), Quaternion.Identity, found));
        Assert.Equal(friend, found[0]!.Object);
        // The destroyed friend must be missing from the next query without a step. The plate's
        // position is only 1 from the centre, yet the expected count is 0.
        friend.Destroy();
        Assert.Equal(0, Physics.OverlapSphere(new(8, 0, 0), 1.2f, found));

        static string[] Met(QueryTriggers triggers, int mask = Physics.DefaultMask, Collider? source = null)
        {
            // The ray starts inside the shooter's own box, which therefore never appears among the
            // hits. Sorting by distance makes the lists independent of the order in which hits are
            // stored.
            var count = Physics.RayAll(new(0.1f, 0, 0), Vector3.UnitX, 100, Hits, mask, triggers, source);
            return [.. Hits[..count].OrderBy(h => h.Distance).Select(h => h.Collider!.Name)];
        }
    }

    sealed class RaycastOnWake : Component
    {
        /// <summary>
        /// Stays -1 until Wake has run, which tells a missed ray (0) from a callback that never
        /// came.
        /// </summary>
        public int Seen = -1;
        protected override void Wake() => Seen = Physics.Ray(new(0, 5, 0), -Vector3.UnitY, out _) ? 1 : 0;
    }

    [Fact]
    public void A_cast_during_wake_hits_colliders_that_have_not_woken_yet()
    {
        SceneObject.Create("Mob", o => o.Add<RaycastOnWake>());
        var stage = SceneObject.Create("Stage", stage =>
        {
            stage.Add<RaycastOnWake>();
            // The caster sits on the parent, so its Wake casts at a child collider that has not
            // woken.
            stage.Child("Ground", g => g.Add<BoxCollider>());
        });
        Assert.Equal(1, stage.Get<RaycastOnWake>()!.Seen);

        stage.SetActive(false);
        Assert.False(Physics.Ray(new(0, 5, 0), -Vector3.UnitY, out _));
        // With time stopped, the collider must still return to the queries when switched on and
        // follow the move: 5 - (2 + 0.5) = 2.5.
        Clock.Scale = 0;
        Loop.Step();
        stage.SetActive(true);
        stage.Transform.Position = new(0, 2, 0);
        Assert.True(Physics.Ray(new(0, 5, 0), -Vector3.UnitY, out var hit), "while time stands still");
        Assert.Equal(2.5f, hit.Distance, 1e-4f);
    }

    [Fact]
    public void Closest_points_and_penetration_are_exact()
    {
        var box = Make<BoxCollider>(new(1, 0, 0), c => c.Size = new(2)).Get<Collider>()!;
        var ball = Make<SphereCollider>(new(2.3f, 0, 0)).Get<Collider>()!;
        // A quarter turn maps the cube onto itself, so it still spans 0 to 2 in X and the point
        // (9, 0.5, 7) is clamped to (2, 0.5, 1).
        box.Transform.Rotation = Maths.Euler(0, 90, 0);
        AssertNear(new(2, 0.5f, 1), box.ClosestPoint(new(9, 0.5f, 7)), 1e-5f);
        AssertNear(new(1.5f, 0, 0), box.ClosestPoint(new(1.5f, 0, 0)), 0);
        AssertNear(new(2.3f, 0.5f, 0), ball.ClosestPoint(new(2.3f, 4, 0)), 1e-5f);
        // The direction is the one in which the first collider has to move. The ball begins at 2.3
        // - 0.5 = 1.8 and the box ends at 2, hence 0.2 along +X.
        Assert.True(Physics.Penetration(ball, box, out var way, out var depth));
        AssertNear(Vector3.UnitX, way);
        Assert.Equal(0.2f, depth, 1e-3f);
        AssertNear(new(1.8f, -0.5f, -0.5f), ball.Bounds.Min, 1e-5f);
    }
}
