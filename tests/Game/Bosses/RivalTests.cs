using static Game.BossRival.BowStageType;
using static Game.Spirit;

namespace Tests;

/// <summary>Single attacks and reactions of the Rival. Between them his state machine is held in an empty state.</summary>
public sealed class RivalTests : IDisposable
{
    readonly GameDriver _game = GameDriver.Enter("Ch6_Map6").FailOnWarnings();
    readonly BossRival _rival;
    readonly HumanPlayer _human;
    readonly List<int> _playerHits = [], _partnerHits = [];

    public RivalTests()
    {
        _game.UseDesktopControls();
        var tactic = BossTactic.For(Chapter6Map6.Recipe).Join(_game);
        _rival = (BossRival)tactic.Boss;
        _human = tactic.Human;
        _human.IsDodging = false;
        _game.Health.OnHitPlayer += (damage, _, _) => _playerHits.Add(damage);
        _game.Health.OnHitPartner += (damage, _, _) => _partnerHits.Add(damage);
        _rival.Hold();
    }

    BossRivalBowStage Center => _rival.BowStageList[(int)CenterBowStage];

    public void Dispose() => _game.Dispose();

    void Finish() => Assert.True(_human.WaitUntil(() => _rival.IsHeld(), seconds: 30));

    void Run(FsmAction action)
    {
        _rival.Begin(action);
        Finish();
    }

    void Shoot(SceneObject target, SpiritType element, bool isStrong = false)
    {
        Assert.True(_human.Charge(element, isStrong) && _human.Shoot(target));
        _human.Wait(1.2f);
    }

    static void PutPartnerAt(Vector3 at) =>
        Partner.Instance.Teleport(at - Vector3.UnitZ * 0.9f, Quaternion.Identity, at, Quaternion.Identity);

    /// <summary>Opens the centre stand and waits until she draws on it.</summary>
    void DrawFromCenter()
    {
        _rival._PhaseEventFSM.Send("PHASE_2");
        _human.Wait(0.5f);
        PutPartnerAt(Center.Transform.Find("StandSeal")!.Position);
        Assert.True(_human.WaitUntil(() => Center.Get<StateMachine>()!.ActiveState == "Shoot", seconds: 15));
    }

    [Fact]
    public void Only_strong_Fire_hurts_him_and_only_while_he_is_down()
    {
        var body = _rival._WeaknessPointable.Object;
        _human.WalkTo(new(1, 0, 11));
        Shoot(body, SpiritType.Fire, isStrong: true);
        _rival.Begin(new BossRivalActionRocketPunchStun());
        _human.Wait(1.7f);
        Shoot(body, SpiritType.Fire);
        Assert.Equal(4, _rival.HitPoint);
        Assert.Single(_game.Sounds, id => id.StartsWith("VO_SABI_Scoff"));

        Shoot(body, SpiritType.Fire, isStrong: true);
        Assert.Equal((3, BossBase.BossState.Aggressive), (_rival.HitPoint, _rival.State));
        Finish();
        Assert.Equal(0.4f, _rival.Animator.GetFloat("Effect_LowHealth"), 0.001f);
    }

    [Fact]
    public void His_cries_have_subtitles_but_never_displace_a_hint()
    {
        _game.RunUntil(() => Partner.Instance.VocalizationController.IsVoicePlaying).Run(seconds: 0.5f);
        _rival.PlayVoice(_rival.DefaultRestoreBarrierVoiceId);
        Assert.Contains(_game.Run(seconds: 1.5f).Texts, text => text.StartsWith("Set me behind the screen"));

        _game.Run(seconds: 5);
        _rival.PlayVoice(_rival.DefaultRestoreBarrierVoiceId);
        Assert.Contains("There is no crack.", _game.Run(seconds: 0.5f).Texts);
    }

    [Fact]
    public void Hits_are_reported_with_pauses_and_his_third_sword_once()
    {
        var heard = new List<string>();
        var hints = _rival.RivalFlavorListener!;
        hints._FSM = _rival.Object.Child("Recorder").Add<StateMachine>(m =>
        {
            m.State("Quiet");
            foreach (var name in new[] { "HIT_ATTACK", "MISS_ATTACK", "SUMMON_SWORD" })
                m.On(name, name).State(name, new Call(() => heard.Add(name)));
        });
        for (var i = 0; i < 7; i++)
        {
            _game.Run(seconds: i == 6 ? 30 : 3);
            hints.OnHitAttack();
            hints.OnStartSwordThrowing();
            if (i == 3) hints.OnMissAttack();
        }
        Assert.Equal(["HIT_ATTACK", "SUMMON_SWORD", "MISS_ATTACK", "HIT_ATTACK"], heard);
    }

