namespace Engine;

/// <summary>The numbers are those that stored parameters carry.</summary>
public enum ParameterKind { Float = 1, Int = 3, Bool = 4, Trigger = 9 }

public sealed record AnimatorParameterInfo(string Name, ParameterKind Kind)
{
    /// <summary>Written by clips in every step, never by code.</summary>
    public bool IsCurve { get; init; }
}

/// <summary>
/// The states of an animator and the ways between them. It holds no running state, so many animators may share it.
/// <code>
/// var it = new AnimatorController("Walker").Floats("Speed").Triggers("Bow");
/// var body = it.Layer("Base Layer");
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
    bool _isChecked;

    public string Name { get; } = name;
    public IReadOnlyList<AnimatorParameterInfo> Parameters => _parameters;
    public IReadOnlyList<AnimatorLayer> Layers => _layers;

    public AnimatorController Floats(params string[] names) => Add(ParameterKind.Float, names);
    public AnimatorController Ints(params string[] names) => Add(ParameterKind.Int, names);
    public AnimatorController Bools(params string[] names) => Add(ParameterKind.Bool, names);
    public AnimatorController Triggers(params string[] names) => Add(ParameterKind.Trigger, names);

    /// <summary>Floats that follow the clips; 0 where no clip drives them.</summary>
    public AnimatorController Curves(params string[] names) => Add(ParameterKind.Float, names, isCurve: true);

    /// <summary>
    /// Adds a layer over those before it. It changes only what its clips move; with bones given, only those and what is below them.
    /// </summary>
    public AnimatorLayer Layer(string name, float weight = 1, params string[] bones)
    {
        var layer = new AnimatorLayer(this, name, weight, bones);
        _layers.Add(layer);
        return layer;
    }

    /// <summary>Follows every name in it and tells those that lead nowhere.</summary>
    public List<string> FindMistakes()
    {
        var mistakes = new List<string>();
        foreach (var layer in _layers)
            foreach (var way in layer.AllStates.SelectMany(s => s.Transitions).Concat(layer.AllGroups.SelectMany(g => g.AnyState.Transitions)))
            {
                if (way.Target == null) mistakes.Add($"{Name}, {layer.Name}: no state \"{way.TargetName}\"");
                foreach (var condition in way.Conditions)
                    if (SlotOf(condition.Parameter) < 0) mistakes.Add($"{Name}, {layer.Name}: unknown parameter on the way to \"{way.TargetName}\"");
            }
        return mistakes;
    }

    /// <summary>Once, to the log.</summary>
    internal void TellMistakes()
    {
        if (_isChecked) return;
        _isChecked = true;
        foreach (var mistake in FindMistakes()) Log.Error(mistake);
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

/// <summary>A machine of states of its own; its first state is the start.</summary>
public sealed class AnimatorLayer : StateGroup
{
    readonly List<AnimatorState> _all = [];
    readonly List<StateGroup> _groups = [];

    internal AnimatorLayer(AnimatorController controller, string name, float weight, string[] bones) : base(null, name)
    {
        Controller = controller;
        Weight = weight;
        Bones = bones;
        _groups.Add(this);
    }

    public AnimatorController Controller { get; }
    public float Weight { get; }
    public IReadOnlyList<string> Bones { get; }
    public IReadOnlyList<AnimatorState> AllStates => _all;
    internal List<StateGroup> AllGroups => _groups;

    internal int Add(AnimatorState state)
    {
        _all.Add(state);
        return _all.Count - 1;
    }

    /// <summary>By its name or its path in this layer; a group's name stands for its first state.</summary>
    internal AnimatorState? Find(NameHash name, StateGroup near)
    {
        for (var group = near; group != null; group = group.Parent)
            if (_all.Find(s => s.Group == group && s.ShortName == name) is { } own) return own;
        return _all.Find(s => s.FullPath == name || s.PathInLayer == name)
            ?? _groups.Find(g => g != this && NameHash.Of(g.Name) == name)?.First
            ?? _all.Find(s => s.ShortName == name);
    }
}
