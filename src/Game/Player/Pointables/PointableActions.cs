namespace Game;

/// <summary>Waits for a pointable to be enabled or disabled.</summary>
public sealed class PointableEnableStatusChanged : FsmAction
{
    public OwnerOr Pointable;
    [Names(Named.Event)] public string? ToEnabledEvent, ToDisabledEvent;

    Pointable? _pointable;
    bool _wasEnabled;

    public override void Enter()
    {
        _pointable = Pointable.Of(this)?.Get<Pointable>();
        if (_pointable != null)
        {
            _wasEnabled = _pointable.IsEnabled;
            return;
        }
        FsmActionUtils.LogError(this, "Pointable が見つからなかった");
        Finish();
    }

    public override void Step()
    {
        var isEnabled = _pointable.Alive()?.IsEnabled ?? _wasEnabled;
        if (isEnabled == _wasEnabled) return;
        _wasEnabled = isEnabled;
        var eventName = isEnabled ? ToEnabledEvent : ToDisabledEvent;
        if (!string.IsNullOrEmpty(eventName)) Finish(eventName);
    }

    public override void Exit() => _pointable = null;
}

public sealed class SetPointableEnabled : InstantAction
{
    public OwnerOr Pointable;
    public bool Enable;

    protected override void Run() => Pointable.Of(this)!.Get<Pointable>()!.IsEnabled = Enable;
}
