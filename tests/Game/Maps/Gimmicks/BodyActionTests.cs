namespace Tests;

public class BodyActionTests
{
    /// <summary>Runs an action on a new rigid body for one second and returns a value read from the body.</summary>
    static T RunOnBody<T>(FsmAction action, Action<Body> set, Func<Body, T> read)
    {
        using var game = GameDriver.Scene(scene => scene.Create("Block", o =>
        {
            o.Add<BoxCollider>();
            set(o.Add(new Body { UseGravity = false }));
            o.Add<StateMachine>(m => m.State("Run", action));
        }));
        game.Run(seconds: 1);
        return read(game.The<Body>());
    }

    [Fact]
    public void Unset_axes_of_a_velocity_or_constraint_keep_their_values()
    {
        var velocity = RunOnBody(
            new AdvancedSetVelocity { VelocityZ = 4 },
            b =>
            {
                b.Transform.Rotation = Maths.Euler(0, 90, 0);
                b.Velocity = new Vector3(1, 2, 3);
            },
            b => b.Velocity);
        Assert.True(Vector3.Distance(new Vector3(4, 2, 3), velocity) < 1e-3f, $"{velocity}");

        var constraints = RunOnBody(
            new SetRigidbodyConstraints { FreezePosition = new() { X = false }, FreezeRotation = new() { Y = true } },
            b => b.Freeze = Freeze.Position,
            b => b.Freeze);
        Assert.Equal(Freeze.PositionY | Freeze.PositionZ | Freeze.RotationY, constraints);
    }

    [Fact]
    public void Per_step_forces_and_distances_are_scaled_to_fifty_steps_a_second()
    {
        var push = new AdvancedAddForce { ForceVector = Vector3.UnitX * 0.1f, EveryFrame = true };
        var move = new PhysicsMovePosition { DistanceX = 0.1f, EveryFrame = true };
        Assert.Equal(5, RunOnBody(push, _ => { }, b => b.Velocity.X), 0.15f);
        Assert.Equal(5, RunOnBody(move, b => b.IsKinematic = true, b => b.Transform.Position.X), 0.15f);
    }

    [Fact]
    public void Sleeping_bodies_in_range_wake_after_the_delay()
    {
        using var game = GameDriver.Scene(scene =>
        {
            foreach (var x in new[] { 1, 5 })
                Gym.Box(scene, $"Block{x}", new Vector3(x, 0, 0), Vector3.One * 0.5f, mass: 1,
                    build: o => o.Get<Body>()!.UseGravity = false);
            scene.Create("Bell", o => o.Add<StateMachine>(m =>
                m.State("Ring", new WakeUpRigidbodyInRange { Radius = 2, Delay = 1 })));
        });
        var near = game.The<Body>("Block1");
        var far = game.The<Body>("Block5");
        near.Sleep();
        far.Sleep();
        game.Run(seconds: 0.9f);
        Assert.True(near.IsSleeping);
        game.RunUntil(() => !near.IsSleeping, seconds: 0.2f);
        Assert.True(far.IsSleeping);
    }

    [Fact]
    public void Ignored_collisions_stay_ignored_until_switched_back_on()
    {
        StateMachine machine = null!;
        using var game = Gym.Play(scene =>
        {
            var shelf = Gym.Box(scene, "Shelf", new Vector3(5, 2, 5), new Vector3(2, 0.2f, 2));
            var crate = Gym.Box(scene, "Crate", new Vector3(5, 2.4f, 5), Vector3.One * 0.5f, mass: 5, build: o =>
                o.Add(new IgnoreCollisionController { _Rigidbody = o.Get<Body>(), _Colliders = [o.Get<Collider>()!] }));
            machine = scene.Create("Machine", o => o.Add<StateMachine>(m =>
            {
                SetIgnoreCollisionEnabled Ignore(bool on) => new()
                {
                    OwnerObject = crate,
                    Target = SetIgnoreCollisionEnabled.CollisionTarget.Targets,
                    IgnoreCollision = on,
                    IsSetTargets = on,
                    TargetColliders = [shelf],
                };
                m.State("Begin");
                m.State("Pass", Ignore(true), new WakeUpRigidbodyInRange { GameObject = crate });
                m.State("Meet", Ignore(false));
                m.State("Partner", new SetIgnoreCollisionEnabled { OwnerObject = crate });
                foreach (var state in m.States) m.On(state.Name, state.Name);
            })).Get<StateMachine>()!;
        });
        var crate = game.Object("Crate").Transform;
        game.Run(seconds: 1);
        Assert.Equal(2.35f, crate.Position.Y, 0.03f);
        machine.Send("Pass");
        game.Run(seconds: 1);
        Assert.Equal(0.25f, crate.Position.Y, 0.03f);

        machine.Send("Meet");
        machine.Send("Partner");
        crate.Position = Partner.Instance.Transform.Position = new Vector3(5, 2.4f, 5);
        game.Run(seconds: 1);
        Assert.True(Vector3.Distance(crate.Position, new Vector3(5, 2.35f, 5)) < 0.03f, $"{crate.Position}");
    }

    [Fact]
    public void Carryable_objects_pass_through_the_partner_or_her_fetters()
    {
        using var game = Gym.Play(scene =>
        {
            foreach (var x in (ReadOnlySpan<int>)[5, 8])
                new Kit(scene.Create($"Over {x}"), Palette.Of(1)).Crate(new Vector3(x, 2, 5));
        });
        Partner.Instance.Transform.Position = new Vector3(5, 0, 5);
        Partner.Instance.Fetters!.Transform.Position = new Vector3(8, 0, 5);
        game.Run(seconds: 1.5f);
        Assert.All(game.All<Grabbable>().Where(g => g.Object.Name == "Crate"), g => Assert.Equal(0, g.Transform.Position.Y, 0.03f));
    }

    [Fact]
    public void The_bounds_of_a_body_cover_its_colliders_but_not_its_triggers()
    {
        Variable<Vector3> size = null!, top = null!, nothing = null!;
        using var game = GameDriver.Scene(scene =>
        {
            var cart = Gym.Box(scene, "Cart", new Vector3(0, 1, 0), new Vector3(2, 1, 1), mass: 5, build: o =>
            {
                o.Get<Body>()!.IsKinematic = true;
                o.Child("Mast", m => m.Transform.LocalPosition = Vector3.UnitY * 2).Add<BoxCollider>();
                o.Child("Reach", m => m.Add(new SphereCollider { Radius = 9, IsTrigger = true }));
            });
            var ghost = scene.Create("Ghost", o =>
            {
                o.Add(new Body { IsKinematic = true });
                o.Add(new BoxCollider { IsTrigger = true });
            });
            scene.Create("Scale", o => o.Add<StateMachine>(m =>
            {
                size = m.Var<Vector3>("Size");
                top = m.Var<Vector3>("Top");
                nothing = m.Var("Nothing", Vector3.One);
                m.State("Read",
                    new GetRigidbodyBoundsInfo { OwnerObject = cart, StoreSize = size, StoreMax = top },
                    new GetRigidbodyBoundsInfo { OwnerObject = ghost, StoreSize = nothing });
            }));
        });
        Assert.Equal((new Vector3(2, 3, 1), new Vector3(1, 3.5f, 0.5f), Vector3.Zero), (size.Value, top.Value, nothing.Value));
    }
}
