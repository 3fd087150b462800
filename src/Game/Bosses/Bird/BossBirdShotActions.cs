using static Game.BossBird;

namespace Game;

/// <summary>Base of the attacks that the Bird spits from its beak: lock on, charge, fire.</summary>
public abstract class BossBirdShotAction : BossBirdFsmStateAction
{
    protected const string SpitTrigger = "FlashBlast";

    protected abstract string LookAtId { get; }

    protected sealed override void Begin() => Play(Run());

    protected sealed override void End()
    {
        Bird.StopTargetBeam();
        Effects.StopBulletChargeEffect();
        Effects.StopRapidShootEffect();
        ResetTriggers(SpitTrigger);
    }

    protected abstract IEnumerator<Wait> Attack();

    protected Wait FacePlayer() => Wait.Steps(StartTurnYawToTarget(BossTarget.Player, Bird._TurnTime));

    /// <summary>Locks on to the player and winds up, so that a shot leaves just as the lock-on ends.</summary>
    protected IEnumerator<Wait> AimSingleShot(AttackKind kind)
    {
        Bird.ShootTargetBeam(isPlayerTarget: true, Bird._BulletAttackLockOnTime, (int)kind);
        yield return Wait.Seconds(Bird._BulletAttackLockOnTime - WindUpSeconds);
        yield return Wait.Steps(WindUp(SpitTrigger));
    }

    /// <summary>A burst starts charging only after the whole lock-on.</summary>
    protected IEnumerator<Wait> AimBurst(AttackKind comboKind)
    {
        Bird.ShootTargetBeam(isPlayerTarget: true, Bird._BulletAttackLockOnTime, (int)AttackKind.MultiFlashBall);
        yield return Wait.Seconds(Bird._BulletAttackLockOnTime);
        yield return Wait.Steps(StartCharging());
        Bird.OnInvokeComboAttack((int)comboKind);
        Effects.PlayRapidShootEffect();
    }

    protected IEnumerator<Wait> FireBurst(int shots, float interval, Action fire)
    {
        for (var i = 0; i < shots; i++)
        {
            Animator.SetTrigger(SpitTrigger);
            yield return Wait.Seconds(SpitSeconds);
            fire();
            Effects.PlayShootEffect();
            yield return PauseAfterShot(interval);
        }
        Effects.StopRapidShootEffect();
    }

    /// <summary>What the spitting animation leaves of the interval, rounded down to whole seconds.</summary>
    protected static Wait PauseAfterShot(float interval) => Wait.Seconds((int)(interval - SpitSeconds));

    IEnumerator<Wait> Run()
    {
        LookAt(LookAtId, BossTarget.Player);
        yield return Wait.Steps(Attack());
        // After a long pause between shots, the last animation is already over.
        if (Animator.Current().IsNamed("flashBlast")) yield return WaitForState("flashBlast");
    }
}

/// <summary>One homing sound-wave bullet at the player.</summary>
public sealed class BossBirdActionBulletAttack : BossBirdShotAction
{
    protected override string ActionName => "NormalBullet";
    protected override string LookAtId => "Bird:BulletAttack";

    protected override IEnumerator<Wait> Attack()
    {
        yield return FacePlayer();
        yield return Wait.Steps(AimSingleShot(AttackKind.Bullet));
        Bird.RestBulletNum = 0;
        Bird.ShotSoundWaveBullet(isPlayerTarget: true);
    }
}

/// <summary>A burst of sound-wave bullets at the player.</summary>
public sealed class BossBirdActionMultiBulletAttack : BossBirdShotAction
{
    protected override string ActionName => "GeneralNormalBullet";
    protected override string LookAtId => "Bird:MultiBulletAttac";

    protected override IEnumerator<Wait> Attack()
    {
        yield return FacePlayer();
        yield return Wait.Steps(AimBurst(AttackKind.Bullet));
        Bird.Hints?.InvokeMultiBulletAttack();
        var shots = Bird.RestBulletNum = Bird._MultiBulletAttackNumberOfBurst;
        yield return Wait.Steps(FireBurst(shots, Bird._MultiBulletAttackInterval, () => Bird.ShotSoundWaveBullet(isPlayerTarget: true)));
    }
}

/// <summary>One flash ball at the player's feet.</summary>
public sealed class BossBirdActionSingleFlashBall : BossBirdShotAction
{
    protected override string ActionName => "FlashBallBullet";
    protected override string LookAtId => "Bird:SingleFlashBall";

