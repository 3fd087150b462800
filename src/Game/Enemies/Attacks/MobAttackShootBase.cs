namespace Game;

/// <summary>The sequence of every shooting attack: charge and aim, fire, swing the gun back, and let the mob's animation end.</summary>
public abstract class MobAttackShootBase(Mob mob, MobParamSO.Data paramData, string startTrigger, string endState, string endHint)
    : MobAttackBase(mob, paramData)
{
    /// <summary>Seconds from the start of the attack to its first shot.</summary>
    public const float ChargeSeconds = 1;

    const float FollowThroughSeconds = 0.25f, ReturnSeconds = 0.5f, EndTimeoutSeconds = 2;

    protected static readonly NameHash ShootTrigger = "Shoot";
    static readonly Quaternion ZAxis90Rotation = Maths.AngleAxis(90, Vector3.UnitZ);

    readonly NameHash _startTrigger = startTrigger, _endState = endState;
    int _gunIndex;

    protected MobBulletShooting Shooting { get; } = new(Map.Current?.EnemyBulletManager, paramData, mob.Name);
    protected MobShootWeapon CurrentShootWeapon => Mob._ShootWeaponData[_gunIndex].MobShootWeapon;
    protected Transform Target { get; private set; } = null!;

    /// <summary>How much of the charge the gun takes to swing onto the target.</summary>
    protected virtual float SwingSeconds => 0.75f;

    /// <summary>Seconds from the first shot to the last.</summary>
    protected virtual float VolleySeconds => 0;
    protected virtual bool AlternatesGuns => true;

    public sealed override void AttackTo(Transform target, bool isPlayerDetection)
    {
        if (!Shooting.CacheEnemyBulletPool()) return;
        IsAttacking = true;
        Target = target;
        if (AlternatesGuns) _gunIndex = (_gunIndex + 1) % Mob._ShootWeaponData.Length;
        CurrentShootWeapon.PlayChargeEffect();
        Mob._Animator.SetTrigger(_startTrigger);
        var first = Load();
        CurrentShootWeapon.Aim(AimRotation, delay: 0, SwingSeconds, ChargeSeconds - SwingSeconds, () =>
        {
            Fire(first, Target.Position);
            CurrentShootWeapon.ResetAim(AimRotation, VolleySeconds + FollowThroughSeconds, ReturnSeconds,
                () => Checker.Register(_endState, endHint, EndTimeoutSeconds));
        });
    }

    /// <summary>Prepares the attack and returns its first bullet, waiting at the muzzle.</summary>
    protected virtual EnemyBullet Load() => Shooting.RentBullet(CurrentShootWeapon.MuzzleTransform);

    protected virtual Vector3 AimDirection(Transform launch) => Target.Position - launch.Position;

    /// <summary>Plays the gun's kick for one shot.</summary>
    protected virtual void Recoil() => CurrentShootWeapon.PlayAnimation(ShootTrigger);

    protected void Fire(EnemyBullet bullet, Vector3 targetPos)
    {
        Shooting.ShootBullet(
            bullet, Mob.Transform, Mob._VisibleStateProviderCollection, Target, targetPos, CurrentShootWeapon.MuzzleTransform, IsBerserker);
        Recoil();
        CurrentShootWeapon.PlayShootEffect();
    }

    protected override void EndAttack()
    {
        base.EndAttack();
        Shooting.DeleteAllBullet();
    }

    Quaternion AimRotation(Transform launch) => Maths.LookRotation(AimDirection(launch)) * ZAxis90Rotation;
}
