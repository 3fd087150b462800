namespace Game;

/// <summary>
/// When the fetters lie untouched for too long, or a graph asks for it, a dark ball appears and draws the partner in. The player can pull
/// her free; if she reaches the ball, she dies. This component's transform is moved to the ball's position.
/// </summary>
public sealed class KidnappingSystem : Component
{
    public enum State { Start, Kidnapping, Cancel, Death, Inactive }

    public const string FailedEventName = "KIDNAPPING_FAILED";

    /// <summary>The ball's radius, both for absorbing and for finding room.</summary>
    public const float KidnappingSphereRadius = 1;

    const float WarningSeconds = 1.5f;

    /// <summary>The magnet reaches farther, but she is hard to hit from there.</summary>
    const float RescueMetres = 20;

    /// <summary>The finish starts when the fetters are this close to the ball's centre, squared.</summary>
    const float FinishDistanceSquared = 0.05f;

    static readonly NameHash GravityBallActive = "Active", GravityBallDisable = "Disable";
    static readonly NameHash FettersDeprived = "FettersDeprived";

    public Partner _Partner = null!;

    /// <summary>Where the ball appears: this many metres beyond her, as seen from the player, and above her.</summary>
    public float _Distance = 10, _Height = 5;

    /// <summary>What blocks the ball, where the casts start relative to her, and the least room it needs in metres.</summary>
    public int _LayerMask;
    public Vector3 _SphereCastStartOffset;
    public float _AllowCreateDistance = 3;

    /// <summary>In m/s; half as fast while the player pulls against it.</summary>
    public float _KidnappingSpeed = 1;

    /// <summary>Seconds the fetters may lie untouched.</summary>
    public int _KidnappingTimeThreshold = 300;

    public Animator _GravityBallAnimator = null!;
    public Transform _GravityBallCenter = null!;
    public SceneObject _KidnappingBeamRoot = null!;
    public Transform _KidnappingBeamEnd = null!;

    /// <summary>Plays when its object is activated; she dies when it stops.</summary>
    public Director _FinishTimeline = null!;
    public StateMachine? _EventFsm;

    [Names(Named.Sound)] public string? _StartSoundID, _LoopSoundID, _AbsorbSoundID, _CloseSoundID;
    public GroupId? _StartVoiceID, _LoopVoiceID, _CancelVoiceID;

    readonly Holds _holds = new();
    PartnerCommandChain? _absorption;
    SoundManager.Handle? _loopSound;
    Action? _onCanceled, _onKidnapped;
    int _disableCount;
    bool _isLocked, _isFirstFrame, _hasFinishStarted, _commentsOnRescue;

    public State CurrentState { get; private set; } = State.Inactive;

    /// <summary>Seconds in the current state; while inactive, the countdown's progress.</summary>
    public float StateTime { get; private set; }

    public bool IsKidnapping => CurrentState != State.Inactive;
    public bool IsDeath => CurrentState == State.Death;
    public bool EnableKidnappingTimer => _disableCount == 0 && !_holds.Any;

    Fetters Fetters => _Partner.Fetters;

    /// <summary>Something else has taken her from the ball, such as a boss that seizes the fetters.</summary>
    bool IsTakenElsewhere => _absorption?.IsEnded() == true;

    /// <summary>
    /// Whether the player could grab the fetters from where he is. Until then the ball doesn't come, or she would be lost.
    /// </summary>
    bool IsRescueInReach => Player.Instance.FaceTransform is { } eyes
        && Vector3.Distance(eyes.Position, Fetters.CenterTopLocator.Position) < RescueMetres
        && !PhysicsUtils.LinecastNonAlloc(eyes.Position, Fetters.CenterTopLocator.Position, out _, _LayerMask);

    /// <summary>Whether the fetters lie where the player could grab them, but doesn't.</summary>
    bool AreFettersNeglected => Fetters is { Grabbable: { IsEnabled: true, IsBeingGrabbed: false }, IsBeingAbsorbed: false };

    public void SendKidnappingFailedEvent() => _EventFsm?.Send(FailedEventName);

    public void ChangeState(State state)
    {
        CurrentState = state;
        StateTime = 0;
        _isFirstFrame = true;
    }

    /// <summary>Stops the countdown until the hold is disposed.</summary>
    public IDisposable Hold(object owner) => _holds.Add(owner);

    /// <summary>
    /// Switches the countdown. Reference-counted: every disable needs a matching enable. <see cref="Hold"/> is the safer choice.
    /// </summary>
    public void SetEnableKidnappingEvent(bool enable, bool resetTimer)
    {
        if (_isLocked) return;
        _disableCount = Math.Max(_disableCount + (enable ? -1 : 1), 0);
        if (resetTimer && !IsKidnapping) StateTime = 0;
    }

