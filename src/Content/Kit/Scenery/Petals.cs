namespace Content;

public static class PetalsPiece
{
    /// <summary>Petals that drift down over a square of ground.</summary>
    public static SceneObject Petals(this Kit kit, Vector3 at, float width, float height = 6)
    {
        var petal = Color.Lerp(kit.Palette.Leaf, Color.White, 0.35f);
        return kit.Put("Petals", at + new Vector3(0, height, 0), 0, o => o.Add(new ParticleSystem
        {
            Materials = [Surfaces.Particles],
            Shape = EmitterShape.Box,
            Extent = new Vector3(width / 2, 0.5f, width / 2),
            Rate = width * 0.8f,
            Capacity = (int)(width * 9),
            Life = new(8, 11),
            Speed = new(0, 0.2f),
            Size = new(0.03f, 0.06f),
            Spin = new(-90, 90),
            Force = new Vector3(0.25f, -0.5f, 0.1f),
            Drag = 0.8f,
            ColorOverLife = new Gradient((0, petal.WithAlpha(0)), (0.1f, petal), (0.9f, petal), (1, petal.WithAlpha(0))),
        }));
    }
}
