using static Content.Kit;
using static Content.PartnerSteps;

namespace Content;

/// <summary>
/// A stand of the Rival's arena. It shows only once it is opened, lest it pass for the pad of his fist. When the fetters lie on it, the
/// partner draws her bow at him for a long time, while a ring of lamps fills. Four swords cut the shot short. A stand from which she has
/// hit is used up.
/// </summary>
static class RivalBowStand
{
    public const string OpenEventName = "OPEN";

    /// <summary>Well longer than he needs for four swords.</summary>
    const float DrawSeconds = 16;

    const string ChainName = "RivalBowStand", ArrowHitEventName = "ARROW_HIT";
    const float Radius = 2.3f;
    const int LampCount = 16;

    /// <summary>Along the line of fire, from the stand's centre.</summary>
    const float SocketOffset = -0.5f, SpotOffset = 0.6f;

    /// <summary>In the order in which they are filled: beside the line of fire, then behind her.</summary>
    static readonly float[] SwordYaws = [-60, 60, -125, 125];

    public static BossRivalBowStage Build(Kit arena, Vector3 at, BossRival rival, BossRival.BowStageType type, Spirit.SpiritType weakness)
    {
        var kit = arena.Within($"{type}", at, MathUtils.LookRotationXZ(rival.Transform.LocalPosition - at).Yaw());
        var o = kit.Root;
        var color = SpiritElement.Of(weakness).Color;
        var stage = o.Add(new BossRivalBowStage
        {
            BowStageType = type,
            _SwordWeakSpiritType = weakness,
            _SwordPoints = Array.ConvertAll(SwordYaws, yaw => kit.Put("SwordPoint", Maths.Polar(yaw, Radius - 0.3f)).Transform),
            _ThunderPoint = o.Transform,
            _NormalModelRoot = o.Child("Whole", whole => kit.AddDynamicMesh(whole, m => AddStand(m, color))),
            _BrokenModelRoot = o.Child("Broken", broken => kit.AddSharedMesh(broken, "BrokenBowStand", AddRubble)),
        });

        var seal = kit.Seal(Vector3.UnitZ * SocketOffset, o).Named("StandSeal");
        seal.SetActive(false);
        AddBeacon(kit, seal);
        var shot = BowShot.Build(o.Child("Shot"), rival.BodyCenterTransform, DrawSeconds);
        var lamps = Enumerable.Range(0, LampCount).Select(i => BuildLamp(kit, yaw: (i + 0.5f) * 360 / LampCount));
        o.Add(new DrawGauge(shot.Get<Director>()!, [.. lamps]));

        var flight = new ArrowFlight();
        var graph = o.Add<StateMachine>(m => BuildGraph(m, rival, stage, seal, kit.Put("Spot", Vector3.UnitZ * SpotOffset), shot, flight));
        rival._ArrowShield.DamageEvent += OnArrowHit;
        rival._ArrowShield._BreakEvent += OnArrowHit;
        return stage;

        void OnArrowHit()
        {
            flight.OnHit();
            graph.Send(ArrowHitEventName);
        }
    }

    static void BuildGraph(StateMachine m, BossRival rival, BossRivalBowStage stage, SceneObject seal, SceneObject spot, SceneObject shot,
        ArrowFlight flight)
    {
        var drawing = shot.Get<Director>()!;
        m.State("Closed", new ActivateObject { Object = stage._NormalModelRoot, Active = false }).On(OpenEventName, "Open");
        m.State("Open", new ActivateObject { Object = stage._NormalModelRoot }, new ActivateObject { Object = seal }).Then("Empty");
        m.State("Empty", new Check(() => flight.HasHit) { YesEvent = "SPENT", EveryFrame = true })
            .On(Activate, "Laid").On(Deactivate, null).On("SPENT", "Spent");
        // On the stand she neither cowers nor offers a cure, either of which would keep her from drawing.
        m.State("Laid", Notice(stage.Object), new SetPartnerGimmickControlSettings()).Then("Clear?");
        m.State("Clear?", new Check(() => flight.HasHit) { YesEvent = "SPENT", EveryFrame = true },
                new Check(() => !stage.IsFull && !rival.IsRaged && !rival.IsDead) { YesEvent = "CLEAR", EveryFrame = true })
            .On("CLEAR", "Settle").On("SPENT", "Used");
        m.CheckPoint("Settle").Then("Walk");
        m.State("Walk", Perform(ChainName, WalkTo(spot))).On(Done, "Ready");
        m.State("Ready", new EventModeOn { CallEvent = "INTERRUPTED" }).Then("Shoot");
        m.State("Shoot", [.. BowShot.Play(shot, rival.BodyCenterTransform.Object),
                new Check(() => stage.IsFull || rival.IsDead || !drawing.IsPlaying) { YesEvent = "INTERRUPTED", EveryFrame = true }])
            .On("INTERRUPTED", "Lower").On(Deactivate, "Abandon").On(ArrowHitEventName, "Hit");

        // Every way out of the shot undoes it exactly once and then leaves event mode.
        m.State("Lower", [new Call(flight.Begin), .. BowShot.Undo(shot)]).On(Done, "Release");
        m.State("Release", new EventModeOff { WaitIdleMotion = false }).Then("Clear?").On(Deactivate, "Lifted");
        m.State("Abandon", [new Call(flight.Begin), .. BowShot.Undo(shot)]).On(Done, "Lifted");
        m.State("Lifted", new EventModeOff { WaitIdleMotion = false }).Then("Left");
        m.State("Left", new CancelPartnerChainAction { ChainName = ChainName }, Notice(null), SetFree()).Then("Empty");
        m.State("Hit", BowShot.Undo(shot)).On(Done, "Used");
        m.State("Used", [.. UseUp(), Notice(null), SetFree(), new EventModeOff { WaitIdleMotion = false }]).On(Deactivate, null);
        m.State("Spent", UseUp()).On(Deactivate, null);
        m.On(Deactivate, "Left");

        FsmAction[] UseUp() =>
            [new BossRivalSetBowStageInvoked { BowStageObject = stage.Object }, new ActivateObject { Object = seal, Active = false }];
        static SetPartnerGimmickControlSettings SetFree() => new() { EnableSettings = false };
        BossRivalNoticeBowStageActivation Notice(SceneObject? active) => new() { BossRivalObject = rival.Object, BowStageObject = active };
    }

