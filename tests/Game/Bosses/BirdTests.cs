using static Game.Spirit;

namespace Tests;

/// <summary>Single attacks of the Bird, started from its hover above the 12 o'clock gate.</summary>
public sealed class BirdTests : IDisposable
{
    readonly GameDriver _game = GameDriver.Enter("Ch1_Map4").FailOnWarnings();
    readonly BossBird _bird;
    readonly HumanPlayer _human;
    readonly List<int> _playerHits = [], _partnerHits = [];

    public BirdTests()
    {
        _game.UseDesktopControls();
        var tactic = BossTactic.For(Chapter1Map4.Recipe).Join(_game);
        _bird = (BossBird)tactic.Boss;
        _human = tactic.Human;
        _human.IsDodging = false;
        _game.RunUntil(() => _bird.CurrentActionName == "NormalBullet");
        _game.Health.OnHitPlayer += (damage, _, _) => _playerHits.Add(damage);
        _game.Health.OnHitPartner += (damage, _, _) => _partnerHits.Add(damage);
        _bird.Hold();
    }

    static Fetters Fetters => Partner.Instance.Fetters!;
    bool IsOver => _bird.IsHeld();

    public void Dispose() => _game.Dispose();

    void Finish() => Assert.True(_human.WaitUntil(() => IsOver, seconds: 30));

    [Theory]
    [InlineData(false, 1)]
    [InlineData(true, 0)]
    public void A_bullet_leaves_as_the_lock_on_ends_and_can_be_shot_down(bool shoots, int hits)
    {
        if (shoots) _human.Charge(SpiritType.Fire);
        _bird.Begin(new BossBirdActionBulletAttack());
        _human.WaitUntil(() => _bird.TargetBeamController.IsActive, seconds: 2, watching: _bird._Core.Object);
        _human.WaitUntil(() => !_bird.TargetBeamController.IsActive, seconds: 4);
        _human.Wait(0.1f);
        var bullet = Assert.Single(_game.All<HomingBullet>(), b => b.IsAlive);
        _human.LookAt(() => bullet.Transform.Position);
        _human.Wait(1.2f);
        if (shoots) _human.PullTrigger();
        _human.Wait(3);
        Assert.Equal(hits, _playerHits.Count);
    }

    [Fact]
    public void A_ring_of_blasts_leaves_a_gap_ahead_of_the_player()
    {
        _human.WalkTo(BirdStage.Center);
        _bird.Begin(new BossBirdActionWideRangeBurstFlashBall());
        _human.WaitUntil(() => Blasts().Length == 6, seconds: 10);
        var offsets = Array.ConvertAll(Blasts(), blast => (blast - BossTarget.Player.Position).Flat());
        var ring = Array.FindAll(offsets, offset => offset.Length() > 0.5f);

        Assert.Equal(5, ring.Length);
        Assert.All(ring, offset => Assert.Equal(_bird._WideRangeFlashBlastRange * MathF.Sqrt(3), offset.Length(), tolerance: 0.1f));
        // Five corners of a hexagon add up to the opposite of the sixth.
        var gap = -ring.Aggregate(Vector3.Add);
        Assert.InRange(Maths.Angle(gap, BossTarget.Player.Forward.Flat()), 0, 73);
        Finish();

        Vector3[] Blasts() => [.. _game.All<EnemyBlastPoint>().Where(b => b.Object.Active).Select(b => b.Transform.Position)];
    }

    [Theory]
    [InlineData(false, 2)]
    [InlineData(true, 1)]
    public void Twin_beams_hit_player_and_partner_unless_one_steps_aside_after_the_charge_begins(bool stepsAside, int hits)
    {
        _human.WalkTo(new Vector3(-3, 0, 4));
        _bird.Begin(new BossBirdActionTwinBeam());
        _human.WaitUntil(() => _bird._Core.IsActiveCore, seconds: 10);
        // The lock-on has a second to go; advanced twice a frame, it would be over.
        Assert.True(_bird._LeftBeamEmitter._TargetBeamController.IsActive);
        if (stepsAside) _human.WalkTo(new Vector3(-6, 0, 4));
        _human.WaitUntil(() => !_bird._Core.IsActiveCore, seconds: 10);

        Assert.Equal(hits, new[] { _bird._LeftBeamEmitter, _bird._RightBeamEmitter }.Count(beam => beam.IsHit));
        Assert.Equal(stepsAside, _playerHits.Count == 0);
        Finish();
        Assert.False(_bird._Core.IsActiveCore);
    }

    [Fact]
    public void A_beams_warning_builds_up_even_if_its_sound_is_refused()
    {
        SoundManager.Instance.SetEnableNonUISounds(false);
        _bird.Begin(new BossBirdActionTwinBeam());
        _game.RunUntil(() => _bird._LeftBeamEmitter._BeamAnimator.GetFloat("WarningPhase") > 0.9f, seconds: 10);
    }

    [Fact]
    public void A_missing_flash_ball_is_logged_and_its_attack_ends_without_a_shot()
    {
        _game.Expect("no bullet");
        _bird._FlashBallBulletID = "Missing";
        _bird.RunEnterMapProcess();
        _bird.Begin(new BossBirdActionSingleFlashBall());
        Finish();
        Assert.Empty(_bird._BlastingBulletEmitter.BlastPoints);
    }

