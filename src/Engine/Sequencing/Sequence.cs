namespace Engine;

/// <summary>
/// A timeline that a director plays: clips on tracks, and signals at single points in time.
/// <code>
/// var sequence = new Sequence("Gate opens").Signal(1.5f, gong.Ring);
/// sequence.Track&lt;CurveTrack&gt;().At(0, 2, new CurveClip(Curve.Ease(0, 0, 2, 90), angle => door.LocalEuler = new(0, angle, 0)));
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

    /// <summary>The end of the last clip or signal, unless set explicitly.</summary>
    public float Duration => _duration
        ?? MathF.Max(_tracks.SelectMany(t => t.Clips).Max(c => (float?)c.End) ?? 0, _signals.Max(s => (float?)s.At) ?? 0);

    public Sequence WithDuration(float seconds)
    {
        _duration = seconds;
        return this;
    }

    /// <summary>Adds a callback, <paramref name="at"/> seconds into the sequence.</summary>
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

/// <summary>A list of clips that act on the same target.</summary>
public abstract class Track
{
    readonly List<Clip> _clips = [];

    public string Name { get; init; } = "";
    public IReadOnlyList<Clip> Clips => _clips;

    /// <summary>The default target; a director's binding overrides it.</summary>
    public object? Target { get; protected set; }

    /// <summary>Called before a playback is built, for tracks that write their data into the clips of others.</summary>
    public virtual void Bake(Sequence sequence) { }

    protected void AddClip(Clip clip, float start, float duration)
    {
        // A clip lasts at least one frame; one of zero length would never be evaluated.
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
        AddClip(clip, start, duration);
        return this;
    }

    public Track<TClip> On(object target)
    {
        Target = target;
        return this;
    }
}
