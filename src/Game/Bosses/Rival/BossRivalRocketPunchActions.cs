using static Game.BossGiantRocketPunch;

namespace Game;

/// <summary>Summons the punch and fires it at the partner. Finishes at once while the punch is out.</summary>
public sealed class BossRivalActionShootRocketPunch : BossRivalFsmStateAction
{
    const float PrepareSeconds = 0.65f;

    /// <summary>The punching motion starts this long before the punch leaves.</summary>
    const float MotionLeadSeconds = 0.5f;

    protected override string ActionName => "RocketPunch";

    protected override void Begin()
    {
        if (Boss.RocketPunch.State == PunchState.HandConnecting) Play(Attack());
        else Finish();
    }

    protected override void Abort() => ResetTriggers("RocketPunchCharge", "RocketPunch");

    IEnumerator<Wait> Attack()
    {
        StartActionLookAt("Rival:ShootRocketPunch", BossTarget.Partner);
        yield return TurnTo(Partner.Instance.Transform);
        Animator.SetTrigger("RocketPunchCharge");
        yield return Wait.Seconds(PrepareSeconds);

        var punch = Boss.RocketPunch;
        var lockOnTime = Boss.RocketPunchLockOnTime;
        Boss.ShootTargetBeam(isPlayerTarget: false, lockOnTime, (int)BossRival.AttackKind.RocketPunch);
        Boss.PlayVoice(Boss.AttackVoiceId);
        punch.SummonRocketPunch(lockOnTime, "SE_BOSS_06_BOSS2_PUNCH_GENERATE");
        yield return Wait.Seconds(lockOnTime - MotionLeadSeconds);
        Animator.SetTrigger("RocketPunch");
        yield return Wait.Seconds(MathF.Min(MotionLeadSeconds, lockOnTime));

        punch.Transform.Pose = Boss.RocketPunchLaunch.Pose;
        punch.ShootRocketPunch(Boss.RocketPunchHomingRate, Boss.RocketPunchMoveSpeed, Boss.RocketPunchDamage, Boss.RocketPunchReturnSpeed);
        yield return WaitForState("RocketPunch");
    }
}

/// <summary>Waves away a punch that has sat on the launch pad for too long.</summary>
public sealed class BossRivalActionRemoveRocketPunch : BossRivalFsmStateAction
{
    protected override void Begin() => Play(Remove());
    protected override void Abort() => ResetTriggers("RemovePunch");

    IEnumerator<Wait> Remove()
    {
        StartActionLookAt("Rival:RemoveRocketPunch", Boss.RocketPunch.Transform);
        yield return TurnTo(Boss.RocketPunch.Transform);
        Animator.SetTrigger("RemovePunch");
        Boss.RocketPunch.HidePunch();
        yield return WaitForState("RemovePunch");
    }
}
