namespace Content;

public static class ColumnPiece
{
    /// <summary>A round pillar; a broken one is shorter and has a slanted top.</summary>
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
                    m.Lathe(10, new(radius, 0), new(radius * 0.95f, height * 0.6f))
                        .At(radius * 0.12f, 0.24f + height * 0.6f, 0, new Vector3(0, m.RandomRange(0, 360), 14));
                    m.Lathe(10, new(radius * 0.94f, -0.1f), new(radius * 0.9f, height * 0.2f), new(radius * 0.35f, height * 0.27f));
                    return;
                }
                m.Lathe(10, new(radius, 0), new(radius * 1.04f, height * 0.35f),
                    new(radius * 0.82f, height - 0.5f), new(radius * 1.2f, height - 0.3f));
                m.Paper(kit.Palette.Stone * 0.8f).At(0, height - 0.2f, 0).Box(new Vector3(radius * 2.9f, 0.2f, radius * 2.9f), 0.04f);
            });
        });
}
