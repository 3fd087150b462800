namespace Game;

/// <summary>An object that a hand can aim at. It reacts strongly or weakly, depending on what the hand holds.</summary>
public class Pointable : Component
{
    public bool _IsEnabled = true;
    public Action<HandDevice>? _PointerEnterEvent, _PointerExitEvent;
    public PointReactionConditions _StrongReactionCondition = new(), _WeakReactionCondition = new();
    public PointReactionSettings _StrongReactionSettings = new(), _WeakReactionSettings = new();
    public Animator? _EmissionAnimator;

    /// <summary>In order of arrival.</summary>
    readonly List<(HandDevice Device, PointReactionSettings? Reaction)> _pointing = new(2);
    PointReactionSettings? _shownReaction;

    public int PointingCount { get; set; }

    /// <summary>Why a click on it does nothing now, if it looks as though it would.</summary>
    public virtual ClickRefusal Refusal => ClickRefusal.None;

    /// <summary>The pointing hand with the brightest reaction.</summary>
    protected HandDevice? EmissionDevice { get; private set; }

    public virtual bool IsEnabled
    {
        get => _IsEnabled;
        set
        {
            if (value == _IsEnabled) return;
            _IsEnabled = value;
            if (value) OnPointableEnabled();
            else OnPointableDisabled();
        }
    }

    public void OnPointerEnter(HandDevice device)
    {
        PointingCount++;
        if (GetPointReaction(device) is { } reaction)
        {
            _pointing.Add((device, reaction));
            reaction.ApplyDeviceReactions(device);
            if (_shownReaction == null || _shownReaction.Emission < reaction.Emission) Show(reaction, device);
        }
        _PointerEnterEvent?.Invoke(device);
        OnPointingChanged();
    }

    public void OnPointerExit(HandDevice device)
    {
        PointingCount = Math.Max(PointingCount - 1, 0);
        var index = _pointing.FindIndex(p => p.Device == device);
        if (index >= 0)
        {
            _pointing[index].Reaction?.StopDeviceReactions(device);
            _pointing.RemoveAt(index);
            if (device == EmissionDevice) ChooseEmission();
        }
        _PointerExitEvent?.Invoke(device);
        OnPointingChanged();
    }

    public virtual PointReactionSettings? GetPointReaction(HandDevice device) =>
        _StrongReactionCondition.IsApplicable(this, device) ? _StrongReactionSettings :
        _WeakReactionCondition.IsApplicable(this, device) ? _WeakReactionSettings : null;

    /// <summary>Called after a hand has started or stopped pointing at this object.</summary>
    protected virtual void OnPointingChanged() { }
    protected virtual void OnPointableEnabled() { }

    protected virtual void OnPointableDisabled()
    {
        if (_shownReaction == null) return;
        PointReactionSettings.StopEmission(_EmissionAnimator);
        _shownReaction = null;
    }

    protected override void Wake()
    {
        if (!IsEnabled) OnPointableDisabled();
    }

    /// <summary>Stops the vibration of hands that still point here, which would otherwise never end.</summary>
    protected override void OnDestroy()
    {
        foreach (var (device, reaction) in _pointing) reaction?.StopDeviceReactions(device.Alive());
        _pointing.Clear();
    }

    /// <summary>Re-evaluates the reactions of the remaining hands and shows the brightest.</summary>
    void ChooseEmission()
    {
        (PointReactionSettings? Reaction, HandDevice? Device) best = default;
        for (var i = 0; i < _pointing.Count; i++)
        {
            var (device, before) = _pointing[i];
            var reaction = GetPointReaction(device);
            if (reaction != before)
            {
                before?.StopDeviceReactions(device);
                _pointing[i] = (device, reaction);
                reaction?.ApplyDeviceVibration(device);
            }
            if (reaction != null && (best.Reaction == null || reaction.Emission > best.Reaction.Emission)) best = (reaction, device);
        }
        Show(best.Reaction, best.Device);
    }

    void Show(PointReactionSettings? reaction, HandDevice? device)
    {
        _shownReaction = reaction;
        EmissionDevice = device;
        if (reaction != null) reaction.ApplyEmission(_EmissionAnimator);
        else PointReactionSettings.StopEmission(_EmissionAnimator);
    }
}
