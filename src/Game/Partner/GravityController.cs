namespace Game;

/// <summary>Replaces a body's gravity with a custom vector.</summary>
public sealed class GravityController : Component
{
    public bool _Enable = true;
    public Body _Rigidbody = null!;

    /// <summary>In m/s².</summary>
    public Vector3 _LocalGravity = Physics.Gravity;

    protected override void PhysicsStep()
    {
        _Rigidbody.UseGravity = !_Enable;
        if (_Enable) _Rigidbody.AddForce(_LocalGravity, ForceMode.Acceleration);
    }
}
