namespace Content;

/// <summary>Arches and shells that the cistern pieces share.</summary>
static class Masonry
{
    public const int DomeCourses = 7;

    /// <summary>A point in the XZ plane. The angle runs from +x towards +z.</summary>
    public static Vector3 Polar(float degrees, float radius) => Maths.Polar(90 - degrees, radius);

    /// <summary>A point on a half ellipse in the XY plane; <paramref name="t"/> runs from 0 on the right to 1 on the left.</summary>
    public static Vector3 OnArch(float halfSpan, float rise, float t) =>
        new(MathF.Cos(t * MathF.PI) * halfSpan, MathF.Sin(t * MathF.PI) * rise, 0);

    /// <summary>An arch of single stones in the XY plane. The section is their depth along z and their thickness.</summary>
    public static void AddArch(MeshBuilder m, Vector3 center, float halfSpan, float rise, Vector2 section, int stones)
    {
        m.At(center);
        for (var i = 0; i < stones; i++)
        {
            // Every other stone stands proud, which shows the joints.
            var z = Vector3.UnitZ * (section.X / 2 + i % 2 * 0.025f);
            Vector3[] Joint(float t)
            {
                var inner = OnArch(halfSpan - section.Y / 2, rise - section.Y / 2, t / stones);
                var outer = OnArch(halfSpan + section.Y / 2, rise + section.Y / 2, t / stones);
                return [inner - z, outer - z, outer + z, inner + z];
            }
            m.Loft([Joint(i), Joint(i + 1)]);
        }
    }

    /// <summary>
    /// The opening of a round arch, as one face that stands on the position. <paramref name="facing"/> is a sign along z.
    /// </summary>
    public static void AddArchPane(MeshBuilder m, Vector3 at, float halfWidth, float springing, int facing = -1) =>
        m.At(at).FaceTowards(Vector3.UnitZ * facing,
        [
            new(halfWidth, 0, 0),
            .. Enumerable.Range(0, 8).Select(i => OnArch(halfWidth, halfWidth, i / 7f) + Vector3.UnitY * springing),
            new(-halfWidth, 0, 0),
        ]);

    /// <summary>
    /// The inside of a round wall that closes into a dome with a wide eye. Its stones lighten upwards, and every seventh course is glazed.
    /// </summary>
    public static void AddRotunda(MeshBuilder m, Palette palette, float radius, int courses, float courseMetres)
    {
        const float Stone = 360f / 48;
        float RadiusAt(int course) => radius * DomeTaper(course - courses);
        for (var course = 0; course < courses + DomeCourses; course++)
            for (var a = course < courses ? course % 2 * Stone / 2 : 0; a < 360; a += Stone)
            {
                // Courses overlap, because the corners of one fall on the flat faces of the next.
                Vector3 Corner(float angle, int row) =>
                    Polar(angle, RadiusAt(row) + 0.1f) with { Y = (row + (row > course ? 0.08f : -0.08f)) * courseMetres };
                var height = (float)course / courses;
                var color = course % 7 == 5 ? palette.Glaze : Color.Lerp(palette.Ground, palette.Stone * 1.15f, height * 1.6f);
                m.Paper(color * m.RandomRange(0.88f, 1.12f), glow: 0.16f * height * height).FaceTowards(-Polar(a, 1),
                    Corner(a, course), Corner(a + Stone, course), Corner(a + Stone, course + 1), Corner(a, course + 1));
            }
        m.Paper(Color.Hex("#FCE9C9"), glow: 1).At(0, (courses + DomeCourses) * courseMetres, 0).Prism(24, radius * 0.5f, 0.2f).At(0, 0, 0);
    }

    /// <summary>The radius of a rotunda's dome at a course above its wall, as a fraction of the wall's.</summary>
    public static float DomeTaper(float course) => 1 - 0.55f * MathF.Pow(MathF.Max(course, 0) / DomeCourses, 2);

    /// <summary>A lit half-round window with spokes, standing on the position.</summary>
    public static void AddFanlight(MeshBuilder m, Palette palette, Vector3 at, float radius)
    {
        const int Panes = 7;
        AddArch(m.Paper(palette.Clay), at, radius, radius, new(0.7f, 0.4f), Panes);
        for (var i = 0f; i < Panes; i++)
        {
            Vector3 from = OnArch(radius, radius, i / Panes), to = OnArch(radius, radius, (i + 1) / Panes);
            m.Paper(palette.Light, 0.55f);
            foreach (var side in Kit.Sides)
            {
                var offset = Vector3.UnitZ * (side * 0.24f);
                m.FaceTowards(offset, offset, from + offset, to + offset);
            }

            if (i > 0) m.Lacquer(Palette.Ink).Beam(default, from, new(0.56f, 0.07f));
        }
    }

    /// <summary>A convex polygon of either winding, seen from the side that <paramref name="direction"/> points to.</summary>
    public static MeshBuilder FaceTowards(this MeshBuilder m, Vector3 direction, params Vector3[] corners)
    {
        if (Vector3.Dot(Vector3.Cross(corners[1] - corners[0], corners[2] - corners[0]), direction) < 0) Array.Reverse(corners);
        return m.Face(corners);
    }

    /// <summary>A kit for roofs and far scenery. Its meshes cast no shadow, so the sun still reaches the floor below them.</summary>
    public static Kit Shadowless(this Kit kit)
    {
        var root = kit.Root.Transform.Find("Shadowless")?.Object
            ?? kit.Put("Shadowless", default, 0, o => o.Add(new StaticBatch { IsBackdrop = true }));
        return new Kit(root, kit.Palette, kit.Seed);
    }

    /// <summary>Adds a shadowless static mesh at a position.</summary>
    public static void AddShell(this Kit kit, Vector3 at, float yaw, Action<MeshBuilder> shape)
    {
        var shells = kit.Shadowless();
        shells.AddStaticMesh(shells.Put("Shell", at, yaw), shape);
    }
}
