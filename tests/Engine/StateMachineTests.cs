namespace Tests;

public sealed class StateMachineTests : Yard
{
    readonly List<string> _heard = [];

    sealed class Do(List<string> heard, string name, Action<Do>? enter = null) : FsmAction
    {
        public override void Enter() { heard.Add(name); enter?.Invoke(this); }
        public override void Exit() => heard.Add($"/{name}");
        public void Done(string? send = null) => Finish(send);
    }

    Do Act(string name, Action<Do>? enter = null) => new(_heard, name, enter);

    static StateMachine Make(Action<StateMachine> build) => SceneObject.Create("Machine", o => o.Add(build)).Get<StateMachine>()!;

    [Fact]
    public void An_event_from_inside_an_action_waits_for_its_end_and_finished_never_replaces_it()
    {
        var machine = Make(m =>
        {
            m.State("Ask", Act("a", a => { a.Done("GO"); _heard.Add("a's end"); }), Act("never"))
                .On("GO", "Answer").Then("Wrong");
            m.State("Answer", Act("b"));
            m.State("Wrong");
        });
        Assert.Null(machine.ActiveState);
        Loop.Step();
        Assert.Equal("Answer", machine.ActiveState);
        Assert.Equal(["a", "a's end", "/a", "b"], _heard);
    }

    [Fact]
    public void Early_events_are_kept_and_global_ways_lead_back_into_the_same_state_unless_barred()
    {
        var machine = Make(m =>
        {
            m.State("Idle", Act("dark"), Act("shut")).On("RESET", null);
            m.State("Open", Act("open"));
            m.On("ACTIVATE", "Open").On("RESET", "Idle");
        });
        machine.Send("RESET");
        machine.Send("ACTIVATE");
        Assert.Empty(_heard);
        Loop.Step();
        Assert.Equal("Open", machine.ActiveState);

        machine.Send("ACTIVATE");
        Assert.Equal(["dark", "shut", "/dark", "/shut", "open", "/open", "open"], _heard);
        machine.Send("RESET");
        Assert.Equal("Idle", machine.ActiveState);
    }

    [Fact]
    public void Off_and_on_again_begins_anew_with_its_variables_and_without_its_events()
    {
        Variable<int> count = null!;
        var machine = Make(m =>
        {
            count = m.Var<int>("Count");
            m.State("First", Act("first", a => { count.Value++; a.Done(); })).Then("Second");
            m.State("Second", Act("second"));
        });
        Loop.Step();
        Assert.Equal("Second", machine.ActiveState);

        machine.SendLater("LATE", 0.1f);
        machine.Object.SetActive(false);
        Assert.Equal(["first", "/first", "second", "/second"], _heard);
        machine.Send("LOST");
        machine.Object.SetActive(true);
        Assert.Null(machine.ActiveState);
        Loop.Step();
        Assert.Equal(("Second", 2), (machine.ActiveState, count.Value));
    }

    [Fact]
    public void An_action_may_switch_off_its_own_machine()
    {
        var machine = Make(m => m.State("End", Act("off", a => a.Owner.SetActive(false)), Act("never")));
        Loop.Step();
        Assert.Equal(["off", "/off"], _heard);
        Assert.Null(machine.ActiveState);
    }

    [Fact]
    public void A_machine_switched_off_on_the_way_out_of_a_state_enters_no_other()
    {
        var machine = Make(m =>
        {
            m.State("Shown", new HideAtEnd()).On("GO", "Next");
            m.State("Next", Act("never"));
        });
        Loop.Step();
        machine.Send("GO");
        Assert.Empty(_heard);
        Assert.Null(machine.ActiveState);
    }

    sealed class HideAtEnd : FsmAction
    {
        public override void Exit() => Owner.SetActive(false);
    }

    [Fact]
    public void A_graph_that_runs_in_circles_is_stopped_and_a_finished_mark_counts_only_in_its_own_visit()
    {
        Make(m =>
        {
            m.State("A", Act("a", a => a.Done())).Then("B");
            m.State("B", Act("b", a => a.Done())).Then("A");
        });
        Loop.Step();
        Assert.Single(Errors);
        Errors.Clear();
    }
}
