using static Game.Spirit;

namespace Tests;

/// <summary>Single actions of the Dragon, started while its own graph is held.</summary>
public sealed class DragonTests() : HeldBossFixture<BossDragon>(Chapter4Map5.Recipe)
{
    static readonly Vector3 OnPad = new(2, 0, 0), InLane = new(0, -SunkenLanePiece.LaneDepth, -5);

    static Fetters Fetters => Partner.Instance.Fetters!;
    string[] Victims => [.. PlayerHits.Select(_ => "Player"), .. PartnerHits.Select(_ => "Partner")];
    string? State => Boss.BossFsm.ActiveState;

    /// <summary>Runs one state of the graph, with the settings that it has there.</summary>
    void Start(string name)
    {
        Boss.BossFsm.States.First(state => state.Name == name).Then(HeldBoss.State);
        Boss.BossFsm.SetState(name);
    }

    void ComeClose()
    {
        Boss.Begin(new BossDragonActionMove { MoveTarget = Boss.IsleParamList[0].MeleeLocator.Object, IsleIndex = 0 });
        Finish(seconds: 15);
    }

    void PlacePartner(Vector3 at)
    {
        Partner.Instance.Teleport(at, Maths.Euler(0, 90, 0));
        Human.Wait(1);
    }

    void StartGrab()
    {
        ComeClose();
        DragonStage.SetHandReach(Boss, DragonStage.HandReach.Lanes);
        Human.Wait(0.1f);
        Assert.False(Boss.CanPredationAttack);
        PlacePartner(InLane);
        Assert.True(Boss.CanPredationAttack);
        Boss.Begin(new BossDragonActionPredationAttack());
    }

    [Theory]
    [InlineData(4, "Partner")]
    [InlineData(-1.5f, "Player")]
    public void A_rock_hits_the_nearer_one(float partnerZ, string victim)
    {
        PlacePartner(new(2, 0, partnerZ));
        Start("Throw");
        Finish(seconds: 15);
        Human.Wait(5);
        Assert.Equal([victim], Victims);
    }

    [Fact]
    public void An_interrupted_throw_breaks_its_rock_and_ends_its_beam()
    {
        Start("Throw");
        Human.Wait(3);
        var rock = Assert.Single(Game.All<BossDragonRock>(), r => r.IsAttaching);
        Boss.Hold();
        Assert.Equal((BossDragonRock.State.Broken, false, false),
            (rock.CurrentState, rock.IsAttaching, Boss.TargetBeamController.IsActive));
    }

    [Theory]
    [InlineData(false, new[] { "Player" })]
    [InlineData(true, new string[0])]
    public void A_downward_cut_follows_the_player_at_the_net_until_its_line_is_fixed(bool stepsAside, string[] victims)
    {
        ComeClose();
        PlacePartner(new(3, 0, 8));
        Human.WalkTo(DragonStage.Shelter(phase: 0));
        Boss.Begin(new BossDragonActionVerticalSlashAttack());
        Human.Wait(1.7f + Boss.VerticalSlashHomingTime + HumanSenses.ReactionSeconds);
        if (stepsAside) Human.WalkTo(DragonStage.Shelter(phase: 0) + Vector3.UnitX * 2);
        Finish(seconds: 15);
        Assert.Equal(victims, Victims);
    }

    [Theory]
    [InlineData(false, false, 1)]
    [InlineData(true, false, 1)]
    [InlineData(true, true, 0)]
    public void A_flat_cut_hits_once_unless_both_are_in_the_lane(bool isPlayerInLane, bool isPartnerInLane, int hits)
    {
        ComeClose();
        PlacePartner(isPartnerInLane ? InLane : OnPad);
        Human.WalkTo(isPlayerInLane ? new(-9, -SunkenLanePiece.LaneDepth, 4) : new(0, 0, 9.5f));
        Start("FlatCut");
        Finish(seconds: 15);
        Human.Wait(4);
        Assert.Equal(hits, Victims.Length);
        Assert.True(Boss.RestHorizontalSlashCoolTime > 0);
        Assert.Contains("VO_DRAGON_Down_01", Game.Sounds);
    }

    [Fact]
    public void The_last_combo_sends_the_hand_to_a_partner_on_the_pad_too_but_only_once()
    {
        Game.Health.SetInvincibleMode(true);
        Boss.PhaseFSM!.Send("PHASE_2");
        ComeClose();
        Boss.BossFsm.SetState("WindCombo");
        Game.RunUntil(() => Boss.Arm.IsAlerting, seconds: 25);
        Assert.InRange(Vector3.Distance(Boss.Arm.Transform.Position, Fetters.Transform.Position.Flat()), 0, 0.3f);
        PlacePartner(Fetters.Transform.Position + Vector3.UnitX * 4);

        Game.RunUntil(() => Boss.IsMeleeMode, seconds: 20);
        Assert.False(Boss.CanPredationAttack || Fetters.IsMountedPartner);
    }

