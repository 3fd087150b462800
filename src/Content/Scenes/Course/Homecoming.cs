namespace Content;

/// <summary>Brings what has fallen off the isles back to where it lay at the beginning.</summary>
sealed class Homecoming : Component
{
    /// <summary>So many metres below that place it is lost.</summary>
    const float Depth = 14;

    Pose _home;

    protected override void Start() => _home = Transform.Pose;

    protected override void PhysicsStep()
    {
        if (Transform.Position.Y > _home.Position.Y - Depth || Get<Grabbable>() is { IsBeingGrabbed: true }) return;
        Get<Body>()!.Reset();
        Transform.Pose = _home;
    }
}
