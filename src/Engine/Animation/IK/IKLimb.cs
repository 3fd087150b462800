namespace Engine;

/// <summary>The goal of a hand or foot. It follows its target; without one, the last position and rotation hold.</summary>
public sealed class IKEffector(Transform bone)
{
    public Transform? Target;
    public Vector3 Position;
    public Quaternion Rotation = Quaternion.Identity;
    public float PositionWeight, RotationWeight;

    public Transform Bone { get; } = bone;

    /// <summary>Blends from the given world pose to the goal by the two weights.</summary>
    internal Pose Blend(Pose from)
    {
        if (Target.Alive() is { } target) (Position, Rotation) = target.Pose;
        return new Pose(Maths.Lerp(from.Position, Position, PositionWeight), Maths.Slerp(from.Rotation, Rotation, RotationWeight));
    }
}

/// <summary>An arm or a leg, solved by two-bone IK.</summary>
/// <param name="end">The hand or foot bone; its parent and grandparent are the two limb bones.</param>
/// <param name="bendDirection">Where the elbow or knee of the straight limb points, in the upper bone's space.</param>
public sealed class IKLimb(Transform end, Vector3 bendDirection)
{
    /// <summary>Pulls the elbow or knee towards this transform by <see cref="BendWeight"/>.</summary>
    public Transform? BendGoal;
    public float BendWeight;

    public IKEffector Effector { get; } = new(end);
    public Transform Lower { get; } = end.Parent!;
    public Transform Upper { get; } = end.Parent!.Parent!;

    internal bool HasWeight => Effector.PositionWeight > 0 || Effector.RotationWeight > 0;

    /// <summary>
    /// How far the first bone can be raised while the limb still reaches a position below it: slightly bent, or as straight as animated.
    /// </summary>
    internal float HighestRise(Pose goal)
    {
        Vector3 root = Upper.Position, end = Effector.Bone.Position;
        var bent = 0.97f * (Vector3.Distance(root, Lower.Position) + Vector3.Distance(Lower.Position, end));
        var length = MathF.Max(bent, Vector3.Distance(root, end));
        var across = (goal.Position - root).Flat().LengthSquared();
        return goal.Position.Y + MathF.Sqrt(MathF.Max(length * length - across, 0)) - root.Y;
    }

    internal void Reach(Pose goal, IKSolver solver)
    {
        solver.StoreLocalState(Upper);
        solver.StoreLocalState(Lower);
        solver.StoreLocalState(end);

        Vector3 root = Upper.Position, upper = Lower.Position - root, oldAxis = end.Position - root;
        var axis = (goal.Position - root).Normalized();
        var oldPole = (Maths.ProjectOnPlane(upper, oldAxis) + Upper.DirectionToWorld(bendDirection) * 0.01f).Normalized();
        var pole = Maths.FromTo(oldAxis, axis).Rotate(oldPole);
        if (BendGoal.Alive() is { } bendGoal)
            pole = Maths.SlerpVector(pole, Maths.ProjectOnPlane(bendGoal.Position - root, axis).Normalized(), BendWeight);
        pole = Maths.ProjectOnPlane(pole, axis).Normalized();

        // Law of cosines: the joint's position along the axis and towards the pole.
        float a = upper.Length(), b = Vector3.Distance(Lower.Position, end.Position);
        var reach = Math.Clamp(Vector3.Distance(root, goal.Position), MathF.Abs(a - b) + 0.01f, a + b);
        var along = (a * a - b * b + reach * reach) / (2 * reach);
        var newUpper = axis * along + pole * MathF.Sqrt(MathF.Max(a * a - along * along, 0));

        // The hinge axis turns with the bend plane, so that the joint never bends sideways.
        var before = Maths.LookRotation(upper, Vector3.Cross(oldAxis, oldPole));
        Upper.Rotation = Maths.LookRotation(newUpper, Vector3.Cross(axis, pole)) * before.Inverse() * Upper.Rotation;
        Lower.Rotation = Maths.FromTo(end.Position - Lower.Position, root + axis * reach - Lower.Position) * Lower.Rotation;
        end.Rotation = goal.Rotation;
    }
}
