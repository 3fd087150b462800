namespace Game;

/// <summary>
/// Pins the feet while its animator state plays. The weights are keyed on the foot-lock locator: z for the left foot, -x for the right,
/// with 1 cm as full weight.
/// </summary>
public sealed class FootLockIKWeight : StateBehaviour
{
    public enum SetValueOperation { None, AlwaysZero, MotionCurve }

    /// <summary>Swaps the two curves.</summary>
    public bool Mirror;
    public SetValueOperation _OperationLeftFootPositionWeight, _OperationLeftFootRotationWeight;
    public SetValueOperation _OperationRightFootPositionWeight, _OperationRightFootRotationWeight;

    /// <summary>Ignores a rising curve until it reaches full weight.</summary>
    public bool IsFixWeight = true;

    IKManager? _manager;

    public override void OnEnter(Animator animator, AnimatorStateInfo state, int layer)
    {
        _manager = animator.Get<IKManager>();
        if (_manager?.FBBIK is not { } body) return;

        if (_OperationLeftFootPositionWeight != SetValueOperation.None) body.LeftFoot.Position = _manager.LateLeftFootPos;
        if (_OperationLeftFootRotationWeight != SetValueOperation.None) body.LeftFoot.Rotation = _manager.LateLeftFootRot;
        if (_OperationRightFootPositionWeight != SetValueOperation.None) body.RightFoot.Position = _manager.LateRightFootPos;
        if (_OperationRightFootRotationWeight != SetValueOperation.None) body.RightFoot.Rotation = _manager.LateRightFootRot;
    }

    public override void OnStep(Animator animator, AnimatorStateInfo state, int layer)
    {
        var locator = _manager?.FootLockWeightLocator?.LocalPosition ?? Vector3.Zero;
        float left = locator.Z * 100, right = locator.X * -100;
        Apply(Mirror ? right : left, Mirror ? left : right);
    }

    public override void OnExit(Animator animator, AnimatorStateInfo state, int layer) => Apply(0, 0);
    public override void OnDestroyed() => Apply(0, 0);

    void Apply(float left, float right)
    {
        if (_manager?.FBBIK is not { LeftFoot: var l, RightFoot: var r }) return;
        if (Engages(ref l.PositionWeight, _OperationLeftFootPositionWeight, left)) l.Position = _manager.LateLeftFootPos;
        if (Engages(ref l.RotationWeight, _OperationLeftFootRotationWeight, left)) l.Rotation = _manager.LateLeftFootRot;
        if (Engages(ref r.PositionWeight, _OperationRightFootPositionWeight, right)) r.Position = _manager.LateRightFootPos;
        if (Engages(ref r.RotationWeight, _OperationRightFootRotationWeight, right)) r.Rotation = _manager.LateRightFootRot;
    }

    /// <summary>Updates one weight, and returns true when it has just become full.</summary>
    bool Engages(ref float weight, SetValueOperation operation, float curve)
    {
        if (operation == SetValueOperation.None) return false;

        var old = weight;
        // 0.01 × 100 is not quite 1 in floating point.
        weight = operation == SetValueOperation.AlwaysZero ? 0 : curve > 0.999f ? 1 : MathF.Max(curve, 0);
        if (IsFixWeight && weight > old && old <= 0.5f && weight < 1) weight = old;
        return weight == 1 && old != 1;
    }
}
