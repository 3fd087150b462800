using static Content.Kit;

namespace Content;

/// <summary>A ship that sails on the mist, with its bow towards +z. Positions along it run from -1 at the stern to 1 at the bow.</summary>
public static class SkyJunkPiece
{
    const int Stations = 14;

    /// <summary>Where the foredeck and the cabin begin.</summary>
    const float BowStart = 5 / 7f, CabinCenter = -0.68f;

    static readonly Color DeckWood = Color.Hex("#D9B583");

    /// <summary>A junk to walk on, placed by the centre of its deck. Its bulwarks are low amidships, where bridges can land.</summary>
    public static SceneObject SkyJunk(this Kit kit, Vector3 at, float length, float beam, float yaw) => kit.PutGround("Junk", at, yaw, o =>
    {
        var hull = new Hull(length, beam);
        o.Add(new HullCollider { Mesh = new MeshBuilder().Loft([hull.Outline(-0.6f), hull.Outline(0)]).Build("Deck") });
        kit.AddStaticMesh(o, m => AddJunk(m, kit.Palette, hull));
        var ship = kit.ForChild(o);
        AddSolidBox(ship.Put("Cabin", hull.CabinFoot), hull.CabinSize * Vector3.UnitY / 2, hull.CabinSize);
        AddSolidBox(ship.Put("Foredeck", hull.At(0, (1 + BowStart) / 2)), Vector3.UnitY * 0.55f,
            new Vector3(2 * hull.HalfBeam(BowStart), 1.1f, length * (1 - BowStart) / 2));
        ship.Sail(hull.At(0, 0.52f), height: length * 0.62f, yaw: 70);
        ship.Sail(hull.At(0, -0.42f), height: length * 0.48f, yaw: 76);
        foreach (var side in Sides) ship.Lantern(hull.At(side * 0.86f, side * 0.36f), height: 1.9f);
    });

    /// <summary>A junk in the distance, as scenery.</summary>
    public static void FarJunk(this Kit kit, Vector3 at, float length, float yaw) => kit.AddShell(at, yaw, m =>
    {
        var hull = new Hull(length, length * 0.32f);
        AddJunk(m, kit.Palette, hull);
        SailPiece.AddSail(m.From(hull.At(0, 0.5f), new Vector3(0, 80, 0)), kit.Palette, length * 0.55f);
        SailPiece.AddSail(m.From(hull.At(0, -0.05f), new Vector3(0, 80, 0)), kit.Palette, length * 0.8f);
    });

    static void AddJunk(MeshBuilder m, Palette palette, Hull hull)
    {
        // Strakes from the rail down to the keel: how far out, and how deep as a share of the beam.
        (float Across, float Depth, Color Color)[] strakes =
        [
            (1.03f, 0.02f, palette.Glaze), (1.04f, 0.04f, Palette.Gold), (1.02f, 0.13f, palette.Glaze), (0.96f, 0.2f, Palette.Paper),
            (0.8f, 0.32f, Palette.Wood), (0.5f, 0.42f, Palette.Wood * 0.85f), (0, 0.47f, Palette.Wood * 0.7f),
        ];
        var above = hull.Outline(0, scale: 1.03f);
        m.Lacquer(palette.Accent).Loft(
            [hull.Outline(0, scale: 0.97f), above, hull.Outline(0, scale: 1.03f, hasSheer: true),
                hull.Outline(0, scale: 0.97f, hasSheer: true)],
            closed: true);
        foreach (var (across, depth, color) in strakes)
        {
            var below =
                Array.ConvertAll(hull.Outline(-depth * hull.Beam), p => new Vector3(p.X * across, p.Y, p.Z * (1.03f - depth * depth)));
            m.Paper(color);
            for (var i = 0; i < below.Length; i++)
            {
                var next = (i + 1) % below.Length;
                m.Face(below[i], above[i], above[next], below[next]);
            }
            above = below;
        }
        m.Lacquer(Palette.Gold).Tube(hull.Outline(0, hasSheer: true), 0.09f, 4, closed: true);
        AddPlanks(m, hull);
        AddBow(m, palette, hull);
        AddCabin(m, palette, hull.CabinFoot, hull.CabinSize);
    }

    static void AddPlanks(MeshBuilder m, Hull hull)
    {
        var strips = (int)(hull.Beam / 0.55f);
        m.Paper(Palette.Wood * 0.7f).UnderJoints(DeckWood, 0.04f).FaceTowards(Vector3.UnitY, hull.Outline(-0.02f));
        for (var strip = 0; strip < strips; strip++)
        {
            var left = 2 * (strip + 0.04f) / strips - 1;
            var right = 2 * (strip + 0.96f) / strips - 1;
            for (var i = 0; i < Stations; i++)
            {
                if (i == 0 || (i + strip) % 3 == 0) m.Paper(DeckWood * m.RandomRange(0.9f, 1.06f));
                m.Face(hull.At(left, Station(i)), hull.At(left, Station(i + 1)), hull.At(right, Station(i + 1)),
                    hull.At(right, Station(i)));
            }
        }
    }

