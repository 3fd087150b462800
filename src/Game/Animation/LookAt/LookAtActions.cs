namespace Game;

/// <summary>Base of the actions that place or clear a character's look-at request.</summary>
public abstract class LookAtAction : InstantAction
{
    public Var<string> ID;
    public Var<SceneObject?> LookAtOwner;

    /// <summary>False clears the request with this ID.</summary>
    public bool Enable = true;
    public Var<SceneObject?> Target;

    protected abstract LookAtSystem.LayerName LayerName { get; }

    protected sealed override void Run()
    {
        var system = LookAtOwner.Value.Alive()?.Get<LookAtSystem>();
        if (Enable) system?.SetLookAt(ID.Value, Target.Value.Alive()?.Transform, LayerName);
        else system?.ResetLayer(new LookAtSystem.Handle(ID.Value, LayerName));
    }
}

public sealed class SetBaseLayerLookAt : LookAtAction
{
    protected override LookAtSystem.LayerName LayerName => LookAtSystem.LayerName.Base;
}

public sealed class SetLookAtTargetByLayer : LookAtAction
{
    public enum Layer { Base, Interest, Action }

    public Layer LookAtLayer;

    protected override LookAtSystem.LayerName LayerName => LookAtLayer switch
    {
        Layer.Interest => LookAtSystem.LayerName.Interest,
        Layer.Action => LookAtSystem.LayerName.Action,
        _ => LookAtSystem.LayerName.Base,
    };
}
