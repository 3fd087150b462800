namespace Engine;

/// <summary>A linear RGBA colour; components are usually 0 to 1.</summary>
public record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1), Black = new(0, 0, 0), Clear = new(0, 0, 0, 0);

    /// <summary>Parses "#RRGGBB" or "#RRGGBBAA".</summary>
    public static Color Hex(string text)
    {
        var v = Convert.ToUInt32(text.TrimStart('#').PadRight(8, 'F'), 16);
        return new Color((v >> 24) / 255f, (v >> 16 & 255) / 255f, (v >> 8 & 255) / 255f, (v & 255) / 255f);
    }

    public static Color Lerp(Color a, Color b, float t) => (Color)Vector4.Lerp(a, b, Maths.Clamp01(t));
    public readonly Color WithAlpha(float a) => this with { A = a };
    public static implicit operator Vector4(Color c) => new(c.R, c.G, c.B, c.A);
    public static explicit operator Color(Vector4 v) => new(v.X, v.Y, v.Z, v.W);
    public static Color operator *(Color c, float f) => new(c.R * f, c.G * f, c.B * f, c.A);
}
