namespace Game;

/// <summary>Base for actions that instantiate a template or take an object from the map's pools.</summary>
public abstract class CreateObjectAction : FsmAction
{
    public Template? SourceObject;

    /// <summary>The ID of a pooled object; takes precedence over the template.</summary>
    public Var<string> SourceObjectId;

    /// <summary>With a parent the local pose is used, otherwise the world pose. Rotations are in degrees.</summary>
    public Var<SceneObject?> ParentObject;
    public Var<Vector3> SpawnLocalPosition, SpawnLocalRotation, SpawnWorldPosition, SpawnWorldRotation;

    /// <summary>Returns null while no map is loaded, since the map owns the new object.</summary>
    protected SceneObject? CreateObject()
    {
        if (Map.Current is not { } map) return null;

        var parent = ParentObject.Value.Alive()?.Transform;
        var pose = parent == null
            ? new Pose(SpawnWorldPosition.Value, Maths.Euler(SpawnWorldRotation.Value))
            : new Pose(parent.PointToWorld(SpawnLocalPosition.Value), parent.Rotation * Maths.Euler(SpawnLocalRotation.Value));
        if (string.IsNullOrEmpty(SourceObjectId.Value)) return SourceObject?.Create(pose.Position, pose.Rotation, parent ?? map.Transform);

        if (map.SpawnObjectManager?.GetObject(SourceObjectId.Value) is not { } pooled) return null;
        if (parent != null) pooled.Transform.SetParent(parent);
        pooled.Transform.Pose = pose;
        pooled.ResetObject();
        return pooled.Object;
    }
}

/// <summary>Creates an object as soon as a map is loaded, optionally with a limited lifespan.</summary>
public sealed class AdvancedCreateObject : CreateObjectAction
{
    /// <summary>In seconds; 0 means unlimited.</summary>
    public Var<float> Lifespan;
    public Var<SceneObject?> StoreObject;

    public override void Enter() => Step();

    public override void Step()
    {
        if (CreateObject() is not { } it) return;
        // The timer is bound to the object, so returning it to its pool early cancels the timer.
        if (Lifespan.Value > 0) Timers.After(it, Lifespan.Value, () => SpawnObject.Delete(it));
        StoreObject.Value = it;
        Finish();
    }
}

public sealed class AdvancedDestroyObject : InstantAction
{
    public Var<SceneObject?> SourceObject;

    protected override void Run() => SpawnObject.Delete(SourceObject.Value);
}
