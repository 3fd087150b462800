using System.Text.Json.Serialization;

namespace Game;

/// <summary>Save data shared by all slots: languages, options, costumes and trophies.</summary>
public sealed class SystemData : SaveData
{
    public string SubtitleLanguage { get; set; } = GetDefaultLanguage().ToString();
    public string SystemLanguage { get; set; } = GetDefaultLanguage().ToString();
    public string VoiceLanguage { get; set; } = GetDefaultVoiceLanguage().ToString();
    public bool EnableSubtitle { get; set; } = GetDefaultEnableSubtitle();

    public int BGMVolumeLevel { get; set; } = PlayerOptions.BGMVolumeDefault;
    public int SEVolumeLevel { get; set; } = PlayerOptions.SEVolumeDefault;
    public int VoiceVolumeLevel { get; set; } = PlayerOptions.VoiceVolumeDefault;
    public int VibrationStrengthLevel { get; set; } = PlayerOptions.VibrationStrengthDefault;

    public PlayerOptions.MoveMode PlayerMoveMode { get; set; } = PlayerOptions.PlayerMoveModeDefault;
    public PlayerOptions.ForwardDirection PlayerMoveDirectionBase { get; set; } = PlayerOptions.PlayerMoveDirectionBaseDefault;
    public PlayerOptions.MoveSpeed PlayerMoveSpeed { get; set; } = PlayerOptions.PlayerMoveSpeedDefault;
    public PlayerOptions.TurnMode PlayerTurnMode { get; set; } = PlayerOptions.PlayerTurnModeDefault;
    public int PlayerSmoothTurnSpeedLevel { get; set; } = PlayerOptions.SmoothTurnSpeedLevelDefault;
    public PlayerOptions.PlayStyle PlayerPlayStyle { get; set; } = PlayerOptions.PlayStyle.Standing;

    /// <summary>The player has answered the question about the play style, which only the very first start asks.</summary>
    public bool HasChosenPlayStyle { get; set; }

    /// <summary>Centimetres that the eyes are raised by.</summary>
    public int PlayerHeight { get; set; } = PlayerOptions.PlayerHeightDefault;
    public bool EnableMoveSicknessEffect { get; set; } = true;
    public bool EnableSnapEffect { get; set; } = PlayerOptions.EnableSnapEffectDefault;
    public PlayerOptions.InputMode PlayerInputMode { get; set; } = PlayerOptions.PlayerInputModeDefault;
    public bool PlayerHoldToGrip { get; set; } = true;
    public int ResolutionScale { get; set; } = PlayerOptions.ResolutionScaleDefault;

    [JsonInclude] List<bool> UnlockedCostumes { get; set; } = [true, false, false];
    public List<TrophyProgress> TrophyProgressList { get; set; } = [];
    public bool PreviousAnotherEnding { get; set; }

    /// <summary>The device language when the language options were stored. If it changes, they reset to its defaults.</summary>
    public DeviceLanguage DeviceSettingLanguage { get; set; }

    /// <summary>False in a record from the time when subtitles were off by default in English and Japanese.</summary>
    [JsonInclude] bool HasSubtitlesByDefault { get; set; }

    /// <summary>The slot that was played last has been deleted, and none has been saved since.</summary>
    public bool LastDataDeleted { get; set; }

    // Quality levels are stored by name.
    [JsonInclude] string TextureLevelName { get; set; } = PlayerOptions.StartingLevel(PlayerOptions.TextureLevelDefault).ToString();
    [JsonInclude] string LODDistanceLevelName { get; set; } = PlayerOptions.StartingLevel(PlayerOptions.LODDistanceLevelDefault).ToString();
    [JsonInclude] string ShadowLevelName { get; set; } = PlayerOptions.ShadowLevelDefault.ToString();
    [JsonInclude] string ShaderLevelName { get; set; } = PlayerOptions.StartingLevel(PlayerOptions.ShaderLevelDefault).ToString();

    [JsonIgnore]
    public PlayerOptions.QualityMode2 TextureLevel
    {
        get => Parse(TextureLevelName, PlayerOptions.TextureLevelDefault, "TextureLevelコード");
        set => TextureLevelName = value.ToString();
    }

    [JsonIgnore]
    public PlayerOptions.QualityMode3 LODDistanceLevel
    {
        get => Parse(LODDistanceLevelName, PlayerOptions.LODDistanceLevelDefault, "LODDistanceLevelコード");
        set => LODDistanceLevelName = value.ToString();
    }

    [JsonIgnore]
    public PlayerOptions.QualityMode3 ShadowLevel
    {
        get => Parse(ShadowLevelName, PlayerOptions.ShadowLevelDefault, "ShadowLevelコード");
        set => ShadowLevelName = value.ToString();
    }

