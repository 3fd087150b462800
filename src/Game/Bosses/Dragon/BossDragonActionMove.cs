namespace Game;

/// <summary>Jumps to a locator. Meanwhile neither spirits nor rocks can hurt the Dragon.</summary>
public sealed class BossDragonActionMove : BossDragonFsmStateAction
{
    public enum Type { MoveFront, MoveBack, MoveSide }

    public Type MoveType;

    // When a turn or a flight begins, in seconds from the start of the animation, and how long it lasts.
    public Var<float> MoveFrontMoveStartTime = 1.3f, MoveFrontMoveTime = 0.8f;
    public Var<float> MoveFrontTurnStartTime = 0.5f, MoveFrontTurnTime = 0.5f;
    public Var<float> MoveBackMoveStartTime = 0.8f, MoveBackMoveTime = 1;
    public Var<float> MoveSideMoveStartTime = 1.3f, MoveSideMoveTime = 0.8f;

    /// <summary>Without a target the action finishes at once.</summary>
    public Var<SceneObject?> MoveTarget;

    /// <summary>The isle that the target belongs to, if any.</summary>
    public Var<int> IsleIndex;

    protected override void Begin()
    {
        Dragon.IsMoving = true;
        if (MoveTarget.Value.Alive() is { } target) Play(Jump(target.Transform));
        else Finish();
    }

    protected override void Abort() => ResetTriggers("MoveFront", "MoveBack", "MoveSideL", "MoveSideR");
    protected override void End() => Dragon.IsMoving = false;

    IEnumerator<Wait> Jump(Transform locator)
    {
        var (trigger, state) = MoveType switch
        {
            Type.MoveFront => ("MoveFront", "moveFront"),
            Type.MoveBack => ("MoveBack", "moveBack"),
            _ => Dragon.BossIsleIndex < IsleIndex.Value ? ("MoveSideR", "moveSideR") : ("MoveSideL", "moveSideL"),
        };
        var (takeOff, seconds) = MoveType switch
        {
            Type.MoveFront => (MoveFrontMoveStartTime.Value, MoveFrontMoveTime.Value),
            Type.MoveBack => (MoveBackMoveStartTime.Value, MoveBackMoveTime.Value),
            _ => (MoveSideMoveStartTime.Value, MoveSideMoveTime.Value),
        };
        Animator.SetTrigger(trigger);
        if (MoveType == Type.MoveFront) Start(TurnTo(locator));
        Start(Fly(locator, takeOff, seconds));
        yield return WaitForState(state);
        Dragon.BossIsleIndex = IsleIndex.Or(-1);
    }

    IEnumerator<Wait> TurnTo(Transform locator)
    {
        var start = Body.Rotation;
        var end = MathUtils.LookRotationXZ(locator.Position - Body.Position);
        yield return Wait.Seconds(MoveFrontTurnStartTime.Value);
        yield return Wait.Steps(Tween(MoveFrontTurnTime.Value, Easing.Type.EaseInOutCubic,
            k => Body.Rotation = Maths.Nlerp(start, end, k)));
    }

    IEnumerator<Wait> Fly(Transform locator, float takeOff, float seconds)
    {
        yield return Wait.Seconds(takeOff);
        var isHop = MoveType == Type.MoveSide;
        var start = Body.Pose;
        var facing = MathUtils.LookRotationXZ(MoveType == Type.MoveBack ? start.Position - locator.Position : locator.Forward);
        Dragon.MoveSoundAgent.Play3D(isHop ? "SE_BOSS_04_MOTION_JUMP_LOW" : "SE_BOSS_04_MOTION_JUMP_HIGH");
        yield return Wait.Steps(Tween(seconds, isHop ? Easing.Type.Linear : Easing.Type.EaseOutSine,
            k => Body.SetPose(Maths.Lerp(start.Position, locator.Position, k), Maths.Nlerp(start.Rotation, facing, k))));
        Dragon.MoveSoundAgent.Play3D("SE_BOSS_04_MOTION_LANDING_HIGH");
    }
}
