namespace Content;

/// <summary>The colour of a plateau's top at a position in its area, given that of bare stone.</summary>
delegate Color GroundCover(Vector3 at, Color stone);

static class GroundCovers
{
    public static readonly GroundCover Lichen = Patches(Color.Hex("#7D8557"), share: 0.6f, bare: 0.85f);
    public static readonly GroundCover Snow = Patches(Color.Hex("#E4E0EA"), share: 0.8f, bare: 1.1f);
    public static readonly GroundCover Puddles = Patches(Color.Hex("#3F6675"), share: 0.35f, bare: 0.6f);
    public static readonly GroundCover Rust = Patches(Color.Hex("#8A5240"), share: 0.5f, bare: 0.72f);

    /// <summary>Soft-edged patches, a few metres wide, over about <paramref name="share"/> of the ground.</summary>
    static GroundCover Patches(Color color, float share, float bare) => (at, stone) =>
    {
        var noise = MathF.Sin(at.X * 0.55f + 2 * MathF.Sin(at.Z * 0.31f)) + MathF.Sin(at.Z * 0.63f + 2 * MathF.Sin(at.X * 0.37f + 1));
        return Color.Lerp(stone * bare, color, Maths.Clamp01(0.5f + noise + 3 * (share - 0.5f)));
    };
}
