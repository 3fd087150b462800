/*
 * Turns a target into a weight and a look point per part, which the caller reads from Update once
 * per frame. SetTarget goes through SetCurrentTarget, which restarts the reaction delays and plans
 * the arcs in PartsPath. Update then follows a live target, holds the gaze while the continue time
 * lasts after a release, or fades the weights out. With a sub-target, Glance rolls at intervals
 * and may switch targets, again through SetCurrentTarget. Owner must be set before the first
 * target.
 */
namespace Game;

public enum LookPart { Body, Head, Eyes }

/// <summary>
/// Makes a gaze natural: on a new target the eyes react first, then the head, then the body, each with its own weight and look point.
/// With a sub-target the character glances between the two at random.
/// </summary>
public sealed class SmoothLookAt
{
    public record struct PartsFloat(float Body, float Head, float Eyes)
    {
        public float this[LookPart part]
        {
            readonly get => part switch { LookPart.Body => Body, LookPart.Head => Head, _ => Eyes };
            set => _ = part switch { LookPart.Body => Body = value, LookPart.Head => Head = value, _ => Eyes = value };
        }
    }

    public record struct PartsVector3(Vector3 Body, Vector3 Head, Vector3 Eyes)
    {
        public Vector3 this[LookPart part]
        {
            readonly get => part switch { LookPart.Body => Body, LookPart.Head => Head, _ => Eyes };
            set => _ = part switch { LookPart.Body => Body = value, LookPart.Head => Head = value, _ => Eyes = value };
        }
    }

    /// <param name="ContinueTime">Seconds to keep looking after the release; negative for a random time.</param>
    /// <param name="Rate">For a sub-target, the probability of looking at it.</param>
    readonly record struct LookAtTarget(Transform? Target, Vector3 Offset, float ContinueTime, float Rate = 0);

    /// <summary>At or below this weight a part is not looking, so its point may jump.</summary>
    const float LookPointResetThreshold = 0.05f;
    const float ChangeTargetCheckInterval = 0.1f;
    const float ChangeTargetCheckInactiveTime = 1;

    public Transform Owner = null!;

    /// <summary>Exponential rates per second.</summary>
    public PartsFloat LookStartWeightSpeed, LookEndWeightSpeed, LookPointSpeed;
    /// <summary>
    /// Scales the weight rates only, not the movement of the look points.
    /// </summary>
    public float LookAtSpeedScale = 1;
    public PartsFloat LookPointAngularSpeed, LookPointAngularAccel, LookDelayTime;
    public float LookContinueMinTime, LookContinueMaxTime;
    /// <summary>
    /// Squared: 0.01 lets the target drift 0.1 units from the planned position before the arcs are
    /// planned again.
    /// </summary>
    public float RecalcLookAtPathDistanceThresholdSqr = 0.01f;
    public Logger Logger = Logger.Default;
    public bool DebugLog;

    LookAtTarget _main, _sub, _current;
    Vector3 _plannedTargetPos;
    PartsFloat _weight = new(0, 0, 0), _delayLeft;
    PartsVector3 _lookPoint = new(Vector3.Zero, Vector3.Zero, Vector3.Zero);
    float _continueLeft, _glanceTimer;

    public static ReadOnlySpan<LookPart> Parts => [LookPart.Body, LookPart.Head, LookPart.Eyes];

    public PartsPath LookPointPath { get; } = new();

    /// <summary>The main target or the sub-target, whichever is being looked at.</summary>
    public Transform? Target => _current.Target.Alive();

    /// <summary>Also clears the sub-target.</summary>
    public void SetTarget(Transform? target, Vector3 offset, float continueTime)
    {
        _main = new LookAtTarget(target, offset, continueTime);
        _sub = default;
        SetCurrentTarget(_main);
    }

    public void SetSubTarget(Transform? target, Vector3 offset, float rate, float continueTime)
    {
        // Leaves the old sub-target first, or the gaze would stay on a target that is neither main
        // nor sub.
        if (_sub.Target != null && _current.Target == _sub.Target) SetCurrentTarget(_main);
        _sub = new LookAtTarget(target, offset, continueTime, rate);
    }

