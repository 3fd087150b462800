namespace Content;

/// <summary>Keeps what is written on a board in the player's language.</summary>
sealed class Sign : Component
{
    public TextController Captions = null!;

    string? _language;

    protected override void Step()
    {
        if (!LanguageManager.IsExists || LanguageManager.Instance.CurrentLanguage == _language) return;
        _language = LanguageManager.Instance.CurrentLanguage;
        Captions.ChangeLanguage();
    }
}
