using Game.Effect;
using static Game.Spirit;

namespace Content;

/// <summary>The look of lightning between two anchors.</summary>
public static class Lightning
{
    public static readonly Color Violet = Color.Hex("#9C84FF");

    static readonly Material Material = new("Lightning", Color.White) { Shader = "Lightning", Blend = Blend.Transparent };
    static readonly Template Bolt = new("Bolt",
        o => o.Add(new LineRenderer { Materials = [Material], MinWidthPerMetre = 0.008f, MaxWidthPerMetre = 0.05f }));

    public static LightningEffectManager Build(SceneObject o) => o.Add<LightningEffectManager>(m =>
    {
        m._LightningEffectPrefab = Bolt;
        m._SegmentScaleToWidth = 0.7f;
        m._OffsetGeneratingData = [new(7, 0.35f, 0), new(17, 0.3f, 1), new(23, 0.25f, 2)];
        m._OffsetApplicability = Curve.Through((0, 0), (0.15f, 1), (0.85f, 1), (1, 0));
        (m._DefaultColor0, m._DefaultColor1) = BodyAndCore(Violet);
        (m._FireColor0, m._FireColor1) = BodyAndCore(SpiritElement.Of(SpiritType.Fire).Color);
        (m._EarthColor0, m._EarthColor1) = BodyAndCore(SpiritElement.Of(SpiritType.Earth).Color);
        (m._WindColor0, m._WindColor1) = BodyAndCore(SpiritElement.Of(SpiritType.Wind).Color);
    });

    static (Color, Color) BodyAndCore(Color body) => (body, Color.Lerp(body, Color.White, 0.85f));
}
