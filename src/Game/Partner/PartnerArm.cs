namespace Game;

/// <summary>Two-bone arm IK that places the partner's hand in the player's.</summary>
[Runs(Late = 50)]
public sealed class PartnerArm : Component
{
    // Maximum IK weights; the rest comes from the animation.
    const float PositionWeight = 0.9f;
    const float RotationWeight = 0.4f;

    const float BlendInSeconds = 0.15f;
    const float BlendOutSeconds = 0.5f;

    /// <summary>The bone chain from the shoulder to the centre of the palm.</summary>
    public Transform _Arm = null!, _Forearm = null!, _Hand = null!, _Palm = null!;

    Pose _goal;
    float _weight;

    /// <summary>The IK target; null blends the arm back to its animation.</summary>
    public Transform? Target { get; set; }

    protected override void LateStep()
    {
        var target = Target.Alive();
        if (target != null) _goal = target.Pose;
        _weight = Maths.MoveTowards(_weight, target != null ? 1 : 0, Clock.Delta / (target != null ? BlendInSeconds : BlendOutSeconds));
        if (_weight > 0) Reach();
    }

    void Reach()
    {
        var rotation = Maths.Slerp(_Hand.Rotation, _goal.Rotation, RotationWeight * _weight);
        var wrist = Maths.Lerp(_Palm.Position, _goal.Position, PositionWeight * _weight) - rotation.Rotate(_Palm.LocalPosition);

        // Bend the elbow to the required shoulder-wrist distance (law of cosines), then aim the shoulder at the wrist.
        Vector3 upper = _Arm.Position - _Forearm.Position, lower = _Hand.Position - _Forearm.Position;
        float a = upper.Length(), b = lower.Length();
        var reach = Math.Clamp(Vector3.Distance(_Arm.Position, wrist), MathF.Abs(a - b) + 0.01f, a + b - 0.001f);
        var elbow = MathF.Acos((a * a + b * b - reach * reach) / (2 * a * b)) * Maths.RadToDeg;
        _Forearm.Rotation = Maths.AngleAxis(elbow - Maths.Angle(upper, lower), Vector3.Cross(upper, lower)) * _Forearm.Rotation;
        _Arm.Rotation = Maths.FromTo(_Hand.Position - _Arm.Position, wrist - _Arm.Position) * _Arm.Rotation;
        _Hand.Rotation = rotation;
    }
}
