namespace Engine;

/// <summary>
/// Maths helpers for the left-handed world: x right, y up, z forward, angles in degrees, positive yaw turns right. Where <see
/// cref="System.Numerics"/> would return NaN, these return zero or identity.
/// </summary>
public static class Maths
{
    public const float RadToDeg = 180 / MathF.PI;
    public const float DegToRad = MathF.PI / 180;

    public static float Clamp01(float v) => Math.Clamp(v, 0, 1);
    public static float Lerp(float a, float b, float t) => a + (b - a) * Clamp01(t);
    public static Vector3 Lerp(Vector3 a, Vector3 b, float t) => a + (b - a) * Clamp01(t);
    public static Quaternion Slerp(Quaternion a, Quaternion b, float t) => Quaternion.Normalize(Quaternion.Slerp(a, b, Clamp01(t)));

    /// <summary>Normalised linear interpolation along the shorter arc.</summary>
    public static Quaternion Nlerp(Quaternion a, Quaternion b, float t) => Quaternion.Lerp(a, b, Clamp01(t));

    /// <summary>Rotates the direction from a to b, and interpolates the length linearly.</summary>
    public static Vector3 SlerpVector(Vector3 a, Vector3 b, float t)
    {
        if (a.Normalized() == Vector3.Zero || b.Normalized() == Vector3.Zero) return Lerp(a, b, t);
        return Slerp(Quaternion.Identity, FromTo(a, b), t).Rotate(a.Normalized()) * Lerp(a.Length(), b.Length(), t);
    }

    /// <summary>Rotates a vector towards a direction by at most the given angle, keeping its length.</summary>
    public static Vector3 RotateTowards(Vector3 from, Vector3 to, float degrees)
    {
        var angle = Angle(from, to);
        return Slerp(Quaternion.Identity, FromTo(from, to), angle <= degrees ? 1 : degrees / angle).Rotate(from);
    }

    public static Quaternion RotateTowards(Quaternion from, Quaternion to, float degrees)
    {
        var angle = Angle(from, to);
        return angle <= degrees ? to : Slerp(from, to, degrees / angle);
    }

    /// <summary>Smoothstep of t, clamped to 0 to 1.</summary>
    public static float SmoothStep(float t)
    {
        t = Clamp01(t);
        return t * t * (3 - 2 * t);
    }

    /// <summary>Eases from 0 to 1 as v goes from a to b.</summary>
    public static float SmoothStep(float a, float b, float v) => SmoothStep(InverseLerp(a, b, v));

    /// <summary>Where v lies between a and b, clamped to 0 to 1; 0 when a equals b.</summary>
    public static float InverseLerp(float a, float b, float v) => a == b ? 0 : Clamp01((v - a) / (b - a));

    public static float MoveTowards(float from, float to, float step) =>
        MathF.Abs(to - from) <= step ? to : from + MathF.Sign(to - from) * step;

    public static Vector3 MoveTowards(Vector3 from, Vector3 to, float step)
    {
        var delta = to - from;
        var length = delta.Length();
        return length <= step || length == 0 ? to : from + delta / length * step;
    }

    /// <summary>Modulo that is never negative.</summary>
    public static float Repeat(float v, float length) => Math.Clamp(v - MathF.Floor(v / length) * length, 0, length);

    /// <summary>The shortest signed angle from a to b, in (-180, 180].</summary>
    public static float DeltaAngle(float a, float b)
    {
        var d = Repeat(b - a, 360);
        return d > 180 ? d - 360 : d;
    }

    public static float LerpAngle(float a, float b, float t) => a + DeltaAngle(a, b) * Clamp01(t);

    /// <summary>Equal within floating-point precision.</summary>
    public static bool Approximately(float a, float b) =>
        MathF.Abs(b - a) < MathF.Max(1e-6f * MathF.Max(MathF.Abs(a), MathF.Abs(b)), 8 * float.Epsilon);

    public static Vector3 Normalized(this Vector3 v)
    {
        var length = v.Length();
        return length > 1e-5f ? v / length : Vector3.Zero;
    }

    public static Vector3 Flat(this Vector3 v) => new(v.X, 0, v.Z);

    public static Quaternion Normalized(this Quaternion q)
    {
        var length = q.Length();
        return length > 1e-9f ? Quaternion.Multiply(q, 1 / length) : Quaternion.Identity;
    }

    /// <summary>The angle between two directions, 0 to 180; 0 when one of them is zero.</summary>
    public static float Angle(Vector3 a, Vector3 b)
    {
        var lengths = MathF.Sqrt(a.LengthSquared() * b.LengthSquared());
        return lengths < 1e-15f ? 0 : MathF.Acos(Math.Clamp(Vector3.Dot(a, b) / lengths, -1, 1)) * RadToDeg;
    }

