namespace Game;

/// <summary>
/// Emulates a headset and two controllers with mouse, keyboard or gamepad. The mouse turns the head, and both hands aim at the centre of
/// the view. In menus the view stays still and the mouse moves the right hand's pointer.
/// </summary>
public sealed partial class DesktopPlayer(Controls controls) : IDeviceSource
{
    public const float MouseDegreesPerCount = 0.09f;

    /// <summary>Yaw and pitch speed at full deflection of the gamepad's stick.</summary>
    static readonly Vector2 StickDegreesPerSecond = new(200, 130);

    /// <summary>
    /// The share of that speed at which the view passes over a target, because a stick is hard to stop on one. Whoever pushes it fully
    /// wants to turn away, so the share rises to 1.
    /// </summary>
    const float StickShareOnTarget = 0.5f;

    const float MaxPitchDegrees = 85;

    /// <summary>Turning the view this fast is a yank, which counts for some time, so that one flick is enough.</summary>
    const float YankDegreesPerSecond = 70, YankSeconds = 0.4f;

    /// <summary>The rate, per second, at which the view levels for a menu, which opens at eye level, and returns afterwards.</summary>
    const float MenuLevelRate = 12;

    /// <summary>How far (yaw, pitch) the menu pointer can leave the view centre: to every menu, but not out of the window.</summary>
    static readonly Vector2 PointerRangeDegrees = new(40, 30);

    const float LeanMetresPerCount = 0.0015f;
    const float MaxLeanMetres = 0.9f;

    /// <summary>The rate, per second, at which walking cancels a lean.</summary>
    const float StraightenRate = 1.5f;
    const float ReturnRate = 12;

    /// <summary>
    /// The rate, per second, at which the view turns to the partner to take her hand, and the angle that needs it. For a cure, which takes
    /// both hands, the player faces her and looks down at them.
    /// </summary>
    const float FacePartnerRate = 6, FacePartnerDegrees = 40, FaceForCureDegrees = 8, CurePitchDegrees = 14,
        FacedPitchToleranceDegrees = 2;

    /// <summary>Until she offers her hands, the view turns to her only after the player has left it alone for so long.</summary>
    const float LookRoundSeconds = 0.4f;

    /// <summary>A single joined hand is kept this near to the middle of the view, so that it isn't below the picture.</summary>
    const float HandFromCentreDegrees = 22;

    /// <summary>How fast the turn keys turn the head while a hand is given. Turning the body would tear the hands apart.</summary>
    const float HeadTurnDegreesPerSecond = 120;

    /// <summary>The rate, per second, at which the player steps up to a hand that is out of reach, and his top speed.</summary>
    const float StepInRate = 6, StepInMetresPerSecond = 4;

    /// <summary>Leaning stops this far from a wall, since a desktop player cannot sense one.</summary>
    const float HeadRadiusMetres = 0.2f;

    /// <summary>The centre of the palm in the local space of the held device.</summary>
    public static readonly Vector3 PalmOffset = new(0, -0.055f, -0.005f);

    readonly DesktopHand[] _hands = [new(Const.LeftOrRight.Left), new(Const.LeftOrRight.Right)];
    readonly RayHit[] _hits = new RayHit[64];
    readonly HeadGestureAnimator _gesture = new();
    Vector2 _lean, _pointer;
    float _yaw, _pitch, _yankSeconds, _lookRoundSeconds;
    bool _isInMenu;

    /// <summary>
    /// The share of the pitch that the view shows: 1 in play, 0 in menus and while a map loads. After a menu the hands aim by the whole
    /// pitch at once, so that what they carry hangs still while the view returns.
    /// </summary>
    float _shownPitchShare = 1;

    /// <summary>The left stick has been held since a menu opened or closed. Until let go, it neither walks nor moves the pointer.</summary>
    bool _isLeftStickIgnored;

    /// <summary>In the centre of the view is something to use or to shoot at, and the hands are free for it.</summary>
    bool _isOnTarget;

