namespace Game;

/// <summary>Splines and Bézier curves.</summary>
public static class CurveUtils
{
    /// <summary>Samples per metre when a spline is resampled.</summary>
    const int Quantization = 5;

    /// <summary>
    /// A Catmull-Rom spline through all points, with quadratic end segments. Each segment takes an equal share of the rate, 0 to 1.
    /// Two points give a straight line.
    /// </summary>
    public static Vector3 SplineCurve(IReadOnlyList<Vector3> points, float rate)
    {
        var count = points.Count;
        if (count < 3) return Maths.Lerp(points[0], points[count - 1], rate);

        var along = (count - 1) * MathF.Max(rate, 0);
        var i = (int)along;
        var t = along - i;
        if (i == 0) return SplineFirst(t, points[0], points[1], points[2]);
        if (i < count - 2) return SplineMiddle(t, points[i - 1], points[i], points[i + 1], points[i + 2]);
        return i < count - 1 ? SplineLast(t, points[i - 1], points[i], points[i + 1]) : points[count - 1];
    }

    /// <summary>The segment from p0 to p1 of the parabola through all three points.</summary>
    public static Vector3 SplineFirst(float rate, Vector3 p0, Vector3 p1, Vector3 p2) =>
        0.5f * (2 * p0 + (-3 * p0 + 4 * p1 - p2) * rate + (p0 - 2 * p1 + p2) * (rate * rate));

    /// <summary>The uniform Catmull-Rom segment from p1 to p2.</summary>
    public static Vector3 SplineMiddle(float rate, Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3) =>
        0.5f * (2 * p1 + (p2 - p0) * rate + (2 * p0 - 5 * p1 + 4 * p2 - p3) * (rate * rate)
            + (3 * p1 - p0 - 3 * p2 + p3) * (rate * rate * rate));

    /// <summary>The segment from p1 to p2 of the parabola through all three points.</summary>
    public static Vector3 SplineLast(float rate, Vector3 p0, Vector3 p1, Vector3 p2) =>
        0.5f * (2 * p1 + (p2 - p0) * rate + (p0 - 2 * p1 + p2) * (rate * rate));

    public static Vector3 CubicBezierCurve(Vector3 p0, Vector3 p1, Vector3 p2, Vector3 p3, float t)
    {
        var u = 1 - t;
        return u * u * u * p0 + 3 * u * u * t * p1 + 3 * u * t * t * p2 + t * t * t * p3;
    }

    /// <summary>
    /// Evenly spaced points along the spline, so that a steady rate gives a steady speed. The result stops up to one spacing short of
    /// the last point.
    /// </summary>
    public static List<Vector3> Resample(IReadOnlyList<Vector3> points, float spacing)
    {
        var length = 0f;
        for (var i = 1; i < points.Count; i++) length += Vector3.Distance(points[i - 1], points[i]);

        List<Vector3> result = [points[0]];
        var samples = (int)length * Quantization;
        var previous = points[0];
        var travelled = 0f;
        for (var i = 0; i < samples; i++)
        {
            var point = SplineCurve(points, (float)i / samples);
            travelled += Vector3.Distance(previous, point);
            previous = point;
            if (travelled < spacing) continue;
            result.Add(point);
            travelled -= spacing;
        }
        return result;
    }
}
