namespace Game;

/// <summary>
/// Hovers along the navigation mesh. The mob's root bobs around the height of the mesh; its model and colliders sit well above the root.
/// </summary>
public sealed class MobMoveFly : MobMoveNavigating
{
    /// <summary>A part that spins at a constant speed, in degrees per second about its local axes.</summary>
    public sealed class Propeller(Transform propellerTransform, Vector3 rotationTorque)
    {
        Vector3 _angles;

        public void Spin() => propellerTransform.LocalEuler = _angles = MathUtils.NormalizeAngle(_angles + rotationTorque * Clock.Delta);
    }

    const float MeshSearchMetres = 10;
    const float RotorVolume = 0.1f;

    float _flyingHeight, _hoverPhase;

    public MobMoveFly(Mob mob, MobParamSO.Data paramData, Vector3 spawnerPos)
        : base(mob, paramData, new Gait(MinAngleToTurn: 10, MinSpeed: 2, MaxSpeed: 7)) => Transform.Position = spawnerPos;

    public override void Reset()
    {
        base.Reset();
        Mob._Rigidbody?.UseGravity = false;
        // Measured for every life, since the spawners of a wave move from place to place.
        _flyingHeight = NavMesh.Sample(Transform.Position, MeshSearchMetres, NavMesh.AllAreas, out var mesh)
            ? mesh.Position.Y
            : Transform.Position.Y;
        PlayMovementSound("SE_MOB_FOOTSTEPS_HELI", RotorVolume, SoundFadeSeconds);
    }

    public override void TurnTo(Quaternion rotation)
    {
        if (IsTurning) return;
        if (MathF.Abs(YawTo(rotation)) < MinAngleToTurn) Transform.Rotation = rotation;
        else StartTurn(rotation);
    }

    public override void Update()
    {
        if (Row.HoveringCycleTime > 0) _hoverPhase = MathUtils.NormalizeAngle(_hoverPhase + 360 / Row.HoveringCycleTime * Clock.Delta);
        Transform.SetPositionY(_flyingHeight + MathF.Sin(_hoverPhase * Maths.DegToRad) * Row.HoveringHeight / 2);
        base.Update();
    }

    public override void LateUpdate()
    {
        foreach (var propeller in Mob._Propellers) propeller.Spin();
    }

    protected override void Settle()
    {
        if (!NavMesh.Sample(Transform.Position, MeshSearchMetres, NavMesh.AllAreas, out var mesh)) return;
        Transform.Position = mesh.Position;
        _flyingHeight = mesh.Position.Y;
    }
}
