using System.Diagnostics.CodeAnalysis;

namespace Game;

/// <summary>A value to write to an animator parameter, and the value that resets it afterwards.</summary>
public sealed class AnimatorParameter
{
    [Names(Named.AnimatorParameter)] public string _Name = "";
    public ParameterKind Type;
    public bool BoolValue;
    public float FloatValue;
    public int IntValue;

    int _nameHashCache;
    AnimatorController? _appliedOn;

    public string Name => _Name;
    public float FloatClearValue { get; set; }
    public int IntClearValue { get; set; }
    public bool BoolClearValue { get; set; }
    public int NameHash => _nameHashCache != 0 ? _nameHashCache : _nameHashCache = Animator.Hash(_Name);

    public static AnimatorParameter Trigger(string name) => Trigger(0, name);
    public static AnimatorParameter Trigger(int hash, string name = "") => CreateParameter(hash, name, ParameterKind.Trigger, true);

    public static AnimatorParameter Bool(string name, bool value, bool? clearValue = null) => Bool(0, name, value, clearValue);
    public static AnimatorParameter Bool(int hash, bool value, bool? clearValue = null) => Bool(hash, "", value, clearValue);
    public static AnimatorParameter Bool(int hash, string name, bool value, bool? clearValue = null) =>
        CreateParameter(hash, name, ParameterKind.Bool, value, clearValue);

    public static AnimatorParameter Float(string name, float value, float clearValue) => CreateParameter(0, name, value, clearValue);
    public static AnimatorParameter Float(int hash, float value, float clearValue) => CreateParameter(hash, "", value, clearValue);
    public static AnimatorParameter Float(int hash, string name, float value, float clearValue) =>
        CreateParameter(hash, name, value, clearValue);

    public static AnimatorParameter Int(string name, int value, int clearValue) => CreateParameter(0, name, value, clearValue);
    public static AnimatorParameter Int(int hash, int value, int clearValue) => CreateParameter(hash, "", value, clearValue);
    public static AnimatorParameter Int(int hash, string name, int value, int clearValue) => CreateParameter(hash, name, value, clearValue);

    /// <summary>Creates a bool or trigger parameter. The clear value defaults to the opposite of the value.</summary>
    public static AnimatorParameter CreateParameter(
        int nameHash, string name, ParameterKind type, bool boolValue, bool? clearValue = null) =>
        new() { _nameHashCache = nameHash, _Name = name, Type = type, BoolValue = boolValue, BoolClearValue = clearValue ?? !boolValue };

    public static AnimatorParameter CreateParameter(int nameHash, string name, float value, float clearValue) =>
        new() { _nameHashCache = nameHash, _Name = name, Type = ParameterKind.Float, FloatValue = value, FloatClearValue = clearValue };

    public static AnimatorParameter CreateParameter(int nameHash, string name, int value, int clearValue) =>
        new() { _nameHashCache = nameHash, _Name = name, Type = ParameterKind.Int, IntValue = value, IntClearValue = clearValue };

    public static bool IsNullOrEmpty([NotNullWhen(false)] AnimatorParameter? obj) =>
        obj == null || (obj._Name == "" && obj._nameHashCache == 0);

    public void ApplyTo(Animator animator)
    {
        Write(animator, FloatValue, IntValue, Type == ParameterKind.Trigger || BoolValue);
        _appliedOn = animator.Controller;
    }

    /// <summary>Writes the clear value, unless the animator's controller has changed since <see cref="ApplyTo"/>.</summary>
    public void ClearValue(Animator? animator)
    {
        if (animator.Alive() is not { Parameters.Count: > 0 } target || target.Controller != _appliedOn) return;
        Write(target, FloatClearValue, IntClearValue, Type != ParameterKind.Trigger && BoolClearValue);
    }

    /// <summary>Checks that the animator has a parameter of this name and type, and logs an error if not.</summary>
    public bool IsValid(Animator animator)
    {
        var parameter = AnimatorUtils.FindParameter(animator, _Name);
        if (parameter == null) Log.Error($"パラメータ {_Name} が見つからなかった");
        else if (parameter.Kind != Type) Log.Error($"パラメータ {_Name} の型は ({parameter.Kind}) だが、設定は {Type} になっている");
        return parameter?.Kind == Type;
    }

    void Write(Animator animator, float floatValue, int intValue, bool boolValue)
    {
        if (Type == ParameterKind.Float) animator.SetFloat(NameHash, floatValue);
        else if (Type == ParameterKind.Int) animator.SetInt(NameHash, intValue);
        else animator.SetBool(NameHash, boolValue);
    }
}
