using static Game.Spirit;

namespace Content;

/// <summary>
/// Assembles the Rival, Sabi: a young man in white glaze, nearly three times the partner's size, afloat in a mirror sphere.
/// </summary>
static class RivalModel
{
    public const float Scale = 2.8f, SphereRadius = 3;

    /// <summary>Heights above the floor: of the sphere's centre, and of his feet while he floats.</summary>
    public const float CenterHeight = 3.3f, FloatHeight = 0.9f;

    const int SwordCount = 12;
    const float ThunderRadius = 2.6f;

    /// <summary>He faces -Z. The caller adds the bow stages and the state machine of the phases.</summary>
    public static BossRival Build(Kit kit, Vector3 at)
    {
        var rival = Tune();
        var o = kit.Put("Rival", at, yaw: 180);
        var builder = new BossBuilder(o, rival, FigureOutfit.SabiInGlaze);
        rival._GimmickRoot = kit.Put("RivalGimmicks", default).Transform;
        AddFigure(builder, rival);
        AddBody(builder, rival);
        MirrorSphere.Build(rival);
        RivalEffects.Build(rival);
        AddWeapons(kit, builder, rival);
        RivalGraph.Build(builder, rival);
        RivalHints.Add(builder, rival);
        o.Add(new BossRivalDebugTool { Boss = rival });
        return rival;
    }

    static BossRival Tune() => new()
    {
        _InitialHitPoint = 4,
        _WeakSpiritType = SpiritType.Fire,
        _HandleTargetBeamOnLateUpdate = false,
        _HitEffect = new() { _CoreDamageEffectColor = Color.Hex("#FF7A4A"), _StunEffectColor = Color.Hex("#7FA8FF") },
        _BulletID = "RivalShot",
        StunTime = 10,
        AIHinderingCoolTime = 1.9f,
        SwordAttackRange = 16,
        SwordAttackDamage = 25,
        SwordDamage = 10,
        ThunderDamage = 30,
        RocketPunchDamage = 25,
        RocketPunchShootConditionBulletCount = 2,
        WarpAttackChargeTime = 1.5f,
        WarpAttackDamage = 20,
        _WarpAttackCoolTime = 12,
        _AttackVoiceId = "VO_SABI_Attack_[01-04]",
        _ThunderAttackVoiceId = "VO_SABI_Thunder_01",
        _FirstBreakBowStageAttackVoiceId = "VO_SABI_FirstBreak_01",
        _SecondBreakBowStageAttackVoiceId = "VO_SABI_SecondBreak_01",
        _RocketPunchStunVoiceId = "VO_SABI_Stun_01",
        _SpiritDamageVoiceId = "VO_SABI_Damage_[01-02]",
        _RecoverDamageVoiceId = "VO_SABI_Recover_01",
        _DefaultRestoreBarrierVoiceId = "VO_SABI_Restore_01",
        _TwiceDamageRestoreBarrierVoiceId = "VO_SABI_RestoreTwice_01",
        _FirstArrowStunVoiceId = "VO_SABI_FirstArrow_01",
        _SecondArrowStunVoiceId = "VO_SABI_SecondArrow_01",
        _InvalidSpiritVoiceId = "VO_SABI_Scoff_[01-02]",
    };

    static void AddFigure(BossBuilder builder, BossRival rival)
    {
        var animator = builder.Animator;
        var model = animator.Object.Named("SM_body_low");
        model.Transform.LocalPosition = Vector3.UnitY * FloatHeight;
        model.Transform.LocalScale = new Vector3(Scale);
        animator.Controller = RivalAnimator.Controller;
        rival._LookAtIK = builder.AddLookAt(Bone(FigureBones.Head), Bone(FigureBones.Spine), Bone(FigureBones.Torso));
        rival._Sword = BuildSword(Bone(FigureSide.Right.Weapon).Object.Child("Sword"));
        model.Add<MeshRoot>();
        rival._Model = model.Add(new RivalModelBinding
        {
            _Animator = animator,
            _VocalizationController = model.Add<VocalizationController>(),
            _VoiceSoundAgent = Bone(FigureBones.Head).Object.Add<SoundAgent>(),
            SkeletonRoot = model.Add<SkeletonRoot>(),
            _Sword = rival._Sword.Transform,
            _LipMotionPlayer = model.Get<FigureFace>()!.AddLipMotion(),
            _RandomLipSync = model.Add(new RandomLipSync { _Animator = animator }),
        });

        Transform Bone(string name) => model.Transform.Find(name)!;
    }

    /// <summary>The blade leans from the fist towards the line of the arm.</summary>
    static PortableObject BuildSword(SceneObject o)
    {
        const float Size = 0.26f, GripOffset = 0.45f;
        var blade = o.Child("Blade", b =>
        {
            b.Transform.LocalRotation = Maths.Euler(40, 0, 90);
            b.Transform.LocalPosition = b.Transform.LocalRotation.Forward() * GripOffset * Size;
            b.Transform.LocalScale = new Vector3(0.7f, 1, 1) * Size;
        });
        blade.Add(new MeshRenderer { Mesh = SwordModel.AddShape(new MeshBuilder()).Build("Sword"), Materials = [BossBuilder.Skin] });
        return o.Add<PortableObject>();
    }

    /// <summary>Spirits strike the sphere, which counts as his body. A slightly larger trigger catches his punch.</summary>
    static void AddBody(BossBuilder builder, BossRival rival)
    {
        var center = builder.Object.Child("BodyCenter", c => c.Transform.LocalPosition = Vector3.UnitY * CenterHeight);
        center.Layer = Const.LayerBoss;
        rival._BoundingSphereTrigger = center.Add(new SphereCollider { Radius = SphereRadius + 0.4f, IsTrigger = true });
        rival._FloatingSoundAgent = center.Add<SoundAgent>();
        var body = builder.AddCollider(center.Transform, new SphereCollider { Radius = SphereRadius }, "RivalBody").Object;
        body.Tag = Const.TagPointable;
        rival._WeaknessPointable = body.Add<WeaknessPointable>();
        rival._WeaknessPointable._StrongReactionSettings._Vibration = PointReactionSettings.VibrationType.WeakOnce;
        builder.AddTargetBeam(center.Transform, default);
    }

    static void AddWeapons(Kit kit, BossBuilder builder, BossRival rival)
    {
        var o = builder.Object;
        builder.OrderHomingBullets(rival._BulletID, count: 3);

        var joint = rival.RocketPunchLaunch = o.Child("PunchJoint").Transform;
        joint.LocalPose = new Pose(new(-1.4f, 3.2f, SphereRadius + 0.8f), Maths.Euler(RocketPunchModel.ForwardEuler));
        var colors = FigureOutfit.SabiInGlaze;
        var punch = RocketPunchModel.BuildSummoned(kit, o.Transform, joint, new FistLook(colors.Robe, colors.Trim, Palette.Gold));
        punch._PunchBossHitOffsetVec = new Vector3(0, 40, -50);
        rival.RocketPunchManager = kit.Put("PunchManager", default)
            .Add(new BossRivalRocketPunchManager { RocketPunch = punch, _OperatableTime = 14 });

        rival.SwordList = SwordModel.AddList(kit.Put("Swords", default), new BossRivalSwordList { _Rival = rival }, SwordCount);

        var thunders = kit.Put("Thunders", default);
        rival._ThunderRoot = thunders.Transform;
        rival._Thunders = Array.ConvertAll(
            Enum.GetValues<BossRival.BowStageType>(), _ => ThunderStrike.Build(thunders.Child("Strike"), ThunderRadius));
    }
}
