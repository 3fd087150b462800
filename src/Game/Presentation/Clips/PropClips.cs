/*
 * Moves, constrains and activates scene objects from a sequence's clips. The Bezier clip writes a
 * position every frame, the constraint clip switches its constraint on at the start and off at the
 * stop, and the activation clip acts once at its start. The first two work on the object bound to
 * the track, which arrives as frame.Target, and do nothing if it has another type; the third finds
 * its own object in OnBuild.
 */
namespace Game;

/// <summary>Moves the track's transform along a cubic Bezier curve whose points may themselves move.</summary>
public sealed class MoveOnBezierCurve : Clip<MoveOnBezierCurveBehaviour>
{
    /// <summary>Numbered as in <see cref="Easing.Type"/>.</summary>
    public enum EasingType { Linear = 0, EaseInOutCubic = 8, EaseInOutQuart = 11, EaseInOutQuint = 14, EaseInOutExpo = 20 }

    /// <summary>The begin point may be the moved transform itself.</summary>
    public Exposed<Transform> _BeginPoint, _ControlPoint1, _ControlPoint2, _EndPoint;
    public EasingType _MoveEasingType;
}

public sealed class MoveOnBezierCurveBehaviour : ClipBehaviour<MoveOnBezierCurve>
{
    Transform? _begin, _control1, _control2, _end;
    /// <summary>
    /// Where the moved transform stood on the first frame, used when it is its own begin point. It
    /// is kept for the behaviour's lifetime.
    /// </summary>
    Vector3? _fixedBeginPoint;

    public override void OnBuild(Director director)
    {
        _begin = Clip._BeginPoint.Resolve(director);
        _control1 = Clip._ControlPoint1.Resolve(director);
        _control2 = Clip._ControlPoint2.Resolve(director);
        _end = Clip._EndPoint.Resolve(director);
    }

    public override void OnFrame(ClipFrame frame)
    {
        if (frame.Target is not Transform moved || _begin == null || _control1 == null || _control2 == null || _end == null) return;
        var u = Easing.LerpByType(0, 1, frame.Time / frame.Duration, (Easing.Type)Clip._MoveEasingType);
        // Reading the moved transform afresh would start each frame's curve at the position
        // written by the last one, so its first position is kept. Any other begin point is read
        // every frame and may move.
        var begin = moved == _begin ? _fixedBeginPoint ??= moved.Position : _begin.Position;
        moved.Position = CurveUtils.CubicBezierCurve(begin, _control1.Position, _control2.Position, _end.Position, u);
    }

    /// <summary>
    /// The last frame may fall short of the full duration, so leaving the clip puts the transform
    /// exactly on the end point. After an abort it stays where it was.
    /// </summary>
    public override void OnStop(ClipFrame frame, StopReason why)
    {
        if (why == StopReason.Exit && frame.Target is Transform moved && _end != null) moved.Position = _end.Position;
    }
}

/// <summary>Hangs the track's parent constraint on a source for the length of the clip. The constraint's other sources are lost.</summary>
public sealed class SetParentConstraint : Clip<SetParentConstraintBehaviour>
{
    public PlayableTransformResolver _Resolver = new();
    public Vector3 _TranslationOffset, _RotationOffset;
}

public sealed class SetParentConstraintBehaviour : ClipBehaviour<SetParentConstraint>
{
    ParentConstraint? _target;

    public override void OnStart(ClipFrame frame)
    {
        // The source is set up on the first start only; later starts just enable the constraint
        // again, without resolving the source or reading the offsets anew.
        if (_target == null && frame.Target is ParentConstraint constraint)
        {
            _target = constraint;
            constraint.Sources.Clear();
            constraint.Sources.Add(new ConstraintSource(Clip._Resolver.GetReference(frame.Director))
            {
                TranslationOffset = Clip._TranslationOffset,
                RotationOffset = Clip._RotationOffset,
            });
        }
        _target?.Enabled = true;
    }

    public override void OnStop(ClipFrame frame, StopReason why) => _target?.Enabled = false;
}

/// <summary>Activates or deactivates an object, for good.</summary>
public sealed class ActivateSceneObjectPlayable : Clip<ActivateSceneObjectPlayableBehaviour>
{
    public Exposed<SceneObject> _TargetObject;

    /// <summary>If set, the target is this handed-over variable's object instead.</summary>
    public string _TargetVariableName = "";
    public bool _Activate;
}

public sealed class ActivateSceneObjectPlayableBehaviour : ClipBehaviour<ActivateSceneObjectPlayable>
{
    SceneObject? _target;

    /// <summary>
    /// A variable name takes precedence, and _TargetObject is then not looked at.
    /// </summary>
    public override void OnBuild(Director director) => _target = Clip._TargetVariableName != ""
        ? FsmToTimelineVariables.Read<SceneObject>(director, Clip._TargetVariableName)
        : Clip._TargetObject.Resolve(director);

    public override void OnStart(ClipFrame frame) => _target.Alive()?.SetActive(Clip._Activate);
}
