namespace Content;

/// <summary>
/// The Kirin's floating blocks and their explosion. A block's pivot is its lower tip, so that a thrown one lands where it was aimed.
/// </summary>
static class KirinSpotModel
{
    public const float Height = 1.5f, Radius = 2;
    public const float BlastRadius = 2.6f;

    const string Controlled = "Controlled";

    static readonly Material Stone = new("KirinSpot", Color.White) { Shader = "KirinSpot" };
    static readonly AnimatorController Controller = MakeController();

    /// <summary>Adds a spot by the point on which the Kirin stands, facing along the yaw.</summary>
    public static BossKirinSpot Build(Kit kit, Vector3 stand, float yaw, bool isHidden = false, bool isLost = false)
    {
        var o = kit.Put(isHidden ? "HiddenSpot" : "Spot", stand, yaw);
        var spot = o.Add(new BossKirinSpot
        {
            IsHidden = isHidden,
            _HoldOnStart = !isLost,
            _BombColliderActiveTime = 0.3f,
            StandLocator = o.Transform,
            _SpotRoot = o.Child("Root", r => r.Transform.LocalPosition = -Vector3.UnitY * Height),
            _CollapseEffect = o.Child("Collapse", c => c.SetActive(false)),
        });
        AddRubble(spot._CollapseEffect, kit.Palette, speed: 5);
        BuildBlock(kit, spot, spot._SpotRoot.Child("Block"));
        spot._HolderFSM = BuildHolder(kit, spot._SpotRoot.Child("Holder"), startsOn: !isLost);
        return spot;
    }

    public static Template Explosion(Palette palette) => new("SpotExplosion", o =>
    {
        o.Layer = Const.LayerBossBullet;
        AddRubble(o, palette, speed: 12);
        ScrapEffects.AddBurst(o.Child("Sparks"), BulletModel.Hostile, count: 36, speed: 4 * BlastRadius, size: 0.7f).PlaysOnEnable = true;
        o.Add(new BossKirinSpotExplosion
        {
            _BombCollider = o.Add(new SphereCollider { Radius = BlastRadius, IsTrigger = true, Enabled = false }),
        });
    });

    static void BuildBlock(Kit kit, BossKirinSpot spot, SceneObject o)
    {
        // On this layer it meets walls and spirits, but doesn't shove the fetters.
        o.Layer = Const.LayerBoss;
        o.Tag = Const.TagPointable;
        var center = Vector3.UnitY * Height / 2;
        o.Add(new BoxCollider { Center = center, Size = new Vector3(1.6f * Radius, Height, 1.6f * Radius) });
        var body = o.Add(new Body { IsKinematic = true });
        spot.Grabbable = o.Add(new Grabbable { _Rigidbody = body, _IsHandleBreakOnCollision = false });
        MagnetTuning.Tune(spot.Grabbable);
        // The block keeps to its path however the tether strains.
        foreach (var tether in new[] { spot.Grabbable._TetherOnGrabParams, spot.Grabbable._Lv2TetherOnGrabParams })
            tether.HandBreakForce = tether.TargetBreakForce = tether.TargetBreakTorque = float.PositiveInfinity;
        spot._SpotCollisionEventDispatcher = o.Add<CollisionEventDispatcher>();
        spot._SoundAgent = o.Add<SoundAgent>();
        spot.CenterLocator = o.Child("Center", c => c.Transform.LocalPosition = center).Transform;

        var bullet = o.Child("Bullet", b => b.Layer = Const.LayerBossBullet);
        spot._BulletCollider = Kit.AddTriggerBox(bullet, center, new Vector3(1.4f * Radius, Height + 0.4f, 1.4f * Radius));
        spot._BulletTriggerEventDispatcher = bullet.Add<TriggerEventDispatcher>();

        var animator = spot._Animator = o.Child("Model").Add<Animator>();
        var mesh = kit.SharedMesh("KirinSpot", m => AddBlock(m, kit.Palette));
        var renderer = spot._MeshRenderer = animator.Bone("Block").Object.Add(new MeshRenderer { Mesh = mesh, Materials = [Stone] });
        animator.Controller = Controller;
        o.Add(new AnimatorReader(animator, Controlled, amount => renderer.Values.Set("_Controlled", amount)));
        o.Add(new HideAroundEyes(renderer));
        o.Add(new DesktopAssists(spot, o.Add(new AimAssist { _MaxAngle = 12, Enabled = false }), o.Add(new TugAssist { Enabled = false })));
    }

