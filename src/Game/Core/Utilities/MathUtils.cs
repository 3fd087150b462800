namespace Game;

/// <summary>Angle, interpolation and intersection helpers. Angles are in degrees; a positive yaw turns right.</summary>
public static class MathUtils
{
    /// <summary>The binomial coefficient, n choose r.</summary>
    public static long NCR(int n, int r)
    {
        long result = 1;
        for (var i = 1; i <= Math.Min(r, n - r); i++) result = result * (n - i + 1) / i;
        return result;
    }

    /// <summary>Limits the step from a towards b: at least min, at most max, and never past b.</summary>
    public static float ClampChange(float value, float a, float b, float min, float max)
    {
        var low = a > b ? MathF.Max(b, a - max) : MathF.Min(b, a + min);
        var high = a > b ? MathF.Max(b, a - min) : MathF.Min(b, a + max);
        return MathF.Max(low, MathF.Min(high, value));
    }

    public static float LerpMinMax(float a, float b, float t, float min = 0, float max = float.PositiveInfinity) =>
        ClampChange(Maths.Lerp(a, b, t), a, b, min, max);

    /// <summary>The limits apply to the raw angle values, without wrapping.</summary>
    public static float LerpAngleMinMax(float a, float b, float t, float min = 0, float max = float.PositiveInfinity) =>
        ClampChange(Maths.LerpAngle(a, b, t), a, b, min, max);

    public static Vector3 MoveTowards(Vector3 current, Vector3 target, float maxDistanceDeltaXZ, float maxDistanceDeltaY)
    {
        var horizontal = Maths.MoveTowards(current.Flat(), target.Flat(), maxDistanceDeltaXZ);
        return horizontal with { Y = Maths.MoveTowards(current.Y, target.Y, maxDistanceDeltaY) };
    }

    public static float SqrMagnitudeXZ(Vector3 vec1, Vector3 vec2) => (vec1 - vec2).SqrMagnitudeXZ();

    /// <summary>The angle from +Y to the direction from origin to vec; counter-clockwise is positive.</summary>
    public static float SignedAngle(Vector2 origin, Vector2 vec)
    {
        var direction = vec - origin;
        return Maths.Approximately(direction.LengthSquared(), 0) ? 0 : MathF.Atan2(0 - direction.X, direction.Y) * Maths.RadToDeg;
    }

    /// <summary>The pitch from dirA to dirB, measured in dirA's vertical plane; upward is positive.</summary>
    public static float SignedVerticalAngle(Vector3 dirA, Vector3 dirB)
    {
        if (Maths.Approximately(dirA.Y, dirB.Y) || Maths.Approximately(dirA.LengthSquared(), 0)
            || Maths.Approximately(dirB.LengthSquared(), 0)) return 0;

        var angle = Maths.Angle(dirA, Maths.ProjectOnPlane(dirB, Vector3.Cross(dirA, Vector3.UnitY)));
        return dirA.Y > dirB.Y ? -angle : angle;
    }

    public static float SignedAngleY(Vector3 dirA, Vector3 dirB) => AngleAroundAxis(dirA, dirB, Vector3.UnitY);

    public static float AngleAroundAxis(Vector3 dirA, Vector3 dirB, Vector3 axis)
    {
        Vector3 a = Maths.ProjectOnPlane(dirA, axis), b = Maths.ProjectOnPlane(dirB, axis);
        var angle = Maths.Angle(a, b);
        return Vector3.Dot(axis, Vector3.Cross(a, b)) < 0 ? -angle : angle;
    }

    public static float AngleAroundAxis(Quaternion dirA, Quaternion dirB, Vector3 axis)
    {
        var between = (dirB * dirA.Inverse()).Normalized();
        var vectorPart = new Vector3(between.X, between.Y, between.Z);
        var angle = 2 * MathF.Atan2(vectorPart.Length(), between.W) * Maths.RadToDeg;
        return Maths.DeltaAngle(0, Vector3.Dot(axis, vectorPart) < 0 ? -angle : angle);
    }

    public static Vector3 ProjectVectorOntoPlane(Vector3 point, Vector3 planeNormal) => Maths.ProjectOnPlane(point, planeNormal);

    /// <summary>Wraps an angle into (-180, 180].</summary>
    public static float NormalizeAngle(float angle) => Maths.DeltaAngle(0, angle);
    public static Vector3 NormalizeAngle(Vector3 angle) => NormalizeAngle(angle, Vector3.Zero);

    /// <summary>Wraps each angle to within 180 degrees of its reference.</summary>
    public static Vector3 NormalizeAngle(Vector3 angle, Vector3 refAngle)
    {
        var delta = angle - refAngle;
        return refAngle + new Vector3(NormalizeAngle(delta.X), NormalizeAngle(delta.Y), NormalizeAngle(delta.Z));
    }

    public static Vector3 AbsVector(Vector3 v) => Vector3.Abs(v);

