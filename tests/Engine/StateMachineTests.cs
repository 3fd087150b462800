/*
 * Checks how a StateMachine enters and leaves states, and how it handles events, finished actions
 * and deactivation. Make builds the machine through its object's builder, and it enters its first
 * state only with the next frame. Do actions write their entries and exits to _calls, which shows
 * the order of transitions, while ActiveState shows where the machine ended up. Actions or states
 * named "never" and "Wrong" mark what must not be reached.
 */
namespace Tests;

public sealed class StateMachineTests : EngineFixture
{
    readonly List<string> _calls = [];

    /// <summary>
    /// Records its name on entry and the name with a slash on exit. It does not finish until Done
    /// is called, so a state that holds one stays active; Done can also send an event.
    /// </summary>
    sealed class Do(List<string> heard, string name, Action<Do>? enter = null) : FsmAction
    {
        public override void Enter() { heard.Add(name); enter?.Invoke(this); }
        public override void Exit() => heard.Add($"/{name}");
        public void Done(string? send = null) => Finish(send);
    }

    Do Act(string name, Action<Do>? enter = null) => new(_calls, name, enter);

    static StateMachine Make(Action<StateMachine> build) => SceneObject.Create("Machine", o => o.Add(build)).Get<StateMachine>()!;

    [Fact]
    public void An_event_from_inside_an_action_waits_for_its_end_and_finished_never_replaces_it()
    {
        var machine = Make(m =>
        {
            // The event is sent in the middle of a's Enter. It must wait until that returns, then
            // leave the state before the next action is entered, and win over the transition for
            // finished actions to "Wrong".
            m.State("Ask", Act("a", a => { a.Done("GO"); _calls.Add("a's end"); }), Act("never"))
                .On("GO", "Answer").Then("Wrong");
            m.State("Answer", Act("b"));
            m.State("Wrong");
        });
        Assert.Null(machine.ActiveState);
        Loop.Step();
        Assert.Equal("Answer", machine.ActiveState);
        Assert.Equal(["a", "a's end", "/a", "b"], _calls);
    }

    /// <summary>
    /// Reports that it never finishes, so a state must not wait for it before it counts as
    /// finished.
    /// </summary>
    sealed class Listen : FsmAction
    {
        public override bool NeverFinishes => true;
    }

    [Fact]
    public void A_state_with_a_listener_ends_with_its_other_actions()
    {
        var machine = Make(m =>
        {
            m.State("Struck", new Listen(), new WaitTime { Seconds = 1 }).Then("Still");
            m.State("Still", new Listen());
        });
        for (var i = 0; i < 30; i++) Loop.Step();
        // Half of the one-second wait has passed; the 40 frames that follow go beyond its end.
        Assert.Equal("Struck", machine.ActiveState);
        for (var i = 0; i < 40; i++) Loop.Step();
        Assert.Equal("Still", machine.ActiveState);
        // With only a listener the state could never finish, so a transition that waits for that
        // is refused when it is declared.
        Assert.Throws<InvalidOperationException>(() => machine.State("Endless", new Listen()).Then("Still"));
    }

    [Fact]
    public void Early_events_are_queued_and_global_transitions_reenter_a_state_unless_blocked()
    {
        var machine = Make(m =>
        {
            // A null target blocks the machine-wide RESET while Idle is active, where it would
            // otherwise enter Idle anew.
            m.State("Idle", Act("dark"), Act("shut")).On("RESET", null);
            m.State("Open", Act("open"));
            m.On("ACTIVATE", "Open").On("RESET", "Idle");
        });
        // Neither event has a state to act on yet. The first frame enters Idle and then takes them
        // in order: RESET is blocked, ACTIVATE leads to Open.
        machine.Send("RESET");
        machine.Send("ACTIVATE");
        Assert.Empty(_calls);
        Loop.Step();
        Assert.Equal("Open", machine.ActiveState);

        machine.Send("ACTIVATE");
        // The lines for Idle appear once, so RESET did not enter it again, while ACTIVATE sent in
        // Open leaves and re-enters that state at once.
        Assert.Equal(["dark", "shut", "/dark", "/shut", "open", "/open", "open"], _calls);
        machine.Send("RESET");
        Assert.Equal("Idle", machine.ActiveState);
    }

    [Fact]
    public void An_event_that_no_state_knows_is_an_error_unless_it_is_only_offered()
    {
        var machine = Make(m => m.State("Idle").On("GO", "Idle"));
        // The trailing space makes this another name than GO. Offer ignores an unknown event,
        // while Send reports it with the name in quotes, where the space can be seen.
        machine.Offer("GO ");
        Assert.Empty(Errors);
        machine.Send("GO ");
        Assert.Contains("\"GO \"", Assert.Single(Errors));
        Errors.Clear();
    }

    [Fact]
    public void Reactivating_restarts_the_state_machine_with_its_variables_but_without_its_delayed_events()
    {
        Variable<int> count = null!;
        var machine = Make(m =>
        {
            count = m.Var<int>("Count");
            m.State("First", Act("first", a => { count.Value++; a.Done(); })).Then("Second");
            m.State("Second", Act("second"));
            m.State("Wrong");
            m.On("LATE", "Wrong").On("LOST", "Wrong");
        });
        Loop.Step();
        Assert.Equal("Second", machine.ActiveState);

        // Due well within the half second run below, so the machine would end in "Wrong" if
        // deactivation did not drop it.
        machine.SendLater("LATE", 0.1f);
        machine.Object.SetActive(false);
        Assert.Equal(["first", "/first", "second", "/second"], _calls);
        // Sent to an inactive machine, the event is lost and not queued, unlike one sent before
        // the first frame.
        machine.Send("LOST");
        machine.Object.SetActive(true);
        Assert.Null(machine.ActiveState);
        Run(seconds: 0.5f);
        // A count of 2 shows that First ran again and that the variable kept its value from the
        // first run.
        Assert.Equal(("Second", 2), (machine.ActiveState, count.Value));
    }

    [Fact]
    public void An_action_may_deactivate_its_own_state_machine()
    {
        var machine = Make(m => m.State("End", Act("off", a => a.Owner.SetActive(false)), Act("never")));
        Loop.Step();
        // The action still gets its exit although it switched the machine off within its own
        // entry, and the action after it is not entered.
        Assert.Equal(["off", "/off"], _calls);
        Assert.Null(machine.ActiveState);
    }

    [Fact]
    public void A_state_machine_deactivated_by_an_exit_callback_enters_no_other_state()
    {
        var machine = Make(m =>
        {
            m.State("Shown", new HideAtEnd()).On("GO", "Next");
            m.State("Next", Act("never"));
        });
        Loop.Step();
        // Leaving Shown deactivates the machine between exit and entry, so the transition must
        // check for that before it enters Next.
        machine.Send("GO");
        Assert.Empty(_calls);
        Assert.Null(machine.ActiveState);
    }

    sealed class HideAtEnd : FsmAction
    {
        public override void Exit() => Owner.SetActive(false);
    }

    [Fact]
    public void An_infinite_transition_loop_is_stopped_with_an_error()
    {
        Make(m =>
        {
            // Both actions finish at once, so the states would follow each other within a single
            // frame and Loop.Step would not return if nothing broke the chain.
            m.State("A", Act("a", a => a.Done())).Then("B");
            m.State("B", Act("b", a => a.Done())).Then("A");
        });
        Loop.Step();
        Assert.Single(Errors);
        Errors.Clear();
    }
}
