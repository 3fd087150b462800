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

    /// <summary>The shadow map's width and height in texels.</summary>
    public int ShadowMapSize = 1536;

    /// <summary>Metres by which shadow lookups are offset along the surface normal, against shadow acne.</summary>
    public float ShadowBias = 0.03f;

    /// <summary>The higher, the further away meshes keep their detail, and small things their shadow.</summary>
    public float LodBias = StandardLodBias;
    public const float StandardLodBias = 2.9f;

    /// <summary>Above 0, surfaces are plain instead of paper.</summary>
    public int TextureLimit;

    /// <summary>Above 1, the shadow map has twice the resolution.</summary>
    public int GraphicsTier = 1;

    /// <summary>0: plain lighting with hard shadows and no post-process anti-aliasing; 1: standard; 2: softer shadows.</summary>
    public int ShaderLevel = 1;

    /// <summary>Headset-only; stored but unused on desktop.</summary>
    public int FoveationLevel;
}
