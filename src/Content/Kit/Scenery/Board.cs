using static Content.Kit;

namespace Content;

public static class BoardPiece
{
    /// <summary>A dark board on two posts that shows a caption.</summary>
    public static SceneObject Board(this Kit kit, Vector3 at, string captionId, float width = 2.2f, float height = 1.1f, float yaw = 0) =>
        kit.Put("Board", at, yaw, o =>
        {
            var middle = 0.75f + height / 2;
            AddSolidBox(o, new Vector3(0, (0.75f + height) / 2, 0), new Vector3(width, 0.75f + height, 0.14f));
            kit.AddStaticMesh(o, m =>
            {
                m.Lacquer(kit.Palette.Accent);
                foreach (var side in Sides) m.At(side * (width / 2 - 0.16f), 0, 0.05f).Prism(6, 0.07f, middle + height / 2 - 0.1f);
                m.Lacquer(Palette.Gold).At(0, middle, 0).Box(new Vector3(width + 0.07f, height + 0.07f, 0.07f), 0.02f);
                m.Slate().At(0, middle, -0.02f).Box(new Vector3(width, height, 0.08f), 0.02f);
                m.Lacquer(Palette.Ink).At(0, middle + height / 2 + 0.06f, 0).Roof(width + 0.5f, 0.5f, 0.2f, 0.06f, 0.05f);
            });
            var text = o.Child("Text", t => t.Transform.LocalPosition = new Vector3(0, middle, -0.07f)).Add(new TextMesh
            {
                Layout = new Vector2(width - 0.3f, height - 0.2f),
            });
            o.Add(new Sign { Captions = AddCaption(o, captionId, text), IsInstruction = true });
        });
}
