using static Content.Kit;

namespace Content;

public static class WharfPiece
{
    const float PlankMetres = 0.5f, BayMetres = 4, PileMetres = 22;

    /// <summary>A deck of planks on braced piles that go down into the mist. The position is the centre of its top.</summary>
    public static SceneObject Wharf(this Kit kit, Vector3 at, float width, float depth, float yaw = 0) =>
        kit.PutGround("Wharf", at, yaw, o =>
    {
        AddSolidBox(o, new Vector3(0, -0.2f, 0), new Vector3(width, 0.4f, depth));
        kit.AddStaticMesh(o, m =>
        {
            AddDeck(m, kit.Palette, width, depth);
            foreach (var side in Sides) AddPiles(m, kit.Palette, side * (width / 2 + 0.15f), depth);
        });
    });

    /// <summary>A low stack of rolled sailcloth, with a coil of rope beside it.</summary>
    public static void Cargo(this Kit kit, Vector3 at, float yaw) => kit.Put("Cargo", at, yaw, o =>
    {
        const float Radius = 0.27f, Length = 1.4f;
        Color[] cloths = [kit.Palette.Clay, kit.Palette.Leaf * 0.85f, kit.Palette.Glaze * 1.3f];
        AddSolidBox(o, new Vector3(0, 0.5f, 0), new Vector3(8 * Radius, 1, Length));
        kit.AddStaticMesh(o, m =>
        {
            for (var layer = 0; layer < 2; layer++)
                for (var i = 0; i < 4 - layer; i++)
                {
                    m.From(new Vector3((2 * i + layer - 3) * Radius, Radius * (1 + 1.73f * layer), Length / 2), FaceFront);
                    m.Paper(cloths[(i + layer) % cloths.Length]).Prism(8, Radius, Length, 0.05f);
                    m.Lacquer(kit.Palette.Accent).At(0, 0.3f, 0).Prism(8, Radius + 0.02f, 0.1f);
                }
            m.From(new Vector3(-1.7f, 0, -0.2f)).Paper(Palette.PaleGold);
            for (var turn = 0; turn < 3; turn++)
                SpiritShapes.AddRing(m.At(0, 0.04f + 0.09f * turn, 0), 0.4f - 0.04f * turn, 0.08f, 0.14f, 10);
        });
    });

    static void AddDeck(MeshBuilder m, Palette palette, float width, float depth)
    {
        m.Lacquer(palette.Accent).UnderJoints(palette.Ground * 0.95f, 0.03f)
            .At(0, -0.25f, 0).Box(new Vector3(width + 0.1f, 0.44f, depth + 0.1f), 0.03f);
        var rows = (int)(depth / PlankMetres);
        for (var row = 0; row < rows; row++)
            for (var x = -width / 2; x < width / 2 - 0.01f;)
            {
                var length = MathF.Min(m.RandomRange(2.5f, 5), width / 2 - x);
                m.Paper(palette.Ground * m.RandomRange(0.88f, 1.08f)).At(x + length / 2, 0, ((row + 0.5f) / rows - 0.5f) * depth);
                Stonework.AddSlab(m, length - 0.02f, depth / rows - 0.02f);
                x += length;
            }
    }

    /// <summary>One row of piles. Their heads stand above the deck as bollards at its corners.</summary>
    static void AddPiles(MeshBuilder m, Palette palette, float x, float depth)
    {
        var bays = Math.Max((int)(depth / BayMetres), 1);
        for (var i = 0; i <= bays; i++)
        {
            var z = ((float)i / bays - 0.5f) * depth;
            var top = i % bays == 0 ? 0.7f : -0.3f;
            m.Lacquer(palette.Accent).At(x, top - PileMetres, z).Prism(6, 0.2f, PileMetres);
            m.Lacquer(Palette.Gold).At(x, top, z).Dome(0.22f, 6).Paper(Palette.Wood).At(0, 0, 0);
            if (i == bays) break;
            var next = z + depth / bays;
            m.Tube([new(x, -0.5f, z), new(x, -4, next)], 0.08f, 4).Tube([new(x, -0.5f, next), new(x, -4, z)], 0.08f, 4);
        }
    }
}
