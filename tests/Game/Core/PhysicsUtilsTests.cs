/*
 * Checks the cast helpers, the layer mask lookup, the body helper and the hinge factory against a
 * small live scene. The constructor lays out three colliders, and because xUnit constructs the
 * class anew for each test, a test may ignore pairs or change layers without moving the row for
 * the next. The casts run along positive x, so the expected collider follows from the order
 * sphere, near crate, far crate.
 */
namespace Tests;

public sealed class PhysicsUtilsTests : EngineFixture
{
    /// <summary>
    /// Minus one has all 32 bits set, so this mask excludes no layer.
    /// </summary>
    const int All = -1;

    readonly Collider _near, _far, _around;

    /// <summary>A row along x: a sphere around the origin, and crates at 3 and 6.</summary>
    public PhysicsUtilsTests()
    {
        // Casts from the origin begin inside this sphere, which has no body of its own, unlike the
        // crates.
        _around = Make<SphereCollider>(Vector3.Zero).Get<Collider>()!;
        _near = Make<BoxCollider>(new(3, 0, 0), more: o => o.Add<Body>()).Get<Collider>()!;
        _far = Make<BoxCollider>(new(6, 0, 0), more: o => o.Add<Body>()).Get<Collider>()!;
    }

    [Fact]
    public void The_nearest_hit_leaves_out_the_source_and_what_it_ignores()
    {
        // The ray starts inside the sphere, yet the near crate must be the result.
        Assert.True(PhysicsUtils.RaycastNonAlloc(Vector3.Zero, Vector3.UnitX, out var hit, 100, All));
        Assert.Equal(_near, hit.Collider);
        Assert.True(PhysicsUtils.RaycastNonAlloc(Vector3.Zero, Vector3.UnitX, out hit, 100, All, fromCollider: _near));
        Assert.Equal(_far, hit.Collider);

        // With the far crate ignored by the source, nothing is left on the line, and the out value
        // must be cleared as well.
        Physics.IgnorePair(_near, _far);
        Assert.False(PhysicsUtils.LinecastNonAlloc(Vector3.Zero, new(20, 0, 0), out hit, All, fromCollider: _near));
        Assert.Null(hit.Collider);
        // A line of zero length finds nothing, even where it touches the near crate.
        Assert.False(PhysicsUtils.LinecastNonAlloc(new(2.5f, 0, 0), new(2.5f, 0, 0), out _, All));

        // The near crate stands in between and must not block the search for the far body. A reach
        // of 5 ends before the far crate, centred at 6.
        Assert.True(PhysicsUtils.RaycastToTarget(Vector3.Zero, Vector3.UnitX, out hit, BodyOf(_far.Object), 100));
        Assert.Equal(_far, hit.Collider);
        Assert.False(PhysicsUtils.RaycastToTarget(Vector3.Zero, Vector3.UnitX, out _, BodyOf(_far.Object), 5));
    }

    [Fact]
    public void A_sphere_leaves_out_what_it_touches_from_the_start_and_a_ray_keeps_it()
    {
        Assert.True(PhysicsUtils.SphereCastNonAlloc(Vector3.Zero, 0.2f, Vector3.UnitX, out var hit, 100, All));
        Assert.Equal(_near, hit.Collider);
        Assert.True(PhysicsUtils.CapsuleCastNonAlloc(Vector3.Zero, Vector3.UnitY, 0.2f, Vector3.UnitX, out hit, 100, All));
        Assert.Equal(_near, hit.Collider);
        // Unlike the sphere and the capsule, a ray reports the crate it touches at its start, at
        // distance 0.
        Assert.True(PhysicsUtils.RaycastNonAlloc(new(2.5f, 0, 0), Vector3.UnitX, out hit, 100, All));
        Assert.Equal((_near, 0), (hit.Collider, hit.Distance));
    }

    [Fact]
    public void All_hits_are_sorted_by_distance()
    {
        Assert.True(PhysicsUtils.RaycastAllNonAlloc(new(2.5f, 0, 0), Vector3.UnitX, out var count, out var hits, 100, All));
        Assert.Equal([_near, _far], hits[..count].Select(h => h.Collider));
        // Once a source is given, the near crate touched at the start drops out too, although the
        // source is the sphere.
        Assert.True(PhysicsUtils.RaycastAllNonAlloc(new(2.5f, 0, 0), Vector3.UnitX, out count, out hits, 100, All, fromCollider: _around));
        Assert.Equal([_far], hits[..count].Select(h => h.Collider));

        var own = new RayHit[8];
        var start = new Vector3(0, 0.1f, 0);
        // This cast fills the caller's array and keeps the overlapped sphere, whose hit point is
        // the start of the cast.
        Assert.True(PhysicsUtils.SphereCastAllNonAlloc(start, 0.2f, Vector3.UnitX, out var first, out count, own, 100, All,
            ignoreColliders: [_near]));
        Assert.Equal([_around, _far], own[..count].Select(h => h.Collider));
        Assert.Equal(start, first.Point);
    }

    [Fact]
    public void A_collision_mask_is_the_matrix_row_without_the_excluded_layers()
    {
        Layers.SetCollision(3, 5, false);
        Assert.Equal(~(1 << 5), PhysicsUtils.GetCollisionLayerMask(3));
        // Layer 5 is already missing from row 3, so excluding it again changes nothing, while 7
        // goes through the argument alone.
        Assert.Equal(~(1 << 5 | 1 << 7), PhysicsUtils.GetCollisionLayerMask(3, 7, 5));
    }

    [Fact]
    public void A_helper_limits_the_speed_and_keeps_awake()
    {
        var crate = Make<BoxCollider>(new(0, 50, 0), more: o =>
        {
            o.Add(new Body { UseGravity = false, Velocity = new(30, 40, 0) });
            o.Add(new RigidbodyHelper
            {
                _MaxSpeed = 5,
                _NeverSleepObject = true,
                _UseCenterOfMass = true,
                _CenterOfMass = new(0, -0.4f, 0),
            });
        });
        Steps(2);
        // The speed of (30, 40) is 50, and the limit of 5 scales it by a tenth, which keeps the
        // direction.
        AssertNear(new(3, 4, 0), BodyOf(crate).Velocity);
        AssertNear(new(0, -0.4f, 0), BodyOf(crate).CenterOfMass);

        // The helper must not put its own centre back after the reset, and must still keep the
        // resting body awake through 200 steps.
        BodyOf(crate).Reset(resetCenterOfMass: true);
        Steps(200);
        AssertNear(Vector3.Zero, BodyOf(crate).CenterOfMass);
        Assert.False(BodyOf(crate).IsSleeping);
    }

    [Fact]
    public void A_new_hinge_is_limited_and_an_existing_one_keeps_its_limits()
    {
        var lid = SceneObject.Create("Lid", o => o.Add<Body>());
        var hinge = JointUtils.CreateHingeJoint(lid, connectedBody: null);
        Assert.Equal((true, -20f, 20f), (hinge.UseLimits, hinge.Min, hinge.Max));
        // A changed limit shows whether the second call configures the joint again: that would
        // bring back 20.
        hinge.Max = 90;
        Assert.Same(hinge, JointUtils.CreateHingeJoint(lid, connectedBody: null));
        Assert.Equal(90, hinge.Max);
    }
}
