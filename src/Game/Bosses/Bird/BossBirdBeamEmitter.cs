using Game.Effect;

namespace Game;

/// <summary>One of the Bird's two beams. It sweeps along a path on the ground and hurts the first victim that it touches.</summary>
[Runs(Late = LateOrder.ReadBones)]
public sealed class BossBirdBeamEmitter : Component
{
    const float SweepSeconds = 2, HoldSeconds = 1;

    public BossBird _BossBird = null!;
    public Transform _BeamRoot = null!;
    public BossBirdBeamController _Beam = null!;

    /// <summary>Has the triggers "Warning", "Cast", "Finish" and "Cancel", the float "WarningPhase" and the state "Warning".</summary>
    public Animator _BeamAnimator = null!;
    public BossTargetBeamController _TargetBeamController = null!;

    /// <summary>A trigger along its local Z axis, on an object of its own.</summary>
    public CapsuleCollider _BeamCollider = null!;
    public BossBirdBeamPattern _BeamPattern = null!;
    public Transform _LandingPoint = null!;

    /// <summary>Has the triggers "Enable" and "Finish".</summary>
    public Animator _BeamBurnEffectAnimator = null!;
    public SoundAgent _SoundAgent = null!;
    public PartnerThreatObject _BeamThreatObject = null!;

    SoundManager.Handle? _chargeSound;
    bool _isFiring;

    /// <summary>From its lock-on until the beam goes out.</summary>
    public bool IsInUse { get; private set; }

    /// <summary>Whether the current shot has hit the player or the partner.</summary>
    public bool IsHit { get; private set; }
    public BossBirdBeamPattern BeamPattern => _BeamPattern;

    public void ShootTargetBeam(bool isPlayerTarget, float time, int attackKind)
    {
        _TargetBeamController.ShootBeam(isPlayerTarget, time, PhysicsUtils.GetCollisionLayerMask(Const.LayerBossBullet),
            hideWaveEffect: true);
        _TargetBeamController.UpdateBeam(0);
        IsInUse = true;
        _BossBird.OnShootTargetBeam(attackKind);
    }

    /// <summary>Shows a warning line to the start of the path.</summary>
    public IEnumerator<Wait> StartCharge(List<Vector3> path, float duration)
    {
        _BeamAnimator.ResetTrigger("Cancel");
        _BeamAnimator.SetTrigger("Warning");
        _Beam.SetBeamTarget(path[0]);
        while (!_BeamAnimator.Current().IsNamed("Warning")) yield return Wait.Frame;

        _chargeSound = BossSound.Play("SE_BOSS_01_ONESHOT_CHARGE", _BeamRoot);
        // The shot may start before the charge is over, and then aims the line itself.
        for (var time = 0f; time <= duration && !_isFiring; time += Clock.Delta)
        {
            _BeamAnimator.SetFloat("WarningPhase", time / duration);
            _Beam.SetBeamTarget(path[0]);
            yield return Wait.Frame;
        }
    }

    /// <summary>Sweeps the path, slowly at first, and holds the beam on its end.</summary>
    public IEnumerator<Wait> StartBeamAttack(List<Vector3> path)
    {
        Ignite();
        for (var time = 0f; time <= SweepSeconds; time += Clock.Delta)
        {
            Aim(CurveUtils.SplineCurve(path, Easing.EaseInQuart(0, 1, time / SweepSeconds)));
            yield return Wait.Frame;
        }
        for (var time = 0f; time <= HoldSeconds; time += Clock.Delta)
        {
            _Beam.SetBeamTarget(path[^1]);
            yield return Wait.Frame;
        }
        _BeamAnimator.SetTrigger("Finish");
        Extinguish();
        BossSound.Play("SE_BOSS_01_ONESHOT_EMPTY", _BeamRoot);
    }

