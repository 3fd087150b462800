using static Content.Kit;

namespace Content;

static class LookoutPiece
{
    /// <summary>A balcony on posts, with railings on all sides but the front. The position is its floor.</summary>
    public static SceneObject Lookout(this Kit kit, Vector3 at, float width = 4.4f, float depth = 3.4f) =>
        kit.PutGround("Lookout", at, 0, o =>
        {
            AddSolidBox(o, new Vector3(0, -0.12f, 0), new Vector3(width, 0.24f, depth));
            foreach (var side in Sides) AddSolidBox(o, new Vector3(side * width / 2, 0.5f, 0), new Vector3(0.12f, 1, depth));
            AddSolidBox(o, new Vector3(0, 0.5f, depth / 2), new Vector3(width, 1, 0.12f));
            kit.AddStaticMesh(o, m =>
            {
                m.Paper(Palette.Wood);
                for (var i = 0; i < 9; i++)
                    m.At(((i + 0.5f) / 9 - 0.5f) * width, -0.06f, 0).Box(new Vector3(width / 9 - 0.02f, 0.12f, depth), 0.015f);
                m.Lacquer(kit.Palette.Accent);
                foreach (var x in Sides)
                {
                    foreach (var z in Sides) m.At(x * (width / 2 - 0.1f), -at.Y, z * (depth / 2 - 0.1f)).Prism(8, 0.1f, at.Y + 1);
                    foreach (var y in (ReadOnlySpan<float>)[0.5f, 0.95f])
                        m.At(x * (width / 2 - 0.1f), y, 0).Box(new Vector3(0.07f, 0.07f, depth - 0.2f), 0.015f);
                }
                foreach (var y in (ReadOnlySpan<float>)[0.5f, 0.95f])
                    m.At(0, y, depth / 2 - 0.1f).Box(new Vector3(width - 0.2f, 0.07f, 0.07f), 0.015f);
                m.Lacquer(Palette.Ink).At(0, -0.18f, 0).Box(new Vector3(width + 0.1f, 0.14f, depth + 0.1f), 0.03f);
            });
        });
}
