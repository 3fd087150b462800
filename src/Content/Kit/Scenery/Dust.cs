using Game.Effect;

namespace Content;

public static class DustPiece
{
    const int Motes = 110;

    static readonly Material Material = EffectMaterials.Transparent("Dust", Color.White);

    /// <summary>Motes that drift around the player wherever he goes. A map needs only one.</summary>
    public static SceneObject Dust(this Kit kit) => kit.Put("Dust", default, 0, o => o.Add<EnvironmentEffectScript>(effect =>
    {
        effect._DirectionVector = Maths.Euler(8, kit.Palette.Weather.WindYaw, 0).Forward();
        effect._DustParticles = o.Add(new ParticleSystem
        {
            Materials = [Material],
            Capacity = Motes,
            Rate = Motes,
            Shape = EmitterShape.Box,
            Extent = new Vector3(effect._XZRadius, effect._Height, effect._XZRadius),
            Speed = new Vector2(0.08f, 0.35f) * kit.Palette.Weather.WindForce,
            Size = new(0.015f, 0.04f),
            Spin = new(-60, 60),
            Color = Color.Lerp(kit.Palette.Light, Color.White, 0.5f).WithAlpha(0.8f),
        });
    }));
}
