/*
 * Load sends each value through its setter, which keeps the working copy and redraws its widgets.
 * The volume and vibration setters also pass the level on to SoundManager or Player, so Initialize
 * and SetDefault take effect there without Apply. Apply writes the copies to a SystemData and
 * switches the menu and voice languages. IsDirty must have its right value before a setter runs,
 * because the SE and voice setters read it to decide whether to play a sample. Calling Initialize
 * with the saved data puts back volumes that were changed but not applied.
 */
using static Game.MenuWidgets;

namespace Game;

/// <summary>Languages, subtitles, volumes and vibration. Volumes and vibration change at once, the rest when applied.</summary>
public sealed class PlayerOptionSound : PlayerOptionWindow
{
    /// <summary>
    /// Shared by the three volumes and the vibration strength, as the upper limit of the level and
    /// as the divisor that turns it into a fraction from 0 to 1.
    /// </summary>
    const int MaxLevel = Const.SoundMaxLevel;

    public TextMesh _SystemLanguageValue = null!, _SubtitleLanguageValue = null!, _VoiceLanguageValue = null!;

    /// <summary>Says in the chosen language that the menus will follow when the page is left.</summary>
    public TextMesh _LanguageNote = null!;
    public VRUIButton _SubtitleLanguageSelectLeft = null!, _SubtitleLanguageSelectRight = null!;
    public VRUIButton _EnableSubtitleButtonOn = null!, _EnableSubtitleButtonOff = null!;
    public VRUIButton _BGMVolumeSelectLeft = null!, _BGMVolumeSelectRight = null!;
    public VRUIButton _SEVolumeSelectLeft = null!, _SEVolumeSelectRight = null!;
    public VRUIButton _VoiceVolumeSelectLeft = null!, _VoiceVolumeSelectRight = null!;
    public VRUIButton _VibrationStrengthSelectLeft = null!, _VibrationStrengthSelectRight = null!;
    public TextMesh _BGMVolumeValue = null!, _SEVolumeValue = null!, _VoiceVolumeValue = null!, _VibrationStrengthValue = null!;
    public Renderer[] _BGMVolumeMeter = [], _SEVolumeMeter = [], _VoiceVolumeMeter = [], _VibrationStrengthMeter = [];
    public Texture _VolumeOffTexture = Texture.White, _VolumeOnTexture = Texture.White;
    public SoundAgent _SoundAgent = null!;

    public bool EnableSubtitle { get; private set; }
    public int BGMVolumeLevel { get; private set; }
    public int SEVolumeLevel { get; private set; }
    public int VoiceVolumeLevel { get; private set; }
    public int VibrationStrengthLevel { get; private set; }
    public Const.Language CurrentSystemLanguage { get; private set; }
    public Const.Language CurrentSubtitleLanguage { get; private set; }
    public Const.VoiceLanguage CurrentVoiceLanguage { get; private set; }

    public void Initialize(SystemData systemData)
    {
        ChangeLanguage();
        // Cleared before Load, so that a saved volume at the top level does not play its sample
        // when the window is set up.
        IsDirty = false;
        Load(systemData);
    }

    public void SetDefault()
    {
        // Set before Load, so a default SE or voice volume at the top level does play its sample,
        // as it would after a click.
        IsDirty = true;
        Load(new SystemData());
    }

    public void Apply(SystemData systemData)
    {
        systemData.EnableSubtitle = EnableSubtitle;
        systemData.SetSubtitleLanguage(CurrentSubtitleLanguage);
        systemData.SetSystemLanguage(CurrentSystemLanguage);
        systemData.SetVoiceLanguage(CurrentVoiceLanguage);
        systemData.SetBGMVolume(BGMVolumeLevel);
        systemData.SetSEVolume(SEVolumeLevel);
        systemData.SetVoiceVolume(VoiceVolumeLevel);
        systemData.VibrationStrengthLevel = VibrationStrengthLevel;
        // Only here do the menus change language; until then SetSystemLanguage just shows the
        // choice and the note.
        LanguageManager.Instance.SetLanguage(CurrentSystemLanguage);
        SoundManager.Instance.SetLanguage(CurrentVoiceLanguage);
        IsDirty = false;
    }

    public void OnClickEnableSubtitleToggleButton()
    {
        IsDirty = true;
        SetSubtitles(!EnableSubtitle);
    }

