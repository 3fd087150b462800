namespace Content;

/// <summary>Assembles the Bird and tunes its attacks.</summary>
static class BirdModel
{
    /// <summary>The core's position relative to the feet of the perched Bird.</summary>
    public static readonly Vector3 PerchedCore = new(0, 4.7f, 2.5f);

    public static BossBird Build(Kit kit, BossBirdStage stage, bool isEnhanced, Func<BossBird, bool>? isShielded = null)
    {
        var o = kit.Put("Bird", default);
        o.Transform.Pose = stage._ToriiHead12OfClock.Pose;
        var bird = Tune(isEnhanced);
        var builder = new BossBuilder(o, bird);
        var body = new BirdBody(builder, isEnhanced);
        bird._BossBirdStage = stage;
        bird._FlyingHeight = stage._Center.Position.Y + BirdStage.FlyingHeight;
        bird._LookAtIK = builder.AddLookAt(body.Head, body.Neck, body.UpperNeck);
        bird._BulletLaunchParent = body.Head;
        bird._BulletLaunch = builder.AddTargetBeam(body.Head, new(0, -0.4f, 3.2f));
        bird._TransformToAttachFetters = o.Child("Claws", c => c.Transform.LocalPosition = new(0, 0, 0.3f)).Transform;
        bird._GrabThreatObject = body.Trunk.Object.Add(BossBuilder.AttackThreat(distance: 20));

        bird._Core = builder.AddCore(body.Trunk, new(0, -0.15f, 1.75f), Spirit.SpiritType.Fire, bird._InitialHitPoint,
            radius: 1.15f, takesWeakSpirits: !isEnhanced);
        bird._Core.Transform.LocalScale = new Vector3(1 / BirdBody.Scale);
        bird._CoreCollider = (SphereCollider)bird._Core._Collider;
        bird._CoreAnimator = body.Chest;
        bird._ChestCoverCollider =
            builder.AddCollider(body.Trunk, new SphereCollider { Center = new(0, 0, 1.7f), Radius = 1.7f }, "ChestCover").Object;

        // What lands on the ground must not move with the Bird.
        var ground = kit.Put("BirdAttacks", default);
        bird._LeftBeamEmitter = BirdBeamModel.Build(bird, body.Wings[0], ground, side: -1);
        bird._RightBeamEmitter = BirdBeamModel.Build(bird, body.Wings[1], ground, side: 1);
        bird._BlastingBulletEmitter = ground.Add(new EnemyBlastingBulletEmitter { _OriginalBlastPoint = BlastPointModel.Of() });
        bird._BlackBall = BirdEffects.BuildBlackBall(ground.Child("BlackBall"));
        bird._Effects = BirdEffects.Build(bird, body, ground, kit.Palette);
        OrderBullets(builder, bird);

        builder.Finish(BirdAnimator.Body, scraps: Palette.Paper, heart: bird._Core.Transform);
        builder.AddDeath();
        builder.AddGraph(m => BirdGraph.Build(m, bird), dead: new BossBirdDeadAction());
        builder.AddHints(new BossBirdFlavorListener { _EnableInvokeLaserAttackEvent = true }, BirdHints.For(bird, isShielded));
        o.Add(new BossBirdDebugTool { Boss = bird });
        return bird;
    }

    static BossBird Tune(bool isEnhanced) => new()
    {
        _UseEnhancedVersion = isEnhanced,
        _FlyingTime = isEnhanced ? 5.5f : 6.5f,
        _FlyingAccelerationTime = 1.8f,
        _DeathMovementCurve = Curve.Through((0, 0), (3.8f, 2.5f), (5.2f, 0)),
        _BulletAttackBulletID = isEnhanced ? "BirdWaveFast" : "BirdWave",
        _MultiBulletAttackNumberOfBurst = isEnhanced ? 4 : 3,
        _FlashBallBulletID = "BirdBall",
        _SlowlyFlashBallBulletID = "BirdBallSlow",
        _FastFlashBallBulletID = "BirdBallFast",
        // The rings of a volley can catch player and partner in turn.
        _FlashBlastDamage = 8,
        _FlashBlastRange = 2,
        _FlashBallNumberOfBurst = isEnhanced ? 6 : 5,
        _WideRangeFlashBlastRange = 2.3f,
        _WideRangeFlashBallNumberOfBurst = 3,
        _WideRangeFlashBallBurstInterval = isEnhanced ? 3 : 4,
        _BeamAttackDamage = 18,
        _SingleBeamCoreOpenExtendTime = 2,
        _TwinBeamCoreOpenExtendTime = isEnhanced ? 4 : 2,
        _GrabAttackDamage = 15,
        _PartnerGrabDamageVoiceId = "VO_P0001_DamageBoss_[01-02]",
    };

    static void OrderBullets(BossBuilder builder, BossBird bird)
    {
        builder.OrderHomingBullets(bird._BulletAttackBulletID, count: 5);
        foreach (var id in new[] { bird._FlashBallBulletID, bird._SlowlyFlashBallBulletID, bird._FastFlashBallBulletID })
            bird.Object.Add(new BulletOrder(id, BulletModel.Normal(), count: 10));
    }
}
