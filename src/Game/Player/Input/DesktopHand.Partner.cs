namespace Game;

// Holding hands: a hand given to the partner goes to hers and ignores the mouse.
sealed partial class DesktopHand
{
    /// <summary>Measured from the neck, and including a lean of the upper body.</summary>
    const float ArmLengthMetres = 1.1f;
    const float EyesToNeckMetres = 0.25f;
    const float ReachMetresPerSecond = 3;

    /// <summary>How much of the arm's length must be left for the player to stop stepping in, and to be moved back.</summary>
    const float SpareArmMetres = 0.15f, SpareArmToStepBackMetres = 0.2f;

    /// <summary>How far joined hands are moved at most, to hang straight. If they moved twice as far, she would let go.</summary>
    const float MaxCentringMetres = 0.1f;

    /// <summary>The hand closes once it is this near to the partner's.</summary>
    const float GripDistanceMetres = 0.1f;

    /// <summary>After letting go, the hand stays open until it is this far from the partner's.</summary>
    const float ReleaseDistanceMetres = 0.35f;

    /// <summary>
    /// A hand that hasn't got hold of the partner's after this time returns to its device. She may have to turn to the player first.
    /// </summary>
    const float GiveUpSeconds = 8;
    const float MinGivenSeconds = 1, MinClosedSeconds = 0.5f;

    /// <summary>Longer, because a player who has just read that she is about to reach out to him may press again.</summary>
    const float MinClosedToHealSeconds = 1.5f;

    /// <summary>The partner's hand that is being held, and the one just released that is still close.</summary>
    Transform? _partnerHand, _releasedHand;
    bool _hasClosed, _hasHeld;
    float _givenSeconds, _closedSeconds;

    /// <summary>In world space. It stays fixed during the hold: her hand follows this one, so following hers would drift.</summary>
    Vector3 _meetingPoint;

    /// <summary>True while it holds the partner's hand or is reaching for it.</summary>
    public bool IsGiven => _partnerHand != null;

    /// <summary>True once it has got hold of the hand that it was given to.</summary>
    public bool HasHeld => IsGiven && _hasHeld;

    /// <summary>
    /// A press lets go of her hand only when this one has been closed round it for a moment. An earlier one was meant for the same thing as
    /// the first.
    /// </summary>
    public bool CanBeLetGo => IsGiven && _givenSeconds > MinGivenSeconds
        && _closedSeconds > (Partner.InstanceOrNull?.IsJoiningHand == true ? MinClosedToHealSeconds : MinClosedSeconds);

    /// <summary>True while the partner offers this hand hers, and the player can get there.</summary>
    public bool IsOfferedHand => OfferedHand() != null && WayToPartner.Exists;

    /// <summary>
    /// The grip button's state: open while moving to or from the partner's hand, otherwise closed if it carries a device.
    /// </summary>
    public bool Grips(bool carriesDevice) => _partnerHand != null ? _hasClosed : carriesDevice && _releasedHand == null;

    /// <summary>True while it is on its way to the hand that the partner offers.</summary>
    public bool IsReaching => _partnerHand != null && !_hasHeld && OfferedHand() == _partnerHand;

    /// <summary>The horizontal step that would bring the partner's hand within reach; zero unless this hand is reaching for it.</summary>
    public Vector3 StepToReach(Vector3 head)
    {
        if (!IsReaching) return Vector3.Zero;
        var offset = FromNeck(_partnerHand!, head);
        return offset.Flat().Normalized() * MathF.Max(offset.Length() + SpareArmMetres - ArmLengthMetres, 0);
    }

    /// <summary>False if the hand would lose the partner's, or not get there, if the player stepped back.</summary>
    public bool CanStepBack(Vector3 head) =>
        _partnerHand == null || FromNeck(_partnerHand, head).Length() + SpareArmToStepBackMetres < ArmLengthMetres;

    /// <summary>The pitch at which the player looks straight at the partner's hand that this one is given to.</summary>
    public float PitchToPartnerHand(Vector3 head) =>
        -MathF.Asin((Devices.ToTrackingSpace(_meetingPoint) - head).Normalized().Y) * Maths.RadToDeg;

    static Vector3 FromNeck(Transform partnerHand, Vector3 head) =>
        TrackingPositionOf(partnerHand) - (head - Vector3.UnitY * EyesToNeckMetres);

