using static Content.BoneNames;
using static Content.Kit;

namespace Content;

/// <summary>
/// The Kirin's bones and shapes: a lacquered drum on four stilts, 14 m tall with its antlers. Each drumhead holds a core, and slides out on
/// an axle to bare it.
/// </summary>
sealed class KirinBody
{
    /// <summary>The bones and shapes are in units of this many metres.</summary>
    public const float Scale = 1.05f;
    public const float LegLength = 4.2f;
    public const int FeatherCount = 6;

    const float DrumRadius = 1.9f, DrumHalfWidth = 1.45f;

    static readonly Color Indigo = Color.Hex("#3B3F9F"), Vermilion = Color.Hex("#D8452F");

    readonly BossBuilder _builder;

    public KirinBody(BossBuilder builder)
    {
        _builder = builder;
        builder.Animator.Transform.LocalScale = new Vector3(Scale);
        var hips = builder.Bone("Hips", null, new(0, LegLength, 0));
        Drum = builder.Bone("Drum", hips, new(0, 1.3f, 0), AddDrum);
        builder.Bone("Tail", Drum, new(0, 0.9f, -1.6f), AddTail);
        Neck = builder.Bone("Neck", Drum, new(0, 1.3f, 0.9f), m => AddNeck(m, 0.8f, 0.6f), euler: new(18, 0, 0));
        UpperNeck = builder.Bone("UpperNeck", Neck, new(0, 1.5f, 0), m => AddNeck(m, 0.6f, 0.5f), euler: new(-18, 0, 0));
        Head = builder.Bone("Head", UpperNeck, new(0, 1.6f, 0), AddHead);
        builder.Bone("Jaw", Head, new(0, -0.4f, 0.3f), AddJaw);
        Drumheads = Array.ConvertAll(Sides, side =>
            builder.Bone($"Drumhead{Suffix(side)}", Drum, new(side * DrumHalfWidth, 0, 0), m => AddDrumhead(m, side)));
        foreach (var side in Sides)
            foreach (var end in Sides) BuildLeg(hips, side, end);

        WingRoot = builder.Bone("Wings", Drum, new(0, 1.6f, -0.6f));
        Wings = builder.Animator.Object.Child("WingMesh").Add(new ModelRenderer { Materials = [BossBuilder.Skin] });
        foreach (var side in Sides) BuildWing(side);

        builder.AddCollider(Drum, new SphereCollider { Radius = DrumRadius });
        builder.AddCollider(Head, new SphereCollider { Radius = 1 });
        // On the root, so that a bell finds the stilts whatever they are doing.
        builder.AddCollider(builder.Object.Transform, new BoxCollider { Center = new(0, 2.3f, 0), Size = new(2.8f, 4.6f, 2.6f) });
    }

    public Transform Drum { get; }
    public Transform Neck { get; }
    public Transform UpperNeck { get; }
    public Transform Head { get; }

    /// <summary>Left, then right.</summary>
    public Transform[] Drumheads { get; }
    public Transform WingRoot { get; }
    public ModelRenderer Wings { get; }

    /// <summary>Names one of the four legs; the end is 1 for the front.</summary>
    public static string LegSuffix(int side, int end) => (end > 0 ? "Fore" : "Hind") + Suffix(side);

    /// <summary>Tips an upright shape outwards.</summary>
    static Vector3 Sideways(int side) => new(0, 0, -90 * side);

    static void AddDrum(MeshBuilder m)
    {
        const int Studs = 14;
        m.Paint(Indigo).At(0, 0, 0, Sideways(1)).Lathe(14,
            new(0, -DrumHalfWidth), new(1.6f, -DrumHalfWidth), new(1.84f, -0.7f), new(DrumRadius, 0), new(1.84f, 0.7f),
            new(1.6f, DrumHalfWidth), new(0, DrumHalfWidth));
        m.Paint(Vermilion).At(-0.2f, 0, 0, Sideways(1)).Prism(14, DrumRadius + 0.04f, 0.4f, 0.05f);
        foreach (var side in Sides)
        {
            m.Paint(Palette.Gold).At(side * 0.3f, 0, 0, Sideways(side)).Prism(14, DrumRadius + 0.02f, 0.08f);
            for (var i = 0; i < Studs; i++)
            {
                var at = Maths.Euler(i * 360f / Studs, 0, 0).Forward() * 1.74f;
                m.At(side * 1.08f, at.Y, at.Z).Sphere(0.14f, 5);
            }
        }
        // The breast plate, with its ring.
        m.Paint(Palette.Gold).At(0, -0.1f, 1.85f, new Vector3(90, 0, 0)).Prism(8, 0.55f, 0.2f, 0.06f);
        SpiritShapes.AddRing(m.At(0, -0.55f, 2.05f, new Vector3(90, 0, 0)), 0.45f, 0.12f, 0.12f, 12);
    }