    /// <summary>The player has faced the partner since he gave her a hand. From then on he may look elsewhere.</summary>
    bool _hasFacedPartner;

    public Controls Controls => controls;

    /// <summary>Whether the mouse moves the head within the play space instead of turning the view.</summary>
    public bool IsLeaning => controls.Held(InputAction.Lean);

    float ShownPitch => _pitch * _shownPitchShare;

    Vector3 HeadPosition => new(_lean.X, Devices.EyeHeight, _lean.Y);

    /// <summary>The mouse look (yaw, pitch in degrees) since the last step, which the renderer applies to reduce latency.</summary>
    public Vector2 PendingLookDegrees =>
        _isInMenu || IsLeaning ? Vector2.Zero : controls.PendingMouse * MouseDegreesPerCount;

    /// <summary>
    /// What a gamepad's motors let the player feel, 0 to 1: the vibration of both controllers, and every hit. The heavy motor, which shakes
    /// the whole gamepad, only joins in above half of the strength that he has chosen: at events, but not while the tether holds something.
    /// </summary>
    public static (float Heavy, float Light) Vibration
    {
        get
        {
            if (!Partner.IsExists) return default;

            const float HitSeconds = 0.25f;
            var strongest = SaveDataManager.Instance.SystemData.GetVibrationStrengthMultiplier();
            var isHit = Clock.Delta > 0 && Clock.Now - Partner.Instance.JoinHandCure.LastHitTime < HitSeconds;
            var light = isHit ? strongest : MathF.Max(Devices.Hand(Hand.Left).Amplitude, Devices.Hand(Hand.Right).Amplitude);
            return (MathF.Max(2 * light - strongest, 0), light);
        }
    }

    /// <summary>The frame-rate independent lerp factor of exponential smoothing, for a rate per second.</summary>
    internal static float SmoothingFactor(float rate) => 1 - MathF.Exp(-rate * Clock.RealDelta);

    /// <summary>Also drops what a hand holds, or sets its spirit aside, when the player gives that hand to the partner.</summary>
    public DeviceInput Step()
    {
        controls.NextStep();
        var wasInMenu = _isInMenu;
        _isInMenu = Player.IsExists && Player.Instance.CurrentHandType == Player.HandType.MenuHand;
        _isLeftStickIgnored = (_isLeftStickIgnored || _isInMenu != wasInMenu) && IsLeftStickPushed;
        HandleKeyPresses();
        Turn();
        Lean();
        _gesture.Step();

        var head = HeadPosition;
        var hadJoinedBothHands = HasJoinedBothHands;
        if (_isInMenu) PointAtMenu(head);
        else PointAhead(head);
        if (HasJoinedBothHands && !hadJoinedBothHands) DesktopHand.Centre(_hands[0], _hands[1]);
        if (Player.IsExists)
            foreach (var hand in _hands) Player.Instance.Hands[(int)hand.Hand]._ControlAction!.Spirits.IsSetAside = hand.IsGiven;
        var shown = Maths.Euler(ShownPitch + _gesture.CameraAngles.X, _yaw + _gesture.CameraAngles.Y, 0);
        return new DeviceInput(new Pose(head, shown), InputOf(_hands[0]), InputOf(_hands[1]), _gesture.Angles);
    }

    public void Recenter()
    {
        _yaw = _pitch = 0;
        _lean = Vector2.Zero;
        foreach (var hand in _hands) hand.Reset();
    }

