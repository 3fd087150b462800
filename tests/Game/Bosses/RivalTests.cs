using static Game.BossRival.BowStageType;
using static Game.Spirit;

namespace Tests;

/// <summary>Single attacks and reactions of the Rival. Between them his state machine is held in an empty state.</summary>
public sealed class RivalTests() : HeldBossFixture<BossRival>(Chapter6Map6.Recipe)
{
    BossRivalBowStage Center => Boss.BowStageList[(int)CenterBowStage];

    void Run(FsmAction action)
    {
        Boss.Begin(action);
        Finish();
    }

    void Shoot(SceneObject target, SpiritType element, bool isStrong = false)
    {
        Assert.True(Human.Charge(element, isStrong) && Human.Shoot(target));
        Human.Wait(1.2f);
    }

    static void PutPartnerAt(Vector3 at) =>
        Partner.Instance.Teleport(at - Vector3.UnitZ * 0.9f, Quaternion.Identity, at, Quaternion.Identity);

    /// <summary>Opens the centre stand and waits until she draws on it.</summary>
    void DrawFromCenter()
    {
        Boss._PhaseEventFSM.Send("PHASE_2");
        Human.Wait(0.5f);
        PutPartnerAt(Center.Transform.Find("StandSeal")!.Position);
        Assert.True(Human.WaitUntil(() => Center.Get<StateMachine>()!.ActiveState == "Shoot", seconds: 15));
    }

    [Fact]
    public void Only_strong_Fire_hurts_him_and_only_while_he_is_down()
    {
        var body = Boss._WeaknessPointable.Object;
        Human.WalkTo(new(1, 0, 11));
        Shoot(body, SpiritType.Fire, isStrong: true);
        Boss.Begin(new BossRivalActionRocketPunchStun());
        Human.Wait(1.7f);
        Shoot(body, SpiritType.Fire);
        Assert.Equal(4, Boss.HitPoint);
        Assert.Single(Game.Sounds, id => id.StartsWith("VO_SABI_Scoff"));

        Shoot(body, SpiritType.Fire, isStrong: true);
        Assert.Equal((3, BossBase.BossState.Aggressive), (Boss.HitPoint, Boss.State));
        Finish();
        Assert.Equal(0.4f, Boss.Animator.GetFloat("Effect_LowHealth"), 0.001f);
    }

    [Fact]
    public void His_cries_have_subtitles_but_never_displace_a_hint()
    {
        Game.RunUntil(() => Partner.Instance.VocalizationController.IsVoicePlaying).Run(seconds: 0.5f);
        Boss.PlayVoice(Boss.DefaultRestoreBarrierVoiceId);
        Assert.Contains(Game.Run(seconds: 1.5f).Texts, text => text.StartsWith("Set me behind the screen"));

        Game.Run(seconds: 5);
        Boss.PlayVoice(Boss.DefaultRestoreBarrierVoiceId);
        Assert.Contains("There is no crack.", Game.Run(seconds: 0.5f).Texts);
    }

    [Fact]
    public void Hits_are_reported_with_pauses_and_his_third_sword_once()
    {
        var heard = new List<string>();
        var hints = Boss.RivalFlavorListener!;
        hints.Record(["HIT_ATTACK", "MISS_ATTACK", "SUMMON_SWORD"], heard.Add);
        for (var i = 0; i < 7; i++)
        {
            Game.Run(seconds: i == 6 ? 30 : 3);
            hints.OnHitAttack();
            hints.OnStartSwordThrowing();
            if (i == 3) hints.OnMissAttack();
        }
        Assert.Equal(["HIT_ATTACK", "SUMMON_SWORD", "MISS_ATTACK", "HIT_ATTACK"], heard);
    }

    [Fact]
    public void Left_alone_he_gets_up_after_the_stun_time()
    {
        Boss.Begin(new BossRivalActionRocketPunchStun());
        Human.Wait(1.5f + Boss.StunTime);
        Assert.True(Boss._WeaknessPointable.IsEnabled);
        Finish();
        Assert.False(Boss._WeaknessPointable.IsEnabled);
        Assert.Contains("SE_BOSS_06_REPAIR_BARRIER", Game.Sounds);
    }

