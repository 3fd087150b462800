using static Game.BossTiger;

namespace Game;

/// <summary>Throws swords of the sub list at the player.</summary>
public sealed class BossTigerActionSwordThrowingAttack : BossTigerFsmStateAction
{
    /// <summary><see cref="Auto"/> takes the pattern from the Tiger's list, by the damage that it has taken.</summary>
    public enum ThrowingPattern { Throwing3Swords, Throwing5Swords, Throwing7Swords, Throwing9Swords, Auto }

    public Var<ThrowingPattern> Pattern;

    protected override string ActionName => "TigerSword";

    protected override void Begin()
    {
        LookAt("Tiger:SwordThrowing", BossTarget.Player);
        Play(Attack());
    }

    protected override void Abort() => AbortPlayingFormation();

    IEnumerator<Wait> Attack()
    {
        yield return Wait.Steps(Turn(BossTarget.Player.Position, Tiger.NoTurnAngle));
        Animator.SetTrigger("SwordThrowStart");
        Tiger.PlaySwordFormation(ChooseFormation(), new BossTigerFormationThrowingSwords.FormationParam { SwordList = Tiger.SubSwordList });
        Tiger.OnInvokeComboAttack((int)AttackKind.SwordThrowing);
        Tiger.OnStartAttack(AttackKind.SwordThrowing);
        PlayAttackVoice();
        yield return WaitForFormation();

        yield return Animate("SwordThrowEnd", "swordThrowEnd");
    }

    SwordFormationType ChooseFormation()
    {
        var pattern = Pattern.Value;
        var byDamage = Tiger.ThrowSwordNumList;
        if (pattern == ThrowingPattern.Auto && byDamage.Length > 0)
            pattern = byDamage[Math.Clamp(Tiger.InitialHitPoint - Tiger.HitPoint, 0, byDamage.Length - 1)];
        return pattern == ThrowingPattern.Auto ? SwordFormationType.Throwing3Swords : (SwordFormationType)pattern;
    }
}

/// <summary>Plants the swords of the fence, which then stays until it is released.</summary>
public sealed class BossTigerActionSwordFenceAttack : BossTigerFsmStateAction
{
    /// <summary>Lights the fence as soon as it is planted.</summary>
    public Var<bool> Activate = true;

    protected override string ActionName => "ElectricFence";

    protected override void Begin()
    {
        LookAt("Tiger:SwordFence", BossTarget.Player);
        Play(Attack());
    }

    protected override void Abort() => AbortPlayingFormation();

    IEnumerator<Wait> Attack()
    {
        yield return Wait.Steps(Turn(PlayerPosition, noTurnAngle: 0));
        if (Tiger.SwordFence.IsReady)
        {
            FsmActionUtils.LogWarning(this, "電気柵剣が既に起動中です、強制解放します");
            Tiger.SwordFence.Release();
        }
        Animator.SetTrigger("SwordElectricFenceStart");
        Tiger.PlaySwordFormation(SwordFormationType.SwordFence, new BossTigerFormationSwordFence.FormationParam
        {
            SwordList = Tiger.MainSwordList,
            SwordFenceLocators = Tiger.SwordFenceLocators,
        });
        Tiger.OnStartAttack(AttackKind.BuildSwordFence);
        PlayAttackVoice();
        var planting = Start(SetUpWhenPlanted());
        yield return WaitForState("swordElectricFence");
        yield return Wait.Done(planting);
    }

    IEnumerator<Wait> SetUpWhenPlanted()
    {
        yield return WaitForFormation();
        Tiger.SwordFence.Setup(Tiger.MainSwordList.GetSwords(Tiger.SwordFenceLocators.Length));
        if (Activate.Value) Tiger.SwordFence.Activate(patternIndex: -1, activeTime: 0, forNotice: false);
    }
}

/// <summary>Rings the partner with swords and hands them to the cage, which goes on after the action.</summary>
public sealed class BossTigerActionRestraintAttack : BossTigerFsmStateAction
{
    IDisposable? _kidnappingHold;

    protected override string ActionName => "ImprisonmentFetters";

    protected override void Begin()
    {
        LookAt("Tiger:Restraint", BossTarget.Partner);
        Play(Attack());
    }

    protected override void Abort()
    {
        AbortPlayingFormation();
        _kidnappingHold?.Dispose();
    }

    IEnumerator<Wait> Attack()
    {
        var partner = Partner.Instance;
        yield return Wait.Steps(Turn(partner.Transform.Position, Tiger.NoTurnAngle));
        while (partner.IsKidnapping) yield return Wait.Frame;
        _kidnappingHold = partner.KidnappingSystem.Hold(this);

        var swords = Tiger.MainSwordList.GetSwords(BossTigerFormationSwordCage.SwordNum);
        Animator.SetTrigger("SwordRestraintStart");
        Tiger.PlaySwordFormation(SwordFormationType.SwordCage,
            new BossTigerFormationSwordCage.FormationParam { Swords = swords, CageRadius = Tiger.SwordCageInitialRadius });
        Tiger.OnStartAttack(AttackKind.RestraintAttack);
        PlayAttackVoice();
        yield return WaitForFormation();

        Tiger.SwordCage.Activate(Tiger.SwordCageInitialRadius, Tiger.SwordCageFinishRadius, Tiger.SwordCageTimePerLap,
            Tiger.RestraintAttackRestraintTime, swords);
        _kidnappingHold.Dispose();
        yield return Animate("SwordRestraintEnd", "swordRestraintEnd");
    }
}

/// <summary>Starts the cage's finishing blows, and then never finishes.</summary>
public sealed class BossTigerActionFinishRestraint : BossTigerFsmStateAction
{
    protected override void Begin()
    {
        LookAt("Tiger:FinishRestraint", BossTarget.Partner);
        Play(Attack());
    }

    IEnumerator<Wait> Attack()
    {
        yield return Wait.Steps(Turn(Partner.Instance.Transform.Position, noTurnAngle: 0));
        if (Tiger.SwordCage is not { IsActive: true, IsFinishable: true })
        {
            FsmActionUtils.LogWarning(this, "トドメ演出の前に剣の檻が解除されています");
            yield break;
        }
        Tiger.SwordCage.StartFinishMode();
        Animator.SetTrigger("SwordRestraintKill");
        yield return WaitForGameOver();
    }
}
