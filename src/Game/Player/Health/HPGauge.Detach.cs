/*
 * Moves the gauge between its socket on the hand and a point floating between player and partner.
 * SetDetach either switches at once or starts FlyOut or FlyBack, which show the effect and move
 * the gauge through Fly. When FlyOut ends it sets _isDetached, and from then on LateStep makes the
 * gauge follow the floating point. Attach puts it back exactly into the socket.
 */
namespace Game;

public sealed partial class HPGauge
{
    const float FlightSeconds = 0.5f;
    const float AttachEffectSeconds = 1.6f;

    /// <summary>The smoothing rate while detached, per second.</summary>
    const float FollowSpeed = 10;

    /// <summary>The part of the gauge that detaches from the hand.</summary>
    public Transform _DetachRoot = null!;
    public Animator? _DetachEffectAnimator;
    public SceneObject[] _DetachEffectObjects = [];
    public GroupId _DetachSEId = "SE_PLY_HPGAUGE_DEATTACH", _AttachSEId = "SE_PLY_HPGAUGE_DEATTACH";

    /// <summary>
    /// Offsets from the player's eyes and the partner's neck. The gauge floats between them, at <see cref="_DistanceRatio"/>.
    /// </summary>
    public Vector3 _PlayerLocatorOffset = new(0, -0.1f, 0.1f), _PartnerLocatorOffset = new(0, -0.1f, 0.1f);
    public float _DistanceRatio = 0.3f;

    Routine? _flight;
    bool _isDetached;

    public void SetDetach(bool detach, bool showEffect)
    {
        // Ends a flight that is still running, so that two routines do not pull the gauge to
        // different goals.
        _flight?.Stop();
        // Attaching clears the flag at once, so LateStep lets go before the flight back. Detaching
        // leaves it as it is, so a floating gauge keeps following.
        _isDetached &= detach;
        if (showEffect)
        {
            _flight = Run(detach ? FlyOut() : FlyBack());
            return;
        }
        // Without the effect there is no flight: LateStep alone draws the gauge out to the
        // floating point.
        _isDetached = detach;
        if (detach) return;
        Attach();
        EndEffect();
    }

    public Vector3 GetDetachPosition()
    {
        var player = Player.Instance.LookTransform!.PointToWorld(_PlayerLocatorOffset);
        var neck = Partner.Instance.NeckTransform;
        // At a ratio of 0.3 the gauge floats 30% of the way from the player's point to the
        // partner's. Without a neck transform it stays at the player's point.
        return neck == null ? player : Maths.Lerp(player, neck.PointToWorld(_PartnerLocatorOffset), _DistanceRatio);
    }

    /// <summary>Upright, with the yaw of the player's view.</summary>
    public Quaternion GetDetachRotation() => Maths.Euler(0, Player.Instance.LookTransform!.Rotation.Yaw(), 0);

    /// <summary>The gauge's socket on the hand.</summary>
    Transform RootParent => field ??= _DetachRoot.Parent!;
    Pose DetachPose => new(GetDetachPosition(), GetDetachRotation());

    protected override void LateStep()
    {
        // At 0.02 seconds per frame the factor is 0.2, so each frame covers a fifth of the
        // remaining way.
        if (_isDetached) _DetachRoot.Pose = Pose.Lerp(_DetachRoot.Pose, DetachPose, Clock.Delta * FollowSpeed);
    }

    IEnumerator<Wait> FlyOut()
    {
        BeginEffect(true);
        // A gauge that is already at its goal needs neither sound nor flight.
        if (Vector3.Distance(_DetachRoot.Position, GetDetachPosition()) > 0.01f)
        {
            Play(_DetachSEId);
            _DetachRoot.SetParent(null);
            yield return Wait.Steps(Fly(() => DetachPose));
        }
        // Set only after the flight, because LateStep would otherwise pull at the pose that Fly is
        // setting.
        _isDetached = true;
    }

    IEnumerator<Wait> FlyBack()
    {
        var start = Clock.Now;
        BeginEffect(false);
        if (_DetachRoot.Parent != RootParent || _DetachRoot.LocalPosition != Vector3.Zero)
        {
            Play(_AttachSEId);
            _DetachRoot.SetParent(RootParent);
            yield return Wait.Steps(Fly(() => RootParent.Pose));
        }
        Attach();
        // The flight counts towards the effect time: after about 0.5 seconds of flight, about 1.1
        // of the 1.6 seconds remain.
        yield return Wait.Seconds(AttachEffectSeconds - (Clock.Now - start));
        EndEffect();
    }

    IEnumerator<Wait> Fly(Func<Pose> goal)
    {
        var from = _DetachRoot.Pose;
        for (var time = 0f; time < FlightSeconds;)
        {
            yield return Wait.Frame;
            time += Clock.Delta;
            // Read again each frame, because the hand and the heads keep moving during the flight.
            var to = goal();
            // The last step usually overshoots the flight time; the clamp makes it land exactly on
            // the goal.
            var progress = Maths.Clamp01(time / FlightSeconds);
            var position = Easing.EaseOutCubic(from.Position, to.Position, progress);
            _DetachRoot.SetPose(position, Maths.Slerp(from.Rotation, to.Rotation, progress));
        }
    }

    void Attach()
    {
        _DetachRoot.SetParent(RootParent);
        _DetachRoot.LocalPose = Pose.Identity;
    }

    void BeginEffect(bool detach)
    {
        foreach (var effect in _DetachEffectObjects) effect.SetActive(true);
        if (_DetachEffectAnimator == null) return;
        _DetachEffectAnimator.Enabled = true;
        _DetachEffectAnimator.SetBool("Active", detach);
    }

    void EndEffect()
    {
        foreach (var effect in _DetachEffectObjects) effect.SetActive(false);
        if (_DetachEffectAnimator == null) return;
        _DetachEffectAnimator.Rebind();
        _DetachEffectAnimator.Enabled = false;
    }

    void Play(GroupId sound) => SoundManager.Instance.Play3D(sound.Get(), Transform.Pose);
}
