using static Content.ScrapEffects;

namespace Content;

/// <summary>The Bird's particles and its black ball.</summary>
static class BirdEffects
{
    static readonly Mesh Ring = SpiritShapes.AddRing(new MeshBuilder().Paint(Color.White), 0.5f, 0.03f, 0.05f, 20).Build("Ring");
    static readonly Mesh Blot = new MeshBuilder().Paint(Palette.Ink).Sphere(0.5f, 10, roughness: 0.25f).Build("Blot");
    static readonly AnimatorController BlackBall = BuildBlackBallController(), Dust = BuildDustController();

    public static BossBirdEffects Build(BossBird bird, BirdBody body, SceneObject ground, Palette palette)
    {
        var beak = bird._BulletLaunch.Object;
        return bird.Object.Add(new BossBirdEffects
        {
            _AnimationEventListener = bird.AnimationEventListener!,
            _BulletLaunch = bird._BulletLaunch,
            _ChargeEffectParticle = AddCharge(beak.Child("Charge"), radius: 2.4f, seconds: 2.5f),
            _SoundWaveEffectParticle = AddRings(beak.Child("SoundWave")),
            _RapidShootEffect = AddCharge(beak.Child("Rapid"), radius: 1.6f, seconds: 60),
            _ShootEffect = AddBurst(beak.Child("Shoot"), BulletModel.Hostile, count: 16, speed: 10, size: 0.7f),
            _LeftFeatherParticle = AddFeathers(body.Wings[0], side: -1),
            _RightFeatherParticle = AddFeathers(body.Wings[1], side: 1),
            _FallingHitEffect = ground.Child("FallingHit", hit =>
            {
                hit.SetActive(false);
                AddDust(hit, palette.Stone, radius: 2).PlaysOnEnable = true;
            }),
            _HoveringDustEffect = BuildHoveringDust(ground.Child("HoveringDust"), palette.Stone),
            _SoundAgent = body.Trunk.Object.Add<SoundAgent>(),
            _VoiceSoundAgent = body.Head.Object.Add<SoundAgent>(),
            _AttackVoiceId = "SE_BOSS_01_CRY_[01-03]",
            _DamageVoiceId = "SE_BOSS_01_SHRIEK_[01-02]",
            _LandingSEId = "SE_BOSS_01_LANDING_[01-02]",
        });
    }

    public static BossBirdBlackBall BuildBlackBall(SceneObject o) => o.Add(new BossBirdBlackBall
    {
        _ThreatObject = o.Add(BossBuilder.AttackThreat(distance: 12)),
        _Animator = o.Child("Body").Add<Animator>(a =>
        {
            a.Bone("Blot").Object.AddShadowlessMesh(Blot, SpiritElement.Shine);
            a.Controller = BlackBall;
            var trail = AddBurst(a.Object.Child("Trail"), Palette.Ink, count: 15, speed: 1, size: 0.4f);
            trail.PlaysOnEnable = true;
            trail.Rate = 30;
            trail.Duration = 1.5f;
        }),
        _BlackBallHitEffect = o.Child("Hit", hit => AddBurst(hit, Palette.Ink, count: 24, speed: 5, size: 0.3f).PlaysOnEnable = true),
    });

    /// <summary>Rings that close in on the beak in the last second before a shot.</summary>
    static ParticleSystem AddRings(SceneObject o)
    {
        var rings = AddBurst(o, BulletModel.Hostile, count: 1, speed: 0, size: 5);
        rings.Mesh = Ring;
        rings.Materials = [SpiritElement.Shine];
        rings.WorldSpace = false;
        rings.Capacity = 4;
        rings.Rate = 5;
        rings.Duration = 0.6f;
        rings.Life = new(0.45f, 0.45f);
        rings.SizeOverLife = Curve.Linear(0, 1, 1, 0);
        return rings;
    }

    static ParticleSystem AddFeathers(Transform wing, int side)
    {
        var o = wing.Object.Child("Feathers", f => f.Transform.LocalPosition = new(side * 4.5f, 0, -2));
        o.SetActive(false);
        var feathers = AddStream(o, Palette.Paper, rate: 2, capacity: 12, speed: 0.8f, size: 0.4f);
        feathers.Extent = new Vector3(2);
        feathers.Life = new(2.5f, 4);
        feathers.Force = Vector3.UnitY * -3;
        return feathers;
    }

    static Animator BuildHoveringDust(SceneObject o, Color color)
    {
        var animator = o.Add(new Animator { Controller = Dust });
        var dust = AddDust(o, color, radius: 3);
        dust.Burst = 0;
        dust.PlaysOnEnable = dust.Loops = true;
        o.Add(new AnimatorReader(animator, "Intensity", intensity => dust.Rate = 60 * intensity));
        return animator;
    }

    static AnimatorController BuildDustController()
    {
        var controller = new AnimatorController("HoveringDust").Floats("Intensity");
        controller.Layer("Base Layer").State("idle");
        return controller;
    }

    static AnimatorController BuildBlackBallController()
    {
        var controller = new AnimatorController("BlackBall").Triggers("Disable");
        var layer = controller.Layer("Base Layer");
        layer.State("flying", new AnimationClip(0.6f, p => p.Rotate("Blot", 0, 0, 360 * p.Phase)).Looping()).To("gone").When("Disable")
            .Over(0.4f);
        layer.State("gone", new AnimationClip(1, p => p.Scale("Blot", 0)));
        return controller;
    }
}
