/*
 * Joins the voice parts to the vocalization controller at start, and answers for the model's mesh
 * root, animator and bones through its getters.
 */
namespace Game;

/// <summary>The hub on the Rival's model: its animator, bones, renderers and voice, for the boss and for cut-scenes.</summary>
public sealed class RivalModelBinding : Component, IAnimatorProxy, ITransformProxy
{
    public Animator? _Animator;
    public VocalizationController? _VocalizationController;
    public SoundAgent? _VoiceSoundAgent;
    public SkeletonRoot SkeletonRoot = null!;
    public Transform? _Sword;
    public LipMotionPlayer? _LipMotionPlayer;
    public RandomLipSync? _RandomLipSync;

    MeshRoot? _meshRoot;

    public VocalizationController? VocalizationController => _VocalizationController;

    /// <summary>
    /// Inactive children are searched too. A found root is kept, while a search that finds none is
    /// repeated at the next call.
    /// </summary>
    public MeshRoot? GetMeshRoot() => _meshRoot ??= Object.GetInChildren<MeshRoot>(inactive: true);
    public Animator? GetAnimator() => _Animator?.Controller != null ? _Animator : null;
    public Transform? GetTransform(string name) => SkeletonRoot.FindBone(name);

    protected override void Wake() => GetMeshRoot();

    protected override void Start()
    {
        // Nothing is wired unless both are set. The two lip parts may be null and are passed on as
        // they are.
        if (_VocalizationController == null || _VoiceSoundAgent == null) return;
        _VocalizationController.SetSoundAgent(_VoiceSoundAgent);
        _VocalizationController.SetLipMotionPlayer(_LipMotionPlayer);
        _VocalizationController.SetRandomLipSync(_RandomLipSync);
    }
}
