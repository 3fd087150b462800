using static Game.BossDragon;

namespace Content;

/// <summary>Assembles the Dragon on its stage and tunes its attacks.</summary>
static class DragonModel
{
    /// <summary>How far in front of the waist the shockwaves start.</summary>
    const float LaunchMetres = 5;

    public static BossDragon Build(Kit kit)
    {
        var o = kit.Put("Dragon", default);
        var dragon = Tune();
        var builder = new BossBuilder(o, dragon);
        var body = new DragonBody(builder);
        dragon._LookAtIK = builder.AddLookAt(body.Head);
        dragon._UpperBodyBones = [body.Hips, body.Waist];
        dragon.BodyCenterTransform = body.Chest;
        dragon.CrownTransform = body.Crown;
        dragon.MoveSoundAgent = body.Chest.Object.Add<SoundAgent>();
        dragon._VoiceSoundAgent = body.Head.Object.Add<SoundAgent>();
        dragon._FireCore = AddCore(builder, body, CoreType.Fire);
        dragon._EarthCore = AddCore(builder, body, CoreType.Earth);
        dragon._WindCore = AddCore(builder, body, CoreType.Wind);
        builder.AddTargetBeam(body.Hands[0], DragonBody.RockInHand);

        dragon.Left = AddSword(body, body.Hands[0], DragonShockwave.BuildUpright(o.Child("UprightWave")));
        dragon.Right = AddSword(body, body.Hands[1], DragonShockwave.BuildFlat(o.Child("FlatWave")));
        AddWarnings(builder.Animator, body);
        var delving = body.Waist.Object.Child("Delving", d => d.Transform.LocalPosition = new(-2, DragonBody.FloorBelowWaist - 1, 6.3f));
        DragonArmModel.AddEruption(delving, kit.Palette.Clay, radius: 3);
        dragon.ThrustInEffect = delving.Add<EffectController>();
        dragon._GimmickRoot = kit.Put("DragonAttacks", default).Transform;
        dragon.Arm = DragonArmModel.Build(dragon._GimmickRoot.Object.Child("Arm"), kit.Palette);

        builder.Finish(DragonAnimator.Controller, scraps: DragonBody.Tile, heart: body.Chest);
        builder.AddDeath().Signal(0, () => DragonStage.Calm(dragon));
        builder.AddGraph(m => new DragonGraph(m, dragon).Build());
        var listener = new BossDragonFlavorListener { _NoticeStunDelayTime = 1.5f, _EnableInvokeHorizontalSlashEvent = true };
        builder.AddHints(listener, DragonHints.For(dragon));
        o.Add(new BossDragonDebugTool { Boss = dragon });
        return dragon;
    }

    static BossDragon Tune() => new()
    {
        RockAttackRockDamage = 20,
        RockAttackRockChargeTime = 6,
        AIShootingModeCoolTime = 4,
        AIMeleeModeCoolTime = 2.5f,
        VerticalSlashDamage = 20,
        VerticalSlashHomingTime = DragonAnimator.HomingSeconds,
        UseHorizontalSlash = false,
        HorizontalSlashDamage = 20,
        HorizontalSlashCheckRadius = 28,
        _HorizontalSlashCoolTime = 18,
        _AttackVoiceGroupId = "SE_BOSS_04_GROWL_[01-03]",
        _DamageVoiceGroupId = "SE_BOSS_04_HOWL_[01-02]",
    };

    static BossCoreObject AddCore(BossBuilder builder, DragonBody body, CoreType type)
    {
        var outwards = Maths.Euler(0, DragonBody.CoreYaw(type), 0);
        var core = builder.AddCore(body.Crown, outwards.Forward() * DragonBody.CrownRadius, (Spirit.SpiritType)type, hitPoints: 1,
            name: $"{type}Core");
        core.Transform.LocalRotation = outwards;
        // As wide as its wreath of rays, since the head weaves while a spirit is on its way.
        ((SphereCollider)core._Collider).Radius = 2;
        return core;
    }

    static BossDragonSword AddSword(DragonBody body, Transform hand, DragonShockwave shockwave)
    {
        var blade = hand.Object.Child("Blade", b => b.Layer = Const.LayerBossBullet);
        blade.Transform.LocalPosition = Vector3.UnitZ * DragonBody.BladeLength / 2;
        var launch = body.Waist.Object.Child("Launch").Transform;
        // A shockwave leaves along its launch point's left.
        launch.LocalPose = new Pose(new(0, DragonBody.FloorBelowWaist, LaunchMetres), Maths.Euler(0, 90, 0));
        return new BossDragonSword
        {
            Clip = hand,
            SwordTrigger = Kit.AddTriggerBox(blade, default, new Vector3(0.6f, 1, DragonBody.BladeLength)),
            SwordTriggerDispatcher = blade.Add<TriggerEventDispatcher>(),
            SwordShockwavePoint = launch,
            SwordSlashShockwave = shockwave.Object,
            ShockwaveTriggerDispatcher = shockwave.Front.Object.Get<TriggerEventDispatcher>()!,
            SwordSoundAgent = blade.Add<SoundAgent>(),
        };
    }

    /// <summary>
    /// Chevrons along the line of the downward cut, which widen once it is fixed, and a circle over the pad for the flat cut.
    /// </summary>
    static void AddWarnings(Animator animator, DragonBody body)
    {
        const float Half = DragonShockwave.UprightWidth / 2;
        var chevrons = new MeshBuilder().Paint(BulletModel.Hostile, glow: 0.9f);
        for (var z = LaunchMetres + 1; z < LaunchMetres + DragonShockwave.RangeMetres - 5; z += 1.2f)
            chevrons.At(0, 0, z).Face(new(-Half, 0, 0), new(0, 0, 0.9f), new(0, 0, 0.4f))
                .Face(new(0, 0, 0.4f), new(0, 0, 0.9f), new(Half, 0, 0));
        var line = body.Waist.Object.Child("LineWarning", l => l.Transform.LocalPosition = new(0, DragonBody.FloorBelowWaist + 0.06f, 0));
        var lineRenderer = line.AddShadowlessMesh(chevrons.Build("Chevrons"), SpiritElement.Shine);
        animator.Object.Add(new AnimatorReader(animator, DragonAnimator.LineWarning, strength =>
        {
            lineRenderer.Enabled = strength > 0.05f;
            line.Transform.LocalScale = new Vector3(strength, 1, 1);
        }));

        var area = animator.Object.Child("AreaWarning",
            a => a.Transform.LocalPosition = new(0, -DragonStage.DragonHeight, DragonStage.MeleeMetres));
        // Heads on the slope are still high enough to be cut.
        var circle = WarningCircle.BuildOver(area, BulletModel.Hostile, ground => SunkenLanePiece.AddPad(ground, radius: 1));
        animator.Object.Add(new AnimatorReader(animator, DragonAnimator.AreaWarning, strength =>
        {
            area.SetActive(strength > 0.05f);
            circle.SetRadius(SunkenLanePiece.SlopeRadius * strength);
        }));
    }
}
