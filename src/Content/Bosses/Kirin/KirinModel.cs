using CommonTracks;
using static Game.BossKirin;

namespace Content;

/// <summary>Assembles the Kirin and tunes its attacks.</summary>
static class KirinModel
{
    /// <summary>Far enough ahead for a summoned block to drop past the Kirin's own.</summary>
    static readonly Vector3 BallOffset = new(0, 5.2f, 5.6f);

    public static BossKirin Build(Kit kit, KirinStage stage)
    {
        var o = kit.Put("Kirin", default);
        var kirin = Tune();
        var builder = new BossBuilder(o, kirin);
        var body = new KirinBody(builder);
        kirin.SpotList = stage.Spots;
        kirin.InitialSpot = stage.BellSpots[0];
        kirin.SpotBaseHeightLocator = stage.SwingHeight;
        kirin._GimmickRoot = kit.Put("KirinAttacks", default).Transform;
        kirin._SpotExplosionPrefab = KirinSpotModel.Explosion(kit.Palette);
        kirin._SkeletonRoot = builder.Animator.Object.Add<SkeletonRoot>();
        kirin._WingBone = body.WingRoot;
        kirin._WingMesh = body.Wings;
        kirin._WingSoundAgent = body.Drum.Object.Add<SoundAgent>();
        kirin._VoiceSoundAgent = body.Head.Object.Add<SoundAgent>();
        builder.AddLookAt(body.Head, body.Neck, body.UpperNeck);
        kirin._BulletLaunch = builder.AddTargetBeam(body.Head, new(0, -0.5f, 2.3f));
        kirin.LeftCore = AddCore(builder, body, side: -1);
        kirin.RightCore = AddCore(builder, body, side: 1);
        AddShots(builder, kirin);
        AddGravityBall(kirin);
        AddStunEffects(kirin, body, kit.Palette);
        o.Add(new KirinPosture(kirin));

        builder.Finish(KirinAnimator.Body, scraps: kit.Palette.Accent, heart: body.Drum);
        kirin._HitEffect._Meshes = [.. kirin._HitEffect._Meshes, body.Wings];
        var dissolve = kirin._RemoveEffectController!;
        dissolve._EffectDataList = [.. dissolve._EffectDataList, DissolveCover.Build(body.Wings).Vanishing];
        builder.AddDeath().Signal(0.1f, Bellow).Signal(2.8f, Bellow);
        builder.AddGraph(m => KirinGraph.Build(m, kirin, stage));
        builder.AddHints(new BossKirinFlavorListener { _NoticeHitCount = 1, _EnableMoveToVisibleSpotEvent = true }, KirinHints.For(kirin));
        o.Add(new BossKirinDebugTool { Boss = kirin });
        return kirin;

        void Bellow() => kirin.PlayBossVoice(kirin.DamageVoiceId);
    }

    static BossKirin Tune() => new()
    {
        _InitialHitPoint = 4,
        _PhaseParams =
        [
            Phase(bullets: 1, interval: 0, swings: 1, roundsToAbsorb: -1, throws: false),
            Phase(bullets: 3, interval: 0.6f, swings: 2, roundsToAbsorb: 3, throws: false),
            Phase(bullets: 3, interval: 0.5f, swings: 1, roundsToAbsorb: 3, throws: true),
            Phase(bullets: 4, interval: 0.4f, swings: 3, roundsToAbsorb: 2, throws: true),
        ],
        _NormalBulletID = "KirinShot",
        _BulletOnMoveID = "KirinShotOnMove",
        BulletAttackPlayerTargetPercent = 85,
        BulletAttackPostWaitTime = 2,
        AICoolTime = 1.5f,
        StunDownTime = 12,
        ShootSpotAttackPrepareTime = 1.5f,
        AbsorbAttackAbsorbSpeed = 1.25f,
        // Slow enough to be caught with a mouse, or outrun on foot.
        _SpotAttackParam = new() { SpotAcceleration = 7, SpotMaxSpeed = 12, SpotDamage = 20, ExplodeDamage = 12 },
        _AbsorbStartPartnerVoiceID = "VO_KIRIN_Absorb_01",
        _AttackVoiceGroupId = "SE_BOSS_03_CALL_[01-03]",
        _DamageVoiceGroupId = "SE_BOSS_03_BELLOW_[01-02]",
    };

    static PhaseParam Phase(int bullets, float interval, int swings, int roundsToAbsorb, bool throws) => new()
    {
        BulletShootCount = bullets,
        BulletShootIntervalTime = interval,
        SummonSpotNum = swings,
        AttackRoutineLimitCount = roundsToAbsorb,
        UseShootSpotAttack = throws,
        UseShootBulletOnMove = bullets > 1,
    };

