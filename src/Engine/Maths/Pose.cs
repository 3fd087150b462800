namespace Engine;

/// <summary>A position and a rotation.</summary>
public readonly record struct Pose(Vector3 Position, Quaternion Rotation)
{
    public static readonly Pose Identity = new(Vector3.Zero, Quaternion.Identity);

    public Vector3 Forward => Rotation.Forward();

    /// <summary>Converts a pose from the space that contains this one to this one's local space.</summary>
    public Pose ToLocal(in Pose pose)
    {
        var inverse = Rotation.Inverse();
        return new Pose(inverse.Rotate(pose.Position - Position), inverse * pose.Rotation);
    }

    public static Pose Lerp(Pose a, Pose b, float t) => new(Maths.Lerp(a.Position, b.Position, t), Maths.Slerp(a.Rotation, b.Rotation, t));
}
