using static Game.HandDevice;

namespace Game;

// What lies between the hand and the thing that it holds. The origin is where the pointer wants the thing, and the tether's root follows it softly.
// The hand's end lies at the root or before the next wall; a spring leads from it to the target's end, and a ball joint from that to the thing.
public sealed partial class HandDeviceControlAction
{
    /// <summary>Seconds in which a new joint bears anything, and in which a tether that gave way is itself again.</summary>
    const float SettlingTime = 0.1f, RecoveryTime = 4;

    /// <summary>A tether that leaves its object by more than this gives way.</summary>
    const float Separation = 0.05f;

    /// <summary>The top speed of both its ends while it gives way.</summary>
    const float YieldingSpeed = 3;

    /// <summary>Marks the point that is held.</summary>
    public Transform _MagnetHitEffect = null!;
    public MagnetConnectionEffect _MagnetConnectionEffect = null!;

    public SoftFollow _TetherRoot = null!;

    /// <summary>Both ends of the spring.</summary>
    public Body _HandTether = null!, _TargetTether = null!;
    public JointSettings _JointReference;

    readonly List<Collider> _heldColliders = [];
    ConfigurableJoint? _handJoint;
    BallJoint? _targetJoint;
    Routine? _settling;
    bool _isUnbreakable;

    /// <summary>How the mark lies on the object.</summary>
    Quaternion _markTurn;

    /// <summary>When the tether gave way last: to something heavy, and to something caught. Below 0, it has recovered.</summary>
    float _heldDownAt = -1, _separatedAt = -1;

    Grabbable.TetherParams TetherSet => IsLevelUpMagnet ? GrabObject!._Lv2TetherOnGrabParams : GrabObject!._TetherOnGrabParams;

    /// <summary>Where the tether holds the object.</summary>
    Vector3 GrabPoint => GrabObject!._Rigidbody.Transform.PointToWorld(_targetJoint!.ConnectedAnchor);

    /// <summary>Lets it bear anything, until its values are set anew.</summary>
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
            _isUnbreakable || _settling is { IsDone: false } ? Unbreakable : (p.TargetBreakForce, p.TargetBreakTorque);
    }

    static (float Force, float Torque) Unbreakable => (float.PositiveInfinity, float.PositiveInfinity);

    void Tie(Grabbable grabbable, in RayHit hit)
    {
        var body = grabbable._Rigidbody;
        SetRigActive(true);
        _MagnetOrigin.Position = hit.Point;
        _TetherRoot.Transform.Pose = _MagnetOrigin.Pose;
        _HandTether.Transform.LocalPose = Pose.Identity;
        _TargetTether.Transform.SetPose(hit.Point, Quaternion.Identity);
        _TargetTether.Mass = body.Mass;
        _TargetTether.Reset(resetCenterOfMass: true, resetInertiaTensor: true);
        _markTurn = body.Transform.Rotation.Inverse() * Maths.LookRotation(-hit.Normal);

        _handJoint = JointUtils.CreateConfigurableJoint(_HandTether.Object, _TargetTether, like: _JointReference);
        _handJoint.ConnectedAnchor = Vector3.Zero;
        _targetJoint = JointUtils.CreateBallJoint(_TargetTether.Object, body);
        _targetJoint.ConnectedAnchor = body.Transform.PointToLocal(hit.Point);
        _targetJoint.ConnectedMassScale = TetherSet.TargetConnectedMassScale;
        _handJoint.Broke = _targetJoint.Broke = _ => LetGo(isBreak: true);
        _isUnbreakable = false;
        _settling = Timers.After(this, SettlingTime, EndSettling);
        ApplyTetherParams(TetherSet);

        _objectPlace = _TargetTether.Transform.PointToLocal(body.Transform.Position);
        body.Object.GetAll(inactive: false, _heldColliders);
        foreach (var collider in _heldColliders) Timers.Run(collider, PassPlayer(grabbable, collider));
        _MagnetConnectionEffect.SetLevelUp(IsLevelUpMagnet);
        ShowTether();
    }

    void EndSettling()
    {
        _settling = null;
        SetBreakLimits(TetherSet);
    }

    void Untie()
    {
        _settling?.Stop();
        _handJoint?.Destroy();
        _targetJoint?.Destroy();
        _handJoint = null;
        _targetJoint = null;
        _heldColliders.Clear();
        _heldDownAt = _separatedAt = -1;
        SetRigActive(false);
    }

    /// <summary>
    /// The player passes through what is held: swung round, it would get caught behind him. Let go inside him, it is solid as soon as it is outside.
    /// </summary>
    static IEnumerator<Wait> PassPlayer(Grabbable it, Collider collider)
    {
        var foot = Player.Instance._FootCollider!;
        Physics.IgnorePair(foot, collider);
        try
        {
            do yield return Wait.Frame;
            while (it.IsBeingGrabbed || Physics.Penetration(foot, collider, out _, out _));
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

    void ShowTether()
    {
        _MagnetHitEffect.SetPose(GrabPoint, GrabObject!._Rigidbody.Transform.Rotation * _markTurn);
        _MagnetConnectionEffect.UpdateConnection(Device._Tip.Position, (_HandTether.Transform.Position + _TargetTether.Transform.Position) / 2, GrabPoint);
    }

    /// <summary>
    /// The strength of the tether. Its end is firm and drags the object along; where the object can't follow, it is the tether that gives way.
    /// After that it takes its time to be itself again.
    /// </summary>
    protected override void PhysicsStep()
    {
        if (!IsGrabbingAnything || IsPaused) return;
        if (IsPartnerHelping != IsLevelUpMagnet && !ChangeLevel()) return;

        LimitCatchUpSpeed();
        var heldDown = HoldDown();
        var apart = Vector3.Distance(_TargetTether.Transform.Position, GrabPoint) / Separation;
        if (apart > 1) _separatedAt = Clock.PhysicsNow;

        if (heldDown is { } over)
        {
            _heldDownAt = Clock.PhysicsNow;
            Weigh(Strained(over, over * _handJoint!.ConnectedMassScale), Strained(over, over), share: 1);
        }
        else if (!IsTooHeavy && Recover(ref _heldDownAt) is { } freed) Weigh(1, 1, freed);
        else if (apart > 1) Weigh(Math.Clamp(apart * apart * MathF.Max(GrabObject!._Rigidbody.Mass, 1) * 100, 1, 1000), 1, share: 0.8f);
        else Weigh(1, 1, Recover(ref _separatedAt) ?? 1);
    }

    static float Strained(float over, float weight) => Easing.EaseInCubic(1, MathF.Max(1, weight * 100), Maths.Clamp01(over));

    /// <summary>
    /// Brings what its end and the object weigh against each other nearer to these factors by a share. 1 and 1 is the firm tether; above, it gives way.
    /// </summary>
    void Weigh(float tether, float held, float share)
    {
        var (joint, firm) = (_targetJoint!, GrabObject!._Lv2TetherOnGrabParams.TargetConnectedMassScale);
        tether = Maths.Lerp(joint.MassScale, tether, share);
        held = Maths.Lerp(joint.ConnectedMassScale, firm * held, share);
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

    /// <summary>How far it has recovered since it gave way at that time; none when it is itself again.</summary>
    static float? Recover(ref float since)
    {
        if (since < 0) return null;
        var share = (Clock.PhysicsNow - since) / RecoveryTime;
        if (share < 1) return Easing.EaseOutCubic(0.1f, 1, share);
        since = -1;
        return null;
    }
}
