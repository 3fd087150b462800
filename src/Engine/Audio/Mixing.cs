namespace Engine;

/// <summary>Sounds whose volume is set together.</summary>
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

/// <summary>How a sound fades with distance: at full volume up to Near, silent from Far on.</summary>
/// <param name="Behind">The share that is left behind a source that faces away.</param>
public sealed record RollOff(float Near, float Far, float Behind = 1)
{
    public float Gain(float distance)
    {
        var way = Maths.InverseLerp(Near, Far, distance);
        return way == 0 ? 1 : Near / distance * (1 - way * way);
    }
}

/// <summary>How a room answers.</summary>
/// <param name="Gain">Of the echo, 0 to 1.</param>
/// <param name="Decay">Seconds until it has died away.</param>
/// <param name="Brightness">0 to 1: the share of high tones that the walls give back.</param>
public readonly record struct RoomEcho(float Gain, float Decay, float Brightness)
{
    public static RoomEcho Lerp(RoomEcho a, RoomEcho b, float t) =>
        new(Maths.Lerp(a.Gain, b.Gain, t), Maths.Lerp(a.Decay, b.Decay, t), Maths.Lerp(a.Brightness, b.Brightness, t));
}
