/*
 * Runs the state machine of one animator layer: it advances normalised time, raises clip events,
 * picks transitions and blends the poses of at most two states. Advance drives it, with Play as a
 * way to jump to a state directly. During a transition both _current and _next advance and get
 * callbacks; when it finishes, _next becomes _current. Event handlers and behaviours may call back
 * into Play or Destroy, so the code updates its state before calling out and checks it again
 * afterwards.
 */
namespace Engine;

/// <summary>Runtime state of one animator layer: the current state and the running transition.</summary>
sealed class LayerPlayer
{
    struct Playback
    {
        public AnimatorState State;

        /// <summary>Normalised time now and before the last step.</summary>
        public double Time, PreviousTime;

        /// <summary>The normalised time up to which clip events have been raised.</summary>
        public double EventTime;
        public float Length, Speed;
    }

    readonly Animator _animator;
    readonly int _index;
    readonly StateBehaviour[][] _behaviours;
    Playback _current, _next;
    float _transitionSeconds;
    bool _isEntered, _isDestroyed;

    public LayerPlayer(Animator animator, AnimatorLayer layer, int index)
    {
        _animator = animator;
        Layer = layer;
        _index = index;
        Weight = layer.Weight;
        // Call looks these up by State.Index, so AllStates must list the states in index order.
        _behaviours = [.. layer.AllStates.Select(s => s.Behaviours.Select(make => make()).ToArray())];
        if (layer.First is { } first) _current = CreatePlayback(first);
    }

    public AnimatorLayer Layer { get; }
    public float Weight { get; set; }
    public AnimatorTransition? Transition { get; private set; }
    public AnimatorStateInfo Current => Info(_current);
    /// <summary>
    /// _next keeps its old contents after a transition, so only Transition tells whether it is
    /// valid.
    /// </summary>
    public AnimatorStateInfo Next => Transition == null ? default : Info(_next);

    public void Advance(float seconds)
    {
        if (_current.State == null || _isDestroyed) return;
        if (!_isEntered)
        {
            _isEntered = true;
            Call(_current, static (b, a, s, l) => b.OnEnter(a, s, l));
        }
        AdvanceTime(ref _current, seconds);
        if (Transition != null) AdvanceTime(ref _next, seconds);
        // An event handler or state behaviour may call Play; that state is entered in the next step.
        if (Transition != null && (_transitionSeconds += seconds) >= Transition.Seconds) FinishTransition();
        // Transitions are sought only while none is running, so a running one is cut short by Play
        // alone.
        if (Transition != null || !_isEntered || _isDestroyed || FindTransition() is not { } transition) return;
        BeginTransition(transition);
        // OnEnter may have called Play, which already ended this transition; finishing it again
        // would overwrite the state that was set.
        if (Transition == transition && transition.Seconds <= 0) FinishTransition();
    }

    public void Play(NameHash name)
    {
        if (Layer.Find(name, Layer) is not { } state) return;
        // Ending the running transition first gives both states their exit. Play(C) during A to B
        // calls OnExit on A, then on B, and C is entered in the next step.
        if (Transition != null) FinishTransition();
        var old = _current;
        // A state replaced before its first step never got OnEnter, so it gets no OnExit either.
        var wasEntered = _isEntered;
        _current = CreatePlayback(state);
        _isEntered = false;
        if (wasEntered) Call(old, static (b, a, s, l) => b.OnExit(a, s, l));
    }

    public void StepBehaviours() => CallAll(static (b, a, s, l) => b.OnStep(a, s, l));
    public void NotifyRootMotion() => CallAll(static (b, a, s, l) => b.OnRootMotion(a, s, l));

    public void Mix(PoseMixer mixer)
    {
        var t = Transition == null ? 0 : Maths.SmoothStep(_transitionSeconds / MathF.Max(Transition.Seconds, 1e-5f));
        Mix(_current, mixer, 1 - t);
        if (t > 0) Mix(_next, mixer, t);
    }

    public void Destroy()
    {
        if (_isDestroyed) return;
        _isDestroyed = true;
        foreach (var behaviours in _behaviours)
            foreach (var behaviour in behaviours) behaviour.OnDestroyed();
    }

    Playback CreatePlayback(AnimatorState state)
    {
        // Starting below zero lets an event at phase 0 pass the strict lower bound in AdvanceTime.
        var playback = new Playback { State = state, EventTime = -1 };
        UpdateTiming(ref playback);
        return playback;
    }

    void UpdateTiming(ref Playback playback)
    {
        // A state without motion lasts one second. The lower limit keeps the division in
        // AdvanceTime finite.
        playback.Length = MathF.Max(playback.State.Motion?.LengthFor(_animator) ?? 1, 1e-3f);
        playback.Speed = playback.State.SpeedMultiplier?.Invoke(_animator) ?? 1;
    }

    static AnimatorStateInfo Info(in Playback playback)
    {
        if (playback.State is not { } state) return default;
        return new AnimatorStateInfo(state.ShortName, state.FullPath, state.Tag,
            (float)playback.Time, playback.Length, playback.Speed, state.Motion?.Loops ?? false);
    }

