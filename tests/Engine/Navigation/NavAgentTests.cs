namespace Tests;

public sealed class NavAgentTests : EngineFixture
{
    readonly NavAgent _agent;

    /// <summary>A yard of 20 m with a wall from the left edge to the middle.</summary>
    public NavAgentTests()
    {
        var geometry = new NavGeometry();
        geometry.AddBox(new(0, -0.5f, 0), new(20, 1, 20));
        geometry.AddBox(new(-5, 1, 0), new(10, 2, 1));
        NavMesh.Build(geometry);
        _agent = SceneObject.Create("Walker", o =>
        {
            o.Transform.Position = new(-5, 0, -5);
            o.Add(new NavAgent { Speed = 2, BaseOffset = 0.1f });
        }).Get<NavAgent>()!;
        Loop.Step();
    }

    [Fact]
    public void A_stopped_agent_plans_and_its_corners_stay_while_an_animated_body_walks()
    {
        _agent.IsStopped = true;
        _agent.SetDestination(new(-5, 0, 5));
        Assert.True(_agent.PathPending);
        Loop.Step();
        Assert.False(_agent.PathPending);
        Assert.InRange(_agent.RemainingDistance, 14.5f, 15.5f);
        Assert.Equal(2, _agent.DesiredVelocity.Length(), 4);
        Run(0.5f);
        Assert.Equal(new Vector3(-5, 0.1f, -5), _agent.SimulatedPosition);

        var corners = _agent.Corners.ToArray();
        for (var i = 0; i < 600 && _agent.RemainingDistance > 0; i++)
        {
            Assert.Contains(_agent.SteeringTarget, corners);
            // A gait that sways and does not quite follow.
            var sway = new Vector3(0.3f * MathF.Sin(i * 0.1f), 0, 0);
            _agent.SimulatedPosition += (_agent.DesiredVelocity + sway) * Clock.Delta;
            Loop.Step();
        }
        Assert.Equal(corners, _agent.Corners.ToArray());
        Assert.Equal((0, Vector3.Zero), (_agent.RemainingDistance, _agent.DesiredVelocity));
        Assert.Equal(new Vector3(-5, 0.1f, 5), _agent.SimulatedPosition, (a, b) => Vector3.Distance(a, b) < 0.05f);
    }

    [Fact]
    public void An_unreachable_goal_gives_a_partial_path_and_a_goal_underfoot_is_reached_at_once()
    {
        _agent.SetDestination(new(-5, 0, -11));
        Run(4);
        Assert.Equal(0, _agent.RemainingDistance);
        Assert.Equal(-9.75f, _agent.SimulatedPosition.Z, 0.05f);

        _agent.SetDestination(_agent.SimulatedPosition);
        Loop.Step();
        Assert.Equal((false, 0), (_agent.PathPending, _agent.RemainingDistance));
    }

    [Fact]
    public void An_agent_replans_when_an_obstacle_blocks_its_path()
    {
        _agent.SetDestination(new(8, 0, -5));
        Run(1);
        SceneObject.Create("Pillar", o =>
        {
            o.Transform.Position = new(2, 0, -5);
            o.Add(new NavObstacle { Radius = 1 });
        });
        Run(8);
        Assert.Equal(0, _agent.RemainingDistance);
        Assert.Equal(8, _agent.SimulatedPosition.X, 0.05f);
    }
}
