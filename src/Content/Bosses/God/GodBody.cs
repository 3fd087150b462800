using static Content.Kit;
using static Game.Spirit.SpiritType;

namespace Content;

/// <summary>
/// The God's bones and shapes: a white vase, 12 m tall, with five eyes, handles for arms, a hat for a lid and a ring of swords behind it.
/// </summary>
sealed class GodBody
{
    /// <summary>An eye by its direction from the front, its height and its radius.</summary>
    public readonly record struct Eye(Spirit.SpiritType Element, float Yaw, float Height, float Radius);

    /// <summary>In the order in which they open.</summary>
    public static readonly Eye[] Eyes =
        [new(Fire, 36, 3.9f, 0.78f), new(Wind, -36, 3.9f, 0.78f), new(Earth, 36, 6.9f, 0.78f), new(Fire, -36, 6.9f, 0.78f),
            new(Wind, 0, 5.4f, 0.9f)];

    public static readonly Color Porcelain = Color.Hex("#B9C3CA"), Cobalt = Color.Hex("#3B4FA8");

    const int Facets = 20;

    /// <summary>Radius and height.</summary>
    static readonly Vector2[] Outline =
    [
        new(1.5f, 1.3f), new(1.7f, 1.45f), new(1.4f, 1.9f), new(2.2f, 2.8f), new(2.9f, 3.9f), new(3.35f, 5.4f), new(3.15f, 6.9f),
        new(2.4f, 8), new(1.3f, 8.7f), new(1, 9.3f), new(1.1f, 10), new(1.7f, 10.6f),
    ];

    readonly BossBuilder _builder;

    public GodBody(BossBuilder builder)
    {
        _builder = builder;
        Vase = builder.Bone("Vase", null, default, AddVase);
        Lid = builder.Bone("Lid", Vase, new(0, 11, 0), AddLid);
        builder.Bone("Halo", Vase, new(0, 7, -3.6f), AddHalo);
        foreach (var side in Sides) builder.Bone($"Arm{BoneNames.Suffix(side)}", Vase, new(side * 2.2f, 8.1f, 0), m => AddArm(m, side));
        Sockets = [.. Eyes.Select(BuildEye)];

        builder.AddCollider(Vase, new SphereCollider { Center = new(0, 5.6f, 0), Radius = 3.1f });
        builder.AddCollider(Vase, new CapsuleCollider { Center = new(0, 6.2f, 0), Radius = 1.4f, Height = 10 });
    }

    public Transform Vase { get; }
    public Transform Lid { get; }

    /// <summary>The eyes' bones, facing out of the vase.</summary>
    public Transform[] Sockets { get; }

    public static string Eyelid(int eye) => $"Eyelid{eye}";
    public static string Cracks(int eye) => $"Cracks{eye}";

    static float RadiusAt(float height)
    {
        var above = Math.Clamp(Array.FindIndex(Outline, p => p.Y >= height), 1, Outline.Length - 1);
        var (a, b) = (Outline[above - 1], Outline[above]);
        return float.Lerp(a.X, b.X, (height - a.Y) / (b.Y - a.Y));
    }

    static Vector3 OnVase(float yaw, float height, float lift = 0) => Maths.Polar(yaw, RadiusAt(height) + lift, height);

    static void AddVase(MeshBuilder m)
    {
        m.Paint(Porcelain).Lathe(Facets, Outline);
        m.Paint(Color.Hex("#FF9A3C"), glow: 1).At(0, 10.55f, 0).Prism(Facets, 1.4f, 0.12f);
        m.At(0, 0, 0);
        Band(Cobalt, 1.95f, 2.3f);
        Band(Cobalt, 8.75f, 9.25f);
        Band(Palette.Gold, 1.3f, 1.45f);
        Band(Palette.Gold, 10.35f, 10.6f);
        for (var yaw = 0f; yaw < 360; yaw += 360f / Facets)
        {
            Petal(yaw, root: 2.3f, tip: 2.8f);
            Petal(yaw, root: 8.7f, tip: 8.05f);
        }

        void Band(Color color, float from, float to) =>
            m.Paint(color).Lathe(Facets, new(RadiusAt(from) + 0.04f, from), new(RadiusAt(to) + 0.04f, to));

        void Petal(float yaw, float root, float tip)
        {
            var half = MathF.CopySign(170f / Facets, tip - root);
            m.Paint(Cobalt).Face(OnVase(yaw - half, root, 0.05f), OnVase(yaw + half, root, 0.05f), OnVase(yaw, tip, 0.05f));
        }
    }

    /// <summary>The Rival's hat, fired along with him.</summary>
    static void AddLid(MeshBuilder m)
    {
        m.Paint(Cobalt).Lathe(Facets, new(1.2f, 0.1f), new(2.9f, -0.1f), new(2.95f, 0.05f));
        m.Paint(Porcelain).Lathe(Facets, new(2.9f, 0.05f), new(1.2f, 0.65f), new(0.2f, 1.4f));
        m.Paint(Palette.Gold).At(0, 1.5f, 0).Sphere(0.3f);
    }

