using static Game.PartnerCommandGeneric;

namespace Game;

/// <summary>Has the partner walk, turn, look, move and speak: pushes a chain of generic commands, and optionally waits for it.</summary>
public sealed class RequestPartnerChainAction : FsmAction
{
    public enum PostAction { None, FailedEvent, JumpCheckPoint }

    /// <summary>The settings of one command; see <see cref="PartnerCommandGeneric"/>.</summary>
    public sealed class ChainAction
    {
        const float FixPosOnGoalTurnMin = 0.0001f;
        const float FixPosOnGoalTurnMax = 0.0005f;

        public string? ActionName;

        public Var<SceneObject?> MoveTarget;
        public ReferenceResolver.Type ExtraMoveTarget;
        public Var<MoveTargetCondition> MoveTargetCondition;
        public float GoalRadius = 0.005f;
        public bool IsHighPrecisionMode = true;
        public bool WarpArrivedTarget, AllowShortLocomotion;
        public Var<float> MoveDelayTime;

        public ActionTurnType TurnType = ActionTurnType.LocatorFit;
        public Var<SceneObject?> TurnTarget;
        public ReferenceResolver.Type ExtraTurnTarget;
        public float OmitTurnActionViewAngle;

        public ActionLookType LookType;
        public Var<SceneObject?> LookTarget;
        public ReferenceResolver.Type ExtraLookTarget;
        public Var<Vector3> LookAtOffset;
        public ActionLookPriority LookPriority;

        public Var<string> ArrivedAnimTrigger, MovingFacialAnimTrigger;

        /// <summary>If not 0, she only waits on arrival: this many seconds or, if negative, until aborted.</summary>
        public float WaitActionTime;

        public PartnerCommand.ExpireConditionType ExpireConditionType;
        public string? ExpireConditionParam;

        public Var<float> VoiceDelayTime;
        [Names(Named.Voice)] public Var<string> VoiceId;
        public Var<VoicePlayListSO?> VoicePlayList;
        public bool WaitVoice;

        ArrivedActionType ActionType =>
            !Maths.Approximately(WaitActionTime, 0) ? ArrivedActionType.Wait
            : (VoicePlayList.IsGiven || VoiceId.IsGiven) && string.IsNullOrEmpty(ArrivedAnimTrigger.Value) ? ArrivedActionType.Voice
            : ArrivedActionType.Animation;

        /// <summary>A command that says one line of a talk on the spot.</summary>
        public static ChainAction SetupFromSettingSO(string actionName, VoiceActionSO.Setting setting) => new()
        {
            ActionName = actionName,
            GoalRadius = 0,
            IsHighPrecisionMode = false,
            TurnType = ActionTurnType.None,
            LookType = ActionLookType.Object,
            ExtraLookTarget = setting.LookAtTargetType == VoiceActionSO.LookAtTargetType.Player
                ? ReferenceResolver.Type.Player
                : ReferenceResolver.Type.None,
            ArrivedAnimTrigger = setting.AnimTrigger ?? "",
            VoiceDelayTime = setting.VoiceDelayTime,
            VoiceId = setting.VoiceId,
            WaitVoice = true,
        };

        public void ApplyToCommand(PartnerCommandGeneric command)
        {
            command.Name = ActionName;
            command.MoveTarget = MoveTarget.Value.Alive()?.Transform;
            command.ExtraMoveTarget = ExtraMoveTarget;
            command.MoveTargetCondition = MoveTargetCondition.Value;
            command.GoalRadius = GoalRadius;
            command.IsHighPrecisionMode = IsHighPrecisionMode;
            command.FixPosOnGoalTurnMin = FixPosOnGoalTurnMin;
            command.FixPosOnGoalTurnMax = FixPosOnGoalTurnMax;
            command.WarpArrivedTarget = WarpArrivedTarget;
            command.AllowShortLocomotion = AllowShortLocomotion;
            command.MoveDelayTime = MoveDelayTime.Value;

            command.TurnType = TurnType;
            command.TurnTarget = TurnTarget.Value.Alive()?.Transform;
            command.ExtraTurnTarget = ExtraTurnTarget;
            command.OmitTurnActionViewAngle = OmitTurnActionViewAngle;

            command.LookType = LookType;
            command.LookTarget = LookTarget.Value.Alive()?.Transform;
            command.ExtraLookTarget = ExtraLookTarget;
            command.LookAtOffset = LookAtOffset.Value;
            command.LookPriority = LookPriority;

            command.ActionType = ActionType;
            command.WaitTime = WaitActionTime;
            command.AnimationTrigger = ArrivedAnimTrigger.Value;
            command.FacialAnimationTrigger = MovingFacialAnimTrigger.Value;
            command.ExpireConditionData = new PartnerCommand.ExpireCondition(ExpireConditionType, ExpireConditionParam ?? "");
            command.VoicePlayListSO = VoiceChoice.Of(VoicePlayList, VoiceId, VoiceDelayTime);
            command.WaitVoice = WaitVoice;
        }
    }

