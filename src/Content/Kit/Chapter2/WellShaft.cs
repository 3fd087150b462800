using static Content.Kit;
using static Content.Masonry;

namespace Content;

/// <summary>The parts of a giant well. Angles are in degrees, from +x towards +z.</summary>
public static class WellShaftPiece
{
    const int Bays = 24;

    public static Vector3 Polar(float degrees, float radius) => Maths.Euler(0, 90 - degrees, 0).Forward() * radius;

    /// <summary>A round wall with a ring of niches on each storey, open to the daylight. The position is the centre of its base.</summary>
    public static void WellShaft(this Kit kit, Vector3 at, float radius, float storey, int storeys)
    {
        var height = storey * storeys;
        for (var i = 0; i < Bays; i++)
            kit.Put("ShaftWall", at, i * 360f / Bays, o =>
            {
                o.Add<NavArea>();
                AddSolidBox(o, new Vector3(0, height / 2, radius + 0.3f), new Vector3(MathF.Tau * radius / Bays + 0.3f, height, 1));
            });
        kit.AddShell(at, 0, m =>
        {
            AddCourses(m, kit.Palette, radius, height);
            m.Paper(Color.Hex("#FCE9C9"), glow: 1).At(0, height + 7, 0).Prism(Bays, radius * 0.5f, 0.2f);
            for (var level = 0; level < storeys; level++)
                for (var i = level % 2; i < Bays; i += 2)
                    AddNiche(m.From(Vector3.UnitY * (level * storey), new Vector3(0, i * 360f / Bays, 0)), kit.Palette, radius,
                        isLit: (i / 2 + level) % 3 == 0);
        });
    }

    /// <summary>A curved balcony on corbels. The position is the centre of its arc, at the height of its floor.</summary>
    public static void Gallery(this Kit kit, Vector3 at, float inner, float outer, float from, float to)
    {
        var sectors = (int)MathF.Round((to - from) / 9);
        for (var i = 0; i < sectors; i++)
        {
            float a = float.Lerp(from, to, (float)i / sectors), b = float.Lerp(from, to, (i + 1f) / sectors);
            Vector3[] Outline(float y) =>
                [.. new[] { Polar(a, inner), Polar(a, outer), Polar(b, outer), Polar(b, inner) }.Select(p => p with { Y = y })];
            kit.PutGround("Gallery", at, 0, o =>
            {
                o.Add(new HullCollider { Mesh = new MeshBuilder().Loft([Outline(-0.6f), Outline(0)]).Build("Gallery") });
                kit.AddStaticMesh(o, m =>
                {
                    m.Paper(kit.Palette.Stone * 0.7f).Loft([Outline(-0.6f), Outline(-0.03f)]);
                    AddSector(m, kit.Palette, inner, outer, a, b);
                });
            });
        }
    }

    /// <summary>A bucket the size of a room, with a lid to put things on. The position is the centre of the lid.</summary>
    public static void WellBucket(this Kit kit, Vector3 at, float chain)
    {
        const float Radius = 2.4f, Height = 2.6f, Bail = 3.6f;
        kit.Put("Bucket", at, 0, o =>
        {
            o.Add(new HullCollider
            {
                Mesh = new MeshBuilder().At(0, -Height, 0).Prism(14, 1.9f, Height, top: Radius / 1.9f)
                .Build("Bucket")
            });
            o.Add<NavArea>();
            kit.AddStaticMesh(o, m =>
            {
                m.Paper(Palette.Wood * 1.2f).At(0, -Height, 0).Prism(14, 1.9f, Height, top: Radius / 1.9f).Lacquer(Palette.Gold);
                foreach (var depth in (ReadOnlySpan<float>)[0.04f, 0.5f, 0.92f])
                    SpiritShapes.AddRing(m.At(0, -Height * depth, 0), float.Lerp(Radius, 1.9f, depth), 0.26f, 0.16f, 14);
                AddArch(m.Lacquer(Palette.Ink), default, Radius, Bail, new(0.26f, 0.2f), stones: 10);
            });
        });
        kit.Chain(at + Vector3.UnitY * Bail, at + new Vector3(0, chain, 0.01f), sag: 0, size: 1.5f);
    }

