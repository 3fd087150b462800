namespace Engine;

/// <summary>
/// Adapts the feet of a <see cref="FullBodyIK"/> to stairs and slopes: one ray per foot, and the pelvis follows the lower.
/// </summary>
public sealed class Grounder : Component
{
    public float Weight = 1;
    public int LayerMask = 1;

    /// <summary>The largest height difference between the character's root and the ground under a foot, in metres.</summary>
    public float MaxStep = 0.35f;

    /// <summary>How fast a foot's height follows the ground, in metres per second.</summary>
    public float FootSpeed = 2.5f;

    float _leftHeight, _rightHeight;

    /// <summary>Moves the animated foot poses onto the ground and returns the pelvis's vertical offset.</summary>
    internal float Ground(ref Pose left, ref Pose right) =>
        MathF.Min(Ground(ref left, ref _leftHeight), Ground(ref right, ref _rightHeight));

    protected override void OnEnable() => _leftHeight = _rightHeight = Transform.Position.Y;

    float Ground(ref Pose foot, ref float height)
    {
        var rootHeight = Transform.Position.Y;
        var from = foot.Position with { Y = rootHeight + MaxStep };
        var ground = Physics.Ray(from, -Vector3.UnitY, out var hit, 2 * MaxStep, LayerMask) ? hit.Point.Y : rootHeight;
        height = Math.Clamp(Maths.MoveTowards(height, ground, FootSpeed * Clock.Delta), rootHeight - MaxStep, rootHeight + MaxStep);

        var offset = (height - rootHeight) * Weight;
        foot = foot with { Position = foot.Position + Vector3.UnitY * offset };
        return offset;
    }
}
