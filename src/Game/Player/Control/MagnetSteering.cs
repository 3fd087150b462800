namespace Game;

/// <summary>Steers the held object: it follows the pointer, and comes nearer or goes farther by hand motion or the buttons.</summary>
sealed class MagnetSteering(HandDeviceControlAction action, MagnetTether tether)
{
    /// <summary>Added to the minimum reach while the player walks.</summary>
    const float WalkingReachMetres = 0.5f;

    /// <summary>Added on top of that while the object is near.</summary>
    const float WalkingNearReachMetres = 2;

    /// <summary>A large object stays farther away, by its width times this, so that it never fills the view.</summary>
    const float ClearViewWidths = 1.75f;

    /// <summary>How far the magnet origin may be pushed or pulled ahead of the object.</summary>
    const float MaxLeadMetres = 3;

    /// <summary>Reversing direction with more slack than this snaps the magnet origin back to the object.</summary>
    const float MaxSlackMetres = 0.5f;

    /// <summary>A held button ramps up to full speed over this time, so that a tap moves the object only a little.</summary>
    const float ButtonRampSeconds = 0.3f;

    /// <summary>Fraction of the accumulated hand motion that is kept each frame.</summary>
    const float PositionHistoryDecayFactor = 0.85f;

    /// <summary>
    /// The object comes to a drop target from above: by this much for each metre of distance, up to a limit. Only to get over what it
    /// catches on, such as a lantern, it rises higher.
    /// </summary>
    const float ApproachSlope = 0.5f, MaxApproachMetres = 0.8f, SnaggedRiseMetres = 2.2f;

    /// <summary>
    /// How far ahead of the object its goal lies on the way there. A tether that pulls harder along than up lets it sink, and catch on
    /// edges.
    /// </summary>
    const float ApproachStrideMetres = 2;

    /// <summary>About how long an object that is let go on the way to its place takes to the ground.</summary>
    const float FallSeconds = 0.6f;

    /// <summary>An object that has been snagged beside the pointer for this long is drawn in, at this speed in m/s.</summary>
    const float SnaggedSeconds = 0.6f, DrawInSpeed = 5;

    /// <summary>Cosine of the horizontal angle from which on an object counts as beside the pointer.</summary>
    const float BesidePointerDot = 0.94f;

    readonly DropTargetSelector _selector = new(action, tether);
    readonly RiderRoute _riderRoute = new();
    float _followSpeed, _snaggedSeconds;

    /// <summary>The device's previous pose and its recent motion, both in player space.</summary>
    Pose _previousDevicePose;
    Vector3 _deviceMotion;

    /// <summary>How far the hand held the object before a place drew it in, until it is back there or moved by hand.</summary>
    float? _distanceBeforeGlide;

    /// <summary>The place that the held object is gliding to.</summary>
    public DropTarget? DropTarget => _selector.Selected;

    Grabbable Held => action.Magnet.GrabObject!;
    Transform Tip => action.Device._Tip;

    Transform Origin => action._MagnetOrigin;
    Pose LocalDevicePose => Player.Instance.Transform.PoseToLocal(action.Device.Transform.Pose);

    public void Begin()
    {
        _selector.Begin();
        _distanceBeforeGlide = null;
        _followSpeed = _snaggedSeconds = 0;
        _deviceMotion = Vector3.Zero;
        _previousDevicePose = LocalDevicePose;
    }

    /// <summary>
    /// Returns the velocity with which an object that is let go now lands on the place that the hand points at. Its own speed, from the
    /// glide or the player's walk, would carry it metres beyond.
    /// </summary>
    public Vector3 LimitToDropTarget(Vector3 velocity)
    {
        if (_selector.FindLanding() is not { } place) return velocity;
        var offset = (place.Transform.Position - tether.Held.Bounds.Center).Flat();
        var speed = MathF.Min(velocity.Flat().Length(), offset.Length() / FallSeconds);
        return offset.Normalized() * speed + Vector3.UnitY * MathF.Min(velocity.Y, 0);
    }

    public void RecordHandMotion()
    {
        var pose = LocalDevicePose;
        _deviceMotion = _deviceMotion * PositionHistoryDecayFactor + ArmMotion(_previousDevicePose, pose);
        _previousDevicePose = pose;
    }

