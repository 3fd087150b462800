namespace Tests;

/// <summary>
/// Whatever can happen to the partner, started in any order and at any moment. Afterwards she soon stands free again, and can be carried,
/// cured and led.
/// </summary>
public sealed class PartnerInterplayTests : IDisposable
{
    const int EventsPerRound = 6;
    const float QuietSeconds = 10;

    static readonly (MapRecipe Map, Func<FsmAction> Grab)[] Arenas =
    [
        (Chapter1Map4.Recipe, () => new BossBirdActionGrab()),
        (Chapter3Map5.Recipe, () => new BossKirinActionAbsorbAttack()),
        (Chapter4Map5.Recipe, () => new BossDragonActionPredationAttack()),
        (Chapter5Map5.Recipe, () => new BossTigerActionRestraintAttack()),
        (Chapter6Map7.Recipe, () => new BossGodActionProceedCapture()),
    ];

    static readonly (string Name, Action<PartnerInterplayTests> Start)[] Events =
    [
        ("grab the fetters", t => t.GrabFetters()),
        ("grab the fetters", t => t.GrabFetters()),
        ("let go", t => t._human.SetTrigger(false)),
        ("carry", t => t._human.LookAt(() => Player.Instance.Transform.Position + new Vector3(3, 3, 3))),
        ("cure", t => t.StartCure()),
        ("take her hand", t => t.OfferHand()),
        ("take her hand", t => t._game.Press(KeyCode.F)),
        ("talk", _ => PartnerLines.SayInBackground("VO_P0001_Rescued", PartnerLines.Advice(ScreenText.Always))),
        ("story scene", t => t.PlayOrSkipScene()),
        ("kidnapping", _ => Kidnapping.RequestKidnapping(null, null, enableKidnappedFlavor: true)),
        ("boss's grab", t => t._boss.Begin(Arenas[t._arena].Grab())),
        ("boss's grab", t => t._boss.Begin(Arenas[t._arena].Grab())),
        ("goal", t => new Kit(t._extras, Palette.Of(1)).Goal(Fetters.Transform.Position with { Y = 0 })),
        ("death", t => t._game.Health.Kill()),
        ("map change", t => t.Enter(t._arena)),
        ("stun", t => t._boss.Hold()),
        ("fall", _ => Fetters.Transform.Position -= Vector3.UnitY * 30),
        ("hit", _ => Partner.DamagePartner(20, HealthSystem.DamageSource.Boss)),
        ("pause", t => t._game.PauseFor(frames: 20)),
        ("costume", t => Partner.SetCostume(t._random.Next(Const.CostumeTypeCount), keepMasks: false)),
    ];

    readonly GameDriver _game = GameDriver.Boot();
    readonly List<string> _events = [];
    Random _random = null!;
    BossBase _boss = null!;
    HumanPlayer _human = null!;
    int _arena;
    StoryScene _scene = null!;
    SceneObject _extras = null!;

    static Partner Partner => Partner.Instance;
    static Fetters Fetters => Partner.Fetters;
    static KidnappingSystem Kidnapping => Partner.KidnappingSystem;

    /// <summary>She stands on her own feet, at ease or wary of the boss.</summary>
    static bool IsFree => PartnerYard.IsAtEase || Partner is { AI.CurrentCommand: PartnerCommandThreat, Rigidbody.DetectCollisions: true }
        && Fetters is { IsMountedPartner: false, IsFettersCommandExecuting: false };

