namespace Content;

/// <summary>Arches and shells that the cistern pieces share.</summary>
static class Masonry
{
    /// <summary>A point on a half ellipse in the XY plane; <paramref name="t"/> runs from 0 on the right to 1 on the left.</summary>
    public static Vector3 OnArch(float halfSpan, float rise, float t) =>
        new(MathF.Cos(t * MathF.PI) * halfSpan, MathF.Sin(t * MathF.PI) * rise, 0);

    /// <summary>An arch of single stones in the XY plane. The section is their depth along z and their thickness.</summary>
    public static void AddArch(MeshBuilder m, Vector3 center, float halfSpan, float rise, Vector2 section, int stones)
    {
        m.At(center.X, center.Y, center.Z);
        for (var i = 0f; i < stones; i++)
        {
            Vector3 from = OnArch(halfSpan, rise, i / stones), to = OnArch(halfSpan, rise, (i + 1) / stones);
            // Longer than the chord, which closes the joints on the outside; alternate depths keep the overlaps from flickering.
            var overlap = (to - from).Normalized() * (section.Y * 1.4f / stones);
            m.Beam(from - overlap, to + overlap, section + new Vector2(i % 2 * 0.05f, 0));
        }
    }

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
            ?? kit.Put("Shadowless", default, 0, o => o.Add(new StaticBatch { CellSize = 1000, IsBackdrop = true }));
        return new Kit(root, kit.Palette, kit.Seed);
    }

    /// <summary>Adds a shadowless static mesh at a position.</summary>
    public static void AddShell(this Kit kit, Vector3 at, float yaw, Action<MeshBuilder> shape)
    {
        var shells = kit.Shadowless();
        shells.AddStaticMesh(shells.Put("Shell", at, yaw), shape);
    }
}
