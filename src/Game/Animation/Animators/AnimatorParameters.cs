namespace Game;

/// <summary>Caches the parameter list of this object's animator.</summary>
public sealed class AnimatorParameters : Component
{
    Animator? _animator;

    public IReadOnlyList<AnimatorParameterInfo> Parameters { get; private set; } = [];

    /// <summary>Force the update after swapping the controller of the same animator.</summary>
    public void SetAnimator(Animator animator, bool forceUpdate)
    {
        if (animator == _animator && !forceUpdate) return;
        _animator = animator;
        Parameters = animator.Parameters;
    }
}
