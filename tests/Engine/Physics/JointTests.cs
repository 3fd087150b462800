/*
 * Joins crates with ball, fixed, hinge and configurable joints, steps the loop and compares where
 * the bodies end up. Crate makes a box with a body, and the joint goes on one object and names the
 * other through ConnectedBody, or holds to the world when none is given. Expected positions follow
 * from the anchors, masses and limits chosen in each case.
 */
namespace Tests;

public sealed class JointTests : EngineFixture
{
    /// <summary>
    /// Passing the action on fixes the component type as Body, so a body is added even when the
    /// action is null.
    /// </summary>
    static SceneObject Crate(string name, Vector3 at, Action<Body>? set = null) =>
        Make<BoxCollider>(at, more: o => { o.Name = name; o.Add(set); });

    [Fact]
    public void A_ball_joint_holds_a_hanging_crate_and_lets_it_swing()
    {
        var crate = Crate("Crate", new(1, 0, 0));
        // The anchor is in the crate's own space: (1, 0, 0) + (-1, 0, 0) pins it to the world
        // origin.
        crate.Add(new BallJoint { Anchor = new(-1, 0, 0) });
        var lowest = 0f;
        for (var i = 0; i < 120; i++)
        {
            Loop.Step();
            // The crate swings on an arm of length 1, so its lowest point is y = -1. The anchor is
            // checked at each step, as a joint that gives way in mid-swing could recover by the
            // end.
            lowest = MathF.Min(lowest, crate.Transform.Position.Y);
            AssertNear(Vector3.Zero, crate.Transform.PointToWorld(new(-1, 0, 0)), 0.02f);
        }
        Assert.Equal(-1, lowest, 0.02f);
    }

    [Fact]
    public void Mass_scales_decide_which_body_moves()
    {
        var tether = Crate("Tether", new(-2, 0, 0), b =>
        {
            b.UseGravity = false;
            b.Mass = 10;
        });
        var crate = Crate("Crate", new(2, 0, 0), b =>
        {
            b.UseGravity = false;
            b.Mass = 10;
        });
        // The masses are equal, so only the scale decides. The bodies close a gap of 4 in the
        // ratio 1 to 25: the tether moves 4 / 26, about 0.15, and the crate covers the rest,
        // meeting it near x = -1.85.
        var joint = tether.Add(new BallJoint { ConnectedBody = BodyOf(crate), ConnectedAnchor = Vector3.Zero, ConnectedMassScale = 25 });
        Steps(60);
        AssertNear(tether.Transform.Position, crate.Transform.Position, 0.02f);
        Assert.Equal(-2 + 4 / 26f, crate.Transform.Position.X, 0.05f);
        Assert.True(joint.IsActiveAndEnabled);
    }

    /// <summary>Springs connect the hand to a light tether body; a ball joint connects that to the crate.</summary>
    [Fact]
    public void A_springy_tether_carries_a_crate_after_the_hand()
    {
        Floor();
        var crate = Crate("Crate", new(0, 0.5f, 5), b =>
        {
            b.Mass = 10;
            b.Freeze = Freeze.Rotation;
        });
        var hand = SceneObject.Create("Hand", o => { o.Transform.Position = new(0, 1, 1); o.Add(new Body { IsKinematic = true }); });
        var tether = SceneObject.Create("Tether", o =>
        {
            o.Transform.Position = new(0, 0.5f, 4.5f); o.Add(new Body
            {
                Mass = 10,
                Freeze = Freeze.Rotation,
            });
        });
        hand.Add<ConfigurableJoint>(j =>
        {
            var drive = new JointDrive(1, 0.1f, 10);
            j.Settings = new()
            {
                X = JointMotion.Limited,
                Y = JointMotion.Limited,
                Z = JointMotion.Limited,
                LinearLimitSpring = new(2.5f, 0.5f),
                XDrive = drive,
                YDrive = drive,
                ZDrive = drive,
            };
            j.ConnectedBody = BodyOf(tether);
            j.ConnectedMassScale = 100;
            // The tether is not rotated, so this difference is the hand's place in its space, (0,
            // 0.5, -3.5). The joint thus starts at rest instead of pulling the two together.
            j.ConnectedAnchor = hand.Transform.Position - tether.Transform.Position;
        });
        tether.Add(new BallJoint { ConnectedBody = BodyOf(crate), ConnectedMassScale = 25 });
        Steps(30);
        // Sixty equal moves add up to (2, 1.5, 0), which takes the crate from (0, 0.5, 5) to (2,
        // 2, 5). The steps afterwards let the springs settle, and the wide tolerance allows for
        // their sag.
        for (var i = 0; i < 60; i++)
        {
            hand.Transform.Position += new Vector3(2, 1.5f, 0) / 60;
            Loop.Step();
        }
        Steps(180);
        AssertNear(new(2, 2, 5), crate.Transform.Position, 0.4f);
    }

    [Fact]
    public void A_joint_breaks_beyond_its_force_and_is_destroyed_before_the_callback()
    {
        var crate = Crate("Crate", Vector3.Zero, b => b.Mass = 10);
        var said = 0;
        // With gravity near 9.8 the crate weighs about 98, which the joint holds. The extra 50
        // makes about 148, beyond 120.
        crate.Add(new FixedJoint
        {
            BreakForce = 120,
            Broke = _ =>
            {
                said++;
                // The joint must already be gone from the object when its callback runs.
                Assert.Null(crate.Get<Joint>());
            },
        });
        Steps(60);
        AssertNear(Vector3.Zero, crate.Transform.Position, 0.02f);

        BodyOf(crate).AddForce(new(0, -50, 0));
        Steps(1);
        Assert.Equal(1, said);
        Steps(60);
        Assert.True(crate.Transform.Position.Y < -3);
    }

    [Fact]
    public void Joined_bodies_pass_through_each_other_unless_asked_and_a_destroyed_joint_lets_go_at_once()
    {
        var door = Crate("Door", Vector3.Zero, b => b.IsKinematic = true);
        // Two unit boxes 0.6 apart overlap by 0.4. As long as the joint holds, that overlap must
        // not push the handle away.
        var handle = Crate("Handle", new(0.6f, 0, 0), b => b.UseGravity = false);
        var joint = handle.Add(new FixedJoint { ConnectedBody = BodyOf(door) });
        Steps(30);
        AssertNear(new(0.6f, 0, 0), handle.Transform.Position);

        door.Transform.Position = new(0, 1, 0);
        Steps(30);
        AssertNear(new(0.6f, 1, 0), handle.Transform.Position, 0.02f);

        // Without the joint the boxes collide again. The door is kinematic, so the handle alone
        // gives way, to roughly x = 1.
        joint.Destroy();
        Steps(30);
        Assert.True(handle.Transform.Position.X > 0.9f, "pushed out");
    }

    [Fact]
    public void A_hinge_turns_about_its_axis_as_far_as_its_limits()
    {
        var flap = Crate("Flap", new(1, 0, 0));
        // The hinge sits at the world origin, and gravity turns the flap downwards until Min stops
        // it.
        flap.Add(new HingeJoint { Anchor = new(-1, 0, 0), Axis = Vector3.UnitZ, UseLimits = true, Min = -20, Max = 20 });
        Steps(200);
        // The angle is read as about 340, so taking off 360 gives the -20 to compare with.
        AssertNear(new(0, 0, -20), new(flap.Transform.Euler.X, flap.Transform.Euler.Y, flap.Transform.Euler.Z - 360), 0.5f);
        AssertNear(Vector3.Zero, flap.Transform.PointToWorld(new(-1, 0, 0)), 0.02f);
    }
}
