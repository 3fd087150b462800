namespace Content;

/// <summary>On a sleeve bone: hangs it below the forearm as a damped pendulum, however the arm is turned.</summary>
[Runs(Late = LateOrder.Cloth)]
public sealed class HangingSleeve : Component
{
    // Per step.
    const float Stiffness = 0.09f;
    const float Damping = 0.18f;

    const float MaxSwingMetres = 0.1f;

    /// <summary>-1 on the left arm, 1 on the right.</summary>
    public float _Side;

    /// <summary>0 hides the pouch inside the arm.</summary>
    public float Fullness = 1;

    Vector3 _rest, _position, _velocity;

    protected override void Wake() => _rest = Transform.LocalPosition;

    protected override void LateStep()
    {
        var forearm = Transform.Parent!;
        var along = forearm.Rotation.Rotate(Vector3.UnitY);
        var anchor = forearm.PointToWorld(Vector3.UnitY * _rest.Y);

        // Beside a hanging arm, the pouch falls behind it instead of over the hand.
        var aside = forearm.Rotation.Rotate(new Vector3(0.3f * _Side, 0, -1)) * (0.7f * along.Y * along.Y);
        var length = -_rest.Z * Fullness * forearm.Scale.Y;
        var target = anchor + (aside - Vector3.UnitY).Normalized() * length;
        if (Clock.Delta > 0)
        {
            _velocity = _velocity * (1 - Damping) + (target - _position) * Stiffness;
            var swung = Maths.MoveTowards(target, _position + _velocity, MaxSwingMetres * Fullness);
            _velocity = Maths.MoveTowards(Vector3.Zero, swung - _position, MaxSwingMetres);
            _position = swung;
        }

        var across = Maths.ProjectOnPlane(anchor - _position, along) + forearm.Forward * 0.01f;
        Transform.SetPose(_position, Maths.LookRotation(across, along));
        Transform.LocalScale = new Vector3(Maths.Lerp(0.5f, 1, Fullness));
    }
}
