/*
 * Steps through textures that are each shown for their own time, and writes the current one to a
 * renderer property. SetData sums the times into LoopTime, shows frame 0 and stops playback, so
 * Play has to follow it.
 */
namespace Game;

/// <summary>The frames of a flipbook.</summary>
public sealed class AnimatedImageSO
{
    /// <summary>A frame and the seconds for which it is shown.</summary>
    public sealed record Data(Texture Texture, float Time);

    public List<Data> _Images = [];

    public List<Data> Images => _Images;
}

/// <summary>Plays a looping flipbook on a renderer.</summary>
public sealed class AnimatedImage : Component
{
    public Renderer _Renderer = null!;
    public string _TexturePropName = "_MainTex";
    public bool _UseUnscaledTime = true;

    /// <summary>
    /// Seconds spent in the current frame, not since the start of the loop.
    /// </summary>
    float _timer;

    public AnimatedImageSO? Data { get; private set; }
    public float LoopTime { get; private set; }
    public bool IsPlaying { get; private set; }
    public int CurrentIndex { get; private set; }

    public void SetData(AnimatedImageSO? data)
    {
        Data = data;
        LoopTime = data?.Images.Sum(frame => frame.Time) ?? 0;
        IsPlaying = false;
        ShowFrame(0);
    }

    public void Play(bool playFromStart)
    {
        IsPlaying = true;
        _timer = 0;
        if (playFromStart) ShowFrame(0);
    }

    public void Stop() => IsPlaying = false;

    public void SetTexture(int index) => _Renderer.Values.Set(_TexturePropName, Data!.Images[index].Texture);

    protected override void Step()
    {
        // LoopTime is 0 without data, so this also guards the use of Data below.
        if (!IsPlaying || LoopTime <= 0) return;
        // The remainder drops whole loops after a long delay. With frames of 0.2 and 0.3 s, 0.75 s
        // in frame 0 becomes 0.25, and the loop below moves on to frame 1 with 0.05 s spent.
        _timer = (_timer + (_UseUnscaledTime ? Clock.RealDelta : Clock.Delta)) % LoopTime;

        var frames = Data!.Images;
        var index = CurrentIndex;
        while (_timer >= frames[index].Time)
        {
            _timer -= frames[index].Time;
            index = (index + 1) % frames.Count;
        }
        if (index != CurrentIndex) ShowFrame(index);
    }

    void ShowFrame(int index)
    {
        CurrentIndex = index;
        if (Data is { Images.Count: > 0 }) SetTexture(index);
    }
}
