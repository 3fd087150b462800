namespace Game;

public sealed partial class Partner
{
    /// <summary>Animator state tags for offering one hand and both hands.</summary>
    public static readonly int WaitHoldHandTagHash = Animator.Hash("WaitHoldHand"), WaitJoinHandTagHash = Animator.Hash("WaitJoinHand");
    static readonly int IdleState = Animator.Hash("idle"), IdleTag = Animator.Hash("Idle");

    AnimatorController? _defaultController;

    public Animator Animator { get; private set; } = null!;

    public void AddAnimEventListener(string eventName, Action<string> callback) =>
        CurrentModelBinding.AnimEventListener?.AddListener(eventName, callback);
    public void RemoveAnimEventListener(string eventName) => CurrentModelBinding.AnimEventListener?.ClearListener(eventName);

    /// <summary>Whether the current animator state has the tag. During a transition it counts only if accepted.</summary>
    public bool IsTaggedMotion(int tagHash, bool acceptInTransition) =>
        Animator.Current().Tag == tagHash && (acceptInTransition || !Animator.InTransition());

    public bool IsIdleMotion(bool acceptInTransition, bool onlyIdleState) => onlyIdleState
        ? Animator.Current().IsNamed(IdleState) && (acceptInTransition || !Animator.InTransition())
        : IsTaggedMotion(IdleTag, acceptInTransition);

    /// <summary>Swaps in another animator controller; null restores the default.</summary>
    public void OverrideAnimatorController(AnimatorController? controller)
    {
        _defaultController ??= Animator.Controller;
        Animator.Controller = controller ?? _defaultController;
    }

    public void ForceIdle(bool stopWithLocomotion) => Animator.Play(IdleState);

    /// <summary>Suspends cloth simulation until it has caught up with a sudden move.</summary>
    public void DisableClothWeight(ClothController.CheckTiming timing, bool revertTiming) { }

    protected override void Wake()
    {
        if (CheckInstance()) Animator = Object.GetInChildren<Animator>(inactive: true)!;
    }
}