    /// <summary>Emulates a hand that reaches out or draws back, with an accelerating speed.</summary>
    public void MoveByButton(Vector3 direction)
    {
        var player = Player.Instance;
        var settings = action._GrabActionParams;
        var localDirection = player.Transform.DirectionToLocal(direction).Normalized();
        var previousSpeed = Vector3.Dot(_deviceMotion, localDirection) / PositionHistoryDecayFactor;
        var speed = MathF.Max(previousSpeed, settings.PosDeltaLowPassFilter);
        var fullSpeed = settings.PullPushSpeedModifier;
        _deviceMotion = localDirection * MathF.Min(speed + fullSpeed * Clock.Delta / ButtonRampSeconds, fullSpeed);
        if (!tether.IsAttached || player.IsMoving) return;

        var distance = Vector3.Distance(Tip.Position, tether.GrabPoint);
        var lead = Vector3.Distance(Tip.Position, Origin.Position) - distance;
        if (lead * Vector3.Dot(Tip.Forward, direction) > -MaxSlackMetres) return;

        // The button would only take up the tether's slack, so restart from the object's position.
        action._TargetTether.Transform.Position = action._TetherRoot.Transform.Position = tether.GrabPoint;
        Origin.Position = Tip.Position + Tip.Forward * distance;
    }

    /// <summary>Runs every frame during a grab.</summary>
    public void Step(float normalFollowSpeed)
    {
        var distance = Vector3.Distance(action._TargetTether.Transform.Position, action.Device._ShownTip.Position);
        StepFollowSpeed(normalFollowSpeed, distance);
        MoveOrigin(distance);
        MoveHandEnd();
    }

    void MoveOrigin(float distance)
    {
        var offset = PushOrPull();
        var pushed = Vector3.Dot(offset, Tip.Forward);
        _selector.Step(pushed);
        if (offset == Vector3.Zero) offset = DrawInSnagged();
        // A deliberate push or pull may use the full lead, so that the player can drag a snagged object free.
        var isHeldBack = offset == Vector3.Zero && tether.IsStretchingFurther();
        // Limit the lead, or a blocked object would shoot off when it comes free.
        var lead = Origin.Position - tether.GrabPoint;
        if (lead.Length() > MaxLeadMetres && Vector3.Dot(lead, offset) > 0) offset = Vector3.Zero;

        var goal = isHeldBack ? tether.GrabPoint : Origin.Position + offset;
        if (ReturnFromGlide(isMovedByHand: DropTargetSelector.IsByHand(pushed)) is { } before) goal = before;
        var position = DropTarget == null ? NearestInReach(distance, goal) : ApproachTo(DropTarget);
        var maxStep = Clock.Delta * action._GrabActionParams.OriginMoveMaxSpeed * WalkingSpeedup(distance);
        Origin.Position = Maths.MoveTowards(Origin.Position, position, maxStep);
    }

    /// <summary>
    /// A place that the player only glanced at in passing must not leave the object far ahead, perhaps over an abyss. Returns where the
    /// hand held it before.
    /// </summary>
    Vector3? ReturnFromGlide(bool isMovedByHand)
    {
        var current = Vector3.Distance(Tip.Position, Origin.Position);
        if (DropTarget != null) _distanceBeforeGlide ??= current;
        else if (isMovedByHand || current <= _distanceBeforeGlide) _distanceBeforeGlide = null;
        return DropTarget == null && Player.Instance.IsMoving && _distanceBeforeGlide is { } distance
            ? Tip.Position + Tip.Forward * distance
            : null;
    }

    /// <summary>The tether's hand end follows the origin, but leads the object around scenery.</summary>
    void MoveHandEnd()
    {
        var unblocked = action._TetherRoot.Transform.Position;
        var wanted = DropTarget == null ? tether.Held.GoalBeforeWalls(unblocked, tether.GrabPoint, Tip) : unblocked;
        if (action.Magnet.CarriesPartner)
        {
            var pivot = Held.Transform.Position;
            var toGrabPoint = tether.GrabPoint - pivot;
            var goal = _riderRoute.NextGoal(pivot, unblocked - toGrabPoint, wanted - toGrabPoint, Tip.Forward);
            // A drop target may be right before the player's feet.
            if (DropTarget == null) goal = _riderRoute.ClearOfPlayer(pivot, goal, Tip.Forward);
            wanted = goal + toGrabPoint;
        }
        action._HandTether.Transform.Position = DropTarget == null ? tether.Held.GoalOverSteps(wanted, tether.GrabPoint) : wanted;
    }

    /// <summary>Where the grab point goes next, to bring the object's centre to the target without hitting its rim.</summary>
    Vector3 ApproachTo(DropTarget target)
    {
        var center = tether.Held.Bounds.Center;
        var toTarget = target.Transform.Position - center;
        // Caught on an edge, it first has to rise.
        if (tether.IsSnagged && !tether.IsSnaggedOverhead) return tether.GrabPoint + Vector3.UnitY * (toTarget.Y + SnaggedRiseMetres);
        var above = MathF.Min(toTarget.Flat().Length() * ApproachSlope, MaxApproachMetres);
        return tether.GrabPoint + toTarget.Flat().ClampMagnitude(0, ApproachStrideMetres) + Vector3.UnitY * (toTarget.Y + above);
    }

