namespace Content;

/// <summary>The arm that bursts from the ground below the fetters, with its warning circle.</summary>
static class DragonArmModel
{
    public const float GrabRadius = 1.2f;

    const int TalonCount = 4;
    const float WarningSeconds = 5;

    static readonly NameHash[] Talons = BoneNames.Numbered("Talon", TalonCount);
    static readonly AnimatorController Controller = BuildController();

    public static BossDragonArm Build(SceneObject o, Palette palette)
    {
        o.SetActive(false);
        var animator = o.Add<Animator>();
        var renderer = o.Add(new ModelRenderer { Materials = [BossBuilder.Skin] });
        var palm = animator.Bone("Palm");
        AddPart(palm, m =>
        {
            m.Paint(Palette.Red).At(0, -0.9f, 0).Lathe(8, new(0.6f, 0), new(1, 0.6f), new(0.8f, 0.9f));
            for (var i = 0; i < 4; i++) DragonBody.AddSegment(m.From(new(0, -1.3f - 0.85f * i, 0)), 0.75f, hasFin: false);
        });
        for (var i = 0; i < TalonCount; i++)
        {
            var outwards = Maths.Euler(0, i * 360f / TalonCount, 0);
            AddPart(animator.Bone($"Talon{i}", palm, outwards.Rotate(new(0, -0.2f, 0.85f)), outwards * Maths.Euler(-90, 0, 0)),
                m => DragonBody.AddTalon(m.At(0, 0, 0, new Vector3(0, 0, 180)), 2.3f));
        }
        animator.Controller = Controller;

        var grab = o.Child("Grab", g => g.Layer = Const.LayerBossBullet);
        var alert = o.Child("Alert");
        WarningCircle.Build(alert.Child("Circle"), BulletModel.Hostile).SetRadius(GrabRadius + 0.4f);
        alert.Child("Threat", t => t.Transform.LocalPosition = Vector3.UnitY).Add(BossBuilder.AttackThreat(distance: 4));
        AddEruption(alert.Child("Dust"), BulletModel.Hostile, radius: 1.2f);
        var ground = o.Child("Ground");
        AddEruption(ground, palette.Clay, radius: 2.5f);
        var snap = ScrapEffects.AddBurst(palm.Object.Child("Snap"), BulletModel.Hostile, count: 24, speed: 7, size: 0.4f);
        return o.Add(new BossDragonArm
        {
            _Animator = animator,
            _AnimationEventListener = o.Add<AnimationEventListener>(),
            _PredationFettersLocator = palm,
            _FettersLocalOffset = default,
            _ArmCollider = palm.Object.Child("Collider", c => c.Layer = Const.LayerBoss)
                .Add(new CapsuleCollider { Center = new(0, -2, 0), Radius = 0.75f, Height = 4 }),
            _PredationTrigger =
                grab.Add(new CapsuleCollider { Center = Vector3.UnitY, Radius = GrabRadius, Height = 4.5f, IsTrigger = true }),
            _PredationTriggerDispatcher = grab.Add<TriggerEventDispatcher>(),
            _AlertEffect = alert.Add<EffectController>(),
            _AlertTime = WarningSeconds,
            _GroundEffect = ground.Add(new EffectController { _UserEvents = [() => snap.Play()] }),
        });

        void AddPart(Transform bone, Action<MeshBuilder> shape) =>
            renderer.Parts.Add(new ModelPart(new MeshBuilder().Vary(0.05f).With(shape).Build(bone.Object.Name), bone));
    }

    /// <summary>Scraps that keep flying from the ground while the object is active.</summary>
    public static void AddEruption(SceneObject o, Color color, float radius)
    {
        var dust = ScrapEffects.AddDust(o, color, radius);
        dust.PlaysOnEnable = dust.Loops = true;
        dust.Burst = 0;
        dust.Rate = 50;
        dust.Force = Vector3.UnitY * 6;
    }

    static AnimatorController BuildController()
    {
        var height = Curve.Through((0, 0), (0.3f, 2.2f), (0.8f, 2.6f), (1.3f, 2.4f), (2, -2.4f));
        // The talons open above her head, so that they don't seem to reach beyond the warning circle.
        var spread = Curve.Through((0, 4), (0.25f, 10), (0.55f, 62), (0.8f, 2), (2, 0));
        var controller = new AnimatorController("DragonArm").Triggers("Eat");
        var layer = controller.Layer("Base Layer");
        layer.State("hidden", new AnimationClip(1, p => p.Scale("Palm", 0))).To("eat").When("Eat").Over(0);
        layer.State("eat", new AnimationClip(2, p =>
        {
            p.Translate("Palm", 0, height.At(p.Time), 0);
            p.Rotate("Palm", 0, 40 * p.Time);
            foreach (var talon in Talons) p.Rotate(talon, spread.At(p.Time));
        }).WithEvent("Attack", 0.8f).WithEvent("EffectOff", 1.6f)).To("hidden").Over(0);
        return controller;
    }
}
