namespace Game;

/// <summary>Sets up a body when its object is made, and limits its speed.</summary>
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
        if (_body != null && _body.Velocity.LengthSquared() > _MaxSpeed * _MaxSpeed) _body.Velocity = _body.Velocity.Normal() * _MaxSpeed;
    }
}

public static class RigidbodyExtension
{
    /// <summary>Brings a body to rest and, as asked, has its centre of mass and inertia follow from its colliders again.</summary>
    public static void Reset(this Body rb, bool resetCenterOfMass = false, bool resetInertiaTensor = false)
    {
        rb.Velocity = rb.AngularVelocity = Vector3.Zero;
        if (resetCenterOfMass) rb.ResetCenterOfMass();
        if (resetInertiaTensor) rb.ResetInertia();
    }
}
