namespace Engine;

/// <summary>A place and a direction.</summary>
public readonly record struct Pose(Vector3 Position, Quaternion Rotation)
{
    public static readonly Pose Identity = new(Vector3.Zero, Quaternion.Identity);

    public Vector3 Forward => Rotation.Forward();
    public static Pose Lerp(Pose a, Pose b, float t) => new(Maths.Lerp(a.Position, b.Position, t), Maths.Slerp(a.Rotation, b.Rotation, t));
}

/// <summary>A linear colour with opacity, each part usually 0 to 1.</summary>
public record struct Color(float R, float G, float B, float A = 1)
{
    public static readonly Color White = new(1, 1, 1), Black = new(0, 0, 0), Clear = new(0, 0, 0, 0);

    /// <summary>From the notation of designers: "#FF5A36" or "#FF5A3680".</summary>
    public static Color Hex(string text)
    {
        var v = Convert.ToUInt32(text.TrimStart('#').PadRight(8, 'F'), 16);
        return new Color((v >> 24) / 255f, (v >> 16 & 255) / 255f, (v >> 8 & 255) / 255f, (v & 255) / 255f);
    }

    public static Color Lerp(Color a, Color b, float t) => (Color)Vector4.Lerp(a, b, Maths.Clamp01(t));
    public readonly Color WithAlpha(float a) => this with { A = a };
    public static implicit operator Vector4(Color c) => new(c.R, c.G, c.B, c.A);
    public static explicit operator Color(Vector4 v) => new(v.X, v.Y, v.Z, v.W);
    public static Color operator *(Color c, float f) => new(c.R * f, c.G * f, c.B * f, c.A);
}

/// <summary>A box along the world's axes.</summary>
public record struct Bounds(Vector3 Min, Vector3 Max)
{
    public static readonly Bounds Empty = new(new(float.PositiveInfinity), new(float.NegativeInfinity));

    public static Bounds Around(Vector3 center, Vector3 size) => new(center - size / 2, center + size / 2);

    public readonly Vector3 Center => (Min + Max) / 2;
    public readonly Vector3 Size => Max - Min;
    public readonly bool IsEmpty => Min.X > Max.X;

    public readonly Bounds With(Vector3 p) => new(Vector3.Min(Min, p), Vector3.Max(Max, p));
    public readonly Bounds With(Bounds b) => new(Vector3.Min(Min, b.Min), Vector3.Max(Max, b.Max));
    public readonly Bounds Grown(float by) => new(Min - new Vector3(by), Max + new Vector3(by));
    public readonly Vector3 Nearest(Vector3 p) => Vector3.Clamp(p, Min, Max);
    public readonly bool Contains(Vector3 p) => Nearest(p) == p;
    public readonly bool Overlaps(in Bounds b) =>
        Min.X <= b.Max.X && Max.X >= b.Min.X && Min.Y <= b.Max.Y && Max.Y >= b.Min.Y && Min.Z <= b.Max.Z && Max.Z >= b.Min.Z;

    /// <summary>The box around this one after a transform.</summary>
    public readonly Bounds Through(in Matrix4x4 m)
    {
        if (IsEmpty) return this;
        Vector3 half = Size / 2, center = Vector3.Transform(Center, m);
        var reach = new Vector3(
            MathF.Abs(m.M11) * half.X + MathF.Abs(m.M21) * half.Y + MathF.Abs(m.M31) * half.Z,
            MathF.Abs(m.M12) * half.X + MathF.Abs(m.M22) * half.Y + MathF.Abs(m.M32) * half.Z,
            MathF.Abs(m.M13) * half.X + MathF.Abs(m.M23) * half.Y + MathF.Abs(m.M33) * half.Z);
        return new Bounds(center - reach, center + reach);
    }
}

/// <summary>One point of a <see cref="Curve"/> with the slopes on both sides of it.</summary>
public readonly record struct Key(float Time, float Value, float In = 0, float Out = 0);

/// <summary>A value over time through keys with slopes; constant before the first and after the last.</summary>
public sealed class Curve(params Key[] keys)
{
    public Key[] Keys { get; } = keys;
    public float Length => Keys.Length == 0 ? 0 : Keys[^1].Time;

    public static Curve Constant(float value) => new(new Key(0, value));
    public static Curve Ease(float t0, float v0, float t1, float v1) => new(new Key(t0, v0), new Key(t1, v1));
    public static Curve Linear(float t0, float v0, float t1, float v1)
    {
        var slope = t1 == t0 ? 0 : (v1 - v0) / (t1 - t0);
        return new Curve(new Key(t0, v0, slope, slope), new Key(t1, v1, slope, slope));
    }

    /// <summary>Smoothly through all points, resting at both ends and at every turning point.</summary>
    public static Curve Through(params (float Time, float Value)[] points)
    {
        return new Curve([.. points.Select((p, i) => new Key(p.Time, p.Value, Slope(i), Slope(i)))]);

        float Slope(int i)
        {
            if (i == 0 || i == points.Length - 1) return 0;
            var (before, here, after) = (points[i - 1], points[i], points[i + 1]);
            var turns = (here.Value - before.Value) * (after.Value - here.Value) <= 0;
            return turns ? 0 : (after.Value - before.Value) / (after.Time - before.Time);
        }
    }

    public float At(float time)
    {
        if (Keys.Length == 0) return 0;
        if (time <= Keys[0].Time) return Keys[0].Value;
        if (time >= Keys[^1].Time) return Keys[^1].Value;

        var i = 1;
        while (Keys[i].Time < time) i++;
        Key a = Keys[i - 1], b = Keys[i];
        float span = b.Time - a.Time, t = (time - a.Time) / span, t2 = t * t, t3 = t2 * t;
        return (2 * t3 - 3 * t2 + 1) * a.Value + (t3 - 2 * t2 + t) * span * a.Out
             + (3 * t2 - 2 * t3) * b.Value + (t3 - t2) * span * b.In;
    }
}
