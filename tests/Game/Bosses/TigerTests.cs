using static Game.Spirit;

namespace Tests;

/// <summary>Single attacks of the Tiger, each run in a state of its own while the rest of the fight is held.</summary>
public sealed class TigerTests : IDisposable
{
    readonly GameDriver _game = GameDriver.Enter("Ch5_Map5").FailOnWarnings();
    readonly BossTiger _tiger;
    readonly List<int> _playerHits = [], _partnerHits = [];

    public TigerTests()
    {
        _tiger = (BossTiger)BossTactic.For(Chapter5Map5.Recipe).Join(_game).Boss;
        _game.Health.OnHitPlayer += (damage, _, _) => _playerHits.Add(damage);
        _game.Health.OnHitPartner += (damage, _, _) => _partnerHits.Add(damage);
        _tiger.Hold();
    }

    BossTigerSwordCage Cage => _tiger.SwordCage;
    bool IsHeld => _tiger.IsHeld();

    public void Dispose() => _game.Dispose();

    [Fact]
    public void An_unused_stun_closes_its_core_and_the_next_opens_another_with_another_element()
    {
        _tiger.StunTime = 1;
        foreach (var (index, element) in new[] { SpiritType.Fire, SpiritType.Earth }.Index())
        {
            var core = _tiger._CoreList[index];
            _tiger.Begin(new BossTigerActionStun());
            _game.RunUntil(() => core.IsActiveCore);
            Assert.Equal((BossBase.BossState.Down, element), (_tiger.State, core.WeakSpiritType));
            _game.Hit(core, element).Hit(core, SpiritType.Wind, isStrong: true).RunUntil(() => IsHeld);
            Assert.False(core.IsActiveCore);
            Assert.Equal((BossBase.BossState.Aggressive, 4), (_tiger.State, _tiger.HitPoint));
        }
    }

    [Fact]
    public void A_spirit_on_a_closed_core_makes_the_resting_tiger_guard()
    {
        _tiger.BossFsm.SetState("Storm 1");
        _game.Hit(_tiger.CurrentCore, SpiritType.Fire, isStrong: true);
        Assert.Equal("Storm 1 Guard", _tiger.BossFsm.ActiveState);
        _game.RunUntil(() => _tiger.CurrentActionName == "TigerSword");
        Assert.Equal(4, _tiger.HitPoint);
    }

    [Fact]
    public void A_tackle_hits_the_nearer_of_the_two_once_and_ends_at_a_return_point()
    {
        Battlefield.PutPlayerAt(TigerStage.At(0, 5));
        Perform(new BossTigerActionTackleAttack());
        Assert.Equal([_tiger.TackleAttackDamage], _playerHits);
        Assert.Empty(_partnerHits);
        Assert.Contains(_tiger.TackleReturnLocators, point => Vector3.Distance(point.Position, _tiger.Transform.Position) < 0.01f);
        Assert.True(_tiger.BodyCollider.IsActiveAndEnabled);
    }

    [Fact]
    public void A_player_with_human_limits_can_carry_her_out_of_a_tackle()
    {
        _game.UseDesktopControls();
        var human = new HumanPlayer(_game) { IsDodging = false };
        var fetters = Partner.Instance.Fetters.Grabbable;
        var post = fetters.Transform.Position.Flat() + new Vector3(3, 0, -3);
        Battlefield.PutPlayerAt(post);
        _tiger.Begin(new BossTigerActionTackleAttack());
        human.Wait(1);

        human.LookAt(() => fetters.Transform.Position);
        Assert.True(human.WaitUntil(() => fetters.PointingCount > 0, seconds: 1));
        human.SetTrigger(true);
        human.WaitUntil(() => _tiger.TackleBodyEffect.GetFloat("Charge") > 0.65f, seconds: 3);
        human.LookAt(() => _tiger.BodyCenterLocator.Position);
        human.WalkTo(post + Vector3.UnitX * 4, seconds: 3);
        Assert.True(human.WaitUntil(() => IsHeld, seconds: 10));
        Assert.Empty(_partnerHits);
        Assert.Empty(_playerHits);
    }

