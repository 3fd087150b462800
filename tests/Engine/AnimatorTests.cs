/*
 * Checks the animator's state machine, events, layers, blending and root motion on a figure with
 * two bones. Walker builds the controller that many of the tests share, and Make puts it, or one
 * given by the test, on a new object next to an EventRecorder. Recorders and state behaviours
 * write to the shared _log, so its order proves the order of the callbacks. Time moves by Steps at
 * 60 steps a second, which is where the step counts come from.
 */
namespace Tests;

public sealed class AnimatorTests : EngineFixture
{
    readonly List<string> _log = [];

    sealed class EventRecorder(List<string> log) : Component, IAnimationEventReceiver
    {
        /// <summary>
        /// Runs inside the event callback, after the name is logged, so a test can change the
        /// animator in the middle of its own step.
        /// </summary>
        public Action? Handler;

        public void OnEvent(string name)
        {
            log.Add(name);
            Handler?.Invoke();
        }
    }

    sealed class StateRecorder(List<string> log, string name) : StateBehaviour
    {
        /// <summary>
        /// Logs which state is current at the moment of entry, which shows that the state being
        /// left still counts as current then.
        /// </summary>
        public override void OnEnter(Animator a, AnimatorStateInfo s, int layer) =>
            log.Add($"{name} enter from {(a.Current(layer).IsNamed("idle") ? "idle" : "other")}");
        public override void OnExit(Animator a, AnimatorStateInfo s, int layer) => log.Add($"{name} exit");
        public override void OnDestroyed() => log.Add($"{name} gone");
    }

    /// <summary>Idle, a looping walk, and a bow of half a second with events at its middle and its end.</summary>
    AnimatorController Walker()
    {
        var it = new AnimatorController("Walker").Floats("Speed").Triggers("Bow", "Death").Bools("IsRiding").Curves("Footstep");
        var body = it.Layer("Base Layer");
        // Leaves from any state, and the target is named by its group and state because death
        // lives in the group End.
        body.AnyState.To("End.death").When("Death").Over(0.1f);
        // The bow stands before the walk, so it wins when both conditions hold in the same step.
        // Targets may be named before they are declared, as both are here.
        body.State("idle", new AnimationClip(1).Looping()).Tagged("Idle")
            .To("bow").When("Bow").Over(0.2f)
            .To("walk").WhenAbove("Speed", 0.1f).Over(0);
        body.State("walk", new AnimationClip(1, p =>
        {
            p.Velocity = new Vector3(0, 0, p["Speed"]);
            p.Rotate("Leg", 30 * p.Wave());
            p.SetCurve("Footstep", 0.5f);
        }).Looping().WithEvent("Step", 0.25f)).To("idle").WhenBelow("Speed", 0.1f).Over(0);
        // The way back to idle has no condition, so the bow ends without any parameter being set.
        body.State("bow", new AnimationClip(0.5f, p => p.Rotate("Torso", 40)).WithEvent("Low", 0.25f).WithEvent("Done", 0.5f))
            .With(() => new StateRecorder(_log, "bow"))
            .To("idle").Over(0.2f);
        body.Group("End").State("death", new AnimationClip(1, p => p.Translate("Torso", 0, -p.Phase, 0))).Tagged("Death");
        // Catches a mistake in the controller here, before it can show up as a puzzling failure in
        // a test.
        Assert.Empty(it.Validate());
        return it;
    }

    Animator Make(AnimatorController? controller = null) => SceneObject.Create("Figure", o =>
    {
        o.Add(new EventRecorder(_log));
        o.Add<Animator>(a =>
        {
            // The order fixes the indices the tests use: Bones[0] is Torso and Bones[1] is Leg, a
            // child of Torso.
            var torso = a.Bone("Torso", at: new Vector3(0, 1, 0));
            a.Bone("Leg", torso);
            a.Controller = controller ?? Walker();
        });
    }).Get<Animator>()!;

