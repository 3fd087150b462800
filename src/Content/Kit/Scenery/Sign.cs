namespace Content;

/// <summary>Refreshes captions when the language changes, or the key that they name.</summary>
sealed class Sign : Component
{
    /// <summary>In tenths of a metre. Longer texts shrink to fit their board.</summary>
    const float MaxFontSize = 2.4f;

    public TextController Captions = null!;

    /// <summary>It tells the player what to do, so it is blank while a scene runs, in which he can do nothing.</summary>
    public bool IsInstruction;

    CaptionWording _shown;

    protected override void Wake()
    {
        foreach (var mapping in Captions.TextMappings)
            if (mapping._TextMesh is { Layout.Y: > 0, AutoSizeMax: 0 } text) text.AutoSizeMax = MaxFontSize;
    }

    protected override void Step()
    {
        var isBlank = IsInstruction && EventSpotManager.IsSceneRunning;
        foreach (var mapping in Captions.TextMappings) mapping._TextMesh?.ForcedOff = isBlank;
        var current = LanguageManager.Instance.Wording;
        if (current == _shown) return;
        _shown = current;
        Captions.ChangeLanguage();
    }
}
