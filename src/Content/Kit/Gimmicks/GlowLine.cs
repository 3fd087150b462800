using static Content.GimmickParts;

namespace Content;

public static class GlowLinePiece
{
    /// <summary>
    /// A groove in the ground that leads the eye from a gimmick to what it operates. It glows while it is active, and passes activation
    /// and deactivation on to its target.
    /// </summary>
    public static SceneObject GlowLine(this Kit kit, SceneObject target, params Vector3[] points) => kit.Put("GlowLine", default, 0, o =>
    {
        kit.AddStaticMesh(o, m => AddStrip(m.Paper(Palette.Ink * 1.6f), points, width: 0.15f, top: 0.01f, depth: 0.2f));
        // Covers the groove on all sides, also where a line crosses a gap.
        var glow = kit.AddGlow(o, $"GlowLine {string.Join(' ', points)}",
            m => AddStrip(m, points, width: 0.17f, top: 0.022f, depth: 0.23f));
        AddOnOffStateMachine(o,
            on: [new ActivateObject { Object = glow }, Kit.SendEventTo(Kit.Activate, target)],
            off: [new ActivateObject { Object = glow, Active = false }, Kit.SendEventTo(Kit.Deactivate, target)]);
    });

    /// <summary>Reaches well below the points, so that a line can run from a floor onto the lower isle around it.</summary>
    static void AddStrip(MeshBuilder m, Vector3[] points, float width, float top, float depth)
    {
        m.From(Vector3.UnitY * (top - depth / 2));
        for (var i = 1; i < points.Length; i++) m.Beam(points[i - 1], points[i], new Vector2(width, depth));
        foreach (var point in points) m.At(point.X, point.Y - depth / 2, point.Z).Prism(8, width, depth + 0.003f);
    }
}