    public void Dispose() => _game.Dispose();

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(2)]
    [InlineData(3)]
    [InlineData(4)]
    public void Whatever_overlaps_she_is_soon_free_again(int arena)
    {
        _game.UseDesktopControls();
        _random = new Random(arena);
        Enter(arena);
        for (var round = 0; round < RunLength.Of(brief: 4, full: 100); round++)
        {
            _events.Clear();
            _events.Add($"{Arenas[arena].Map.Id}, round {round}");
            for (var i = 0; i < EventsPerRound; i++)
            {
                Disturb();
                Play(_random.NextSingle() * (_random.Next(3) == 0 ? 4 : 0.8f));
                if (!_game.Health.IsAlive()) TryAgain();
            }
            CalmDown();
            Play(QuietSeconds);
            if (_boss is BossGod god)
            {
                AssertIsCaptive(god);
                Enter(0);
                Play(1);
            }
            AssertFree();
            AssertCanBeCarried();
            AssertCanBeCured();
            AssertCanBeLed();
            if (arena != _arena) Enter(arena);
        }
    }

    void Enter(int arena)
    {
        _arena = arena;
        var map = Arenas[_arena].Map;
        _game.GoTo(map.Id);
        var tactic = BossTactic.For(map).Join(_game);
        (_boss, _human) = (tactic.Boss, tactic.Human);
        _boss.Hold();
        _human.IsDodging = false;
        AddScene();
    }

    void TryAgain()
    {
        _events.Add("death");
        _human.Rest();
        _game.RunUntil(() => Map.Current?.MapID == Const.GameOverMapID, seconds: 30).Arrive();
        Enter(_arena);
    }

    void AddScene()
    {
        _extras = SceneObject.Create("Extras");
        var spot = new Kit(_extras, Palette.Of(1)).Put("Scene", Player.Instance.Transform.Position);
        _scene = StoryScene.OnCue(spot, s => s.Wait(2));
    }

    void Disturb()
    {
        _game.Health.Cure(100);
        var (name, action) = Events[_random.Next(Events.Length)];
        _events.Add(name);
        action(this);
    }

    void GrabFetters()
    {
        _human.SetTrigger(false);
        _human.LookAt(() => Fetters.Transform.Position + Vector3.UnitY * 0.2f);
        Play(0.2f);
        // A click beside them could take a spirit instead.
        if (_human.WaitUntil(() => Fetters.Grabbable.PointingCount > 0, seconds: 1)) _human.SetTrigger(true);
    }

    void StartCure()
    {
        Wound();
        GoTo(Partner.Transform.PointToWorld(Vector3.UnitZ * 0.8f));
        _human.LookAt(() => Partner.TorsoTransform.Position);
        _human.Wait(_random.NextSingle() * 3);
        _game.Press(KeyCode.F);
    }

    void OfferHand()
    {
        Partner.AI.PushChain("Lead", new PartnerCommandHoldHand
        {
            Name = "Lead",
            Priority = Partner.CommandPriority.JoinHandCure + 1,
            CanCancel = true,
            ActionForward = (Player.Instance.Transform.Position - Partner.Transform.Position).Flat().Normalized(),
            CanHoldHand = true,
            HoldHandPositionWeight = 0.9f,
            HoldHandRotationWeight = 0.4f,
        });
        GoTo(Partner.Transform.Position + (Player.Instance.Transform.Position - Partner.Transform.Position).Flat().Normalized() * 0.9f);
        _human.LookAt(() => Partner.TorsoTransform.Position);
    }

    void PlayOrSkipScene()
    {
        if (_scene.Spot.IsRunning) _scene.Spot.SkipEvent();
        else _scene.Spot.StartEvent(restart: false);
    }

    void Wound() =>
        _game.Health.DamagePlayer(60, HealthSystem.DamageSource.Gimmick, Vector3.Zero, Quaternion.Identity, ignoreShieldMode: true);

    /// <summary>Puts the player near a point, as if he had walked there.</summary>
    static void GoTo(Vector3 point)
    {
        if (!NavMesh.Sample(point, 5, Player.Instance.NavMeshQueryFilter, out var ground)) return;
        var facing = MathUtils.LookRotationXZ(Partner.Transform.Position - ground.Position);
        Player.Instance.WarpTo(ground.Position, facing, releaseSpirit: true);
    }

    void Play(float seconds)
    {
        for (; seconds > 0; seconds -= Clock.Step) _human.Step();
    }

    void CalmDown()
    {
        _human.Rest();
        _boss.Hold();
        foreach (var goal in _extras.GetAll<HoldHandStage>()) goal.Object.Destroy();
        // The cage outlasts the attack that closed it.
        (_boss as BossTiger)?.SwordCage.Deactivate();
        Partner.AI.CancelChainByChainName("Lead");
        Partner.AI.CancelChainByChainName(HoldHandStage.HoldHandChainName);
        Kidnapping.CancelKidnapping(resetPartner: false);
        _game.Health.Cure(100);
        _game.RunUntil(() => !_scene.Spot.IsRunning, seconds: 15);
    }

    /// <summary>The God doesn't let go of her during the fight.</summary>
    void AssertIsCaptive(BossGod god)
    {
        Check("hangs in the God's rope", Vector3.Distance(Partner.Transform.Position, god._PartnerCaptureTransform.Position) < 0.1f);
        Check("lies in a faint", Partner.Animator.Current().IsNamed("faint") && Partner is { IsKidnapping: false, IsJoiningHand: false });
        Check("is out of the player's reach", !Fetters.Grabbable.IsEnabled && !Fetters.VisibleChain && !Partner.PhysicsCollider.Enabled);
    }

    void AssertFree()
    {
        var player = Player.Instance;
        (string What, bool IsRight)[] expected =
        [
            ("stands idle", IsFree),
            ("is not kidnapped", !Partner.IsKidnapping && Kidnapping.EnableKidnappingTimer),
            ("holds no hand", !Partner.IsHoldingHand && !Partner.IsJoiningHand),
            ("can be seen", !Partner.HideMeshes && Fetters.VisibleChain),
            ("has fetters that can be grabbed", Fetters.Grabbable is { IsEnabled: true, IsBeingGrabbed: false }),
            ("is in the player's way", Partner.IsObstacleEnabled()),
            ("turns to the player", Partner.CanTurnToPlayer && Partner.EnablePlayerDamageSyncReaction),
            ("can talk and heal", Partner.BackgroundTalkController.EnableTalk && Partner.JoinHandCure.Enabled),
            ("is near her fetters", Vector3.Distance(Partner.Transform.Position, Fetters.Transform.Position) < 4),
            ("stands where the player can go", NavMesh.Sample(Fetters.Transform.Position, 1.5f, player.NavMeshQueryFilter, out _)),
            ("leaves the player his hands", player is { RightHandDevice.IsHoldingDevice: true, LeftHandDevice.IsHoldingDevice: true }),
        ];
        foreach (var (what, isRight) in expected) Check(what, isRight);
    }

    void AssertCanBeCarried()
    {
        var place = NavMesh.Sample(Vector3.Lerp(Fetters.Transform.Position, Player.Instance.Transform.Position, 0.5f), 5,
            Player.Instance.NavMeshQueryFilter, out var ground) ? ground.Position : Fetters.Transform.Position;
        // Something may stand in the way on one side or another.
        for (var yaw = 0; yaw < 360 && !Fetters.Grabbable.IsBeingGrabbed; yaw += 45)
        {
            GoTo(Fetters.Transform.Position + Maths.Polar(yaw, 3));
            GrabFetters();
            Play(0.2f);
        }
        _human.LookAt(() => place + Vector3.UnitY * 1.5f);
        Check("can be carried", _human.WaitUntil(() => Fetters is { IsMountedPartner: true, Grabbable.IsBeingGrabbed: true }, seconds: 4));
        _human.WaitUntil(() => Fetters.Rigidbody.Velocity.Length() < 0.3f, seconds: 4);
        _human.Rest();
        Check("gets off", _human.WaitUntil(() => IsFree, seconds: 10));
    }

    void AssertCanBeCured()
    {
        Wound();
        Check("can be cured", _human.Cure());
        _game.Health.Cure(100);
        _human.Rest();
        Check("stands idle after a cure", _human.WaitUntil(() => IsFree, seconds: 5));
    }

    void AssertCanBeLed()
    {
        OfferHand();
        Check("offers her hand", _human.WaitUntil(() => GoalYard.IsIn("WaitHoldHand"), seconds: 5));
        Play(0.5f);
        _game.Press(KeyCode.F);
        Check("can be led", _human.WaitUntil(() => Partner.IsHoldingHand, seconds: 2));
        Play(1);
        _game.Press(KeyCode.F);
        Partner.AI.CancelChainByChainName("Lead");
        _human.Rest();
        Check("lets go", _human.WaitUntil(() => IsFree && !Partner.IsHoldingHand, seconds: 5));
    }

    void Check(string what, bool isRight)
    {
        if (!isRight) Assert.Fail(Describe(what));
    }

    string Describe(string what) => $"She no longer {what}: {string.Join(", ", _events)}; she runs "
        + $"\"{Partner.AI.GetCurrentCommandName()}\" at {Partner.Transform.Position}, the fetters are at {Fetters.Transform.Position}, "
        + $"the player is at {Player.Instance.Transform.Position}";
}
