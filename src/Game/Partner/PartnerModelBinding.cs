namespace Game;

/// <summary>Everything the partner's logic needs from one costume's model, so that a change of costume swaps it all at once.</summary>
public sealed class PartnerModelBinding : Component
{
    /// <summary>A body part that can be taken from the partner and recovered.</summary>
    public sealed class RecoverParts
    {
        public enum PartsKind { Foot, Arm, Heart, Eye }

        [Flags]
        public enum PartsKindFlag { Foot = 1, Arm = 2, Heart = 4, Eye = 8 }

        public PartsKind _Parts;
        public SceneObject?[] _DeprivedMeshes = [], _RecoveredMeshes = [];

        public static PartsKindFlag FlagOf(PartsKind part) => (PartsKindFlag)(1 << (int)part);

        public void ChangeState(bool recovered)
        {
            foreach (var mesh in _DeprivedMeshes) mesh.Alive()?.SetActive(!recovered);
            foreach (var mesh in _RecoveredMeshes) mesh.Alive()?.SetActive(recovered);
        }
    }

    /// <summary>A bone whose movement makes her clothes rustle.</summary>
    public sealed class ClothesSoundBone(Transform bone)
    {
        Vector3 _beforePosition;

        public Transform Bone => bone;

        /// <summary>The squared distance moved since <see cref="UpdateStatus"/>.</summary>
        public float DeltaPosition => Vector3.DistanceSquared(bone.Position, _beforePosition);

        public void UpdateStatus() => _beforePosition = bone.Position;
    }

    public Const.CostumeType Type;
    public Transform HeadTransform = null!, NeckTransform = null!, TorsoTransform = null!;

    public PartnerBow? PartnerBow;
    public PartnerQuiver? PartnerQuiver;

    /// <summary>The bones that hold the bow and an arrow.</summary>
    public Transform? TakeBowHandBone, TakeWeaponBoneRight;

    public SoundAgent VoiceSoundAgent = null!;
    public LipMotionPlayer? LipMotionPlayer;
    public RandomLipSync? RandomLipSync;
    public EyeJitterController[] EyeJitterControllers = [];
    public Footstep? Footstep;
    public LookAtIKWeightManager LookAtIKWeightManager = null!;
    public MoveByRootMotionCounter MoveByRootMotionCounter = null!;
    public AnimatorParameters AnimatorParameters = null!;

    /// <summary>The hand the player holds, and the two that join the player's for the cure.</summary>
    public HoldHandBone? HoldHandBone, JoinLeftHandBone, JoinRightHandBone;

    public Joint FettersChainJoint = null!;
    public Collider[] HitColliders = [], DiveInObjectColliders = [];
    public DiveInObject[] DiveInObjects = [];
    public RecoverParts[] _RecoverPartsList = [];
    public ClothesSoundBone[] ClothesSoundBones = [];
    public ClothController[] ClothControllers = [];

    public bool IsInitialized { get; private set; }

    /// <summary>The parts that are shown as taken.</summary>
    public RecoverParts.PartsKindFlag DeprivedPartsCache { get; set; }

    // Found by Initialize.
    public Animator Animator { get; private set; } = null!;
    public AnimationEventListener AnimEventListener { get; private set; } = null!;
    public IKManager IK { get; private set; } = null!;
    public LocomotionAgent LocoAgent { get; private set; } = null!;
    public ShortLocomotionAgent ShortLocoAgent { get; private set; } = null!;
    public SpringManager? SpringManager { get; private set; }
    public IReadOnlyList<Cloth> Clothes { get; private set; } = [];
    public MeshRoot MeshRoot { get; private set; } = null!;
    public SkeletonRoot SkeletonRoot { get; private set; } = null!;

    public void Initialize()
    {
        if (IsInitialized) return;
        IsInitialized = true;
        Animator = Get<Animator>()!;
        AnimEventListener = Get<AnimationEventListener>()!;
        IK = Get<IKManager>()!;
        LocoAgent = Get<LocomotionAgent>()!;
        ShortLocoAgent = Get<ShortLocomotionAgent>()!;
        SpringManager = Get<SpringManager>();
        Clothes = Object.GetAll<Cloth>();
        MeshRoot = Object.GetInChildren<MeshRoot>(inactive: true)!;
        MeshRoot.RendererCacheProcess();
        SkeletonRoot = Object.GetInChildren<SkeletonRoot>(inactive: true)!;
        AnimatorParameters.SetAnimator(Animator, forceUpdate: false);
    }

    /// <summary>
    /// Shows the given parts as recovered or taken and, with <paramref name="inverseOther"/>, all others as the opposite.
    /// </summary>
    public void ChangeRecoverPartsState(RecoverParts.PartsKindFlag parts, bool recover, bool inverseOther)
    {
        foreach (var part in _RecoverPartsList)
        {
            var flag = RecoverParts.FlagOf(part._Parts);
            var isNamed = parts.HasFlag(flag);
            if (!isNamed && !inverseOther) continue;

            var isRecovered = recover == isNamed;
            part.ChangeState(isRecovered);
            DeprivedPartsCache = isRecovered ? DeprivedPartsCache & ~flag : DeprivedPartsCache | flag;
        }
    }
}
