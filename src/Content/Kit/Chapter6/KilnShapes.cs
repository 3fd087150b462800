using static Content.Kit;

namespace Content;

/// <summary>The colours and shapes that the pieces of the last halls share: pointed arches, white ware and firelight.</summary>
static class KilnShapes
{
    public static readonly Color Porcelain = Color.Hex("#ECE8F2");
    public static readonly Color Brick = Color.Hex("#5E4656");
    public static readonly Color Ember = Color.Hex("#FFB25C");
    public static readonly Color Flame = Color.Hex("#E0701E");
    public static readonly Color Coal = Color.Hex("#B8401F");

    /// <summary>The rise of a pointed arch above its piers, for each metre of its width.</summary>
    public const float ArchRise = 0.7f;

    /// <summary>A point on the right half of a pointed arch that springs at height 0; <paramref name="t"/> is 1 at the apex.</summary>
    public static Vector2 ArchPoint(float halfWidth, float rise, float t)
    {
        var (sin, cos) = MathF.SinCos(t * MathF.PI / 3);
        return new Vector2(halfWidth * (2 * cos - 1), rise * sin / MathF.Sin(MathF.PI / 3));
    }

    /// <summary>A pointed arch across x. <paramref name="section"/> is its depth along z and its thickness.</summary>
    public static void AddArch(MeshBuilder m, float width, float rise, Vector2 section, int segments = 5)
    {
        foreach (var side in Sides)
            for (var i = 0; i < segments; i++)
            {
                Vector3 from = Point(i), to = Point(i + 1);
                var overlap = (to - from).Normalized() * section.Y * 0.12f;
                m.Beam(from - overlap, to + overlap, section);

                Vector3 Point(int step) => new(ArchPoint(width / 2, rise, (float)step / segments) * new Vector2(side, 1), 0);
            }
    }

    /// <summary>A flat lancet that stands on the current position and faces -z.</summary>
    public static void AddLancet(MeshBuilder m, float width, float height)
    {
        var rise = MathF.Min(width * 0.9f, height * 0.95f);
        Vector3 Point(int side, float t) => new(ArchPoint(width / 2, rise, t) * new Vector2(side, 1) + new Vector2(0, height - rise), 0);
        m.Face(new(-width / 2, 0, 0), Point(-1, 0), Point(-1, 0.35f), Point(-1, 0.7f), Point(1, 1), Point(1, 0.7f), Point(1, 0.35f),
            Point(1, 0), new(width / 2, 0, 0));
    }

    /// <summary>A hollow bowl that stands on the current position.</summary>
    public static void AddBowl(MeshBuilder m, float radius) => m.Lathe(8,
        new(radius * 0.4f, 0), new(radius * 0.82f, radius * 0.36f), new(radius, radius * 0.85f), new(radius * 0.5f, radius * 0.35f));

    public const float BrickJointMetres = 0.05f;

    /// <summary>Flat bricks in running bond that stand on the current position and face -z, painted by their height from 0 to 1.</summary>
    public static void AddBrickwork(MeshBuilder m, Vector2 size, Func<float, Color> color, Func<float, float> glow)
    {
        const float CourseMetres = 0.5f, BrickMetres = 1.1f, Joint = BrickJointMetres / 2;
        var courses = Math.Max((int)MathF.Round(size.Y / CourseMetres), 1);
        var length = size.X / Math.Max(MathF.Round(size.X / BrickMetres), 1);
        for (var course = 0; course < courses; course++)
        {
            float rate = (course + 0.5f) / courses, low = size.Y * course / courses + Joint, high = size.Y * (course + 1) / courses - Joint;
            for (var x = -size.X / 2 - course % 2 * length / 2; x < size.X / 2 - Joint; x += length)
            {
                float left = MathF.Max(x + Joint, -size.X / 2), right = MathF.Min(x + length - Joint, size.X / 2);
                m.Paper(color(rate) * m.RandomRange(0.85f, 1.12f), glow(rate))
                    .Face(new(left, low, 0), new(left, high, 0), new(right, high, 0), new(right, low, 0));
            }
        }
    }

    /// <summary>A paper fire: a red tongue with two smaller, paler ones leaning out of it.</summary>
    public static void AddFlame(MeshBuilder m, Vector3 at, float height)
    {
        var yaw = m.RandomRange(0, 360);
        foreach (var (color, size, lean) in (ReadOnlySpan<(Color, float, float)>)[(Coal, 1, 0), (Flame, 0.75f, 17),
            (Flame * 1.15f, 0.5f, -26)])
            m.Paper(color, glow: 0.6f).At(at, new Vector3(lean, yaw, 0), size * height)
                .Lathe(5, new(0.1f, 0), new(0.19f, 0.24f), new(0.09f, 0.6f), new(0, 1));
        m.At(0, 0, 0);
    }

    /// <summary>Revolves a closed profile of (radius, height) points, listed clockwise, through a range of yaws.</summary>
    public static void AddRevolved(MeshBuilder m, Vector2[] profile, int segments, float fromYaw = 0, float toYaw = 360)
    {
        var isClosed = toYaw - fromYaw >= 360;
        m.Loft([.. Enumerable.Range(0, isClosed ? segments : segments + 1).Select(i =>
        {
            var rotation = Maths.Euler(0, float.Lerp(fromYaw, toYaw, (float)i / segments), 0);
            return Enumerable.Reverse(profile).Select(p => rotation.Rotate(new Vector3(0, p.Y, p.X))).ToArray();
        })], isClosed);
    }
}
