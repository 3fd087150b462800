namespace Content;

/// <summary>An element's visual identity: its colour, its level 1 and level 2 meshes, and its particle mesh.</summary>
sealed record SpiritElement(Color Color, Mesh Form, Mesh StrongForm, Mesh Spark)
{
    public static readonly Material
        Shine = new("Spirit", Color.White) { Shader = "Spirit" },
        Glow = new("SpiritGlow", Color.White) { Shader = "Glow", Blend = Blend.Additive };

    static readonly Color Vermilion = Color.Hex("#FF5A36"), Amber = Color.Hex("#F2B134");

    /// <summary>Indexed by <see cref="Spirit.SpiritType"/>.</summary>
    public static readonly SpiritElement[] All =
    [
        new(Vermilion, SpiritShapes.Flame(Vermilion, 8), SpiritShapes.Flame(Vermilion, 14), SpiritShapes.Spike),
        new(Amber, SpiritShapes.Block(Amber, 4), SpiritShapes.Block(Amber, 8), SpiritShapes.Cube),
        new(Palette.Jade, SpiritShapes.Rings(Palette.Jade, 2), SpiritShapes.Rings(Palette.Jade, 3), SpiritShapes.Hoop),
    ];

    public static SpiritElement Of(Spirit.SpiritType type) => All[(int)type];

    /// <summary>Adds particles in the element's shape and colour. The caller configures emitter and motion.</summary>
    public ParticleSystem AddSparks(SceneObject o) => o.Add(new ParticleSystem
    {
        Mesh = Spark,
        Materials = [Shine],
        Color = Color,
        Spin = new(-300, 300),
        SizeOverLife = Curve.Through((0, 1), (0.6f, 0.8f), (1, 0)),
    });

    /// <summary>Adds a soft billboard glow in the element's colour.</summary>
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
