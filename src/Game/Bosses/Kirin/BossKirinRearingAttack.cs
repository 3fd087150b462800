namespace Game;

/// <summary>Base of the throw and the absorb attack, which open alike: the Kirin rears up, then raises its gravity ball.</summary>
public abstract class BossKirinRearingAttack : BossKirinFsmStateAction
{
    protected const string StartTrigger = "Absorb_Start", EndTrigger = "Absorb_Failure";

    const float TurnDegreesPerSecond = 90, BallOpenSeconds = 1.5f;

    Quaternion _facing;

    /// <summary>One frame of rearing up towards where the target was at time 0. Returns true when the animation is over.</summary>
    protected bool StepRise(float time, Vector3 target)
    {
        if (time == 0)
        {
            _facing = FacingTowards(target);
            Animate(StartTrigger);
            BossSound.Play("SE_BOSS_03_ABSORB_JUMP", Body);
        }
        TurnTowards(_facing, TurnDegreesPerSecond);
        return IsAnimationOver();
    }

    /// <summary>One frame of raising the ball. Returns true when it is ready to be activated.</summary>
    protected bool StepOpenBall(float time)
    {
        if (time == 0) RaiseGravityBall();
        return time >= BallOpenSeconds;
    }
}