    [Fact]
    public void Left_alone_he_gets_up_after_the_stun_time()
    {
        _rival.Begin(new BossRivalActionRocketPunchStun());
        _human.Wait(1.5f + _rival.StunTime);
        Assert.True(_rival._WeaknessPointable.IsEnabled);
        Finish();
        Assert.False(_rival._WeaknessPointable.IsEnabled);
        Assert.Contains("SE_BOSS_06_REPAIR_BARRIER", _game.Sounds);
    }

    [Theory]
    [InlineData(19, null)]
    [InlineData(18, true)]
    [InlineData(9, false)]
    public void He_cuts_at_the_nearer_one_in_range(float partnerMetres, bool? isPlayerTarget)
    {
        // The player stands 18 m away.
        _rival.SwordAttackRange = isPlayerTarget == null ? 17 : 18.1f;
        PutPartnerAt(_rival.Transform.Position + new Vector3(1, 0, -partnerMetres));
        var target = _rival.BossFsm.Var<bool>("Target");
        var query = new BossRivalCanSwordAttack { CanEvent = "CAN", CantEvent = "CANT", IsPlayerTargetResult = target };
        _rival.BossFsm.State("Ask", query).On("CAN", HeldBoss.State);
        _rival.BossFsm.SetState("Ask");
        Assert.Equal(isPlayerTarget, _rival.IsHeld() ? target.Value : null);
    }

    [Fact]
    public void A_shockwave_hurts_only_the_first_in_its_way_and_stops_at_the_screen()
    {
        PutPartnerAt(new(0, 0, 3));
        Run(new BossRivalActionSwordAttack { IsPlayerTarget = true });
        Assert.Equal([_rival.SwordAttackDamage], _partnerHits);
        Assert.Empty(_playerHits);

        PutPartnerAt(_game.Object("Shelter").Transform.Position);
        Run(new BossRivalActionSwordAttack { IsPlayerTarget = false });
        Assert.Single(_partnerHits);
    }

    [Fact]
    public void A_warp_slash_hurts_and_one_that_is_cut_short_leaves_him_at_home_and_harmless()
    {
        var home = _rival.Transform.Position;
        PutPartnerAt(new(8, 0, 2));
        Run(new BossRivalActionWarpAttack());
        Assert.Equal([_rival.WarpAttackDamage], _playerHits);

        _rival.Begin(new BossRivalActionWarpAttack());
        Assert.True(_human.WaitUntil(() => _rival.WarpAttackEventDispatcher.Object.Active, seconds: 10));
        Assert.Equal(3.3f, Vector3.Distance(_rival.Transform.Position, Player.Instance.Transform.Position), 0.05f);
        _rival.SendStunEvent();
        Assert.Equal(home, _rival.Transform.Position);
        Assert.False(_rival.WarpAttackEventDispatcher.Object.Active);
    }

    [Fact]
    public void A_fist_that_is_ignored_vanishes_and_one_left_on_the_pad_is_taken_back()
    {
        var punch = _rival.RocketPunch;
        PutPartnerAt(_game.Object("Shelter").Transform.Position);
        Run(new BossRivalActionShootRocketPunch());
        _game.RunUntil(() => punch.Grabbable.IsEnabled, seconds: 3);
        _game.RunUntil(() => punch.State == BossGiantRocketPunch.PunchState.HandConnecting, seconds: 20);

        Run(new BossRivalActionShootRocketPunch());
        _game.RunUntil(() => punch.Grabbable.IsEnabled, seconds: 3);
        var pad = _game.The<LaunchPad>();
        punch.Transform.Position = pad.Cradle.Position;
        _game.Run(seconds: 14);
        Assert.False(_rival.RocketPunchManager.CanRemoveRocketPunch());
        _rival.BossFsm.SetState("Fight");
        _game.Health.SetInvincibleMode(true);
        _game.RunUntil(() => punch.State == BossGiantRocketPunch.PunchState.Hiding, seconds: 30);
        Assert.Null(pad.Load);
    }

