using static Content.Kit;

namespace Content;

public static class PlaquePiece
{
    /// <summary>A slanted plate with a caption, low enough not to hide what it describes.</summary>
    public static SceneObject Plaque(this Kit kit, Vector3 at, string captionId, float yaw = 0) => kit.Put("Plaque", at, yaw, o =>
    {
        const float Height = 0.86f;
        const float TiltDegrees = 28;
        var size = new Vector2(1.9f, 0.66f);
        AddSolidBox(o, new Vector3(0, Height / 2, 0.1f), new Vector3(size.X, Height, 0.4f));
        kit.AddStaticMesh(o, m =>
        {
            foreach (var side in Sides)
            {
                m.Paper(kit.Palette.Stone * 0.75f).At(side * 0.55f, 0, 0.12f).Prism(6, 0.15f, 0.1f, 0.02f);
                m.Lacquer(kit.Palette.Accent).At(side * 0.55f, 0.06f, 0.12f).Prism(6, 0.05f, Height - 0.05f);
            }
            m.Lacquer(Palette.Gold)
                .At(0, Height, 0, new Vector3(TiltDegrees, 0, 0)).Box(new Vector3(size + new Vector2(0.06f), 0.06f), 0.02f);
            m.Slate().At(0, Height + 0.01f, -0.02f, new Vector3(TiltDegrees, 0, 0)).Box(new Vector3(size, 0.06f), 0.02f);
        });
        var label = o.Child("Text", t =>
        {
            t.Transform.LocalPosition = new Vector3(0, Height + 0.04f, -0.06f);
            t.Transform.LocalRotation = Maths.Euler(TiltDegrees, 0, 0);
        });
        var text = label.Add(new TextMesh { Layout = size - new Vector2(0.14f, 0.1f) });
        o.Add(new Sign { Captions = AddCaption(o, captionId, text), IsInstruction = true });
    });
}
