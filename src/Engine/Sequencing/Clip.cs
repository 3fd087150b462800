namespace Engine;

/// <summary>A time range on a track, with its settings.</summary>
public abstract class Clip
{
    public float Start { get; internal set; }
    public float Duration { get; internal set; }
    public float End => Start + Duration;

    /// <summary>Blend times in seconds, for the kinds of clip that use them.</summary>
    public float EaseIn, EaseOut;

    /// <summary>Creates the clip's runtime behaviour for one playback.</summary>
    public abstract ClipBehaviour Build(Director director);

    protected ClipBehaviour Build<TBehaviour>(Director director) where TBehaviour : ClipBehaviour, new()
    {
        var behaviour = new TBehaviour { Source = this };
        behaviour.OnBuild(director);
        return behaviour;
    }
}

/// <summary>A clip whose runtime behaviour is a new <typeparamref name="TBehaviour"/>.</summary>
public abstract class Clip<TBehaviour> : Clip where TBehaviour : ClipBehaviour, new()
{
    public override ClipBehaviour Build(Director director) => Build<TBehaviour>(director);
}

/// <summary>Why a clip stops: the playhead left it (Exit), or the sequence paused, finished (End) or was stopped (Abort).</summary>
public enum StopReason { Exit, Pause, End, Abort }

/// <summary>The argument of clip callbacks. Time is relative to the clip's start; the target is the track's current binding.</summary>
public readonly record struct ClipFrame(Director Director, object? Target, float Time, float Duration, float Delta);

/// <summary>The runtime side of a clip. One instance lives for a whole playback, across pauses, loops and seeks.</summary>
public abstract class ClipBehaviour
{
    internal Clip Source { get; init; } = null!;

    /// <summary>Called when the director prepares a playback. Resolve references here.</summary>
    public virtual void OnBuild(Director director) { }

    /// <summary>Called on entering the clip, including by a seek or on resuming after a pause.</summary>
    public virtual void OnStart(ClipFrame frame) { }
    public virtual void OnFrame(ClipFrame frame) { }
    public virtual void OnStop(ClipFrame frame, StopReason why) { }

    /// <summary>Called on every clip, started or not, when the playback has finished or been stopped.</summary>
    public virtual void OnGraphStop() { }
}

public abstract class ClipBehaviour<TClip> : ClipBehaviour where TClip : Clip
{
    protected TClip Clip => (TClip)Source;
}

/// <summary>A clip's reference to an object: resolved by name through the director, with a direct reference as the fallback.</summary>
public readonly struct Exposed<T>(string? name, T? other = null) where T : class
{
    public T? Resolve(Director director)
    {
        var found = name == null ? null : director.GetReference(name);
        return (found ?? other) is T it and not IDestroyable { IsAlive: false } ? it : null;
    }

    public static implicit operator Exposed<T>(T? it) => new(null, it);
    public static implicit operator Exposed<T>(string name) => new(name);
}
