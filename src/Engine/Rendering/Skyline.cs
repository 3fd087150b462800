namespace Engine;

/// <summary>The silhouettes on the horizon of the procedural sky.</summary>
public sealed class Skyline
{
    const int Resolution = 2048;

    public static readonly Skyline Hills = new(
        far: azimuth => (Peak(azimuth, 4, 0.7f) + 0.5f * Peak(azimuth, 9, 4) + 0.2f * Peak(azimuth, 23, 0)) / 1.7f,
        near: azimuth => (Peak(azimuth, 5, 2.1f) + 0.4f * Peak(azimuth, 13, 1)) / 1.4f);

    /// <summary>Takes the heights (0 to 1) of the far and the near layer as functions of the azimuth in radians.</summary>
    public Skyline(Func<float, float> far, Func<float, float> near) => Heights = new Texture("Skyline", Image.Generate(Resolution, 1, uv =>
    {
        var azimuth = uv.X * MathF.Tau;
        var mist = 0.5f + MathF.Sin(azimuth * 11) / 2;
        var bands = 0.5f + (MathF.Sin(azimuth * 3 + 1) + 0.5f * MathF.Sin(azimuth * 7 + 2.3f)) / 3;
        return new Color(far(azimuth), near(azimuth), mist, bands);
    }))
    { Repeats = true };

    /// <summary>The sky is the roof of a cave: there is no sun, and the silhouettes also hang from above.</summary>
    public bool IsRoofed { get; init; }

    internal Texture Heights { get; }

    /// <summary>The heights of the far hills, the near hills, the mist and the bands of sky at an azimuth in radians.</summary>
    internal Color HeightsAt(float azimuth) =>
        Heights.Faces[0][(int)(Maths.Repeat(azimuth / MathF.Tau, 1) * Resolution) % Resolution, 0];

    /// <summary>Rounded peaks from 0 to 1, twice <paramref name="count"/> around the horizon.</summary>
    public static float Peak(float azimuth, int count, float shift) => MathF.Abs(MathF.Sin(azimuth * count + shift));
}
