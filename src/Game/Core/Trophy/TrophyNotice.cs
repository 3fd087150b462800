namespace Game;

/// <summary>Tells the player about each unlocked trophy.</summary>
public sealed class TrophyNotice : Notice
{
    protected override void OnEnable() => PlatformService.Unlocked += Announce;

    protected override void OnDisable()
    {
        PlatformService.Unlocked -= Announce;
        base.OnDisable();
    }

    void Announce(string trophy) => Show($"★ {LanguageManager.Instance.GetCaption($"Trophy.{trophy}")}");
}
