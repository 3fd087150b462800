namespace Game;

/// <summary>
/// Moves a look point to a new target on a horizontal arc around the character, so that it never passes through the head.
/// The angular speed has a trapezoidal profile; the height is eased separately.
/// </summary>
public sealed class LookAtPointPath(string name)
{
    Vector3 _sourcePos, _targetPos, _center;
    bool? _isClockwise;
    float _accelTime, _acceleration;

    public float ElapsedTime { get; private set; }
    public float TotalTime { get; private set; }

    /// <summary>If set, every plan is logged.</summary>
    public Logger? DebugLogger { get; set; }

    float AngularSpeed => _acceleration * MathF.Min(_accelTime, MathF.Min(ElapsedTime, TotalTime - ElapsedTime));

    /// <param name="isClockwise">The direction to turn in, even if it is the longer one; null for the shorter.</param>
    public void CreatePath(Transform owner, Vector3 sourcePos, Vector3 targetPos, float angularMaxSpeed, float angularAccel,
        float yMaxSpeed, bool? isClockwise = null)
    {
        _sourcePos = sourcePos;
        _targetPos = targetPos;
        if (sourcePos == targetPos) return;

        _center = owner.Position.Flat();
        _isClockwise = isClockwise;
        ElapsedTime = TotalTime = 0;
        if (angularMaxSpeed <= 0 || angularAccel <= 0 || yMaxSpeed <= 0) return;

        var angle = MathF.Abs(AngleInTurnDirection(sourcePos - _center, targetPos - _center));
        PlanSpeed(angle, angularMaxSpeed, angularAccel, minTime: MathF.Abs(targetPos.Y - sourcePos.Y) / yMaxSpeed);

        var direction = isClockwise switch { true => "時計回り", false => "反時計回り", null => "" };
        DebugLogger?.Info?.Invoke($"{Clock.Frame} {name}注視： {sourcePos} → {targetPos} 経過点： なし {direction} Time {TotalTime}");
    }

    /// <summary>Advances the look point by one frame. After the arc it approaches the target exponentially.</summary>
    public void Update(ref Vector3 lookPoint, float speed, Vector3 targetPos)
    {
        ElapsedTime += Clock.Delta;
        if (AngularSpeed <= 0)
        {
            lookPoint = Maths.Lerp(lookPoint, targetPos, speed * Clock.Delta);
            return;
        }
        Vector3 from = (lookPoint - _center).Flat(), to = (targetPos - _center).Flat();
        var remaining = AngleInTurnDirection(from, to);
        // Once the commanded direction is the shorter one, drop it: a target that drifts back must not cause a full circle.
        if (MathF.Abs(remaining) < 90) _isClockwise = null;

        var direction = Maths.Euler(0, Maths.MoveTowards(0, remaining, AngularSpeed * Clock.Delta), 0).Rotate(from.Normalized());
        var radius = Maths.MoveTowards(from.Length(), to.Length(), speed * Clock.Delta);
        var height = Easing.LerpByType(_sourcePos.Y, _targetPos.Y, ElapsedTime / TotalTime, Easing.Type.EaseInOutSine);
        lookPoint = (_center + direction * radius) with { Y = height };
    }

    float AngleInTurnDirection(Vector3 from, Vector3 to)
    {
        const float RoundingDegrees = 1;
        var angle = MathUtils.SignedAngleY(from, to);
        return _isClockwise switch
        {
            true when angle < -RoundingDegrees => angle + 360,
            false when angle > RoundingDegrees => angle - 360,
            _ => angle,
        };
    }

    void PlanSpeed(float angle, float maxSpeed, float acceleration, float minTime)
    {
        _acceleration = acceleration;
        _accelTime = MathF.Min(maxSpeed / acceleration, MathF.Sqrt(angle / acceleration));
        TotalTime = _accelTime > 0 ? _accelTime + angle / (acceleration * _accelTime) : 0;
        if (TotalTime >= minTime) return;

        // The change of height takes longer, so stretch the turn to match.
        TotalTime = minTime;
        _accelTime = minTime / 2 - MathF.Sqrt(MathF.Max(minTime * minTime / 4 - angle / acceleration, 0));
    }
}
