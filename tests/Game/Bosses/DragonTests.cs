using static Game.Spirit;

namespace Tests;

/// <summary>Single actions of the Dragon, started while its own graph is held.</summary>
public sealed class DragonTests : IDisposable
{
    static readonly Vector3 OnPad = new(2, 0, 0), InLane = new(0, -SunkenLanePiece.LaneDepth, -5);

    readonly GameDriver _game = GameDriver.Enter("Ch4_Map5").FailOnWarnings();
    readonly BossDragon _dragon;
    readonly HumanPlayer _human;
    readonly List<string> _victims = [];

    public DragonTests()
    {
        _game.UseDesktopControls();
        var tactic = BossTactic.For(Chapter4Map5.Recipe).Join(_game);
        _dragon = (BossDragon)tactic.Boss;
        _human = tactic.Human;
        _human.IsDodging = false;
        _game.Health.OnHitPlayer += (_, _, _) => _victims.Add("Player");
        _game.Health.OnHitPartner += (_, _, _) => _victims.Add("Partner");
        _dragon.Hold();
    }

    static Fetters Fetters => Partner.Instance.Fetters!;
    string? State => _dragon.BossFsm.ActiveState;

    public void Dispose() => _game.Dispose();

    /// <summary>Runs one state of the graph, with the settings that it has there.</summary>
    void Start(string name)
    {
        _dragon.BossFsm.States.First(state => state.Name == name).Then(HeldBoss.State);
        _dragon.BossFsm.SetState(name);
    }

    void Finish() => Assert.True(_human.WaitUntil(() => _dragon.IsHeld(), seconds: 15), State);

    void ComeClose()
    {
        _dragon.Begin(new BossDragonActionMove { MoveTarget = _dragon.IsleParamList[0].MeleeLocator.Object, IsleIndex = 0 });
        Finish();
    }

    void PlacePartner(Vector3 at)
    {
        Partner.Instance.Teleport(at, Maths.Euler(0, 90, 0));
        _human.Wait(1);
    }

    void StartGrab()
    {
        _dragon.PhaseFSM!.Send("PHASE_2");
        _dragon.PhaseFSM.Send("PHASE_3");
        ComeClose();
        Assert.False(_dragon.CanPredationAttack);
        PlacePartner(InLane);
        Assert.True(_dragon.CanPredationAttack);
        _dragon.Begin(new BossDragonActionPredationAttack());
    }

    [Theory]
    [InlineData(4, "Partner")]
    [InlineData(-1.5f, "Player")]
    public void A_rock_hits_the_nearer_one(float partnerZ, string victim)
    {
        PlacePartner(new(2, 0, partnerZ));
        Start("Throw");
        Finish();
        _human.Wait(5);
        Assert.Equal([victim], _victims);
    }

    [Fact]
    public void An_interrupted_throw_breaks_its_rock_and_ends_its_beam()
    {
        Start("Throw");
        _human.Wait(3);
        var rock = Assert.Single(_game.All<BossDragonRock>(), r => r.IsAttaching);
        _dragon.Hold();
        Assert.Equal((BossDragonRock.State.Broken, false, false),
            (rock.CurrentState, rock.IsAttaching, _dragon.TargetBeamController.IsActive));
    }

    [Theory]
    [InlineData(false, new[] { "Player" })]
    [InlineData(true, new string[0])]
    public void A_downward_cut_follows_the_player_at_the_net_until_its_line_is_fixed(bool stepsAside, string[] victims)
    {
        ComeClose();
        PlacePartner(new(3, 0, 8));
        _human.WalkTo(DragonStage.Shelter(phase: 0));
        _dragon.Begin(new BossDragonActionVerticalSlashAttack());
        _human.Wait(1.7f + _dragon.VerticalSlashHomingTime + HumanSenses.ReactionSeconds);
        if (stepsAside) _human.WalkTo(DragonStage.Shelter(phase: 0) + Vector3.UnitX * 2);
        Finish();
        Assert.Equal(victims, _victims);
    }

    [Theory]
    [InlineData(false, false, 1)]
    [InlineData(true, false, 1)]
    [InlineData(true, true, 0)]
    public void A_flat_cut_hits_once_unless_both_are_in_the_lane(bool isPlayerInLane, bool isPartnerInLane, int hits)
    {
        ComeClose();
        PlacePartner(isPartnerInLane ? InLane : OnPad);
        _human.WalkTo(isPlayerInLane ? new(-9, -SunkenLanePiece.LaneDepth, 4) : new(0, 0, 9.5f));
        Start("FlatCut");
        Finish();
        _human.Wait(4);
        Assert.Equal(hits, _victims.Count);
        Assert.True(_dragon.RestHorizontalSlashCoolTime > 0);
    }

