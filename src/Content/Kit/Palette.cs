namespace Content;

/// <summary>The colours, the sky and the air by which a chapter is known at first glance.</summary>
public sealed record Palette(Color Stone, Color Accent, Weather Weather)
{
    /// <summary>The same everywhere: dark and red lacquer, and the gold that mends what was broken.</summary>
    public static readonly Color Ink = Color.Hex("#2B2833"), Red = Color.Hex("#B8352A"), Gold = Color.Hex("#D9A94E"), PaleGold = Color.Hex("#F3DFA2"),
        Wood = Color.Hex("#8A5F42"), Paper = Color.Hex("#F6EFE2"), Jade = Color.Hex("#3ED6B5");

    static readonly Palette[] Chapters =
    [
        new(Color.Hex("#D9C3A0"), Red, new Weather())
        {
            Ground = Color.Hex("#B9BD84"), Leaf = Color.Hex("#7E9450"), Glaze = Color.Hex("#6E9FB0"), Clay = Color.Hex("#C98A62"),
        },
        new(Color.Hex("#5D6C80"), Color.Hex("#FFC765"), Air("#1E2A44", "#4F7CA3") with { SunColor = Color.Hex("#D9E2EA") * 1.3f, SunHeight = 55, SunYaw = -30, FogLength = 70 })
        {
            Ground = Color.Hex("#4F6A74"), Leaf = Color.Hex("#4F9A94"), Glaze = Color.Hex("#2F4468"), Clay = Color.Hex("#8A8496"),
        },
        new(Color.Hex("#EFE6DC"), Color.Hex("#3B3F8F"), Air("#F4B6A0", "#FFE3D1") with { SunColor = Color.Hex("#FFD3B0") * 1.2f, SunHeight = 24, SunYaw = 20 })
        {
            Ground = Color.Hex("#9A98C8"), Leaf = Color.Hex("#D98A8F"), Glaze = Color.Hex("#4B4F9A"), Clay = Color.Hex("#E3B79A"),
        },
        new(Color.Hex("#7C8B6A"), Color.Hex("#F1EAD8"), Air("#2E4A3A", "#A9C79A") with { SunColor = Color.Hex("#FBEFC0"), SunHeight = 60, SunYaw = 60, FogLength = 60 })
        {
            Ground = Color.Hex("#6F8250"), Leaf = Color.Hex("#4F7F48"), Glaze = Color.Hex("#3E5F4C"), Clay = Color.Hex("#A8926A"),
        },
        new(Color.Hex("#4A4450"), Color.Hex("#C9E4FF"), Air("#3A2140", "#B6527A") with { SunColor = Color.Hex("#D9D2FF") * 1.7f, SunHeight = 35, SunYaw = -50, FogLength = 90 })
        {
            Ground = Color.Hex("#6A5570"), Leaf = Color.Hex("#A3527F"), Glaze = Color.Hex("#3A2C52"), Clay = Color.Hex("#8A6276"),
        },
        new(Color.Hex("#26242E"), PaleGold, Air("#0D0D16", "#6B4BD8") with { SunColor = Color.Hex("#E6D9FF") * 2.4f, SunHeight = 40, SunYaw = 10, FogLength = 110 })
        {
            Ground = Color.Hex("#3B3552"), Leaf = Color.Hex("#7A66C8"), Glaze = Color.Hex("#3A2F6B"), Clay = Color.Hex("#5A4F78"),
        },
    ];

    /// <summary>What grows or lies on open ground, and what grows on trees.</summary>
    public Color Ground { get; init; } = Color.Hex("#A9B96A");
    public Color Leaf { get; init; } = Color.Hex("#7E9B4E");

    /// <summary>The outside of a floating isle, and the raw clay where it has broken off.</summary>
    public Color Glaze { get; init; } = Color.Hex("#6E9FB0");
    public Color Clay { get; init; } = Color.Hex("#C98A62");

    /// <summary>What shines because it matters.</summary>
    public Color Light { get; init; } = Color.Hex("#FFC765");

    /// <summary>From 1 to 6.</summary>
    public static Palette Of(int chapter) => Chapters[chapter - 1];

    /// <summary>The air of a sky in those colours.</summary>
    public static Weather Air(string sky, string horizon) => new()
    {
        SkyTop = Color.Hex(sky),
        SkyHorizon = Color.Hex(horizon),
        Fog = Color.Lerp(Color.Hex(horizon), Color.Hex(sky), 0.15f).WithAlpha(0.88f),
        Mist = Color.Hex(horizon),
    };
}
