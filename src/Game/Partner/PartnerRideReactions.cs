/*
 * Samples the fetters' velocity once per physics step and turns it into motion and voice while the
 * partner is mounted. PhysicsStep drives two independent parts: StepFlavorVoice counts flight time
 * until she talks, and StepStagger starts the stagger motion and perhaps a scream. OnHit and
 * OnReleased, hooked up by Start, judge their events by the velocity the last step stored. The
 * flags for the talk and throw voices are cleared by each voice's onFinished callback.
 */
namespace Game;

/// <summary>How the partner takes being carried: she staggers, cries out at bumps and throws, and talks about long flights.</summary>
sealed class PartnerRideReactions(Partner partner)
{
    const float ScreamIntervalTime = 5;

    static readonly NameHash StaggerRight = "Common_FettersStagger_LeftRight";
    static readonly NameHash StaggerUp = "Common_FettersStagger_UpDown";
    static readonly NameHash StaggerForward = "Common_FettersStagger_FrontBack";

    /// <summary>The fetters' velocity before the last physics step, so before any impact in it.</summary>
    Vector3 _velocity;
    GroupId? _flavorVoice;
    /// <summary>
    /// The first counts up towards the next talk; the second counts down and blocks screams while
    /// above zero, so the first scream needs no wait.
    /// </summary>
    float _flavorSeconds, _screamRestSeconds;
    bool _isPlayingFlavorVoice, _isPlayingThrowVoice;

    Fetters Fetters => partner.Fetters;
    /// <summary>
    /// Gates the talk, hit and throw voices; StepStagger does not consult it.
    /// </summary>
    bool MayReact => (partner.CurrentFlavorMask & Partner.FlavorMask.FettersReaction) != 0;

    public void Start()
    {
        Fetters.AddAction(Fetters.State.Falling, OnReleased);
        Fetters.OnCollisionMoveHit += OnHit;
    }

    public void Reset() => _velocity = Vector3.Zero;

    public void PhysicsStep()
    {
        _screamRestSeconds -= Clock.Step;
        _velocity = Fetters.IsMountedPartner ? Fetters.Rigidbody.Velocity : Vector3.Zero;
        if (!Fetters.IsMountedPartner) return;

        var speed = _velocity.Length();
        // While any of these fails, the talk timer keeps its value instead of restarting.
        if (MayReact && Fetters.Grabbable.IsBeingGrabbed && speed > 0
            && Fetters.DistanceFromGround >= partner._FettersFlavorHeightThreshold)
            StepFlavorVoice(speed);
        StepStagger(speed);
    }

    void StepFlavorVoice(float speed)
    {
        var (min, max) = partner._FettersFlavorMoveSpeedThreshold;
        var voice = speed > min && speed < max ? partner._FettersMoveFlavorVoice : partner._FettersHighSpeedFlavorVoice;
        // A different voice or a present threat restarts the wait, so a threat that stays holds
        // the talk off.
        if (voice != _flavorVoice || partner.ThreatController.TopThreatObject != null) _flavorSeconds = 0;
        _flavorVoice = voice;
        if (voice == null || _isPlayingFlavorVoice) return;

        _flavorSeconds += Clock.Step;
        if (_flavorSeconds < partner._FettersFlavorMoveTimeThreshold) return;
        // Reset before the attempt, so a voice that doesn't start is tried again only after the
        // whole wait.
        _flavorSeconds = 0;
        _isPlayingFlavorVoice = partner.PlayFettersVoice(voice.Get(), onFinished: () => _isPlayingFlavorVoice = false);
    }

    void StepStagger(float speed)
    {
        var animator = partner.Animator;
        var isInRidingLoop = partner.IsTaggedMotion(Partner.FettersIdleTagHash, acceptInTransition: true);
        if (animator.GetBool(Partner.ParamFettersStaggerHash))
        {
            // The riding loop is long past the end of its first cycle, so only the stagger's own time counts.
            if (!isInRidingLoop && partner.CurrentBaseStateAnim.NormalizedTime >= 1) partner.AbortStaggerMotion();
            return;
        }
        if (!isInRidingLoop || speed <= partner._FettersStaggerSpeedThreshold || !partner.GameHealth.IsHealthy) return;

        // Local velocity as a fraction of the maximum, not clamped: a speed of 6 against a maximum
        // of 8 gives a length of 0.75.
        var stagger = partner.Transform.DirectionToLocal(_velocity) / partner._StaggerSpeedMax;
        animator.SetFloat(StaggerRight, stagger.X);
        animator.SetFloat(StaggerUp, stagger.Y);
        animator.SetFloat(StaggerForward, stagger.Z);
        animator.SetBool(Partner.ParamFettersStaggerHash, true);
        // The motion has already been requested; these conditions only withhold the scream.
        if (_isPlayingThrowVoice || _screamRestSeconds > 0 || stagger.Length() < partner._StaggerScreamThreshold) return;
        partner.PlayFettersVoice(partner._FettersStaggerScreamVoice?.Get());
        _screamRestSeconds = ScreamIntervalTime;
    }

    void OnHit(Collision collision)
    {
        var isHitAbove = collision.Points.Count > 0 && collision.Points[0].Position.Y > Fetters.Rigidbody.WorldCenterOfMass.Y;
        if (isHitAbove && MayReact && Fetters.Grabbable.IsBeingGrabbed && _velocity.Length() >= partner._FettersHitVoiceSpeedThreshold)
            partner.PlayFettersVoice(partner._FettersHitVoice?.Get());
    }

    void OnReleased()
    {
        if (!MayReact || _velocity.Length() <= partner._ScreamOnThrowSpeedThreshold) return;
        // The |= keeps the flag set when an earlier throw voice is still playing and this call
        // returns false.
        _isPlayingThrowVoice |= partner.PlayFettersVoice(partner._FettersThrowVoice?.Get(), onFinished: () => _isPlayingThrowVoice = false);
    }
}
