namespace Game;

// Takes control of the partner for the event and releases her afterwards.
public sealed partial class EventSpot
{
    readonly List<IDisposable> _eventHolds = [], _attentionHolds = [];
    Partner.FlavorMask _flavorMask;

    static void Release(List<IDisposable> holds)
    {
        foreach (var hold in holds) hold.Dispose();
        holds.Clear();
    }

    void TakePartner(Partner partner)
    {
        _flavorMask = partner.CurrentFlavorMask;
        partner.SetFlavorMask(0);
        partner.KidnappingSystem.CancelKidnapping(resetPartner: false);
        _eventHolds.Add(partner.KidnappingSystem.Hold(this));
        _eventHolds.Add(partner.BackgroundTalkController.Hold(this));
        _eventHolds.Add(partner.Fetters.HoldPointing(this));
        partner.Fetters.ChangeChainSoundSetting(Fetters.ChainSoundType.Event);
        HoldAttention(partner);
    }

    void ReleasePartner(Partner partner)
    {
        if (partner.CurrentFlavorMask == 0) partner.SetFlavorMask(_flavorMask);
        partner.Fetters.ChangeChainSoundSetting(Fetters.ChainSoundType.Normal);
        Release(_eventHolds);
        Release(_attentionHolds);
    }

    /// <summary>Cancels every command that the event gave the partner.</summary>
    static void InterruptPartner(Partner partner)
    {
        partner.KidnappingSystem.CancelKidnapping(resetPartner: true);
        partner.ForceResetMountSettings();
        partner.ForceIdle(stopWithLocomotion: true);
        partner.AI.ForceCancelAllChains(immediately: false);
    }

    /// <summary>The partner neither turns to the player nor reacts to the player's damage.</summary>
    void HoldAttention(Partner partner)
    {
        if (_attentionHolds.Count > 0) return;
        _attentionHolds.Add(partner.HoldTurning(this));
        _attentionHolds.Add(partner.HoldDamageSyncReaction(this));
    }
}
