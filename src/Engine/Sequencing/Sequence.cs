namespace Engine;

/// <summary>
/// What a director plays: clips on tracks, and calls at single moments.
/// <code>
/// var it = new Sequence("Gate opens").Signal(1.5f, gong.Ring);
/// it.Track&lt;CurveTrack&gt;().At(0, 2, new CurveClip(Curve.Ease(0, 0, 2, 90), angle => door.LocalEuler = new(0, angle, 0)));
/// </code>
/// </summary>
public sealed class Sequence(string name = "")
{
    readonly List<Track> _tracks = [];
    readonly List<(float At, Action Call)> _signals = [];
    float? _duration;

    public string Name { get; } = name;
    public IReadOnlyList<Track> Tracks => _tracks;
    public IReadOnlyList<(float At, Action Call)> Signals => _signals;

    /// <summary>Up to its last clip or signal, unless another time was set.</summary>
    public float Duration => _duration
        ?? MathF.Max(_tracks.SelectMany(t => t.Clips).Max(c => (float?)c.End) ?? 0, _signals.Max(s => (float?)s.At) ?? 0);

    public Sequence Lasting(float seconds)
    {
        _duration = seconds;
        return this;
    }

    /// <summary>Calls something at that second.</summary>
    public Sequence Signal(float at, Action call)
    {
        _signals.Add((at, call));
        return this;
    }

    public T Track<T>(string name = "") where T : Track, new()
    {
        var track = new T { Name = name };
        _tracks.Add(track);
        return track;
    }
}

/// <summary>A row of clips that act on the same object.</summary>
public abstract class Track
{
    readonly List<Clip> _clips = [];

    public string Name { get; init; } = "";
    public IReadOnlyList<Clip> Clips => _clips;

    /// <summary>What its clips act on, unless the director binds something else.</summary>
    public object? Target { get; protected set; }

    protected void Put(Clip clip, float start, float duration)
    {
        // A clip that ends where it begins would never be seen.
        clip.Start = start;
        clip.Duration = MathF.Max(duration, Clock.Step);
        _clips.Add(clip);
    }
}

/// <summary>A track for one kind of clip: <c>public sealed class FadeTrack : Track&lt;Fade&gt;;</c></summary>
public abstract class Track<TClip> : Track where TClip : Clip
{
    public Track<TClip> At(float start, float duration, TClip clip)
    {
        Put(clip, start, duration);
        return this;
    }

    public Track<TClip> On(object target)
    {
        Target = target;
        return this;
    }
}
