namespace Game;

/// <summary>An effect object with an optional closing sequence. Create it active: it hides itself when it wakes.</summary>
[Runs(Wake = -1)]
public sealed class EffectController : Component
{
    public bool _ShowOnAwake;
    public Director? _EndTimeline;

    /// <summary>Seconds for which the object stays active while the closing sequence plays.</summary>
    public float _HideTime = 1;
    public Action?[] _UserEvents = [];

    float? _hideRestTime;

    /// <summary>Does not cancel a pending hide.</summary>
    public void Show() => Object.SetActive(true);

    public void Hide(bool immediately)
    {
        if (immediately || _EndTimeline == null || !Object.ActiveSelf)
        {
            _hideRestTime = null;
            Object.SetActive(false);
            return;
        }
        _EndTimeline.Object.SetActive(true);
        _EndTimeline.Stop();
        _EndTimeline.Play();
        _hideRestTime = _HideTime;
    }

    public void InvokeEvent(int eventIndex) => _UserEvents[eventIndex]?.Invoke();

    protected override void Wake()
    {
        _EndTimeline?.PlayOnActivate = false;
        if (!_ShowOnAwake) Hide(immediately: true);
    }

    protected override void Step()
    {
        _hideRestTime -= Clock.Delta;
        if (_hideRestTime <= 0) Hide(immediately: true);
    }
}
