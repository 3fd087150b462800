using CommonTracks;
using static Content.MobSpecies;
using static Game.BossGodGetCoolTime;

namespace Content;

/// <summary>Assembles the God and tunes its fight.</summary>
static class GodModel
{
    public static BossGod Build(Kit kit, Vector3 at, GlazeRope.Layout rope, Transform fetters)
    {
        var o = kit.Put("God", at, yaw: 180);
        var god = Tune();
        var builder = new BossBuilder(o, god);
        var body = new GodBody(builder);
        builder.Animator.Object.Add(new FacePlayer(god));
        god._SkeletonRoot = builder.Animator.Object.Add<SkeletonRoot>();
        god._VoiceSoundAgent = body.Lid.Object.Add<SoundAgent>();
        god._CoreList = [.. GodBody.Eyes.Select((eye, i) =>
            builder.AddCore(body.Sockets[i], new(0, 0, 0.14f), eye.Element, hitPoints: 1, eye.Radius, name: $"Core{i + 1}"))];
        foreach (var core in god._CoreList) core._CoreBreakEvent = () => Timers.Run(god, GiveBackHealth());

        god._CaptureStartFettersTransform = fetters;
        (god.Tentacle, god._PartnerCaptureTransform) = GlazeRope.Build(kit.Put("GlazeRope", default), rope);
        god.ProceedCaptureTimeline = BuildCaptureScene(god, body);
        AddAttacks(builder, god, body, kit.Put("GodAttacks", default));
        god.MobWaveManager = BuildWaves(kit.Put("Waves", at));

        builder.Finish(GodAnimator.Controller, scraps: GodBody.Porcelain, heart: body.Vase);
        AddDeath(builder, god, body, kit.Put("Released", rope.Released, yaw: 195));
        builder.AddGraph(m => GodGraph.Build(m, god));
        GodHints.Add(builder, god);
        o.Add(new BossGodDebugTool { Boss = god });
        return god;
    }

    static BossGod Tune() => new()
    {
        _InitialHitPoint = GodBody.Eyes.Length,
        // A practised player needs under three minutes; a newcomer who misses a few twins needs twice that.
        _CaptureTime = 420,
        _BulletAttackCoolTimes = [9, 13, 12, 13, 13],
        _FlashBallAttackCoolTimes = [0, 14, 0, 15, 16],
        _SwordThrowingAttackCoolTimes = [0, 0, 9, 18, 16],
        _BulletID = "GodShot",
        BulletAttackLockOnTime = 2.5f,
        _FlashBallID = "GodBall",
        FlashBallAttackLockOnTime = 2,
        _FlashBallBlastDamage = 12,
        _SwordDamage = 10,
        _SummonVoiceID = "SE_BOSS_06_CHANT_[01-03]",
        _DamageVoiceID = "SE_BOSS_06_GROAN_[01-02]",
    };

    /// <summary>With the partner in its rope nobody else can heal the player, so each broken eye does.</summary>
    static IEnumerator<Wait> GiveBackHealth()
    {
        const int Steps = 8, HealthPerStep = 5;
        var health = GameManager.Instance.GameHealth;
        BossSound.Play("SE_PTN_CURE", Player.Instance.FaceTransform!);
        for (var i = 0; i < Steps && health.IsAlive(); i++)
        {
            health.Cure(HealthPerStep);
            yield return Wait.Seconds(0.2f);
        }
    }

    /// <summary>The mobs appear to both sides of the hearth's front, where the player sees them along with the God.</summary>
    static MobWaveManager BuildWaves(SceneObject o)
    {
        (float Yaw, float Distance)[] spots =
            [(142, 11), (-142, 11), (128, 12.5f), (-128, 12.5f), (125, 9), (-125, 9), (135, 8), (-135, 8)];
        var waves =
            MobSpawnerModel.AddWaves(o, radius: 0, [Piper, Clapper, Top, Kite], new(3, 1), new(3, 2), new(3, 2), new(2, 3), new(3, 3));
        waves._WaveBaseTime = 32;
        waves._WaveTimeDownRate = 0.95f;
        waves._WaveMinTime = 28;
        foreach (var (locator, (yaw, distance)) in waves._GroundMobSpawnLocators.Concat(waves._FlyMobSpawnLocators).Zip(spots))
            locator.Transform.LocalPose = new Pose(Maths.Polar(yaw, distance), Maths.Euler(0, 180 + MathF.Sign(yaw) * 25, 0));
        return waves;
    }

