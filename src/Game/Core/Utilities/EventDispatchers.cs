/*
 * Lets code outside an object react to its physics callbacks: it adds a handler to a public
 * delegate field, which the matching engine callback invokes. A field without handlers is null,
 * and its callback then does nothing.
 */
namespace Game;

/// <summary>Forwards its object's trigger callbacks to listeners.</summary>
public sealed class TriggerEventDispatcher : Component
{
    /// <summary>
    /// The second argument is the dispatcher itself, so one handler added to several objects can
    /// tell which was touched. Add with +=, since = drops the other handlers.
    /// </summary>
    public Action<Collider, TriggerEventDispatcher>? TriggerEnterListener, TriggerStayListener, TriggerExitListener;

    protected override void OnTriggerEnter(Collider other) => TriggerEnterListener?.Invoke(other, this);
    protected override void OnTriggerStay(Collider other) => TriggerStayListener?.Invoke(other, this);
    protected override void OnTriggerExit(Collider other) => TriggerExitListener?.Invoke(other, this);
    /// <summary>
    /// Clears the handlers so that a lingering reference to this component does not keep their
    /// targets reachable.
    /// </summary>
    protected override void OnDestroy() => TriggerEnterListener = TriggerStayListener = TriggerExitListener = null;
}

/// <summary>Forwards its object's collision callbacks to listeners.</summary>
public sealed class CollisionEventDispatcher : Component
{
    /// <summary>
    /// Handlers get only the collision, not the dispatcher that raised it.
    /// </summary>
    public Action<Collision>? CollisionEnterListener, CollisionStayListener, CollisionExitListener;

    protected override void OnCollisionEnter(Collision collision) => CollisionEnterListener?.Invoke(collision);
    protected override void OnCollisionStay(Collision collision) => CollisionStayListener?.Invoke(collision);
    protected override void OnCollisionExit(Collision collision) => CollisionExitListener?.Invoke(collision);
    protected override void OnDestroy() => CollisionEnterListener = CollisionStayListener = CollisionExitListener = null;
}
