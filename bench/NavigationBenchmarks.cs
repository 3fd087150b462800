using Content;

namespace Bench;

static class NavigationBenchmarks
{
    const int Chasers = 10;

    public static void Run()
    {
        Report.Milliseconds($"paths of {Chasers} chasers over 60 × 60 m, each frame", goal: 0.2, Chase);
        Report.Bytes("allocated by these paths", Chase());
        Report.Milliseconds($"a frame of {Chasers} characters that follow these paths", goal: 0.2, Walk);
        Report.Bytes("allocated by such a frame", Walk());
        Report.Milliseconds("navigation mesh build for a map of 100 × 60 m", goal: 250, () => () => NavMesh.Build(Ruins(100, 60)),
            frames: 1);
    }

    /// <summary>A floor full of walls, with stairs and a ramp to a platform in its middle.</summary>
    static NavGeometry Ruins(float width, float depth)
    {
        var geometry = new NavGeometry();
        geometry.AddBox(new(0, -0.5f, 0), new(width, 1, depth));
        Rng.Seed(1);
        for (var i = 0; i < width * depth / 40; i++)
            geometry.AddBox(RandomPoint(width, depth) with { Y = 1 },
                new(Rng.Range(0.5f, 4), 2, Rng.Range(0.3f, 1.5f)), Maths.Euler(0, Rng.Range(0, 360), 0));
        for (var i = 0; i < 10; i++) geometry.AddBox(new(i * 0.35f - 7.5f, 0.15f + i * 0.15f, 0), new(0.35f, 0.3f + i * 0.3f, 3));
        geometry.AddBox(new(0, 2.85f, 0), new(8.3f, 0.3f, 6));
        geometry.AddBox(new(8, 1.4f, 0), new(9, 0.3f, 3), Maths.Euler(0, 0, -20));
        return geometry;
    }

    static Vector3 RandomPoint(float width, float depth) => new(Rng.Range(-width / 2, width / 2), 0, Rng.Range(-depth / 2, depth / 2));

    static Vector3[] SetUpChasers()
    {
        Loop.Begin();
        NavMesh.Build(Ruins(60, 60));
        return [.. Enumerable.Range(0, Chasers).Select(_ =>
            NavMesh.Sample(RandomPoint(50, 50), 10, NavMesh.AllAreas, out var hit) ? hit.Position : default)];
    }

    static Vector3 Prey(int frame) => new(MathF.Sin(frame * 0.005f) * 24, 0, MathF.Cos(frame * 0.0037f) * 24);

    static Action Chase()
    {
        var positions = SetUpChasers();
        var paths = Array.ConvertAll(positions, _ => new NavPath());
        var frame = 0;
        return () =>
        {
            frame++;
            for (var i = 0; i < Chasers; i++)
                if (NavMesh.Path(positions[i], Prey(frame), NavMesh.AllAreas, paths[i]))
                    positions[i] = Maths.MoveTowards(positions[i], paths[i].Corners[1], 0.05f);
        };
    }

    static Action Walk()
    {
        foreach (var position in SetUpChasers())
            SceneObject.Create("Chaser", o =>
            {
                o.Transform.Position = position;
                Figure.Add(o, FigureOutfit.Keeper).Controller = FigureController.Walker;
                o.Add(new NavAgent { IsStopped = true });
                o.Add<Chaser>();
            });
        return Loop.Step;
    }

    /// <summary>Chases the prey by root motion: the agent gives the direction, the animator the distance.</summary>
    sealed class Chaser : Component, IRootMotionReceiver
    {
        Animator _animator = null!;
        NavAgent _agent = null!;

        public void OnRootMotion()
        {
            _agent.SimulatedPosition = _animator.RootPosition;
            Transform.SetPose(_agent.SimulatedPosition, _animator.RootRotation);
        }

        protected override void Wake()
        {
            _animator = Get<Animator>()!;
            _agent = Get<NavAgent>()!;
        }

        protected override void Step()
        {
            _agent.SetDestination(Prey(Clock.Frame));
            var direction = Transform.DirectionToLocal(_agent.SteeringTarget - Transform.Position);
            _animator.SetBool("Common_IsLocomotion", true);
            _animator.SetFloat(FigureClips.Speed, 3);
            _animator.SetFloat(FigureClips.Direction, Math.Clamp(MathF.Atan2(direction.X, direction.Z), -1, 1));
        }
    }
}
