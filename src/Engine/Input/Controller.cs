namespace Engine;

public enum Hand { Left, Right }

[Flags]
public enum Button { None = 0, Trigger = 1, Grip = 2, One = 4, Two = 8, Three = 16, Four = 32, Stick = 64, Start = 128 }

/// <summary>The raw state of one controller in one step.</summary>
/// <param name="Pose">Where the hand is and points, for all rules of the game.</param>
/// <param name="ShownOffset">Where the hand is drawn relative to its pose, if that is somewhere else.</param>
public record struct HandInput(
    Pose Pose, Button Held = 0, Button Touched = 0, Vector2 Stick = default, bool Connected = true, Pose? ShownOffset = null);

/// <summary>One hand's controller: pose, buttons, stick and haptics in the current step.</summary>
public sealed class Controller
{
    public const float MaxVibrationSeconds = 2;

    HandInput _current, _previous;
    float _vibrationSecondsLeft;

    /// <summary>In tracking space.</summary>
    public Pose Pose => _current.Pose;

    /// <summary>Where the hand is drawn, relative to its pose.</summary>
    public Pose ShownOffset => _current.ShownOffset ?? Pose.Identity;

    /// <summary>Each axis -1 to 1.</summary>
    public Vector2 Stick => _current.Stick;
    public bool Connected => _current.Connected;

    /// <summary>Current vibration strength, 0 to 1.</summary>
    public float Amplitude { get; private set; }
    public float Frequency { get; private set; }

    /// <summary>True if any of the given buttons is held. The three queries below also accept several buttons.</summary>
    public bool Held(Button any) => (_current.Held & any) != 0;
    public bool Down(Button any) => (_current.Held & ~_previous.Held & any) != 0;
    public bool Up(Button any) => (_previous.Held & ~_current.Held & any) != 0;
    public bool Touched(Button any) => ((_current.Touched | _current.Held) & any) != 0;

    /// <summary>Vibrates until the next call, at most for <see cref="MaxVibrationSeconds"/>. Amplitude 0 stops it.</summary>
    public void Vibrate(float frequency, float amplitude)
    {
        Frequency = frequency;
        Amplitude = Maths.Clamp01(amplitude);
        _vibrationSecondsLeft = MaxVibrationSeconds;
    }

    internal void Update(in HandInput input)
    {
        _previous = _current;
        _current = input;
        if ((_vibrationSecondsLeft -= Clock.RealDelta) <= 0) Amplitude = Frequency = 0;
    }
}
