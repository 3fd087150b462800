/*
 * Builds a square chamber from plain boxes and covers them with randomly turned stones that have
 * no colliders. Boxes and stones are placed separately from the same half width, so a change to
 * the shape of one has to be made in the other as well.
 */
using static Content.Kit;

namespace Content;

static class CavernPiece
{
    /// <summary>A hollow rock, open at the front.</summary>
    public static SceneObject Cavern(this Kit kit, Vector3 at, float width = 4, float height = 2.6f) => kit.Put("Cavern", at, 0, o =>
    {
        var half = width / 2;
        foreach (var side in Sides)
        {
            AddSolidBox(o, new Vector3(side * half, height / 2, 0), new Vector3(0.5f, height, width));
            // These boxes narrow the mouth by 0.9 on each side. A width of 4 leaves an opening of
            // 2.2, and the width must stay above 1.8 for there to be one.
            AddSolidBox(o, new Vector3(side * (half - 0.45f), height / 2, -half), new Vector3(0.9f, height, 0.5f));
        }
        AddSolidBox(o, new Vector3(0, height / 2, half), new Vector3(width, height, 0.5f));
        AddSolidBox(o, new Vector3(0, height + 0.2f, 0), new Vector3(width + 0.4f, 0.4f, width + 0.4f));
        kit.AddStaticMesh(o, m =>
        {
            m.Paper(kit.Palette.Stone * 0.62f);
            void Stone(float x, float y, float z, float size) =>
                m.At(x, y, z, new Vector3(m.RandomRange(-20, 20), m.RandomRange(0, 360), m.RandomRange(-20, 20))).Sphere(size, 7, 0.13f);
            for (var i = 0; i < 5; i++)
            {
                // Five steps from edge to edge: -2, -1, 0, 1 and 2 for a width of 4. The back wall
                // uses the same value as its x.
                var z = (i / 4f - 0.5f) * width;
                foreach (var side in Sides)
                    for (var y = 0; y < 3; y++) Stone(side * (half + 0.35f), 0.4f + y * 0.95f, z, m.RandomRange(0.7f, 0.86f));
                Stone(z, 0.5f, half + 0.4f, 0.85f);
                Stone(z, 1.5f, half + 0.4f, 0.8f);
                Stone(z, 2.5f, half + 0.3f, 0.75f);
            }
            foreach (var side in Sides)
                for (var y = 0; y < 3; y++) Stone(side * (half - 0.4f), 0.4f + y * 0.95f, -half, m.RandomRange(0.5f, 0.6f));
            m.Paper(kit.Palette.Stone * 0.55f).At(0, height, 0).Box(new Vector3(width + 0.6f, 0.3f, width + 0.6f), 0.1f)
                .Paper(kit.Palette.Stone * 0.7f);
            // Index to a grid of three by three: 5 gives column 1 and row 0, which is x 1.6 and z
            // 0 for a width of 4.
            for (var i = 0; i < 9; i++)
                Stone((i % 3 - 1) * half * 0.8f, height + 0.35f, (i / 3 - 1) * half * 0.85f, m.RandomRange(0.85f, 1.05f));
            m.Paper(kit.Palette.Leaf);
            for (var i = 0; i < 5; i++)
                m.At(m.RandomRange(-1.4f, 1.4f), height + 1.12f, m.RandomRange(-1.4f, 1.4f))
                    .Lathe(7, new(0.5f, 0), new(0.4f, 0.16f), new(0.1f, 0.26f));
        });
    });
}
