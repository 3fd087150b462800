namespace Engine;

/// <summary>One play of a sequence: its behaviours and how far it has got. On the way forwards nothing is left out.</summary>
sealed class SequenceRun
{
    enum Part { Out, In, Suspended }

    enum Kind { ClipEnds, ClipBegins, Signal }

    readonly record struct Moment(float At, Kind What, int Clip, Action? Call);

    readonly Director _director;
    readonly (Track Track, Clip Clip, ClipBehaviour Behaviour)[] _clips;
    readonly Part[] _parts;
    readonly Moment[] _moments;
    int _next;
    bool _ended;

    public SequenceRun(Director director, Sequence sequence)
    {
        _director = director;
        Duration = sequence.Duration;
        _clips = [.. sequence.Tracks.SelectMany(t => t.Clips, (t, c) => (t, c, c.Build(director)))];
        _parts = new Part[_clips.Length];
        // Where one clip meets the next, the old one ends first. What lasts to the very end is stopped by the end itself.
        _moments = [.. _clips.Select((c, i) => new Moment(c.Clip.Start, Kind.ClipBegins, i, null))
            .Concat(_clips.Select((c, i) => new Moment(c.Clip.End, Kind.ClipEnds, i, null)).Where(m => m.At < Duration))
            .Concat(sequence.Signals.Select(s => new Moment(s.At, Kind.Signal, -1, s.Call)))
            .OrderBy(m => m.At).ThenBy(m => m.What)];
    }

    public float Duration { get; }
    public double Head { get; private set; }

    /// <summary>A clip may pause or stop its own director.</summary>
    public bool IsLive => !_ended && _director.IsPlaying;

    public void PlayTo(double time)
    {
        while (IsLive && _next < _moments.Length && _moments[_next].At <= time)
        {
            var moment = _moments[_next++];
            Head = moment.At;
            if (moment.What == Kind.Signal) Log.Catch(moment.Call);
            else if (moment.What == Kind.ClipBegins) Start(moment.Clip);
            else Leave(moment.Clip);
        }
        if (IsLive) Head = time;
    }

    public void JumpTo(double time)
    {
        for (var i = 0; i < _clips.Length; i++)
            if (_parts[i] != Part.Out && !Holds(i, time)) Stop(i, Head > _clips[i].Clip.Start ? StopReason.Exit : StopReason.Abort);
        Head = time;
        _next = 0;
        while (_next < _moments.Length && _moments[_next].At < time) _next++;
        for (var i = 0; i < _clips.Length; i++)
            if (_clips[i].Clip.Start < time && Holds(i, time)) Start(i);
    }

    /// <summary>From the end back to the beginning of a loop.</summary>
    public void Rewind()
    {
        for (var i = 0; i < _clips.Length; i++) Leave(i);
        Head = 0;
        _next = 0;
    }

    public void Show(float delta)
    {
        for (var i = 0; i < _clips.Length; i++)
            if (_parts[i] == Part.In && IsLive) Show(i, delta);
    }

    public void Suspend()
    {
        for (var i = 0; i < _clips.Length; i++)
        {
            if (_parts[i] != Part.In) continue;
            Stop(i, StopReason.Pause);
            _parts[i] = Part.Suspended;
        }
    }

    /// <summary>Goes on after a pause. A clip that called for it at its own last moment is over.</summary>
    public void Resume()
    {
        for (var i = 0; i < _clips.Length; i++)
        {
            if (_parts[i] != Part.Suspended) continue;
            if (Holds(i, Head)) Start(i);
            else Stop(i, StopReason.Exit);
        }
    }

    public void End(StopReason why)
    {
        _ended = true;
        for (var i = 0; i < _clips.Length; i++)
            if (_parts[i] != Part.Out) Stop(i, why);
    }

    bool Holds(int i, double time) => time >= _clips[i].Clip.Start && (time < _clips[i].Clip.End || _clips[i].Clip.End >= Duration);

    void Start(int i)
    {
        if (_parts[i] == Part.In || !IsLive) return;
        _parts[i] = Part.In;
        Tell(i, static (b, f, _) => b.OnStart(f));
    }

    /// <summary>Shows the clip's last moment first, however long the frame was.</summary>
    void Leave(int i)
    {
        if (_parts[i] != Part.In) return;
        Show(i, 0);
        if (_parts[i] == Part.In && IsLive) Stop(i, StopReason.Exit);
    }

    void Show(int i, float delta) => Tell(i, static (b, f, _) => b.OnFrame(f), delta);

    void Stop(int i, StopReason why)
    {
        _parts[i] = Part.Out;
        Tell(i, static (b, f, why) => b.OnStop(f, why), why: why);
    }

    void Tell(int i, Action<ClipBehaviour, ClipFrame, StopReason> call, float delta = 0, StopReason why = default)
    {
        var (track, clip, behaviour) = _clips[i];
        var frame = new ClipFrame(_director, _director.GetBinding(track), (float)(Head - clip.Start), clip.Duration, delta);
        Log.Catch(static t => t.call(t.behaviour, t.frame, t.why), (call, behaviour, frame, why));
    }
}
