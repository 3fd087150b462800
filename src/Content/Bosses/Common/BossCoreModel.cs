/*
 * Builds a boss's core as a scene object and keeps its look in step with the fight. AddCore
 * assembles the collider, spirit receiver, gem, cracking sprays and lights, then adds a
 * BossCoreGlow that works on them. The cores share one animator controller, whose clips scale and
 * turn named bones and write a single glow curve. BossCoreGlow reads that curve back in its late
 * step and turns it into gem colour, light and halo, so a clip decides brightness and the
 * component only applies it. Bone, state and trigger names are plain strings that must agree
 * between BuildGem, BuildController and BossCoreGlow.
 */
using static Game.Spirit;

namespace Content;

/// <summary>
/// A boss's core: a gem in its element's form. Closed, it is small and dull; open,
/// it spins in a wreath of rays and lights its surroundings.
/// </summary>
public static class BossCoreModel
{
    /// <summary>
    /// Must stay above Controller: static fields initialise in textual order, and BuildController
    /// reads this array.
    /// </summary>
    static readonly string[] Elements = Enum.GetNames<SpiritType>();
    static readonly AnimatorController Controller = BuildController();
    static readonly Mesh Gem = new MeshBuilder().Paint(Color.Hex("#FFF6D8"), glow: 1).Sphere(0.42f, 8).Build("Gem");
    static readonly Mesh Rays = MakeRays();

    /// <summary>
    /// Adds a closed core that faces along the bone's forward axis. Its collider is a sphere a little larger than the gem.
    /// </summary>
    public static BossCoreObject AddCore(this BossBuilder builder, Transform bone, Vector3 at, SpiritType element, int hitPoints,
        float radius = 1, bool takesWeakSpirits = false, string name = "Core")
    {
        var o = bone.Object.Child(name, c => c.Transform.LocalPosition = at);
        o.Layer = Const.LayerBoss;
        o.Tag = Const.TagPointable;
        // Only what hangs below Look is scaled by the radius. The collider, light, halo and sprays
        // sit beside it and multiply by the radius themselves.
        var look = o.Child("Look", l => l.Transform.LocalScale = new Vector3(radius));
        var animator = look.Add(new Animator { Controller = Controller });
        var gem = BuildGem(animator, takesWeakSpirits);
        var pointable = o.Add<WeaknessPointable>();
        pointable._StrongReactionSettings._Vibration = PointReactionSettings.VibrationType.WeakOnce;
        // The initialiser runs before the outer Add, so the receiver and collider are already on
        // the object when the core joins it. The collider bypasses BossBuilder.AddCollider and
        // thus stays out of the boss's _BodyColliders.
        var core = o.Add(new BossCoreObject
        {
            _BossBase = builder.Object.Get<BossBase>()!,
            _CoreHp = hitPoints,
            _WeakSpiritType = element,
            _CanDamageLv1Spirit = takesWeakSpirits,
            _SpiritCollisionCtr = BossBuilder.AddSpiritReceiver(o),
            _Collider = o.Add(new SphereCollider { Radius = radius * 1.2f }),
            _CoreAnimator = animator,
            _WeaknessPointable = pointable,
            _BreakEffect = BuildCracking(o.Child("Break"), radius, seconds: 4),
            _ShortBreakEffect = BuildCracking(o.Child("ShortBreak"), radius, seconds: 1),
            _RemoveEffectController = BossBuilder.AddDissolve(gem, scraps: null),
        });
        o.Add(new BossCoreGlow
        {
            Core = core,
            Gem = gem,
            Radius = radius,
            Light = o.Child("Light", l => l.Transform.LocalPosition = new Vector3(0, 0, 2 * radius))
                .Add(new PointLight { Range = 9 * radius }),
            Halo = SpiritElement.Of(element).AddHalo(o.Child("Halo", h => h.Transform.LocalPosition = Vector3.UnitZ * radius), size: 0),
            Burst = ScrapEffects.AddBurst(o.Child("Burst"), Color.White, count: 50, speed: 16 * radius, size: 0.7f * radius),
        });
        return core;
    }

    /// <summary>
    /// The element shapes hang below Heart and inherit its size and spin. Rays is a separate bone,
    /// so clips must size it themselves.
    /// </summary>
    static ModelRenderer BuildGem(Animator animator, bool takesWeakSpirits)
    {
        var renderer = animator.Object.Add(new ModelRenderer { Materials = [SpiritElement.Shine], CastsShadow = false });
        var heart = animator.Bone("Heart");
        renderer.Parts.Add(new ModelPart(Gem, heart));
        renderer.Parts.Add(new ModelPart(Rays, animator.Bone("Rays")));
        foreach (var type in Enum.GetValues<SpiritType>())
        {
            var element = SpiritElement.Of(type);
            renderer.Parts.Add(new ModelPart(takesWeakSpirits ? element.Form : element.StrongForm, animator.Bone($"{type}", heart)));
        }
        return renderer;
    }

    /// <summary>Scraps that spray from the core while it cracks.</summary>
    static SceneObject BuildCracking(SceneObject o, float radius, float seconds)
    {
        var spray = ScrapEffects.AddBurst(o, Palette.PaleGold, count: 12, speed: 9 * radius, size: 0.45f * radius);
        spray.PlaysOnEnable = true;
        spray.Capacity = 80;
        spray.Rate = 45;
        spray.Duration = seconds;
        return o;
    }