    [Fact]
    public void The_last_combo_sends_the_hand_to_a_partner_on_the_pad_too_but_only_once()
    {
        _game.Health.SetInvincibleMode(true);
        _dragon.PhaseFSM!.Send("PHASE_2");
        _dragon.PhaseFSM.Send("PHASE_3");
        ComeClose();
        _dragon.BossFsm.SetState("WindCombo");
        _game.RunUntil(() => _dragon.Arm.IsAlerting, seconds: 25);
        Assert.InRange(Vector3.Distance(_dragon.Arm.Transform.Position, Fetters.Transform.Position.Flat()), 0, 0.3f);
        PlacePartner(Fetters.Transform.Position + Vector3.UnitX * 4);

        _game.RunUntil(() => _dragon.IsMeleeMode, seconds: 20);
        Assert.False(_dragon.CanPredationAttack || Fetters.IsMountedPartner);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_hand_kills_a_partner_who_is_left_in_the_lane_and_a_retry_brings_her_back(bool dragonDiesTooLate)
    {
        StartGrab();
        _game.RunUntil(() => _dragon.Arm.IsPredationSuccess, seconds: 12);
        if (dragonDiesTooLate) _dragon.Damage(_dragon.HitPoint);
        _game.RunUntil(() => !_game.Health.IsAlive(), seconds: 12);
        Assert.True(Partner.Instance.HideMeshes);
        _game.RunUntil(() => Map.Current?.MapID == Const.GameOverMapID, seconds: 20).Arrive();

        GameManager.Instance.ChangeMap("Ch4_Map5", isRetry: true, GameManager.MapChangeOption.Result, clearAreaProgressOnRetry: false);
        BossTactic.For(Chapter4Map5.Recipe).Join(_game.Arrive());
        Assert.Equal((true, true, false), (_game.Health.IsFullHealth, Fetters.Grabbable.IsEnabled, Partner.Instance.HideMeshes));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_hand_lets_go_if_it_is_interrupted_or_cannot_kill(bool isInterrupted)
    {
        _game.Health.SetInvincibleMode(!isInterrupted);
        StartGrab();
        _game.RunUntil(() => _dragon.Arm.HasFetters, seconds: 12).Run(seconds: 0.4f);
        if (isInterrupted) _dragon.Hold();
        Finish();
        _human.Wait(3);
        Assert.True(_game.Health.IsAlive() && Fetters.Grabbable.IsEnabled && !Partner.Instance.HideMeshes);
        Assert.Equal(InLane.Y, Fetters.Transform.Position.Y, tolerance: 0.1f);

        // The next warning must run its full time.
        _dragon.Begin(new BossDragonActionPredationAttack());
        _human.Wait(5);
        Assert.False(_dragon.Arm.HasFetters);
    }

    [Fact]
    public void A_closed_core_is_guarded_and_three_useless_hits_on_the_open_one_end_melee_mode()
    {
        ComeClose();
        _human.WalkTo(DragonStage.Isles[0]);
        _dragon.BossFsm.SetState("Pause");
        Shoot(isStrong: false);
        Assert.Equal("Guard", State);
        _dragon.Hold();

        _dragon.ChangeBattleMode(true);
        _human.Wait(2);
        for (var i = 0; i < 3; i++)
        {
            Assert.True(_dragon.CheckContinueMeleeMode());
            Shoot(isStrong: false);
        }
        Assert.False(_dragon.CheckContinueMeleeMode());
        _dragon.OnHitReflectedRock(default);
        Assert.Equal((HeldBoss.State, 3), (State, _dragon.HitPoint));

        Shoot(isStrong: true);
        _game.RunUntil(() => State == "Pause", seconds: 8);
        Assert.Equal((2, _dragon._EarthCore, false), (_dragon.HitPoint, _dragon.CurrentCore, _dragon._EarthCore.IsActiveCore));

        void Shoot(bool isStrong)
        {
            Assert.True(_human.Charge(SpiritType.Fire, isStrong) && _human.Shoot(_dragon._FireCore.Object));
            _human.Wait(1.3f);
        }
    }

    [Fact]
    public void The_melee_query_follows_its_victims_to_a_neighbouring_isle()
    {
        var isle = _dragon._IsleParamList[0];
        _dragon._IsleParamList = [isle, isle, isle, isle, isle];
        (int Dragon, int Player, int Partner, string Expected)[] cases =
        [
            (0, 0, 1, "ATTACK"), (1, 0, 1, "ATTACK"), (0, 1, 4, "MOVE 1"), (1, 0, 0, "MOVE 0"), (3, 3, 4, "MOVE 4"), (3, 4, 3, "ATTACK"),
            (4, 0, 3, "MOVE 3"), (2, 3, 3, "NONE"), (0, 3, 3, "NONE"),
        ];
        var m = _dragon.BossFsm;
        var stored = m.Var<int>("Stored");
        foreach (var answer in new[] { "ATTACK", "MOVE", "NONE" }) m.State(answer);
        foreach (var (at, player, partner, expected) in cases)
        {
            _dragon.BossIsleIndex = at;
            _dragon.PlayerIsleIndex = player;
            _dragon.PartnerIsleIndex = partner;
            var query = new BossDragonCanMeleeAttack
            {
                CanMeleeAttackEvent = "ATTACK",
                MoveToOtherMeleeLocatorEvent = "MOVE",
                CantMeleeAttackEvent = "NONE",
                StoreIsleIndex = stored,
            };
            m.SetState(m.State($"Ask {m.States.Count}", query).On("ATTACK", "ATTACK").On("MOVE", "MOVE").On("NONE", "NONE").Name);
            Assert.Equal(expected, State == "MOVE" ? $"MOVE {stored.Value}" : State);
        }
    }

    [Fact]
    public void Left_alone_with_an_open_core_it_hops_after_the_player_and_then_goes_back_to_throwing()
    {
        _game.Health.SetInvincibleMode(true);
        ComeClose();
        PlacePartner(DragonStage.Isles[1] - Vector3.UnitX * 3);
        _human.WalkTo(DragonStage.Isles[1] - Vector3.UnitZ * 3);
        _dragon.UseHorizontalSlash = true;
        _dragon.BossFsm.SetState("Open");
        foreach (var state in new[] { "Hop", "FlatCut", "DownwardCut", "Throw" }) _game.RunUntil(() => State == state, seconds: 30);
        Assert.Equal((false, -1), (_dragon._FireCore.IsActiveCore, _dragon.BossIsleIndex));
    }
}