    /// <summary>A raised foredeck, a curled stem, and a painted eye on each side.</summary>
    static void AddBow(MeshBuilder m, Palette palette, Hull hull)
    {
        Vector3[] Foredeck(float y) => Array.ConvertAll(Array.FindAll(hull.Outline(y), p => p.Z > hull.At(0, BowStart).Z - 0.01f),
            p => p with { X = p.X * 0.96f });
        m.Paper(Palette.Wood).Loft([Foredeck(0), Foredeck(1.1f)]);
        var stem = hull.At(0, 1);
        m.Lacquer(palette.Accent).Tube(
            [stem + new Vector3(0, -1, 0.2f), stem + new Vector3(0, 2, 0.9f), stem + new Vector3(0, 4, 2.2f),
                stem + new Vector3(0, 5.2f, 1.8f)],
            0.3f, 5);
        m.Lacquer(Palette.Gold).At(0, 5.3f, stem.Z + 1.7f).Sphere(0.5f, 6);
        foreach (var side in Sides)
        {
            var eye = hull.At(side * 1.06f, 0.78f);
            var along = hull.At(side, Station(Stations - 1)) - hull.At(side, Station(Stations - 2));
            var facing = new Vector3(90, Maths.LookRotation(along).Yaw() + side * 90, 0);
            m.Paper(Palette.Paper, 0.2f).At(eye.X, 0.2f, eye.Z, facing).Prism(10, 0.7f, 0.08f).Lacquer(Palette.Ink).Prism(8, 0.34f, 0.14f);
        }
    }

    static void AddCabin(MeshBuilder m, Palette palette, Vector3 foot, Vector3 size)
    {
        m.From(foot).Paper(Palette.Paper).At(0, size.Y / 2, 0).Box(size);
        m.Lacquer(palette.Accent).At(0, 0.3f, 0).Box(new Vector3(size.X + 0.1f, 0.6f, size.Z + 0.1f));
        foreach (var x in Sides)
        {
            foreach (var z in Sides) m.Lacquer(palette.Accent).At(x * size.X / 2, 0, z * size.Z / 2).Prism(6, 0.14f, size.Y);
            AddMoonWindow(m.At(x * size.X / 2, 1.6f, 0, new Vector3(90, x * 90, 0)), palette, radius: 0.6f);
            AddMoonWindow(m.At(x * size.X / 4, 1.6f, size.Z / 2, new Vector3(90, 0, 0)), palette, radius: 0.5f);
        }
        Roofing.AddRoof(m.From(foot + Vector3.UnitY * size.Y), size.X + 1.6f, size.Z + 1.6f);
    }

    /// <summary>A lit round window that faces +y.</summary>
    internal static void AddMoonWindow(MeshBuilder m, Palette palette, float radius)
    {
        m.Paper(palette.Light, 0.45f).Prism(12, radius, 0.04f).Lacquer(palette.Accent);
        SpiritShapes.AddRing(m, radius, 0.2f, radius * 0.16f, 12);
        m.Box(new Vector3(2 * radius, 0.12f, 0.06f)).Box(new Vector3(0.06f, 0.12f, 2 * radius));
    }

    static float Station(int index) => 2f * index / Stations - 1;

    readonly record struct Hull(float Length, float Beam)
    {
        public Vector3 CabinFoot => At(0, CabinCenter);

        /// <summary>Narrow enough to walk round.</summary>
        public Vector3 CabinSize => new(Beam * 0.4f, 2.6f, Length * 0.13f);

        /// <summary>The stern is blunter than the bow.</summary>
        public float HalfBeam(float along) => Beam / 2 * (1 - (along > 0 ? 0.9f : 0.5f) * MathF.Pow(MathF.Abs(along), 2.8f));

        public Vector3 At(float across, float along) => new(across * HalfBeam(along), 0, along * Length / 2);

        /// <summary>The deck's edge, anticlockwise from above. With sheer it follows the rail, which rises towards both ends.</summary>
        public Vector3[] Outline(float y, float scale = 1, bool hasSheer = false)
        {
            var outline = new Vector3[2 * (Stations + 1)];
            for (var i = 0; i <= Stations; i++)
            {
                var sheer = hasSheer ? 0.04f + 2.2f * MathF.Pow(MathF.Abs(Station(i)), 3.5f) : 0;
                outline[i] = At(1, Station(i)) * scale + Vector3.UnitY * (y + sheer);
                outline[^(i + 1)] = outline[i] with { X = -outline[i].X };
            }
            return outline;
        }
    }
}
