using static Content.Kit;

namespace Content;

public static class GoalPiece
{
    /// <summary>The distances of the two person spots from the socket. The first is how far from the fetters she dismounts.</summary>
    const float PartnerMetres = 1, PlayerMetres = 2.1f;

    /// <summary>How far the middle of the inlay lies from the socket.</summary>
    const float InlayCenter = 0.95f;

    /// <summary>The inlay has no collider, so it is thin enough to stand in.</summary>
    const float Thickness = 0.012f;

    static readonly Mesh LatticeMesh = MakeLatticeMesh();
    static readonly AnimatorController StandController = MakeStandController(), BarrierController = MakeBarrierController();

    /// <summary>
    /// The end of a map: a socket for the fetters at <paramref name="at"/> and, in front of it, spots for the partner and the player
    /// ("PlayerSpot"). Needs 3 m of level, walkable ground. A locked goal opens when it is activated.
    /// </summary>
    public static HoldHandStage Goal(this Kit kit, Vector3 at, float yaw = 0, bool isLocked = false)
    {
        // The stage faces the arriving player.
        var o = kit.Put("Goal", at, yaw + 180, o =>
        {
            kit.AddStaticMesh(o, m => AddInlay(m, kit.Palette));
            var animator = o.Add(new Animator { Controller = StandController });
            GimmickParts.AnimateEmission(animator, AddRing(kit, o, "SocketRing", 0.52f));
            var beacon = BuildBeacon(kit, o);
            var lights = animator.Bone("PersonLights").Object;
            var (partnerSpot, partnerLight) = BuildSpot(kit, o, lights, "PartnerSpot", PartnerMetres, radius: 0.3f);
            var (playerSpot, playerLight) = BuildSpot(kit, o, lights, "PlayerSpot", PlayerMetres, radius: 0.4f);
            var place = BuildSocket(kit, o);

            o.Add(new HoldHandStage
            {
                _ActivateOnAwake = !isLocked,
                _IsPlayJingle = isLocked,
                // Above the cure, so that a wounded pair can finish too.
                _HoldHandActionPriority = Partner.CommandPriority.JoinHandCure + 1,
                _LockFettersOnFitted = true,
                _HoldHandStartVoiceId = "VO_P0001_OfferHand_[01-02]",
                _FettersPlace = place,
                _LockObject = o.Child("Lock", l => kit.AddSharedMesh(l, "GoalLock", AddLock)),
                _FettersStand = place.Transform,
                _PartnerStand = partnerSpot,
                _PlayerStand = playerSpot,
                _Animator = animator,
                _BarrierAnimator = BuildBarrier(kit, playerSpot.Object),
                _FettersGuideActiveTimeline = BuildScaling(o, beacon, shows: true, seconds: 1),
                _FettersGuideInactiveTimeline = BuildScaling(o, beacon, shows: false),
                _FettersGuideReactiveTimeline = BuildScaling(o, beacon, shows: true),
                _PlayerStandActiveTimeline = BuildScaling(o, playerLight, shows: true),
                _PlayerStandInactiveTimeline = BuildScaling(o, playerLight, shows: false),
                _PartnerStandActiveTimeline = BuildScaling(o, partnerLight, shows: true),
                _PartnerStandInactiveTimeline = BuildScaling(o, partnerLight, shows: false),
            });
            if (!isLocked) return;
            GimmickParts.AddOnOffStateMachine(o,
                on: [new HoldHandStageActivate { HoldHandStageObject = o }, new ActivateObject { Object = BuildLattice(kit, o) }], off: []);
        });
        var stage = o.Get<HoldHandStage>()!;
        o.Add(new GoalLimiter { Goal = stage });
        o.GetAll<DropTargetSign>(inactive: true)[0].IsSought = () => stage.IsReminderDue;
        AddFettersReminder(stage);
        AddRingReminder(stage);
        return stage;
    }

    /// <summary>
    /// She tells a player who has come here without her fetters where they belong. If she is out of earshot, a key hint does so.
    /// </summary>
    static void AddFettersReminder(HoldHandStage stage)
    {
        const string TalkId = "VO_P0001_HintGoal";
        const float RetrySeconds = 0.5f;
        var text = PartnerLines.Advice(() => stage.IsWaitingForFetters);
        var quietSeconds = PartnerLines.BackOffSeconds;
        bool IsDue() => stage.IsReminderDue && Partner.Instance.IsInEarshot && !PartnerLines.HasSaid(TalkId, quietSeconds)
            && ScreenTexts.Instance.CanShow(text);
        stage.Object.Child("FettersReminder").Add<StateMachine>(m =>
        {
            m.State("Wait", new Check(IsDue) { YesEvent = "DUE", EveryFrame = true }).On("DUE", "Say");
            m.State("Say", PartnerLines.Say(TalkId, text.When, failedEvent: "BUSY", about: stage.Name)).On("BUSY", "Retry").Then("Said");
            m.State("Said", new Call(() => quietSeconds += PartnerLines.BackOffSeconds)).Then("Wait");
            m.State("Retry", new WaitTime { Seconds = RetrySeconds }).Then("Wait");
        });
    }

