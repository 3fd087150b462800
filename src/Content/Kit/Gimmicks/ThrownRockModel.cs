namespace Content;

/// <summary>The rock that the Dragon and the rock throwers hurl: a boulder bound with glowing bands.</summary>
public static class ThrownRockModel
{
    public const float Radius = 0.75f;

    /// <summary>With the usual throw it flies straight at 20 m/s.</summary>
    public const float Mass = 130, ThrowImpulse = 2600;

    static readonly Color Stone = Color.Hex("#B9B09A");
    static readonly Mesh Boulder = MakeBoulder();

    public static BossDragonRock Build(SceneObject o)
    {
        o.Layer = Const.LayerBossGimmick;
        // Smaller than the trigger, so that a rock aimed low reaches its victim before the floor.
        o.Add(new SphereCollider { Radius = Radius * 0.6f });
        var model = o.Child("Model");
        model.Add(new MeshRenderer { Mesh = Boulder, Materials = [Surfaces.Gimmicks[0]] });
        var hit = model.Child("Hit").Add(new SphereCollider { Radius = Radius, IsTrigger = true });
        var burst = o.Child("Burst");
        var scraps = ScrapEffects.AddBurst(burst, Stone, count: 36, speed: 11, size: 0.7f);
        scraps.PlaysOnEnable = true;
        scraps.Force = Vector3.UnitY * -9;
        return o.Add(new BossDragonRock
        {
            _Root = model.Transform,
            _Model = model,
            _Effect = burst,
            _AttackTrigger = hit,
            _AttackTriggerDispatcher = hit.Object.Add<TriggerEventDispatcher>(),
            _Rigidbody = o.Add(new Body { Mass = Mass, UseGravity = false, AngularDrag = 5, CollisionMode = CollisionMode.Continuous }),
            _DefaultRotateSpeed = new(320, 90, 0),
            _ThreatObject = o.Add(BossBuilder.AttackThreat(distance: 10)),
        });
    }

    /// <summary>A rock for a group, which drifts while it waits.</summary>
    public static BossDragonRock BuildFloating(SceneObject o)
    {
        var rock = Build(o);
        rock.FloatingRock = o.Add<FloatingRock>();
        return rock;
    }

    static Mesh MakeBoulder()
    {
        var m = new MeshBuilder().Vary(0.1f).Paint(Stone).Sphere(Radius, 8, roughness: 0.14f).Paint(BulletModel.Hostile, glow: 0.7f);
        foreach (var tilt in Kit.Sides) SpiritShapes.AddRing(m.At(0, 0, 0, new Vector3(0, 0, tilt * 40)), Radius, 0.16f, 0.2f, 10);
        return m.Build("Boulder");
    }
}
