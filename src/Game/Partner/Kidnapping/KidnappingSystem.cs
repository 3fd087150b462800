namespace Game;

/// <summary>Takes the partner away when she is left alone for too long.</summary>
public sealed class KidnappingSystem : Component
{
    int _disableCount;
    bool _enabled, _locked;

    public bool IsKidnapping { get; private set; }

    /// <summary>Whether the kidnapping timer is running.</summary>
    public bool IsCounting => _enabled && _disableCount == 0;

    public void ForceResetKidnappingEvent(bool enabled, bool lockEnabled)
    {
        _enabled = enabled;
        _locked = lockEnabled;
        _disableCount = 0;
        IsKidnapping = false;
    }

    /// <summary>Reference-counted: every disable needs a matching enable.</summary>
    public void SetEnableKidnappingEvent(bool enable, bool resetTimer)
    {
        if (!_locked) _disableCount = Math.Max(_disableCount + (enable ? -1 : 1), 0);
    }

    public void SendKidnappingFailedEvent() { }
    public void CancelKidnapping(bool resetPartner) => IsKidnapping = false;
}
