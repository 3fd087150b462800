namespace Game;

/// <summary>
/// Blows the blockers off and opens the core until the phase's stun time is over or the core is hit. It never finishes: the state is
/// left on the Giant's "RETURN_PUNCH" or its death.
/// </summary>
public sealed class BossGiantActionStun : BossGiantFsmStateAction
{
    /// <summary>Set to whether a core hit ended the stun.</summary>
    public Var<bool> StoreDamaged;

    float _secondsLeft;
    bool _isStunFinished;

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
        _secondsLeft = Giant.GetCurrentPhaseParam().StunTime;
        _isStunFinished = false;
    }

    protected override void Update()
    {
        if (_isStunFinished) return;
        if (Giant.State != BossBase.BossState.Down)
        {
            StoreDamaged.Value = true;
            CloseCore();
        }
        else if ((_secondsLeft -= Clock.Delta) <= 0)
        {
            Giant.AfterCoreExposureTermination();
            Animator.SetTrigger("DamageEnd");
            CloseCore();
        }
    }

    void CloseCore()
    {
        _isStunFinished = true;
        Giant.Core.SetActiveCore(false);
    }
}