    static void AddDrumhead(MeshBuilder m, int side)
    {
        m.Paint(Palette.Ink).At(-side * 1.6f, 0, 0, Sideways(side)).Prism(8, 0.3f, 1.7f);
        m.Paint(Palette.Paper).At(0, 0, 0, Sideways(side))
            .Lathe(14, new(0, -0.05f), new(1.66f, -0.05f), new(1.62f, 0.16f), new(1.2f, 0.22f), new(0, 0.22f));
        SpiritShapes.AddRing(m.Paint(Vermilion).At(side * 0.22f, 0, 0, Sideways(side)), 1.05f, 0.18f, 0.08f, 14);
    }

    static void AddNeck(MeshBuilder m, float root, float top)
    {
        m.Paint(Palette.Paper).Lathe(6, new(root * 0.7f, -0.4f), new(root, 0), new(top, 1.5f), new(0, 1.8f));
        m.Paint(Indigo).At(0, 0.1f, 0).Prism(6, root + 0.06f, 0.25f, 0.04f);
        for (var i = 0; i < 3; i++)
            foreach (var side in Sides)
                AddFlame(m.Paint(Vermilion).At(side * 0.25f, 0.45f + i * 0.45f, -0.3f, new Vector3(-72, 0, -side * 42)), 1.5f - 0.1f * i);
    }

    static void AddFlame(MeshBuilder m, float length) => m.Lathe(4, new(0.1f, 0), new(0.22f * length, 0.35f * length), new(0, length));

    static void AddHead(MeshBuilder m)
    {
        var forward = new Vector3(90, 0, 0);
        m.Paint(Palette.Paper).At(0, 0.1f, 0.1f).Box(new(1.5f, 1.25f, 1.6f), 0.32f).At(0, -0.08f, 1.35f).Box(new(1, 0.62f, 1.5f), 0.18f);
        m.Paint(Indigo).At(0, 0.28f, 1.2f, new Vector3(10, 0, 0)).Box(new(0.42f, 0.22f, 1.7f), 0.08f);
        m.Paint(Vermilion).At(0, 0.08f, 2.05f).Box(new(0.8f, 0.42f, 0.36f), 0.12f);
        foreach (var side in Sides)
        {
            m.Paint(Palette.Ink).At(side * 0.5f, 0.3f, 0.78f).Sphere(0.29f, 6);
            m.Paint(BulletModel.Hostile, glow: 0.8f).At(side * 0.54f, 0.29f, 0.93f).Sphere(0.17f, 6);
            AddFlame(m.Paint(Vermilion).At(side * 0.2f, 0.48f, 0.98f, new Vector3(-12, 0, -side * 62)), 0.95f);
            AddFlame(m.Paint(Palette.Paper).At(side * 0.6f, 0.3f, -0.3f, new Vector3(0, 0, -side * 78)), 1.3f);
            m.Paint(Palette.Paper).At(side * 0.34f, -0.35f, 1.75f, forward * 2).Cone(4, 0.1f, 0.4f);
            m.Paint(Palette.Gold).At(0, 0, 0).Tube(
                [new(side * 0.4f, 0, 1.9f), new(side * 1.2f, 0.1f, 1.9f), new(side * 1.7f, -0.5f, 1.5f), new(side * 1.6f, -1.4f, 1.3f)],
                0.05f, 4);
            AddAntler(m, side);
        }
    }

