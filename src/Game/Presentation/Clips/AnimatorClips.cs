namespace Game;

/// <summary>Sets an animator bool for the length of the clip: on the track's animator, or else on the resolver's.</summary>
public sealed class AnimatorSetBool : Clip<AnimatorSetBoolBehaviour>
{
    public PlayableAnimatorResolver _Resolver = new();

    /// <summary>The variable is read only if no name is given.</summary>
    public string _BoolName = "", _BoolVariableName = "";
    public bool _BoolValue = true, _RevertToDefaultValue = true;

    /// <summary>
    /// Delays the revert. A later bool clip reverts it at once if its parameter is expected (or none is), or else drops it.
    /// </summary>
    public float _EndDelayTime;
    public string[] _ExpectedDelayParams = [];
}

/// <summary>Sets an animator trigger: on the track's animator, or else on the resolver's.</summary>
public sealed class AnimatorSetTrigger : Clip<AnimatorSetTriggerBehaviour>
{
    public PlayableAnimatorResolver _Resolver = new();

    /// <summary>The variable is read only if no name is given.</summary>
    public string _TriggerName = "", _TriggerVariableName = "";

    /// <summary>Skipping the running event resets the trigger if it is still pending.</summary>
    public bool _ForEvent;
}

/// <summary>Finds the animator and the parameter name for the two animator clips.</summary>
public abstract class AnimatorClipBehaviour<TClip> : ClipBehaviour<TClip> where TClip : Clip
{
    protected Animator? Animator { get; private set; }
    protected string ParameterName { get; private set; } = "";

    protected bool Resolve(ClipFrame frame, PlayableAnimatorResolver resolver, string name, string variableName)
    {
        Animator = frame.Target as Animator ?? resolver.GetReference(frame.Director);
        if (Animator == null)
        {
            Log.Warning($"[{typeof(TClip).Name}] Animatorが存在しません (Unknown Graph)");
            return false;
        }
        if (ParameterName == "") ParameterName = name;
        if (ParameterName == "" && variableName != "")
        {
            if (FsmToTimelineVariables.Read<string>(frame.Director, variableName) is { } value) ParameterName = value;
            else Log.Warning($"FSM変数から {variableName} が見つかりません (Unknown Graph)");
        }
        return ParameterName != "";
    }
}

public sealed class AnimatorSetBoolBehaviour : AnimatorClipBehaviour<AnimatorSetBool>
{
    AnimatorParameter? _parameter;
    AnimatorParameterDelayChecker.DelayParameter? _pending;

    public override void OnStart(ClipFrame frame)
    {
        if (!Resolve(frame, Clip._Resolver, Clip._BoolName, Clip._BoolVariableName) || Animator is not { } animator) return;
        var checker = animator.Get<AnimatorParameterDelayChecker>();
        if (checker != null) SettlePendingReverts(checker);

        var revertValue = Clip._RevertToDefaultValue ? animator.GetBool(ParameterName) : !Clip._BoolValue;
        _parameter = AnimatorParameter.Bool(ParameterName, Clip._BoolValue, revertValue);
        if (Clip._EndDelayTime > 0)
        {
            _pending = new() { Animator = animator, Parameter = _parameter };
            _pending.SetExpectedDelayParam(Clip._ExpectedDelayParams);
            (checker ?? animator.Object.Add<AnimatorParameterDelayChecker>()).AddParameter(_pending);
        }
        _parameter.ApplyTo(animator);
    }

    public override void OnStop(ClipFrame frame, StopReason why)
    {
        // A sequence aborted in the clip's very first frame must not leave the bool set.
        if (!Clip._RevertToDefaultValue || frame.Time <= 0 && why != StopReason.Abort || Animator.Alive() is not { } animator) return;
        if (_pending is not { } pending) _parameter?.ClearValue(animator);
        else Timers.After(animator.Object, Clip._EndDelayTime, () =>
        {
            if (animator.Get<AnimatorParameterDelayChecker>()?.DelayParameters.Remove(pending) == true)
                pending.Parameter?.ClearValue(animator);
        });
    }

    void SettlePendingReverts(AnimatorParameterDelayChecker checker)
    {
        foreach (var entry in checker.DelayParameters.FindAll(e => e.Animator == Animator && e.Parameter?.Type == ParameterKind.Bool))
        {
            if (entry.Expects(ParameterName)) entry.Parameter!.ClearValue(Animator);
            checker.RemoveParameter(entry);
        }
    }
}

public sealed class AnimatorSetTriggerBehaviour : AnimatorClipBehaviour<AnimatorSetTrigger>
{
    public override void OnStart(ClipFrame frame)
    {
        if (!Resolve(frame, Clip._Resolver, Clip._TriggerName, Clip._TriggerVariableName) || Animator is not { } animator) return;
        if (Clip._ForEvent) Map.Current?.EventSpotManager?.ActiveEventSpot?.RegisterAnimTrigger(animator, ParameterName);
        animator.SetTrigger(ParameterName);
    }
}
