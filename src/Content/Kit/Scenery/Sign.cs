namespace Content;

/// <summary>Refreshes captions, and refits them to their board, when the language or the input device changes.</summary>
sealed class Sign : Component
{
    /// <summary>In tenths of a metre. Longer texts shrink to fit their board.</summary>
    const float MaxFontSize = 2.4f;

    public TextController Captions = null!;

    (string? Language, bool IsPad) _shown;

    protected override void Step()
    {
        if (!LanguageManager.IsExists) return;
        var current = (LanguageManager.Instance.CurrentLanguage, KeyNames.UsesGamepad);
        if (current == _shown) return;
        _shown = current;
        Captions.ChangeLanguage();
        foreach (var mapping in Captions.TextMappings)
            if (mapping._TextMesh.Layout.Y > 0) mapping._TextMesh.ShrinkToFit(MaxFontSize);
    }
}
