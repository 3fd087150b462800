/*
 * Follows one object's collisions and, for each that passes the tag filter, stores its details in
 * variables before sending the event. Contacts of the owner arrive through OnCollision, those of
 * another object through a CollisionEventDispatcher that Watch subscribes to; both paths end in
 * HandleCollision. Step moves the subscription when the target changes, and Exit ends it.
 */
namespace Game;

/// <summary>Sends an event for each collision of an object while the state is active.</summary>
public sealed class AdvancedCollisionEvent : FsmAction
{
    public OwnerOr TargetObject;
    public ContactKind Collision;
    [Names(Named.Tag)] public Var<string> CollideTag = "";
    [Names(Named.Event)] public string? SendEvent;
    public Var<SceneObject?> StoreCollider, StoreRigidbody;

    /// <summary>Relative speed of the impact, in metres per second.</summary>
    public Var<float> StoreForce;
    public Var<Vector3> StoreCollisionPoint, StoreCollisionNormal;

    SceneObject? _watched;
    CollisionEventDispatcher? _dispatcher;

    public override bool NeverFinishes => true;

    public override void Enter() => Watch();
    public override void Exit() => Unwatch();

    public override void Step()
    {
        if (TargetObject.Of(this) != _watched) Watch();
    }

    public override void OnCollision(ContactKind kind, Collision collision)
    {
        if (_watched == Owner && kind == Collision) HandleCollision(collision);
    }

    void Watch()
    {
        Unwatch();
        _watched = TargetObject.Of(this);
        // The owner's contacts already come in through OnCollision, so a subscription here would
        // handle each of them twice.
        if (_watched == null || _watched == Owner) return;
        _dispatcher = _watched.GetOrAddComponent<CollisionEventDispatcher>();
        Listener(_dispatcher) += HandleCollision;
    }

    void Unwatch()
    {
        if (_dispatcher != null) Listener(_dispatcher) -= HandleCollision;
        _dispatcher = null;
    }

    /// <summary>
    /// Returned by reference so that += and -= change the dispatcher's own field. Collision must
    /// keep its value between Watch and Unwatch, or the handler would be removed from a different
    /// listener.
    /// </summary>
    ref Action<Collision>? Listener(CollisionEventDispatcher dispatcher)
    {
        if (Collision == ContactKind.Enter) return ref dispatcher.CollisionEnterListener;
        return ref Collision == ContactKind.Stay ? ref dispatcher.CollisionStayListener : ref dispatcher.CollisionExitListener;
    }

    void HandleCollision(Collision collision)
    {
        var other = collision.Other.Object;
        if (!string.IsNullOrEmpty(CollideTag.Value) && other.Tag != CollideTag.Value) return;
        StoreCollider.Value = other;
        StoreRigidbody.Value = collision.OtherBody?.Object;
        StoreForce.Value = collision.RelativeVelocity.Length();
        // Without contact points, both variables keep the values of an earlier collision.
        if (collision.Points.Count > 0)
        {
            StoreCollisionPoint.Value = collision.Points[0].Position;
            StoreCollisionNormal.Value = collision.Points[0].Normal;
        }
        Send(SendEvent);
    }
}
