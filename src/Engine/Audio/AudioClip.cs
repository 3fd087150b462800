using System.Threading.Tasks;

namespace Engine;

/// <summary>
/// A sound that can be played. Its length is known at once; its samples, from -1 to 1, are made in the background when
/// they are first needed. Sounds that are to have a place must be mono.
/// </summary>
public sealed class AudioClip(string name, float length, Func<float[]> make, bool stereo = false)
{
    /// <summary>Samples a second.</summary>
    public const int Rate = 44100;

    Task<short[]>? _making;

    public string Name { get; } = name;

    /// <summary>Seconds.</summary>
    public float Length { get; } = length;
    public bool Stereo { get; } = stereo;

    /// <summary>The samples made anew, for who wants to look at them.</summary>
    public float[] Render() => make();

    public override string ToString() => Name;

    /// <summary>Has the samples made, so that the first play is not late. Without a sound card nobody needs them.</summary>
    public void Prepare()
    {
        if (AudioDevice.Current != null) Begin();
    }

    /// <summary>Hands out the samples if they are ready, which they are when this waits for them.</summary>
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
