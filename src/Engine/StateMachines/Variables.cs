namespace Engine;

/// <summary>A named variable, local to one state machine or global.</summary>
public abstract class Variable(string name)
{
    public string Name { get; } = name;

    /// <summary>Whether the state machine's owner may set it from outside.</summary>
    public bool Exposed { get; init; }
    public abstract object? Boxed { get; set; }
    public abstract Type Type { get; }

    /// <summary>A copy that keeps the current value.</summary>
    public Variable Snapshot() => (Variable)MemberwiseClone();

    public override string ToString() => $"{Name} = {Boxed}";
}

public sealed class Variable<T>(string name, T value = default!) : Variable(name)
{
    public T Value = value;

    public override Type Type => typeof(T);
    public override object? Boxed
    {
        get => Value;
        set => Value = value is null ? default! : (T)value;
    }
}

/// <summary>The variables of one state machine, looked up by name and type.</summary>
public sealed class Variables
{
    static readonly PerGame<Variables> Shared = new(() => new Variables());
    readonly List<Variable> _all = [];

    /// <summary>The variables shared by all state machines.</summary>
    public static Variables Global => Shared.Value;

    public IReadOnlyList<Variable> All => _all;

    /// <summary>Returns the variable of that name, creating it if needed.</summary>
    public Variable<T> Of<T>(string name, T value = default!, bool exposed = false)
    {
        if (Find<T>(name) is { } known) return known;
        var made = new Variable<T>(name, value) { Exposed = exposed };
        _all.Add(made);
        return made;
    }

    public Variable<T>? Find<T>(string name)
    {
        foreach (var variable in _all)
            if (variable is Variable<T> found && found.Name == name) return found;
        return null;
    }
}

/// <summary>An action parameter: a literal, a variable, or none (unset), which is distinct from zero.</summary>
public struct Var<T>
{
    T _value;
    readonly Variable<T>? _variable;

    Var(T value, Variable<T>? variable, bool given)
    {
        _value = value;
        _variable = variable;
        IsGiven = given;
    }

    public bool IsGiven { get; }
    public readonly bool IsNone => !IsGiven;

    /// <summary>The variable's name; empty for a literal.</summary>
    public readonly string Name => _variable?.Name ?? "";

    /// <summary>The type's default when unset. Assigning writes through to the variable.</summary>
    public T Value
    {
        readonly get => _variable != null ? _variable.Value : _value;
        set
        {
            if (_variable != null) _variable.Value = value;
            else _value = value;
        }
    }

    public readonly T Or(T other) => IsGiven ? Value : other;

    public static implicit operator Var<T>(T value) => new(value, null, true);
    public static implicit operator Var<T>(Variable<T> variable) => new(default!, variable, true);
}

/// <summary>An action's target object: the state machine's owner unless another is given.</summary>
public readonly struct OwnerOr
{
    readonly Var<SceneObject?> _other;

    OwnerOr(Var<SceneObject?> other) => _other = other;

    public SceneObject? Of(FsmAction action) => _other.IsNone ? action.Owner : _other.Value.Alive();

    public static implicit operator OwnerOr(SceneObject? other) => new(other);
    public static implicit operator OwnerOr(Variable<SceneObject?> other) => new(other);
}
