namespace Game;

/// <summary>
/// How a hand is made to feel something. A duration of 0 lasts until it is stopped; an impulse is a pulse of its own strength
/// that opens it. All times in seconds.
/// </summary>
public record struct VibrationSetting(
    float Frequency, float Amplitude, float Duration = 0, float Delay = 0, float ImpulseTime = 0, float ImpulseAmplitude = 0);
