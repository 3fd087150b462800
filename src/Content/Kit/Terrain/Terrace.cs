using static Content.Stonework;

namespace Content;

public static class TerracePiece
{
    /// <summary>A round floor, paved in concentric rings.</summary>
    public static SceneObject Terrace(this Kit kit, Vector3 at, float radius) => kit.PutStoneGround("Terrace", at, 0, o =>
    {
        var body = new MeshBuilder().At(0, -0.3f, 0).Prism(20, radius, 0.3f).Build("Terrace");
        o.Add(new HullCollider { Mesh = body });
        kit.AddStaticMesh(o, m =>
        {
            m.Paper(kit.Palette.Stone * 0.72f).UnderJoints(kit.Palette.Stone * 0.97f, JointWidth)
                .At(0, -0.3f, 0).Prism(28, radius, 0.3f - JointWidth);
            m.Paper(kit.Palette.Accent).At(0, -JointWidth, 0).Prism(12, 0.5f, JointWidth, 0.02f);
            var rings = Math.Max((int)MathF.Round(radius / 1.05f), 1);
            for (var ring = 0; ring < rings; ring++)
            {
                var inner = 0.55f + (radius - 0.55f) * ring / rings;
                var outer = 0.55f + (radius - 0.55f) * (ring + 1) / rings - JointWidth;
                var count = (int)MathF.Round(MathF.Tau * outer / 1.5f);
                for (var i = 0; i < count; i++)
                    AddWedge(m.Paper(kit.Palette.Stone), inner, outer, (i + ring * 0.4f) / count, (i + 1 + ring * 0.4f) / count);
            }
        });
    });

    /// <summary>
    /// One slab of a ring, between two radii and two angles given as fractions of a full circle. It has only an upper face: where a low
    /// sun lights the floor, sides would show as dark dashes.
    /// </summary>
    static void AddWedge(MeshBuilder m, float inner, float outer, float from, float to)
    {
        const float Inset = JointWidth / 2;
        var middle = (from + to) / 2;
        // The first corner sees all others, since the inner edge is hollow.
        m.At(0, m.RandomRange(-0.012f, 0), 0).FaceTowards(Vector3.UnitY,
            At(inner + Inset, middle, 0), At(inner + Inset, from, 1), At(outer - Inset, from, 1), At(outer - Inset, middle, 0),
            At(outer - Inset, to, -1), At(inner + Inset, to, -1));

        static Vector3 At(float radius, float fraction, float side)
        {
            var (sin, cos) = MathF.SinCos(fraction * MathF.Tau + side * Inset / radius);
            return new Vector3(cos * radius, 0, sin * radius);
        }
    }
}