    static void AddBlock(MeshBuilder m, Palette palette)
    {
        // Dark and red, unlike the isles behind it.
        m.Paint(Palette.Ink * 1.5f).Lathe(8, new(0, 0), new(0.7f, 0.2f), new(1.55f, 0.7f), new(1.75f, 0.95f));
        m.Paint(Palette.Red, glow: 0.2f).At(0, 0.9f, 0).Prism(8, Radius - 0.08f, 0.3f, 0.04f);
        m.Paint(palette.Stone).At(0, 1.2f, 0).Prism(8, Radius, Height - 1.2f, 0.08f);
        m.Paint(Palette.Gold);
        for (var yaw = 0; yaw < 360; yaw += 45)
        {
            m.At(Maths.Polar(yaw, Radius - 0.08f, 1.05f)).Sphere(0.15f, 5);
        }
    }

    /// <summary>A ring of light that carries the resting block.</summary>
    static StateMachine BuildHolder(Kit kit, SceneObject o, bool startsOn)
    {
        var ring = o.Child("Ring", r => r.SetActive(startsOn));
        kit.AddEmissiveMesh(ring, "KirinSpotHolder", m =>
            SpiritShapes.AddRing(SpiritShapes.AddRing(m.At(0, 0.15f, 0), 1.6f, 0.2f, 0.14f, 8).At(0, -0.3f, 0), 0.8f, 0.16f, 0.12f, 8));
        return o.Add<StateMachine>(m =>
        {
            m.State("Initial");
            m.State("Off", new ActivateObject { Object = ring, Active = false });
            m.State("On", new ActivateObject { Object = ring });
            m.On("ON", "On").On("OFF", "Off");
        });
    }

    /// <summary>Lumps of the block, which play when the object is activated and deactivate it when they are gone.</summary>
    static void AddRubble(SceneObject o, Palette palette, float speed)
    {
        var rubble = ScrapEffects.AddBurst(o, palette.Stone, count: 30, speed, size: 1.1f);
        rubble.PlaysOnEnable = true;
        rubble.Extent = new Vector3(Radius * 0.7f);
        rubble.Force = Physics.Gravity;
        o.Add(new InactiveOnParticleSystemStopped { _Target = o });
    }

    static AnimatorController MakeController()
    {
        var controller = new AnimatorController("KirinSpot").Curves(Controlled)
            .Triggers("SwitchToControlled", "SwitchToNormal", "FadeToControlled", "FadeToNormal");
        var layer = controller.Layer("Base Layer");
        layer.State("normal", new AnimationClip(1, p => p.SetCurve(Controlled, 0)).Looping());
        layer.State("controlled", new AnimationClip(2, p =>
        {
            p.SetCurve(Controlled, 1);
            p.Rotate("Block", 5 * p.Wave(periods: 3), 14 * p.Wave(), 5 * p.Wave(periods: 2));
        }).Looping());
        layer.AnyState.To("controlled").When("SwitchToControlled").Over(0).To("normal").When("SwitchToNormal").Over(0)
            .To("controlled").When("FadeToControlled").Over(0.5f).To("normal").When("FadeToNormal").Over(0.5f);
        return controller;
    }

    /// <summary>Hides the block while it passes through the player, who would see nothing but its inside.</summary>
    sealed class HideAroundEyes(Renderer block) : Component
    {
        const float MarginMetres = 0.1f;

        protected override void LateStep()
        {
            var eyes = Transform.PointToLocal(Player.Instance.FaceTransform!.Position);
            var isInside = eyes.Y > -MarginMetres && eyes.Y < Height + MarginMetres && eyes.Flat().Length() < Radius + MarginMetres;
            block.Enabled = !isInside;
        }
    }

    /// <summary>Helps a mouse to catch the block and to tear it loose, for as long as that is possible.</summary>
    sealed class DesktopAssists(BossKirinSpot spot, AimAssist aim, TugAssist tug) : Component
    {
        protected override void LateStep()
        {
            aim.Enabled = tug.Enabled = spot.CanUnlink && Player.Instance.RightHandDevice.Has(HandDevice.Functions.Magnet);
            aim.Lead = spot.LastBulletDirection * (spot.LastBulletSpeed * Clock.Step);
            tug.Direction = spot.LastBulletDirection;
        }
    }
}
