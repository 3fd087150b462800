using static Content.Kit;
using static Content.Masonry;

namespace Content;

public static class VaultPiece
{
    /// <summary>The height at which the ribs spring from the walls.</summary>
    public const float Springing = 4.4f;
    const float BayMetres = 5, RisePerWidth = 0.42f;
    const int Segments = 14;

    /// <summary>A paved hall under a ribbed barrel vault. It starts at the position and is open at both ends.</summary>
    public static void Vault(this Kit kit, Vector3 at, float width, float length)
    {
        var bays = Math.Max((int)MathF.Round(length / BayMetres), 1);
        kit.Floor(at + Vector3.UnitZ * length / 2, width, length);
        kit.Put("Vault", at, 0, o =>
        {
            o.Add<NavArea>();
            foreach (var side in Sides) AddSolidBox(o, new Vector3(side * width / 2, 4, length / 2), new Vector3(0.8f, 8, length));
            kit.AddStaticMesh(o, m => AddRibs(m, kit.Palette, width, length, bays));
        });
        kit.AddShell(at, 0, m => AddWebbing(m, kit.Palette, width, length));
        for (var i = 0; i < bays; i++)
            kit.AddStaticMesh(kit.Put("Shelves", at + Vector3.UnitZ * ((i + 0.5f) * length / bays)),
                m => AddShelves(m, kit.Palette, width, length / bays - 1));
        for (var i = 0; i < bays; i += 2) kit.Chandelier(at + new Vector3(0, 5.4f, (i + 0.5f) * length / bays), Top(width) - 5.4f);
    }

    /// <summary>A wall across a vault. With an <paramref name="opening"/> it has a passage of that width under a fanlight.</summary>
    public static void VaultEnd(this Kit kit, Vector3 at, float width, float opening = 0, float openingHeight = 3.4f)
    {
        var flank = (width - opening) / 2;
        foreach (var side in Sides) kit.Wall(at + Vector3.UnitX * (side * (opening + flank) / 2), flank, openingHeight);
        kit.Put("Tympanum", at, 0, o =>
        {
            o.Add<NavArea>();
            AddSolidBox(o, new Vector3(0, (openingHeight + Top(width)) / 2, 0), new Vector3(width, Top(width) - openingHeight, 0.3f));
        });
        kit.AddShell(at, 0, m =>
        {
            var height = Top(width) - openingHeight;
            m.Paper(kit.Palette.Stone * 0.8f).At(0, openingHeight + height / 2, 0).Box(new Vector3(width, height, 0.26f));
            AddFanlight(m, kit.Palette, new Vector3(0, openingHeight + 0.25f, 0), MathF.Max(opening / 2 + 0.2f, 1.6f));
            AddRoundels(m, kit.Palette, width);
        });
    }

    /// <summary>A ring of paper globes that lights the floor below. The position is the ring's centre.</summary>
    public static void Chandelier(this Kit kit, Vector3 at, float cord)
    {
        const float Radius = 1;
        kit.AddLight(kit.Put("Chandelier", at), height: -1.5f, range: 12).Intensity = 0.65f;
        kit.AddShell(at, 0, m =>
        {
            SpiritShapes.AddRing(m.Lacquer(Palette.Ink), Radius, 0.12f, 0.12f, 10);
            m.At(0, 1.2f, 0).Prism(4, 0.04f, cord - 1.2f);
            for (var yaw = 0; yaw < 360; yaw += 72)
            {
                var rim = Maths.Polar(yaw, Radius);
                m.Lacquer(Palette.Ink).At(0, 0, 0).Beam(rim, Vector3.UnitY * 1.2f, new(0.04f, 0.04f));
                m.Paper(kit.Palette.Light, 0.8f).At(rim.X, -0.34f, rim.Z).Sphere(0.34f, 6);
            }
        });
    }