    /// <summary>The hand's displacement, less any part caused by the player turning on the spot: that must not push or pull.</summary>
    static Vector3 ArmMotion(in Pose from, in Pose to)
    {
        var rotation = Maths.Euler(0, to.Rotation.Yaw() - from.Rotation.Yaw(), 0);
        var moved = to.Position - from.Position;
        var movedWithoutTurn = to.Position - rotation.Rotate(from.Position);
        return movedWithoutTurn.LengthSquared() < moved.LengthSquared() ? movedWithoutTurn : moved;
    }

    void StepFollowSpeed(float wanted, float distance)
    {
        if (Player.Instance.IsMoving && distance < action._MovingSpeedupDistMin)
            _followSpeed = MathF.Max(_followSpeed, action._MovingSpeedupMultiplier);
        else if (_followSpeed > wanted) _followSpeed = Maths.Lerp(_followSpeed, wanted, 2 * Clock.Delta);
        else _followSpeed = Maths.MoveTowards(_followSpeed, wanted, wanted * 0.5f * Clock.Delta);
        action._TetherRoot.SetFollowSpeed(_followSpeed);
    }

    /// <summary>Returns this frame's displacement along the pointer, from hand motion or a held button.</summary>
    Vector3 PushOrPull()
    {
        var settings = action._GrabActionParams;
        var motion = _deviceMotion.Length();
        var offset = Vector3.Zero;
        if (motion > settings.PosDeltaLowPassFilter)
        {
            var speed = MathF.Min(settings.MaxPullPushSpeed, MathF.Floor(motion * 10000));
            var along = Vector3.Dot(Player.Instance.Transform.DirectionToLocal(Tip.Forward), _deviceMotion);
            offset = Tip.Forward * (Clock.Delta * speed * along);
        }
        Held.SetCurrentMagnetMotionVector(offset * 100);
        return offset;
    }

    /// <summary>
    /// Draws in a distant object that was swung behind a post or into a corner, where pulling sideways can't free it. Returns this frame's
    /// displacement along the pointer.
    /// </summary>
    Vector3 DrawInSnagged()
    {
        var toObject = (tether.GrabPoint - Tip.Position).Flat().Normalized();
        var isBesidePointer = Vector3.Dot(toObject, Tip.Forward.Flat().Normalized()) < BesidePointerDot;
        _snaggedSeconds = tether.IsSnagged && isBesidePointer && !action.Magnet.CarriesPartner ? _snaggedSeconds + Clock.Delta : 0;
        return _snaggedSeconds > SnaggedSeconds ? -Tip.Forward * (DrawInSpeed * Clock.Delta) : Vector3.Zero;
    }

    /// <summary>Returns the point on the pointer's ray that is nearest to the goal, and within the magnet's reach.</summary>
    Vector3 NearestInReach(float distance, Vector3 goal)
    {
        // Measure the reach from the shown tip, which is ahead of a pointer that starts at the eyes.
        var tip = Vector3.Dot(action.Device._ShownTip.Position - Tip.Position, Tip.Forward);
        var near = action._GrabActionParams.MagnetMinDistance + MathF.Max(tip, 0);
        if (Player.Instance.IsMoving)
        {
            near += WalkingReachMetres;
            if (distance <= near * 2) near += WalkingNearReachMetres;
        }
        near = MathF.Max(near, ClearViewReach());
        var far = MathF.Max(action._GrabActionParams.MagnetMaxDistance, near);
        MathUtils.NearestPointOnLine(Tip.Position + Tip.Forward * near, Tip.Position + Tip.Forward * far, goal, out var position,
            allowExtendedLine: false, clampStartEnd: true);
        return position;
    }

    /// <summary>The distance of the grab point at which the whole object is far enough away to look past it.</summary>
    float ClearViewReach()
    {
        var bounds = tether.Held.Bounds;
        var grabPointToCenter = Vector3.Dot(bounds.Center - tether.GrabPoint, Tip.Forward);
        return ClearViewWidths * MathF.Max(bounds.Size.X, bounds.Size.Z) - grabPointToCenter;
    }

    float WalkingSpeedup(float distance)
    {
        if (!Player.Instance.IsMoving || distance >= action._MovingSpeedupDistMax) return 1;
        var minSquared = action._MovingSpeedupDistMin * action._MovingSpeedupDistMin;
        var maxSquared = action._MovingSpeedupDistMax * action._MovingSpeedupDistMax;
        return Easing.EaseInCubic(action._MovingSpeedupMultiplier, 1, Maths.InverseLerp(minSquared, maxSquared, distance * distance));
    }
}
