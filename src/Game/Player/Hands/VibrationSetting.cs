namespace Game;

/// <summary>
/// A haptic effect. A duration of 0 lasts until stopped. The optional impulse is an opening pulse with its own amplitude. All times are
/// in seconds.
/// </summary>
public record struct VibrationSetting(
    float Frequency, float Amplitude, float Duration = 0, float Delay = 0, float ImpulseTime = 0, float ImpulseAmplitude = 0);
