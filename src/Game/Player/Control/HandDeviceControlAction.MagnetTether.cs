using static Game.HandDevice;

namespace Game;

// Magnet: the tether rig. The tether root smoothly follows the magnet origin, and the hand tether body sits at the root or at the
// nearest wall. A spring joins it to the target tether body, and a ball joint joins that to the held object.
public sealed partial class HandDeviceControlAction
{
    /// <summary>A new ball joint is unbreakable for this long.</summary>
    const float SettleSeconds = 0.1f;

    /// <summary>How long a tether that has yielded takes to become firm again.</summary>
    const float RecoverySeconds = 4;

    /// <summary>The tether yields when the ball joint's anchors are farther apart than this.</summary>
    const float MaxJointGapMetres = 0.05f;

    /// <summary>Speed limit in m/s for the target tether and the object while the tether yields.</summary>
    const float YieldingSpeed = 3;

    /// <summary>The marker at the grab point.</summary>
    public Transform _MagnetHitEffect = null!;
    public MagnetConnectionEffect _MagnetConnectionEffect = null!;

    public SoftFollow _TetherRoot = null!;

    /// <summary>The bodies at the two ends of the spring.</summary>
    public Body _HandTether = null!, _TargetTether = null!;
    public JointSettings _JointReference;

    readonly List<Collider> _heldColliders = [];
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

    Grabbable.TetherParams CurrentTetherParams => IsLevelUpMagnet ? GrabObject!._Lv2TetherOnGrabParams : GrabObject!._TetherOnGrabParams;

    /// <summary>The grab point in world space.</summary>
    Vector3 GrabPoint => GrabObject!._Rigidbody.Transform.PointToWorld(_targetJoint!.ConnectedAnchor);

    /// <summary>Removes the break limits until <see cref="ApplyDefaultTetherParams"/> is called.</summary>
    public void SetTetherUnbreakable(Grabbable grabbable)
    {
        if (!IsGrabbing(grabbable)) return;
        _isUnbreakable = true;
        SetBreakLimits(grabbable._TetherOnGrabParams);
    }

    public void ApplyDefaultTetherParams(Grabbable grabbable)
    {
        if (!IsGrabbing(grabbable)) return;
        _isUnbreakable = false;
        ApplyTetherParams(grabbable._TetherOnGrabParams);
    }

    void ApplyTetherParams(Grabbable.TetherParams p)
    {
        ref var settings = ref _handJoint!.Settings;
        settings.LinearLimitSpring = p.HandLinearLimitSpring;
        settings.XDrive = settings.YDrive = settings.ZDrive = p.HandXYZDrive;
        _handJoint.ConnectedMassScale = p.HandConnectedMassScale;
        _targetJoint!.TwistDamper = p.TwistLimitSpringDamper;
        _targetJoint.SwingDamper = p.SwingLimitSpringDamper;
        SetBreakLimits(p);
    }

    void SetBreakLimits(Grabbable.TetherParams p)
    {
        (_handJoint!.BreakForce, _handJoint.BreakTorque) = _isUnbreakable ? Unbreakable : (p.HandBreakForce, p.HandBreakTorque);
        (_targetJoint!.BreakForce, _targetJoint.BreakTorque) =
            _isUnbreakable || _settleTimer is { IsDone: false } ? Unbreakable : (p.TargetBreakForce, p.TargetBreakTorque);
    }

    static (float Force, float Torque) Unbreakable => (float.PositiveInfinity, float.PositiveInfinity);

    void CreateTether(Grabbable grabbable, in RayHit hit)
    {
        var body = grabbable._Rigidbody;
        SetRigActive(true);
        _MagnetOrigin.Position = hit.Point;
        _TetherRoot.Transform.Pose = _MagnetOrigin.Pose;
        _HandTether.Transform.LocalPose = Pose.Identity;
        _TargetTether.Transform.SetPose(hit.Point, Quaternion.Identity);
        _TargetTether.Mass = body.Mass;
        _TargetTether.Reset(resetCenterOfMass: true, resetInertiaTensor: true);
        _markerRotation = body.Transform.Rotation.Inverse() * Maths.LookRotation(-hit.Normal);

        _handJoint = JointUtils.CreateConfigurableJoint(_HandTether.Object, _TargetTether, template: _JointReference);
        _handJoint.ConnectedAnchor = Vector3.Zero;
        _targetJoint = JointUtils.CreateBallJoint(_TargetTether.Object, body);
        _targetJoint.ConnectedAnchor = body.Transform.PointToLocal(hit.Point);
        _targetJoint.ConnectedMassScale = CurrentTetherParams.TargetConnectedMassScale;
        _handJoint.Broke = _targetJoint.Broke = _ => EndGrab(isBreak: true);
        _isUnbreakable = false;
        _settleTimer = Timers.After(this, SettleSeconds, EndSettling);
        ApplyTetherParams(CurrentTetherParams);

        _objectInTetherSpace = _TargetTether.Transform.PointToLocal(body.Transform.Position);
        body.Object.GetAll(inactive: false, _heldColliders);
        foreach (var collider in _heldColliders) Timers.Run(collider, IgnorePlayerCollision(grabbable, collider));
        _MagnetConnectionEffect.SetLevelUp(IsLevelUpMagnet);
        UpdateTetherVisuals();
    }

