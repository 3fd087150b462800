namespace Engine;

/// <summary>What a timed sequence waits for, given by <c>yield return</c>.</summary>
public readonly struct Wait
{
    internal enum Kind { Frame, Seconds, RealSeconds, Until, Physics, FrameEnd, Operation, Steps }

    internal readonly Kind For;
    internal readonly float Time;
    internal readonly object? On;

    Wait(Kind kind, float time = 0, object? on = null)
    {
        For = kind;
        Time = time;
        On = on;
    }

    public static Wait Frame => default;
    public static Wait Physics => new(Kind.Physics);

    /// <summary>The end of this frame, after animation and late steps.</summary>
    public static Wait FrameEnd => new(Kind.FrameEnd);

    /// <summary>Game time; at least until the next frame.</summary>
    public static Wait Seconds(float seconds) => new(Kind.Seconds, seconds);
    public static Wait RealSeconds(float seconds) => new(Kind.RealSeconds, seconds);

    /// <summary>Tested from the next frame on.</summary>
    public static Wait Until(Func<bool> test) => new(Kind.Until, on: test);

    /// <summary>Another routine or operation. An error that ended it ends the waiting one too; ask <see cref="Until"/> for IsDone to survive it.</summary>
    public static Wait Done(IOperation? operation) => operation == null ? Frame : new(Kind.Operation, on: operation);

    /// <summary>Steps that run as a part of this sequence and end with it.</summary>
    public static Wait Steps(IEnumerator<Wait> steps) => new(Kind.Steps, on: steps);
}

/// <summary>How long a timed sequence may live, its own end aside.</summary>
public enum RoutineLife { WhileActive, WhileAlive, UntilCancelled }

/// <summary>A timed sequence in progress.</summary>
public sealed class Routine : IOperation, IDisposable
{
    readonly Stack<IEnumerator<Wait>> _steps = new();
    readonly IDestroyable? _owner;
    readonly RoutineLife _life;
    readonly System.Threading.CancellationToken _token;
    Wait _wait;
    float _waited;
    int _since;
    bool _running, _stopped;

    internal Routine(IEnumerator<Wait> steps, IDestroyable? owner, RoutineLife life, System.Threading.CancellationToken token)
    {
        _steps.Push(steps);
        _owner = owner;
        _life = life;
        _token = token;
    }

    public bool IsDone { get; private set; }

    /// <summary>What ended it before its time.</summary>
    public Exception? Error { get; private set; }

    internal IDestroyable? Owner => _owner;

    internal bool MayLive => !_stopped && _life switch
    {
        RoutineLife.WhileActive => _owner is Component { Exists: true, Object.Active: true },
        RoutineLife.WhileAlive => _owner is { IsAlive: true },
        _ => !_token.IsCancellationRequested,
    };

    /// <summary>Ends it, its finally blocks included; from inside itself at its next wait.</summary>
    public void Stop()
    {
        _stopped = true;
        if (!_running) End();
    }

    public void Dispose() => Stop();

    internal void Resume(Wait.Kind now)
    {
        if (IsDone) return;
        if (!MayLive) End();
        else if (IsOver(now)) Advance();
    }

    internal void Advance()
    {
        _running = true;
        try
        {
            while (_steps.TryPeek(out var steps))
            {
                if (!steps.MoveNext())
                {
                    _steps.Pop().Dispose();
                    continue;
                }
                _wait = steps.Current;
                if (_wait.For == Wait.Kind.Steps)
                {
                    _steps.Push((IEnumerator<Wait>)_wait.On!);
                    continue;
                }
                _waited = 0;
                _since = Clock.Frame;
                break;
            }
        }
        catch (Exception error)
        {
            Fail(error);
        }
        _running = false;
        if (_steps.Count == 0 || Error != null || !MayLive) End();
    }

