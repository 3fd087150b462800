namespace Content;

/// <summary>Finishes when a rock in the given state enters a trigger on the layer "BossGimmick".</summary>
public sealed class WaitForRock : FsmAction
{
    public SceneObject Volume = null!;
    public BossDragonRock.State State;
    public Var<SceneObject?> Store;
    [Names(Named.Event)] public string FinishEvent = StateMachine.Finished;

    TriggerEventDispatcher Dispatcher => Volume.GetOrAddComponent<TriggerEventDispatcher>();

    public override void Enter() => Dispatcher.TriggerEnterListener += OnTouch;
    public override void Exit() => Volume.Alive()?.Get<TriggerEventDispatcher>()?.TriggerEnterListener -= OnTouch;

    /// <summary>Sends its event within the physics step, before the rock flies any further.</summary>
    void OnTouch(Collider other, TriggerEventDispatcher _)
    {
        if (IsFinished || other.Body?.Get<BossDragonRock>() is not { } rock || rock.CurrentState != State) return;
        Store.Value = rock.Object;
        Finish(FinishEvent);
    }
}