    [Fact]
    public void The_state_being_left_is_the_current_one_until_the_transition_has_ended()
    {
        var animator = Make();
        Steps(2);
        animator.SetTrigger("Bow");
        Steps(1);
        Assert.True(animator.Current().IsNamed("idle") && animator.Next().IsNamed("bow") && animator.InTransition());
        Assert.Equal(0.2f, animator.TransitionSeconds());
        // The trigger is used up when the transition starts, not when it ends.
        Assert.False(animator.GetBool("Bow"));

        // The fade of 0.2 s takes 12 steps at 60 a second, after which bow is the current state.
        Steps(12);
        Assert.True(animator.Current().IsNamed("Base Layer.bow"));
        Assert.False(animator.InTransition());
        Steps(60);
        Assert.True(animator.Current().IsNamed("idle"));
        Assert.Equal(["bow enter from idle", "Low", "Done", "bow exit"], _log);
    }

    [Fact]
    public void An_event_handler_may_interrupt_a_transition()
    {
        var bower = new AnimatorController("Bower").Triggers("Bow");
        var body = bower.Layer("Base Layer");
        body.State("idle").To("bow").When("Bow").Over(0.5f);
        body.State("bow", new AnimationClip(1).WithEvent("Low", 0.1f)).With(() => new StateRecorder(_log, "bow"));
        var animator = Make(bower);
        // Low comes 0.1 s into the bow, while the fade into it still has 0.4 s to go, so Play is
        // called from within a running transition. The bow must still get its exit call, and Low
        // must not come twice.
        animator.Get<EventRecorder>()!.Handler = () => animator.Play("idle");
        animator.SetTrigger("Bow");
        Steps(60);
        Assert.True(animator.Current().IsNamed("idle"));
        Assert.Equal(["bow enter from idle", "Low", "bow exit"], _log);
    }

    [Fact]
    public void A_trigger_set_again_on_entering_its_target_state_fires_again()
    {
        var combo = new AnimatorController("Combo").Triggers("Hit");
        var body = combo.Layer("Base Layer");
        body.State("idle").To("first").When("Hit").Over(0);
        // Entering first sets again the very trigger that led there. The animator must therefore
        // use up a trigger before it calls OnEnter, or the new one would be lost and second never
        // reached.
        body.State("first").With(() => new RetriggerOnEnter()).To("second").When("Hit").Over(0);
        body.State("second");
        var animator = Make(combo);
        animator.SetTrigger("Hit");
        Steps(3);
        Assert.True(animator.Current().IsNamed("second"));
    }

    sealed class RetriggerOnEnter : StateBehaviour
    {
        public override void OnEnter(Animator a, AnimatorStateInfo s, int layer) => a.SetTrigger("Hit");
    }

    [Fact]
    public void A_trigger_stays_set_until_consumed_and_bool_and_trigger_writes_are_interchangeable()
    {
        var animator = Make();
        animator.SetFloat("Speed", 1);
        Steps(2);
        animator.SetTrigger("Bow");
        // A name the controller does not declare is ignored without an exception.
        animator.SetTrigger("Unknown");
        Steps(5);
        // The walk has no transition on Bow, so five steps leave the trigger set.
        Assert.True(animator.Current().IsNamed("walk") && animator.GetBool("Bow"));

        // Clears the waiting trigger; otherwise the figure would bow as soon as it is back in
        // idle.
        animator.SetBool("Bow", false);
        animator.SetTrigger("IsRiding");
        animator.SetFloat("Speed", 0);
        Steps(5);
        Assert.True(animator.Current().IsNamed("idle") && animator.GetBool("IsRiding"));
    }

    [Fact]
    public void Normalised_time_grows_past_one_and_looping_clips_raise_events_in_every_loop()
    {
        var animator = Make();
        animator.SetFloat("Speed", 1);
        // One step switches to the walk, and 150 more make 2.5 s of a clip of one second. Step
        // lies at 0.25 s, so it is raised at 0.25, 1.25 and 2.25.
        Steps(1 + 150);
        Assert.Equal(2.5f, animator.Current().NormalizedTime, 3);
        Assert.Equal(["Step", "Step", "Step"], _log);

        animator.SetTrigger("Death");
        Steps(120);
        Assert.Equal(Animator.Hash("Death"), animator.Current().Tag);
        Assert.Equal(Animator.Hash("Base Layer.End.death"), animator.Current().FullPath);
        // The death clip does not loop, yet its time keeps counting past its end.
        Assert.True(animator.Current().NormalizedTime > 1.5f);
    }

