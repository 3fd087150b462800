namespace Game;

/// <summary>Lobs one large bullet, with the gun raised along the start of its arc.</summary>
public sealed class MobAttackShootLarge(Mob mob, MobParamSO.Data paramData)
    : MobAttackShootBase(mob, paramData, "ShootLargeStart", "shootLargeEnd", "ShootLargeEndShortNameHash")
{
    /// <summary>The bullet's radius at a size scale of 1, and the length of the barrel.</summary>
    public const float BulletScale = 0.08f, BarrelMetres = 1.07f;

    /// <summary>The gun points at this fraction of the arc.</summary>
    const float AimRate = 0.01f;

    EnemyUtils.Quadratic _arc;
    Vector3 _start;

    public override void ChangeBerserker() => Log.Error("大玉型はバーサーカーモードになりません");

    protected override EnemyBullet Load()
    {
        CurrentShootWeapon.SetMuzzleLocalPosition(Vector3.UnitZ * (BarrelMetres + Shooting.GetBulletParamData()!.SizeScale * BulletScale));
        _start = Mob.Transform.Position;
        _arc = EnemyUtils.GetParabolaQuadratic(_start, Target.Position, Row.ParabolicHeight);
        var bullet = base.Load();
        (bullet as LargeBullet)?.SetParabolicHeight(Row.ParabolicHeight);
        return bullet;
    }

    protected override Vector3 AimDirection(Transform launch)
    {
        var toTarget = Target.Position - _start;
        return _arc.IsConvexUpwards ? (toTarget * AimRate) with { Y = _arc.GetY(AimRate) - _start.Y } : toTarget;
    }
}
