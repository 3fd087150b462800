namespace Game;

/// <summary>
/// Covers the last few centimetres of a walk with one short-step animation that ends exactly on the goal. It triggers the state; the
/// state's <see cref="ShortLocomotionMoveCurve"/> moves the character.
/// </summary>
[Runs(Order = StepOrder.ShortLocomotion)]
public sealed class ShortLocomotionAgent : Component
{
    public enum MoveState { Stopped, Started, Moving }

    public record struct MoveRequest(
        Vector3 GoalPosition, Quaternion GoalRotation, Action? OnGoalStop = null, FootPose FootPose = FootPose.None);

    const float SnapMetres = 0.015f;
    const float SnapDegrees = 0.5f;

    static readonly NameHash IdleTag = "Idle", ShortLocoTag = "ShortLoco", LocomotionState = "Base Layer.Locomotion.Locomotion";
    static readonly NameHash Trigger = "Common_ShortLoco";

    /// <summary>The range of distances for which callers use a short step. A negative minimum means none.</summary>
    public float _MinDistance = -1, _MaxDistance = 0.4f;

    /// <summary>A shorter step than this counts as a turn on the spot.</summary>
    public float _MoveAngleDistance = 0.05f;

    /// <summary>The layers that the goal's height snaps to.</summary>
    public int LayerMask;

    MoveRequest _request;
    bool _areParametersSet;

    public float MinDistance => _MinDistance;
    public float MaxDistance => _MaxDistance;
    public MoveState CurrentState { get; set; }

    Animator Animator => field ??= Get<Animator>()!;
    Transform Root => field ??= Object.GetInParents<NavAgent>()!.Transform;

    /// <summary>Replaces an earlier request without calling it back.</summary>
    public void StartMove(MoveRequest request)
    {
        _request = request;
        _areParametersSet = false;
        CurrentState = MoveState.Started;
    }

    /// <summary>A step that the animator has begun still plays to its end.</summary>
    public void StopMove(bool stopImmediately)
    {
        CurrentState = MoveState.Stopped;
        if (stopImmediately) Animator.ResetTrigger(Trigger);
    }

    /// <summary>Reads the goal that <see cref="SetParameters"/> has passed to the animator.</summary>
    public static Pose GetGoal(Animator animator) => new(
        GetVector(animator, "Common_ShortLocoTargetPos"), Maths.Euler(GetVector(animator, "Common_ShortLocoTargetRot")));

    protected override void Step()
    {
        if (CurrentState == MoveState.Stopped) return;

        var state = Animator.Current();
        var isStepping = state.Tag == ShortLocoTag;
        if (CurrentState == MoveState.Moving)
        {
            if (!isStepping && !Animator.InTransition()) Complete();
            return;
        }
        if (!_areParametersSet && (isStepping || state.Tag == IdleTag || state.FullPath == LocomotionState)) SetParameters();
        else if (_areParametersSet && isStepping && !Animator.GetBool(Trigger)) CurrentState = MoveState.Moving;
    }

    void SetParameters()
    {
        var goal = _request.GoalPosition;
        if (Physics.Ray(goal + Vector3.UnitY, -Vector3.UnitY, out var hit, 2, LayerMask, QueryTriggers.Ignore)) goal.Y = hit.Point.Y;
        var yaw = _request.GoalRotation.Yaw();
        _request = _request with { GoalPosition = goal, GoalRotation = Maths.Euler(0, yaw, 0) };

        var faceAngle = Maths.DeltaAngle(Root.Rotation.Yaw(), yaw);
        var toGoal = goal - Root.Position;
        var moveAngle = toGoal.Length() <= _MoveAngleDistance ? faceAngle : MathUtils.SignedAngleY(Root.Forward, toGoal);
        Animator.SetTrigger(Trigger);
        Animator.SetFloat("Common_ShortLocoMoveAngle", moveAngle);
        Animator.SetFloat("Common_ShortLocoFaceAngle", faceAngle);
        SetVector("Common_ShortLocoTargetPos", goal);
        SetVector("Common_ShortLocoTargetRot", new Vector3(0, yaw, 0));
        Animator.SetInt("Common_ShortLocoFootPose", (int)_request.FootPose);
        _areParametersSet = true;
    }

    void Complete()
    {
        var (position, rotation, onGoalStop, _) = _request;
        if ((position - Root.Position).Flat().Length() <= SnapMetres) Root.Position = position;
        if (MathF.Abs(Maths.DeltaAngle(Root.Rotation.Yaw(), rotation.Yaw())) <= SnapDegrees) Root.Rotation = rotation;
        _request = default;
        CurrentState = MoveState.Stopped;
        onGoalStop?.Invoke();
    }

    void SetVector(string name, Vector3 value)
    {
        Animator.SetFloat(name + ".x", value.X);
        Animator.SetFloat(name + ".y", value.Y);
        Animator.SetFloat(name + ".z", value.Z);
    }

    static Vector3 GetVector(Animator animator, string name) =>
        new(animator.GetFloat(name + ".x"), animator.GetFloat(name + ".y"), animator.GetFloat(name + ".z"));
}
