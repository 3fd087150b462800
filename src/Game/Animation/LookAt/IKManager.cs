using PartsFloat = Game.SmoothLookAt.PartsFloat;

namespace Game;

/// <summary>A character's IK hub: smooths look-at and arm aiming, feeds their solvers, and gives access to the limb IK.</summary>
[Runs(Late = LateOrder.IKManager)]
public sealed class IKManager : Component
{
    public const string AimIKEvent = "AimIKEvent";

    public enum EffectorType { LeftHand, RightHand }
    public enum ChainType { LeftArm, RightArm }

    /// <summary>Defaults to the one on this object.</summary>
    public AnimationEventListener? _AnimationEventListener;

    /// <summary>Defaults to the one on this object.</summary>
    public AdvancedLookAtIK? _AdvancedLookAtIK;
    public AimIK? _AimIKLeft, _AimIKRight;

    /// <summary>Bones whose animated local position and scale carry weight curves.</summary>
    public Transform? FootLockWeightLocator, LookAtWeightLocator;

    /// <summary>The character's root, around which the look points swing. Defaults to this object.</summary>
    public Transform? SmoothLookAtOwner;

    public PartsFloat LookStartWeightSpeed = new(1.5f, 2.1f, 6), LookEndWeightSpeed = new(1.5f, 2.1f, 6);
    public PartsFloat LookPointSpeed = new(0.3f, 0.6f, 2.4f);
    public PartsFloat LookPointAngularSpeed = new(90, 90, 90), LookPointAngularAccel = new(90, 90, 90);
    public PartsFloat LookDelayTime = new(0.1f, 0.05f, 0);
    public float LookContinueMinTime, LookContinueMaxTime;
    public PartsFloat LookDirectionAngleMinThreshold = new(30, 30, 30), LookDirectionAngleMaxThreshold = new(120, 120, 120);
    public float _RecalcLookAtPathDistanceThreshold = 0.5f;

    FullBodyIK? _fullBody;
    Grounder? _grounder;
    SmoothAimAt? _aimLeft, _aimRight;
    bool _isInitialized;

    public event Action<Transform?>? OnLookAtTargetChangedListener;

    public SmoothLookAt SmoothLookAt { get; } = new();
    public FullBodyIK? FBBIK => Initialized()._fullBody;
    public Grounder? GrounderFBBIK => Initialized()._grounder;
    public AdvancedLookAtIK? LookAtIK => Initialized()._AdvancedLookAtIK;
    public Logger Logger { set => SmoothLookAt.Logger = value; }

    // The world poses of the feet after the last IK update.
    public Vector3 LateLeftFootPos { get; private set; }
    public Vector3 LateRightFootPos { get; private set; }
    public Quaternion LateLeftFootRot { get; private set; } = Quaternion.Identity;
    public Quaternion LateRightFootRot { get; private set; } = Quaternion.Identity;

    /// <param name="continueTime">Seconds to keep looking after the target is released; negative for a random time.</param>
    public void SetLookAtTarget(Transform? target, float continueTime) => SetLookAtTarget(target, Vector3.Zero, continueTime);

    public void SetLookAtTarget(Transform? target, Vector3 offset, float continueTime)
    {
        Initialized().SmoothLookAt.SetTarget(target, offset, continueTime);
        OnLookAtTargetChangedListener?.Invoke(target);
    }

    public void SetSubLookAtTarget(Transform? target, Vector3 offset, float rate, float continueTime) =>
        Initialized().SmoothLookAt.SetSubTarget(target, offset, rate, continueTime);

    public void ResetLookAtTarget(bool keepContinueTime) => SmoothLookAt.ResetTarget(keepContinueTime);

    /// <summary>Points an arm at the target, or releases it for null; at once, or at the next <see cref="AimIKEvent"/>.</summary>
    public void SetAimTarget(bool left, Transform? target, Vector3 offset, float transitionTime, bool waitAnimEvent)
    {
        Initialized();
        var aim = left ? _aimLeft : _aimRight;
        if (!waitAnimEvent)
        {
            aim?.SetTarget(target, offset, transitionTime);
            return;
        }
        _AnimationEventListener?.AddListener(AimIKEvent, _ =>
        {
            _AnimationEventListener.ClearListener(AimIKEvent);
            aim?.SetTarget(target, offset, transitionTime);
        });
    }

