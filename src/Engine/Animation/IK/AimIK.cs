namespace Engine;

/// <summary>Rotates a limb about its first bone, so that the line from that bone to the tip points at a position.</summary>
[Runs(In = Phase.Agents, Order = -LateOrder.Aim, Late = LateOrder.Aim)]
public sealed class AimIK : IKSolver
{
    public float Weight;

    /// <summary>If set, it overrides <see cref="Position"/>.</summary>
    public Transform? Target;
    public Vector3 Position;

    public required Transform Bone { get; init; }
    public required Transform Tip { get; init; }

    protected override void Solve()
    {
        if (Target.Alive() is { } target) Position = target.Position;
        if (Weight <= 0) return;

        StoreLocalState(Bone);
        var aim = Maths.FromTo(Tip.Position - Bone.Position, Position - Bone.Position);
        Bone.Rotation = Maths.Slerp(Quaternion.Identity, aim, Weight) * Bone.Rotation;
    }
}
