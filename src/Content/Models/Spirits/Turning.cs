namespace Content;

/// <summary>Rotates its object at a constant speed.</summary>
sealed class Turning : Component
{
    /// <summary>Degrees per second about each local axis.</summary>
    public Vector3 Speed;

    protected override void Step() => Transform.LocalRotation *= Maths.Euler(Speed * Clock.Delta);
}
