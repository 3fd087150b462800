using static Content.KilnShapes;

namespace Content;

/// <summary>Bare brick that is sootier with each storey, pierced by glowing vents.</summary>
sealed class ChimneyStyle : LastHallsStyle
{
    static readonly Color Fired = Color.Hex("#8A5244"), Soot = Color.Hex("#40303A");

    protected override Color WallColor => Soot;

    protected override void AddBay(MeshBuilder m, Palette palette, Vector2 size, int storey)
    {
        Color BrickAt(float rate) => Color.Lerp(Fired, Soot, (storey + rate) / 4.5f);
        var half = size.X / 2;
        m.Paper(Soot).BehindJoints(BrickAt(0.5f) * 1.1f, BrickJointMetres).At(0, 0, -0.155f)
            .Face(new(-half, 0, 0), new(-half, size.Y, 0), new(half, size.Y, 0), new(half, 0, 0));
        AddBrickwork(m.At(0, 0, -0.16f), size, BrickAt, glow: _ => 0.1f);
        if (size.Y < 4) return;
        var y = storey % 2 == 0 ? 3.1f : 2.4f;
        AddLancet(m.Paper(Palette.Ink).At(0, y - 0.1f, -0.175f), width: 0.7f, height: 1.45f);
        AddLancet(m.Paper(Flame, 0.7f).At(0, y, -0.19f), width: 0.4f, height: 1.15f);
    }
}
