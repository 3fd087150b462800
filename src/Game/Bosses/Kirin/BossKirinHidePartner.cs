namespace Game;

/// <summary>Hides the partner and her fetters. The clip never shows them again.</summary>
public sealed class BossKirinHidePartner : Clip<BossKirinHidePartnerBehaviour>;

public sealed class BossKirinHidePartnerBehaviour : ClipBehaviour<BossKirinHidePartner>
{
    public bool IsInitialized { get; private set; }

    public override void OnStart(ClipFrame frame)
    {
        if (IsInitialized) return;
        IsInitialized = true;
        Partner.Instance.SetHide(true);
    }
}
