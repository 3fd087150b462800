using static Content.Kit;

namespace Content;

public static class BasaltPiece
{
    /// <summary>Metres that a stack leans sideways for each metre of height.</summary>
    const float Lean = 0.2f;

    /// <summary>A stack of six-sided columns. All stacks lean towards the world's +X, whichever way their area is turned.</summary>
    public static SceneObject Basalt(this Kit kit, Vector3 at, float height, float radius = 1.6f) => kit.Put("Basalt", at, 0, o =>
    {
        // Only the middle column reaches far above half the height.
        var hull = new MeshBuilder();
        AddColumn(hull, default, radius, height / 2, slant: 0, Downwind(o));
        o.Add(new HullCollider { Mesh = hull.Build("Basalt") });
        kit.AddStaticMesh(o, m => AddStack(m, kit.Palette, radius, height, Downwind(o)));
    });

    /// <summary>A wall of tall columns, 2.6 m thick, along a line.</summary>
    public static void Cliff(this Kit kit, float height, params Vector3[] corners)
    {
        foreach (var (from, to) in corners.Zip(corners[1..]))
            kit.Put("Cliff", from, Maths.LookRotation(to - from).Yaw(), o =>
            {
                var length = Vector3.Distance(from, to);
                AddSolidBox(o, new Vector3(0, height * 0.35f, length / 2), new Vector3(2.6f, height * 0.7f, length + 1));
                kit.AddStaticMesh(o, m =>
                {
                    for (var i = 0; i * 0.7f <= length; i++)
                    {
                        var foot = new Vector3(Sides[i % 2] * m.RandomRange(0.2f, 0.5f), -3, i * 0.7f) - Downwind(o) * Lean * 4;
                        m.Paper(i % 7 == 3 ? kit.Palette.Glaze * 1.3f : kit.Palette.Stone * m.RandomRange(0.7f, 1.15f));
                        AddColumn(m, foot, 0.85f, 3 + height * m.RandomRange(i % 2 == 0 ? 0.75f : 0.35f, 1), slant: 1.3f, Downwind(o));
                    }
                });
            });
    }

    /// <summary>A block of upright columns with a level top. The position is the centre of its base.</summary>
    public static SceneObject Butte(this Kit kit, Vector3 at, float width, float depth, float height) =>
        kit.PutStoneGround("Butte", at, 0, o =>
    {
        AddSolidBox(o, Vector3.UnitY * height / 2, new Vector3(width, height, depth));
        // A honeycomb overhangs the size it is given. Columns outside the collider would let the camera into the hollow block.
        kit.AddStaticMesh(o,
            m => AddHoneycomb(m.From(Vector3.UnitY * height), kit.Palette, width - 0.65f, depth - 1.35f, height + 0.2f, isWalled: true));
    });

    /// <summary>A causeway of basalt columns through points that may differ in height.</summary>
    public static void Ridge(this Kit kit, float width, params Vector3[] corners)
    {
        foreach (var (from, to) in corners.Zip(corners[1..]))
            kit.PutStoneGround("Ridge", from, 0, o =>
            {
                var length = Vector3.Distance(from, to);
                o.Transform.LocalRotation = Maths.LookRotation(to - from);
                AddSolidBox(o, new Vector3(0, -0.15f, length / 2), new Vector3(width, 0.3f, length + 0.04f));
                kit.Shadowless()
                    .AddStaticMesh(o, m => AddHoneycomb(m.From(Vector3.UnitZ * length / 2), kit.Palette, width, length, edgeDepth: 14));
            });
    }

    internal static Vector3 Downwind(SceneObject o) => o.Transform.Rotation.Inverse().Rotate(Vector3.UnitX);

    /// <summary>The corners of a level hexagon, wound for a loft that rises.</summary>
    internal static Vector3[] Hexagon(Vector3 center, float radius)
    {
        var corners = new Vector3[6];
        for (var k = 0; k < corners.Length; k++)
        {
            var (sin, cos) = MathF.SinCos(k * MathF.Tau / 6);
            corners[k] = center + new Vector3(cos, 0, sin) * radius;
        }
        return corners;
    }

    internal static void AddStack(MeshBuilder m, Palette palette, float radius, float height, Vector3 downwind)
    {
        for (var i = 0; i < 7; i++)
        {
            var offset = i == 0 ? default : Maths.Polar(30 + i * 60, radius * 0.64f);
            var length = height * (i == 0 ? 1 : m.RandomRange(0.3f, 0.85f));
            var root = radius * m.RandomRange(3, 6);
            m.Paper(i == 3 ? palette.Glaze : palette.Stone * m.RandomRange(0.65f, 1.05f));
            AddColumn(m, offset - (Vector3.UnitY + downwind * Lean) * root, radius * 0.38f, length + root, slant: 1.3f, downwind);
        }
    }

    /// <summary>A hexagonal column. Its top is cut at a slope of <paramref name="slant"/>, rising downwind.</summary>
    internal static void AddColumn(MeshBuilder m, Vector3 foot, float radius, float height, float slant, Vector3? downwind = null)
    {
        var head = foot + (Vector3.UnitY + (downwind ?? default) * Lean) * height;
        var upper = Hexagon(head, radius);
        foreach (ref var corner in upper.AsSpan()) corner.Y += slant * Vector3.Dot(corner - head, downwind ?? Vector3.UnitX);
        m.At(0, 0, 0).Loft([Hexagon(foot, radius), upper]);
    }

    /// <summary>
    /// Hexagonal paving with its top at height 0. The columns at the sides reach down by up to <paramref name="edgeDepth"/>;
    /// with <paramref name="isWalled"/>, those all round reach down fully.
    /// </summary>
    internal static void AddHoneycomb(MeshBuilder m, Palette palette, float width, float depth, float edgeDepth, bool isWalled = false)
    {
        const float Radius = 0.52f;
        const float StepX = Radius * 1.5f, StepZ = Radius * 1.732f;
        var columns = (int)MathF.Ceiling(width / StepX);
        var rows = (int)MathF.Ceiling(depth / StepZ);
        for (var x = 0; x < columns; x++)
            for (var z = 0; z < rows + x % 2; z++)
            {
                var isEdge = x == 0 || x == columns - 1 || isWalled && (z == 0 || z == rows + x % 2 - 1);
                var length = !isEdge ? 0.3f : isWalled ? edgeDepth : edgeDepth * m.RandomRange(0.35f, 1);
                var foot = new Vector3((x - (columns - 1) / 2f) * StepX, -length, (z - (rows + x % 2 - 1) / 2f) * StepZ);
                var color = palette.Stone * m.RandomRange(1.1f, 1.4f);
                m.Paper(color);
                // The contact shade darkens the sides, which would break up into dashes at a distance.
                if (!isEdge) m.UnderJoints(color, 0.04f, onSides: true);
                AddColumn(m, foot, Radius - 0.02f, length + m.RandomRange(-0.015f, 0.005f), slant: 0);
            }
    }
}
