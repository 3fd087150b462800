namespace Content;

/// <summary>
/// Zeroes parameters when its state is entered, so that a stale trigger can't cut the state short or a held value repeat it.
/// </summary>
sealed class ResetOnEnter(params string[] parameters) : StateBehaviour
{
    public override void OnEnter(Animator animator, AnimatorStateInfo state, int layer)
    {
        foreach (var parameter in parameters) animator.SetInt(parameter, 0);
    }
}

/// <summary>Zeroes a parameter when the transition out of its state starts, so that a cancelled state isn't entered again.</summary>
sealed class ResetOnLeaving(string parameter) : StateBehaviour
{
    bool _isLeaving;

    public override void OnEnter(Animator animator, AnimatorStateInfo state, int layer) => _isLeaving = false;

    public override void OnStep(Animator animator, AnimatorStateInfo state, int layer)
    {
        if (_isLeaving || !animator.InTransition(layer) || animator.Next(layer).FullPath == state.FullPath) return;
        _isLeaving = true;
        animator.SetInt(parameter, 0);
    }
}
