using static Content.Kit;

namespace Content;

public static class PotteryPieces
{
    const float WallHeight = 3;

    /// <summary>A potter's house with paper windows and a curtained door. It cannot be entered.</summary>
    public static SceneObject Pottery(this Kit kit, Vector3 at, float width, float depth, float yaw) => kit.Put("Pottery", at, yaw, o =>
    {
        // A pointed collider, so that nothing comes to rest on the roof.
        Vector3[] Section(float x) =>
            [new(x, 0, -depth / 2), new(x, 0, depth / 2), new(x, WallHeight, depth / 2), new(x, WallHeight + depth * 0.4f, 0),
                new(x, WallHeight, -depth / 2)];
        o.Add(new HullCollider { Mesh = new MeshBuilder().Loft([Section(-width / 2), Section(width / 2)]).Build("Pottery") });
        o.Add<NavArea>();
        kit.AddStaticMesh(o, m =>
        {
            m.Paper(kit.Palette.Stone * 0.75f).At(0, 0.2f, 0).Box(new Vector3(width + 0.3f, 0.5f, depth + 0.3f), 0.05f);
            m.Paper(Palette.Paper).At(0, WallHeight / 2, 0).Box(new Vector3(width - 0.1f, WallHeight, depth - 0.1f));
            for (var side = 0; side < 4; side++)
            {
                var (length, distance) = side % 2 == 0 ? (width, depth / 2) : (depth, width / 2);
                var facing = new Vector3(0, side * 90, 0);
                AddFacade(m.From(Maths.Euler(facing).Forward() * -distance, facing), kit.Palette, length, hasDoor: side == 0);
            }
            Roofing.AddRoof(m.From(Vector3.UnitY * WallHeight), width + 2, depth + 2);
        });
    });

    /// <summary>Two planks of bowls, set out to dry.</summary>
    public static SceneObject BowlShelf(this Kit kit, Vector3 at, float yaw) => kit.Put("BowlShelf", at, yaw, o =>
    {
        AddSolidBox(o, new Vector3(0, 0.6f, 0), new Vector3(2.8f, 1.2f, 0.6f));
        kit.AddStaticMesh(o, m =>
        {
            foreach (var side in Sides) m.Paper(Palette.Wood * 0.8f).At(side * 1.25f, 0.6f, 0).Box(new Vector3(0.1f, 1.3f, 0.5f));
            foreach (var y in (ReadOnlySpan<float>)[0.5f, 1.1f])
            {
                m.Paper(Palette.Wood).At(0, y, 0).Box(new Vector3(2.8f, 0.07f, 0.6f));
                for (var i = -2; i <= 2; i++)
                {
                    m.Lacquer(m.RandomRange(0, 1) < 0.6f ? kit.Palette.Glaze : kit.Palette.Clay).At(i * 0.46f, y + 0.035f, 0, size: 0.2f);
                    AddBowl(m, sides: 8);
                }
            }
        });
    });

    /// <summary>A large jar and two small ones.</summary>
    public static void Pots(this Kit kit, Vector3 at, float yaw = 0)
    {
        var group = kit.Within("Pots", at, yaw);
        group.Jar(default, height: 1.5f);
        group.Jar(new(0.95f, 0, -0.2f), height: 0.95f);
        group.Jar(new(-0.6f, 0, -0.65f), height: 0.75f);
    }

    /// <summary>A bowl of radius 1, a little less high.</summary>
    internal static void AddBowl(MeshBuilder m, int sides) =>
        m.Lathe(sides, new(0.4f, 0), new(0.85f, 0.4f), new(1, 0.9f), new(0.9f, 0.9f), new(0.4f, 0.2f));

    /// <summary>Timber framing along x, with a window or the door in each bay.</summary>
    static void AddFacade(MeshBuilder m, Palette palette, float length, bool hasDoor)
    {
        var bays = Math.Max((int)MathF.Round(length / 2), 1);
        m.Paper(Palette.Wood * 0.8f).At(0, 0.75f, 0).Box(new Vector3(length, 0.7f, 0.06f))
            .At(0, WallHeight - 0.35f, 0).Box(new Vector3(length, 0.16f, 0.12f));
        for (var i = 0; i < bays; i++)
        {
            var x = ((i + 0.5f) / bays - 0.5f) * length;
            m.Lacquer(palette.Accent * 0.85f).At(x - length / bays / 2, 0.4f, 0).Prism(4, 0.17f, WallHeight - 0.4f);
            if (hasDoor && i == bays / 2)
            {
                // Shut, or it would look as if one could walk in.
                m.Paper(Palette.Ink).At(x, 1.4f, 0).Box(new Vector3(1.3f, 2.1f, 0.1f)).Paper(Palette.Wood);
                foreach (var side in Sides) m.At(x + side * 0.32f, 1.4f, 0).Box(new Vector3(0.58f, 2, 0.14f));
                // At a slant, or the wind would blow them into the door.
                for (var strip = -1; strip <= 1; strip++)
                    m.At(x + strip * 0.45f, 2.5f, -0.2f, new Vector3(98, 0, 0)).Cloth(palette.Glaze, 1, 0.42f, 0.42f, segments: 2);
                continue;
            }
            m.Paper(palette.Light, glow: 0.25f).At(x, 1.85f, 0).Box(new Vector3(1.1f, 0.8f, 0.04f)).Paper(Palette.Wood * 0.6f);
            for (var bar = -2; bar <= 2; bar++) m.At(x + bar * 0.27f, 1.85f, 0).Box(new Vector3(0.05f, 0.9f, 0.09f));
        }
    }
}