    /// <summary>Reaches for the partner's hand if she offers one to this hand, and drops what the magnet holds.</summary>
    public void Give()
    {
        if (OfferedHand() is not { } offered || !WayToPartner.Exists) return;
        var device = Player.Instance.Hands[(int)hand];
        device.ForcedEndGrab(null, playSE: true, vibrate: false, forceResetPointer: false);
        _partnerHand = offered;
        _meetingPoint = offered.Position;
        _releasedHand = null;
        _hasClosed = _hasHeld = false;
        _givenSeconds = 0;
    }

    public void LetGo()
    {
        _releasedHand = _partnerHand;
        _partnerHand = null;
    }

    /// <summary>
    /// Moves the joined hands to either side of the line between player and partner, because her upper body may still be turned aside when
    /// he takes them.
    /// </summary>
    public static void Centre(DesktopHand left, DesktopHand right)
    {
        // While she still turns to him, her hands move on. If his moved as well, she would soon let go.
        if (Partner.Instance.JoinHandCure.CurrentState != JoinHandCure.State.CureGuide) return;

        var partner = Partner.Instance.Transform.Position;
        var toPlayer = (Player.Instance.FaceTransform!.Position - partner).Flat().Normalized();
        var middle = partner + toPlayer * ((left._meetingPoint + right._meetingPoint) / 2 - partner).Flat().Length();
        var toRight = Maths.Euler(0, -90, 0).Rotate(toPlayer) * (right._meetingPoint - left._meetingPoint).Flat().Length() / 2;
        left.MoveMeetingPoint(middle - toRight);
        right.MoveMeetingPoint(middle + toRight);
    }

    void MoveMeetingPoint(Vector3 goal) => _meetingPoint += (goal - _meetingPoint).Flat().ClampMagnitude(0, MaxCentringMetres);

    /// <summary>
    /// Moves to the partner's hand or, while that is out of reach, waits at its usual place in the view. Returns false if this hand is not
    /// given to her.
    /// </summary>
    public bool TryReachForPartner(in DesktopView view)
    {
        var offered = OfferedHand();
        if (_releasedHand != null && (offered != _releasedHand || IsClearOf(_releasedHand))) _releasedHand = null;
        if (_partnerHand == null) return false;

        var action = Player.Instance.Hands[(int)hand].CurrentAction as PartnerHandAction;
        _hasHeld |= action is { IsHolding: true };
        _givenSeconds += Clock.Delta;
        _closedSeconds = _hasClosed ? _closedSeconds + Clock.Delta : 0;
        var isParted = offered != _partnerHand || _hasHeld && action is not { IsHolding: true };
        // Once parted, it waits if she will offer her hands again in a moment.
        if (isParted ? !Partner.IsCureAwaited : !_hasHeld && _givenSeconds > GiveUpSeconds)
        {
            LetGo();
            return false;
        }
        if (isParted) _hasClosed = _hasHeld = false;
        if (!_hasHeld && !PartnerHandAction.IsWayFree) return false;
        if (!_hasHeld && offered != null) _meetingPoint = _partnerHand.Position;

        var neck = view.Head - Vector3.UnitY * EyesToNeckMetres;
        var partnerHand = Devices.ToTrackingSpace(_meetingPoint);
        var isInReach = _hasHeld || offered != null && Vector3.Distance(partnerHand, neck) < ArmLengthMetres;
        var goal = isInReach ? neck + (partnerHand - neck).ClampMagnitude(0, ArmLengthMetres) : PositionAt(view, ReadyOffset);
        // The device ignores a grip that begins while the game is paused, or in the frame in which a menu opens.
        _hasClosed = HandDevice.IsPaused
            ? _hasHeld
            : _hasClosed || action != null && Vector3.Distance(_position, partnerHand) < GripDistanceMetres;
        _position = Maths.MoveTowards(_position, goal, ReachMetresPerSecond * Clock.RealDelta);
        var rotation = isInReach ? Maths.LookRotation(goal - neck) : view.Rotation;
        Pose = ShownPose = new Pose(_position - rotation.Rotate(DesktopPlayer.PalmOffset), rotation);
        return true;
    }

    bool IsClearOf(Transform partnerHand) => Vector3.Distance(_position, TrackingPositionOf(partnerHand)) > ReleaseDistanceMetres;

    Transform? OfferedHand()
    {
        if (!Partner.IsExists || Partner.Instance.GetOfferedHand(hand).Alive() is not { } partnerHand) return null;
        return WayToPartner.IsNear ? partnerHand : null;
    }
}
