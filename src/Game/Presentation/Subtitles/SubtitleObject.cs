using System.Text.RegularExpressions;

namespace Game;

/// <summary>
/// The subtitle panel: fades in and types its text while a voice sounds, holds it a moment longer and fades out. The panel's forward axis
/// points at the reader.
/// </summary>
[Runs(Late = LateOrder.Texts + 2)]
public sealed partial class SubtitleObject : Component
{
    public sealed class TextOptions
    {
        public Const.Language Language;
        public float FontSize = 0.75f;
        public float CharacterSpacing, WordSpacing, LineSpacing, ParagraphSpacing;
    }

    /// <summary>A voice that ends before the panel is this opaque gets no hold.</summary>
    const float MinAlphaToHold = 0.8f;
    const float TextRiseMetres = 0.005f, PlateCornerMetres = 0.04f;

    /// <summary>Keeps rounding errors from wrapping the longest line when the box is fitted to it.</summary>
    const float WrapToleranceMetres = 0.001f;

    static readonly Vector2 PlateMarginMetres = new(0.1f, 0.05f);

    /// <summary>Its layout width is the panel's greatest width.</summary>
    public TextMesh _TextMesh = null!;

    /// <summary>The backing plate that keeps the text readable. Its mesh is rebuilt to fit each text.</summary>
    public MeshRenderer _Plate = null!;
    public Color _TextColor = Color.White;
    public TextOptions[] _TextOptions = [];

    /// <summary>In seconds. The delay counts from the end of the voice.</summary>
    public float _FadeInTime = 0.25f, _FadeOutDelayTime = 1, _FadeOutTime = 0.5f;

    /// <summary>The typewriter's speed in characters per second.</summary>
    public float _FeedSpeed = 100;

    Vector2? _recordedLayout;
    string _currentSubtitleId = "";
    ScreenText _terms = ScreenText.Line;
    bool _isInternalEnabled, _isForcedEnabled, _isFeeding;
    float _elapsedDelayTime, _feedTime;

    /// <summary>The ID and handle of the voice that the panel belongs to, while it sounds.</summary>
    public string? BaseSubtitleId { get; private set; }
    public SoundManager.Handle? VoiceHandle { get; private set; }
    public string CurrentText { get; private set; } = "";
    public float Alpha { get; private set; }

    /// <summary>In metres, at scale 1.</summary>
    public float PlateHeight { get; private set; }

    /// <summary>While this is false, the panel still runs its fades and typewriter, unseen.</summary>
    public bool IsEnabled => _isInternalEnabled || _isForcedEnabled;

    bool IsVisible => IsEnabled && !ScreenTexts.IsCovered;
    bool IsUp => ScreenTexts.Instance.IsUp(this);
    TextOptions? Options => Array.Find(_TextOptions, static options => options.Language == SubtitleManager.Instance.CurrentLanguage);

    public bool IsShowing() => Object.ActiveSelf;

    /// <summary>Returns false if the voice has no text, or another text has to stay up.</summary>
    public bool Show(string id, SoundManager.Handle handle, ScreenText terms)
    {
        if (!SubtitleManager.Instance.TryGet(id, out var text) || text == "") return false;
        // A scene forces subtitles on, and paces what is said in it.
        if (_isForcedEnabled && terms == ScreenText.Line) terms = ScreenText.StoryLine;
        if (IsEnabled && !TryTakePlace(text, terms)) return false;
        _terms = terms;
        VoiceHandle = handle;
        BaseSubtitleId = id;
        return ChangeDisplayingText(id, id);
    }

    /// <summary>Starts typing another text for the sounding voice. An ID without a text leaves the panel as it is.</summary>
    public bool ChangeDisplayingText(string baseId, string subtitleId)
    {
        if (baseId != BaseSubtitleId)
        {
            Log.Warning($"ベース字幕 {baseId} のボイスが再生されていないので、 {subtitleId} 表示させない");
            return false;
        }
        if (!SubtitleManager.Instance.TryGet(subtitleId, out var text) || text == "") return false;

        _currentSubtitleId = subtitleId;
        ApplyLanguage();
        SetText(text);
        _TextMesh.Text = RichTextTag().Replace(text, "");
        _TextMesh.MaxVisibleCharacters = 0;
        _isFeeding = true;
        _feedTime = 0;
        _elapsedDelayTime = 0;
        Object.SetActive(true);
        return true;
    }

    public void SetEnabled(bool enabled)
    {
        _isInternalEnabled = enabled;
        ApplySwitches();
    }

    public void SetForcedEnabled(bool enabled)
    {
        _isForcedEnabled = enabled;
        ApplySwitches();
    }

