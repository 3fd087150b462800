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
        Place(Head, Devices.Head);
        Place(LeftHand, Devices.Hand(Hand.Left).Pose);
        Place(RightHand, Devices.Hand(Hand.Right).Pose);
    }

    static void Place(Transform? it, Pose pose)
    {
        if (it.Alive() == null) return;
        it!.LocalPosition = pose.Position;
        it.LocalRotation = pose.Rotation;
    }
}