    /// <summary>
    /// Cycle runs first and marks the window dirty, then the setter stores and shows the value it
    /// returned.
    /// </summary>
    public void OnClickSystemLanguageSelectLeft() => SetSystemLanguage(Cycle(CurrentSystemLanguage, -1));
    public void OnClickSystemLanguageSelectRight() => SetSystemLanguage(Cycle(CurrentSystemLanguage, 1));
    public void OnClickSubtitleLanguageSelectLeft() => SetSubtitleLanguage(Cycle(CurrentSubtitleLanguage, -1));
    public void OnClickSubtitleLanguageSelectRight() => SetSubtitleLanguage(Cycle(CurrentSubtitleLanguage, 1));
    public void OnClickVoiceLanguageSelectLeft() => SetVoiceLanguage(Cycle(CurrentVoiceLanguage, -1));
    public void OnClickVoiceLanguageSelectRight() => SetVoiceLanguage(Cycle(CurrentVoiceLanguage, 1));

    public void OnClickBGMVolumeSelectLeft() => StepLevel(BGMVolumeLevel, -1, SetBGMVolume);
    public void OnClickBGMVolumeSelectRight() => StepLevel(BGMVolumeLevel, 1, SetBGMVolume);
    public void OnClickSEVolumeSelectLeft() => StepLevel(SEVolumeLevel, -1, SetSEVolume);
    public void OnClickSEVolumeSelectRight() => StepLevel(SEVolumeLevel, 1, SetSEVolume);
    public void OnClickVoiceVolumeSelectLeft() => StepLevel(VoiceVolumeLevel, -1, SetVoiceVolume);
    public void OnClickVoiceVolumeSelectRight() => StepLevel(VoiceVolumeLevel, 1, SetVoiceVolume);
    public void OnClickVibrationStrengthSelect(int value) => StepLevel(VibrationStrengthLevel, value, SetVibrationStrength);

    /// <summary>
    /// SetSEVolume has already passed on the new level by the time the button is released, so the
    /// sample is heard at that volume.
    /// </summary>
    public void OnReleaseSEVolumeButton() => _SoundAgent.PlayUISound("SE_PLY_WARP_ARK");
    public void OnReleaseVoiceVolumeButton() => _SoundAgent.PlayUISound("VO_FLAVOR_Dialog_ENDCHARGE_01");

    void Load(SystemData data)
    {
        SetSubtitles(data.EnableSubtitle);
        SetSystemLanguage(data.GetSystemLanguage());
        SetSubtitleLanguage(data.GetSubtitleLanguage());
        SetVoiceLanguage(data.GetVoiceLanguage());
        SetBGMVolume(data.BGMVolumeLevel);
        SetSEVolume(data.SEVolumeLevel);
        SetVoiceVolume(data.VoiceVolumeLevel);
        SetVibrationStrength(data.VibrationStrengthLevel);
    }

    /// <summary>Marks the window changed and returns the neighbouring value, wrapping at both ends.</summary>
    T Cycle<T>(T current, int step) where T : struct, Enum
    {
        IsDirty = true;
        var values = Enum.GetValues<T>();
        // Adding the length keeps the sum from going negative, since % in C# keeps the sign. With
        // three values, index 0 and step -1 give (0 - 1 + 3) % 3 = 2, and index 2 with step 1
        // gives 6 % 3 = 0.
        return values[(Array.IndexOf(values, current) + step + values.Length) % values.Length];
    }

    void StepLevel(int current, int step, Action<int> set)
    {
        var level = Math.Clamp(current + step, 0, MaxLevel);
        // Stepping down from 0 or up from the maximum leaves the level as it was, so the window is
        // not marked dirty and the setter plays no sample again.
        if (level == current) return;
        // Must come before the setter, which plays the top-level sample only if the window is
        // dirty.
        IsDirty = true;
        set(level);
    }

    void SetSubtitles(bool isOn)
    {
        EnableSubtitle = isOn;
        ShowToggle(_EnableSubtitleButtonOn, _EnableSubtitleButtonOff, isOn);
        // With subtitles off the language cannot be changed, but the chosen one is kept and Apply
        // still stores it.
        _SubtitleLanguageSelectLeft.SetInteractable(isOn);
        _SubtitleLanguageSelectRight.SetInteractable(isOn);
    }

