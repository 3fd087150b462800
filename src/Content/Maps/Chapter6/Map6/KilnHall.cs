using static Content.KilnShapes;
using static Content.Kit;

namespace Content;

/// <summary>The roofless hall before the kiln: a tiled nave between shelves of equal bowls, under pointed ribs.</summary>
static class KilnHall
{
    public const float HalfWidth = 15, BackZ = -5, DoorZ = 24, DoorHalfWidth = 4.6f;

    const float BayMetres = 5.8f, WallHeight = 7.5f, DoorHeight = 12;

    public static KilnDoorLeaves Build(Kit kit)
    {
        const float Length = DoorZ - BackZ, Middle = (DoorZ + BackZ) / 2;
        kit.Floor(new(0, 0, Middle + 3), 2 * HalfWidth + 2, Length + 8);
        kit.AddStaticMesh(kit.Put("Inlay", default), AddInlay);
        foreach (var side in Sides)
            for (var z = BackZ + BayMetres / 2; z < DoorZ; z += BayMetres) BuildBay(kit, new(side * HalfWidth, 0, z), side * 90);
        for (var x = -2; x <= 2; x++) BuildBay(kit, new(x * BayMetres, 0, BackZ), yaw: 180);
        kit.AddShell(default, yaw: 0, AddRibs);
        kit.Put("Reverb", new(0, 0, Middle)).AddReverb(Const.SoundEnvironment.IndoorWeakReverb, 2 * HalfWidth, Length);
        foreach (var side in Sides)
        {
            foreach (var at in (Vector3[])[new(13.4f, 0, -3), new(13.4f, 0, 4), new(13.4f, 0, 20), new(7, 0, 22.4f)])
                kit.Lantern(at with { X = side * at.X }, height: 1.8f);
            kit.Chandelier(new(side * 9.6f, 6.6f, BackZ + 3 * BayMetres), radius: 2.6f, drop: 9.4f);
            kit.SaggarStack(new(side * 11, 0, 20), count: 5);
            kit.SaggarStack(new(side * 11, 0, -1), count: 4);
            kit.Sparks(new(side * 10.6f, 3.4f, DoorZ - 0.8f), EmitterShape.Box, new Vector3(3, 0, 0.2f), rate: 7, size: 0.25f);
        }
        return BuildKiln(kit, kit.Put("Kiln", new(0, 0, DoorZ)));
    }

    /// <summary>A dark runner to the door, on which his attacks show clearly, and gold rings where he floats.</summary>
    static void AddInlay(MeshBuilder m)
    {
        const float RunnerWidth = 6.1f, Length = DoorZ - BackZ;
        m.Paper(Palette.Ink * 1.15f).At(0, 0, BackZ + Length / 2).Box(new Vector3(RunnerWidth, 0.008f, Length));
        foreach (var side in Sides)
            m.Lacquer(Palette.Gold).At(side * RunnerWidth / 2, 0, BackZ + Length / 2).Box(new Vector3(0.14f, 0.016f, Length));
        var home = Chapter6Map6.Home;
        m.Lacquer(Palette.Ink).At(home.X, 0, home.Z).Prism(24, 3.9f, 0.015f);
        foreach (var radius in (float[])[1.4f, 3.1f, 3.8f]) SpiritShapes.AddRing(m.Lacquer(Palette.Gold), radius, 0.05f, 0.1f, 36);
    }

    /// <summary>A length of wall between two piers, with shelves of unbroken bowls.</summary>
    static void BuildBay(Kit kit, Vector3 at, float yaw) => kit.Put("Bay", at, yaw, o =>
    {
        AddSolidBox(o, new Vector3(0, WallHeight / 2, 0.5f), new Vector3(BayMetres + 1, WallHeight, 1));
        kit.AddStaticMesh(o, m =>
        {
            m.Paper(kit.Palette.Glaze * 0.75f).At(0, WallHeight / 2, 1.1f).Box(new Vector3(BayMetres, WallHeight, 0.4f));
            m.Paper(kit.Palette.Stone).At(0, 0.6f, 0.5f).Box(new Vector3(BayMetres, 1.2f, 1), 0.06f)
                .At(0, WallHeight, 0.5f).Box(new Vector3(BayMetres, 0.6f, 1.4f), 0.1f);
            foreach (var side in Sides)
                m.Paper(kit.Palette.Glaze * 1.15f).At(side * BayMetres / 2, 0, 0.45f).Prism(6, 0.62f, WallHeight + 0.8f, 0.08f);
            for (var y = 1.25f; y < WallHeight - 1; y += 1.9f)
            {
                m.Lacquer(Palette.Gold * 0.8f).At(0, y, 0.45f).Box(new Vector3(BayMetres - 1, 0.1f, 1));
                for (var i = -1; i <= 1; i++) AddBowl(m.Lacquer(Porcelain, glow: 0.15f).At(i * 1.45f, y + 0.05f, 0.42f), 0.55f);
            }
        });
    });

    static void AddRibs(MeshBuilder m)
    {
        for (var z = BackZ + BayMetres; z < DoorZ - 1; z += BayMetres)
            AddArch(m.Lacquer(Porcelain * 0.7f).At(0, WallHeight, z), 2 * HalfWidth + 0.9f, rise: 15, new Vector2(0.7f), segments: 8);
    }

    /// <summary>One side of a pointed arch, from its foot to its tip above the origin.</summary>
    static Vector3[] HalfArch(float footX, float height) =>
        [.. Enumerable.Range(0, 9).Select(i => new Vector3(ArchPoint(footX, height, i / 8f), 0))];

