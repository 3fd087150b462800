namespace Game;

/// <summary>Flight geometry for enemy projectiles: homing and parabolas. Rates are in degrees per second.</summary>
public static class EnemyUtils
{
    /// <summary>The horizontal extent given to an arc whose ends lie on one vertical line.</summary>
    public const float MinArcSpanMetres = 0.01f;

    /// <summary>
    /// The parabola y = ax² + bx + c between two horizontal coordinates; a rate is a fraction of that span.
    /// The coefficients are doubles because the terms cancel badly for a short arc far from the origin.
    /// </summary>
    public readonly record struct Quadratic(float StartX, float EndX, double CoefficientA, double CoefficientB, double CoefficientC)
    {
        public bool IsConvexUpwards => CoefficientA < 0;

        public float GetX(float rate) => (float)XAt(rate);
        public float GetY(float rate) => (float)((CoefficientA * XAt(rate) + CoefficientB) * XAt(rate) + CoefficientC);
        public float GetVertexRate() => (float)((StartX + CoefficientB / (2 * CoefficientA)) / ((double)StartX - EndX));

        double XAt(double rate) => (1 - rate) * StartX + rate * EndX;
    }

    /// <summary>Turns an object towards a target at a limited rate and moves it, for one frame.</summary>
    public static void ObjectHoming(Transform targetTransform, Transform homingObjectTransform, float moveSpeed, float homingRate) =>
        ObjectHoming(targetTransform, homingObjectTransform, moveSpeed, homingRate, fitTargetRotation: false, isMoveForward: true,
            Quaternion.Identity);

    /// <summary>
    /// With <paramref name="fitTargetRotation"/> the object turns to the target's rotation instead of facing it. Without
    /// <paramref name="isMoveForward"/> it moves straight to the target, whichever way it faces.
    /// </summary>
    public static void ObjectHoming(Transform targetTransform, Transform homingObjectTransform, float moveSpeed, float homingRate,
        bool fitTargetRotation, bool isMoveForward, Quaternion rotationOffset)
    {
        var position = homingObjectTransform.Position;
        var desired = fitTargetRotation ? targetTransform.Rotation
            : Maths.LookRotation(targetTransform.Position - position) * rotationOffset;
        var rotation = Maths.RotateTowards(homingObjectTransform.Rotation, desired, homingRate * Clock.Delta);
        var distance = moveSpeed * Clock.Delta;
        position = isMoveForward ? position + (rotation * rotationOffset.Inverse()).Forward() * distance
            : Maths.MoveTowards(position, targetTransform.Position, distance);
        homingObjectTransform.SetPose(position, rotation);
    }

    /// <summary>Horizontal homing for an object that its caller moves: returns this frame's step and the new heading.</summary>
    public static (Vector3 Displacement, Quaternion Rotation) GetParabolaHoming(
        Transform targetTransform, Vector3 homingObjectPosition, float moveSpeed, Quaternion homingObjectRotation, float homingRate)
    {
        var desired = MathUtils.LookRotationXZ(targetTransform.Position - homingObjectPosition);
        var rotation = Maths.RotateTowards(homingObjectRotation, desired, homingRate * Clock.Delta);
        return (rotation.Forward() * (moveSpeed * Clock.Delta), rotation);
    }

    /// <summary>The parabola over the longer horizontal axis that is <paramref name="height"/> above the start halfway along.</summary>
    public static Quadratic GetParabolaQuadratic(Vector3 startPos, Vector3 endPos, float height)
    {
        if (IsOnVerticalLine(startPos, endPos)) endPos.X += MinArcSpanMetres;
        var isAlongX = MathF.Abs(endPos.X - startPos.X) > MathF.Abs(endPos.Z - startPos.Z);
        var start = isAlongX ? startPos.X : startPos.Z;
        var end = isAlongX ? endPos.X : endPos.Z;

        var span = (double)end - start;
        var rise = (double)endPos.Y - startPos.Y;
        var a = (2 * rise - 4 * height) / (span * span);
        var startSlope = (4 * height - rise) / span;
        return new Quadratic(start, end, a, startSlope - 2 * a * start, startPos.Y + (a * start - startSlope) * start);
    }

    public static bool IsOnVerticalLine(Vector3 a, Vector3 b) => Maths.Approximately(a.X, b.X) && Maths.Approximately(a.Z, b.Z);
}
