namespace Driver;

public static class Aiming
{
    /// <summary>The yaw and pitch in degrees by which a head or a hand has to turn until it points at a position.</summary>
    public static Vector2 AnglesTo(this Transform from, Vector3 point)
    {
        var wanted = Maths.LookRotation(point - from.Position).ToEuler();
        return new Vector2(Maths.DeltaAngle(from.Euler.Y, wanted.Y), Maths.DeltaAngle(from.Euler.X, wanted.X));
    }
}
