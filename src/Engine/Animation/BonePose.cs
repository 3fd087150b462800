namespace Engine;

/// <summary>A bone's local position, rotation and scale.</summary>
struct BonePose
{
    public Vector3 Position, Scale;
    public Quaternion Rotation;

    public static BonePose Of(Transform bone) =>
        new() { Position = bone.LocalPosition, Rotation = bone.LocalRotation, Scale = bone.LocalScale };
}
