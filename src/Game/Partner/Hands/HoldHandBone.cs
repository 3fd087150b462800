namespace Game;

/// <summary>Measures how far a held hand's wrist is bent and twisted, and rolls a helper bone with the twist.</summary>
[Runs(Late = LateOrder.ReadBones)]
public sealed class HoldHandBone : Component
{
    public Transform? _SubHandTransform;

    Vector3 _initialLocalRot;

    /// <summary>The share of the twist that the helper bone takes; 0 turns the measuring off.</summary>
    public float Weight { get; set; }
    public float LastSwingAngle { get; set; }
    public float LastTwistAngle { get; set; }

    protected override void Wake() => _initialLocalRot = _SubHandTransform?.LocalEuler ?? Vector3.Zero;

    protected override void LateStep()
    {
        LastSwingAngle = LastTwistAngle = 0;
        if (Weight <= 0) return;
        if (!MathUtils.DecomposeSwingTwist(Transform.LocalRotation, Transform.LocalPosition, out var swing, out var twist)) return;

        LastSwingAngle = Maths.Angle(Quaternion.Identity, swing);
        LastTwistAngle = Maths.Angle(Quaternion.Identity, twist);
        var sign = MathUtils.NormalizeAngle(Transform.LocalEuler.X) >= 0 ? 1 : -1;
        _SubHandTransform?.LocalEuler = _initialLocalRot with { X = LastTwistAngle * sign * Weight };
    }
}
