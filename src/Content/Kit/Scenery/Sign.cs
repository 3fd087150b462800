namespace Content;

/// <summary>
/// Refreshes captions when the language changes, or the key that they name. In a scene the board is blank, since nobody could do what it
/// says.
/// </summary>
sealed class Sign : Component
{
    /// <summary>In tenths of a metre. Longer texts shrink to fit their board.</summary>
    const float MaxFontSize = 2.4f;

    public TextController Captions = null!;

    CaptionWording _shown;

    protected override void Wake()
    {
        foreach (var mapping in Captions.TextMappings)
            if (mapping._TextMesh is { Layout.Y: > 0, AutoSizeMax: 0 } text) text.AutoSizeMax = MaxFontSize;
    }

    protected override void Step()
    {
        var isSceneRunning = Map.Current?.EventSpotManager?.ActiveEventSpot.Alive() != null;
        foreach (var mapping in Captions.TextMappings) mapping._TextMesh?.ForcedOff = isSceneRunning;
        var current = LanguageManager.Instance.Wording;
        if (current == _shown) return;
        _shown = current;
        Captions.ChangeLanguage();
    }
}
