using static Game.Spirit;

namespace Content;

/// <summary>The light of a sword cage: three wobbling hoops, and above them the strong form of the element that breaks it.</summary>
public static class CageEffect
{
    const int HoopCount = 3;

    static readonly string[] Elements = Enum.GetNames<SpiritType>();
    static readonly NameHash[] Hoops = BoneNames.Numbered("Hoop", HoopCount);
    static readonly Mesh Hoop = SpiritShapes.AddRing(new MeshBuilder().Paint(Color.White, glow: 1), 1, 0.05f, 0.03f, 24).Build("Hoop");

    /// <summary>Builds the effect inactive. Its radius goes from tight to wide as the animator's "Size" goes from 0 to 1.</summary>
    public static Animator Build(SceneObject o, float tightRadius, float wideRadius, float lockHeight)
    {
        o.SetActive(false);
        var animator = o.Add<Animator>();
        var hoops = o.Add(new ModelRenderer { Materials = [SpiritElement.Shine], CastsShadow = false });
        for (var i = 0; i < HoopCount; i++)
            hoops.Parts.Add(new ModelPart(Hoop, animator.Bone($"Hoop{i}", at: new(0, 0.3f + 1.05f * i, 0))));
        var top = animator.Bone("Lock", at: new(0, lockHeight, 0));
        var forms = top.Object.Add(new ModelRenderer { Materials = [SpiritElement.Shine], CastsShadow = false });
        foreach (var type in Enum.GetValues<SpiritType>())
            forms.Parts.Add(new ModelPart(SpiritElement.Of(type).StrongForm, animator.Bone($"{type}", top)));
        animator.Controller = BuildController(tightRadius, wideRadius);

        var light = top.Object.Add(new PointLight { Range = 8 });
        var burst = ScrapEffects.AddBurst(top.Object.Child("Burst"), Color.White, count: 30, speed: 9, size: 0.4f);
        o.Add(new AnimatorReader(animator, "Element", element =>
        {
            light.Color = element >= 1 ? SpiritElement.Of((SpiritType)(element - 1)).Color : Lightning.Violet;
            hoops.Values.Set("_Color", light.Color);
            burst.Color = light.Color;
            burst.Play();
        }));
        return animator;
    }

    static AnimatorController BuildController(float tightRadius, float wideRadius)
    {
        var controller = new AnimatorController("Cage").Floats("Size").Curves("Element")
            .Triggers(["Default", "Finish", "Reset", "Disable", .. Elements]);
        var layer = controller.Layer("Base Layer");
        layer.State("spinning", new AnimationClip(3, p => Spin(p, scale: 1, tilt: 7)).Looping()).To("finish").When("Finish").Over(0.1f);
        // The hoops swell, and snap shut as the hit lands after two seconds.
        var snap = Curve.Through((0, 1), (1.8f, 1.5f), (2, 0.35f), (2.4f, 0.4f), (3, 1));
        layer.State("finish", new AnimationClip(3, p => Spin(p, snap.At(p.Time), tilt: 22))).To("spinning").When("Reset");
        layer.State("broken", new AnimationClip(0.5f, p =>
        {
            Spin(p, scale: p.Phase < 1 ? 1 + 1.5f * p.Phase : 0, tilt: 30);
            p.Scale("Lock", 0);
        }));
        layer.AnyState.To("broken").When("Disable").Over(0);

        var tint = controller.Layer("Element");
        foreach (var (index, shown) in Elements.Prepend("Default").Index())
        {
            tint.State(shown, new AnimationClip(1, p =>
            {
                foreach (var element in Elements) p.Scale(element, element == shown ? 0.8f : 0);
                p.SetCurve("Element", index);
            }));
            tint.AnyState.To(shown).When(shown).Over(0);
        }
        return controller;

        void Spin(PoseWriter p, float scale, float tilt)
        {
            var radius = scale * Maths.Lerp(tightRadius, wideRadius, p["Size"]);
            for (var i = 0; i < HoopCount; i++)
            {
                // The lowest hoop lies flat and marks how far the cage hurts.
                var isRim = i == 0;
                if (!isRim) p.Rotate(Hoops[i], tilt * p.Wave(3, i / 3f), 0, tilt * p.Wave(3, i / 3f + 0.25f));
                p.Scale(Hoops[i], isRim ? radius * BossTigerSwordCage.DamageAreaScale : radius);
            }
            p.Rotate("Lock", 0, 360 * p.Phase);
        }
    }
}
