using static Game.BossGiant;

namespace Game;

/// <summary>Base of the Giant's attacks on the player: lock on, charge, fire.</summary>
public abstract class BossGiantBulletAction : BossGiantFsmStateAction
{
    protected override void Abort() => Giant.Burst.Stop();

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
    const int Kind = (int)AttackKind.MultiBullet;

    protected override string ActionName => Giant.IsRaged ? "SuperGeneralNormalBullet" : "GeneralNormalBullet";

    protected override void Begin()
    {
        LookAt("Giant:MultiBulletAttack", BossTarget.Player);
        Play(Giant.IsRaged ? RagedAttack() : Attack());
    }

    protected override void End() => Animator.SetBool("Angry", false);

    IEnumerator<Wait> Attack()
    {
        var phase = Giant.GetCurrentPhaseParam();
        StartCharge(AttackKind.MultiBullet);
        yield return Wait.Seconds(Giant.BulletAttackLockOnTime);
        yield return Wait.Steps(Giant.Burst.FirePhase(isPlayerTarget: true, Kind, phase.BulletShootCount, phase.BulletShootIntervalTime));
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
        yield return Wait.Steps(
            Giant.Burst.Fire(isPlayerTarget: true, Kind, Giant.RagedBulletShootCount, Giant.RagedBulletShootIntervalTime));
    }
}
