namespace Engine;

/// <summary>States that belong together. A state's path names all groups around it, the layer first.</summary>
public class StateGroup
{
    readonly AnimatorLayer _layer;

    internal StateGroup(StateGroup? parent, string name)
    {
        Parent = parent;
        Name = name;
        Path = parent == null ? name : $"{parent.Path}.{name}";
        _layer = parent?._layer ?? (AnimatorLayer)this;
        AnyState = new AnimatorState(this, "", null, -1);
    }

    public string Name { get; }
    public string Path { get; }
    internal StateGroup? Parent { get; }
    internal AnimatorLayer Layer => _layer;
    internal AnimatorState? First { get; private set; }

    /// <summary>
    /// Its ways lead out of every state in this group and go before their own.
    /// Into the state that is active already they lead only by a trigger.
    /// </summary>
    public AnimatorState AnyState { get; }

    public AnimatorState State(string name, Motion? motion = null)
    {
        var state = new AnimatorState(this, name, motion, _layer.AllStates.Count);
        _layer.Add(state);
        for (var group = this; group != null; group = group.Parent) group.First ??= state;
        return state;
    }

    public StateGroup Group(string name)
    {
        var group = new StateGroup(this, name);
        _layer.AllGroups.Add(group);
        return group;
    }
}

/// <summary>What an animator does until a way leads on.</summary>
public sealed class AnimatorState
{
    readonly List<AnimatorTransition> _transitions = [];
    readonly List<Func<StateBehaviour>> _behaviours = [];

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
    internal List<AnimatorTransition> Transitions => _transitions;
    internal NameHash PathInLayer { get; }
    internal StateGroup Group { get; }
    internal int Index { get; }
    internal Func<Animator, float>? Pace { get; private set; }
    internal List<Func<StateBehaviour>> Behaviours => _behaviours;

    public AnimatorState Tagged(string tag)
    {
        Tag = tag;
        return this;
    }

    /// <summary>How fast its time runs; 1 is the clip's own speed.</summary>
    public AnimatorState Paced(Func<Animator, float> pace)
    {
        Pace = pace;
        return this;
    }

    /// <summary>Every animator gets its own behaviour.</summary>
    public AnimatorState With(Func<StateBehaviour> behaviour)
    {
        _behaviours.Add(behaviour);
        return this;
    }

    /// <summary>A way to another state; earlier ones go first. Without any condition it is taken when the motion has ended.</summary>
    public AnimatorTransition To(string state)
    {
        var way = new AnimatorTransition(this, state);
        _transitions.Add(way);
        return way;
    }
}

/// <summary>A way between two states. All its conditions must hold; the triggers among them are used up.</summary>
public sealed class AnimatorTransition
{
    readonly AnimatorState _from;
    readonly List<Condition> _conditions = [];
    AnimatorState? _target;
    float? _after;

    internal AnimatorTransition(AnimatorState from, string target)
    {
        _from = from;
        TargetName = target;
    }

    internal enum Test { Set, Unset, Above, Below, Equal }

    internal readonly record struct Condition(NameHash Parameter, Test Test, float Value);

    public string TargetName { get; }
    public float Seconds { get; private set; } = 0.15f;
    internal List<Condition> Conditions => _conditions;
    internal AnimatorState? Target => _target ??= _from.Group.Layer.Find(TargetName, _from.Group);

    /// <summary>How often the state's motion must have played before, in whole times and parts.</summary>
    internal float? Rounds => _after ?? (_conditions.Count == 0 ? 1 : null);

    public AnimatorTransition When(string boolOrTrigger) => If(boolOrTrigger, Test.Set);
    public AnimatorTransition Unless(string boolOrTrigger) => If(boolOrTrigger, Test.Unset);
    public AnimatorTransition When(string parameter, int value) => If(parameter, Test.Equal, value);
    public AnimatorTransition WhenAbove(string parameter, float value) => If(parameter, Test.Above, value);
    public AnimatorTransition WhenBelow(string parameter, float value) => If(parameter, Test.Below, value);

    /// <summary>Not before the motion has played so often; a looping one lets go at that point of every round.</summary>
    public AnimatorTransition After(float rounds)
    {
        _after = rounds;
        return this;
    }

    /// <summary>How long both states are mixed.</summary>
    public AnimatorTransition Over(float seconds)
    {
        Seconds = seconds;
        return this;
    }

    /// <summary>Another way out of the same state.</summary>
    public AnimatorTransition To(string state) => _from.To(state);

    AnimatorTransition If(string parameter, Test test, float value = 0)
    {
        _conditions.Add(new Condition(parameter, test, value));
        return this;
    }
}
