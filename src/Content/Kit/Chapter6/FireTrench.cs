using static Content.KilnShapes;
using static Engine.Maths;

namespace Content;

public static class FireTrenchPiece
{
    const float Depth = 2.2f;

    /// <summary>A channel of embers along z, with no ground in it. The position is its centre at floor level.</summary>
    public static void FireTrench(this Kit kit, Vector3 at, float width, float length)
    {
        kit.Sparks(at - Vector3.UnitY, EmitterShape.Box, new Vector3(width / 2, 0, length / 2), rate: length);
        kit.AddShell(at - Vector3.UnitY * Depth, yaw: 0, m =>
        {
            m.Paper(Flame, glow: 0.8f).Box(new Vector3(width, 0.1f, length));
            for (var z = 0.8f - length / 2; z < length / 2 - 0.5f; z += 0.55f)
                AddFlame(m, new Vector3(m.RandomRange(-0.38f, 0.38f) * width, 0, z), height: m.RandomRange(1.2f, 2.9f));
            for (var yaw = 0; yaw < 360; yaw += 90)
            {
                var (across, distance) = yaw % 180 == 0 ? (width, length / 2) : (length, width / 2);
                m.From(Polar(yaw, distance - 0.02f), new Vector3(0, yaw, 0));
                m.Paper(Coal, glow: 0.6f).At(0, Depth / 2 - 0.05f, 0.1f).Box(new Vector3(across, Depth - 0.1f, 0.18f)).At(0, 0, 0);
                AddBrickwork(m, new Vector2(across, Depth), rate => Color.Lerp(Flame, Brick * 0.7f, rate), glow: rate => 0.7f * (1 - rate));
            }
        });
    }
}
