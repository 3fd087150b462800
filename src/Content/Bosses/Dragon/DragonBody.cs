using static Content.BoneNames;
using static Content.Kit;

namespace Content;

/// <summary>The Dragon's bones and shapes: a coil of glazed roof tiles, 15 m tall, with two sword arms and a crown for its cores.</summary>
sealed class DragonBody
{
    public const int SpineSegments = 3, NeckSegments = 5, ArmSegments = 7;
    public const float WaistHeight = 5, BladeLength = 7.5f, CrownRadius = 1.45f;

    /// <summary>The top of the lily pads, relative to the waist.</summary>
    public const float FloorBelowWaist = -DragonStage.DragonHeight - WaistHeight;

    public static readonly Vector3 RockInHand = new(0, -1.15f, 1);
    public static readonly Color Tile = Color.Hex("#2F6FB5");

    static readonly Color Belly = Color.Hex("#F1EAD8");

    readonly BossBuilder _builder;

    public DragonBody(BossBuilder builder)
    {
        _builder = builder;
        var root = builder.Bone("Base", null, default);
        var coil = builder.Bone("Coil", root, default, AddCoil);
        builder.Bone("Tail", coil, CoilAt(0), AddTail);
        Hips = builder.Bone("Hips", root, new(0, WaistHeight, 0));
        Waist = builder.Bone("Waist", Hips, default);

        // The poses place these bones, so they all rest at the waist.
        AddSegments("Spine", SpineSegments, from: 1.25f, to: 1.4f, hasFin: true);
        AddSegments("Neck", NeckSegments, from: 1.2f, to: 0.85f, hasFin: true);
        Chest = builder.Bone("Chest", Waist, default, AddChest);
        Head = builder.Bone("Head", Waist, default, AddHead);
        builder.Bone("Jaw", Head, new(0, -0.45f, 0.2f), AddJaw);
        Crown = builder.Bone("Crown", Head, new(0, 2.15f, -0.1f), AddCrown);
        Hands = Array.ConvertAll(Sides, BuildSide);

        builder.AddCollider(Chest, new SphereCollider { Radius = 2.3f });
        builder.AddCollider(Head, new SphereCollider { Radius = 1.1f });
        builder.AddCollider(root, new SphereCollider { Center = new(0, 2.5f, 0), Radius = 3.4f });
    }

    /// <summary>Both stay upright on the Dragon's axis, so that twisting them aims the downward cut exactly.</summary>
    public Transform Hips { get; }
    public Transform Waist { get; }
    public Transform Chest { get; }
    public Transform Head { get; }
    public Transform Crown { get; }

    /// <summary>Left, then right. Each blade runs along its hand's forward axis.</summary>
    public Transform[] Hands { get; }

    public static float CoreYaw(BossDragon.CoreType core) => (int)core * 120;

    /// <summary>An upright segment: a barrel tile with a golden lip, a belly plate in front and perhaps a fin behind.</summary>
    public static void AddSegment(MeshBuilder m, float radius, bool hasFin)
    {
        var half = 0.35f + 0.32f * radius;
        m.Paint(Tile).At(0, 0, 0).Lathe(8, new(radius, -half), new(radius * 0.78f, half));
        m.Paint(Palette.Gold).Lathe(8, new(radius * 0.98f, -half - 0.1f), new(radius * 1.04f, -half), new(radius * 0.98f, -half + 0.1f));
        if (!hasFin) return;
        m.Paint(Belly).At(0, 0, radius * 0.68f, new Vector3(-10, 0, 0)).Box(new Vector3(radius * 1.05f, half * 1.6f, radius * 0.5f), 0.12f);
        m.Paint(Palette.Red).At(0, 0, -radius * 0.7f, new Vector3(-115, 0, 0)).Cone(4, radius * 0.36f, radius * 1.1f);
    }

    /// <summary>A hooked talon along z that curls downwards.</summary>
    public static void AddTalon(MeshBuilder m, float length) =>
        Horn(m.Paint(Belly), 0.16f * length, default, new Vector3(0, 0, 0.55f) * length, new Vector3(0, -0.4f, 1) * length);

    /// <summary>A tube with one bend that tapers to a point.</summary>
    static void Horn(MeshBuilder m, float radius, Vector3 root, Vector3 bend, Vector3 tip)
    {
        var along = Maths.LookRotation(tip - root);
        Vector3[] Ring(Vector3 at, float r) =>
            [.. Enumerable.Range(0, 4).Select(k => at + (along * Maths.Euler(0, 0, -90 * k)).Rotate(new(0, r, 0)))];
        m.Loft([Ring(root, radius), Ring(bend, radius * 0.75f), Ring(tip, 0)]);
    }

    /// <summary>A spiral that narrows upwards and ends below the waist.</summary>
    static Vector3 CoilAt(float t)
    {
        const float Turns = 2.4f;
        var radius = 4.4f * (1 - 0.45f * t) * (1 - MathF.Pow(t, 12));
        return Maths.Polar(100 + 360 * Turns * t, radius, 0.6f + (WaistHeight - 1.1f) * t);
    }

