namespace Game;

/// <summary>Fills the texts of a plate or sign when it is shown or the language has changed.</summary>
public sealed class TextController : Component
{
    public sealed class TextMapping
    {
        [Names(Named.Caption)] public string _CaptionId = "";
        public TextMesh _TextMesh = null!;
        public LanguageSO.FontMaterialType _FontMaterial = LanguageSO.FontMaterialType.OutgameLayer1;

        /// <summary>The text stays as it is; only its letters change.</summary>
        public bool _ApplyFontOnly;

        /// <summary>Shown in place of the caption; an empty one shows nothing.</summary>
        public string? OverrideCaptionId { get; set; }
        public string CurrentCaptionId => OverrideCaptionId ?? _CaptionId;
    }

    public TextMapping[] TextMappings = [];

    public void ChangeLanguage()
    {
        var languages = LanguageManager.Instance;
        foreach (var mapping in TextMappings)
        {
            if (!mapping._ApplyFontOnly) mapping._TextMesh.Text = languages.GetCaption(mapping.CurrentCaptionId);
            languages.ApplyFontAndMaterial(mapping._TextMesh, mapping._FontMaterial);
        }
    }

    /// <summary>Shows another caption wherever that one stands, from the next <see cref="ChangeLanguage"/> on; none brings it back.</summary>
    public void SetOverrideCaptionId(string captionId, string? overrideCaptionId)
    {
        foreach (var mapping in TextMappings)
            if (mapping._CaptionId == captionId) mapping.OverrideCaptionId = overrideCaptionId;
    }
}
