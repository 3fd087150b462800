namespace Engine;

/// <summary>A place from which one clip at a time is heard.</summary>
public sealed class AudioSource
{
    public AudioClip? Clip;
    public bool Loop;

    /// <summary>Seconds of the clip that have been heard.</summary>
    public float Time { get; private set; }

    /// <summary>False while paused.</summary>
    public bool IsPlaying { get; private set; }
}
