namespace Engine;

/// <summary>A keyframe of a <see cref="Curve"/>, with its in and out tangents.</summary>
public readonly record struct Key(float Time, float Value, float In = 0, float Out = 0);

/// <summary>A cubic Hermite animation curve; constant before the first key and after the last.</summary>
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

    /// <summary>A smooth curve through the points, with flat tangents at both ends and at local extremes.</summary>
    public static Curve Through(params (float Time, float Value)[] points)
    {
        return new Curve([.. points.Select((p, i) => new Key(p.Time, p.Value, Slope(i), Slope(i)))]);

        float Slope(int i)
        {
            if (i == 0 || i == points.Length - 1) return 0;
            var before = points[i - 1];
            var here = points[i];
            var after = points[i + 1];
            var isExtreme = (here.Value - before.Value) * (after.Value - here.Value) <= 0;
            return isExtreme ? 0 : (after.Value - before.Value) / (after.Time - before.Time);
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
