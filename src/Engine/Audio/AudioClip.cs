namespace Engine;

/// <summary>
/// A playable sound. Its length is known at once; its samples (-1 to 1) are generated on a worker thread when first needed. Positional
/// sounds must be mono.
/// </summary>
public sealed class AudioClip(string name, float length, Func<float[]> generate, bool stereo = false)
{
    /// <summary>Samples per second.</summary>
    public const int SampleRate = 44100;

    Task<short[]>? _generation;

    public string Name { get; } = name;

    /// <summary>In seconds.</summary>
    public float Length { get; } = length;
    public bool Stereo { get; } = stereo;

    /// <summary>Generates the samples synchronously, without caching them.</summary>
    public float[] Render() => generate();

    public override string ToString() => Name;

    /// <summary>Starts generating the samples, so that the first play is not late. Does nothing without an audio device.</summary>
    public void Prepare()
    {
        if (AudioDevice.Current != null) StartGenerating();
    }

    /// <summary>Hands over the samples, or returns null if they are not ready and <paramref name="wait"/> is false.</summary>
    internal short[]? TakeSamples(bool wait)
    {
        var generation = StartGenerating();
        if (wait) Task.WaitAny(generation);
        if (!generation.IsCompleted) return null;

        _generation = null;
        if (!generation.IsFaulted) return generation.Result;
        Log.Error(generation.Exception);
        return [];
    }

    Task<short[]> StartGenerating() =>
        _generation ??= Task.Run(() => Array.ConvertAll(generate(), v => (short)(Math.Clamp(v, -1, 1) * short.MaxValue)));
}
