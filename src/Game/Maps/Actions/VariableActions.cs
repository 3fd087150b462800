namespace Game;

/// <summary>Sets a bool variable in the state machines of other objects.</summary>
public sealed class AdvancedSetFsmBool : RepeatingAction
{
    public Var<SceneObject?[]> FsmTargets;
    public string VariableName = "";
    public Var<bool> SetValue;

    protected override void Run()
    {
        if (SetValue.IsNone) return;
        foreach (var target in FsmTargets.Value ?? [])
        {
            if (target.Alive()?.Get<StateMachine>()?.Variables.Find<bool>(VariableName) is { } variable) variable.Value = SetValue.Value;
            else FsmActionUtils.LogWarning(this, $"{target?.Name}: {VariableName}");
        }
    }
}

/// <summary>Replaces an integer with its remainder. A negative value keeps its sign.</summary>
public sealed class IntMod : RepeatingAction
{
    public Var<int> IntVariable, Mod;

    protected override void Run()
    {
        if (Mod.Value != 0) IntVariable.Value %= Mod.Value;
    }
}

/// <summary>Wraps a number into the range from 0 to a maximum, like an angle.</summary>
public sealed class FloatRepeat : RepeatingAction
{
    public Var<float> FloatVariable, MaxValue;

    protected override void Run()
    {
        if (MaxValue.Value > 0) FloatVariable.Value = Maths.Repeat(FloatVariable.Value, MaxValue.Value);
    }
}

/// <summary>
/// A countdown that keeps running after its state exits.
/// Clearing <see cref="IsPlaying"/> or destroying the owner cancels it without an event.
/// </summary>
public sealed class SimpleTimer : FsmAction
{
    public Var<float> Second;
    public Var<bool> IsPlaying, IsCompletedCountDown;
    [Names(Named.Event)] public string? EndEvent;

    Routine? _countDown;

    public override void Enter()
    {
        _countDown?.Stop();
        IsPlaying.Value = true;
        IsCompletedCountDown.Value = false;
        _countDown = Timers.Run(Owner, CountDown(Second.Value));
    }

    IEnumerator<Wait> CountDown(float remainingSeconds)
    {
        do
        {
            yield return Wait.Frame;
            if (!IsPlaying.Value) yield break;
            remainingSeconds -= Clock.Delta;
        }
        while (remainingSeconds > 1e-5f);
        IsCompletedCountDown.Value = true;
        Finish(EndEvent);
    }
}
