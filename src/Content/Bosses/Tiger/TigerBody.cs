using static Content.Kit;

namespace Content;

/// <summary>
/// The Tiger's bones and shapes: a striped chest on four telescoping pillars, with a mask, a forked tail and a fan of swords.
/// </summary>
sealed class TigerBody
{
    public const int BladeCount = 7, TailCount = 4;
    public const float ChestHeight = 4.7f, ThighLength = 2.5f, ShinLength = 2.6f, PawHeight = 0.5f;

    /// <summary>
    /// The hips relative to the chest, in the order of the cores. The hind ones stand out, so their cores show from the front.
    /// </summary>
    public static readonly Vector3[] Hips =
        [new(3.05f, -0.2f, 2.2f), new(-3.05f, -0.2f, 2.2f), new(-3.6f, 0.5f, -2.4f), new(3.6f, 0.5f, -2.4f)];

    const float ShoulderRadius = 1.2f;

    static readonly Vector3 ChestSize = new(4.2f, 3.1f, 7), Forwards = new(90, 0, 0);
    static readonly Color Fur = Color.Hex("#CFC8C8"), Stripe = Palette.Ink, Lacquer = Color.Hex("#4B3F9A");

    readonly BossBuilder _builder;

    public TigerBody(BossBuilder builder)
    {
        _builder = builder;
        Chest = builder.Bone("Chest", null, new(0, ChestHeight, 0), AddChest);
        Head = builder.Bone("Head", Chest, new(0, 0.9f, 4.1f), AddHead);
        builder.Bone("Jaw", Head, new(0, -0.85f, 0.3f), AddJaw);
        BuildFan();
        TailTip = BuildTail();
        Shoulders = [.. Hips.Select((_, i) => BuildShoulder(i))];
        Paws = [.. Hips.Select((_, i) => BuildLeg(i))];
        Torso = builder.AddCollider(Chest, new BoxCollider { Size = ChestSize }, "Torso");
        builder.AddCollider(Head, new SphereCollider { Center = new(0, 0, 0.4f), Radius = 1.4f });
    }

    public Transform Chest { get; }
    public Transform Head { get; }
    public Transform TailTip { get; }
    public Collider Torso { get; }

    /// <summary>In the order of <see cref="Hips"/>. Each shoulder's origin is the socket of its core.</summary>
    public Transform[] Shoulders { get; }
    public Transform[] Paws { get; }

    static void AddChest(MeshBuilder m)
    {
        var half = ChestSize / 2;
        m.Paint(Fur).Box(ChestSize, 0.25f);
        m.Paint(Fur).At(0, half.Y, -half.Z + 0.1f, Forwards).Prism(8, 1.5f, ChestSize.Z - 0.2f, 0.1f);
        m.Paint(Lacquer).At(0, -half.Y, 0).Box(new(ChestSize.X + 0.2f, 0.5f, ChestSize.Z + 0.2f), 0.1f);
        // The belly shows when it rears.
        for (var i = -2; i <= 2; i++)
        {
            m.Paint(Lacquer * 1.3f).At(0, -half.Y + 0.55f, i * 1.25f - 0.55f, Forwards).Prism(8, 1.6f - 0.08f * i * i, 1.1f, 0.18f);
            m.Paint(Palette.Gold).At(0, -half.Y + 0.55f, i * 1.25f - 0.09f, Forwards).Prism(8, 1.64f - 0.08f * i * i, 0.18f);
        }
        foreach (var z in new[] { -half.Z + 0.3f, half.Z - 0.3f })
            m.Paint(Palette.Gold).At(0, 0, z).Box(new(ChestSize.X + 0.14f, ChestSize.Y + 0.14f, 0.34f), 0.06f);
        for (var i = -2; i <= 2; i++)
        {
            m.Paint(Stripe).At(0, half.Y, i * 1.15f - 0.22f, Forwards).Prism(8, 1.55f, 0.44f);
            foreach (var side in Sides)
                AddStripe(m, new(side * half.X, half.Y, i * 1.15f), new(0, 90, 180), width: 0.36f, length: i % 2 == 0 ? 2.6f : 1.8f);
        }
        m.Paint(Palette.Gold).At(0, -0.9f, half.Z, Forwards).Prism(6, 0.6f, 0.16f, 0.04f);
    }

