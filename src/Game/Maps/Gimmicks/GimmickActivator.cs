namespace Game;

/// <summary>Activates or deactivates a gimmick by sending an event to its state machine.</summary>
public sealed class GimmickActivator : Component
{
    public const string ActivateEventName = "ACTIVATE", DeactivateEventName = "DEACTIVATE";

    /// <summary>Defaults to the state machine on the same object.</summary>
    public StateMachine? TargetFSM;

    public void Activate() => SetActivateFSM(true);
    public void SetActivateFSM(bool isActivate) => TargetFSM.Alive()?.Send(isActivate ? ActivateEventName : DeactivateEventName);

    protected override void Wake() => TargetFSM ??= Get<StateMachine>();
}

public sealed class GimmickActivatorCollection : Component
{
    public List<GimmickActivator> _Activators = [];

    public void ActivateGimmick()
    {
        foreach (var activator in _Activators) activator.SetActivateFSM(true);
    }
}

/// <summary>Activates all gimmicks of a collection.</summary>
public sealed class ActivateGimmickActivatorInCollection : InstantAction
{
    public OwnerOr TargetObject;

    protected override void Run()
    {
        if (TargetObject.Of(this)?.Get<GimmickActivatorCollection>() is { } collection) collection.ActivateGimmick();
        else Log.Error("GimmickActivatorCollectionが見つかりませんでした");
    }
}
