namespace Game;

/// <summary>Ends all attacks, brings the Tiger down and opens its current core, until that is hit or the stun time has run out.</summary>
public sealed class BossTigerActionStun : BossTigerFsmStateAction
{
    /// <summary>The names in the cover triggers, indexed by <see cref="BossTiger.CorePosition"/>.</summary>
    public static readonly string[] Covers = ["ShoulderCore_R", "ShoulderCore_L", "LegCore_L", "LegCore_R"];

    protected override void Begin()
    {
        LookAt("Tiger:Stun", null);
        Play(Stun());
    }

    IEnumerator<Wait> Stun()
    {
        Animator.SetTrigger("Stun_Start");
        Tiger.HitEffect.PlayStunEffect(Tiger.BodyCenterLocator);
        Tiger.DeactivateAllGimmicks();
        BossSound.Play("SE_BOSS_05_STUN", Tiger.BodyCenterLocator);
        Tiger.PlayBossVoice(Tiger.DamageVoiceId);
        yield return WaitForState("Stun_Start");

        var core = Tiger.GetCurrentCore(out var position);
        core.SetActiveCore(true);
        BossSound.Play("SE_BOSS_05_CORE_OPEN", core.Transform);
        Animator.SetTrigger($"CoverOpen_{Covers[(int)position]}");
        Tiger.StartDownState();
        var recoverTime = Clock.Now + Tiger.StunTime;
        yield return Wait.Until(() => Tiger.State != BossBase.BossState.Down || Clock.Now >= recoverTime);

        var isHit = Tiger.State != BossBase.BossState.Down;
        if (!isHit) core.SetActiveCore(false);
        Tiger.SetNextCore();
        Tiger.EndDownState();
        if (isHit) Tiger.PlayBossVoice(Tiger.DamageVoiceId);
        else Animator.SetTrigger($"CoverClose_{Covers[(int)position]}");
        yield return Animate(isHit ? "Damage" : "Stun_Recover");
    }
}

/// <summary>The answer to a spirit that hits a closed core while the Tiger rests.</summary>
public sealed class BossTigerActionGuard : BossTigerFsmStateAction
{
    protected override void Begin() => Play(Animate("Guard"));
}

/// <summary>A hook for development builds; it only takes a frame.</summary>
public sealed class BossTigerActionDebugDamage : BossTigerFsmStateAction
{
    protected override void Begin() => Play(Wait.Frame);
}
