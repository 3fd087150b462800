using static Content.BoneNames;
using static Content.Kit;

namespace Content;

/// <summary>The Bird's bones and shapes: a folded paper crane, 12 m tall, with two fans for wings and a chest that slides apart.</summary>
sealed class BirdBody
{
    public const int BladeCount = 8;

    /// <summary>The bones and shapes are in units of this many metres.</summary>
    public const float Scale = 1.25f;
    public const float LegLength = 3.2f;

    readonly BossBuilder _builder;
    readonly Color _paper, _trim, _tips;

    public BirdBody(BossBuilder builder, bool isEnhanced)
    {
        _builder = builder;
        _paper = isEnhanced ? Color.Hex("#4A4458") : Palette.Paper;
        _trim = isEnhanced ? Palette.Gold : Palette.Red;
        _tips = isEnhanced ? Palette.Paper : Palette.Ink;

        builder.Animator.Transform.LocalScale = new Vector3(Scale);
        var hips = builder.Bone("Hips", null, new(0, LegLength, 0));
        Trunk = builder.Bone("Trunk", hips, new(0, 1, 0.3f), AddTrunk);
        builder.Bone("Tail", Trunk, new(0, 0.2f, -2.4f), AddTail, euler: new(-42, 180, 0));
        Neck = builder.Bone("Neck", Trunk, new(0, 1, 0.5f), m => AddNeck(m, _paper, 0.75f, 0.45f), euler: new(12, 0, 0));
        UpperNeck = builder.Bone("UpperNeck", Neck, new(0, 2.1f, 0), m => AddNeck(m, _tips, 0.47f, 0.34f), euler: new(-12, 0, 0));
        Head = builder.Bone("Head", UpperNeck, new(0, 2.1f, 0), AddHead);
        builder.Bone("Jaw", Head, new(0, -0.18f, 0.6f), m => Fold(m.Paint(Palette.Gold * 0.8f), (0, 0.36f, 0.02f, 0.3f), (2.7f, 0, 0, 0)));
        Wings = Array.ConvertAll(Sides, BuildWing);
        foreach (var side in Sides) BuildLeg(hips, side);
        Chest = BuildChest();

        builder.AddCollider(Trunk, new SphereCollider { Center = new(0, 0, -1), Radius = 1.9f });
        builder.AddCollider(Head, new SphereCollider { Radius = 0.9f });
    }

    public Transform Trunk { get; }
    public Transform Neck { get; }
    public Transform UpperNeck { get; }
    public Transform Head { get; }

    /// <summary>Left, then right.</summary>
    public Transform[] Wings { get; }

    /// <summary>The shutter's own animator.</summary>
    public Animator Chest { get; }

    /// <summary>The jewel on a wing from which its beam starts, relative to the wing.</summary>
    public static Vector3 Jewel(int side) => new(side * 2.2f, 0, 0.9f);

    /// <summary>A folded solid along z, through diamond-shaped sections.</summary>
    static MeshBuilder Fold(MeshBuilder m, params (float Z, float HalfWidth, float Up, float Down)[] sections) =>
        m.Loft(Array.ConvertAll(sections,
            s => new Vector3[] { new(0, s.Up, s.Z), new(s.HalfWidth, 0, s.Z), new(0, -s.Down, s.Z), new(-s.HalfWidth, 0, s.Z) }));

    void AddTrunk(MeshBuilder m)
    {
        Fold(m.Paint(_paper), (-3.1f, 0.3f, 0.4f, 0.2f), (-0.9f, 2.1f, 2.2f, 1.6f), (0.9f, 2, 1.6f, 1.9f));
        Fold(m.Paint(_trim), (0.9f, 2.08f, 1.68f, 1.98f), (1.2f, 2, 1.6f, 1.9f));
        Fold(m.Paint(Palette.Ink), (1.2f, 1.8f, 1.45f, 1.7f), (1.25f, 1.8f, 1.45f, 1.7f));
    }

    void AddTail(MeshBuilder m)
    {
        Fold(m.Paint(_paper), (-0.4f, 0.5f, 0.5f, 0.5f), (1.2f, 0.7f, 0.4f, 0.6f), (4.2f, 0.25f, 0.15f, 0.2f));
        Fold(m.Paint(_tips), (4.2f, 0.25f, 0.15f, 0.2f), (6, 0, 0, 0));
    }

    static void AddNeck(MeshBuilder m, Color color, float root, float top) =>
        Fold(m.Paint(color).At(0, 0, 0, FaceFront), (-0.4f, root * 0.6f, root, root), (0.3f, root, root * 1.2f, root),
            (2.25f, top, top, top));

