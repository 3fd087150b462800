using PartsFloat = Game.SmoothLookAt.PartsFloat;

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

        var angle = MathF.Abs(AngleInSense(sourcePos - _center, targetPos - _center));
        PlanSpeed(angle, angularMaxSpeed, angularAccel, minTime: MathF.Abs(targetPos.Y - sourcePos.Y) / yMaxSpeed);

        var sense = isClockwise switch { true => "時計回り", false => "反時計回り", null => "" };
        DebugLogger?.Info?.Invoke($"{Clock.Frame} {name}注視： {sourcePos} → {targetPos} 経過点： なし {sense} Time {TotalTime}");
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
        var remaining = AngleInSense(from, to);
        // Once the shorter way agrees with the commanded sense, drop it: a target that drifts back must not cause a full circle.
        if (MathF.Abs(remaining) < 90) _isClockwise = null;

        var direction = Maths.Euler(0, Maths.MoveTowards(0, remaining, AngularSpeed * Clock.Delta), 0).Rotate(from.Normalized());
        var radius = Maths.MoveTowards(from.Length(), to.Length(), speed * Clock.Delta);
        var height = Easing.LerpByType(_sourcePos.Y, _targetPos.Y, ElapsedTime / TotalTime, Easing.Type.EaseInOutSine);
        lookPoint = (_center + direction * radius) with { Y = height };
    }

    float AngleInSense(Vector3 from, Vector3 to)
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

/// <summary>The arcs of body, head and eyes. In a wide turn the body and the head go round the same side as the eyes.</summary>
public sealed class PartsPath
{
    public PartsFloat LookDirectionAngleMinThreshold = new(30, 30, 30), LookDirectionAngleMaxThreshold = new(120, 120, 120);

    readonly LookAtPointPath[] _paths = [new("Body"), new("Head"), new("Eyes")];

    /// <summary>If set, every plan is logged.</summary>
    public Logger? DebugLogger { get; set; }

    public LookAtPointPath this[LookPart part] => _paths[(int)part];

    public void CreatePath(Transform owner, SmoothLookAt.PartsVector3 lookPoint, Vector3 targetPos, PartsFloat angularMaxSpeed,
        PartsFloat angularAccel, PartsFloat yMaxSpeed)
    {
        PartsFloat angles = default;
        foreach (var part in SmoothLookAt.Parts)
        {
            Vector3 from = lookPoint[part] - owner.Position, to = targetPos - owner.Position;
            angles[part] = MathF.CopySign(Maths.Angle(from, to), MathUtils.SignedAngleY(from, to));
        }
        var (body, head, eyes) = angles;
        DebugLogger?.Info?.Invoke($"HeadToTarget = {head} / EyesToTarget = {eyes} / HeadToEyes = {head - eyes}");
        DebugLogger?.Info?.Invoke($"BodyToTarget = {body} / EyesToTarget = {eyes} / BodyToEyes = {body - eyes}");

        foreach (var part in SmoothLookAt.Parts)
        {
            var isClockwise = (FollowsEyes(part, angles) ? eyes : angles[part]) >= 0;
            this[part].DebugLogger = DebugLogger;
            this[part].CreatePath(
                owner, lookPoint[part], targetPos, angularMaxSpeed[part], angularAccel[part], yMaxSpeed[part], isClockwise);
        }
    }

    bool FollowsEyes(LookPart part, PartsFloat angles)
    {
        PartsFloat min = LookDirectionAngleMinThreshold, max = LookDirectionAngleMaxThreshold;
        if (MathF.Abs(angles.Eyes) <= min.Eyes) return false;

        var size = MathF.Abs(angles[part]);
        return size > max[part] || (size > min[part] && MathF.Abs(angles[part] - angles.Eyes) <= max.Eyes);
    }
}
