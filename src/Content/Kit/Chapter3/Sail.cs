using static Content.Kit;

namespace Content;

public static class SailPiece
{
    const int Panels = 5;

    /// <summary>A mast with a battened sail that bellies towards +z, stayed by ropes.</summary>
    public static SceneObject Sail(this Kit kit, Vector3 at, float height, float yaw = 0) => kit.Put("Sail", at, yaw, o =>
    {
        AddSolidBox(o, new Vector3(0, 1.5f, 0), new Vector3(0.4f, 3, 0.4f));
        kit.AddStaticMesh(o, m => AddSail(m, kit.Palette, height));
    });

    internal static void AddSail(MeshBuilder m, Palette palette, float height)
    {
        var top = new Vector3(0, height, 0);
        m.Paper(palette.Stone * 0.8f).At(0, 0, 0).Prism(6, height * 0.04f, height * 0.03f, 0.04f);
        m.Lacquer(palette.Accent).Prism(6, height * 0.014f, height * 1.08f, top: 0.4f);
        m.Paper(Palette.Ink).Tube([top, Batten(0, 1)], height * 0.002f, 3).Tube([top, new(-height * 0.12f, 0, 0)], height * 0.002f, 3);
        for (var i = 0; i < Panels; i++)
        {
            m.Paper(i == 1 ? palette.Glaze : Palette.Paper, glow: 0.15f);
            for (var strip = 0; strip < 3; strip++)
            {
                Vector3[] quad =
                    [Batten(i, strip / 3f), Batten(i + 1, strip / 3f), Batten(i + 1, (strip + 1) / 3f), Batten(i, (strip + 1) / 3f)];
                m.Face(quad).Face(quad[3], quad[2], quad[1], quad[0]);
            }
        }
        m.Lacquer(Palette.Ink);
        for (var i = 0; i <= Panels; i++) m.Tube([Batten(i, 0), Batten(i, 1 / 3f), Batten(i, 2 / 3f), Batten(i, 1)], height * 0.004f, 3);

        // The battens fan out: the upper ones are shorter and steeper.
        Vector3 Batten(int index, float along)
        {
            var up = (float)index / Panels;
            var length = 0.56f - 0.24f * up * up;
            var belly = 0.07f * MathF.Sin(along * MathF.PI);
            return new Vector3((along - 0.15f) * length, 0.3f + 0.58f * up + 0.2f * up * along, belly + 0.02f) * height;
        }
    }
}
