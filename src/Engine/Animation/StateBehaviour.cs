namespace Engine;

/// <summary>A state as code sees it. Its time is counted in rounds of its motion and grows past 1.</summary>
public readonly record struct AnimatorStateInfo(int ShortName, int FullPath, int Tag, float NormalizedTime, float Length, float Speed, bool Loops)
{
    public bool IsNamed(NameHash name) => name != 0 && (ShortName == name || FullPath == name);
}

/// <summary>
/// Code that belongs to a state. The state is entered when the way into it begins and left when the way out has ended,
/// so on a way between two states both are stepped.
/// </summary>
public abstract class StateBehaviour
{
    public virtual void OnEnter(Animator animator, AnimatorStateInfo state, int layer) { }
    public virtual void OnStep(Animator animator, AnimatorStateInfo state, int layer) { }

    /// <summary>After the components' own <see cref="IRootMotionReceiver.OnRootMotion"/>.</summary>
    public virtual void OnRootMotion(Animator animator, AnimatorStateInfo state, int layer) { }
    public virtual void OnExit(Animator animator, AnimatorStateInfo state, int layer) { }

    /// <summary>Without an exit before, when its animator gets another controller, begins anew or is destroyed.</summary>
    public virtual void OnDestroyed() { }
}

/// <summary>A component that moves its object by what the clips say. The animator on the same object then leaves that to it.</summary>
public interface IRootMotionReceiver
{
    /// <summary>In every step of the animator, whether it applies root motion or not.</summary>
    void OnRootMotion();
}

/// <summary>A component that hears the named events of the clips that the animator on its object plays.</summary>
public interface IAnimationEventReceiver
{
    void OnEvent(string name);
}
