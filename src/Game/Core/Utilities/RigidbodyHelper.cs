namespace Game;

/// <summary>Configures a rigid body on wake and clamps its speed.</summary>
public sealed class RigidbodyHelper : Component
{
    public bool _NeverSleepObject;
    public bool _UseCenterOfMass;
    public Vector3 _CenterOfMass;
    public float _MaxSpeed = float.PositiveInfinity;

    Body? _body;

    protected override void Wake()
    {
        _body = Get<Body>();
        if (_body == null) return;
        if (_NeverSleepObject) _body.SleepThreshold = 0;
        if (_UseCenterOfMass) _body.CenterOfMass = _CenterOfMass;
    }

    protected override void PhysicsStep()
    {
        if (_body != null && _body.Velocity.LengthSquared() > _MaxSpeed * _MaxSpeed)
            _body.Velocity = _body.Velocity.Normalized() * _MaxSpeed;
    }
}

public static class RigidbodyExtension
{
    /// <summary>Zeroes the velocities and optionally recomputes centre of mass and inertia from the colliders.</summary>
    public static void Reset(this Body rb, bool resetCenterOfMass = false, bool resetInertiaTensor = false)
    {
        rb.Velocity = rb.AngularVelocity = Vector3.Zero;
        if (resetCenterOfMass) rb.ResetCenterOfMass();
        if (resetInertiaTensor) rb.ResetInertia();
    }
}
