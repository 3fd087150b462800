namespace Game;

/// <summary>Takes a hand of the partner while she offers it: what the walk hand in hand and the cure have in common.</summary>
public abstract class PartnerHandAction : HandDeviceAction
{
    static readonly VibrationSetting HoldHandVibration = new(0.1f, 0.1f), EnteringHoldHandRange = new(0.1f, 0.4f, Duration: 0.2f);

    /// <summary>How near her hand must be for this one to turn to it, and to take it, in metres.</summary>
    public float _CanHoldHandRange = 0.5f, _InvokeHoldHandRange = 0.3f;

    /// <summary>Seconds from letting go to the next hold.</summary>
    public float _CooldownTime = 0.2f;

    /// <summary>The ways in which her hand can lie in this one, of which there must be one at least.</summary>
    public LockLocator[] _IKLocators = [];

    /// <summary>Whether the hand that is seen stays in hers, and how far that gives way.</summary>
    public bool _LockIKLocatorOnHold = true;
    public float _LockFreeDistance = 0.1f, _LockWeightedDistance = 0.2f, _LockBreakDistance = 0.3f;

    LockLocator? _locator;
    bool _isGripped, _isAtHand;
    float _cooldown;

    public bool IsHolding { get; private set; }

    /// <summary>Her hand is so near that this one leaves its device alone.</summary>
    protected bool IsInReach { get; private set; }

    /// <summary>What lies in her hand, as she knows it. When she clears it, she has let go.</summary>
    protected abstract Transform? Given { get; set; }
    protected abstract string HerHand { get; }

    /// <summary>What her hand's turn is taken from.</summary>
    protected abstract Transform TurnOf(Transform hers);

    public override void EnableAction() => Device.GiveHandAway(true);

    public override void DisableAction()
    {
        if (GameManager.IsQuitting) return;
        _isGripped = false;
        Follow();
        Device.GiveHandAway(false);
    }

    public override bool IsLock() => IsHolding;

    public override void Reset()
    {
        if (IsHolding) LetGo();
        _isGripped = false;
        _cooldown = 0;
        Device.StopVibrate();
    }

    public override void OnDownHandTrigger()
    {
        _isGripped = true;
        Follow();
    }

    public override void OnUpHandTrigger()
    {
        _isGripped = false;
        Follow();
    }

    public override CanHoldDeviceState GetCanHoldDeviceState() => IsInReach ? CanHoldDeviceState.NoHold : base.GetCanHoldDeviceState();

    protected override void Step() => Follow();

    protected float FindDistance()
    {
        var distance = Hers is { } hers ? Vector3.Distance(hers.Position, Transform.Position) : float.PositiveInfinity;
        IsInReach = distance <= _CanHoldHandRange;
        return distance;
    }

    Transform? Hers => Partner.IsExists ? Partner.Instance.SkeletonRoot?.FindBone(HerHand) : null;

    void Follow()
    {
        var wasAtHand = _isAtHand;
        // After a warp her arm finds this hand again by the next frame.
        _isAtHand = FindDistance() <= _InvokeHoldHandRange || IsHolding && Player.Instance is { MoveMode: PlayerOptions.MoveMode.WarpMove, IsMoving: true };
        if (IsHolding)
        {
            if (_isAtHand && Given.Alive() == null) _isGripped = false;
            if (!_isAtHand || !_isGripped) LetGo();
            return;
        }
        if (_isAtHand && !wasAtHand) Device.Vibrate(EnteringHoldHandRange, HandDevice.VibrateType.Ingame);
        if (!_isGripped) return;
        if (_cooldown > 0) _cooldown -= Clock.Delta;
        else if (_isAtHand) Take(TurnOf(Hers!));
    }

    void Take(Transform turn)
    {
        Device.SetLockCanHoldDeviceState(CanHoldDeviceState.NoHold, true);
        _locator = _IKLocators.MinBy(l => Maths.Angle(l.Transform.Rotation, turn.Rotation))!;
        if (_LockIKLocatorOnHold)
        {
            _locator.Lock(turn, _LockFreeDistance, _LockWeightedDistance, _LockBreakDistance);
            Device._PlayerHand?.SetLockParent(_locator.Transform);
        }
        Given = _locator.Transform;
        Device.Vibrate(HoldHandVibration, HandDevice.VibrateType.Ingame);
        IsHolding = true;
    }

    void LetGo()
    {
        if (_LockIKLocatorOnHold)
        {
            _locator!.Unlock();
            Device._PlayerHand?.SetLockParent(null);
        }
        if (Partner.IsExists) Given = null;
        Device.StopVibrate();
        IsHolding = false;
        _cooldown = _CooldownTime;
    }
}
