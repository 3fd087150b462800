namespace Content;

public static class GrassPiece
{
    /// <summary>Tufts of grass scattered over a circle.</summary>
    public static SceneObject Grass(this Kit kit, Vector3 at, float radius, int tufts) =>
        kit.Put("Grass", at, 0, o => kit.Show(o, m =>
        {
            for (var i = 0; i < tufts; i++)
            {
                var position = Maths.Euler(0, m.Roll(0, 360), 0).Forward() * (radius * MathF.Sqrt(m.Roll(0, 1)));
                var color = kit.Look.Leaf * m.Roll(0.9f, 1.3f);
                for (var blade = 0; blade < 6; blade++)
                    m.At(position.X, 0, position.Z, new Vector3(m.Roll(-86, -58), m.Roll(0, 360), 0))
                        .Cloth(color, m.Roll(0.2f, 0.46f), 0.07f, 0.005f);
            }
        }));

    /// <summary>Several patches of grass on level ground.</summary>
    public static void Meadow(this Kit kit, float height, params ReadOnlySpan<(float X, float Z)> places)
    {
        foreach (var (x, z) in places) kit.Grass(new(x, height, z), radius: 1.4f, tufts: 9);
    }
}
