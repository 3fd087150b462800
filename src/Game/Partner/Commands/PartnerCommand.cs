namespace Game;

/// <summary>A request for the partner. It holds only data: the executor that its event selects carries it out.</summary>
public abstract class PartnerCommand(string eventName)
{
    [Flags]
    public enum CommandStateFlags { None = 0, Ended = 1, Succeeded = 2 }

    public enum ExpireConditionType { None, Time, GlobalVariable, CheckFunction }

    /// <summary>When a command is no longer wanted. The parameter is a number of seconds or the name of a global bool variable.</summary>
    public sealed class ExpireCondition(ExpireConditionType type, string param)
    {
        public ExpireCondition(Func<bool> checkFunction) : this(ExpireConditionType.CheckFunction, "") =>
            ExpireCheckFunction = checkFunction;

        public ExpireConditionType ConditionType => type;
        public string Param => param;
        public Func<bool>? ExpireCheckFunction { get; set; }
    }

    public string? OwnerName, Name;
    public int Priority;

    /// <summary>Seconds that a generic command waits before she starts to move.</summary>
    public float MoveDelayTime;

    /// <summary>A chain of equal or higher priority may abort the running command.</summary>
    public bool CanCancel;
    public bool CancellableAtDamage;

    /// <summary>Background talk may go on during this command.</summary>
    public bool ContinueTalk;

    public ExpireCondition? ExpireConditionData;

    /// <summary>Seconds spent waiting and, with <see cref="CheckExpiryDuringExecution"/>, running.</summary>
    public float ElapsedTime;
    public bool CheckExpiryDuringExecution;
    public CommandStateFlags CommandStateFlag;

    /// <summary>The event sent to the partner's action state machine when the command starts.</summary>
    public string Event = eventName;

    public Action? OnStart;

    /// <summary>Receives whether it succeeded. Not called for a command that is dropped behind a failed or cancelled one.</summary>
    public Action<bool>? OnEnd;

    /// <summary>Set by the executor; releases the command's look-at target.</summary>
    public Action? RequestResetLookAt;
    public VoicePlayListSO? VoicePlayListSO;

    /// <summary>The requesting object's ID, so that a cancel by name can spare other requesters.</summary>
    public int? OwnerInstanceID;

    public bool IsEnded() => (CommandStateFlag & CommandStateFlags.Ended) != 0;
    public bool IsSucceeded() => (CommandStateFlag & CommandStateFlags.Succeeded) != 0;
    public void UpdateElapsedTime() => ElapsedTime += Clock.Delta;

    public void StartCommand()
    {
        CommandStateFlag = CommandStateFlags.None;
        OnStart?.Invoke();
    }

    public void EndCommand(bool isSucceeded)
    {
        CommandStateFlag = isSucceeded ? CommandStateFlags.Ended | CommandStateFlags.Succeeded : CommandStateFlags.Ended;
        OnEnd?.Invoke(isSucceeded);
    }

    public bool IsExpired() => ExpireConditionData is { } condition && condition.ConditionType switch
    {
        ExpireConditionType.Time => StringConversionUtils.StringToFloat(condition.Param, float.PositiveInfinity) < ElapsedTime,
        ExpireConditionType.GlobalVariable => IsGlobalVariableSet(condition.Param),
        ExpireConditionType.CheckFunction => condition.ExpireCheckFunction?.Invoke() == true,
        _ => false,
    };

    bool IsGlobalVariableSet(string name)
    {
        if (Variables.Global.Find<bool>(name) is { } variable) return variable.Value;
        Log.Warning($"グローバル変数[{name}]が見つからないため、[{Name}]の有効期限は動作しません");
        return false;
    }
}
