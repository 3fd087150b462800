using System.Globalization;

namespace Engine;

/// <summary>System language IDs. The numbers are stored in saves and must not change.</summary>
public enum DeviceLanguage { Unknown = 0, English = 10, French = 14, German = 15, Japanese = 22, Korean = 23, Spanish = 34 }

/// <summary>The host's language, date and graphics. Scripted runs override them to stay deterministic.</summary>
public static class Device
{
    static readonly PerGame<DeviceLanguage> CurrentLanguage = new(() => LanguageOf(CultureInfo.InstalledUICulture));
    static readonly PerGame<DateTime> GameStartTime = new(() => DateTime.UtcNow);

    static readonly PerGame<bool> SoftwareRendering = new(() => false);

    /// <summary>Whether the processor has to render too, so that graphics options should start low.</summary>
    public static bool HasSoftwareRendering { get => SoftwareRendering.Value; set => SoftwareRendering.Value = value; }

    public static DeviceLanguage Language { get => CurrentLanguage.Value; set => CurrentLanguage.Value = value; }

    /// <summary>The date and time at which this game began.</summary>
    public static DateTime StartTime { get => GameStartTime.Value; set => GameStartTime.Value = value; }

    /// <summary>The start time plus simulated unscaled time; never reads the wall clock.</summary>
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
