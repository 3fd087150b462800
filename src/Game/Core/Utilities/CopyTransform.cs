namespace Game;

/// <summary>Copies world pose and local scale from or to another transform in every frame.</summary>
[Runs(Late = LateOrder.ReadBones)]
public class CopyTransform : Component
{
    public enum CopyOperation { From, To }
    public enum CopyTiming { Fixed, Late }
    public enum TargetType { Transform, Player, Partner, MainCamera }

    public CopyOperation _Operation;
    public CopyTiming _Timing;
    public TargetType _TargetType;
    public Transform? _TargetTransform;

    /// <summary>If set, the target is this bone instead of the character's root.</summary>
    public string? _BoneName;

    Transform? _target;

    protected override void Start()
    {
        _target = _TargetType switch
        {
            TargetType.Player => Find(ReferenceResolver.Type.Player),
            TargetType.Partner => Find(ReferenceResolver.Type.Partner),
            TargetType.MainCamera => Camera.Main?.Transform,
            _ => _TargetTransform,
        };
        if (_target != null) return;

        var hasBone = !string.IsNullOrEmpty(_BoneName);
        Log.Error($"[CopyTransform]({Name}) : " + _TargetType switch
        {
            TargetType.Player => hasBone ? "指定されたプレイヤーの骨がありません" : "プレイヤーがいません",
            TargetType.Partner => hasBone ? "指定されたパートナーの骨がありません" : "パートナーがいません",
            TargetType.MainCamera => "メインカメラがありません",
            _ => "Target Transformが指定されていません",
        });
    }

    protected override void PhysicsStep()
    {
        if (_Timing == CopyTiming.Fixed) Copy();
    }

    protected override void LateStep()
    {
        if (_Timing == CopyTiming.Late) Copy();
    }

    Transform? Find(ReferenceResolver.Type type) =>
        string.IsNullOrEmpty(_BoneName)
            ? ReferenceResolver.GetTransform(type)
            : ReferenceResolver.GetSkeletonRoot(type)?.FindBone(_BoneName);

    void Copy()
    {
        if (_target.Alive() is not { } target) return;

        var (from, to) = _Operation == CopyOperation.From ? (target, Transform) : (Transform, target);
        to.Pose = from.Pose;
        to.LocalScale = from.LocalScale;
    }
}

public sealed class LateCopyTransform : CopyTransform
{
}
