using Game.Effect;

namespace Content;

public static class GroundMistPiece
{
    /// <summary>The mist is simulated while the player is within this distance of its edge.</summary>
    const float RangeMetres = 18;

    static readonly Material Material = EffectMaterials.Transparent("GroundMist", Color.White);

    /// <summary>Low mist over a rectangle of level ground.</summary>
    public static SceneObject GroundMist(this Kit kit, Vector3 at, float width, float depth) => kit.Put("GroundMist", at, 0, o =>
    {
        var color = Color.Lerp(kit.Palette.Weather.Mist, Color.White, 0.5f);
        o.Transform.LocalScale = new Vector3(width, 1, depth);
        o.Add(new GroundEffectScript
        {
            _WindDirection = Maths.Polar(kit.Palette.Weather.WindYaw, 0.06f),
            _UseTriggerArea = true,
            _TriggerAreaExtents = new Vector2(MathF.Max(width, depth) / 2 + RangeMetres),
            _GroundParticles = o.Add(new ParticleSystem
            {
                Materials = [Material],
                Shape = EmitterShape.Box,
                Extent = new Vector3(0.5f, 0.1f, 0.5f),
                Rate = 0.15f,
                Life = new(4, 6),
                Speed = default,
                Size = new(1.6f, 2.6f),
                ColorOverLife = new Gradient((0, color.WithAlpha(0)), (0.4f, color.WithAlpha(0.5f)), (1, color.WithAlpha(0))),
            }),
        });
    });
}
