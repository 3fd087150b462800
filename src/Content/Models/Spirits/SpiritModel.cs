/*
 * Builds one template per element for a spirit that is held in the hand, flies as a bullet and
 * bursts where it hits, and orders a pool for each. Build first creates the Spirit with its bullet
 * and hit objects, then the SpiritVisuals that refers to them, and last the state machine, which
 * needs both. In flight the machine waits for a contact or for FADE_OUT; a contact leads through
 * Hit and Linger to End, where the spirit is destroyed. Colours, meshes and basic particle systems
 * come from SpiritElement.
 */
namespace Content;

/// <summary>Templates and pools for the spirits of the three elements.</summary>
public static class SpiritModel
{
    /// <summary>Slightly larger than the spirit's look-ahead sphere cast, so that the collider touches what the cast stops at.</summary>
    const float Radius = 0.05f;

    const float BurstMetres = 2.2f;
    /// <summary>
    /// The f matters: 1 / 3 in integers would be 0.
    /// </summary>
    const float BurstSeconds = 1 / 3f;

    /// <summary>How long the spirit outlives its hit, to let the sparks finish.</summary>
    const float LingerSeconds = 1;

    /// <summary>
    /// BuildPools casts the position in this array back to the type, so the enum's values must run
    /// from 0 without gaps.
    /// </summary>
    static readonly Template[] Templates =
        [.. Enum.GetValues<Spirit.SpiritType>().Select(e => new Template($"Spirit{e}", o => Build(o, e)))];

    /// <summary>Required by every map that has chargers.</summary>
    public static SpiritPoolManager BuildPools(SceneObject o) => o.Add(new SpiritPoolManager
    {
        _PoolOrders =
            [.. Templates.Select((t, i) => new SpiritPoolManager.SpiritOrder((Spirit.SpiritType)i, t, PoolCount: 4, MaxInvokedCount: 3))],
    });

    static void Build(SceneObject o, Spirit.SpiritType type)
    {
        var element = SpiritElement.Of(type);
        o.Layer = Const.LayerSpirit;
        // Rotation is frozen so that a contact cannot make the spirit tumble.
        o.Add(new Body { UseGravity = false, Mass = 0.01f, Freeze = Freeze.Rotation });
        var collider = o.Add(new SphereCollider { Radius = Radius });
        var spirit = o.Add<Spirit>(s =>
        {
            s._Type = type;
            s._Colliders = [collider];
            s._BulletLv1State = o.Child("Lv1", b => BuildBullet(b, element, isStrong: false));
            s._BulletLv2State = o.Child("Lv2", b => BuildBullet(b, element, isStrong: true));
            s._InvokeState = o.Child("Hit", h => BuildHit(h, element, type));
            // Gathered after both bullets are built, since the trails are on them.
            s._TrailRenderers = [.. o.GetAll<TrailRenderer>()];
            s._ReleaseController = o.Add(new SpiritReleaseController { _Spirit = s, _PushForce = 40, _Duration = 0.02f });
        });
        var look = o.Add(new SpiritVisuals
        {
            Spirit = spirit,
            Held = o.Child("Held", h => AddForm(h, element, isStrong: false, 0.072f)).Transform,
            StrongHeld = o.Child("StrongHeld", h => AddForm(h, element, isStrong: true, 0.1f)).Transform,
            HitEffects = [.. spirit._InvokeState!.GetAll<ParticleSystem>()],
            Bullets = [spirit._BulletLv1State!.Transform, spirit._BulletLv2State!.Transform],
        });
        spirit._Fsm = o.Add<StateMachine>(m => BuildStateMachine(m, spirit._InvokeState!, look));
    }