    [Theory]
    [InlineData(0, 5, 1)]
    [InlineData(60, 11, 0)]
    public void She_warns_of_a_tackle_at_the_player_only_if_she_stands_in_its_lane(float yaw, float distance, int warnings)
    {
        Battlefield.PutPlayerAt(TigerStage.At(yaw, distance));
        _game.Run(seconds: 10);
        _tiger.Begin(new BossTigerActionTackleAttack());
        _game.RunUntil(() => _tiger.TackleBodyEffect.GetFloat("Charge") > 0.9f);
        Assert.Equal(warnings, _game.Sounds.Count(sound => sound == "VO_TIGER_Lane_01"));
    }

    [Fact]
    public void A_tackle_runs_on_inside_a_shield_and_stops_when_that_breaks()
    {
        var shield = Map.Current!.Object.Child("Shield", o => o.Layer = Const.LayerShieldGimmick);
        shield.Add(new BoxCollider { Size = new Vector3(200, 4, 200) });
        Battlefield.PutPlayerAt(TigerStage.At(0, 5));
        _tiger.Begin(new BossTigerActionTackleAttack());
        _game.RunUntil(() => _tiger.Transform.Position.Z < 0);
        shield.SetActive(false);
        _game.Run(seconds: 0.5f);
        Assert.InRange(_tiger.Transform.Position.Z, -1.5f, 0);
    }

    [Fact]
    public void Only_a_live_fence_hurts_and_can_be_returned()
    {
        var fence = _tiger.SwordFence;
        Perform(new BossTigerActionSwordFenceAttack { Activate = false });
        // Near one end, since a fence hurts over its whole width.
        Battlefield.PutPlayerAt(Vector3.Lerp(_tiger.SwordFenceLocators[3].Position, _tiger.SwordFenceLocators[6].Position, 0.85f));
        fence.Activate(0, activeTime: 0, forNotice: true);
        Rod(0).Object.SetActive(true);
        _game.Run(seconds: 1);
        Assert.Equal(LightningReflector.State.Check, Rod(0).StateMachine.CurrentState);
        Assert.Empty(_playerHits);

        Perform(new BossTigerChangeSwordFencePattern());
        _game.RunUntil(() => _tiger.BossFsm.ActiveState == "Stun").Run(seconds: 1);
        Assert.NotEmpty(_playerHits);
        Assert.False(fence.IsReady);
        Assert.DoesNotContain(_tiger.MainSwordList.GetAllSwords(), sword => sword.IsShowing);
    }

    [Theory]
    [InlineData(0, true)]
    [InlineData(1, false)]
    public void Only_the_rod_within_reach_returns_a_strike(int rod, bool isReturned)
    {
        var point = Map.Current!.Object.Child("Point", o => o.Transform.Position = TigerStage.Rods[0] + Vector3.UnitX * 5).Transform;
        _tiger._ThunderPatterns = [new("One", IntervalTime: 1, [point])];
        _tiger.ActivateThunder();
        Rod(rod).Object.SetActive(true);
        _game.RunUntil(() => !Rod(rod).Object.Active, seconds: 15);
        Assert.Equal(isReturned, _tiger.BossFsm.ActiveState == "Stun");
    }

    [Fact]
    public void No_rod_hides_a_charger_from_the_start()
    {
        Battlefield.PutPlayerAt(Vector3.Zero);
        _game.RightHand.Hold(Button.Grip);
        foreach (var charger in _game.All<Charger>())
        {
            _game.RightHand.AimAt(charger.Object);
            _game.Step(2);
            Assert.Same(charger, Player.Instance.RightHandDevice.Pointer.CurrentPointable.Alive());
        }
    }

    [Fact]
    public void A_raised_rod_stays_up_for_a_strike_that_is_announced_late()
    {
        var rod = Rod(0);
        var point = Map.Current!.Object.Child("Point", o => o.Transform.Position = TigerStage.Rods[0] + Vector3.UnitX * 5).Transform;
        _tiger._ThunderPatterns = [new("One", IntervalTime: 1, [point])];
        rod.Object.SetActive(true);
        _game.Run(seconds: rod._ActiveTime - 1);
        _tiger.ActivateThunder();
        _game.RunUntil(() => !rod.Object.Active, seconds: 15);
        Assert.Equal("Stun", _tiger.BossFsm.ActiveState);
    }

