using static Content.Kit;

namespace Content;

public static class ShardWallPiece
{
    /// <summary>A shard of a huge bowl, stuck upright in the ground: glazed on its hollow front, with a broken top edge.</summary>
    public static SceneObject ShardWall(this Kit kit, Vector3 at, float width, float height, float yaw = 0) =>
        kit.Put("ShardWall", at, yaw, o =>
    {
        const int Steps = 6;
        const float Thickness = 0.3f;
        var bulge = width / 6;
        AddSolidBox(o, new Vector3(0, height * 0.4f, -bulge / 2), new Vector3(width, height * 0.8f, bulge + Thickness));
        kit.AddStaticMesh(o, m =>
        {
            var tops = Enumerable.Range(0, Steps + 1).Select(i => height * (i % Steps == 0 ? 0.5f : m.RandomRange(0.75f, 1))).ToArray();
            m.Paper(kit.Palette.Clay).Loft(Layer(0, Thickness, _ => 0, i => tops[i]));
            m.Lacquer(kit.Palette.Glaze).Loft(Layer(-0.04f, 0, _ => 0, i => tops[i] - 0.12f));
            m.Lacquer(Palette.Paper).Loft(Layer(-0.06f, 0, _ => height * 0.24f, _ => height * 0.34f));
            m.Lacquer(Palette.Gold).Loft(Layer(-0.06f, 0, _ => height * 0.38f, _ => height * 0.4f));
        });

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
