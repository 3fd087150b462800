namespace Game;

/// <summary>The player's visible hand. Its fingers mirror the controller input, and it can be pinned to the partner's hand.</summary>
[Runs(Late = LateOrder.ReadBones)]
public sealed partial class PlayerHand : Component
{
    const float FingerPoseNeutral = -1;
    const float FingerPosePress = 1;

    /// <summary>Seconds for a finger to go from straight to bent.</summary>
    const float MoveFingerPoseMaxTime = 0.15f;
    const float FingerPoseMaxDeltaPerSec = (FingerPosePress - FingerPoseNeutral) / MoveFingerPoseMaxTime;

    static readonly NameHash
        HandModeHash = "HandMode", ButtonDownHash = "ButtonDown", ButtonUpHash = "ButtonUp",
        TriggerDownHash = "TriggerDown", TriggerUpHash = "TriggerUp",
        ThumbPosXHash = "ThumbPosX", ThumbPosYHash = "ThumbPosY",
        IndexFingerHash = "IndexFingerPosition", MiddleFingerHash = "MiddleFingerPosition";

    /// <summary>Animators for the finger poses and for effects on the hand mesh.</summary>
    public Animator _Animator = null!, _MeshAnimator = null!;
    public SceneObject? _HandMeshRoot, _HandEffectRoot;

    Transform? _lockParent;
    Pose _lockOffset;

    /// <summary>Whether it is pinned to the partner's hand.</summary>
    public bool IsLocked => _lockParent.Alive() != null;

    public float IndexFingerPose { get; private set; }
    public float HandFingerPose { get; private set; }

    public void SetVisible(bool visible)
    {
        _HandMeshRoot?.SetActive(visible);
        _HandEffectRoot?.SetActive(visible);
        // Deactivating the mesh resets its animator's parameters.
        Animate();
    }

    /// <summary>Pins the hand to a transform at its current offset; null unpins it.</summary>
    public void SetLockParent(Transform? parent)
    {
        _lockParent = parent;
        if (parent != null) _lockOffset = parent.PoseToLocal(Transform.Pose);
        else Transform.LocalPose = Pose.Identity;
    }

    protected override void Step()
    {
        if (!IsOpen) return;
        var maxDelta = FingerPoseMaxDeltaPerSec * Clock.Delta;
        IndexFingerPose = Maths.MoveTowards(IndexFingerPose, PoseOf(_isTriggerPressed || _lockParent != null), maxDelta);
        HandFingerPose = Maths.MoveTowards(HandFingerPose, PoseOf(_isGripPressed), maxDelta);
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
