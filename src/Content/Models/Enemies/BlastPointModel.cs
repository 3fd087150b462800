using Game.Effect;

namespace Content;

/// <summary>
/// The template for ground blasts: a toothed warning ring, then a fountain of shards that lasts as long as the blast hurts.
/// </summary>
public static class BlastPointModel
{
    /// <summary>The mesh's radius, which the blast point's default scale rate turns into the blast's radius.</summary>
    const float RingRadius = 1 / 0.22f;

    static readonly Mesh Ring = MakeRing();

    public static Template Of(Color? color = null) => new("BlastPoint", o => Build(o, color ?? BulletModel.Hostile));

    /// <summary>Adds a warning ring whose radius in metres is 4.55 times the one given to <c>SetRadius</c>.</summary>
    public static GroundWarningAreaEffect AddWarningRing(SceneObject o, Color color)
    {
        o.Child("Ring", ring =>
        {
            ring.AddShadowlessMesh(Ring, SpiritElement.Shine).Values.Set("_Color", color);
            ring.Add(new ConstantRotation { DegreesPerSecond = new Vector3(0, 60, 0) });
        });
        return o.Add<GroundWarningAreaEffect>();
    }

    static void Build(SceneObject o, Color color)
    {
        var damage = o.Child("Damage", d => d.Layer = Const.LayerEnemyAttack);
        var point = o.Add(new EnemyBlastPoint
        {
            _AttackCollider = damage.Add(new SphereCollider { IsTrigger = true }),
            _CircleAlert = AddWarningRing(o.Child("Warning"), color),
            _BlastEffect = BulletModel.AddShards(o.Child("Blast"), color, count: 40, speed: 2, size: 0.7f),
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

    static Mesh MakeRing()
    {
        const int Teeth = 12;
        var m = new MeshBuilder();
        SpiritShapes.AddRing(m.Paint(Palette.Ink).At(0, 0.03f, 0), RingRadius - 0.2f, width: 0.02f, thickness: 0.6f, sides: 36);
        SpiritShapes.AddRing(m.Paint(Color.White).At(0, 0.06f, 0), RingRadius - 0.2f, width: 0.08f, thickness: 0.36f, sides: 36);
        for (var i = 0; i < Teeth; i++)
            m.At(0, 0.05f, 0, new Vector3(0, i * 360f / Teeth, 0))
                .Face(new(-0.45f, 0, RingRadius - 0.4f), new(0.45f, 0, RingRadius - 0.4f), new(0, 0, RingRadius - 1.8f));
        return m.Build("WarningRing");
    }
}
