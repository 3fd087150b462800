namespace Game;

/// <summary>Catches a thrown rock, brakes it, lifts it to a hold point while spinning it up, and releases it on command.</summary>
public sealed class Trampoline : Component
{
    /// <summary>The held rock spins about this transform's right axis.</summary>
    public Transform _HoldLocator = null!;

    /// <summary>Played from the catch on, on an object that is inactive otherwise.</summary>
    public Director? _ReflectTimeline;

    /// <summary>Seconds of the catch, and of the part of it over which the rock's own flight fades out.</summary>
    public float _CatchTime = 0.5f, _StopRockTime = 0.45f;

    /// <summary>The catch ends this many metres below the hold point.</summary>
    public float _CatchDownOffset = 0.3f;
    public float _HoldTime = 1.8f;

    /// <summary>In degrees per second squared.</summary>
    public float _HoldRotateAcceleration = 30;

    Routine? _holding;
    Vector3 _catchRotateSpeed;
    float _reflectRotateSpeed;

    public BossDragonRock? Rock { get; private set; }

    /// <summary>Ignores a rock that is not in flight from a throw.</summary>
    public void Catch(BossDragonRock rock)
    {
        if (rock.CurrentState != BossDragonRock.State.Thrown) return;
        var velocity = rock.Velocity;
        Rock = rock;
        rock.OnCatch();
        _ReflectTimeline?.Object.SetActive(true);
        _ReflectTimeline?.Play();
        _holding?.Stop();
        _holding = Timers.Run(this, TaskHoldRock(rock, velocity));
    }

    public void Reflect()
    {
        _holding?.Stop();
        Rock?.OnReflect();
        Rock = null;
    }

    protected override void Wake()
    {
        if (_ReflectTimeline is not { } timeline) return;
        timeline.PlayOnActivate = false;
        timeline.Stopped += () => timeline.Object.SetActive(false);
        timeline.Object.SetActive(false);
    }

    /// <summary>The hold point is read every frame, since the trampoline may stand on a moving isle.</summary>
    IEnumerator<Wait> TaskHoldRock(BossDragonRock rock, Vector3 rockVelocity)
    {
        Vector3 CatchEnd() => _HoldLocator.Position - Vector3.UnitY * _CatchDownOffset;

        var start = rock.Transform.Position;
        var freeFlight = start;
        rock.RotateRockFunc = RotateRockOnCatch;
        for (var time = 0f; time < _CatchTime; time += Clock.Delta)
        {
            var caught = Easing.EaseOutCubic(0, 1, time / _CatchTime);
            var braked = Easing.EaseOutCubic(0, 1, Maths.Clamp01(time / _StopRockTime));
            freeFlight += rockVelocity * Clock.Delta;
            rock.Transform.Position = Maths.Lerp(freeFlight, Maths.Lerp(start, CatchEnd(), caught), braked);
            _catchRotateSpeed = rock.DefaultRotateSpeed * (1 - caught);
            yield return Wait.Frame;
        }

        _reflectRotateSpeed = 0;
        rock.RotateRockFunc = RotateRockOnReflect;
        for (var time = 0f; time < _HoldTime; time += Clock.Delta)
        {
            rock.Transform.Position = Maths.Lerp(CatchEnd(), _HoldLocator.Position, Easing.EaseInCubic(0, 1, time / _HoldTime));
            _reflectRotateSpeed += _HoldRotateAcceleration * Clock.Delta;
            yield return Wait.Frame;
        }
        rock.Transform.Position = _HoldLocator.Position;
    }

    void RotateRockOnCatch(Transform rockRoot) => rockRoot.LocalRotation *= Maths.Euler(_catchRotateSpeed * Clock.Delta);

    void RotateRockOnReflect(Transform rockRoot) =>
        rockRoot.Rotation = Maths.AngleAxis(_reflectRotateSpeed * Clock.Delta, _HoldLocator.Right) * rockRoot.Rotation;
}