    /// <summary>Applies the subtitle language's font, and shows the current text in that language at once.</summary>
    public void OnChangeLanguage()
    {
        ApplyLanguage();
        if (IsShowing() && SubtitleManager.Instance.TryGet(_currentSubtitleId, out var text) && text != "") SetText(text);
    }

    public void Clear()
    {
        FadeAlpha(-1);
        Object.SetActive(false);
        ScreenTexts.InstanceOrNull?.Remove(this);
    }

    public void SetScale(float scale) => UpdateSize(new Vector3(scale, scale, 1));

    public void UpdateSize(Vector3 scale)
    {
        _TextMesh.Transform.LocalPosition = Vector3.UnitY * scale.Y * TextRiseMetres;
        _TextMesh.Transform.LocalScale = scale;
    }

    protected override void Wake() => Clear();

    protected override void LateStep()
    {
        if (IsEnabled && !IsUp) Clear();
    }

    protected override void Step()
    {
        ApplySwitches();
        if (Clock.Delta == 0) return;
        StepFade();
        StepTypewriter();
    }

    void StepFade()
    {
        if (SoundManager.Instance.IsPlaying(VoiceHandle))
        {
            FadeAlpha(FadeStep(_FadeInTime));
            return;
        }
        VoiceHandle = null;
        BaseSubtitleId = null;
        _elapsedDelayTime += Clock.Delta;
        if (IsUp && !ScreenTexts.Instance.IsRead) FadeAlpha(FadeStep(_FadeInTime));
        else if (_elapsedDelayTime >= _FadeOutDelayTime || Alpha < MinAlphaToHold) FadeAlpha(-FadeStep(_FadeOutTime));
        if (Alpha <= 0) Clear();

        static float FadeStep(float seconds) => seconds > 0 ? Clock.Delta / seconds : 1;
    }

    void StepTypewriter()
    {
        if (!_isFeeding) return;
        _feedTime += Clock.Delta * _FeedSpeed;
        _TextMesh.MaxVisibleCharacters = (int)_feedTime;
        if (_feedTime >= _TextMesh.Text.Length) ShowWholeText();
    }

    void ShowWholeText()
    {
        _isFeeding = false;
        _TextMesh.Text = CurrentText;
        _TextMesh.MaxVisibleCharacters = int.MaxValue;
    }

    /// <summary>Shows a text at once, and fits the text box and the plate to it.</summary>
    void SetText(string text)
    {
        CurrentText = text;
        ShowWholeText();
        var layout = _recordedLayout ??= _TextMesh.Layout;
        _TextMesh.Layout = layout;
        if (!IsEnabled) return;
        var size = _TextMesh.Measure(text);
        _TextMesh.Layout = size with { X = MathF.Min(size.X + WrapToleranceMetres, layout.X) };
        size += PlateMarginMetres;
        PlateHeight = size.Y;
        _Plate.Mesh = new MeshBuilder().Plate(size.X, size.Y, PlateCornerMetres).Build("Subtitle");
    }

    void FadeAlpha(float delta)
    {
        Alpha = Maths.Clamp01(Alpha + delta);
        _TextMesh.Color = _TextColor.WithAlpha(Alpha);
        var plate = _Plate.Materials[0].Color;
        _Plate.Values.Set("_Color", plate.WithAlpha(plate.A * Alpha));
    }

    void ApplySwitches()
    {
        if (_TextMesh.Enabled == IsVisible) return;
        _TextMesh.Enabled = _Plate.Enabled = IsVisible;
        if (!IsVisible || !IsShowing() || CurrentText == "" || !IsUp && !TryTakePlace(CurrentText, _terms)) return;
        FadeAlpha(1);
        SetText(CurrentText);
    }

    bool TryTakePlace(string text, ScreenText terms) => ScreenTexts.Instance.TryShow(this, terms, ScreenTexts.ReadingSeconds(text));

    void ApplyLanguage()
    {
        LanguageManager.Instance.SetFontByLanguage(
            _TextMesh, SubtitleManager.Instance.CurrentLanguage, LanguageSO.FontMaterialType.Subtitle);
        if (Options is not { } options) return;
        _TextMesh.Size = options.FontSize;
        _TextMesh.CharacterSpacing = options.CharacterSpacing;
        _TextMesh.WordSpacing = options.WordSpacing;
        _TextMesh.LineSpacing = options.LineSpacing;
        _TextMesh.ParagraphSpacing = options.ParagraphSpacing;
    }

    [GeneratedRegex("<[^<]*>")]
    private static partial Regex RichTextTag();
}
