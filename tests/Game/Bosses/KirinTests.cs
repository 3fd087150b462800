using static Game.BossKirinSpot;
using SpiritType = Game.Spirit.SpiritType;

namespace Tests;

/// <summary>The Kirin's rules, played in its arena. The shared boss tests cover the fight as a whole.</summary>
public sealed class KirinTests : IDisposable
{
    readonly GameDriver _game = GameDriver.Enter(Chapter3Map5.Recipe.Id).FailOnWarnings();
    readonly BossKirin _kirin;
    KirinTactic _tactic = null!;

    public KirinTests()
    {
        _game.UseDesktopControls();
        _kirin = _game.The<BossKirin>();
    }

    BossKirinSpot[] Spots => _kirin.SpotList._Spots;
    string? GraphState => _kirin.BossFsm.ActiveState;

    public void Dispose() => _game.Dispose();

    [Fact]
    public void A_won_fight_shows_every_attack()
    {
        Join();
        var actions = new HashSet<string>();
        Assert.True(_tactic.Fight(until: () =>
        {
            actions.Add(_kirin.CurrentActionName);
            return false;
        }));
        string[] attacks =
            ["NormalBullet", "GeneralNormalBullet", "MoveGeneralNormalBullet", "GenerateSpotAttack", "SpotAttack", "AbsorbFetters"];
        Assert.Empty(attacks.Except(actions));
        Assert.Equal((0, 0), (_kirin.LeftCore.CurrentHp, _kirin.RightCore.CurrentHp));
    }

    [Theory]
    [InlineData(0.5f)]
    [InlineData(4.5f)]
    [InlineData(6)]
    [InlineData(8)]
    [InlineData(13.5f)]
    public void A_skipped_entrance_leaves_it_ready_on_a_hidden_spot(float seconds)
    {
        var entrance = _game.Object("Entrance").Get<EventSpot>()!;
        _game.RunUntil(() => entrance.IsStarted).Run(seconds);
        entrance.SkipEvent();
        _game.RunUntil(() => _kirin.State == BossBase.BossState.Aggressive).Run(seconds: 1);

        Assert.True(_kirin.CurrentSpot is { IsHidden: true, CurrentState: State.Using });
        Assert.InRange(Vector3.Distance(_kirin.Transform.Position, _kirin.CurrentSpot.StandLocator.Position), 0, 0.001f);
        Assert.Equal(State.Free, _kirin.InitialSpot.CurrentState);
        Assert.True(_kirin.Animator.Current().IsNamed("idle") && _kirin._WingMesh!.Enabled && _game.Health.IsFullHealth);
        Assert.False(_kirin.GravityBallEffect.Object.Active || _kirin.TractorBeamRoot.Active);
    }

    [Fact]
    public void A_bell_only_shakes_it_in_the_air_and_opens_its_cores_on_a_block()
    {
        Join();
        var bell = _game.All<Pendulum>()[^1];
        _kirin.AICoolTime = 100;
        MoveTo(Spots[^1]);
        _game.Hit(_kirin.RightCore, SpiritType.Wind, isStrong: true);
        Assert.Equal(("Guard", 4), (GraphState, _kirin.HitPoint));

        Assert.True(_tactic.Swing(bell));
        _game.RunUntil(() => GraphState == "WeakStun", seconds: 3).RunUntil(() => GraphState == "Fight", seconds: 12);
        Assert.False(_kirin.LeftCore.IsActiveCore);
        Assert.Contains("VO_KIRIN_InAir_01", _game.Sounds);

        MoveTo(Spots[1]);
        Assert.True(_tactic.Swing(bell));
        _game.RunUntil(() => _kirin.State == BossBase.BossState.Down, seconds: 5).Run(seconds: 1);
        Assert.False(bell._Grabbable.IsEnabled);
        _game.Hit(_kirin.RightCore, SpiritType.Wind).Hit(_kirin.RightCore, SpiritType.Fire, isStrong: true);
        Assert.True(_kirin is { HitPoint: 4, LeftCore.IsActiveCore: true, RightCore.IsActiveCore: true });

        _game.Run(_kirin.StunDownTime);
        Assert.True(_kirin is { State: BossBase.BossState.Aggressive, LeftCore.IsActiveCore: false, RightCore.IsActiveCore: false });
        Assert.True(bell._Grabbable.IsEnabled);
    }

    [Fact]
    public void Thrown_blocks_hurt_and_burst_but_one_is_kept_and_a_bell_block_always_returns()
    {
        Join();
        _game.Health.IsShieldMode = true;
        foreach (var spot in Spots.Where(s => !s.IsHidden)) spot.Hold();
        _kirin.BossFsm.SetState("Throw");
        _game.RunUntil(() => GraphState != "Throw", seconds: 40);
        Assert.Equal(4, Spots.Count(s => s.CurrentState == State.Lost));
        Assert.Equal(4, _game.Sounds.Count(id => id == "SE_BOSS_03_BLOCK_HIT_PLAYER"));
        Assert.False(_game.Health.IsFullHealth);
        _game.Run(seconds: 1);
        Assert.Equal(5, _game.All<BossKirinSpotExplosion>().Count(e => !e.Object.Active));

        foreach (var spot in Spots[..2]) spot.Lost();
        _kirin.BossFsm.SetState("Leave");
        _game.RunUntil(() => GraphState == "Fight");
        Assert.Contains(_kirin.CurrentSpot, Spots[..2]);
    }

