using Game.Effect;
using static Game.Spirit;

namespace Content;

/// <summary>Sets up the look of lightning bolts between two anchors.</summary>
public static class Lightning
{
    static readonly Template Bolt = new("Bolt", o => o.Add(new LineRenderer
    {
        Materials = [new Material("Lightning", Color.White) { Shader = "Lightning", Blend = Blend.Transparent }],
    }));

    public static LightningEffectManager Build(SceneObject o) => o.Add(new LightningEffectManager
    {
        _LightningEffectPrefab = Bolt,
        _LightningEffectPrefabPoolSize = 12,
        _SegmentScaleToWidth = 0.7f,
        _OffsetGeneratingData = [new(7, 0.35f, 0), new(17, 0.3f, 1), new(23, 0.25f, 2)],
        _OffsetApplicability = Curve.Through((0, 0), (0.15f, 1), (0.85f, 1), (1, 0)),
        _Colors =
        [
            Colors(Color.Hex("#B7A6FF")),
            Colors(SpiritElement.Of(SpiritType.Fire).Color),
            Colors(SpiritElement.Of(SpiritType.Earth).Color),
            Colors(SpiritElement.Of(SpiritType.Wind).Color),
        ],
    });

    static (Color Glow, Color Core) Colors(Color glow) => (glow, Color.Lerp(glow, Color.White, 0.85f));
}
