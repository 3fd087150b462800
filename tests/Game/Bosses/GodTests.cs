using static Game.Spirit;

namespace Tests;

/// <summary>The God's rules, from the first frames of its battle.</summary>
public sealed class GodTests : IDisposable
{
    readonly GameDriver _game = GameDriver.Enter("Ch6_Map7").FailOnWarnings();
    readonly BossGod _god;

    public GodTests()
    {
        _god = _game.The<BossGod>();
        _game.UseDesktopControls();
    }

    static Partner Partner => Partner.Instance;
    int[] OpenCores => [.. Enumerable.Range(0, _god._CoreList.Length).Where(i => _god._CoreList[i].IsActiveCore)];

    public void Dispose() => _game.Dispose();

    void StartBattle()
    {
        BossTactic.For(Chapter6Map7.Recipe).Join(_game);
        _game.Health.SetInvincibleMode(true);
    }

    void BreakOpenCore()
    {
        var core = _god._CoreList[_god.CurrentPhaseIndex];
        core.TakeSpirit(core.WeakSpiritType);
    }

    void AdvanceTo(int phase)
    {
        while (_god.CurrentPhaseIndex < phase)
        {
            var next = _god.CurrentPhaseIndex + 1;
            BreakOpenCore();
            _game.RunUntil(() => _god.CurrentPhaseIndex == next, seconds: 15);
        }
    }

    [Theory]
    [InlineData(0.1f)]
    [InlineData(9)]
    [InlineData(12.5f)]
    [InlineData(30)]
    public void She_hangs_fainted_in_the_rope_whenever_the_entrance_is_skipped(float seconds)
    {
        var entrance = _game.Object("Entrance").Get<EventSpot>()!;
        _game.Run(seconds);
        if (entrance.IsRunning) entrance.SkipEvent();
        _game.Run(seconds: 4);

        Assert.True(Partner.Animator.Current().IsNamed("faint"));
        Assert.Equal("Captured", Partner.AI.CurrentChain?.Name);
        Assert.Equal(0, Vector3.Distance(Partner.Transform.Position, _god._PartnerCaptureTransform.Position), 0.01);
        Assert.True(Partner.Transform.Position.Y > 2);
        Assert.False(Partner.Fetters.Grabbable.IsEnabled);
        Assert.Equal([0], OpenCores);
    }

    [Fact]
    public void Only_a_strong_spirit_of_the_open_core_counts_and_the_next_opens_when_the_wave_is_gone()
    {
        StartBattle();
        _game.RunUntil(() => !_god.MobWaveManager.IsWaveClosed).Run(seconds: 1);
        _god._CoreList[0].TakeSpirit(SpiritType.Wind);
        _god._CoreList[0].TakeSpirit(SpiritType.Fire, isStrong: false);
        _god._CoreList[1].TakeSpirit(SpiritType.Wind);
        Assert.Equal(5, _god.HitPoint);

        BreakOpenCore();
        BreakOpenCore();
        Assert.Equal(4, _god.HitPoint);
        _game.RunUntil(() => _god.CurrentPhaseIndex == 1, seconds: 15);
        Assert.True(_god.MobWaveManager.IsWaveClosed);
        Assert.Equal([0, 1], OpenCores);
        Assert.False(_god._CoreList[0]._WeaknessPointable.IsEnabled);
        Assert.True(_god._SubFlashBallAttackFSM.Enabled);

        AdvanceTo(2);
        Assert.False(_god._SubFlashBallAttackFSM.Enabled);
    }

    [Fact]
    public void A_broken_eye_heals_but_never_revives()
    {
        StartBattle();
        _game.Health._HealthSystem.CurrentHitPoint = 30;
        BreakOpenCore();
        _game.Run(seconds: 2);
        Assert.InRange(_game.Health.CurrentHitPoint, 70, 75);

        AdvanceTo(1);
        BreakOpenCore();
        _game.Health._HealthSystem.CurrentHitPoint = 0;
        _game.Run(seconds: 2);
        Assert.False(_game.Health.IsAlive());
    }

    [Fact]
    public void A_wounded_player_learns_what_heals_him_and_gains_no_time_by_asking_for_her_hands()
    {
        StartBattle();
        _game.Run(seconds: 12).Health._HealthSystem.CurrentHitPoint = 30;
        _game.RunUntil(() => _game.Sounds.Contains("VO_GOD_Heal_01"), seconds: 10);
        _game.Run(seconds: 5);
        var timeLeft = _god.MobWaveManager.TimeLeftFraction;
        _game.Press(KeyCode.F).Run(seconds: 1);
        Assert.Contains("She is bound and can't heal you\nEach eye you break does", _game.Texts);
        Assert.True(_god.MobWaveManager.TimeLeftFraction < timeLeft);
    }

