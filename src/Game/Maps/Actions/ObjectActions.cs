namespace Game;

/// <summary>Switches several objects; those switched on may first take the place of another one.</summary>
public sealed class AdvancedActivateGameObject : InstantAction
{
    public Var<bool> Activate = true;
    public Var<SceneObject?>[] Objects = [];
    public Var<SceneObject?> SyncObject;

    protected override void Run()
    {
        var like = Activate.Value ? SyncObject.Value.Alive()?.Transform : null;
        foreach (var setting in Objects)
        {
            if (setting.Value.Alive() is not { } it) continue;
            if (like != null)
            {
                var place = it.Transform;
                place.LocalPosition = like.LocalPosition;
                place.LocalRotation = like.LocalRotation;
                place.LocalScale = like.LocalScale;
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
        var equal = OwnerObject.Of(this)?.Layer == Layer.Value;
        StoreResult.Value = equal;
        if (Send(equal ? TrueEvent : FalseEvent) && StoreResult.IsNone) Finish();
    }
}

public sealed class GameObjectIsActive : RepeatingAction
{
    /// <summary>Its own switch alone, or also those above it.</summary>
    public enum ActiveSpace { Self, InHierarchy }

    public Var<SceneObject?> TargetObject;
    [Names(Named.Event)] public string? IsActiveEvent, IsInactiveEvent;
    public Var<bool> StoreResult;
    public ActiveSpace Space = ActiveSpace.InHierarchy;

    protected override void Run()
    {
        FsmActionUtils.Assert(!TargetObject.IsNone, this, "TargetObjectが設定されていません");
        if (TargetObject.Value.Alive() is not { } it) return;
        var active = Space == ActiveSpace.Self ? it.ActiveSelf : it.Active;
        StoreResult.Value = active;
        Send(active ? IsActiveEvent : IsInactiveEvent);
    }
}

/// <summary>Puts an object where another one is, once, every frame, or late in the frame when bones have moved.</summary>
public sealed class SetPositionByLocator : FsmAction
{
    public OwnerOr GameObject;
    public Var<SceneObject?> Locator;
    public bool SetPosition = true, SetRotation = true, EveryFrame, LateUpdate;

    public override void Enter()
    {
        if (EveryFrame || LateUpdate) return;
        Place();
        Finish();
    }

    public override void Step()
    {
        if (!LateUpdate) Place();
    }

    public override void LateStep()
    {
        if (!LateUpdate) return;
        Place();
        if (!EveryFrame) Finish();
    }

    void Place()
    {
        if (GameObject.Of(this)?.Transform is not { } it || Locator.Value.Alive()?.Transform is not { } place) return;
        if (SetPosition) it.Position = place.Position;
        if (SetRotation) it.Rotation = place.Rotation;
    }
}

/// <summary>Finds a component on an object or on what is active below it.</summary>
public sealed class GetComponentInChildren<T> : InstantAction where T : Component
{
    public OwnerOr OwnerObject;
    public Var<T?> StoreComponent;
    public Var<SceneObject?> StoreGameObject;

    protected override void Run()
    {
        if (OwnerObject.Of(this)?.GetBelow<T>() is not { } found)
        {
            FsmActionUtils.LogError(this, $"{typeof(T).Name}が子オブジェクトから見つかりませんでした");
            return;
        }
        StoreComponent.Value = found;
        StoreGameObject.Value = found.Object;
    }
}

/// <summary>Switches all components of a kind on some objects, and not the objects.</summary>
public sealed class AdvancedEnableComponents<T> : InstantAction where T : Component
{
    public Var<SceneObject?>[] Objects = [];
    public Var<bool> Enable;

    protected override void Run()
    {
        foreach (var setting in Objects)
        {
            if (setting.Value.Alive() is not { } it) continue;
            foreach (var component in it.Components.OfType<T>().ToArray()) component.Enabled = Enable.Value;
        }
    }
}