    [Theory]
    [InlineData(19, null)]
    [InlineData(18, true)]
    [InlineData(9, false)]
    public void He_cuts_at_the_nearer_one_in_range(float partnerMetres, bool? isPlayerTarget)
    {
        // The player stands 18 m away.
        Boss.SwordAttackRange = isPlayerTarget == null ? 17 : 18.1f;
        PutPartnerAt(Boss.Transform.Position + new Vector3(1, 0, -partnerMetres));
        var target = Boss.BossFsm.Var<bool>("Target");
        var query = new BossRivalCanSwordAttack { CanEvent = "CAN", CantEvent = "CANT", IsPlayerTargetResult = target };
        Boss.BossFsm.State("Ask", query).On("CAN", HeldBoss.State);
        Boss.BossFsm.SetState("Ask");
        Assert.Equal(isPlayerTarget, Boss.IsHeld() ? target.Value : null);
    }

    [Fact]
    public void A_shockwave_hurts_only_the_first_in_its_way_and_stops_at_the_screen()
    {
        PutPartnerAt(new(0, 0, 3));
        Run(new BossRivalActionSwordAttack { IsPlayerTarget = true });
        Assert.Equal([Boss.SwordAttackDamage], PartnerHits);
        Assert.Empty(PlayerHits);

        PutPartnerAt(Game.Object("Shelter").Transform.Position);
        Run(new BossRivalActionSwordAttack { IsPlayerTarget = false });
        Assert.Single(PartnerHits);
    }

    [Fact]
    public void A_warp_slash_hurts_and_one_that_is_cut_short_leaves_him_at_home_and_harmless()
    {
        var home = Boss.Transform.Position;
        PutPartnerAt(new(8, 0, 2));
        Run(new BossRivalActionWarpAttack());
        Assert.Equal([Boss.WarpAttackDamage], PlayerHits);

        Boss.Begin(new BossRivalActionWarpAttack());
        Assert.True(Human.WaitUntil(() => Boss.WarpAttackEventDispatcher.Object.Active, seconds: 10));
        Assert.Equal(3.3f, Vector3.Distance(Boss.Transform.Position, Player.Instance.Transform.Position), 0.05f);
        Boss.SendStunEvent();
        Assert.Equal(home, Boss.Transform.Position);
        Assert.False(Boss.WarpAttackEventDispatcher.Object.Active);
    }

    [Fact]
    public void A_fist_that_is_ignored_vanishes_and_one_left_on_the_pad_is_taken_back()
    {
        var punch = Boss.RocketPunch;
        PutPartnerAt(Game.Object("Shelter").Transform.Position);
        Run(new BossRivalActionShootRocketPunch());
        Game.RunUntil(() => punch.Grabbable.IsEnabled, seconds: 3);
        Game.RunUntil(() => punch.State == BossGiantRocketPunch.PunchState.HandConnecting, seconds: 20);

        Run(new BossRivalActionShootRocketPunch());
        Game.RunUntil(() => punch.Grabbable.IsEnabled, seconds: 3);
        var pad = Game.The<LaunchPad>();
        punch.Transform.Position = pad.Cradle.Position;
        Game.Run(seconds: 14);
        Assert.False(Boss.RocketPunchManager.CanRemoveRocketPunch());
        Boss.BossFsm.SetState("Fight");
        Game.Health.SetInvincibleMode(true);
        Game.RunUntil(() => punch.State == BossGiantRocketPunch.PunchState.Hiding, seconds: 30);
        Assert.Null(pad.Load);
    }