    [Fact]
    public void The_cage_takes_strong_spirits_of_a_changing_element_and_then_stuns_the_tiger()
    {
        Perform(new BossTigerActionRestraintAttack());
        _game.RunUntil(() => Cage.IsBreakable);
        Assert.False(Partner.Instance.Fetters.Grabbable.IsEnabled);
        HitCage(SpiritType.Fire, isStrong: false);
        HitCage(SpiritType.Wind, isStrong: true);
        Assert.Equal(2, Cage.HitPoint);
        HitCage(SpiritType.Fire, isStrong: true);
        _game.RunUntil(() => _game.Sounds.Contains("VO_TIGER_CageNext_01"), seconds: 1);
        HitCage(SpiritType.Wind, isStrong: true);
        _game.RunUntil(() => _game.Sounds.Contains("VO_TIGER_Freed_01"), seconds: 1);
        _game.RunUntil(() => _tiger.BossFsm.ActiveState == "Stun");
        AssertPartnerIsFree();
    }

    [Fact]
    public void She_stays_in_a_cage_that_hides_her_until_it_ends()
    {
        var rod = TigerStage.Rods[0];
        var away = rod.Flat().Normalized();
        Partner.Instance.Teleport(rod + away * 1.4f, Quaternion.Identity, rod + away * 1.2f, Quaternion.Identity);
        Battlefield.PutPlayerAt(rod - away * 4);
        Perform(new BossTigerActionRestraintAttack());
        _game.RunUntil(() => Cage.IsBreakable);
        for (var seconds = 0; seconds < 15; seconds++)
        {
            Assert.True(Partner.Instance.Fetters.IsMountedPartner, $"Gone after {seconds} s");
            _game.Run(seconds: 1);
        }
    }

    [Fact]
    public void A_player_whom_the_cage_closes_in_on_can_step_out_and_is_not_killed_by_a_rescue()
    {
        _game.UseDesktopControls();
        var human = new HumanPlayer(_game) { IsDodging = false };
        Perform(new BossTigerActionRestraintAttack());
        var start = Partner.Instance.Fetters.Transform.Position + Vector3.UnitX;
        Player.Instance.WarpTo(start, Quaternion.Identity, setRestorePoint: true);
        _game.RunUntil(() => Cage.IsBreakable).Run(seconds: 1);
        Assert.True(human.WalkTo(start + Vector3.UnitX * 4, seconds: 4), $"{Player.Instance.Transform.Position}");
        Player.Instance.WarpToRestorePoint();
        Assert.True(_game.Health.IsAlive());
        Assert.InRange(Vector3.Distance(start, Player.Instance.Transform.Position), 0, 4);
    }

    [Fact]
    public void An_unbroken_cage_shocks_the_partner_to_death()
    {
        _tiger.RestraintAttackRestraintTime = 1;
        _tiger.BossFsm.SetState("Cage 3 Cage");
        Battlefield.PutPlayerAt(TigerStage.At(90, 8));
        _game.RunUntil(() => !_game.Health.IsAlive(), seconds: 30);
        Assert.Equal([50, 50], _partnerHits);
    }