    void Turn()
    {
        var stick = _isInMenu ? PointerStick : controls.RightStick;
        var turn = new Vector2(stick.X, -stick.Y) * stick.Length() * StickDegreesPerSecond * Clock.RealDelta;
        if (_isOnTarget && !_isInMenu) turn *= MathF.Max(stick.Length(), StickShareOnTarget);
        if (!IsLeaning) turn += controls.Mouse * MouseDegreesPerCount;
        // Nobody turns on purpose while there is nothing to see, and the next view should open straight ahead.
        if (ScreenFade.HidesPicture) turn = Vector2.Zero;
        if (_isInMenu)
        {
            _pointer = Vector2.Clamp(_pointer + turn, -PointerRangeDegrees, PointerRangeDegrees);
            turn = Vector2.Zero;
        }
        else
        {
            _pointer = Vector2.Zero;
            _lookRoundSeconds = turn != Vector2.Zero ? LookRoundSeconds : _lookRoundSeconds - Clock.RealDelta;
            if (IsAnyHandGiven || IsApproachingPartner && _lookRoundSeconds <= 0) turn += TurnToPartner();
            else _hasFacedPartner = false;
        }
        var isYank = turn.Length() > YankDegreesPerSecond * Clock.RealDelta && (_hands[0].Held ?? _hands[1].Held) != null;
        _yankSeconds = isYank ? YankSeconds : MathF.Max(_yankSeconds - Clock.RealDelta, 0);
        _yaw = Maths.Repeat(_yaw + turn.X, 360);
        _pitch = Math.Clamp(_pitch + turn.Y, -MaxPitchDegrees, MaxPitchDegrees);
        var isLevel = Player.IsExists && Player.Instance.CurrentHandType != Player.HandType.HandDevice;
        _shownPitchShare += ((isLevel ? 0 : 1) - _shownPitchShare) * SmoothingFactor(MenuLevelRate);
    }

    /// <summary>The turn to add in this step: to face the partner once when giving her a hand, and by the turn keys.</summary>
    Vector2 TurnToPartner()
    {
        var byKeys = controls.Axis(InputAction.TurnLeft, InputAction.TurnRight) * HeadTurnDegreesPerSecond * Clock.RealDelta;
        if (_hasFacedPartner && Partner.Instance is { IsHoldingHand: true } or { IsJoiningHand: true }) return new Vector2(byKeys, 0);

        var isForCure = !IsAnyHandGiven || AreBothHandsGiven;
        var away = Maths.DeltaAngle(_yaw, YawToPartner);
        var share = SmoothingFactor(FacePartnerRate);
        var isFacing = MathF.Abs(away) <= (isForCure ? FaceForCureDegrees : FacePartnerDegrees);
        var pitch = isForCure ? CurePitchDegrees : PitchWithHandInView();
        _hasFacedPartner |= isFacing && MathF.Abs(_pitch - pitch) < FacedPitchToleranceDegrees;
        return new Vector2(isFacing ? byKeys : away * share, (pitch - _pitch) * share);
    }

    /// <summary>The horizontal vector from the head to the partner, in tracking space.</summary>
    Vector3 ToPartner => (Devices.ToTrackingSpace(Partner.Instance.Transform.Position) - HeadPosition).Flat();
    float YawToPartner => Maths.LookRotation(ToPartner).Yaw();

    float PitchWithHandInView()
    {
        var hand = (_hands[0].IsGiven ? _hands[0] : _hands[1]).PitchToPartnerHand(HeadPosition);
        return Math.Clamp(_pitch, hand - HandFromCentreDegrees, hand + HandFromCentreDegrees);
    }

    void Lean()
    {
        if (IsLeaning)
        {
            // A step up to the partner may have gone beyond the limit.
            var limit = MathF.Max(MaxLeanMetres, _lean.Length());
            LeanBy(Maths.Euler(0, _yaw, 0).Rotate(new Vector3(controls.Mouse.X, 0, -controls.Mouse.Y) * LeanMetresPerCount));
            if (_lean.Length() > limit) _lean *= limit / _lean.Length();
        }
        else if (!_isInMenu && MoveStick == Vector2.Zero && (IsApproachingPartner || _hands[0].IsReaching || _hands[1].IsReaching))
        {
            var yawBefore = YawToPartner;
            LeanBy(StepToPartner().ClampMagnitude(0, StepInMetresPerSecond * Clock.RealDelta));
            // Stepping round her, he keeps her at the same place in his view.
            if (AreBothHandsGiven) _yaw += Maths.DeltaAngle(yawBefore, YawToPartner);
        }
        else if (MoveStick != Vector2.Zero && Player.IsExists && !Player.Instance.IsPositionValid(true))
        {
            // The player can't walk while the head is over an edge, so walking first brings it back over the feet.
            var toFeet = Devices.ToTrackingSpace(Player.Instance.Transform.Position);
            _lean += (new Vector2(toFeet.X, toFeet.Z) - _lean) * SmoothingFactor(ReturnRate);
        }
        else if (MoveStick != Vector2.Zero)
        {
            var back = _lean * SmoothingFactor(StraightenRate);
            _lean -= back;
            var shift = new Vector3(back.X, 0, back.Y);
            foreach (var hand in _hands) hand.Shift(-shift);
            if (Player.IsExists) Player.Instance.MoveByCamera?.ShiftTrackingSpace(shift);
        }
    }

