namespace Engine;

/// <summary>Global audio state: all sources and the reverb. The listener is the main camera.</summary>
public static class Audio
{
    sealed class State
    {
        public readonly List<AudioSource> Sources = [];
        public bool Binaural = true;
        public ReverbSettings From, To;
        public float Elapsed = 1, Duration = 1;
    }

    static readonly PerGame<State> Current = new(() => new State());
    static readonly PerGame<Action<AudioSource>?> Listeners = new(() => null);

    /// <summary>Raised when a source starts playing.</summary>
    public static event Action<AudioSource>? Started { add => Listeners.Value += value; remove => Listeners.Value -= value; }

    /// <summary>True for binaural (HRTF) rendering, false for plain stereo panning.</summary>
    public static bool Binaural { get => Current.Value.Binaural; set => Current.Value.Binaural = value; }

    public static ReverbSettings Reverb =>
        ReverbSettings.Lerp(Current.Value.From, Current.Value.To, Current.Value.Elapsed / Current.Value.Duration);

    public static void ChangeReverb(ReverbSettings to, float seconds)
    {
        var state = Current.Value;
        state.From = Reverb;
        state.To = to;
        state.Elapsed = seconds > 0 ? 0 : 1;
        state.Duration = seconds > 0 ? seconds : 1;
    }

    internal static void Add(AudioSource source) => Current.Value.Sources.Add(source);
    internal static void RaiseStarted(AudioSource source) => Listeners.Value?.Invoke(source);

    /// <summary>Advances the reverb transition and every source's playback time by one step.</summary>
    internal static void Advance()
    {
        var state = Current.Value;
        state.Elapsed = MathF.Min(state.Elapsed + Clock.Delta, state.Duration);
        foreach (var source in state.Sources) source.Advance();
    }

    /// <summary>Sends this step's changes to the audio device in one batch.</summary>
    internal static void UpdateDevice() =>
        AudioDevice.Current?.Sync(Current.Value.Sources, Camera.Main?.Transform.Pose ?? Pose.Identity, Binaural, Reverb);
}
