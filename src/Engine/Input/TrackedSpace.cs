namespace Engine;

/// <summary>The root of the tracking space. The head and hand transforms must be its direct children.</summary>
public sealed class TrackedSpace : Component
{
    public Transform? Head, LeftHand, RightHand;

    protected override void OnEnable()
    {
        Devices.Space = this;
        Follow();
    }

    internal void Follow()
    {
        if (!IsActiveAndEnabled) return;
        SetLocalPose(Head, Devices.Head);
        SetLocalPose(LeftHand, Devices.Hand(Hand.Left).Pose);
        SetLocalPose(RightHand, Devices.Hand(Hand.Right).Pose);
    }

    static void SetLocalPose(Transform? transform, Pose pose)
    {
        if (transform.Alive() == null) return;
        transform!.LocalPosition = pose.Position;
        transform.LocalRotation = pose.Rotation;
    }
}
