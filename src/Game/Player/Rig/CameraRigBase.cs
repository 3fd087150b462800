namespace Game;

/// <summary>The tracked anchors of the player's eyes and both controllers.</summary>
public abstract class CameraRigBase : Component
{
    public Transform _EyeAnchor = null!;
    public Camera _Camera = null!;

    /// <summary>The head's collider.</summary>
    public Collider? _CameraCollider;

    /// <summary>The look-at target for other characters.</summary>
    public Transform _LookTransform = null!;
    public MoveByCamera? _MoveByCamera;
    public Transform _LeftControllerAnchor = null!, _RightControllerAnchor = null!;

    float? _defaultFarClipPlane;

    public Transform EyeAnchor => _EyeAnchor;
    public Camera Camera => _Camera;
    public Collider? CameraCollider => _CameraCollider;
    public Transform LookTransform => _LookTransform;
    public MoveByCamera? MoveByCamera => _MoveByCamera;
    public Transform LeftControllerAnchor => _LeftControllerAnchor;
    public Transform RightControllerAnchor => _RightControllerAnchor;

    /// <summary>In metres.</summary>
    public float FarClipPlane { get => _Camera.Far; set => _Camera.Far = value; }

    /// <summary>Restores the far clip plane captured by the first call, which happens when the rig is created.</summary>
    public void ResetCameraSettings() => FarClipPlane = _defaultFarClipPlane ??= FarClipPlane;

    public void SetControllerAnchor(Transform left, Transform right)
    {
        _LeftControllerAnchor = left;
        _RightControllerAnchor = right;
    }

    public abstract void SetEyeAnchorCamerasEnabled(bool enable);

    /// <summary>
    /// Raises the eyes by an offset in metres. For seated play the tracking origin is at eye level instead of on the floor.
    /// </summary>
    public abstract void SetEyeLevel(float eyeLevel, PlayerOptions.PlayStyle playStyle);
}

/// <summary>The rig of a headset that tracks itself and both controllers.</summary>
public sealed class CameraRigForHeadset : CameraRigBase
{
    public override void SetEyeAnchorCamerasEnabled(bool enable) => _Camera.Enabled = enable;

    public override void SetEyeLevel(float eyeLevel, PlayerOptions.PlayStyle playStyle)
    {
        Transform.LocalPosition = Transform.LocalPosition with { Y = eyeLevel };
        Devices.Origin = playStyle == PlayerOptions.PlayStyle.Sitting ? TrackingOrigin.Eyes : TrackingOrigin.Floor;
    }
}
