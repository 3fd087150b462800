namespace Game;

/// <summary>
/// Draws the fetters, with the partner on them, towards a target. The player frees her by holding them and pointing the hand away for
/// long enough; otherwise she is absorbed. The command never succeeds.
/// </summary>
public sealed class PartnerActionAbsorption : PartnerActionBase<PartnerCommandAbsorption>
{
    const float RotateDegreesPerSecond = 360;

    /// <summary>Seconds from being absorbed until the fetters reach the target's centre.</summary>
    const float AbsorbedArrivalTime = 7;

    /// <summary>Pull power is authored per frame, at this frame rate.</summary>
    const float ReferenceFrameRate = 72;

    /// <summary>The hand must point at least this many degrees away from the target to pull.</summary>
    public float PullAngleMin = 50;

    /// <summary>How fast the pull builds up, per second, and how many metres it displaces the fetters at most.</summary>
    public float PullSpeed = 0.4f, PullDistanceMax = 0.8f;

    /// <summary>A pull is strong when the magnet moves faster than this, within this many degrees of the pull.</summary>
    public float PullStrongPower = 1.1f, PullStrongAngle = 60;
    public float PullStrongSpeedScale = 4, PullStrongMagnitudeScale = 10, PullButtonMagnitudeScale = 3;

    readonly PartnerSubActionMount _mount = new();
    readonly AnimatorParameter _defaultSuck = AnimatorParameter.Bool("FettersSuck_Bool", true);
    LookAtSystem.Handle? _lookAt;
    SoundManager.Handle? _pullSound;
    IDisposable? _pointingHold;
    Quaternion _targetRotation;
    Freeze _constraints;
    Vector3 _pull, _appliedOffset, _absorbedFrom;
    float _absorbedSeconds, _secondsToFirstVoice, _secondsToNextVoice;
    bool _isAborted, _isAbsorbed;

    public float TotalPullPower { get; private set; }

    Grabbable Grabbable => Fetters.Grabbable;
    AnimatorParameter Suck => Command.ParamFettersSuck ?? _defaultSuck;

    protected override void Begin()
    {
        _isAborted = _isAbsorbed = false;
        _pull = _appliedOffset = Vector3.Zero;
        _absorbedSeconds = TotalPullPower = 0;
        _secondsToFirstVoice = Partner.AbsorbingVoiceFirstDelayTime;
        _secondsToNextVoice = Partner.AbsorbingVoiceIntervalTime;
        if (Fetters.IsMountedPartner) OnMounted();
        Suck.ApplyTo(Partner.Animator);
        Say(Command.StartVoiceID, IsBeingTaken);

        Fetters.DisableSuppression();
        _constraints = Fetters.Rigidbody.Freeze;
        Fetters.Rigidbody.Freeze = Freeze.All;
        Fetters.Rigidbody.Reset();
        Grabbable.SetLockConstraints(true);
    }

    public override void Step()
    {
        if (Clock.Delta <= 0) return;
        if (_isAbsorbed)
        {
            if (HasAbortRequest()) AbortAction(Command);
            return;
        }
        if (!Fetters.IsMountedPartner && _mount.UpdateAction()) OnMounted();
        if (_isAborted) StepAborted();
        else if (HasAbortRequest() || Grabbable.IsBeingGrabbed && TotalPullPower > Partner.CancelAbsorbPullPower) Cancel();
        else if (HasReachedTarget()) Absorb();
        else StepStruggle();
    }

    public override void PhysicsStep()
    {
        if (_isAborted || HasAbortRequest()) return;
        var fetters = Fetters.Transform;
        if (Fetters.IsMountedPartner)
            fetters.Rotation = Maths.RotateTowards(fetters.Rotation, _targetRotation, RotateDegreesPerSecond * Clock.Step);
        if (Command.Target.Alive() is not { } target) return;

        if (_isAbsorbed)
        {
            _absorbedSeconds += Clock.Step;
            fetters.Position = Maths.Lerp(_absorbedFrom, target.Position, _absorbedSeconds / AbsorbedArrivalTime);
            return;
        }
        // The pull is only a visual offset: it is removed before the fetters advance, and then added again.
        var speed = Maths.Lerp(Command.AbsorbSpeed, Command.GrabbedAbsorbSpeed, _pull.Length());
        var position = Maths.MoveTowards(fetters.Position - _appliedOffset, target.Position, speed * Clock.Step);
        _appliedOffset = KeepAboveGround(_pull * PullDistanceMax);
        fetters.Position = position + _appliedOffset;
    }

    public override void Exit()
    {
        Partner.LookAtSystem.ResetLayer(_lookAt);
        _mount.Reset();
        _pointingHold?.Dispose();
        Grabbable.SetLockConstraints(false);
        Fetters.Rigidbody.Freeze = _constraints;
        StopPullSound(fadeSeconds: 1);
        Suck.ClearValue(Partner.Animator);
    }

