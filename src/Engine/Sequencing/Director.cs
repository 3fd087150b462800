namespace Engine;

public enum WrapMode { None, Hold, Loop }

/// <summary>
/// Plays a sequence (a cut-scene timeline). After <see cref="Play"/>, playback begins in the frame's director phase, so the caller can
/// still set references and bindings. Idle directors are not stepped.
/// </summary>
public sealed class Director : Component
{
    enum State { Idle, Playing, Paused }

    static readonly PerGame<List<Director>> Running = new(() => []);

    readonly Dictionary<string, object> _references = [];
    readonly Dictionary<Track, object> _bindings = [];
    Sequence? _sequence;
    SequenceRun? _run;
    State _state;
    double _time;

    /// <summary><see cref="Time"/> was set, and has yet to be applied.</summary>
    bool _seekPending;

    /// <summary>Another director supplies the time.</summary>
    bool _isControlled;

    public bool PlayOnActivate;
    public WrapMode Wrap;

    /// <summary>Manual mode: time advances only when <see cref="Time"/> is set, and is applied by <see cref="Evaluate"/>.</summary>
    public bool IsManual;

    /// <summary>Raised once per playback: at its end, on <see cref="Stop"/>, or when the object is deactivated.</summary>
    public event Action? Stopped;

    public Sequence? Sequence
    {
        get => _sequence;
        set
        {
            Stop();
            _sequence = value;
            _run = null;
        }
    }

    public bool IsPlaying => _state == State.Playing;
    public float Duration => _sequence?.Duration ?? 0;
    bool HasBegun => _run is { HasBegun: true };

    /// <summary>
    /// The playhead in seconds; 0 when idle. Setting it seeks, skipping clips and signals, except forwards in manual mode.
    /// </summary>
    public float Time
    {
        get => (float)_time;
        set
        {
            _time = value;
            _seekPending = true;
        }
    }

    /// <summary>Starts playback or resumes from a pause. Does nothing if already playing, inactive or disabled.</summary>
    public void Play()
    {
        if (_state == State.Playing || _sequence == null || !IsActiveAndEnabled) return;
        _state = State.Playing;
        _isControlled = false;
        if (!Running.Value.Contains(this)) Running.Value.Add(this);
    }

    public void Pause()
    {
        if (_state != State.Playing) return;
        _state = State.Paused;
        _run?.Suspend();
    }

    public void Stop() => End(StopReason.Abort);

    /// <summary>Builds the clip behaviours ahead of <see cref="Play"/>.</summary>
    public void Build()
    {
        if (_state == State.Idle && _sequence != null) _run = new SequenceRun(this, _sequence);
    }

    /// <summary>Discards prebuilt behaviours so that references are resolved again. No effect once playback has begun.</summary>
    public void InvalidateRun()
    {
        if (!HasBegun) _run = null;
    }

    /// <summary>Applies the current <see cref="Time"/> immediately.</summary>
    public void Evaluate()
    {
        if (IsPlaying) Advance(0);
    }

    public object? GetReference(string name) =>
        _references.GetValueOrDefault(name) is var value and not IDestroyable { IsAlive: false } ? value : null;

    /// <summary>Also true if the entry's object has been destroyed.</summary>
    public bool HasReference(string name) => _references.ContainsKey(name);

    public void SetReference(string name, object? value)
    {
        if (value == null) _references.Remove(name);
        else _references[name] = value;
        InvalidateRun();
    }

    /// <summary>Overrides a track's target for this director; null restores the track's own.</summary>
    public void SetBinding(Track track, object? target)
    {
        if (target == null) _bindings.Remove(track);
        else _bindings[track] = target;
        InvalidateRun();
    }

    public object? GetBinding(Track track) =>
        _bindings.GetValueOrDefault(track, track.Target!) is var value and not IDestroyable { IsAlive: false } ? value : null;

    protected override void OnEnable()
    {
        if (PlayOnActivate) Play();
    }

    protected override void OnDisable() => Stop();

    internal static void StepAll()
    {
        var all = Running.Value;
        var count = all.Count;
        for (var i = 0; i < count; i++)
            if (all[i].IsPlaying && !all[i]._isControlled) all[i].StepByClock();
        all.RemoveAll(static d => !d.IsPlaying || d._isControlled);
    }

    /// <summary>Plays with time supplied by another director's <see cref="ControlClip"/> instead of the clock.</summary>
    internal void PlayControlled()
    {
        Play();
        _isControlled = true;
    }

    internal void AdvanceControlled(float delta)
    {
        if (IsPlaying && !HasBegun) Advance(0);
        // The controlling director seeked backwards.
        if (delta < 0) Time = MathF.Max(Time + delta, 0);
        if (IsPlaying) Advance(MathF.Max(delta, 0));
    }

    void StepByClock()
    {
        if (!HasBegun || !IsManual) Advance(HasBegun ? Clock.Delta : 0);
    }

    /// <summary>Any callback of a clip or signal may seek, pause or stop; then the rest of the frame is skipped.</summary>
    void Advance(float delta)
    {
        var run = _run ??= new SequenceRun(this, _sequence!);
        ApplySeek(run);
        run.Resume();
        if (IsInterrupted(run)) return;

        _time += delta;
        while (_time >= run.Duration)
        {
            run.PlayTo(run.Duration);
            if (IsInterrupted(run)) return;
            if (Wrap == WrapMode.None)
            {
                run.Evaluate(delta);
                if (!IsInterrupted(run)) End(StopReason.End);
                return;
            }
            if (Wrap == WrapMode.Hold || run.Duration <= 0)
            {
                _time = run.Duration;
                break;
            }
            _time -= run.Duration;
            run.Rewind();
            if (IsInterrupted(run)) return;
        }
        run.PlayTo(_time);
        run.Evaluate(delta);
    }

    void ApplySeek(SequenceRun run)
    {
        var plays = !_seekPending || IsManual && _time >= run.Playhead;
        _seekPending = false;
        if (!run.HasBegun) run.Begin(IsManual ? 0 : _time);
        else if (!plays) run.Seek(_time);
    }

    bool IsInterrupted(SequenceRun run) => _seekPending || !run.IsLive;

    void End(StopReason reason)
    {
        if (_state == State.Idle) return;
        var run = _run;
        _state = State.Idle;
        _run = null;
        _time = 0;
        _seekPending = false;
        if (run is { HasBegun: true }) run.End(reason);
        // No notification while the whole scene is unloading.
        if (Object.Scene.IsLoaded) Stopped?.Invoke();
    }
}