    void AddSegments(string stem, int count, float from, float to, bool hasFin)
    {
        for (var i = 0; i < count; i++)
        {
            var radius = Maths.Lerp(from, to, i / (count - 1f));
            _builder.Bone($"{stem}{i}", Waist, default, m => AddSegment(m, radius, hasFin));
        }
    }

    Transform BuildSide(int side)
    {
        AddSegments($"Arm{Suffix(side)}", ArmSegments, from: 0.72f, to: 0.5f, hasFin: false);
        var hand = _builder.Bone($"Hand{Suffix(side)}", Waist, default, AddSword);
        _builder.Bone($"Claw{Suffix(side)}", hand, new(0, -0.5f, 0.3f), m =>
        {
            for (var i = -1; i <= 1; i++) AddTalon(m.At(i * 0.25f, 0, 0, new Vector3(0, i * 24, 0)), 1.7f);
        });
        Vector3[] whisker =
        [
            default, new(side, 0.25f, 0.1f), new(side * 1.9f, -0.2f, -0.3f), new(side * 2.5f, -1.1f, -0.4f), new(side * 3.3f, -1.4f, -0.9f),
        ];
        _builder.Bone($"Whisker{Suffix(side)}", Head, new(side * 0.55f, 0, 2.5f),
            m => m.Paint(Palette.PaleGold).Tube(whisker, 0.07f, sides: 4));
        return hand;
    }

    static void AddCoil(MeshBuilder m)
    {
        const float SpacingMetres = 1.05f, Step = 0.002f;
        var last = CoilAt(0);
        for (var t = Step; t < 1; t += Step)
        {
            var at = CoilAt(t);
            if (Vector3.Distance(at, last) < SpacingMetres) continue;
            // The fins point outwards and up.
            var back = at.Flat().Normalized() + Vector3.UnitY * 0.8f;
            var rotation = Maths.LookRotation(at - last, up: back) * Maths.Euler(90, 0, 0);
            AddSegment(m.From(at, rotation.ToEuler()), Maths.Lerp(0.85f, 1.25f, t), hasFin: true);
            last = at;
        }
    }

    static void AddTail(MeshBuilder m)
    {
        var at = Vector3.Zero;
        for (var i = 0; i < 7; i++)
        {
            var rotation = Maths.Euler(85 - 13 * i, 25 + 8 * i, 0);
            AddSegment(m.From(at, rotation.ToEuler()), 0.85f - 0.07f * i, hasFin: false);
            at += rotation.Rotate(Vector3.UnitY * 0.85f);
        }
        m.From(at);
        for (var i = -2; i <= 2; i++)
            m.Paint(i % 2 == 0 ? Palette.Red : Palette.Gold).At(0, -0.3f, 0, new Vector3(0, 0, i * 24))
                .Lathe(4, new(0.1f, 0), new(0.36f, 1), new(0, 2.6f - 0.3f * Math.Abs(i)));
    }

    /// <summary>The shoulders are two little temple roofs.</summary>
    static void AddChest(MeshBuilder m)
    {
        AddSegment(m, 1.65f, hasFin: true);
        m.Paint(Palette.Gold).At(0, 0.1f, 1.45f, -FaceFront).Prism(10, 0.72f, 0.25f, 0.06f)
            .Paint(Palette.Red).At(0, 0.1f, 1.68f, -FaceFront).Prism(10, 0.48f, 0.08f);
        foreach (var side in Sides)
        {
            m.Paint(Palette.Red).At(side * 1.7f, 0.2f, 0).Sphere(0.85f);
            m.Paint(Tile * 0.8f).At(side * 2, 0.65f, 0, new Vector3(0, 0, side * -20)).Roof(2.9f, 2.5f, 1, lift: 0.45f, thickness: 0.2f);
            m.Paint(Palette.Gold).At(side * 2.35f, 1.6f, 0, new Vector3(0, 0, side * -20)).Cone(4, 0.22f, 0.9f);
        }
    }

    /// <summary>A solid along z through six-sided sections, flat underneath.</summary>
    static void Muzzle(MeshBuilder m, params (float Z, float HalfWidth, float Top, float Bottom)[] sections) =>
        m.Loft(Array.ConvertAll(sections, s => new Vector3[]
        {
            new(s.HalfWidth * 0.55f, s.Top, s.Z), new(s.HalfWidth, (s.Top + s.Bottom) / 2, s.Z), new(s.HalfWidth * 0.8f, s.Bottom, s.Z),
            new(-s.HalfWidth * 0.8f, s.Bottom, s.Z), new(-s.HalfWidth, (s.Top + s.Bottom) / 2, s.Z), new(-s.HalfWidth * 0.55f, s.Top, s.Z),
        }));

