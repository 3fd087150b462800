using Game.Effect;

namespace Content;

/// <summary>
/// A dissolve cover for a mesh or model renderer, and the paper scraps that fly off it:
/// <code>
/// var cover = DissolveCover.Build(body, scraps: Palette.Red);
/// ObjectCoverEffectController.ShowObjectCoverEffect([cover.Vanishing], TimeSetting.Default, onFinished, true, token);
/// </code>
/// </summary>
public sealed record DissolveCover(Renderer Target, Renderer Cover, ObjectCoverParticleSetup? Particles)
{
    static readonly Material Dissolve = new("Dissolve", Color.White) { Shader = "Dissolve" };

    public ObjectGenerateController.GenerateEffectData Appearing => new(Target, Cover, Particles);
    public ObjectRemoveController.RemoveEffectData Vanishing => new(Target, Cover, Particles);

    /// <summary>A cut-scene clip that dissolves the target.</summary>
    public ObjectRemoveEffectPlayable Clip => new() { _TargetRenderer = Target, _CoverRenderer = Cover, _ParticleSetup = Particles };

    /// <summary>Call it once the target has its mesh or all its parts. Without a colour for the scraps there are no particles.</summary>
    public static DissolveCover Build(Renderer target, Color? scraps = null)
    {
        var o = target.Object.Child("Cover", c => c.SetActive(false));
        Renderer cover = target switch
        {
            MeshRenderer mesh => o.Add(new MeshRenderer { Mesh = mesh.Mesh }),
            ModelRenderer model => o.Add<ModelRenderer>(m => m.Parts.AddRange(model.Parts)),
            _ => throw new ArgumentException($"{target} draws no mesh.", nameof(target)),
        };
        cover.Materials = Array.ConvertAll(target.Materials, _ => Dissolve);
        cover.CastsShadow = false;
        return new DissolveCover(target, cover, scraps is { } color ? BuildScraps(target.Object.Child("Scraps"), color) : null);
    }

    static ObjectCoverParticleSetup BuildScraps(SceneObject o, Color color)
    {
        o.SetActive(false);
        var scraps = o.Add(new ParticleSystem
        {
            Materials = [Surfaces.InkedScraps],
            Capacity = 300,
            Duration = 1,
            Loops = false,
            Life = new(0.8f, 1.6f),
            Speed = new(0.3f, 1),
            Size = new(0.08f, 0.18f),
            Spin = new(-240, 240),
            SizeOverLife = Curve.Through((0, 0.6f), (0.2f, 1), (1, 0)),
            Force = Vector3.UnitY * 1.4f,
            Drag = 1,
            Color = color,
        });
        return o.Add(new ObjectCoverParticleSetup { _ParticleSystem = scraps, _ParticleDensity = 40 });
    }
}
