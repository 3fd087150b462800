namespace Game;

// Her current model, and switching it for another costume.
public sealed partial class Partner
{
    /// <summary>The model in the default costume, which is part of her object.</summary>
    public PartnerModelBinding DefaultModelBinding = null!;

    /// <summary>The models in the other costumes; one is instantiated while she wears it.</summary>
    public Dictionary<Const.CostumeType, Template> _ModelBindings = [];

    /// <summary>The chain link that is attached to her model.</summary>
    public Transform _ConnectChain = null!;

    /// <summary>Hides her while the player's head is inside her.</summary>
    public DiveInObject _DiveInObject = null!;
    public IgnoreCollisionController _IgnoreCollisionController = null!;

    public EyeJitterController.JitterParameters _DefaultEyeJitterParams = new(new(0.3f, 1.2f), new(0.8f, 2.5f), 1.5f, 2);

    PartnerModelBinding? _model;
    Collider[]? _defaultIgnoredColliders;

    public event Action? OnCostumeChanged;

    public PartnerModelBinding CurrentModelBinding => _model ?? DefaultModelBinding;
    public AnimatorController? DefaultAnimatorController { get; private set; }
    public EyeJitterController.JitterParameters CurrentEyeJitterParams { get; private set; }
    public Const.CostumeType Costume => CurrentModelBinding.Type;

    public Animator Animator => CurrentModelBinding.Animator;
    public AnimationEventListener AnimEventListener => CurrentModelBinding.AnimEventListener;
    public Transform HeadTransform => CurrentModelBinding.HeadTransform;
    public Transform NeckTransform => CurrentModelBinding.NeckTransform;
    public Transform TorsoTransform => CurrentModelBinding.TorsoTransform;
    public SkeletonRoot SkeletonRoot => CurrentModelBinding.SkeletonRoot;
    public MeshRoot MeshRoot => CurrentModelBinding.MeshRoot;
    public IKManager IK => CurrentModelBinding.IK;
    public LocomotionAgent LocoAgent => CurrentModelBinding.LocoAgent;
    public ShortLocomotionAgent ShortLocoAgent => CurrentModelBinding.ShortLocoAgent;
    public SpringManager? SpringManager => CurrentModelBinding.SpringManager;
    public IReadOnlyList<Cloth> Clothes => CurrentModelBinding.Clothes;
    public Footstep? Footstep => CurrentModelBinding.Footstep;

    /// <summary>Changing to another costume resets her.</summary>
    public void SetCostume(int costumeId, bool keepMasks)
    {
        var isKnown = costumeId >= 0 && costumeId < Const.CostumeTypeCount;
        if (!isKnown) Log.Warning($"CostumeID {costumeId} は存在しません。デフォルト衣装を設定します。");
        SetModelBinding(isKnown ? (Const.CostumeType)costumeId : Const.CostumeType.Default, keepMasks);
        UpdateDiveInObjectSettings();
        UpdateIgnoreCollisionSettings();
    }

    /// <summary>Swaps in another animator controller; null restores the default.</summary>
    public void OverrideAnimatorController(AnimatorController? controller)
    {
        ResetIK();
        SetController(controller ?? DefaultAnimatorController);
        _damage.ShowHealth();
    }

    /// <summary>Shows the given body parts as taken away and all others as recovered.</summary>
    public void InitializeRecoverPartsToDeprived(PartnerModelBinding.RecoverParts.PartsKindFlag parts) =>
        CurrentModelBinding.ChangeRecoverPartsState(parts, recover: false, inverseOther: true);

    public void RestoreEyeJitterParams() => SetEyeJitterParams(_DefaultEyeJitterParams);

    public void SetEyeJitterParams(EyeJitterController.JitterParameters parameters)
    {
        CurrentEyeJitterParams = parameters;
        foreach (var jitter in CurrentModelBinding.EyeJitterControllers) jitter.SetJitterParam(parameters);
    }

    public void UpdateDiveInObjectSettings()
    {
        _DiveInObject.SetRendererList([.. CurrentModelBinding.Object.GetAll<Renderer>()], reset: false);
        foreach (var part in CurrentModelBinding.DiveInObjects) part.SetOtherRendererListReference(_DiveInObject);
    }

    public void UpdateIgnoreCollisionSettings()
    {
        _defaultIgnoredColliders ??= _IgnoreCollisionController._Colliders;
        _IgnoreCollisionController.SetColliders([.. _defaultIgnoredColliders, .. CurrentModelBinding.DiveInObjectColliders]);
        // The player doesn't shove her about.
        foreach (var collider in (Collider?[])[Player.Instance.DiveInControl.Collider, Player.Instance.FootCollider])
            if (collider != null) Physics.IgnorePair(collider, _PhysicsCollider);
    }

    void SetModelBinding(Const.CostumeType type, bool keepMasks)
    {
        var previous = _model;
        if (previous?.Type == type) return;

        var isDefault = type == Const.CostumeType.Default;
        var controller = previous?.Animator.Controller;
        // Her commands end while the model they were using is still there.
        if (previous != null) AI.Reset();
        SetHide(false);
        DefaultModelBinding.Object.SetActive(isDefault);
        var model = _model = isDefault ? DefaultModelBinding : _ModelBindings[type].Create(Transform).Get<PartnerModelBinding>()!;
        model.Initialize();
        // The arrows hang in the old model's quiver, and would be destroyed with it.
        BindBow(model);
        if (previous != DefaultModelBinding) previous?.Object.Destroy();
        if (controller != null) SetController(controller);

        model.LocoAgent.Logger = Logger;
        model.IK.Logger = Logger;
        _VocalizationController.SetSoundAgent(model.VoiceSoundAgent);
        _VocalizationController.SetLipMotionPlayer(model.LipMotionPlayer);
        _VocalizationController.SetRandomLipSync(model.RandomLipSync);
        LookAtSystem.SetReference(model.IK);
        SetEyeJitterParams(CurrentEyeJitterParams);
        if (_ConnectChain.Object.Get<Body>() is { } link) model.FettersChainJoint.ConnectedBody = link;
        else Log.Error("鎖にRigidbodyを設定してください");
        if (previous != null) InitializeRecoverPartsToDeprived(previous.DeprivedPartsCache);

        Reset(keepMasks);
        OnCostumeChanged?.Invoke();
        Logger.Info?.Invoke($"衣装を設定します。衣装 => {type}");
    }

    void ResetIK()
    {
        IK.ResetAll();
        CurrentModelBinding.LookAtIKWeightManager.ResetWeights();
        LookAtSystem.UpdateLookAtTarget();
    }

    void SetController(AnimatorController? controller)
    {
        Animator.Controller = controller;
        Animator.Rebind();
        CurrentModelBinding.AnimatorParameters.SetAnimator(Animator, forceUpdate: true);
        CurrentModelBinding.RandomLipSync?.SetAnimator(Animator);
    }
}
