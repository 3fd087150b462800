namespace Content;

/// <summary>Rotates its object at a constant speed.</summary>
sealed class ConstantRotation : Component
{
    /// <summary>Degrees per second about each local axis.</summary>
    public Vector3 DegreesPerSecond;

    protected override void Step() => Transform.LocalRotation *= Maths.Euler(DegreesPerSecond * Clock.Delta);
}
