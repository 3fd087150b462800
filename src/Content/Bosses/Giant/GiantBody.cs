using static Content.Kit;

namespace Content;

/// <summary>
/// The Giant's bones and shapes: a glazed jar, 12 m tall, with a lid for a head, a yoke on its shoulders, a spout on the right and its
/// only arm on the left. The origin is at the waterline.
/// </summary>
sealed class GiantBody
{
    public static readonly Color Glaze = Color.Hex("#C9764A"), Slip = Color.Hex("#F0DFC0"), Stone = Color.Hex("#8F9AAC");
    public static readonly FistLook Fist = new(Slip, Palette.Red, Palette.Gold, Scale: 1.25f);

    /// <summary>The middle of the hatch in its belly.</summary>
    public static readonly Vector3 Hatch = new(0, 4.6f, 4.25f);

    public const float YokeHalfWidth = 7.6f;

    const int Facets = 14;
    const float UpperArmLength = 2.5f, ForearmLength = 2.2f;

    /// <summary>The jar's outline as (radius, height).</summary>
    static readonly Vector2[] Foot = [new(2.2f, -3), new(2.7f, 0), new(3.3f, 1.5f)];
    static readonly Vector2[] Belly = [new(3.3f, 1.5f), new(3.9f, 3), new(4.2f, 4.8f), new(3.95f, 6.3f)];
    static readonly Vector2[] Shoulders = [new(4.02f, 6.3f), new(3.3f, 7.4f), new(2.1f, 8), new(2, 8.5f)];

    public GiantBody(BossBuilder builder)
    {
        Trunk = builder.Bone("Trunk", null, default, AddJar);
        Yoke = builder.Bone("Yoke", Trunk, new(0, 8.1f, -2.3f), AddYoke);
        builder.Bone("Spout", Trunk, new(3.6f, 4.2f, 0.4f), AddSpout);
        Neck = builder.Bone("Neck", Trunk, new(0, 8.6f, 0));
        Head = builder.Bone("Head", Neck, new(0, 0.4f, 0), AddFace);
        builder.Bone("Lid", Head, new(0, 0.85f, 0), AddLid);
        var shoulder = builder.Bone("Shoulder", Trunk, new(-4.7f, 6.1f, 0.6f), m => AddLimb(m, UpperArmLength, 1.15f, 0.8f));
        var elbow = builder.Bone("Elbow", shoulder, new(0, -UpperArmLength, 0), AddForearm);
        Wrist = builder.Bone("Wrist", elbow, new(0, -ForearmLength - 1.05f, 0), euler: new(0, 90, 90));

        Chest = builder.AddCollider(Trunk, new SphereCollider { Center = new(0, 4.6f, 0), Radius = 3.9f }, "Chest");
        builder.AddCollider(Head, new SphereCollider { Center = new(0, 0.3f, 0), Radius = 2.3f });
    }

    public Transform Trunk { get; }
    public Transform Yoke { get; }
    public Transform Neck { get; }
    public Transform Head { get; }

    /// <summary>The joint of the rocket punch.</summary>
    public Transform Wrist { get; }
    public Collider Chest { get; }

    /// <summary>One sixth of a boss of stone, pointing down to the core's centre.</summary>
    public static void AddBlocker(MeshBuilder m)
    {
        m.Paint(Stone * m.RandomRange(0.85f, 1.1f)).Loft([Wedge(1, -0.7f), Wedge(1, 0.1f), Wedge(0.68f, 0.5f)]);
        m.Paint(SpiritElement.Of(Spirit.SpiritType.Earth).Color, glow: 0.35f).At(0, 0.1f, 0.5f, new Vector3(0, 0, 45))
            .Box(new Vector3(0.36f, 0.36f, 0.14f), 0.04f);

        static Vector3[] Wedge(float size, float z) =>
            [new(0, 0.95f * size, z), new(0.92f * size, 0.6f * size, z), new(0, -1.05f * size, z + 0.15f),
                new(-0.92f * size, 0.6f * size, z)];
    }

