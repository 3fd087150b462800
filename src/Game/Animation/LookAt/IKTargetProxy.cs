namespace Game;

/// <summary>An IK target that copies the world pose of another transform, so that it never has to be reparented.</summary>
[Runs(Late = LateOrder.IKTargets)]
public sealed class IKTargetProxy : Component
{
    public Transform? Target { get => field.Alive(); private set; }

    public void SetTarget(Transform? target)
    {
        Target = target;
        if (target != null) Transform.Pose = target.Pose;
    }

    protected override void LateStep()
    {
        if (Target is { } target && Clock.Delta > 0) Transform.Pose = target.Pose;
    }
}
