namespace Game;

/// <summary>Walks on the ground, with animations for turning on the spot and for stepping back.</summary>
public class MobMoveWalk : MobMoveNavigating
{
    const float BackStepDistance = 1, MinimumBackStepDistance = 0.5f;

    /// <summary>How much farther back the animation may lean the mob.</summary>
    const float BackStepAnimMovementRange = 0.5f;
    const float BackStepWindUpSeconds = 0.333f, BackStepSeconds = 1;

    static readonly NameHash TurnLTrigger = "TurnL", TurnRTrigger = "TurnR", BackStepTrigger = "BackStep";
    static readonly NameHash TurnLState = "turnL", TurnRState = "turnR", BackStepState = "backStep";

    bool _isBackStepping, _skipsTurnOnMoveStart;

    public MobMoveWalk(Mob mob, MobParamSO.Data paramData) : this(mob, paramData, minSpeed: 1, maxSpeed: 4.5f) { }

    protected MobMoveWalk(Mob mob, MobParamSO.Data paramData, float minSpeed, float maxSpeed)
        : base(mob, paramData, new Gait(MinAngleToTurn: 45, minSpeed, maxSpeed)) { }

    protected override bool IsBusy => IsTurning || _isBackStepping;

    public override bool IsPlayingTurnAnimation() => IsTurning;
    public override bool IsPlayingBackStepAnimation() => _isBackStepping;
    public override void SetSkipTurnOnMoveStart(bool skip) => _skipsTurnOnMoveStart = skip;

    public override void Reset()
    {
        base.Reset();
        _isBackStepping = false;
        Mob._Rigidbody?.UseGravity = true;
    }

    public override bool IsThereBackStepSpace(out Vector3 movingPoint) => MobUtils.IsThereBackStepSpace(Transform, out movingPoint,
        BackStepDistance, BackStepAnimMovementRange, MinimumBackStepDistance, Mob.ColliderCenter, Mob.ColliderRadius);

    /// <summary>Only a new move turns towards its target. A running one follows its path, which may lead away from it.</summary>
    public override bool MoveTo(Vector3 targetPos)
    {
        var offset = targetPos - Transform.Position;
        if (IsStopped() && !_skipsTurnOnMoveStart && offset.SqrMagnitudeXZ() > StuckSqrDistance) TurnTo(MathUtils.LookRotationXZ(offset));
        return base.MoveTo(targetPos);
    }

    public override void TurnTo(Quaternion rotation)
    {
        if (!IsBusy && MathF.Abs(YawTo(rotation)) >= MinAngleToTurn) StartTurn(rotation);
    }

    public override void PlayBackStep(Vector3 targetPos)
    {
        if (!IsBusy) Mob.Run(BackStep(targetPos));
    }

    /// <summary>Keeps the mob on the ground, whatever has moved it in this frame: its path, a back step or a shove.</summary>
    public override void LateUpdate() => Settle();

    protected override void Settle()
    {
        if (MobUtils.TryFindGround(Transform.Position, out var ground)) Transform.Position = ground;
    }

    protected override IEnumerator<Wait> Turn(Quaternion goal)
    {
        IsTurning = true;
        if (YawTo(goal) < 0) PlayAnimation(TurnLTrigger, TurnLState, "turnL");
        else PlayAnimation(TurnRTrigger, TurnRState, "turnR");
        yield return Wait.Until(HasAnimationStarted);
        yield return Wait.Steps(RotateTo(goal));
        yield return Wait.Until(Checker.UpdateCheck);
        IsTurning = false;
    }

    IEnumerator<Wait> BackStep(Vector3 goal)
    {
        _isBackStepping = true;
        InvalidatePath();
        Animator.SetBool(IsLocomotion, false);
        PlayAnimation(BackStepTrigger, BackStepState, "backStep");
        yield return Wait.Seconds(BackStepWindUpSeconds);
        yield return Wait.Until(HasAnimationStarted);

        var start = Transform.Position;
        for (var time = 0f; time < BackStepSeconds; time += Clock.Delta)
        {
            Transform.Position = Maths.Lerp(start, goal, time / BackStepSeconds);
            yield return Wait.Frame;
        }
        Transform.Position = goal;
        yield return Wait.Until(Checker.UpdateCheck);
        _isBackStepping = false;
    }

    /// <summary>Also true after the timeout, so that a missed animation doesn't freeze the mob.</summary>
    bool HasAnimationStarted() => Checker.UpdateCheck() || Checker.IsInState;
}
