using static Game.BossKirin;

namespace Game;

/// <summary>Base of the standing bullet attacks: the Kirin turns to its target while it locks on, then shoots.</summary>
public abstract class BossKirinBulletAction : BossKirinFsmStateAction
{
    enum State { Prepare, Shoot }

    public Var<bool> IsPlayerTarget = true;
    public Var<float> TurnAnglePerSec = 90;

    readonly SimpleStateMachine<State> _steps = new();
    Transform _target = null!;

    protected abstract AttackKind Kind { get; }

    protected override void Begin()
    {
        _target = BossTarget.Of(IsPlayerTarget.Value);
        LookAt("Kirin:BulletAttack", _target);
        StartSteps(_steps, State.Prepare, (state, time) =>
        {
            if (state == State.Prepare) Prepare(time);
            else Shoot(time);
        });
    }

    protected override void Abort() => StopShooting();

    protected abstract void Shoot(float time);

    void Prepare(float time)
    {
        if (time == 0)
        {
            LockOn(IsPlayerTarget.Value, Kirin.BulletAttackLockOnTime, Kind);
            Kirin.PlayBossVoice(Kirin.AttackVoiceId);
        }
        Turn(FacingTowards(_target.Position), TurnAnglePerSec.Value);
        if (time >= Kirin.BulletAttackLockOnTime) _steps.ChangeState(State.Shoot);
    }
}

/// <summary>One homing bullet, and a pause.</summary>
public sealed class BossKirinActionBulletAttack : BossKirinBulletAction
{
    protected override string ActionName => "NormalBullet";
    protected override AttackKind Kind => AttackKind.Bullet;

    protected override void Shoot(float time)
    {
        if (time == 0) Kirin.BulletAttack(IsPlayerTarget.Value, (int)Kind);
        if (time >= Kirin.BulletAttackPostWaitTime) Finish();
    }
}

/// <summary>A burst of homing bullets, whose size and rhythm the phase sets.</summary>
public sealed class BossKirinActionMultiBulletAttack : BossKirinBulletAction
{
    const int MinShots = 2;
    const float MinIntervalSeconds = 0.1f;

    int _count, _fired;
    float _interval, _secondsToNextShot;

    protected override string ActionName => "GeneralNormalBullet";
    protected override AttackKind Kind => AttackKind.MultiBullet;

    protected override void Begin()
    {
        var phase = Kirin.GetCurrentPhaseParam();
        _count = Math.Max(phase.BulletShootCount, MinShots);
        _interval = MathF.Max(phase.BulletShootIntervalTime, MinIntervalSeconds);
        _secondsToNextShot = _fired = 0;
        base.Begin();
    }

    protected override void Shoot(float time)
    {
        _secondsToNextShot -= Clock.Delta;
        if (_secondsToNextShot > 0) return;
        _secondsToNextShot = _interval;
        FireBurstShot(IsPlayerTarget.Value, Kind, _fired++, _count);
        if (_fired == _count) Finish();
    }
}
