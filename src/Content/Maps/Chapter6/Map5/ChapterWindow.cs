using static Content.KilnShapes;
using static Engine.Maths;

namespace Content;

/// <summary>Stained glass that shows a chapter's sky, sun and hills. It stays dark until the chapter's shard is in place.</summary>
static class ChapterWindow
{
    const float Width = 3.8f, Height = 6.6f, Lead = 0.05f;

    /// <summary>Builds one window at each pose. Returns the inactive object that lights them.</summary>
    public static SceneObject Build(Kit kit, int chapter, params (Vector3 At, float Yaw)[] poses)
    {
        kit.AddShell(default, yaw: 0, m => AtEachPose(m, z: 0, () =>
        {
            AddLancet(m.Paper(Porcelain * 0.8f, 0.1f).At(0, -0.25f, 0.04f), Width + 0.6f, Height + 0.7f);
            AddLancet(m.Paper(Palette.Ink).At(0, -0.08f, 0.02f), Width + 0.16f, Height + 0.2f);
            AddGlass(m, chapter, brightness: 0.4f, glow: 0.1f);
        }));
        return kit.Put("LitWindows", default, 0, o =>
        {
            o.SetActive(false);
            kit.AddDynamicMesh(o, m => AtEachPose(m, z: -0.06f, () => AddGlass(m, chapter, brightness: 0.9f, glow: 0.6f))).CastsShadow =
                false;
        });

        void AtEachPose(MeshBuilder m, float z, Action shape)
        {
            foreach (var (at, yaw) in poses)
            {
                m.From(at + Polar(yaw, z), new Vector3(0, yaw, 0));
                shape();
            }
        }
    }

    static void AddGlass(MeshBuilder m, int chapter, float brightness, float glow)
    {
        const int Rows = 4, Columns = 4;
        const float HeadMetres = Width * 0.9f, Pane = Width / Columns, RowMetres = (Height - HeadMetres) / Rows;
        var palette = Palette.Of(chapter);
        var color = BowlModel.ColorOf(chapter);
        AddLancet(m.Paper(color * brightness, glow).At(0, Height - HeadMetres + Lead, 0), Width, HeadMetres);
        m.Paper(Palette.Ink).At(0, Height - HeadMetres * 0.6f, 0, Kit.FaceFront).Prism(12, 0.85f, 0.015f);
        m.Paper(Palette.PaleGold * brightness, glow).Prism(12, 0.75f, 0.03f);

        // Each pane is cut along a diagonal, so that the lower ones join into a range of hills.
        Color[] bands = [palette.Glaze, palette.Ground, palette.Leaf, palette.Weather.SkyHorizon, color];
        for (var row = 0; row < Rows; row++)
            for (var column = 0; column < Columns; column++)
            {
                float x = Pane / 2 - Lead, top = RowMetres - Lead;
                Vector3 lowLeft = new(-x, Lead, 0), highLeft = new(-x, top, 0), highRight = new(x, top, 0), lowRight = new(x, Lead, 0);
                var rises = column % 2 == 0;
                m.At((column + 0.5f) * Pane - Width / 2, row * RowMetres, 0);
                m.Paper(bands[row] * brightness, glow).Face(lowLeft, rises ? highRight : highLeft, lowRight);
                m.Paper(bands[row + 1] * brightness, glow).Face(highLeft, highRight, rises ? lowLeft : lowRight);
            }
    }
}
