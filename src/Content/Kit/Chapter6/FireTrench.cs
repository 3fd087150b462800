using static Content.KilnShapes;
using static Content.Kit;

namespace Content;

public static class FireTrenchPiece
{
    const float Depth = 2.6f;

    /// <summary>A channel of embers along z, with no ground in it. The position is its centre at floor level.</summary>
    public static SceneObject FireTrench(this Kit kit, Vector3 at, float width, float length) =>
        kit.Put("FireTrench", at, 0, o => kit.AddStaticMesh(o, m =>
        {
            m.Paper(Flame, glow: 0.8f).At(0, -Depth, 0).Box(new Vector3(width, 0.1f, length));
            foreach (var side in Sides)
            {
                m.Paper(Color.Lerp(Brick, Flame, 0.55f), glow: 0.35f);
                m.At(side * (width / 2 + 0.1f), -Depth / 2 - 0.1f, 0).Box(new Vector3(0.2f, Depth - 0.1f, length));
                m.At(0, -Depth / 2 - 0.1f, side * (length / 2 + 0.1f)).Box(new Vector3(width, Depth - 0.1f, 0.2f));
            }
            for (var z = 0.8f - length / 2; z < length / 2 - 0.5f; z += 0.9f)
                m.Paper(Color.Lerp(Flame, Ember, m.RandomRange(0, 0.4f)), glow: 0.6f).At(m.RandomRange(-0.3f, 0.3f) * width, -Depth, z)
                    .Lathe(4, new(0.2f, 0), new(0.36f, 0.7f), new(0, m.RandomRange(1.8f, 3.2f)));
        }));
}
