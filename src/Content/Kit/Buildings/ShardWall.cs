using static Content.Kit;

namespace Content;

public static class ShardWallPiece
{
    /// <summary>A shard of a huge bowl, stuck upright in the ground: glazed on its hollow front, with a broken top edge.</summary>
    public static SceneObject ShardWall(this Kit kit, Vector3 at, float width, float height, float yaw = 0) =>
        kit.Put("ShardWall", at, yaw, o =>
    {
        const int Steps = 8;
        const float Thickness = 0.3f;
        var bulge = width / 6;
        foreach (var side in Sides)
        {
            AddSolidBox(o, new Vector3(side * width / 8, height * 0.4f, -bulge / 8),
                new Vector3(width / 4, height * 0.8f, bulge / 4 + 2 * Thickness));
            AddSolidBox(o, new Vector3(side * width * 3 / 8, height * 0.4f, -bulge * 5 / 8),
                new Vector3(width / 4, height * 0.8f, bulge * 3 / 4 + Thickness));
        }
        kit.AddStaticMesh(o, m =>
        {
            var tops = Enumerable.Range(0, Steps + 1).Select(i => height * (i % Steps == 0 ? 0.5f : m.RandomRange(0.75f, 1))).ToArray();
            m.Paper(kit.Palette.Clay).Loft(Layer(0, Thickness, _ => 0, i => tops[i]));
            m.Lacquer(kit.Palette.Glaze, glow: 0.15f).Loft(Layer(-0.04f, 0, _ => 0, i => tops[i] - 0.12f));
            m.Lacquer(Palette.Paper, glow: 0.15f).Loft(Layer(-0.06f, 0, _ => height * 0.06f, _ => height * 0.12f));
            m.Lacquer(Palette.Gold, glow: 0.15f).Loft(Layer(-0.06f, 0, _ => height * 0.44f, _ => height * 0.46f));
            AddWaves(m.Lacquer(Palette.Paper, glow: 0.15f));
        });

        // Painted rows of nested arcs, each row shifted by half an arc.
        void AddWaves(MeshBuilder m)
        {
            var rowHeight = height * 0.14f;
            var count = Math.Max((int)MathF.Round(width / rowHeight / 2.2f), 2);
            for (var row = 0; row < 2; row++)
                for (var i = 0; i < count - row; i++)
                    foreach (var scale in (ReadOnlySpan<float>)[0.95f, 0.55f])
                        m.Tube([.. Enumerable.Range(0, 7).Select(k =>
                        {
                            var (sin, cos) = MathF.SinCos(k * MathF.PI / 6);
                            var across = (2 * i + 1 + row + cos * scale) / count - 1;
                            return new Vector3(across * width / 2, height * 0.12f + (row + sin * scale) * rowHeight,
                                -bulge * across * across - 0.06f - height * 0.008f);
                        })], height * 0.009f, 4);
        }

        Vector3[][] Layer(float front, float back, Func<int, float> bottom, Func<int, float> top) =>
            [.. Enumerable.Range(0, Steps + 1).Select(i =>
        {
            var across = 2f * i / Steps - 1;
            float x = across * width / 2, z = -bulge * across * across;
            return new Vector3[] { new(x, top(i), z + back), new(x, top(i), z + front), new(x, bottom(i), z + front),
                new(x, bottom(i), z + back) };
        })];
    });
}
