namespace Game;

/// <summary>The player's eyes and the places of both controllers, as the headset tracks them.</summary>
public abstract class CameraRigBase : Component
{
    public Transform _EyeAnchor = null!;
    public Camera _Camera = null!;

    /// <summary>The head, for what it bumps into.</summary>
    public Collider? _CameraCollider;

    /// <summary>What others look at.</summary>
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

    /// <summary>How far the player sees, in metres.</summary>
    public float FarClipPlane { get => _Camera.Far; set => _Camera.Far = value; }

    /// <summary>As it was when this was first called, which is when the rig is made.</summary>
    public void ResetCameraSettings() => FarClipPlane = _defaultFarClipPlane ??= FarClipPlane;

    public void SetControllerAnchor(Transform left, Transform right)
    {
        _LeftControllerAnchor = left;
        _RightControllerAnchor = right;
    }

    public abstract void SetEyeAnchorCamerasEnabled(bool enable);

    /// <summary>Raises the eyes by some metres; for who sits, heights count from the eyes and not from the floor.</summary>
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
