namespace Game;

/// <summary>Makes an object from a template, or takes one out of the map's pools.</summary>
public abstract class CreateObjectAction : FsmAction
{
    public Template? SourceObject;

    /// <summary>The ID of a pooled object; it goes before the template.</summary>
    public Var<string> SourceObjectId;

    /// <summary>With a parent the local place counts, else the one in the world. Rotations are in degrees.</summary>
    public Var<SceneObject?> ParentObject;
    public Var<Vector3> SpawnLocalPosition, SpawnLocalRotation, SpawnWorldPosition, SpawnWorldRotation;

    /// <summary>None while there is no map: what is made here goes away with it.</summary>
    protected SceneObject? CreateObject()
    {
        if (Map.Current is not { } map) return null;

        var parent = ParentObject.Value.Alive()?.Transform;
        var place = parent == null
            ? new Pose(SpawnWorldPosition.Value, Maths.Euler(SpawnWorldRotation.Value))
            : new Pose(parent.PointToWorld(SpawnLocalPosition.Value), parent.Rotation * Maths.Euler(SpawnLocalRotation.Value));
        if (string.IsNullOrEmpty(SourceObjectId.Value)) return SourceObject?.Create(place.Position, place.Rotation, parent ?? map.Transform);

        if (map.SpawnObjectManager?.GetObject(SourceObjectId.Value) is not { } pooled) return null;
        if (parent != null) pooled.Transform.SetParent(parent);
        pooled.Transform.Pose = place;
        pooled.ResetObject();
        return pooled.Object;
    }
}

/// <summary>Makes an object as soon as there is a map for it, for a time or for good.</summary>
public sealed class AdvancedCreateObject : CreateObjectAction
{
    /// <summary>In seconds; 0 for good.</summary>
    public Var<float> Lifespan;
    public Var<SceneObject?> StoreObject;

    public override void Enter() => Step();

    public override void Step()
    {
        if (CreateObject() is not { } it) return;
        // What goes back to its pool earlier takes this timer along.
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