    static void AddJar(MeshBuilder m)
    {
        m.Paint(Glaze * 0.55f).Lathe(Facets, Foot).Paint(Glaze).Lathe(Facets, Belly).Paint(Slip).Lathe(Facets, Shoulders);
        m.Paint(Palette.Red).Lathe(Facets, new(2, 8.4f), new(2.6f, 8.7f), new(2.6f, 8.95f), new(2.1f, 8.95f));
        SpiritShapes.AddRing(m.Paint(Palette.Gold).At(0, 1.4f, 0), 3.3f, 0.2f, 0.22f, Facets);

        // Slip that has run down from the shoulders.
        for (var i = 1; i < Facets; i++)
        {
            var yaw = Maths.Euler(0, i * 360f / Facets, 0);
            var end = m.RandomRange(4.6f, 5.7f);
            m.Paint(Slip).At(0, 0, 0).Tube([yaw.Rotate(new(0, 6.45f, 3.8f)), yaw.Rotate(new(0, end, 4.82f - 0.16f * end))], 0.26f);
        }

        m.Paint(Palette.Ink).At(Hatch.X, Hatch.Y, Hatch.Z - 1, -FaceFront).Prism(12, 2.1f, 1);
        SpiritShapes.AddRing(m.Paint(Palette.Gold).At(Hatch.X, Hatch.Y, Hatch.Z - 0.8f, -FaceFront), 2.1f, 0.3f, 1, 12);
        AddGirdle(m);
    }

    /// <summary>A chain that is slung around the belly, below the hatch.</summary>
    static void AddGirdle(MeshBuilder m)
    {
        const int Links = 26;
        m.Paint(Palette.Ink * 1.5f);
        for (var i = 0; i < Links; i++)
        {
            var yaw = i * 360f / Links;
            var at = Maths.Euler(0, yaw, 0).Forward();
            var height = 2.7f - 0.6f * at.Z;
            at *= 2.9f + 0.38f * height;
            m.At(at.X, height, at.Z, new Vector3(0, yaw + 90, i % 2 * 90)).Link(1.25f, 0.7f, 0.2f);
        }
    }

    static void AddYoke(MeshBuilder m)
    {
        m.Paint(Palette.Red).Beam(new(-YokeHalfWidth - 0.6f, 0, 0), new(YokeHalfWidth + 0.6f, 0, 0), new(0.9f, 0.75f), rise: 0.9f);
        foreach (var side in Sides)
            foreach (var (x, y) in new[] { (3.2f, 0.14f), (YokeHalfWidth, 0.75f) })
                m.Paint(Palette.Gold).At(side * x, y, 0).Box(new Vector3(0.5f, 1, 1.1f), 0.1f);
    }

    static void AddSpout(MeshBuilder m)
    {
        m.Paint(Glaze).Sphere(1.1f, 8).Tube([new(0, 0, 0), new(1.4f, 0.2f, 0), new(2, 1.1f, 0), new(2.3f, 2.1f, 0)], 0.6f, 8);
        m.Paint(Slip).At(2.28f, 2, 0, new Vector3(0, 0, -24)).Lathe(8, new(0.6f, 0), new(0.85f, 0.6f), new(0.5f, 0.6f));
    }

    /// <summary>The dark inside of the jar, from which two eyes look out under the lid.</summary>
    static void AddFace(MeshBuilder m)
    {
        m.Paint(Palette.Ink * 0.5f).At(0, -1, 0).Prism(10, 1.85f, 1.9f);
        foreach (var side in Sides)
            m.Paint(BulletModel.Hostile, glow: 1).At(side * 0.8f, 0.5f, 1.7f, new Vector3(0, side * 24, side * 16))
                .Box(new Vector3(0.95f, 0.36f, 0.3f), 0.1f);
    }

    static void AddLid(MeshBuilder m)
    {
        m.Paint(Palette.Red).Lathe(Facets, new(2.2f, 0), new(3.1f, 0.05f), new(3.1f, 0.28f));
        m.Paint(Slip).Lathe(Facets, new(3.05f, 0.28f), new(2.2f, 0.7f), new(1.5f, 1.35f), new(0.45f, 1.7f));
        m.Paint(Palette.Gold).Lathe(8, new(0.4f, 1.65f), new(0.28f, 2), new(0.62f, 2.35f), new(0, 2.95f));
    }

    /// <summary>A ball joint, and a slim vase that hangs from it.</summary>
    static void AddLimb(MeshBuilder m, float length, float jointRadius, float radius)
    {
        m.Paint(Slip).Sphere(jointRadius, 10);
        m.Paint(Glaze).Lathe(10, new(radius * 0.6f, -length), new(radius, -length * 0.55f), new(radius * 0.75f, -0.4f));
    }

    static void AddForearm(MeshBuilder m)
    {
        AddLimb(m, ForearmLength, 0.75f, 0.9f);
        m.Paint(Palette.Gold).Lathe(10, new(0.78f, -ForearmLength), new(0.82f, -ForearmLength + 0.35f));
        m.Paint(Palette.Ink).At(0, -ForearmLength - 0.05f, 0).Prism(10, 0.55f, 0.05f);
    }
}
