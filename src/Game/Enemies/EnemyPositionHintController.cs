namespace Game;

/// <summary>Manages the markers that point towards off-screen attackers.</summary>
public sealed class EnemyPositionHintController : Component
{
    /// <summary>In order of reuse: free markers first, then the oldest busy one.</summary>
    public List<EnemyPositionHint> _Hints = [];

    /// <summary>Returns false if a marker already tracks the target. Reuses the oldest marker when all are busy.</summary>
    public bool StartTracking(Transform target)
    {
        if (_Hints.Exists(h => h.IsTracking && h.TrackingTarget == target)) return false;
        var hint = _Hints[0];
        hint.StartTracking(target);
        hint.Object.SetActive(true);
        _Hints.RemoveAt(0);
        _Hints.Add(hint);
        return true;
    }

    public void StopTracking() => _Hints.ForEach(Hide);

    protected override void Wake()
    {
        foreach (var hint in _Hints)
        {
            Hide(hint);
            hint.OnTrackingEnded += Release;
        }
    }

    void Release(EnemyPositionHint hint)
    {
        _Hints.Remove(hint);
        _Hints.Insert(0, hint);
        hint.Object.SetActive(false);
    }

    static void Hide(EnemyPositionHint hint)
    {
        hint.StopTracking();
        hint.Object.SetActive(false);
    }
}
