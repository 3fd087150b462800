using static Content.ScrapEffects;
using static Content.RivalModel;

namespace Content;

/// <summary>The effects and damage volumes of the Rival's own attacks.</summary>
static class RivalEffects
{
    /// <summary>The reach of the slash after a warp, all round him.</summary>
    public const float WarpSlashRadius = 4.6f;

    static readonly Mesh Crescent = MakeCrescent(degrees: 150);
    static readonly Mesh Sweep = MakeCrescent(degrees: 320);
    static readonly AnimatorController Swipe = BuildSwipeController();

    public static void Build(BossRival rival)
    {
        var o = rival.Object;
        var center = rival.BodyCenterTransform.Object;
        var muzzle = o.Child("Muzzle");
        rival._BulletLaunch = muzzle.Transform;
        rival._ChargeEffectParticle = AddCharge(muzzle, radius: 1.6f, seconds: 2.6f);

        rival.SwordSlashEffect = BuildSwipe(center.Child("SwordSlash"), Crescent, new Vector3(0, 0, -90), size: 4);
        BuildShockwave(rival, o.Child("Shockwave"));
        BuildWarp(rival);
        rival._FormChangeEffect = BuildFormChange(center.Child("FormChange"));

        var weakPoint = BuildWeakPoint(o.Child("WeakPoint"), rival._WeakSpiritType);
        rival._ParentOrderList =
        [
            new(muzzle.Transform, FigureSide.Left.Weapon),
            new(weakPoint.Transform, FigureBones.Torso, new Vector3(0, 0.06f, 0.2f)),
        ];
        center.Child("Light", l => l.Transform.LocalPosition = new(0, 0.5f, SphereRadius))
            .Add(new PointLight { Color = Color.Hex("#C9D8FF"), Range = 9, Intensity = 0.5f });
        AfterImages.Add(rival.Object.Child("AfterImages"), Color.Hex("#C9D8FF"), rival.Animator.Get<ModelRenderer>()!);
        o.Add(new RivalVisuals
        {
            Rival = rival,
            Figure = rival.Animator.Get<ModelRenderer>()!,
            WeakPoint = weakPoint,
            Warning = o.Child("WarpWarning", w => WarningCircle.Build(w, BulletModel.Hostile).SetRadius(WarpSlashRadius)),
        });
    }

    /// <summary>The attack tilts the root downwards; the blade below it stands upright again and cuts along the floor.</summary>
    static void BuildShockwave(BossRival rival, SceneObject o)
    {
        const float Height = 5;
        o.SetActive(false);
        o.Add(new Body { IsKinematic = true });
        o.Add<RivalShockwave>();
        var blade = o.Child("Blade", b => b.Transform.LocalRotation = Maths.Euler(-30, 0, 0));
        blade.Layer = Const.LayerBossBullet;
        Kit.AddTriggerBox(blade, new Vector3(0, Height / 2 - CenterHeight, 0), new Vector3(0.8f, Height, 1));
        blade.Child("Look", look =>
        {
            look.Transform.LocalPose = new Pose(new(0, Height / 2 - CenterHeight, -2), Maths.Euler(0, 0, 90));
            look.Transform.LocalScale = new Vector3(2.7f, 7, 2.7f);
            look.AddShadowlessMesh(Crescent, SpiritElement.Shine);
        });
        AddStream(blade.Child("Sparks", s => s.Transform.LocalPosition = new(0, 0.2f - CenterHeight, 0)), BulletModel.Hostile,
            rate: 60, capacity: 60, speed: 5, size: 0.5f);
        rival.SwordShockwave = o;
        rival.SwordShockwaveEventDispatcher = blade.Add<TriggerEventDispatcher>();
    }

