namespace Engine;

/// <summary>A colour gradient over 0 to 1, interpolated linearly between its stops.</summary>
public sealed class Gradient(params (float At, Color Color)[] stops)
{
    public (float At, Color Color)[] Stops { get; } = stops.Length == 0 ? [(0, Color.White)] : stops;

    public static Gradient Between(Color from, Color to) => new((0, from), (1, to));

    public Color At(float t)
    {
        if (t <= Stops[0].At) return Stops[0].Color;
        for (var i = 1; i < Stops.Length; i++)
            if (t <= Stops[i].At) return Color.Lerp(Stops[i - 1].Color, Stops[i].Color, Maths.InverseLerp(Stops[i - 1].At, Stops[i].At, t));
        return Stops[^1].Color;
    }
}
