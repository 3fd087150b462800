/*
 * Checks when trigger callbacks come, in which order, and when they must not come at all. Trigger
 * builds a sphere of radius 1 with a ContactRecorder, and the tests move, scale or switch objects
 * between steps and compare the recorded strings. Events are raised while the loop steps, so the
 * number of steps decides how many entries a list holds.
 */
namespace Tests;

public sealed class TriggerTests : EngineFixture
{
    static SceneObject Trigger(Vector3 at, bool active = true, Action<SceneObject>? more = null)
    {
        var it = Make<SphereCollider>(at, c =>
        {
            c.IsTrigger = true;
            c.Radius = 1;
        }, o =>
        {
            o.Name = "Trigger";
            o.Add<ContactRecorder>();
            more?.Invoke(o);
        });
        // The object is created active and switched off only afterwards, but before any step, so
        // it has recorded nothing by then.
        it.SetActive(active);
        return it;
    }

    static List<string> Events(SceneObject it) => it.Get<ContactRecorder>()!.Events;

    /// <summary>
    /// Null means a collider without a body, whereas the empty action of "falling" still adds one
    /// with its defaults.
    /// </summary>
    public static TheoryData<string, Action<Body>?> Victims => new()
    {
        { "standing", null },
        { "kinematic", b => b.IsKinematic = true },
        { "sleeping", b => b.UseGravity = false },
        { "falling", b => { } },
    };

    [Theory, MemberData(nameof(Victims))]
    public void A_trigger_switched_on_over_something_enters_stays_and_exits(string name, Action<Body>? body)
    {
        var victim = Make<BoxCollider>(Vector3.Zero, more: o =>
        {
            o.Name = name;
            if (body != null) o.Add(body);
        });
        var trigger = Trigger(Vector3.Zero, active: false);
        // Five steps keep the falling box within reach of the trigger; a hundred give the
        // weightless one time to fall asleep, which must not hide it.
        Steps(name == "falling" ? 5 : 100);
        if (name == "sleeping") Assert.True(BodyOf(victim).IsSleeping);

        trigger.SetActive(true);
        Steps(3);
        Assert.Equal([$"enter {name}", $"stay {name}", $"stay {name}"], Events(trigger));

        Events(trigger).Clear();
        // The jump gives one exit in the first step and nothing in the second.
        trigger.Transform.Position += new Vector3(50, 0, 0);
        Steps(2);
        Assert.Equal([$"exit {name}"], Events(trigger));
    }

    [Fact]
    public void Growing_and_returning_count_as_entering_and_switching_off_raises_no_exit()
    {
        // The post begins at x = 2.5, out of reach of radius 1 but well within radius 4 after
        // scaling.
        Make<BoxCollider>(new(3, 0, 0), more: o => o.Name = "Post");
        var trigger = Trigger(Vector3.Zero);
        Steps(2);
        Assert.Empty(Events(trigger));

        trigger.Transform.LocalScale = new(4);
        Steps(1);
        trigger.SetActive(false);
        Steps(2);
        trigger.SetActive(true);
        Steps(1);
        // Off and on again between two steps counts as a new arrival, so the third entry is an
        // enter and not a stay.
        trigger.SetActive(false);
        trigger.SetActive(true);
        Steps(1);
        Assert.Equal(["enter Post", "enter Post", "enter Post"], Events(trigger));

        trigger.Transform.LocalScale = Vector3.Zero;
        Steps(2);
        Assert.Equal("exit Post", Events(trigger)[^1]);
    }

    [Fact]
    public void Penetration_can_be_measured_in_the_enter_callback()
    {
        var trigger = Trigger(Vector3.Zero);
        var measured = 0;
        trigger.Get<ContactRecorder>()!.Entered = wall =>
            measured += Physics.Penetration(trigger.Get<Collider>()!, wall, out _, out _) ? 1 : 0;
        // Angles 0 to 87 in steps of 3 give 30 walls, one expected measurement each.
        for (var yaw = 0; yaw < 90; yaw += 3)
        {
            var ahead = Maths.Euler(0, yaw, 0).Rotate(Vector3.UnitZ);
            var wall = Make<BoxCollider>(ahead * 5, more: o => o.Transform.Rotation = Maths.Euler(0, yaw, 0));
            // The wall's face is at 4.5, so the sphere touches it at 3.5. Creeping past that point
            // by 0.00002 a step makes the enter come at a minute overlap, where Penetration must
            // agree that the two touch.
            for (var at = 3.4999f; at < 3.5005f; at += 2e-5f)
            {
                trigger.Transform.Position = ahead * at;
                Steps(1);
            }
            wall.Destroy();
        }
        Assert.Equal(30, measured);
    }

