namespace Game;

/// <summary>The pace of a walk.</summary>
public enum MoveTargetCondition { Normal, Fast, Slow, VerySlow }

/// <summary>Walks to a target, turns and looks, then plays an animation or waits. Every step is optional.</summary>
public sealed class PartnerCommandGeneric(string eventName = PartnerCommandGeneric.GenericActionEventName) : PartnerCommand(eventName)
{
    /// <summary>Target faces the turn target; LocatorFit adopts its forward direction.</summary>
    public enum ActionTurnType { None, Target, LocatorFit }

    public enum ActionLookType { None, Object }
    public enum ActionLookPriority { Action, Locomotion, Cure }
    public enum ArrivedActionType { Animation, Wait, Voice, WaitUntil }

    public const string GenericActionEventName = "ACTION_GENERIC";

    // Each "Extra" target is used when the transform before it is unset.
    public MoveTargetCondition MoveTargetCondition;
    public Transform? MoveTarget;
    public ReferenceResolver.Type ExtraMoveTarget;
    public float GoalRadius;
    public bool IsHighPrecisionMode;
    public float FixPosOnGoalTurnMin, FixPosOnGoalTurnMax;

    public ActionTurnType TurnType;
    public Transform? TurnTarget;
    public ReferenceResolver.Type ExtraTurnTarget;

    /// <summary>She doesn't move when the turn target is inside a view cone of this many degrees; 0 always moves.</summary>
    public float OmitTurnActionViewAngle;

    public ActionLookType LookType;
    public Transform? LookTarget;
    public ReferenceResolver.Type ExtraLookTarget;
    public Vector3 LookAtOffset;
    public ActionLookPriority LookPriority;

    public ArrivedActionType ActionType;
    public string? AnimationTrigger;
    public AnimatorParameter? AnimatorParam;
    public Action? OnPlayedAnimation;

    /// <summary>The expression she wears on the way.</summary>
    public string? FacialAnimationTrigger;

    /// <summary>The animator states that count as the requested animation.</summary>
    public int[]? AnimationStateShortNameHashes;

    /// <summary>In seconds; negative waits until aborted.</summary>
    public float WaitTime;

    /// <summary>Snaps her to the move target on arrival.</summary>
    public bool WarpArrivedTarget;
    public bool AllowShortLocomotion;
    public string[]? Params;

    /// <summary>The animation also waits for the voice playlist.</summary>
    public bool WaitVoice;

    /// <summary>The voice playlist outlives the command.</summary>
    public bool ContinueVoicePlayList;

    /// <summary>The end condition; its argument tells whether the action was aborted.</summary>
    public Func<bool, bool>? WaitUntil;

    /// <summary>She turns to the player, after a short walk if a goal is given. Anything else may interrupt it.</summary>
    public static PartnerCommandGeneric FacePlayer(string name, int priority, Transform? walkTo) => new()
    {
        Name = name,
        Priority = priority,
        ActionType = ArrivedActionType.Wait,
        CanCancel = true,
        CancellableAtDamage = true,
        ContinueTalk = true,
        MoveTarget = walkTo,
        IsHighPrecisionMode = walkTo != null,
        AllowShortLocomotion = walkTo != null,
        TurnType = ActionTurnType.Target,
        ExtraTurnTarget = ReferenceResolver.Type.Player,
        LookType = ActionLookType.Object,
        ExtraLookTarget = ReferenceResolver.Type.Player,
    };

    public bool HasAnimatorParam() => !AnimatorParameter.IsNullOrEmpty(AnimatorParam) || !string.IsNullOrEmpty(AnimationTrigger);
}
