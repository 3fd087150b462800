/*
 * Copies collider geometry into graph variables and passes ignore-collision settings to a
 * controller. The two bounds actions each reduce the owner's colliders to one box and hand it to
 * the shared Store, which fills the four outputs together; for an invalid owner they log instead,
 * and the outputs keep their old values. The box and sphere readers copy the collider's own fields
 * and stay silent when it is missing. SetIgnoreCollisionEnabled stores nothing and just picks
 * which controller method to call.
 */
namespace Game;

/// <summary>Base for actions that read a world-space axis-aligned bounding box.</summary>
public abstract class BoundsAction : InstantAction
{
    public OwnerOr OwnerObject;
    public Var<Vector3> StoreSize, StoreMax, StoreMin;
    public Var<float> StoreBoxSqrDiagonal;

    protected void Store(in Bounds bounds)
    {
        StoreSize.Value = bounds.Size;
        StoreMax.Value = bounds.Max;
        StoreMin.Value = bounds.Min;
        // Squared, so no root is taken: a size of (1, 2, 2) gives 1 + 4 + 4 = 9 for a diagonal of
        // 3. Compare it with squared distances.
        StoreBoxSqrDiagonal.Value = bounds.Size.LengthSquared();
    }

    protected void LogInvalidOwner(string detail = "") => FsmActionUtils.LogError(this, $"OwnerObjectの値が不正です{detail}");
}

/// <summary>The combined bounds of a rigid body's non-trigger colliders; zero if it has none.</summary>
public sealed class GetRigidbodyBoundsInfo : BoundsAction
{
    protected override void Run()
    {
        if (OwnerObject.Of(this) is not { } it || it.Get<Body>() == null)
        {
            LogInvalidOwner("(Rigidbodyがありません)");
            return;
        }
        var all = Bounds.Empty;
        foreach (var collider in it.GetAll<Collider>(inactive: false))
            if (!collider.IsTrigger) all = all.With(collider.Bounds);
        FsmActionUtils.Assert(!all.IsEmpty, this, "OwnerObjectにトリガーでないColliderがありません");
        // A body with only triggers leaves the box empty; default then overwrites old results with
        // zeros instead of storing the empty box's corners.
        Store(all.IsEmpty ? default : all);
    }
}

/// <summary>The bounds of the object's first collider, trigger or not.</summary>
public sealed class GetColliderBoundsInfo : BoundsAction
{
    protected override void Run()
    {
        if (OwnerObject.Of(this)?.Get<Collider>() is { } collider) Store(collider.Bounds);
        else LogInvalidOwner();
    }
}

public sealed class GetBoxColliderInfo : InstantAction
{
    public OwnerOr OwnerObject;
    public Var<Vector3> StoreCenter, StoreSize;
    public Var<float> StoreSizeSqrLength;

    protected override void Run()
    {
        if (OwnerObject.Of(this)?.Get<BoxCollider>() is not { } box) return;
        StoreCenter.Value = box.Center;
        StoreSize.Value = box.Size;
        StoreSizeSqrLength.Value = box.Size.LengthSquared();
    }
}

public sealed class GetSphereColliderInfo : InstantAction
{
    public OwnerOr OwnerObject;
    public Var<Vector3> StoreCenter;
    public Var<float> StoreRadius;

    protected override void Run()
    {
        if (OwnerObject.Of(this)?.Get<SphereCollider>() is { } sphere)
        {
            StoreCenter.Value = sphere.Center;
            StoreRadius.Value = sphere.Radius;
        }
    }
}

/// <summary>Disables or re-enables collisions between an object and the partner or other targets.</summary>
public sealed class SetIgnoreCollisionEnabled : InstantAction
{
    public enum CollisionTarget { Partner, Targets }

    public OwnerOr OwnerObject;
    public CollisionTarget Target;
    /// <summary>
    /// True asks for contacts to be ignored, so it turns collisions off.
    /// </summary>
    public Var<bool> IgnoreCollision = true;

    /// <summary>Replaces the controller's own targets with <see cref="TargetColliders"/>.</summary>
    public bool IsSetTargets;
    public Var<SceneObject?>[] TargetColliders = [];

    protected override void Run()
    {
        var controller = OwnerObject.Of(this)?.Get<IgnoreCollisionController>();
        FsmActionUtils.Assert(controller != null, this, "IgnoreCollisionControllerが見つからなかった");
        if (Target == CollisionTarget.Partner) controller?.SetIgnorePartnerCollision(IgnoreCollision.Value);
        else if (IsSetTargets) controller?.SetIgnoreTargetsCollision(IgnoreCollision.Value, FindTargets());
        else controller?.SetIgnoreTargetsCollision(IgnoreCollision.Value);
    }

    /// <summary>
    /// Gathers the colliders of each living target into one array. Missing objects add nothing: one
    /// object with two colliders plus one null entry give an array of two.
    /// </summary>
    Collider[] FindTargets() => [.. TargetColliders.SelectMany(t => t.Value.Alive()?.Components.OfType<Collider>() ?? [])];
}
