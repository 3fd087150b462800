namespace Engine;

/// <summary>A controller driven by a script.</summary>
public sealed class ScriptedHand(Pose pose)
{
    public HandInput Input = new(pose);

    /// <summary>The hand keeps aiming at this object for as long as it exists.</summary>
    public SceneObject? Target;

    internal HandInput Sample()
    {
        if (Target.Alive() is { } target)
        {
            var direction = Devices.ToTrackingSpace(CenterOf(target)) - Input.Pose.Position;
            if (direction.Normalized() != Vector3.Zero) Input.Pose = Input.Pose with { Rotation = Maths.LookRotation(direction) };
        }
        return Input;
    }

    static Vector3 CenterOf(SceneObject target) =>
        target.GetInChildren<Collider>()?.Bounds.Center ?? target.GetInChildren<Renderer>()?.WorldBounds.Center
            ?? target.Transform.Position;
}

/// <summary>A headset and controllers posed by a script.</summary>
public sealed class ScriptedDevices : IDeviceSource
{
    public Pose Head = new(Vector3.UnitY * Devices.EyeHeight, Quaternion.Identity);
    public readonly ScriptedHand Left = At(-0.25f), Right = At(0.25f);

    public DeviceInput Step()
    {
        var euler = Head.Rotation.ToEuler();
        return new DeviceInput(Head, Left.Sample(), Right.Sample(), new Vector2(euler.X, euler.Y));
    }

    public void Recenter()
    {
        var inverseYaw = Maths.Euler(0, -Head.Rotation.Yaw(), 0);
        var origin = Head.Position.Flat();
        Head = Recentered(Head);
        Left.Input.Pose = Recentered(Left.Input.Pose);
        Right.Input.Pose = Recentered(Right.Input.Pose);

        Pose Recentered(Pose pose) => new(inverseYaw.Rotate(pose.Position - origin), inverseYaw * pose.Rotation);
    }

    static ScriptedHand At(float x) => new(new Pose(new Vector3(x, 1.2f, 0.35f), Quaternion.Identity));
}
