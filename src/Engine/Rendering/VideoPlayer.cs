namespace Engine;

/// <summary>
/// Plays a video that is drawn instead of decoded: a function poses the picture for each point in time. It runs in real time, so it must be
/// paused along with the game.
/// </summary>
[Runs(In = Phase.Directors)]
public sealed class VideoPlayer : Component
{
    /// <summary>In seconds.</summary>
    public float Length;
    public Action<float>? ShowFrame;

    public event Action? PrepareCompleted, EndReached;

    public float Time { get; private set; }
    public bool IsPlaying { get; private set; }

    /// <summary>Shows the first frame, and reports that in the next step.</summary>
    public void Prepare()
    {
        ShowFrame?.Invoke(0);
        Timers.NextFrame(this, () => PrepareCompleted?.Invoke());
    }

    public void Play() => IsPlaying = true;
    public void Pause() => IsPlaying = false;

    public void Stop()
    {
        IsPlaying = false;
        Time = 0;
    }

    protected override void Step()
    {
        if (!IsPlaying) return;
        Time = MathF.Min(Time + Clock.RealDelta, Length);
        ShowFrame?.Invoke(Time);
        if (Time < Length) return;
        Stop();
        EndReached?.Invoke();
    }
}
