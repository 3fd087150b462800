namespace Game;

/// <summary>A boss class that state machine actions can look for.</summary>
public interface IBossType
{
    /// <summary>Reported by an action whose object carries no such boss.</summary>
    static abstract string NotFoundMessage { get; }
}

/// <summary>
/// Base of the bosses' state machine actions. It finds the boss, marks it busy, and ends the action's coroutines, look-at and animation
/// event listeners when the state is left. Without a boss the action finishes at once and none of the hooks run.
/// An action is written as a coroutine:
/// <code>
/// protected override void Begin() => Play(Attack());
///
/// IEnumerator&lt;Wait&gt; Attack()
/// {
///     BossSound.Play("SE_SLASH", Body);
///     yield return Animate("Slash");
/// }
/// </code>
/// Like every coroutine it also resumes in a pause, in which <see cref="Clock.Delta"/> is 0.
/// </summary>
public abstract class BossAction<TBoss> : FsmAction where TBoss : BossBase, IBossType
{
    protected const float AnimationTimeoutSeconds = 10;

    /// <summary>The object that carries the boss; by default the state machine's own.</summary>
    public OwnerOr BossObject;

    readonly List<Routine> _routines = [];
    readonly List<(string Name, Action<string> Handler)> _listeners = [];
    AnimationStatePassedChecker? _checker;
    LookAtSystem.Handle? _actionLookAt;
    Routine? _main;
    bool _isRunning;

    protected TBoss Boss { get; private set; } = null!;
    protected Animator Animator => Boss.Animator;
    protected Transform Body => Boss.Transform;

    /// <summary>Watches layer 0 of the boss's animator. Created on first use in each entry, so that queries allocate nothing.</summary>
    protected AnimationStatePassedChecker AnimStatePassedChecker => _checker ??= new AnimationStatePassedChecker(Animator, layer: 0);

    /// <summary>The boss's <see cref="BossBase.CurrentActionName"/> while the action runs; null leaves the boss unmarked.</summary>
    protected virtual string? ActionName => "";

    public sealed override void Enter()
    {
        if (BossObject.Of(this)?.Get<TBoss>() is not { } boss)
        {
            FsmActionUtils.LogError(this, TBoss.NotFoundMessage);
            Finish();
            return;
        }
        Boss = boss;
        _checker = null;
        _isRunning = true;
        if (ActionName is { } name) Boss.StartAction(name);
        Begin();
    }

    public sealed override void Step()
    {
        // A coroutine that threw must not leave the boss stuck in this state.
        if (_main?.Error != null) Finish();
    }

    public sealed override void LateStep()
    {
        if (_isRunning) LateUpdate();
    }

    public sealed override void Exit()
    {
        if (!_isRunning) return;
        _isRunning = false;
        _main = null;
        foreach (var routine in _routines) routine.Stop();
        _routines.Clear();
        foreach (var (name, handler) in _listeners) Boss.AnimationEventListener!.RemoveListener(name, handler);
        _listeners.Clear();
        if (!IsFinished) Abort();
        End();
        ReleaseActionLookAt();
        if (ActionName != null) Boss.EndAction();
    }

    protected abstract void Begin();

    /// <summary>Called after animation until the state is left.</summary>
    protected virtual void LateUpdate() { }

    /// <summary>Called before <see cref="End"/> if the state is left before the action has finished.</summary>
    protected virtual void Abort() { }

    /// <summary>Called however the state is left.</summary>
    protected virtual void End() { }

    /// <summary>Runs the action's main coroutine and finishes the action at its end.</summary>
    protected void Play(IEnumerator<Wait> steps) => Play(Wait.Steps(steps));

    /// <summary>Finishes the action after a wait.</summary>
    protected void Play(Wait wait)
    {
        _main = Start(ThenFinish());

        IEnumerator<Wait> ThenFinish()
        {
            yield return wait;
            Finish();
        }
    }

    /// <summary>Starts a coroutine that is stopped when the state is left.</summary>
    protected Routine? Start(IEnumerator<Wait> steps)
    {
        if (!_isRunning || Timers.Run(Boss, steps) is not { } routine) return null;
        if (_isRunning) _routines.Add(routine);
        else routine.Stop();
        return routine;
    }

    /// <summary>Calls <paramref name="apply"/> every frame with the eased progress, from 0 to exactly 1.</summary>
    protected static IEnumerator<Wait> Tween(float duration, Easing.Type easing, Action<float> apply)
    {
        for (var time = 0f; time <= duration; time += Clock.Delta)
        {
            apply(duration > 0 ? Maths.Clamp01(Easing.LerpByType(0, 1, time / duration, easing)) : 1);
            yield return Wait.Frame;
        }
        apply(1);
    }