    public void ResetIK()
    {
        if (FBBIK is { } body)
        {
            body.Enabled = true;
            body.ClearEffectors();
        }
        _aimLeft?.Reset();
        _aimRight?.Reset();
    }

    public void ResetAll()
    {
        ResetIK();
        SmoothLookAt.ResetTarget(keepContinueTime: false);
    }

    public IKEffector? GetIKEffector(EffectorType effectorType) => GetFBIKChain((ChainType)effectorType)?.Effector;

    public IKLimb? GetFBIKChain(ChainType chainType) => chainType switch
    {
        ChainType.LeftArm => FBBIK?.LeftArm,
        ChainType.RightArm => FBBIK?.RightArm,
        _ => null,
    };

    /// <summary>Call after changing the look settings at run time.</summary>
    public void UpdateSmoothLookAtParameters()
    {
        SmoothLookAt.LookStartWeightSpeed = LookStartWeightSpeed;
        SmoothLookAt.LookEndWeightSpeed = LookEndWeightSpeed;
        SmoothLookAt.LookPointSpeed = LookPointSpeed;
        SmoothLookAt.LookPointAngularSpeed = LookPointAngularSpeed;
        SmoothLookAt.LookPointAngularAccel = LookPointAngularAccel;
        SmoothLookAt.LookDelayTime = LookDelayTime;
        SmoothLookAt.LookContinueMinTime = LookContinueMinTime;
        SmoothLookAt.LookContinueMaxTime = LookContinueMaxTime;
        SmoothLookAt.LookPointPath.LookDirectionAngleMinThreshold = LookDirectionAngleMinThreshold;
        SmoothLookAt.LookPointPath.LookDirectionAngleMaxThreshold = LookDirectionAngleMaxThreshold;
        SmoothLookAt.RecalcLookAtPathDistanceThresholdSqr = _RecalcLookAtPathDistanceThreshold * _RecalcLookAtPathDistanceThreshold;
    }

    protected override void Wake() => Initialized();
    protected override void OnDestroy() => _AnimationEventListener?.ClearListener(AimIKEvent);

    protected override void LateStep()
    {
        _aimLeft?.LateStep();
        _aimRight?.LateStep();
        if (_AdvancedLookAtIK is { } lookAt)
        {
            SmoothLookAt.DebugLog = lookAt.DebugLog;
            SmoothLookAt.Update(out var weight, out var point);
            lookAt.solver.SetLookPoints(weight, point);
        }
        if (_fullBody == null) return;
        (LateLeftFootPos, LateLeftFootRot) = _fullBody.LeftFoot.Bone.Pose;
        (LateRightFootPos, LateRightFootRot) = _fullBody.RightFoot.Bone.Pose;
    }

    /// <summary>Other components use the manager from their own Wake, possibly before this one's.</summary>
    IKManager Initialized()
    {
        if (_isInitialized) return this;
        _isInitialized = true;
        _fullBody = Get<FullBodyIK>();
        _AnimationEventListener ??= Get<AnimationEventListener>();
        _grounder = Get<Grounder>();
        _grounder?.Enabled = false;
        _AdvancedLookAtIK ??= Get<AdvancedLookAtIK>();
        // The solver runs before this component, so it must not start with its default weights of 1.
        _AdvancedLookAtIK?.solver.SetLookPoints(default, default);
        SmoothLookAt.Owner = SmoothLookAtOwner ?? Transform;
        UpdateSmoothLookAtParameters();
        if (_AimIKLeft != null) _aimLeft = new SmoothAimAt(_AimIKLeft);
        if (_AimIKRight != null) _aimRight = new SmoothAimAt(_AimIKRight);
        return this;
    }
}
