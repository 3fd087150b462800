namespace Game;

/// <summary>Snapshots of state machine variables, handed to the clips of the director on this object.</summary>
public sealed class FsmToTimelineVariables : Component
{
    /// <summary>Logs the whole table when a lookup fails.</summary>
    public bool _DumpOnError;

    readonly Dictionary<string, Variable> _variables = [];
    string _sourceFsmGOName = "", _sourceFsmStateName = "";

    public void SetSourceFsmInfo(string fsmGOName, string fsmStateName)
    {
        _sourceFsmGOName = fsmGOName;
        _sourceFsmStateName = fsmStateName;
    }

    public void AddVariable(Variable variable)
    {
        _variables[variable.Name] = variable.Snapshot();
        // Some clips read variables when they are built, and the director may have been prebuilt without this one.
        Get<Director>()?.InvalidateRun();
    }

    public void RemoveVariable(string name) => _variables.Remove(name);

    public Variable? GetVariable(string name)
    {
        if (_variables.TryGetValue(name, out var variable)) return variable;
        Log.Warning($"{Name}：変数名[{name}]は存在しません (FSM {_sourceFsmGOName} State {_sourceFsmStateName})");
        if (!_DumpOnError) return null;
        Log.Warning($"Dictionary Size = {_variables.Count}");
        foreach (var (key, value) in _variables) Log.Warning($"  {key} = {value}");
        return null;
    }

    /// <summary>The value of a director's handed-over variable; null if there is none of that name and type.</summary>
    public static T? Read<T>(Director director, string name) where T : class =>
        director.Get<FsmToTimelineVariables>()?.GetVariable(name)?.Boxed as T;

    /// <summary>A string setting that a variable overrides, provided that one is named and variables were handed over.</summary>
    public static string? Override(Director director, string name, string setting) =>
        name != "" && director.Get<FsmToTimelineVariables>() != null ? Read<string>(director, name) : setting;
}
