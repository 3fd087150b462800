namespace Game;

/// <summary>Base of the Kirin's actions that take time.</summary>
public abstract class BossKirinFsmStateAction : BossAction<BossKirin>
{
    /// <summary>Set while the animation brings the Kirin back: the fraction of the remaining distance covered per frame.</summary>
    float? _returnRate;

    protected BossKirin Kirin => Boss;

    /// <summary>Where the Kirin stood when it left its spot for an attack.</summary>
    protected Vector3 ReturnPosition { get; private set; }

    protected override void LateUpdate()
    {
        if (_returnRate is { } rate) Body.Position = Maths.Lerp(Body.Position, ReturnPosition, rate);
    }

    protected override void End() => _returnRate = null;

    /// <summary>Without a spot, the Kirin returns to where it is now.</summary>
    protected void RememberReturnPosition() => ReturnPosition = (Kirin.CurrentSpot?.StandLocator ?? Body).Position;

    /// <summary>Sets a trigger and watches the animator state that it leads to, by default of the same name.</summary>
    protected void Animate(string trigger, string? state = null, float timeout = 10)
    {
        Animator.SetTrigger(trigger);
        Watch(state ?? trigger, timeout);
    }

    protected bool IsAnimationOver() => AnimStatePassedChecker.UpdateCheck();

    /// <summary>Finishes when the watched animation is over, and eases the Kirin back during the given part of it.</summary>
    protected void StepReturn(float fromPhase, float toPhase)
    {
        if (IsAnimationOver()) FinishAtReturnPosition();
        else if (AnimStatePassedChecker.IsInState)
            _returnRate = Maths.InverseLerp(fromPhase, toPhase, AnimStatePassedChecker.CurrentStateInfo.NormalizedTime);
    }

    protected void FinishAtReturnPosition()
    {
        Body.Position = ReturnPosition;
        _returnRate = null;
        Finish();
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