    /// <summary>An arc of round windows that follows the vault.</summary>
    static void AddRoundels(MeshBuilder m, Palette palette, float width)
    {
        var count = (int)(width / 4.4f) * 2 + 3;
        var radius = width * 0.04f;
        for (var i = 0; i < count; i++)
        {
            var at = OnArch(width * 0.39f, width * 0.32f, (i + 0.7f) / (count + 0.4f)) + Vector3.UnitY * Springing;
            m.Paper(palette.Clay).At(at.X, at.Y, 0.2f, FaceFront).Prism(12, radius * 1.3f, 0.4f);
            m.Paper(i % 2 == 0 ? palette.Leaf : palette.Light, glow: 0.6f).At(at.X, at.Y, 0.24f, FaceFront).Prism(8, radius, 0.48f);
            m.Paper(Palette.Ink).At(at.X, at.Y, 0).Box(new Vector3(2 * radius, 0.1f, 0.54f)).Box(new Vector3(0.1f, 2 * radius, 0.54f));
        }
    }

    /// <summary>Shelves of small pots on both walls of one bay.</summary>
    static void AddShelves(MeshBuilder m, Palette palette, float width, float length)
    {
        foreach (var side in Sides)
            foreach (var y in (ReadOnlySpan<float>)[2.1f, 3.3f])
            {
                var x = side * (width / 2 - 0.3f);
                m.Paper(Palette.Wood).At(x, y - 0.05f, 0).Box(new Vector3(0.6f, 0.1f, length));
                for (var z = 0.4f - length / 2; z < length / 2 - 0.3f; z += m.RandomRange(0.7f, 1.2f))
                    JarPiece.AddPot(m.At(x, y, z), palette, m.RandomRange(0.5f, 0.9f));
            }
    }

    static float Top(float width) => Springing + width * RisePerWidth;

    static void AddRibs(MeshBuilder m, Palette palette, float width, float length, int bays)
    {
        for (var i = 0; i <= bays; i++)
        {
            var z = i * length / bays;
            AddArch(m.Paper(palette.Clay), new(0, Springing, z), width / 2 - 0.25f, width * RisePerWidth - 0.2f, new(0.6f, 0.5f), Segments);
            foreach (var side in Sides)
                m.Paper(palette.Stone * 1.1f).At(side * (width / 2 - 0.2f), 0, z).Lathe(8, new(0.6f, 0), new(0.6f, 0.5f), new(0.4f, 0.7f),
                    new(0.36f, Springing - 0.5f), new(0.66f, Springing));
        }
    }

    /// <summary>The courses of the walls and the vault, as strips of single stones.</summary>
    static void AddWebbing(MeshBuilder m, Palette palette, float width, float length)
    {
        const int WallCourses = 5;
        List<Vector3> profile = [];
        for (var i = 0; i < WallCourses; i++) profile.Add(new(width / 2, Springing * i / WallCourses - 0.1f, 0));
        for (var i = 0f; i <= Segments; i++) profile.Add(OnArch(width / 2, width * RisePerWidth, i / Segments) + Vector3.UnitY * Springing);
        for (var i = WallCourses - 1; i >= 0; i--) profile.Add(profile[i] with { X = -width / 2 });

        for (var course = 0; course < profile.Count - 1; course++)
        {
            Vector3 a = profile[course], b = profile[course + 1];
            var isVault = course >= WallCourses && course < WallCourses + Segments;
            var color = course == 1 || course == profile.Count - 3 ? palette.Glaze
                : palette.Stone * (isVault && course % 2 == 0 ? 1.2f : 0.85f);
            for (var z = 0f; z < length;)
            {
                var end = MathF.Min(z + m.RandomRange(0.8f, 1.6f), length);
                m.Paper(color * m.RandomRange(0.88f, 1.12f))
                    .FaceTowards(Vector3.UnitY * 3 - a, a with { Z = z }, a with { Z = end }, b with { Z = end }, b with { Z = z });
                z = end;
            }
        }
    }
}
