namespace Engine;

public sealed partial class ParticleSystem
{
    static readonly Mesh Quad = new MeshBuilder().Plate(1, 1).Build("Particle");

    internal override void Draw(DrawList list, in ViewPoint view)
    {
        if (Count == 0 || Materials.Length == 0) return;
        if (Pass == Pass.World && view.IsTooSmallToDraw(WorldBounds.ClosestPoint(view.Eye.Position), Size.Y * SizeFactor)) return;
        var material = Materials[0];
        var toWorld = WorldSpace ? Matrix4x4.Identity : _pose.At(Transform, view);
        var distance = SortDepth(view, WorldBounds.Center);
        var instances = list.Add(Mesh ?? Quad, 0, material, Values, OwnSlotValues(0), distance, Count);
        var timeOffset = (view.Blend - 1) * Clock.Delta;
        var common = Instance.Of(material, Matrix4x4.Identity);
        Values.WriteTo(ref common);
        for (var i = 0; i < Count; i++)
        {
            ref readonly var p = ref _particles[i];
            ref var instance = ref instances[i];
            var age = p.Life > 0 ? 1 - p.RemainingLife / p.Life : 0;
            var size = p.Size * SizeFactor * (SizeOverLife?.At(age) ?? 1);
            var velocity = WorldSpace ? p.Velocity : Vector3.TransformNormal(p.Velocity, toWorld);
            var position = Vector3.Transform(p.Position, toWorld) + velocity * timeOffset;
            instance.Matrix = new PackedMatrix(
                Mesh == null ? BillboardMatrix(view.Eye, position, velocity, size, p.Angle) : MeshMatrix(position, size, p.Angle, i));
            instance.Color = common.Color * p.Color * (ColorOverLife?.At(age) ?? Color.White);
            instance.Glow = common.Glow;
            instance.Phase = age;
            instance.Index = i;
            instance.FirstBone = 0;
        }
    }

    Matrix4x4 BillboardMatrix(in Pose eye, Vector3 position, Vector3 velocity, float size, float angle)
    {
        var right = eye.Rotation.Rotate(Vector3.UnitX);
        var up = eye.Rotation.Rotate(Vector3.UnitY);
        var length = size;
        var direction = Stretch == 0 ? Vector3.Zero : Maths.ProjectOnPlane(velocity, eye.Forward);
        if (direction.Normalized() != Vector3.Zero)
        {
            up = direction.Normalized();
            right = Vector3.Cross(up, eye.Forward);
            length += direction.Length() * Stretch;
        }
        else if (angle != 0)
        {
            var (sin, cos) = MathF.SinCos(angle * Maths.DegToRad);
            (right, up) = (right * cos + up * sin, up * cos - right * sin);
        }
        right *= size;
        up *= length;
        return new Matrix4x4(
            right.X, right.Y, right.Z, 0,
            up.X, up.Y, up.Z, 0,
            eye.Forward.X, eye.Forward.Y, eye.Forward.Z, 0,
            position.X, position.Y, position.Z, 1);
    }

    static Matrix4x4 MeshMatrix(Vector3 position, float size, float angle, int index)
    {
        var tumble = Maths.Euler(angle, angle * 0.7f + index * 47, index * 31);
        var matrix = Matrix4x4.CreateScale(size) * Matrix4x4.CreateFromQuaternion(tumble);
        matrix.Translation = position;
        return matrix;
    }
}
