namespace Game;

/// <summary>Hands variables to an object's director and starts it, without waiting for its end.</summary>
public sealed class PlayTimeline : InstantAction
{
    public Var<SceneObject?> TimelineObject;
    public Var<bool> ActivateOnEnter = false;
    public Variable[] FsmVariables = [];

    protected override void Run()
    {
        if (TimelineObject.Value.Alive() is not { } timeline) return;
        if (ActivateOnEnter.Value) timeline.SetActive(true);
        if (FsmVariables.Length > 0)
        {
            var variables = timeline.GetOrAddComponent<FsmToTimelineVariables>();
            variables.SetSourceFsmInfo(Owner.Name, StateName);
            foreach (var variable in FsmVariables) variables.AddVariable(variable);
        }
        if (timeline.Get<Director>() is { } director) director.Play();
        else FsmActionUtils.LogError(this, $"{timeline.Name} has no director.");
    }
}

public sealed class StopTimeline : InstantAction
{
    public Var<SceneObject?> TimelineObject;
    public Var<bool> InactivateOnFinished = true;

    protected override void Run()
    {
        if (TimelineObject.Value.Alive()?.Get<Director>() is not { } director) return;
        director.Stop();
        if (InactivateOnFinished.Value) director.Object.SetActive(false);
    }
}

/// <summary>
/// Waits until a director stops or, given a receiver, until its signal; at most twice the sequence's duration. A stop before the state was
/// entered goes unnoticed, so put this action in the state of <see cref="PlayTimeline"/> or in the next.
/// </summary>
public sealed class WaitTimeline : FsmAction
{
    public Var<SceneObject?> TimelineObject;
    public TimelineSignalReceiver? FinishSignalReceiver;
    public Var<bool> InactivateOnFinished = true;
    [Names(Named.Event)] public string? FinishedEvent;

    Director? _director;
    bool _isStopped;
    float _elapsedTime, _maxTimeout;

    public override void Enter()
    {
        _isStopped = false;
        _elapsedTime = 0;
        _director = TimelineObject.Value.Alive()?.Get<Director>();
        if (_director == null)
        {
            FsmActionUtils.LogWarning(this, $"{TimelineObject.Value?.Name} has no director.");
            Finish(FinishedEvent);
            return;
        }
        _maxTimeout = _director.Duration * 2;
        if (FinishSignalReceiver != null) FinishSignalReceiver.Off();
        else _director.Stopped += OnStopped;
    }

    public override void Step()
    {
        if (_elapsedTime > _maxTimeout)
        {
            FsmActionUtils.LogWarning(this, "タイムラインが正しく終了しなかったため、タイムアウトしました");
            _isStopped = true;
        }
        _elapsedTime += Clock.Delta;
        if (!_isStopped && FinishSignalReceiver?.SignalOn != true) return;
        if (InactivateOnFinished.Value) _director.Alive()?.Object.SetActive(false);
        Finish(FinishedEvent);
    }

    public override void Exit()
    {
        if (_director != null) _director.Stopped -= OnStopped;
    }

    void OnStopped() => _isStopped = true;
}

/// <summary>Waits until a receiver's flag has the given state. The flag is not reset.</summary>
public sealed class WaitTimelineSignal : FsmAction
{
    public TimelineSignalReceiver? SignalReceiver;
    public Var<bool> CheckSignalState = true;
    [Names(Named.Event)] public string? FinishedEvent;

    public override void Step()
    {
        if (SignalReceiver?.SignalOn == CheckSignalState.Value) Finish(FinishedEvent);
    }
}

/// <summary>Binds a component of an object, the player or the partner to a named track of a director.</summary>
public sealed class BindToTimeline : InstantAction
{
    public Var<SceneObject?> OwnerObject;
    public bool GetComponentFromPlayer, GetComponentFromPartner;

    /// <summary>A class name without its namespace, as <c>nameof</c> gives it.</summary>
    public string ComponentType = "";
    public bool UseChildComponent = true;
    public Var<SceneObject?> TimelineObject;

    /// <summary>The track's name.</summary>
    public string StreamName = "";

    protected override void Run()
    {
        if (FindOwner() is not { } owner || TimelineObject.Value.Alive() is not { } timeline) return;
        if (FindComponent(owner) is not { } component) FsmActionUtils.LogWarning(this, $"{ComponentType}が見つかりませんでした");
        else if (timeline.Get<Director>() is not { } director) FsmActionUtils.LogError(this, $"{timeline.Name} has no director.");
        else if (director.Sequence?.Tracks.FirstOrDefault(t => t.Name == StreamName) is { } track) director.SetBinding(track, component);
        else FsmActionUtils.LogError(this, $"指定されたTimeline内にTrack名：{StreamName}がありませんでした");
    }

    SceneObject? FindOwner()
    {
        if (GetComponentFromPlayer) return ReferenceResolver.GetGameObject(ReferenceResolver.Type.Player);
        return GetComponentFromPartner ? ReferenceResolver.GetGameObject(ReferenceResolver.Type.Partner) : OwnerObject.Value.Alive();
    }

    object? FindComponent(SceneObject owner)
    {
        if (ComponentType == nameof(Transform)) return owner.Transform;
        return owner.Components.FirstOrDefault(IsWanted)
            ?? (UseChildComponent ? owner.GetAll<Component>(inactive: false).Find(IsWanted) : null);
    }

    bool IsWanted(Component component)
    {
        for (var type = component.GetType(); type != null; type = type.BaseType)
            if (type.Name == ComponentType) return true;
        return false;
    }
}
