namespace Game;

/// <summary>Locks on to the player and fires one homing bullet.</summary>
public sealed class BossRivalActionBulletAttack : BossRivalFsmStateAction
{
    /// <summary>Seconds from the start of the shooting motion to its firing frame.</summary>
    public Var<float> ShootMotionImpactTime = 0.3333f;

    protected override string ActionName => "NormalBullet";

    protected override void Begin()
    {
        StartActionLookAt("Rival:BulletAttack", BossTarget.Player);
        Play(Attack());
    }

    protected override void Abort()
    {
        Boss.StopTargetBeam();
        Boss.StopBulletCharge();
        ResetTriggers("ShootStart", "Shoot");
    }

    IEnumerator<Wait> Attack()
    {
        const BossRival.AttackKind Kind = BossRival.AttackKind.Bullet;
        yield return TurnTo(Player.Instance.Transform);

        Animator.SetTrigger("ShootStart");
        Start(StartShootMotion());
        Boss.ShootTargetBeam(isPlayerTarget: true, Boss.BulletAttackLockOnTime, (int)Kind);
        Boss.BulletCharge();
        Boss.PlayVoice(Boss.AttackVoiceId);
        Boss.OnStartAttack(Kind);
        yield return Wait.Seconds(Boss.BulletAttackLockOnTime);
        Boss.BulletAttack(isPlayerTarget: true, (int)Kind);
    }

    IEnumerator<Wait> StartShootMotion()
    {
        yield return Wait.Seconds(Boss.BulletAttackLockOnTime - ShootMotionImpactTime.Value);
        Animator.SetTrigger("Shoot");
    }
}
