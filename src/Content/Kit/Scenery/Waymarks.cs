namespace Content;

public static class WaymarksPiece
{
    /// <summary>
    /// A trail of cairns that leads to a secret target. Each has a stake with a pointer in the target's red and white, aimed at the next
    /// cairn or, on the last, at the target.
    /// </summary>
    public static void Waymarks(this Kit kit, SceneObject secret, params Vector3[] feet)
    {
        foreach (var (foot, next) in feet.Zip([.. feet[1..], secret.Transform.LocalPosition]))
            kit.Put("Waymark", foot, 0, o => kit.AddStaticMesh(o, m => AddWaymark(m, kit.Palette, (next - foot - Tip).Normalized())));
    }

    static Vector3 Tip => Vector3.UnitY * 1.15f;

    static void AddWaymark(MeshBuilder m, Palette palette, Vector3 direction)
    {
        for (var i = 0; i < 3; i++)
            m.Paper(palette.Stone * (1.1f + i * 0.25f)).At(0, i * 0.17f - 0.05f, 0, new Vector3(0, i * 25, 0))
                .Prism(6, 0.34f - i * 0.09f, 0.17f, 0.03f);
        m.Lacquer(Palette.Ink).At(0, 0, 0).Prism(4, 0.03f, Tip.Y);
        var euler = (Maths.LookRotation(direction) * Maths.Euler(90, 0, 0)).ToEuler();
        m.Paper(Palette.Paper, glow: 0.2f).At(0, Tip.Y, 0, euler).Lathe(4, new(0, -0.3f), new(0.05f, -0.3f), new(0.05f, 0.15f));
        m.Paper(Palette.Red, glow: 0.2f).Lathe(4, new(0, 0.15f), new(0.13f, 0.15f), new(0, 0.48f));
    }
}
