namespace Content;

/// <summary>Keeps what is written on a board in the player's language, with the names of the keys that he uses.</summary>
sealed class Sign : Component
{
    /// <summary>So large, in tenths of a metre, are the letters of a short text; longer ones fill their board.</summary>
    const float LargestLetters = 2.4f;

    public TextController Captions = null!;

    (string? Language, bool IsPad) _written;

    protected override void Step()
    {
        if (!LanguageManager.IsExists) return;
        var wanted = (LanguageManager.Instance.CurrentLanguage, KeyNames.AreOfPad);
        if (wanted == _written) return;
        _written = wanted;
        Captions.ChangeLanguage();
        foreach (var mapping in Captions.TextMappings)
            if (mapping._TextMesh.Layout.Y > 0) mapping._TextMesh.Fill(LargestLetters);
    }
}