    [Fact]
    public void Swords_can_be_shot_off_a_stand_until_the_fourth_seals_it()
    {
        Human.WalkTo(new(0, 0, 1));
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
        Boss.Damage(2);
        Boss.BossFsm.SetState("Fight");
        Assert.True(Human.WaitUntil(() => PartnerHits.Contains(Boss.ThunderDamage), seconds: 20));
        Assert.Equal(0, Boss._ArrowShield.TotalDamageAmount);
        Assert.Contains("VO_RIVAL_SwordsFire_01", Game.Sounds);
        Assert.True(Human.WaitUntil(() => Center.Get<StateMachine>()!.ActiveState == "Shoot", seconds: 12));
    }

    [Fact]
    public void She_draws_even_when_wounded_and_offers_her_cure_again_off_the_stand()
    {
        Game.Health.SetRegenerationActive(false);
        Player.Instance.DamagePlayer(80, HealthSystem.DamageSource.Boss, default, Quaternion.Identity, false);
        Human.Wait(4);
        DrawFromCenter();
        PutPartnerAt(new(3, 0, 1));
        Human.Wait(2);
        Assert.Null(Boss.ActiveBossRivalBowStage);
        Assert.True(Human.Cure());
    }

    [Fact]
    public void An_arrow_sticks_in_the_sphere_and_his_rage_breaks_only_the_stand_that_it_came_from()
    {
        Boss.Damage(2);
        DrawFromCenter();
        Assert.True(Human.WaitUntil(() => Boss.BossFsm.ActiveState == "ArrowStun", seconds: 20));
        Assert.Contains(Game.All<PartnerArrow>(),
            arrow => MathF.Abs(Vector3.Distance(arrow.Tip.Position, Boss.BodyCenterPos)
                - Boss._ArrowShield._BarrierCollider.Radius) < 0.01f);

        Assert.True(Human.WaitUntil(() => Boss.IsRaged, seconds: 5) && Human.WaitUntil(() => !Boss.IsRaged, seconds: 15));
        Assert.Equal([false, true, false], Boss.BowStageList.Select(stage => stage.IsBroken));
        Assert.All(Boss.BowStageList, stage => Assert.Equal(0, stage.SwordCount));
    }

    [Fact]
    public void An_arrow_that_hits_after_she_was_lifted_uses_up_its_stand()
    {
        DrawFromCenter();
        Assert.True(Human.WaitUntil(() => Game.Sounds.Contains("SE_PTN_BOW_SHOOT"), seconds: 20));
        PutPartnerAt(new(3, 0, 1));
        Assert.True(Human.WaitUntil(() => Center.IsInvoked, seconds: 4));
        Assert.False(Center.Transform.Find("StandSeal")!.Object.Active);
    }

    [Fact]
    public void A_thunder_that_is_restarted_on_another_stand_spares_the_first()
    {
        var left = Boss.BowStageList[(int)LeftBowStage];
        left.IsInvoked = true;
        left.StartThunder(Boss.Thunders[0], 1);
        Human.Wait(1);
        Run(new BossRivalActionThunderAttack { TargetBowStageType = RightBowStage });
        Assert.False(left.IsBroken);
    }

    [Theory]
    [InlineData(0.2f)]
    [InlineData(1.6f)]
    [InlineData(4.6f)]
    public void A_rage_that_is_cut_short_leaves_no_sword_and_can_be_repeated(float seconds)
    {
        Boss.Begin(new BossRivalActionBreakBowStage());
        Human.Wait(seconds);
        Boss.Hold();
        Human.Wait(1);
        Assert.DoesNotContain(Boss.SwordList.GetAllSwords(), sword => sword.IsShowing);
        Run(new BossRivalActionBreakBowStage());
    }

    [Theory]
    [InlineData(0.2f)]
    [InlineData(1.6f)]
    public void A_rage_does_not_wait_for_a_sword_that_is_hidden_in_flight(float seconds)
    {
        Boss.Begin(new BossRivalActionBreakBowStage());
        Human.Wait(seconds);
        Boss.SwordList.GetAllSwords()[0].Hide(immediately: false);
        Assert.True(Human.WaitUntil(() => Boss.Thunders[0].IsRunning, seconds: 10));
        Assert.Equal([3, 4, 4], Boss.BowStageList.Select(stage => stage.SwordCount));
    }
}