    Vector3 StepToPartner()
    {
        if (WayToPartner.ToNextCorner() is { } toCorner) return Devices.DirectionToTrackingSpace(toCorner);
        // He is in his place by the time she offers her hands.
        if (!IsAnyHandGiven) return Devices.DirectionToTrackingSpace(WayToPartner.StepUp);
        var step = _hands[0].StepToReach(HeadPosition) + _hands[1].StepToReach(HeadPosition);
        if (AreBothHandsGiven) step += Devices.DirectionToTrackingSpace(WayToPartner.StepRound);
        return step * SmoothingFactor(StepInRate);
    }

    /// <summary>From where the player stands to the distance at which he sees the partner's face and the joined hands.</summary>
    internal Vector3 StepBackFromPartner => IsAnyHandGiven && _hands[0].CanStepBack(HeadPosition) && _hands[1].CanStepBack(HeadPosition)
        ? WayToPartner.StepBack
        : Vector3.Zero;

    /// <summary>Removes the part of a head movement that would lead beyond a railing, an edge or, if he can't walk, his reach.</summary>
    static Vector3 KeepAboveGround(Vector3 move)
    {
        if (!Player.IsExists || Devices.Space is not { Head: { } head } space) return move;

        var player = Player.Instance;
        var worldMove = space.Transform.DirectionToWorld(move);
        var feet = player.Transform.Position;
        var isNearFeet = player.AllowMove || (head.Position + worldMove - feet).Flat().Length() < MaxLeanMetres;
        if (isNearFeet && MoveByCamera.FindGround(player, head.Position + worldMove, out _)) return move;
        var outwards = (head.Position - feet).Flat().Normalized();
        if (outwards == Vector3.Zero) outwards = worldMove.Normalized();
        return space.Transform.DirectionToLocal(worldMove - outwards * MathF.Max(Vector3.Dot(worldMove, outwards), 0));
    }

    /// <summary>Moves the head, but neither over an edge nor into something solid.</summary>
    void LeanBy(Vector3 move)
    {
        move = KeepAboveGround(move);
        _lean += new Vector2(move.X, move.Z) * UnobstructedFraction(move);
    }

    /// <summary>
    /// Sphere-casts the head and returns the unobstructed fraction of a move. It may only leave a collider that it overlaps.
    /// </summary>
    float UnobstructedFraction(Vector3 move)
    {
        var length = move.Length();
        if (length == 0 || !Player.IsExists || Devices.Space is not { Head: { } head } space) return 1;

        var free = length;
        var direction = space.Transform.DirectionToWorld(move / length);
        var count = Physics.SphereAll(head.Position, HeadRadiusMetres, direction, length, _hits,
            Layers.CollisionMask(Const.LayerPlayerDiveInControl), source: Player.Instance.DiveInControl.Collider);
        // Keep a small gap, or the next cast would start inside the collider.
        foreach (var hit in _hits.AsSpan(0, count))
        {
            var isLeaving = hit.Distance == 0 && Vector3.Dot(hit.Collider!.ClosestPoint(head.Position) - head.Position, direction) <= 0;
            if (!isLeaving) free = MathF.Min(free, MathF.Max(hit.Distance - 0.001f, 0));
        }
        return free / length;
    }
}
