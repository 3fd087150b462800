namespace Content;

/// <summary>Procedural textures for menu buttons and icons.</summary>
static class MenuTextures
{
    static readonly Color Gold = Color.Hex("#FFC765"), Dim = Color.Hex("#F1EAD830");

    /// <summary>Indexed by <see cref="VRUIButton.ButtonType"/>: a lacquered plate with a gold line along the bottom.</summary>
    public static readonly List<Texture> Buttons =
    [
        Plate(Color.Hex("#3B3749"), Color.Hex("#C99B4F")),
        Plate(Palette.Red, Palette.PaleGold),
        Plate(Color.Hex("#7E211A"), Palette.PaleGold),
        Plate(Color.Hex("#272532"), Color.Hex("#3B3749")),
        Plate(Color.Hex("#8A6528"), Gold),
    ];

    public static readonly Texture Board = Gradient(Color.Hex("#26232F"), Color.Hex("#17161E"));
    public static readonly Texture Rim = Gradient(Palette.PaleGold, Color.Hex("#A87A35"));
    public static readonly Texture MeterOn = Gradient(Gold, Color.Hex("#E0A23C")), MeterOff = Gradient(Dim, Dim);

    public static readonly Texture StarOn = Paint("Star", p => Star(p, won: true)), StarOff = Paint("No star", p => Star(p, won: false));
    public static readonly Texture SecretOn = Paint("Secret point", p => Target(p, won: true));
    public static readonly Texture SecretOff = Paint("No secret point", p => Target(p, won: false));
    public static readonly Texture Shield = Paint("Shield", PaintShield);

    static Texture Plate(Color surface, Color line) =>
        new("Button", Image.Generate(1, 64, p => p.Y > 0.93f ? line : surface * (1.08f - 0.16f * p.Y)));

    static Texture Gradient(Color top, Color bottom) => new("Gradient", Image.Generate(1, 32, p => Color.Lerp(top, bottom, p.Y)));

    static Texture Paint(string name, Func<Vector2, Color> color) => new(name, Image.Generate(192, 192, p => color(p * 2 - Vector2.One)));

    /// <summary>A five-pointed origami star with alternate facets shaded.</summary>
    static Color Star(Vector2 p, bool won)
    {
        const float TipRadius = 0.96f, TipHalfAngle = 0.487f;
        var sector = MathF.Atan2(p.X, -p.Y) / MathF.Tau * 5;
        var fromTip = sector - MathF.Round(sector);
        var edge = TipRadius * MathF.Sin(TipHalfAngle) / MathF.Sin(MathF.Abs(fromTip) * MathF.Tau / 5 + TipHalfAngle);
        return Mask(p.Length() / edge, won, fromTip > 0 ? Gold : Color.Hex("#E0A23C"));
    }

    /// <summary>The bullseye that players look for in the maps: see <see cref="SecretTargetPiece"/>.</summary>
    static Color Target(Vector2 p, bool won)
    {
        var distance = p.Length() / 0.92f;
        var color = distance switch { < 0.22f => Gold, < 0.45f => Palette.Paper, < 0.72f => Palette.Red, _ => Palette.Paper };
        // One that wasn't found shows its rings faintly, or players wouldn't know what to look for.
        var rings = Mask(distance, won: true, color);
        return won ? rings : rings.WithAlpha(0.3f * rings.A);
    }

    static Color PaintShield(Vector2 p)
    {
        var halfWidth = p.Y < 0 ? 0.72f : 0.72f * MathF.Sqrt(MathF.Max(0, 1 - p.Y * p.Y / 0.86f));
        var distance = MathF.Max(MathF.Abs(p.X) / MathF.Max(halfWidth, 0.001f), p.Y < 0 ? -p.Y / 0.8f : 0);
        return Mask(distance, won: true, p.X > 0 ? Color.Hex("#C9E4FF") : Color.Hex("#8FB6DA"));
    }

    /// <summary>Anti-aliased mask: the shape is where the normalised distance is below 1. Unearned icons are only outlined.</summary>
    static Color Mask(float distance, bool won, Color color)
    {
        var coverage = Maths.Clamp01((1 - distance) * 40);
        if (won) return color.WithAlpha(coverage);
        return distance > 0.88f ? Palette.PaleGold.WithAlpha(0.55f * coverage) : Dim.WithAlpha(0.12f * coverage);
    }
}
