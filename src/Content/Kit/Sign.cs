namespace Content;

/// <summary>Keeps what is written on a board in the player's language, with the names of the keys that he uses.</summary>
sealed class Sign : Component
{
    public TextController Captions = null!;

    (string? Language, bool IsPad) _written;

    protected override void Step()
    {
        if (!LanguageManager.IsExists) return;
        var wanted = (LanguageManager.Instance.CurrentLanguage, KeyNames.AreOfPad);
        if (wanted == _written) return;
        _written = wanted;
        Captions.ChangeLanguage();
    }
}
