using static Game.LocomotionAgent;

namespace Tests;

/// <summary>A figure starts at the origin, facing +z. A wall, a flight of steps and an unreachable ledge stand around her.</summary>
public sealed class LocomotionTests : IDisposable
{
    static readonly Vector3 Landing = new(-6, 1, 6), Ledge = new(6, 4, -6);

    readonly GameDriver _game;
    readonly Transform _root;
    readonly LocomotionAgent _agent;
    readonly List<string> _calls = [];

    public LocomotionTests()
    {
        _game = Gym.Play(scene => scene.Create("Yard", o =>
        {
            var kit = new Kit(o, Palette.Of(1));
            kit.Wall(new(4, 0, 3), 3, 2);
            kit.Steps(new(-6, 0, 2), width: 2, height: 1);
            kit.Ledge(Landing with { Y = 0 }, 3, 4.5f, Landing.Y);
            kit.Ledge(Ledge with { Y = 0 }, 3, 3, Ledge.Y);
            kit.Keeper(Vector3.Zero, 0, PartnerAnimator.Controller);
        }));
        Player.Instance.Transform.Position = new Vector3(0, 0, -15);
        Partner.Instance.Teleport(new Vector3(2, 0, -15), Quaternion.Identity);
        _root = _game.Object("Keeper").Transform;
        _agent = _game.The<LocomotionAgent>("Keeper/Model");
        _game.Step(5);
    }

    public void Dispose() => _game.Dispose();

    NavigationRequest Start(Vector3 goal, float? yaw = null, Action<NavigationRequest>? configure = null)
    {
        var request = new NavigationRequest
        {
            GoalPosition = goal,
            LookAtPos = goal,
            GoalRadius = 0.1f,
            TurnForward = yaw == null ? null : Maths.Euler(0, yaw.Value, 0).Forward(),
            MoveSetting = FigureRig.MoveSettings.GetMoveSetting(0, (int)MoveTargetCondition.Normal),
            OnNavigationStart = () => _calls.Add("start"),
            OnNavigationStop = () => _calls.Add("stop"),
            OnGoalStop = () => _calls.Add("goal"),
        };
        configure?.Invoke(request);
        _agent.StartNavigation(request);
        return request;
    }

    void Finish() => _game.RunUntil(() => _calls.Contains("goal") && _agent.Animator.Current().Tag == Partner.TagIdleHash, seconds: 25);

    [Theory]
    [InlineData(0, 0, 5, 0, "plain")]
    [InlineData(0, 0, -4, 90, "plain")]
    [InlineData(0, 0, 0, 179, "plain")]
    [InlineData(1, 0, 0, -90, "plain")]
    [InlineData(4, 0, 5, 180, "precise")]
    [InlineData(0.3f, 0, -0.2f, 45, "precise")]
    [InlineData(4, 0, 5, -60, "short")]
    [InlineData(-6, 1, 6, 180, "short")]
    public void A_walk_ends_on_its_goal_and_no_standing_foot_slides(float x, float y, float z, float yaw, string mode)
    {
        var goal = new Vector3(x, y, z);
        Start(goal, yaw, r =>
        {
            r.IsHighPrecisionMode = mode == "precise";
            r.AllowShortLocomotion = mode == "short";
        });
        var slide = 0f;
        Transform[] toes = [_root.Find(FigureSide.Left.Toe)!, _root.Find(FigureSide.Right.Toe)!];
        for (var frame = 0; frame < 1500 && !_calls.Contains("goal"); frame++)
        {
            var before = Array.ConvertAll(toes, toe => toe.Position);
            _game.Step();
            for (var i = 0; i < toes.Length; i++)
                if (before[i].Y < 0.035f && toes[i].Position.Y < 0.035f && y == 0) slide += (toes[i].Position - before[i]).Flat().Length();
        }
        Finish();

        Assert.Equal(["start", "stop", "goal"], _calls);
        Assert.Equal(0, Vector3.Distance(_root.Position, goal), mode == "plain" ? 0.13f : 0.011f);
        Assert.Equal(0, Maths.DeltaAngle(_root.Rotation.Yaw(), yaw), 0.6f);
        Assert.InRange(slide, 0, 0.03f + 0.01f * goal.Length());
    }

