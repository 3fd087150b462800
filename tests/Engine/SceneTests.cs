/*
 * Checks the life of scene objects and their components: the order of callbacks, destruction,
 * scene unloading, parenting, error reports and routines. Most tests put a CallRecorder on an
 * object, advance frames with Loop.Step or Steps, and compare the recorded calls with the exact
 * list expected. Destroy only marks an object, and the next frame completes it, so tests step
 * before they look at final callbacks. Tests that provoke exceptions find them in Errors and clear
 * it before they end.
 */
using System.Runtime.CompilerServices;

namespace Tests;

public sealed class SceneTests : EngineFixture
{
    /// <summary>
    /// Writes each callback to a list. Several recorders can share one list, which then shows their
    /// order across objects. The hooks run after the call is recorded, so the entry is there even
    /// if a hook throws or destroys the object.
    /// </summary>
    sealed class CallRecorder : Component
    {
        public string Title = "";
        public List<string> Recorded = [];
        public Action? InWake, InStep;

        protected override void Wake() { Record("wake"); InWake?.Invoke(); }
        protected override void OnEnable() => Record("enable");
        protected override void Start() => Record("start");
        protected override void Step() { Record("step"); InStep?.Invoke(); }
        protected override void OnDisable() => Record("disable");
        protected override void OnDestroy() => Record("destroy");
        void Record(string what) => Recorded.Add($"{Title}{what}");
    }

    [Fact]
    public void A_built_object_wakes_parents_first_after_its_builder_and_starts_with_the_next_frame()
    {
        var calls = new List<string>();
        SceneObject.Create("Gate", gate =>
        {
            // The child gets its component before the gate does, so the expected order can only
            // come from the hierarchy, not from the order of adding.
            gate.Child("Lamp", o => o.Add(new CallRecorder { Recorded = calls, Title = "lamp " }));
            gate.Add(new CallRecorder { Recorded = calls, Title = "gate " });
            Assert.Empty(calls);
        });
        Assert.Equal(["gate wake", "gate enable", "lamp wake", "lamp enable"], calls);

        calls.Clear();
        Loop.Step();
        // Every start comes before the first step, so a component may rely on its neighbours
        // having started.
        Assert.Equal(["gate start", "lamp start", "gate step", "lamp step"], calls);
    }

    [Fact]
    public void A_child_built_under_an_active_parent_wakes_after_its_builder_too()
    {
        var calls = new List<string>();
        // The gate has no builder and is active already, so the lamp could wake as soon as its
        // component is added; the check inside the builder rules that out.
        SceneObject.Create("Gate").Child("Lamp", o =>
        {
            o.Add(new CallRecorder { Recorded = calls });
            Assert.Empty(calls);
        });
        Assert.Equal(["wake", "enable"], calls);
    }

    [Fact]
    public void An_object_may_switch_itself_off_or_destroy_itself_in_any_of_its_calls()
    {
        var sleeper = SceneObject.Create("Sleeper", o => o.Add(new CallRecorder { InWake = () => o.SetActive(false) }))
            .Get<CallRecorder>()!;
        // Switched off in its wake, the object gets neither enable nor disable.
        Assert.Equal(["wake"], sleeper.Recorded);
        Loop.Step();
        // Waking happens once: a later activation adds only enable, and the frame stepped while it
        // was off left no start or step.
        sleeper.Object.SetActive(true);
        Assert.Equal(["wake", "enable"], sleeper.Recorded);

        var goner = SceneObject.Create("Goner", o => o.Add(new CallRecorder { InStep = o.Destroy })).Get<CallRecorder>()!;
        Loop.Step();
        // Alive turns a destroyed component into null, but the C# object remains, so its record
        // can still be read below.
        Assert.Null(goner.Alive());
        Assert.Equal(["wake", "enable", "start", "step", "disable", "destroy"], goner.Recorded);
    }

    [Fact]
    public void Objects_created_while_a_scene_unloads_are_destroyed_with_it()
    {
        SceneObject? dust = null;
        // The bomb creates its dust in OnDestroy, that is, while the scene is being torn down and
        // its other objects are already on their way out.
        Catalogue.AddScene("Mine", s => s.Create("Bomb").Add(new Bomb { AtEnd = () => dust = SceneObject.Create("Dust") }));
        Scenes.Load("Mine");
        Steps(1);
        Scenes.Unload(Scenes.Active);
        Steps(1);
        // If the bomb never went off, dust is still null and the test fails here too.
        Assert.False(dust!.IsAlive);
    }

    [Fact]
    public void A_component_destroyed_twice_gets_its_final_callbacks_once()
    {
        var victim = SceneObject.Create("Victim").Add<CallRecorder>();
        // Both objects are marked before the next frame, and the bomb's OnDestroy then destroys
        // the victim's component as well, so the victim is asked to go by two routes. It has no
        // start in its record because no frame ran before.
        SceneObject.Create("Bomb").Add(new Bomb { AtEnd = victim.Destroy }).Object.Destroy();
        victim.Object.Destroy();
        Steps(2);
        Assert.Equal(["wake", "enable", "disable", "destroy"], victim.Recorded);
    }

