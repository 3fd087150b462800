namespace Game;

// Queries and commands for her animator. Queries read the state recorded at the start of the frame, so that all callers agree.
public sealed partial class Partner
{
    public const string FacialLayerName = "Face Layer";

    public static readonly int TagIdleHash = Animator.Hash("Idle");
    public static readonly int WaitHoldHandTagHash = Animator.Hash("WaitHoldHand");
    public static readonly int WaitJoinHandTagHash = Animator.Hash("WaitJoinHand");
    public static readonly int DeathTagHash = Animator.Hash("Death");
    public static readonly int FettersDeathTagHash = Animator.Hash("FettersDeath");
    public static readonly int FettersIdleTagHash = Animator.Hash("FettersIdle");
    public static readonly int ParamActionCancelHash = Animator.Hash("Common_ActionCancel");
    public static readonly int ParamFettersStaggerHash = Animator.Hash("Common_IsFettersStagger");

    public static readonly int[] StateIdleHashes = Hashes("idle", "idleLightWound", "idleHeavyWound");
    public static readonly int[] StateDamageHashes = Hashes("damageLow_fromHealthy", "damageHeavy_fromHealthy",
        "damageLow_fromLightWound", "damageHeavy_fromLightWound", "damageLow_fromHeavyWound", "damageHeavy_fromHeavyWound", "damageFatal");

    static readonly int[] StateFixedTurnHashes = Hashes("FixedTurnL", "FixedTurnR");
    static readonly NameHash ParamFixedTurn = "Common_FixedTurn";
    static readonly NameHash ParamForceIdle = "Common_ForceIdle";
    static readonly NameHash ParamForceFacialIdle = "Common_ForceFacialIdle";

    Routine? _fixedTurnWait;

    public AnimatorStateInfo CurrentBaseStateAnim { get; private set; }
    public bool IsInStateAnimTransition { get; private set; }

    /// <summary>Whether she has no command to run and stands idle.</summary>
    public bool IsIdle() => AI.IsIdle && IsIdleMotion(acceptInTransition: true);

    /// <summary>Whether the base state has the tag. During a transition out of it, it counts only if accepted.</summary>
    public bool IsTaggedMotion(int tagHash, bool acceptInTransition) => CurrentBaseStateAnim.Tag == tagHash && Counts(acceptInTransition);

    public bool IsNamedMotion(int shortNameHash, bool acceptInTransition) =>
        CurrentBaseStateAnim.ShortName == shortNameHash && Counts(acceptInTransition);

    /// <summary>Tests for the tag "Idle", or for one of the three plain idle states.</summary>
    public bool IsIdleMotion(bool acceptInTransition, bool onlyIdleState = false) => onlyIdleState
        ? StateIdleHashes.Contains(CurrentBaseStateAnim.ShortName) && Counts(acceptInTransition)
        : IsTaggedMotion(TagIdleHash, acceptInTransition);

    public bool IsLoopMotion() => CurrentBaseStateAnim.Loops;
    public bool IsTransitionToIdle() => IsTransitionToTag(TagIdleHash);
    public bool IsTransitionToTag(int tagHash) => Animator.Next().Tag == tagHash;

    public bool IsFacialIdleMotion(bool acceptInTransition)
    {
        var layer = Animator.LayerIndex(FacialLayerName);
        return Animator.Current(layer).Tag == TagIdleHash && (acceptInTransition || !Animator.InTransition(layer));
    }

    public void ForceIdle(bool stopWithLocomotion)
    {
        // Read live: the recorded state is stale right after a change of costume or controller.
        Animator.SetBool(ParamForceIdle, !StateIdleHashes.Contains(Animator.NextOrCurrent().ShortName));
        if (!stopWithLocomotion) return;
        if (LocoAgent.Agent.Enabled) LocoAgent.StopNavigation(stopImmediately: true);
        ShortLocoAgent.StopMove(stopImmediately: true);
    }

    public void ForceFacialIdle()
    {
        if (!IsFacialIdleMotion(acceptInTransition: true)) Animator.SetTrigger(ParamForceFacialIdle);
    }

    /// <summary>Plays a turn on the spot. A later call replaces the callback.</summary>
    public void FixedTurn(int direction, Action? onFinish)
    {
        Animator.SetInt(ParamFixedTurn, direction);
        _fixedTurnWait?.Stop();
        if (onFinish != null) _fixedTurnWait = Run(WaitForFixedTurn(onFinish));
    }

    public void AbortStaggerMotion() => Animator.SetBool(ParamFettersStaggerHash, false);

    /// <summary>Cuts the animation of an action short, so that she returns to idle.</summary>
    public void CancelActionMotion() => Animator.SetTrigger(ParamActionCancelHash);

    public void AddAnimEventListener(string eventName, Action<string> callback) => AnimEventListener.AddListener(eventName, callback);
    public void RemoveAnimEventListener(string eventName) => AnimEventListener.ClearListener(eventName);

    static int[] Hashes(params string[] names) => Array.ConvertAll(names, Animator.Hash);

    bool Counts(bool acceptInTransition) => acceptInTransition || !IsInStateAnimTransition;

    void RecordAnimatorState()
    {
        CurrentBaseStateAnim = Animator.Current();
        IsInStateAnimTransition = Animator.InTransition();
    }

    IEnumerator<Wait> WaitForFixedTurn(Action onFinish)
    {
        while (!(StateFixedTurnHashes.Contains(CurrentBaseStateAnim.ShortName) && IsInStateAnimTransition)) yield return Wait.Frame;
        onFinish();
    }
}
