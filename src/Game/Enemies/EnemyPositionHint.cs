/*
 * Turns a marker by the attacker's direction from the player's face, and ends once both angles to
 * it are within their limits, time runs out or the target is gone. StartTracking enables the
 * component so that LateStep runs, and ending disables it again. OnTrackingEnded follows after a
 * delay, and its subscriber then hides the marker and puts it first for reuse.
 */
namespace Game;

/// <summary>A marker that points towards one off-screen attacker until the player looks at it.</summary>
public sealed class EnemyPositionHint : Component
{
    const float HideSeconds = 0.2f;

    static readonly NameHash Visible = "Visible", MarkSize = "MarkSize";

    public Animator _Animator = null!;

    /// <summary>Half angles, in degrees, within which the attacker counts as seen.</summary>
    public float _VisibleHorizAngle = 60, _VisibleVertAngle = 30;

    /// <summary>Maximum display time in seconds.</summary>
    public float _TrackingTime = 3;

    float _remainingTime;

    /// <summary>Frees the marker once it has faded, unless it is taken over first.</summary>
    Routine? _release;

    public event Action<EnemyPositionHint>? OnTrackingEnded;

    public bool IsTracking { get; private set; }
    public Transform? TrackingTarget { get; private set; }

    public void StartTracking(Transform target)
    {
        // A release still pending from the previous target would otherwise hide the marker during
        // its new tracking.
        _release?.Stop();
        TrackingTarget = target;
        _remainingTime = _TrackingTime;
        Transform.LocalRotation = Quaternion.Identity;
        IsTracking = Enabled = true;
    }

    /// <summary>
    /// Does not raise OnTrackingEnded, so a direct caller must deactivate the object itself.
    /// </summary>
    public void StopTracking()
    {
        TrackingTarget = null;
        _Animator.SetBool(Visible, false);
        IsTracking = Enabled = false;
    }

    protected override void LateStep()
    {
        _remainingTime -= Clock.Delta;
        if (TrackingTarget.Alive() is not { } target || _remainingTime <= 0)
        {
            EndTracking();
            return;
        }
        // Without a face the marker keeps its last pose, while its time still runs down.
        if (Player.Instance.FaceTransform is not { } face) return;

        var toTarget = target.Position - face.Position;
        var pitch = MathUtils.SignedVerticalAngle(toTarget, face.Forward);
        var yaw = MathUtils.SignedAngleY(toTarget, face.Forward);
        if (MathF.Abs(yaw) <= _VisibleHorizAngle && MathF.Abs(pitch) <= _VisibleVertAngle) EndTracking();
        else Point(yaw, pitch);
    }

    void Point(float yaw, float pitch)
    {
        // The angle further past its limit sets the size: with the default limits, yaw 120 and
        // pitch 0 give max(-0.5, 0.5) = 0.5.
        var size = MathF.Max(
            (MathF.Abs(pitch) - _VisibleVertAngle) / (90 - _VisibleVertAngle),
            (MathF.Abs(yaw) - _VisibleHorizAngle) / (180 - _VisibleHorizAngle));
        _Animator.SetBool(Visible, true);
        _Animator.SetFloat(MarkSize, Maths.Clamp01(size));
        Transform.LocalEuler = Transform.LocalEuler with { Z = Maths.DeltaAngle(0, yaw) };
    }

    void EndTracking()
    {
        StopTracking();
        _release = Timers.After(this, HideSeconds, () => OnTrackingEnded?.Invoke(this));
    }
}