    /// <summary>The first shock comes five seconds after the cage has gone live.</summary>
    [Theory]
    [InlineData(-1, 0)]
    [InlineData(4.5f, 0)]
    [InlineData(6, 1)]
    public void A_rod_frees_her_from_a_live_cage_but_only_breaking_it_brings_the_tiger_down(float raisedAfterSeconds, int shocks)
    {
        _tiger.RestraintAttackRestraintTime = 18;
        _tiger.BossFsm.SetState("Cage 3 Cage");
        Battlefield.PutPlayerAt(TigerStage.At(90, 8));
        _game.RunUntil(() => _game.Sounds.Contains("VO_TIGER_CageClosing_01"), seconds: 20);
        _game.RunUntil(() => raisedAfterSeconds < 0 ? Cage.IsFinishable : Cage.IsFinishing, seconds: 20);
        _game.Run(MathF.Max(raisedAfterSeconds, 0));
        var lever = Rod(0).Object.GetInParents<Lever>()!;
        lever.Activate();
        _game.Run(seconds: 0.3f);
        // A second click does nothing, and isn't told that there is no lightning.
        Assert.Equal((false, ClickRefusal.None), (lever.CanActivate, lever.Refusal));
        Rod(1).Object.SetActive(true);
        _game.RunUntil(() => _tiger.BossFsm.ActiveState != "Cage 3 Cage Finish" && !Cage.IsActive, seconds: 8);
        Assert.Equal(shocks, _partnerHits.Count);
        Assert.Contains("VO_TIGER_CageLive_01", _game.Sounds);
        AssertPartnerIsFree();
        Assert.Contains("VO_TIGER_CageDrained_01", _game.Sounds);
        _game.Run(seconds: 2);
        Assert.StartsWith("Storm", _tiger.BossFsm.ActiveState);
    }

    [Theory]
    [InlineData(false, false)]
    [InlineData(true, false)]
    [InlineData(true, true)]
    public void A_stun_at_any_stage_of_the_restraint_frees_the_partner(bool isCaged, bool isTight)
    {
        _tiger.Begin(new BossTigerActionRestraintAttack());
        _game.RunUntil(() => _tiger.IsPlayingSwordFormation() || Cage.IsActive);
        _game.RunUntil(() => Cage.IsActive == isCaged && Cage.IsBreakable == isTight).Step(frames: 3);
        _tiger.SendStunEvent();
        AssertPartnerIsFree();
    }

    [Fact]
    public void The_cage_takes_the_fetters_from_a_player_who_carries_them()
    {
        var fetters = Partner.Instance.Fetters;
        _game.RightHand.Hold(Button.Grip);
        _game.Run(seconds: 1).RightHand.AimAt(fetters.Grabbable.Object);
        _game.RunUntil(() => fetters.Grabbable.PointingCount > 0).RightHand.Hold(Button.Trigger);
        _game.RunUntil(() => fetters.IsMountedPartner);
        Perform(new BossTigerActionRestraintAttack());
        _game.RunUntil(() => Cage.IsBreakable);
        Assert.False(fetters.Grabbable.IsBeingGrabbed);
        _game.RightHand.Release(Button.Trigger);
        _tiger.SendStunEvent();
        AssertPartnerIsFree();
    }

    [Theory]
    [InlineData("cancelled", "マウントコマンドが終了しています")]
    [InlineData("unlocked", "足枷が掴めるようになっています")]
    [InlineData("stalled", "マウントに失敗している可能性があります")]
    public void A_cage_gives_up_if_her_mount_is(string failure, string warning)
    {
        var partner = Partner.Instance;
        _game.Expect(warning);
        _tiger.BossFsm.SetState("Cage 3 Cage");
        _game.RunUntil(() => Cage is { IsActive: true, StateMachine.CurrentState: BossTigerSwordCage.State.WaitMount });
        var start = Clock.Now;
        if (failure == "cancelled") partner.AI.ForceCancelAllChains(immediately: true);
        if (failure == "unlocked") partner.Fetters.Grabbable.IsEnabled = true;
        if (failure == "stalled") partner.Animator.Enabled = false;
        _game.RunUntil(() => !Cage.IsActive);
        Assert.Equal(failure == "stalled" ? 3 : 0, Clock.Now - start, tolerance: 0.1f);
        Assert.Single(_game.Log, message => message.Text.Contains(warning));

        partner.Animator.Enabled = true;
        _game.RunUntil(() => _tiger.BossFsm.ActiveState == "Storm 1");
        _tiger.Hold();
        AssertPartnerIsFree();
    }

    [Fact]
    public void A_broken_cage_that_no_rod_collects_gives_up_after_ten_seconds()
    {
        _game.Expect("電流反射が行われませんでした");
        Cage._LightningReflector._CollectTarget = 0;
        Cage._CageHitPoint = 1;
        Perform(new BossTigerActionRestraintAttack());
        _game.RunUntil(() => Cage.IsBreakable);
        HitCage(SpiritType.Fire, isStrong: true);
        _game.Run(seconds: 9.5f);
        Assert.True(Cage.IsActive);
        _game.RunUntil(() => !Cage.IsActive, seconds: 1);
        Assert.True(IsHeld);
        AssertPartnerIsFree();
    }

