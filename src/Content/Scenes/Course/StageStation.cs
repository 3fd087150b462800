using CommonTracks;
using FSMTracks;
using SoundTracks;

namespace Content;

/// <summary>
/// A repeatable stage show that uses the rarer cut-scene clips: a conjurer sends a spark from his hand to a lamp, the curtain falls, and a
/// gust blows the player out of his seat.
/// </summary>
sealed class StageStation
{
    const string Music = "BGM_CH1", Ambience = "SE_ENV_CH1";
    const float BeatSeconds = 0.1f, CurtainHeight = 2.3f;

    static readonly Vector3 StageCentre = new(0, 0, 7), SparkRest = new(1.4f, 1.2f, 6.6f);

    static readonly Lazy<Texture[]> EndCards = new(() => Array.ConvertAll(["おしまい", "The End", "Ende", "Fin", "Fin", "끝"], PaintCard));

    readonly Kit _kit;
    readonly SceneObject _conjurer, _spark, _lamp, _curtain;
    readonly MeshRenderer _endCard;
    readonly SoundAgent _sparkSound;
    SceneObject? _curtainFall;

    StageStation(Kit kit)
    {
        _kit = kit;
        kit.Gate(StageCentre - Vector3.UnitZ, width: 3.8f, height: 3.3f);
        kit.Wall(StageCentre + Vector3.UnitZ * 1.2f, width: 4.6f, height: 2.6f);
        _conjurer = kit.Put("Conjurer", StageCentre, yaw: 180, BuildConjurer);
        _lamp = kit.Lamp(StageCentre + new Vector3(-1.3f, 0, -0.3f));
        _spark = kit.Firefly(SparkRest);
        _spark.Add(new ParentConstraint { Enabled = false });
        _sparkSound = _spark.Add<SoundAgent>();
        _curtain = kit.Put("Curtain", StageCentre + new Vector3(0, CurtainHeight + 0.2f, -0.9f), 0, o => kit.AddDynamicMesh(o, m =>
        {
            for (var fold = -5; fold <= 5; fold++) m.Paper(Palette.Red).At(fold * 0.3f, -CurtainHeight, 0).Prism(6, 0.19f, CurtainHeight);
        }));
        _endCard = _curtain.Child("EndCard", c => c.Transform.LocalPosition = new Vector3(0, -1, -0.2f))
            .AddShadowlessMesh(new MeshBuilder().Plate(1.2f, 0.6f, 0.06f).Build("EndCard"),
            new("EndCard", Color.White) { Shader = "Unlit" });
        SetCurtain(0);
    }

    public static void Build(Kit kit)
    {
        var stage = new StageStation(kit);
        var flag = kit.Flag(new(3.6f, 0, 7.4f));
        var spot = EventSpotBuilder.Build(kit.Put("Spot", new(0, 0, 2.8f)), stage.BuildShow);
        kit.Graph(m =>
        {
            m.State("Ready",
                new AdvancedTriggerEvent { ColliderOwnerObject = spot._FreeMoveTrigger!.Object, OnlyPlayer = true, SendEvent = "STEP" },
                new EventSpotIsRunning { EventSpot = spot, YesEvent = "YES", EveryFrame = true }).On("STEP", "Start").On("YES", "Playing");
            m.State("Start", new EventSpotStartEvent { EventSpot = spot }).Then("Playing");
            m.State("Playing", new EventSpotIsRunning { EventSpot = spot, NoEvent = "OVER", EveryFrame = true }).On("OVER", "Restore");
            m.State("Restore",
                new SubtitleSetForcedEnabled { IsEnabled = false },
                new SubtitleSetLocator { IsOverride = false },
                new SoundSetDucking { Enable = false },
                new SoundPlayBGM { ID = Music },
                new Call(() => Map.Current?.PlayEnvironmentSE(Ambience)),
                Kit.SendEventTo(Kit.Activate, flag),
                new WaitTime { Seconds = 4 }).Then("Reset");
            m.State("Reset", new Call(stage.Reset), Kit.SendEventTo(Kit.Deactivate, stage._lamp),
                new EventSpotSetActive { EventSpot = spot })
                .Then("Ready");
        });
    }

    static void BuildConjurer(SceneObject o)
    {
        o.Add<NavAgent>();
        var model = o.Child("Model");
        Figure.Add(model, FigureOutfit.Keeper).Controller = PartnerAnimator.Controller;
        FigureRig.Add(model);
        o.Add(new VocalAgent { _VocalizationController = o.Add<VocalizationController>(), _SoundAgent = o.Add<SoundAgent>() });
    }

