using static Game.BossKirin;

namespace Game;

/// <summary>The Kirin jumps, glides to another spot and lands, optionally firing on the way. In the air it can't be stunned.</summary>
public sealed class BossKirinActionMoveSpot : BossKirinFsmStateAction
{
    enum State { Prepare, Rise, TurnToTarget, Glide, TurnToForward, Land }

    const string Jump = "Jump";

    /// <summary>The last shot leaves at this part of the glide.</summary>
    const float LastShotRate = 0.9f;

    public Var<SceneObject?> NextSpot;
    public Var<float> RiseTime = 1, TurnToTargetTime = 1, GlideTime = 2, TurnToForwardTime = 1;
    public Var<bool> ShootBulletOnMove = false, IsPlayerTarget = false;

    readonly SimpleStateMachine<State> _steps = new();
    BossKirinSpot _spot = null!;
    Quaternion _turnFrom, _turnTo;
    Vector3 _glideFrom;
    float _modelHeight;
    int _fired;

    protected override string ActionName => IsShooting ? "MoveGeneralNormalBullet" : "";

    bool IsShooting => ShootBulletOnMove.Value;

    protected override void Begin()
    {
        if (NextSpot.Value.Alive()?.Get<BossKirinSpot>() is not { } spot)
        {
            FsmActionUtils.LogError(this, "移動先の足場が不明です");
            Finish();
            return;
        }
        _spot = spot;
        _fired = 0;
        Kirin.CurrentSpot?.Free();
        Kirin.CurrentSpot = null;
        LookAt("Kirin:MoveSpot", IsShooting ? BossTarget.Of(IsPlayerTarget.Value) : null);
        StartSteps(_steps, IsShooting ? State.Prepare : State.Rise, Step);
    }

    protected override void Abort()
    {
        if (IsShooting) Kirin.Burst.Stop();
        ResetTriggers(Jump);
    }

    void Step(State state, float time)
    {
        var stand = _spot.StandLocator;
        switch (state)
        {
            case State.Prepare: Prepare(time); break;
            case State.Rise: Rise(time); break;
            case State.TurnToTarget: Turn(time, FacingTowards(stand.Position), TurnToTargetTime.Value, then: State.Glide); break;
            case State.Glide: Glide(time); break;
            case State.TurnToForward: Turn(time, MathUtils.LookRotationXZ(stand.Forward), TurnToForwardTime.Value, then: State.Land); break;
            case State.Land: Land(time); break;
        }
    }

    /// <summary>Waits just long enough for the lock-on to end as the glide begins.</summary>
    void Prepare(float time)
    {
        if (time == 0) LockOn(IsPlayerTarget.Value, Kirin.ShootBulletOnMoveLockOnTime, AttackKind.BulletOnMove);
        if (time >= Kirin.ShootBulletOnMoveLockOnTime - RiseTime.Value - TurnToTargetTime.Value) _steps.ChangeState(State.Rise);
    }

    void Rise(float time)
    {
        if (time == 0)
        {
            Animator.SetTrigger(Jump);
            BossSound.Play("SE_BOSS_03_MOTION_JUMP", Body);
        }
        if (time >= RiseTime.Value) _steps.ChangeState(State.TurnToTarget);
    }

    void Turn(float time, Quaternion goal, float seconds, State then)
    {
        if (time == 0)
        {
            _turnFrom = Body.Rotation;
            _turnTo = goal;
            return;
        }
        Body.Rotation = Maths.Slerp(_turnFrom, _turnTo, Eased(time, seconds));
        if (time >= seconds) _steps.ChangeState(then);
    }

    void Glide(float time)
    {
        var model = Animator.Transform;
        if (time == 0)
        {
            _glideFrom = Body.Position;
            _modelHeight = model.LocalPosition.Y;
            BossSound.Play("SE_BOSS_03_MOTION_MOVE", Body);
        }
        var rate = Eased(time, GlideTime.Value);
        Body.Position = Vector3.Lerp(_glideFrom, _spot.StandLocator.Position, rate);
        model.LocalPosition = model.LocalPosition with { Y = _modelHeight * (1 - rate) };
        if (IsShooting) ShootIfDue(rate);
        if (time < GlideTime.Value) return;

        _spot.Stay();
        Kirin.CurrentSpot = _spot;
        if (IsShooting) Kirin.RapidShootEffect.SetActive(false);
        _steps.ChangeState(State.TurnToForward);
    }

    void ShootIfDue(float rate)
    {
        var count = Kirin.ShootBulletOnMoveShootCount;
        if (_fired < count && rate >= MathF.Min(_fired / MathF.Max(count - 1, 1), LastShotRate))
            Kirin.Burst.FireShot(IsPlayerTarget.Value, (int)AttackKind.BulletOnMove, _fired++, count);
    }

    void Land(float time)
    {
        if (time == 0) Kirin.OnMoveSpotFinished();
        if (!Animator.Current().IsNamed(Jump)) Finish();
    }

    static float Eased(float time, float seconds) => Easing.EaseInOutCubic(0, 1, time >= seconds ? 1 : time / seconds);
}
