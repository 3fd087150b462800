using static Game.PartnerTalkController;

namespace Game;

/// <summary>
/// Runs a talk in the foreground, where she may gesture and turn. It starts the talk or adopts it from the background, and hands it back
/// when she is needed for something else.
/// </summary>
public sealed class PartnerActionTalk : PartnerActionBase<PartnerCommandTalk>
{
    bool _isAborted, _isFinalizing;

    PartnerTalkController Talk => Partner.BackgroundTalkController;

    protected override void Begin()
    {
        _isAborted = _isFinalizing = false;
        if (Talk.EnableTalk && (Talk.IsTalking(Command.TalkData) ? Adopt() : StartTalk()) && Talk.IsTalking(Command.TalkData))
            Talk.AddEndCallBack(OnEndTalk);
        else FinishAction(Command, isSucceeded: true);
    }

    public override void Step()
    {
        if (_isFinalizing)
        {
            if (Partner.IsIdleMotion(acceptInTransition: true) || !Talk.IsTalking(Command.TalkData))
                FinishAction(Command, isSucceeded: !_isAborted);
        }
        else if (HasAbortRequest() || !Talk.CanActionCommand) MoveToBackground();
    }

    public override void Exit() => Talk.RemoveEndCallBack(OnEndTalk);

    bool Adopt()
    {
        Talk.SetFunctionMask(DefaultFunctionMask, invokeAction: true);
        return Talk.CanActionCommand;
    }

    bool StartTalk()
    {
        if (Talk.StartTalk(Command.TalkData, Command.CallbackOnEndTalk, Command.HighLookPriority, DefaultFunctionMask, Command.VoiceIndex,
            Command.Priority)) return true;
        Log.Warning($"{Command.TalkData.Id}が開始できませんでした");
        return false;
    }

    void MoveToBackground()
    {
        _isAborted = _isFinalizing = true;
        if (!Talk.IsTalking()) return;
        if ((Talk.CurrentFunctionMask & Functions.Motion) != 0 && AI.GetTopPriorityChain()?.Name == Partner.DamageCommandChainName)
            Talk.CancelMotion();
        Talk.SetFunctionMask(Functions.LookAt, invokeAction: false);
    }

    void OnEndTalk(bool succeeded) => _isFinalizing = true;
}
