namespace Game;

/// <summary>Tests whether the magnet holds the given object, or any object when none is given.</summary>
public sealed class IsGrabbing : HandConditionAction
{
    public Var<SceneObject?> TargetGrabbable;
    public bool EveryFrame;

    Grabbable? _grabbable;

    public override void Enter()
    {
        _grabbable = TargetGrabbable.Value.Alive()?.Get<Grabbable>();
        base.Enter();
        if (IsFinished) return;
        Evaluate();
        if (!EveryFrame) Finish();
    }

    public override void Step() => Evaluate();

    protected override bool Test(HandDevice hand) => (_grabbable != null || TargetGrabbable.Value == null) && hand.IsGrabbing(_grabbable);
}

/// <summary>Makes a grabbable heavy (level 2) or light.</summary>
public sealed class ChangeGrabbableLv : FsmAction
{
    public Var<SceneObject?> Target;
    public Var<bool> IsLv2Grabbable;

    public override void Enter()
    {
        if (Target.Value.Alive()?.Get<Grabbable>() is not { } grabbable) return;
        grabbable.ChangeGrabbableLv(IsLv2Grabbable.Value);
        Finish();
    }
}

/// <summary>Sets or reverts how quickly a grabbable follows the hand.</summary>
public sealed class ChangeMagnetFollowSpeed : InstantAction
{
    public enum Actions { Set, Revert }

    public Actions Action;
    public OwnerOr GrabbableObject;
    public Var<float> Value;

    protected override void Run()
    {
        var grabbable = GrabbableObject.Of(this)?.Get<Grabbable>();
        FsmActionUtils.Assert(grabbable != null, this, "Grabbable = null");
        if (Action == Actions.Set) grabbable?.SetMagnetFollowSpeed(Value.Value);
        else grabbable?.RevertMagnetFollowSpeed();
    }
}

/// <summary>Breaks the magnet's grab on an object.</summary>
public sealed class ForcedEndGrab : InstantAction
{
    public OwnerOr Grabbable;
    public Var<bool> PlaySE = true, Vibrate = true;

    protected override void Run()
    {
        var target = Grabbable.Of(this);
        if (target?.Get<Grabbable>() is not { } grabbable) FsmActionUtils.Log(this, $"Grabbableではない ({target?.Name})");
        else if (!grabbable.IsBeingGrabbed) FsmActionUtils.Log(this, $"Grabbableが掴まれていない ({target.Name})");
        else Player.Instance.ForcedEndGrab(grabbable, PlaySE.Value, Vibrate.Value, forceResetPointer: false);
    }
}

/// <summary>Finds the first grabbable on an object or its descendants.</summary>
public sealed class GetGrabbableComponentInChildren : FsmAction
{
    public OwnerOr OwnerObject;
    public Var<Grabbable?> StoreComponent;
    public Var<SceneObject?> StoreGameObject;
    [Names(Named.Event)] public string? ExistCompEvent, NoCompEvent;

    public override void Enter()
    {
        if (OwnerObject.Of(this) is not { } owner)
        {
            FsmActionUtils.LogError(this, "オブジェクトが設定されていません");
            Finish();
            return;
        }
        var found = owner.GetInChildren<Grabbable>();
        if (found != null)
        {
            StoreComponent.Value = found;
            StoreGameObject.Value = found.Object;
        }
        Finish(found != null ? ExistCompEvent : NoCompEvent);
    }
}

/// <summary>Opens the magnet tutorial as soon as no menu is open.</summary>
public sealed class OpenMagnetTutorial : PlayerAction
{
    protected override void Run(Player player) => player.Run(player.MagnetTutorialWait());
}

/// <summary>Gets the object that a socket is moving into position.</summary>
public sealed class GetFittingGrabbable : FsmAction
{
    public FitGrabbable? Target;
    public Var<SceneObject?> StoreGameObject;
    [Names(Named.Event)] public string? FittingEvent, NotFittingEvent;

    public override void Enter()
    {
        var fitting = Target?.CurrentGrabbable;
        StoreGameObject.Value = fitting?.Object;
        Finish(fitting != null ? FittingEvent : NotFittingEvent);
    }
}