    /// <summary>A flat spike that lies on a surface, pointing along its local y axis.</summary>
    static void AddStripe(MeshBuilder m, Vector3 at, Vector3 euler, float width, float length) =>
        m.Paint(Stripe).At(at, euler).Loft([Ring(0, width), Ring(length * 0.35f, width * 0.9f), Ring(length, 0)]);

    static Vector3[] Ring(float y, float halfWidth) => [new(0, y, 0.09f), new(halfWidth, y, 0), new(0, y, -0.09f), new(-halfWidth, y, 0)];

    static void AddHead(MeshBuilder m)
    {
        const float Front = 1.3f;
        m.Paint(Lacquer).At(0, 0, -0.9f, Forwards).Prism(10, 1.75f, 0.5f, 0.1f);
        m.Paint(Fur).At(0, 0.25f, 0.3f).Box(new(2.9f, 2.1f, 2), 0.35f).At(0, -0.4f, 1.55f).Box(new(1.6f, 0.85f, 1.1f), 0.22f);
        m.Paint(Palette.Red).At(0, -0.05f, 2.02f, new Vector3(0, 0, 180)).Prism(3, 0.4f, 0.34f, top: 0.2f);
        m.Paint(Stripe).At(0, 0.85f, Front).Box(new(0.14f, 0.7f, 0.12f));
        foreach (var y in new[] { 0.62f, 0.86f, 1.1f }) m.At(0, y, Front).Box(new(0.4f + 0.4f * y, 0.11f, 0.12f));
        foreach (var side in Sides)
        {
            m.Paint(Stripe).At(side * 0.8f, 0.4f, Front, new Vector3(0, 0, side * 20)).Box(new(0.95f, 0.5f, 0.1f), 0.04f);
            m.Paint(BulletModel.Hostile, glow: 0.9f).At(side * 0.78f, 0.38f, Front + 0.05f, new Vector3(0, 0, side * 20))
                .Box(new(0.62f, 0.25f, 0.12f), 0.04f);
            m.Paint(Stripe).At(side * 1.05f, 1.15f, 0.1f, new Vector3(0, 0, side * -18)).Prism(5, 0.6f, 0.85f, top: 0.3f);
            m.Paint(Palette.Red).At(side * 1.05f, 1.25f, 0.42f, new Vector3(-8, 0, side * -18)).Cone(4, 0.32f, 0.62f);
            m.Paint(Palette.Gold).At(side * 0.55f, -0.75f, 1.85f, new Vector3(180, 0, 0)).Cone(4, 0.17f, 0.8f);
            for (var i = 0; i < 3; i++)
                m.Paint(i == 1 ? Stripe : Fur).At(side * 1.2f, 0.15f - 0.4f * i, 0.7f, new Vector3(0, 0, side * (-78 - 22 * i)))
                    .Cone(4, 0.42f, 1.15f);
        }
    }

    static void AddJaw(MeshBuilder m)
    {
        m.Paint(Fur).At(0, -0.2f, 0.8f).Box(new(1.4f, 0.42f, 1.9f), 0.14f);
        m.Paint(Palette.Red).At(0, 0, 0.8f).Box(new(1, 0.12f, 1.5f), 0.04f);
        foreach (var side in Sides) m.Paint(Palette.Gold).At(side * 0.3f, 0, 1.55f).Cone(4, 0.11f, 0.35f);
    }

    void BuildFan()
    {
        var fan = _builder.Bone("Fan", Chest, new(0, 2.6f, 1.4f),
            m => m.Paint(Palette.Gold).At(0, 0, -0.3f, Forwards).Prism(8, 0.9f, 0.6f, 0.1f));
        for (var i = 0; i < BladeCount; i++)
        {
            var blade = _builder.Bone($"Blade{i}", fan, new(0, 0, 0.06f * (i % 2)));
            var sword = blade.Object.Child("Sword").Transform;
            sword.LocalPosition = Vector3.UnitY * 1.8f;
            sword.LocalEuler = FaceFront;
            sword.LocalScale = new Vector3(1.5f, 1.2f, 1.1f);
            _builder.AddShape(sword, m => SwordModel.AddShape(m));
        }
    }

