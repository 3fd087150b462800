using Game.Effect;
using static Content.RivalModel;

namespace Content;

/// <summary>Builds the Rival's sphere: its glass, the arrow shield with its marks, and the effects that dim and restore it.</summary>
static class MirrorSphere
{
    /// <summary>From the break command until the glass bursts, which is when the shield hides its arrows.</summary>
    public const float BurstSeconds = 3.1f;

    const string Progress = "Progress";

    static readonly Color Glass = Color.Hex("#C9D8FF");
    static readonly Mesh Ball = new MeshBuilder().Paint(Color.White).Sphere(SphereRadius, 28).Build("MirrorSphere");
    static readonly Material Mirror = new("MirrorSphere", Glass) { Shader = "MirrorSphere", Blend = Blend.Transparent };
    static readonly AnimatorController Weaken = BuildFade("FadeTo", seconds: 1.6f), Recover = BuildFade("RecoverFrom", seconds: 2.4f);
    static readonly AnimatorController Breaking = BuildBreaking(), Mark = BuildMark();

    public static void Build(BossRival rival)
    {
        var center = rival.BodyCenterTransform.Object;
        var look = center.Child("Mirror");
        var glass = look.AddShadowlessMesh(Ball, Mirror);
        center.Child("Steam").Add(new BossSteam(rival, glass));
        rival.WeakenBarrierAnimator = BuildEffect(center.Child("Weaken"), Weaken, t => glass.Values.Set("_MirrorStrength", 1 - t));
        rival.RecoverBarrierAnimator = BuildEffect(center.Child("Recover"), Recover, t => glass.Values.Set("_MirrorStrength", t));
        AddShards(rival.WeakenBarrierAnimator.Object).PlaysOnEnable = true;

        var burst = AddShards(center.Child("Burst"));
        var breaking = BuildEffect(look, Breaking, t =>
        {
            glass.Values.Set("_MirrorBreak", t);
            if (t < 1) return;
            glass.Enabled = false;
            burst.Play();
            BossSound.Play("SE_BOSS_CORE_BREAK", center.Transform);
        });

        // On a body of its own, so that the shield gets its trigger's events and the Rival doesn't.
        var shield = center.Child("ArrowShield", s => s.Layer = Const.LayerBossGimmick);
        shield.Add(new Body { IsKinematic = true });
        rival._ArrowShield = shield.Add(new ArrowShield
        {
            _BarrierCollider = shield.Add(new SphereCollider { Radius = SphereRadius, IsTrigger = true }),
            _BarrierEffect = AddMarks(look, rival._GimmickRoot.Object),
            _BarrierEffectAnimator = breaking,
        });
    }

    static Animator BuildEffect(SceneObject o, AnimatorController controller, Action<float> show)
    {
        var animator = o.Add(new Animator { Controller = controller });
        o.Add(new AnimatorReader(animator, Progress, show));
        return animator;
    }

    static ParticleSystem AddShards(SceneObject o)
    {
        var shards = ScrapEffects.AddBurst(o, Glass, count: 90, speed: 9, size: 0.7f);
        shards.Extent = new Vector3(SphereRadius);
        shards.Life = new(0.9f, 1.6f);
        shards.Force = Physics.Gravity;
        return shards;
    }

    /// <summary>Like the arrows, the marks stay in the world when he turns.</summary>
    static BossRivalMirrorEffectController AddMarks(SceneObject look, SceneObject world)
    {
        Animator[] marks = [AddMark(), AddMark(), AddMark()];
        return look.Add(new BossRivalMirrorEffectController
        {
            _ArrowEffectObject0 = marks[0].Object,
            _ArrowEffectObject1 = marks[1].Object,
            _ArrowEffectObject2 = marks[2].Object,
            _RefAnchor0 = marks[0].Transform.Children[0],
            _RefAnchor1 = marks[1].Transform.Children[0],
            _RefAnchor2 = marks[2].Transform.Children[0],
        });

        Animator AddMark()
        {
            var o = world.Child("ArrowMark", m => m.SetActive(false));
            ScrapEffects.AddBurst(o, Palette.Gold, count: 40, speed: 12, size: 0.5f).PlaysOnEnable = true;
            var animator = o.Add<Animator>();
            animator.Bone("Anchor");
            animator.Controller = Mark;
            return animator;
        }
    }

    static AnimationClip Ramp(float seconds) => new AnimationClip(seconds).WithCurve(Progress, Curve.Linear(0, 0, seconds, 1));

    /// <summary>The parameter selects a level of the barrier. This sphere has only level 0.</summary>
    static AnimatorController BuildFade(string levelParameter, float seconds)
    {
        var controller = new AnimatorController($"Mirror{levelParameter}").Ints(levelParameter).Curves(Progress);
        var layer = controller.Layer("Base Layer");
        layer.State("start").To("fade").When(levelParameter, 0).Over(0);
        layer.State("fade", Ramp(seconds));
        return controller;
    }

    static AnimatorController BuildBreaking()
    {
        var controller = new AnimatorController("Mirror").Triggers("Break").Curves(Progress);
        var layer = controller.Layer("Base Layer");
        layer.State("whole").To("breaking").When("Break").Over(0);
        layer.State("breaking", Ramp(BurstSeconds));
        return controller;
    }

    /// <summary>The cracks shoot out to their radius, flash, and settle to a glow.</summary>
    static AnimatorController BuildMark()
    {
        const float RadiusMetres = 1.7f;
        var controller = new AnimatorController("ArrowMark");
        controller.Layer("Base Layer").State("crack", new AnimationClip(1.5f, p =>
            p.Scale("Anchor", new Vector3(RadiusMetres * MathF.Sqrt(Maths.Clamp01(p.Time * 3)), Maths.Lerp(2, 1, p.Phase), 1))));
        return controller;
    }
}
