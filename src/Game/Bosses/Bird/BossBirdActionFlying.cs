namespace Game;

/// <summary>Takes off and flies along one of the stage's paths to a gate, where the Bird hovers.</summary>
public sealed class BossBirdActionFlying : BossBirdFsmStateAction
{
    public enum MovementToriiType { ToriiAt12OfClock, ToriiAt3Or9OfClock, ToriiFarthestFromThePlayer }

    const string LookAtId = "Bird:Flying";

    /// <summary>How long before the flight's end the Bird brakes, and turns to the player.</summary>
    const float BrakeSeconds = 2, FinalTurnSeconds = 1;

    public MovementToriiType MovementType;

    /// <summary>The fraction of the path covered at a time: a sine ease at both ends, and steady in between.</summary>
    public static float PathFraction(float time, float duration, float easeSeconds)
    {
        const float QuarterTurn = MathF.PI / 2;
        var eased = easeSeconds / duration;
        if (time < easeSeconds) return eased * (1 - MathF.Cos(QuarterTurn * time / easeSeconds));
        var braking = time - (duration - easeSeconds);
        return braking > 0 ? 1 - eased + eased * MathF.Sin(QuarterTurn * braking / easeSeconds) : time / duration;
    }

    protected override void Begin() => Play(Fly());

    protected override void End()
    {
        Bird.IsPausing = false;
        ResetTriggers("JumpUp", "Flight", "FlightEnd");
    }

    IEnumerator<Wait> Fly()
    {
        Bird.IsPausing = true;
        LookAt(LookAtId, Partner.Instance.Transform);
        yield return Wait.Steps(JumpUp(crouchSeconds: 0.7f, Easing.Type.EaseOutQuint));

        LookAt(LookAtId, null);
        var path = ChoosePath();
        Start(StartTurnToPosition(CurveUtils.SplineCurve(path, Clock.Step / Bird._TurnTime), Bird._TurnTime));
        Animator.SetTrigger("Flight");
        Start(PlayMoveSound());
        Start(Follow(path));
        yield return Wait.Seconds(Bird._FlyingTime - BrakeSeconds);
        Animator.SetTrigger("FlightEnd");
        yield return Wait.Seconds(BrakeSeconds - FinalTurnSeconds);
        Start(StartTurnYawToTarget(BossTarget.Player, FinalTurnSeconds));
        yield return WaitForState("flightEnd");
    }

    List<Vector3> ChoosePath()
    {
        var goal = MovementType switch
        {
            MovementToriiType.ToriiAt12OfClock => Stage._ToriiHead12OfClock,
            MovementToriiType.ToriiAt3Or9OfClock => Rng.Range(0, 2) == 0 ? Stage._ToriiHead3OfClock : Stage._ToriiHead9OfClock,
            _ => Stage.GetFarthestTorii(BossTarget.Player.Position),
        };
        var path = Stage.GetFlyingPattern(Bird.CurrentTorii, goal).CreateCorrectedPoints(Body.Position);
        if (path.Count == 1) path.Add(goal.Position with { Y = Bird._FlyingHeight });
        Bird.CurrentTorii = goal;
        return path;
    }

    IEnumerator<Wait> PlayMoveSound()
    {
        yield return Wait.Seconds(1);
        Effects.PlayMoveSound();
    }

    IEnumerator<Wait> Follow(List<Vector3> path)
    {
        const float TangentStep = 0.01f;
        var duration = Bird._FlyingTime;
        for (var time = 0f; time <= duration; time += Clock.Delta)
        {
            var rate = PathFraction(time, duration, Bird._FlyingAccelerationTime);
            if (time > Bird._TurnTime && time < duration - FinalTurnSeconds)
                Body.Forward = CurveUtils.SplineCurve(path, rate + TangentStep) - CurveUtils.SplineCurve(path, rate - TangentStep);
            Body.Position = CurveUtils.SplineCurve(path, rate);
            yield return Wait.Frame;
        }
    }
}

/// <summary>Lifts a perched Bird to its flying height without flying anywhere.</summary>
public class BossBirdActionJumpUp : BossBirdFsmStateAction
{
    protected override string? ActionName => null;

    protected override void Begin()
    {
        LookAt("Bird:JumpUp", Partner.Instance.Transform);
        Play(JumpUp(crouchSeconds: 1, Easing.Type.EaseInOutQuad));
    }

    protected override void End() => ResetTriggers("JumpUp");
}

/// <summary>The same on the debug event "DEBUG_JUMP_UP".</summary>
public sealed class BossBirdActionDebugJumpUp : BossBirdActionJumpUp;
