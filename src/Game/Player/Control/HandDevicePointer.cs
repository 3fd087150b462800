namespace Game;

/// <summary>One pointer effect: a short timeline played at the device's tip.</summary>
public sealed class HandDevicePointer : Component
{
    public Director? _Timeline;

    /// <summary>Whether this is an idle effect, and whether an idle effect may replace it.</summary>
    public bool _IsIdle, _CanOverwriteByIdle;

    public bool IsArmOpenOnPlay, IsArmCloseOnStop;
    [Names(Named.Sound)] public string? ChangeSEID;

    /// <summary>Skips the sound when one was played a moment ago.</summary>
    public bool ReduceSEFrequency;

    Action? _onFinished;

    public bool IsPlaying() => _Timeline != null && (_Timeline.IsPlaying || _Timeline.Time > 0);

    /// <summary>Disabling lets the timeline play to its end but drops the callback.</summary>
    public void SetEnablePointer(bool enable, Action? onFinished = null)
    {
        if (_Timeline == null) return;
        _onFinished = enable ? onFinished : null;
        if (!enable) return;
        _Timeline.Object.SetActive(true);
        // Rewind, since it may still be playing from last time.
        _Timeline.Time = 0;
        _Timeline.Play();
    }

    protected override void Start()
    {
        if (_Timeline != null) _Timeline.Stopped += OnStopped;
    }

    protected override void OnDisable() => SetEnablePointer(false);

    protected override void OnDestroy()
    {
        if (_Timeline != null) _Timeline.Stopped -= OnStopped;
    }

    void OnStopped()
    {
        _Timeline!.Object.SetActive(false);
        var onFinished = _onFinished;
        _onFinished = null;
        onFinished?.Invoke();
    }
}