    [Fact]
    public void Swords_can_be_shot_off_a_stand_until_the_fourth_seals_it()
    {
        _human.WalkTo(new(0, 0, 1));
        for (var i = 0; i < 3; i++) Run(new BossRivalActionThrowSword());
        Shoot(Center.SwordLocators[2].Sword!._SpiritCollisionController.Object, SpiritType.Fire);
        Assert.Equal((2, 2), (Center.SwordCount, Center.GetFreeSwordLocatorIndex()));

        for (var i = 0; i < 2; i++) Run(new BossRivalActionThrowSword());
        Assert.True(Center.IsFull);
        Assert.All(Center.SwordLocators, locator => Assert.False(locator.Sword!._SpiritCollisionController.Object.Active));

        Run(new BossRivalActionThunderAttack());
        Assert.Equal((0, false), (Center.SwordCount, Center.IsBroken));
    }

    [Fact]
    public void Without_help_she_is_sealed_in_and_struck_before_she_can_shoot_and_then_draws_again()
    {
        DrawFromCenter();
        _rival.Damage(2);
        _rival.BossFsm.SetState("Fight");
        Assert.True(_human.WaitUntil(() => _partnerHits.Contains(_rival.ThunderDamage), seconds: 20));
        Assert.Equal(0, _rival._ArrowShield.TotalDamageAmount);
        Assert.Contains("VO_RIVAL_SwordsFire_01", _game.Sounds);
        Assert.True(_human.WaitUntil(() => Center.Get<StateMachine>()!.ActiveState == "Shoot", seconds: 12));
    }

    [Fact]
    public void She_draws_even_when_wounded_and_offers_her_cure_again_off_the_stand()
    {
        _game.Health.SetRegenerationActive(false);
        Player.Instance.DamagePlayer(80, HealthSystem.DamageSource.Boss, default, Quaternion.Identity, false);
        _human.Wait(4);
        DrawFromCenter();
        PutPartnerAt(new(3, 0, 1));
        _human.Wait(2);
        Assert.Null(_rival.ActiveBossRivalBowStage);
        Assert.True(_human.Cure());
    }

    [Fact]
    public void An_arrow_sticks_in_the_sphere_and_his_rage_breaks_only_the_stand_that_it_came_from()
    {
        _rival.Damage(2);
        DrawFromCenter();
        Assert.True(_human.WaitUntil(() => _rival.BossFsm.ActiveState == "ArrowStun", seconds: 20));
        Assert.Contains(_game.All<PartnerArrow>(),
            arrow => MathF.Abs(Vector3.Distance(arrow.Tip.Position, _rival.BodyCenterPos)
                - _rival._ArrowShield._BarrierCollider.Radius) < 0.01f);

        Assert.True(_human.WaitUntil(() => _rival.IsRaged, seconds: 5) && _human.WaitUntil(() => !_rival.IsRaged, seconds: 15));
        Assert.Equal([false, true, false], _rival.BowStageList.Select(stage => stage.IsBroken));
        Assert.All(_rival.BowStageList, stage => Assert.Equal(0, stage.SwordCount));
    }

    [Fact]
    public void A_thunder_that_is_restarted_on_another_stand_spares_the_first()
    {
        var left = _rival.BowStageList[(int)LeftBowStage];
        left.IsInvoked = true;
        left.StartThunder(_rival.Thunders[0], 1);
        _human.Wait(1);
        Run(new BossRivalActionThunderAttack { TargetBowStageType = RightBowStage });
        Assert.False(left.IsBroken);
    }

    [Theory]
    [InlineData(0.2f)]
    [InlineData(1.6f)]
    [InlineData(4.6f)]
    public void A_rage_that_is_cut_short_leaves_no_sword_and_can_be_repeated(float seconds)
    {
        _rival.Begin(new BossRivalActionBreakBowStage());
        _human.Wait(seconds);
        _rival.Hold();
        _human.Wait(1);
        Assert.DoesNotContain(_rival.SwordList.GetAllSwords(), sword => sword.IsShowing);
        Run(new BossRivalActionBreakBowStage());
    }

    [Theory]
    [InlineData(0.2f)]
    [InlineData(1.6f)]
    public void A_rage_does_not_wait_for_a_sword_that_is_hidden_in_flight(float seconds)
    {
        _rival.Begin(new BossRivalActionBreakBowStage());
        _human.Wait(seconds);
        _rival.SwordList.GetAllSwords()[0].Hide(immediately: false);
        Assert.True(_human.WaitUntil(() => _rival.Thunders[0].IsRunning, seconds: 10));
        Assert.Equal([3, 4, 4], _rival.BowStageList.Select(stage => stage.SwordCount));
    }
}