    [JsonIgnore]
    public PlayerOptions.QualityMode3 ShaderLevel
    {
        get => Parse(ShaderLevelName, PlayerOptions.ShaderLevelDefault, "ShaderLevelコード");
        set => ShaderLevelName = value.ToString();
    }

    public static Const.Language GetDefaultLanguage() => Device.Language switch
    {
        DeviceLanguage.Japanese => Const.Language.ja,
        DeviceLanguage.Korean => Const.Language.ko,
        DeviceLanguage.Spanish => Const.Language.es,
        DeviceLanguage.French => Const.Language.fr,
        DeviceLanguage.German => Const.Language.de,
        _ => Const.Language.en,
    };

    public static Const.VoiceLanguage GetDefaultVoiceLanguage() =>
        Device.Language == DeviceLanguage.Japanese ? Const.VoiceLanguage.ja : Const.VoiceLanguage.en;

    /// <summary>On in every language, because the voices speak an invented one.</summary>
    public static bool GetDefaultEnableSubtitle() => true;

    /// <summary>Turns subtitles on where they are off only by an older default. A player's own choice stays.</summary>
    public void UpdateSubtitleDefault()
    {
        var wasOffByDefault = DeviceSettingLanguage is not
            (DeviceLanguage.German or DeviceLanguage.French or DeviceLanguage.Spanish or DeviceLanguage.Korean);
        if (!HasSubtitlesByDefault && wasOffByDefault) EnableSubtitle = true;
        HasSubtitlesByDefault = true;
    }

    // These getters also reset a choice that was made under a different device language.
    public Const.Language GetSystemLanguage() =>
        ParseLanguage<Const.Language>(SystemLanguage = ChosenOr(GetDefaultLanguage(), SystemLanguage));

    public Const.Language GetSubtitleLanguage() =>
        ParseLanguage<Const.Language>(SubtitleLanguage = ChosenOr(GetDefaultLanguage(), SubtitleLanguage));

    public Const.VoiceLanguage GetVoiceLanguage() =>
        ParseLanguage<Const.VoiceLanguage>(VoiceLanguage = ChosenOr(GetDefaultVoiceLanguage(), VoiceLanguage));

    public void SetSystemLanguage(Const.Language language) => SystemLanguage = language.ToString();
    public void SetSubtitleLanguage(Const.Language language) => SubtitleLanguage = language.ToString();
    public void SetVoiceLanguage(Const.VoiceLanguage language) => VoiceLanguage = language.ToString();

    public void SetBGMVolume(int level) => BGMVolumeLevel = level;
    public void SetSEVolume(int level) => SEVolumeLevel = level;
    public void SetVoiceVolume(int level) => VoiceVolumeLevel = level;
    public float GetBGMVolume() => BGMVolumeLevel / (float)Const.SoundMaxLevel;
    public float GetSEVolume() => SEVolumeLevel / (float)Const.SoundMaxLevel;
    public float GetVoiceVolume() => VoiceVolumeLevel / (float)Const.SoundMaxLevel;
    public float GetVibrationStrengthMultiplier() => VibrationStrengthLevel / (float)Const.VibrationStrengthMaxLevel;
    public float GetPlayerSmoothTurnSpeed() => PlayerOptions.GetSmoothTurnSpeed(PlayerSmoothTurnSpeedLevel);

    /// <summary>Metres that the eyes are raised by; a sitting player is lifted to a standing one's height.</summary>
    public float GetEyeLevel() => PlayerPlayStyle switch
    {
        PlayerOptions.PlayStyle.Standing => PlayerHeight / 100f,
        PlayerOptions.PlayStyle.Sitting => (PlayerHeight + Const.SittingHeightStandard) / 100f,
        _ => 0,
    };

    public bool IsUnlockedCostume(Const.CostumeType costume) => UnlockedCostumes[(int)costume];
    public void AddCostume(Const.CostumeType costume) => UnlockedCostumes[(int)costume] = true;
    public bool IsUnlockedAllCostumes() => UnlockedCostumes.TrueForAll(static unlocked => unlocked);

    string ChosenOr<T>(T deviceDefault, string chosen) where T : struct, Enum =>
        chosen == "" || DeviceSettingLanguage != Device.Language ? deviceDefault.ToString() : chosen;

    static T ParseLanguage<T>(string name) where T : struct, Enum => Parse(name, Enum.Parse<T>("en"), "言語コード");

    static T Parse<T>(string name, T fallback, string what) where T : struct, Enum
    {
        if (Enum.TryParse<T>(name, ignoreCase: true, out var value) && Enum.IsDefined(value)) return value;
        Log.Error($"{what}が不正です({name})");
        return fallback;
    }
}