    [Fact]
    public void An_exception_thrown_in_every_frame_is_reported_once_while_the_log_is_off()
    {
        using var output = new StringWriter();
        FailureReport.Current.Output = output;
        // The frame number makes each message different, so repeats cannot be recognised by their
        // text alone.
        SceneObject.Create("Component").Add(new CallRecorder { InStep = () => throw new InvalidDataException($"Frame {Clock.Frame}") });
        // An exception inside a state machine's action takes another path than one in Step, and
        // must be reported as well.
        SceneObject.Create("Action").Add<StateMachine>(m => m.State("Broken", new Call(() => throw new FormatException())));
        Steps(5);
        Assert.Single(output.ToString().Split('\n'), line => line.Contains(nameof(InvalidDataException)));
        Assert.Contains(nameof(FormatException), output.ToString());
        Errors.Clear();
    }

    [Fact]
    public void A_game_whose_terminal_was_closed_survives_an_exception()
    {
        // Writing the report now throws in its turn; if that escaped from the frame, Steps would
        // throw and fail the test.
        FailureReport.Current.Output = new ClosedTerminal();
        SceneObject.Create("Component").Add(new CallRecorder { InStep = () => throw new InvalidDataException() });
        Steps(1);
        Errors.Clear();
    }

    sealed class ClosedTerminal : StringWriter
    {
        public override void WriteLine(string? value) => throw new IOException();
    }

    [Fact]
    public void A_per_game_value_whose_factory_threw_is_created_at_the_next_use()
    {
        var attempts = 0;
        // The first call throws and the second succeeds. A Lazy with its default mode would keep
        // the first exception and throw it again.
        var value = new PerGame<string>(() => ++attempts == 1 ? throw new IOException() : "created");
        Assert.Throws<IOException>(() => value.Value);
        Assert.Equal("created", value.Value);
    }

    /// <summary>
    /// Runs an action in OnDestroy, to let tests interfere in the middle of a destruction.
    /// </summary>
    sealed class Bomb : Component
    {
        public Action? AtEnd;
        protected override void OnDestroy() => AtEnd?.Invoke();
    }

    [Fact]
    public void A_child_detached_from_a_destroyed_parent_survives()
    {
        var parent = SceneObject.Create("Spawner");
        var child = parent.Child("Mob", o => o.Add<CallRecorder>());
        parent.Destroy();
        // The child counts as dead at once, through its parent, though its own teardown has not
        // run yet.
        Assert.False(child.IsAlive);

        // Leaving the parent before the next frame takes the child out of the pending destruction,
        // so IsAlive turns true again and it steps as usual.
        child.Transform.SetParent(null);
        Loop.Step();
        Assert.True(child.IsAlive);
        Assert.Contains("step", child.Get<CallRecorder>()!.Recorded);
    }

    [Fact]
    public void A_builder_that_throws_leaves_no_objects_or_colliders()
    {
        Assert.Throws<InvalidDataException>(() => SceneObject.Create("House", house =>
        {
            house.Child("Wall").Add<BoxCollider>();
            throw new InvalidDataException("The roof is missing.");
        }));
        Loop.Step();
        Assert.Empty(Scenes.Active.RootObjects);
        // The ray starts 1 m behind the origin, where the wall stood, and would hit a collider
        // left in the physics world.
        Assert.False(Physics.Ray(-Vector3.UnitZ, Vector3.UnitZ, out _));
    }

    /// <summary>
    /// How far the object came before its destruction: active, switched off inside its builder, or
    /// with a builder that threw after everything was added.
    /// </summary>
    public enum Life { Active, NeverActive, HalfBuilt }

    [Theory, InlineData(Life.Active), InlineData(Life.NeverActive), InlineData(Life.HalfBuilt)]
    public void A_destroyed_object_leaves_memory(Life life)
    {
        var floor = Floor().Get<Collider>()!;
        // The only strong references are locals of Visit, which are gone when it returns. Without
        // NoInlining they could live on in this method's frame and keep the object from
        // collection.
        var destroyed = Visit();
        Steps(3);
        GC.Collect();
        Assert.False(destroyed.IsAlive);

        [MethodImpl(MethodImplOptions.NoInlining)]
        WeakReference Visit()
        {
            SceneObject visitor = null!;
            try
            {
                SceneObject.Create("Visitor", o =>
                {
                    // Taken inside the builder because Create returns nothing when the builder
                    // throws.
                    visitor = o;
                    o.SetActive(life != Life.NeverActive);
                    o.Add(new Body());
                    o.Add(new FixedJoint());
                    o.Add(new NavObstacle());
                    o.Add(new PointLight());
                    o.Add(new MeshRenderer()).WillDraw += () => { };
                    // The floor outlives the visitor, so a pair still stored after the destruction
                    // would keep the visitor reachable.
                    Physics.IgnorePair(o.Add<SphereCollider>(), floor);
                    o.Child("Foot", foot => foot.Add<SphereCollider>()).Add<ContactRecorder>();
                    if (life == Life.HalfBuilt) throw new InvalidDataException();
                });
            }
            catch (InvalidDataException) { }
            Steps(3);
            visitor.Destroy();
            return new WeakReference(visitor);
        }
    }