    /// <summary>A running or waiting chain of the same name is extended.</summary>
    public Var<string> ChainName;
    public Var<int> Priority;
    public bool CanCancel = true;
    public bool CancellableAtDamage, ContinueTalk;
    public float DelayTime;

    /// <summary>Stay in the state until the chain ends, then send an event or return to the last <see cref="RPACheckPoint"/>.</summary>
    public bool WaitChain;
    public PostAction PostActionOnFailure;
    [Names(Named.Event)] public string? SucceededEvent, FailedEvent;

    /// <summary>A talk whose lines replace <see cref="Actions"/> on the first entry.</summary>
    [Names(Named.Talk)] public Var<string> VoiceActionId;
    public ChainAction[] Actions = [];

    PartnerCommand[] _commands = [];
    PartnerCommandChain? _chain;
    float _elapsedTime;
    bool _isPushed, _hasReported;

    /// <summary>Also true for a chain that was refused, or that left the queue because its commands expired.</summary>
    bool HasFailed => _chain == null || _chain.IsEnded()
        || _chain != Partner.Instance.AI.CurrentChain && !Partner.Instance.AI.ContainsChain(_chain);

    /// <summary>Returns what is wrong with the settings, or an empty string.</summary>
    public string ErrorCheck() =>
        WaitChain && PostActionOnFailure == PostAction.JumpCheckPoint ? RPACheckPoint.CheckVariable(Machine) : "";

    public override void Enter()
    {
        if (!string.IsNullOrEmpty(VoiceActionId.Value)) ExpandTalk(VoiceActionId.Value);
        _commands = Array.ConvertAll(Actions, CreateCommand);
        _chain = null;
        _elapsedTime = 0;
        _isPushed = _hasReported = false;
        if (DelayTime <= 0) Push();
    }

    public override void Step()
    {
        if (!_isPushed)
        {
            _elapsedTime += Clock.Delta;
            if (_elapsedTime >= DelayTime) Push();
        }
        else if (_hasReported) return;
        else if (_chain?.IsSucceeded() == true) Report(SucceededEvent);
        else if (HasFailed)
        {
            Report(PostActionOnFailure == PostAction.FailedEvent ? FailedEvent : null);
            if (PostActionOnFailure == PostAction.JumpCheckPoint) RPACheckPoint.Jump(Machine);
        }
    }

    void ExpandTalk(string id)
    {
        if (!GameManager.Instance.VoiceActionSO.TryGet(id, out var talk))
        {
            Log.Error($"ID:{id}がVoiceActionSOに見つかりません");
            return;
        }
        Actions = [.. talk.GetSettings().Select((setting, i) => ChainAction.SetupFromSettingSO($"{id}-{i + 1}", setting))];
        VoiceActionId.Value = "";
    }

    PartnerCommand CreateCommand(ChainAction action)
    {
        var command = new PartnerCommandGeneric
        {
            OwnerName = Owner.Name,
            OwnerInstanceID = Owner.Id,
            Priority = Priority.Value,
            CanCancel = CanCancel,
            CancellableAtDamage = CancellableAtDamage,
            ContinueTalk = ContinueTalk,
        };
        action.ApplyToCommand(command);
        return command;
    }

    void Push()
    {
        _isPushed = true;
        if (_commands.Length > 0) _chain = Partner.Instance.AI.PushChain(ChainName.Value, _commands);
        if (!WaitChain) Finish();
    }

    /// <summary>An unset event leaves the action running.</summary>
    void Report(string? outcome)
    {
        _hasReported = true;
        if (!string.IsNullOrEmpty(outcome)) Finish(outcome);
    }
}

/// <summary>Cancels the partner's chains of a name, optionally only those requested by one object.</summary>
public sealed class CancelPartnerChainAction : InstantAction
{
    public Var<string> ChainName = "";
    public bool CheckInstanceId;
    public OwnerOr CheckInstanceTarget;
    public bool ResetLookAtImmediately;

    protected override void Run()
    {
        var requester = CheckInstanceId ? CheckInstanceTarget.Of(this)?.Id : null;
        Partner.Instance.AI.CancelChainByChainName(ChainName.Value, requester, ResetLookAtImmediately);
    }
}