    bool IsOver(Wait.Kind now)
    {
        if (_wait.For is Wait.Kind.Physics or Wait.Kind.FrameEnd) return now == _wait.For;
        if (now != Wait.Kind.Frame || Clock.Frame == _since) return false;

        switch (_wait.For)
        {
            case Wait.Kind.Seconds:
                return (_waited += Clock.Delta) >= _wait.Time - 1e-5f;
            case Wait.Kind.RealSeconds:
                return (_waited += Clock.RealDelta) >= _wait.Time - 1e-5f;
            case Wait.Kind.Until:
                try
                {
                    return ((Func<bool>)_wait.On!)();
                }
                catch (Exception error)
                {
                    Fail(error);
                    End();
                    return false;
                }
            case Wait.Kind.Operation:
                var operation = (IOperation)_wait.On!;
                if (!operation.IsDone) return false;
                if (operation is not Routine { Error: { } failed }) return true;
                Error = failed;
                End();
                return false;
            default:
                return true;
        }
    }

    void Fail(Exception error)
    {
        Error = error;
        Log.Error(error);
    }

    void End()
    {
        if (IsDone) return;
        IsDone = true;
        while (_steps.TryPop(out var steps)) Log.Catch(static s => s.Dispose(), steps);
    }
}

/// <summary>Runs all timed sequences, in the order of their start.</summary>
public static class Routines
{
    static readonly PerGame<List<Routine>> All = new(() => []);

    /// <summary>Runs the steps at once up to their first wait. None is started where it could not live.</summary>
    public static Routine? Start(IEnumerator<Wait> steps, IDestroyable owner, RoutineLife life) => Start(new Routine(steps, owner, life, default));

    /// <summary>A task: it minds nothing but its token.</summary>
    public static Routine? Start(IEnumerator<Wait> steps, System.Threading.CancellationToken token) =>
        Start(new Routine(steps, null, RoutineLife.UntilCancelled, token));

    static Routine? Start(Routine routine)
    {
        if (!routine.MayLive) return null;
        if (routine.Owner is Component host) host.HostsRoutines = true;
        All.Value.Add(routine);
        routine.Advance();
        return routine;
    }

    internal static void Run(Wait.Kind now)
    {
        var all = All.Value;
        // One that is started meanwhile has its turn the next time.
        var count = all.Count;
        for (var i = 0; i < count; i++) all[i].Resume(now);
        if (now == Wait.Kind.FrameEnd) all.RemoveAll(static r => r.IsDone);
    }

    internal static void StopAll(Component host)
    {
        if (!host.HostsRoutines) return;
        foreach (var routine in All.Value.ToArray())
            if (routine.Owner == host) routine.Stop();
    }

    internal static void HostSwitchedOff(Component host)
    {
        if (!host.HostsRoutines) return;
        var all = All.Value;
        for (var i = 0; i < all.Count; i++)
            if (all[i].Owner == host && !all[i].MayLive) all[i].Stop();
    }

    internal static void StopBelow(SceneObject top)
    {
        var all = All.Value;
        for (var i = 0; i < all.Count; i++)
        {
            var owner = all[i].Owner switch
            {
                Component component => component.Transform,
                SceneObject it => it.Transform,
                Transform transform => transform,
                _ => null,
            };
            if (owner?.IsBelow(top.Transform) == true) all[i].Stop();
        }
    }
}

/// <summary>Calls in game time that end only with their owner, whether it is active or not.</summary>
public static class Timers
{
    public static Routine? Run(IDestroyable owner, IEnumerator<Wait> steps) => Routines.Start(steps, owner, RoutineLife.WhileAlive);

    public static Routine? After(IDestroyable owner, float seconds, Action call)
    {
        return Run(owner, Steps());

        IEnumerator<Wait> Steps()
        {
            yield return Wait.Seconds(seconds);
            call();
        }
    }

    public static Routine? NextFrame(IDestroyable owner, Action call) => After(owner, 0, call);

    /// <summary>Ends every timer and routine bound to an object, its components or those below it.</summary>
    public static void EndAll(SceneObject owner) => Routines.StopBelow(owner);
}
