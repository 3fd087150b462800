namespace Game;

/// <summary>Base of the actions that write a parameter of a referenced animator and finish.</summary>
public abstract class FsmAnimatorAction : FsmReferenceAction<Animator>
{
    public sealed override void Enter()
    {
        if (GetReference() is { } animator) Write(animator);
        Finish();
    }

    protected abstract void Write(Animator animator);
    protected override Animator? GetFromReferenceResolver(ReferenceResolver.Type type) => ReferenceResolver.GetAnimator(type);
    protected override Animator? GetFromGameObject(SceneObject it) => it.Get<Animator>();
}

public sealed class AdvancedSetAnimatorBool : FsmAnimatorAction
{
    [Names(Named.AnimatorParameter)] public Var<string> ParamName = "";
    public Var<bool> Value = true;

    protected override void Write(Animator animator) => animator.SetBool(ParamName.Value, Value.Value);
}

public sealed class AdvancedSetAnimatorTrigger : FsmAnimatorAction
{
    [Names(Named.AnimatorParameter)] public Var<string> Trigger = "";

    protected override void Write(Animator animator) => animator.SetTrigger(Trigger.Value);
}
