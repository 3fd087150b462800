namespace Game;

/// <summary>Localises the text meshes of a panel or sign, when it is shown or the language changes.</summary>
public sealed class TextController : Component
{
    public sealed class TextMapping
    {
        [Names(Named.Caption)] public string _CaptionId = "";
        public TextMesh _TextMesh = null!;
        public LanguageSO.FontMaterialType _FontMaterial = LanguageSO.FontMaterialType.OutgameLayer1;

        /// <summary>Keeps the text and changes only its font.</summary>
        public bool _ApplyFontOnly;

        /// <summary>Replaces the caption; an empty ID shows no text.</summary>
        public string? OverrideCaptionId { get; set; }
        public string CurrentCaptionId => OverrideCaptionId ?? _CaptionId;
    }

    public TextMapping[] TextMappings = [];

    readonly Dictionary<string, string> _values = [];

    public void ChangeLanguage()
    {
        var languages = LanguageManager.Instance;
        foreach (var mapping in TextMappings)
        {
            if (!mapping._ApplyFontOnly) mapping._TextMesh.Text = FillIn(languages.GetCaption(mapping.CurrentCaptionId));
            languages.ApplyFontAndMaterial(mapping._TextMesh, mapping._FontMaterial);
        }
    }

    /// <summary>Overrides a caption from the next <see cref="ChangeLanguage"/> on; null restores it.</summary>
    public void SetOverrideCaptionId(string captionId, string? overrideCaptionId)
    {
        foreach (var mapping in TextMappings)
            if (mapping._CaptionId == captionId) mapping.OverrideCaptionId = overrideCaptionId;
    }

    /// <summary>Sets what a placeholder such as "{Map}" stands for, from the next <see cref="ChangeLanguage"/> on.</summary>
    public void SetValue(string placeholder, string value) => _values[placeholder] = value;

    string FillIn(string caption)
    {
        foreach (var (placeholder, value) in _values) caption = caption.Replace(placeholder, value);
        return caption;
    }
}
