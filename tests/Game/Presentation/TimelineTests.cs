/*
 * Plays small sequences through one director and checks what their clips, resolvers and waits do
 * to the scene. A test fills the shared sequence before the director builds or plays it, then
 * moves game time on and compares positions, flags or animator parameters at chosen moments. Where
 * variables or waiting matter, a state machine does the playing or waiting as a caller would.
 */
using CommonTracks;
using static Tests.TestObjects;

namespace Tests;

public sealed class TimelineTests : IDisposable
{
    readonly GameDriver _game = GameDriver.Scene(_ => { });
    readonly Sequence _sequence = new("Test");
    readonly Director _director;

    public TimelineTests() => _director = SceneObject.Create("Timeline").Add(new Director { Sequence = _sequence });

    public void Dispose() => _game.Dispose();

    static Animator MakeAnimator() =>
        SceneObject.Create("Actor").Add(new Animator { Controller = new AnimatorController("Actor").Bools("A", "B") });

    static Transform MakePoint(float x, float y = 0) => At(x, y, 0).Transform;

    /// <summary>
    /// Carries no animator of its own but hands one out, either directly or through the transform
    /// named Head; any other name yields null.
    /// </summary>
    sealed class Puppeteer(Animator animator) : Component, IAnimatorProxy, ITransformProxy
    {
        public Animator? GetAnimator() => animator;
        public Transform? GetTransform(string name) => name == "Head" ? animator.Transform : null;
    }

    [Fact]
    public void A_named_reference_yields_the_wanted_component_through_objects_transforms_and_proxies()
    {
        var animator = MakeAnimator();
        var boss = SceneObject.Create("Boss").Add(new Puppeteer(animator)).Object;
        _director.SetReference("Itself", animator);
        _director.SetReference("Transform", animator.Transform);
        _director.Object.Add(new BindObjectToTimelines
        {
            _BindOrderList =
            [
                new() { Name = "Proxy", Object = boss, Type = BindObjectToTimelines.BindType.Animator },
                new() { Name = "Bone", Object = boss, Type = BindObjectToTimelines.BindType.Transform, Param = "Head" },
                new() { Name = "NoBone", Object = boss, Type = BindObjectToTimelines.BindType.Transform, Param = "Tail" },
            ],
        });
        Assert.All(["Itself", "Transform", "Proxy", "Bone"], name => Assert.Same(animator, Resolve(name)));

        _game.Expect("Animatorが取得できません").Expect("では参照が見つかりませんでした");
        // Tail yields no transform, so that error names the bound object Boss; Unknown was never
        // bound, so its error names the reference. The errors are compared in the order of these
        // two lookups.
        Assert.All(["NoBone", "Unknown"], name => Assert.Null(Resolve(name)));
        Assert.Equal(["Testに渡されたオブジェクト(Boss)からAnimatorが取得できません", "Unknownでは参照が見つかりませんでした"], _game.Errors);

        Animator? Resolve(string name) => new PlayableAnimatorResolver { ReferenceName = name }.GetReference(_director);
    }

    [Fact]
    public void A_prebuilt_director_sees_the_variables_as_they_were_handed_over()
    {
        var lamp = SceneObject.Create("Lamp");
        _sequence.Track<ActivateSceneObjectPlayableTrack>().At(0.2f, 0.1f, new() { _TargetVariableName = "Target", _Activate = false });
        // The build comes before the variables exist for the director; they only arrive when
        // PlayTimeline hands them over.
        _director.Build();
        var graph = SceneObject.Create("Graph").Add<StateMachine>(m =>
        {
            var target = m.Var<SceneObject?>("Target", lamp);
            // Right after the handover the variable is pointed at the graph's own object. The clip
            // at 0.2 seconds must still switch off the lamp; if it read the variable that late, it
            // would switch off the graph instead.
            m.State("Play",
                new PlayTimeline { TimelineObject = _director.Object, FsmVariables = [target] },
                new SetValue<SceneObject?> { Variable = target, Value = m.Object },
                new WaitTimeline { TimelineObject = _director.Object }).Then("Done");
            m.State("Done");
        });
        _game.RunUntil(() => graph.ActiveState == "Done", seconds: 0.4f);
        Assert.Equal((false, false), (lamp.Active, _director.Object.Active));
    }

    [Fact]
    public void A_time_controller_eases_the_sequence_and_a_wait_for_it_times_out_whatever_an_old_signal_says()
    {
        var shown = 0f;
        _sequence.Track<CurveTrack>().At(0, 1, new CurveClip(Curve.Linear(0, 0, 1, 1), value => shown = value));
        _director.Object.Add<PlayableTimeController>();
        var wait = new WaitTimeline
        {
            TimelineObject = _director.Object,
            FinishSignalReceiver = _director.Object.Add(new TimelineSignalReceiver { SignalOn = true }),
        };
        SceneObject.Create("Graph").Add<StateMachine>(m => m.State("Wait", wait));
        _game.Run(seconds: 0.25f);
        // The value fits the easing 3t² - 2t³: at 0.25 that is 0.1875 - 0.03125 = 0.156, where
        // plain playback would show 0.25.
        Assert.Equal(0.156f, shown, 2);
        _game.Run(seconds: 1.7f);
        // At 1.95 seconds the one-second sequence is over and the signal has been on since before
        // the wait began, yet the wait still holds. It has to give up by 2.1 seconds.
        Assert.Equal((false, false), (_director.IsPlaying, wait.IsFinished));
        _game.RunUntil(() => wait.IsFinished, seconds: 0.15f);
    }

