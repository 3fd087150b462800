namespace Content;

/// <summary>Turns on and on.</summary>
sealed class Turning : Component
{
    /// <summary>Degrees a second about each of its own axes.</summary>
    public Vector3 Speed;

    protected override void Step() => Transform.LocalRotation *= Maths.Euler(Speed * Clock.Delta);
}
