namespace Game;

/// <summary>References into one costume's model.</summary>
public sealed class PartnerModelBinding : Component
{
    /// <summary>A body part that can be taken from the partner and recovered.</summary>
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
