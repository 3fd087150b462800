namespace Engine;

/// <summary>Graphics quality settings.</summary>
public sealed class RenderSettings
{
    static readonly PerGame<RenderSettings> Shared = new(() => new RenderSettings());

    public static RenderSettings Current => Shared.Value;

    /// <summary>Render resolution relative to the window's.</summary>
    public float RenderScale = 1;

    /// <summary>MSAA samples: 1, 2 or 4. 0 selects post-process anti-aliasing.</summary>
    public int AntiAliasing = 2;
    public bool Shadows = true;
    public float ShadowDistance = 45;

    /// <summary>Above 1, small objects stay visible further away.</summary>
    public float LodBias = 1;

    /// <summary>Headset-only settings; stored but unused on desktop.</summary>
    public int FoveationLevel, TextureLimit, GraphicsTier;
}
