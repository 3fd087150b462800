namespace Game;

// The chain between the fetters and the partner: its links, visibility and sounds.
public sealed partial class Fetters
{
    public enum ChainSoundType { Normal, Event }

    /// <summary>The chain rattles at random intervals, in seconds, while its links move faster than the threshold, in m/s.</summary>
    public sealed record ChainSoundSetting(float ChainMoveVelocityThreshold, GroupId ChainSE,
        (float Min, float Max) ChainSoundVolumeRange, (float Min, float Max) ChainSoundIntervalTimeRange);

    static readonly NameHash ParamChainForcedReset = "ForcedReset";

    public Transform _ChainRoot = null!;
    public MeshRoot? _ChainsMeshRoot;
    public Animator? ChainAnimator;

    /// <summary>The joint that ties the chain to the fetters. A cut-scene may undo it; a reset ties it again.</summary>
    public Joint? _ConnectedChainJoint;

    /// <summary>Indexed by <see cref="ChainSoundType"/>.</summary>
    public ChainSoundSetting[] _ChainSoundSettings = [];

    /// <summary>Impacts on these layers are heard above the first speed, and at full volume from the second, in m/s.</summary>
    public int _HitSoundLayerMask;
    public float _HitSoundVelocityThreshold, _HitSoundMaxVelocity = 1;

    Body? _chainAnchor;
    float _secondsToNextRattle;

    public event Action<Collision>? OnCollisionMoveHit;

    /// <summary>The links, from the fetters to her ankle.</summary>
    public IReadOnlyList<Body> Chains => field ??= _ChainRoot.Object.GetAll<Body>();
    public ChainSoundType ChainSound { get; private set; }
    public bool IsEnableSound { get; private set; } = true;
    public bool VisibleChain { get; private set; } = true;

    ChainSoundSetting CurrentChainSoundSetting => _ChainSoundSettings[(int)ChainSound];

    public void ChangeChainSoundSetting(ChainSoundType type) => ChainSound = type;

    public void SetEnableSound(bool enable)
    {
        IsEnableSound = enable;
        _secondsToNextRattle = 0;
    }

    public void SetVisibleFettersAndChains(bool visible)
    {
        if (_FettersMeshRenderer != null)
            foreach (var renderer in _FettersMeshRenderer.Object.GetAll<Renderer>()) renderer.ForcedOff = !visible;
        SetChainVisible(visible);
    }

    /// <summary>A hidden chain is also silent.</summary>
    public void SetChainVisible(bool visible)
    {
        if (_ChainsMeshRoot == null || visible == VisibleChain) return;
        VisibleChain = visible;
        _ChainsMeshRoot.SetRenderersVisible(visible);
        SetEnableSound(visible);
    }

    /// <summary>Lays the chain out at rest between its two ends.</summary>
    public void ResetChains()
    {
        if (_chainAnchor == null) return;
        var from = _chainAnchor.Transform.Position;
        var to = Partner.CurrentModelBinding.FettersChainJoint.Transform.Position;
        for (var i = 0; i < Chains.Count; i++)
        {
            Chains[i].Transform.SetPose(Vector3.Lerp(from, to, (i + 0.5f) / Chains.Count), Maths.LookRotation(to - from));
            Chains[i].Reset();
        }
    }

    protected override void PhysicsStep()
    {
        if (!IsEnableSound || !_ChainRoot.Object.Active) return;
        _secondsToNextRattle -= Clock.Step;
        if (_secondsToNextRattle > 0) return;

        var sum = Vector3.Zero;
        for (var i = 0; i < Chains.Count; i++) sum += Chains[i].Velocity;
        var setting = CurrentChainSoundSetting;
        if (sum.Length() / Chains.Count <= setting.ChainMoveVelocityThreshold) return;

        var volume = Rng.Range(setting.ChainSoundVolumeRange.Min, setting.ChainSoundVolumeRange.Max);
        SoundManager.Instance.Play3D(setting.ChainSE.GetRandom(), Chains[Rng.Range(0, Chains.Count)].Transform.Pose, volume);
        _secondsToNextRattle = Rng.Range(setting.ChainSoundIntervalTimeRange.Min, setting.ChainSoundIntervalTimeRange.Max);
    }

    protected override void OnCollisionEnter(Collision collision)
    {
        if (!IsEnableSound || (_HitSoundLayerMask & 1 << collision.Other.Object.Layer) == 0) return;
        var speed = collision.RelativeVelocity.Length();
        if (speed > _HitSoundVelocityThreshold)
            SoundManager.Instance.Play3D(CurrentChainSoundSetting.ChainSE.GetRandom(), Transform.Pose,
                Maths.Clamp01(speed / _HitSoundMaxVelocity));
        OnCollisionMoveHit?.Invoke(collision);
    }

    /// <summary>Undoes what a cut-scene has done to the chain.</summary>
    void RestoreChain()
    {
        if (ChainAnimator is { Enabled: true } animator)
        {
            animator.SetTrigger(ParamChainForcedReset);
            animator.Step(0);
            animator.Rebind();
            animator.Step(0);
            animator.Enabled = false;
        }
        _ConnectedChainJoint?.ConnectedBody = _chainAnchor;
        ResetChains();
    }
}
