namespace Content;

public static class FarJibPiece
{
    /// <summary>A crane with its bell, larger than life and far away, as scenery. The position is the foot of its mast.</summary>
    public static void FarJib(this Kit kit, Vector3 at, float yaw, float scale)
    {
        const float ChainMetres = 5;
        var scenery = kit.Shadowless();
        var tip = new Vector3(6, 10, 0);
        scenery.AddStaticMesh(scenery.Put("FarJib", at, yaw, o => o.Transform.LocalScale = new Vector3(scale)), m =>
        {
            JibPiece.AddCrane(m, kit.Palette, tip);
            m.Lacquer(kit.Palette.Accent).At(0, -14, 0).Prism(6, 0.5f, 14);
            JibPiece.AddCrossbar(m.From(tip), kit.Palette);
            JibPiece.AddBell(m.From(tip - Vector3.UnitY * ChainMetres), kit.Palette);
            // The links would be too small to be seen.
            foreach (var (from, to) in JibPiece.ChainsOf(ChainMetres)) m.Lacquer(Palette.Ink).At(0, 0, 0).Tube([from, to], 0.06f, 3);
        });
    }
}
