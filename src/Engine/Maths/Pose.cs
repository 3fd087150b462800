namespace Engine;

/// <summary>A position and a rotation.</summary>
public readonly record struct Pose(Vector3 Position, Quaternion Rotation)
{
    public static readonly Pose Identity = new(Vector3.Zero, Quaternion.Identity);

    public Vector3 Forward => Rotation.Forward();
    public static Pose Lerp(Pose a, Pose b, float t) => new(Maths.Lerp(a.Position, b.Position, t), Maths.Slerp(a.Rotation, b.Rotation, t));
}
