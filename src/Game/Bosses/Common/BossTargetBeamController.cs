using Game.Effect;

namespace Game;

/// <summary>The lock-on line that announces an attack: it runs from this object to the victim, or to an obstacle in between.</summary>
public sealed class BossTargetBeamController : Component
{
    /// <summary>One look of the beam. Its animator has the bool "HideWave".</summary>
    public sealed record TargetBeam(SceneObject BeamRoot, BossBeam Beam, Animator BeamAnimator);

    /// <summary>Aims at the player's chest: a line straight into the eyes would be seen as a dot.</summary>
    const float PlayerTargetOffsetY = -0.6f;

    public TargetBeam[] _TargetBeamList = [];
    public float _RayDistance = 50;

    TargetBeam? _current;
    SoundManager.Handle? _sound;
    float _shootingTime;
    int _rayLayerMask;

    public bool IsActive { get; private set; }
    public bool IsPlayerTarget { get; private set; }

    /// <summary>The duration of the current beam, in seconds.</summary>
    public float LockOnTime { get; private set; }

    public void ChangeBeam(int index)
    {
        if (_TargetBeamList[index] == _current) return;
        _current?.BeamRoot.SetActive(false);
        _current = _TargetBeamList[index];
        _current.BeamRoot.SetActive(IsActive);
    }

    /// <summary>Starts a beam, replacing a running one.</summary>
    public void ShootBeam(bool isPlayerTarget, float lockOnTime, int layerMask, bool hideWaveEffect)
    {
        StopBeam();
        _current!.BeamRoot.SetActive(true);
        _current.BeamAnimator.SetBool("HideWave", hideWaveEffect);
        _sound = BossSound.Play("SE_BOSS_TARGET", Transform);
        LockOnTime = lockOnTime;
        _rayLayerMask = layerMask;
        IsPlayerTarget = isPlayerTarget;
        IsActive = true;
    }

    /// <summary>The owner calls this once a frame, after animation. With 0 seconds it only redraws.</summary>
    public void UpdateBeam(float deltaTime)
    {
        if (!IsActive) return;
        _shootingTime += deltaTime;
        if (deltaTime > 0 && _shootingTime >= LockOnTime)
        {
            StopBeam();
            return;
        }
        var start = Transform.Position;
        var target = BossTarget.Of(IsPlayerTarget).Position;
        if (IsPlayerTarget) target.Y += PlayerTargetOffsetY;
        // Past the partner it would seem to mean whoever stands behind her. The player sees only the near end of a beam at himself.
        var reach = IsPlayerTarget ? _RayDistance : MathF.Min(_RayDistance, Vector3.Distance(start, target));
        if (PhysicsUtils.RaycastNonAlloc(start, (target - start).Normalized(), out var hit, reach, _rayLayerMask))
            _current!.Beam.SetPositionAndLength(start, hit.Point, hit.Distance);
        else
            _current!.Beam.SetPositionAndLength(start, target, reach);
    }

    public void StopBeam()
    {
        _current?.BeamRoot.SetActive(false);
        BossSound.Stop(ref _sound);
        _shootingTime = 0;
        IsActive = false;
    }

    protected override void Wake()
    {
        foreach (var look in _TargetBeamList)
        {
            look.BeamRoot.SetActive(false);
            look.Beam.SetUseWorldSpace(true);
        }
        ChangeBeam(0);
    }
}