    [Fact]
    public void One_blow_hurts_one_victim()
    {
        var blow = Trigger(Vector3.Zero, active: false);
        foreach (var name in new[] { "Player", "Partner" })
            Make<SphereCollider>(new(0.1f, 0, 0), more: o => { o.Name = name; o.Add(new Body { IsKinematic = true }); });
        Steps(1);
        // Both victims overlap from the same step. Switching the collider off in the first
        // callback must hold back the second enter, and neither a stay nor an exit may follow.
        blow.Get<ContactRecorder>()!.Entered = _ => blow.Get<Collider>()!.Enabled = false;
        blow.SetActive(true);
        Steps(3);
        Assert.Single(Events(blow));
    }

    [Fact]
    public void Triggers_detect_each_other_but_not_their_own_body_nor_statics_loaded_with_them_nor_ignored_pairs()
    {
        var rig = Trigger(Vector3.Zero, more: o =>
        {
            o.Add(new Body { IsKinematic = true });
            // The hand belongs to the rig's own body and must not set off its trigger.
            o.Child("Hand", hand => hand.Add<SphereCollider>());
        });
        Make<SphereCollider>(new(1.2f, 0, 0), c => c.IsTrigger = true, o => o.Name = "Aura");
        var ghost = Make<SphereCollider>(Vector3.Zero, more: o => o.Name = "Ghost");
        Make<SphereCollider>(Vector3.Zero, more: o =>
        {
            o.Name = "Bird";
            o.Layer = 9;
        });
        // The rig starts on layer 0, so the bird on layer 9 is out of reach at first.
        Layers.SetCollision(0, 9, false);
        Physics.IgnorePair(ghost.Get<Collider>()!, rig.Get<Collider>()!);
        var field = Trigger(new(40, 0, 0));
        // Rock and field both lack a body and are there before the first step, so their overlap
        // raises nothing.
        Make<BoxCollider>(new(40, 0, 0), more: o => o.Name = "Rock");
        Steps(2);
        Assert.Equal(["enter Aura", "stay Aura"], Events(rig));
        Assert.Empty(Events(field));

        // The pair is given in the opposite order, which must make no difference. Ghost still
        // stays silent, because the rig's move to layer 9 cuts it off from layer 0 in the same
        // step; that also ends Aura and admits Bird.
        Physics.IgnorePair(rig.Get<Collider>()!, ghost.Get<Collider>()!, false);
        rig.Layer = 9;
        Events(rig).Clear();
        Steps(1);
        // Sorting in descending order puts exit before enter, so this does not depend on the order
        // of the callbacks.
        Assert.Equal(["exit Aura", "enter Bird"], Events(rig).Order().Reverse());
    }

    [Fact]
    public void Exits_come_before_enters_and_both_before_solid_contacts()
    {
        var heard = new List<string>();
        var old = Trigger(Vector3.Zero);
        var next = Trigger(new(10, 0, 0));
        Make<BoxCollider>(new(10, 0, 0), more: o => o.Name = "Wall");
        var runner = Make<SphereCollider>(Vector3.Zero, more: o =>
        {
            o.Add(new Body { UseGravity = false });
            // The runner writes into the test's own list, which holds trigger and collision events
            // together.
            o.Add(new ContactRecorder { Events = heard });
        });
        Steps(1);
        heard.Clear();
        // Names are read when a callback runs, so renaming here is early enough to tell the two
        // triggers apart.
        old.Name = "Old";
        next.Name = "New";
        // At a height of 0.6 the sphere of radius 0.5 dips 0.4 into the wall and lies within the
        // new trigger, so all three events fall in one step.
        runner.Transform.Position = new(10, 0.6f, 0);
        Steps(1);
        Assert.Equal(["exit Old", "enter New", "hit Wall"], heard);
    }

    [Theory]
    [InlineData("glides closely over the ground", 0.5005f, 0.5005f)]
    [InlineData("hops", 0.495f, 0.6f)]
    public void Moving_over_the_ground_leaves_no_garbage(string how, float low, float high)
    {
        Floor();
        var sledge = Make<BoxCollider>(new(0, high, 0), more: o => o.Add(new Body { IsKinematic = true }));
        sledge.Add<StateMachine>(m => m.State("Listen"));
        void Move()
        {
            for (var i = 0; i < 200; i++)
            {
                // The box is 0.5 high from its centre: 0.5005 hovers just above the ground, while
                // 0.495 and 0.6 alternate between dipping in and leaving.
                BodyOf(sledge).MovePosition(new(MathF.Sin(i * 0.1f), i % 2 == 0 ? low : high, 0));
                Loop.Step();
            }
        }
        // The first round takes the one-time allocations, such as those of JIT compilation and
        // growing buffers, so that the second shows only what recurs.
        Move();
        var before = GC.GetAllocatedBytesForCurrentThread();
        Move();
        // Fewer than 2000 bytes in 200 steps rules out even one object a step, since the smallest
        // takes 24 bytes in a 64-bit process, 4800 in all.
        Assert.True(GC.GetAllocatedBytesForCurrentThread() - before < 2000, how);
    }
}
