namespace Game;

/// <summary>One look of the pointer: a short sequence at the tip of the device.</summary>
public sealed class HandDevicePointer : Component
{
    public Director? _Timeline;

    /// <summary>Nothing special is aimed at; and whether such a pointer may take the place of this one.</summary>
    public bool _IsIdle, _CanOverwriteByIdle;

    public bool IsArmOpenOnPlay, IsArmCloseOnStop;
    [Names(Named.Sound)] public string? ChangeSEID;

    /// <summary>Its sound is left out when one was just heard.</summary>
    public bool ReduceSEFrequency;

    Action? _onFinished;

    public bool IsPlaying() => _Timeline != null && (_Timeline.IsPlaying || _Timeline.Time > 0);

    /// <summary>Switched off, it plays to its end and tells nobody.</summary>
    public void SetEnablePointer(bool enable, Action? onFinished = null)
    {
        if (_Timeline == null) return;
        _onFinished = enable ? onFinished : null;
        if (!enable) return;
        _Timeline.Object.SetActive(true);
        // It may still be on its way to the end, and is seen anew.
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
