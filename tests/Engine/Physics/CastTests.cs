namespace Tests;

public sealed class CastTests : Yard
{
    static readonly RayHit[] Hits = new RayHit[16];

    public static TheoryData<string, Action<SceneObject>> Shapes => new()
    {
        { "box", o => o.Add<BoxCollider>(c => c.Size = new(2, 2, 2)) },
        { "ball", o => o.Add<SphereCollider>(c => c.Radius = 1) },
        { "capsule", o => o.Add<CapsuleCollider>(c => (c.Radius, c.Height, c.Axis) = (0.5f, 2, Axis.X)) },
        { "hull", o => o.Add<HullCollider>(c => c.Mesh = Cube()) },
        { "mesh", o => o.Add<MeshCollider>(c => c.Mesh = Cube()) },
    };

    /// <summary>Two metres wide, seen from outside.</summary>
    static Mesh Cube()
    {
        Vertex[] corners = [.. Enumerable.Range(0, 8).Select(i => new Vertex(new((i & 1) * 2 - 1, (i >> 1 & 1) * 2 - 1, (i >> 2) * 2 - 1), default, default, default))];
        return new Mesh("Cube", corners,
        [
            0, 2, 1, 1, 2, 3, 4, 5, 6, 5, 7, 6,
            0, 1, 4, 1, 5, 4, 2, 6, 3, 3, 6, 7,
            0, 4, 2, 2, 4, 6, 1, 3, 5, 3, 7, 5,
        ]);
    }

    [Theory, MemberData(nameof(Shapes))]
    public void A_ray_meets_each_shape_where_it_stands_now_and_leaves_it_unseen_from_inside(string name, Action<SceneObject> shape)
    {
        var it = SceneObject.Create(name, shape);
        it.Transform.SetPose(new(10, 0, 3), Maths.Euler(0, 0, 180));

        Assert.True(Physics.Ray(new(0, 0, 3), Vector3.UnitX * 7, out var hit));
        Near(new(9, 0, 3), hit.Point);
        Near(-Vector3.UnitX, hit.Normal);
        Assert.Equal(9, hit.Distance, 1e-3);

        Assert.False(Physics.Ray(new(9.5f, 0, 3), Vector3.UnitX, out _));
        Assert.False(Physics.Ray(new(9 + 1e-5f, 0, 3), Vector3.UnitX, out _), "just below the surface");
        Assert.True(Physics.Ray(new(9, 0, 3), Vector3.UnitX, out hit), "on the surface");
        Assert.Equal(0, hit.Distance);
        Assert.False(Physics.Ray(new(0, 0, 3), Vector3.UnitX, out _, distance: 8.9f));

        it.Transform.LocalScale = new(3);
        Assert.True(Physics.Ray(new(0, 0, 3), Vector3.UnitX, out hit));
        Assert.Equal(7, hit.Distance, 1e-3);

        it.Transform.LocalScale = Vector3.Zero;
        Assert.False(Physics.Ray(new(0, 0.1f, 3), Vector3.UnitX, out _));
        Steps(2);
    }
}
