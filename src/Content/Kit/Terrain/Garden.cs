using static Content.Kit;

namespace Content;

public static class GardenPiece
{
    /// <summary>
    /// A bed of raked sand with a stone border. <paramref name="rock"/> is the size of the rock in its centre; 0 leaves it out.
    /// </summary>
    public static SceneObject Garden(this Kit kit, Vector3 at, float width, float depth, float rock = 1.2f, float yaw = 0) =>
        kit.PutGround("Garden", at, yaw, o =>
        {
            AddSolidBox(o, new Vector3(0, -0.1f, 0), new Vector3(width, 0.2f, depth));
            kit.AddStaticMesh(o, m =>
            {
                m.Paper(kit.Palette.Stone * 0.7f);
                foreach (var side in Sides)
                {
                    m.At(0, 0, side * depth / 2).Box(new Vector3(width + 0.2f, 0.2f, 0.2f), 0.03f);
                    m.At(side * width / 2, 0, 0).Box(new Vector3(0.2f, 0.2f, depth), 0.03f);
                }
                m.Paper(Color.Lerp(kit.Palette.Stone, Color.White, 0.4f)).At(0, -0.05f, 0).Box(new Vector3(width, 0.1f, depth));
                AddRakeLines(m.At(0, 0, 0), width, depth, rock * 0.55f);
            });
            if (rock > 0) kit.ForChild(o).Rock(default, rock);
        });

    /// <summary>The ridges left by the rake.</summary>
    static void AddRakeLines(MeshBuilder m, float width, float depth, float rockRadius)
    {
        const float Spacing = 0.16f;
        const float Height = 0.022f;
        const int Steps = 24;
        var lines = (int)((width - 0.3f) / Spacing);
        for (var line = 0; line < lines; line++)
        {
            var x = (line - (lines - 1) / 2f) * Spacing;
            var previous = At(0);
            for (var i = 1; i <= Steps; i++)
            {
                var next = At(i);
                var side = Vector3.UnitX * (Spacing * 0.42f);
                var up = Vector3.UnitY * Height;
                m.Face(previous - side, next - side, next + up, previous + up).Face(previous + up, next + up, next + side, previous + side);
                previous = next;
            }

            // Each line is a streamline of potential flow around the rock, solved by fixed-point iteration.
            Vector3 At(int i)
            {
                var z = (i / (float)Steps - 0.5f) * (depth - 0.2f);
                var offset = MathF.Abs(x) + 0.02f;
                var flow = offset + rockRadius;
                for (var iteration = 0; iteration < 8; iteration++) flow = offset + rockRadius * rockRadius * flow / (flow * flow + z * z);
                return new Vector3(MathF.Min(flow, width / 2 - 0.15f) * (x < 0 ? -1 : 1), 0.002f, z);
            }
        }
    }
}
