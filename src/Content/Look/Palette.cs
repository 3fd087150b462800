using Game.Effect;

namespace Content;

/// <summary>The colours, sky and fog that tell one chapter from another.</summary>
public sealed record Palette
{
    // Colours that all chapters share.
    public static readonly Color Ink = Color.Hex("#2B2833");
    public static readonly Color Red = Color.Hex("#B8352A");
    public static readonly Color Gold = Color.Hex("#D9A94E");
    public static readonly Color PaleGold = Color.Hex("#F3DFA2");
    public static readonly Color Wood = Color.Hex("#8A5F42");
    public static readonly Color Paper = Color.Hex("#F6EFE2");
    public static readonly Color Jade = Color.Hex("#3ED6B5");

    public static readonly Palette MorningRuins = new()
    {
        Stone = Color.Hex("#D9C3A0"),
        Accent = Red,
        Ground = Color.Hex("#B9BD84"),
        Leaf = Color.Hex("#7E9450"),
        Glaze = Color.Hex("#6E9FB0"),
        Clay = Color.Hex("#C98A62"),
        Weather = new Weather(),
    };

    public static readonly Palette Cisterns = new()
    {
        Stone = Color.Hex("#6C788A"),
        Accent = Color.Hex("#F0B455"),
        Ground = Color.Hex("#56706F"),
        Leaf = Color.Hex("#6CCBB8"),
        Glaze = Color.Hex("#2F7480"),
        Clay = Color.Hex("#B87752"),
        Style = new CisternStyle(),
        Weather = SkyWeather("#1E2A44", "#4F7CA3") with
        {
            Skyline = CisternStyle.Skyline,
            SunColor = Color.Hex("#EDE6DA"),
            SunElevation = 55,
            SunYaw = -30,
            FogDistance = 26,
            FogLength = 150,
            WindForce = 0.4f,
        },
        Grading = new() { _Contrast = new(1.08f), _Brightness = 1.05f },
    };

    public static readonly Palette SunsetIsles = new()
    {
        Stone = Color.Hex("#EFE6DC"),
        Accent = Color.Hex("#3B3F8F"),
        Ground = Color.Hex("#9A98C8"),
        Leaf = Color.Hex("#D98A8F"),
        Glaze = Color.Hex("#4B4F9A"),
        Clay = Color.Hex("#E3B79A"),
        Weather = SkyWeather("#F4B6A0", "#FFE3D1") with
        {
            SunColor = Color.Hex("#FFD3B0") * 1.2f,
            SunElevation = 24,
            SunYaw = 20,
            Skyline = SkyIsleStyle.Sails,
        },
        Style = new SkyIsleStyle(),
    };

    public static readonly Palette OvergrownTemple = new()
    {
        Stone = Color.Hex("#B0AB8C"),
        Accent = Color.Hex("#F1EAD8"),
        Ground = Color.Hex("#7C9A58"),
        Leaf = Color.Hex("#3F7A4E"),
        Glaze = Color.Hex("#5E9484"),
        Clay = Color.Hex("#B39468"),
        Style = new OvergrownStyle(),
        Weather = SkyWeather("#2E5A52", "#CFDDA8") with
        {
            Skyline = OvergrownStyle.Canopy,
            SunColor = Color.Hex("#FBEFC0"),
            SunElevation = 60,
            SunYaw = 60,
            FogLength = 120,
        },
        Grading = new() { _Saturation = 1.1f, _Contrast = new(1.05f) },
    };

    public static readonly Palette StormHeights = new()
    {
        Stone = Color.Hex("#666A7C"),
        Accent = Color.Hex("#C9E4FF"),
        Ground = Color.Hex("#85805F"),
        Leaf = Color.Hex("#B5527F"),
        Glaze = Color.Hex("#3A2C52"),
        Clay = Color.Hex("#8A6276"),
        Style = new StormStyle(),
        Weather = SkyWeather("#2C2745", "#B9738A") with
        {
            Skyline = StormStyle.Crags,
            SunColor = Color.Hex("#EDE8F5") * 1.5f,
            SunElevation = 35,
            SunYaw = -50,
            FogLength = 130,
        },
        Grading = new() { _Saturation = 0.95f, _Contrast = new(1.06f) },
    };

    public static readonly Palette LastHalls = new()
    {
        Stone = Color.Hex("#474358"),
        Accent = Color.Hex("#C4A566"),
        Ground = Color.Hex("#5A5478"),
        Leaf = Color.Hex("#3F8F8C"),
        Glaze = Color.Hex("#35357A"),
        Clay = Color.Hex("#6E5566"),
        Style = new LastHallsStyle(),
        Weather = SkyWeather("#1C1B2E", "#6B4BD8") with
        {
            Skyline = LastHallsStyle.Colonnade,
            SunColor = Color.Hex("#FFEEDD") * 1.3f,
            SunElevation = 40,
            SunYaw = 10,
            FogLength = 110,
        },
        Grading = new() { _Saturation = 0.9f, _Gamma = new(1.1f) },
    };

    static readonly Palette[] Chapters = [MorningRuins, Cisterns, SunsetIsles, OvergrownTemple, StormHeights, LastHalls];

    public required Color Stone { get; init; }

    /// <summary>Lacquered posts, railings and banners.</summary>
    public required Color Accent { get; init; }

    /// <summary>The top surface of islands.</summary>
    public required Color Ground { get; init; }

    /// <summary>Foliage and grass.</summary>
    public required Color Leaf { get; init; }

    /// <summary>The rim of islands.</summary>
    public required Color Glaze { get; init; }

    /// <summary>The broken underside of islands.</summary>
    public required Color Clay { get; init; }

    public required Weather Weather { get; init; }
    public ChapterStyle Style { get; init; } = new();
    public ColorGradientSetting Grading { get; init; } = new();

    /// <summary>The emission of lamps and interactive objects.</summary>
    public Color Light { get; init; } = Color.Hex("#FFC765");

    /// <summary>The palette of a chapter, 1 to 6.</summary>
    public static Palette Of(int chapter) => Chapters[chapter - 1];

    public static Weather SkyWeather(string sky, string horizon) => new Weather().WithSky(sky, horizon);
}

static class WeatherColors
{
    /// <summary>Replaces the sky's gradient by one between two hex colours, with fog and mist to match.</summary>
    public static Weather WithSky(this Weather weather, string sky, string horizon) => weather with
    {
        SkyTop = Color.Hex(sky),
        SkyHorizon = Color.Hex(horizon),
        Fog = Color.Lerp(Color.Hex(horizon), Color.Hex(sky), 0.15f).WithAlpha(0.88f),
        Mist = Color.Hex(horizon),
    };
}