    [Fact]
    public void Each_step_writes_the_whole_pose_of_the_bones_and_nothing_else()
    {
        var animator = Make();
        // The hat hangs below a bone without being one, so the animator has to leave its pose
        // alone.
        var hat = SceneObject.Create("Hat", null, animator.Bones[0]).Transform;
        animator.SetTrigger("Bow");
        Steps(20);
        Assert.Equal(40, animator.Bones[0].LocalEuler.X, 2);

        animator.Bones[1].LocalEuler = new Vector3(0, 77, 0);
        hat.LocalPosition = Vector3.One;
        animator.Transform.Position = Vector3.One;
        // With time stopped the step still writes the pose. The bow does not move Leg, so the 77
        // degrees set by hand give way to the rest pose rather than staying.
        Clock.Scale = 0;
        Steps(1);
        Assert.Equal(Quaternion.Identity, animator.Bones[1].LocalRotation);
        Assert.Equal((Vector3.One, Vector3.One), (hat.LocalPosition, animator.Transform.Position));
    }

    [Fact]
    public void Deactivating_resets_the_animator_but_disabling_keeps_its_state()
    {
        var animator = Make();
        animator.SetFloat("Speed", 1);
        // Speed would allow the walk as well, but the bow is declared first in idle and is taken.
        animator.SetTrigger("Bow");
        Steps(30);
        animator.Enabled = false;
        Steps(30);
        // The bow lasts only half a second, so it would be over by now had the animator kept
        // running while disabled.
        Assert.True(animator.Current().IsNamed("bow"));

        // Neither this trigger nor the one set while inactive may survive: the figure is still in
        // idle ten steps after it is active again.
        animator.SetTrigger("Death");
        animator.Object.SetActive(false);
        animator.SetTrigger("Bow");
        animator.Object.SetActive(true);
        animator.Enabled = true;
        Assert.True(animator.Current().IsNamed("idle"));
        Steps(10);
        Assert.True(animator.Current().IsNamed("idle") && animator.GetFloat("Speed") == 0);
        Assert.Equal("bow gone", _log[^1]);
    }

    [Fact]
    public void Root_motion_moves_the_object_only_if_asked_and_curves_follow_the_clips()
    {
        var animator = Make();
        animator.SetFloat("Speed", 2);
        // The first step enters the walk and 30 more play it, so a position of zero means that the
        // clip's velocity was not applied.
        Steps(31);
        Assert.Equal(Vector3.Zero, animator.Transform.Position);
        Assert.Equal(0.5f, animator.GetFloat("Footstep"));

        animator.ApplyRootMotion = true;
        animator.Transform.Euler = new Vector3(0, 90, 0);
        Steps(60);
        // One second at speed 2 along the object's own forward axis, which a yaw of 90 degrees
        // turns to +X.
        Assert.Equal(0, Vector3.Distance(new Vector3(2, 0, 0), animator.Transform.Position), 3);
        animator.SetFloat("Speed", 0);
        Steps(2);
        // The idle clip does not write the curve, so its value falls back to zero instead of
        // keeping the last 0.5.
        Assert.Equal(0, animator.GetFloat("Footstep"));
    }

    [Fact]
    public void A_layer_moves_only_its_bones_by_its_weight_and_shares_triggers_with_other_layers()
    {
        var it = new AnimatorController("Layers").Triggers("Go");
        it.Layer("Body").State("rest", new AnimationClip(1)).To("bend").When("Go").Over(0);
        it.Layers[0].State("bend", new AnimationClip(1, p => { p.Rotate("Torso", 10); p.Rotate("Leg", 10); }));
        // This layer has weight 0.5 and may move only Leg, so the Torso turn in its kick clip has
        // no effect.
        var upper = it.Layer("Leg Layer", 0.5f, "Leg");
        upper.State("rest").To("kick").When("Go").Over(0);
        upper.State("kick", new AnimationClip(1, p => { p.Rotate("Torso", 90); p.Rotate("Leg", 50); }));

        var animator = Make(it);
        animator.SetTrigger("Go");
        Steps(2);
        // Leg goes half the way from the 10 of the body layer to 50, which is 30. Both layers took
        // the same trigger, so the first one must not hide it from the second.
        Assert.Equal((10, 30), (MathF.Round(animator.Bones[0].LocalEuler.X, 1), MathF.Round(animator.Bones[1].LocalEuler.X, 1)));
        animator.SetLayerWeight(animator.LayerIndex("Leg Layer"), 0);
        Steps(1);
        Assert.Equal(10, animator.Bones[1].LocalEuler.X, 1);
    }

