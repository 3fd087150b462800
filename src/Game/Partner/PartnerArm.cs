namespace Game;

/// <summary>Stretches and bends an arm so that its hand comes to lie in another one.</summary>
[Runs(Late = 50)]
public sealed class PartnerArm : Component
{
    /// <summary>How far the hand gives itself over: its place, its turn. Of both a little stays with the body.</summary>
    const float PlaceWeight = 0.9f, TurnWeight = 0.4f;

    /// <summary>Seconds to reach out, and to come back.</summary>
    const float FollowTime = 0.15f, LeaveTime = 0.5f;

    /// <summary>From the shoulder to the middle of the palm.</summary>
    public Transform _Arm = null!, _Forearm = null!, _Hand = null!, _Palm = null!;

    Pose _goal;
    float _weight;

    /// <summary>The hand that it lies in.</summary>
    public Transform? Target { get; set; }

    protected override void LateStep()
    {
        var target = Target.Alive();
        if (target != null) _goal = target.Pose;
        _weight = Maths.MoveTowards(_weight, target != null ? 1 : 0, Clock.Delta / (target != null ? FollowTime : LeaveTime));
        if (_weight > 0) Reach();
    }

    void Reach()
    {
        var turn = Maths.Slerp(_Hand.Rotation, _goal.Rotation, TurnWeight * _weight);
        var wrist = Maths.Lerp(_Palm.Position, _goal.Position, PlaceWeight * _weight) - turn.Rotate(_Palm.LocalPosition);

        // The elbow first, until the wrist is as far from the shoulder as it should be; then the shoulder turns it there.
        Vector3 upper = _Arm.Position - _Forearm.Position, lower = _Hand.Position - _Forearm.Position;
        float a = upper.Length(), b = lower.Length(), far = Math.Clamp(Vector3.Distance(_Arm.Position, wrist), MathF.Abs(a - b) + 0.01f, a + b - 0.001f);
        var elbow = MathF.Acos((a * a + b * b - far * far) / (2 * a * b)) * Maths.Deg;
        _Forearm.Rotation = Maths.AngleAxis(elbow - Maths.Angle(upper, lower), Vector3.Cross(upper, lower)) * _Forearm.Rotation;
        _Arm.Rotation = Maths.FromTo(_Hand.Position - _Arm.Position, wrist - _Arm.Position) * _Arm.Rotation;
        _Hand.Rotation = turn;
    }
}
