using static Game.ObjectCoverEffectController;

namespace Content;

/// <summary>
/// Dissolves what a map removes into paper scraps, and lets what it adds or brings back form out of them, so that nothing pops in or out
/// of view. Only the look takes time: the object itself is there or gone at once.
/// </summary>
public static class PaperDissolve
{
    static readonly TimeSetting Timing = new(CoverDuration: 1.4f, ParticleStartTime: 0.5f, ParticleDuration: 0.9f);

    /// <summary>Brings a lost object back, at rest.</summary>
    public static void Return(Body lost, Pose place)
    {
        LeaveCopy(lost.Object);
        lost.Teleport(place.Position, place.Rotation);
        Form(lost.Object);
        PlayReturnSound(place);
    }

    /// <summary>Brings the partner and her fetters back.</summary>
    public static void Return(Partner partner, Pose standing, Pose fetters)
    {
        partner.Teleport(standing.Position, standing.Rotation, fetters.Position, fetters.Rotation);
        Form(partner.Object);
        Form(partner.Fetters.Object);
        PlayReturnSound(fetters);
    }

    public static void Add(SceneObject o)
    {
        o.SetActive(true);
        Form(o);
    }

    public static void Remove(SceneObject o)
    {
        LeaveCopy(o);
        o.SetActive(false);
    }

    static void PlayReturnSound(Pose at)
    {
        if (SoundManager.IsExists) SoundManager.Instance.Play3D("SE_PLY_WARP_ARK", at);
    }

    static void Form(SceneObject o)
    {
        foreach (var renderer in SolidParts(o))
        {
            var cover = DissolveCover.Build(renderer, Palette.Paper);
            var appearing = cover.Appearing;
            Timers.Run(renderer, Animate([appearing], Timing, () =>
            {
                appearing.Revert();
                cover.Cover.Object.Destroy();
                cover.Particles!.Object.Destroy();
            }));
        }
    }

    /// <summary>Leaves copies of the object's meshes behind, which dissolve where they are.</summary>
    static void LeaveCopy(SceneObject o)
    {
        foreach (var mesh in SolidParts(o).OfType<MeshRenderer>())
        {
            var copy = SceneObject.Create("Dissolving", scene: o.Scene)
                .Add(new MeshRenderer { Mesh = mesh.Mesh, Materials = mesh.Materials });
            copy.Values.Add(mesh.Values);
            copy.Transform.Pose = mesh.Transform.Pose;
            copy.Transform.LocalScale = mesh.Transform.Scale;
            Timers.Run(copy, Animate([DissolveCover.Build(copy, Palette.Paper).Vanishing], Timing, copy.Object.Destroy));
        }
    }

    /// <summary>Without signs and lights, which cast no shadow.</summary>
    static List<Renderer> SolidParts(SceneObject o) => o.GetAll<Renderer>(inactive: false)
        .FindAll(static part => part is MeshRenderer or ModelRenderer && part.IsShown && part.CastsShadow);
}
