namespace Content;

/// <summary>Assembles the Giant and tunes its attacks.</summary>
static class GiantModel
{
    const int BlockerCount = 6;

    /// <summary>The position is at the waterline. The Giant faces -z.</summary>
    public static BossGiant Build(Kit kit, Vector3 at)
    {
        var o = kit.Put("Giant", at, yaw: 180);
        var giant = Tune();
        var builder = new BossBuilder(o, giant);
        var body = new GiantBody(builder);
        giant._SkeletonRoot = builder.Animator.Object.Add<SkeletonRoot>();
        giant._ChestCollider = body.Chest;
        giant._VoiceTransform = body.Head;
        giant._LookAtIK = builder.AddLookAt(body.Head, body.Neck);
        giant._LookAtIK.solver.headWeightX = giant._LookAtIK.solver.headWeightY = 0.4f;
        giant._BulletLaunchTransform = builder.AddTargetBeam(body.Head, new(0, 0.1f, 3));
        (giant._LeftChain, giant._LeftChainTailAnchor) = GiantChainModel.Build(kit, body.Yoke, side: -1);
        (giant._RightChain, giant._RightChainTailAnchor) = GiantChainModel.Build(kit, body.Yoke, side: 1);

        giant._Core = builder.AddCore(body.Trunk, GiantBody.Hatch + Vector3.UnitZ * 0.1f, Spirit.SpiritType.Earth, giant._InitialHitPoint);
        for (var i = 0; i < BlockerCount; i++) giant._CoreBlockers.Add(BuildBlocker(builder, body, roll: 360f * i / BlockerCount));
        AddPunch(kit, builder, giant, body);
        GiantEffects.Add(giant, body);
        AddTimelines(giant);
        foreach (var id in giant._PhaseParams.Select(phase => phase.BulletID).Append(giant._RagedBulletID).Distinct())
            builder.OrderHomingBullets(id, count: 8);

        builder.Finish(GiantAnimator.Body, scraps: GiantBody.Glaze, heart: giant.Core.Transform);
        AddDeath(builder, giant);
        GiantHints.Add(builder, giant);
        builder.AddGraph(m => GiantGraph.Build(m, giant));
        o.Add(new BossGiantDebugTool { Boss = giant });
        return giant;
    }

    /// <summary>The Giant peers out of the water, rises and roars.</summary>
    public static void WriteEntrance(StoryScript script, BossGiant giant)
    {
        const float RiseTime = 2.7f, RoarTime = 5.3f, Seconds = 7.6f;
        var effects = giant._EffectManager;
        script.Sequence
            .Signal(0, () => giant.Animator.Play("appear"))
            .Signal(RiseTime, () =>
            {
                effects._AppearEffects[0].SetActive(true);
                effects._DropStoneAnimator.SetTrigger("SetAmountLv1");
                BossSound.Play("SE_BOSS_02_RISE", giant.Transform);
            })
            .Signal(RoarTime, () => giant.PlayBossVoice(giant._DamageVoiceGroupId.Get()));
        script.Roar(RoarTime).LookAt(giant._VoiceTransform.Object).Wait(Seconds).Do(() => giant.Animator.Play("idle"));
    }

    static BossGiant Tune() => new()
    {
        _PhaseParams =
        [
            // Long enough to learn that both Earths are needed, and then to fetch them.
            new() { BulletID = "GiantShot", StunTime = 16 },
            new() { BulletID = "GiantShot", BulletShootCount = 3, BulletShootIntervalTime = 0.9f, StunTime = 10 },
            new() { BulletID = "GiantShotFast", BulletShootCount = 5, BulletShootIntervalTime = 0.5f, StunTime = 8 },
        ],
        AICoolTime = 1.5f,
        BulletAttackPostWaitTime = 3,
        _RagedBulletID = "GiantShotRaged",
        RagedBulletShootIntervalTime = 0.6f,
        PunchLockOnTime = GiantAnimator.ThrowSeconds,
        PunchMoveSpeed = 7,
        PunchReturnSpeed = 12,
        PunchDamageAmount = 35,
        _PunchOperatableTimeLimit = 12,
        _InitCoreBlockerDurability = 2,
        _CoreBlockersBreakPower = 420,
        _StartBlockerReturnTime = 2,
        _AttackVoiceGroupId = "SE_BOSS_02_GROWL_[01-03]",
        _StunVoiceGroupId = "SE_BOSS_02_GROAN_[01-02]",
        _DamageVoiceGroupId = "SE_BOSS_02_ROAR_[01-02]",
    };

