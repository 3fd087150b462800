using static Game.MobUtils;

namespace Game;

/// <summary>Steers a mob along paths on the navigation mesh by writing its transform. Sharp corners are turned on the spot.</summary>
public abstract class MobMoveNavigating : MobMoveBase
{
    /// <summary>The smallest turn that is made on the spot, and the speeds at which the gait plays slowest and fastest.</summary>
    protected readonly record struct Gait(float MinAngleToTurn, float MinSpeed, float MaxSpeed);

    /// <summary>Offsets below 1 cm count as none.</summary>
    protected const float StuckSqrDistance = 0.0001f;
    protected const float SoundFadeSeconds = 0.5f;

    const float ReaccelerationInterval = 0.5f;
    const float LowLocomotionSpeed = 0.25f;
    const float HeadingBlendPerFrame = 0.1f;
    const float PathJitterSeconds = 0.05f;

    protected static readonly NameHash IsLocomotion = "IsLocomotion";
    static readonly NameHash IsBerserkerLocomotion = "IsBerserkerLocomotion", LocomotionSpeed = "Locomotion_Speed", OffTrigger = "Off";

    readonly NavPath _path = new();
    readonly float _animationSpeed;
    Vector3 _target, _steeringPoint;
    Vector3? _lastPosition;
    float _stuckTime, _restartDelay, _pathTimer;
    bool _isMoving, _hasLostRoute, _isOverrun, _isBerserker;

    protected MobMoveNavigating(Mob mob, MobParamSO.Data paramData, Gait gait) : base(mob, paramData)
    {
        MinAngleToTurn = gait.MinAngleToTurn;
        _animationSpeed = Maths.Lerp(LowLocomotionSpeed, 1, Maths.InverseLerp(gait.MinSpeed, gait.MaxSpeed, paramData.MoveSpeed));
    }

    protected float MinAngleToTurn { get; }

    /// <summary>The current fraction of the full speed.</summary>
    protected float AccelerationRate { get; private set; }
    protected float FullSpeed => _isBerserker ? Row.BerserkerMoveSpeed : Row.MoveSpeed;

    /// <summary>A turn or another manoeuvre has control of the transform.</summary>
    protected virtual bool IsBusy => IsTurning;

    NameHash LocomotionFlag => _isBerserker ? IsBerserkerLocomotion : IsLocomotion;

    public override bool IsStopped() => !_isMoving;
    public override bool IsOverrun() => _isOverrun;
    public override float GetStuckTime() => _stuckTime;

    public override void Reset()
    {
        base.Reset();
        _isBerserker = false;
        _pathTimer = _restartDelay = AccelerationRate = 0;
        Mob._BerserkerEffect.Object.SetActive(false);
        Animator.SetFloat(LocomotionSpeed, _animationSpeed);
    }

    public override void ProcessMobDeath()
    {
        Mob._SoundAgentForMovement.Stop(SoundFadeSeconds);
        if (Mob._BerserkerEffect.Object.Active) Mob._BerserkerEffect.SetTrigger(OffTrigger);
    }

    public override void ChangeBerserker()
    {
        _isBerserker = true;
        if (Animator.GetBool(IsLocomotion)) Animator.SetBool(IsBerserkerLocomotion, true);
        Animator.SetBool(IsLocomotion, false);
        Mob._BerserkerEffect.Object.SetActive(true);
    }

    public override bool MoveTo(Vector3 targetPos)
    {
        _isMoving = true;
        _target = targetPos;
        _lastPosition = null;
        _hasLostRoute = _isOverrun = false;
        _stuckTime = _pathTimer = 0;
        return true;
    }

    public override void Stop(bool fitNavMesh)
    {
        _isMoving = _hasLostRoute = false;
        AccelerationRate = 0;
        _restartDelay = ReaccelerationInterval;
        if (fitNavMesh) Settle();
        Animator.SetBool(LocomotionFlag, false);
    }

