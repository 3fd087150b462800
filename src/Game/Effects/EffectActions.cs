namespace Game;

/// <summary>Base of the actions on a particle system. The system that is found first is kept for later entries.</summary>
public abstract class ParticleSystemAction : InstantAction
{
    public OwnerOr ParticleSystemOwner;
    public Var<bool> CanUseChildParticleSystem;
    public ParticleSystem? TargetParticleSystem;

    protected abstract void Apply(ParticleSystem system);

    protected sealed override void Run()
    {
        var owner = ParticleSystemOwner.Of(this);
        TargetParticleSystem = TargetParticleSystem.Alive() ?? owner?.Get<ParticleSystem>()
            ?? (CanUseChildParticleSystem.Value ? owner?.GetInChildren<ParticleSystem>() : null);
        if (TargetParticleSystem != null) Apply(TargetParticleSystem);
        else FsmActionUtils.LogError(this, $"{owner?.Name}にParticleSystemがアタッチされていません");
    }
}

public sealed class PlayParticleSystem : ParticleSystemAction
{
    protected override void Apply(ParticleSystem system) => system.Play();
}

/// <summary>Stops the emission; live particles play out.</summary>
public sealed class StopParticleSystem : ParticleSystemAction
{
    protected override void Apply(ParticleSystem system) => system.StopEmitting();
}

/// <summary>Creates an effect object as soon as a map is loaded.</summary>
public sealed class CreateEffect : CreateObjectAction
{
    public Var<SceneObject?> StoreEffect;

    public override void Enter() => Step();

    public override void Step()
    {
        if (CreateObject() is not { } effect) return;
        StoreEffect.Value = effect;
        Finish();
    }
}

/// <summary>Gives an object a child that decides when it is deleted, unless it already has one.</summary>
public sealed class AttachDeleteManager : InstantAction
{
    public const string DeleteManagerTag = "DeleteManager";

    /// <summary>Must set <see cref="DeleteManagerTag"/> on its root.</summary>
    public Template? DeleteManager;
    public Var<SceneObject?> Target, StoreObject;

    protected override void Run()
    {
        if (Target.Value.Alive() is not { Transform: var target }) return;
        var existing = target.Children.FirstOrDefault(child => child.IsAlive && child.Object.Tag == DeleteManagerTag);
        StoreObject.Value = existing?.Object ?? DeleteManager?.Create(target);
    }
}

/// <summary>Shows or hides the renderers of a <see cref="RenderableCollectionRoot"/>.</summary>
public sealed class SetRenderingOn : InstantAction
{
    public OwnerOr TargetRenderableCollection;
    public Var<bool> On = true;

    protected override void Run()
    {
        if (TargetRenderableCollection.Of(this)?.Get<RenderableCollectionRoot>() is { } collection) collection.SetRenderingOn(On.Value);
        else FsmActionUtils.LogWarning(this, "対象は null、もしくは RenderableCollectionRoot が見つからなかった");
    }
}

/// <summary>Asks an object's <see cref="ObjectRemoveController"/> to dissolve it. Does not finish if it has none.</summary>
public sealed class ShowObjectRemoveEffect : FsmAction
{
    public Var<SceneObject?> Target;

    public override void Enter()
    {
        if (Target.Value.Alive()?.Get<ObjectRemoveController>() is not { } controller)
        {
            FsmActionUtils.LogError(this, $"対象OBJ '{Target.Value?.Name}' は ObjectRemoveController を持っていないので消滅できない");
            return;
        }
        controller.ShowObjectRemoveEffect();
        Finish();
    }
}
