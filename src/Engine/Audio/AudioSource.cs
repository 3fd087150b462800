namespace Engine;

/// <summary>
/// Plays one clip at a time. Playback time is counted in unscaled game time and never read from the device, so the game behaves the
/// same with any audio device or none.
/// </summary>
public sealed class AudioSource
{
    static int _lastPlaybackId;

    public AudioClip? Clip;
    public bool Loop;
    public float Volume = 1;
    public AudioMixerGroup? Group;
    public Pose Pose = Pose.Identity;

    /// <summary>Whether it is positional (3-D).</summary>
    public bool Spatialize;

    /// <summary>Distance attenuation; null for none.</summary>
    public RollOff? RollOff;

    public AudioSource() => Audio.Add(this);

    /// <summary>Playback position in seconds.</summary>
    public float Time { get; private set; }

    /// <summary>False while paused.</summary>
    public bool IsPlaying { get; private set; }
    public bool IsPaused { get; private set; }

    /// <summary>Changes on every <see cref="Play"/> and <see cref="Stop"/>, but not when the clip ends by itself.</summary>
    internal int PlaybackId { get; private set; }

    public void Play()
    {
        Time = 0;
        IsPlaying = Clip != null;
        IsPaused = false;
        PlaybackId = ++_lastPlaybackId;
        if (IsPlaying) Audio.RaiseStarted(this);
    }

    public void Stop()
    {
        if (IsPlaying || IsPaused) PlaybackId = ++_lastPlaybackId;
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
