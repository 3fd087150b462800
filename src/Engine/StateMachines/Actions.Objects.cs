namespace Engine;

/// <summary>The axes of the world or those of an object.</summary>
public enum Axes { World, Self }

/// <summary>Switches an object on or off.</summary>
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

/// <summary>Brings an object to a place in the given time, softly at both ends. With a kinematic body it carries what lies on it.</summary>
public sealed class MoveTo : FsmAction
{
    public OwnerOr Object;

    /// <summary>Where this object is now; without one, <see cref="Position"/> counts.</summary>
    public Var<SceneObject?> Target;
    public Var<Vector3> Position;

    /// <summary>Self: the position is seen from the parent.</summary>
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
        var place = Vector3.Lerp(_from, _to, Maths.Smooth(t));
        if (it.Get<Body>() is { IsKinematic: true } body) body.MovePosition(place);
        else it.Transform.Position = place;
        if (t >= 1) Finish(FinishEvent);
    }
}

/// <summary>Tells the animator of an object something.</summary>
public abstract class AnimatorAction : RepeatingAction
{
    public OwnerOr Object;
    [Names(Named.AnimatorParameter)] public string Parameter = "";

    protected sealed override void Run()
    {
        if (Object.Of(this)?.Get<Animator>() is { } animator) Tell(animator);
    }

    protected abstract void Tell(Animator animator);
}

public sealed class SetAnimatorBool : AnimatorAction
{
    public Var<bool> Value = true;
    protected override void Tell(Animator animator) => animator.SetBool(Parameter, Value.Value);
}

public sealed class SetAnimatorInt : AnimatorAction
{
    public Var<int> Value;
    protected override void Tell(Animator animator) => animator.SetInt(Parameter, Value.Value);
}

public sealed class SetAnimatorFloat : AnimatorAction
{
    public Var<float> Value;
    protected override void Tell(Animator animator) => animator.SetFloat(Parameter, Value.Value);
}

public sealed class SetAnimatorTrigger : AnimatorAction
{
    protected override void Tell(Animator animator) => animator.SetTrigger(Parameter);
}
