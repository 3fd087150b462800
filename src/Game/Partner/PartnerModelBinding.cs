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
    public Collider[] HitColliders = [];
    public RecoverParts.PartsKindFlag DeprivedPartsCache;

    public void SetVisible(bool visible)
    {
        foreach (var renderer in Object.GetAll<Renderer>()) renderer.ForcedOff = !visible;
    }
}
