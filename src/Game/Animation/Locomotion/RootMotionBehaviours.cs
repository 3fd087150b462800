namespace Game;

/// <summary>Moves the animator's parent by root motion while its state plays, outside of any navigation.</summary>
public sealed class MoveByRootMotion : StateBehaviour
{
    public enum Constraint { All, PositionOnly, RotationOnly }

    public Constraint _Constraint;
    public bool _UseRootMotionInGenericRig;
    public string _RootObjectName = "SKLk_C_Root";

    MoveByRootMotionCounter? _counter;

    /// <summary>Null while root motion is off.</summary>
    Transform? _rootObject;

    public override void OnEnter(Animator animator, AnimatorStateInfo state, int layer)
    {
        _counter = animator.Get<MoveByRootMotionCounter>();
        if (animator.IsHumanoid || _UseRootMotionInGenericRig) _counter ??= animator.Object.Add<MoveByRootMotionCounter>();
        if (_counter?.IncrementCount() == true) animator.ApplyRootMotion = true;

        _rootObject = animator.ApplyRootMotion ? animator.Transform : null;
        if (_rootObject == null || !_UseRootMotionInGenericRig || _RootObjectName == "") return;
        if (animator.Transform.Find(_RootObjectName) is { } found) _rootObject = found;
        else Log.Error($"{_RootObjectName}が見つかりません");
    }

    public override void OnStep(Animator animator, AnimatorStateInfo state, int layer)
    {
        if (_rootObject == null || animator.Transform.Parent is not { } parent) return;
        if (_Constraint != Constraint.PositionOnly)
        {
            parent.Rotation = animator.RootRotation;
            _rootObject.LocalRotation = Quaternion.Identity;
        }
        if (_Constraint == Constraint.RotationOnly) return;
        parent.Position = animator.RootPosition;
        _rootObject.LocalPosition = Vector3.Zero;
    }

    public override void OnExit(Animator animator, AnimatorStateInfo state, int layer)
    {
        if (_counter?.DecrementCount() == true) animator.ApplyRootMotion = false;
    }
}

/// <summary>Counts the <see cref="MoveByRootMotion"/> states that are playing: the first turns root motion on, the last off.</summary>
public sealed class MoveByRootMotionCounter : Component
{
    public int CurrentCount { get; private set; }

    public bool IncrementCount() => CurrentCount++ == 0;
    public bool DecrementCount() => CurrentCount > 0 && --CurrentCount == 0;
    public void ClearCount() => CurrentCount = 0;

    // Deactivation resets the animator without exit calls.
    protected override void OnDisable() => ClearCount();
}

/// <summary>Turns root motion off when its state is entered.</summary>
public sealed class DisapplyRootMotion : StateBehaviour
{
    public override void OnEnter(Animator animator, AnimatorStateInfo state, int layer) => animator.ApplyRootMotion = false;
}

/// <summary>Slides the animator's object back to its parent's origin when its state is entered.</summary>
public sealed class ResetRootPosition : StateBehaviour
{
    public float _ResetTime = 0.5f;

    Vector3 _beginLocalPos;
    float _elapsedTime;

    public override void OnEnter(Animator animator, AnimatorStateInfo state, int layer)
    {
        if (_ResetTime <= 0) animator.Transform.LocalPosition = Vector3.Zero;
        _beginLocalPos = animator.Transform.LocalPosition;
        _elapsedTime = 0;
    }

    public override void OnStep(Animator animator, AnimatorStateInfo state, int layer) => _elapsedTime += Clock.Delta;

    public override void OnRootMotion(Animator animator, AnimatorStateInfo state, int layer)
    {
        if (_ResetTime > 0) animator.Transform.LocalPosition = Maths.Lerp(_beginLocalPos, Vector3.Zero, _elapsedTime / _ResetTime);
    }
}