    public void ResetTarget(bool keepContinueTime)
    {
        SetTarget(null, Vector3.Zero, 0);
        // SetCurrentTarget returns early on a null target, so the time chosen when the last target
        // was set survives unless it is cleared here.
        if (!keepContinueTime) _continueLeft = 0;
    }

    public void Update(out PartsFloat weight, out PartsVector3 point)
    {
        LookPointPath.DebugLogger = DebugLog ? Logger : null;
        foreach (var part in Parts) _delayLeft[part] = MathF.Max(_delayLeft[part] - Clock.Delta, 0);

        if (Target is { } target) Follow(target.Position + _current.Offset);
        else if (_continueLeft > 0) _continueLeft -= Clock.Delta;
        else FadeOut();

        weight = _weight;
        point = _lookPoint;
        // Runs after the output is taken, so a switch shows from the next Update.
        if (_sub.Target != null) Glance();
    }

    void SetCurrentTarget(LookAtTarget next)
    {
        // Must be read before _current changes, because Target depends on it.
        var wasLooking = Target != null;
        _current = next;
        _delayLeft = LookDelayTime;
        _glanceTimer = ChangeTargetCheckInactiveTime;
        if (Target is not { } target) return;

        // Parts with hardly any weight jump to the target instead of sweeping over from an old
        // point. This has to precede Plan, which starts the arcs at these points.
        foreach (var part in Parts)
            if (!wasLooking && _weight[part] <= LookPointResetThreshold) _lookPoint[part] = target.PointToWorld(next.Offset);
        _continueLeft = next.ContinueTime < 0 ? Rng.Range(LookContinueMinTime, LookContinueMaxTime) : next.ContinueTime;
        Plan(target.Position + next.Offset);
    }

    void Plan(Vector3 targetPos)
    {
        _plannedTargetPos = targetPos;
        LookPointPath.CreatePath(Owner, _lookPoint, targetPos, LookPointAngularSpeed, LookPointAngularAccel, LookPointSpeed);
    }

    void Follow(Vector3 targetPos)
    {
        if (Vector3.DistanceSquared(targetPos, _plannedTargetPos) > RecalcLookAtPathDistanceThresholdSqr) Plan(targetPos);
        foreach (var part in Parts)
        {
            // A waiting part keeps its weight and point, and the clock of its arc stands still
            // too.
            if (_delayLeft[part] > 0) continue;
            // Covers a share of the remaining gap: at a rate of 5, a scale of 1 and a 0.02 s
            // frame, 0 becomes 0.1, then 0.19.
            _weight[part] = Maths.Lerp(_weight[part], 1, LookStartWeightSpeed[part] * LookAtSpeedScale * Clock.Delta);
            var point = _lookPoint[part];
            LookPointPath[part].Update(ref point, LookPointSpeed[part], targetPos);
            _lookPoint[part] = point;
        }
    }

    void FadeOut()
    {
        foreach (var part in Parts)
            if (_delayLeft[part] <= 0)
                _weight[part] = Maths.Lerp(_weight[part], 0, LookEndWeightSpeed[part] * LookAtSpeedScale * Clock.Delta);
    }

    void Glance()
    {
        if (_glanceTimer > 0)
        {
            _glanceTimer -= Clock.Delta;
            return;
        }
        _glanceTimer = ChangeTargetCheckInterval;
        // With a rate of 0.3, about three checks in ten pick the sub-target; once it is destroyed,
        // the main target is picked.
        var next = Rng.Unit() <= _sub.Rate && _sub.Target.Alive() != null ? _sub : _main;
        if (next.Target == _current.Target) return;
        // If the main target is null, SetCurrentTarget keeps the old time, so it is cleared here
        // to let the fade begin.
        _continueLeft = 0;
        SetCurrentTarget(next);
    }
}
