namespace Engine;

/// <summary>The numeric values appear in stored parameters and must not change.</summary>
public enum ParameterKind { Float = 1, Int = 3, Bool = 4, Trigger = 9 }

public sealed record AnimatorParameterInfo(string Name, ParameterKind Kind)
{
    /// <summary>An animation curve: written by clips every step, read-only for code.</summary>
    public bool IsCurve { get; init; }
}

/// <summary>
/// An animator's parameters, layers, states and transitions. Holds no runtime state, so animators can share it.
/// <code>
/// var controller = new AnimatorController("Walker").Floats("Speed").Triggers("Bow");
/// var body = controller.Layer("Base Layer");
/// body.State("idle", Idle).To("walk").WhenAbove("Speed", 0.1f).To("bow").When("Bow").Over(0.1f);
/// body.State("walk", Walk).To("idle").WhenBelow("Speed", 0.1f);
/// body.State("bow", Bow).To("idle");
/// </code>
/// </summary>
public sealed class AnimatorController(string name)
{
    readonly List<AnimatorParameterInfo> _parameters = [];
    readonly List<AnimatorLayer> _layers = [];
    readonly Dictionary<int, int> _slots = [];
    bool _isValidated;

    public string Name { get; } = name;
    public IReadOnlyList<AnimatorParameterInfo> Parameters => _parameters;
    public IReadOnlyList<AnimatorLayer> Layers => _layers;
    internal List<(int Slot, NameHash Followed, float Speed)> EasedParameters { get; } = [];

    public AnimatorController Floats(params string[] names) => Add(ParameterKind.Float, names);
    public AnimatorController Ints(params string[] names) => Add(ParameterKind.Int, names);
    public AnimatorController Bools(params string[] names) => Add(ParameterKind.Bool, names);
    public AnimatorController Triggers(params string[] names) => Add(ParameterKind.Trigger, names);

    /// <summary>Adds float parameters that clips write; they are 0 while no clip does.</summary>
    public AnimatorController Curves(params string[] names) => Add(ParameterKind.Float, names, isCurve: true);

    /// <summary>Adds a float that follows another parameter at a limited speed per second, for blends that must not jump.</summary>
    public AnimatorController Eased(string name, string followed, float speed)
    {
        EasedParameters.Add((_parameters.Count, followed, speed));
        return Floats(name);
    }

    /// <summary>
    /// Adds an override layer on top of the earlier ones. It affects only the bones that its clips animate; <paramref name="bones"/>
    /// masks it further to those bones and their descendants.
    /// </summary>
    public AnimatorLayer Layer(string name, float weight = 1, params string[] bones)
    {
        var layer = new AnimatorLayer(this, name, weight, bones);
        _layers.Add(layer);
        return layer;
    }

    /// <summary>Adds a layer whose clips' offsets from the rest pose are added to the layers below.</summary>
    public AnimatorLayer AdditiveLayer(string name)
    {
        var layer = Layer(name);
        layer.IsAdditive = true;
        return layer;
    }

    /// <summary>Returns a message for every transition with an unknown target state or parameter.</summary>
    public List<string> Validate()
    {
        var errors = new List<string>();
        foreach (var layer in _layers)
            foreach (var transition in layer.AllStates.Concat(layer.AllGroups.Select(g => g.AnyState)).SelectMany(s => s.Transitions))
            {
                if (transition.Target == null) errors.Add($"{Name}, {layer.Name}: no state \"{transition.TargetName}\"");
                foreach (var condition in transition.Conditions)
                    if (SlotOf(condition.Parameter) < 0)
                        errors.Add($"{Name}, {layer.Name}: unknown parameter in the transition to \"{transition.TargetName}\"");
            }
        return errors;
    }

    internal void LogErrorsOnce()
    {
        if (_isValidated) return;
        _isValidated = true;
        foreach (var error in Validate()) Log.Error(error);
    }

    internal int SlotOf(NameHash name) => _slots.TryGetValue(name, out var slot) ? slot : -1;

    AnimatorController Add(ParameterKind kind, string[] names, bool isCurve = false)
    {
        foreach (var name in names)
        {
            _slots.Add(NameHash.Of(name), _parameters.Count);
            _parameters.Add(new AnimatorParameterInfo(name, kind) { IsCurve = isCurve });
        }
        return this;
    }
}

/// <summary>One state machine of a controller. The first state added is the default state.</summary>
public sealed class AnimatorLayer : StateGroup
{
    readonly List<AnimatorState> _states = [];

    internal AnimatorLayer(AnimatorController controller, string name, float weight, string[] bones) : base(null, name)
    {
        Controller = controller;
        Weight = weight;
        Bones = bones;
        AllGroups.Add(this);
    }

    public AnimatorController Controller { get; }
    public float Weight { get; }
    public bool IsAdditive { get; internal set; }
    public IReadOnlyList<string> Bones { get; }
    public IReadOnlyList<AnimatorState> AllStates => _states;
    internal List<StateGroup> AllGroups { get; } = [];

    internal void Add(AnimatorState state) => _states.Add(state);

    /// <summary>
    /// Finds a state by name or path, preferring those around <paramref name="scope"/>. A group's name resolves to its first state.
    /// </summary>
    internal AnimatorState? Find(NameHash name, StateGroup scope)
    {
        for (var group = scope; group != null; group = group.Parent)
            if (_states.Find(s => s.Group == group && s.ShortName == name) is { } own) return own;
        return _states.Find(s => s.FullPath == name || s.PathInLayer == name)
            ?? AllGroups.Find(g => g != this && NameHash.Of(g.Name) == name)?.First
            ?? _states.Find(s => s.ShortName == name);
    }
}
