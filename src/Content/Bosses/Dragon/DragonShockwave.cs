namespace Content;

/// <summary>A crescent that a sword sends over the isle. It flies level from where it is activated, and then switches itself off.</summary>
sealed class DragonShockwave : Component
{
    /// <summary>
    /// The flat wave's height above the pads. It reaches down to 1.15 m, which is above every head in the lanes, also of a partner who is
    /// carried there.
    /// </summary>
    public const float FlatHeight = 1.75f;

    public const float UprightWidth = 1.1f, RangeMetres = 26;

    const float FlatWidth = 22;

    /// <summary>The part that is seen and that hurts.</summary>
    public Transform Front = null!;
    public float Speed;

    /// <summary>The direction of flight, in degrees from this object's facing.</summary>
    public float Yaw;

    float _travelled;

    public static DragonShockwave BuildUpright(SceneObject o) =>
        Build(o, speed: 22, yaw: 0, m => AddCrescent(m.At(0, 1.8f, 0, new Vector3(0, 0, 90)), span: 6.5f, bow: 2, UprightWidth / 2));

    public static DragonShockwave BuildFlat(SceneObject o) =>
        Build(o, speed: 13, yaw: -BossDragonActionHorizontalSlashAttack.ShockwaveYaw,
            m => AddCrescent(m.At(0, -0.2f, 0), FlatWidth, bow: 2.5f, thickness: 0.4f));

    protected override void OnEnable()
    {
        _travelled = 0;
        Place();
    }

    protected override void Step()
    {
        _travelled += Speed * Clock.Delta;
        if (_travelled < RangeMetres) Place();
        else Object.SetActive(false);
    }

    void Place()
    {
        var heading = Maths.Euler(0, Maths.LookRotation(Transform.Forward.Flat()).Yaw() + Yaw, 0);
        Front.SetPose(Transform.Position + heading.Forward() * _travelled, heading);
    }

    static DragonShockwave Build(SceneObject o, float speed, float yaw, Action<MeshBuilder> shape)
    {
        o.SetActive(false);
        var front = o.Child("Front", f => f.Layer = Const.LayerBossBullet);
        // The shape that is seen also hurts.
        var crescent = new MeshBuilder().With(shape).Build("Shockwave");
        front.Add(new HullCollider { Mesh = crescent, IsTrigger = true });
        front.Add<TriggerEventDispatcher>();
        front.Add(BossBuilder.AttackThreat(distance: 12));
        front.AddShadowlessMesh(crescent, SpiritElement.Shine);
        var middle = front.Child("Scraps", s => s.Transform.LocalPosition = crescent.Bounds.Center);
        var scraps = ScrapEffects.AddStream(middle, BulletModel.Hostile, rate: 90, capacity: 90, speed: 2, size: 0.45f);
        scraps.Shape = EmitterShape.Box;
        scraps.Extent = crescent.Bounds.Size / 2;
        return o.Add(new DragonShockwave { Front = front.Transform, Speed = speed, Yaw = yaw });
    }

    /// <summary>A crescent along x that bows forwards, with a pale leading edge.</summary>
    static void AddCrescent(MeshBuilder m, float span, float bow, float thickness)
    {
        const int Steps = 12;
        Band(m.Paint(BulletModel.Hostile, glow: 0.8f), thickness, lead: 0, trail: 2);
        Band(m.Paint(Color.White, glow: 1), thickness * 0.3f, lead: 0.4f, trail: 0.3f);

        void Band(MeshBuilder painted, float half, float lead, float trail) => painted.Loft([.. Enumerable.Range(0, Steps + 1).Select(i =>
        {
            var across = 2f * i / Steps - 1;
            var size = 1 - across * across;
            var at = new Vector3(across * span / 2, 0, bow * (size - 0.7f));
            return new[]
            {
                at + new Vector3(0, half, -0.4f) * size, at + new Vector3(0, 0, -trail) * size,
                at + new Vector3(0, -half, -0.4f) * size, at + new Vector3(0, 0, lead) * size,
            };
        })]);
    }
}
