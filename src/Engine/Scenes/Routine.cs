namespace Engine;

/// <summary>A coroutine's yield instruction.</summary>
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

    /// <summary>Waits in scaled game time, and at least until the next frame.</summary>
    public static Wait Seconds(float seconds) => new(Kind.Seconds, seconds);
    public static Wait RealSeconds(float seconds) => new(Kind.RealSeconds, seconds);

    /// <summary>Waits for a condition, which is first tested in the next frame.</summary>
    public static Wait Until(Func<bool> test) => new(Kind.Until, on: test);

    /// <summary>
    /// Waits for a coroutine or operation. If that coroutine throws, the waiting one ends too;
    /// to survive that, poll IsDone with <see cref="Until"/>.
    /// </summary>
    public static Wait Done(IOperation? operation) => operation == null ? Frame : new(Kind.Operation, on: operation);

    /// <summary>Runs a nested coroutine inline; stopping the outer one stops it too.</summary>
    public static Wait Steps(IEnumerator<Wait> steps) => new(Kind.Steps, on: steps);
}

/// <summary>What ends a coroutine early: its owner's deactivation, its owner's destruction, or its token.</summary>
public enum RoutineLife { WhileActive, WhileAlive, UntilCancelled }

/// <summary>A running coroutine.</summary>
public sealed class Routine : IOperation, IDisposable
{
    readonly Stack<IEnumerator<Wait>> _steps = new();
    readonly RoutineLife _life;
    readonly System.Threading.CancellationToken _token;
    Wait _wait;
    float _waited;
    int _waitStartFrame;
    bool _running, _stopped;

    internal Routine(IEnumerator<Wait> steps, IDestroyable? owner, RoutineLife life, System.Threading.CancellationToken token)
    {
        _steps.Push(steps);
        Owner = owner;
        _life = life;
        _token = token;
    }

    public bool IsDone { get; private set; }

    /// <summary>The exception that ended it, if any.</summary>
    public Exception? Error { get; private set; }

    internal IDestroyable? Owner { get; }

    internal bool CanContinue => !_stopped && _life switch
    {
        RoutineLife.WhileActive => Owner is Component { Exists: true, Object.Active: true },
        RoutineLife.WhileAlive => Owner is { IsAlive: true },
        _ => !_token.IsCancellationRequested,
    };

    /// <summary>Stops the coroutine and runs its finally blocks. Called from inside, it takes effect at the next yield.</summary>
    public void Stop()
    {
        _stopped = true;
        if (!_running) End();
    }

    public void Dispose() => Stop();

    internal void Resume(Wait.Kind now)
    {
        if (IsDone) return;
        if (!CanContinue) End();
        else if (IsWaitOver(now)) Advance();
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
                _waitStartFrame = Clock.Frame;
                break;
            }
        }
        catch (Exception error)
        {
            Fail(error);
        }
        _running = false;
        if (_steps.Count == 0 || Error != null || !CanContinue) End();
    }

    bool IsWaitOver(Wait.Kind now)
    {
        if (_wait.For is Wait.Kind.Physics or Wait.Kind.FrameEnd) return now == _wait.For;
        if (now != Wait.Kind.Frame || Clock.Frame == _waitStartFrame) return false;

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

/// <summary>The coroutine scheduler. Coroutines resume in the order they were started.</summary>
public static class Routines
{
    static readonly PerGame<List<Routine>> All = new(() => []);

    /// <summary>Runs the coroutine up to its first yield. Returns null if the owner's state rules out the given lifetime.</summary>
    public static Routine? Start(IEnumerator<Wait> steps, IDestroyable owner, RoutineLife life) =>
        Start(new Routine(steps, owner, life, default));

    /// <summary>Starts a coroutine without an owner; only its token stops it.</summary>
    public static Routine? Start(IEnumerator<Wait> steps, System.Threading.CancellationToken token) =>
        Start(new Routine(steps, null, RoutineLife.UntilCancelled, token));

    static Routine? Start(Routine routine)
    {
        if (!routine.CanContinue) return null;
        if (routine.Owner is Component host) host.HostsRoutines = true;
        All.Value.Add(routine);
        routine.Advance();
        return routine;
    }

    internal static void Run(Wait.Kind now)
    {
        var all = All.Value;
        // Coroutines started during the loop first resume in the next pass.
        var count = all.Count;
        for (var i = 0; i < count; i++) all[i].Resume(now);
        if (now == Wait.Kind.FrameEnd) all.RemoveAll(static r => r.IsDone);
    }

    internal static void StopAll(Component host)
    {
        if (!host.HostsRoutines) return;
        var all = All.Value;
        // Clean-up code may start new coroutines, which are left alone.
        var count = all.Count;
        for (var i = 0; i < count; i++)
            if (all[i].Owner == host) all[i].Stop();
    }

    internal static void HostSwitchedOff(Component host)
    {
        if (!host.HostsRoutines) return;
        var all = All.Value;
        for (var i = 0; i < all.Count; i++)
            if (all[i].Owner == host && !all[i].CanContinue) all[i].Stop();
    }

    internal static void StopInHierarchy(SceneObject top)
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
            if (owner?.IsSelfOrDescendantOf(top.Transform) == true) all[i].Stop();
        }
    }
}

/// <summary>Timers in game time. They keep running while their owner is inactive and end when it is destroyed.</summary>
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

    /// <summary>Stops every timer and coroutine owned by the object, its components or its descendants.</summary>
    public static void EndAll(SceneObject owner) => Routines.StopInHierarchy(owner);
}
