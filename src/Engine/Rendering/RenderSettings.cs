namespace Engine;

/// <summary>What the player trades between beauty and speed.</summary>
public sealed class RenderSettings
{
    static readonly PerGame<RenderSettings> It = new(() => new RenderSettings());

    public static RenderSettings Current => It.Value;

    /// <summary>Pixels drawn for each pixel shown, along one side.</summary>
    public float RenderScale = 1;

    /// <summary>Samples for each pixel: 1, 2 or 4. With 0 the edges of the finished picture are softened.</summary>
    public int AntiAliasing = 2;
    public bool Shadows = true;
    public float ShadowDistance = 45;

    /// <summary>Above 1 small things are seen from further away.</summary>
    public float LodBias = 1;

    /// <summary>Of use to a headset only; a desktop remembers them.</summary>
    public int FoveationLevel, TextureLimit, GraphicsTier;
}