    /// <summary>A word in ink, centred on a paper card twice as wide as high.</summary>
    static Texture PaintCard(string word)
    {
        const int Width = 288, Height = Width / 2;
        var letters = new TextMesh { Text = word }.Rasterise();
        return new Texture(word, Image.Generate(Width, Height, uv =>
        {
            int x = (int)((uv.X - 0.5f) * Width) + letters.Width / 2, y = (int)((uv.Y - 0.5f) * Height) + letters.Height / 2;
            var isInside = x >= 0 && y >= 0 && x < letters.Width && y < letters.Height;
            return Color.Lerp(Palette.Paper, Palette.Ink, isInside ? letters[x, y].A : 0);
        }));
    }

    void SetCurtain(float closed) => _curtain.Transform.LocalScale = new Vector3(1, Maths.Lerp(0.04f, 1, closed), 1);

    void Reset()
    {
        _curtainFall.Alive()?.Destroy();
        SetCurtain(0);
        _spark.Transform.LocalPosition = SparkRest;
        _spark.SetActive(true);
    }

    void BuildShow(StateMachine m, EventSpot spot)
    {
        var finale = m.Object.Add<TimelineSignalReceiver>();
        var timeline = m.Object.Child("Timeline");
        var sparkFlight = timeline.Child("SparkFlight", o => o.Add(new Director { Sequence = MakeSparkFlight() }));
        var director = timeline.Add(new Director { Sequence = MakeShow(sparkFlight).Signal(10, finale.On) });
        var wick = _lamp.Child("Wick", w => w.Transform.LocalPosition = Vector3.UnitY * 1.2f).Transform;
        TimelineUtils.SetReferenceValues(director, new Dictionary<string, object> { ["Target"] = wick }, isPropagate: true);
        timeline.Add(new BindObjectToTimelines
        {
            _BindOrderList = [new() { Name = "Conjurer", Object = _conjurer },
                new() { Name = "Model", Object = _conjurer.Transform.Children[0].Object }],
        });

        var drumRoll = m.Var<object?>("DrumRoll");
        var subtitles = _kit.Put("SubtitleLocator", new(0, 1.1f, 4.8f), yaw: 180);
        m.State("Silent?", new IsVoicePlaying { Target = ReferenceResolver.Type.Partner, YesEvent = "WAIT", NoEvent = "GO" })
            .On("WAIT", "Wait").On("GO", "Overture");
        m.State("Wait", new WaitTime { Seconds = 0.2f }).Then("Silent?");
        m.State("Overture",
            new SoundStopBGM(),
            new SoundStopEnvironmentSE(),
            new SoundPlaySE { ID = "SE_STAGE_DRUM_ROLL_LOOP", Loop = true, Locator = _conjurer, OutHandle = drumRoll },
            new SoundAgentPlay { SoundAgent = _sparkSound, PlaySeId = "SE_STAGE_SPARK_LOOP", IsLoop = true, FadeTime = 1 },
            new Call(finale.Off),
            new WaitTime { Seconds = 1.5f }).Then("Show");
        m.State("Show",
            new SoundStopSE { Handle = drumRoll },
            new SoundAgentStop { SourceSoundAgent = _sparkSound, FadeTime = 0.3f },
            new SubtitleSetForcedEnabled { IsEnabled = true },
            new SubtitleSetLocator { IsOverride = true, Locator = subtitles },
            new BindToTimeline
            {
                OwnerObject = _conjurer,
                ComponentType = nameof(Animator),
                TimelineObject = timeline,
                StreamName = "Gestures"
            },
            new PlayTimeline
            {
                TimelineObject = timeline,
                ActivateOnEnter = true,
                FsmVariables = [m.Var("Gesture", "VoAction_Offer"), m.Var<SceneObject?>("Spark", _spark)],
            },
            new WaitTimelineSignal { SignalReceiver = finale }).Then("End");
        m.State("End", new StopTimeline { TimelineObject = timeline }, new EventSpotEndEvent { EventSpot = spot });
    }

