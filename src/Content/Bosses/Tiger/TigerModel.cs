using static Game.BossTigerActionSwordThrowingAttack.ThrowingPattern;
using static Game.Spirit;

namespace Content;

/// <summary>Assembles the Tiger and tunes its attacks.</summary>
static class TigerModel
{
    /// <summary>The breadth of its front legs.</summary>
    public const float TackleWidth = 7.4f;

    public static BossTiger Build(Kit kit)
    {
        var tiger = Tune();
        TigerStage.AddLocators(kit, tiger);
        var o = kit.Put("Tiger", default);
        o.Transform.Pose = tiger._TackleReturnLocators[0].Pose;
        var builder = new BossBuilder(o, tiger);
        var body = new TigerBody(builder);
        builder.AddLookAt(body.Head);
        tiger._GimmickRoot = kit.Put("TigerGimmicks", default).Transform;
        tiger.BodyCenterLocator = body.Chest;
        tiger._DrumColliders = [body.Torso];
        tiger._CoreList = [.. body.Shoulders.Select((shoulder, i) =>
            builder.AddCore(shoulder, new(0, 0, 0.25f), SpiritType.Fire, hitPoints: 1, radius: 1.15f, name: $"Core{i}"))];
        tiger._VoiceSoundAgent = body.Head.Object.Add<SoundAgent>();
        tiger._DamageEventFSM = TigerEffects.BuildWounds(body.Chest.Object.Child("Wounds"), tiger._InitialHitPoint);

        tiger._BulletLaunch = builder.AddTargetBeam(body.Head, new(0, -1, 2.6f));
        tiger._ChargeEffectParticle = ScrapEffects.AddCharge(tiger._BulletLaunch.Object.Child("Charge"), radius: 2.4f, seconds: 2.5f);
        builder.OrderHomingBullets(tiger._BulletID, count: 2);
        o.Add(new SnarlWhileAiming(tiger));
        AddTackleVolumes(tiger, body);
        TigerEffects.AddTackle(tiger, body);
        TigerEffects.AddThunder(tiger, body);
        TigerWeapons.Add(tiger);

        builder.Finish(TigerAnimator.Controller, scraps: Palette.Paper, heart: body.Chest);
        builder.AddDeath().Signal(0.1f, Roar).Signal(2.4f, Roar).Signal(4.8f, () => BossSound.Play("SE_BOSS_05_JUMP_LAND", o.Transform));
        builder.AddGraph(m => TigerGraph.Build(m, tiger), dead: new Call(tiger.DeactivateAllGimmicks));
        TigerHints.Add(builder, tiger);
        o.Add(new BossTigerDebugTool { Boss = tiger });
        return tiger;

        void Roar() => tiger.PlayBossVoice(tiger.DamageVoiceId);
    }

    static BossTiger Tune() => new()
    {
        _InitialHitPoint = 4,
        _CoreWeakList = [SpiritType.Fire, SpiritType.Earth, SpiritType.Wind],
        StunTime = 15,
        AICoolTime = 2,
        _AttackVoiceGroupId = "SE_BOSS_05_GROWL_[01-03]",
        _DamageVoiceGroupId = "SE_BOSS_05_ROAR_[01-02]",
        _BulletID = "TigerBall",
        _ThrowSwordNumList = [Throwing3Swords, Throwing5Swords, Throwing7Swords, Throwing9Swords],
        SwordDamage = 10,
        SingleTackleAttackPostChargeTime = 2.6f,
        MultiTackleAttackChargeTime = 1.5f,
        MultiTackleAttackPostChargeTime = 2.6f,
        TackleAttackDamage = 20,
        // A practised player breaks the cage in six seconds. A newcomer has to read first, and then to find the chargers.
        RestraintAttackRestraintTime = 35,
        _ThunderStrikeDamage = 15,
        _NonTargetThunderNoticeTime = 2,
        _ThunderBlankTime = 0.5f,
        _AroundPlayerThunderOffsets = [new(0, 0, 6), new(5.2f, 0, -3), new(-5.2f, 0, -3)],
    };

    static void AddTackleVolumes(BossTiger tiger, TigerBody body)
    {
        tiger.BodyCollider = body.Torso;
        tiger.DiveInObject = body.Torso.Object.Add(new DiveInObject { _IsDynamicObject = true });
        tiger.MoveSoundAgent = body.Chest.Object.Add<SoundAgent>();
        // Only the first volume reports leaving a shield, so it encloses the second.
        tiger.BossBulletTrigger = Volume("TackleVolume", Const.LayerBossBullet, new(TackleWidth, 5, 8));
        tiger.BossGimmickTrigger = Volume("TackleGimmickVolume", Const.LayerBossGimmick, new(3.5f, 4.5f, 7.5f));
        tiger.BossBulletTriggerEventDispatcher = tiger.BossBulletTrigger.Object.Add<TriggerEventDispatcher>();
        tiger.BossGimmickTriggerEventDispatcher = tiger.BossGimmickTrigger.Object.Add<TriggerEventDispatcher>();

        Collider Volume(string name, int layer, Vector3 size) => tiger.Object.Child(name, v => v.Layer = layer)
            .Add(new BoxCollider { Center = new(0, 2.6f, 1), Size = size, IsTrigger = true, Enabled = false });
    }

    /// <summary>The bullet attack plays no animation of its own, so the jaw opens while the target beam shows.</summary>
    sealed class SnarlWhileAiming(BossTiger tiger) : Component
    {
        static readonly NameHash Snarl = "Snarl";

        protected override void Step() => tiger.Animator.SetBool(Snarl, tiger.TargetBeamController.IsActive);
    }
}
