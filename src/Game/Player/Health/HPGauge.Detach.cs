namespace Game;

public sealed partial class HPGauge
{
    /// <summary>Seconds that it flies, and that the effect of its coming back is seen.</summary>
    const float FlightTime = 0.5f, AttachEffectTime = 1.6f;

    /// <summary>The share of the way to its floating place that it covers in a second.</summary>
    const float FollowSpeed = 10;

    /// <summary>The part that leaves the hand.</summary>
    public Transform _DetachRoot = null!;
    public Animator? _DetachEffectAnimator;
    public SceneObject[] _DetachEffectObjects = [];
    public GroupId _DetachSEId = "SE_PLY_HPGAUGE_DEATTACH", _AttachSEId = "SE_PLY_HPGAUGE_DEATTACH";

    /// <summary>It floats on the line between both, seen from each by this much, at this share of the way.</summary>
    public Vector3 _PlayerLocatorOffset = new(0, -0.1f, 0.1f), _PartnerLocatorOffset = new(0, -0.1f, 0.1f);
    public float _DistanceRatio = 0.3f;

    Routine? _flight;
    bool _isDetached;

    public void SetDetach(bool detach, bool showEffect)
    {
        _flight?.Stop();
        _isDetached &= detach;
        if (showEffect)
        {
            _flight = Run(detach ? FlyOut() : FlyBack());
            return;
        }
        _isDetached = detach;
        if (detach) return;
        Attach();
        EndEffect();
    }

    public Vector3 GetDetachPosition()
    {
        var player = Player.Instance.LookTransform!.PointToWorld(_PlayerLocatorOffset);
        var neck = Partner.IsExists ? Partner.Instance.NeckTransform : null;
        return neck == null ? player : Maths.Lerp(player, neck.PointToWorld(_PartnerLocatorOffset), _DistanceRatio);
    }

    /// <summary>Upright, and turned as the player looks.</summary>
    public Quaternion GetDetachRotation() => Maths.Euler(0, Player.Instance.LookTransform!.Rotation.Yaw(), 0);

    /// <summary>Where it belongs on the hand.</summary>
    Transform RootParent => field ??= _DetachRoot.Parent!;
    Pose DetachPose => new(GetDetachPosition(), GetDetachRotation());

    protected override void LateStep()
    {
        if (_isDetached) _DetachRoot.Pose = Pose.Lerp(_DetachRoot.Pose, DetachPose, Clock.Delta * FollowSpeed);
    }

    IEnumerator<Wait> FlyOut()
    {
        BeginEffect(true);
        if (Vector3.Distance(_DetachRoot.Position, GetDetachPosition()) > 0.01f)
        {
            Play(_DetachSEId);
            _DetachRoot.SetParent(null);
            yield return Wait.Steps(Fly(() => DetachPose));
        }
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
        yield return Wait.Seconds(AttachEffectTime - (Clock.Now - start));
        EndEffect();
    }

    IEnumerator<Wait> Fly(Func<Pose> goal)
    {
        var from = _DetachRoot.Pose;
        for (var time = 0f; time < FlightTime;)
        {
            yield return Wait.Frame;
            time += Clock.Delta;
            var (to, part) = (goal(), Maths.Clamp01(time / FlightTime));
            _DetachRoot.SetPose(Easing.EaseOutCubic(from.Position, to.Position, part), Maths.Slerp(from.Rotation, to.Rotation, part));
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