    [Fact]
    public void Reparenting_keeps_the_world_pose()
    {
        var cart = SceneObject.Create("Cart").Transform;
        cart.SetPose(new Vector3(3, 0, 1), Maths.Euler(0, 90, 0));
        var crate = SceneObject.Create("Crate").Transform;
        crate.SetPose(new Vector3(5, 1, 1), Maths.Euler(10, 20, 30));
        crate.SetParent(cart);
        // The crate is 2 m along X and 1 m above the cart. The cart's quarter turn points its Z
        // along the world's X, so the offset becomes (0, 1, 2) in its space.
        Assert.Equal(0, Vector3.Distance(new Vector3(0, 1, 2), crate.LocalPosition), 5);

        cart.Position += Vector3.UnitX;
        Assert.Equal(0, Vector3.Distance(new Vector3(6, 1, 1), crate.Position), 5);
        // The angles are the world's, so they are unchanged although the parent is turned by 90
        // degrees.
        Assert.Equal(0, Vector3.Distance(new Vector3(10, 20, 30), crate.Euler), 3);
    }

    [Fact]
    public void A_routine_runs_at_once_to_its_first_wait_and_dies_with_its_host()
    {
        var host = SceneObject.Create("Host").Add<CallRecorder>();
        var calls = new List<string>();
        host.Run(Steps());
        Assert.Equal(["begin"], calls);
        Loop.Step();
        // A wait of 0 seconds still ends only with the next frame.
        Assert.Equal(["begin", "waited"], calls);

        host.Object.SetActive(false);
        // Deactivating the host disposes the routine: its finally block runs, but nothing after
        // the pending wait does.
        Assert.Equal(["begin", "waited", "cleaned up"], calls);
        // An inactive host cannot run a routine and returns null, so callers must expect that.
        Assert.Null(host.Run(Steps()));

        IEnumerator<Wait> Steps()
        {
            try
            {
                calls.Add("begin");
                yield return Wait.Seconds(0);
                calls.Add("waited");
                yield return Wait.Seconds(1);
                calls.Add("never");
            }
            finally
            {
                calls.Add("cleaned up");
            }
        }
    }

    [Fact]
    public void A_wait_begun_at_the_end_of_a_frame_lasts_to_the_end_of_the_next()
    {
        var host = SceneObject.Create("Host").Add<CallRecorder>();
        var frames = new List<int>();
        host.Run(Again());
        Steps(3);
        Assert.Equal([1, 2, 3], frames);

        IEnumerator<Wait> Again()
        {
            yield return Wait.FrameEnd;
            frames.Add(Clock.Frame);
            // If the new wait ended in the same frame end, the chain would go on within one frame.
            // The limit of ten lets that show as a wrong list instead of a hang.
            if (frames.Count < 10) host.Run(Again());
        }
    }

    [Fact]
    public void An_error_in_a_routine_ends_those_that_wait_for_it()
    {
        var host = SceneObject.Create("Host").Add<CallRecorder>();
        var cleaned = false;
        var outer = host.Run(Outer())!;
        for (var i = 0; i < 3; i++) Loop.Step();
        Assert.True(outer.IsDone && cleaned);
        Assert.IsType<InvalidDataException>(outer.Error);
        // The error passes from the inner routine to the outer one but is reported once, not once
        // for each.
        Assert.Single(Errors);
        Errors.Clear();

        IEnumerator<Wait> Outer()
        {
            try
            {
                yield return Wait.Done(host.Run(Inner()));
                Assert.Fail("The error was lost.");
            }
            finally
            {
                cleaned = true;
            }
        }

        static IEnumerator<Wait> Inner()
        {
            yield return Wait.Frame;
            throw new InvalidDataException();
        }
    }

    [Fact]
    public void Waits_count_game_time_and_stand_still_in_a_pause()
    {
        var host = SceneObject.Create("Host").Add<CallRecorder>();
        var routine = host.Run(Steps())!;
        // The local Steps hides the fixture's method of that name, so the frames are counted out
        // in loops. At 60 frames a second, 30 before the pause and 29 after it leave the wait one
        // frame short; the 60 paused frames count for nothing.
        for (var i = 0; i < 30; i++) Loop.Step();
        Clock.Scale = 0;
        for (var i = 0; i < 60; i++) Loop.Step();
        Clock.Scale = 1;
        for (var i = 0; i < 29; i++) Loop.Step();
        Assert.False(routine.IsDone);
        Loop.Step();
        Assert.True(routine.IsDone);

        static IEnumerator<Wait> Steps()
        {
            yield return Wait.Seconds(1);
        }
    }
}
