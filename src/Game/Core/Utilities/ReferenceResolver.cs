namespace Game;

/// <summary>
/// Resolves well-known objects (player, partner and their parts) at run time, for content that can't reference them.
/// Any of them may be absent, so every method can return null.
/// </summary>
public static class ReferenceResolver
{
    public enum Type { None, Partner, Player, PartnerBow, PartnerRightWeaponHand, Fetters, PlayerLeftHandMesh, PlayerRightHandMesh }
    public enum Part { Transform, Look }

    static Player? Player => Game.Player.InstanceOrNull;
    static Partner? Partner => Game.Partner.InstanceOrNull;

    public static Animator? GetAnimator(Type type)
    {
        if (type == Type.PartnerRightWeaponHand) Log.Warning("PartnerRightWeaponHandはAnimatorを持っていません。");
        return type switch
        {
            Type.Partner => Partner?.Animator,
            Type.Player => Player?._PlayerRootAnimator,
            Type.PartnerBow => Partner?._PartnerBow?.Animator,
            Type.Fetters => Partner?._Fetters?._Animator,
            Type.PlayerLeftHandMesh => Player?._LeftHandDevice?._PlayerHand?._MeshAnimator,
            Type.PlayerRightHandMesh => Player?._RightHandDevice?._PlayerHand?._MeshAnimator,
            _ => null,
        };
    }

    public static SceneObject? GetGameObject(Type type) => GetTransform(type)?.Object;

    public static Transform? GetTransform(Type type) => type switch
    {
        Type.Partner => Partner?.Transform,
        Type.Player => Player?.Transform,
        Type.PartnerBow => Partner?._PartnerBow?.Transform,
        Type.PartnerRightWeaponHand => Partner?.CurrentModelBinding.TakeWeaponBoneRight,
        Type.Fetters => Partner?._Fetters?.Transform,
        Type.PlayerLeftHandMesh or Type.PlayerRightHandMesh => GetAnimator(type)?.Transform,
        _ => null,
    };

    public static Transform? GetTransform(Type type, Part part) => part switch
    {
        Part.Transform => GetTransform(type),
        Part.Look => GetLookTransform(type),
        _ => null,
    };

    /// <summary>The look-at target of the object.</summary>
    public static Transform? GetLookTransform(Type type) => type switch
    {
        Type.Partner => Partner?.NeckTransform,
        Type.Player => Player?.LookTransform,
        _ => GetTransform(type),
    };

    public static MeshRoot? GetMeshRoot(Type type) => IsPartner(type) ? Partner?.MeshRoot : NoRoot<MeshRoot>(type);
    public static SkeletonRoot? GetSkeletonRoot(Type type) => IsPartner(type) ? Partner?.SkeletonRoot : NoRoot<SkeletonRoot>(type);

    public static Footstep? GetFootstep(Type type) => IsPartner(type) ? Partner?.Footstep
        : NoPart<Footstep>(type, type == Type.PartnerRightWeaponHand ? "FootStep" : "Footstep");

    public static VocalizationController? GetVocalizationController(Type type) =>
        IsPartner(type) ? Partner?._VocalizationController : NoPart<VocalizationController>(type);

    public static IKManager? GetIKManager(Type type) => IsPartner(type) ? Partner?.IK : NoPart<IKManager>(type);
    public static LookAtSystem? GetLookAtSystem(Type type) => IsPartner(type) ? Partner?.LookAtSystem : NoPart<LookAtSystem>(type);

    static bool IsPartner(Type type) => type == Type.Partner;

    // Only the partner has these components; asking for them on another type is logged as a content mistake.

    static T? NoRoot<T>(Type type) where T : class
    {
        var name = type is Type.PlayerLeftHandMesh or Type.PlayerRightHandMesh ? "PlayerHandMesh" : type.ToString();
        if (type == Type.Player) Log.Info($"{name}は{typeof(T).Name}を持っていません");
        else if (Enum.IsDefined(type) && type != Type.None) Log.Info($"{name}は{typeof(T).Name}が設定されていません");
        return null;
    }

    static T? NoPart<T>(Type type, string? part = null) where T : class
    {
        if (type is >= Type.Player and <= Type.Fetters) Log.Warning($"{type}に{part ?? typeof(T).Name}はありません");
        return null;
    }
}
