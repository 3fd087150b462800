namespace Game;

/// <summary>A helper bone that follows a weighted part of another bone's rotation, axis by axis.</summary>
[Runs(Late = LateOrder.SubBones)]
public sealed class SubBone : Component
{
    public enum RotationAxis { None, X, Y, Z }

    /// <summary>Which axis of the target is read, and how much of it is applied; a negative weight turns the opposite way.</summary>
    public readonly record struct RotationParams(RotationAxis TargetAxis, float Weight);

    public Transform? TargetBone;
    public RotationParams RotateX, RotateY, RotateZ;

    Quaternion _targetRestRotation, _restRotation;

    protected override void Wake()
    {
        if (TargetBone == null) Log.Warning($"{Name}にTargetBoneが設定されていません");
        _targetRestRotation = TargetBone?.LocalRotation ?? Quaternion.Identity;
        _restRotation = Transform.LocalRotation;
    }

    protected override void LateStep()
    {
        if (TargetBone.Alive() is not { } target) return;

        var change = Mirror(_targetRestRotation.Inverse() * target.LocalRotation);
        var combined = Partial(change, Vector3.UnitX, RotateX) * Partial(change, Vector3.UnitY, RotateY)
            * Partial(change, Vector3.UnitZ, RotateZ);
        Transform.LocalRotation = _restRotation * Mirror(combined);
    }

    /// <summary>The axis settings are given for a rig that is mirrored in x.</summary>
    static Quaternion Mirror(Quaternion q) => new(-q.X, q.Y, q.Z, -q.W);

    static Quaternion Partial(Quaternion change, Vector3 axis, RotationParams settings)
    {
        if (settings.TargetAxis == RotationAxis.None) return Quaternion.Identity;

        var twist = new Quaternion(axis * change[(int)settings.TargetAxis - 1], change.W);
        return Maths.Nlerp(Quaternion.Identity, settings.Weight > 0 ? twist : twist.Inverse(), MathF.Abs(settings.Weight));
    }
}

/// <summary>Lists the sub bones of a model for authoring tools. Each bone updates itself.</summary>
public sealed class SubBoneManager : Component
{
    public SubBone[] SubBones = [];
}
