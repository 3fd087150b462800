using static Content.Kit;
using static Content.Masonry;

namespace Content;

/// <summary>The parts of a giant well. Angles are in degrees, from +x towards +z.</summary>
public static class WellShaftPiece
{
    const int Bays = 24;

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
            AddRotunda(m, kit.Palette, radius, courses: (int)height, courseMetres: 1);
            AddRoots(m, radius, height);
            for (var level = 0; level < storeys; level++)
                for (var i = level % 2; i < Bays; i += 2)
                    AddNiche(m.From(Vector3.UnitY * (level * storey), new Vector3(0, i * 360f / Bays, 0)), kit.Palette, radius,
                        kind: (i / 2 + level) % 3);
        });
        kit.LightShaft(at + Vector3.UnitY * 2, radius: 5.5f, height + 5, Color.Hex("#FFE9C0"));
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
            kit.PutStoneGround("Gallery", at, 0, o =>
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
            MeshBuilder Tub(MeshBuilder m) => m.At(0, -Height, 0).Prism(14, 1.9f, Height, top: Radius / 1.9f);
            o.Add(new HullCollider { Mesh = Tub(new MeshBuilder()).Build("Bucket") });
            o.Add<NavArea>();
            kit.AddStaticMesh(o, m =>
            {
                Tub(m.Paper(Palette.Wood * 1.2f)).Lacquer(Palette.Gold);
                foreach (var depth in (ReadOnlySpan<float>)[0.04f, 0.5f, 0.92f])
                    SpiritShapes.AddRing(m.At(0, -Height * depth, 0), float.Lerp(Radius, 1.9f, depth), 0.26f, 0.16f, 14);
                AddArch(m.Lacquer(Palette.Ink), default, Radius, Bail, new(0.26f, 0.2f), stones: 10);
            });
        });
        kit.Chain(at + Vector3.UnitY * Bail, at + new Vector3(0, chain, 0.01f), sag: 0, size: 1.5f);
    }

    /// <summary>Dry roots that have come in through the dome and creep down the wall.</summary>
    static void AddRoots(MeshBuilder m, float radius, float height)
    {
        for (var degrees = 7.5f; degrees < 360; degrees += 30)
            Grow(degrees, height + DomeCourses, thickness: m.RandomRange(0.4f, 0.62f), drift: 0);

        void Grow(float degrees, float y, float thickness, float drift)
        {
            Vector3 At() => Polar(degrees, radius * DomeTaper(y - height) - 0.1f) with { Y = y };
            for (; thickness > 0.05f && y > 3; thickness -= 0.02f)
            {
                var from = At();
                drift = 0.6f * drift + m.RandomRange(-0.8f, 0.8f);
                degrees += drift;
                y -= 0.9f;
                m.Paper(Palette.Wood * 0.9f).Tube([from + Vector3.UnitY * 0.1f, At()], thickness, 4);
                if (thickness > 0.2f && m.RandomRange(0, 1) < 0.2f) Grow(degrees, y, thickness * 0.5f, m.RandomRange(-5, 5));
            }
        }
    }

    /// <summary>Kind 0 is a lit window, 1 a shuttered one, and 2 a recess with pots.</summary>
    static void AddNiche(MeshBuilder m, Palette palette, float radius, int kind)
    {
        const float HalfWidth = 1, Sill = 1.4f, Springing = 3.4f;
        var z = radius - 0.06f;
        var pane = kind switch { 0 => palette.Light, 1 => palette.Glaze, _ => palette.Stone * 0.4f };
        AddArchPane(m.Paper(pane, kind == 0 ? 0.5f : 0), new(0, Sill, z), HalfWidth, Springing - Sill);
        AddArch(m.Paper(palette.Clay), new(0, Springing, z), HalfWidth + 0.1f, HalfWidth + 0.1f, new(0.4f, 0.36f), stones: 7);
        m.At(0, Sill, z).Box(new Vector3(2 * HalfWidth + 0.8f, 0.26f, 0.9f));
        foreach (var side in Sides)
        {
            m.Paper(palette.Stone * 1.2f).At(side * (HalfWidth + 0.1f), (Sill + Springing) / 2, z)
                .Box(new Vector3(0.3f, Springing - Sill, 0.3f));
            if (kind == 2) JarPiece.AddPot(m.At(side * 0.45f, Sill + 0.1f, z - 0.1f), palette, 1.3f + side * 0.2f);
            else m.Paper(Palette.Ink).At(0, 2.9f + side * 0.5f, z).Box(new Vector3(2 * HalfWidth, 0.1f, 0.1f));
        }
        if (kind != 2) m.At(0, 2.9f, z).Box(new Vector3(0.1f, 3, 0.1f));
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
