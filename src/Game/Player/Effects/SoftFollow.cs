namespace Game;

/// <summary>Follows a target's pose with exponential smoothing.</summary>
public sealed class SoftFollow : Component
{
    public Transform? _TargetTransform;

    /// <summary>The smoothing rate, per second.</summary>
    public float _FollowSpeed = 1;

    public void SetTargetTransform(Transform? target, float speed, bool initialSnap)
    {
        if (initialSnap && target.Alive() is { } goal) Transform.Pose = goal.Pose;
        _TargetTransform = target;
        _FollowSpeed = speed;
    }

    public void SetFollowSpeed(float speed) => _FollowSpeed = speed;

    protected override void Step()
    {
        if (_TargetTransform.Alive() is { } target) Transform.Pose = Pose.Lerp(Transform.Pose, target.Pose, Clock.Delta * _FollowSpeed);
    }
}
