namespace Engine;

/// <summary>A snapshot of a playing state. The normalised time keeps growing past 1.</summary>
public readonly record struct AnimatorStateInfo(
    int ShortName, int FullPath, int Tag, float NormalizedTime, float Length, float Speed, bool Loops)
{
    public bool IsNamed(NameHash name) => name != 0 && (ShortName == name || FullPath == name);
}

/// <summary>
/// Callbacks attached to an animator state. A state is entered when the transition into it starts and exited when the transition out of
/// it ends, so both states are stepped during a transition.
/// </summary>
public abstract class StateBehaviour
{
    public virtual void OnEnter(Animator animator, AnimatorStateInfo state, int layer) { }
    public virtual void OnStep(Animator animator, AnimatorStateInfo state, int layer) { }

    /// <summary>Called after the components' <see cref="IRootMotionReceiver.OnRootMotion"/>.</summary>
    public virtual void OnRootMotion(Animator animator, AnimatorStateInfo state, int layer) { }
    public virtual void OnExit(Animator animator, AnimatorStateInfo state, int layer) { }

    /// <summary>
    /// Called without a preceding <see cref="OnExit"/> when the animator is reset, destroyed or given another controller.
    /// </summary>
    public virtual void OnDestroyed() { }
}

/// <summary>A component that applies root motion itself. The animator on the same object then does not.</summary>
public interface IRootMotionReceiver
{
    /// <summary>Called every animator step, regardless of <see cref="Animator.ApplyRootMotion"/>.</summary>
    void OnRootMotion();
}

/// <summary>A component that receives the animation events of the animator on its object.</summary>
public interface IAnimationEventReceiver
{
    void OnEvent(string name);
}
