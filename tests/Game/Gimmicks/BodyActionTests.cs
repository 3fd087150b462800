namespace Tests;

public class BodyActionTests
{
    /// <summary>What has become of a new body a second after a machine began to do something with it.</summary>
    static T Do<T>(FsmAction action, Action<Body> set, Func<Body, T> read)
    {
        using var game = GameDriver.Scene(scene => scene.Create("Block", o =>
        {
            o.Add<BoxCollider>();
            set(o.Add<Body>(b => b.UseGravity = false));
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
            b => (b.Transform.Rotation, b.Velocity) = (Maths.Euler(0, 90, 0), new Vector3(1, 2, 3)),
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
}
