/*
 * Changes or inspects scene objects on behalf of a graph: activation, layer and active tests, pose
 * copying, component lookup and component switching. The actions are independent and share no
 * state. Those that take a list skip destroyed or unset entries and go on with the rest. The two
 * tests store their result before sending an event, so whatever the event triggers can already
 * read it.
 */
namespace Game;

/// <summary>Activates or deactivates several objects. On activation they can first copy another object's local transform.</summary>
public sealed class AdvancedActivateGameObject : InstantAction
{
    public Var<bool> Activate = true;
    public Var<SceneObject?>[] Objects = [];
    public Var<SceneObject?> SyncObject;

    protected override void Run()
    {
        // Stays null when deactivating or when the sync object is gone; the objects then keep
        // their own transforms.
        var source = Activate.Value ? SyncObject.Value.Alive()?.Transform : null;
        foreach (var setting in Objects)
        {
            if (setting.Value.Alive() is not { } it) continue;
            if (source != null)
            {
                var transform = it.Transform;
                // Copied before SetActive, so code that runs on activation sees the new pose. The
                // values are local: a source at local (1, 0, 0) puts the object at (1, 0, 0) under
                // its own parent, wherever the source's parent stands.
                transform.LocalPosition = source.LocalPosition;
                transform.LocalRotation = source.LocalRotation;
                transform.LocalScale = source.LocalScale;
            }
            it.SetActive(Activate.Value);
        }
    }
}

public sealed class GameObjectCompareLayer : RepeatingAction
{
    public OwnerOr OwnerObject;
    public Var<int> Layer = Const.LayerDefault;
    [Names(Named.Event)] public string? TrueEvent, FalseEvent;
    public Var<bool> StoreResult;

    protected override void Run()
    {
        // A missing owner yields null, which equals no layer, so it takes the false branch.
        var equal = OwnerObject.Of(this)?.Layer == Layer.Value;
        StoreResult.Value = equal;
        // Ends the action here only if the event was sent and no variable is bound; a bound
        // StoreResult may still need refreshing.
        if (Send(equal ? TrueEvent : FalseEvent) && StoreResult.IsNone) Finish();
    }
}

public sealed class GameObjectIsActive : RepeatingAction
{
    /// <summary>Whether to test only the object's own flag, or its ancestors' too.</summary>
    public enum ActiveSpace { Self, InHierarchy }

    public Var<SceneObject?> TargetObject;
    [Names(Named.Event)] public string? IsActiveEvent, IsInactiveEvent;
    public Var<bool> StoreResult;
    public ActiveSpace Space = ActiveSpace.InHierarchy;

    protected override void Run()
    {
        FsmActionUtils.Assert(!TargetObject.IsNone, this, "TargetObjectが設定されていません");
        // A missing object is neither active nor inactive: no event is sent and StoreResult keeps
        // its value.
        if (TargetObject.Value.Alive() is not { } it) return;
        var active = Space == ActiveSpace.Self ? it.ActiveSelf : it.Active;
        StoreResult.Value = active;
        Send(active ? IsActiveEvent : IsInactiveEvent);
    }
}

/// <summary>Copies a locator's pose to an object: once, every frame, or in the late step after animation.</summary>
public sealed class SetPositionByLocator : FsmAction
{
    public OwnerOr GameObject;
    public Var<SceneObject?> Locator;
    public bool SetPosition = true, SetRotation = true, EveryFrame, LateUpdate;

    public override bool NeverFinishes => EveryFrame;

    public override void Enter()
    {
        // With neither flag the pose is copied here, once. EveryFrame alone copies in Step,
        // LateUpdate alone copies in one LateStep and finishes, and both together copy in each
        // LateStep.
        if (EveryFrame || LateUpdate) return;
        CopyPose();
        Finish();
    }

    public override void Step()
    {
        if (!LateUpdate) CopyPose();
    }

    public override void LateStep()
    {
        if (!LateUpdate) return;
        CopyPose();
        if (!EveryFrame) Finish();
    }

    void CopyPose()
    {
        if (GameObject.Of(this)?.Transform is not { } it || Locator.Value.Alive()?.Transform is not { } locator) return;
        if (SetPosition) it.Position = locator.Position;
        if (SetRotation) it.Rotation = locator.Rotation;
    }
}

/// <summary>Finds a component on an object or its active descendants.</summary>
public sealed class GetComponentInChildren<T> : InstantAction where T : Component
{
    public OwnerOr OwnerObject;
    public Var<T?> StoreComponent;
    public Var<SceneObject?> StoreGameObject;

    protected override void Run()
    {
        if (OwnerObject.Of(this)?.GetInChildren<T>() is not { } found)
        {
            FsmActionUtils.LogError(this, $"{typeof(T).Name}が子オブジェクトから見つかりませんでした");
            return;
        }
        StoreComponent.Value = found;
        // The object that holds the component, which may be a descendant of the owner.
        StoreGameObject.Value = found.Object;
    }
}

/// <summary>Enables or disables all components of one type on several objects.</summary>
public sealed class AdvancedEnableComponents<T> : InstantAction where T : Component
{
    public Var<SceneObject?>[] Objects = [];
    public Var<bool> Enable;

    protected override void Run()
    {
        foreach (var setting in Objects)
        {
            if (setting.Value.Alive() is not { } it) continue;
            // ToArray takes a snapshot, so the loop survives if switching a component changes the
            // object's component list.
            foreach (var component in it.Components.OfType<T>().ToArray()) component.Enabled = Enable.Value;
        }
    }
}
