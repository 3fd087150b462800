namespace Game;

/// <summary>Whether a hand's magnet holds something, or a certain thing.</summary>
public sealed class IsGrabbing : HandTestAction
{
    public Var<SceneObject?> TargetGrabbable;
    public bool EveryFrame;

    Grabbable? _grabbable;

    public override void Enter()
    {
        _grabbable = TargetGrabbable.Value.Alive()?.Get<Grabbable>();
        base.Enter();
        if (IsFinished) return;
        Ask();
        if (!EveryFrame) Finish();
    }

    public override void Step() => Ask();

    protected override bool Test(HandDevice hand) => (_grabbable != null || TargetGrabbable.Value == null) && hand.IsGrabbing(_grabbable);
}

/// <summary>Makes something too heavy for the magnet alone, or light again.</summary>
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

/// <summary>Sets how quickly something follows the hand, or takes that back.</summary>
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

/// <summary>Takes something out of the hand that holds it.</summary>
public sealed class ForcedEndGrab : InstantAction
{
    public OwnerOr Grabbable;
    public Var<bool> PlaySE = true, Vibrate = true;

    protected override void Run()
    {
        var target = Grabbable.Of(this);
        if (target?.Get<Grabbable>() is not { } grabbable) FsmActionUtils.Log(this, $"Grabbableではない ({target?.Name})");
        else if (!grabbable.IsBeingGrabbed) FsmActionUtils.Log(this, $"Grabbableが掴まれていない ({target.Name})");
        else if (Player.IsExists) Player.Instance.ForcedEndGrab(grabbable, PlaySE.Value, Vibrate.Value, forceResetPointer: false);
    }
}

/// <summary>The first thing that can be taken, on an object or below it.</summary>
public sealed class GetGrabbableComponentInChildren : FsmAction
{
    public OwnerOr OwnerObject;
    public Var<Grabbable?> StoreComponent;
    public Var<SceneObject?> StoreGameObject;
    [Names(Named.Event)] public string? ExistCompEvent, NoCompEvent;

    public override void Enter()
    {
        if (OwnerObject.Of(this) is not { } it)
        {
            FsmActionUtils.LogError(this, "オブジェクトが設定されていません");
            Finish();
            return;
        }
        var found = it.GetBelow<Grabbable>();
        if (found != null)
        {
            StoreComponent.Value = found;
            StoreGameObject.Value = found.Object;
        }
        Finish(found != null ? ExistCompEvent : NoCompEvent);
    }
}

/// <summary>Shows how to use the magnet as soon as no menu is open.</summary>
public sealed class OpenMagnetTutorial : PlayerAction
{
    protected override void Run(Player player) => player.Run(player.MagnetTutorialWait());
}

/// <summary>What a receptacle is drawing into place.</summary>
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
