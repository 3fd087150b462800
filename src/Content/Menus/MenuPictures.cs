namespace Content;

/// <summary>The pictures on buttons and marks, painted when they are first shown.</summary>
static class MenuPictures
{
    static readonly Color Gold = Color.Hex("#FFC765"), Dim = Color.Hex("#F1EAD830");

    /// <summary>One for each <see cref="VRUIButton.ButtonType"/>: a lacquered plate with a line of gold below.</summary>
    public static readonly List<Texture> Buttons =
    [
        Plate(Color.Hex("#33303FE8"), Color.Hex("#C99B4F")),
        Plate(Palette.Red, Palette.PaleGold),
        Plate(Color.Hex("#7E211A"), Palette.PaleGold),
        Plate(Color.Hex("#26242E90"), Color.Hex("#5D6C8060")),
        Plate(Color.Hex("#8A6528"), Gold),
    ];

    /// <summary>Won, and not won.</summary>
    public static readonly Texture[] Stars = [Paint("Star", p => Star(p, won: true)), Paint("No star", p => Star(p, won: false))];
    public static readonly Texture[] SecretPoints = [Paint("Secret point", p => Lamp(p, won: true)), Paint("No secret point", p => Lamp(p, won: false))];
    public static readonly Texture Shield = Paint("Shield", PaintShield);

    static Texture Plate(Color surface, Color line) => new("Button", Image.Paint(1, 64, p => p.Y > 0.93f ? line : surface * (1.08f - 0.16f * p.Y)));

    static Texture Paint(string name, Func<Vector2, Color> color) => new(name, Image.Paint(192, 192, p => color(p * 2 - Vector2.One)));

    /// <summary>Five points folded from paper, every other facet in the shade.</summary>
    static Color Star(Vector2 p, bool won)
    {
        const float Reach = 0.96f, Tip = 0.487f;
        var part = MathF.Atan2(p.X, -p.Y) / MathF.Tau * 5;
        var fromTip = part - MathF.Round(part);
        var edge = Reach * MathF.Sin(Tip) / MathF.Sin(MathF.Abs(fromTip) * MathF.Tau / 5 + Tip);
        return Cut(p.Length() / edge, won, fromTip > 0 ? Gold : Color.Hex("#E0A23C"));
    }

    /// <summary>A lamp in a ring.</summary>
    static Color Lamp(Vector2 p, bool won)
    {
        var reach = p.Length();
        if (!won) return Cut(reach / 0.9f, won, Palette.Jade);
        var isLit = reach is < 0.42f or > 0.62f;
        return isLit ? Cut(reach / 0.9f, won, reach < 0.42f ? Color.Hex("#C8FFF0") : Palette.Jade) : Palette.Jade.WithAlpha(0.15f);
    }

    static Color PaintShield(Vector2 p)
    {
        var half = p.Y < 0 ? 0.72f : 0.72f * MathF.Sqrt(MathF.Max(0, 1 - p.Y * p.Y / 0.86f));
        return Cut(MathF.Max(MathF.Abs(p.X) / MathF.Max(half, 0.001f), p.Y < 0 ? -p.Y / 0.8f : 0), true, p.X > 0 ? Color.Hex("#C9E4FF") : Color.Hex("#8FB6DA"));
    }

    /// <summary>Cuts a shape out where its reach is below 1. What was not won is only an outline.</summary>
    static Color Cut(float reach, bool won, Color color)
    {
        if (won) return color.WithAlpha(Maths.Clamp01((1 - reach) * 40));
        return Color.Lerp(Dim, Palette.PaleGold.WithAlpha(0.55f), reach > 0.88f ? 1 : 0).WithAlpha(Maths.Clamp01((1 - reach) * 40) * (reach > 0.88f ? 0.55f : 0.12f));
    }
}