    protected override IEnumerator<Wait> Attack()
    {
        Bird._BlastingBulletEmitter.SetBlastRange(Bird._FlashBlastRange);
        yield return FacePlayer();
        yield return Wait.Steps(AimSingleShot(AttackKind.SingleFlashBall));
        Bird.RestFlashBallNum = 0;
        Bird.ShotFlashBallBullet(Bird.FindBullet(Bird._FlashBallBulletID), isPlayerTarget: true, AttackKind.SingleFlashBall);
    }
}

/// <summary>A burst of flash balls that follows the player.</summary>
public sealed class BossBirdActionBurstFlashBall : BossBirdShotAction
{
    protected override string ActionName => "GeneralFlashBallBullet";
    protected override string LookAtId => "Bird:BurstFlashBall";

    protected override IEnumerator<Wait> Attack()
    {
        var ball = Bird.FindBullet(Bird._FlashBallBulletID);
        Bird._BlastingBulletEmitter.SetBlastRange(Bird._FlashBlastRange);
        yield return Wait.Steps(AimBurst(AttackKind.MultiFlashBall));
        var shots = Bird.RestFlashBallNum = Bird._FlashBallNumberOfBurst;
        yield return Wait.Steps(FireBurst(shots, Bird._FlashBallBurstInterval,
            () => Bird.ShotFlashBallBullet(ball, isPlayerTarget: true, AttackKind.MultiFlashBall)));
    }
}

/// <summary>
/// Volleys of flash balls: one at the target and five around it, on a hexagon whose sixth corner is the way out.
/// One volley, never the first, aims at the partner.
/// </summary>
public sealed class BossBirdActionWideRangeBurstFlashBall : BossBirdShotAction
{
    const float BallIntervalSeconds = 0.1f;

    /// <summary>Where the gap can lie, in degrees from the target's facing.</summary>
    static readonly float[] GapAngles = [-72, 0, 72];

    /// <summary>The balls of the ring, in degrees from the gap; shuffled for every volley.</summary>
    readonly float[] _ringAngles = [60, 120, 180, 240, 300];
    BulletParamSO.Data?[] _balls = [];

    protected override string ActionName => "WaveFlashBallBullet";
    protected override string LookAtId => "Bird:WideRangeBurstFlashBall";

    protected override IEnumerator<Wait> Attack()
    {
        _balls = Array.ConvertAll([Bird._FlashBallBulletID, Bird._SlowlyFlashBallBulletID, Bird._FastFlashBallBulletID], Bird.FindBullet);
        Bird._BlastingBulletEmitter.SetBlastRange(Bird._WideRangeFlashBlastRange);
        yield return Wait.Steps(AimBurst(AttackKind.MultiFlashBall));
        Bird.Hints?.InvokeWideFlashBallAttack();
        var volleys = Bird._WideRangeFlashBallNumberOfBurst;
        Bird.RestFlashBallNum = volleys * (_ringAngles.Length + 1);
        var partnerVolley = Rng.Range(1, volleys);
        for (var i = 0; i < volleys; i++)
        {
            yield return Wait.Steps(Volley(isPlayerTarget: i != partnerVolley, isLast: i == volleys - 1));
            yield return PauseAfterShot(Bird._WideRangeFlashBallBurstInterval);
        }
    }

    IEnumerator<Wait> Volley(bool isPlayerTarget, bool isLast)
    {
        var target = BossTarget.Of(isPlayerTarget);
        Animator.SetTrigger(SpitTrigger);
        Start(StartTurnYawToTarget(target, 1));
        LookAt(LookAtId, target);
        yield return Wait.Seconds(SpitSeconds);

        var center = target.Position;
        var gap = target.Euler.Y + GapAngles[Rng.Range(0, GapAngles.Length)];
        AlgorithmUtils.Shuffle(_ringAngles);
        Fire(Vector3.Zero);
        Effects.PlayShootEffect();
        if (isLast) Effects.StopRapidShootEffect();
        yield return Wait.Seconds(BallIntervalSeconds);

        // At this distance the blasts just cover the ground between them.
        var radius = Bird._WideRangeFlashBlastRange * MathF.Sqrt(3);
        foreach (var angle in _ringAngles)
        {
            Fire(Maths.Polar(gap + angle, radius) + (center - target.Position).Flat());
            yield return Wait.Seconds(BallIntervalSeconds);
        }

        void Fire(Vector3 offset) =>
            Bird.ShotFlashBallBullet(_balls[Rng.Range(0, _balls.Length)], isPlayerTarget, AttackKind.MultiFlashBall, offset);
    }
}
