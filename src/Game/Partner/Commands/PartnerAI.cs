namespace Game;

/// <summary>
/// The partner's command queue. It runs one chain at a time and hands each command to her action state machine, whose executor reports
/// back through <see cref="FinishAction"/>. Command callbacks may re-enter the queue, so they run only after it has been updated.
/// </summary>
[Runs(Order = StepOrder.PartnerAI)]
public sealed class PartnerAI : Component
{
    /// <summary>How many chains may wait behind the running one.</summary>
    public const int MaxReservedCommands = 1;

    /// <summary>A push under this name never appends to another chain.</summary>
    public const string ForcedNewChainName = "";

    public const string IdleStateName = "Idle";

    public StateMachine _ActionFSM = null!;
    public bool _AcceptCommandOnDisable = true;

    /// <summary>The waiting chains: highest priority first, equal priorities in order of arrival.</summary>
    readonly List<PartnerCommandChain> _queue = [];
    readonly List<PartnerCommandChain> _stepping = [];

    public Logger Logger { get; set; } = Logger.Default;
    public bool AcceptCommandOnDisable { get => _AcceptCommandOnDisable; set => _AcceptCommandOnDisable = value; }
    public IReadOnlyList<PartnerCommandChain> CommandQueue => _queue;
    public PartnerCommandChain? CurrentChain { get; private set; }
    public PartnerCommand? CurrentCommand => CurrentChain?.CurrentCommand;
    public bool IsIdle => Enabled && CurrentChain == null;

    /// <summary>Whether the running command should give way: it was asked to, or a chain of at least its priority waits.</summary>
    public bool RequestAbort => CurrentChain is { } running && (running.RequestAbort || Head?.Priority >= running.Priority);

    PartnerCommandChain? Head => _queue.Count > 0 ? _queue[0] : null;

    public bool CanCommandCancelAtDamage() => CurrentCommand is { CancellableAtDamage: true };
    public bool ContainsChain(PartnerCommandChain? chain) => chain != null && _queue.Contains(chain);
    public string GetCurrentCommandName() => CurrentChain is { } chain ? $"{chain.Name}-{chain.FirstCommandName}" : "";
    public PartnerCommandChain? GetTopPriorityChain() => Head?.Priority > CurrentChain?.Priority ? Head : CurrentChain ?? Head;

    /// <summary>Whether the command is running or still has a chance to. Safer than a flag of the requester's own.</summary>
    public bool IsPending(PartnerCommand? command)
    {
        if (command == null) return false;
        if (Holds(CurrentChain, command)) return true;
        foreach (var chain in _queue)
            if (Holds(chain, command)) return true;
        return false;
    }

    public bool CanExecuteCommandNow(PartnerCommand command, bool checkQueue)
    {
        if (checkQueue && Head?.Priority > command.Priority) return false;
        return CurrentCommand is not { } running || running.CanCancel && command.Priority >= running.Priority;
    }

    public bool CanExecuteChainNow(PartnerCommandChain chain, bool checkQueue) =>
        chain.Commands.Count > 0 && CanExecuteCommandNow(chain.Commands[0], checkQueue);

    /// <summary>
    /// Appends the commands to the chain of that name, or queues a new one. Returns null if refused. A new chain that found no room in
    /// the queue is returned already ended.
    /// </summary>
    public PartnerCommandChain? PushChain(string? chainName, params PartnerCommand[] commands)
    {
        if (!Enabled && !AcceptCommandOnDisable) return null;

        chainName ??= ForcedNewChainName;
        var existing = FindChain(chainName);
        var outcome = existing == null ? "新規チェーン作成" : existing == CurrentChain ? "実行中のチェーンに追加" : "チェーンに追加";
        Logger.Info?.Invoke($"{Clock.Frame} アクション予約 {chainName} (優先度: {commands[0].Priority}) => {outcome}");
        foreach (var command in commands) Logger.Info?.Invoke($"\tコマンド: {command.Name}");

        var chain = existing ?? new PartnerCommandChain { Name = chainName, Priority = commands[0].Priority };
        chain.Commands.AddRange(commands);
        if (existing == null) PushChain(chain);
        return chain;
    }

