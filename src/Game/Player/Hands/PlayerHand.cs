namespace Game;

/// <summary>The player's hand as it is seen. Its fingers do what the player's do, and it can lie in another hand.</summary>
[Runs(Late = 100)]
public sealed partial class PlayerHand : Component
{
    const float FingerPoseNeutral = -1, FingerPosePress = 1;

    /// <summary>Seconds from a stretched finger to a bent one, and what that is in a second.</summary>
    const float MoveFingerPoseMaxTime = 0.15f, FingerPoseMaxDeltaPerSec = (FingerPosePress - FingerPoseNeutral) / MoveFingerPoseMaxTime;

    static readonly NameHash
        HandModeHash = "HandMode", ButtonDownHash = "ButtonDown", ButtonUpHash = "ButtonUp", TriggerDownHash = "TriggerDown", TriggerUpHash = "TriggerUp",
        ThumbPosXHash = "ThumbPosX", ThumbPosYHash = "ThumbPosY", IndexFingerHash = "IndexFingerPosition", MiddleFingerHash = "MiddleFingerPosition";

    /// <summary>The fingers, and what others show on the hand.</summary>
    public Animator _Animator = null!, _MeshAnimator = null!;
    public SceneObject? _HandMeshRoot, _HandEffectRoot;

    Transform? _lockParent;
    Pose _lockOffset;

    public float IndexFingerPose { get; private set; }
    public float HandFingerPose { get; private set; }

    public void SetVisible(bool visible)
    {
        _HandMeshRoot?.SetActive(visible);
        _HandEffectRoot?.SetActive(visible);
        // Switched off, its animator has forgotten how the fingers were.
        Animate();
    }

    /// <summary>Lays the hand on something, as it lies now, or takes it back.</summary>
    public void SetLockParent(Transform? parent)
    {
        _lockParent = parent;
        if (parent != null) _lockOffset = parent.PoseToLocal(Transform.Pose);
        else Transform.LocalPose = Pose.Identity;
    }

    protected override void Step()
    {
        if (!IsOpen) return;
        var most = FingerPoseMaxDeltaPerSec * Clock.Delta;
        IndexFingerPose = Maths.MoveTowards(IndexFingerPose, PoseOf(_isTriggerPressed || _lockParent != null), most);
        HandFingerPose = Maths.MoveTowards(HandFingerPose, PoseOf(_isGripPressed), most);
        _Animator.SetFloat(IndexFingerHash, IndexFingerPose);
        _Animator.SetFloat(MiddleFingerHash, HandFingerPose);
    }

    protected override void LateStep()
    {
        if (_lockParent.Alive() is { } parent) Transform.Pose = parent.PoseToWorld(_lockOffset);
        ShowNoise();
    }

    static float PoseOf(bool isPressed) => isPressed ? FingerPosePress : FingerPoseNeutral;
}
