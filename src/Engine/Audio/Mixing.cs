namespace Engine;

/// <summary>A mixer bus: a shared volume for a group of sources.</summary>
public sealed class AudioMixerGroup(string name)
{
    float _decibels;

    public string Name { get; } = name;
    public float Gain { get; private set; } = 1;

    public float Decibels
    {
        get => _decibels;
        set
        {
            _decibels = value;
            Gain = MathF.Pow(10, value / 20);
        }
    }
}

/// <summary>Distance attenuation: full volume up to Near, silent from Far on.</summary>
/// <param name="RearGain">Gain directly behind a directional source; 1 is omnidirectional.</param>
public sealed record RollOff(float Near, float Far, float RearGain = 1)
{
    public float Gain(float distance)
    {
        var t = Maths.InverseLerp(Near, Far, distance);
        return t == 0 ? 1 : Near / distance * (1 - t * t);
    }
}

/// <summary>Reverb parameters of a room.</summary>
/// <param name="Gain">Wet level, 0 to 1.</param>
/// <param name="Decay">Decay time in seconds.</param>
/// <param name="Brightness">High-frequency gain, 0 to 1.</param>
public readonly record struct ReverbSettings(float Gain, float Decay, float Brightness)
{
    public static ReverbSettings Lerp(ReverbSettings a, ReverbSettings b, float t) =>
        new(Maths.Lerp(a.Gain, b.Gain, t), Maths.Lerp(a.Decay, b.Decay, t), Maths.Lerp(a.Brightness, b.Brightness, t));
}