    [Theory]
    [InlineData(90)]
    [InlineData(-90)]
    public void The_last_short_step_goes_on_with_the_lifted_foot_whichever_way_she_turns(float yaw)
    {
        Start(new Vector3(0, 0, 2), yaw, r => r.AllowShortLocomotion = true);
        _game.RunUntil(() => _agent.Get<ShortLocomotionAgent>()!.CurrentState == ShortLocomotionAgent.MoveState.Started);
        var isLeftUp = IsLeftHigher();
        _game.Run(seconds: 0.2f);
        Assert.Equal(isLeftUp, IsLeftHigher());

        bool IsLeftHigher() => _root.Find(FigureSide.Left.Foot)!.Position.Y > _root.Find(FigureSide.Right.Foot)!.Position.Y;
    }

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void On_stairs_her_hips_glide_and_no_standing_foot_is_inside_a_riser(bool up)
    {
        var foot = new Vector3(-6, 0, 0);
        _root.SetPose(up ? foot : Landing, Maths.Euler(0, up ? 0 : 180, 0));
        _game.Step();
        Start(up ? Landing : foot);
        Transform[] toes = [_root.Find(FigureSide.Left.Toe)!, _root.Find(FigureSide.Right.Toe)!];
        var hips = _root.Find(FigureBones.Hips)!;
        var standingFrames = 0;
        while (!_calls.Contains("goal"))
        {
            var height = hips.Position.Y;
            var before = Array.ConvertAll(toes, toe => toe.Position);
            _game.Step();
            Assert.InRange(MathF.Abs(hips.Position.Y - height), 0, 0.02f);
            foreach (var (toe, last) in toes.Zip(before))
            {
                if (Vector3.Distance(toe.Position, last) > 0.0005f) continue;
                standingFrames++;
                Assert.True(Physics.Ray(toe.Position + _root.Forward * 0.04f + Vector3.UnitY * 0.5f, -Vector3.UnitY, out var ground, 1,
                    LocomotionAgent.FloorMask));
                Assert.InRange(ground.Point.Y, -0.01f, toe.Position.Y);
            }
        }
        Assert.InRange(standingFrames, 100, 1000);
    }

    [Fact]
    public void An_unreachable_goal_fails_and_the_next_walk_starts_clean()
    {
        Start(Ledge);
        _game.RunUntil(() => _agent.CurrentAgentState == AgentState.NoRouteStop, seconds: 25);
        Assert.Equal(["start", "stop"], _calls);

        Start(_root.Position, yaw: 0);
        Assert.Equal(AgentState.Move, _agent.CurrentAgentState);
        Finish();
    }

    [Fact]
    public void A_near_goal_behind_her_is_reached_backwards_while_she_watches_something()
    {
        Start(new Vector3(0, 0, -0.45f), configure: r => r.LookAtPos = new Vector3(0, 0, 5));
        _game.Run(seconds: 0.9f);
        Assert.True(_root.Position.Z < -0.15f);
        Assert.Equal(0, _root.Rotation.Yaw(), 1f);
    }

    [Fact]
    public void Pauses_and_a_vanished_turn_target_do_not_end_a_walk()
    {
        var target = SceneObject.Create("Target");
        Start(new Vector3(0, 0, 3), configure: r => r.TurnTarget = target.Transform);
        _game.Run(seconds: 1);
        var position = _root.Position;
        _game.PauseFor(frames: 180);
        Assert.Equal(position, _root.Position);
        _game.RunUntil(() => _root.Position.Z > 2.5f);
        target.Destroy();
        Finish();
        Assert.InRange(_game.Sounds.Count(id => id.StartsWith("SE_PTN_FOOTSTEP", StringComparison.Ordinal)), 6, 13);
    }

    [Fact]
    public void A_short_step_gives_way_to_a_teleport()
    {
        _agent.Get<ShortLocomotionAgent>()!.StartMove(new(new Vector3(0.3f, 0, 0), Quaternion.Identity));
        _game.Run(seconds: 0.4f);
        Assert.InRange(_root.Position.X, 0.05f, 0.25f);
        _root.Position = new Vector3(0, 0, -5);
        _game.Run(seconds: 2);
        Assert.Equal(new Vector3(0, 0, -5), _root.Position);
    }

    [Theory]
    [InlineData(NavigationState.TurnToTarget, 0, 135)]
    [InlineData(NavigationState.TurnToLookAt, 0, 90)]
    [InlineData(NavigationState.TurnToLookAt, 100, 90)]
    public void A_walk_can_begin_with_a_turn_on_the_spot(NavigationState startState, float tolerance, float expectedYaw)
    {
        var goal = new Vector3(2, 0, -2);
        _agent._FitAcceptableAngleOnStart = tolerance;
        Start(goal, yaw: 0, r =>
        {
            r.StartState = startState;
            r.LookAtPos = new Vector3(9, 0, 0);
            r.IsHighPrecisionMode = true;
        });
        var started = Clock.Now;
        _game.RunUntil(() => _agent.CurrentNavigationState == NavigationState.AgentMove);
        Assert.Equal(0, Maths.DeltaAngle(_root.Rotation.Yaw(), expectedYaw), 0.1f);
        Assert.Equal(0, _root.Position.Length(), 0.02f);
        Assert.Equal(tolerance == 0, Clock.Now - started > 0.5f);

        // She neither veers on nor swings back to where she faced before the turn.
        for (var frame = 0; frame < 120; frame++)
        {
            _game.Step();
            Assert.InRange(_root.Rotation.Yaw(), expectedYaw - 1, 136);
        }
        Finish();
        Assert.Equal(0, Vector3.Distance(_root.Position, goal), 0.011f);
        Assert.Equal(0, Maths.DeltaAngle(_root.Rotation.Yaw(), 0), 0.6f);
    }
}
