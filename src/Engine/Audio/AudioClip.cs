using System.Threading.Tasks;

namespace Engine;

/// <summary>
/// A playable sound. Its length is known at once; its samples (-1 to 1) are generated on a worker thread when first needed. Positional
/// sounds must be mono.
/// </summary>
public sealed class AudioClip(string name, float length, Func<float[]> make, bool stereo = false)
{
    /// <summary>Samples per second.</summary>
    public const int Rate = 44100;

    Task<short[]>? _making;

    public string Name { get; } = name;

    /// <summary>In seconds.</summary>
    public float Length { get; } = length;
    public bool Stereo { get; } = stereo;

    /// <summary>Generates the samples synchronously, without caching them.</summary>
    public float[] Render() => make();

    public override string ToString() => Name;

    /// <summary>Starts generating the samples, so that the first play is not late. Does nothing without an audio device.</summary>
    public void Prepare()
    {
        if (AudioDevice.Current != null) Begin();
    }

    /// <summary>Hands over the samples, or returns null if they are not ready and <paramref name="wait"/> is false.</summary>
    internal short[]? Take(bool wait)
    {
        var making = Begin();
        if (wait) Task.WaitAny(making);
        if (!making.IsCompleted) return null;

        _making = null;
        if (!making.IsFaulted) return making.Result;
        Log.Error(making.Exception);
        return [];
    }

    Task<short[]> Begin() => _making ??= Task.Run(() => Array.ConvertAll(make(), v => (short)(Math.Clamp(v, -1, 1) * short.MaxValue)));
}
