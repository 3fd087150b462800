namespace Engine;

/// <summary>The settings of one stretch of a track.</summary>
public abstract class Clip
{
    public float Start { get; internal set; }
    public float Duration { get; internal set; }
    public float End => Start + Duration;

    /// <summary>Makes what acts for it while its sequence plays.</summary>
    public abstract ClipBehaviour Build(Director director);
}

/// <summary>A clip that a <see cref="ClipBehaviour{TClip}"/> acts for.</summary>
public abstract class Clip<TBehaviour> : Clip where TBehaviour : ClipBehaviour, new()
{
    public override ClipBehaviour Build(Director director)
    {
        var behaviour = new TBehaviour { Source = this };
        behaviour.OnBuild(director);
        return behaviour;
    }
}

/// <summary>Why a clip is stopped: its end was passed, or its sequence paused, came to its own end, or was stopped.</summary>
public enum StopReason { Exit, Pause, End, Abort }

/// <summary>A moment of a clip. Time counts from its start; the target is the one bound to its track now.</summary>
public readonly record struct ClipFrame(Director Director, object? Target, float Time, float Duration, float Delta);

/// <summary>
/// Acts for a clip from one start of its sequence to the stop; a pause, a loop or a jump does not end it.
/// </summary>
public abstract class ClipBehaviour
{
    internal Clip Source { get; init; } = null!;

    /// <summary>When the director gets ready to play: the time to look up what the clip refers to.</summary>
    public virtual void OnBuild(Director director) { }

    /// <summary>On entering the clip, also by a jump into it or by going on after a pause.</summary>
    public virtual void OnStart(ClipFrame frame) { }
    public virtual void OnFrame(ClipFrame frame) { }
    public virtual void OnStop(ClipFrame frame, StopReason why) { }
}

public abstract class ClipBehaviour<TClip> : ClipBehaviour where TClip : Clip
{
    protected TClip Clip => (TClip)Source;
}

/// <summary>Something a clip refers to: what the director has under that name, else the clip's own choice.</summary>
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
