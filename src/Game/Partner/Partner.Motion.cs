namespace Game;

public sealed partial class Partner
{
    /// <summary>The tags of the motions in which she offers a hand, and both.</summary>
    public static readonly int WaitHoldHandTagHash = Animator.Hash("WaitHoldHand"), WaitJoinHandTagHash = Animator.Hash("WaitJoinHand");
    static readonly int IdleState = Animator.Hash("idle"), IdleTag = Animator.Hash("Idle");

    AnimatorController? _defaultController;

    public Animator Animator { get; private set; } = null!;

    public void AddAnimEventListener(string eventName, Action<string> callback) => CurrentModelBinding.AnimEventListener?.AddListener(eventName, callback);
    public void RemoveAnimEventListener(string eventName) => CurrentModelBinding.AnimEventListener?.ClearListener(eventName);

    /// <summary>Whether her motion has that tag; one that she is just changing into another counts if asked.</summary>
    public bool IsTaggedMotion(int tagHash, bool acceptInTransition) =>
        Animator.Current().Tag == tagHash && (acceptInTransition || !Animator.InTransition());

    public bool IsIdleMotion(bool acceptInTransition, bool onlyIdleState) => onlyIdleState
        ? Animator.Current().IsNamed(IdleState) && (acceptInTransition || !Animator.InTransition())
        : IsTaggedMotion(IdleTag, acceptInTransition);

    /// <summary>Moves her by other rules for a while; none brings her own back.</summary>
    public void OverrideAnimatorController(AnimatorController? controller)
    {
        _defaultController ??= Animator.Controller;
        Animator.Controller = controller ?? _defaultController;
    }

    public void ForceIdle(bool stopWithLocomotion) => Animator.Play(IdleState);

    /// <summary>Lets her clothes hang stiffly until they have followed a sudden move.</summary>
    public void DisableClothWeight(ClothController.CheckTiming timing, bool revertTiming) { }

    protected override void Wake()
    {
        if (CheckInstance()) Animator = Object.GetBelow<Animator>(inactive: true)!;
    }
}
