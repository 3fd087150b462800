namespace Game;

/// <summary>
/// The place that a hand of the player takes in the partner's. While it is locked it gives way only a little,
/// and returns to the real hand when that is too far away.
/// </summary>
public sealed class LockLocator : Component
{
    /// <summary>Where it hangs while it is free, and how it lay in the world when it was locked.</summary>
    Pose _home, _lockedAt;
    float _free, _weighted, _break;

    public bool IsLocked { get; private set; }

    /// <summary>Within the first distance it follows freely, up to the second it is drawn along, and beyond the third it lets go.</summary>
    public void Lock(Transform parent, float freeDist, float weightedDist, float breakDist)
    {
        IsLocked = true;
        Object.SetActive(true);
        _lockedAt = new Pose(Transform.Position, parent.Rotation);
        _free = freeDist;
        _weighted = weightedDist;
        _break = breakDist;
    }

    public void Unlock()
    {
        IsLocked = false;
        GoHome();
        Object.SetActive(false);
    }

    protected override void Wake()
    {
        _home = Transform.LocalPose;
        if (!IsLocked) Object.SetActive(false);
    }

    protected override void LateStep()
    {
        if (!IsLocked) return;

        var way = (Transform.Parent?.PointToWorld(_home.Position) ?? _home.Position) - _lockedAt.Position;
        var distance = way.Length();
        if (distance > MathF.Max(MathF.Max(_free, _weighted), _break))
        {
            GoHome();
            return;
        }
        var drawn = Easing.EaseOutCubic(0, (_weighted - _free) / 2, Maths.InverseLerp(_free, _weighted, distance));
        if (distance <= _free) Transform.LocalPosition = _home.Position;
        else Transform.Position = _lockedAt.Position + way.Normal() * (_free + drawn);
        Transform.Rotation = _lockedAt.Rotation;
    }

    void GoHome() => Transform.LocalPose = _home;
}
