namespace Content;

/// <summary>
/// Anchors for the head and controllers. The tracking space is parented to an offset that keeps the head above the player's root.
/// </summary>
static class CameraRig
{
    public static readonly Template ForHeadset = new("System/CameraRig/CameraRigForHeadset", o => o.Add<CameraRigForHeadset>(rig =>
    {
        var offset = o.Child("Offset", f => f.Add<StairSmoothing>());
        var space = offset.Child("TrackingSpace");
        var eyes = space.Child("CenterEyeAnchor");
        rig._EyeAnchor = eyes.Transform;
        rig._Camera = eyes.Add<Camera>();
        rig._LookTransform = eyes.Child("Look").Transform;
        rig._MoveByCamera = eyes.Add(new MoveByCamera { _OffsetTransform = offset.Transform, Enabled = false });
        rig._CameraCollider = eyes.Child("Head", h => h.Layer = Const.LayerPlayerCamera).Add(new SphereCollider { Radius = 0.12f });
        rig._LeftControllerAnchor = space.Child("LeftControllerAnchor").Transform;
        rig._RightControllerAnchor = space.Child("RightControllerAnchor").Transform;
        space.Add(new TrackedSpace { Head = rig._EyeAnchor, LeftHand = rig._LeftControllerAnchor, RightHand = rig._RightControllerAnchor });
    }));
}
