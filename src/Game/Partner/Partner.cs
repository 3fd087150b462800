namespace Game;

/// <summary>The character the player escorts.</summary>
public sealed partial class Partner : SingletonMonoBehaviour<Partner>
{
    [Flags]
    public enum SoundFunctions { Fetters = 1, Footstep = 2, Clothes = 4 }

    /// <summary>Flavour remarks to suppress.</summary>
    [Flags]
    public enum FlavorMask { FettersReaction = 1, NoOperation = 2 }

    /// <summary>Default distance of the fetters in front of her, in metres.</summary>
    const float FettersDistance = 1.2f;

    public Fetters? _Fetters;
    public PartnerBow? _PartnerBow;
    public VocalizationController? _VocalizationController;
    public PartnerModelBinding CurrentModelBinding = null!;
    public PartnerAI AI = null!;
    public PartnerTalkController BackgroundTalkController = null!;
    public KidnappingSystem KidnappingSystem = null!;
    public JoinHandCure JoinHandCure = null!;
    public LookAtSystem? LookAtSystem;
    public Body? Rigidbody;
    public Collider? PhysicsCollider;
    public IgnoreCollisionController? _IgnoreCollisionController;

    int _turnToPlayerDisabled;

    public bool CanLookAtPlayer = true, EnablePlayerDamageSyncReaction = true;

    public Fetters? Fetters => _Fetters;
    public VocalizationController? VocalizationController => _VocalizationController;
    public bool IsKidnapping => KidnappingSystem.IsKidnapping;
    public Transform? NeckTransform => CurrentModelBinding.NeckTransform;
    public Transform? TorsoTransform => CurrentModelBinding.TorsoTransform;
    public SkeletonRoot? SkeletonRoot => CurrentModelBinding.SkeletonRoot;
    public MeshRoot? MeshRoot => CurrentModelBinding.MeshRoot;
    public IKManager? IK => CurrentModelBinding.IK;
    public Footstep? Footstep => CurrentModelBinding.Footstep;

    public SoundFunctions CurrentSoundMask { get; private set; }
    public FlavorMask CurrentFlavorMask { get; private set; }
    public Const.CostumeType Costume { get; private set; }

    public void EnterMap(bool isIngame)
    {
        Reset(keepMasks: false);
        AI.Enabled = isIngame;
    }

    public void ExitMap()
    {
        KidnappingSystem.ForceResetKidnappingEvent(enabled: false, lockEnabled: false);
        AI.ForceCancelAllChains(immediately: true);
        AI.Enabled = false;
        Reset(keepMasks: false);
    }

    public void Reset(bool keepMasks)
    {
        Variables.Global.Of<SceneObject?>("PARTNER_ROOT").Value = Object;
        Variables.Global.Of<Animator?>("PARTNER_ANIMATOR").Value = Animator;
        SetHide(false);
        OfferedHands = Offer.None;
        ForceIdle(stopWithLocomotion: false);
        _Fetters?.EnablePointable(blackMode: true);
        EnablePlayerDamageSyncReaction = true;
        if (keepMasks) return;
        SetSoundMask(0);
        SetFlavorMask(0);
    }

    /// <summary>Teleports her, with the fetters in front of her.</summary>
    public void Teleport(Vector3 position, Quaternion rotation) =>
        Teleport(position, rotation, position + rotation.Forward() * FettersDistance, rotation);

    public void Teleport(Vector3 partnerPosition, Quaternion partnerRotation, Vector3 fettersPosition, Quaternion fettersRotation)
    {
        Transform.SetPose(partnerPosition, partnerRotation);
        if (_Fetters.Alive() is not { } fetters) return;
        fetters.Transform.SetPose(fettersPosition, fettersRotation);
        fetters.SetEnableKinematic(true);
    }

    /// <summary>Hides or shows her model, the fetters and the chain.</summary>
    public void SetHide(bool hide)
    {
        MeshRoot?.SetRenderersVisible(!hide);
        SetFettersChainVisible(!hide);
    }

    public void SetFettersChainVisible(bool visible) => _Fetters?.MeshRoot?.SetRenderersVisible(visible);

    public void SetEnableHitCollider(bool enable)
    {
        foreach (var collider in CurrentModelBinding.HitColliders) collider.Enabled = enable;
    }

    /// <summary>Reference-counted: every disable needs a matching enable.</summary>
    public void SetTurnToPlayerEnabled(bool enabled) => _turnToPlayerDisabled = Math.Max(_turnToPlayerDisabled + (enabled ? -1 : 1), 0);

    public void SetCostume(int costumeId, bool keepMasks)
    {
        Costume = (Const.CostumeType)costumeId;
        Reset(keepMasks);
    }

    public void SetSoundMask(SoundFunctions mask) => CurrentSoundMask = mask;
    public void AddSoundMask(SoundFunctions mask) => SetSoundMask(CurrentSoundMask | mask);
    public void RemoveSoundMask(SoundFunctions mask) => SetSoundMask(CurrentSoundMask & ~mask);
    public void SetFlavorMask(FlavorMask mask) => CurrentFlavorMask = mask;

    /// <summary>Shows the given body parts as taken away and all others as normal.</summary>
    public void InitializeRecoverPartsToDeprived(PartnerModelBinding.RecoverParts.PartsKindFlag parts) =>
        CurrentModelBinding.DeprivedPartsCache = parts;
}
