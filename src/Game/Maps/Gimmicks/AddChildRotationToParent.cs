namespace Game;

/// <summary>Transfers the rotation of a valve or wheel to its parent, about one axis. The direction of the rotation is ignored.</summary>
public sealed class AddChildRotationToParent : Component
{
    public enum RotationAxis { X, Y, Z }

    public Transform? _Parent, _Child;
    public RotationAxis _ParentAxis;
    public bool _Negate;

    Quaternion _childRest = Quaternion.Identity;

    public void AddRotationToParent()
    {
        if (_Parent == null || _Child == null) return;
        var angle = Maths.Angle(_childRest, _Child.LocalRotation);
        _Child.LocalRotation = _childRest;
        var axis = _ParentAxis switch { RotationAxis.X => Vector3.UnitX, RotationAxis.Y => Vector3.UnitY, _ => Vector3.UnitZ };
        _Parent.LocalRotation *= Maths.AngleAxis(_Negate ? -angle : angle, axis);
    }

    protected override void Start()
    {
        if (_Child != null) _childRest = _Child.LocalRotation;
    }
}

/// <summary>Transfers the rotations of several children to their parents, then sets an animator trigger.</summary>
public sealed class ReflectChildrenRotationAndSetTrigger : Component
{
    public Animator? _Animator;
    [Names(Named.AnimatorParameter)] public string _TriggerName = "";
    public AddChildRotationToParent[] _RotationReflectList = [];

    public void Execute()
    {
        foreach (var it in _RotationReflectList) it.AddRotationToParent();
        _Animator?.SetTrigger(_TriggerName);
    }
}