    /// <summary>Handles one of the boss's animation events until the state is left.</summary>
    protected void Listen(string animationEvent, Action handler)
    {
        Action<string> listener = _ => handler();
        Boss.AnimationEventListener!.AddListener(animationEvent, listener);
        _listeners.Add((animationEvent, listener));
    }

    /// <summary>Starts watching an animator state. Poll <see cref="AnimStatePassedChecker"/> to learn when it has been left.</summary>
    protected void Watch(string state, float timeout = AnimationTimeoutSeconds) =>
        AnimStatePassedChecker.Register(Engine.Animator.Hash(state), state, timeout);

    /// <summary>Waits until the animator has entered the state and left it again.</summary>
    protected Wait WaitForState(string state, float timeout = AnimationTimeoutSeconds)
    {
        Watch(state, timeout);
        return AnimStatePassedChecker.UpdateCheck() ? Wait.Frame : Wait.Until(AnimStatePassedChecker.UpdateCheck);
    }

    /// <summary>Sets a trigger and waits for the animator state that it leads to, by default of the same name.</summary>
    protected Wait Animate(string trigger, string? state = null, float timeout = AnimationTimeoutSeconds)
    {
        Animator.SetTrigger(trigger);
        return WaitForState(state ?? trigger, timeout);
    }

    /// <summary>For an attack that has killed the partner: the action never finishes, and the game's death sequence takes over.</summary>
    protected static Wait WaitForGameOver() => Wait.Until(static () => false);

    protected void ResetTriggers(params ReadOnlySpan<string> triggers)
    {
        foreach (var trigger in triggers) Animator.ResetTrigger(trigger);
    }

    /// <summary>The level rotation towards a position. For one straight above or below, it is the boss's present rotation.</summary>
    protected Quaternion FacingTowards(Vector3 position)
    {
        var offset = (position - Body.Position).Flat();
        return offset != Vector3.Zero ? MathUtils.LookRotationXZ(offset) : Body.Rotation;
    }

    /// <summary>One frame of a turn at a steady speed.</summary>
    protected void TurnTowards(Quaternion goal, float degreesPerSecond) =>
        Body.Rotation = Maths.RotateTowards(Body.Rotation, goal, degreesPerSecond * Clock.Delta);

    /// <summary>Keeps turning towards a target for a fixed time, whether or not the boss faces it by then.</summary>
    protected IEnumerator<Wait> Track(Transform target, float seconds, float degreesPerSecond)
    {
        for (var time = 0f; time < seconds; time += Clock.Delta)
        {
            TurnTowards(FacingTowards(target.Position), degreesPerSecond);
            yield return Wait.Frame;
        }
    }

    /// <summary>Makes the boss look at a target, or with null at nothing. It outlasts the action.</summary>
    protected void LookAt(string id, Transform? target) => Boss.LookAtSystem?.SetLookAt(id, target, LookAtSystem.LayerName.Base);

    /// <summary>Overrides <see cref="LookAt"/> until it is released or the state is left.</summary>
    protected void SetActionLookAt(string id, Transform? target) =>
        _actionLookAt = Boss.LookAtSystem?.SetLookAt(id, target, LookAtSystem.LayerName.Action);

    protected void ReleaseActionLookAt()
    {
        Boss.LookAtSystem?.ResetLayer(_actionLookAt);
        _actionLookAt = null;
    }
}

/// <summary>Reads or changes the boss on entry and finishes, without marking the boss busy.</summary>
public abstract class InstantBossAction<TBoss> : BossAction<TBoss> where TBoss : BossBase, IBossType
{
    protected sealed override string? ActionName => null;

    protected sealed override void Begin()
    {
        Run();
        Finish();
    }

    protected abstract void Run();
}

/// <summary>Asks the boss a question and sends one of two events.</summary>
public abstract class BossQuery<TBoss> : InstantBossAction<TBoss> where TBoss : BossBase, IBossType
{
    [Names(Named.Event)] public string? YesEvent, NoEvent;

    protected sealed override void Run() => Send(Test() ? YesEvent : NoEvent);

    protected abstract bool Test();
}

/// <summary>Asks whether the boss can do something now, usually an attack.</summary>
public abstract class BossCanQuery<TBoss> : InstantBossAction<TBoss> where TBoss : BossBase, IBossType
{
    [Names(Named.Event)] public string? CanEvent, CantEvent;

    protected sealed override void Run() => Send(Test() ? CanEvent : CantEvent);

    protected abstract bool Test();
}
