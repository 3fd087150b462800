using static Game.Spirit;

namespace Content;

/// <summary>
/// The head is a mob's glowing weak spot, in the form of the element that hurts it: a flame, a cube, or a ball in rings. Its eyes have the
/// form of the element that it drops, and so has a spirit in a cup that it carries on a pole.
/// </summary>
static class MobHeads
{
    const float Glow = 0.4f;
    const float FaceZ = 0.3f;

    /// <summary>The foot of the cup, relative to the eyes.</summary>
    static readonly Vector3 Cup = new(0, 0.95f, -0.4f);

    /// <summary>Indexed by element.</summary>
    public static readonly Mesh[] Heads = [Head(SpiritType.Fire, Flame), Head(SpiritType.Earth, Cube), Head(SpiritType.Wind, Rings)];

    public static readonly Mesh[] DropEyes =
    [
        DropEyesOf(SpiritType.Fire, Flame, m => m.Prism(3, 0.085f, 0.02f)),
        DropEyesOf(SpiritType.Earth, Cube, m => m.Box(new Vector3(0.11f, 0.04f, 0.11f))),
        DropEyesOf(SpiritType.Wind, Rings, m => AddHoop(m, radius: 0.058f, thickness: 0.022f)),
    ];

    public static readonly Mesh PlainEyes = Eyes(Palette.Paper, m => m.Box(new Vector3(0.12f, 0.04f, 0.045f)), tilt: 18).Build("MobEyes");

    public static Collider AddCarriedSpiritCollider(SceneObject mob, Transform eyes)
    {
        var o = mob.Child("CarriedSpirit");
        o.Add(new FollowHead(eyes));
        o.Layer = Const.LayerMob;
        o.Tag = Const.TagPointable;
        return o.Add(new CapsuleCollider { Radius = 0.42f, Height = 1.1f, Center = Cup + Vector3.UnitY * 0.45f, Enabled = false });
    }

    static Mesh Head(SpiritType element, Action<MeshBuilder> shape) => new MeshBuilder().Vary(0.06f)
        .Paint(SpiritElement.Of(element).Color, Glow).With(shape)
        .Paint(Palette.Ink).From(default).At(0, -0.02f, FaceZ - 0.1f).Box(new Vector3(0.44f, 0.22f, 0.2f), 0.05f)
        .Build($"MobHead{element}");

    static Mesh DropEyesOf(SpiritType element, Action<MeshBuilder> form, Action<MeshBuilder> eye)
    {
        var color = SpiritElement.Of(element).Color;
        var spirit = new MeshBuilder().Paint(color, glow: 0.7f).With(form).Build("Spirit");
        return Eyes(color, eye).From(default).Paint(Palette.Gold).Tube([new(0, -0.3f, -0.2f), Cup with { Y = 0 }, Cup], 0.03f, 4)
            .Paint(Palette.Red).At(Cup).Lathe(8, new(0.06f, 0), new(0.3f, 0.12f), new(0.38f, 0.24f)).At(0, 0, 0)
            .Add(spirit, 0, Matrix4x4.CreateScale(0.75f) * Matrix4x4.CreateTranslation(Cup + Vector3.UnitY * 0.55f))
            .Build("MobDropEyes");
    }

    static MeshBuilder Eyes(Color color, Action<MeshBuilder> shape, float tilt = 0) => new MeshBuilder().Paint(color, glow: 1).With(m =>
    {
        foreach (var side in Kit.Sides)
            shape(m.From(new Vector3(side * 0.1f, -0.02f, FaceZ), new Vector3(0, 0, side * tilt)).At(0, 0, 0, new Vector3(90, 0, 0)));
    });

    static void Flame(MeshBuilder m)
    {
        m.Lathe(8, new(0.12f, -0.28f), new(0.28f, -0.14f), new(0.28f, 0.1f), new(0.13f, 0.36f), new(0, 0.75f));
        for (var i = 0; i < 6; i++)
            m.From(default, new Vector3(0, 30 + i * 60, 0)).At(0, 0.05f, 0.18f, new Vector3(24, 0, 0)).Cone(4, 0.12f, 0.5f);
    }

    static void Cube(MeshBuilder m)
    {
        m.At(0, 0.03f, 0).Box(new Vector3(0.62f, 0.56f, 0.54f), 0.03f);
        m.At(0, 0.39f, 0).Box(new Vector3(0.82f, 0.12f, 0.7f), 0.02f);
    }

    static void Rings(MeshBuilder m)
    {
        m.Sphere(0.26f, 10);
        AddHoop(m.At(0, 0.1f, 0, new Vector3(90, 0, 0)), radius: 0.47f, thickness: 0.055f);
        AddHoop(m.At(0, 0.34f, 0), radius: 0.22f, thickness: 0.04f);
    }

    static void AddHoop(MeshBuilder m, float radius, float thickness)
    {
        const int Segments = 16;
        m.Tube([.. Enumerable.Range(0, Segments).Select(i => Maths.Polar(i * 360f / Segments, radius))], thickness, 5, closed: true);
    }

    /// <summary>
    /// Leaves out the squash and stretch of the head's animations: the solver would rebuild a collider that changes its size in each step.
    /// </summary>
    [Runs(Late = LateOrder.ReadBones)]
    sealed class FollowHead(Transform head) : Component
    {
        protected override void LateStep() => Transform.SetPose(head.Position, head.Rotation);
    }
}
