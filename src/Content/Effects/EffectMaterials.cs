namespace Content;

/// <summary>Materials for trails, ghosts and barriers.</summary>
public static class EffectMaterials
{
    /// <summary>For a <see cref="Game.Effect.Static2DTrail"/> or a <see cref="TrailRenderer"/>, which supplies the colours.</summary>
    public static readonly Material Ribbon = Transparent("Ribbon", Color.White);

    /// <summary>For a <see cref="Game.Effect.MeshGhosting"/>.</summary>
    public static Material Ghost(Color color) => new("Ghost", color) { Shader = "Ghost", Blend = Blend.Transparent };

    /// <summary>For the plates of a <see cref="Game.Effect.GoalGateBarrierManager"/>.</summary>
    public static Material Barrier(Color color) => new("Barrier", color) { Shader = "Barrier", Blend = Blend.Transparent };

    /// <summary>A two-sided, alpha-blended material with the given shader.</summary>
    public static Material Transparent(string shader, Color color) =>
        new(shader, color) { Shader = shader, Blend = Blend.Transparent, TwoSided = true };
}
