namespace Game;

/// <summary>
/// The magnet's elastic tether. Its root smoothly follows the magnet origin, and the hand tether body sits at the root or at the nearest
/// wall. A spring joins it to the target tether body, and a ball joint joins that to the held object.
/// </summary>
sealed class MagnetTether(HandDeviceControlAction action, Action onBroke)
{
    /// <summary>A new ball joint is unbreakable for this long.</summary>
    const float SettleSeconds = 0.1f;

    /// <summary>How long a tether that has yielded takes to become firm again.</summary>
    const float RecoverySeconds = 4;

    /// <summary>The tether yields when the ball joint's anchors are farther apart than this.</summary>
    const float MaxJointGapMetres = 0.05f;

    /// <summary>Speed limit in m/s for the target tether and the object while the tether yields.</summary>
    const float YieldingSpeed = 3;

    /// <summary>A tether stretched at least this far counts as overstretched.</summary>
    const float OverstretchMetres = 0.8f;

    /// <summary>A smaller distance between the root and the magnet origin is a rounding error: the root has caught up.</summary>
    const float MovingMetres = 1e-4f;

    /// <summary>Speed limit in m/s from snagging until the object has caught up with the hand.</summary>
    const float CatchUpSpeed = 5;

    /// <summary>A contact blocks the object when the dot product of its normal and the pull direction is below this.</summary>
    const float BlockingContactDot = -0.25f;

    Grabbable? _grabbable;
    Grabbable.TetherParams _params = null!;
    ConfigurableJoint? _handJoint;
    BallJoint? _targetJoint;
    Routine? _settleTimer;
    bool _isUnbreakable;

    /// <summary>The marker's rotation relative to the object.</summary>
    Quaternion _markerRotation;

    /// <summary>
    /// Physics time at which the tether last yielded to a heavy object and to a separated joint; negative once recovered.
    /// </summary>
    float _heldDownAt = -1, _separatedAt = -1;

    public HeldObject Held { get; } = new();
    public bool IsAttached => _targetJoint != null;

    /// <summary>True while an obstacle keeps the object from following the hand.</summary>
    public bool IsSnagged { get; private set; }

    /// <summary>True if that obstacle is above the object, such as a roof.</summary>
    public bool IsSnaggedOverhead { get; private set; }

    /// <summary>The grab point in world space.</summary>
    public Vector3 GrabPoint => HeldBody.Transform.PointToWorld(_targetJoint!.ConnectedAnchor);

    Body HeldBody => _grabbable!._Rigidbody;
    Body HandEnd => action._HandTether;
    Body TargetEnd => action._TargetTether;
    Vector3 Stretch => HandEnd.Transform.Position - GrabPoint;

    static (float Force, float Torque) Unbreakable => (float.PositiveInfinity, float.PositiveInfinity);

    public void Create(Grabbable grabbable, Grabbable.TetherParams settings, in RayHit hit)
    {
        _grabbable = grabbable;
        SetRigActive(true);
        action._MagnetOrigin.Position = hit.Point;
        action._TetherRoot.Transform.Pose = action._MagnetOrigin.Pose;
        HandEnd.Transform.LocalPose = Pose.Identity;
        TargetEnd.Transform.SetPose(hit.Point, Quaternion.Identity);
        TargetEnd.Mass = HeldBody.Mass;
        TargetEnd.Reset(resetCenterOfMass: true, resetInertiaTensor: true);
        _markerRotation = HeldBody.Transform.Rotation.Inverse() * Maths.LookRotation(-hit.Normal);

        _handJoint = JointUtils.CreateConfigurableJoint(HandEnd.Object, TargetEnd, template: action._JointReference);
        _handJoint.ConnectedAnchor = Vector3.Zero;
        _targetJoint = JointUtils.CreateBallJoint(TargetEnd.Object, HeldBody);
        _targetJoint.ConnectedAnchor = HeldBody.Transform.PointToLocal(hit.Point);
        _targetJoint.ConnectedMassScale = settings.TargetConnectedMassScale;
        _handJoint.Broke = _targetJoint.Broke = _ => onBroke();
        _isUnbreakable = IsSnagged = false;
        _settleTimer = Timers.After(action, SettleSeconds, EndSettling);
        Apply(settings);

        Held.Set(grabbable);
        UpdateVisuals();
    }

    public void Destroy()
    {
        _settleTimer?.Stop();
        Remove(_handJoint);
        Remove(_targetJoint);
        _handJoint = null;
        _targetJoint = null;
        Held.Clear();
        _heldDownAt = _separatedAt = -1;
        SetRigActive(false);
    }

    public void Apply(Grabbable.TetherParams settings)
    {
        _params = settings;
        ref var joint = ref _handJoint!.Settings;
        joint.LinearLimitSpring = settings.HandLinearLimitSpring;
        joint.XDrive = joint.YDrive = joint.ZDrive = settings.HandXYZDrive;
        _handJoint.ConnectedMassScale = settings.HandConnectedMassScale;
        _targetJoint!.TwistDamper = settings.TwistLimitSpringDamper;
        _targetJoint.SwingDamper = settings.SwingLimitSpringDamper;
        SetBreakLimits();
    }

    public void SetUnbreakable(bool isUnbreakable)
    {
        _isUnbreakable = isUnbreakable;
        SetBreakLimits();
    }

    public void ShowLevel(bool isLevelUp) => action._MagnetConnectionEffect.SetLevelUp(isLevelUp);

    public void UpdateVisuals()
    {
        action._MagnetHitEffect.SetPose(GrabPoint, HeldBody.Transform.Rotation * _markerRotation);
        var middle = (HandEnd.Transform.Position + TargetEnd.Transform.Position) / 2;
        action._MagnetConnectionEffect.UpdateConnection(action.Device._ShownTip.Position, middle, GrabPoint);
    }