    [Fact]
    public void The_bars_close_the_ring_while_it_tightens_and_allocate_nothing()
    {
        const int Frames = 300;
        _tiger.RestraintAttackRestraintTime = 16;
        Perform(new BossTigerActionRestraintAttack());
        _game.Run(seconds: 8);
        var allocatingFrames = 0;
        for (var i = 0; i < Frames; i++)
        {
            var before = GC.GetAllocatedBytesForCurrentThread();
            _game.Step();
            if (GC.GetAllocatedBytesForCurrentThread() > before) allocatingFrames++;
        }
        Assert.InRange(allocatingFrames, 0, Frames / 50);

        foreach (var (index, bar) in Cage._FenceColliders.Index())
            Assert.Equal(0, Vector3.Distance(bar.Transform.PointToWorld(Vector3.UnitZ * bar.Size.Z / 2),
                _tiger.MainSwordList._Swords[index].Transform.Position), tolerance: 0.01f);
    }

    [Fact]
    public void The_restraint_waits_until_a_kidnapping_is_over()
    {
        var kidnapping = Partner.Instance.KidnappingSystem;
        Assert.True(kidnapping.RequestKidnapping(null, null, enableKidnappedFlavor: false));
        _tiger.Begin(new BossTigerActionRestraintAttack());
        _game.Run(seconds: 2.5f);
        Assert.False(_tiger.IsPlayingSwordFormation());
        kidnapping.CancelKidnapping(resetPartner: true);
        _game.RunUntil(() => Cage.IsBreakable);
        Assert.False(kidnapping.EnableKidnappingTimer);
        _tiger.SendStunEvent();
        AssertPartnerIsFree();
    }

    [Theory]
    [InlineData("Fence 3 Fence")]
    [InlineData("Cage 3 Cage")]
    public void A_stun_right_after_a_formation_has_ended_leaves_no_sword_standing(string state)
    {
        _tiger.BossFsm.SetState(state);
        _game.RunUntil(_tiger.IsPlayingSwordFormation).RunUntil(() => !_tiger.IsPlayingSwordFormation());
        _tiger.SendStunEvent();
        AssertPartnerIsFree();
    }

    [Fact]
    public void A_delayed_hint_is_not_repeated_while_it_is_pending()
    {
        var hints = (BossTigerFlavorListener)_tiger.FlavorListener!;
        var times = new List<float>();
        var start = Clock.Now;
        hints._NoticeSwordCageDelayTime = 8;
        hints.Record([BossTigerFlavorListener.StartSwordCageEventName], _ => times.Add(MathF.Round(Clock.Now - start)));
        for (var i = 0; i < 4; i++)
        {
            _tiger.OnStartAttack(BossTiger.AttackKind.RestraintAttack);
            _game.Run(seconds: 5);
        }
        Assert.Equal([8, 18], times);
    }

    void AssertPartnerIsFree()
    {
        var partner = Partner.Instance;
        _game.RunUntil(() => !partner.Fetters.IsFettersCommandExecuting && !partner.Fetters.IsMountedPartner).Run(seconds: 1);
        Assert.True(partner.Fetters.Grabbable.IsEnabled);
        Assert.True(partner.KidnappingSystem.EnableKidnappingTimer);
        Assert.DoesNotContain(_tiger.MainSwordList.GetAllSwords(), sword => sword.IsShowing);
    }

    LightningReflector Rod(int index) =>
        _game.All<LightningReflector>().MinBy(rod => (rod.Transform.Position - TigerStage.Rods[index]).Flat().Length())!;

    void HitCage(SpiritType element, bool isStrong) =>
        _game.Hit(Cage._FenceColliders.MinBy(bar => bar.Transform.Position.Z)!, element, isStrong);

    void Perform(FsmAction action)
    {
        _tiger.Begin(action);
        _game.RunUntil(() => IsHeld, seconds: 20);
    }
}
