using static Content.Kit;

namespace Content;

static class KerbPiece
{
    /// <summary>A low stone edge.</summary>
    public static SceneObject Kerb(this Kit kit, Vector3 at, float width, float depth, float height = 0.24f) => kit.Put("Kerb", at, 0, o =>
    {
        AddSolidBox(o, new Vector3(0, height / 2, 0), new Vector3(width, height, depth));
        kit.AddStaticMesh(o, m => m.Paper(kit.Palette.Stone * 0.85f).At(0, height / 2, 0).Box(new Vector3(width, height, depth), 0.04f));
    });
}
