namespace Game;

/// <summary>Marks its state as the one to return to when a requested chain fails. The state machine needs the string variable.</summary>
public sealed class RPACheckPoint : InstantAction
{
    public const string VariableName = "RPACheckPoint";

    public string ErrorCheck() => CheckVariable(Machine);

    internal static string CheckVariable(StateMachine machine) =>
        machine.Variables.Find<string>(VariableName) == null ? "FSMのString変数RPACheckPointを用意してください" : "";

    internal static void Jump(StateMachine machine)
    {
        if (FindVariable(machine) is not { } checkPoint) return;
        if (string.IsNullOrEmpty(checkPoint.Value)) Log.Error("RPACheckPointが実行されていないため、チェックポイントが不明です");
        else machine.SetState(checkPoint.Value);
    }

    protected override void Run() => FindVariable(Machine)?.Value = StateName;

    static Variable<string>? FindVariable(StateMachine machine)
    {
        var variable = machine.Variables.Find<string>(VariableName);
        if (variable == null) Log.Error("FSMのString変数RPACheckPointがありません");
        return variable;
    }
}
