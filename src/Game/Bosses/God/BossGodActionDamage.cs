namespace Game;

/// <summary>Flinches, and opens the next phase once the motion is over and the wave has gone.</summary>
public sealed class BossGodActionDamage : BossGodFsmStateAction
{
    const string Motion = "Damage";

    protected override void Begin()
    {
        Boss.DisableSubAttackFSM();
        if (Boss.CurrentPhaseIndex < Boss._CoreList.Length - 1) Animator.SetTrigger(BossGod.CoreDamageTrigger(Boss.CurrentPhaseIndex));
        Animator.SetTrigger(Motion);
        BossSound.Play("SE_BOSS_06_MOTION_FALTER", Body);
        Boss.PlayBossVoice(Boss.DamageVoiceID);
        Play(Recover());
    }

    IEnumerator<Wait> Recover()
    {
        yield return WaitForState(Motion);
        while (!Boss.MobWaveManager.IsWaveClosed) yield return Wait.Frame;
        Boss.SetNextPhase();
        Boss.EnableSubAttackFSM();
    }
}