    [Fact]
    public void The_chest_refuses_spirits_until_it_is_open_and_a_close_cancels_its_opening()
    {
        _human.WalkTo(BirdStage.Center);
        ShootCore();
        Assert.Equal(3, _bird.HitPoint);
        Assert.Contains("SE_COMMON_BARRIER", _game.Sounds);

        _bird.OpenCoreShutter();
        _bird.CloseCoreShutter();
        _human.Wait(2);
        Assert.False(_bird._Core.IsActiveCore);

        _bird.Begin(new BossBirdActionWasteHeat());
        _human.WaitUntil(() => _bird._Core.IsActiveCore, seconds: 6);
        ShootCore();
        Assert.Equal((2, false), (_bird.HitPoint, _bird._Core.IsActiveCore));

        void ShootCore()
        {
            Assert.True(_human.Charge(SpiritType.Fire) && _human.Shoot(_bird._Core.Object));
            _human.Wait(2);
        }
    }

    [Fact]
    public void The_grab_breaks_the_players_hold_and_the_fall_hurts_the_partner()
    {
        _human.WaitUntil(() => Fetters.Grabbable.PointingCount > 0, seconds: 3, watching: Fetters.Grabbable.Object);
        _human.SetTrigger(true);
        _bird.Begin(new BossBirdActionGrab());
        _human.Wait(4);
        Assert.True(Fetters.Grabbable.IsBeingGrabbed);
        _human.Wait(2);
        Assert.False(Fetters.Grabbable.IsBeingGrabbed || Fetters.Grabbable.IsEnabled);
        _human.SetTrigger(false);
        Assert.True(_human.WaitUntil(() => Partner.Instance.Transform.Position.Y > BirdStage.FlyingHeight - 0.5f, seconds: 15));
        Finish();

        Assert.Equal([_bird._GrabAttackDamage], _partnerHits);
        Assert.True(Fetters.Grabbable.IsEnabled);
        Assert.InRange(Partner.Instance.Transform.Position.Y, -0.1f, 0.5f);
    }

    [Fact]
    public void A_mouse_player_who_watches_the_claws_catches_the_falling_fetters()
    {
        var isFalling = _human.Senses.Cue(() => _game.Sounds.Contains("SE_BOSS_01_MOTION_PTN_FALL"));
        _bird.Begin(new BossBirdActionGrab());
        // The view stays where the fetters hung, a little below the claws.
        _human.LookAt(() => _bird.Transform.Position - Vector3.UnitY);
        Assert.True(_human.WaitUntil(isFalling, seconds: 25));
        _human.SetTrigger(true);
        Finish();

        Assert.True(Fetters.Grabbable.IsBeingGrabbed);
        Assert.Empty(_partnerHits);
    }

    [Fact]
    public void A_black_ball_that_arrives_after_the_birds_death_does_not_lock_the_fetters()
    {
        _bird.Begin(new BossBirdActionGrab());
        _game.RunUntil(() => _game.Sounds.Contains("SE_BOSS_01_DEGRIP_SHOT_01"));
        _bird.Damage(3);
        _game.Run(seconds: 3);
        Assert.True(Fetters.Grabbable.IsEnabled);
    }

    [Fact]
    public void A_flight_ends_just_behind_the_gate_farthest_from_the_player_and_faces_them()
    {
        _human.WalkTo(BirdStage.At(60, 9));
        _bird.Begin(new BossBirdActionFlying { MovementType = BossBirdActionFlying.MovementToriiType.ToriiFarthestFromThePlayer });
        Finish();

        var gate = _bird._BossBirdStage._ToriiHead9OfClock;
        Assert.Same(gate, _bird.CurrentTorii);
        Assert.InRange((gate.Position - _bird.Transform.Position).Flat().Length(), 2, 4.6f);
        Assert.InRange(Maths.Angle(_bird.Transform.Forward, (BossTarget.Player.Position - _bird.Transform.Position).Flat()), 0, 3);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_partner_watches_a_flight_and_calls_out_its_end_to_a_player_who_did_not(bool watches)
    {
        _human.WalkTo(BirdStage.At(80, 3));
        _human.LookAt(() => watches ? _bird._Core.Transform.Position : BirdStage.At(10, 30, height: 2));
        _human.Wait(4);
        _bird.Begin(new BossBirdActionFlying { MovementType = BossBirdActionFlying.MovementToriiType.ToriiFarthestFromThePlayer });
        Finish();
        _human.Wait(2);

        string[] calls = ["VO_BOSS_Left_01", "VO_BOSS_Right_01", "VO_BOSS_Behind_01", "VO_BOSS_Above_01"];
        Assert.Equal(watches ? [] : calls[..1], _game.Sounds.Where(calls.Contains));
        Assert.Same(_bird._ThreatObject, Partner.Instance.ThreatController.TopThreatObject);
    }

    [Fact]
    public void Levelling_from_a_slight_climb_does_not_somersault()
    {
        _bird.Transform.Rotation = Maths.Euler(-10, 70, 0);
        _bird.Begin(new LevelOut());
        for (var frame = 0; frame < 70; frame++)
        {
            _game.Step();
            Assert.InRange(Maths.Angle(_bird.Transform.Up, Vector3.UnitY), 0, 10.1f);
        }
        Assert.Equal(0, Maths.Angle(_bird.Transform.Rotation, Maths.Euler(0, 70, 0)), 0.1f);
    }

    sealed class LevelOut : BossBirdFsmStateAction
    {
        protected override void Begin() => Play(StartResetPitch(duration: 1));
    }
}
