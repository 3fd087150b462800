namespace Engine;

/// <summary>A sub-state machine. A state's full path lists its enclosing groups, starting with the layer.</summary>
public class StateGroup
{
    internal StateGroup(StateGroup? parent, string name)
    {
        Parent = parent;
        Name = name;
        Path = parent == null ? name : $"{parent.Path}.{name}";
        Layer = parent?.Layer ?? (AnimatorLayer)this;
        AnyState = new AnimatorState(this, "", null, -1);
    }

    public string Name { get; }
    public string Path { get; }
    internal StateGroup? Parent { get; }
    internal AnimatorLayer Layer { get; }
    internal AnimatorState? First { get; private set; }

    /// <summary>
    /// Holds transitions that apply to every state of this group and take priority over the state's own.
    /// They re-enter the current state only if one of their conditions is a trigger.
    /// </summary>
    public AnimatorState AnyState { get; }

    public AnimatorState State(string name, Motion? motion = null)
    {
        var state = new AnimatorState(this, name, motion, Layer.AllStates.Count);
        Layer.Add(state);
        for (var group = this; group != null; group = group.Parent) group.First ??= state;
        return state;
    }

    /// <summary>
    /// Adds a state and a new trigger that enters it from any state of this group. At its end it goes on to <paramref name="then"/>.
    /// </summary>
    public AnimatorState TriggeredState(string trigger, string name, Motion motion, string? then, float fade)
    {
        Layer.Controller.Triggers(trigger);
        AnyState.To(name).When(trigger).Over(fade);
        var state = State(name, motion);
        if (then != null) state.To(then);
        return state;
    }

    public StateGroup Group(string name)
    {
        var group = new StateGroup(this, name);
        Layer.AllGroups.Add(group);
        return group;
    }
}

/// <summary>An animator state: its motion, behaviours and outgoing transitions.</summary>
public sealed class AnimatorState
{
    internal AnimatorState(StateGroup group, string name, Motion? motion, int index)
    {
        Group = group;
        Name = name;
        Motion = motion;
        Index = index;
        ShortName = NameHash.Of(name);
        FullPath = NameHash.Of($"{group.Path}.{name}");
        PathInLayer = NameHash.Of($"{group.Path}.{name}"[(group.Layer.Name.Length + 1)..]);
    }

    public string Name { get; }
    public Motion? Motion { get; }
    public NameHash ShortName { get; }
    public NameHash FullPath { get; }
    public NameHash Tag { get; private set; }
    internal List<AnimatorTransition> Transitions { get; } = [];
    internal NameHash PathInLayer { get; }
    internal StateGroup Group { get; }
    internal int Index { get; }
    internal Func<Animator, float>? SpeedMultiplier { get; private set; }
    internal List<Func<StateBehaviour>> Behaviours { get; } = [];

    public AnimatorState Tagged(string tag)
    {
        Tag = tag;
        return this;
    }

    /// <summary>Sets the playback speed multiplier, evaluated every step.</summary>
    public AnimatorState WithSpeed(Func<Animator, float> speed)
    {
        SpeedMultiplier = speed;
        return this;
    }

    /// <summary>Adds a state behaviour. The factory runs once per animator.</summary>
    public AnimatorState With(Func<StateBehaviour> behaviour)
    {
        Behaviours.Add(behaviour);
        return this;
    }

    /// <summary>Adds a transition; earlier ones have priority. Without conditions it fires when the motion ends.</summary>
    public AnimatorTransition To(string state)
    {
        var transition = new AnimatorTransition(this, state);
        Transitions.Add(transition);
        return transition;
    }
}

/// <summary>A transition between two states. It fires when all its conditions hold, and consumes the triggers among them.</summary>
public sealed class AnimatorTransition
{
    readonly AnimatorState _from;
    AnimatorState? _target;
    float? _exitTime;

    internal AnimatorTransition(AnimatorState from, string target)
    {
        _from = from;
        TargetName = target;
    }

    internal enum Test { Set, Unset, Above, Below, Equal }

    internal readonly record struct Condition(NameHash Parameter, Test Test, float Value);

    public string TargetName { get; }
    public float Seconds { get; private set; } = 0.15f;
    internal List<Condition> Conditions { get; } = [];
    internal AnimatorState? Target => _target ??= _from.Group.Layer.Find(TargetName, _from.Group);

    /// <summary>The normalised time that the source state must reach first; null if there is none.</summary>
    internal float? ExitTime => _exitTime ?? (Conditions.Count == 0 ? 1 : null);

    public AnimatorTransition When(string boolOrTrigger) => If(boolOrTrigger, Test.Set);
    public AnimatorTransition Unless(string boolOrTrigger) => If(boolOrTrigger, Test.Unset);
    public AnimatorTransition When(string parameter, int value) => If(parameter, Test.Equal, value);
    public AnimatorTransition WhenAbove(string parameter, float value) => If(parameter, Test.Above, value);
    public AnimatorTransition WhenBelow(string parameter, float value) => If(parameter, Test.Below, value);

    /// <summary>Sets the exit time (normalised). A looping motion can exit at that point of every loop.</summary>
    public AnimatorTransition After(float exitTime)
    {
        _exitTime = exitTime;
        return this;
    }

    /// <summary>Sets the cross-fade duration.</summary>
    public AnimatorTransition Over(float seconds)
    {
        Seconds = seconds;
        return this;
    }

    /// <summary>Adds another transition from the same state.</summary>
    public AnimatorTransition To(string state) => _from.To(state);

    AnimatorTransition If(string parameter, Test test, float value = 0)
    {
        Conditions.Add(new Condition(parameter, test, value));
        return this;
    }
}
