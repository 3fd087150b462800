namespace Game;

/// <summary>Game-wide constants.</summary>
public static partial class Const
{
    /// <summary>The member names are stored in saves as language codes.</summary>
    public enum Language { ja, en, de, es, fr, ko }

    public enum VoiceLanguage { ja, en }

    /// <summary>The index into the unlocked costumes.</summary>
    public enum CostumeType { Default, BlackPriestess, ModernGirl }

    public enum LeftOrRight { Left, Right }

    public enum Platform { Unknown = -1, Quest, Rift, SteamVR, PSVR, PSVR2, Pico, Viveport }

    public enum SoundVolumeCategory { BGM, SE, Voice }

    public static readonly int LanguageNum = Enum.GetValues<Language>().Length;
    public static readonly int VoiceLanguageNum = Enum.GetValues<VoiceLanguage>().Length;
    public static readonly int CostumeTypeCount = Enum.GetValues<CostumeType>().Length;

    public const string GameSceneName = "Game";
    public const string MainMapID = "Main";
    public const string ClearMapID = "Clear";
    public const string GameOverMapID = "GameOver";
    public const string OpeningMapID = "Opening";
    public const string EndingMapID = "Ending";
    public const string CreditMapID = "Credit";
    public const string FirstMapID = "Ch1_Map1";
    public const string LastMapID = "Ch6_Map7";

    /// <summary>The state-machine variable that holds a checkpoint.</summary>
    public const string RPACheckPointVarName = "RPACheckPoint";

    public const int SoundMaxLevel = 10;
    public const int BGMVolumeLevelDefault = 8;
    public const int SEVolumeLevelDefault = 8;
    public const int VoiceVolumeLevelDefault = 8;
    public const int VibrationStrengthMaxLevel = 10;
    public const int VibrationStrengthLevelDefault = 10;

    public const int AnotherEndConditionSecretPoint = 62;
    public const int MapRankMax = 3;
    public const int SecretPointMax = 2;

    /// <summary>Centimetres that a sitting player is raised by.</summary>
    public const int SittingHeightStandard = 170;
}
