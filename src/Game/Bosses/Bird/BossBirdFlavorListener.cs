namespace Game;

/// <summary>The hint events that only the Bird has.</summary>
public sealed class BossBirdFlavorListener : BossFlavorListener
{
    public bool _EnableInvokeLaserAttackEvent;

    public void OnDodgeSingleLaser() => SendEventToFSM("DODGE_SINGLE_LASER");
    public void OnHitSingleLaser() => SendEventToFSM("HIT_SINGLE_LASER");
    public void OnDodgeDoubleLaser() => SendOnce("DODGE_DOUBLE_LASER");
    public void OnHitDoubleLaser() => SendOnce("HIT_DOUBLE_LASER");
    public void OnDodgeBullet() => SendEventToFSM("DODGE_BULLET");
    public void OnDodgeAllBullets() => SendEventToFSM("DODGE_ALL_BULLETS");
    public void OnHitBullet() => SendOnce("HIT_BULLET");
    public void OnDodgeFlashBall() => SendEventToFSM("DODGE_FLASHBALL");
    public void OnDodgeAllFlashBalls() => SendEventToFSM("DODGE_ALL_FLASHBALLS");
    public void OnHitFlashBall() => SendEventToFSM("HIT_FLASHBALL");
    public void OnGrabFetters() => SendEventToFSM("GRAB_FETTERS");
    public void InvokeMultiBulletAttack() => SendEventToFSM("INVOKE_MULTI_BULLET_ATTACK");
    public void InvokeWideFlashBallAttack() => SendEventToFSM("INVOKE_WIDE_FLASH_BALL_ATTACK");

    public void OnInvokeLaserAttack()
    {
        if (_EnableInvokeLaserAttackEvent) SendEventToFSM("INVOKE_LASER_ATTACK");
    }
}
