namespace Content;

static class PedestalPiece
{
    /// <summary>A low disc that marks where a statue belongs. It has no collider.</summary>
    public static SceneObject Pedestal(this Kit kit, Vector3 at) => kit.Put("Pedestal", at, 0, o => kit.AddStaticMesh(o, m =>
        m.Paper(kit.Palette.Stone * 0.7f).Prism(12, 0.75f, 0.05f, 0.02f)
            .Lacquer(kit.Palette.Accent).At(0, 0.04f, 0).Prism(12, 0.5f, 0.02f)));
}
