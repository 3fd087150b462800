namespace Engine;

public sealed partial class ParticleSystem
{
    static readonly Mesh Square = new MeshBuilder().Plate(1, 1).Build("Particle");

    internal override void Draw(DrawList list, in ViewPoint view)
    {
        if (Count == 0 || Materials.Length == 0 || Pass == Pass.World && view.IsTooSmallToDraw(WorldBounds.Nearest(view.Eye.Position), Size.Y * SizeFactor)) return;
        var material = Materials[0];
        var home = WorldSpace ? Matrix4x4.Identity : _motion.At(Transform, view);
        var distance = Depth(view, WorldBounds.Center);
        var instances = list.Add(Mesh ?? Square, 0, material, Values, OwnSlotValues(0), distance, Count);
        var late = (view.Blend - 1) * Clock.Delta;
        var common = Instance.Of(material, Matrix4x4.Identity);
        Values.WriteTo(ref common);
        for (var i = 0; i < Count; i++)
        {
            ref readonly var p = ref _all[i];
            ref var it = ref instances[i];
            var age = p.Life > 0 ? 1 - p.Rest / p.Life : 0;
            var size = p.Size * SizeFactor * (SizeOverLife?.At(age) ?? 1);
            var velocity = WorldSpace ? p.Velocity : Vector3.TransformNormal(p.Velocity, home);
            var place = Vector3.Transform(p.Position, home) + velocity * late;
            it.Place = new Place(Mesh == null ? Facing(view.Eye, place, velocity, size, p.Angle) : Tumbling(place, size, p.Angle, i));
            it.Color = common.Color * p.Color * (ColorOverLife?.At(age) ?? Color.White);
            it.Glow = common.Glow;
            it.Phase = age;
            it.Number = i;
            it.Bones = 0;
        }
    }

    Matrix4x4 Facing(in Pose eye, Vector3 place, Vector3 velocity, float size, float angle)
    {
        var (right, up, length) = (eye.Rotation.Rotate(Vector3.UnitX), eye.Rotation.Rotate(Vector3.UnitY), size);
        var way = Stretch == 0 ? Vector3.Zero : Maths.ProjectOnPlane(velocity, eye.Forward);
        if (way.Normal() != Vector3.Zero)
        {
            up = way.Normal();
            right = Vector3.Cross(up, eye.Forward);
            length += way.Length() * Stretch;
        }
        else if (angle != 0)
        {
            var (sin, cos) = MathF.SinCos(angle * Maths.Rad);
            (right, up) = (right * cos + up * sin, up * cos - right * sin);
        }
        right *= size;
        up *= length;
        return new Matrix4x4(right.X, right.Y, right.Z, 0, up.X, up.Y, up.Z, 0, eye.Forward.X, eye.Forward.Y, eye.Forward.Z, 0, place.X, place.Y, place.Z, 1);
    }

    static Matrix4x4 Tumbling(Vector3 place, float size, float angle, int index)
    {
        var matrix = Matrix4x4.CreateScale(size) * Matrix4x4.CreateFromQuaternion(Maths.Euler(angle, angle * 0.7f + index * 47, index * 31));
        matrix.Translation = place;
        return matrix;
    }
}