    static void AddHalo(MeshBuilder m)
    {
        const int SwordCount = 14;
        SpiritShapes.AddRing(m.Paint(Palette.Gold, glow: 0.25f).At(0, 0, 0, new Vector3(90, 0, 0)), 4.3f, 0.14f, 0.14f, 42);
        for (var i = 0; i < SwordCount; i++)
        {
            var rotation = new Vector3(i * 360f / SwordCount, 90, 0);
            SwordModel.AddShape(m.From(Maths.Euler(rotation).Forward() * 4.3f, rotation with { Z = 90 }));
        }
    }

    /// <summary>A handle that has come loose at its lower end and grown fingers there.</summary>
    static void AddArm(MeshBuilder m, int side)
    {
        var hand = new Vector3(side * 2.5f, -3.6f, 0.9f);
        Vector3[] path = [.. Enumerable.Range(0, 9).Select(i =>
            CurveUtils.CubicBezierCurve(default, new(side * 2.2f, 1.8f, 0), new(side * 3.6f, -1, 0), hand, i / 8f))];
        m.Paint(Porcelain).Tube(path, 0.34f, sides: 7);
        m.At(hand.X, hand.Y - 0.3f, hand.Z).Sphere(0.58f);
        m.Paint(Cobalt).At(path[7].X, path[7].Y - 0.2f, path[7].Z).Sphere(0.48f).Paint(Palette.Gold).At(0, 0, 0).Sphere(0.55f);
        for (var finger = 0; finger < 4; finger++)
            m.Paint(Porcelain).At(hand.X, hand.Y - 0.4f, hand.Z, new Vector3(165, 0, (finger - 1.5f) * 24))
                .Lathe(5, new(0.12f, 0.2f), new(0.18f, 0.7f), new(0, 1.7f));
    }

    Transform BuildEye(Eye eye, int index)
    {
        var size = eye.Radius;
        var slope = MathF.Atan2(RadiusAt(eye.Height + 0.5f) - RadiusAt(eye.Height - 0.5f), 1) * Maths.RadToDeg;
        var socket = _builder.Bone($"Eye{index}", Vase, OnVase(eye.Yaw, eye.Height), m =>
        {
            m.Paint(Cobalt).Loft([Almond(1.12f * size, -0.6f), Almond(1.12f * size, 0.06f)]);
            m.Paint(Palette.Ink).Loft([Almond(0.98f * size, 0), Almond(0.98f * size, 0.09f)]);
        }, euler: new(slope, eye.Yaw, 0));

        // The lid hangs from the socket's top, so that scaling it rolls it up.
        _builder.Bone(Eyelid(index), socket, new(0, size, 0), m => AddEyelid(m.At(0, -size, 0, default, size)));
        _builder.Bone(Cracks(index), Vase, default, m => AddCracks(m, eye));
        return socket;
    }

    static void AddEyelid(MeshBuilder m)
    {
        m.Paint(Porcelain).Loft([Almond(1, 0), Almond(0.95f, 0.45f), Almond(0.7f, 0.8f), Almond(0.3f, 0.92f)]);
        Vector3[] line =
            [new(-1.3f, 0, 0.5f), new(-0.8f, -0.25f, 0.82f), new(0, -0.42f, 0.9f), new(0.8f, -0.25f, 0.82f), new(1.3f, 0, 0.5f)];
        m.Paint(Palette.Ink).Tube(line, 0.08f, sides: 4);
        foreach (var point in line[1..^1]) m.Tube([point, point + new Vector3(point.X * 0.25f, -0.36f, 0)], 0.05f, sides: 4);
    }

    /// <summary>Cracks that run from a broken eye over the vase.</summary>
    static void AddCracks(MeshBuilder m, Eye eye)
    {
        const int Count = 6, Joints = 7;
        const float DegreesPerMetre = 19;
        m.Paint(Color.Hex("#8A4A22"), glow: 0.3f);
        for (var i = 0; i < Count; i++)
        {
            var point = new Vector2(eye.Yaw, eye.Height);
            var path = new Vector3[Joints];
            for (var k = 0; k < Joints; k++)
            {
                path[k] = OnVase(point.X, Math.Clamp(point.Y, 2, 9));
                var (sin, cos) = MathF.SinCos(MathF.Tau * i / Count + m.RandomRange(-0.8f, 0.8f));
                point += new Vector2(cos * DegreesPerMetre, sin) * 0.45f;
            }
            m.Tube(path, 0.06f, sides: 4);
        }
    }

    /// <summary>An eye's outline in a plane of constant z.</summary>
    static Vector3[] Almond(float size, float z) => [.. Enumerable.Range(0, 12).Select(i =>
    {
        var (sin, cos) = MathF.SinCos(MathF.Tau * i / 12);
        return new Vector3(sin * (1.05f + 0.4f * sin * sin) * size, cos * size, z);
    })];
}
