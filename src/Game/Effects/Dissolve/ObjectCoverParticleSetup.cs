namespace Game.Effect;

/// <summary>Makes a particle system emit from the surface of a dissolve cover, at a rate that suits its size.</summary>
public class ObjectCoverParticleSetup : Component
{
    /// <summary>Particles per second for a cube of one metre.</summary>
    public float _ParticleDensity = 60;
    public ParticleSystem? _ParticleSystem;

    /// <summary>If false, the system keeps its own emitter shape.</summary>
    public bool IsOverrideShape = true;

    protected virtual bool OverridesShape => IsOverrideShape;

    public void SetupWithRenderer(Renderer? renderer)
    {
        if (_ParticleSystem == null || renderer == null) return;
        if (OverridesShape)
        {
            if (renderer is not (MeshRenderer or ModelRenderer)) return;
            _ParticleSystem.Surface = renderer;
        }
        var size = renderer.WorldBounds.Size;
        _ParticleSystem.Rate = _ParticleDensity * MathF.Pow(size.X * size.Y * size.Z, 2 / 3f);
    }
}

/// <summary>Always emits from the cover's surface.</summary>
public sealed class ObjectRemoveParticleSetup : ObjectCoverParticleSetup
{
    protected override bool OverridesShape => true;
}