    /// <summary>Pushes one command. Returns null if it is refused or finds no room in the queue.</summary>
    public PartnerCommandChain? TryPush(string chainName, PartnerCommand command)
    {
        var chain = PushChain(chainName, command);
        return IsPending(command) ? chain : null;
    }

    /// <summary>Queues a chain, and cancels the least important ones if there are too many.</summary>
    public void PushChain(PartnerCommandChain commandChain)
    {
        commandChain.Logger = Logger;
        _queue.Insert(_queue.FindLastIndex(c => c.Priority >= commandChain.Priority) + 1, commandChain);
        CancelWaitingChains(keep: IsIdle ? MaxReservedCommands + 1 : MaxReservedCommands);
    }

    /// <summary>Called by the executor at the end of a command. The next command starts inside this call.</summary>
    public void FinishAction(PartnerCommand? command, bool isSucceeded)
    {
        if (CurrentChain is not { } chain)
        {
            Log.Error("実行中のコマンドチェーンがない");
            return;
        }
        chain.FinishAction(command, isSucceeded);
        // OnEnd may have reset the queue.
        if (CurrentChain != chain || isSucceeded && chain.Execute(_ActionFSM)) return;
        StartNextChain();
    }

    /// <summary>Cancels all chains. Unless it is immediate, the running one is only asked to abort.</summary>
    public void ForceCancelAllChains(bool immediately)
    {
        if (immediately) CurrentChain?.CancelChain();
        else CurrentChain?.RequestAbort = true;
        CancelWaitingChains(keep: 0);
    }

    public void Reset()
    {
        ForceCancelAllChains(immediately: true);
        CurrentChain = null;
        _ActionFSM.SetState(IdleStateName);
    }

    /// <summary>Cancels a waiting chain. The running one is not affected.</summary>
    public void RemoveFromCommandQueue(PartnerCommandChain? chain)
    {
        if (chain == null || !_queue.Remove(chain)) return;
        chain.CancelChain();
        Logger.Info?.Invoke($"コマンドを破棄しました。 {chain.Name}");
    }

    /// <summary>Aborts or cancels the chains of that name; with an instance ID, only those of that requester.</summary>
    public void CancelChainByChainName(string chainName, int? instanceId = null, bool resetLookAtImmediately = false)
    {
        if (CurrentChain is { } running && Matches(running))
        {
            running.RequestAbort = true;
            if (resetLookAtImmediately) running.CurrentCommand?.RequestResetLookAt?.Invoke();
        }
        foreach (var chain in _queue.FindAll(Matches)) chain.CancelChain();

        bool Matches(PartnerCommandChain chain) =>
            chain.Name == chainName && (instanceId == null || chain.FirstCommand?.OwnerInstanceID == instanceId);
    }

    protected override void Step()
    {
        _stepping.AddRange(_queue);
        foreach (var chain in _stepping) chain.Step();
        _stepping.Clear();
        _queue.RemoveAll(static c => c.Commands.Count == 0);

        CurrentChain?.Step();
        if (CurrentCommand != null) return;
        // The chain was cancelled under its executor, which would otherwise run on for ever.
        if (CurrentChain != null) _ActionFSM.SetState(IdleStateName);
        StartNextChain();
    }

    protected override void OnDisable() => CurrentChain?.RequestAbort = true;

    protected override void OnDestroy()
    {
        foreach (var chain in _queue) chain.Destroy();
        _queue.Clear();
        CurrentChain = null;
    }

    static bool Holds(PartnerCommandChain? chain, PartnerCommand command) =>
        chain != null && !chain.IsEnded() && (chain.CurrentCommand == command || chain.Commands.Contains(command));

    PartnerCommandChain? FindChain(string name) =>
        name == ForcedNewChainName ? null :
        CurrentChain?.Name == name ? CurrentChain :
        _queue.Find(c => c.Name == name && !c.IsEnded());

    void StartNextChain()
    {
        CurrentChain = Head;
        if (CurrentChain is not { } chain) return;
        _queue.RemoveAt(0);
        chain.Execute(_ActionFSM);
    }

    void CancelWaitingChains(int keep)
    {
        if (_queue.Count <= keep) return;
        var dropped = _queue[keep..];
        _queue.RemoveRange(keep, dropped.Count);
        foreach (var chain in dropped) chain.CancelChain();
    }
}
