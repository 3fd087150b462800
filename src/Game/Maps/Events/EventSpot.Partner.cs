namespace Game;

// Takes control of the partner for the event and releases her afterwards.
public sealed partial class EventSpot
{
    bool _isPartnerHeld;
    Partner.FlavorMask _flavorMask;

    void TakePartner(Partner partner)
    {
        partner.KidnappingSystem.SetEnableKidnappingEvent(false, resetTimer: true);
        _flavorMask = partner.CurrentFlavorMask;
        partner.SetFlavorMask(0);
        partner.BackgroundTalkController.SetEnable(false, forceEndTalk: true, "Disable");
        partner.Fetters?.DisablePointable(blackMode: false);
        partner.Fetters?.ChangeChainSoundSetting(Fetters.ChainSoundType.Event);
        HoldPartner(true);
    }

    void ReleasePartner(Partner partner)
    {
        partner.KidnappingSystem.SetEnableKidnappingEvent(true, resetTimer: true);
        if (partner.CurrentFlavorMask == 0) partner.SetFlavorMask(_flavorMask);
        partner.BackgroundTalkController.SetEnable(true, forceEndTalk: true, "Disable");
        partner.BackgroundTalkController.SetFunctionLock(0);
        partner.Fetters?.EnablePointable(blackMode: false);
        partner.Fetters?.ChangeChainSoundSetting(Fetters.ChainSoundType.Normal);
        HoldPartner(false);
    }

    /// <summary>Cancels every command that the event gave the partner.</summary>
    static void InterruptPartner(Partner partner)
    {
        if (partner.AI.CurrentChain?.CurrentCommand is PartnerCommandTransport transport) transport.ForceAbort();
        partner.ForceIdle(stopWithLocomotion: true);
        partner.AI.ForceCancelAllChains(immediately: false);
        partner.KidnappingSystem.CancelKidnapping(resetPartner: true);
    }

    /// <summary>While held, the partner neither turns to the player nor reacts to the player's damage.</summary>
    void HoldPartner(bool hold)
    {
        if (hold == _isPartnerHeld) return;
        _isPartnerHeld = hold;
        Partner.Instance.SetTurnToPlayerEnabled(!hold);
        Partner.Instance.EnablePlayerDamageSyncReaction = !hold;
    }
}
