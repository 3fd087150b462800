namespace Game;

/// <summary>The partner's state of health as far as it affects her gait.</summary>
public enum PartnerCondition { Normal }

/// <summary>
/// The character the player escorts. She acts only through her command queue; this component ties her parts together and resets them
/// for each map.
/// </summary>
[Runs(Order = StepOrder.Partner, Wake = 100)]
public sealed partial class Partner : SingletonMonoBehaviour<Partner>
{
    /// <summary>How many metres she may be from the fetters.</summary>
    public const float ChainLimitDistance = 1.8f;
    public const string ThreatCommandChainName = "ThreatAction";

    const float EarshotMetres = 12;

    public static class CommandPriority
    {
        public const int MountFetters = 100;
        public const int DeathAction = 100;
        public const int DamageAction = 20;
        public const int SpiritReaction = 15;
        public const int JoinHandCure = 13;
        public const int EventAction = 12;
        public const int TalkAction = 10;
        public const int ThreatAction = 8;
        public const int DialogActionCallPlayer = 5;
        public const int TurnToPlayer = 1;
    }

    public Fetters _Fetters = null!;
    public VocalizationController _VocalizationController = null!;
    public VoicePlayListPlayer _VoicePlayListPlayer = null!;
    public JoinHandCure _JoinHandCure = null!;
    public PartnerThreatController _ThreatController = null!;
    public KidnappingSystem _KidnappingSystem = null!;
    public CapsuleCollider _PhysicsCollider = null!;
    public MoveSettingMatrixSO MoveSettingMatrix = null!;

    /// <summary>Her line when the player takes a hand away.</summary>
    public GroupId? _RemoveHandVoiceId;

    /// <summary>The accumulated pull that frees her from an absorption, and the share of it that is left after a frame without.</summary>
    public float CancelAbsorbPullPower = 70, PullPowerDownRate = 0.96f;
    public float AbsorbingVoiceFirstDelayTime = 2, AbsorbingVoiceIntervalTime = 5;

    PartnerCommandThreat? _threatCommand;

    public Partner()
    {
        _damage = new PartnerDamageReactions(this);
        _idle = new PartnerIdleBehaviour(this);
        _clothesSound = new PartnerClothesSound(this);
        _riding = new PartnerRideReactions(this);
        HandRequest = new HandRequest(this);
    }

    public PartnerAI AI { get; private set; } = null!;
    public Body Rigidbody { get; private set; } = null!;
    public Logger Logger { get; } = Logger.Default;
    public PartnerTalkController BackgroundTalkController { get; set; } = null!;
    public LookAtSystem LookAtSystem { get; set; } = null!;
    public PartnerCondition MoveCondition { get; set; }
    public bool IsGimmickOperating { get; private set; }

    public GameHealth GameHealth => GameManager.Instance.GameHealth;
    public Fetters Fetters => _Fetters;
    public VocalizationController VocalizationController => _VocalizationController;
    public VoicePlayListPlayer VoicePlayListPlayer => _VoicePlayListPlayer;
    public JoinHandCure JoinHandCure => _JoinHandCure;
    public PartnerThreatController ThreatController => _ThreatController;
    public KidnappingSystem KidnappingSystem => _KidnappingSystem;
    public CapsuleCollider PhysicsCollider => _PhysicsCollider;
    public float PhysicsColliderRadius => _PhysicsCollider.Radius;
    public bool IsKidnapping => _KidnappingSystem.IsKidnapping;

    /// <summary>The goal on which her fetters are locked.</summary>
    public HoldHandStage? HandStage { get; internal set; }

    /// <summary>The goal to which the player has come without setting her fetters down there.</summary>
    public HoldHandStage? MissedAt { get; internal set; }

    /// <summary>Whether she is near enough to explain something to the player. From farther away she can only call.</summary>
    public bool IsInEarshot => Vector3.Distance(Transform.Position, Player.Instance.Transform.Position) < EarshotMetres;

    /// <summary>True while a scripted scene controls her.</summary>
    public bool IsActiveEventMode => EventCommand != null;

    PartnerCommandEvent? EventCommand => AI.CurrentCommand is PartnerCommandEvent { ModeEnable: true } command ? command : null;

    public void RequestDisableEventMode() => EventCommand?.ModeEnable = false;
    public void ClearEventModeCancelSettings() => EventCommand?.CancelEventClearFlag = true;

    /// <summary>She doesn't turn to the player while she operates a gimmick.</summary>
    public void SetGimmickOperating(bool isOperating)
    {
        IsGimmickOperating = isOperating;
        if (isOperating) _idle.StopTurning();
    }

    public void SetAIEnabled(bool enabled) => AI.Enabled = enabled;

    public void SetEnableJoinCure(bool enable)
    {
        if (!enable) _JoinHandCure.CancelJoinCureCommand();
        _JoinHandCure.Enabled = enable;
        Logger.Info?.Invoke($"手つなぎ回復を{(enable ? "有効" : "無効")}にしました");
    }

    /// <summary>Starts a voice playlist. Without one, whatever she is saying goes on.</summary>
    public void PlayVoices(VoicePlayListSO? voices)
    {
        if (voices != null) _VoicePlayListPlayer.Play(voices);
    }

