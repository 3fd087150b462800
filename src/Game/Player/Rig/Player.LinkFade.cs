namespace Game;

public sealed partial class Player
{
    public enum LinkEffectType { Default, Special }

    const float LinkFadeTime = 2;

    /// <summary>One for each <see cref="LinkEffectType"/>.</summary>
    public SceneObject[] _LinkFadeInEffects = [], _LinkFadeOutEffects = [];

    /// <summary>How the link between player and partner looks in this map.</summary>
    public LinkEffectType CurrentLinkEffectType { get; private set; }

    public void SetLinkEffectType(LinkEffectType type)
    {
        CurrentLinkEffectType = type;
        _PlayerPartnerBond?.SetLinkEffectType(type);
    }

    /// <summary>Covers or uncovers the view through the link with the partner. The answer comes when that has ended.</summary>
    public void LinkFade(bool fadeIn, LinkEffectType type, bool autoOff, Action? onFinish)
    {
        ResetLinkFade();
        var shown = (fadeIn ? _LinkFadeInEffects : _LinkFadeOutEffects).ElementAtOrDefault((int)type);
        shown?.SetActive(true);
        if (onFinish == null && !(autoOff && shown != null)) return;

        Timers.After(this, LinkFadeTime, () =>
        {
            if (autoOff) shown?.SetActive(false);
            onFinish?.Invoke();
        });
    }

    public void ResetLinkFade()
    {
        foreach (var effect in _LinkFadeInEffects) effect.SetActive(false);
        foreach (var effect in _LinkFadeOutEffects) effect.SetActive(false);
    }
}
