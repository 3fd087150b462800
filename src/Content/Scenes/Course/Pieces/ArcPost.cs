/*
 * Builds a static post with one solid box and hangs an "Anchor" child on it. The chained Child
 * call makes that child the result, so callers can get the LightningEffectAnchor directly from
 * what they receive.
 */
using Game.Effect;
using static Content.Kit;

namespace Content;

static class ArcPostPiece
{
    /// <summary>A post that emits lightning. Returns the anchor for the bolt.</summary>
    public static SceneObject ArcPost(this Kit kit, Vector3 at) => kit.Put("ArcPost", at, 0, o =>
    {
        AddSolidBox(o, new Vector3(0, 1.1f, 0), new Vector3(0.3f, 2.2f, 0.3f));
        kit.AddStaticMesh(o, m =>
        {
            m.Paper(kit.Palette.Stone * 0.7f).Prism(6, 0.28f, 0.2f, 0.04f)
                .Lacquer(Palette.Ink).At(0, 0.2f, 0).Prism(6, 0.13f, 1.9f, 0, 0.8f);
            m.Lacquer(Palette.Gold);
            foreach (var y in (ReadOnlySpan<float>)[0.6f, 1.15f, 1.7f]) SpiritShapes.AddRing(m.At(0, y, 0), 0.17f, 0.07f, 0.05f, 10);
            m.Paper(SpiritElement.Of(Spirit.SpiritType.Wind).Color, 0.6f).At(0, 2.26f, 0).Sphere(0.14f, 6);
        });
    }).Child("Anchor", a =>
    {
        // This is the height of the middle ring, half way between the lowest at 0.6 and the
        // highest at 1.7.
        a.Transform.LocalPosition = new Vector3(0, 1.15f, 0);
        a.Add(new LightningEffectAnchor { _EmitterSize1D = 0.7f, _SizeMinMax = new Vector2(0.5f, 0.9f) });
    });
}
