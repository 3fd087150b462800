namespace Tests;

public class BodyActionTests
{
    /// <summary>What has become of a new body a second after a machine began to do something with it.</summary>
    static T Do<T>(FsmAction action, Action<Body> set, Func<Body, T> read)
    {
        using var game = GameDriver.Scene(scene => scene.Create("Block", o =>
        {
            o.Add<BoxCollider>();
            set(o.Add(new Body { UseGravity = false }));
            o.Add<StateMachine>(m => m.State("Do", action));
        }));
        game.Run(seconds: 1);
        return read(game.The<Body>());
    }

    [Fact]
    public void What_is_not_given_of_a_speed_or_a_hold_stays_as_it_was()
    {
        var speed = Do(
            new AdvancedSetVelocity { VelocityZ = 4 },
            b =>
            {
                b.Transform.Rotation = Maths.Euler(0, 90, 0);
                b.Velocity = new Vector3(1, 2, 3);
            },
            b => b.Velocity);
        Assert.True(Vector3.Distance(new Vector3(4, 2, 3), speed) < 1e-3f, $"{speed}");

        var hold = Do(
            new SetRigidbodyConstraints { FreezePosition = new() { X = false }, FreezeRotation = new() { Y = true } },
            b => b.Freeze = Freeze.Position,
            b => b.Freeze);
        Assert.Equal(Freeze.PositionY | Freeze.PositionZ | Freeze.RotationY, hold);
    }

    [Fact]
    public void What_is_given_for_each_step_is_meant_for_fifty_a_second()
    {
        Assert.Equal(5, Do(new AdvancedAddForce { ForceVector = Vector3.UnitX * 0.1f, EveryFrame = true }, _ => { }, b => b.Velocity.X), 0.15f);
        Assert.Equal(5, Do(new PhysicsMovePosition { DistanceX = 0.1f, EveryFrame = true }, b => b.IsKinematic = true, b => b.Transform.Position.X), 0.15f);
    }

    [Fact]
    public void Sleepers_in_reach_are_woken_when_it_is_time()
    {
        using var game = GameDriver.Scene(scene =>
        {
            foreach (var x in new[] { 1, 5 })
                Gym.Box(scene, $"Block{x}", new Vector3(x, 0, 0), Vector3.One * 0.5f, mass: 1, build: o => o.Get<Body>()!.UseGravity = false);
            scene.Create("Bell", o => o.Add<StateMachine>(m => m.State("Ring", new WakeUpRigidbodyInRange { Radius = 2, Delay = 1 }).Then("End")));
        });
        Body near = game.The<Body>("Block1"), far = game.The<Body>("Block5");
        near.Sleep();
        far.Sleep();
        game.Run(seconds: 0.9f);
        Assert.True(near.IsSleeping);
        game.RunUntil(() => !near.IsSleeping, seconds: 0.2f);
        Assert.True(far.IsSleeping);
    }

    [Fact]
    public void What_is_told_to_let_others_pass_does_so_until_it_is_told_otherwise()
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
    public void Nothing_that_can_be_carried_is_caught_on_the_partner_or_her_fetters()
    {
        using var game = Gym.Play(scene =>
        {
            foreach (var x in (ReadOnlySpan<int>)[5, 8]) new Kit(scene.Create($"Over {x}"), Palette.Of(1)).Crate(new Vector3(x, 2, 5));
        });
        game.The<PartnerCompany>().Enabled = false;
        Partner.Instance.Transform.Position = new Vector3(5, 0, 5);
        Partner.Instance.Fetters!.Transform.Position = new Vector3(8, 0, 5);
        game.Run(seconds: 1.5f);
        Assert.All(game.All<Grabbable>().Where(g => g.Object.Name == "Crate"), g => Assert.Equal(0, g.Transform.Position.Y, 0.03f));
    }

    [Fact]
    public void The_size_of_a_body_is_that_of_all_its_solid_parts()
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
