namespace Game;

/// <summary>Moves the character's root to the <see cref="ShortLocomotionAgent"/>'s goal along two curves while its state plays.</summary>
public sealed class ShortLocomotionMoveCurve : StateBehaviour
{
    public enum TurnDirection { Any, Left, Right }

    /// <summary>If other code moves the root farther than this within a frame, it is a teleport and the step gives way.</summary>
    const float TeleportMetres = 0.15f;

    /// <summary>From (0, 0) to (1, 1).</summary>
    public Curve? _PositionCurve, _RotationCurve;

    /// <summary>Seconds at normal speed; 0 for the clip's length.</summary>
    public float _ReachTime;
    public TurnDirection TurnLimit;

    Transform? _root;
    Pose _from, _to;
    Vector3 _lastPosition;
    float _startTime, _duration;

    /// <summary>A self-transition enters the state a second time before the first exit.</summary>
    int _enterCount;

    public override void OnEnter(Animator animator, AnimatorStateInfo state, int layer)
    {
        _enterCount++;
        _root = animator.Get<LocomotionAgent>()?.Agent.Transform;
        if (_root == null) return;

        _from = _root.Pose;
        _to = ShortLocomotionAgent.GetGoal(animator);
        _lastPosition = _from.Position;
        _PositionCurve ??= LinearFallback("PositionCurve");
        _RotationCurve ??= LinearFallback("RotationCurve");
        if (_ReachTime == 0) Warn("到達時間が未設定。クリップの長さを使う");
        _duration = (_ReachTime == 0 ? state.Length : _ReachTime) / state.Speed;
        _startTime = Clock.Now - Clock.Delta;

        Curve LinearFallback(string name)
        {
            Warn($"{name}が設定されてない。リニアを使う");
            return Curve.Linear(0, 0, 1, 1);
        }

        void Warn(string text) => Log.Warning($"{animator.Name} ({state.FullPath}): {text}");
    }

    public override void OnStep(Animator animator, AnimatorStateInfo state, int layer)
    {
        if (_root == null) return;
        var t = Maths.Clamp01((Clock.Now - _startTime) / _duration);
        if (t < 1 && animator.NextOrCurrent(layer).FullPath != state.FullPath)
        {
            // Interrupted: what follows starts from where the step has got to.
            _root = null;
            return;
        }
        MoveTo(new Pose(Maths.Lerp(_from.Position, _to.Position, _PositionCurve!.At(t)), RotationAt(_RotationCurve!.At(t))));
    }

    public override void OnExit(Animator animator, AnimatorStateInfo state, int layer)
    {
        if (--_enterCount == 0) MoveTo(_to);
    }

    Quaternion RotationAt(float t) => TurnLimit switch
    {
        TurnDirection.Left => MathUtils.LerpAroundAxis(_from.Rotation, _to.Rotation, t, -Vector3.UnitY),
        TurnDirection.Right => MathUtils.LerpAroundAxis(_from.Rotation, _to.Rotation, t, Vector3.UnitY),
        _ => Maths.Slerp(_from.Rotation, _to.Rotation, t),
    };

    void MoveTo(Pose pose)
    {
        if (_root != null && Vector3.Distance(_root.Position, _lastPosition) > TeleportMetres) _root = null;
        _root?.Pose = pose;
        // Otherwise gravity goes on accelerating a body that is held in the air, and it drops like a stone when let go.
        _root?.Object.Get<Body>()?.Velocity = Vector3.Zero;
        _lastPosition = pose.Position;
    }
}
