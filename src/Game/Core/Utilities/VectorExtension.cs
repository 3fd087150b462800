namespace Game;

/// <summary>Vector helpers, mostly for the horizontal (XZ) plane.</summary>
public static class VectorExtension
{
    public static float SqrMagnitudeXZ(this Vector3 v3) => v3.X * v3.X + v3.Z * v3.Z;

    public static Vector3 ClampMagnitude(this Vector3 v3, float min, float max)
    {
        var square = v3.LengthSquared();
        if (square < min * min) return v3.Normalized() * min;
        return square > max * max ? v3.Normalized() * max : v3;
    }

    public static Vector2 ToVector2XZ(this Vector3 v3) => new(v3.X, v3.Z);
    public static Vector3 ToVector3XZ(this Vector2 v2) => new(v2.X, 0, v2.Y);

    /// <summary>A tangent of the surface with this normal. Not normalised.</summary>
    public static Vector3 TangentXZFromNormal(this Vector3 normal)
    {
        Vector3 a = Vector3.Cross(normal, Vector3.UnitZ), b = Vector3.Cross(normal, Vector3.UnitY);
        return a.LengthSquared() > b.LengthSquared() ? a : b;
    }
}