    /// <summary>Stops everything that the emitter shows and plays. The caller stops its coroutines.</summary>
    public void ResetBeam()
    {
        _TargetBeamController.StopBeam();
        _BeamAnimator.ResetTrigger("Warning");
        _BeamAnimator.SetFloat("WarningPhase", 0);
        _BeamAnimator.ResetTrigger("Cast");
        _BeamAnimator.ResetTrigger("Finish");
        _BeamAnimator.SetTrigger("Cancel");
        _BeamBurnEffectAnimator.ResetTrigger("Enable");
        Extinguish();
        BossSound.Stop(ref _chargeSound, fadeTime: 0.5f);
        IsHit = false;
    }

    protected override void Wake()
    {
        _BeamThreatObject.Enabled = false;
        _BeamCollider.Object.SetActive(false);
        _BeamCollider.Object.GetOrAddComponent<TriggerEventDispatcher>().TriggerEnterListener += OnTouch;
    }

    protected override void LateStep() => _TargetBeamController.UpdateBeam(Clock.Delta);

    void Ignite()
    {
        _isFiring = true;
        _BeamAnimator.ResetTrigger("Cancel");
        _BeamAnimator.SetTrigger("Cast");
        _BeamBurnEffectAnimator.ResetTrigger("Finish");
        _BeamBurnEffectAnimator.SetTrigger("Enable");
        _BeamCollider.Object.SetActive(true);
        _BeamThreatObject.Enabled = true;
        IsHit = false;
        BossSound.Stop(ref _chargeSound, fadeTime: 0.7f);
        BossSound.Play("SE_BOSS_LASER_SHOOT", _BeamRoot);
        _SoundAgent.Play3D("SE_BOSS_01_LASER_LOOP", isLoop: true);
    }

    void Extinguish()
    {
        _isFiring = IsInUse = false;
        _BeamCollider.Object.SetActive(false);
        _BeamBurnEffectAnimator.SetTrigger("Finish");
        _BeamThreatObject.Enabled = false;
        _SoundAgent.Stop();
    }

    void Aim(Vector3 end)
    {
        var origin = _BeamRoot.Position;
        var length = Vector3.Distance(origin, end);
        _Beam.SetBeamTarget(end);
        _BeamCollider.Transform.SetPose(origin, Maths.LookRotation(origin - end));
        _BeamCollider.Height = length;
        _BeamCollider.Center = new Vector3(0, 0, -length / 2);
        _LandingPoint.Position = end;
        MathUtils.NearestPointOnLine(origin, end, BossTarget.Partner.Position, out var nearest, allowExtendedLine: false,
            clampStartEnd: true);
        _BeamThreatObject.Transform.Position = nearest;
    }

    void OnTouch(Collider other, TriggerEventDispatcher _)
    {
        if (BossHit.Damage(other, _BossBird._BeamAttackDamage) == BossVictim.None) return;
        _BeamCollider.Object.SetActive(false);
        IsHit = true;
    }
}

/// <summary>The start of a beam's sweep, as control points that move and turn with this object.</summary>
public sealed class BossBirdBeamPattern : Component
{
    /// <summary>How far the sweep runs on behind its target, unless a wall stops it.</summary>
    const float OvershootMetres = 20;

    public Transform[] _ControlPoints = [];

    /// <summary>The spacing of the path's points in metres.</summary>
    public float _SplitInterval = 10;

    /// <summary>A path through the control points and the target, and on past it.</summary>
    public List<Vector3> CreateCorrectedPoints(Vector3 targetPoint)
    {
        Vector3[] lead = _ControlPoints.Length == 0 ? [Transform.Position] : [.. _ControlPoints.Select(p => p.Position)];
        var direction = (targetPoint - lead[^1]).Normalized();
        var end = PhysicsUtils.RaycastNonAlloc(targetPoint, direction, out var hit, OvershootMetres, 1 << Const.LayerDefault)
            ? hit.Point
            : targetPoint + direction * OvershootMetres;
        var path = CurveUtils.Resample([.. lead, targetPoint, end], _SplitInterval);
        if (path.Count == 1) path.Add(targetPoint);
        return path;
    }
}