    [Fact]
    public void A_block_is_hidden_while_the_players_eyes_are_inside_it()
    {
        Join();
        _kirin.AICoolTime = 100;
        var spot = Spots[1];
        spot.Grabbable.Transform.Position = Player.Instance.FaceTransform!.Position - Vector3.UnitY;
        _game.Step();
        Assert.False(spot._MeshRenderer.Enabled);
        spot.Hold();
        _game.Step();
        Assert.True(spot._MeshRenderer.Enabled);
    }

    [Fact]
    public void A_block_that_falls_into_the_void_is_lost_and_a_ball_that_is_shown_again_at_once_stays()
    {
        Join();
        _kirin.BossFsm.SetState("Swing");
        _game.RunUntil(() => Array.Exists(Spots, s => s.IsFlying));
        var spot = Spots.Single(s => s.IsFlying);
        spot.Grabbable.Transform.Position = spot.StandLocator.Position - Vector3.UnitY * 5;
        _kirin.AICoolTime = 100;
        _kirin.BossFsm.SetState("Fight");
        Assert.Equal(State.BombBullet, spot.CurrentState);

        _game.Run(seconds: 0.5f);
        _kirin.ShowGravityBall();
        _kirin.ActivateGravityBall();
        _game.Run(seconds: 5.5f);
        Assert.InRange(Vector3.Distance(spot.CenterLocator.Position, spot._CollapseEffect.Transform.Position), 0, 1);
        Assert.True(_kirin.GravityBallEffect.Current().IsNamed("ActiveAnim"));
        Assert.Equal(State.Lost, spot.CurrentState);
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void The_gravity_ball_swallows_her_unless_the_attack_is_broken_off(bool isBrokenOff)
    {
        Join();
        var partner = Partner.Instance;
        _kirin.BossFsm.SetState("Absorb");
        _game.RunUntil(() => partner.Fetters.IsBeingAbsorbed).Run(seconds: 2);
        if (isBrokenOff)
        {
            _kirin.SendWeakStunEvent();
            _game.Run(seconds: 3);
            Assert.False(partner.Fetters.IsBeingAbsorbed || _kirin.AbsorbBeamRoot.Active || _kirin.GravityBallEffect.Object.Active);
            Assert.True(_game.Health.IsAlive());
            return;
        }
        _game.RunUntil(() => partner.HideMeshes, seconds: 15);
        Assert.True(_game.Health.IsAlive());
        _game.RunUntil(() => !_game.Health.IsAlive(), seconds: 3).RunUntil(() => Map.Current?.MapID == Const.GameOverMapID, seconds: 40);
    }

    [Fact]
    public void The_gravity_ball_waits_until_a_kidnapping_is_over_and_holds_off_the_next()
    {
        Join();
        var kidnapping = Partner.Instance.KidnappingSystem;
        Assert.True(kidnapping.RequestKidnapping(null, null, enableKidnappedFlavor: false));
        _kirin.BossFsm.SetState("Absorb");
        _game.Run(seconds: 2.5f);
        Assert.DoesNotContain("SE_BOSS_03_ABSORB_JUMP", _game.Sounds);

        kidnapping.CancelKidnapping(resetPartner: true);
        _game.RunUntil(() => _kirin.AbsorbBeamRoot.Active);
        Assert.False(kidnapping.EnableKidnappingTimer);
        _kirin.SendWeakStunEvent();
        Assert.True(_game.Run(seconds: 1).Health.IsAlive() && kidnapping.EnableKidnappingTimer);
    }

    [Fact]
    public void Spots_are_chosen_by_state_and_kind_and_deprecated_ones_last()
    {
        Join();
        var list = _kirin.SpotList;
        for (var i = 0; i < 20; i++) Assert.Same(Spots[i % 2], Only(Spots[i % 2], Spots[2]));
        Assert.Same(Spots[2], Only(Spots[2]));
        Assert.Same(Spots[2], list.GetNearestUsableSpot(Spots[5].StandLocator.Position));
        Assert.Null(Only());
        Assert.Null(list.GetNearestUsableSpot(default));

        BossKirinSpot? Only(params BossKirinSpot[] free)
        {
            foreach (var spot in list.GetVisibleSpots()) spot.SetState(free.Contains(spot) ? State.Free : State.Lost);
            return list.GetRandomSpecificStateVisibleSpot(State.Free);
        }
    }

    void Join() => _tactic = (KirinTactic)new KirinTactic().Join(_game);

    void MoveTo(BossKirinSpot spot)
    {
        _kirin.BossFsm.Var<SceneObject?>("NextSpot").Value = spot.Object;
        _kirin.BossFsm.SetState("Move");
        _game.RunUntil(() => GraphState == "Fight");
    }
}