    /// <summary>
    /// Controls the tether's strength through the ball joint's mass scales. Normally the target tether drags the object along; when the
    /// object can't follow, the tether yields instead, and then recovers gradually. <paramref name="heldDown"/> says how many metres the
    /// tether pulls beyond the height limit of a heavy object, if it does.
    /// </summary>
    public void Yield(float? heldDown, bool isTooHeavy)
    {
        var gapRatio = Vector3.Distance(TargetEnd.Transform.Position, GrabPoint) / MaxJointGapMetres;
        if (gapRatio > 1) _separatedAt = Clock.PhysicsNow;

        if (heldDown is { } overshoot)
        {
            _heldDownAt = Clock.PhysicsNow;
            var scale = StrainFactor(overshoot, overshoot * _handJoint!.ConnectedMassScale);
            BlendMassScales(tether: scale, held: StrainFactor(overshoot, overshoot), blend: 1);
        }
        else if (!isTooHeavy && RecoveryBlend(ref _heldDownAt) is { } recovery)
        {
            BlendMassScales(tether: 1, held: 1, recovery);
        }
        else if (gapRatio > 1)
        {
            var scale = Math.Clamp(gapRatio * gapRatio * MathF.Max(HeldBody.Mass, 1) * 100, 1, 1000);
            BlendMassScales(tether: scale, held: 1, blend: 0.8f);
        }
        else
        {
            BlendMassScales(tether: 1, held: 1, RecoveryBlend(ref _separatedAt) ?? 1);
        }
    }

    /// <summary>Called for each contact of the held object. The normal points towards the object.</summary>
    public void OnHeldObjectContact(Vector3 normal)
    {
        var stretch = Stretch;
        if (stretch.Length() < OverstretchMetres || Vector3.Dot(stretch.Normalized(), normal) >= BlockingContactDot) return;
        IsSnagged = true;
        IsSnaggedOverhead = normal.Y < BlockingContactDot;
    }

    /// <summary>True when the tether is overstretched and the magnet origin is still moving in the direction of the stretch.</summary>
    public bool IsStretchingFurther()
    {
        // The spring also stretches in every fast swing, so it only counts while snagged; otherwise only the ball joint's gap does.
        var stretch = IsSnagged ? Stretch : TargetEnd.Transform.Position - GrabPoint;
        var ahead = action._MagnetOrigin.Position - action._TetherRoot.Transform.Position;
        return stretch.Length() >= OverstretchMetres && Vector3.Dot(stretch.Normalized(), ahead) > MovingMetres;
    }

    /// <summary>Keeps an object that was caught on an obstacle from shooting off when it comes free.</summary>
    public void LimitCatchUpSpeed()
    {
        IsSnagged &= Stretch.Length() >= OverstretchMetres;
        if (IsSnagged) ClampVelocities(CatchUpSpeed);
    }

    /// <summary>Both joints may break in the same step. The second one must not end the next grab, or none.</summary>
    static void Remove(Joint? joint)
    {
        joint?.Broke = null;
        joint?.Destroy();
    }

    void EndSettling()
    {
        _settleTimer = null;
        SetBreakLimits();
    }

    void SetBreakLimits()
    {
        (_handJoint!.BreakForce, _handJoint.BreakTorque) = _isUnbreakable ? Unbreakable : (_params.HandBreakForce, _params.HandBreakTorque);
        (_targetJoint!.BreakForce, _targetJoint.BreakTorque) =
            _isUnbreakable || _settleTimer is { IsDone: false } ? Unbreakable : (_params.TargetBreakForce, _params.TargetBreakTorque);
    }

    void SetRigActive(bool on)
    {
        action._TetherRoot.Object.SetActive(on);
        TargetEnd.Object.SetActive(on);
        action._MagnetHitEffect.Object.SetActive(on);
        action._MagnetConnectionEffect.Object.SetActive(on);
    }

    static float StrainFactor(float overshoot, float weight) => Easing.EaseInCubic(1, MathF.Max(1, weight * 100), Maths.Clamp01(overshoot));

    /// <summary>
    /// Blends the ball joint's mass scales towards these factors. 1 and 1 is the firm tether; larger values make it yield.
    /// </summary>
    void BlendMassScales(float tether, float held, float blend)
    {
        var joint = _targetJoint!;
        var firm = _grabbable!._Lv2TetherOnGrabParams.TargetConnectedMassScale;
        tether = Maths.Lerp(joint.MassScale, tether, blend);
        held = Maths.Lerp(joint.ConnectedMassScale, firm * held, blend);
        if (tether < 1.01f) tether = 1;
        if (held < firm * 1.01f) held = firm;
        joint.MassScale = tether;
        joint.ConnectedMassScale = held;
        if (tether != 1 || held != firm) ClampVelocities(YieldingSpeed);
    }

    void ClampVelocities(float maxSpeed)
    {
        TargetEnd.Velocity = TargetEnd.Velocity.ClampMagnitude(0, maxSpeed);
        HeldBody.Velocity = HeldBody.Velocity.ClampMagnitude(0, maxSpeed);
    }

    /// <summary>Returns the blend factor for a recovery that began at the given time, or null once it is complete.</summary>
    static float? RecoveryBlend(ref float since)
    {
        if (since < 0) return null;
        var blend = (Clock.PhysicsNow - since) / RecoverySeconds;
        if (blend < 1) return Easing.EaseOutCubic(0.1f, 1, blend);
        since = -1;
        return null;
    }
}
