/*
 * Two sources trigger a step: Step watches the animator's curve, and LateStep plays what an
 * animation event has left pending. Both go through Play, which drops steps that come too soon,
 * finds the point between the feet and picks a sound by the floor below it, or the default sound.
 * Wake or SetReferences connects the event listener, and OnDestroy disconnects it.
 */
namespace Game;

/// <summary>Plays a sound for the floor under the feet at every peak of the animator's footstep curve, and at footstep events.</summary>
[Runs(Late = LateOrder.ReadBones)]
public sealed class Footstep : Component
{
    public enum Type { Default, Mob }

    public sealed class FootstepTuple
    {
        public GameConst.FloorMaterial FloorMaterial = GameConst.DefaultFloorMaterial;
        public GroupId SoundId = new();
    }

    public const string RightFootstepEventName = "FootstepR", LeftFootstepEventName = "FootstepL";

    const float IgnoreIntervalTime = 0.1666f;
    const float FootstepCurvePlayThreshold = 0.33f;
    const float FootstepCurveCalmDownThreshold = 0.1f;

    static readonly NameHash FootstepCurve = "Common_Footstep";
    static readonly Quaternion FootstepRotation = Maths.Euler(-90, 0, 0);

    public Type _Type;
    public Transform? _FootLTransform, _FootRTransform;
    public Animator? _Animator;
    public bool _UseAnimationEventListener = true;
    public AnimationEventListener? _AnimationEventListener;
    [Names(Named.Sound)] public string _DefaultFootstepSEID = "SE_PTN_FOOTSTEP_DEFAULT";
    public FootstepTuple[] _FootstepList = [];
    public bool _HasFootstepCurve = true;

    /// <summary>Drops a step that follows another too closely, as happens while two clips blend.</summary>
    public bool _UseMotionBlend = true;

    GroupId _defaultSounds = new();
    float _lastCurveValue, _ignoreUntil;
    bool _waitsForCalmDown, _isEventPending;

    /// <summary>
    /// Only notes the event; the sound follows in LateStep, so a left and a right event in one
    /// frame give one sound.
    /// </summary>
    public void PlayFootstepByEvent(string reason) => _isEventPending = Enabled;

    public void SetReferences(Transform? footLTransform, Transform? footRTransform, Animator animator)
    {
        _FootLTransform = footLTransform;
        _FootRTransform = footRTransform;
        _Animator = animator;
        // Has to come before Listen, which replaces the field that StopListening reads.
        StopListening();
        Listen(animator.Get<AnimationEventListener>());
    }

    public Map? GetCurrentMap() => GameManager.Instance.CurrentMap.Alive();

    protected override void Wake()
    {
        if (_HasFootstepCurve && _Animator == null)
        {
            WarnUnset(nameof(Animator));
            _Animator = Object.GetInChildren<Animator>();
        }
        if (_UseAnimationEventListener && _AnimationEventListener == null) WarnUnset(nameof(AnimationEventListener));
        Listen(_AnimationEventListener ?? _Animator?.Get<AnimationEventListener>());
        _defaultSounds = _DefaultFootstepSEID;
    }

    protected override void OnDestroy() => StopListening();

    protected override void Step()
    {
        if (!_HasFootstepCurve || _Animator.Alive() is not { } animator) return;

        var value = animator.GetFloat(FootstepCurve);
        // After a step the curve has to fall to 0.1 or below before another counts. The values
        // 0.2, 0.4, 0.8, 0.05, 0.4 trigger at the first 0.4 and again at the last.
        if (_waitsForCalmDown) _waitsForCalmDown = value > FootstepCurveCalmDownThreshold || value >= _lastCurveValue;
        else if (value >= FootstepCurvePlayThreshold && value > _lastCurveValue)
        {
            Play();
            _waitsForCalmDown = true;
        }
        _lastCurveValue = value;
    }

    protected override void LateStep()
    {
        if (_isEventPending) Play();
        _isEventPending = false;
    }

    void Play()
    {
        // With blending on, a step at 10 s silences others until 10.1666 s. The curve waits for
        // calm after a dropped step too, so the step isn't made up later.
        if (Clock.Now < _ignoreUntil) return;
        if (_UseMotionBlend) _ignoreUntil = Clock.Now + IgnoreIntervalTime;

        // Adding a null gives null, so if either foot is missing the component's own position is
        // used.
        var position = (_FootLTransform.Alive()?.Position + _FootRTransform.Alive()?.Position) / 2 ?? Transform.Position;
        var template = _Type == Type.Mob && GetCurrentMap()?.MobFootstepAudioTemplateName is { Length: > 0 } name ? name : null;
        SoundManager.Instance.Play3D(FloorSound(position) ?? _defaultSounds.Get(), new Pose(position, FootstepRotation),
            templateName: template);
    }

    string? FloorSound(Vector3 position)
    {
        // The ray starts 0.1 above the point between the feet and so reaches 0.9 below it. A miss,
        // or a floor without a FloorProperty, leads to the default sound.
        if (!Physics.Ray(position + Vector3.UnitY * 0.1f, -Vector3.UnitY, out var hit, 1, Layers.CollisionMask(Object.Layer))) return null;
        if (hit.Collider!.Get<FloorProperty>() is not { } floor) return null;

        // The first entry that matches the material and has sounds wins; an empty one is passed
        // over.
        foreach (var entry in _FootstepList)
            if (entry.FloorMaterial == floor.FloorMaterial && !entry.SoundId.IsEmpty()) return entry.SoundId.GetRandom();
        return null;
    }

    void Listen(AnimationEventListener? listener)
    {
        _AnimationEventListener = _UseAnimationEventListener ? listener : null;
        _AnimationEventListener?.AddListener(RightFootstepEventName, PlayFootstepByEvent);
        _AnimationEventListener?.AddListener(LeftFootstepEventName, PlayFootstepByEvent);
    }

    void StopListening()
    {
        _AnimationEventListener?.ClearListener(RightFootstepEventName);
        _AnimationEventListener?.ClearListener(LeftFootstepEventName);
    }

    void WarnUnset(string what) => Log.Warning($"{Name}のFootstepコンポーネント：{what}の指定がありません、事前に指定することをお勧めします");
}
