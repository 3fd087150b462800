using Game.Effect;

namespace Game;

/// <summary>
/// The player: a root transform on the floor, a camera rig and two hands. Other systems reach the player through this singleton, which
/// persists across maps.
/// </summary>
[Runs(Order = StepOrder.Player)]
public sealed partial class Player : SingletonMonoBehaviour<Player>
{
    const string CameraRigResource = "System/CameraRig/CameraRigForHeadset";

    /// <summary>The camera rig's parent, and the objects attached to the rig's anchors once it is created.</summary>
    public Transform _CameraRigRoot = null!;
    public Transform? _EyeAnchorAttachRoot, _EyeAnchorSiblingRoot, _LeftControllerAnchorAttachRoot, _RightControllerAnchorAttachRoot;

    /// <summary>Unparented on wake so that they do not move with the player; destroyed with the player.</summary>
    public SceneObject[] _DetachObjects = [];

    public Body? _Rigidbody;
    public Collider? _FootCollider;
    public EyeClearance? _EyeClearance;
    public Transform? _PlayerRoot;
    public Animator? _PlayerRootAnimator;
    public PlayerWaist? _Waist;
    public PlayerHeadGesture? _HeadGesture;
    public PlayerEyeEffectManager _EyeEffect = null!;
    public AnimationEventListener? _EyeEffectAnimListener;
    public PlayerObjectDiveInControl _DiveInControl = null!;
    public TextController? _DiveInTextController;
    public PlayerPartnerBond? _PlayerPartnerBond;
    public EnemyPositionHintController? _EnemyPositionHintController;

    /// <summary>The crossfade time between sound environments (reverb), in seconds.</summary>
    public float _SoundSnapshotFadeTime = 0.5f;

    public CameraRigBase CameraRig { get; private set; } = null!;
    public Transform? LookTransform => CameraRig.Alive()?.LookTransform;
    public Transform? FaceTransform => CameraRig.Alive()?.EyeAnchor;
    public Camera? MainCamera => CameraRig.Alive()?.Camera;
    public MoveByCamera? MoveByCamera => CameraRig.Alive()?.MoveByCamera;

    public Body? Rigidbody => _Rigidbody;
    public Collider? FootCollider => _FootCollider;
    public Transform? PlayerRoot => _PlayerRoot;
    public Animator? PlayerRootAnimator => _PlayerRootAnimator;
    public PlayerWaist? Waist => _Waist;
    public PlayerHeadGesture? HeadGesture => _HeadGesture;
    public PlayerEyeEffectManager EyeEffect => _EyeEffect;
    public AnimationEventListener? EyeEffectAnimListener => _EyeEffectAnimListener;
    public PlayerObjectDiveInControl DiveInControl => _DiveInControl;
    public PlayerPartnerBond? PlayerPartnerBond => _PlayerPartnerBond;

    /// <summary>The navigation agent type that defines where the player can walk.</summary>
    public NavAgentType NavMeshSettings { get; private set; } = NavAgentType.Of(GameConst.PartnerNavMeshAgentID);
    public NavFilter NavMeshQueryFilter => new(NavMesh.AllAreas, NavMeshSettings.Id);

    public Const.SoundEnvironment CurrentSoundEnvironment { get; private set; }

    public bool PlayerPartnerBondEnabled
    {
        get => _PlayerPartnerBond is { Enabled: true };
        set => _PlayerPartnerBond?.SetEnabled(value);
    }

    /// <summary>Resets all state that the previous map may have changed.</summary>
    public void EnterMap(bool isIngame)
    {
        SetGlobalFsmVariable();
        MoveSicknessStrength = TurnSicknessStrength = 0;
        ResetHands();
        SetFunctionMaskPostProcess();
        _DiveInControl.Object.SetActive(true);
        _DiveInControl.Reset();
        _DiveInTextController?.ChangeLanguage();
        MoveByCamera?.SetEnabled(isIngame);
        if (isIngame) MoveByCamera?.AdjustCameraOffset(false);
        PlayerPartnerBondEnabled = isIngame;
        LastMoveTime = Clock.Now;
    }

    public void ExitMap()
    {
        SetSoundEnvironment(Const.SoundEnvironment.Default);
        ForcedReleaseSpirit();
        ForcedEndGrab(null, playSE: true, vibrate: true, forceResetPointer: true);
        _DiveInControl.Object.SetActive(false);
        _EnemyPositionHintController?.StopTracking();
        MoveByCamera?.SetEnabled(false);
        CameraRig.ResetCameraSettings();
        SetPlayerOptionEnabled(false);
        foreach (var hand in MenuHands) hand.Object.SetActive(false);
    }

    public void SetSoundEnvironment(Const.SoundEnvironment environment)
    {
        if (environment == CurrentSoundEnvironment) return;
        CurrentSoundEnvironment = environment;
        SoundManager.Instance.ChangeAudioMixerSnapshot(environment.ToString(), _SoundSnapshotFadeTime);
    }

    protected override void Wake()
    {
        if (!CheckInstance()) return;
        SetGlobalFsmVariable();
        SetupCameraRig();
        foreach (var it in _DetachObjects) it.Transform.SetParent(Transform.Parent);
        LinkHands();
        _DiveInControl.Object.SetActive(false);
    }

    protected override void Start()
    {
        SetPlayerFunctionMask(0);
        ListenToHealth();
    }

    protected override void Step()
    {
        StepMenuButton();
        StepVignette();
        ShowWounds();
        if (IsMoving || IsTurning) LastMoveTime = Clock.Now;
        if (AllowMove) CheckPosition();
        CheckRecenter();
    }

    protected override void OnDestroy()
    {
        StopListeningToHealth();
        foreach (var it in _DetachObjects) it.Destroy();
    }

    void SetGlobalFsmVariable() => Variables.Global.Of<SceneObject?>("PLAYER_ROOT").Value = Object;

    void SetupCameraRig()
    {
        Log.Info("## Setup CameraRig");
        CameraRig = Catalogue.Find<Template>(CameraRigResource)!.Create(_CameraRigRoot).Get<CameraRigBase>()!;
        CameraRig.ResetCameraSettings();
        _EyeAnchorAttachRoot?.SetParent(CameraRig.EyeAnchor, keepWorldPose: false);
        _EyeAnchorSiblingRoot?.SetParent(CameraRig.EyeAnchor.Parent, keepWorldPose: false);
        _LeftControllerAnchorAttachRoot?.SetParent(CameraRig.LeftControllerAnchor, keepWorldPose: false);
        _RightControllerAnchorAttachRoot?.SetParent(CameraRig.RightControllerAnchor, keepWorldPose: false);
        Log.Info("## Setup CameraRig finished");
    }
}