    [Fact]
    public void Directors_are_prebuilt_a_hundred_a_frame()
    {
        var initializer = SceneObject.Create("Map", o =>
        {
            // These 249 directors are inactive but must be collected all the same, or the routine
            // would be done after one frame. In batches of a hundred they need three, so two
            // frames are enough only if the first batch runs as the routine starts.
            for (var i = 1; i < 250; i++) o.Child("Timeline").Add(new Director { Sequence = _sequence }).Object.SetActive(false);
        }).Add<TimelineInitializer>();
        initializer.CollectTimelines(Scenes.Active);
        var routine = initializer.Run(initializer.InitTimelines())!;
        _game.Step();
        Assert.False(routine.IsDone);
        _game.Step();
        Assert.True(routine.IsDone);
    }

    [Theory]
    [InlineData(new string[0], false)]
    [InlineData(new[] { "B" }, false)]
    [InlineData(new[] { "C" }, true)]
    public void A_later_bool_clip_reverts_a_delayed_bool_at_once_if_it_was_expected_and_otherwise_drops_the_revert(
        string[] expected, bool staysSet)
    {
        var animator = MakeAnimator();
        // A's clip ends at 0.5 and its revert is due at 1.5, but B's clip starts at 1. An empty
        // list or one naming B reverts A at that moment; a list naming only C cancels the revert,
        // so A stays set beyond 1.5. B's clip ends at 2 and its revert follows at 2.3. The
        // duration of 3 keeps the director running for the last check at 2.4.
        _sequence.WithDuration(3).Track<AnimatorSetBoolTrack>().On(animator)
            .At(0, 0.5f, new() { _BoolName = "A", _EndDelayTime = 1, _ExpectedDelayParams = expected })
            .At(1, 1, new() { _BoolName = "B", _EndDelayTime = 0.3f });
        _director.Play();
        Assert.Equal((true, false), At(0.9f));
        Assert.Equal((staysSet, true), At(1.1f));
        Assert.Equal((staysSet, true), At(2.2f));
        Assert.Equal((staysSet, false), At(2.4f));

        (bool, bool) At(float time)
        {
            _game.RunUntil(() => _director.Time >= time);
            return (animator.GetBool("A"), animator.GetBool("B"));
        }
    }

    [Theory]
    [InlineData(StopReason.Exit)]
    [InlineData(StopReason.End)]
    [InlineData(StopReason.Abort)]
    public void A_blown_off_body_lands_on_its_locator_and_collides_again_however_the_clip_stops(StopReason how)
    {
        var body = SceneObject.Create("Crate", o => o.Add<BoxCollider>()).Add<Body>();
        // With a duration of 2 the clip ends inside a sequence that is still running, with 1 both
        // end together, and Abort cuts the flight off halfway.
        _sequence.WithDuration(how == StopReason.Exit ? 2 : 1).Track<BlowOffTrack>()
            .At(0, 1, new() { _Target = BlowOffPlayable.BlowOffTarget.Object, _Object = body.Transform, _Locator = MakePoint(10) });
        _director.Play();
        _game.Run(seconds: 0.5f);
        Assert.InRange(body.Transform.Position.X, 4.5f, 5.1f);
        Assert.False(body.DetectCollisions);

        if (how == StopReason.Abort) _director.Stop();
        // Half a second of flight is left unless it was aborted, so 0.6 seconds cover all three
        // cases.
        _game.RunUntil(() => body.DetectCollisions, seconds: 0.6f);
        Assert.Equal((new Vector3(10, 0, 0), Vector3.Zero), (body.Transform.Position, body.Velocity));
    }

    [Fact]
    public void A_bezier_clip_that_begins_at_the_moved_object_keeps_its_first_position()
    {
        // The spark is both the moved object and the curve's first point, so the start has to be
        // fixed when the clip begins. Read anew in each frame, it would drag the curve along with
        // the spark.
        var spark = MakePoint(0);
        _sequence.Track<MoveOnBezierCurveTrack>().On(spark)
            .At(0, 1,
            new() { _BeginPoint = spark, _ControlPoint1 = MakePoint(0, 4), _ControlPoint2 = MakePoint(8, 4), _EndPoint = MakePoint(8) });
        _director.Play();
        _game.Step(31);
        // Halfway through, the curve is at x = (3 * 8 + 8) / 8 = 4 and y = (3 * 4 + 3 * 4) / 8 =
        // 3.
        Assert.True(Vector3.Distance(new(4, 3, 0), spark.Position) < 0.01f, $"{spark.Position}");
    }
}
