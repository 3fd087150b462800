namespace Engine;

/// <summary>One layer of an animator at work: the state it is in and the way it is on.</summary>
sealed class LayerPlayer
{
    struct Playing
    {
        public AnimatorState State;

        /// <summary>Rounds of the motion, and up to where its events were raised.</summary>
        public double Rounds, Before, Heard;
        public float Length, Speed;
    }

    readonly Animator _animator;
    readonly int _index;
    readonly StateBehaviour[][] _behaviours;
    Playing _current, _next;
    float _onWay;
    bool _begun, _ended;

    public LayerPlayer(Animator animator, AnimatorLayer layer, int index)
    {
        _animator = animator;
        Layer = layer;
        _index = index;
        Weight = layer.Weight;
        _behaviours = [.. layer.AllStates.Select(s => s.Behaviours.Select(make => make()).ToArray())];
        if (layer.First is { } first) _current = At(first);
    }

    public AnimatorLayer Layer { get; }
    public float Weight { get; set; }
    public AnimatorTransition? Way { get; private set; }
    public AnimatorStateInfo Current => Info(_current);
    public AnimatorStateInfo Next => Way == null ? default : Info(_next);

    public void Advance(float seconds)
    {
        if (_current.State == null || _ended) return;
        if (!_begun)
        {
            _begun = true;
            Call(_current, static (b, a, s, l) => b.OnEnter(a, s, l));
        }
        Move(ref _current, seconds);
        if (Way != null) Move(ref _next, seconds);
        // Whoever hears of an event or a state may put another state in place: that one begins with the next step.
        if (Way != null && (_onWay += seconds) >= Way.Seconds) Arrive();
        if (Way != null || !_begun || _ended || FindWay() is not { } way) return;
        Leave(way);
        if (Way == way && way.Seconds <= 0) Arrive();
    }

    public void Play(NameHash name)
    {
        if (Layer.Find(name, Layer) is not { } state) return;
        if (Way != null) Arrive();
        var (old, wasEntered) = (_current, _begun);
        _current = At(state);
        _begun = false;
        if (wasEntered) Call(old, static (b, a, s, l) => b.OnExit(a, s, l));
    }

    public void StepBehaviours() => CallAll(static (b, a, s, l) => b.OnStep(a, s, l));
    public void MoveRoot() => CallAll(static (b, a, s, l) => b.OnRootMotion(a, s, l));

    public void Mix(PoseMixer mixer)
    {
        var t = Way == null ? 0 : Maths.Smooth(_onWay / MathF.Max(Way.Seconds, 1e-5f));
        Mix(_current, mixer, 1 - t);
        if (t > 0) Mix(_next, mixer, t);
    }

    public void End()
    {
        if (_ended) return;
        _ended = true;
        foreach (var behaviours in _behaviours)
            foreach (var behaviour in behaviours) behaviour.OnDestroyed();
    }

    Playing At(AnimatorState state)
    {
        var it = new Playing { State = state, Heard = -1 };
        Measure(ref it);
        return it;
    }

    void Measure(ref Playing it)
    {
        it.Length = MathF.Max(it.State.Motion?.LengthFor(_animator) ?? 1, 1e-3f);
        it.Speed = it.State.Pace?.Invoke(_animator) ?? 1;
    }

    static AnimatorStateInfo Info(in Playing it) => it.State is not { } state ? default
        : new AnimatorStateInfo(state.ShortName, state.FullPath, state.Tag, (float)it.Rounds, it.Length, it.Speed, state.Motion?.Loops ?? false);

    void Move(ref Playing it, float seconds)
    {
        Measure(ref it);
        it.Before = it.Rounds;
        it.Rounds += seconds * it.Speed / it.Length;
        // Sixty sixtieths make a whole, whatever rounding says.
        var whole = Math.Round(it.Rounds);
        if (Math.Abs(it.Rounds - whole) < 1e-5) it.Rounds = whole;

        var (from, to) = (it.Heard, it.Rounds);
        it.Heard = to;
        if (it.State.Motion?.Leading(_animator) is not { Events.Count: > 0 } clip) return;
        var last = clip.Loops ? Math.Floor(to) : 0;
        for (var round = clip.Loops ? Math.Max(Math.Floor(from), 0) : 0; round <= last; round++)
            foreach (var (phase, name) in clip.Events)
                if (round + phase > from && round + phase <= to && !_ended) _animator.Say(name);
    }

    static void Mix(in Playing it, PoseMixer mixer, float share)
    {
        if (it.State?.Motion is not { } motion) return;
        var phase = motion.Loops ? it.Rounds - Math.Floor(it.Rounds) : Math.Clamp(it.Rounds, 0, 1);
        motion.Mix(mixer, (float)phase, share);
    }

    AnimatorTransition? FindWay()
    {
        for (var group = _current.State.Group; group != null; group = group.Parent)
            if (FindWay(group.AnyState, isAnywhere: true) is { } way) return way;
        return FindWay(_current.State, isAnywhere: false);
    }

    AnimatorTransition? FindWay(AnimatorState from, bool isAnywhere)
    {
        foreach (var way in from.Transitions)
            if (way.Target != null && IsOpen(way) && (!isAnywhere || way.Target != _current.State || HasTrigger(way))) return way;
        return null;
    }

    bool IsOpen(AnimatorTransition way)
    {
        if (way.Rounds is { } rounds && !HasPlayed(rounds)) return false;
        foreach (var condition in way.Conditions)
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

    /// <summary>A looping motion passes that point once in every round, any other one stays behind it.</summary>
    bool HasPlayed(float rounds)
    {
        if (_current.State.Motion?.Loops != true || rounds > 1) return _current.Rounds >= rounds;
        return Math.Floor(_current.Rounds - rounds) > Math.Floor(_current.Before - rounds);
    }

    bool HasTrigger(AnimatorTransition way)
    {
        foreach (var condition in way.Conditions)
            if (_animator.IsTrigger(condition.Parameter)) return true;
        return false;
    }

    void Leave(AnimatorTransition way)
    {
        foreach (var condition in way.Conditions) _animator.UseUp(condition.Parameter);
        Way = way;
        _onWay = 0;
        _next = At(way.Target!);
        Call(_next, static (b, a, s, l) => b.OnEnter(a, s, l));
    }

    void Arrive()
    {
        var old = _current;
        _current = _next;
        Way = null;
        Call(old, static (b, a, s, l) => b.OnExit(a, s, l));
    }

    void CallAll(Action<StateBehaviour, Animator, AnimatorStateInfo, int> call)
    {
        // One that was put in place just now is entered with the next step.
        if (!_begun) return;
        Call(_current, call);
        if (Way != null) Call(_next, call);
    }

    void Call(in Playing it, Action<StateBehaviour, Animator, AnimatorStateInfo, int> call)
    {
        foreach (var behaviour in _behaviours[it.State.Index])
            if (!_ended) call(behaviour, _animator, Info(it), _index);
    }
}
