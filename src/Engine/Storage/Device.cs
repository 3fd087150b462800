using System.Globalization;

namespace Engine;

/// <summary>Languages as devices count them. Stored data holds these numbers.</summary>
public enum DeviceLanguage { Unknown = 0, English = 10, French = 14, German = 15, Japanese = 22, Korean = 23, Spanish = 34 }

/// <summary>What the game knows of the machine it runs on. Scripted runs set it, so that they end the same everywhere.</summary>
public static class Device
{
    static readonly PerGame<DeviceLanguage> Spoken = new(() => LanguageOf(CultureInfo.InstalledUICulture));
    static readonly PerGame<DateTime> Began = new(() => DateTime.UtcNow);

    public static DeviceLanguage Language { get => Spoken.Value; set => Spoken.Value = value; }

    /// <summary>The date and time at which this game began.</summary>
    public static DateTime StartTime { get => Began.Value; set => Began.Value = value; }

    /// <summary>The date and time by the frames taken since.</summary>
    public static DateTime UtcNow => StartTime.AddSeconds(Clock.RealNow);

    static DeviceLanguage LanguageOf(CultureInfo culture) => culture.TwoLetterISOLanguageName switch
    {
        "ja" => DeviceLanguage.Japanese,
        "ko" => DeviceLanguage.Korean,
        "es" => DeviceLanguage.Spanish,
        "fr" => DeviceLanguage.French,
        "de" => DeviceLanguage.German,
        _ => DeviceLanguage.English,
    };
}