    /// <summary>
    /// Ends any kidnapping and sets the countdown's switch outright, whatever it was; holds stay. While locked, later switching is ignored.
    /// </summary>
    public void ForceResetKidnappingEvent(bool enabled, bool lockEnabled)
    {
        _onCanceled = null;
        CancelKidnapping(resetPartner: false);
        StateTime = 0;
        _disableCount = enabled ? 0 : 1;
        _isLocked = lockEnabled;
    }

    public void ExitMap()
    {
        ForceResetKidnappingEvent(enabled: false, lockEnabled: false);
        _holds.ReleaseAll();
    }

    /// <summary>
    /// Returns false if she is dead, is already being kidnapped, or couldn't be rescued because the fetters are locked, and if there is no
    /// room for the ball.
    /// </summary>
    public bool RequestKidnapping(Action? onCanceled, Action? onKidnapped, bool enableKidnappedFlavor)
    {
        if (IsKidnapping || !_Partner.GameHealth.IsAlive() || !Fetters.Grabbable.IsEnabled || FindBallPosition() is not { } position)
            return false;
        Transform.Position = position;
        _GravityBallAnimator.Object.SetActive(true);
        ChangeState(State.Start);
        _commentsOnRescue = enableKidnappedFlavor;
        _onCanceled = onCanceled;
        _onKidnapped = onKidnapped;
        return true;
    }

    /// <summary>
    /// Calls a kidnapping off, which its requester takes for a rescue. She either stands at once, or gets off where the fetters land.
    /// </summary>
    public void CancelKidnapping(bool resetPartner)
    {
        if (!IsKidnapping) return;
        var onCanceled = _onCanceled;
        if (IsDeath) _Partner.SetHide(false);
        // She has no rescue to comment on.
        if (_absorption?.FirstCommand is PartnerCommandAbsorption command) command.EnableAbsorbedFlavor = false;
        ResetStatus();
        if (resetPartner) _Partner.ForceResetMountSettings();
        onCanceled?.Invoke();
    }

    /// <summary>Removes the ball without telling the requester, and restarts the countdown.</summary>
    public void ResetStatus()
    {
        if (!IsKidnapping) return;
        ChangeState(State.Inactive);
        _onCanceled = _onKidnapped = null;
        _hasFinishStarted = false;
        StopBeam();
        _GravityBallAnimator.Object.SetActive(false);
        _FinishTimeline.Object.SetActive(false);
        var absorption = _absorption;
        _absorption = null;
        if (absorption?.IsEnded() == false) _Partner.AI.CancelChainByChainName(absorption.Name);
    }

    protected override void Start() => _FinishTimeline.Stopped += OnFinishedKidnapping;

    protected override void OnDestroy()
    {
        _FinishTimeline.Stopped -= OnFinishedKidnapping;
        StopLoopSound();
    }

    protected override void Step()
    {
        if (Clock.Delta <= 0) return;
        var isFirstFrame = _isFirstFrame;
        _isFirstFrame = false;
        if (IsKidnapping || EnableKidnappingTimer) StateTime += Clock.Delta;
        if (!IsKidnapping && !AreFettersNeglected) StateTime = 0;
        switch (CurrentState)
        {
            case State.Inactive: StepCountdown(); break;
            case State.Start: StepWarning(isFirstFrame); break;
            case State.Kidnapping: StepPull(isFirstFrame); break;
            case State.Cancel: StepClosing(isFirstFrame); break;
            case State.Death: StepDeath(isFirstFrame); break;
        }
    }

    static void Play(string? soundId, Pose pose)
    {
        if (!string.IsNullOrEmpty(soundId)) SoundManager.Instance.Play3D(soundId, pose);
    }

    void StepCountdown()
    {
        if (!EnableKidnappingTimer || StateTime < _KidnappingTimeThreshold || !IsRescueInReach) return;
        if (!RequestKidnapping(null, null, enableKidnappedFlavor: true)) StateTime = 0;
    }

    void StepWarning(bool isFirstFrame)
    {
        if (isFirstFrame) Play(_StartSoundID, _KidnappingBeamRoot.Transform.Pose);
        if (StateTime >= WarningSeconds) ChangeState(State.Kidnapping);
    }

    void StepPull(bool isFirstFrame)
    {
        _KidnappingBeamEnd.Position = Fetters.Transform.Position;
        if (isFirstFrame && (Fetters.Grabbable.IsBeingGrabbed || !TryStartPull()) || IsTakenElsewhere) Close();
    }

