using static Content.Kit;

namespace Content;

static class TrayPiece
{
    /// <summary>A table with a rim, and a trigger that detects objects on it.</summary>
    public static SceneObject Tray(this Kit kit, Vector3 at) => kit.Put("Tray", at, 0, o =>
    {
        AddSolidBox(o, new Vector3(0, 0.3f, 0), new Vector3(1.6f, 0.6f, 1.6f));
        foreach (var side in Sides)
        {
            AddSolidBox(o, new Vector3(side * 0.76f, 0.68f, 0), new Vector3(0.1f, 0.18f, 1.6f));
            AddSolidBox(o, new Vector3(0, 0.68f, side * 0.76f), new Vector3(1.6f, 0.18f, 0.1f));
        }
        AddTriggerBox(o, new Vector3(0, 0.95f, 0), new Vector3(1.3f, 0.6f, 1.3f));
        kit.AddStaticMesh(o, m =>
        {
            m.Paper(kit.Palette.Stone * 0.8f).At(0, 0.25f, 0).Box(new Vector3(1.2f, 0.5f, 1.2f), 0.05f).Lacquer(Palette.Ink).At(0, 0.54f, 0)
                .Box(new Vector3(1.6f, 0.12f, 1.6f), 0.03f);
            m.Lacquer(kit.Palette.Accent);
            foreach (var side in Sides)
            {
                m.At(side * 0.76f, 0.68f, 0).Box(new Vector3(0.1f, 0.18f, 1.62f), 0.02f);
                m.At(0, 0.68f, side * 0.76f).Box(new Vector3(1.62f, 0.18f, 0.1f), 0.02f);
            }
        });
    });
}
