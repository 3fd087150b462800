using static Content.Kit;

namespace Content;

static class ShieldWallPiece
{
    /// <summary>A wall that enemy attacks wear down.</summary>
    public static SceneObject ShieldWall(this Kit kit, Vector3 at, float yaw = 0, float width = 1.9f, float height = 1.7f) =>
        kit.Put("ShieldWall", at, yaw, o =>
        {
            o.Tag = Const.TagShieldWall;
            AddSolidBox(o, new Vector3(0, height / 2, 0), new Vector3(width, height, 0.3f));
            kit.AddDynamicMesh(o, m =>
            {
                m.Paper(kit.Palette.Stone * 0.8f).At(0, height / 2, 0).Box(new Vector3(width, height, 0.26f), 0.05f).Lacquer(Palette.Ink);
                foreach (var y in (ReadOnlySpan<float>)[0.15f, 0.85f])
                    m.At(0, height * y, 0).Box(new Vector3(width + 0.06f, 0.14f, 0.34f), 0.02f);
                m.Lacquer(Palette.Gold).At(0, height / 2, 0, new Vector3(90, 0, 0)).Prism(8, 0.34f, 0.19f, 0.04f)
                    .At(0, height / 2, 0, new Vector3(-90, 0, 0)).Prism(8, 0.34f, 0.19f, 0.04f);
            });
        });
}
