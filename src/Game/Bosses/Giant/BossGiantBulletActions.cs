using static Game.BossGiant;

namespace Game;

/// <summary>Base of the Giant's attacks on the player: lock on, charge, fire.</summary>
public abstract class BossGiantBulletAction : BossGiantFsmStateAction
{
    protected override void Abort()
    {
        Giant.StopTargetBeam();
        Giant.StopBulletCharge();
    }

    protected void StartCharge(AttackKind kind)
    {
        Giant.ShootTargetBeam(isPlayerTarget: true, Giant.BulletAttackLockOnTime, (int)kind);
        Giant.BulletCharge();
        Giant.PlayBossVoice(Giant.AttackVoiceId);
    }
}

/// <summary>One homing bullet, and a pause after it.</summary>
public sealed class BossGiantActionBulletAttack : BossGiantBulletAction
{
    protected override string ActionName => "NormalBullet";

    protected override void Begin() => Play(Attack());

    IEnumerator<Wait> Attack()
    {
        LookAt("Giant:BulletAttack", BossTarget.Player);
        StartCharge(AttackKind.Bullet);
        yield return Wait.Seconds(Giant.BulletAttackLockOnTime);
        Giant.BulletAttack(isPlayerTarget: true, (int)AttackKind.Bullet);
        yield return Wait.Seconds(Giant.BulletAttackPostWaitTime);
    }
}

/// <summary>A burst of bullets. An enraged Giant fires its raged burst, after an angry animation.</summary>
public sealed class BossGiantActionMultiBulletAttack : BossGiantBulletAction
{
    const float AngryStartMotionTime = 3;
    const int MinShots = 2;
    const float MinIntervalSeconds = 0.1f;

    protected override string ActionName => Giant.IsRaged ? "SuperGeneralNormalBullet" : "GeneralNormalBullet";

    protected override void Begin()
    {
        LookAt("Giant:MultiBulletAttack", BossTarget.Player);
        Play(Giant.IsRaged ? RagedAttack() : Attack());
    }

    protected override void End()
    {
        Giant.RapidShootEffect.SetActive(false);
        Animator.SetBool("Angry", false);
    }

    IEnumerator<Wait> Attack()
    {
        var phase = Giant.GetCurrentPhaseParam();
        StartCharge(AttackKind.MultiBullet);
        yield return Wait.Seconds(Giant.BulletAttackLockOnTime);
        yield return Wait.Steps(
            Fire(Math.Max(phase.BulletShootCount, MinShots), MathF.Max(phase.BulletShootIntervalTime, MinIntervalSeconds)));
    }

    IEnumerator<Wait> RagedAttack()
    {
        Animator.SetBool("Angry", true);
        // The lock-on ends together with the animation. Its timer belongs to the Giant, and so outlasts this action.
        Timers.After(Giant, MathF.Max(AngryStartMotionTime - Giant.BulletAttackLockOnTime, 0), () =>
        {
            if (!Giant.IsDead) StartCharge(AttackKind.MultiBullet);
        });
        yield return Wait.Seconds(AngryStartMotionTime);
        yield return Wait.Steps(Fire(Giant.RagedBulletShootCount, Giant.RagedBulletShootIntervalTime));
    }

    IEnumerator<Wait> Fire(int shots, float interval)
    {
        Giant.RapidShootEffect.SetActive(true);
        Giant.OnInvokeComboAttack((int)AttackKind.MultiBullet);
        Giant.BulletAttack(isPlayerTarget: true, (int)AttackKind.MultiBullet);
        for (var i = 1; i < shots; i++)
        {
            yield return Wait.Seconds(interval);
            Giant.ShowShootEffect();
            Giant.BulletAttack(isPlayerTarget: true, (int)AttackKind.MultiBullet);
        }
    }
}
