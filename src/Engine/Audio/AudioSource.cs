namespace Engine;

/// <summary>
/// Something from which one clip at a time is heard. How far it has got and when it ends is counted by the frame, paused
/// game or not, so that the game goes the same way with any sound card and without one.
/// </summary>
public sealed class AudioSource
{
    static int _turns;

    public AudioClip? Clip;
    public bool Loop;
    public float Volume = 1;
    public AudioMixerGroup? Group;
    public Pose Pose = Pose.Identity;

    /// <summary>Whether it is heard from its place; else from everywhere.</summary>
    public bool Spatialize;

    /// <summary>How it fades with distance, if it does.</summary>
    public RollOff? RollOff;

    public AudioSource() => Audio.Add(this);

    /// <summary>Seconds of the clip that have been heard.</summary>
    public float Time { get; private set; }

    /// <summary>False while paused.</summary>
    public bool IsPlaying { get; private set; }
    public bool IsPaused { get; private set; }

    /// <summary>Differs after every play and stop, but not when a sound ends by itself.</summary>
    internal int Turn { get; private set; }

    public void Play()
    {
        Time = 0;
        IsPlaying = Clip != null;
        IsPaused = false;
        Turn = ++_turns;
        if (IsPlaying) Audio.Tell(this);
    }

    public void Stop()
    {
        if (IsPlaying || IsPaused) Turn = ++_turns;
        IsPlaying = IsPaused = false;
    }

    public void Pause()
    {
        IsPaused |= IsPlaying;
        IsPlaying = false;
    }

    public void UnPause()
    {
        IsPlaying |= IsPaused;
        IsPaused = false;
    }

    internal void Advance()
    {
        if (!IsPlaying) return;
        Time += Clock.RealDelta;
        if (Time < Clip!.Length - 1e-4f) return;
        if (Loop) Time -= Clip.Length;
        else IsPlaying = false;
    }
}