    static void AddHead(MeshBuilder m)
    {
        Muzzle(m.Paint(Tile * 1.15f), (-1.1f, 0.8f, 0.6f, -0.6f), (0.2f, 1.25f, 1, -0.5f), (1.3f, 0.8f, 0.35f, -0.45f),
            (2.3f, 0.7f, 0.2f, -0.45f));
        Muzzle(m.Paint(Palette.Gold), (2.3f, 0.78f, 0.42f, -0.48f), (2.9f, 0.62f, 0.36f, -0.35f));
        m.Paint(Palette.Gold).At(0, 0.8f, -0.1f).Prism(6, 0.4f, 0.7f, top: 0.6f);
        for (var i = 0; i < 9; i++)
            m.Paint(i % 2 == 0 ? Palette.Red : Belly).From(new(0, 0, -0.4f), new(0, 0, 52 + 32 * i))
                .At(0, 0.7f, 0, new Vector3(-30, 0, 0)).Cone(4, 0.45f, i % 2 == 0 ? 1.7f : 1.3f);
        m.From(default);
        foreach (var side in Sides)
        {
            m.Paint(Palette.Ink).At(side * 0.68f, 0.42f, 0.82f).Sphere(0.36f, 6).At(side * 0.3f, 0.12f, 2.85f).Sphere(0.13f, 5);
            m.Paint(BulletModel.Hostile, glow: 0.8f).At(side * 0.74f, 0.42f, 1).Sphere(0.22f, 6);
            Horn(m.Paint(Belly).At(0, 0, 0), 0.2f, new(side * 0.25f, 0.58f, 1.25f), new(side * 0.9f, 0.92f, 0.9f),
                new(side * 1.7f, 1.3f, 0.3f));
            Horn(m.Paint(Palette.Gold), 0.26f, new(side * 0.9f, 0.5f, -0.4f), new(side * 2.5f, 1, -1.2f), new(side * 3.2f, 3, -1.5f));
            Horn(m, 0.16f, new(side * 2.3f, 0.95f, -1.1f), new(side * 3.2f, 1, -1), new(side * 3.9f, 1.6f, -0.9f));
            for (var i = 0; i < 4; i++)
                m.Paint(Palette.Paper).At(side * 0.5f, -0.42f, 2.55f - 0.45f * i, new Vector3(180, 0, 0))
                    .Cone(4, 0.13f, i == 0 ? 0.65f : 0.3f);
        }
    }

    static void AddJaw(MeshBuilder m)
    {
        Muzzle(m.Paint(Belly), (-0.5f, 0.95f, 0, -0.5f), (2.3f, 0.52f, -0.1f, -0.38f));
        Muzzle(m.Paint(Palette.Red), (0, 0.6f, 0.05f, -0.1f), (2, 0.3f, -0.03f, -0.15f));
        m.At(0, -0.3f, 1.8f, new Vector3(200, 0, 0)).Cone(4, 0.3f, 1.1f);
    }

    static void AddCrown(MeshBuilder m)
    {
        SpiritShapes.AddRing(m.Paint(Palette.Gold).At(0, -0.8f, 0), CrownRadius * 0.8f, 0.25f, 0.2f, 12);
        m.Paint(Palette.Ink).At(0, -0.8f, 0).Lathe(6, new(CrownRadius * 0.8f, 0), new(0.55f, 0.4f), new(0.4f, 1.4f));
        m.Paint(Palette.Gold).At(0, 0.6f, 0).Lathe(6, new(0.7f, 0), new(0.2f, 0.4f), new(0, 1.3f));
        foreach (var core in Enum.GetValues<BossDragon.CoreType>())
            m.From(default, new(0, CoreYaw(core), 0)).At(0, -0.95f, CrownRadius).Lathe(6, new(0.1f, 0), new(0.55f, 0.3f));
    }

    /// <summary>A curved blade whose glowing edge is on the underside.</summary>
    static void AddSword(MeshBuilder m)
    {
        (float At, float Lift, float Width)[] outline = [(0.1f, 0, 0.8f), (0.5f, 0, 1), (0.82f, 0.2f, 1.1f), (1, 0.95f, 0)];
        m.Paint(Palette.Red).Sphere(0.72f).Paint(Palette.Gold).At(0, 0, 0.6f, -FaceFront).Prism(8, 0.9f, 0.2f, 0.05f);
        m.Paint(Color.Hex("#DDE6EA")).At(0, 0, 0);
        Strip(top: 0.5f, bottom: -0.3f, thickness: 0.16f);
        m.Paint(BulletModel.Hostile, glow: 0.5f);
        Strip(top: -0.1f, bottom: -0.5f, thickness: 0.09f);

        void Strip(float top, float bottom, float thickness) => m.Loft(Array.ConvertAll(outline, s => new Vector3[]
        {
            new(-thickness * s.Width, s.Lift + top * s.Width, s.At * BladeLength),
            new(thickness * s.Width, s.Lift + top * s.Width, s.At * BladeLength),
            new(0, s.Lift + bottom * s.Width, s.At * BladeLength),
        }));
    }
}