    void EndSettling()
    {
        _settleTimer = null;
        SetBreakLimits(CurrentTetherParams);
    }

    void DestroyTether()
    {
        _settleTimer?.Stop();
        _handJoint?.Destroy();
        _targetJoint?.Destroy();
        _handJoint = null;
        _targetJoint = null;
        _heldColliders.Clear();
        _heldDownAt = _separatedAt = -1;
        SetRigActive(false);
    }

    /// <summary>
    /// Disables collision between the player and a held collider, which would otherwise get caught behind the player in a swing.
    /// Collision returns once the object is released and no longer overlaps the player.
    /// </summary>
    static IEnumerator<Wait> IgnorePlayerCollision(Grabbable grabbable, Collider collider)
    {
        var foot = Player.Instance._FootCollider!;
        Physics.IgnorePair(foot, collider);
        try
        {
            do yield return Wait.Frame;
            while (grabbable.IsBeingGrabbed || Physics.Penetration(foot, collider, out _, out _));
        }
        finally
        {
            Physics.IgnorePair(foot, collider, false);
        }
    }

    void SetRigActive(bool on)
    {
        _TetherRoot.Object.SetActive(on);
        _TargetTether.Object.SetActive(on);
        _MagnetHitEffect.Object.SetActive(on);
        _MagnetConnectionEffect.Object.SetActive(on);
    }

    void UpdateTetherVisuals()
    {
        _MagnetHitEffect.SetPose(GrabPoint, GrabObject!._Rigidbody.Transform.Rotation * _markerRotation);
        var middle = (_HandTether.Transform.Position + _TargetTether.Transform.Position) / 2;
        _MagnetConnectionEffect.UpdateConnection(Device._Tip.Position, middle, GrabPoint);
    }

    /// <summary>
    /// Controls the tether's strength through the ball joint's mass scales. Normally the target tether drags the object along; when the
    /// object can't follow, the tether yields instead, and then recovers gradually.
    /// </summary>
    protected override void PhysicsStep()
    {
        if (!IsGrabbingAnything || IsPaused) return;
        if (IsPartnerHoldingHand != IsLevelUpMagnet && !ChangeLevel()) return;

        LimitCatchUpSpeed();
        var heldDown = LimitHeavyObject();
        var gapRatio = Vector3.Distance(_TargetTether.Transform.Position, GrabPoint) / MaxJointGapMetres;
        if (gapRatio > 1) _separatedAt = Clock.PhysicsNow;

        if (heldDown is { } overshoot)
        {
            _heldDownAt = Clock.PhysicsNow;
            var scale = StrainFactor(overshoot, overshoot * _handJoint!.ConnectedMassScale);
            BlendMassScales(tether: scale, held: StrainFactor(overshoot, overshoot), blend: 1);
        }
        else if (!IsTooHeavy && RecoveryBlend(ref _heldDownAt) is { } recovery)
        {
            BlendMassScales(tether: 1, held: 1, recovery);
        }
        else if (gapRatio > 1)
        {
            var scale = Math.Clamp(gapRatio * gapRatio * MathF.Max(GrabObject!._Rigidbody.Mass, 1) * 100, 1, 1000);
            BlendMassScales(tether: scale, held: 1, blend: 0.8f);
        }
        else
        {
            BlendMassScales(tether: 1, held: 1, RecoveryBlend(ref _separatedAt) ?? 1);
        }
    }

    static float StrainFactor(float overshoot, float weight) => Easing.EaseInCubic(1, MathF.Max(1, weight * 100), Maths.Clamp01(overshoot));

    /// <summary>
    /// Blends the ball joint's mass scales towards these factors. 1 and 1 is the firm tether; larger values make it yield.
    /// </summary>
    void BlendMassScales(float tether, float held, float blend)
    {
        var joint = _targetJoint!;
        var firm = GrabObject!._Lv2TetherOnGrabParams.TargetConnectedMassScale;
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
        _TargetTether.Velocity = _TargetTether.Velocity.ClampMagnitude(0, maxSpeed);
        GrabObject!._Rigidbody.Velocity = GrabObject._Rigidbody.Velocity.ClampMagnitude(0, maxSpeed);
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