    void AdvanceTime(ref Playback playback, float seconds)
    {
        UpdateTiming(ref playback);
        playback.PreviousTime = playback.Time;
        // For example, 0.5 s at speed 2 in a 4 s motion adds 0.25.
        playback.Time += seconds * playback.Speed / playback.Length;
        // Snap to whole numbers, so that rounding errors do not delay the end of a clip by a frame.
        var whole = Math.Round(playback.Time);
        if (Math.Abs(playback.Time - whole) < 1e-5) playback.Time = whole;

        var from = playback.EventTime;
        var to = playback.Time;
        // Stored before any event is raised, because a handler that calls Play replaces the
        // playback behind this reference.
        playback.EventTime = to;
        if (playback.State.Motion?.DominantClip(_animator) is not { Events.Count: > 0 } clip) return;
        var last = clip.Loops ? Math.Floor(to) : 0;
        // Covers times after from, up to and including to, so no event is raised twice. In a
        // looping clip going from 0.9 to 1.2, an event at phase 0.1 is raised at 1.1.
        for (var loop = clip.Loops ? Math.Max(Math.Floor(from), 0) : 0; loop <= last; loop++)
            foreach (var (phase, name) in clip.Events)
                if (loop + phase > from && loop + phase <= to && !_isDestroyed) _animator.RaiseEvent(name);
    }

    static void Mix(in Playback playback, PoseMixer mixer, float weight)
    {
        if (playback.State?.Motion is not { } motion) return;
        // A looping time of 2.25 gives phase 0.25, whereas a motion that does not loop holds its
        // last pose from 1 on.
        var phase = motion.Loops ? playback.Time - Math.Floor(playback.Time) : Math.Clamp(playback.Time, 0, 1);
        motion.Mix(mixer, (float)phase, weight);
    }

    AnimatorTransition? FindTransition()
    {
        // Any-state transitions come before the state's own, and those of the innermost group
        // before those of its parents.
        for (var group = _current.State.Group; group != null; group = group.Parent)
            if (FindTransition(group.AnyState, isAnyState: true) is { } transition) return transition;
        return FindTransition(_current.State, isAnyState: false);
    }

    AnimatorTransition? FindTransition(AnimatorState from, bool isAnyState)
    {
        foreach (var transition in from.Transitions)
        {
            if (transition.Target == null || !CanTransition(transition)) continue;
            // An any-state transition back into the current state needs a trigger; a lasting
            // condition would otherwise restart the state again and again.
            if (!isAnyState || transition.Target != _current.State || HasTrigger(transition)) return transition;
        }
        return null;
    }

    bool CanTransition(AnimatorTransition transition)
    {
        if (transition.ExitTime is { } exitTime && !HasReachedExitTime(exitTime)) return false;
        foreach (var condition in transition.Conditions)
        {
            var value = _animator.GetFloat(condition.Parameter);
            var holds = condition.Test switch
            {
                AnimatorTransition.Test.Set => value != 0,
                AnimatorTransition.Test.Unset => value == 0,
                AnimatorTransition.Test.Above => value > condition.Value,
                AnimatorTransition.Test.Below => value < condition.Value,
                _ => value == condition.Value,
            };
            if (!holds) return false;
        }
        return true;
    }

    /// <summary>A looping motion crosses an exit time of up to 1 once per loop; otherwise it stays reached once passed.</summary>
    bool HasReachedExitTime(float exitTime)
    {
        if (_current.State.Motion?.Loops != true || exitTime > 1) return _current.Time >= exitTime;
        // With an exit time of 0.9, a step from 0.85 to 0.95 raises the floor from -1 to 0 and
        // counts. If another condition fails in that step, the next chance comes at 1.9.
        return Math.Floor(_current.Time - exitTime) > Math.Floor(_current.PreviousTime - exitTime);
    }

    bool HasTrigger(AnimatorTransition transition)
    {
        foreach (var condition in transition.Conditions)
            if (_animator.IsTrigger(condition.Parameter)) return true;
        return false;
    }

    void BeginTransition(AnimatorTransition transition)
    {
        // Triggers are used up only by the transition that is taken; a rejected one leaves them
        // set.
        foreach (var condition in transition.Conditions) _animator.ConsumeTrigger(condition.Parameter);
        Transition = transition;
        _transitionSeconds = 0;
        _next = CreatePlayback(transition.Target!);
        Call(_next, static (b, a, s, l) => b.OnEnter(a, s, l));
    }

    void FinishTransition()
    {
        var old = _current;
        _current = _next;
        // Cleared before OnExit, so that a Play from there does not finish the same transition
        // twice.
        Transition = null;
        Call(old, static (b, a, s, l) => b.OnExit(a, s, l));
    }

    void CallAll(Action<StateBehaviour, Animator, AnimatorStateInfo, int> call)
    {
        // A state set by Play gets no callbacks until it is entered in the next step.
        if (!_isEntered) return;
        Call(_current, call);
        if (Transition != null) Call(_next, call);
    }

    void Call(in Playback playback, Action<StateBehaviour, Animator, AnimatorStateInfo, int> call)
    {
        // Checked before each call, since a behaviour may destroy the layer while the others are
        // still waiting.
        foreach (var behaviour in _behaviours[playback.State.Index])
            if (!_isDestroyed) call(behaviour, _animator, Info(playback), _index);
    }
}
