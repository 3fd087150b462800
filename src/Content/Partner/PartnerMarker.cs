namespace Content;

/// <summary>
/// Points to the partner when the dark ball comes for her, or when she was brought back from a fall, until the player has seen her.
/// </summary>
public sealed class PartnerMarker : Component
{
    public EnemyPositionHint Hint = null!;

    bool _wasKidnapping;

    /// <summary>The player hasn't seen yet where she is.</summary>
    public bool IsUp => Hint.IsTracking;

    public void PointToHer() => Hint.StartTracking(Partner.Instance.NeckTransform);

    protected override void Step()
    {
        var isKidnapping = Partner.Instance.IsKidnapping;
        if (isKidnapping && !_wasKidnapping) PointToHer();
        _wasKidnapping = isKidnapping;
        if (IsUp && (GameManager.Instance.IsLoading || Partner.Instance.Fetters.Grabbable.IsBeingGrabbed)) Hint.StopTracking();
    }
}