    Sequence MakeShow(SceneObject sparkFlight)
    {
        var s = new Sequence("Stage");
        s.Track<PlaceHolderTrack>().At(9, 2, new() { _Comment = "Time to land; the show ends at its signal." });
        s.Track<TLSoundPlayBGMTrack>().At(0, BeatSeconds, new() { _ID = "BGM_RESULT" });
        s.Track<TLSoundSetDuckingTrack>().At(0.2f, BeatSeconds, new() { _Volume = 0.4f, _FadeTime = 0.3f })
            .At(3, BeatSeconds, new() { _Enable = false });
        s.Track<SetPartnerSoundMaskTrack>()
            .At(0, 9, new() { _SoundMask = Partner.SoundFunctions.Fetters | Partner.SoundFunctions.Footstep });
        s.Track<TLSoundPlayVoiceTrack>().At(0.4f, 2, new() { _ID = "VO_STAGE_Watch_01", _Resolver = { ReferenceName = "Conjurer" } });

        s.Track<SetFullBodyBipedIKEnabledTrack>().At(0, 7, new() { _IKManager = { ReferenceName = "Model" } });
        s.Track<AnimatorSetBoolTrack>("Gestures").At(0.2f, 3, new() { _BoolVariableName = "Gesture" })
            .At(5, 1.5f, new() { _BoolName = "VoAction_Bow", _EndDelayTime = 0.5f });
        s.Track<AnimatorSetTriggerTrack>()
            .At(4.8f, BeatSeconds, new() { _TriggerName = "Face_Joy", _ForEvent = true, _Resolver = { ReferenceName = "Model" } });
        s.Track<SetParentConstraintTrack>().On(_spark.Get<ParentConstraint>()!)
            .At(1, 2, new() { _Resolver = { Target = _conjurer.Transform.Find(FigureSide.Right.Weapon) } });
        s.Track<ControlTrack>().At(3, 2, new InheritableControlPlayableAsset { Source = sparkFlight });
        s.Track<ActivateSceneObjectPlayableTrack>().At(5, BeatSeconds, new() { _TargetVariableName = "Spark", _Activate = false });
        s.Track<TLSendFSMEventTrack>()
            .At(4.8f, BeatSeconds, new() { _Targets = [new() { FSM = _lamp.Get<StateMachine>(), EventName = Kit.Activate }] });

        s.Track<TLSetTextureByLanguageTrack>().At(6.4f, BeatSeconds, new() { _Renderer = _endCard, _Textures = EndCards.Value });
        s.Signal(6.5f, LowerCurtain);
        s.Track<TLSoundPlaySETrack>()
            .At(8, 1.2f, new() { _ID = "SE_STAGE_GUST_LOOP", _Loop = true, _StopOnClipEnd = true, _FadeInTime = 0.2f });
        s.Track<BlowOffTrack>()
            .At(8.2f, 0.9f, new() { _Locator = _kit.Put("Exit", new(0, 0, 0.8f)).Transform, _EasingType = Easing.Type.EaseOutQuad });
        s.Track<TLSoundStopBGMTrack>().At(9, BeatSeconds, new() { _FadeOutTime = 1 });
        s.Track<TLSoundSoundStopEnvSETrack>().At(9, BeatSeconds, new());
        s.Track<UpdateTrophyTrack>().At(9, BeatSeconds, new() { _TrophyConditionId = "StageShow" });
        return s;
    }

    /// <summary>The flight ends at the reference "Target", which the controlling director supplies.</summary>
    Sequence MakeSparkFlight()
    {
        var s = new Sequence("SparkFlight").WithDuration(2);
        s.Track<TLSoundAgentPlayTrack>().At(0, 1.8f, new() { _ID = "SE_STAGE_SPARK_LOOP", _SourceSoundAgent = _sparkSound, _Loop = true });
        s.Track<MoveOnBezierCurveTrack>().On(_spark.Transform).At(0, 1.8f, new()
        {
            _BeginPoint = _spark.Transform,
            _ControlPoint1 = _kit.Put("Control1", new(3, 2.2f, 4)).Transform,
            _ControlPoint2 = _kit.Put("Control2", new(-2, 3.6f, 4.6f)).Transform,
            _EndPoint = "Target",
            _MoveEasingType = MoveOnBezierCurve.EasingType.EaseInOutCubic,
        });
        return s;
    }

    /// <summary>A time controller plays only once in its life, so every show makes a new one.</summary>
    void LowerCurtain() => _curtainFall = _curtain.Child("Fall", o =>
    {
        var fall = new Sequence("CurtainFall");
        fall.Track<CurveTrack>().At(0, 1.2f, new CurveClip(Curve.Linear(0, 0, 1.2f, 1), SetCurtain));
        o.Add(new Director { Sequence = fall });
        o.Add<PlayableTimeController>();
    });
}
