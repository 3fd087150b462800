using static Game.BossGiantRocketPunch;
using static Game.Spirit;

namespace Tests;

/// <summary>The Giant's own state machine, against an invincible player who keeps the partner behind the right screen.</summary>
public sealed class GiantTests : IDisposable
{
    readonly GameDriver _game = GameDriver.Enter("Ch2_Map5").FailOnWarnings();
    readonly BossTactic _tactic;
    readonly BossGiant _giant;

    public GiantTests()
    {
        _game.UseDesktopControls();
        _tactic = BossTactic.For(Chapter2Map5.Recipe).Join(_game);
        _giant = (BossGiant)_tactic.Boss;
        _game.Health.SetInvincibleMode(true);
    }

    public void Dispose() => _game.Dispose();

    int TimesHeard(string id) => _game.Sounds.Count(sound => sound == id);

    void FightUntilStunned()
    {
        _tactic.Fight(until: () => _giant.State == BossBase.BossState.Down);
        Assert.True(_giant.Core.IsActiveCore);
    }

    [Fact]
    public void The_partner_asks_for_each_dropped_fist_until_one_is_loaded()
    {
        _tactic.Fight(until: () => _giant.Punch.State == PunchState.Dropping);
        _game.RunUntil(() => _giant.Punch.State == PunchState.HandConnecting, seconds: 20).Step(2);
        Assert.Equal(1, TimesHeard("VO_GIANT_Carry_01"));
        Assert.Equal(2, _giant.CoreBlockerDurability);
        _game.RunUntil(() => TimesHeard("VO_GIANT_TookBack_01") == 1, seconds: 4);

        _tactic.Fight(until: () => _giant.CoreBlockerDurability == 1);
        Assert.True(_giant.IsRaged);
        Assert.False(_giant.Punch.Grabbable.IsEnabled || _giant.Core.IsActiveCore);
        _game.RunUntil(() => _giant.Punch.State == PunchState.HandConnecting, seconds: 20).Step(2);
        Assert.Equal(2, TimesHeard("VO_GIANT_Carry_01"));
        Assert.False(_giant.IsRaged);
    }

    [Fact]
    public void She_does_not_send_the_player_to_the_drum_for_a_fist_that_was_taken_back_from_the_pad()
    {
        _tactic.Fight(until: () => _giant.Punch.State == PunchState.OnLaunchPad);
        _game.RunUntil(() => TimesHeard("VO_GIANT_Drum_01") == 1, seconds: 3);
        _giant.Punch.ReturnRocketPunch(isHitPartner: false);
        _giant.FlavorListener!.SendEventToFSM(BossHints.StuckEventName);
        _game.Run(seconds: 10);
        Assert.Equal(1, TimesHeard("VO_GIANT_Drum_01"));
    }

    [Fact]
    public void Each_fist_that_a_screen_stops_is_heard_once_as_it_lands()
    {
        _giant.Hold();
        var (punch, shelter) = (_giant.Punch, _game.Object("LeftShelter").Transform.Position);
        for (var i = 1; i <= 6; i++)
        {
            var spot = shelter + Vector3.UnitX * (i - 3) * 0.3f;
            Partner.Instance.Teleport(spot, Quaternion.Identity, spot + Vector3.UnitX, Quaternion.Identity);
            punch.Transform.Pose = _giant.PunchLaunchLocator.Pose;
            punch.ShootRocketPunch(_giant.PunchHomingRate, _giant.PunchMoveSpeed, damageAmount: 0, _giant.PunchReturnSpeed);
            _game.RunUntil(() => punch.State == PunchState.Dropping, seconds: 6).Run(seconds: 2);
            Assert.Equal(i, TimesHeard("SE_BOSS_ROCKET_PUNCH_FALL"));
            punch.ResetRocketPunch();
            _game.Step(2);
        }
    }

    [Fact]
    public void A_screen_that_bullets_break_leaves_time_to_reach_the_other_one()
    {
        _game.RunUntil(() => _giant.CurrentActionName == "NormalBullet", seconds: 20);
        _game.The<ShieldWall>("RightScreen").SetStanding(false);
        _game.RunUntil(() => _giant.CurrentActionName != "NormalBullet");
        var shot = Clock.Now;
        // The fist takes 6 s otherwise.
        _game.RunUntil(() => _giant.Punch.State == PunchState.Flying, seconds: 15);
        Assert.InRange(Clock.Now - shot, 10.5f, 12);
    }

