namespace Game;

/// <summary>What all movement kinds share: timed turns and looking around. Their coroutines run on the mob.</summary>
public abstract class MobMoveBase(Mob mob, MobParamSO.Data paramData) : IMobMove
{
    static readonly NameHash LookAroundTrigger = "LookAround", LookAroundState = "lookAround";

    protected Mob Mob => mob;
    protected MobParamSO.Data Row => paramData;
    protected Transform Transform => mob.Transform;
    protected Animator Animator => mob._Animator;
    protected AnimationStatePassedChecker Checker { get; } = new(mob._Animator, layer: 0);
    protected bool IsTurning { get; set; }

    public virtual void Reset() => IsTurning = false;
    public virtual void ProcessMobDeath() { }
    public virtual bool IsStopped() => true;
    public virtual bool IsPlayingTurnAnimation() => false;
    public virtual bool IsPlayingBackStepAnimation() => false;
    public virtual float GetStuckTime() => 0;
    public virtual bool IsOverrun() => false;
    public virtual bool MoveTo(Vector3 targetPos) => false;
    public virtual void PlayBackStep(Vector3 targetPos) { }
    public virtual void Stop(bool fitNavMesh) { }
    public virtual void Update() { }
    public virtual void LateUpdate() { }
    public virtual void SetSkipTurnOnMoveStart(bool skip) { }
    public abstract void TurnTo(Quaternion rotation);
    public abstract void ChangeBerserker();

    public virtual bool IsThereBackStepSpace(out Vector3 movingPoint)
    {
        movingPoint = Vector3.Zero;
        return false;
    }

    public void LookAround(Action callbackOnFinished) => mob.Run(PlayLookAround(callbackOnFinished));

    /// <summary>The signed yaw from the mob's rotation to another; positive to the right.</summary>
    protected float YawTo(Quaternion rotation) => MathUtils.AngleAroundAxis(Transform.Rotation, rotation, Vector3.UnitY);

    /// <summary>Fires a trigger and lets <see cref="Checker"/> watch for the state that it leads to.</summary>
    protected void PlayAnimation(NameHash trigger, NameHash state, string hint)
    {
        Animator.SetTrigger(trigger);
        Checker.Register(state, hint, Mob.AnimationTimeoutSeconds);
    }

    /// <summary>A turn on the spot, without any animation.</summary>
    protected virtual IEnumerator<Wait> Turn(Quaternion goal)
    {
        IsTurning = true;
        yield return Wait.Steps(RotateTo(goal));
        IsTurning = false;
    }

    protected IEnumerator<Wait> RotateTo(Quaternion goal)
    {
        var start = Transform.Rotation;
        for (var time = 0f; time < Row.TurnToMoveInterval; time += Clock.Delta)
        {
            Transform.Rotation = Quaternion.Lerp(start, goal, time / Row.TurnToMoveInterval);
            yield return Wait.Frame;
        }
        Transform.Rotation = goal;
    }

    IEnumerator<Wait> PlayLookAround(Action onFinished)
    {
        PlayAnimation(LookAroundTrigger, LookAroundState, "LookAround");
        yield return Wait.Until(Checker.UpdateCheck);
        onFinished();
    }
}
