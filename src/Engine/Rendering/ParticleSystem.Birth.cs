namespace Engine;

public sealed partial class ParticleSystem
{
    VisualRng? _dice;

    Particle Born()
    {
        var life = Roll(Life.X, Life.Y);
        var it = new Particle
        {
            Life = life,
            Rest = life,
            Size = Roll(Size.X, Size.Y),
            Angle = Roll(0, 360),
            Spin = Roll(Spin.X, Spin.Y),
            Color = Color,
        };
        (it.Position, it.Velocity) = Surface.Alive() == null ? FromShape() : FromSurface();
        it.Velocity *= Roll(Speed.X, Speed.Y);
        return it;
    }

    /// <summary>A start position and direction within the emitter shape.</summary>
    (Vector3, Vector3) FromShape()
    {
        var way = Shape switch
        {
            EmitterShape.Cone => Maths.Euler(0, 0, Roll(0, 360)).Rotate(Maths.Euler(Roll(0, ConeAngle), 0, 0).Forward()),
            EmitterShape.Box => Vector3.UnitZ,
            EmitterShape.Ring => Maths.Euler(0, Roll(0, 360), 0).Forward(),
            _ => Direction(),
        };
        var place = Shape switch
        {
            EmitterShape.Point => Vector3.Zero,
            EmitterShape.Box => new Vector3(Roll(-1, 1), Roll(-1, 1), Roll(-1, 1)) * Extent,
            EmitterShape.Cone => Maths.Euler(0, 0, Roll(0, 360)).Rotate(Vector3.UnitX) * Extent * MathF.Sqrt(Roll(0, 1)),
            EmitterShape.Ring => way * Extent,
            _ => way * Extent * MathF.Cbrt(Roll(0, 1)),
        };
        return WorldSpace ? (Transform.PointToWorld(place), Transform.DirectionToWorld(way)) : (place, way);
    }

    (Vector3, Vector3) FromSurface()
    {
        var (mesh, home) = Surface switch
        {
            MeshRenderer it => (it.Mesh, it.Transform),
            ModelRenderer { Parts.Count: > 0 } it => Part(it.Parts[Pick(it.Parts.Count)]),
            _ => (null, Transform),
        };
        if (mesh == null || mesh.IndexCount == 0) return FromShape();

        var (side, reach) = Triangle();
        // Take the larger of two random triangles: a cheap approximation of sampling by area.
        if (Triangle() is var other && other.Cross.LengthSquared() > reach.LengthSquared()) (side, reach) = other;
        float u = Roll(0, 1), v = Roll(0, 1);
        if (u + v > 1)
        {
            u = 1 - u;
            v = 1 - v;
        }
        Vector3 a = Corner(side), place = home.PointToWorld(a + (Corner(side + 1) - a) * u + (Corner(side + 2) - a) * v);
        var way = home.VectorToWorld(reach).Normal();
        return WorldSpace ? (place, way) : (Transform.PointToLocal(place), Transform.DirectionToLocal(way));

        (int First, Vector3 Cross) Triangle()
        {
            var first = Pick(mesh.IndexCount / 3) * 3;
            return (first, Vector3.Cross(Corner(first + 1) - Corner(first), Corner(first + 2) - Corner(first)));
        }

        Vector3 Corner(int index) => mesh.Vertices[mesh.Indices[index]].Position;
        static (Mesh?, Transform) Part(ModelPart part) => (part.Mesh, part.Bone);
    }

    Vector3 Direction()
    {
        var y = Roll(-1, 1);
        var (sin, cos) = MathF.SinCos(Roll(0, 2 * MathF.PI));
        var flat = MathF.Sqrt(1 - y * y);
        return new Vector3(cos * flat, y, sin * flat);
    }

    int Pick(int count) => Math.Min((int)Roll(0, count), count - 1);

    float Roll(float from, float to) => (_dice ??= new VisualRng((uint)Serial)).Roll(from, to);
}
