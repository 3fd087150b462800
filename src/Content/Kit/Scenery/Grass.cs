namespace Content;

public static class GrassPiece
{
    /// <summary>Tufts of grass scattered over a circle.</summary>
    public static SceneObject Grass(this Kit kit, Vector3 at, float radius, int tufts) =>
        kit.Put("Grass", at, 0, o => kit.AddStaticMesh(o, m =>
        {
            for (var i = 0; i < tufts; i++)
            {
                var position = Maths.Polar(m.RandomRange(0, 360), radius * MathF.Sqrt(m.RandomRange(0, 1)));
                var color = kit.Palette.Leaf * m.RandomRange(0.9f, 1.3f);
                for (var blade = 0; blade < 6; blade++)
                    m.At(position, new Vector3(m.RandomRange(-86, -58), m.RandomRange(0, 360), 0))
                        .Cloth(color, m.RandomRange(0.2f, 0.46f), 0.07f, 0.005f);
            }
        }));

    /// <summary>Several patches of grass on level ground.</summary>
    public static void Meadow(this Kit kit, float height, params ReadOnlySpan<(float X, float Z)> positions)
    {
        foreach (var (x, z) in positions) kit.Grass(new(x, height, z), radius: 1.4f, tufts: 9);
    }
}
