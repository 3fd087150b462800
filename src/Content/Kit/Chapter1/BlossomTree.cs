namespace Content;

public static class BlossomTreePiece
{
    static readonly Color Blossom = Color.Hex("#F7C3CB");

    /// <summary>A tree with a wide, billowing crown: in blossom, unless another colour is given.</summary>
    public static SceneObject BlossomTree(this Kit kit, Vector3 at, float height, Color? crown = null) => kit.Put("BlossomTree", at, 0, o =>
    {
        o.Add(new CapsuleCollider { Radius = height * 0.055f, Height = height * 0.6f, Center = Vector3.UnitY * height * 0.25f });
        kit.AddStaticMesh(o, m => AddTree(m, height, crown ?? Blossom));
    });

    /// <summary>Low flowering bushes on level ground. They stop nothing.</summary>
    public static void Bushes(this Kit kit, float height, params ReadOnlySpan<(float X, float Z)> positions)
    {
        foreach (var (x, z) in positions) kit.AddStaticMesh(kit.Put("Bush", new(x, height, z)), m => AddBush(m, kit.Palette));
    }

    static void AddTree(MeshBuilder m, float height, Color crown)
    {
        const int Boughs = 5;
        var bark = Palette.Wood * 0.62f;
        var fork = new Vector3(0.03f, 0.34f, 0) * height;
        m.Paper(bark).Prism(7, height * 0.075f, height * 0.08f, top: 0.55f)
            .Tube([default, new Vector3(-0.015f, 0.18f, 0.01f) * height, fork], height * 0.044f, 7);
        AddClump(m, Vector3.UnitY * height * 0.85f, height * 0.2f, crown);
        var firstYaw = m.RandomRange(0, 360);
        for (var i = 0; i < Boughs; i++)
        {
            var outwards = Maths.Polar(firstYaw + i * 360 / Boughs, height);
            var tip = outwards * m.RandomRange(0.3f, 0.42f) + Vector3.UnitY * height * m.RandomRange(0.6f, 0.74f);
            var elbow = outwards * 0.16f + Vector3.UnitY * height * 0.52f;
            m.Paper(bark).At(0, 0, 0).Tube([fork - Vector3.UnitY * 0.1f, elbow, tip], height * 0.02f, 5);
            AddClump(m, tip, height * 0.15f, crown);
            AddClump(m, elbow + Vector3.UnitY * height * 0.24f, height * 0.15f, crown);
        }
    }

    /// <summary>Slightly emissive, which stands in for light shining through the leaves.</summary>
    static void AddClump(MeshBuilder m, Vector3 at, float radius, Color color)
    {
        for (var i = 0; i < 3; i++)
        {
            var p = at + Maths.Euler(m.RandomRange(-25, 25), i * 120 + m.RandomRange(0, 70), 0).Forward() * radius * 0.65f;
            m.Paper(Color.Lerp(color, Palette.Paper, m.RandomRange(0, 0.3f)), glow: 0.14f)
                .At(p, new Vector3(0, m.RandomRange(0, 90), 0), size: radius * m.RandomRange(0.7f, 1))
                .Lathe(7, new(0.45f, -0.5f), new(1, -0.15f), new(0.85f, 0.3f), new(0.35f, 0.6f));
        }
    }

    static void AddBush(MeshBuilder m, Palette palette)
    {
        for (var i = 0; i < 3; i++)
        {
            var center = new Vector3(m.RandomRange(-0.6f, 0.6f), 0.1f, m.RandomRange(-0.6f, 0.6f));
            var radius = m.RandomRange(0.4f, 0.7f);
            m.Paper(palette.Leaf * m.RandomRange(0.9f, 1.2f)).At(center).Sphere(radius, 7, 0.1f);
            m.Paper(i == 0 ? Palette.Paper : Blossom, glow: 0.15f);
            for (var flower = 0; flower < 6; flower++)
            {
                var tilt = new Vector3(m.RandomRange(10, 75), m.RandomRange(0, 360), 0);
                var p = center + Maths.Euler(tilt).Rotate(Vector3.UnitY * radius * 0.95f);
                m.At(p, tilt).Cone(5, 0.09f, 0.05f);
            }
        }
    }
}
