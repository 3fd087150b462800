/*
 * Fits a humanoid's limbs to planted feet, uneven ground and effector goals after animation. Solve
 * takes the animated foot poses, lets the planter and then the grounder shift them, moves the
 * pelvis to suit, and only then bends legs and arms towards the results. Changed bones are
 * recorded through the base class, which undoes them before the next animation phase.
 */
namespace Engine;

/// <summary>
/// Two-bone IK for the four limbs of a humanoid. The feet also follow a <see cref="FootPlanter"/> and a <see cref="Grounder"/> on the
/// same object.
/// </summary>
[Runs(In = Phase.Agents, Order = -LateOrder.Limbs, Late = LateOrder.Limbs)]
public sealed class FullBodyIK : IKSolver
{
    Grounder? _grounder;
    FootPlanter? _planter;

    public required Transform Root { get; init; }
    public required Transform Pelvis { get; init; }
    public required Transform Spine { get; init; }
    public required Transform Head { get; init; }
    public required IKLimb LeftArm { get; init; }
    public required IKLimb RightArm { get; init; }
    public required IKLimb LeftLeg { get; init; }
    public required IKLimb RightLeg { get; init; }

    public IKEffector LeftHand => LeftArm.Effector;
    public IKEffector RightHand => RightArm.Effector;
    public IKEffector LeftFoot => LeftLeg.Effector;
    public IKEffector RightFoot => RightLeg.Effector;

    public void ClearEffectors()
    {
        foreach (var effector in (ReadOnlySpan<IKEffector>)[LeftHand, RightHand, LeftFoot, RightFoot])
        {
            effector.Target = null;
            effector.PositionWeight = effector.RotationWeight = 0;
        }
    }

    protected override void Start()
    {
        _grounder = Get<Grounder>();
        _planter = Get<FootPlanter>();
    }

    protected override void Solve()
    {
        // Read before the pelvis moves, so that the feet keep their world goals while the body
        // shifts.
        Pose left = LeftFoot.Bone.Pose, right = RightFoot.Bone.Pose;
        if (_planter is { Enabled: true })
        {
            _planter.Plant(out var leftOffset, out var rightOffset);
            left = left with { Position = left.Position + leftOffset };
            right = right with { Position = right.Position + rightOffset };
        }
        if (_grounder is { IsNeeded: true })
        {
            StoreLocalState(Pelvis);
            _grounder.Ground(ref left, ref right);
            // The less capable leg sets the limit: rises of 0.02 and -0.05 give -0.05.
            var highest = MathF.Min(LeftLeg.HighestRise(left), RightLeg.HighestRise(right));
            Pelvis.Position += Vector3.UnitY * _grounder.MovePelvis(highest);
        }
        Solve(LeftLeg, left);
        Solve(RightLeg, right);
        Solve(LeftArm, LeftHand.Bone.Pose);
        Solve(RightArm, RightHand.Bone.Pose);
    }

    void Solve(IKLimb limb, Pose goal)
    {
        if (limb.HasWeight) goal = limb.Effector.Blend(goal);
        // A pelvis shift carries the feet off their goals, so the legs are solved even without
        // weights. Hand poses are read after it, so unweighted arms match their goals and are
        // skipped.
        if (goal != limb.Effector.Bone.Pose) limb.Reach(goal, this);
    }
}