    /// <summary>One branch of a lyre, with tines on both edges.</summary>
    static void AddAntler(MeshBuilder m, int side)
    {
        Vector3[] beam = [new(0.35f, 0.6f, 0), new(1.05f, 1.3f, -0.15f), new(1.75f, 2.1f, -0.1f), new(1.9f, 3, 0.2f)];
        for (var i = 0; i < beam.Length; i++) beam[i].X *= side;
        m.Paint(Palette.Gold, glow: 0.15f).At(0, 0, 0).Tube(beam, 0.17f, 5);
        foreach (var (joint, roll, length) in (ReadOnlySpan<(int, float, float)>)
                 [(1, -12, 1.3f), (1, 88, 1.3f), (2, -35, 1.1f), (2, 68, 1.3f), (3, -14, 1)])
            m.At(beam[joint].X, beam[joint].Y, beam[joint].Z, new Vector3(12, 0, -side * roll)).Sphere(0.19f, 5).Cone(5, 0.16f, length);
    }

    static void AddJaw(MeshBuilder m)
    {
        m.Paint(Palette.Paper * 0.92f).At(0, -0.12f, 0.8f).Box(new(0.85f, 0.28f, 1.7f), 0.1f);
        AddFlame(m.Paint(Vermilion).At(0, -0.2f, 1.1f, new Vector3(195, 0, 0)), 1.2f);
    }

    static void AddTail(MeshBuilder m)
    {
        m.Paint(Palette.Ink).Tube([default, new(0, 0.2f, -1), new(0, 1, -1.7f)], 0.12f, 5);
        for (var i = -1; i <= 1; i++) AddFlame(m.Paint(Vermilion).At(0, 0.9f, -1.65f, new Vector3(-25, 0, i * 32)), i == 0 ? 2.4f : 1.7f);
    }

    void BuildLeg(Transform hips, int side, int end)
    {
        const float Half = LegLength / 2;
        var suffix = LegSuffix(side, end);
        var thigh = _builder.Bone($"Thigh{suffix}", hips, new(side * 1.05f, 0, end * 1), m =>
        {
            m.Paint(Palette.Gold).Sphere(0.42f, 6);
            m.Paint(Indigo).At(0, -Half, 0).Prism(6, 0.17f, Half, top: 2);
        });
        _builder.Bone($"Shin{suffix}", thigh, new(0, -Half, 0), m =>
        {
            m.Paint(Vermilion).Sphere(0.29f, 6).Paint(Palette.Ink).At(0, -Half + 0.4f, 0).Prism(6, 0.12f, Half - 0.4f, top: 1.3f);
            m.Paint(Palette.Gold).At(0, -Half, 0).Prism(6, 0.34f, 0.5f, 0.04f, top: 0.55f);
            AddFlame(m.Paint(Vermilion).At(0, -Half + 0.5f, 0, new Vector3(-22, 0, -side * 28)), 0.9f);
        });
    }

    void BuildWing(int side)
    {
        var wing = _builder.Bone($"Wing{Suffix(side)}", WingRoot, new(side * 0.7f, 0, 0));
        for (var i = 0; i < FeatherCount; i++)
        {
            var feather = _builder.Bone($"Feather{Suffix(side)}{i}", wing, new(0, 0, -0.08f * i));
            var length = 6.4f - 0.55f * i;
            var m = new MeshBuilder().At(0, 0, 0, Sideways(side));
            var paper = Palette.Paper * (i % 2 == 0 ? 1 : 0.9f);
            m.Paint(paper).Loft([Section(0, 0.15f), Section(0.62f, 0.62f)]);
            m.Paint(Palette.Gold).Loft([Section(0.62f, 0.62f), Section(0.67f, 0.64f)]);
            m.Paint(Indigo).Loft([Section(0.67f, 0.64f), Section(0.8f, 0.6f), Section(1, 0)]);
            Wings.Parts.Add(new ModelPart(m.Build("Feather"), feather));

            Vector3[] Section(float at, float halfWidth) =>
                [new(halfWidth, at * length, 0), new(0, at * length, 0.12f), new(-halfWidth, at * length, 0), new(0, at * length, -0.12f)];
        }
    }
}
