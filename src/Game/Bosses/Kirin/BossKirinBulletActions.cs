using static Game.BossKirin;

namespace Game;

/// <summary>Base of the standing bullet attacks: the Kirin turns to its target while it locks on, then shoots.</summary>
public abstract class BossKirinBulletAction : BossKirinFsmStateAction
{
    public Var<bool> IsPlayerTarget = true;
    public Var<float> TurnAnglePerSec = 90;

    protected abstract AttackKind Kind { get; }

    protected override void Begin() => Play(Attack());
    protected override void Abort() => Kirin.Burst.Stop();

    protected abstract IEnumerator<Wait> Shoot();

    IEnumerator<Wait> Attack()
    {
        var target = BossTarget.Of(IsPlayerTarget.Value);
        LookAt("Kirin:BulletAttack", target);
        LockOn(IsPlayerTarget.Value, Kirin.BulletAttackLockOnTime, Kind);
        Kirin.PlayBossVoice(Kirin.AttackVoiceId);
        yield return Wait.Steps(Track(target, Kirin.BulletAttackLockOnTime, TurnAnglePerSec.Value));
        yield return Wait.Steps(Shoot());
    }
}

/// <summary>One homing bullet, and a pause.</summary>
public sealed class BossKirinActionBulletAttack : BossKirinBulletAction
{
    protected override string ActionName => "NormalBullet";
    protected override AttackKind Kind => AttackKind.Bullet;

    protected override IEnumerator<Wait> Shoot()
    {
        Kirin.BulletAttack(IsPlayerTarget.Value, (int)Kind);
        yield return Wait.Seconds(Kirin.BulletAttackPostWaitTime);
    }
}

/// <summary>A burst of homing bullets, whose size and rhythm the phase sets.</summary>
public sealed class BossKirinActionMultiBulletAttack : BossKirinBulletAction
{
    protected override string ActionName => "GeneralNormalBullet";
    protected override AttackKind Kind => AttackKind.MultiBullet;

    protected override IEnumerator<Wait> Shoot()
    {
        var phase = Kirin.GetCurrentPhaseParam();
        return Kirin.Burst.FirePhase(IsPlayerTarget.Value, (int)Kind, phase.BulletShootCount, phase.BulletShootIntervalTime);
    }
}
