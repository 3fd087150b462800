namespace Engine;

/// <summary>What a constraint follows, how much, and at what distance. The offsets are in the source's own axes.</summary>
public sealed class ConstraintSource(Transform? transform, float weight = 1)
{
    public Transform? Transform = transform;
    public float Weight = weight;
    public Vector3 TranslationOffset;

    /// <summary>Degrees.</summary>
    public Vector3 RotationOffset;
}

/// <summary>
/// Ties an object to others. Without a living source, disabled or locked it leaves the object where it is;
/// a weight below 1 holds it back towards the place it had at first.
/// </summary>
[Runs(In = Phase.Constraints)]
public abstract class Constraint : Component
{
    public float Weight = 1;
    public bool Locked;

    Pose _rest;

    public List<ConstraintSource> Sources { get; } = [];

    public void AddSource(Transform source, float weight = 1) => Sources.Add(new ConstraintSource(source, weight));

    protected override void Wake() => _rest = new Pose(Transform.LocalPosition, Transform.LocalRotation);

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
            var share = source.Weight / total;
            var place = to.Position + to.Rotation.Rotate(source.TranslationOffset);
            position += (place - position) * share;
            rotation = Maths.Slerp(rotation, to.Rotation * Maths.Euler(source.RotationOffset), share);
        }
        if (total <= 0) return;

        var target = new Pose(position, rotation);
        if (Weight < 1)
        {
            var rest = Transform.Parent?.PoseToWorld(_rest) ?? _rest;
            target = Pose.Lerp(rest, target, Weight);
        }
        Follow(target);
    }

    protected abstract void Follow(Pose target);
}

public sealed class PositionConstraint : Constraint
{
    protected override void Follow(Pose target) => Transform.Position = target.Position;
}

public sealed class RotationConstraint : Constraint
{
    protected override void Follow(Pose target) => Transform.Rotation = target.Rotation;
}

/// <summary>Carries the object as if it hung below its sources.</summary>
public sealed class ParentConstraint : Constraint
{
    protected override void Follow(Pose target) => Transform.Pose = target;
}