    /// <summary>A blocker is a child of the Giant's root, which stands still, so that it can fly freely.</summary>
    static BossGiantCoreBlocker BuildBlocker(BossBuilder builder, GiantBody body, float roll)
    {
        var home = body.Trunk.Object.Child("BlockerHome").Transform;
        home.LocalRotation = Maths.Euler(0, 0, roll);
        home.LocalPosition = GiantBody.Hatch + home.LocalRotation.Rotate(new Vector3(0, 1.08f, 0.95f));

        var o = builder.Object.Child("Blocker");
        o.Transform.Pose = home.Pose;
        o.Layer = Const.LayerBoss;
        builder.AddShape(o.Transform, GiantBody.AddBlocker);
        var receiver = BossBuilder.AddSpiritReceiver(o);
        var rigidbody = o.Get<Body>()!;
        rigidbody.Mass = 40;
        o.Add(new Buoyancy { WaterLevel = builder.Object.Transform.Position.Y });
        return o.Add(new BossGiantCoreBlocker
        {
            _Rigidbody = rigidbody,
            _Collider = o.Add(new BoxCollider { Size = new(1.5f, 2, 0.9f) }),
            _SpiritCollisionController = receiver,
            _Constraint = o.Add<ParentConstraint>(constraint => constraint.AddSource(home)),
            _ReturnTime = 1.2f,
        });
    }

    static void AddPunch(Kit kit, BossBuilder builder, BossGiant giant, GiantBody body)
    {
        var punch = giant._Punch = RocketPunchModel.BuildOnArm(kit, giant.Transform, body.Wrist, GiantBody.Fist);
        punch._PunchBossHitOffsetVec = new Vector3(40, 50, -12);
        punch._ResetEvent = giant.OnPunchReset;
        punch._PunchOnLaunchPadEvent = giant.OnPunchOnLaunchPadEvent;
        punch.Object.Add(new Buoyancy { WaterLevel = giant.Transform.Position.Y });
        giant.PunchLaunchLocator = body.Wrist;
        giant._PunchHitCollider =
            builder.AddCollider(body.Trunk, new SphereCollider { Center = GiantBody.Hatch, Radius = 1.6f, IsTrigger = true },
                "PunchTarget");
    }

    static void AddTimelines(BossGiant giant)
    {
        var animator = giant.Animator;
        var stones = giant._EffectManager._DropStoneAnimator;
        giant.ShootRocketPunchTimeline = Timeline(new Sequence("Throw")
            .Signal(0, () => animator.SetTrigger("Throw"))
            .Signal(0.2f, () => BossSound.Play("SE_BOSS_02_WIND_UP", giant.PunchLaunchLocator)));
        giant.HitByRocketPunchTimeline = Timeline(new Sequence("Stun").Signal(0, () => animator.SetTrigger("Stun")));
        giant._DamageCoreTimeline = Timeline(new Sequence("CoreHit")
            .Signal(0, () => stones.SetTrigger("SetAmountLv1"))
            .Signal(1.5f, () => stones.SetTrigger("SetAmountLv0")));
        giant._DamageReactionFsm = giant.Object.Child("DamageReaction").Add<StateMachine>(m =>
        {
            m.State("Unhurt").On(BossGiant.DamageEventName, "Alive?");
            m.State("Alive?", new Check(() => giant.IsDead) { YesEvent = "DEAD" }).On("DEAD", "Unhurt").Then("Flinch");
            m.State("Flinch",
                new SetAnimatorTrigger { Object = m.Var<SceneObject?>("BossAnimator", animator.Object), Parameter = "Damage" })
                .Then("Unhurt");
        });

        SceneObject Timeline(Sequence sequence) => giant.Object.Child(sequence.Name, o =>
        {
            o.SetActive(false);
            o.Add(new Director { Sequence = sequence.WithDuration(2), PlayOnActivate = true }).Stopped += () => o.SetActive(false);
        });
    }

    static void AddDeath(BossBuilder builder, BossGiant giant) => builder.AddDeath()
        .Signal(0.1f, () => giant.PlayBossVoice(giant._DamageVoiceGroupId.Get()))
        .Signal(0.1f, () => giant._EffectManager._DropStoneAnimator.SetTrigger("SetAmountLv1"))
        .Signal(2.4f, () => giant.PlayBossVoice(giant.StunVoiceId))
        .Command(giant, 3, BossGiant.RemoveChainCommand);
}
