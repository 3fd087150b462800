namespace Game;

/// <summary>What the wording of captions depends on.</summary>
public readonly record struct CaptionWording(
    string? Language, string? GamepadKind, Const.LeftOrRight? SpiritHand, Const.LeftOrRight EventSkipHand);

/// <summary>The UI language: provides its captions, font and text materials.</summary>
public sealed class LanguageManager : SingletonMonoBehaviour<LanguageManager>
{
    public const string DefaultLanguage = "en";

    public LanguageSO _LanguageSO = null!;

    /// <summary>Null until a language is set.</summary>
    public LanguageSO.Data? CurrentData { get; private set; }
    public string? CurrentLanguage => CurrentData?.Id;

    /// <summary>Visible texts must be refreshed when this changes.</summary>
    public CaptionWording Wording => new(CurrentLanguage, KeyNames.GamepadKind, KeyNames.SpiritHand, VRInput.EventSkipHand);

    public void SetLanguage(Const.Language lang) => SetLanguage(lang.ToString());

    public void SetLanguage(string lang)
    {
        CurrentData = _LanguageSO.TryGet(lang, out var row) ? row : null;
        if (CurrentData == null) Log.Error($"言語 {lang} はサポートされていません");
    }

    public string GetCaption(string id) =>
        CurrentData is { } now ? KeyNames.Fill(CaptionManager.Instance.Get(id, now.CaptionIndex, now.Id), GetCaption) : "";

    /// <summary>Returns a caption without names of keys in a given language instead of the UI language.</summary>
    public string GetCaption(string id, Const.Language lang)
    {
        var row = _LanguageSO.Get(lang.ToString());
        return CaptionManager.Instance.Get(id, row.CaptionIndex, row.Id);
    }

    public Material? GetFontMaterial(LanguageSO.FontMaterialType type) => CurrentData?.FontMaterials[(int)type];

    public void ApplyFontAndMaterial(TextMesh textMesh, LanguageSO.FontMaterialType fontMaterial) =>
        Apply(textMesh, CurrentData, fontMaterial);

    /// <summary>Applies the font of a given language instead of the UI language's.</summary>
    public void SetFontByLanguage(TextMesh textMesh, Const.Language lang, LanguageSO.FontMaterialType fontMaterial) =>
        Apply(textMesh, _LanguageSO.Get(lang.ToString()), fontMaterial);

    static void Apply(TextMesh textMesh, LanguageSO.Data? language, LanguageSO.FontMaterialType fontMaterial)
    {
        if (language == null) return;
        textMesh.Font = language.FontAsset;
        textMesh.Materials = [language.FontMaterials[(int)fontMaterial]];
    }
}
