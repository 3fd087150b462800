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
        Head.Alive()?.LocalPose = Devices.Head;
        LeftHand.Alive()?.LocalPose = Devices.Hand(Hand.Left).Pose;
        RightHand.Alive()?.LocalPose = Devices.Hand(Hand.Right).Pose;
    }
}
