namespace Game;

/// <summary>
/// The Dragon drives its hand into the ground, and its arm rises below the fetters. If they are seized, the partner dies at once.
/// </summary>
public sealed class BossDragonActionPredationAttack : BossDragonFsmStateAction
{
    public const string EffectOnEventName = "EffectOn", EffectOffEventName = "EffectOff";

    const float RayDistance = 100;

    protected override string ActionName => "ParasitoidAttack";

    BossDragonArm Arm => Dragon.Arm;

    protected override void Begin()
    {
        if (GroundProbe.Below(Partner.Instance.Fetters!.Transform.Position, RayDistance) is not { } ground)
        {
            // Fetters that hang over the abyss are no fault of the stage.
            FsmActionUtils.Log(this, "捕食攻撃に必要な地面が見つかりません");
            Finish();
            return;
        }
        Arm.Transform.Position = ground;
        Listen(EffectOnEventName, OnEffectOnTrigger);
        Listen(EffectOffEventName, () => Dragon.ThrustInEffect.Hide(immediately: false));
        Play(Attack());
    }

    protected override void Abort()
    {
        if (!Arm.IsPredationSuccess || !TryKill()) Arm.AbortPredation(Dragon.CanPredationAttack);
        Dragon.ThrustInEffect.Hide(immediately: true);
        ResetTriggers("Eat", "EatEnd");
    }

    IEnumerator<Wait> Attack()
    {
        Animator.SetTrigger("Eat");
        SetActionLookAt("Dragon:Predation", null);
        PlayAttackVoice();
        yield return Wait.Until(() => Animator.Current().IsNamed("eatLoop"));

        Arm.StartPredation();
        Dragon.DragonFlavorListener?.OnStartPredationAttack();
        yield return Wait.Until(() => Arm.IsPredationAnimFinished);

        if (!Arm.IsPredationSuccess) Dragon.OnDodgeAttack(BossDragon.AttackKind.Predation);
        else if (TryKill()) yield return WaitForGameOver();
        else Arm.AbortPredation(Dragon.CanPredationAttack);

        yield return Animate("EatEnd", "eatEnd");
    }

    /// <summary>An invincible partner survives and is shown again; otherwise the fight could not go on.</summary>
    static bool TryKill()
    {
        var partner = Partner.Instance;
        partner.InstantKill();
        if (!partner.GameHealth.IsAlive()) return true;
        partner.SetHide(false);
        return false;
    }

    void OnEffectOnTrigger()
    {
        Dragon.ThrustInEffect.Show();
        BossSound.Play("SE_BOSS_04_PREDATION_DELVE", Dragon.ThrustInEffect.Transform);
    }
}