    /// <summary>
    /// She calls the player onto his spot, unless a key takes her hand from where he stands. This is a plain voice, because the goal has
    /// turned her talks off.
    /// </summary>
    static void AddRingReminder(HoldHandStage stage)
    {
        const string Line = "VO_P0001_HintGoalRing_01";
        var text = PartnerLines.Advice(() => stage.IsReadyPartner && !stage.IsReadyPlayer && !Partner.Instance.IsHoldingHand
            && Devices.Source is not DesktopPlayer { IsAnyHandOffered: true });
        var wait = new WaitForPlayerInBox { Size = new Vector3(24, 6, 24), Seconds = 1.5f, Text = text };
        stage.Object.Child("Reminder").Add<StateMachine>(m =>
        {
            m.State("Wait", wait).Then("Call");
            m.State("Call", new Call(() => Partner.Instance.VocalizationController.PlayVoice(Line, text)),
                new Call(() => wait.Seconds += PartnerLines.BackOffSeconds)).Then("Wait");
        });
    }

    /// <summary>A lattice round a locked goal. Activating the returned object breaks it up.</summary>
    static SceneObject BuildLattice(Kit kit, SceneObject stage)
    {
        var lattice = stage.Child("Lattice", l => l.Transform.LocalPosition = Vector3.UnitZ * InlayCenter)
            .AddShadowlessMesh(LatticeMesh, EffectMaterials.Barrier(kit.Palette.Accent));
        return stage.Child("BreakLattice", b =>
        {
            b.SetActive(false);
            b.Add(new Game.Effect.GoalGateBarrierManager { _GoalGateBarrierRendererList = [lattice] });
        });
    }

    static FettersPlace BuildSocket(Kit kit, SceneObject stage)
    {
        var socket = stage.Child("Socket");
        // Covers the whole inlay: players set her down anywhere on it.
        var place = kit.AddFettersPlace(socket, AddTriggerBox(socket, new Vector3(0, 0.9f, InlayCenter), new Vector3(3, 1.8f, 3.7f)));
        place._Constraint = FettersPlace.Constraint.DismountForward;
        return place;
    }

    /// <summary>A spot's ring glows once the fetters are in place; its disc lights up while somebody stands on it.</summary>
    static (Transform Spot, Transform Light) BuildSpot(Kit kit, SceneObject stage, SceneObject rings, string name, float z, float radius)
    {
        AddRing(kit, rings.Child("Ring", r => r.Transform.LocalPosition = Vector3.UnitZ * z), $"{name}Ring", radius);
        var spot = stage.Child(name, s => s.Transform.LocalPosition = Vector3.UnitZ * z);
        var light = spot.Child("Light", l => l.Transform.LocalScale = Vector3.Zero);
        kit.AddEmissiveMesh(light, $"{name}Light", m => m.Prism(24, radius - 0.07f, 2.2f * Thickness));
        return (spot.Transform, light.Transform);
    }

    static MeshRenderer AddRing(Kit kit, SceneObject o, string name, float radius) =>
        kit.AddEmissiveMesh(o, name, m => SpiritShapes.AddRing(m.At(0, 2 * Thickness, 0), radius, 0.04f, Thickness, 24));

    static Transform BuildBeacon(Kit kit, SceneObject stage) => stage.Child("Beacon", b =>
    {
        // Above the partner's hat, while she still sits on the fetters.
        b.Transform.LocalPosition = Vector3.UnitY;
        b.Transform.LocalScale = Vector3.Zero;
        kit.AddArrowheads(b);
    }).Transform;

    /// <summary>A circle of streamers that marks the player's spot from afar, and sinks away on arrival.</summary>
    static Animator BuildBarrier(Kit kit, SceneObject spot)
    {
        var barrier = spot.Child("Barrier", b => b.SetActive(false));
        var animator = barrier.Add(new Animator { Controller = BarrierController });
        kit.AddEmissiveMesh(animator.Bone("Streamers").Object, "GoalStreamers", m =>
        {
            const int Count = 14;
            for (var i = 0; i < Count; i++)
            {
                m.At(Maths.Polar(i * 360f / Count, 0.4f)).Cone(3, 0.016f, i % 2 == 0 ? 0.5f : 0.3f);
            }
        });
        return animator;
    }

