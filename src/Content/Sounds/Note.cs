using static Engine.Maths;

namespace Content;

/// <summary>
/// One note for an instrument to synthesise. A seamless note lasts exactly one loop,
/// and all its pitches and noise are periodic in that length.
/// </summary>
sealed record Note(float FromHz, float ToHz, float Seconds, bool IsSeamless, uint Seed)
{
    public const int Rate = AudioClip.SampleRate;

    public readonly int Length = (int)(Seconds * Rate);

    /// <summary>Frequency at sample <paramref name="i"/>, with an exponential glide.</summary>
    public float Hz(int i) =>
        IsSeamless ? SnapToLoop(FromHz) : FromHz == ToHz ? FromHz : FromHz * MathF.Pow(ToHz / FromHz, MathF.Min(i / (float)Length, 1));

    /// <summary>For a seamless note, the nearest frequency with a whole number of cycles per loop.</summary>
    public float SnapToLoop(float hz) => IsSeamless ? MathF.Max(1, MathF.Round(hz * Length / Rate)) * Rate / Length : hz;

    /// <summary>White noise, -1 to 1.</summary>
    public float Noise(int i) => Hash01((uint)(i % Length), 0) * 2 - 1;

    /// <summary>Smooth value noise, 0 to 1, that changes about <paramref name="hz"/> times a second.</summary>
    public float SmoothNoise(int i, float hz, uint stream = 0)
    {
        var cells = Math.Max(1, (int)MathF.Round(hz * Length / Rate));
        var position = i % Length * (float)cells / Length;
        var cell = (int)position;
        float a = Hash01((uint)cell, stream + 100), b = Hash01((uint)((cell + 1) % cells), stream + 100);
        return a + (b - a) * SmoothStep(position - cell);
    }

    /// <summary>Smooth attack and release envelope; times in seconds.</summary>
    public float Envelope(int i, float attack, float release)
    {
        if (IsSeamless) return 1;
        return SmoothStep(i / (attack * Rate)) * SmoothStep((Length - i) / (release * Rate));
    }

    public float Hash01(uint index, uint stream)
    {
        var h = (index + 1) * 0x9E3779B1u ^ (Seed + stream * 0x85EBCA77u) * 0xC2B2AE3Du;
        h = (h ^ h >> 15) * 0x2C1B3C6Du;
        h = (h ^ h >> 12) * 0x297A2D39u;
        return (h ^ h >> 15) / (float)uint.MaxValue;
    }
}

/// <summary>State-variable filter (trapezoidal): stays stable while its cutoff is modulated.</summary>
struct StateVariableFilter
{
    float _a, _b;

    /// <summary>Filters one sample and returns the low-pass, band-pass and high-pass outputs.</summary>
    public (float Low, float Band, float High) Process(float value, float cutoffHz, float q = 0.7f)
    {
        var g = MathF.Tan(MathF.PI * MathF.Min(cutoffHz, Note.Rate * 0.45f) / Note.Rate);
        var k = 1 / q;
        var high = (value - (k + g) * _a - _b) / (1 + g * (g + k));
        var band = g * high + _a;
        var low = g * band + _b;
        _a = g * high + band;
        _b = g * band + low;
        return (low, band * k, high);
    }
}
