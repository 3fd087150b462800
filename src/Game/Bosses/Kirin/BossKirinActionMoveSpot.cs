using static Game.BossKirin;

namespace Game;

/// <summary>The Kirin jumps, glides to another spot and lands, optionally firing on the way. In the air it can't be stunned.</summary>
public sealed class BossKirinActionMoveSpot : BossKirinFsmStateAction
{
    const string Jump = "Jump";

    /// <summary>The last shot leaves at this part of the glide.</summary>
    const float LastShotRate = 0.9f;

    public Var<SceneObject?> NextSpot;
    public Var<float> RiseTime = 1, TurnToTargetTime = 1, GlideTime = 2, TurnToForwardTime = 1;
    public Var<bool> ShootBulletOnMove = false, IsPlayerTarget = false;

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
        _fired = 0;
        Kirin.CurrentSpot?.Free();
        Kirin.CurrentSpot = null;
        LookAt("Kirin:MoveSpot", IsShooting ? BossTarget.Of(IsPlayerTarget.Value) : null);
        Play(Move(spot));
    }

    protected override void Abort()
    {
        if (IsShooting) Kirin.Burst.Stop();
        ResetTriggers(Jump);
    }

    IEnumerator<Wait> Move(BossKirinSpot spot)
    {
        if (IsShooting)
        {
            // The lock-on ends as the glide begins.
            LockOn(IsPlayerTarget.Value, Kirin.ShootBulletOnMoveLockOnTime, AttackKind.BulletOnMove);
            yield return Wait.Seconds(Kirin.ShootBulletOnMoveLockOnTime - RiseTime.Value - TurnToTargetTime.Value);
        }
        Animator.SetTrigger(Jump);
        BossSound.Play("SE_BOSS_03_MOTION_JUMP", Body);
        yield return Wait.Seconds(RiseTime.Value);
        yield return Wait.Steps(TurnTo(FacingTowards(spot.StandLocator.Position), TurnToTargetTime.Value));

        yield return Wait.Steps(Glide(spot.StandLocator));
        spot.Stay();
        Kirin.CurrentSpot = spot;
        if (IsShooting) Kirin.RapidShootEffect.SetActive(false);

        yield return Wait.Steps(TurnTo(MathUtils.LookRotationXZ(spot.StandLocator.Forward), TurnToForwardTime.Value));
        Kirin.OnMoveSpotFinished();
        while (Animator.Current().IsNamed(Jump)) yield return Wait.Frame;
    }

    IEnumerator<Wait> TurnTo(Quaternion goal, float seconds)
    {
        var start = Body.Rotation;
        return Tween(seconds, Easing.Type.EaseInOutCubic, rate => Body.Rotation = Maths.Slerp(start, goal, rate));
    }

    /// <summary>The body sinks back to its rest height on the way.</summary>
    IEnumerator<Wait> Glide(Transform goal)
    {
        var model = Animator.Transform;
        var start = Body.Position;
        var height = model.LocalPosition.Y;
        BossSound.Play("SE_BOSS_03_MOTION_MOVE", Body);
        return Tween(GlideTime.Value, Easing.Type.EaseInOutCubic, rate =>
        {
            Body.Position = Vector3.Lerp(start, goal.Position, rate);
            model.LocalPosition = model.LocalPosition with { Y = height * (1 - rate) };
            if (IsShooting) ShootIfDue(rate);
        });
    }

    void ShootIfDue(float rate)
    {
        var count = Kirin.ShootBulletOnMoveShootCount;
        if (_fired < count && rate >= MathF.Min(_fired / MathF.Max(count - 1, 1), LastShotRate))
            Kirin.Burst.FireShot(IsPlayerTarget.Value, (int)AttackKind.BulletOnMove, _fired++, count);
    }
}
