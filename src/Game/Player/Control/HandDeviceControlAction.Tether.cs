using static Game.HandDevice;

namespace Game;

// The tether itself: a spring from the hand to its end, and a ball joint from there to what is held.
public sealed partial class HandDeviceControlAction
{
    /// <summary>Seconds in which the object's joint bears anything, and in which a tether that gave way is itself again.</summary>
    const float UnbreakableTime = 0.1f, RecoveryTime = 4;

    /// <summary>A tether that leaves its object by more than this gives way.</summary>
    const float Separation = 0.05f;

    /// <summary>The top speed of a tether that gives way, and that of something heavy on its way back to the ground.</summary>
    const float YieldingSpeed = 3, SinkingSpeed = 10;

    /// <summary>Marks the point that is held.</summary>
    public Transform _MagnetHitEffect = null!;
    public MagnetConnectionEffect _MagnetConnectionEffect = null!;

    /// <summary>Follows the origin softly.</summary>
    public SoftFollow _TetherRoot = null!;

    /// <summary>Both ends of the spring.</summary>
    public Body _HandTether = null!, _TargetTether = null!;
    public JointSettings _JointReference;

    /// <summary>How far above the player's feet the magnet alone lifts what is heavy.</summary>
    public float _Lv2MagnetHeightLimit = 0.3f;

    readonly List<Collider> _heldColliders = [];
    ConfigurableJoint? _handJoint;
    BallJoint? _targetJoint;
    Routine? _toughTime;
    Freeze? _originalConstraints;
    bool _isUnbreakable;

    /// <summary>Where the object would be, seen from the tether's end.</summary>
    Vector3 _objectPlace;

    /// <summary>How the mark lies on the object.</summary>
    Quaternion _markTurn;

    /// <summary>When the tether gave way last: to something heavy, and to something caught. Below 0, it has recovered.</summary>
    float _heldDownAt = -1, _separatedAt = -1;

    Grabbable.TetherParams TetherSet => IsLevelUpMagnet ? GrabObject!._Lv2TetherOnGrabParams : GrabObject!._TetherOnGrabParams;

    /// <summary>Where the tether holds the object.</summary>
    Vector3 GrabPoint => GrabObject!._Rigidbody.Transform.PointToWorld(_targetJoint!.ConnectedAnchor);

