namespace Engine;

public sealed partial class ParticleSystem
{
    VisualRng Random => field ??= new VisualRng((uint)Serial);

    Particle Spawn()
    {
        var life = RandomRange(Life.X, Life.Y);
        var particle = new Particle
        {
            Life = life,
            RemainingLife = life,
            Size = RandomRange(Size.X, Size.Y),
            Angle = RandomRange(0, 360),
            Spin = RandomRange(Spin.X, Spin.Y),
            Color = Color,
        };
        (particle.Position, particle.Velocity) = Surface.Alive() == null ? FromShape() : FromSurface();
        particle.Velocity *= RandomRange(Speed.X, Speed.Y);
        return particle;
    }

    /// <summary>A start position and direction within the emitter shape.</summary>
    (Vector3, Vector3) FromShape()
    {
        var direction = Shape switch
        {
            EmitterShape.Cone => Maths.Euler(0, 0, RandomRange(0, 360)).Rotate(Maths.Euler(RandomRange(0, ConeAngle), 0, 0).Forward()),
            EmitterShape.Box => Vector3.UnitZ,
            EmitterShape.Ring => Maths.Euler(0, RandomRange(0, 360), 0).Forward(),
            _ => Random.OnSphere(),
        };
        var position = Shape switch
        {
            EmitterShape.Point => Vector3.Zero,
            EmitterShape.Box => new Vector3(RandomRange(-1, 1), RandomRange(-1, 1), RandomRange(-1, 1)) * Extent,
            EmitterShape.Cone => Maths.Euler(0, 0, RandomRange(0, 360)).Rotate(Vector3.UnitX) * Extent * MathF.Sqrt(RandomRange(0, 1)),
            EmitterShape.Ring => direction * Extent,
            _ => direction * Extent * MathF.Cbrt(RandomRange(0, 1)),
        };
        return WorldSpace ? (Transform.PointToWorld(position), Transform.DirectionToWorld(direction)) : (position, direction);
    }

    (Vector3, Vector3) FromSurface()
    {
        var (mesh, matrix) = Surface switch
        {
            MeshRenderer renderer => (renderer.Mesh, renderer.Transform.Matrix),
            ModelRenderer { Parts.Count: > 0 } renderer => Part(renderer.Parts[RandomIndex(renderer.Parts.Count)]),
            _ => (null, Transform.Matrix),
        };
        if (mesh == null || mesh.IndexCount == 0) return FromShape();

        var (firstIndex, cross) = Triangle();
        // Take the larger of two random triangles: a cheap approximation of sampling by area.
        if (Triangle() is var other && other.Cross.LengthSquared() > cross.LengthSquared()) (firstIndex, cross) = other;
        float u = RandomRange(0, 1), v = RandomRange(0, 1);
        if (u + v > 1)
        {
            u = 1 - u;
            v = 1 - v;
        }
        var a = Corner(firstIndex);
        var position = Vector3.Transform(a + (Corner(firstIndex + 1) - a) * u + (Corner(firstIndex + 2) - a) * v, matrix);
        var direction = Vector3.TransformNormal(cross, matrix).Normalized();
        return WorldSpace ? (position, direction) : (Transform.PointToLocal(position), Transform.DirectionToLocal(direction));

        (int First, Vector3 Cross) Triangle()
        {
            var first = RandomIndex(mesh.IndexCount / 3) * 3;
            return (first, Vector3.Cross(Corner(first + 1) - Corner(first), Corner(first + 2) - Corner(first)));
        }

        Vector3 Corner(int index) => mesh.Vertices[mesh.Indices[index]].Position;
        static (Mesh?, Matrix4x4) Part(ModelPart part) => (part.Mesh, part.Matrix);
    }

    int RandomIndex(int count) => Math.Min((int)RandomRange(0, count), count - 1);

    float RandomRange(float from, float to) => Random.Range(from, to);
}
