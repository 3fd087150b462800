namespace Game;

/// <summary>
/// Writes an animator parameter when its state is entered, reaches a given time or is left. While a cut-scene is about to reset that
/// parameter, the write waits.
/// </summary>
public sealed class SetAnimatorParameter : StateBehaviour
{
    public enum ActionTiming { OnStateEnter, OnStateExit, OnGivenTime }

    const float RequiredEnterDurationMin = 0.0666f;

    public ActionTiming _ActionTiming;
    public float _NormalizedTime = 1;
    public string _ParameterName = "";

    /// <summary>For a trigger, true sets it and false resets it.</summary>
    public bool _BoolValue;
    public int _IntValue;
    public float _FloatValue;

    /// <summary>If not empty, writes only when coming from (on entry) or going to (on exit) one of these states.</summary>
    public string[] _ConditionalStateNameList = [];

    AnimatorParameterInfo? _parameter;
    bool _isWritten, _isDueSinceEntry;

    public override void OnEnter(Animator animator, AnimatorStateInfo state, int layer)
    {
        _parameter ??= AnimatorUtils.FindParameter(animator, _ParameterName);
        _isWritten = false;
        var isBlended = _ConditionalStateNameList.Length == 0 || animator.TransitionSeconds(layer) >= RequiredEnterDurationMin;
        _isDueSinceEntry = _ActionTiming == ActionTiming.OnStateEnter && isBlended && IsCurrentStateListed(animator, layer);
        if (_isDueSinceEntry && !IsBlocked(animator)) Write(animator);
    }

    public override void OnStep(Animator animator, AnimatorStateInfo state, int layer)
    {
        var isDue = _ActionTiming == ActionTiming.OnGivenTime ? state.NormalizedTime >= _NormalizedTime : _isDueSinceEntry;
        if (isDue && !_isWritten && !IsBlocked(animator)) Write(animator);
    }

    public override void OnExit(Animator animator, AnimatorStateInfo state, int layer)
    {
        var isDue = _ActionTiming == ActionTiming.OnStateExit || (_ActionTiming == ActionTiming.OnGivenTime && !_isWritten);
        if (isDue && IsCurrentStateListed(animator, layer)) Write(animator);
    }

    bool IsCurrentStateListed(Animator animator, int layer)
    {
        foreach (var name in _ConditionalStateNameList)
            if (animator.Current(layer).ShortName == Animator.Hash(name)) return true;
        return _ConditionalStateNameList.Length == 0;
    }

    bool IsBlocked(Animator animator) =>
        _parameter != null
            && animator.Get<AnimatorParameterDelayChecker>()?.IsExistsDelayParameter(_parameter.Kind, _parameter.Name) == true;

    void Write(Animator animator)
    {
        if (_parameter == null) return;
        if (_parameter.Kind == ParameterKind.Float) animator.SetFloat(_ParameterName, _FloatValue);
        else if (_parameter.Kind == ParameterKind.Int) animator.SetInt(_ParameterName, _IntValue);
        else animator.SetBool(_ParameterName, _BoolValue);
        _isWritten = true;
    }
}
