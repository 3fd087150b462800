namespace Content;

public static class BannerPiece
{
    /// <summary>A long cloth on a pole.</summary>
    public static SceneObject Banner(this Kit kit, Vector3 at, float height = 3.4f, float yaw = 0) =>
        kit.Put("Banner", at, yaw, o => kit.AddStaticMesh(o, m =>
        {
            var cloth = height * 0.62f;
            m.Paper(kit.Palette.Stone * 0.75f).At(0, 0, 0).Prism(6, 0.18f, 0.16f, 0.03f);
            m.At(0.36f, height - 0.09f, 0, new Vector3(90, 0, 0)).Cloth(kit.Palette.Accent, cloth, 0.6f, 0.6f, 6);
            m.At(0.36f, height - 0.09f, -0.012f, new Vector3(90, 0, 0))
                .Cloth(Color.Lerp(kit.Palette.Stone, Color.White, 0.6f), cloth * 0.9f, 0.1f, 0.1f, 6);
            m.Lacquer(Palette.Ink).At(0, 0.1f, 0).Prism(6, 0.035f, height)
                .At(0.34f, height - 0.08f, 0).Box(new Vector3(0.78f, 0.04f, 0.04f));
            m.Lacquer(Palette.Gold).At(0, height + 0.1f, 0).Sphere(0.06f, 6);
        }));
}
