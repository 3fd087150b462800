namespace Game;

/// <summary>A turret: it only turns, while its feet keep the spawner's orientation. The spawner may stand on a wall or a slope.</summary>
public sealed class MobMoveStationary : MobMoveBase
{
    const float MinAngleToTurn = 10;

    readonly bool _isTilted;

    public MobMoveStationary(Mob mob, MobParamSO.Data paramData, Transform spawnerTransform, bool isTilted) : base(mob, paramData)
    {
        _isTilted = isTilted;
        mob._StationaryFootConstrain?.Sources.Clear();
        mob._StationaryFootConstrain?.AddSource(spawnerTransform);
    }

    public override void TurnTo(Quaternion rotation)
    {
        if (IsTurning) return;
        if (_isTilted)
        {
            var forward = Maths.ProjectOnPlane(rotation.Forward(), Transform.Up).Normalized();
            if (forward == Vector3.Zero) return;
            rotation = Maths.LookRotation(forward, Transform.Up);
        }
        if (MathF.Abs(YawTo(rotation)) < MinAngleToTurn) Transform.Rotation = rotation;
        else Mob.Run(Turn(rotation));
    }

    public override void ChangeBerserker() => Log.Error("固定型はバーサーカーモードになりません");
}
