using static Game.BossFlavorListener;
using static Game.Spirit;

namespace Tests;

/// <summary>The rules that all bosses share, on a plain boss with two cores.</summary>
public sealed class BossRulesTests : IDisposable
{
    sealed class Dummy : BossBase, IBossType
    {
        public static string NotFoundMessage => "There is no dummy.";

        public BossCoreObject[] Cores = [];
        public List<string> Calls { get; } = [];

        public override void Command(string command) => Calls.Add(command);

        public override void OnHitSpirit(BossCoreObject core, SpiritReleaseController.SpiritEvent evt)
        {
            if (!core.IsActiveCore) FlavorListener!.OnAttackToInactiveCore();
            else if (core.CanDamage(evt.SpiritType, evt.IsLevelUp)) AcceptCoreHit(core, evt, isLastCore: HitPoint == 1);
            else RefuseCoreHit(core, evt);
        }

        protected override void OnChangeState(BossState state) => Calls.Add($"{state}");
        protected override void OnDamage(bool isDead) => Calls.Add(isDead ? "killed" : "damaged");
    }

    /// <summary>Runs two coroutines side by side.</summary>
    sealed class Wave : BossAction<Dummy>
    {
        protected override string ActionName => "Wave";

        protected override void Begin()
        {
            Listen("Hit", () => Boss.Calls.Add("hit"));
            Start(Later());
            Play(Steps());
        }

        protected override void Abort() => Boss.Calls.Add("abort");
        protected override void End() => Boss.Calls.Add("end");

        IEnumerator<Wait> Steps()
        {
            for (var i = 0; i < 2; i++)
            {
                Boss.Calls.Add($"step {i}");
                yield return Wait.Seconds(1);
            }
        }

        IEnumerator<Wait> Later()
        {
            yield return Wait.Seconds(1.5f);
            Boss.Calls.Add("later");
        }
    }

    sealed class Stumble : BossAction<Dummy>
    {
        protected override void Begin() => Play(Steps());

        static IEnumerator<Wait> Steps()
        {
            yield return Wait.Frame;
            throw new InvalidOperationException("stumbled");
        }
    }

    readonly GameDriver _game = GameDriver.Enter("Ch1_Map1");
    readonly Dummy _boss = new();
    readonly List<string> _hints = [];

    public BossRulesTests()
    {
        SceneObject.Create("Dummy", o =>
        {
            o.Transform.Position = new Vector3(0, 20, 5);
            var builder = new BossBuilder(o, _boss);
            var body = builder.Bone("Body", null, default, m => m.Sphere(1));
            builder.AddCollider(body, new SphereCollider());
            builder.AddTargetBeam(body, Vector3.UnitY * -2);
            _boss.Cores = [builder.AddCore(body, Vector3.UnitX * 3, SpiritType.Fire, 2),
                builder.AddCore(body, Vector3.UnitX * -3, SpiritType.Wind, 1)];
            builder.Finish(new AnimatorController("Dummy"), Color.White, body);
            builder.AddDeath().Track<CommonTracks.BossCommandTrack>().On(_boss).At(1, 1, new BossCommand { _Command = "Bow" });
            builder.AddGraph(m =>
            {
                m.State("Fight");
                m.State("Wave", new Wave()).Then("Fight");
                m.State("Stumble", new Stumble()).Then("Fight");
                m.State("Elsewhere", new Wave { BossObject = o.Child("Nobody") }).Then("Fight");
                m.On("STUN", "Fight");
            });
            _boss._FlavorListener = o.Add<BossFlavorListener>();
            var allEvents = typeof(BossFlavorListener).GetFields().Where(f => f.IsLiteral).Select(f => (string)f.GetValue(null)!);
            _boss._FlavorListener.Record(allEvents, _hints.Add);
        });
        _boss.RunEnterMapProcess();
        _game.Step(frames: 3);
        _boss.OnAppearEventFinished(isSkipped: false);
        _game.Step(frames: 3);
        _boss.Calls.Clear();
        _hints.Clear();
    }

    public void Dispose() => _game.Dispose();

    [Fact]
    public void Only_a_strong_spirit_of_its_element_damages_an_open_core_and_each_refusal_has_its_hint()
    {
        var fire = _boss.Cores[0];
        for (var i = 0; i < 6; i++) fire.TakeSpirit(SpiritType.Fire);
        Assert.Equal([AttackToInactiveCoreEventName, AttackToInactiveCoreEventName], _hints);

        _hints.Clear();
        fire.SetActiveCore(true);
        fire.SetActiveCore(true);
        fire.TakeSpirit(SpiritType.Wind, isStrong: false);
        fire.TakeSpirit(SpiritType.Wind);
        fire.TakeSpirit(SpiritType.Fire, isStrong: false);
        Assert.Equal([ActiveCoreEventName, WrongCoreSpiritTypeEventName, NotEnoughFireSpiritLevelEventName], _hints);
        Assert.Equal(3, _boss.HitPoint);

        _hints.Clear();
        _boss.FlavorListener!.Reset(ResetTarget.WrongCoreSpiritType);
        fire.TakeSpirit(SpiritType.Earth);
        _boss.ChangeState(BossBase.BossState.Down);
        fire.TakeSpirit(SpiritType.Fire);
        Assert.Equal([WrongCoreSpiritTypeEventName, CoreDamageEventName, ExceptLastCoreDamageEventName], _hints);
        Assert.Equal(["Down", "Aggressive", "damaged"], _boss.Calls);
        Assert.Equal((2, 1), (_boss.HitPoint, fire.CurrentHp));
    }

