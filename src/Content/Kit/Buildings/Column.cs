namespace Content;

public static class ColumnPiece
{
    /// <summary>A round pillar; a broken one is shorter and has a jagged top.</summary>
    public static SceneObject Column(this Kit kit, Vector3 at, float height = 3.4f, float radius = 0.34f, bool isBroken = false) =>
        kit.Put("Column", at, 0, o =>
        {
            o.Add(new CapsuleCollider { Radius = radius, Height = height + 2 * radius, Center = new Vector3(0, height / 2, 0) });
            kit.AddStaticMesh(o, m =>
            {
                m.Paper(kit.Palette.Stone * 0.8f).At(0, 0, 0, new Vector3(0, 22.5f, 0)).Prism(8, radius * 1.5f, 0.24f, 0.05f);
                m.Paper(kit.Palette.Stone).At(0, 0.24f, 0, new Vector3(0, m.RandomRange(0, 45), isBroken ? m.RandomRange(-2, 2) : 0));
                if (isBroken)
                {
                    AddBrokenShaft(m, radius, height);
                    return;
                }
                m.Lathe(10, new(radius, 0), new(radius * 1.04f, height * 0.35f),
                    new(radius * 0.82f, height - 0.5f), new(radius * 1.2f, height - 0.3f));
                m.Paper(kit.Palette.Stone * 0.8f).At(0, height - 0.2f, 0).Box(new Vector3(radius * 2.9f, 0.2f, radius * 2.9f), 0.04f);
            });
        });

    /// <summary>A shaft snapped off at a slant. Its rim is splintered, and the break slopes down to the middle.</summary>
    static void AddBrokenShaft(MeshBuilder m, float radius, float height)
    {
        const int Corners = 10;
        var breakHeight = height * 0.75f;
        Vector3[] foot = new Vector3[Corners], rim = new Vector3[Corners], core = new Vector3[Corners];
        for (var i = 0; i < Corners; i++)
        {
            var (sin, cos) = MathF.SinCos(MathF.Tau * i / Corners);
            var splinter = i % 2 == 0 ? m.RandomRange(0.3f, 0.9f) : 0;
            foot[i] = new Vector3(cos, 0, sin) * radius;
            rim[i] = foot[i] with { Y = breakHeight + (cos * 0.7f + splinter) * radius };
            core[i] = new Vector3(0, breakHeight, 0);
        }
        m.Loft([foot, rim, core]);
    }
}
