namespace Engine;

/// <summary>One playback of a sequence: the clip behaviours and the playhead. Playing forwards never skips a clip or signal.</summary>
sealed class SequenceRun
{
    enum ClipState { Out, In, Suspended }

    enum EventKind { ClipEnds, ClipBegins, Signal }

    readonly record struct TimelineEvent(float At, EventKind Kind, int Clip, Action? Call);

    readonly Director _director;
    readonly (Track Track, Clip Clip, ClipBehaviour Behaviour)[] _clips;
    readonly ClipState[] _clipStates;
    readonly TimelineEvent[] _events;
    int _next;
    bool _ended;

    public SequenceRun(Director director, Sequence sequence)
    {
        _director = director;
        Duration = sequence.Duration;
        foreach (var track in sequence.Tracks) track.Bake(sequence);
        _clips = [.. sequence.Tracks.SelectMany(t => t.Clips, (t, c) => (t, c, c.Build(director)))];
        _clipStates = new ClipState[_clips.Length];
        // At equal times, clips end before others begin. Clips that last to the sequence's end are stopped by End instead.
        _events = [.. _clips.Select((c, i) => new TimelineEvent(c.Clip.Start, EventKind.ClipBegins, i, null))
            .Concat(_clips.Select((c, i) => new TimelineEvent(c.Clip.End, EventKind.ClipEnds, i, null)).Where(m => m.At < Duration))
            .Concat(sequence.Signals.Select(s => new TimelineEvent(s.At, EventKind.Signal, -1, s.Call)))
            .OrderBy(m => m.At).ThenBy(m => m.Kind)];
    }

    public float Duration { get; }
    public double Playhead { get; private set; }
    public bool HasBegun { get; private set; }

    /// <summary>Check after every callback: a clip may pause or stop its own director.</summary>
    public bool IsLive => !_ended && _director.IsPlaying;

    public void PlayTo(double time)
    {
        while (IsLive && _next < _events.Length && _events[_next].At <= time)
        {
            var timelineEvent = _events[_next++];
            Playhead = timelineEvent.At;
            if (timelineEvent.Kind == EventKind.Signal) Log.Catch(timelineEvent.Call);
            else if (timelineEvent.Kind == EventKind.ClipBegins) Start(timelineEvent.Clip);
            else Leave(timelineEvent.Clip);
        }
        if (IsLive) Playhead = time;
    }

    public void Begin(double time)
    {
        HasBegun = true;
        Seek(time);
    }

    public void Seek(double time)
    {
        for (var i = 0; i < _clips.Length; i++)
            if (_clipStates[i] != ClipState.Out && !Covers(i, time))
                Stop(i, Playhead > _clips[i].Clip.Start ? StopReason.Exit : StopReason.Abort);
        Playhead = time;
        _next = 0;
        while (_next < _events.Length && _events[_next].At < time) _next++;
        for (var i = 0; i < _clips.Length; i++)
            if (_clips[i].Clip.Start < time && Covers(i, time)) Start(i);
    }

    /// <summary>Wraps from the end to the start of a loop.</summary>
    public void Rewind()
    {
        for (var i = 0; i < _clips.Length; i++) Leave(i);
        Playhead = 0;
        _next = 0;
    }

    public void Evaluate(float delta)
    {
        for (var i = 0; i < _clips.Length; i++)
            if (_clipStates[i] == ClipState.In && IsLive) Evaluate(i, delta);
    }

    public void Suspend()
    {
        for (var i = 0; i < _clips.Length; i++)
        {
            if (_clipStates[i] != ClipState.In) continue;
            Stop(i, StopReason.Pause);
            _clipStates[i] = ClipState.Suspended;
        }
    }

    /// <summary>Restarts the suspended clips. A clip that paused the sequence at its own end exits instead.</summary>
    public void Resume()
    {
        for (var i = 0; i < _clips.Length; i++)
        {
            if (_clipStates[i] != ClipState.Suspended) continue;
            if (Covers(i, Playhead)) Start(i);
            else Stop(i, StopReason.Exit);
        }
    }

    public void End(StopReason why)
    {
        _ended = true;
        for (var i = 0; i < _clips.Length; i++)
            if (_clipStates[i] != ClipState.Out) Stop(i, why);
        foreach (var clip in _clips) Log.Catch(static b => b.OnGraphStop(), clip.Behaviour);
    }

    bool Covers(int i, double time) => time >= _clips[i].Clip.Start && (time < _clips[i].Clip.End || _clips[i].Clip.End >= Duration);

    void Start(int i)
    {
        if (_clipStates[i] == ClipState.In || !IsLive) return;
        _clipStates[i] = ClipState.In;
        Invoke(i, static (b, f, _) => b.OnStart(f));
    }

    /// <summary>Evaluates the clip at its end before stopping it, so a long frame cannot skip its final value.</summary>
    void Leave(int i)
    {
        if (_clipStates[i] != ClipState.In) return;
        Evaluate(i, 0);
        if (_clipStates[i] == ClipState.In && IsLive) Stop(i, StopReason.Exit);
    }

    void Evaluate(int i, float delta) => Invoke(i, static (b, f, _) => b.OnFrame(f), delta);

    void Stop(int i, StopReason why)
    {
        _clipStates[i] = ClipState.Out;
        Invoke(i, static (b, f, why) => b.OnStop(f, why), why: why);
    }

    void Invoke(int i, Action<ClipBehaviour, ClipFrame, StopReason> call, float delta = 0, StopReason why = default)
    {
        var (track, clip, behaviour) = _clips[i];
        var frame = new ClipFrame(_director, _director.GetBinding(track), (float)(Playhead - clip.Start), clip.Duration, delta);
        Log.Catch(static t => t.call(t.behaviour, t.frame, t.why), (call, behaviour, frame, why));
    }
}