    static void BuildStateMachine(StateMachine m, SceneObject hit, SpiritVisuals look)
    {
        // Stays off until something enables it, so a spirit does not react to contacts before
        // then.
        m.Enabled = false;
        // The second event also listens for lasting contact, so a spirit that already touches
        // something when Fly begins still hits.
        m.State("Fly",
            new AdvancedCollisionEvent { SendEvent = "HIT" },
            new AdvancedCollisionEvent { Collision = ContactKind.Stay, SendEvent = "HIT" })
            .On("HIT", "Hit").On("FADE_OUT", "Fade");
        // The hit object is switched on, scaled and stored before the spirit is invoked. If that
        // is suppressed, the machine goes straight to End and skips the wait.
        m.State("Hit",
            new ActivateObject { Object = hit },
            new Call(look.ScaleHitEffects),
            new SetValue<SceneObject?> { Variable = m.Var<SceneObject?>("InvokedObject"), Value = hit },
            new InvokeSpirit { PostInvokeSuppressedEvent = "SUPPRESSED" }).Then("Linger").On("SUPPRESSED", "End");
        // One second outlasts the burst of a third of a second and the sparks, which live 0.7 at
        // most.
        m.State("Linger", new WaitTime { Seconds = LingerSeconds }).Then("End");
        m.State("End", new DestroySpirit());
        // Has no way out: the machine remains here after starting the fade.
        m.State("Fade", new Call(look.Fade));
    }

    /// <summary>
    /// The size goes on the child, which leaves the parent's own scale free. The halo sits on the
    /// parent, so it takes its size as a number: 0.072 gives 0.288.
    /// </summary>
    static void AddForm(SceneObject o, SpiritElement element, bool isStrong, float size)
    {
        o.Child("Form", f =>
        {
            f.Transform.LocalScale = new Vector3(size);
            f.AddShadowlessMesh(isStrong ? element.StrongForm : element.Form, SpiritElement.Shine);
        });
        element.AddHalo(o, size * 4);
    }

    /// <summary>The projectile: the element's mesh with its tips pointing backwards, and a trail.</summary>
    static void BuildBullet(SceneObject o, SpiritElement element, bool isStrong)
    {
        o.SetActive(false);
        var size = isStrong ? 0.2f : 0.11f;
        o.Child("Body", b =>
        {
            b.Transform.LocalRotation = Maths.Euler(-90, 0, 0);
            // Turns about the body's own y axis, which the tilt above has laid along the line of
            // flight, so the bullet spins like a drill: 900 degrees a second are 2.5 turns.
            b.Add(new ConstantRotation { DegreesPerSecond = new Vector3(0, isStrong ? 900 : 300, 0) });
            AddForm(b, element, isStrong, size);
        });
        // Sits beside the spinning body, not on it. A strong bullet's trail starts 0.2 * 1.5 = 0.3
        // wide and tapers to nothing.
        o.Add(new TrailRenderer
        {
            Life = isStrong ? 0.32f : 0.2f,
            Width = size * 1.5f,
            Materials = [EffectMaterials.Ribbon],
            WidthCurve = Curve.Linear(0, 1, 1, 0),
            Colors = new Gradient((0, element.Color)),
        });
        if (isStrong) element.AddSparks(o.Child("Sparks")).Scatter(rate: 60, life: 0.35f, speed: 0.8f, size: 0.09f);
    }

    /// <summary>The impact effect: a burst in the element's form, and sparks.</summary>
    static void BuildHit(SceneObject o, SpiritElement element, Spirit.SpiritType type)
    {
        o.SetActive(false);
        var material = EffectMaterials.Transparent("HitBurst", Color.White);
        material.Values.Set("Element", (int)type);
        // Reuses the halo for its single, non-looping particle, and replaces the material, the
        // faint colour and the practically endless life.
        var burst = element.AddHalo(o.Child("Burst"), BurstMetres);
        burst.Materials = [material];
        burst.Color = element.Color;
        burst.Life = new Vector2(BurstSeconds);
        var sparks = element.AddSparks(o.Child("Sparks"));
        // A rate of 0 leaves only the burst of 20 set below, thrown out once.
        sparks.Scatter(rate: 0, life: 0.7f, speed: 6, size: 0.24f);
        sparks.Burst = 20;
        sparks.Loops = false;
        sparks.Drag = 4;
        sparks.Force = Physics.Gravity * 0.5f;
    }

    /// <summary>
    /// Each value given is the upper limit and half of it the lower: a life of 0.7 yields 0.35 to
    /// 0.7. The rate is used as it is.
    /// </summary>
    static void Scatter(this ParticleSystem particles, float rate, float life, float speed, float size)
    {
        particles.Shape = EmitterShape.Sphere;
        particles.Extent = new Vector3(0.05f);
        particles.Rate = rate;
        particles.Life = new(life / 2, life);
        particles.Speed = new(speed / 2, speed);
        particles.Size = new(size / 2, size);
    }
}
