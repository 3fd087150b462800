namespace Engine;

/// <summary>A weighted target of a constraint. The offsets are in the target's local axes.</summary>
public sealed class ConstraintSource(Transform? transform, float weight = 1)
{
    public Transform? Transform = transform;
    public float Weight = weight;
    public Vector3 TranslationOffset;

    /// <summary>Euler angles in degrees.</summary>
    public Vector3 RotationOffset;
}

/// <summary>
/// Makes an object follow the weighted average of its sources; a weight below 1 blends towards its rest pose.
/// Does nothing while disabled, locked or without a living source.
/// </summary>
[Runs(In = Phase.Constraints)]
public abstract class Constraint : Component
{
    public float Weight = 1;
    public bool Locked;

    /// <summary>The local pose at weight 0; initially the pose at wake.</summary>
    public Pose RestPose { get; set; }

    public List<ConstraintSource> Sources { get; } = [];

    public void AddSource(Transform source, float weight = 1) => Sources.Add(new ConstraintSource(source, weight));

    protected override void Wake() => RestPose = Transform.LocalPose;

    protected override void Step()
    {
        if (Locked) return;

        Vector3 position = default;
        var rotation = Quaternion.Identity;
        var total = 0f;
        foreach (var source in Sources)
        {
            if (source.Transform.Alive() is not { } to || source.Weight <= 0) continue;
            total += source.Weight;
            var blend = source.Weight / total;
            var sourcePosition = to.Position + to.Rotation.Rotate(source.TranslationOffset);
            position += (sourcePosition - position) * blend;
            rotation = Maths.Slerp(rotation, to.Rotation * Maths.Euler(source.RotationOffset), blend);
        }
        if (total <= 0) return;

        var target = new Pose(position, rotation);
        if (Weight < 1)
        {
            var rest = Transform.Parent?.PoseToWorld(RestPose) ?? RestPose;
            target = Pose.Lerp(rest, target, Weight);
        }
        Follow(target);
    }

    protected abstract void Follow(Pose target);
}

public sealed class RotationConstraint : Constraint
{
    protected override void Follow(Pose target) => Transform.Rotation = target.Rotation;
}

/// <summary>Moves the object as if it were a child of its sources.</summary>
public sealed class ParentConstraint : Constraint
{
    protected override void Follow(Pose target) => Transform.Pose = target;
}
