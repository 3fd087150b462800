namespace Engine;

/// <summary>Head and hands that are where a script puts them.</summary>
public sealed class ScriptedDevices : IDeviceSource
{
    public Pose Head = new(Vector3.UnitY * Devices.EyeHeight, Quaternion.Identity);
    public readonly HandInput[] Hands = [new(At(-0.25f)), new(At(0.25f))];

    public Pose LatestHead => Head;

    public ref HandInput this[Hand hand] => ref Hands[(int)hand];

    public DeviceInput Sample() => new(Head, Hands[0], Hands[1]);

    public void Recentre()
    {
        var back = Maths.Euler(0, -Head.Rotation.Yaw(), 0);
        var from = Head.Position.Flat();
        Head = Recentred(Head);
        foreach (ref var hand in Hands.AsSpan()) hand.Pose = Recentred(hand.Pose);

        Pose Recentred(Pose pose) => new(back.Rotate(pose.Position - from), back * pose.Rotation);
    }

    static Pose At(float x) => new(new Vector3(x, 1.2f, 0.35f), Quaternion.Identity);
}
