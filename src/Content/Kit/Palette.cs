namespace Content;

/// <summary>The colours, the sky and the air by which a chapter is known at first glance.</summary>
public sealed record Palette(Color Stone, Color Accent, Weather Weather)
{
    /// <summary>The same everywhere: dark lacquer, and the gold that mends what was broken.</summary>
    public static readonly Color Ink = Color.Hex("#2B2833"), Gold = Color.Hex("#D9A94E"), Wood = Color.Hex("#8A5F42");

    static readonly Palette[] Chapters =
    [
        new(Color.Hex("#D9C3A0"), Color.Hex("#B8352A"), new Weather())
        {
            Ground = Color.Hex("#B9BD84"), Leaf = Color.Hex("#7E9450"), Glaze = Color.Hex("#6E9FB0"), Clay = Color.Hex("#C98A62"),
        },
        new(Color.Hex("#5D6C80"), Color.Hex("#FFC765"), Air("#1E2A44", "#4F7CA3") with { SunColor = Color.Hex("#B9D2F0"), SunHeight = 55, SunYaw = -30, FogLength = 70 })
        {
            Ground = Color.Hex("#47586B"), Leaf = Color.Hex("#3F7F86"), Glaze = Color.Hex("#2F4468"), Clay = Color.Hex("#7B7F92"),
        },
        new(Color.Hex("#EFE6DC"), Color.Hex("#3B3F8F"), Air("#F4B6A0", "#FFE3D1") with { SunColor = Color.Hex("#FFD3B0"), SunHeight = 24, SunYaw = 20 })
        {
            Ground = Color.Hex("#C9B38A"), Leaf = Color.Hex("#D98A8F"), Glaze = Color.Hex("#4B4F9A"), Clay = Color.Hex("#E3B79A"),
        },
        new(Color.Hex("#7C8B6A"), Color.Hex("#F1EAD8"), Air("#2E4A3A", "#A9C79A") with { SunColor = Color.Hex("#F0F2C0"), SunHeight = 60, SunYaw = 60, FogLength = 60 })
        {
            Ground = Color.Hex("#5F7F45"), Leaf = Color.Hex("#3F6B3F"), Glaze = Color.Hex("#3E5F4C"), Clay = Color.Hex("#9A8A66"),
        },
        new(Color.Hex("#4A4450"), Color.Hex("#C9E4FF"), Air("#3A2140", "#B6527A") with { SunColor = Color.Hex("#E7B9E0"), SunHeight = 35, SunYaw = -50, FogLength = 90 })
        {
            Ground = Color.Hex("#5B4A63"), Leaf = Color.Hex("#8E4A78"), Glaze = Color.Hex("#2F2440"), Clay = Color.Hex("#7A5A6E"),
        },
        new(Color.Hex("#26242E"), Color.Hex("#F3DFA2"), Air("#0D0D16", "#6B4BD8") with { SunColor = Color.Hex("#CDBBFF"), SunHeight = 40, SunYaw = 10, FogLength = 110 })
        {
            Ground = Color.Hex("#383348"), Leaf = Color.Hex("#5A4A9A"), Glaze = Color.Hex("#3A2F6B"), Clay = Color.Hex("#4A4260"),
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

    static Weather Air(string sky, string horizon) => new()
    {
        SkyTop = Color.Hex(sky), SkyHorizon = Color.Hex(horizon),
        Fog = Color.Lerp(Color.Hex(horizon), Color.Hex(sky), 0.15f).WithAlpha(0.88f), Mist = Color.Hex(horizon),
    };
}