    /// <summary>From the object to where the hand draws it.</summary>
    Vector3 Stretch => _HandTether.Transform.Position - GrabPoint;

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
        (_targetJoint!.TwistDamper, _targetJoint.SwingDamper) = (p.TwistLimitSpringDamper, p.SwingLimitSpringDamper);
        SetBreakLimits(p);
    }

    void SetBreakLimits(Grabbable.TetherParams p)
    {
        (_handJoint!.BreakForce, _handJoint.BreakTorque) = _isUnbreakable ? Unbreakable : (p.HandBreakForce, p.HandBreakTorque);
        (_targetJoint!.BreakForce, _targetJoint.BreakTorque) =
            _isUnbreakable || _toughTime is { IsDone: false } ? Unbreakable : (p.TargetBreakForce, p.TargetBreakTorque);
    }

    static (float Force, float Torque) Unbreakable => (float.PositiveInfinity, float.PositiveInfinity);

    void Tie(Grabbable grabbable, in RayHit hit)
    {
        var body = grabbable._Rigidbody;
        SetRigActive(true);
        _MagnetOrigin.Position = hit.Point;
        _TetherRoot.Transform.Pose = _MagnetOrigin.Pose;
        (_HandTether.Transform.LocalPosition, _HandTether.Transform.LocalRotation) = (Vector3.Zero, Quaternion.Identity);
        _TargetTether.Transform.SetPose(hit.Point, Quaternion.Identity);
        _TargetTether.Mass = body.Mass;
        _TargetTether.Reset(resetCenterOfMass: true, resetInertiaTensor: true);
        _markTurn = body.Transform.Rotation.Inverse() * Maths.LookRotation(-hit.Normal);

        _handJoint = JointUtils.CreateConfigurableJoint(_HandTether.Object, _TargetTether, like: _JointReference);
        _handJoint.ConnectedAnchor = Vector3.Zero;
        _targetJoint = JointUtils.CreateBallJoint(_TargetTether.Object, body);
        _targetJoint.ConnectedAnchor = body.Transform.PointToLocal(hit.Point);
        _targetJoint.ConnectedMassScale = TetherSet.TargetConnectedMassScale;
        _handJoint.Broke = _targetJoint.Broke = _ => BreakGrab();
        _isUnbreakable = false;
        _toughTime = Timers.After(this, UnbreakableTime, EndToughTime);
        ApplyTetherParams(TetherSet);

        _objectPlace = _TargetTether.Transform.PointToLocal(body.Transform.Position);
        body.Object.GetAll(inactive: false, _heldColliders);
        foreach (var collider in _heldColliders) Timers.Run(collider, PassPlayer(grabbable, collider));
        _MagnetConnectionEffect.SetLevelUp(IsLevelUpMagnet);
        ShowTether();
    }

    void EndToughTime()
    {
        _toughTime = null;
        SetBreakLimits(TetherSet);
    }

    void Untie()
    {
        _toughTime?.Stop();
        _handJoint?.Destroy();
        _targetJoint?.Destroy();
        (_handJoint, _targetJoint) = (null, null);
        _heldColliders.Clear();
        _heldDownAt = _separatedAt = -1;
        SetRigActive(false);
    }

    /// <summary>Swung round the player, it would get caught behind him. Let go inside him, it is solid as soon as it is outside.</summary>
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

    void BreakGrab() => ForcedEndGrab(GrabObject, true, true, true, true, false);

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

    // The strength of the tether. Its end is firm and drags the object along; where the object can't follow, it is the tether that gives way.
    protected override void PhysicsStep()
    {
        if (!IsGrabbingAnything || IsPaused) return;
        if (IsPartnerHelping != IsLevelUpMagnet && !ChangeLevel()) return;

        var body = GrabObject!._Rigidbody;
        var firm = GrabObject._Lv2TetherOnGrabParams.TargetConnectedMassScale;
        var (tether, held, share, isLimited) = (1f, firm, 1f, false);
        if (!GrabObject.IsLv2Grabbable || IsLevelUpMagnet)
        {
            RevertConstraints();
            share = Recover(ref _heldDownAt);
            isLimited = _heldDownAt >= 0;
        }
        else if (HoldDown(body) is >= 0 and var over)
        {
            tether = Easing.EaseInCubic(1, MathF.Max(1, over * _handJoint!.ConnectedMassScale * 100), Maths.Clamp01(over));
            held = firm * Easing.EaseInCubic(1, MathF.Max(1, over * 100), Maths.Clamp01(over));
            _heldDownAt = Clock.PhysicsNow;
            isLimited = true;
        }

        var apart = Vector3.Distance(_TargetTether.Transform.Position, GrabPoint) / Separation;
        if (apart > 1) _separatedAt = Clock.PhysicsNow;
        if (!isLimited && apart > 1) (tether, share) = (Math.Clamp(apart * apart * MathF.Max(body.Mass, 1) * 100, 1, 1000), 0.8f);
        else if (!isLimited) share = Recover(ref _separatedAt);

        SetMassScales(Maths.Lerp(_targetJoint!.MassScale, tether, share), Maths.Lerp(_targetJoint.ConnectedMassScale, held, share), firm);
    }

    void SetMassScales(float tether, float held, float firm)
    {
        tether = tether < 1.01f ? 1 : tether;
        held = held < firm * 1.01f ? firm : held;
        (_targetJoint!.MassScale, _targetJoint.ConnectedMassScale) = (tether, held);
        if (tether <= 1 && held <= firm) return;
        foreach (var body in (ReadOnlySpan<Body>)[_TargetTether, GrabObject!._Rigidbody]) body.Velocity = body.Velocity.ClampMagnitude(0, YieldingSpeed);
    }

    /// <summary>The partner has taken the player's hand, or left it: then what is held falls. False when it does.</summary>
    bool ChangeLevel()
    {
        if (IsLevelUpMagnet)
        {
            BreakGrab();
            return false;
        }
        IsLevelUpMagnet = true;
        ApplyTetherParams(TetherSet);
        _MagnetConnectionEffect.SetLevelUp(true);
        return true;
    }

    /// <summary>How far a tether that gave way at that time has recovered.</summary>
    static float Recover(ref float since)
    {
        if (since < 0) return 1;
        var share = (Clock.PhysicsNow - since) / RecoveryTime;
        if (share < 1) return Easing.EaseOutCubic(0.1f, 1, share);
        since = -1;
        return 1;
    }

    void OverwriteConstraints(Freeze more)
    {
        var body = GrabObject!._Rigidbody;
        _originalConstraints ??= body.Freeze;
        body.Freeze = _originalConstraints.Value | more;
    }

    void RevertConstraints()
    {
        if (_originalConstraints is { } original) GrabObject!._Rigidbody.Freeze = original;
        _originalConstraints = null;
    }
}