    static void AddAttacks(BossBuilder builder, BossGod god, GodBody body, SceneObject ground)
    {
        god._GimmickRoot = ground.Transform;
        god._BulletLaunch = builder.AddTargetBeam(body.Vase, new(0, 9.4f, 2));
        god._BulletChargeEffectParticle = ScrapEffects.AddCharge(god._BulletLaunch.Object.Child("Charge"), radius: 2.4f, seconds: 2);
        builder.OrderHomingBullets(god._BulletID, count: 3);
        god._SubBulletAttackFSM = GodGraph.BuildSubAttack(god, CoolTimeType.Bullet, new BossGodActionBulletAttack());

        var brim = body.Lid.Object.Child("FlashBall", f => f.Transform.LocalPosition = new(0, 0, 3.2f));
        god._FlashBallLaunch = brim.Transform;
        god._FlashBallTargetBeamController = TargetBeamModel.Build(brim);
        god.FlashBallEmitter = ground.Child("FlashBalls")
            .Add(new EnemyBlastingBulletEmitter { _OriginalBlastPoint = BlastPointModel.Of() });
        god.Object.Add(new BulletOrder(god._FlashBallID, BulletModel.Normal(), count: 3));
        god._SubFlashBallAttackFSM = GodGraph.BuildSubAttack(god, CoolTimeType.FlashBall,
            new BossGodActionFlashBallAttack { ShootPositionOffsets = [default, new(0.9f, 0, 0.4f), new(-0.9f, 0, 0.4f)] });

        var swords = ground.Child("Swords");
        god._SwordList = SwordModel.AddList(swords, new BossTigerSwordList(), count: 5);
        god._SwordFormationList = [Formation(count: 3), Formation(count: 5)];

        // The swords take their time before a thrust, since mobs and bullets claim the player's attention too.
        BossTigerSwordFormation Formation(int count)
        {
            var formation = SwordModel.AddThrowingFormation(god.Object, count, height: 7, radius: 7.5f);
            formation._SurroundRoundAngle = 360;
            formation._PreChargeTime = 0.7f;
            formation._ChargeTime = 0.35f;
            return formation;
        }
    }

    static Director BuildCaptureScene(BossGod god, GodBody body)
    {
        const float DrainMetres = 20;
        var o = god.Object.Child("Capture", c => c.SetActive(false));
        // Her strength runs over to the vase.
        var drain = WaveLine.Build(o.Child("Drain"), BulletModel.Hostile,
            god._PartnerCaptureTransform.Object.Child("Heart", h => h.Transform.LocalPosition = Vector3.UnitY * 1.1f).Transform,
            body.Vase.Object.Child("DrainEnd", e => e.Transform.LocalPosition = new(0, 5.6f, 2)).Transform, DrainMetres);
        drain._TargetLineRenderer.Width = 0.3f;
        var sequence = new Sequence("Capture").WithDuration(GodAnimator.AbsorbSeconds)
            .Signal(0, drain.EnableLine)
            .Signal(0, () => BossSound.Play("SE_BOSS_06_GLAZE", god._PartnerCaptureTransform))
            .Signal(1, () => god.FlavorListener!.SendEventToFSM(GodHints.CaptureEvent));
        Trigger(BossGod.GodAnimatorReference, "Absorb");
        Trigger(BossGod.TentacleAnimatorReference, "Tighten");
        return o.Add(new Director { Sequence = sequence });

        void Trigger(string animator, string name) => sequence.Track<AnimatorSetTriggerTrack>()
            .At(0, 0.1f, new AnimatorSetTrigger { _Resolver = { ReferenceName = animator }, _TriggerName = name });
    }

    /// <summary>The rope lowers the partner while the vase bursts, and lets go of her as it vanishes.</summary>
    static void AddDeath(BossBuilder builder, BossGod god, GodBody body, SceneObject released)
    {
        god._DeathEffect = body.Vase.Object.Child("Shards", shards =>
        {
            shards.Transform.LocalPosition = new(0, 5.5f, 2.5f);
            var spray = ScrapEffects.AddBurst(shards, GodBody.Porcelain, count: 90, speed: 26, size: 1.1f);
            spray.PlaysOnEnable = true;
            spray.Rate = 22;
            spray.Duration = 5;
            spray.Force = Vector3.UnitY * -9;
            spray.Life = new(1.2f, 2.2f);
        });

        // The director stops with the God's object, so it has to end first.
        builder.AddDeath(new Sequence("Death").WithDuration(BossGod.DeactivateSeconds - 1.5f)
            .Signal(0, () => god.Animator.SetTrigger("Death"))
            .Signal(0, () => god.Animator.SetTrigger(BossGod.CoreDamageTrigger(god.CurrentPhaseIndex)))
            .Signal(0.1f, () => god.PlayBossVoice(god.DamageVoiceID))
            .Signal(BossGod.CoreBreakSeconds, () => god.Tentacle.GetAnimator().SetTrigger("Release"))
            .Command(god, 0, BossGod.DeathCommand));
        god._DeathTimeline!.Object.Add<StateMachine>(m =>
        {
            m.Chain("Release", then: "Free", new WaitTime { Seconds = BossGod.VanishSeconds }, new BossGodAbortCapture
            {
                BossGodObject = god.Object,
                PartnerLocator = released,
                PartnerAnimTrigger = "Common_ActionCancel",
                PartnerRPAPriority = BossGod.CaptureActionPriority,
            });
            m.State("Free");
        });
    }

    /// <summary>Turns the model slowly, so that its eyes can be hit from anywhere on the ring.</summary>
    sealed class FacePlayer(BossGod god) : Component
    {
        const float TurnRate = 1.2f;

        protected override void Step()
        {
            if (god.State != BossBase.BossState.Aggressive) return;
            var facing = Maths.LookRotation((BossTarget.Player.Position - Transform.Position).Flat());
            Transform.Rotation = Maths.Slerp(Transform.Rotation, facing, TurnRate * Clock.Delta);
        }
    }
}
