namespace Game;

/// <summary>
/// Base of the actions that push a single command and turn its outcome into events. She drops the command for a hit, or to heal the player.
/// </summary>
public abstract class PartnerRequestAction<TCommand> : FsmAction where TCommand : PartnerCommand
{
    /// <summary>The name of the command and of its chain.</summary>
    public string? ActionName;
    public Var<int> Priority;

    /// <summary>The command of this visit to the state; null if none could be made.</summary>
    protected TCommand? Command { get; private set; }
    protected PartnerCommandChain? Chain { get; private set; }

    /// <summary>Also true for a command that was never made, was refused, or was dropped with another requester's chain.</summary>
    protected bool HasEnded => !Partner.Instance.AI.IsPending(Command);

    public override void Enter()
    {
        Command = null;
        Chain = null;
        if (!Partner.IsExists) Log.Warning("Partnerがいません");
        else Command = CreateCommand(Partner.Instance);
        if (Command == null) return;

        Command.OwnerName = Owner.Name;
        Command.Name = ActionName;
        Command.Priority = Priority.Value;
        Command.CanCancel = Command.CancellableAtDamage = true;
        Chain = Partner.Instance.AI.PushChain(ActionName, Command);
    }

    protected abstract TCommand? CreateCommand(Partner partner);

    /// <summary>Resolves what she is to point at, and the hand on its side. A target straight ahead gets the left hand.</summary>
    protected (Transform Target, Const.LeftOrRight Hand)? FindAim(Partner partner, OwnerOr aimTarget)
    {
        if (aimTarget.Of(this)?.Transform is not { } target)
        {
            Log.Warning("指差し対象がありません");
            return null;
        }
        var isRight = Vector3.Dot((target.Position - partner.Transform.Position).Flat(), partner.Transform.Right) > 0;
        return (target, isRight ? Const.LeftOrRight.Right : Const.LeftOrRight.Left);
    }
}

/// <summary>Requesters name a voice either by a playlist or by an ID with a delay.</summary>
static class VoiceChoice
{
    public static VoicePlayListSO? Of(Var<VoicePlayListSO?> playList, Var<string> voiceId, Var<float> delay) =>
        playList.Value ?? (string.IsNullOrEmpty(voiceId.Value) ? null : VoicePlayListSO.CreatePlayListSO(voiceId.Value, delay.Value));
}
