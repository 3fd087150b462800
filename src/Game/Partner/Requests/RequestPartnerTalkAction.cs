using static Game.PartnerTalkController;

namespace Game;

/// <summary>
/// Has the partner say a talk: as a command when she is free, in the background while she is busy. It moves the talk between the two,
/// resumes it after an interruption, and finishes when it has played to its end or can't be played.
/// </summary>
public sealed class RequestPartnerTalkAction : FsmAction
{
    /// <summary>The name of the command and of its chain.</summary>
    public Var<string> ActionName;
    public Var<int> Priority;
    [Names(Named.Talk)] public Var<string> VoiceActionId;
    public Var<bool> HighLookPriority = true;
    [Names(Named.Event)] public string? VoiceFinishedEvent, RequestFailedEvent;

    /// <summary>The terms for its subtitles. She isn't asked to say what is untrue, and lets no offered hand sink for it.</summary>
    public required ScreenText Text;

    /// <summary>What the talk is about, if it isn't the player. She looks at the nearest object of this name.</summary>
    [Names(Named.Object)] public string? Subject;

    VoiceActionSO.Data _talkData = null!;
    PartnerCommandTalk? _command;
    PartnerCommandChain? _chain;

    /// <summary>The line at which an interrupted or postponed talk continues.</summary>
    int? _resumeIndex;

    /// <summary>Counts the visits to the state, so that a talk that outlives its visit reports to nobody.</summary>
    int _visit;

    static PartnerAI AI => Partner.Instance.AI;
    static PartnerTalkController Talk => Partner.Instance.BackgroundTalkController;

    bool CanRunAsCommand => Talk.CanActionCommand && AI.CanExecuteCommandNow(_command!, checkQueue: true);

    public override void Enter()
    {
        if (!Partner.IsExists) Abandon("Partnerがいません");
        else if (!GameManager.Instance.VoiceActionSO.TryGet(VoiceActionId.Value ?? "", out var data))
            Abandon($"VoiceActionId[{VoiceActionId.Value}]に該当するデータがありません");
        else
        {
            _talkData = data.On(Text, Subject);
            CancelChain();
            StartTalk(0);
        }
    }

    public override void LateStep()
    {
        if (!Talk.EnableTalk) Finish(RequestFailedEvent);
        else if (_resumeIndex is { } index)
        {
            if (!Talk.IsTalking() && Talk.CheckContinueTalk(Priority.Value, out _, _talkData) != CheckContinueResult.AbortAll)
                StartTalk(index);
        }
        else if (_chain != null)
        {
            if (HasLostQueue(_chain)) Demote();
        }
        else if (Talk.IsTalking(_talkData) && CanRunAsCommand) PushCommand();
    }

    public override void Exit() => _visit++;

    void Abandon(string error)
    {
        Log.Error(error);
        Finish();
    }

    void StartTalk(int voiceIndex)
    {
        _resumeIndex = null;
        if (!Text.IsTrue || !Talk.EnableTalk || !Talk.CanPlayTalk(_talkData))
        {
            Finish(RequestFailedEvent);
            return;
        }
        _command = CreateCommand(voiceIndex);
        if (CanRunAsCommand)
        {
            PushCommand();
            return;
        }

        var canTalk = Talk.CheckContinueTalk(Priority.Value, out var reason, _talkData) != CheckContinueResult.AbortAll;
        if (canTalk
            && Talk.StartTalk(_talkData, _command.CallbackOnEndTalk, HighLookPriority.Value, Functions.LookAt, voiceIndex, Priority.Value))
            return;
        if (IsReplayByDamage(_talkData.ReplayByDamage, reason) || !_talkData.DiscardInterrupted) _resumeIndex = voiceIndex;
        else Finish(RequestFailedEvent);
    }

    PartnerCommandTalk CreateCommand(int voiceIndex)
    {
        var visit = _visit;
        return new PartnerCommandTalk
        {
            OwnerName = Owner.Name,
            Name = ActionName.Value,
            Priority = Priority.Value,
            CanCancel = true,
            CancellableAtDamage = true,
            HighLookPriority = HighLookPriority.Value,
            TalkData = _talkData,
            VoiceIndex = voiceIndex,
            CallbackOnEndTalk = succeeded =>
            {
                if (visit == _visit) OnEndTalk(succeeded);
            },
        };
    }

    void PushCommand() => _chain = AI.PushChain(ActionName.Value, _command!);

    /// <summary>Whether the command is over or dropped, or waits behind a more urgent command that is not a talk.</summary>
    bool HasLostQueue(PartnerCommandChain chain) => !AI.IsPending(_command)
        || AI.CurrentChain is { FirstCommand: not PartnerCommandTalk } running && chain.Priority < running.Priority;

    /// <summary>A talk that is under way simply goes on in the background; one that never began is tried again.</summary>
    void Demote()
    {
        CancelChain();
        if (!Talk.IsTalking(_talkData)) StartTalk(_command!.VoiceIndex);
    }

    void CancelChain()
    {
        if (_chain != null && _chain == AI.CurrentChain) _chain.RequestAbort = true;
        else AI.RemoveFromCommandQueue(_chain);
        _chain = null;
    }

    void OnEndTalk(bool succeeded)
    {
        // A command still waiting to adopt this talk would start it over.
        AI.RemoveFromCommandQueue(_chain);
        if (succeeded) Finish(VoiceFinishedEvent);
        else _resumeIndex = Talk.LastVoiceIndex;
    }
}

/// <summary>Ends the partner's talk. If it ran as a command, this finishes when that command has ended.</summary>
public sealed class CancelPartnerTalkAction : FsmAction
{
    [Names(Named.Event)] public string? FinishEvent;

    PartnerCommandTalk? _command;

    public override void Enter()
    {
        _command = Partner.Instance.AI.CurrentCommand as PartnerCommandTalk;
        if (Partner.Instance.BackgroundTalkController is var talk && talk.IsTalking())
            talk.EndTalk("Cancel", forceStopVoice: true);
        Step();
    }

    public override void Step()
    {
        if (_command == null || !Partner.Instance.AI.IsPending(_command)) Finish(FinishEvent);
    }
}
