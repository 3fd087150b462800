/*
 * Builds sample shapes with MeshBuilder and checks them by summing over their triangles. The test
 * runs each entry of its table through a fresh builder, then walks the index list three corners at
 * a time. Half the cross product of two sides gives a triangle's area as a vector, and these sums
 * decide whether the surface is closed and which way it faces.
 */
namespace Tests;

public sealed class MeshBuilderTests
{
    /// <summary>A hole makes the summed area vectors non-zero; inverted faces make the signed volume wrong.</summary>
    [Fact]
    public void Every_shape_is_closed_and_faces_outwards()
    {
        var shapes = new (string Name, Func<MeshBuilder, MeshBuilder> Make, float Volume)[]
        {
            ("box", b => b.Box(new(1, 2, 3)), 6),
            ("bevelled box", b => b.Box(new(1, 2, 3), 0.1f), 5.8f),
            ("prism", b => b.Prism(6, 1, 2, 0.1f), 5),
            ("cone", b => b.Cone(8, 1, 3), 2.8f),
            ("ball", b => b.Sphere(1, 12), 3.7f),
            ("dome", b => b.Dome(1, 12), 1.9f),
            ("beam", b => b.Beam(new(-2, 0, 0), new(2, 0, 0), new(0.5f, 0.5f), rise: 0.3f, flare: 1.2f, bevel: 0.05f), 1.1f),
            ("link", b => b.Link(1, 0.6f, 0.15f), 0.04f),
            ("roof", b => b.Roof(4, 3, 1.5f), 5),
            ("turned", b => b.At(3, 1, 2, new(20, 40, 60), 2).Box(new(1, 1, 1)), 8),
        };
        foreach (var (name, make, expected) in shapes)
        {
            var mesh = make(new MeshBuilder()).Build(name);
            Vector3 area = Vector3.Zero;
            float volume = 0, surface = 0;
            for (var i = 0; i < mesh.IndexCount; i += 3)
            {
                var a = Corner(i);
                var b = Corner(i + 1);
                var c = Corner(i + 2);
                var side = Vector3.Cross(b - a, c - a) / 2;
                area += side;
                surface += side.Length();
                // Signed volume of the tetrahedron between the origin and this triangle. Parts
                // outside the solid cancel, so the shape may lie anywhere.
                volume += Vector3.Dot(a, side) / 3;
            }
            Assert.True(area.Length() < 0.001f * surface, $"{name} has a hole: {area}");
            // The bounds are wide because the expected volumes are rough: 6 accepts 3.6 to 9. An
            // inside-out box would give -6.
            Assert.True(volume > expected * 0.6f && volume < expected * 1.5f, $"{name} has a volume of {volume}, not about {expected}");

            Vector3 Corner(int i) => mesh.Vertices[mesh.Indices[i]].Position;
        }
    }
}
