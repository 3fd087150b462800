using static Game.Spirit;

namespace Tests;

/// <summary>Single attacks of the Bird, started from its hover above the 12 o'clock gate.</summary>
public sealed class BirdTests() : HeldBossFixture<BossBird>(Chapter1Map4.Recipe, holdDuring: "NormalBullet")
{
    static Fetters Fetters => Partner.Instance.Fetters!;

    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 0)]
    public void A_bullet_leaves_as_the_lock_on_ends_and_can_be_shot_down(bool shoots, int hits)
    {
        if (shoots) Human.Charge(SpiritType.Fire);
        Boss.Begin(new BossBirdActionBulletAttack());
        Human.WaitUntil(() => Boss.TargetBeamController.IsActive, seconds: 2, watching: Boss._Core.Object);
        Human.WaitUntil(() => !Boss.TargetBeamController.IsActive, seconds: 4);
        Human.Wait(0.1f);
        var bullet = Assert.Single(Game.All<HomingBullet>(), b => b.IsAlive);
        Human.LookAt(() => bullet.Transform.Position);
        Human.Wait(1.2f);
        if (shoots) Human.PullTrigger();
        Human.Wait(3);
        Assert.Equal(hits, PlayerHits.Count);
    }

    [Theory]
    [InlineData(false, "VO_BIRD_Burst_01")]
    [InlineData(true, "VO_BIRD_Missed_01")]
    public void After_a_flash_ball_she_says_how_to_avoid_the_next_or_what_to_do_now(bool isAvoided, string voice)
    {
        Boss.Begin(new BossBirdActionSingleFlashBall());
        Human.WaitUntil(() => Game.All<EnemyBlastPoint>().Exists(blast => blast.Object.Active), seconds: 10);
        if (isAvoided)
        {
            Human.WalkTo(new Vector3(9, 0, 3));
            Partner.Instance.Teleport(new(9, 0, 1), Quaternion.Identity);
        }
        Finish();
        Human.Wait(4);
        Assert.Contains(voice, Game.Sounds);
    }

    [Fact]
    public void A_player_whom_the_beam_has_caught_is_told_where_to_step()
    {
        Human.WalkTo(new Vector3(-3, 0, 4));
        Boss.Begin(new BossBirdActionSingleBeam());
        Finish();
        Human.Wait(4);
        Assert.Contains("VO_BIRD_Aside_01", Game.Sounds);
    }

    [Fact]
    public void A_ring_of_blasts_leaves_a_gap_ahead_of_the_player()
    {
        Human.WalkTo(BirdStage.Center);
        Boss.Begin(new BossBirdActionWideRangeBurstFlashBall());
        Human.WaitUntil(() => Blasts().Length == 6, seconds: 10);
        var offsets = Array.ConvertAll(Blasts(), blast => (blast - BossTarget.Player.Position).Flat());
        var ring = Array.FindAll(offsets, offset => offset.Length() > 0.5f);

        Assert.Equal(5, ring.Length);
        Assert.All(ring, offset => Assert.Equal(Boss._WideRangeFlashBlastRange * MathF.Sqrt(3), offset.Length(), tolerance: 0.1f));
        // Five corners of a hexagon add up to the opposite of the sixth.
        var gap = -ring.Aggregate(Vector3.Add);
        Assert.InRange(Maths.Angle(gap, BossTarget.Player.Forward.Flat()), 0, 73);
        Finish();

        Vector3[] Blasts() => [.. Game.All<EnemyBlastPoint>().Where(b => b.Object.Active).Select(b => b.Transform.Position)];
    }

    [Theory]
    [InlineData(false, 2)]
    [InlineData(true, 1)]
    public void Twin_beams_hit_player_and_partner_unless_one_steps_aside_after_the_charge_begins(bool stepsAside, int hits)
    {
        Human.WalkTo(new Vector3(-3, 0, 4));
        Boss.Begin(new BossBirdActionTwinBeam());
        Human.WaitUntil(() => Boss._Core.IsActiveCore, seconds: 10);
        // The lock-on has a second to go; advanced twice a frame, it would be over.
        Assert.True(Boss._LeftBeamEmitter._TargetBeamController.IsActive);
        if (stepsAside) Human.WalkTo(new Vector3(-6, 0, 4));
        Human.WaitUntil(() => !Boss._Core.IsActiveCore, seconds: 10);

        BossBirdBeamEmitter[] beams = [Boss._LeftBeamEmitter, Boss._RightBeamEmitter];
        Assert.Equal(hits, beams.Count(beam => beam.IsHit));
        Assert.All(beams, beam => Assert.Equal(0, Vector3.Distance(beam._LandingPoint.Position, EndOf(beam._BeamCollider)), 0.1f));
        Assert.Equal(stepsAside, PlayerHits.Count == 0);
        Finish();
        Assert.False(Boss._Core.IsActiveCore);

        static Vector3 EndOf(CapsuleCollider beam) => beam.Transform.PointToWorld(2 * beam.Center);
    }

    [Fact]
    public void A_beams_warning_builds_up_even_if_its_sound_is_refused()
    {
        SoundManager.Instance.SetEnableNonUISounds(false);
        Boss.Begin(new BossBirdActionTwinBeam());
        Game.RunUntil(() => Boss._LeftBeamEmitter._BeamAnimator.GetFloat("WarningPhase") > 0.9f, seconds: 10);
    }

    [Fact]
    public void A_missing_flash_ball_is_logged_and_its_attack_ends_without_a_shot()
    {
        Game.Expect("no bullet");
        Boss._FlashBallBulletID = "Missing";
        Boss.RunEnterMapProcess();
        Boss.Begin(new BossBirdActionSingleFlashBall());
        Finish();
        Assert.Contains(Game.Log, message => message.Text.Contains("no bullet"));
        Assert.Empty(Boss._BlastingBulletEmitter.BlastPoints);
    }

    [Fact]
    public void The_chest_refuses_spirits_until_it_is_open_and_a_close_cancels_its_opening()
    {
        Human.WalkTo(BirdStage.Center);
        ShootCore();
        Assert.Equal(3, Boss.HitPoint);
        Assert.Contains("SE_COMMON_BARRIER", Game.Sounds);

        Boss.OpenCoreShutter();
        Boss.CloseCoreShutter();
        Human.Wait(2);
        Assert.False(Boss._Core.IsActiveCore);

        Boss.Begin(new BossBirdActionWasteHeat());
        Human.WaitUntil(() => Boss._Core.IsActiveCore, seconds: 6);
        ShootCore();
        Assert.Equal((2, false), (Boss.HitPoint, Boss._Core.IsActiveCore));
        // The flash of the hit moves with the Bird.
        Assert.True(Boss.HitEffect._Meshes[0].Values.TryGet(ShaderValue.Id("_HitPosition"), out Vector4 flash));
        Assert.InRange(Vector3.Distance(flash.AsVector3(), Boss._Core.Transform.Position), 0, 0.3f);

        void ShootCore()
        {
            Assert.True(Human.Charge(SpiritType.Fire) && Human.Shoot(Boss._Core.Object));
            Human.Wait(2);
        }
    }

    [Fact]
    public void The_grab_breaks_the_players_hold_and_the_fall_hurts_the_partner()
    {
        Human.WaitUntil(() => Fetters.Grabbable.PointingCount > 0, seconds: 3, watching: Fetters.Grabbable.Object);
        Human.SetTrigger(true);
        Boss.Begin(new BossBirdActionGrab());
        Human.Wait(4);
        Assert.True(Fetters.Grabbable.IsBeingGrabbed);
        Human.Wait(2);
        Assert.False(Fetters.Grabbable.IsBeingGrabbed || Fetters.Grabbable.IsEnabled);
        Human.SetTrigger(false);
        Assert.True(Human.WaitUntil(() => Partner.Instance.Transform.Position.Y > BirdStage.FlyingHeight - 0.5f, seconds: 15));
        Finish();

        Assert.Equal([Boss._GrabAttackDamage], PartnerHits);
        Assert.True(Fetters.Grabbable.IsEnabled);
        Assert.InRange(Partner.Instance.Transform.Position.Y, -0.1f, 0.5f);
    }

    [Fact]
    public void A_mouse_player_who_watches_the_claws_catches_the_falling_fetters()
    {
        var isFalling = Human.Senses.Cue(() => Game.Sounds.Contains("SE_BOSS_01_MOTION_PTN_FALL"));
        Boss.Begin(new BossBirdActionGrab());
        // The view stays where the fetters hung, a little below the claws.
        Human.LookAt(() => Boss.Transform.Position - Vector3.UnitY);
        Assert.True(Human.WaitUntil(isFalling, seconds: 25));
        Human.SetTrigger(true);
        Finish();

        Assert.True(Fetters.Grabbable.IsBeingGrabbed);
        Assert.Empty(PartnerHits);
    }

    [Fact]
    public void A_black_ball_that_arrives_after_the_birds_death_does_not_lock_the_fetters()
    {
        Boss.Begin(new BossBirdActionGrab());
        Game.RunUntil(() => Game.Sounds.Contains("SE_BOSS_01_DEGRIP_SHOT_01"));
        Boss.Damage(3);
        Game.Run(seconds: 3);
        Assert.True(Fetters.Grabbable.IsEnabled);
    }

    [Fact]
    public void A_flight_ends_just_behind_the_gate_farthest_from_the_player_and_faces_them()
    {
        Human.WalkTo(BirdStage.At(60, 9));
        Boss.Begin(new BossBirdActionFlying { MovementType = BossBirdActionFlying.MovementToriiType.ToriiFarthestFromThePlayer });
        Finish();

        var gate = Boss._BossBirdStage._ToriiHead9OfClock;
        Assert.Same(gate, Boss.CurrentTorii);
        Assert.InRange((gate.Position - Boss.Transform.Position).Flat().Length(), 2, 4.6f);
        Assert.InRange(Maths.Angle(Boss.Transform.Forward, (BossTarget.Player.Position - Boss.Transform.Position).Flat()), 0, 3);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_partner_watches_a_flight_and_calls_out_its_end_to_a_player_who_did_not(bool watches)
    {
        Human.WalkTo(BirdStage.At(80, 3));
        Human.LookAt(() => watches ? Boss._Core.Transform.Position : BirdStage.At(10, 30, height: 2));
        Human.Wait(4);
        Boss.Begin(new BossBirdActionFlying { MovementType = BossBirdActionFlying.MovementToriiType.ToriiFarthestFromThePlayer });
        Finish();
        Human.Wait(2);

        string[] calls = ["VO_BOSS_Left_01", "VO_BOSS_Right_01", "VO_BOSS_Behind_01", "VO_BOSS_Above_01"];
        Assert.Equal(watches ? [] : calls[..1], Game.Sounds.Where(calls.Contains));
        Assert.Same(Boss._ThreatObject, Partner.Instance.ThreatController.TopThreatObject);
    }

    [Fact]
    public void Levelling_from_a_slight_climb_does_not_somersault()
    {
        Boss.Transform.Rotation = Maths.Euler(-10, 70, 0);
        Boss.Begin(new LevelOut());
        for (var frame = 0; frame < 70; frame++)
        {
            Game.Step();
            Assert.InRange(Maths.Angle(Boss.Transform.Up, Vector3.UnitY), 0, 10.1f);
        }
        Assert.Equal(0, Maths.Angle(Boss.Transform.Rotation, Maths.Euler(0, 70, 0)), 0.1f);
    }

    sealed class LevelOut : BossBirdFsmStateAction
    {
        protected override void Begin() => Play(StartResetPitch(duration: 1));
    }
}
