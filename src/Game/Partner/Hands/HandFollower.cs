namespace Game;

/// <summary>Makes one of the partner's hands follow a hand of the player by IK, and tells when the pull has become too much.</summary>
public sealed class HandFollower
{
    /// <summary>The weight of her wrist bone while the hand is held.</summary>
    const float RelaxWeight = 0.75f;

    public required Partner Partner { get; init; }

    /// <summary>Which of her hands.</summary>
    public required Const.LeftOrRight Hand { get; init; }

    /// <summary>Follows the player's palm. Its first child is the IK target for her wrist.</summary>
    public required IKTargetProxy IKTargetProxy { get; init; }
    public required HoldHandGuide Guide { get; init; }

    /// <summary>She lets go this many metres from where the hands met, or after her wrist has been strained for too long.</summary>
    public float Range, AllowSwingAngle, AllowTwistAngle, CancelLimitTime;

    Vector3 _basePoint;
    HoldHandBone? _wrist;
    float _strainedSeconds;

    /// <summary>The player's hand that is being followed.</summary>
    public Transform? PlayerHand { get; private set; }
    public IKLimb Arm => Partner.IK.GetFBIKChain(IsLeft ? IKManager.ChainType.LeftArm : IKManager.ChainType.RightArm)!;
    public IKEffector Effector => Arm.Effector;
    public Transform Palm => Partner.SkeletonRoot.FindBone(IsLeft ? Partner.LeftHandBone : Partner.RightHandBone)!;

    bool IsLeft => Hand == Const.LeftOrRight.Left;

    public void Follow(Transform playerHand, HoldHandBone? wrist)
    {
        PlayerHand = playerHand;
        IKTargetProxy.SetTarget(playerHand);
        Effector.Target = IKTargetProxy.Transform.Children[0];
        Effector.Target.LocalPosition = -Palm.LocalPosition;
        _basePoint = Palm.Position;
        _strainedSeconds = 0;
        _wrist = wrist;
        _wrist?.Weight = RelaxWeight;
    }

    /// <summary>The effector keeps its last pose, so that its weights can fade out.</summary>
    public void Release()
    {
        PlayerHand = null;
        IKTargetProxy.SetTarget(null);
        Effector.Target = null;
        _wrist?.Weight = 0;
    }

    /// <summary>Returns the arm to its animation at once.</summary>
    public void Reset()
    {
        Release();
        Guide.HideGuide();
        Effector.PositionWeight = Effector.RotationWeight = Arm.BendWeight = 0;
    }

    /// <summary>Moves the IK weights towards their goals by at most the given steps.</summary>
    public void MoveWeights(Vector2 goals, Vector2 steps)
    {
        Effector.PositionWeight = Maths.MoveTowards(Effector.PositionWeight, goals.X, steps.X);
        Effector.RotationWeight = Maths.MoveTowards(Effector.RotationWeight, goals.Y, steps.Y);
    }

    /// <summary>The guide appears only once her hand is back in its animated position.</summary>
    public void UpdateGuide(bool canShow)
    {
        if (!canShow) Guide.HideGuide();
        else if (Effector.PositionWeight <= 0) Guide.ShowGuide(Palm);
    }

    /// <summary>Call once per frame while a hand is followed.</summary>
    public bool CheckContinue()
    {
        if (PlayerHand.Alive() is not { } hand || Vector3.Distance(hand.Position, _basePoint) >= Range) return false;

        var isStrained = _wrist?.LastSwingAngle >= AllowSwingAngle || _wrist?.LastTwistAngle >= AllowTwistAngle;
        _strainedSeconds = isStrained ? _strainedSeconds + Clock.Delta : 0;
        return !isStrained || _strainedSeconds < CancelLimitTime;
    }
}
