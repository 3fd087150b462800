namespace Game;

/// <summary>Locks on to the player and fires one homing bullet.</summary>
public sealed class BossGodActionBulletAttack : BossGodFsmStateAction
{
    protected override void Begin() => Play(Attack());

    protected override void Abort()
    {
        Boss.StopTargetBeam();
        Boss.StopBulletCharge();
    }

    IEnumerator<Wait> Attack()
    {
        Boss.ShootTargetBeam(isPlayerTarget: true, Boss.BulletAttackLockOnTime, BossGod.NoAttackKind);
        Boss.BulletCharge();
        yield return Wait.Seconds(Boss.BulletAttackLockOnTime);
        Boss.BulletAttack(isPlayerTarget: true, BossGod.NoAttackKind);
    }
}

/// <summary>Locks on to the player and fires a flash ball at the ground there.</summary>
public sealed class BossGodActionFlashBallAttack : BossGodFsmStateAction
{
    /// <summary>Offsets from the player in world space, which successive shots take in turn.</summary>
    public Vector3[] ShootPositionOffsets = [];

    int _attackCount;

    protected override void Begin() => Play(Attack());
    protected override void Abort() => Boss.StopFlashBallTargetBeam();

    IEnumerator<Wait> Attack()
    {
        Boss.ShootFlashBallTargetBeam();
        yield return Wait.Seconds(Boss.FlashBallAttackLockOnTime);
        var offset = ShootPositionOffsets.Length > 0 ? ShootPositionOffsets[_attackCount % ShootPositionOffsets.Length] : Vector3.Zero;
        Boss.FlashBallEmitter.ShootBullet(isPlayerTarget: true, BossGod.NoAttackKind, offset: offset);
        _attackCount++;
    }
}

/// <summary>An action that plays one motion and takes effect at that motion's "Invoke" event.</summary>
public abstract class BossGodMotionAction(string motion) : BossGodFsmStateAction
{
    public const string InvokeEventName = "Invoke";

    SoundManager.Handle? _sound;
    bool _isInvoked;

    /// <summary>Whether what was invoked still keeps the action from finishing.</summary>
    protected virtual bool IsBusy => false;

    protected override void Begin()
    {
        _isInvoked = false;
        Animator.SetTrigger(motion);
        _sound = BossSound.Play("SE_BOSS_06_MOTION_STAGE3_MOVEMENT", Body);
        Listen(InvokeEventName, () =>
        {
            Invoke();
            _isInvoked = true;
        });
        Play(WaitForEnd());
    }

    protected override void Abort()
    {
        Animator.ResetTrigger(motion);
        BossSound.Stop(ref _sound, fadeTime: 0.5f);
    }

    protected abstract void Invoke();

    IEnumerator<Wait> WaitForEnd()
    {
        yield return WaitForState(motion);
        while (!_isInvoked || IsBusy) yield return Wait.Frame;
    }
}

/// <summary>Calls the next wave of mobs. The previous one must be closed.</summary>
public sealed class BossGodActionSummonMob() : BossGodMotionAction("Call")
{
    protected override void Begin()
    {
        if (!Boss.MobWaveManager.IsWaveClosed)
        {
            Log.Error("ザコが召喚出来ない状態で召喚行動が行われました");
            Finish();
            return;
        }
        base.Begin();
        Boss.PlayBossVoice(Boss.SummonVoiceID);
    }

    protected override void Invoke() => Boss.MobWaveManager.OpenWave();
}

/// <summary>Throws three swords, or five in the last phase.</summary>
public sealed class BossGodActionSwordThrowingAttack() : BossGodMotionAction("SwordAttack")
{
    public const string Name = "TigerSword";

    protected override string ActionName => Name;
    protected override bool IsBusy => Boss.IsPlayingSwordFormation();

    protected override void Invoke() => Boss.PlaySwordFormation(Boss.CurrentPhaseIndex == Boss._CoreList.Length - 1
        ? BossGod.SwordFormationType.Throwing5Swords
        : BossGod.SwordFormationType.Throwing3Swords);

    protected override void Abort()
    {
        base.Abort();
        if (IsBusy) Boss.AbortSwordFormation();
    }
}

/// <summary>Tests whether the last wave is closed.</summary>
public sealed class BossGodCanSummonMob : BossCanQuery<BossGod>
{
    protected override bool Test() => Boss.MobWaveManager.IsWaveClosed;
}

/// <summary>Tests whether the current phase uses swords.</summary>
public sealed class BossGodCanSwordThrowingAttack : BossCanQuery<BossGod>
{
    protected override bool Test() => Boss.GetSwordThrowingAttackCoolTime() > 0;
}

/// <summary>Stores an attack's cool time for the current phase.</summary>
public sealed class BossGodGetCoolTime : InstantBossAction<BossGod>
{
    public enum CoolTimeType { Bullet, FlashBall, SwordThrowing }

    public CoolTimeType Type;
    public Var<float> StoreCoolTime;

    protected override void Run() => StoreCoolTime.Value = Type switch
    {
        CoolTimeType.Bullet => Boss.GetBulletAttackCoolTime(),
        CoolTimeType.FlashBall => Boss.GetFlashBallAttackCoolTime(),
        CoolTimeType.SwordThrowing => Boss.GetSwordThrowingAttackCoolTime(),
        _ => 0,
    };
}
