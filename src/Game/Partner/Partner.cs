namespace Game;

/// <summary>The one whom the player escorts.</summary>
public sealed partial class Partner : SingletonMonoBehaviour<Partner>
{
    [Flags]
    public enum SoundFunctions { Fetters = 1, Footstep = 2, Clothes = 4 }

    /// <summary>The remarks that she keeps to herself.</summary>
    [Flags]
    public enum FlavorMask { FettersReaction = 1, NoOperation = 2 }

    /// <summary>How far in front of her the fetters lie when no place is given for them, in metres.</summary>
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

    /// <summary>Puts her somewhere, with the fetters in front of her.</summary>
    public void Teleport(Vector3 position, Quaternion rotation) =>
        Teleport(position, rotation, position + rotation.Forward() * FettersDistance, rotation);

    public void Teleport(Vector3 partnerPosition, Quaternion partnerRotation, Vector3 fettersPosition, Quaternion fettersRotation)
    {
        Transform.SetPose(partnerPosition, partnerRotation);
        if (_Fetters.Alive() is not { } fetters) return;
        fetters.Transform.SetPose(fettersPosition, fettersRotation);
        fetters.SetEnableKinematic(true);
    }

    /// <summary>Turns her model, the fetters and their chain invisible.</summary>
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

    /// <summary>Who turns it off must turn it on again.</summary>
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

    /// <summary>Shows these parts of her as taken away, and all others as her own.</summary>
    public void InitializeRecoverPartsToDeprived(PartnerModelBinding.RecoverParts.PartsKindFlag parts) => CurrentModelBinding.DeprivedPartsCache = parts;
}
