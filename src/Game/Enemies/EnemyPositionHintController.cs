namespace Game;

/// <summary>Markers at the edge of the player's view that point to attackers behind it.</summary>
public sealed class EnemyPositionHintController : Component
{
    /// <summary>The one that is used next comes first.</summary>
    public List<EnemyPositionHint> _Hints = [];

    /// <summary>False when a marker already points there. When all are busy, the oldest is taken.</summary>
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
