using Game.Effect;
using static Content.EffectsGarden;

namespace Content;

/// <summary>
/// A brazier whose flame breathes with its bellows. The button sends a jet of sparks against a stone that shields from it,
/// and fires the bowl on that stone.
/// </summary>
static class BrazierExhibit
{
    static readonly Vector3 Bowl = new(-1.2f, 1, 4);

    public static void Build(Kit kit)
    {
        var fire = SpiritElement.Of(Spirit.SpiritType.Fire);
        kit.Put("Brazier", Bowl with { Y = 0 }, 0, o =>
        {
            Kit.AddSolidBox(o, new Vector3(0, 0.5f, 0), new Vector3(0.7f, 1, 0.7f));
            kit.AddStaticMesh(o, m => m.Lacquer(Palette.Ink)
                .Lathe(8, new(0.35f, 0), new(0.12f, 0.15f), new(0.1f, 0.65f), new(0.42f, 0.85f), new(0.48f, 1), new(0.4f, 0.95f)));
        });
        kit.Put("Flame", Bowl, 0, o => AddFlame(o, fire));
        var shield = kit.Put("Shield", new(1, 1.1f, 4), 0, o =>
            kit.AddStaticMesh(o, m => m.Paper(kit.Palette.Stone * 0.7f).Sphere(0.4f, 8, 0.05f).At(0, -1.1f, 0).Prism(6, 0.1f, 0.8f)));
        var jet = kit.Put("Jet", Bowl + Vector3.UnitY * 0.1f, yaw: 90, o => AddJet(o, fire.Color));
        jet.Add(new InvokeOnParticleSystemStopped { _Event = AddUnfiredBowl(kit.Put("Bowl", new(1, 1.48f, 4))) });
        kit.Put("Watcher", new(2.4f, 1.7f, 5), 0, o =>
        {
            kit.AddSharedMesh(o, "Watcher",
                m => m.Paper(Palette.Paper).Sphere(0.24f, 10).Lacquer(Palette.Ink).At(0, 0, 0.19f).Sphere(0.09f, 8));
            o.Add(new LookAtMainCameraScript { _ExecutePerFrame = true });
        });

        AddControl(kit, m =>
        {
            m.State("Idle", new StopParticleSystem { ParticleSystemOwner = jet }).On(Press, "Blow");
            m.State("Blow", new PlayParticleSystem { ParticleSystemOwner = jet }, new SetupRayParticleOccluder
            {
                TargetObject = jet,
                Type = RayParticleOccluder.OccluderType.Sphere,
                OccluderObject = shield,
                OccluderExtent = 0.4f,
            }, new WaitTime { Seconds = 4 }).Then("Idle");
        });
    }

    /// <summary>A second material covers the bowl in clay. Returns the action that removes it and colours the glaze.</summary>
    static Action AddUnfiredBowl(SceneObject o)
    {
        var renderer = o.Add(new MeshRenderer
        {
            Mesh = new MeshBuilder().Lathe(12, new(0.1f, 0), new(0.26f, 0.12f), new(0.3f, 0.26f), new(0.27f, 0.26f), new(0, 0.06f))
                .Build("Bowl"),
            Materials = [new Material("Glaze", Color.White), Surfaces.UnlitTransparent(Palette.Wood.WithAlpha(0.8f))],
        });
        var slots = o.Add(new SetMaterialCountForRenderer { _TargetRenderer = renderer });
        var glaze = o.Add(new ShaderPropertiesObject { _ShaderProperties = { ColorProperties = [new("_Color", Palette.Gold)] } });
        var meshes = o.Add<MeshRoot>();
        return () =>
        {
            slots.SetMaterialCountTo(1);
            meshes.SetShaderProperties(glaze.ShaderProperties);
        };
    }

    /// <summary>An animated bone drives both particle systems: its scale the flame, its position the sparks.</summary>
    static void AddFlame(SceneObject o, SpiritElement fire)
    {
        var animator = o.Add<Animator>();
        var bellows = animator.Bone("Bellows");
        animator.Controller = MakeBellows();
        o.Add(new PointLight { Color = fire.Color });

        var flame = AddRising(o.Child("Tongues"), Surfaces.InkedScraps, fire.Color, speed: 1, size: 0.45f);
        o.Add(new ParticleEmissionAndSizeByScale { _Reference = bellows, _ParticleSystem = flame, _EmissionMultiplier = 30 });
        var sparks = AddRising(o.Child("Sparks"), EffectMaterials.Transparent("EmitterSparks", Color.White), fire.Color, 2.6f, 0.09f);
        o.Add(new SetExtraMatrixForParticleSystem
        {
            _ParticleSystemRenderer = sparks,
            _SetWorldToObjectMatrix = true,
            _SetObjectToWorldMatrix = true,
        });
        o.Add(new TransformToParticleCaster
        {
            _ParticleSystemList = [sparks],
            _ConstantAmountReference = bellows,
            _BurstEmissionTrigger = bellows,
            _BurstAmountReference = bellows,
            _BurstAmountCurve = Curve.Constant(20),
        });
    }

    static AnimatorController MakeBellows()
    {
        var controller = new AnimatorController("Bellows");
        controller.Layer("Bellows").State("Breathe", new AnimationClip(3)
            .Translate("Bellows", (0, 0.3f, -1, 0), (1.5f, 1, 1, 0), (3, 0.3f, -1, 0))
            .Scale("Bellows", (0, 0.4f, 1, 1), (1.5f, 1, 1, 1), (3, 0.4f, 1, 1)).Looping());
        return controller;
    }

    static ParticleSystem AddRising(SceneObject o, Material material, Color color, float speed, float size)
    {
        o.Transform.LocalRotation = Maths.Euler(-90, 0, 0);
        return o.Add(new ParticleSystem
        {
            Materials = [material],
            Extent = new Vector3(0.2f),
            ConeAngle = 14,
            Life = new(0.5f, 0.9f),
            Speed = new(speed / 2, speed),
            Size = new(size / 2, size),
            SizeOverLife = Curve.Linear(0, 1, 1, 0.1f),
            Stretch = 0.06f,
            Color = color,
        });
    }

    static void AddJet(SceneObject o, Color color)
    {
        var sparks = o.Add(new ParticleSystem
        {
            PlaysOnEnable = false,
            Capacity = 300,
            Rate = 260,
            ConeAngle = 18,
            Life = new(0.6f, 0.8f),
            Speed = new(5, 7),
            Size = new(0.07f, 0.12f),
            Stretch = 0.02f,
            Color = color,
        });
        var box = EffectMaterials.Transparent("OccludedSparks", Color.White);
        var sphere = box.Copy();
        sphere.Values.SetKeyword("SPHERE_OCCLUDER", true);
        o.Add(new RayParticleOccluder { _ParticleSystemRenderer = sparks, _CubeOccluderMaterial = box, _SphereOccluderMaterial = sphere });
        o.Add(new SetPositionToShaderProperty { _TargetRenderer = sparks, _ShaderPropertyName = "SparkSource" });
    }
}