    static void BuildWarp(BossRival rival)
    {
        var waist = rival.Object.Child("Waist", w => w.Transform.LocalPosition = Vector3.UnitY * 1.2f);
        rival.WarpSlashEffect = BuildSwipe(waist.Child("WarpSlash"), Sweep, default, WarpSlashRadius);

        var volume = waist.Child("WarpDamage", v => v.SetActive(false));
        volume.Layer = Const.LayerBossBullet;
        // Whoever stands just outside the warning is not hit.
        volume.Add(new SphereCollider { Radius = WarpSlashRadius - 0.4f, IsTrigger = true });
        rival.WarpAttackEventDispatcher = volume.Add<TriggerEventDispatcher>();

        var trail = rival.Object.Child("WarpTrail", t => t.SetActive(false));
        var scraps = AddBurst(trail, Palette.Paper, count: 70, speed: 2, size: 0.35f);
        scraps.PlaysOnEnable = true;
        trail.Add<InactiveOnParticleSystemStopped>();
        rival.WarpTrailEffect = trail.Add(new BossRivalWarpTrail { _TrailParticle = scraps });
    }

    /// <summary>An inactive arc that sweeps round its y axis and thins away whenever it is activated.</summary>
    static SceneObject BuildSwipe(SceneObject o, Mesh arc, Vector3 euler, float size)
    {
        o.SetActive(false);
        o.Transform.LocalEuler = euler;
        o.Transform.LocalScale = new Vector3(size);
        var animator = o.Add<Animator>();
        animator.Bone("Arc").Object.AddShadowlessMesh(arc, SpiritElement.Shine);
        animator.Controller = Swipe;
        return o;
    }

    /// <summary>The strong form of his weak element, which burns at his chest while he is down.</summary>
    static SceneObject BuildWeakPoint(SceneObject o, Spirit.SpiritType type)
    {
        var element = SpiritElement.Of(type);
        o.SetActive(false);
        var flame = o.Child("Flame", f => f.Transform.LocalScale = new Vector3(1.1f));
        flame.AddShadowlessMesh(element.StrongForm, SpiritElement.Shine);
        flame.Add(new ConstantRotation { DegreesPerSecond = new Vector3(0, 140, 0) });
        element.AddHalo(o.Child("Halo"), size: 6);
        o.Child("Light", l => l.Transform.LocalPosition = Vector3.UnitZ).Add(new PointLight { Color = element.Color, Range = 9 });
        return o;
    }

    /// <summary>The kiln's fire, which swallows him.</summary>
    static SceneObject BuildFormChange(SceneObject o)
    {
        o.SetActive(false);
        var flames = AddBurst(o, Color.Hex("#FFE9B0"), count: 60, speed: 5, size: 1.5f);
        flames.PlaysOnEnable = true;
        flames.Capacity = 200;
        flames.Rate = 120;
        flames.Duration = 3;
        flames.Extent = new Vector3(1.6f, 2.4f, 1.6f);
        flames.Force = Vector3.UnitY * 12;
        return o;
    }

    /// <summary>A flat sickle of radius 1 around the y axis, thickest at +z, with a pale cutting edge.</summary>
    static Mesh MakeCrescent(float degrees)
    {
        const int Segments = 20;
        return new MeshBuilder().Paint(BulletModel.Hostile, glow: 1).Loft(Rings(outer: 0.97f, width: 0.3f, thickness: 0.05f))
            .Paint(Color.White, glow: 1).Loft(Rings(outer: 1.02f, width: 0.1f, thickness: 0.025f)).Build("Crescent");

        Vector3[][] Rings(float outer, float width, float thickness) => [.. Enumerable.Range(0, Segments + 1).Select(i =>
        {
            var swell = MathF.Sin(MathF.PI * i / Segments);
            var outwards = Maths.Euler(0, degrees * ((float)i / Segments - 0.5f), 0).Forward();
            var middle = outwards * (outer - width * swell / 2);
            var up = Vector3.UnitY * thickness * swell;
            return new[] { middle + up, outwards * (outer - width * swell), middle - up, outwards * outer };
        })];
    }

    static AnimatorController BuildSwipeController()
    {
        var controller = new AnimatorController("Swipe");
        controller.Layer("Base Layer").State("swipe", new AnimationClip(0.45f, p =>
        {
            var t = Maths.Clamp01(p.Phase);
            p.Rotate("Arc", 0, Easing.EaseOutCubic(-80, 30, t));
            p.Scale("Arc", t < 1 ? new Vector3(1, 1 - t, 1) : Vector3.Zero);
        }));
        return controller;
    }
}
