namespace Game;

/// <summary>Anything that a hand can point at. It answers by what the pointing hand holds, strongly or weakly.</summary>
public class Pointable : Component
{
    public bool _IsEnabled = true;
    public Action<HandDevice>? _PointerEnterEvent, _PointerExitEvent;
    public PointReactionConditions _StrongReactionCondition = new(), _WeakReactionCondition = new();
    public PointReactionSettings _StrongReactionSettings = new(), _WeakReactionSettings = new();
    public Animator? _EmissionAnimator;

    /// <summary>In the order in which the hands came.</summary>
    readonly List<(HandDevice Device, PointReactionSettings? Reaction)> _pointing = new(2);
    HandDevice? _emissionDevice;
    PointReactionSettings? _shown;

    public int PointingCount { get; set; }

    /// <summary>The hand whose pointing it answers most brightly.</summary>
    protected HandDevice? EmissionDevice => _emissionDevice;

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
            if (_shown == null || _shown.Emission < reaction.Emission) Show(reaction, device);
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
            if (device == _emissionDevice) ChooseEmission();
        }
        _PointerExitEvent?.Invoke(device);
        OnPointingChanged();
    }

    public virtual PointReactionSettings? GetPointReaction(HandDevice device) =>
        _StrongReactionCondition.IsApplicable(this, device) ? _StrongReactionSettings :
        _WeakReactionCondition.IsApplicable(this, device) ? _WeakReactionSettings : null;

    /// <summary>After a hand has begun or ceased to point here.</summary>
    protected virtual void OnPointingChanged() { }
    protected virtual void OnPointableEnabled() { }

    protected virtual void OnPointableDisabled()
    {
        if (_shown == null) return;
        PointReactionSettings.StopEmission(_EmissionAnimator);
        _shown = null;
    }

    protected override void Wake()
    {
        if (!IsEnabled) OnPointableDisabled();
    }

    /// <summary>A hand that still points here would shake for ever.</summary>
    protected override void OnDestroy()
    {
        foreach (var (device, reaction) in _pointing) reaction?.StopDeviceReactions(device.Alive());
        _pointing.Clear();
    }

    /// <summary>The hand that made it glow has left: those that stay are asked anew, and the brightest answer is shown.</summary>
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
        _shown = reaction;
        _emissionDevice = device;
        if (reaction != null) reaction.ApplyEmission(_EmissionAnimator);
        else PointReactionSettings.StopEmission(_EmissionAnimator);
    }
}
