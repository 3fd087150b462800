namespace Game;

/// <summary>The values that cut-scenes will put back into this object's animator some time after their clips.</summary>
public sealed class AnimatorParameterDelayChecker : Component
{
    public sealed class DelayParameter
    {
        public Animator? Animator;
        public AnimatorParameter? Parameter;

        /// <summary>The names whose setting must not be overwritten by this one; none means all of the same kind.</summary>
        public string[]? ExpectedDelayParamNameHash { get; private set; }

        public void SetExpectedDelayParam(string[]? expectedParams)
        {
            if (expectedParams is { Length: > 0 }) ExpectedDelayParamNameHash = expectedParams;
        }

        public bool Expects(string paramName) => ExpectedDelayParamNameHash?.Contains(paramName) ?? true;
    }

    public List<DelayParameter> DelayParameters { get; } = [];

    public void AddParameter(DelayParameter delayParameter) => DelayParameters.Add(delayParameter);
    public void RemoveParameter(DelayParameter delayParameter) => DelayParameters.Remove(delayParameter);
    public bool ContaintsDelayParameter(DelayParameter? delayParameter) => delayParameter != null && DelayParameters.Contains(delayParameter);

    /// <summary>Whether a value still to be put back stands against setting that parameter now.</summary>
    public bool IsExistsDelayParameter(ParameterKind kind, string paramName)
    {
        foreach (var pending in DelayParameters)
            if (pending.Parameter?.Type == kind && pending.Expects(paramName)) return true;
        return false;
    }
}
