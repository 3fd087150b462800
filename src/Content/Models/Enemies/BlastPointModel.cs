namespace Content;

/// <summary>The template for ground blasts: a warning circle, then a fountain of shards that lasts as long as the blast hurts.</summary>
public static class BlastPointModel
{
    public static Template Of() => new("BlastPoint", Build);

    static void Build(SceneObject o)
    {
        var damage = o.Child("Damage", d => d.Layer = Const.LayerEnemyAttack);
        var point = o.Add(new EnemyBlastPoint
        {
            _AttackCollider = damage.Add(new SphereCollider { IsTrigger = true }),
            _CircleAlert = WarningCircle.Build(o.Child("Warning"), BulletModel.Hostile),
            _CircleAlertScaleRate = 1,
            _BlastEffect = BulletModel.AddShards(o.Child("Blast"), BulletModel.Hostile, count: 40, speed: 2, size: 0.7f),
        });
        var fountain = point._BlastEffect;
        fountain.WorldSpace = false;
        fountain.Capacity = 120;
        fountain.Rate = 90;
        fountain.Duration = point._AttackCollisionTime - fountain.Life.X;
        fountain.Shape = EmitterShape.Box;
        fountain.Extent = new Vector3(1.4f, 0.1f, 1.4f);
        fountain.Force = Vector3.UnitY * 22;
    }
}