    static Mesh MakeRays()
    {
        const int Count = 12;
        var m = new MeshBuilder().Paint(Color.Hex("#FFF6D8"), glow: 1).At(0, 0, -0.15f, new Vector3(90, 0, 0)).Prism(Count, 1.05f, 0.04f);
        // Long and short rays alternate every 30 degrees, which needs an even Count; with an odd
        // one, two long rays would meet at the seam.
        for (var i = 0; i < Count; i++)
            m.Paint(i % 2 == 0 ? Color.Hex("#FFF6D8") : Color.Hex("#FFC765"), glow: 1).At(0, 0, 0, new Vector3(0, 0, i * 360f / Count))
                .Lathe(4, new(0, 0.95f), new(0.13f, 1.15f), new(0, i % 2 == 0 ? 1.9f : 1.5f));
        return m.Build("Rays");
    }

    static AnimatorController BuildController()
    {
        var controller = new AnimatorController("BossCore").Bools("Active").Floats("CoreHP").Curves(AnimatedEmission.CurveName)
            .Triggers(["Broken", .. Elements.Select(e => $"SetTo{e}")]);
        var layer = controller.Layer("Base Layer");
        layer.State("closed", new AnimationClip(8, p => Show(p, size: 0.7f, glow: 0)).Looping())
            .To("broken").When("Broken").To("open").When("Active").Over(0.3f);
        layer.State("open", new AnimationClip(3, p =>
            {
                // A damaged core beats harder, and a spent one flickers.
                var beat = (0.06f + 0.1f * (1 - p["CoreHP"])) * p.Wave(periods: 6);
                // CoreHP is used as a fraction: 1 gives the beat a factor of 0.06, 0.5 gives 0.11
                // and 0 gives 0.16. At 0 the glow drops the beat for a wave five times as fast.
                Show(p, size: 1.1f + beat, glow: p["CoreHP"] > 0 ? 1 + beat : 0.8f + 0.25f * p.Wave(periods: 30));
            }).Looping())
            .To("broken").When("Broken").Over(0.05f).To("closed").Unless("Active").Over(0.3f);
        // Has no transition out, so a broken core ignores later changes of Active.
        layer.State("broken", new AnimationClip(1, p => Show(p, size: 0, glow: 0)));

        var elements = controller.Layer("Element");
        foreach (var shown in Elements)
        {
            elements.State(shown, new AnimationClip(1, p =>
            {
                // Writes the hidden elements too, so that the form shown before disappears.
                foreach (var element in Elements) p.Scale(element, element == shown ? 1 : 0);
            }));
            elements.AnyState.To(shown).When($"SetTo{shown}");
        }
        return controller;

        static void Show(PoseWriter p, float size, float glow)
        {
            p.Scale("Heart", size);
            p.Rotate("Heart", 0, 360 * p.Phase);
            p.Scale("Rays", size * glow);
            // The ray pattern repeats every 60 degrees, so a turn of 120 ends on the picture it
            // began with and the loop shows no jump.
            p.Rotate("Rays", 0, 0, 120 * p.Phase);
            p.SetCurve(AnimatedEmission.CurveName, glow);
        }
    }
}

/// <summary>Drives a core's brightness, halo and light from its animator, and bursts when it is damaged or breaks.</summary>
[Runs(Late = LateOrder.ReadBones)]
sealed class BossCoreGlow : Component
{
    static readonly NameHash Glow = AnimatedEmission.CurveName, Broken = "broken";

    public BossCoreObject Core = null!;
    public Renderer Gem = null!;
    public PointLight Light = null!;
    public ParticleSystem Halo = null!, Burst = null!;
    public float Radius = 1;

    /// <summary>
    /// No hit points are lower than this, so the first step can't mistake the starting value for
    /// damage.
    /// </summary>
    int _hitPoints = int.MinValue;
    bool _isBroken;

    protected override void LateStep()
    {
        var animator = Core._CoreAnimator!;
        var glow = animator.GetFloat(Glow);
        var color = SpiritElement.Of(Core.WeakSpiritType).Color;
        Gem.Values.Set("_Color", Color.White * (0.3f + 0.8f * glow));
        Light.Color = color;
        Light.Intensity = 1.5f * glow;
        Light.Enabled = Halo.Enabled = glow > 0;
        // The halo is created with size 0 and gets its size here, by reference, so living
        // particles follow the glow too.
        foreach (ref var halo in Halo.LiveParticles)
        {
            halo.Size = 7 * Radius * glow;
            halo.Color = color.WithAlpha(0.6f);
        }

        var isBroken = animator.Current().IsNamed(Broken);
        // Bursts on a drop in hit points or on the step that enters the broken state, not on each
        // step spent there. Healing only moves the baseline: 3 to 5 is silent, 5 to 4 bursts.
        if (Core.CurrentHp < _hitPoints || isBroken && !_isBroken)
        {
            Burst.Color = color;
            Burst.Play();
        }
        _hitPoints = Core.CurrentHp;
        _isBroken = isBroken;
    }
}
