using Game.Effect;

namespace Content;

/// <summary>Builds a boss's thunder strike, and the sparks that all lightning attacks share.</summary>
public static class ThunderStrike
{
    const float SkyHeight = 38;

    /// <summary>The object must be active, and must not move with the boss. The radius is that of the blast and its warning.</summary>
    public static BossTigerThunder Build(SceneObject o, float radius = 2.2f)
    {
        var bolt = Volume("BoltVolume", new CapsuleCollider { Center = new(0, SkyHeight / 2, 0), Radius = 0.6f, Height = SkyHeight });
        var blast = Volume("BlastVolume", new SphereCollider { Center = new(0, 1.1f, 0), Radius = radius });
        AddSurge(blast.Object, radius);
        return o.Add(new BossTigerThunder
        {
            _ShortNoticeEffect = BuildNotice(o.Child("ShortNotice"), radius, rate: 30),
            _LongNoticeEffect = BuildNotice(o.Child("LongNotice"), radius, rate: 18),
            _ThunderStartPoint = o.Child("Sky", s => s.Transform.LocalPosition = new Vector3(0, SkyHeight, 0)).Transform,
            _ThunderController = Thunder.Build(o.Child("Thunder")),
            _CollectableAnchor = o.Add<LightningEffectAnchor>(),
            _LightningRodHitEffect = BuildBurst(o.Child("RodHit"), radius: 1.2f),
            _GroundHitEffect = BuildBurst(o.Child("GroundHit"), radius),
            _StrikeAttackTrigger = bolt,
            _StrikeAttackTriggerDispatcher = bolt.Object.Add<TriggerEventDispatcher>(),
            _GroundAttackTrigger = blast,
            _GroundAttackTriggerDispatcher = blast.Object.Add<TriggerEventDispatcher>(),
            _GroundWarningAreaEffect = WarningCircle.Build(o.Child("Warning"), BulletModel.Hostile),
            _NoticeSEID = "SE_THUNDER_NOTICE",
            _StrikeSEID = "SE_THUNDER_STRIKE",
        });

        T Volume<T>(string name, T collider) where T : Collider
        {
            collider.IsTrigger = true;
            return o.Child(name, v => v.Layer = Const.LayerBossBullet).Add(collider);
        }
    }

    /// <summary>Makes the object inactive; it bursts into sparks whenever it is activated.</summary>
    public static SceneObject BuildBurst(SceneObject o, float radius)
    {
        o.SetActive(false);
        ScrapEffects.AddBurst(o, Lightning.Violet, count: 32, speed: 6 * radius, size: 0.35f * radius).PlaysOnEnable = true;
        return o;
    }

    /// <summary>Sparks that keep flying off a point.</summary>
    public static ParticleSystem AddSparks(SceneObject o, float radius, float rate = 24)
    {
        var sparks = ScrapEffects.AddBurst(o, Lightning.Violet, count: 0, speed: 5 * radius, size: 0.4f * radius);
        sparks.PlaysOnEnable = sparks.Loops = true;
        sparks.Capacity = (int)rate;
        sparks.Rate = rate;
        sparks.Life = new(0.25f, 0.5f);
        return sparks;
    }

    /// <summary>Lightning over the ground that the blast reaches. As a part of the volume, it shows exactly while that hurts.</summary>
    static void AddSurge(SceneObject blast, float radius)
    {
        WarningCircle.Build(blast.Child("Surge"), Lightning.Violet).SetRadius(radius);
        var sparks = AddSparks(blast.Child("Sparks"), radius: 0.9f, rate: 90);
        sparks.Burst = 30;
        sparks.Shape = EmitterShape.Box;
        sparks.Extent = new Vector3(0.7f * radius, 0.1f, 0.7f * radius);
        sparks.Speed = new(1, 3);
        sparks.Force = Vector3.UnitY * 14;
    }

    /// <summary>Sparks that rise from the rim of the warning circle until the strike is over.</summary>
    static SceneObject BuildNotice(SceneObject o, float radius, float rate)
    {
        o.SetActive(false);
        var sparks = AddSparks(o, radius: 0.9f, rate);
        sparks.Shape = EmitterShape.Ring;
        sparks.Extent = new Vector3(radius);
        sparks.Speed = Vector2.Zero;
        sparks.Life = new(0.6f, 1);
        sparks.Force = Vector3.UnitY * 14;
        return o;
    }
}
