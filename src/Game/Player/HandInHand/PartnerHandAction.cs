namespace Game;

/// <summary>Base of the actions that take a hand the partner offers: walking hand in hand, and joining hands for the cure.</summary>
public abstract class PartnerHandAction : HandDeviceAction
{
    const float EyesToChestMetres = 0.4f;

    static readonly VibrationSetting HoldHandVibration = new(0.1f, 0.1f), EnteringHoldHandRange = new(0.1f, 0.4f, Duration: 0.2f);

    /// <summary>Distance to her hand in metres at which this action becomes current, and at which gripping takes the hand.</summary>
    public float _CanHoldHandRange = 0.5f, _InvokeHoldHandRange = 0.3f;

    /// <summary>Seconds after a release before her hand can be taken again.</summary>
    public float _CooldownTime = 0.2f;

    /// <summary>Candidate IK targets for her hand; the one with the closest rotation is used. Must not be empty.</summary>
    public LockLocator[] _IKLocators = [];

    /// <summary>Pins the player's visible hand to hers. For the distances, see <see cref="LockLocator.Lock"/>.</summary>
    public bool _LockIKLocatorOnHold = true;
    public float _LockFreeDistance = 0.1f, _LockWeightedDistance = 0.2f, _LockBreakDistance = 0.3f;

    LockLocator? _locator;
    bool _isGripped, _isInGrabRange;
    float _cooldownEnd;

    public bool IsHolding { get; private set; }

    /// <summary>Nothing solid stands between the player and her. Hands don't meet through a lattice.</summary>
    public static bool IsWayFree => IsWayFreeFrom(Player.Instance.FaceTransform!.Position);

    /// <summary>The same if the player's eyes were there.</summary>
    internal static bool IsWayFreeFrom(Vector3 eyes) => !PhysicsUtils.LinecastNonAlloc(
        eyes - Vector3.UnitY * EyesToChestMetres, Partner.Instance.TorsoTransform.Position, out _,
        GroundMovement.GroundLayers.Value, QueryTriggers.Ignore, Player.Instance.FootCollider);

    /// <summary>Her hand is close enough that gripping doesn't pick up the device.</summary>
    protected bool IsInReach { get; private set; }

    /// <summary>The partner's IK target for the held hand. She clears it to let go.</summary>
    protected abstract Transform? HeldTarget { get; set; }
    protected abstract string PartnerHandBone { get; }

    /// <summary>Returns the transform that gives her hand's rotation.</summary>
    protected abstract Transform RotationSource(Transform partnerHand);

    public override void EnableAction() => Device.SetHoldingPartnerHand(true);

    public override void DisableAction()
    {
        if (GameManager.IsQuitting) return;
        _isGripped = false;
        UpdateHold();
        Device.SetHoldingPartnerHand(false);
    }

    public override bool IsLock() => IsHolding;

    public override void Reset()
    {
        if (IsHolding) ReleaseHand();
        _isGripped = false;
        _cooldownEnd = 0;
        Device.StopVibrate();
    }

    public override void OnDownHandTrigger()
    {
        _isGripped = true;
        UpdateHold();
    }

    public override void OnUpHandTrigger()
    {
        _isGripped = false;
        UpdateHold();
    }

    public override CanHoldDeviceState GetCanHoldDeviceState() => IsInReach ? CanHoldDeviceState.NoHold : base.GetCanHoldDeviceState();

    /// <summary>While the game is paused, the hand may point at a menu without losing hers.</summary>
    protected override void Step()
    {
        if (!HandDevice.IsPaused) UpdateHold();
    }

    protected float UpdateReach()
    {
        var distance = PartnerHand is { } partnerHand ? Vector3.Distance(partnerHand.Position, Transform.Position) : float.PositiveInfinity;
        IsInReach = distance <= _CanHoldHandRange;
        return distance;
    }

    Transform? PartnerHand => Partner.Instance.SkeletonRoot?.FindBone(PartnerHandBone);

    void UpdateHold()
    {
        var wasInGrabRange = _isInGrabRange;
        // Keep holding during a warp: her arm catches up in the next frame.
        _isInGrabRange = UpdateReach() <= _InvokeHoldHandRange
            || IsHolding && Player.Instance is { MoveMode: PlayerOptions.MoveMode.WarpMove, IsMoving: true };
        if (IsHolding)
        {
            if (_isInGrabRange && HeldTarget.Alive() == null) _isGripped = false;
            if (!_isInGrabRange || !_isGripped) ReleaseHand();
            return;
        }
        if (_isInGrabRange && !wasInGrabRange) Device.Vibrate(EnteringHoldHandRange, HandDevice.VibrateType.Ingame);
        if (_isGripped && _isInGrabRange && Clock.Now >= _cooldownEnd && IsWayFree) TakeHand(RotationSource(PartnerHand!));
    }

    void TakeHand(Transform rotationSource)
    {
        Device.SetLockCanHoldDeviceState(CanHoldDeviceState.NoHold, true);
        _locator = _IKLocators.MinBy(l => Maths.Angle(l.Transform.Rotation, rotationSource.Rotation))!;
        if (_LockIKLocatorOnHold)
        {
            _locator.Lock(rotationSource, _LockFreeDistance, _LockWeightedDistance, _LockBreakDistance);
            Device._PlayerHand?.SetLockParent(_locator.Transform);
        }
        HeldTarget = _locator.Transform;
        Partner.Instance.WelcomeHand(PartnerHand!);
        Device.PlayInputFeedback("SE_PLY_HAND_TAKEN");
        Device.Vibrate(HoldHandVibration, HandDevice.VibrateType.Ingame);
        IsHolding = true;
    }

    void ReleaseHand()
    {
        if (_LockIKLocatorOnHold)
        {
            _locator!.Unlock();
            Device._PlayerHand?.SetLockParent(null);
        }
        if (Partner.IsExists) HeldTarget = null;
        Device.StopVibrate();
        IsHolding = false;
        _cooldownEnd = Clock.Now + _CooldownTime;
    }
}
