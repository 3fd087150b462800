namespace Tests;

/// <summary>
/// Fixture: flat ground on which the partner stands 3 m in front of the player, facing him, with the fetters beside her.
/// </summary>
sealed class TalkStage : IDisposable
{
    public static readonly Vector3 FettersAt = new(1, 0, 3);

    public readonly GameDriver Game = GameDriver.Boot();

    public TalkStage(Action<Kit>? build = null)
    {
        TestMaps.Add("Stage", map =>
        {
            var kit = new Kit(map.Object, Palette.Of(1));
            map._MapSettings.PartnerEntryPoint = kit.Put("PartnerStart", new(0, 0, 3), yaw: 180).Transform;
            map._MapSettings.FettersEntryPoint = kit.Put("FettersStart", FettersAt).Transform;
            build?.Invoke(kit);
        });
        Game.GoTo("Stage").FailOnWarnings();
        Partner.VocalizationController.PlayVoiceListener += (id, _) => Said.Add(id["VO_P0001_".Length..^3]);
    }

    public Partner Partner => Partner.Instance;
    public PartnerTalkController Talk => Partner.BackgroundTalkController;

    /// <summary>Her lines so far, without prefix and variation number.</summary>
    public List<string> Said { get; } = [];

    /// <summary>Runs actions in a new state machine. The events "A", "B" and "C" lead to states of their names.</summary>
    public StateMachine Run(params FsmAction[] actions)
    {
        var machine = SceneObject.Create("Script").Add<StateMachine>(m =>
        {
            m.State("Run", actions).Then("Finished").On("A", "A").On("B", "B").On("C", "C");
            foreach (var end in (string[])["Finished", "A", "B", "C"]) m.State(end);
        });
        Game.Step(2);
        return machine;
    }

    /// <summary>Waits until the state machine has left its first state, and returns where it went.</summary>
    public string? Outcome(StateMachine machine)
    {
        Game.RunUntil(() => machine.ActiveState != "Run", seconds: 30);
        return machine.ActiveState;
    }

    /// <summary>Keeps her busy with a command that only waits.</summary>
    public void Occupy(float seconds, int priority = 50, bool continueTalk = false, string chain = "Busy") =>
        Partner.AI.PushChain(chain, new PartnerCommandGeneric
        {
            Priority = priority,
            ContinueTalk = continueTalk,
            ActionType = PartnerCommandGeneric.ArrivedActionType.Wait,
            WaitTime = seconds,
        });

    public void WaitUntilIdle() =>
        Game.RunUntil(() => Partner.IsIdle() && Partner.IsIdleMotion(acceptInTransition: false) && !Talk.IsTalking(), seconds: 15);

    public void Dispose() => Game.Dispose();
}
