namespace Game;

/// <summary>All that the rest of the game asks of the model of one costume.</summary>
public sealed class PartnerModelBinding : Component
{
    /// <summary>A part of her body that can be taken from her and given back.</summary>
    public sealed class RecoverParts
    {
        public enum PartsKind { Foot, Arm, Heart, Eye }

        [Flags]
        public enum PartsKindFlag { Foot = 1, Arm = 2, Heart = 4, Eye = 8 }
    }

    public Transform? NeckTransform, TorsoTransform, TakeWeaponBoneRight;
    public HoldHandBone? HoldHandBone;
    public SkeletonRoot? SkeletonRoot;
    public MeshRoot? MeshRoot;
    public IKManager? IK;
    public Footstep? Footstep;
    public AnimationEventListener? AnimEventListener;
    public Collider[] HitColliders = [];
    public RecoverParts.PartsKindFlag DeprivedPartsCache;
}