    [Fact]
    public void Every_second_flower_is_announced()
    {
        var (drops, wasLying) = (0, false);
        _game.Stepped += () =>
        {
            var isLying = _god.MobWaveManager.HasDroppedCharger();
            if (isLying && !wasLying) drops++;
            wasLying = isLying;
        };
        var tactic = BossTactic.For(Chapter6Map7.Recipe).Join(_game);
        _game.Health.SetInvincibleMode(true);
        Assert.True(tactic.Fight());
        Assert.InRange(drops, 5, 10);
        Assert.Equal(drops, _game.Sounds.Count(id => id == "VO_GOD_Twin_01"));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void She_advises_to_break_toys_only_while_the_eye_is_whole(bool breaksEye)
    {
        StartBattle();
        _game.Run(seconds: 12);
        if (breaksEye) BreakOpenCore();
        _god.FlavorListener!.SendEventToFSM(BossHints.StuckEventName);
        _game.Run(seconds: 2);
        Assert.Equal(!breaksEye, _game.Sounds.Contains("VO_GOD_Toys_01"));
    }

    [Fact]
    public void A_hit_during_a_lock_on_cancels_the_shot()
    {
        StartBattle();
        _game.RunUntil(() => _god.TargetBeamController.IsActive, seconds: 15).Run(seconds: 1);
        BreakOpenCore();
        Assert.False(_god.TargetBeamController.IsActive);
        _game.Run(seconds: 3);
        Assert.DoesNotContain("SE_BOSS_01_SHOT", _game.Sounds);
    }

    [Theory]
    [InlineData(3, 3)]
    [InlineData(4, 5)]
    public void Thrown_swords_vanish_when_a_core_breaks(int phase, int swordCount)
    {
        StartBattle();
        AdvanceTo(phase);
        _game.RunUntil(_god.IsPlayingSwordFormation, seconds: 40).Run(seconds: 2);
        Assert.Equal(swordCount, _god._SwordList._Swords.Count(sword => sword.IsShowing));
        BreakOpenCore();
        _game.Run(seconds: 1.5f);
        Assert.DoesNotContain(_god._SwordList._Swords, sword => sword.IsShowing);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_fourth_capture_level_shuts_the_cores_and_loses_the_game(bool dropsHerCommand)
    {
        _god._CaptureTime = 24;
        StartBattle();
        if (dropsHerCommand) Partner.AI.ForceCancelAllChains(immediately: false);
        var start = Clock.Now;
        _game.RunUntil(() => _god.IsCaptureFinished, seconds: 40);
        Assert.InRange(Clock.Now - start, 22, 32);
        Assert.Empty(OpenCores);
        BreakOpenCore();
        Assert.Equal(5, _god.HitPoint);
        _game.Run(seconds: 3.5f);
        Assert.True(Player.Instance.PlayerPartnerBond!.IsEventMode);

        _game.Health.SetInvincibleMode(false);
        _game.RunUntil(() => !_game.Health.IsAlive(), seconds: 6);
        _game.RunUntil(() => Map.Current?.MapID == Const.GameOverMapID, seconds: 40).Arrive();
        Assert.True(Partner.VocalizationController.IsActive && Partner.PhysicsCollider.Enabled && Partner.Fetters.VisibleChain);
    }

    [Fact]
    public void Its_death_stops_the_capture_sets_her_down_and_leaves_the_clay_figure()
    {
        StartBattle();
        AdvanceTo(4);
        BreakOpenCore();
        var elapsed = _god.ElapsedCaptureTime;
        _game.Run(seconds: 11);

        Assert.Equal(elapsed, _god.ElapsedCaptureTime);
        Assert.Equal(0, Partner.Transform.Position.Y, 0.1);
        Assert.True(Partner.IsTaggedMotion(Partner.TagIdleHash, acceptInTransition: true));
        Assert.True(_god._MiniBossGod!.Active);
        _game.RunUntil(() => GameManager.Instance.IsLoading, seconds: 30);
        Assert.Contains("VO_GOD_HoldThis_01", _game.Sounds);
        Assert.Equal(Const.EndingMapID, GameManager.Instance.NextMapID);
    }
}
