/*
 * Builds a lightning rod: a solid mast with an orb low enough to point at, and a tip object that
 * carries the reflector and starts inactive. Both LightningRod overloads end in Build, which lets
 * AddReflector complete the settings the caller chose. Pulling the trigger on the lever activates
 * the tip, and that one switch drives the rest: it wakes the reflector and the sparks, and
 * RaisedWhileActive tells the animator to open the crown. When the tip goes inactive again, the
 * crown closes and the lever can be used once more.
 */
using Game.Effect;
using static Content.GimmickParts;
using static Content.Kit;
using static Game.LightningReflector;

namespace Content;

public static class LightningRodPiece
{
    /// <summary>
    /// The collider, crown, shaft, gold point and reflector are all placed from this height, so
    /// changing it moves them together.
    /// </summary>
    public const float Height = 5.2f;

    /// <summary>
    /// Shared by the orb's collider and its mesh, so that the hand points at what the player sees.
    /// </summary>
    const float OrbHeight = 1.9f;

    /// <summary>
    /// One controller serves all rods. Its clips find bones by name, so Crown and Prong0 to Prong2
    /// must stay the same in Build and MakeController.
    /// </summary>
    static readonly AnimatorController Controller = MakeController();

    /// <summary>A rod that drains the posts when a hand points at it and pulls the trigger.</summary>
    public static SceneObject LightningRod(this Kit kit, Vector3 at, params SceneObject[] posts) => Build(kit, at, new LightningReflector
    {
        _CollectTarget = CollectTargets.ElectricDischarger,
        _CollectableDischargers = Array.ConvertAll(posts, post => post.Get<ElectricDischarger>()!),
        _ActiveTime = 1,
    });

    /// <summary>A rod with settings of its own, such as one that returns the Tiger's lightning.</summary>
    public static SceneObject LightningRod(this Kit kit, Vector3 at, LightningReflector reflector) => Build(kit, at, reflector);

    /// <summary>Completes a reflector with its anchor, bolt and effects, on an object that is left inactive.</summary>
    public static LightningReflector AddReflector(SceneObject o, LightningReflector reflector)
    {
        const float HitSeconds = 1;
        // The object goes inactive before anything is added, and nothing here wakes it again.
        // Whoever wants the reflector to work activates the object, as the lever in Build does.
        o.SetActive(false);
        reflector._ChargeAnchor = o.Add(new LightningEffectAnchor { _EmitterSize1D = 0.1f });
        reflector._ThunderController = Thunder.Build(o.Child("Thunder"));
        reflector._ChargeEffect = o.Child("Charge", charge =>
        {
            // Particles, light and hum share this object, so activating it starts the whole
            // effect, the particles by way of PlaysOnEnable.
            charge.SetActive(false);
            ScrapEffects.AddCharge(charge, radius: 2.2f, seconds: 4).Color = Lightning.Violet;
            charge.Get<ParticleSystem>()!.PlaysOnEnable = true;
            charge.Add(new PointLight { Color = Lightning.Violet, Range = 12 });
            charge.Add<StateMachine>(m => m.State("Hum", PlaySound(charge, "SE_MAP_ROD_CHARGE")));
        });
        var cast = reflector._CastEffect = ThunderStrike.BuildBurst(o.Child("Cast"), radius: 1.2f);
        cast.Add<StateMachine>(m => m.State("Crack", PlaySound(cast, "SE_THUNDER_STRIKE")));
        reflector._HitEffect = ScrapEffects.HideAfter(ThunderStrike.BuildBurst(o.Child("Hit"), radius: 4), HitSeconds);
        return o.Add(reflector);
    }

