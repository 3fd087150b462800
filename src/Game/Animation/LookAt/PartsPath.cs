/*
 * Works out how far each part must turn to reach the target, picks a direction for each, and hands
 * the arcs to three LookAtPointPath objects. CreatePath only plans; the caller then advances each
 * arc through the indexer. FollowsEyes decides whether a part takes its direction from the eyes'
 * angle or from its own.
 */
using PartsFloat = Game.SmoothLookAt.PartsFloat;

namespace Game;

/// <summary>The arcs of body, head and eyes. In a wide turn the body and the head go round the same side as the eyes.</summary>
public sealed class PartsPath
{
    public PartsFloat LookDirectionAngleMinThreshold = new(30, 30, 30), LookDirectionAngleMaxThreshold = new(120, 120, 120);

    /// <summary>
    /// Must keep the order of LookPart, whose values index it.
    /// </summary>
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
            // The size is the full angle, height included; the sign tells the side.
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
        // With the default thresholds and the eyes at 100, a head at -130 follows them and turns
        // 230 the long way, while a head at -100 is 200 apart and keeps its own side.
        return size > max[part] || (size > min[part] && MathF.Abs(angles[part] - angles.Eyes) <= max.Eyes);
    }
}