    public static float Angle(Quaternion a, Quaternion b)
    {
        var dot = MathF.Min(MathF.Abs(Quaternion.Dot(a, b)), 1);
        return dot > 1 - 1e-6f ? 0 : MathF.Acos(dot) * 2 * RadToDeg;
    }

    public static Quaternion AngleAxis(float degrees, Vector3 axis) =>
        axis == Vector3.Zero ? Quaternion.Identity : Quaternion.CreateFromAxisAngle(axis.Normalized(), degrees * DegToRad);

    /// <summary>The rotation that looks along a direction; identity for a zero vector.</summary>
    public static Quaternion LookRotation(Vector3 forward, Vector3? up = null)
    {
        var z = forward.Normalized();
        if (z == Vector3.Zero) return Quaternion.Identity;

        var x = Vector3.Cross(up ?? Vector3.UnitY, z).Normalized();
        if (x == Vector3.Zero) x = Vector3.Cross(MathF.Abs(z.Y) > 0.9f ? -Vector3.UnitZ * MathF.Sign(z.Y) : Vector3.UnitY, z).Normalized();
        var y = Vector3.Cross(z, x);
        return Quaternion.CreateFromRotationMatrix(new Matrix4x4(
            x.X, x.Y, x.Z, 0,
            y.X, y.Y, y.Z, 0,
            z.X, z.Y, z.Z, 0,
            0, 0, 0, 1)).Normalized();
    }

    /// <summary>The shortest rotation that takes one direction to another.</summary>
    public static Quaternion FromTo(Vector3 from, Vector3 to)
    {
        Vector3 a = from.Normalized(), b = to.Normalized();
        if (a == Vector3.Zero || b == Vector3.Zero) return Quaternion.Identity;

        var dot = Vector3.Dot(a, b);
        if (dot > -0.99999f) return new Quaternion(Vector3.Cross(a, b), 1 + dot).Normalized();

        var axis = Vector3.Cross(MathF.Abs(a.X) < 0.9f ? Vector3.UnitX : Vector3.UnitY, a).Normalized();
        return Quaternion.CreateFromAxisAngle(axis, MathF.PI);
    }

    /// <summary>A rotation from degrees about x (pitch), y (yaw) and z (roll), the yaw outermost.</summary>
    public static Quaternion Euler(float x, float y, float z) =>
        Quaternion.CreateFromYawPitchRoll(y * DegToRad, x * DegToRad, z * DegToRad);
    public static Quaternion Euler(Vector3 degrees) => Euler(degrees.X, degrees.Y, degrees.Z);

    /// <summary>The point at a yaw in degrees and a horizontal distance from the origin.</summary>
    public static Vector3 Polar(float yaw, float distance, float height = 0) =>
        Euler(0, yaw, 0).Forward() * distance + Vector3.UnitY * height;

    /// <summary>The inverse of <see cref="Euler(Vector3)"/>; each angle is in [0, 360).</summary>
    public static Vector3 ToEuler(this Quaternion q)
    {
        var forward = Vector3.Transform(Vector3.UnitZ, q);
        var pitch = MathF.Asin(Math.Clamp(-forward.Y, -1, 1));
        float yaw, roll;
        if (MathF.Abs(forward.Y) > 0.99999f)
        {
            var right = Vector3.Transform(Vector3.UnitX, q);
            yaw = MathF.Atan2(-right.Z, right.X);
            roll = 0;
        }
        else
        {
            yaw = MathF.Atan2(forward.X, forward.Z);
            roll = MathF.Atan2(Vector3.Transform(Vector3.UnitX, q).Y, Vector3.Transform(Vector3.UnitY, q).Y);
        }
        return new Vector3(Wrap(pitch * RadToDeg), Wrap(yaw * RadToDeg), Wrap(roll * RadToDeg));

        static float Wrap(float degrees)
        {
            var d = Repeat(degrees, 360);
            return d >= 360 ? 0 : d;
        }
    }

    public static Vector3 Rotate(this Quaternion q, Vector3 v) => Vector3.Transform(v, q);
    public static Quaternion Inverse(this Quaternion q) => Quaternion.Conjugate(q);
    public static Vector3 Forward(this Quaternion q) => Vector3.Transform(Vector3.UnitZ, q);
    public static float Yaw(this Quaternion q)
    {
        var forward = q.Forward();
        return MathF.Atan2(forward.X, forward.Z) * RadToDeg;
    }

    public static Vector3 ProjectOnPlane(Vector3 v, Vector3 normal)
    {
        var square = normal.LengthSquared();
        return square < 1e-12f ? v : v - normal * (Vector3.Dot(v, normal) / square);
    }
}
