namespace Game;

/// <summary>
/// Base of the Bird's actions, with the coroutines that turn and move it. Wait for one with <see cref="Wait.Steps"/>, or let it run
/// alongside with <see cref="BossAction{TBoss}.Start"/>.
/// </summary>
public abstract class BossBirdFsmStateAction : BossAction<BossBird>
{
    /// <summary>From the start of the charge effect, and from the start of the spitting animation, to the shot.</summary>
    protected const float WindUpSeconds = 3, SpitSeconds = 1.5f;

    /// <summary>The steepest downward pitch of a dive, in degrees.</summary>
    const float MaxDivePitch = 45;

    protected BossBird Bird => Boss;
    protected BossBirdEffects Effects => Boss._Effects;
    protected BossBirdStage Stage => Boss._BossBirdStage;

    protected IEnumerator<Wait> StartTurnToTarget(Transform target, float duration)
    {
        var direction = target.Position - Body.Position;
        if (Maths.Angle(direction, -Vector3.UnitY) < 90 - MaxDivePitch) direction = direction.Flat().Normalized() - Vector3.UnitY;
        return TurnTo(Maths.LookRotation(direction), duration);
    }

    /// <summary>Turns about the vertical axis, following a moving target.</summary>
    protected IEnumerator<Wait> StartTurnYawToTarget(Transform target, float duration)
    {
        var start = Body.Rotation;
        return Tween(duration, Easing.Type.EaseInOutCubic, k =>
        {
            var direction = (target.Position - Body.Position).Flat();
            if (direction != Vector3.Zero) Body.Rotation = Quaternion.Lerp(start, Maths.LookRotation(direction), k);
        });
    }

    protected IEnumerator<Wait> StartTurnToPosition(Vector3 target, float duration) =>
        TurnTo(Maths.LookRotation(target - Body.Position), duration);

    /// <summary>Levels the body along the shorter arc, keeping its yaw and roll.</summary>
    protected IEnumerator<Wait> StartResetPitch(float duration) => TurnTo(Maths.Euler(Body.Euler with { X = 0 }), duration);

    protected IEnumerator<Wait> TurnTo(Quaternion goal, float duration)
    {
        var start = Body.Rotation;
        return Tween(duration, Easing.Type.EaseInOutCubic, k => Body.Rotation = Quaternion.Lerp(start, goal, k));
    }

    protected IEnumerator<Wait> StartMovePosition(Vector3 goal, float duration, Easing.Type easing = Easing.Type.EaseInOutQuad)
    {
        var start = Body.Position;
        return Tween(duration, easing, k => Body.Position = Vector3.Lerp(start, goal, k));
    }

    /// <summary>Moves to an offset from a moving target.</summary>
    protected IEnumerator<Wait> StartMoveToTarget(Transform target, Vector3 offset, float duration)
    {
        var start = Body.Position;
        return Tween(duration, Easing.Type.EaseInOutQuad, k => Body.Position = Vector3.Lerp(start, target.Position + offset, k));
    }

    /// <summary>Starts the landing on the current gate. The animator state "landing" lasts until the Bird has settled.</summary>
    protected IEnumerator<Wait> StartLanding()
    {
        Start(TurnTo(Bird.CurrentTorii.Rotation, 1));
        yield return Wait.Seconds(0.5f);
        Start(StartMovePosition(Bird.CurrentTorii.Position, 1));
        Animator.SetTrigger("Landing");
    }

    /// <summary>Rises straight to the flying height, unless it is nearly there. A perched Bird crouches first.</summary>
    protected IEnumerator<Wait> JumpUp(float crouchSeconds, Easing.Type easing)
    {
        const float ToleranceMetres = 2;
        if (Body.Position.Y >= Bird._FlyingHeight - ToleranceMetres) yield break;

        var isPerched = Animator.Current().IsNamed("landingIdle") || Animator.Next().IsNamed("landingIdle");
        if (isPerched)
        {
            Animator.SetTrigger("JumpUp");
            yield return Wait.Seconds(crouchSeconds);
        }
        yield return Wait.Steps(StartMovePosition(Body.Position with { Y = Bird._FlyingHeight }, 1, easing));
        if (isPerched) yield return WaitForState("jumpUp");
    }

    /// <summary>The three seconds before a single shot: a cry, the charge effect, and half-way through the spitting animation.</summary>
    protected IEnumerator<Wait> WindUp(string trigger)
    {
        yield return Wait.Steps(StartCharging());
        Animator.SetTrigger(trigger);
        yield return Wait.Seconds(SpitSeconds);
    }

    protected IEnumerator<Wait> StartCharging()
    {
        Effects.PlayAttackVoice();
        Start(Effects.PlayBulletChargeEffect());
        yield return Wait.Seconds(WindUpSeconds - SpitSeconds);
    }
}
