using Jitter2;
using Jitter2.Collision.Shapes;
using Jitter2.Dynamics;

namespace Bench;

static class PhysicsBenchmarks
{
    const int Bodies = 300;

    public static void Run()
    {
        Report.Ratio($"physics of a frame, {Bodies} bodies that never sleep", goal: 1.3, Ours, Baseline);
        Report.Bytes($"allocated by a step of {Bodies} bodies at rest", Ours());
    }

    /// <summary>Crates and balls in a loose heap.</summary>
    static IEnumerable<(Vector3 At, bool IsBall)> Heap() =>
        Enumerable.Range(0, Bodies)
            .Select(i => (new Vector3(i % 6 * 1.1f + i % 7 * 0.05f, 1 + i / 36 * 1.2f, i / 6 % 6 * 1.1f), i % 3 == 0));

    static Action Ours()
    {
        Loop.Begin();
        SceneObject.Create("Floor", o =>
        {
            o.Transform.Position = new(0, -0.5f, 0);
            o.Add(new BoxCollider { Size = new(100, 1, 100) });
        });
        foreach (var (at, isBall) in Heap())
            SceneObject.Create("Body", o =>
            {
                o.Transform.Position = at;
                if (isBall) o.Add<SphereCollider>();
                else o.Add<BoxCollider>();
                o.Add(new Body { SleepThreshold = 0, AngularDrag = 0.3f });
            });
        return Loop.Step;
    }

    static Action Baseline()
    {
        var world = new World { SolveMode = SolveMode.Deterministic };
        var floor = world.CreateRigidBody();
        floor.AddShape(new BoxShape(100, 1, 100));
        floor.Position = new(0, -0.5f, 0);
        floor.MotionType = MotionType.Static;
        floor.Friction = 0.5f;
        foreach (var (at, isBall) in Heap())
        {
            var body = world.CreateRigidBody();
            body.AddShape(isBall ? new SphereShape(0.5f) : new BoxShape(1));
            body.Position = at;
            body.Friction = 0.5f;
            body.Damping = (0, 0.3f / 60);
            body.DeactivationTime = TimeSpan.MaxValue;
        }
        return () => world.Step(1 / 60f, multiThread: false);
    }
}
