namespace Tests;

/// <summary>The command queue on its own. The tests play the executor's role.</summary>
public sealed class CommandQueueTests : IDisposable
{
    readonly GameDriver _game;
    readonly List<string> _events = [];
    PartnerAI _ai = null!;

    public CommandQueueTests() => _game = GameDriver.Scene(scene => scene.Create("Partner", o =>
    {
        var actions = o.Add<StateMachine>(m => m.State(PartnerAI.IdleStateName));
        actions.On(PartnerCommandGeneric.GenericActionEventName, PartnerAI.IdleStateName);
        _ai = o.Add(new PartnerAI { _ActionFSM = actions });
    })).Step();

    public void Dispose() => _game.Dispose();

    PartnerCommandGeneric Command(string name, int priority = 10, string? expiresAfter = null) => new()
    {
        Name = name,
        Priority = priority,
        CanCancel = true,
        ExpireConditionData = expiresAfter == null ? null : new(PartnerCommand.ExpireConditionType.Time, expiresAfter),
        OnStart = () => _events.Add($"start {name}"),
        OnEnd = isSucceeded => _events.Add($"{(isSucceeded ? "done" : "failed")} {name}"),
    };

    PartnerCommandChain Push(string name, int priority = 10) => _ai.PushChain(name, Command(name, priority))!;
    void Finish(bool isSucceeded) => _ai.FinishAction(_ai.CurrentCommand, isSucceeded);

    [Fact]
    public void The_most_important_chains_run_first_and_the_surplus_is_cancelled()
    {
        Push("early", 10);
        Push("urgent", 20);
        Assert.True(Push("late", 10).IsEnded());
        _game.Step();
        Assert.False(_ai.RequestAbort);

        Push("equal", 20);
        Assert.True(_ai.RequestAbort);
        Assert.Equal("urgent", _ai.GetTopPriorityChain()!.Name);
        Finish(false);
        Assert.Equal(["failed late", "start urgent", "failed early", "failed urgent", "start equal"], _events);
    }

    [Fact]
    public void A_chain_grows_by_its_name_and_a_failure_drops_the_rest_silently()
    {
        var chain = _ai.PushChain("walk", Command("a"), Command("b"))!;
        _game.Step();
        Assert.Same(chain, _ai.PushChain("walk", Command("c", priority: 99)));
        Assert.False(_ai.RequestAbort);
        Finish(true);
        Finish(false);
        Assert.Equal(["start a", "done a", "start b", "failed b"], _events);
        Assert.True(chain.IsEnded() && _ai.IsIdle);
    }

    [Fact]
    public void Waiting_commands_expire_and_running_ones_are_asked_to_abort()
    {
        var running = Command("running", priority: 20, expiresAfter: "3");
        running.CheckExpiryDuringExecution = true;
        _ai.PushChain("running", running);
        var waiting = Command("waiting", expiresAfter: "2");
        // Cancelling its own chain from the callback must not end the command again.
        waiting.OnEnd += _ => _ai.CancelChainByChainName("waiting");
        _ai.PushChain("waiting", waiting);

        _game.Run(seconds: 2.5f);
        Assert.Equal(["start running", "failed waiting"], _events);
        Assert.True(_ai.CommandQueue.Count == 0 && !_ai.RequestAbort);
        _game.Run(seconds: 1);
        Assert.True(_ai.RequestAbort);
    }

    [Fact]
    public void A_chain_pushed_from_a_cancel_callback_is_not_lost()
    {
        var dropped = Command("dropped");
        dropped.OnEnd += _ => Push("retry");
        _ai.PushChain("dropped", dropped);
        _ai.ForceCancelAllChains(immediately: false);
        _game.Step();
        Assert.Equal(["failed dropped", "start retry"], _events);
    }

    [Fact]
    public void A_cancel_by_name_spares_other_owners_and_frees_the_name()
    {
        var command = Command("mine");
        command.OwnerInstanceID = 7;
        _ai.PushChain("shared", command);
        _ai.CancelChainByChainName("shared", instanceId: 8);
        Assert.True(_ai.IsPending(command));

        _ai.CancelChainByChainName("shared", instanceId: 7);
        _ai.PushChain("shared", Command("next"));
        _game.Step();
        Assert.Equal(["failed mine", "start next"], _events);
    }

    [Fact]
    public void A_disabled_queue_keeps_one_chain_or_refuses()
    {
        _ai.Enabled = false;
        Push("first");
        Push("second");
        _ai.AcceptCommandOnDisable = false;
        Assert.Null(_ai.PushChain("third", Command("third", 99)));
        _game.Step(5);
        _ai.Enabled = true;
        _game.Step();
        Assert.Equal(["failed second", "start first"], _events);
    }
}
