namespace Engine;

public enum WrapMode { None, Hold, Loop }

/// <summary>
/// Plays a sequence. <see cref="Play"/> only marks it: it begins with the frame's turn of the directors, so that whoever starts it
/// can still hand things over. An idle director costs nothing.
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
    bool _begun, _jumps, _isLed, _listed;

    public bool PlayOnActivate;
    public WrapMode Wrap;

    /// <summary>Its time moves only when it is set, and shows with <see cref="Evaluate"/>.</summary>
    public bool IsManual;

    /// <summary>Once after every play: at its own end, by <see cref="Stop"/> or because the object was switched off.</summary>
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

    /// <summary>Seconds in the sequence, 0 when idle. Setting it is a jump, except by hand and forwards.</summary>
    public float Time
    {
        get => (float)_time;
        set
        {
            _time = value;
            _jumps = true;
        }
    }

    /// <summary>Goes on from a pause or begins anew. A playing director plays on, one that is switched off does nothing.</summary>
    public void Play()
    {
        if (_state == State.Playing || _sequence == null || !IsActiveAndEnabled) return;
        _state = State.Playing;
        _isLed = false;
        if (_listed) return;
        _listed = true;
        Running.Value.Add(this);
    }

    public void Pause()
    {
        if (_state != State.Playing) return;
        _state = State.Paused;
        _run?.Suspend();
    }

    public void Stop() => End(StopReason.Abort);

    /// <summary>Gets ready ahead of time.</summary>
    public void Build()
    {
        if (_state == State.Idle && _sequence != null) _run = new SequenceRun(this, _sequence);
    }

    /// <summary>What the clips may have looked up has changed: a play that has not begun looks it up again.</summary>
    public void Renew()
    {
        if (!_begun) _run = null;
    }

    /// <summary>Shows the time that was set, now.</summary>
    public void Evaluate()
    {
        if (IsPlaying) Advance(0);
    }

    public object? GetReference(string name) => _references.GetValueOrDefault(name) is var it and not IDestroyable { IsAlive: false } ? it : null;

    public void SetReference(string name, object? it)
    {
        if (it == null) _references.Remove(name);
        else _references[name] = it;
        Renew();
    }

    /// <summary>What the clips of a track act on; none gives it back its own target.</summary>
    public void SetBinding(Track track, object? target)
    {
        if (target == null) _bindings.Remove(track);
        else _bindings[track] = target;
        Renew();
    }

    public object? GetBinding(Track track) => _bindings.GetValueOrDefault(track, track.Target!) is var it and not IDestroyable { IsAlive: false } ? it : null;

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
            if (all[i].IsPlaying && !all[i]._isLed) all[i].StepByClock();
        all.RemoveAll(static d => !(d._listed = d.IsPlaying && !d._isLed));
    }

    /// <summary>Plays in step with another director's clip.</summary>
    internal void PlayLed()
    {
        Play();
        _isLed = true;
    }

    internal void Follow(float delta)
    {
        if (IsPlaying && !_begun) Advance(0);
        // Whoever leads it has jumped back, and so does this one.
        if (delta < 0) Time = MathF.Max(Time + delta, 0);
        if (IsPlaying) Advance(MathF.Max(delta, 0));
    }

    void StepByClock()
    {
        if (!_begun || !IsManual) Advance(_begun ? Clock.Delta : 0);
    }

    void Advance(float delta)
    {
        var run = _run ??= new SequenceRun(this, _sequence!);
        var (begins, jumps) = (!_begun, _jumps && !(IsManual && _time >= run.Head));
        _begun = true;
        _jumps = false;
        if (begins) run.JumpTo(IsManual ? 0 : _time);
        else if (jumps) run.JumpTo(_time);
        run.Resume();
        // A clip that begins may set the time or end it all: the rest of this frame is then no longer to be played.
        if (_jumps || !run.IsLive) return;

        _time += delta;
        while (run.IsLive && _time >= run.Duration)
        {
            run.PlayTo(run.Duration);
            if (!run.IsLive || _jumps) return;
            if (Wrap == WrapMode.None)
            {
                run.Show(delta);
                if (run.IsLive && !_jumps) End(StopReason.End);
                return;
            }
            _time = Wrap == WrapMode.Loop && run.Duration > 0 ? _time - run.Duration : run.Duration;
            if (Wrap == WrapMode.Hold || run.Duration <= 0) break;
            run.Rewind();
            if (_jumps) return;
        }
        run.PlayTo(_time);
        run.Show(delta);
    }

    void End(StopReason why)
    {
        if (_state == State.Idle) return;
        var run = _run;
        _state = State.Idle;
        _run = null;
        _time = 0;
        _begun = false;
        _jumps = false;
        run?.End(why);
        // Nobody waits for what goes down with its whole scene.
        if (Object.Scene.IsLoaded) Stopped?.Invoke();
    }
}
