namespace Game;

/// <summary>The hint events that only the Bird has.</summary>
public sealed class BossBirdFlavorListener : BossFlavorListener
{
    public const string DodgeSingleLaserEventName = "DODGE_SINGLE_LASER";
    public const string HitSingleLaserEventName = "HIT_SINGLE_LASER";
    public const string DodgeDoubleLaserEventName = "DODGE_DOUBLE_LASER";
    public const string HitDoubleLaserEventName = "HIT_DOUBLE_LASER";
    public const string DodgeBulletEventName = "DODGE_BULLET";
    public const string DodgeAllBulletsEventName = "DODGE_ALL_BULLETS";
    public const string HitBulletEventName = "HIT_BULLET";
    public const string DodgeFlashBallEventName = "DODGE_FLASHBALL";
    public const string DodgeAllFlashBallsEventName = "DODGE_ALL_FLASHBALLS";
    public const string HitFlashBallEventName = "HIT_FLASHBALL";
    public const string GrabFettersEventName = "GRAB_FETTERS";
    public const string InvokeMultiBulletAttackEventName = "INVOKE_MULTI_BULLET_ATTACK";
    public const string InvokeWideFlashBallAttackEventName = "INVOKE_WIDE_FLASH_BALL_ATTACK";
    public const string InvokeLaserAttackEventName = "INVOKE_LASER_ATTACK";

    public bool _EnableInvokeLaserAttackEvent;

    public void OnDodgeSingleLaser() => SendEventToFSM(DodgeSingleLaserEventName);
    public void OnHitSingleLaser() => SendEventToFSM(HitSingleLaserEventName);
    public void OnDodgeDoubleLaser() => SendOnce(DodgeDoubleLaserEventName);
    public void OnHitDoubleLaser() => SendOnce(HitDoubleLaserEventName);
    public void OnDodgeBullet() => SendEventToFSM(DodgeBulletEventName);
    public void OnDodgeAllBullets() => SendEventToFSM(DodgeAllBulletsEventName);
    public void OnHitBullet() => SendOnce(HitBulletEventName);
    public void OnDodgeFlashBall() => SendEventToFSM(DodgeFlashBallEventName);
    public void OnDodgeAllFlashBalls() => SendEventToFSM(DodgeAllFlashBallsEventName);
    public void OnHitFlashBall() => SendEventToFSM(HitFlashBallEventName);
    public void OnGrabFetters() => SendEventToFSM(GrabFettersEventName);
    public void InvokeMultiBulletAttack() => SendEventToFSM(InvokeMultiBulletAttackEventName);
    public void InvokeWideFlashBallAttack() => SendEventToFSM(InvokeWideFlashBallAttackEventName);

    public void OnInvokeLaserAttack()
    {
        if (_EnableInvokeLaserAttackEvent) SendEventToFSM(InvokeLaserAttackEventName);
    }
}
