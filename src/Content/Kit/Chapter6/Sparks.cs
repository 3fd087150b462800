namespace Content;

public static class SparksPiece
{
    /// <summary>Sparks that rise from a fire without end. <paramref name="rate"/> is their number a second.</summary>
    public static ParticleSystem Sparks(this Kit kit, Vector3 at, EmitterShape shape, Vector3 extent, float rate, float size = 0.16f)
    {
        const float MaxLifeSeconds = 3.2f;
        var sparks = ScrapEffects.AddBurst(kit.Put("Sparks", at), KilnShapes.Ember, count: 0, speed: 0.5f, size);
        sparks.PlaysOnEnable = sparks.Loops = true;
        sparks.Shape = shape;
        sparks.Extent = extent;
        sparks.Capacity = (int)(rate * MaxLifeSeconds);
        sparks.Rate = rate;
        sparks.Life = new(1.5f, MaxLifeSeconds);
        sparks.Force = Vector3.UnitY * 4;
        return sparks;
    }
}
