namespace Game;

/// <summary>Moves like a walker, on two wheels that spin and rumble with its speed.</summary>
public sealed class MobMoveDrive(Mob mob, MobParamSO.Data paramData) : MobMoveWalk(mob, paramData, minSpeed: 7, maxSpeed: 14)
{
    /// <summary>Degrees for each metre driven.</summary>
    const float WheelRotationSpeed = 100;
    const float RollingVolume = 0.5f;

    float _wheelAngle;
    bool _isRolling;

    public override void Reset()
    {
        base.Reset();
        SetRolling(false);
    }

    public override void ProcessMobDeath()
    {
        base.ProcessMobDeath();
        _isRolling = false;
    }

    public override void Stop(bool fitNavMesh)
    {
        base.Stop(fitNavMesh);
        SetRolling(false);
    }

    /// <summary>The wheels are bones, so the angle is applied on top of a fresh animated pose in every frame.</summary>
    public override void LateUpdate()
    {
        base.LateUpdate();
        _wheelAngle = MathUtils.NormalizeAngle(_wheelAngle - FullSpeed * AccelerationRate * WheelRotationSpeed * Clock.Delta);
        var spin = Maths.AngleAxis(_wheelAngle, Vector3.UnitY);
        Mob._LeftWheel?.LocalRotation *= spin;
        Mob._RightWheel?.LocalRotation *= spin;
    }

    protected override void OnMoved() => SetRolling(GetStuckTime() <= 0);

    void SetRolling(bool isRolling)
    {
        if (isRolling == _isRolling) return;
        _isRolling = isRolling;
        if (isRolling) PlayMovementSound("SE_MOB_FOOTSTEPS_WHEEL", RollingVolume);
        else Mob._SoundAgentForMovement.Stop(SoundFadeSeconds);
    }
}
