using static Game.BossBase;

namespace Game;

/// <summary>
/// Blows the blockers off and opens the core until the phase's stun time is over or the core is hit. It never finishes: the state is
/// left on the Giant's "RETURN_PUNCH" or its death.
/// </summary>
public sealed class BossGiantActionStun : BossGiantFsmStateAction
{
    /// <summary>Set to whether a core hit ended the stun.</summary>
    public Var<bool> StoreDamaged;

    protected override void Begin()
    {
        Giant.HitByRocketPunchTimeline.SetActive(true);
        Giant.BreakCoreBlockerObjects();
        Giant.PlayBossVoice(Giant.StunVoiceId);
        Giant.HitEffect.PlayStunEffect(Giant.Core.Transform);
        BossSound.Play("SE_BOSS_AROUND_STONE_HIT", Giant.Punch.Transform);
        Giant.Core.SetActiveCore(true);
        LookAt("Giant:Stun", null);
        StoreDamaged.Value = false;
        Start(CloseCore());
    }

    IEnumerator<Wait> CloseCore()
    {
        var seconds = Giant.GetCurrentPhaseParam().StunTime;
        for (var time = 0f; Giant.State == BossState.Down && time < seconds; time += Clock.Delta) yield return Wait.Frame;

        StoreDamaged.Value = Giant.State != BossState.Down;
        Giant.Core.SetActiveCore(false);
        if (StoreDamaged.Value) yield break;
        Animator.SetTrigger("DamageEnd");
        Giant.AfterCoreExposureTermination();
    }
}