    void SetSystemLanguage(Const.Language language)
    {
        ShowLanguage(_SystemLanguageValue, CurrentSystemLanguage = language);
        var languages = LanguageManager.Instance;
        // The manager holds its language as text, so the enum's name is compared with it. Cycling
        // back to the language in use empties the note again.
        var isShownAlready = languages.CurrentLanguage == $"{language}";
        _LanguageNote.Text = isShownAlready ? "" : languages.GetCaption("Option.Text.LanguageChangesLater", language);
        // The note is written in the chosen language, which may need other glyphs than the menu's
        // font has, so the font is set along with the text.
        languages.SetFontByLanguage(_LanguageNote, language, LanguageSO.FontMaterialType.OutgameLayer3);
    }

    void SetSubtitleLanguage(Const.Language language) => ShowLanguage(_SubtitleLanguageValue, CurrentSubtitleLanguage = language);

    void SetVoiceLanguage(Const.VoiceLanguage language)
    {
        CurrentVoiceLanguage = language;
        // Any voice language but ja is shown as English, so a further voice language would need
        // its own case here.
        ShowLanguage(_VoiceLanguageValue, language == Const.VoiceLanguage.ja ? Const.Language.ja : Const.Language.en);
    }

    /// <summary>
    /// Names each language in its own font, so the label's font has to change with every new value;
    /// for ja the caption id is "Language.ja".
    /// </summary>
    static void ShowLanguage(TextMesh text, Const.Language language)
    {
        text.Text = LanguageManager.Instance.GetCaption($"Language.{language}");
        LanguageManager.Instance.SetFontByLanguage(text, language, LanguageSO.FontMaterialType.OutgameLayer3);
    }

    void SetBGMVolume(int level)
    {
        BGMVolumeLevel = level;
        ShowLevel(level, _BGMVolumeMeter, _BGMVolumeValue, _BGMVolumeSelectLeft, _BGMVolumeSelectRight);
        // The cast comes before the division; dividing integers would give 0 for every level below
        // the top. If the maximum were 10, level 3 would give 0.3.
        SoundManager.Instance.SetVolume(Const.SoundVolumeCategory.BGM, (float)level / MaxLevel);
    }

    // At the top level the arrow is disabled and reports no release, so the sample plays from here.
    void SetSEVolume(int level)
    {
        SEVolumeLevel = level;
        ShowLevel(level, _SEVolumeMeter, _SEVolumeValue, _SEVolumeSelectLeft, _SEVolumeSelectRight);
        SoundManager.Instance.SetVolume(Const.SoundVolumeCategory.SE, (float)level / MaxLevel);
        // The volume is passed on first, so the sample is heard at the new level. The dirty check
        // keeps Initialize silent.
        if (level == MaxLevel && IsDirty) OnReleaseSEVolumeButton();
    }

    void SetVoiceVolume(int level)
    {
        VoiceVolumeLevel = level;
        ShowLevel(level, _VoiceVolumeMeter, _VoiceVolumeValue, _VoiceVolumeSelectLeft, _VoiceVolumeSelectRight);
        SoundManager.Instance.SetVolume(Const.SoundVolumeCategory.Voice, (float)level / MaxLevel);
        if (level == MaxLevel && IsDirty) OnReleaseVoiceVolumeButton();
    }

    void SetVibrationStrength(int level)
    {
        VibrationStrengthLevel = level;
        ShowLevel(level, _VibrationStrengthMeter, _VibrationStrengthValue, _VibrationStrengthSelectLeft, _VibrationStrengthSelectRight);
        // Level 0 gives a multiplier of 0 and the top level gives 1. It reaches the player at
        // once, before Apply stores the level.
        Player.Instance.SetVibrationStrengthMultiplier((float)level / MaxLevel);
    }

    void ShowLevel(int level, Renderer[] meter, TextMesh value, VRUIButton left, VRUIButton right)
    {
        ShowMarks(meter, level, _VolumeOnTexture, _VolumeOffTexture);
        // Two digits at least, so level 7 reads "07" and the label keeps its width.
        value.Text = $"{level:00}";
        LimitArrows(left, right, level, 0, MaxLevel);
    }
}
