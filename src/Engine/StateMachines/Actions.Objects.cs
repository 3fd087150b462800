namespace Engine;

/// <summary>World space or local space.</summary>
public enum Axes { World, Self }

/// <summary>Activates or deactivates an object.</summary>
public sealed class ActivateObject : InstantAction
{
    public OwnerOr Object;
    public Var<bool> Active = true;

    protected override void Run() => Object.Of(this)?.SetActive(Active.Value);
}

public sealed class GetPosition : RepeatingAction
{
    public OwnerOr Object;
    public Var<Vector3> Position;

    protected override void Run()
    {
        if (Object.Of(this) is { } it) Position.Value = it.Transform.Position;
    }
}

/// <summary>Tweens an object to a position with ease in and out. A kinematic body carries along what rests on it.</summary>
public sealed class MoveTo : FsmAction
{
    public OwnerOr Object;

    /// <summary>The destination is this object's position on entry. If unset, <see cref="Position"/> is used.</summary>
    public Var<SceneObject?> Target;
    public Var<Vector3> Position;

    /// <summary>With Self, <see cref="Position"/> is in the parent's space.</summary>
    public Axes Space;
    public Var<float> Seconds = 1;
    [Names(Named.Event)] public string? FinishEvent;

    Vector3 _from, _to;
    float _time;

    public override void Enter()
    {
        if (Object.Of(this) is not { } it)
        {
            Finish();
            return;
        }
        _from = it.Transform.Position;
        _to = Target.Value.Alive()?.Transform.Position
            ?? (Space == Axes.Self && it.Transform.Parent is { } parent ? parent.PointToWorld(Position.Value) : Position.Value);
        _time = 0;
    }

    public override void PhysicsStep()
    {
        if (Object.Of(this) is not { } it)
        {
            Finish();
            return;
        }
        _time += Clock.Step;
        var t = Seconds.Value > 0 ? Maths.Clamp01(_time / Seconds.Value) : 1;
        var position = Vector3.Lerp(_from, _to, Maths.SmoothStep(t));
        if (it.Get<Body>() is { IsKinematic: true } body) body.MovePosition(position);
        else it.Transform.Position = position;
        if (t >= 1) Finish(FinishEvent);
    }
}

/// <summary>Base of the actions that set an animator parameter.</summary>
public abstract class AnimatorAction : RepeatingAction
{
    public OwnerOr Object;
    [Names(Named.AnimatorParameter)] public string Parameter = "";

    protected sealed override void Run()
    {
        if (Object.Of(this)?.Get<Animator>() is { } animator) Apply(animator);
    }

    protected abstract void Apply(Animator animator);
}

public sealed class SetAnimatorBool : AnimatorAction
{
    public Var<bool> Value = true;
    protected override void Apply(Animator animator) => animator.SetBool(Parameter, Value.Value);
}

public sealed class SetAnimatorInt : AnimatorAction
{
    public Var<int> Value;
    protected override void Apply(Animator animator) => animator.SetInt(Parameter, Value.Value);
}

public sealed class SetAnimatorFloat : AnimatorAction
{
    public Var<float> Value;
    protected override void Apply(Animator animator) => animator.SetFloat(Parameter, Value.Value);
}

public sealed class SetAnimatorTrigger : AnimatorAction
{
    protected override void Apply(Animator animator) => animator.SetTrigger(Parameter);
}
