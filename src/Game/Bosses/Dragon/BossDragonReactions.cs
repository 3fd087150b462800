namespace Game;

/// <summary>The stun after a rock, or the flinch after a core hit, which ends with the crown rolling to the next phase's core.</summary>
public sealed class BossDragonActionDamage : BossDragonFsmStateAction
{
    public enum Reason { ByRock, ByWeakSpirit }

    const int CrownLayer = 1;

    public Reason DamageReason;

    /// <summary>The phase whose core was hit.</summary>
    public Var<int> PhaseIndex;

    protected override void Begin()
    {
        LookAt("Dragon:Damage", null);
        Dragon.PlayBossVoice(Dragon.DamageVoiceId);
        Play(DamageReason == Reason.ByRock ? Reel() : Flinch());
    }

    protected override void Abort() => ResetTriggers("RockDamage", "CoreDamage");

    IEnumerator<Wait> Reel()
    {
        Animator.SetTrigger("RockDamage");
        Dragon.OnStun();
        Dragon.HitEffect.PlayStunEffect(Dragon.HitRockPos);
        yield return WaitForState("RockDamage");
    }

    IEnumerator<Wait> Flinch()
    {
        Animator.SetTrigger("CoreDamage");
        if (Dragon.GetCurrentActiveCore() is { } core) Dragon.HitEffect.PlayCoreDamageEffect(core.Transform);
        BossSound.Play("SE_BOSS_04_CORE_HIT", Dragon.CrownTransform);
        yield return WaitForState("CoreDamage");
        if (PhaseIndex.Value + 1 < Dragon.PhaseParamList.Count) yield return Wait.Steps(RollCrown());
    }

    IEnumerator<Wait> RollCrown()
    {
        var from = Dragon.PhaseParamList[PhaseIndex.Value].ActivateCore;
        var to = Dragon.PhaseParamList[PhaseIndex.Value + 1].ActivateCore;
        Dragon.SetCurrentCore(to);
        if (from == to)
        {
            FsmActionUtils.LogError(this, $"弱点が変わらない({from}→{to})");
            yield break;
        }
        Animator.SetTrigger($"Core{from}_to_{to}");
        BossSound.Play("SE_BOSS_04_CORE_ROLL", Dragon.BodyCenterTransform);
        NameHash idle = $"coreIdle{to}";
        yield return Wait.Until(() => Animator.Current(CrownLayer).IsNamed(idle));
    }
}

/// <summary>The Dragon's answer to a spirit that hits a closed core.</summary>
public sealed class BossDragonActionGuard : BossDragonFsmStateAction
{
    protected override void Begin() => Play(Animate("Guard"));
    protected override void Abort() => ResetTriggers("Guard");
}
