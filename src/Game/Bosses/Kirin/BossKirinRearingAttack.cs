namespace Game;

/// <summary>Base of the throw and the absorb attack, which open alike: the Kirin rears up, then raises its gravity ball.</summary>
public abstract class BossKirinRearingAttack : BossKirinFsmStateAction
{
    protected const string StartTrigger = "Absorb_Start", EndTrigger = "Absorb_Failure";

    const float TurnDegreesPerSecond = 90, BallOpenSeconds = 1.5f;

    protected IEnumerator<Wait> RearUp(Vector3 target)
    {
        BossSound.Play("SE_BOSS_03_ABSORB_JUMP", Body);
        yield return Wait.Steps(AnimateTurn(StartTrigger, FacingTowards(target), TurnDegreesPerSecond));
        RaiseGravityBall();
        yield return Wait.Seconds(BallOpenSeconds);
        Kirin.ActivateGravityBall();
    }
}
