namespace Game;

/// <summary>Switches what happens when the player does nothing: her talk and the kidnapping countdown.</summary>
public sealed class SetNoOperationEventEnabled : InstantAction
{
    public Var<bool> IsEnabled;

    protected override void Run() => Partner.Instance.SetEnableNoOperationEvents(IsEnabled.Value);
}

public sealed class SetPartnerDeathVoice : InstantAction
{
    public enum ApplyKind { Default, Override }

    public ApplyKind Kind = ApplyKind.Override;
    public float VoiceStartTime;
    [Names(Named.Voice)] public string[] VoiceList = [];

    protected override void Run()
    {
        if (Partner.IsExists) Partner.Instance.OverrideDeathVoice(Kind == ApplyKind.Override, VoiceList, VoiceStartTime);
        else Log.Warning("Partnerが存在しない");
    }
}

public sealed class SetPartnerFlavorVoiceMask : InstantAction
{
    public Partner.FlavorMask FlavorMask = Partner.DefaultFlavorMask;

    protected override void Run() => Partner.Instance.SetFlavorMask(FlavorMask);
}

/// <summary>Waits until her death animation has played to its end. Passes at once if she is alive.</summary>
public sealed class WaitPartnerDeath : FsmAction
{
    [Names(Named.Event)] public string? FinishEvent;

    public override void Enter()
    {
        if (!GameManager.IsExists || !Partner.IsExists)
        {
            Finish();
        }
        else if (Partner.Instance.GameHealth.IsAlive())
        {
            Log.Warning("死亡していません。ステートを通過します。");
            Finish(FinishEvent);
        }
    }

    public override void Step()
    {
        var partner = Partner.Instance;
        var tag = partner.Fetters.IsMountedPartner ? Partner.FettersDeathTagHash : Partner.DeathTagHash;
        if (partner.IsTaggedMotion(tag, acceptInTransition: true) && partner.CurrentBaseStateAnim.NormalizedTime >= 1) Finish(FinishEvent);
    }
}

/// <summary>Moves the player, or the partner and the fetters, to locators.</summary>
public sealed class Teleport : InstantAction
{
    public bool TeleportPlayer, TeleportPartner;
    public Var<SceneObject?> PlayerLocator, PartnerLocator, FettersLocator;

    protected override void Run()
    {
        if (TeleportPlayer && PlayerLocator.Value.Alive()?.Transform is { } player)
            Player.Instance.WarpTo(player.Position, player.Rotation, releaseSpirit: true);
        if (TeleportPartner && PartnerLocator.Value.Alive()?.Transform is { } partner)
            Map.TeleportPartner(Partner.Instance, partner, FettersLocator.Value.Alive()?.Transform);
    }
}