    [Fact]
    public void When_the_last_screen_falls_the_other_one_rises_and_the_partner_is_sent_there()
    {
        ShieldWall right = _game.The<ShieldWall>("RightScreen"), left = _game.The<ShieldWall>("LeftScreen");
        foreach (var (falling, other) in new[] { (right, left), (left, right), (right, left) })
        {
            GimmickUtils.DispatchDamageToFsmVariable(falling.Object, _giant.Object, 1000);
            _game.Run(seconds: 0.2f);
            Assert.Equal((false, true), (falling.IsStanding, other.IsStanding));
            _game.Run(seconds: 8);
        }
        Assert.Equal(2, TimesHeard("VO_GIANT_OtherScreen_01"));
    }

    [Fact]
    public void A_stun_outlasts_refused_spirits_and_ends_with_the_stones_back_in_place()
    {
        FightUntilStunned();
        Assert.Equal(2, _giant.CoreBlockerDurability);
        var stunned = Clock.Now;
        var stunTime = _giant.GetCurrentPhaseParam().StunTime;
        _game.Run(seconds: 2);
        Assert.All(_giant._CoreBlockers, stone => Assert.True(DistanceToCore(stone) > 3));
        _game.Hit(_giant.Core, SpiritType.Earth).RunUntil(() => !_giant.Core.IsActiveCore, seconds: stunTime - 1);
        Assert.InRange(Clock.Now - stunned, stunTime - 1, stunTime + 0.1f);
        Assert.Equal(3, _giant.HitPoint);

        _game.RunUntil(() => _giant.CurrentActionName == "NormalBullet");
        Assert.All(_giant._CoreBlockers, stone => Assert.InRange(DistanceToCore(stone), 1, 1.6f));
        Assert.Equal(PunchState.HandConnecting, _giant.Punch.State);

        float DistanceToCore(Component stone) => Vector3.Distance(stone.Transform.Position, _giant.Core.Transform.Position);
    }

    [Fact]
    public void A_core_hit_closes_the_core_and_brings_a_raged_burst_and_then_the_next_phase()
    {
        FightUntilStunned();
        _game.Run(seconds: 2).Hit(_giant.Core, SpiritType.Earth, isStrong: true);
        Assert.Equal(2, _giant.HitPoint);
        Assert.False(_giant.Core.IsActiveCore);
        _giant.GetCurrentPhaseParam().BulletShootCount = 4;
        foreach (var (action, shots) in new[] { ("SuperGeneralNormalBullet", 3), ("GeneralNormalBullet", 4) })
        {
            _game.RunUntil(() => _giant.CurrentActionName == action);
            var before = TimesHeard("SE_BOSS_02_SHOT");
            _game.RunUntil(() => _giant.CurrentActionName != action);
            Assert.Equal(shots, TimesHeard("SE_BOSS_02_SHOT") - before);
        }
    }

    [Fact]
    public void A_stun_right_after_a_core_hit_lasts_its_full_time()
    {
        FightUntilStunned();
        _game.Run(seconds: 2).Hit(_giant.Core, SpiritType.Earth, isStrong: true).Run(seconds: 1);
        _giant.Stun();
        _game.Run(seconds: _giant.GetCurrentPhaseParam().StunTime - 1);
        Assert.Equal(BossBase.BossState.Down, _giant.State);
    }

    [Fact]
    public void A_burst_has_at_least_two_shots_a_tenth_of_a_second_apart()
    {
        _giant.GetCurrentPhaseParam().BulletShootIntervalTime = 0;
        _giant.Hold();
        _giant.Begin(new BossGiantActionMultiBulletAttack());
        _game.RunUntil(() => TimesHeard("SE_BOSS_02_SHOT") > 0).Run(seconds: 0.08f);
        Assert.True(_giant.RapidShootEffect.Active && TimesHeard("SE_BOSS_02_SHOT") == 1);
        _game.RunUntil(_giant.IsHeld, seconds: 0.1f).Step();
        Assert.True(!_giant.RapidShootEffect.Active && TimesHeard("SE_BOSS_02_SHOT") == 2);
    }

    [Fact]
    public void A_death_before_the_stones_return_is_final()
    {
        FightUntilStunned();
        _game.Run(seconds: 2).Hit(_giant.Core, SpiritType.Earth, isStrong: true);
        _giant.Damage(_giant.HitPoint);
        _game.Run(seconds: 3);
        Assert.True(_giant.IsDead);
    }
}