    [Fact]
    public void A_spent_core_breaks_and_takes_neither_spirits_nor_the_pointer()
    {
        var wind = _boss.Cores[1];
        wind.SetActiveCore(true);
        wind.TakeSpirit(SpiritType.Wind);
        wind.TakeSpirit(SpiritType.Wind);
        wind.SetActiveCore(true);
        _game.Run(seconds: 1.1f);

        Assert.Equal(2, _boss.HitPoint);
        Assert.False(wind._WeaknessPointable.IsEnabled || wind._Collider.Enabled);
        Assert.Contains("SE_BOSS_CORE_BREAK", _game.Sounds);
        Assert.DoesNotContain("SE_BOSS_CORE_BEFORE_BREAK", _game.Sounds);
    }

    [Fact]
    public void A_lock_on_that_replaces_another_lasts_its_full_time()
    {
        for (var i = 0; i < 2; i++)
        {
            _boss.ShootTargetBeam(isPlayerTarget: true, time: 1, attackKind: -1);
            _game.Run(seconds: 0.8f);
            Assert.True(_boss.TargetBeamController.IsActive);
        }
        _game.Run(seconds: 0.3f);
        Assert.False(_boss.TargetBeamController.IsActive);
    }

    [Fact]
    public void A_dead_boss_takes_no_more_hits_or_events_and_its_death_breaks_dissolves_and_leaves_a_light()
    {
        _boss.Cores[0].SetActiveCore(true);
        _boss.ShootTargetBeam(isPlayerTarget: true, time: 9, attackKind: -1);
        _boss.Damage(3);
        _boss.Cores[0].TakeSpirit(SpiritType.Fire);
        _boss.SendEventToBossFSM("STUN");
        Assert.Equal(["Dead", "killed"], _boss.Calls);
        Assert.Equal("Dead", _boss.BossFsm.ActiveState);
        Assert.False(_boss.TargetBeamController.IsActive);

        _game.Run(seconds: 1.5f);
        Assert.Contains("Bow", _boss.Calls);
        Assert.Contains("SE_BOSS_CORE_BEFORE_BREAK", _game.Sounds);
        _game.Run(seconds: 4.3f);
        Assert.False(_boss._BodyColliders[0].Enabled || _boss._LightBall!.Object.Active);
        _game.Run(seconds: 0.4f);
        Assert.True(_boss._LightBall.Object.Active);
        Assert.False(_boss.HitEffect._Meshes[0].Enabled);
    }

    [Theory]
    [InlineData(3, new[] { "step 0", "hit", "step 1", "later", "end" })]
    [InlineData(1.2f, new[] { "step 0", "hit", "step 1", "abort", "end" })]
    public void An_action_ends_its_coroutines_steps_and_listeners_however_it_is_left(float stunAfter, string[] calls)
    {
        _boss.BossFsm.SetState("Wave");
        _boss.AnimationEventListener!.OnEvent("Hit");
        Assert.Equal("Wave", _boss.CurrentActionName);
        _game.Run(stunAfter);
        _boss.SendEventToBossFSM("STUN");
        _boss.AnimationEventListener.OnEvent("Hit");
        _game.Run(seconds: 2);

        Assert.Equal(calls, _boss.Calls);
        Assert.False(_boss.IsInAction);
    }

    [Theory]
    [InlineData("Stumble")]
    [InlineData("Elsewhere")]
    public void An_action_that_throws_or_finds_no_boss_does_not_stall_the_fight(string state)
    {
        _boss.BossFsm.SetState(state);
        _game.Expect("stumbled").Step(frames: 3);
        Assert.Equal("Fight", _boss.BossFsm.ActiveState);
        Assert.Empty(_boss.Calls);
    }

    [Fact]
    public void The_target_beam_stops_at_obstacles_ends_by_itself_and_gets_one_hint_for_each_attack_kind()
    {
        var line = _game.The<LineRenderer>("Dummy");
        _boss.ShootTargetBeam(isPlayerTarget: true, time: 2, attackKind: 0);
        var chest = BossTarget.Player.Position - 0.6f * Vector3.UnitY;
        Assert.InRange(Maths.Angle(line.Points[1] - line.Points[0], chest - line.Points[0]), 0, 0.1f);

        SceneObject.Create("Roof").Add(new BoxCollider { Center = new Vector3(0, 10, 0), Size = new Vector3(30, 2, 30) });
        _game.Run(seconds: 1.9f);
        Assert.Equal(11, line.Points[1].Y, tolerance: 0.01f);
        _game.Run(seconds: 0.2f);
        Assert.False(line.IsShown);

        foreach (var kind in new[] { 0, -1, 1, 1 }) _boss.ShootTargetBeam(isPlayerTarget: false, time: 2, kind);
        _game.Run(seconds: 2);
        Assert.Equal([ShootTargetBeamEventName, ShootTargetBeamEventName], _hints);
    }

    [Fact]
    public void A_shot_without_a_bullet_row_or_pool_is_logged_and_skipped()
    {
        _game.Expect("NoSuchBullet").Expect("BirdWave");
        Assert.Null(_boss.ShootHomingBullet(_boss.FindBullet("NoSuchBullet"), _boss.Transform, isPlayerTarget: true, attackKind: 0));
        Assert.Null(_boss.ShootHomingBullet(_boss.FindBullet("BirdWave"), _boss.Transform, isPlayerTarget: true, attackKind: 0));
        Assert.Contains("弾ID:BirdWaveのプールがマップに存在しません", _game.Errors);
        Assert.Empty(_hints);
    }
}
