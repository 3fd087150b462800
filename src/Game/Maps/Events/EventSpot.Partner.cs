namespace Game;

// What an event asks of the partner.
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
        partner.BackgroundTalkController.LockedFunctions = 0;
        partner.Fetters?.EnablePointable(blackMode: false);
        partner.Fetters?.ChangeChainSoundSetting(Fetters.ChainSoundType.Normal);
        HoldPartner(false);
    }

    /// <summary>Whatever the event has asked of her ends with it.</summary>
    static void InterruptPartner(Partner partner)
    {
        if (partner.AI.CurrentChain?.CurrentCommand is PartnerCommandTransport transport) transport.ForceAbort();
        partner.ForceIdle(stopWithLocomotion: true);
        partner.AI.ForceCancelAllChains(immediately: false);
        partner.KidnappingSystem.CancelKidnapping(resetPartner: true);
    }

    /// <summary>Held, she neither turns to the player nor reacts when he is hurt.</summary>
    void HoldPartner(bool hold)
    {
        if (hold == _isPartnerHeld) return;
        _isPartnerHeld = hold;
        Partner.Instance.SetTurnToPlayerEnabled(!hold);
        Partner.Instance.EnablePlayerDamageSyncReaction = !hold;
    }
}