    /// <summary>Courses of stone that close into a dome at the top.</summary>
    static void AddCourses(MeshBuilder m, Palette palette, float radius, float height)
    {
        const float Course = 1, Stone = 360f / 48;
        const int DomeCourses = 7;
        var courses = (int)(height / Course);
        float RadiusAt(int course) => radius * (1 - 0.55f * MathF.Pow(MathF.Max(course - courses, 0) / DomeCourses, 2));
        for (var course = 0; course < courses + DomeCourses; course++)
            for (var a = course < courses ? course % 2 * Stone / 2 : 0; a < 360; a += Stone)
            {
                // Courses overlap, because the corners of one fall on the flat faces of the next.
                Vector3 Corner(float angle, int row) =>
                    Polar(angle, RadiusAt(row) + 0.1f) with { Y = row * Course + (row > course ? 0.08f : -0.08f) };
                var color = course % 7 == 5 ? palette.Glaze : palette.Stone * (0.75f + 0.3f * course / courses);
                m.Paper(color * m.RandomRange(0.9f, 1.1f)).FaceTowards(-Polar(a, 1),
                    Corner(a, course), Corner(a + Stone, course), Corner(a + Stone, course + 1), Corner(a, course + 1));
            }
    }

    static void AddNiche(MeshBuilder m, Palette palette, float radius, bool isLit)
    {
        const float HalfWidth = 1, Sill = 1.4f, Springing = 3.4f;
        var z = radius - 0.06f;
        Vector3[] arch = [.. Enumerable.Range(0, 6).Select(i => OnArch(HalfWidth, HalfWidth, i / 5f) + new Vector3(0, Springing, z))];
        m.Paper(isLit ? palette.Light : Palette.Ink, isLit ? 0.55f : 0)
            .FaceTowards(-Vector3.UnitZ, [new(HalfWidth, Sill, z), .. arch, new(-HalfWidth, Sill, z)]);
        AddArch(m.Paper(palette.Clay), new(0, Springing, z), HalfWidth + 0.1f, HalfWidth + 0.1f, new(0.4f, 0.36f), stones: 5);
        m.At(0, Sill, z).Box(new Vector3(2 * HalfWidth + 0.6f, 0.26f, 0.5f));
        m.Paper(Palette.Ink).At(0, 2.9f, z).Box(new Vector3(0.1f, 3, 0.1f)).At(0, Springing, z).Box(new Vector3(2, 0.1f, 0.1f));
    }

    /// <summary>A sector's slabs, its kerb with a post, and the corbel below.</summary>
    static void AddSector(MeshBuilder m, Palette palette, float inner, float outer, float from, float to)
    {
        const int Rings = 7;
        const float JointDegrees = 0.12f, Joint = 0.03f;
        for (var ring = 0; ring < Rings; ring++)
        {
            float near = float.Lerp(inner, outer, (float)ring / Rings) + Joint, far = float.Lerp(inner, outer, (ring + 1f) / Rings) - Joint;
            float a = from + JointDegrees, b = to - JointDegrees;
            var color = ring == Rings / 2 ? Color.Lerp(palette.Stone, palette.Clay, 0.6f) : palette.Stone;
            m.Paper(color * m.RandomRange(0.92f, 1.12f))
                .FaceTowards(Vector3.UnitY, Polar(a, near), Polar(a, far), Polar(b, far), Polar(b, near));
        }

        var post = Polar(from, inner);
        m.Paper(palette.Clay).Beam(post - Vector3.UnitY * 0.25f, Polar(to, inner) - Vector3.UnitY * 0.25f, new(0.4f, 0.8f), bevel: 0.05f);
        m.Beam(Polar(from, inner + 3) - Vector3.UnitY * 0.6f, Polar(from, outer) - Vector3.UnitY * 2.4f, new(0.4f, 0.5f));
        m.Lacquer(palette.Glaze).At(post.X, 0.1f, post.Z).Lathe(6, new(0.12f, 0), new(0.18f, 0.2f), new(0.07f, 0.45f), new(0.12f, 0.55f));
    }
}
