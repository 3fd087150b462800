using static Content.FigureBones;

namespace Content;

/// <summary>Adds IK, look-at, locomotion and footsteps to a figure. A <see cref="NavAgent"/> must be on a parent.</summary>
public static class FigureRig
{
    static readonly NameHash IdleTag = "Idle", ShortStepTag = "ShortLoco", WalkState = "Locomotion";

    /// <summary>Walking speeds by pace, for <see cref="MoveTargetCondition"/>.</summary>
    public static readonly MoveSettingMatrixSO MoveSettings = new()
    {
        Matrix =
        [
            Pace(MoveTargetCondition.Normal, speed: 0.8f),
            Pace(MoveTargetCondition.Fast, speed: 1.2f),
            Pace(MoveTargetCondition.Slow, speed: 0.45f),
            Pace(MoveTargetCondition.VerySlow, speed: 0.25f),
        ],
    };

    /// <summary>Call after <see cref="Figure.Add"/>, on the same object.</summary>
    public static IKManager Add(SceneObject o)
    {
        var animator = o.Get<Animator>()!;
        var events = o.Get<AnimationEventListener>() ?? o.Add<AnimationEventListener>();
        var body = o.Add(new FullBodyIK
        {
            Root = Bone(Root),
            Pelvis = Bone(Hips),
            Spine = Bone(Spine),
            Head = Bone(Head),
            LeftArm = Arm(FigureSide.Left),
            RightArm = Arm(FigureSide.Right),
            LeftLeg = new IKLimb(Bone(FigureSide.Left.Foot), bendDirection: Vector3.UnitZ),
            RightLeg = new IKLimb(Bone(FigureSide.Right.Foot), bendDirection: Vector3.UnitZ),
        });
        var floors = LocomotionAgent.FloorMask;
        o.Add(new Grounder { LayerMask = floors });
        o.Add(new FootPlanter
        {
            LeftToe = Bone(FigureSide.Left.Toe),
            RightToe = Bone(FigureSide.Right.Toe),
            LayerMask = floors,
            ContactHeight = AnkleHeight + ToeOffset.Y + 0.012f,
            IsWanted = () => IsOnFoot(animator.NextOrCurrent()),
        });
        AddLookAt(o);

        var ik = o.Add(new IKManager
        {
            _AimIKLeft = o.Add(new AimIK { Bone = Bone(FigureSide.Left.Arm), Tip = Bone(FigureSide.Left.Weapon) }),
            _AimIKRight = o.Add(new AimIK { Bone = Bone(FigureSide.Right.Arm), Tip = Bone(FigureSide.Right.Weapon) }),
            FootLockWeightLocator = Bone(FootLock),
            LookAtWeightLocator = Bone(LookWeights),
            LookStartWeightSpeed = new(2.5f, 4, 10),
            LookPointSpeed = new(1.5f, 3, 8),
            LookPointAngularSpeed = new(120, 200, 400),
            LookPointAngularAccel = new(200, 500, 2000),
        });
        o.Add(new LookAtIKWeightManager { _IKManager = ik, _Animator = animator });

        o.Add(new LocomotionAgent { _UseShortLocomotion = true, _UseFootPoseChecker = true, _FitAcceptableAngleOnGoal = 2 });
        o.Add(new ShortLocomotionAgent { LayerMask = floors });
        o.Add<MoveByRootMotionCounter>();
        o.Add(new Footstep
        {
            _Animator = animator,
            _AnimationEventListener = events,
            _FootLTransform = body.LeftFoot.Bone,
            _FootRTransform = body.RightFoot.Bone,
            _FootstepList = [new() { SoundId = "SE_PTN_FOOTSTEP_STONE_[01-04]" }],
        });
        return ik;

        Transform Bone(string name) => o.Transform.Find(name)!;

        IKLimb Arm(FigureSide side) => new(Bone(side.Hand), bendDirection: -Vector3.UnitZ)
        {
            BendGoal = Bone(Torso).Object.Child("ElbowGoal", g => g.Transform.LocalPosition = new(0.3f * side.X, -0.35f, -0.1f)).Transform,
        };
    }

    /// <summary>Adds the look-at solver alone; <see cref="Add"/> includes it.</summary>
    public static AdvancedLookAtIK AddLookAt(SceneObject o)
    {
        var ik = o.Add<AdvancedLookAtIK>();
        var solver = ik.solver;
        solver.SetChain([Bone(Spine), Bone(Torso)], Bone(Head), [Bone(FigureSide.Left.Eye), Bone(FigureSide.Right.Eye)], o.Transform);
        solver.bodyWeightX = 0.3f;
        solver.bodyWeightY = 0.15f;
        solver.headWeightX = solver.headWeightY = 0.7f;
        solver.clampWeightBody = 0.55f;
        solver.clampWeightEyes = 0.7f;
        return ik;

        Transform Bone(string name) => o.Transform.Find(name)!;
    }

    static bool IsOnFoot(AnimatorStateInfo state) => state.Tag == IdleTag || state.Tag == ShortStepTag || state.ShortName == WalkState;

    static MoveSettingMatrixSO.DataTuple Pace(MoveTargetCondition pace, float speed) =>
        new((int)PartnerCondition.Normal, (int)pace, new MoveSettingSO { AgentSpeed = speed, StrafeSpeed = MathF.Min(speed, 0.6f) });
}
