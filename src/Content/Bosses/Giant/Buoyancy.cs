namespace Content;

/// <summary>Keeps a falling body afloat, with its origin at the water's surface.</summary>
sealed class Buoyancy : Component
{
    /// <summary>Upward acceleration per metre of depth, and the damping rate under water, per second.</summary>
    const float Stiffness = 14, Damping = 4;

    /// <summary>A world height.</summary>
    public float WaterLevel;

    Body _body = null!;
    bool _isSubmerged;

    protected override void Wake() => _body = Get<Body>()!;

    protected override void PhysicsStep()
    {
        const float SplashSpeed = 4;
        if (_body.IsKinematic || !_body.UseGravity) return;
        var depth = WaterLevel - Transform.Position.Y;
        if (depth > 0 && !_isSubmerged && _body.Velocity.Y < -SplashSpeed) BossSound.Play("SE_BOSS_02_SPLASH", Transform);
        _isSubmerged = depth > 0;
        if (_isSubmerged)
            _body.AddForce(Vector3.UnitY * depth * Stiffness - Physics.Gravity - _body.Velocity * Damping, ForceMode.Acceleration);
    }
}