    /// <summary>Starts a talk of the voice-action table in the background. Returns false if she can't say it now.</summary>
    public bool PlayTalk(string? id, bool lookHighPriority, Action<bool>? onEndTalk, PartnerTalkController.Functions functions,
        int priority, ScreenText text, string? subject = null)
    {
        if (string.IsNullOrEmpty(id) || !BackgroundTalkController.EnableTalk || !text.IsTrue) return false;
        if (GameManager.Instance.VoiceActionSO.TryGet(id, out var talk))
        {
            var performance = talk.On(text, subject);
            return BackgroundTalkController.StartTalk(performance, onEndTalk, lookHighPriority, functions, voiceIndex: 0, priority);
        }
        Log.Warning($"VoiceActionSOに該当データがありません = [{id}]");
        return false;
    }

    public void EnterMap(bool isIngame)
    {
        Reset(keepMasks: false);
        SetAIEnabled(isIngame);
        _Fetters.EnterMap(isIngame);
    }

    /// <summary>Ends whatever she is doing and leaves her standing idle beside the fetters.</summary>
    public void Reset(bool keepMasks)
    {
        Variables.Global.Of<SceneObject?>("PARTNER_ROOT").Value = Object;
        Variables.Global.Of<SceneObject?>("PARTNER_ANIMATOR").Value = Animator.Object;
        SetHide(false);
        _PhysicsCollider.Enabled = true;
        ApplyDismountSettings();
        ResetIK();
        ResetDynamics();
        if (!AI.IsIdle) AI.Reset();

        BackgroundTalkController.EndTalk("Reset", forceStopVoice: false);
        BackgroundTalkController.SetEnable(true, forceEndTalk: true, "Disable");
        BackgroundTalkController.SetEnableGimmickControlSettings(false);

        RemoveAllParentConstraints();
        ForceIdle(stopWithLocomotion: false);
        _Fetters.Object.SetActive(true);
        _Fetters.Reset();
        _riding.Reset();
        SetFettersChainVisible(true);
        // A kept sound mask is applied again, because a new costume brings its own footsteps.
        SetSoundMask(keepMasks ? CurrentSoundMask : DefaultSoundMask);
        if (!keepMasks) SetFlavorMask(DefaultFlavorMask);
        _idle.Reset();
        _ThreatController.Reset();
        _ThreatController.Enabled = true;
        _ThreatController.SetEnableThreatAction(true);
        SetEnableJoinCure(true);
        ResetBowAndArrows();
        ShowBowAndArrow(0);
        CurrentModelBinding.MoveByRootMotionCounter.ClearCount();
        SetEnableHitCollider(true);
        SetEnableObstacle(true);
        _damage.Reset();
        EnablePlayerDamageSyncReaction = true;
        IsGimmickOperating = false;
        _VocalizationController.SetActive(true, stopVoice: false);
    }

    public void ExitMap()
    {
        BackgroundTalkController.ExitMap();
        ResetBowAndArrows();
        _idle.ExitMap();
        _ThreatController.Enabled = false;
        _JoinHandCure.ResetOverrideVoiceSettings();
        _JoinHandCure.OverrideInitialCureWaitTime(isSet: false, 0);
        _KidnappingSystem.ExitMap();
        _syncReactionHolds.ReleaseAll();
        SetFlavorMask(0);
        SetSoundMask(0);
        _Fetters.ExitMap();
        if (!AI.IsIdle) AI.Reset();
        SetAIEnabled(false);
        ForceIdle(stopWithLocomotion: true);
        // Last, because executors switch these back on as they exit.
        SetEnableJoinCure(false);
        SetEnableObstacle(false);
    }

    /// <summary>
    /// Starts her reaction to a threat. Returns null if she is wounded, already reacting or has more important things to do.
    /// </summary>
    public PartnerCommandChain? RequestPartnerThreat(Action<bool>? callbackOnEnd)
    {
        if (!GameHealth.IsHealthy || AI.IsPending(_threatCommand)) return null;
        // Asked every frame while a threat is near, so a refused command is kept for the next try.
        var command = _threatCommand ??= new PartnerCommandThreat
        {
            OwnerName = "Partner",
            Name = ThreatCommandChainName,
            Priority = CommandPriority.ThreatAction,
            CanCancel = true,
            CancellableAtDamage = true,
        };
        if (!AI.CanExecuteCommandNow(command, checkQueue: true)) return null;

        command.OnEnd = callbackOnEnd;
        return AI.TryPush(ThreatCommandChainName, command);
    }

    protected override void Wake()
    {
        if (!CheckInstance()) return;
        AI = Get<PartnerAI>()!;
        AI.Logger = Logger;
        Rigidbody = Get<Body>()!;
        BackgroundTalkController = Get<PartnerTalkController>()!;
        LookAtSystem = Get<LookAtSystem>()!;
        CurrentEyeJitterParams = _DefaultEyeJitterParams;
        SetModelBinding(Const.CostumeType.Default, keepMasks: false);
        DefaultAnimatorController = Animator.Controller;
    }

    protected override void Start()
    {
        _damage.Start();
        _idle.Start();
        _riding.Start();
        UpdateDiveInObjectSettings();
        UpdateIgnoreCollisionSettings();
    }

    protected override void Step()
    {
        RecordAnimatorState();
        _damage.Step();
        _idle.Step();
        _clothesSound.Step();
    }

    protected override void PhysicsStep()
    {
        // She keeps her footing instead of sliding. Freezing the two axes would make the solver launch her off any wall she touches.
        if (!Rigidbody.IsKinematic) Rigidbody.Velocity = Vector3.UnitY * MathF.Min(Rigidbody.Velocity.Y, 0);
        _riding.PhysicsStep();
    }

    protected override void OnDestroy()
    {
        _damage.Destroy();
        _idle.Destroy();
    }
}