    bool TryStartPull()
    {
        _absorption = Fetters.RequestAbsorptionCommand("Kidnapping", OnAbsorbed, OnCanceled, _GravityBallCenter,
            KidnappingSphereRadius, _KidnappingSpeed, _KidnappingSpeed / 2);
        if (_absorption?.Commands[^1] is not PartnerCommandAbsorption command) return false;
        command.ParamFettersSuck = AnimatorParameter.Bool("FettersDeprive_Bool", true);
        command.StartVoiceID = _StartVoiceID;
        command.AbsorbingVoiceID = _LoopVoiceID;
        command.CancelVoiceID = _CancelVoiceID;
        command.EnableAbsorbedFlavor = _commentsOnRescue;

        _GravityBallAnimator.SetBool(GravityBallActive, true);
        _KidnappingBeamRoot.SetActive(true);
        var beam = _KidnappingBeamRoot.Transform.Pose;
        if (!string.IsNullOrEmpty(_LoopSoundID)) _loopSound = SoundManager.Instance.Play3D(_LoopSoundID, beam, isLoop: true);
        Play(_AbsorbSoundID, beam);
        return true;
    }

    void OnAbsorbed() => ChangeState(State.Death);

    void OnCanceled()
    {
        if (_absorption != null) Close();
    }

    void Close()
    {
        var onCanceled = _onCanceled;
        _onCanceled = null;
        ChangeState(State.Cancel);
        onCanceled?.Invoke();
    }

    void StepClosing(bool isFirstFrame)
    {
        var ball = _GravityBallAnimator;
        if (isFirstFrame)
        {
            ball.SetTrigger(GravityBallDisable);
            Play(_CloseSoundID, new Pose(ball.Transform.Position, Quaternion.Identity));
            StopBeam();
        }
        else if (!ball.Object.Active || !ball.InTransition() && ball.Current().NormalizedTime >= 1)
        {
            ResetStatus();
        }
    }

    void StepDeath(bool isFirstFrame)
    {
        if (isFirstFrame)
        {
            _Partner.Animator.SetTrigger(FettersDeprived);
            StopBeam();
        }
        else if (_hasFinishStarted) return;
        else if (IsTakenElsewhere) Close();
        else if (Vector3.DistanceSquared(Fetters.Transform.Position, _GravityBallCenter.Position) <= FinishDistanceSquared)
        {
            _hasFinishStarted = true;
            _FinishTimeline.Object.SetActive(true);
        }
    }

    void OnFinishedKidnapping()
    {
        if (!IsDeath) return;
        var onKidnapped = _onKidnapped;
        _Partner.InstantKill();
        onKidnapped?.Invoke();
        // While the health is invincible she survives, and has to come back.
        if (_Partner.GameHealth.IsAlive()) CancelKidnapping(resetPartner: false);
        else ResetStatus();
    }

    void StopBeam()
    {
        _KidnappingBeamRoot.SetActive(false);
        StopLoopSound();
    }

    void StopLoopSound()
    {
        SoundPlayHelper.Stop(_loopSound, fadeOutTime: 0);
        _loopSound = null;
    }

    /// <summary>
    /// Fans out from the direction that leads away from the player, and takes the first free direction, or else the least blocked one.
    /// </summary>
    Vector3? FindBallPosition()
    {
        const int DirectionCount = 18;
        const float StepDegrees = 180f / DirectionCount;

        var feet = _Partner.Transform.Position;
        var origin = feet + _SphereCastStartOffset;
        var away = (feet - Player.Instance.Transform.Position).Flat().Normalized();
        if (away == Vector3.Zero) away = Player.Instance.Transform.Forward;
        var overlaps = new Collider?[1];
        RayHit farthest = default;
        for (var i = 0; i < DirectionCount; i++)
        {
            var degrees = MathUtils.AlternatingOffset(i) * StepDegrees;
            var target = feet + Maths.Euler(0, degrees, 0).Rotate(away) * _Distance + Vector3.UnitY * _Height;
            var direction = (target - origin).Normalized();
            if (Physics.OverlapSphere(origin + direction * 0.5f, KidnappingSphereRadius, overlaps, _LayerMask) > 0) continue;
            if (!PhysicsUtils.SphereCastNonAlloc(origin, KidnappingSphereRadius, direction, out var hit, _Distance, _LayerMask))
                return target;
            if (hit.Distance > farthest.Distance) farthest = hit;
        }

        var room = farthest.Distance - KidnappingSphereRadius;
        if (room >= _AllowCreateDistance) return origin + (farthest.Point - feet).Normalized() * room;
        Log.Warning("パートナー吸収球の設置に失敗しました。");
        return null;
    }
}