    /// <summary>A timeline that grows or shrinks a light, and then deactivates itself so that it can be played again.</summary>
    static Director BuildScaling(SceneObject stage, Transform light, bool shows, float seconds = 0.4f)
    {
        var curve = shows ? Curve.Through((0, 0), (0.7f * seconds, 1.1f), (seconds, 1)) : Curve.Ease(0, 1, 0.9f * seconds, 0);
        var sequence = new Sequence(shows ? "Show" : "Hide");
        sequence.Track<CurveTrack>().At(0, seconds, new CurveClip(curve, size => light.LocalScale = new Vector3(size)));

        var o = stage.Child($"{sequence.Name}{light.Object.Name}", t => t.SetActive(false));
        var director = o.Add(new Director { Sequence = sequence, PlayOnActivate = true });
        director.Stopped += () => o.SetActive(false);
        return director;
    }

    static void AddInlay(MeshBuilder m, Palette palette)
    {
        const float Radius = 1.75f;
        m.Lacquer(palette.Accent).At(0, 0, InlayCenter).Prism(24, Radius, Thickness);
        m.Lacquer(Palette.Gold).At(0, Thickness, InlayCenter).With(r => SpiritShapes.AddRing(r, Radius - 0.1f, 0.05f, Thickness / 2, 24));
        foreach (var (z, radius) in new[] { (0, 0.6f), (PartnerMetres, 0.36f), (PlayerMetres, 0.46f) })
            m.Lacquer(Palette.Ink).At(0, 0, z).Prism(24, radius, 1.6f * Thickness);
        // Petals fan out on both sides of the path.
        foreach (var side in Sides)
            for (var i = -2; i <= 2; i++)
            {
                var yaw = side * (90 + 24 * i);
                var position = Maths.Polar(yaw, 1.15f);
                m.Paper(Palette.Paper).At(position.X, Thickness, InlayCenter + position.Z, new Vector3(0, yaw, 0))
                    .Face(new(0, 0.003f, -0.4f), new(-0.13f, 0.003f, 0.1f), new(0, 0.003f, 0.36f), new(0.13f, 0.003f, 0.1f));
            }
    }

    /// <summary>Two crossed bars with a paper seal, over the socket.</summary>
    static void AddLock(MeshBuilder m)
    {
        foreach (var side in Sides)
            m.Lacquer(Palette.Red).At(0, 0.08f + 0.02f * side, 0, new Vector3(0, 45 * side, 0)).Box(new Vector3(1.4f, 0.07f, 0.12f), 0.02f);
        m.Paper(Palette.Paper).At(0, 0.145f, 0).Box(new Vector3(0.2f, 0.015f, 0.42f));
    }

    static Mesh MakeLatticeMesh()
    {
        const int Panes = 8;
        const float Distance = 1.85f, Height = 1.6f;
        var width = 2 * Distance * MathF.Tan(MathF.PI / Panes);
        var m = new MeshBuilder();
        for (var i = 0; i < Panes; i++)
        {
            var yaw = i * 360f / Panes;
            m.From(Maths.Polar(yaw, Distance, Height / 2), new Vector3(0, yaw + 180, 0)).Plate(width, Height);
        }
        return m.Build("GoalLattice");
    }

    static AnimatorController MakeStandController()
    {
        var controller = new AnimatorController("Goal").Ints("Mode", "PersonStageMode").Curves(AnimatedEmission.CurveName);
        var rings = controller.Layer("Person Lights");
        rings.State("Off", new AnimationClip(1, p => p.Translate("PersonLights", 0, -3 * Thickness, 0))).To("On")
            .When("PersonStageMode", 1);
        rings.State("On", new AnimationClip(1, p => p.Translate("PersonLights", 0, 0, 0))).To("Off").When("PersonStageMode", 0);
        // The socket pulses while the fetters are being carried.
        AnimatedEmission.AddLayer(controller, "Mode", Glow(0.5f, pulse: 0), Glow(1, pulse: 0.5f), Glow(0.2f, pulse: 0));
        return controller;

        static AnimationClip Glow(float level, float pulse) =>
            new AnimationClip(1, p => p.SetCurve(AnimatedEmission.CurveName, level + pulse * p.Wave())).Looping();
    }

    static AnimatorController MakeBarrierController()
    {
        var controller = new AnimatorController("GoalBarrier").Triggers("Finish");
        var layer = controller.Layer("Base Layer");
        layer.State("Closed", new AnimationClip(2.4f, p => p.Scale("Streamers", new Vector3(1, 1 + 0.2f * p.Wave(), 1))).Looping())
            .To("Open").When("Finish").Over(0.5f);
        layer.State("Open", new AnimationClip(1, p => p.Scale("Streamers", new Vector3(1, 0.05f, 1))));
        return controller;
    }
}
