namespace Game;

/// <summary>Tracks animator parameters that cut-scenes will reset some time after their clips end.</summary>
public sealed class AnimatorParameterDelayChecker : Component
{
    public sealed class DelayParameter
    {
        public Animator? Animator;
        public AnimatorParameter? Parameter;

        /// <summary>The parameter names this pending reset conflicts with; null means all of the same type.</summary>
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
    public bool ContaintsDelayParameter(DelayParameter? delayParameter) =>
        delayParameter != null && DelayParameters.Contains(delayParameter);

    /// <summary>Whether a pending reset conflicts with setting that parameter now.</summary>
    public bool IsExistsDelayParameter(ParameterKind kind, string paramName)
    {
        foreach (var pending in DelayParameters)
            if (pending.Parameter?.Type == kind && pending.Expects(paramName)) return true;
        return false;
    }
}