    void AddHead(MeshBuilder m)
    {
        Fold(m.Paint(_paper), (-1.5f, 0, 0.3f, -0.3f), (-0.2f, 0.68f, 0.65f, 0.55f), (0.8f, 0.45f, 0.4f, 0.25f));
        Fold(m.Paint(Palette.Gold), (0.7f, 0.44f, 0.4f, 0.16f), (3.8f, 0, -0.1f, 0.1f));
        for (var i = -1; i <= 1; i++)
            Fold(m.Paint(_trim).At(0, 0.4f, 0.3f, new Vector3(-48, 180 + i * 28, 0)), (0, 0.2f, 0.2f, 0.2f), (0.7f, 0.3f, 0.15f, 0.15f),
                (i == 0 ? 2.1f : 1.5f, 0, 0, 0));
        foreach (var side in Sides)
        {
            m.Paint(Palette.Ink).At(side * 0.43f, 0.14f, 0.3f).Sphere(0.24f, 6);
            m.Paint(BulletModel.Hostile, glow: 0.8f).At(side * 0.52f, 0.14f, 0.42f).Sphere(0.14f, 6);
        }
    }

    Transform BuildWing(int side)
    {
        var wing = _builder.Bone($"Wing{Suffix(side)}", Trunk, new(side * 1.5f, 0.7f, -0.2f), m =>
        {
            var jewel = Jewel(side);
            Fold(m.Paint(_trim).At(0, 0, 0, new Vector3(0, side * 68, 0)), (-0.5f, 0.2f, 0.3f, 0.3f), (1, 0.6f, 0.45f, 0.45f),
                (4.6f, 0, 0, 0));
            m.Paint(Palette.Gold).At(jewel).Sphere(0.5f, 6);
            m.Paint(BulletModel.Hostile, glow: 0.4f).At(jewel.X, jewel.Y - 0.3f, jewel.Z + 0.1f).Sphere(0.34f, 6);
        });
        for (var i = 0; i < BladeCount; i++)
        {
            var length = 8.4f - 0.48f * i;
            var shade = i % 2 == 0 ? 1 : 0.9f;
            _builder.Bone($"Blade{Suffix(side)}{i}", wing, new(0, -0.03f * i, 0), m => AddBlade(m, side, length, shade),
                euler: new(0, side * 76, 0));
        }
        return wing;
    }

    /// <summary>One pleat of a fan, tilted so that neighbours overlap like slats.</summary>
    void AddBlade(MeshBuilder m, int side, float length, float shade)
    {
        (float, float, float, float) Section(float at, float width = 1) =>
            (at * length, 0.125f * at * length * width + 0.05f, 0.1f, 0.16f * width);
        m.At(0, 0, 0, new Vector3(0, 0, side * 14));
        Fold(m.Paint(_paper * shade), Section(0), Section(0.66f));
        Fold(m.Paint(_trim * shade), Section(0.66f), Section(0.72f));
        Fold(m.Paint(_paper * shade), Section(0.72f), Section(0.78f));
        Fold(m.Paint(_tips * shade), Section(0.78f), Section(0.85f), Section(1, width: 0));
    }

    void BuildLeg(Transform hips, int side)
    {
        const float Half = LegLength / 2;
        var down = new Vector3(90, 0, 0);
        var thigh = _builder.Bone($"Thigh{Suffix(side)}", hips, new(side * 0.9f, 0, 0), m =>
        {
            Fold(m.Paint(_paper).At(0, 0, 0, down), (-0.7f, 0.5f, 0.7f, 0.7f), (0.9f, 0.2f, 0.24f, 0.24f));
            Fold(m.Paint(Palette.Ink), (0.9f, 0.15f, 0.17f, 0.17f), (Half, 0.15f, 0.17f, 0.17f));
        });
        var shin = _builder.Bone($"Shin{Suffix(side)}", thigh, new(0, -Half, 0), m =>
            Fold(m.Paint(_trim).Sphere(0.25f, 6).Paint(Palette.Ink).At(0, 0, 0, down), (0, 0.15f, 0.17f, 0.17f),
                (Half, 0.12f, 0.12f, 0.12f)));
        _builder.Bone($"Foot{Suffix(side)}", shin, new(0, -Half, 0), m =>
        {
            foreach (var yaw in new[] { -35, 0, 35, 180 })
                Fold(m.Paint(Palette.Gold).At(0, 0.15f, 0, new Vector3(10, yaw, 0)), (0, 0.1f, 0.1f, 0.1f), (0.5f, 0.16f, 0.16f, 0.1f),
                    (1.2f, 0, -0.2f, 0.2f));
        });
    }

    Animator BuildChest()
    {
        var chest = Trunk.Object.Child("Chest", c => c.Transform.LocalPosition = new(0, 0, 1.2f)).Add<Animator>();
        foreach (var side in Sides)
            _builder.AddShape(chest.Bone($"Door{Suffix(side)}"), m =>
            {
                m.Paint(_paper).Loft([Half(0, 1), Half(1.2f, 0.66f)]);
                m.Paint(_trim).Loft([Half(1.2f, 0.66f), Half(2.1f, 0)]);

                Vector3[] Half(float z, float size)
                {
                    Vector3 top = new(0, 1.55f * size, z), bottom = new(0, -1.85f * size, z), outer = new(side * 1.95f * size, 0, z);
                    return side > 0 ? [top, outer, bottom] : [top, bottom, outer];
                }
            });
        chest.Controller = BirdAnimator.Chest;
        return chest;
    }
}
