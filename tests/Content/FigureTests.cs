/*
 * Drives an animated figure through the engine loop and judges its controller by the pose of its
 * bones and the events that it raises. The constructor builds the figure with root motion on, so
 * walking and turning move its transform. Tests set controller parameters, let steps pass, and
 * then measure.
 */
namespace Tests;

public sealed class FigureTests : EngineFixture
{
    readonly Animator _animator;

    public FigureTests()
    {
        var keeper = SceneObject.Create("Keeper");
        _animator = Figure.Add(keeper, FigureOutfit.Keeper);
        _animator.Controller = FigureController.Walker;
        _animator.ApplyRootMotion = true;
        keeper.Add<AnimationEventListener>();
    }

    [Theory]
    [InlineData(0.5f, 0, 0)]
    [InlineData(1.2f, 0, 0)]
    [InlineData(3, 0, 0)]
    [InlineData(0.4f, -0.4f, 0)]
    [InlineData(0, 0, 0.3f)]
    public void Walking_feet_do_not_slide(float speed, float strafe, float direction)
    {
        _animator.SetBool("Common_IsLocomotion", true);
        _animator.SetFloat("Common_Speed", speed);
        _animator.SetFloat("Common_StrafeSpeed", strafe);
        _animator.SetFloat("Common_Direction", direction);
        // The gait has a second to blend in, so the start from standing is not measured.
        Steps(60);

        float slide = 0, highest = 0;
        var before = Toes();
        for (var i = 0; i < 120; i++)
        {
            Loop.Step();
            var now = Toes();
            // A toe counts as grounded if it is below 32 mm before and after the step. Of the
            // grounded ones the slowest is taken, since the other foot may be landing or leaving;
            // with none grounded the step counts as 0. At 60 steps a second, 4 mm in a step is
            // 0.24 m/s, just within the limit.
            var speeds = now.Zip(before).Where(t => MathF.Max(t.First.Y, t.Second.Y) < 0.032f)
                .Select(t => Vector3.Distance(t.First, t.Second) * 60);
            slide = MathF.Max(slide, speeds.DefaultIfEmpty().Min());
            highest = MathF.Max(highest, now.Max(t => t.Y));
            before = now;
        }
        Assert.InRange(slide, 0, 0.25f);
        // A figure that never lifts its feet would not slide either, so the toes must also rise.
        Assert.InRange(highest, 0.11f, 0.5f);

        Vector3[] Toes() => [.. FigureSide.Both.Select(s => _animator.Transform.Find(s.Toe)!.Position)];
    }

    [Fact]
    public void A_fixed_turn_is_90_degrees_and_death_raises_its_event_once()
    {
        var deathEvents = 0;
        _animator.Get<AnimationEventListener>()!.AddListener("PlayerDeath", _ => deathEvents++);
        _animator.SetInt("Common_FixedTurn", 1);
        Steps(30);
        _animator.SetInt("Common_FixedTurn", 0);
        Steps(60);
        Assert.Equal(90, _animator.Transform.Euler.Y, 0.5f);

        _animator.SetTrigger("Common_Death");
        Steps(600);
        Assert.Equal(1, deathEvents);
        Assert.True(_animator.Current().IsNamed("death") && _animator.Transform.Find(FigureBones.Head)!.Position.Y < 0.4f);
    }

    [Fact]
    public void The_walker_controller_has_no_unknown_names() => Assert.Empty(FigureController.Walker.Validate());
}