    static BossCoreObject AddCore(BossBuilder builder, KirinBody body, int side)
    {
        var core = builder.AddCore(body.Drumheads[side < 0 ? 0 : 1], new(side * 0.85f, 0, 0), Spirit.SpiritType.Wind, hitPoints: 2,
            radius: 1.2f, name: $"Core{BoneNames.Suffix(side)}");
        core.Transform.LocalScale = new Vector3(1 / KirinBody.Scale);
        return core;
    }

    static void AddShots(BossBuilder builder, BossKirin kirin)
    {
        var muzzle = kirin._BulletLaunch.Object;
        kirin._ChargeEffectParticle = ScrapEffects.AddCharge(muzzle.Child("Charge"), radius: 2.2f, seconds: 2.6f);
        kirin.ShootEffect = ScrapEffects.AddBurst(muzzle.Child("Shot"), BulletModel.Hostile, count: 14, speed: 9, size: 0.5f);
        kirin.RapidShootEffect = Inactive(muzzle, "Burst");
        var sparks = ScrapEffects.AddCharge(kirin.RapidShootEffect, radius: 1.2f, seconds: 1);
        sparks.PlaysOnEnable = sparks.Loops = true;
        foreach (var id in new[] { kirin._NormalBulletID, kirin._BulletOnMoveID }) builder.OrderHomingBullets(id, count: 6);
    }

    static void AddGravityBall(BossKirin kirin)
    {
        var generator = kirin.Object.Child("GravityGenerator", g => g.Transform.LocalPosition = BallOffset);
        kirin._GravityGeneratorParentConstraint = generator.Add<ParentConstraint>();
        kirin._GravityGeneratorParentConstraint.Sources.Add(new ConstraintSource(kirin.Transform) { TranslationOffset = BallOffset });
        kirin._GravityBallSoundAgent = generator.Add<SoundAgent>();
        var ball = kirin.GravityBallEffect = DarkBall.Build(Inactive(generator, "Ball"));
        ball.Transform.LocalScale = new Vector3(1.3f);
        (kirin.TractorBeamRoot, kirin.TractorBeamEndLocator) = AddBeam(generator, "TractorBeam");
        (kirin.AbsorbBeamRoot, kirin.AbsorbBeamEndLocator) = AddBeam(generator, "AbsorbBeam");

        // By then the ball has swollen enough to cover her.
        const float VanishSeconds = 0.6f;
        var finish = new Sequence("Swallowed").WithDuration(2.5f)
            .Signal(0, () => ball.SetTrigger("Death"))
            .Signal(0, () => kirin.Animator.SetTrigger("Absorb_Finish"))
            .Signal(0, () => PartnerVoices.Cry("Kidnapped"))
            .Signal(VanishSeconds, () => BossSound.Play("SE_BLACKHOLE_CLOSE", ball.Transform));
        finish.Track<BossKirinHidePartnerTrack>().At(VanishSeconds, 0.5f, new BossKirinHidePartner());
        kirin._AbsorbAttackFinishTimeline = Inactive(generator, "Finish").Add(new Director { Sequence = finish, PlayOnActivate = true });
    }

    static (SceneObject Root, Transform End) AddBeam(SceneObject generator, string name)
    {
        var root = Inactive(generator, name);
        var end = root.Child("End").Transform;
        DarkBeam.Build(root, end);
        return (root, end);
    }

    static void AddStunEffects(BossKirin kirin, KirinBody body, Palette palette)
    {
        kirin.StunEffectLocator = kirin.Object.Child("StunPoint", s => s.Transform.LocalPosition = new(0, 2.5f, 1)).Transform;
        kirin.WeakenBarrierAnimator = KirinWard.Build(Inactive(body.Drum.Object, "BreakingWard"), KirinWard.Breaking);
        kirin.RecoverBarrierAnimator = KirinWard.Build(Inactive(body.Drum.Object, "HoldingWard"), KirinWard.Holding);
        var dust = ScrapEffects.AddDust(kirin.Object.Child("Dust"), palette.Stone, radius: 4);
        kirin.AnimationEventListener!.AddListener("Thud", _ =>
        {
            dust.Play();
            BossSound.Play("SE_BOSS_03_FALL", kirin.Transform);
        });
    }

    static SceneObject Inactive(SceneObject parent, string name) => parent.Child(name, c => c.SetActive(false));
}