    /// <summary>A zigzag like a bolt, which ends in a fork.</summary>
    Transform BuildTail()
    {
        const float SegmentLength = 1.5f;
        var bone = Chest;
        for (var i = 0; i < TailCount; i++)
        {
            var radius = 0.42f - 0.05f * i;
            bone = _builder.Bone($"Tail{i}", bone, i == 0 ? new(0, 1, -3.4f) : new(0, SegmentLength, 0),
                m => m.Paint(Stripe).Sphere(radius * 1.25f, 6).Paint(Fur).Prism(6, radius, SegmentLength, top: 0.85f),
                euler: new(i == 0 ? -55 : i % 2 == 1 ? 70 : -55, 0, 0));
        }
        return _builder.Bone("TailTip", bone, new(0, SegmentLength, 0), m =>
        {
            m.Paint(Lightning.Violet, glow: 0.7f).Sphere(0.45f, 6);
            foreach (var roll in new[] { -35, 0, 35 }) m.Paint(Palette.Gold).At(0, 0, 0, new Vector3(0, 0, roll)).Cone(4, 0.2f, 1.5f);
        });
    }

    Transform BuildShoulder(int index)
    {
        const float Depth = 1.9f;
        var side = MathF.Sign(Hips[index].X);
        var shoulder = _builder.Bone($"Shoulder{index}", Chest, Hips[index] + Vector3.UnitZ * (Depth / 2), m =>
        {
            m.Paint(Fur).At(0, 0, -Depth, Forwards).Prism(10, ShoulderRadius, Depth - 0.1f, 0.2f);
            m.Paint(Stripe).At(0, 0, -1.2f, Forwards).Prism(10, ShoulderRadius + 0.04f, 0.36f);
            m.At(0, 0, -0.2f, Forwards).Prism(10, ShoulderRadius - 0.15f, 0.14f);
            SpiritShapes.AddRing(m.Paint(Palette.Gold).At(0, 0, -0.12f, Forwards), ShoulderRadius - 0.05f, 0.3f, 0.2f, 10);
            m.Paint(Lacquer).At(0, 0, -Depth / 2, new Vector3(0, 0, side * 90)).Prism(6, 0.6f, 1.8f);
        });
        _builder.Bone($"Lid{index}", shoulder, new(0, ShoulderRadius, 0), m =>
        {
            m.Paint(Lacquer).At(0, -ShoulderRadius, 0, Forwards).Dome(ShoulderRadius - 0.1f, 10);
            m.Paint(Palette.Gold).At(0, -ShoulderRadius, ShoulderRadius - 0.2f, Forwards).Prism(6, 0.34f, 0.26f, 0.05f);
        });
        return shoulder;
    }

    /// <summary>The rig poses all three parts in the model's space.</summary>
    Transform BuildLeg(int index)
    {
        _builder.Bone($"Thigh{index}", null, default, m =>
        {
            m.Paint(Fur).At(0, -ThighLength, 0).Prism(8, 0.78f, ThighLength, 0.08f, top: 1.15f);
            m.Paint(Stripe).At(0, -1.75f, 0).Prism(8, 0.87f, 0.3f);
            m.Paint(Palette.Gold).At(0, -ThighLength - 0.1f, 0).Prism(8, 0.88f, 0.26f, 0.05f);
        });
        _builder.Bone($"Shin{index}", null, default, m =>
        {
            m.Paint(Fur).Prism(8, 0.6f, ShinLength);
            for (var i = 0; i < 3; i++) m.Paint(Stripe).At(0, 0.55f + i * 0.65f, 0).Prism(8, 0.63f, 0.26f);
        });
        return _builder.Bone($"Paw{index}", null, default, m =>
        {
            m.Paint(Fur).At(0, -0.1f, 0.25f).Box(new(1.7f, 0.8f, 2), 0.25f);
            for (var i = -1; i <= 1; i++) m.Paint(Palette.Gold).At(i * 0.52f, -0.15f, 1.15f, new Vector3(108, 0, 0)).Cone(4, 0.24f, 0.75f);
        });
    }
}
