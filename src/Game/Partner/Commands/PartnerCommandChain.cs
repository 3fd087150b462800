using static Game.PartnerCommand;

namespace Game;

/// <summary>
/// Named commands that run one after another. Their callbacks may push or cancel chains, so a command is always taken out of the chain
/// before it is ended.
/// </summary>
public sealed class PartnerCommandChain
{
    public required string Name { get; init; }
    public int Priority { get; init; }

    /// <summary>The commands that have not started yet.</summary>
    public List<PartnerCommand> Commands { get; } = [];
    public PartnerCommand? CurrentCommand { get; private set; }
    public CommandStateFlags CommandStateFlag { get; private set; }

    /// <summary>Asks the running command's executor to abort.</summary>
    public bool RequestAbort { get; set; }

    public PartnerCommand? FirstCommand => CurrentCommand ?? (Commands.Count > 0 ? Commands[0] : null);
    public string? FirstCommandName => FirstCommand?.Name;

    internal Logger Logger { get; set; } = Logger.Default;

    public static PartnerCommandChain CreateFromCommand(string name, PartnerCommand cmd) =>
        new() { Name = name, Priority = cmd.Priority, Commands = { cmd } };

    /// <summary>True if it was cancelled or a command failed. A chain that has succeeded does not count as ended.</summary>
    public bool IsEnded() => (CommandStateFlag & CommandStateFlags.Ended) != 0;
    public bool IsSucceeded() => (CommandStateFlag & CommandStateFlags.Succeeded) != 0;

    public string GetIdentifierName() =>
        !string.IsNullOrEmpty(Name) ? Name :
        !string.IsNullOrEmpty(FirstCommandName) ? $"({FirstCommandName})" :
        $"(Unknown[{Priority}])";

    /// <summary>Starts the next command. Returns false if there is none to run.</summary>
    public bool Execute(StateMachine actions)
    {
        if (CurrentCommand != null)
        {
            Log.Error($"実行中のコマンドがある: {CurrentCommand.Name}");
            return true;
        }
        if (Commands.Count == 0 || IsEnded()) return false;

        var command = CurrentCommand = Commands[0];
        Commands.RemoveAt(0);
        command.StartCommand();
        // OnStart may have cancelled the chain.
        if (CurrentCommand != command) return false;

        Logger.Info?.Invoke($"{Clock.Frame} 実行 {Name}-{command.Name}");
        actions.Send(command.Event);
        return true;
    }

    /// <summary>Ages the commands: expired pending ones fail, and an expired running one is asked to abort.</summary>
    public void Step()
    {
        foreach (var command in Commands) command.UpdateElapsedTime();
        for (var i = 0; i < Commands.Count; i++)
        {
            var command = Commands[i];
            if (!command.IsExpired()) continue;
            Commands.RemoveAt(i--);
            command.EndCommand(false);
        }

        if (RequestAbort || CurrentCommand is not { CheckExpiryDuringExecution: true } current) return;
        current.UpdateElapsedTime();
        RequestAbort = current.IsExpired();
    }

    public void FinishAction(PartnerCommand? command, bool isSucceeded)
    {
        if (command == null || command != CurrentCommand)
        {
            Log.Error($"違うコマンドを終了しようとしている: 中止コマンド={NameOf(command)} 実行中コマンド={NameOf(CurrentCommand)}");
            return;
        }
        CurrentCommand = null;
        if (!isSucceeded) CommandStateFlag |= CommandStateFlags.Ended;
        command.EndCommand(isSucceeded);
        if (isSucceeded && Commands.Count == 0) CommandStateFlag |= CommandStateFlags.Succeeded;

        static string? NameOf(PartnerCommand? it) => it == null ? "(null)" : it.Name;
    }

    /// <summary>Ends the chain. Only its first command is told.</summary>
    public void CancelChain()
    {
        CommandStateFlag |= CommandStateFlags.Ended;
        if (CurrentCommand != null)
        {
            FinishAction(CurrentCommand, false);
            return;
        }
        var first = FirstCommand;
        Commands.Clear();
        first?.EndCommand(false);
    }

    /// <summary>Drops all commands without callbacks.</summary>
    public void Destroy()
    {
        Commands.Clear();
        CurrentCommand = null;
    }
}
