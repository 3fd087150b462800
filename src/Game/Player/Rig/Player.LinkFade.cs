namespace Game;

public sealed partial class Player
{
    public enum LinkEffectType { Default, Special }

    const float LinkFadeSeconds = 2;

    /// <summary>One for each <see cref="LinkEffectType"/>.</summary>
    public SceneObject[] _LinkFadeInEffects = [], _LinkFadeOutEffects = [];

    /// <summary>The look of the link between player and partner in this map.</summary>
    public LinkEffectType CurrentLinkEffectType { get; private set; }

    /// <summary>Whether the link effect covers some of the picture.</summary>
    public bool IsLinkFading =>
        Array.Exists(_LinkFadeInEffects, static e => e.Active) || Array.Exists(_LinkFadeOutEffects, static e => e.Active);

    public void SetLinkEffectType(LinkEffectType type)
    {
        CurrentLinkEffectType = type;
        _PlayerPartnerBond?.SetLinkEffectType(type);
    }

    /// <summary>Fades the screen in or out with the link effect, then calls <paramref name="onFinish"/>.</summary>
    public void LinkFade(bool fadeIn, LinkEffectType type, bool autoOff, Action? onFinish)
    {
        ResetLinkFade();
        var shown = (fadeIn ? _LinkFadeInEffects : _LinkFadeOutEffects).ElementAtOrDefault((int)type);
        shown?.SetActive(true);
        if (onFinish == null && !(autoOff && shown != null)) return;

        Timers.After(this, LinkFadeSeconds, () =>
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
