namespace Game;

/// <summary>Locks on to the player and fires one homing bullet.</summary>
public sealed class BossTigerActionBulletAttack : BossTigerFsmStateAction
{
    protected override string ActionName => "NormalBullet";

    protected override void Begin()
    {
        LookAt("Tiger:Bullet", BossTarget.Player);
        Play(Attack());
    }

    protected override void Abort()
    {
        Tiger.StopTargetBeam();
        Tiger.StopBulletCharge();
    }

    IEnumerator<Wait> Attack()
    {
        const int Kind = (int)BossTiger.AttackKind.Bullet;
        yield return Wait.Steps(Turn(PlayerPosition, Tiger.NoTurnAngle));
        Tiger.ShootTargetBeam(isPlayerTarget: true, Tiger.BulletAttackLockOnTime, Kind);
        Tiger.BulletCharge();
        PlayAttackVoice();
        yield return Wait.Seconds(Tiger.LockOnTime);
        Tiger.BulletAttack(isPlayerTarget: true, Kind);
    }
}

/// <summary>Charges, fires a bolt into the sky and starts the next thunder pattern, which goes on after the action.</summary>
public sealed class BossTigerActionThunderAttack : BossTigerFsmStateAction
{
    const float AntennaSoundSeconds = 1.2f;

    static readonly NameHash IdleState = "idle";

    /// <summary>Seconds from the start of the charge to its effect, and to the launch.</summary>
    public Var<float> ChargeStartTime = 1, ChargeTime = 3.5f;

    /// <summary>Seconds from the launch to the pattern.</summary>
    public Var<float> LaunchTime = 1.5f;

    protected override string ActionName => "ThunderAttack";

    protected override void Begin()
    {
        SetActionLookAt("Tiger:ThunderCharge", null);
        Play(Attack());
    }

    protected override void Abort()
    {
        ResetTriggers("LightningChargeStart");
        // Its arrival would raise a storm that nothing ends.
        Tiger.LaunchThunderController.AbortEffect();
    }

    protected override void End() => Tiger.ThunderChargeEffect.Object.SetActive(false);

    IEnumerator<Wait> Attack()
    {
        yield return Wait.Steps(Turn(PlayerPosition, noTurnAngle: 0));
        Animator.SetTrigger("LightningChargeStart");
        PlayAttackVoice();
        Timers.After(Tiger, AntennaSoundSeconds, () => BossSound.Play("SE_BOSS_05_ANTENNA", Tiger.BodyCenterLocator));
        yield return Wait.Seconds(ChargeStartTime.Value);

        Tiger.ThunderChargeEffect.Object.SetActive(true);
        BossSound.Play("SE_BOSS_05_THUNDER_CHARGE", Tiger.BodyCenterLocator);
        yield return Wait.Seconds(ChargeTime.Value - ChargeStartTime.Value);

        var bolt = Tiger.LaunchThunderController;
        bolt.StartEffect(bolt.Transform.Position, Tiger.ThunderManager.Transform.Position, _ => Tiger.ThunderManager.ShowThunderCloud());
        Tiger.LaunchThunderCastEffect.SetActive(true);
        BossSound.Play("SE_BOSS_05_THUNDERBOLT_ATTACK", Tiger.BodyCenterLocator);
        yield return Wait.Seconds(LaunchTime.Value);

        Tiger.ActivateThunder();
        while (!Animator.Current().IsNamed(IdleState)) yield return Wait.Frame;
    }
}