    [Fact]
    public void In_the_last_phase_she_can_leave_her_ball_in_the_lane_while_the_Dragon_is_away()
    {
        for (var phase = 1; phase < 3; phase++)
        {
            Boss.Damage(1);
            Game.RunUntil(() => State == "Pause", seconds: 20);
        }
        Boss.Hold();
        PlacePartner(InLane);
        Assert.False(Fetters.IsMountedPartner);

        // In reach of the hand she is tied to her ball, until the Dragon has gone.
        DragonStage.SetHandReach(Boss, DragonStage.HandReach.Lanes);
        Human.Wait(8);
        Assert.True(Fetters.IsMountedPartner);
        Game.Health.DamagePlayer(60, HealthSystem.DamageSource.Gimmick, Vector3.Zero, Quaternion.Identity, ignoreShieldMode: true);
        Game.Run(0.5f).Press(KeyCode.F).Run(0.6f);
        Assert.Contains(Game.Texts, text => text.StartsWith("Carry her by her ball"));
        Boss.BossFsm.SetState("Retreat");
        Human.Wait(1.5f);
        Assert.False(Fetters.IsMountedPartner);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_hand_kills_a_partner_who_is_left_in_the_lane_and_a_retry_brings_her_back(bool dragonDiesTooLate)
    {
        StartGrab();
        Boss.Arm.Transform.AssertHeardWithin(2, "SE_BOSS_04_PREDATION_ATTACK");
        Game.RunUntil(() => Boss.Arm.IsPredationSuccess, seconds: 12);
        if (dragonDiesTooLate) Boss.Damage(Boss.HitPoint);
        Game.RunUntil(() => !Game.Health.IsAlive(), seconds: 12);
        Assert.True(Partner.Instance.HideMeshes);
        Game.RunUntil(() => Map.Current?.MapID == Const.GameOverMapID, seconds: 20).Arrive();

        GameManager.Instance.ChangeMap("Ch4_Map5", isRetry: true, GameManager.MapChangeOption.Result, clearAreaProgressOnRetry: false);
        BossTactic.For(Chapter4Map5.Recipe).Join(Game.Arrive());
        Assert.Equal((true, true, false), (Game.Health.IsFullHealth, Fetters.Grabbable.IsEnabled, Partner.Instance.HideMeshes));
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void The_hand_lets_go_if_it_is_interrupted_or_cannot_kill(bool isInterrupted)
    {
        Game.Health.SetInvincibleMode(!isInterrupted);
        StartGrab();
        Game.RunUntil(() => Boss.Arm.HasFetters, seconds: 12).Run(seconds: 0.4f);
        if (isInterrupted) Boss.Hold();
        Finish(seconds: 15);
        Human.Wait(3);
        Assert.True(Game.Health.IsAlive() && Fetters.Grabbable.IsEnabled && !Partner.Instance.HideMeshes);
        Assert.Equal(InLane.Y, Fetters.Transform.Position.Y, tolerance: 0.1f);

        // The next warning must run its full time.
        Boss.Begin(new BossDragonActionPredationAttack());
        Human.Wait(5);
        Assert.False(Boss.Arm.HasFetters);
    }

    [Fact]
    public void A_closed_core_is_guarded_and_three_useless_hits_on_the_open_one_end_melee_mode()
    {
        ComeClose();
        Human.WalkTo(DragonStage.Isles[0]);
        Boss.BossFsm.SetState("Pause");
        Shoot(isStrong: false);
        Assert.Equal("Guard", State);
        Boss.Hold();

        Boss.ChangeBattleMode(true);
        Human.Wait(2);
        for (var i = 0; i < 3; i++)
        {
            Assert.True(Boss.CheckContinueMeleeMode());
            Shoot(isStrong: false);
        }
        Assert.False(Boss.CheckContinueMeleeMode());
        Boss.OnHitReflectedRock(default);
        Assert.Equal((HeldBoss.State, 3), (State, Boss.HitPoint));

        Shoot(isStrong: true);
        Game.RunUntil(() => State == "Pause", seconds: 8);
        Assert.Equal((2, Boss._EarthCore, false), (Boss.HitPoint, Boss.CurrentCore, Boss._EarthCore.IsActiveCore));

        void Shoot(bool isStrong)
        {
            Assert.True(Human.Charge(SpiritType.Fire, isStrong) && Human.Shoot(Boss._FireCore.Object));
            Human.Wait(1.3f);
        }
    }

    [Fact]
    public void The_melee_query_follows_its_victims_to_a_neighbouring_isle()
    {
        var isle = Boss._IsleParamList[0];
        Boss._IsleParamList = [isle, isle, isle, isle, isle];
        (int Dragon, int Player, int Partner, string Expected)[] cases =
        [
            (0, 0, 1, "ATTACK"), (1, 0, 1, "ATTACK"), (0, 1, 4, "MOVE 1"), (1, 0, 0, "MOVE 0"), (3, 3, 4, "MOVE 4"), (3, 4, 3, "ATTACK"),
            (4, 0, 3, "MOVE 3"), (2, 3, 3, "NONE"), (0, 3, 3, "NONE"),
        ];
        var m = Boss.BossFsm;
        var stored = m.Var<int>("Stored");
        foreach (var answer in new[] { "ATTACK", "MOVE", "NONE" }) m.State(answer);
        foreach (var (at, player, partner, expected) in cases)
        {
            Boss.BossIsleIndex = at;
            Boss.PlayerIsleIndex = player;
            Boss.PartnerIsleIndex = partner;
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
        Game.Health.SetInvincibleMode(true);
        ComeClose();
        PlacePartner(DragonStage.Isles[1] - Vector3.UnitX * 3);
        Human.WalkTo(DragonStage.Isles[1] - Vector3.UnitZ * 3);
        Boss.UseHorizontalSlash = true;
        Boss.BossFsm.SetState("Open");
        foreach (var state in new[] { "Hop", "FlatCut", "DownwardCut", "Throw" }) Game.RunUntil(() => State == state, seconds: 30);
        Assert.Equal((false, -1), (Boss._FireCore.IsActiveCore, Boss.BossIsleIndex));
    }
}
