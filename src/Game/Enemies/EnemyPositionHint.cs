namespace Game;

/// <summary>A marker that points round the view to one attacker, until the player looks there.</summary>
public sealed class EnemyPositionHint : Component
{
    const float EndTime = 0.2f;

    static readonly NameHash Visible = "Visible", MarkSize = "MarkSize";

    public Animator _Animator = null!;

    /// <summary>Half the cone, in degrees, in which the attacker counts as seen.</summary>
    public float _VisibleHorizAngle = 60, _VisibleVertAngle = 30;

    /// <summary>The longest time that it stays, in seconds.</summary>
    public float _TrackingTime = 3;

    float _remainingTime;

    public event Action<EnemyPositionHint>? OnTrackingEnded;

    public bool IsTracking { get; private set; }
    public Transform? TrackingTarget { get; private set; }

    public void StartTracking(Transform target)
    {
        TrackingTarget = target;
        _remainingTime = _TrackingTime;
        Transform.LocalRotation = Quaternion.Identity;
        IsTracking = Enabled = true;
    }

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
        if (!Player.IsExists || Player.Instance.FaceTransform is not { } face) return;

        var way = target.Position - face.Position;
        var up = MathUtils.SignedVerticalAngle(way, face.Forward);
        var side = MathUtils.SignedAngleY(way, face.Forward);
        if (MathF.Abs(side) <= _VisibleHorizAngle && MathF.Abs(up) <= _VisibleVertAngle) EndTracking();
        else Point(side, up);
    }

    void Point(float side, float up)
    {
        var size = MathF.Max(
            (MathF.Abs(up) - _VisibleVertAngle) / (90 - _VisibleVertAngle),
            (MathF.Abs(side) - _VisibleHorizAngle) / (180 - _VisibleHorizAngle));
        _Animator.SetBool(Visible, true);
        _Animator.SetFloat(MarkSize, Maths.Clamp01(size));
        Transform.LocalEuler = Transform.LocalEuler with { Z = Maths.DeltaAngle(0, side) };
    }

    void EndTracking()
    {
        StopTracking();
        Timers.After(this, EndTime, () => OnTrackingEnded?.Invoke(this));
    }
}
