using static Game.BossBase;

namespace Game;

/// <summary>
/// His own punch weakens the barrier and lays him down, until a valid spirit hits or the stun time is over. Then he restores the barrier.
/// Leaving the action early does not end <see cref="BossState.Down"/>.
/// </summary>
public sealed class BossRivalActionRocketPunchStun : BossRivalFsmStateAction
{
    const float WeakenSeconds = 1.6666f, BarrierEffectSeconds = 2.6666f;
    const float RecoverVoiceDelaySeconds = 4;

    bool _isBarrierRestored;

    protected override void Begin()
    {
        Boss.LookAtSystem?.ResetAllLayers();
        Boss.PlayFloatingSE(false);
        Listen("Barrier", RestoreBarrier);
        Play(Stun());
    }

    protected override void End() => Boss.PlayFloatingSE(true);

    IEnumerator<Wait> Stun()
    {
        Animator.SetTrigger("Stun_Start");
        Boss.HitEffect.PlayStunEffect(Boss.BodyCenterTransform);
        Body.Rotation = BossRival.FacingArena;
        BossSound.Play("SE_BOSS_06_STUN", Boss.Sword.Transform);
        Boss.PlayVoice(Boss.RocketPunchStunVoiceId);
        PlayBarrierEffect(Boss.WeakenBarrierAnimator, "FadeTo");
        yield return Wait.Seconds(WeakenSeconds);

        Boss.StartDownState();
        for (var time = 0f; time < Boss.StunTime && Boss.State == BossState.Down; time += Clock.Delta) yield return Wait.Frame;
        var isDamaged = Boss.State != BossState.Down;
        Boss.EndDownState();

        _isBarrierRestored = false;
        if (isDamaged) ReactToDamage();
        else Animator.SetTrigger("Stun_Recover");
        yield return WaitForState(isDamaged ? "Damage" : "StunRecover");
        yield return Wait.Until(() => _isBarrierRestored);
        if (Boss.GetPhase() == 2) Boss.SetLowHealthEffectRate(0);
    }

    void ReactToDamage()
    {
        Animator.SetTrigger("Damage");
        Boss.PlayVoice(Boss.SpiritDamageVoiceId);
        Boss.SetLowHealthEffectRate(Maths.Clamp01(Boss.TotalDamageAmount * 0.5f));
        SayAfter(RecoverVoiceDelaySeconds, Boss.RecoverDamageVoiceId);
    }

    void RestoreBarrier()
    {
        BossSound.Play("SE_BOSS_06_REPAIR_BARRIER", Boss.RecoverBarrierAnimator.Transform);
        Boss.PlayVoice(Boss.TotalDamageAmount == 2 ? Boss.TwiceDamageRestoreBarrierVoiceId : Boss.DefaultRestoreBarrierVoiceId);
        PlayBarrierEffect(Boss.RecoverBarrierAnimator, "RecoverFrom");
        Timers.After(Boss, BarrierEffectSeconds, () => _isBarrierRestored = true);
    }

    void PlayBarrierEffect(Animator effect, string levelParameter)
    {
        // An inactive animator would lose the parameter.
        effect.Object.SetActive(true);
        effect.SetInt(levelParameter, 0);
        Timers.After(Boss, BarrierEffectSeconds, () => effect.Object.SetActive(false));
    }
}

/// <summary>Staggers under an arrow for as long as the shield's damage state machine plays, and comes out of it raged.</summary>
public sealed class BossRivalActionArrowStun : BossRivalFsmStateAction
{
    const float RotTime = 1.25f;

    static readonly NameHash StunState = "ArrowStun";

    protected override void Begin()
    {
        Boss.HideAllStageSwords();
        Boss.PlayFloatingSE(false);
        Boss.ArrowShieldDamageEventFSM.Object.SetActive(true);
        Start(FaceArena());
        Play(Stagger());
    }

    protected override void End()
    {
        Boss.PlayFloatingSE(true);
        Boss.IsRaged = true;
    }

    IEnumerator<Wait> Stagger()
    {
        while (Boss.ArrowShieldDamageEventFSM.Object.ActiveSelf) yield return Wait.Frame;
    }

    /// <summary>Turns only while he staggers, not during the transition into it.</summary>
    IEnumerator<Wait> FaceArena()
    {
        var start = Body.Rotation;
        for (var time = 0f; time < RotTime;)
        {
            yield return Wait.Frame;
            if (!Animator.Current().IsNamed(StunState)) continue;
            time += Clock.Delta;
            Body.Rotation = Maths.Nlerp(start, BossRival.FacingArena, Easing.EaseOutQuad(0, 1, Maths.Clamp01(time / RotTime)));
        }
    }
}

/// <summary>A hook for development builds; in the game it only interrupts him for a frame.</summary>
public sealed class BossRivalActionDebugDamage : BossRivalFsmStateAction
{
    protected override void Begin()
    {
        Boss.LookAtSystem?.ResetAllLayers();
        Boss.PlayFloatingSE(false);
        Play(Wait.Frame);
    }

    protected override void End() => Boss.PlayFloatingSE(true);
}
