namespace Game;

/// <summary>Base of the Kirin's actions that take time.</summary>
public abstract class BossKirinFsmStateAction : BossAction<BossKirin>
{
    protected BossKirin Kirin => Boss;

    /// <summary>Where the Kirin stood when it left its spot for an attack.</summary>
    protected Vector3 ReturnPosition { get; private set; }

    /// <summary>Without a spot, the Kirin returns to where it is now.</summary>
    protected void RememberReturnPosition() => ReturnPosition = (Kirin.CurrentSpot?.StandLocator ?? Body).Position;

    /// <summary>Turns the Kirin at a steady speed while an animation plays.</summary>
    protected IEnumerator<Wait> AnimateTurn(string trigger, Quaternion goal, float degreesPerSecond)
    {
        Animator.SetTrigger(trigger);
        Watch(trigger);
        do
        {
            TurnTowards(goal, degreesPerSecond);
            yield return Wait.Frame;
        }
        while (!AnimStatePassedChecker.UpdateCheck());
    }

    /// <summary>Eases the Kirin back to where it stood, during the given part of an animation.</summary>
    protected IEnumerator<Wait> AnimateReturn(string trigger, float fromPhase, float toPhase)
    {
        Animator.SetTrigger(trigger);
        Watch(trigger);
        while (!AnimStatePassedChecker.UpdateCheck())
        {
            if (AnimStatePassedChecker.IsInState && Clock.Delta > 0)
                Body.Position = Maths.Lerp(Body.Position, ReturnPosition,
                    Maths.InverseLerp(fromPhase, toPhase, AnimStatePassedChecker.CurrentStateInfo.NormalizedTime));
            yield return Wait.Frame;
        }
        Body.Position = ReturnPosition;
    }

    protected void AimTractorBeam(BossKirinSpot? spot)
    {
        if (spot != null && Kirin.TractorBeamEndLocator.Object.Active) Kirin.TractorBeamEndLocator.Position = spot.CenterLocator.Position;
    }

    protected void RaiseGravityBall()
    {
        Kirin.ShowGravityBall();
        Kirin.PlayBossVoice(Kirin.AttackVoiceId);
    }

    /// <summary>Shows a barrier effect for two seconds, also beyond the end of the action.</summary>
    protected void FlashBarrier(Animator barrier, string parameter, int value)
    {
        barrier.Object.SetActive(true);
        barrier.SetInt(parameter, value);
        Timers.After(Kirin, 2, () => barrier.Object.SetActive(false));
    }

    protected void LockOn(bool isPlayerTarget, float seconds, BossKirin.AttackKind kind)
    {
        Kirin.ShootTargetBeam(isPlayerTarget, seconds, (int)kind);
        Kirin.BulletCharge();
    }
}
