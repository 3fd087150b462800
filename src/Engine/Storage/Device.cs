using System.Globalization;

namespace Engine;

/// <summary>System language IDs. The numbers are stored in saves and must not change.</summary>
public enum DeviceLanguage { Unknown = 0, English = 10, French = 14, German = 15, Japanese = 22, Korean = 23, Spanish = 34 }

/// <summary>The host's language, date and graphics. Scripted runs override them to stay deterministic.</summary>
public static class Device
{
    static readonly PerGame<DeviceLanguage> CurrentLanguage = new(() => LanguageOf(CultureInfo.CurrentUICulture));
    static readonly PerGame<Func<DateTime>> SystemClock = new(() => static () => DateTime.UtcNow);
    static readonly PerGame<bool> SoftwareRendering = new(() => false);

    /// <summary>Whether the processor has to render too, so that graphics options should start low.</summary>
    public static bool HasSoftwareRendering { get => SoftwareRendering.Value; set => SoftwareRendering.Value = value; }

    public static DeviceLanguage Language { get => CurrentLanguage.Value; set => CurrentLanguage.Value = value; }

    /// <summary>The system clock's date and time. Simulated time falls behind it on a slow machine, or while the machine sleeps.</summary>
    public static DateTime UtcNow => SystemClock.Value();

    /// <summary>Replaces the system clock, for a scripted run.</summary>
    public static void UseClock(Func<DateTime> utcNow) => SystemClock.Value = utcNow;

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