    [Fact]
    public void Blended_clips_stay_in_sync_and_a_looping_state_can_exit_once_per_loop()
    {
        var it = new AnimatorController("Blend").Floats("Speed").Bools("Stop");
        AnimationClip Clip(float length, float angle, string eventName) =>
            new AnimationClip(length, p => p.Rotate("Torso", angle)).Looping().WithEvent(eventName, length / 2);
        var body = it.Layer("Body");
        body.State("move", new MotionBlend("Speed", (0, Clip(2, 0, "slow")), (2, Clip(1, 20, "fast"))))
            .To("still").When("Stop").After(0.5f).Over(0);
        body.State("still");

        var animator = Make(it);
        animator.SetFloat("Speed", 1.5f);
        Steps(1);
        // Speed 1.5 lies three quarters of the way from 0 to 2, so the weights are 0.25 and 0.75:
        // the length is 0.25 * 2 + 0.75 * 1 = 1.25 and the angle 0.75 * 20 = 15.
        Assert.Equal((1.25f, 15), (animator.Current().Length, MathF.Round(animator.Bones[0].LocalEuler.X, 1)));
        Steps(50);
        // The shared phase has passed one half, where both clips have their event, but only the
        // clip with the greater weight raises it.
        Assert.Equal(["fast"], _log);
        // The exit point at half the loop has already gone by, so the state must wait for the next
        // one at 1.5 loops, or 1.5 * 1.25 s = 112.5 steps. After 111 steps it still moves, after
        // 121 it is still.
        animator.SetBool("Stop", true);
        Steps(60);
        Assert.True(animator.Current().IsNamed("move"));
        Steps(10);
        Assert.True(animator.Current().IsNamed("still"));
    }

    sealed class RootMotionRecorder(List<string> log) : Component, IRootMotionReceiver
    {
        public void OnRootMotion() => log.Add($"legs {Get<Animator>()!.RootPosition.Z:F1}");
    }

    sealed class Glide(List<string> log) : StateBehaviour
    {
        public override void OnStep(Animator a, AnimatorStateInfo s, int layer) => log.Add("step");
        public override void OnRootMotion(Animator a, AnimatorStateInfo s, int layer) => log.Add("glide");
    }

    [Fact]
    public void A_root_motion_receiver_is_called_every_step_before_the_state_behaviours()
    {
        var it = new AnimatorController("Glide");
        it.Layer("Body").State("glide", new AnimationClip(1, p => p.Velocity = new Vector3(0, 0, 60))).With(() => new Glide(_log));
        var animator = Make(it);
        animator.Object.Add(new RootMotionRecorder(_log));
        animator.ApplyRootMotion = true;
        animator.Transform.Position = new Vector3(0, 0, 5);
        Steps(1);
        // At 60 units a second one step covers 1 unit, so the root position offered to the
        // receiver is 5 + 1 = 6. The object itself stays at 5, because moving it is now left to
        // the callbacks.
        Assert.Equal(["step", "legs 6.0", "glide"], _log);
        Assert.Equal(5, animator.Transform.Position.Z);
    }

    [Fact]
    public void A_steady_frame_allocates_nothing()
    {
        var animator = Make();
        animator.SetFloat("Speed", 1);
        // Warms up first, so that compilation and buffers filled on first use are not measured.
        // Stepping the animator directly keeps the rest of the loop out of the count.
        for (var i = 0; i < 200; i++) animator.Step(Clock.Step);
        // The walk logs its Step events meanwhile, and a growing list would allocate.
        _log.Capacity = 1000;
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 200; i++) animator.Step(Clock.Step);
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
