using Game.Effect;

namespace Content;

/// <summary>Full-screen effects: hits, low health, death, and the link between player and partner.</summary>
static class EyeEffects
{
    /// <summary>Strength and duration of the hit flash for each damage level.</summary>
    static readonly (float Strength, float Seconds)[] Hits = [(0.65f, 0.3f), (0.8f, 0.35f), (0.9f, 0.4f), (1, 0.45f)];

    static readonly AnimatorController Controller = MakeController();
    static readonly AnimatorController LinkWeight = new AnimatorController("Link").Floats("Weight");

    /// <summary>Link colours, indexed by <see cref="Player.LinkEffectType"/>.</summary>
    static readonly Color[] LinkColors = [Palette.Jade, Color.Hex("#C9A4FF")];

    public static PlayerEyeEffectManager Build(SceneObject o)
    {
        o.Tag = "SingletonObject";
        var animator = o.Add(new Animator { Controller = Controller });
        animator.SetFloat("PlayerHP", 1);
        return o.Add(new PlayerEyeEffectManager
        {
            _EyeEffectAnimator = animator,
            _EyeEffectMeshRenderer = AddOverlay(o, "EyeEffect", Color.White),
        });
    }

    /// <summary>Builds a hit flash and its sound for each damage threshold.</summary>
    public static HealthSystem.HitEffectMapping HitEffects(
        SceneObject parent, Color color, params (int Damage, int Level, string Sound)[] rows)
    {
        HealthSystem.HitEffectMapping effects = [];
        foreach (var (damage, level, sound) in rows)
            effects.Add(new GradualHitEffectData
            {
                Damage = damage,
                SEId = sound,
                EffectRoot = parent.Child($"Hit{damage}", o =>
                {
                    o.SetActive(false);
                    o.Add(new HitFlash { _DamageLevel = level, _Color = color });
                }),
            });
        return effects;
    }

    public static SceneObject[] LinkFades(SceneObject parent, bool isFadeIn) => [.. LinkColors.Select(color => parent.Child("LinkFade", o =>
    {
        o.SetActive(false);
        o.Add(new OverlayFade { _IsFadeIn = isFadeIn, _Renderer = AddOverlay(o, "LinkFade", color) });
    }))];

    /// <summary>The screen noise shown while the bond is stretched.</summary>
    public static Animator[] LinkNoises(SceneObject parent) => [.. LinkColors.Select(_ => parent.Child("LinkNoise", o =>
    {
        o.SetActive(false);
        o.Add(new LinkNoise { _Animator = o.Add(new Animator { Controller = LinkWeight }) });
    }).Get<Animator>()!)];

    internal static MeshRenderer AddOverlay(SceneObject o, string shader, Color color) =>
        o.AddShadowlessMesh(Mesh.FullView, new Material(shader, color) { Shader = shader, Blend = Blend.Transparent }, Pass.Overlay);

    static AnimatorController MakeController()
    {
        var controller = new AnimatorController("EyeEffect")
            .Floats("PlayerHP")
            .Triggers([.. Hits.Select((_, i) => $"TriggerLv{i + 1}")])
            .Curves("HitStrength", "DeathEffectAlpha");

        var hit = controller.Layer("Hit");
        hit.State("None");
        for (var i = 0; i < Hits.Length; i++)
        {
            var (strength, seconds) = Hits[i];
            hit.State($"Lv{i + 1}", new AnimationClip(seconds).WithCurve("HitStrength", Curve.Ease(0, strength, seconds, 0)))
                .To("None").Over(0);
            hit.AnyState.To($"Lv{i + 1}").When($"TriggerLv{i + 1}").Over(0);
        }

        var death = controller.Layer("Death");
        death.State("Alive").To("Dead").WhenBelow("PlayerHP", 0.0001f).Over(0);
        death.State("Dead", new AnimationClip(2).WithCurve("DeathEffectAlpha", Curve.Ease(0, 0, 2, 0.5f)))
            .To("Alive").WhenAbove("PlayerHP", 0.0001f).Over(0.3f);
        return controller;
    }
}