    /// <summary>A bright rim and rising sparks, which show from across the hall that the stand is open.</summary>
    static void AddBeacon(Kit kit, SceneObject seal) => seal.Child("Beacon", o =>
    {
        // Low enough for the warning circle of a thunderbolt to cover it.
        o.Transform.LocalPosition = new Vector3(0, 0.01f, -SocketOffset);
        kit.AddEmissiveMesh(o, "BowStandRim", m => SpiritShapes.AddRing(m, Radius + 0.08f, 0.06f, 0.16f, 32));
        var sparks = ScrapEffects.AddStream(o.Child("Sparks"), Palette.PaleGold, rate: 18, capacity: 40, speed: 0, size: 0.16f);
        sparks.Shape = EmitterShape.Ring;
        sparks.Extent = new Vector3(Radius);
        sparks.Life = new(1.2f, 2);
        sparks.Force = Vector3.UnitY * 3;
    });

    static SceneObject BuildLamp(Kit kit, float yaw) => kit.Put("Lamp", Maths.Polar(yaw, Radius + 0.08f), 0, o =>
    {
        o.SetActive(false);
        kit.AddEmissiveMesh(o, "BowStandLamp", m => m.Lathe(4, new(0, 0.08f), new(0.12f, 0.26f), new(0, 0.6f)));
    });

    /// <summary>An inlaid ring with an arrowhead, and a socket for each sword in the colour that knocks it off.</summary>
    static void AddStand(MeshBuilder m, Color color)
    {
        SpiritShapes.AddRing(m.Paper(Color.Hex("#B9B4CE")).At(0, 0, 0), Radius - 0.3f, 0.04f, 0.6f, 32);
        m.Lacquer(Palette.Gold, glow: 0.2f).At(0, 0.03f, Radius - 0.5f).Face(new(-0.4f, 0, 0), new(0, 0, 1.1f), new(0.4f, 0, 0));
        foreach (var point in SwordYaws.Select(yaw => Maths.Polar(yaw, Radius - 0.3f)))
            m.Lacquer(Palette.Ink).At(point).Prism(6, 0.42f, 0.08f, 0.02f).Lacquer(color, glow: 0.3f).Prism(6, 0.26f, 0.1f);
    }

    static void AddRubble(MeshBuilder m)
    {
        m.Paper(Color.Hex("#15131B")).At(0, 0, 0).Prism(11, Radius, 0.045f);
        for (var i = 0; i < 22; i++)
        {
            var point = Maths.Polar(i * 137, m.RandomRange(0.8f, Radius + 0.4f));
            m.Paper(Color.Hex("#B9B4CE") * m.RandomRange(0.4f, 1))
                .At(point, new Vector3(m.RandomRange(-35, 35), i * 50, 0)).Prism(3, m.RandomRange(0.2f, 0.5f), 0.12f);
        }
    }

    /// <summary>An arrow that is still on its way when she is lifted, which uses the stand up too if it hits.</summary>
    sealed class ArrowFlight
    {
        const float MaxSeconds = 2;

        float _endTime = float.NegativeInfinity;

        public bool HasHit { get; private set; }

        public void Begin() => _endTime = Clock.Now + MaxSeconds;
        public void OnHit() => HasHit |= Clock.Now < _endTime;
    }

    /// <summary>Lights one lamp after another while she draws.</summary>
    sealed class DrawGauge(Director shot, SceneObject[] lamps) : Component
    {
        protected override void Step()
        {
            var lit = shot.IsPlaying ? shot.Time / DrawSeconds * (lamps.Length - 1) : 0;
            for (var i = 0; i < lamps.Length; i++) lamps[i].SetActive(i < lit);
        }
    }
}
