namespace Engine;

/// <summary>Global audio state: all sources and the reverb. The listener is the main camera.</summary>
public static class Audio
{
    sealed class State
    {
        public readonly List<AudioSource> Sources = [];
        public bool SurroundsHead = true;
        public RoomEcho From, To;
        public float Passed = 1, Length = 1;
    }

    static readonly PerGame<State> It = new(() => new State());
    static readonly PerGame<Action<AudioSource>?> Listeners = new(() => null);

    /// <summary>Raised when a source starts playing.</summary>
    public static event Action<AudioSource>? Began { add => Listeners.Value += value; remove => Listeners.Value -= value; }

    /// <summary>True for binaural (HRTF) rendering, false for plain stereo panning.</summary>
    public static bool SurroundsHead { get => It.Value.SurroundsHead; set => It.Value.SurroundsHead = value; }

    public static RoomEcho Echo => RoomEcho.Lerp(It.Value.From, It.Value.To, It.Value.Passed / It.Value.Length);

    public static void ChangeEcho(RoomEcho to, float seconds)
    {
        var it = It.Value;
        it.From = Echo;
        it.To = to;
        (it.Passed, it.Length) = seconds > 0 ? (0, seconds) : (1, 1);
    }

    internal static void Add(AudioSource source) => It.Value.Sources.Add(source);
    internal static void Tell(AudioSource source) => Listeners.Value?.Invoke(source);

    /// <summary>Advances the reverb transition and every source's playback time by one step.</summary>
    internal static void Advance()
    {
        var it = It.Value;
        it.Passed = MathF.Min(it.Passed + Clock.Delta, it.Length);
        foreach (var source in it.Sources) source.Advance();
    }

    /// <summary>Sends this step's changes to the audio device in one batch.</summary>
    internal static void Output() =>
        AudioDevice.Current?.Follow(It.Value.Sources, Camera.Main?.Transform.Pose ?? Pose.Identity, SurroundsHead, Echo);
}
