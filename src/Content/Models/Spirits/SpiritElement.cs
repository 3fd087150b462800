namespace Content;

/// <summary>What tells the elements apart: a colour and a form, both in two strengths, and what flies off it.</summary>
sealed record SpiritElement(Color Color, Mesh Form, Mesh StrongForm, Mesh Spark)
{
    public static readonly Material
        Shine = new("Spirit", Color.White) { Shader = "Spirit" },
        Glow = new("SpiritGlow", Color.White) { Shader = "Glow", Blend = Blend.Additive };

    static readonly Color Vermilion = Color.Hex("#FF5A36"), Amber = Color.Hex("#F2B134");

    /// <summary>By the numbers of <see cref="Spirit.SpiritType"/>.</summary>
    public static readonly SpiritElement[] All =
    [
        new(Vermilion, SpiritShapes.Flame(Vermilion, 8), SpiritShapes.Flame(Vermilion, 14), SpiritShapes.Spike),
        new(Amber, SpiritShapes.Block(Amber, 4), SpiritShapes.Block(Amber, 8), SpiritShapes.Cube),
        new(Palette.Jade, SpiritShapes.Rings(Palette.Jade, 2), SpiritShapes.Rings(Palette.Jade, 3), SpiritShapes.Hoop),
    ];

    public static SpiritElement Of(Spirit.SpiritType type) => All[(int)type];

    /// <summary>Scraps in the element's form. Where they come from and how they fly is up to the caller.</summary>
    public ParticleSystem AddSparks(SceneObject o) => o.Add(new ParticleSystem
    {
        Mesh = Spark,
        Materials = [Shine],
        Color = Color,
        Spin = new(-300, 300),
        SizeOverLife = Curve.Through((0, 1), (0.6f, 0.8f), (1, 0)),
    });

    /// <summary>A soft light in its colour that always shows its face.</summary>
    public ParticleSystem AddHalo(SceneObject o, float size) => o.Add(new ParticleSystem
    {
        Materials = [Glow],
        Color = Color.WithAlpha(0.22f),
        WorldSpace = false,
        Shape = EmitterShape.Point,
        Rate = 0,
        Burst = 1,
        Loops = false,
        Life = new(1e6f, 1e6f),
        Speed = default,
        Size = new(size, size),
    });
}