    /// <summary>
    /// Swing-twist decomposition: a twist about the axis, followed by a swing of the axis.
    /// Returns false for the identity rotation; the twist is then 180 degrees.
    /// </summary>
    public static bool DecomposeSwingTwist(Quaternion q, Vector3 twistAxis, out Quaternion swing, out Quaternion twist)
    {
        var r = new Vector3(q.X, q.Y, q.Z);
        if (r.LengthSquared() < float.Epsilon)
        {
            swing = Quaternion.Identity;
            twist = Maths.AngleAxis(180, twistAxis);
            return false;
        }
        var p = r - Maths.ProjectOnPlane(r, twistAxis);
        twist = new Quaternion(p, q.W).Normalized();
        swing = q * twist.Inverse();
        return true;
    }

    public static bool LineIntersect(Vector2 pt1, Vector2 pt2, Vector2 pt3, Vector2 pt4) => LineIntersect(pt1, pt2, pt3, pt4, out _);

    /// <summary>Intersects two segments. For collinear segments the point is the middle of their overlap.</summary>
    public static bool LineIntersect(Vector2 pt1, Vector2 pt2, Vector2 pt3, Vector2 pt4, out Vector2 intersectPt)
    {
        intersectPt = Vector2.Zero;
        Vector2 a = pt2 - pt1, b = pt4 - pt3, start = pt1 - pt3;
        float between = Cross(a, b), onA = Cross(b, start), onB = Cross(a, start);
        if (!Maths.Approximately(between, 0))
        {
            if (onA / between is < 0 or > 1 || onB / between is < 0 or > 1) return false;
            intersectPt = pt1 + a * (onA / between);
            return true;
        }
        if (!Maths.Approximately(onA, 0) || !Maths.Approximately(onB, 0)) return false;

        var along = pt1.X == pt2.X ? Vector2.UnitY : Vector2.UnitX;
        if (Vector2.Dot(a, along) < 0) (pt1, pt2) = (pt2, pt1);
        if (Vector2.Dot(b, along) < 0) (pt3, pt4) = (pt4, pt3);
        var from = Vector2.Dot(pt1 - pt3, along) > 0 ? pt1 : pt3;
        var to = Vector2.Dot(pt2 - pt4, along) < 0 ? pt2 : pt4;
        if (Vector2.Dot(to - from, along) < 0) return false;
        intersectPt = (from + to) / 2;
        return true;

        static float Cross(Vector2 a, Vector2 b) => a.X * b.Y - a.Y * b.X;
    }

    /// <summary>Returns false if the nearest point lies beyond the ends and neither extending nor clamping is allowed.</summary>
    public static bool NearestPointOnLine(Vector3 linePt1, Vector3 linePt2, Vector3 pt3, out Vector3 nearestPt,
        bool allowExtendedLine = true, bool clampStartEnd = false)
    {
        var line = linePt2 - linePt1;
        var length = line.Length();
        if (Maths.Approximately(length * length, 0))
        {
            nearestPt = clampStartEnd ? linePt1 : Vector3.Zero;
            return clampStartEnd;
        }
        line /= length;
        var along = Vector3.Dot(pt3 - linePt1, line);
        var onSegment = along >= 0 && along <= length;
        if (!allowExtendedLine && clampStartEnd) along = Math.Clamp(along, 0, length);
        nearestPt = linePt1 + line * along;
        return onSegment || allowExtendedLine || clampStartEnd;
    }

    public static bool IntersectSegmentPlane(Vector3 segmentPoint1, Vector3 segmentPoint2, Vector3 planeNormal, float planeDot,
        out Vector3 result)
    {
        var direction = segmentPoint2 - segmentPoint1;
        var t = (planeDot - Vector3.Dot(planeNormal, segmentPoint1)) / Vector3.Dot(planeNormal, direction);
        var hits = t >= 0 && t <= 1;
        result = hits ? segmentPoint1 + direction * t : Vector3.Zero;
        return hits;
    }

    /// <summary>Finds where a ray (unit direction) enters a sphere. A ray that starts inside hits at its start.</summary>
    public static bool IntersectRaySphere(Vector3 start, Vector3 rayDir, Vector3 sphereCenter, float sphereRadius, out Vector3 result)
    {
        result = Vector3.Zero;
        var m = start - sphereCenter;
        float b = Vector3.Dot(m, rayDir), c = m.LengthSquared() - sphereRadius * sphereRadius;
        if ((c > 0 && b > 0) || b * b - c < 0) return false;

        result = start + rayDir * MathF.Max(-b - MathF.Sqrt(b * b - c), 0);
        return true;
    }

    /// <summary>Interpolates always in the positive direction about the axis, by up to 360 degrees.</summary>
    public static Quaternion LerpAroundAxis(Quaternion q1, Quaternion q2, float t, Vector3 axis)
    {
        if (t <= 0) return q1;
        if (t >= 1) return q2;

        var angle = AngleAroundAxis(q1, q2, axis);
        if (angle < 0) angle += 360;
        return q1 * Maths.AngleAxis(angle * t, axis);
    }

    public static Quaternion LookRotationXZ(Vector3 forward) => Maths.LookRotation(forward.Flat());

    /// <summary>The sequence 0, 1, -1, 2, -2, …, for a search that fans out from the middle.</summary>
    public static int AlternatingOffset(int index) => index % 2 == 1 ? (index + 1) / 2 : -index / 2;

    /// <summary>Rounds down to a multiple of 1 / dig: 10 keeps one decimal.</summary>
    public static float FloorToFloat(float val, float dig) => MathF.Floor(val * dig) / dig;
}