    void OnMounted()
    {
        Fetters.OnMounted();
        Partner.EnableFettersDeathMotion(true);
        _lookAt = Partner.LookAtSystem.SetLookAt("AbsorptionAction", PlayerLookPoint, LookAtSystem.LayerName.Action);

        // She is drawn backwards, facing away from the target.
        var away = Fetters.Transform.Position - Command.Target.Alive()?.Position ?? Partner.Transform.Forward;
        _targetRotation = Maths.Euler(0, MathUtils.SignedAngleY(Partner.Transform.Forward, away), 0) * Fetters.Transform.Rotation;
    }

    bool HasReachedTarget() => Command.Target.Alive() is { } target
        && Vector3.Distance(target.Position, Fetters.CenterTopLocator.Position - _appliedOffset) < Command.AbsorbRadius;

    void Absorb()
    {
        _isAbsorbed = true;
        _absorbedFrom = Fetters.Transform.Position;
        StopPullSound(fadeSeconds: 3);
        _pointingHold = Fetters.HoldPointing(this);
        Command.OnAbsorbed?.Invoke();
    }

    void Cancel()
    {
        _isAborted = true;
        Command.OnCancelled?.Invoke();
    }

    /// <summary>A mount that has begun is completed first, so that she never ends up halfway.</summary>
    void StepAborted()
    {
        if (!Fetters.IsMountedPartner) return;
        Say(Command.CancelVoiceID, ScreenText.Always);
        if (Fetters.InDiveInObject) Fetters.Transform.Position = Fetters.DiveStartPosition;
        AbortAction(Command);
    }

    void StepStruggle()
    {
        StepVoice();
        if (!Grabbable.IsBeingGrabbed) StopPullSound(fadeSeconds: 1);
        else if (Command.Target.Alive() is { } target)
            _pullSound ??= SoundManager.Instance.Play3D("SE_BLACKHOLE_PULL", target.Pose, isLoop: true);
        StepPull();
    }

    void StepVoice()
    {
        var isFirstDue = _secondsToFirstVoice > 0 && (_secondsToFirstVoice -= Clock.Delta) <= 0;
        if (Partner.VocalizationController.IsPlaying()) return;
        _secondsToNextVoice -= Clock.Delta;
        if (_secondsToNextVoice > 0 && !isFirstDue) return;
        _secondsToNextVoice = Partner.AbsorbingVoiceIntervalTime;
        Say(Command.AbsorbingVoiceID, IsBeingTaken);
    }

    void StepPull()
    {
        var frames = Clock.Delta * ReferenceFrameRate;
        var position = Fetters.Transform.Position;
        if (Grabbable.Device is not { } hand || Command.Target.Alive() is not { } target
            || Maths.Angle(target.Position - position, hand.Transform.Forward) < PullAngleMin)
        {
            _pull = Maths.MoveTowards(_pull, Vector3.Zero, PullSpeed * Clock.Delta);
            TotalPullPower *= MathF.Pow(Partner.PullPowerDownRate, frames);
            return;
        }

        // Only the part of the hand's aim and motion that lies across the tether counts.
        var tether = hand.Transform.Position - position;
        var direction = Maths.ProjectOnPlane(hand.Transform.Forward, tether).Normalized();
        var motion = Maths.ProjectOnPlane(Grabbable.CurrentMagnetMotionVector, tether);
        var isStrong = Grabbable.CurrentMagnetMotionVector.Length() > PullStrongPower
            && motion != Vector3.Zero && Maths.Angle(motion, direction) <= PullStrongAngle;

        _pull = Maths.MoveTowards(_pull, direction, PullSpeed * (isStrong ? PullStrongSpeedScale : 1) * Clock.Delta);
        var scale = (isStrong ? PullStrongMagnitudeScale : 1) * (hand.IsMagnetPullingByButton ? PullButtonMagnitudeScale : 1);
        TotalPullPower += _pull.Length() * scale * frames;
    }

    /// <summary>The frozen body ignores the floor, so a downward pull would bury it.</summary>
    Vector3 KeepAboveGround(Vector3 offset)
    {
        var height = Fetters.Transform.Position.Y - _appliedOffset.Y - Fetters.Gravity.LandPoint.Y;
        return offset with { Y = MathF.Max(offset.Y, -MathF.Max(height, 0)) };
    }

    bool IsBeingTaken() => !_isAborted && !_isAbsorbed;

    void Say(GroupId? voice, Func<bool> when)
    {
        if (voice?.IsEmpty() == false) Partner.VocalizationController.PlayVoice(voice.GetRandom(), new ScreenText { When = when });
    }

    void StopPullSound(float fadeSeconds)
    {
        SoundPlayHelper.Stop(_pullSound, fadeSeconds);
        _pullSound = null;
    }
}
