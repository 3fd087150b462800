using static Content.Growth;

namespace Content;

public static class PodVinePiece
{
    /// <summary>
    /// A huge vine, as scenery. It rises out of the mist at the position and bends over in the direction of the yaw,
    /// hung with unripe pods.
    /// </summary>
    public static void PodVine(this Kit kit, Vector3 at, float yaw, float reach, float height) => kit.AddShell(at, yaw, m =>
    {
        var green = Color.Hex("#6F9448");
        var leaves = kit.Palette with { Leaf = green * 0.85f, Ground = green };
        Vector3 crest = new(0, height, reach * 0.35f), tip = new(0, height * 0.9f, reach);
        foreach (var side in Kit.Sides)
            AddRoot(m.Paper(green * (0.9f + side * 0.1f), glow: 0.1f), new(side, -20, 0), new(side * -5, 0, -3), new(side * 3, height, -3),
                crest, 1.3f, 0.6f);
        AddRoot(m, crest, crest + Vector3.UnitZ * reach * 0.2f, tip + new Vector3(0, 1, -reach * 0.2f), tip, 0.7f, 0.2f);
        m.Tube([.. Enumerable.Range(0, 18).Select(Tendril)], 0.16f, 5);
        for (var i = 0; i < 4; i++)
        {
            var joint = Vector3.Lerp(crest, tip, i * 0.3f - 0.1f);
            var radius = 1.75f - i * 0.15f;
            var pod = joint - Vector3.UnitY * (radius + 1 + i % 2 * 1.2f);
            m.Paper(green).At(0, 0, 0).Tube([joint, pod], 0.09f, 4);
            PodPieces.AddPod(m, kit.Palette, Color.Lerp(green, Palette.Gold, 0.2f + i * 0.15f), pod, radius);
            AddCrown(m, leaves, joint + new Vector3(Kit.Sides[i % 2] * 1.5f, 0.5f, 0), 3.2f - i * 0.4f);
        }

        Vector3 Tendril(int i) => tip + Vector3.UnitY * 1.4f + Maths.Euler(i * -32, 0, 0).Rotate(Vector3.UnitY * (i * 0.065f - 1.4f));
    });
}