    static KilnDoorLeaves BuildKiln(Kit kit, SceneObject o)
    {
        AddSolidBox(o, new Vector3(0, 10, 0.4f), new Vector3(2 * HalfWidth + 2, 20, 1.6f));
        kit.AddStaticMesh(o, AddKilnFront);
        var fire = o.Child("Fire", f => f.Transform.LocalPosition = new(0, 0, 5.5f));
        fire.AddShadowlessMesh(new MeshBuilder().With(AddFire).Build("KilnFire"), SpiritElement.Shine);
        var light = o.Child("Light", l => l.Transform.LocalPosition = new(0, 3, -1)).Add(new PointLight { Color = Ember, Range = 22 });
        var leaves = Array.ConvertAll(Sides, side => o.Child("Leaf", leaf => kit.AddDynamicMesh(leaf, m => AddLeaf(m, side))).Transform);
        return new KilnDoorLeaves(leaves, light);
    }

    /// <summary>Courses of bricks that narrow to a dome and a chimney, around the doorway. The fire shows through their joints.</summary>
    static void AddKilnFront(MeshBuilder m)
    {
        const float Course = 1.2f, Height = 24, BrickLength = 3, Joint = 0.14f;
        for (var y = 0f; y < Height; y += Course)
        {
            var outer = MathF.Max((HalfWidth + 2) * MathF.Sqrt(1 - y * y / (Height * Height)), 3);
            var inner = DoorHalfWidthAt(y + Course / 2);
            var count = (int)MathF.Ceiling((outer - inner) / BrickLength + y / Course % 2);
            var length = (outer - inner) / count;
            foreach (var side in Sides)
                for (var i = 0; i < count; i++)
                {
                    var center = new Vector3(side * (inner + (i + 0.5f) * length), y + Course / 2, 0.3f);
                    var heat = Maths.Clamp01(1.5f - center.Length() / 15);
                    m.At(center).Paper(Color.Lerp(Palette.Ink, Flame, heat), glow: 0.8f * heat)
                        .Box(new Vector3(length, Course, 1.1f));
                    m.Paper(Brick * m.RandomRange(0.6f, 0.9f)).Box(new Vector3(length - Joint, Course - Joint, 1.2f));
                }
        }
        m.Paper(Brick).At(0, Height - 1, 2).Prism(8, 3, 22, 0.2f, top: 0.7f);
        foreach (var side in Sides)
        {
            m.Lacquer(Palette.Ink).At(0, 0, -0.3f).Tube(HalfArch(side * (DoorHalfWidth + 0.3f), DoorHeight + 0.3f), 0.6f);
            m.Lacquer(Palette.Gold).At(0, 0, -0.5f).Tube(HalfArch(side * (DoorHalfWidth + 1.1f), DoorHeight + 1.5f), 0.2f);
            // Stoke holes.
            for (var i = 0; i < 3; i++)
                m.Lacquer(Palette.Ink).At(side * (8 + 2.6f * i), 3.4f, -0.2f, FaceFront).Prism(8, 0.85f, 0.3f, 0.06f)
                    .Paper(Ember, glow: 0.8f).Prism(8, 0.55f, 0.33f);
        }

        static float DoorHalfWidthAt(float y)
        {
            var sin = y / DoorHeight * MathF.Sin(MathF.PI / 3);
            return y >= DoorHeight ? 0 : DoorHalfWidth * (2 * MathF.Sqrt(1 - sin * sin) - 1);
        }
    }

    /// <summary>Dark, so that the white Rival stands out before it, with half of a golden bowl on each leaf.</summary>
    static void AddLeaf(MeshBuilder m, int side)
    {
        m.Paper(Color.Hex("#1B1824")).At(side * DoorHalfWidth / 2, DoorHeight / 2, 0.7f)
            .Box(new Vector3(DoorHalfWidth - 0.04f, DoorHeight, 0.3f));
        Vector2[] outline = [new(0, 0), new(0.6f, 0), new(0.55f, 0.25f), new(1.2f, 0.7f), new(1.5f, 1.5f), new(0, 1.5f)];
        m.Lacquer(Palette.Gold).At(0, 7.6f, 0.5f).Tube(Array.ConvertAll(outline, p => new Vector3(side * p.X, p.Y, 0)), 0.08f);
        for (var y = 1f; y < 7; y += 1.3f)
            for (var x = 0.8f; x < DoorHalfWidth; x += 1.2f)
                m.Lacquer(Palette.Gold * 0.6f).At(side * x, y, 0.55f, FaceFront).Cone(4, 0.14f, 0.12f);
    }

    /// <summary>Rows of paper flames, paler towards the front.</summary>
    static void AddFire(MeshBuilder m)
    {
        m.Paint(Color.Hex("#C2381C"), glow: 1).At(0, DoorHeight / 2, 0).Box(new Vector3(2 * HalfWidth, DoorHeight + 6, 0.2f));
        Color[] rows = [Color.Hex("#F0602A"), Color.Hex("#FF8A3C"), Ember];
        for (var row = 0; row < rows.Length; row++)
            for (var i = -5; i <= 5; i++)
            {
                var height = m.RandomRange(0.7f, 1.1f) * (11 - 3 * row);
                m.Paint(rows[row], glow: 1).At(i * 1.3f + row * 0.4f, 0, -0.3f * (row + 1))
                    .Face(new(-1, 0, 0), new(-1.1f, height * 0.4f, 0), new(m.RandomRange(-0.5f, 0.5f), height, 0), new(1, height * 0.3f, 0),
                        new(0.9f, 0, 0));
            }
    }
}
