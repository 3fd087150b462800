namespace Game;

/// <summary>
/// Puts the partner on the fetters: plays the mount animation, slides her over and attaches her. Shared by three executors.
/// </summary>
public sealed class PartnerSubActionMount
{
    public enum EventState { Start, Mount, End }

    public const float DefaultMountTime = 0.5f;

    // Seconds into the animation at which the slide and the turn begin.
    const float MountDelayTime = 0.067f;
    const float LookRotationFettersDelayTime = 0.08f;

    static readonly NameHash StartTrigger = "Common_FettersMountStart", EndTrigger = "Common_FettersMountEnd";
    static readonly NameHash MountState = "fettersMount";

    NameHash _otherMountTrigger;
    Vector3 _startPosition, _startForward, _toFetters;
    float _time, _turnSeconds;
    bool _isMotionStarted;

    public EventState CurrentState { get; private set; }
    public float MountTime { get; set; } = DefaultMountTime;
    public bool IsReady => CurrentState == EventState.Start;

    static Partner Partner => Partner.Instance;

    /// <summary>Sets an extra trigger that selects a variant of the mount animation.</summary>
    public void SetMountAnimationParam(string? name) => _otherMountTrigger = name;

    public void Reset()
    {
        // A start trigger that is still pending would put her into the mount animation with nobody to end it.
        if (_isMotionStarted && Partner.IsExists) Partner.Animator.ResetTrigger(StartTrigger);
        _isMotionStarted = false;
        _otherMountTrigger = default;
        CurrentState = EventState.Start;
        MountTime = DefaultMountTime;
    }

    /// <summary>Returns true in the frame in which she is on the fetters.</summary>
    public bool UpdateAction()
    {
        if (Partner.Fetters.IsMountedPartner || CurrentState == EventState.End)
        {
            if (_isMotionStarted) Partner.Animator.SetTrigger(EndTrigger);
            _isMotionStarted = false;
            CurrentState = EventState.Start;
            return true;
        }
        if (CurrentState == EventState.Start) StartUp();
        else if (Slide()) CurrentState = EventState.End;
        return false;
    }

    void StartUp()
    {
        Partner.ApplyMountSettings();
        Partner.Animator.SetTrigger(StartTrigger);
        Partner.Animator.SetTrigger(_otherMountTrigger);
        _isMotionStarted = true;
        _time = 0;
        CurrentState = EventState.Mount;
    }

    /// <summary>The motion before the mount may move her until it has been left.</summary>
    void BeginSlide()
    {
        _startPosition = Partner.Transform.Position;
        _startForward = Partner.Transform.Forward.Flat().Normalized();
        _toFetters = (Partner.Fetters.Transform.Position - _startPosition).Flat().Normalized();
        if (_toFetters == Vector3.Zero) _toFetters = _startForward;
        // All the time there is for a half turn, and none if she already faces the fetters.
        _turnSeconds = (MountTime - LookRotationFettersDelayTime) * (1 - Vector3.Dot(_startForward, _toFetters)) / 2;
    }

    bool Slide()
    {
        if (_time <= 0)
        {
            if (Partner.Animator.Current().ShortName != MountState) return false;
            BeginSlide();
        }

        var body = Partner.Transform;
        var fetters = Partner.Fetters.Transform;
        _time += Clock.Delta;
        body.Position = Vector3.Lerp(_startPosition, fetters.Position, Maths.InverseLerp(MountDelayTime, MountTime, _time));
        var turned = (_time - LookRotationFettersDelayTime) / MathF.Max(_turnSeconds, 0.001f);
        body.Rotation = Maths.Slerp(Maths.LookRotation(_startForward), Maths.LookRotation(_toFetters), turned);
        if (_time < MountTime) return false;

        body.Position = fetters.Position;
        Partner.AddParentConstraint(fetters, resetRotationOffsetY: true);
        return true;
    }
}
