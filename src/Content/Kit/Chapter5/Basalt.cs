using static Content.Kit;

namespace Content;

public static class BasaltPiece
{
    /// <summary>Metres that a stack leans sideways for each metre of height.</summary>
    const float Lean = 0.2f;

    /// <summary>A stack of six-sided columns. All stacks lean towards the world's +X, whichever way their area is turned.</summary>
    public static SceneObject Basalt(this Kit kit, Vector3 at, float height, float radius = 1.6f) => kit.Put("Basalt", at, 0, o =>
    {
        AddSolidBox(o, Vector3.UnitY * height / 4, new Vector3(radius * 1.5f, height / 2, radius * 1.5f));
        kit.AddStaticMesh(o, m => AddStack(m, kit.Palette, radius, height, o.Transform.Rotation.Inverse().Rotate(Vector3.UnitX)));
    });

    /// <summary>A causeway of basalt columns between two points, which may differ in height.</summary>
    public static SceneObject Ridge(this Kit kit, Vector3 from, Vector3 to, float width) => kit.PutGround("Ridge", from, 0, o =>
    {
        var length = Vector3.Distance(from, to);
        o.Transform.LocalRotation = Maths.LookRotation(to - from);
        AddSolidBox(o, new Vector3(0, -0.15f, length / 2), new Vector3(width, 0.3f, length + 0.04f));
        kit.AddStaticMesh(o, m => AddHoneycomb(m.From(Vector3.UnitZ * length / 2), kit.Palette, width, length, edgeDepth: 5));
    });

    internal static void AddStack(MeshBuilder m, Palette palette, float radius, float height, Vector3 downwind)
    {
        for (var i = 0; i < 7; i++)
        {
            var offset = i == 0 ? default : Maths.Euler(0, 30 + i * 60, 0).Forward() * radius * 0.64f;
            var length = height * (i == 0 ? 1 : m.RandomRange(0.3f, 0.85f));
            var root = radius * m.RandomRange(1, 3);
            m.Paper(i == 3 ? palette.Glaze : palette.Stone * m.RandomRange(0.65f, 1.05f));
            AddColumn(m, offset - (Vector3.UnitY + downwind * Lean) * root, radius * 0.38f, length + root, slant: 1.3f, downwind);
        }
    }

    /// <summary>A hexagonal column. Its top is cut at a slope of <paramref name="slant"/>, rising downwind.</summary>
    internal static void AddColumn(MeshBuilder m, Vector3 foot, float radius, float height, float slant, Vector3? downwind = null)
    {
        var head = foot + (Vector3.UnitY + (downwind ?? default) * Lean) * height;
        var lower = new Vector3[6];
        var upper = new Vector3[6];
        for (var k = 0; k < 6; k++)
        {
            var (sin, cos) = MathF.SinCos(k * MathF.Tau / 6);
            var corner = new Vector3(cos, 0, sin) * radius;
            lower[k] = foot + corner;
            upper[k] = head + corner + Vector3.UnitY * slant * Vector3.Dot(corner, downwind ?? Vector3.UnitX);
        }
        m.At(0, 0, 0).Loft([lower, upper]);
    }

    /// <summary>Hexagonal paving with its top at height 0. The outer rows reach down by up to <paramref name="edgeDepth"/>.</summary>
    internal static void AddHoneycomb(MeshBuilder m, Palette palette, float width, float depth, float edgeDepth)
    {
        const float Radius = 0.52f;
        const float StepX = Radius * 1.5f, StepZ = Radius * 1.732f;
        var columns = (int)MathF.Ceiling(width / StepX);
        var rows = (int)MathF.Ceiling(depth / StepZ);
        for (var x = 0; x < columns; x++)
            for (var z = 0; z < rows + x % 2; z++)
            {
                var length = x == 0 || x == columns - 1 ? edgeDepth * m.RandomRange(0.35f, 1) : 0.3f;
                var foot = new Vector3((x - (columns - 1) / 2f) * StepX, -length, (z - (rows + x % 2 - 1) / 2f) * StepZ);
                m.Paper(palette.Stone * m.RandomRange(1, 1.3f));
                AddColumn(m, foot, Radius - 0.02f, length + m.RandomRange(-0.015f, 0.005f), slant: 0);
            }
    }
}