    public override void Update()
    {
        if (_hasLostRoute && CalculatePathTarget(Transform.Position, _target, _path, out _) != CalcPathTargetResult.Failure)
            MoveTo(_target);
        if (!_isMoving || IsBusy || Clock.Delta <= 0) return;
        if (_restartDelay > 0)
        {
            _restartDelay -= Clock.Delta;
            return;
        }
        if (!UpdateSteeringPoint() || !UpdateHeading()) return;

        Accelerate();
        Transform.Position = Maths.MoveTowards(Transform.Position, _steeringPoint, FullSpeed * AccelerationRate * Clock.Delta);
        var isStuck = _lastPosition is { } last && MathUtils.SqrMagnitudeXZ(last, Transform.Position) < StuckSqrDistance;
        _stuckTime = isStuck ? _stuckTime + Clock.Delta : 0;
        _lastPosition = Transform.Position;
        Animator.SetBool(LocomotionFlag, true);
        OnMoved();
    }

    /// <summary>Puts the mob on the ground, or on the mesh.</summary>
    protected abstract void Settle();

    /// <summary>Called after each step along the path.</summary>
    protected virtual void OnMoved() { }

    protected void StartTurn(Quaternion goal)
    {
        _pathTimer = _restartDelay = AccelerationRate = 0;
        Animator.SetBool(IsLocomotion, false);
        Mob.Run(Turn(goal));
    }

    protected void InvalidatePath() => _pathTimer = 0;

    protected void PlayMovementSound(string id, float volume, float fadeInTime = -1)
    {
        var template = Map.Current?.MobFootstepAudioTemplateName;
        Mob._SoundAgentForMovement.Play3D(id, volume, isLoop: true, fadeInTime, templateName: template == "" ? null : template);
    }

    /// <summary>Returns false if the mob has stopped, at its goal or for want of a route.</summary>
    bool UpdateSteeringPoint()
    {
        if (_pathTimer > 0)
        {
            _pathTimer -= Clock.Delta;
            return true;
        }
        var previous = _steeringPoint;
        var result = CalculatePathTarget(Transform.Position, _target, _path, out _steeringPoint);
        if (result == CalcPathTargetResult.Success)
        {
            _pathTimer = Mob._CalcPathMinIntervalTime + Rng.Range(0, PathJitterSeconds);
            CloseInOnSharpCorner(previous);
            return true;
        }
        Stop(fitNavMesh: false);
        _isOverrun = result == CalcPathTargetResult.Overrun;
        _hasLostRoute = !_isOverrun;
        return false;
    }

    /// <summary>
    /// A corner counts as passed a little before it is reached. Leaving from there at a sharp angle would put it back ahead, and the mob
    /// would turn to and fro for ever, so it steps onto the corner first.
    /// </summary>
    void CloseInOnSharpCorner(Vector3 corner)
    {
        var position = Transform.Position;
        var isSharp = MathF.Abs(YawTo(MathUtils.LookRotationXZ(_steeringPoint - position))) >= MinAngleToTurn;
        if (isSharp && MathUtils.SqrMagnitudeXZ(position, corner) < PassedSqrDistance) Transform.Position = corner with { Y = position.Y };
    }

    /// <summary>Returns false if the mob must turn on the spot first.</summary>
    bool UpdateHeading()
    {
        var offset = _steeringPoint - Transform.Position;
        if (offset.SqrMagnitudeXZ() <= StuckSqrDistance) return true;
        var heading = MathUtils.LookRotationXZ(offset);
        if (MathF.Abs(YawTo(heading)) >= MinAngleToTurn)
        {
            StartTurn(heading);
            return false;
        }
        Transform.Rotation = Quaternion.Lerp(Transform.Rotation, heading, HeadingBlendPerFrame);
        return true;
    }

    void Accelerate()
    {
        var acceleration = Row.MoveSpeed > 0 ? FullSpeed * FullSpeed / (2 * Mob._DeceleratingDistance * Row.MoveSpeed) : 0;
        var hasChanged = UpdateMobAccelerationRate(
            out var rate, Transform.Position, _steeringPoint, AccelerationRate, Mob._DeceleratingDistance, acceleration);
        if (!hasChanged) return;
        AccelerationRate = rate;
        Animator.SetFloat(LocomotionSpeed, rate * _animationSpeed);
    }
}
