using static Content.GimmickParts;
using static Content.Kit;

namespace Content;

public static class LanternLinePiece
{
    const float SpacingMetres = 1.5f, SagPerMetre = 0.025f;

    /// <summary>
    /// A rope of paper lanterns that leads the eye through the air, from a gimmick to what it operates. They are lit while it is active,
    /// and it passes activation and deactivation on to its target.
    /// </summary>
    public static SceneObject LanternLine(this Kit kit, SceneObject target, Vector3 from, Vector3 to)
    {
        var offset = to - from;
        var count = (int)(offset.Length() / SpacingMetres);
        var rope = Rope.Points(default, offset, offset.Length() * SagPerMetre, count);

        var o = kit.Put("LanternLine", from);
        kit.AddStaticMesh(o, m => AddLanterns(m.Paper(Palette.Ink).Tube(rope, 0.03f, 4).Paper(kit.Palette.Glaze), rope, size: 1));
        var glow = kit.AddGlow(o, $"LanternLine {offset}", m => AddLanterns(m, rope, size: 1.35f));
        AddOnOffStateMachine(o,
            on: [new ActivateObject { Object = glow }, SendEventTo(Activate, target)],
            off: [new ActivateObject { Object = glow, Active = false }, SendEventTo(Deactivate, target)]);
        return o;
    }

    static void AddLanterns(MeshBuilder m, Vector3[] rope, float size)
    {
        foreach (var p in rope[1..^1]) m.At(p.X, p.Y - 0.22f, p.Z, size: size).Lathe(6, new(0, -0.24f), new(0.17f, -0.06f), new(0, 0.22f));
    }
}
