namespace Content;

/// <summary>Passes an animator parameter or curve to a callback whenever it changes, to animate what is not a bone.</summary>
[Runs(Late = LateOrder.ReadBones)]
public sealed class AnimatorReader(Animator animator, NameHash parameter, Action<float> apply) : Component
{
    float _applied = float.NaN;

    protected override void LateStep()
    {
        var value = animator.GetFloat(parameter);
        if (value == _applied) return;
        _applied = value;
        apply(value);
    }
}
