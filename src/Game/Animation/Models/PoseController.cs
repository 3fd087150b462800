namespace Game;

/// <summary>Records the local poses of a hierarchy when it wakes, and restores them on request.</summary>
public sealed class PoseController : Component
{
    readonly List<(Transform Transform, Pose LocalPose)> _initialPoses = [];

    /// <summary>Also stops the rigid bodies in the hierarchy.</summary>
    public void ResetPose()
    {
        foreach (var (transform, pose) in _initialPoses)
        {
            if (!transform.IsAlive) continue;
            transform.LocalPose = pose;
            if (transform.Object.Get<Body>() is { } body) body.Velocity = body.AngularVelocity = Vector3.Zero;
        }
    }

    protected override void Wake() => Record(Transform);

    void Record(Transform transform)
    {
        _initialPoses.Add((transform, transform.LocalPose));
        foreach (var child in transform.Children)
            if (child.Object.ActiveSelf) Record(child);
    }
}
