namespace Content;

/// <summary>
/// Templates for enemy bullets: an inked ball with a paper tail, which bursts into shards. The tail is part of the mesh, so that all
/// bullets in flight are drawn in one instanced call.
/// </summary>
public static class BulletModel
{
    /// <summary>Radii at a size scale of 1. Guns allow for the large bullet's radius when they hold one at their muzzle.</summary>
    public const float Radius = 0.16f, LargeRadius = MobAttackShootLarge.BulletScale;

    /// <summary>The colour of everything that hurts. No element has it.</summary>
    public static readonly Color Hostile = Color.Hex("#E5309B");

    public static readonly Material Inked = new("InkedShot", Color.White) { Shader = "InkedShot" };

    static readonly Mesh Comet = MakeComet(), Sun = MakeSun();
    static readonly Mesh Shard = new MeshBuilder().Paint(Color.White).Lathe(3, new(0, -0.6f), new(0.35f, 0), new(0, 0.6f)).Build("Shard");

    public static Template Normal() => new("NormalBullet", o => Build(o, new NormalBullet()));
    public static Template Large() => new("LargeBullet", o => Build(o, new LargeBullet()));

    public static Template Homing(bool canBeShotDown = false) =>
        new("HomingBullet", o => Build(o, new HomingBullet { _CanDestroyBySpirit = canBeShotDown }));

    /// <summary>Adds a burst of shards that plays whenever its object is activated.</summary>
    public static ParticleSystem AddShards(SceneObject o, Color color, int count, float speed, float size) => o.Add(new ParticleSystem
    {
        Mesh = Shard,
        Materials = [Inked],
        Color = color,
        Capacity = count,
        Burst = count,
        Rate = 0,
        Loops = false,
        Duration = 0.1f,
        Shape = EmitterShape.Sphere,
        Extent = new Vector3(0.05f),
        Life = new(0.3f, 0.6f),
        Speed = new(speed / 2, speed),
        Size = new(size / 2, size),
        Spin = new(-500, 500),
        Drag = 4,
        SizeOverLife = Curve.Through((0, 1), (0.6f, 0.8f), (1, 0)),
    });

    static void Build(SceneObject o, EnemyBullet bullet)
    {
        // Spirits only strike solid colliders, and a solid collider only reports contacts on a dynamic body.
        var isLarge = bullet is LargeBullet;
        var radius = isLarge ? LargeRadius : Radius;
        o.Layer = Const.LayerBossBullet;
        o.Add(bullet);
        bullet.Rigidbody = o.Add(new Body { IsKinematic = !isLarge, UseGravity = false, Freeze = Freeze.Rotation, Mass = 20 });
        bullet.SphereCollider = o.Add(new SphereCollider { Radius = radius, IsTrigger = !isLarge });
        bullet._SoundAgent = o.Add<SoundAgent>();
        bullet._ThreatObject = o.Add(new PartnerThreatObject { ThreatValue = 2, _ReactionDistance = isLarge ? 8 : 3, Enabled = false });
        if (isLarge)
            bullet.SpiritCollisionController = o.Add(new SpiritCollisionController { _Rigidbody = bullet.Rigidbody, _ForceScale = 0 });

        bullet.BulletEffect = o.Child("Look", look =>
        {
            look.Transform.LocalScale = new Vector3(radius);
            look.Add(new MeshRenderer { Mesh = isLarge ? Sun : Comet, Materials = [Inked] }).Values.Set("_Color", Hostile);
            look.Add(new ConstantRotation { DegreesPerSecond = isLarge ? new Vector3(70, 0, 40) : new Vector3(0, 0, 540) });
        });
        bullet.HitEffect = o.Child("Hit", hit =>
        {
            hit.SetActive(false);
            AddShards(hit, Hostile, count: isLarge ? 30 : 10, speed: isLarge ? 9 : 4, size: isLarge ? 0.6f : 0.22f);
        });
    }

    static Mesh MakeComet() => new MeshBuilder().Paint(Color.White).Sphere(1, 12).With(m =>
    {
        for (var i = 0; i < 3; i++)
        {
            var root = Maths.Euler(0, 0, i * 120).Rotate(Vector3.UnitY * 0.45f);
            m.At(root.X, root.Y, -0.3f, new Vector3(-90, 0, 0)).Cone(6, 0.5f, 3.4f + i * 0.5f);
        }
    }).Build("Comet");

    static Mesh MakeSun() => new MeshBuilder().Paint(Color.White).Sphere(0.85f, 16).With(m =>
    {
        // Rays spread evenly over the sphere along a golden-angle spiral.
        const int Rays = 18;
        for (var i = 0; i < Rays; i++)
        {
            var rotation = new Vector3(MathF.Acos(1 - (2 * i + 1f) / Rays) * Maths.RadToDeg, i * 137.5f, 0);
            m.At(0, 0, 0, rotation).Lathe(5, new(0.22f, 0.75f), new(0, 1.25f));
        }
    }).Build("Sun");
}
