namespace Game;

/// <summary>
/// Pins the player's visible hand to the partner's. While locked it follows the tracked hand only a little, and snaps back to it when
/// that moves too far away.
/// </summary>
public sealed class LockLocator : Component
{
    /// <summary>The local rest pose, and the world pose at the moment of locking.</summary>
    Pose _restPose, _lockedPose;
    float _freeDistance, _weightedDistance, _breakDistance;

    public bool IsLocked { get; private set; }

    /// <summary>
    /// Follows the tracked hand freely within freeDist, with resistance up to weightedDist, and snaps to it beyond breakDist.
    /// </summary>
    public void Lock(Transform parent, float freeDist, float weightedDist, float breakDist)
    {
        IsLocked = true;
        Object.SetActive(true);
        _lockedPose = new Pose(Transform.Position, parent.Rotation);
        _freeDistance = freeDist;
        _weightedDistance = weightedDist;
        _breakDistance = breakDist;
    }

    public void Unlock()
    {
        IsLocked = false;
        ResetToRestPose();
        Object.SetActive(false);
    }

    protected override void Wake()
    {
        _restPose = Transform.LocalPose;
        if (!IsLocked) Object.SetActive(false);
    }

    protected override void LateStep()
    {
        if (!IsLocked) return;

        var offset = (Transform.Parent?.PointToWorld(_restPose.Position) ?? _restPose.Position) - _lockedPose.Position;
        var distance = offset.Length();
        if (distance > MathF.Max(MathF.Max(_freeDistance, _weightedDistance), _breakDistance))
        {
            ResetToRestPose();
            return;
        }
        var t = Maths.InverseLerp(_freeDistance, _weightedDistance, distance);
        var easedDistance = Easing.EaseOutCubic(0, (_weightedDistance - _freeDistance) / 2, t);
        if (distance <= _freeDistance) Transform.LocalPosition = _restPose.Position;
        else Transform.Position = _lockedPose.Position + offset.Normalized() * (_freeDistance + easedDistance);
        Transform.Rotation = _lockedPose.Rotation;
    }

    void ResetToRestPose() => Transform.LocalPose = _restPose;
}
