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
        set => (_decibels, Gain) = (value, MathF.Pow(10, value / 20));
    }
}

/// <summary>Distance attenuation: full volume up to Near, silent from Far on.</summary>
/// <param name="Behind">Gain directly behind a directional source; 1 is omnidirectional.</param>
public sealed record RollOff(float Near, float Far, float Behind = 1)
{
    public float Gain(float distance)
    {
        var way = Maths.InverseLerp(Near, Far, distance);
        return way == 0 ? 1 : Near / distance * (1 - way * way);
    }
}

/// <summary>Reverb parameters of a room.</summary>
/// <param name="Gain">Wet level, 0 to 1.</param>
/// <param name="Decay">Decay time in seconds.</param>
/// <param name="Brightness">High-frequency gain, 0 to 1.</param>
public readonly record struct RoomEcho(float Gain, float Decay, float Brightness)
{
    public static RoomEcho Lerp(RoomEcho a, RoomEcho b, float t) =>
        new(Maths.Lerp(a.Gain, b.Gain, t), Maths.Lerp(a.Decay, b.Decay, t), Maths.Lerp(a.Brightness, b.Brightness, t));
}