    static SceneObject Build(Kit kit, Vector3 at, LightningReflector reflector) => kit.Put("LightningRod", at, 0, o =>
    {
        o.Layer = Const.LayerPointable;
        o.Add(new CapsuleCollider { Center = new Vector3(0, Height / 2, 0), Radius = 0.3f, Height = Height });
        // The radius is slightly larger than the 0.42 of the visible orb.
        o.Add(new SphereCollider { Center = new Vector3(0, OrbHeight, 0), Radius = 0.44f });
        AddSolidBox(o, new Vector3(0, 0.58f, 0), new Vector3(0.95f, 1.16f, 0.95f));
        o.Add(new NavObstacle { Radius = 0.7f });
        kit.AddStaticMesh(o, m => AddMast(m, kit.Palette));

        var animator = o.Add<Animator>();
        var crown = animator.Bone("Crown", at: new Vector3(0, Height - 1.6f, 0));
        var prongs = o.Add(new ModelRenderer { Materials = [Surfaces.Glossy] });
        var prong =
            kit.SharedMesh("RodProng", m => m.Paint(Palette.Gold, 0.2f).Tube([default, new(0, 0.5f, 0.3f), new(0, 1.1f, 0.3f)], 0.07f, 4)
            .At(0, 1.05f, 0.3f).Cone(4, 0.14f, 0.7f));
        // The three prongs share one mesh and differ by their bones, turned 0, 120 and 240
        // degrees. As children of the crown bone they follow its lift, spin and scale.
        for (var i = 0; i < 3; i++)
            prongs.Parts.Add(new ModelPart(prong, animator.Bone($"Prong{i}", crown, rotation: Maths.Euler(0, i * 120, 0))));
        var orb = o.Child("Orb", b => b.Transform.LocalPosition = new Vector3(0, OrbHeight, 0));
        AnimateEmission(animator, kit.AddEmissiveMesh(orb, "RodOrb", m => m.Sphere(0.42f, 8)));
        animator.Controller = Controller;

        var tip = o.Child("Tip", t => t.Transform.LocalPosition = new Vector3(0, Height, 0));
        // AddReflector switches the tip off, so the sparks and RaisedWhileActive, added
        // afterwards, stay idle until the lever activates it.
        AddReflector(tip, reflector);
        ThunderStrike.AddSparks(tip.Child("Sparks"), radius: 0.7f);
        tip.Add(new RaisedWhileActive(animator));
        o.Add<Lever>(trigger =>
        {
            trigger._OnActivate = () => tip.SetActive(true);
            // A boss's lightning may still come while the rod is raised. A post has to be charged already.
            var posts = reflector._CollectableDischargers;
            // Without posts a lowered rod can be raised at any time. With two posts, one that is
            // discharging is enough; if neither is, the pull is refused with NoLightning. The
            // array is captured when the rod is built, so giving the reflector another one later
            // does not change this check.
            trigger._CanActivate = () => !tip.Active && (posts.Length == 0 || Array.Exists(posts, static post => post.IsDischarging));
            trigger._Refusal = () => tip.Active ? ClickRefusal.None : ClickRefusal.NoLightning;
            trigger.PointerEffectType = HandDeviceControlAction.PointerEffectType.AimWarpStone;
            ReactToPointer(trigger, animator);
        });
    });

    static void AddMast(MeshBuilder m, Palette palette)
    {
        m.Paper(palette.Stone * 1.2f).Prism(6, 0.85f, 0.35f, 0.06f).At(0, 0.35f, 0).Prism(6, 0.55f, 0.8f, 0.05f, top: 0.6f);
        // The shaft starts at 1 m and is 5.2 - 2.2 = 3 m long. It ends at 4 m, inside the gold
        // cone that runs from 3.5 m to the top.
        m.Lacquer(Palette.Ink).At(0, 1, 0).Prism(6, 0.11f, Height - 2.2f, top: 0.7f);
        // The discs narrow with height: 0.42 m in radius at 1.25 m, but 0.26 m at 3.2 m.
        foreach (var y in new[] { 1.25f, 2.5f, 2.85f, 3.2f })
            m.Lacquer(Palette.Paper).At(0, y, 0).Lathe(8, new(0.1f, -0.06f), new(0.52f - 0.08f * y, 0), new(0.1f, 0.16f));
        m.Lacquer(Palette.Gold).At(0, Height - 1.7f, 0).Cone(4, 0.13f, 1.7f);
    }

    static AnimatorController MakeController()
    {
        NameHash[] prongs = ["Prong0", "Prong1", "Prong2"];
        var controller = new AnimatorController("LightningRod").Bools("Active").Ints("PointEmissionState")
            .Curves(AnimatedEmission.CurveName);
        var crown = controller.Layer("Crown");
        // An empty clip leaves the crown in its rest pose, so Closed needs no keys of its own.
        crown.State("Closed", new AnimationClip(1)).To("Open").When("Active").Over(0.15f);
        // The crown turns once in 1.2 s. It ends at 360 degrees, which looks the same as 0, so the
        // loop shows no jump.
        crown.State("Open", new AnimationClip(1.2f, p =>
        {
            p.Translate("Crown", 0, 0.5f, 0);
            p.Rotate("Crown", 0, 360 * p.Phase);
            p.Scale("Crown", 1.3f);
            for (var i = 0; i < prongs.Length; i++) p.Rotate(prongs[i], 42);
        }).Looping()).To("Closed").Unless("Active").Over(0.3f);
        // Each level holds a constant strength, and the PointEmissionState integer chooses between
        // them.
        AnimatedEmission.AddLayer(controller, "PointEmissionState", Shining(0.5f), Shining(0.75f), Shining(1));
        return controller;

        static AnimationClip Shining(float strength) =>
            new AnimationClip(1, p => p.SetCurve(AnimatedEmission.CurveName, strength)).Looping();
    }

    /// <summary>Opens the rod's crown for as long as its reflector works.</summary>
    sealed class RaisedWhileActive(Animator crown) : Component
    {
        protected override void OnEnable()
        {
            crown.SetBool("Active", true);
            BossSound.Play("SE_MAP_ROD_RAISE", Transform);
        }

        /// <summary>
        /// The lever never lowers the rod. The crown closes when the tip is deactivated, whoever
        /// does that.
        /// </summary>
        protected override void OnDisable() => crown.SetBool("Active", false);
    }
}
