namespace Game;

/// <summary>
/// Stores the best spot for a question, or none if the player is near but no spot suits. If the player is out of range of all spots,
/// it waits for them, and she calls them over.
/// </summary>
public sealed class SelectDialogActionLocator : FsmAction
{
    const string ChainName = "SelectDialogActionLocator";

    public DialogActionLocator?[] Locators = [];
    public Var<SceneObject?> StoreLocator;
    [Names(Named.Voice)] public Var<string> PlayerOutOfRangeVoiceId;

    PartnerCommandGeneric? _call;

    public override void Enter()
    {
        _call = null;
        StoreLocator.Value = null;
        if (Array.Exists(Locators, l => l.Alive()?.IsPlayerWithinRange() == true))
        {
            SelectLocator();
            Finish();
        }
        else if (!string.IsNullOrEmpty(PlayerOutOfRangeVoiceId.Value)) CallPlayer(Partner.Instance);
    }

    public override void Step()
    {
        if (StoreLocator.Value == null) SelectLocator();
        if (_call != null ? !Partner.Instance.AI.IsPending(_call) : StoreLocator.Value != null) Finish();
    }

    /// <summary>The call waits for this action to find a spot, so it must not outlive it.</summary>
    public override void Exit()
    {
        if (_call is { } call && Partner.IsExists && Partner.Instance.AI.IsPending(call))
            Partner.Instance.AI.CancelChainByChainName(ChainName);
    }

    void SelectLocator()
    {
        DialogActionLocator? best = null;
        var bestScore = float.NegativeInfinity;
        foreach (var locator in Locators)
        {
            if (locator.Alive()?.CalcScore() is not { } score || score < 0 || score <= bestScore) continue;
            best = locator;
            bestScore = score;
        }
        best?.Setup();
        StoreLocator.Value = best?.Object;
    }

    void CallPlayer(Partner partner)
    {
        _call = new PartnerCommandGeneric
        {
            Name = "CallPlayer",
            OwnerName = Owner.Name,
            Priority = Partner.CommandPriority.DialogActionCallPlayer,
            CanCancel = true,
            CancellableAtDamage = true,
            VoicePlayListSO = VoicePlayListSO.CreatePlayListSO(PlayerOutOfRangeVoiceId.Value, 0),
            ActionType = PartnerCommandGeneric.ArrivedActionType.WaitUntil,
            WaitUntil = isAborted =>
                isAborted ? partner.IsIdleMotion(acceptInTransition: false) : StoreLocator.Value != null,
        };
        partner.AI.PushChain(ChainName, _call);
    }
}
