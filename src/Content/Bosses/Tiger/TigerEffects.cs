using static Content.ScrapEffects;

namespace Content;

/// <summary>What announces and accompanies the Tiger's tackle and thunder.</summary>
static class TigerEffects
{
    const int ChevronCount = 12;
    const float LaneStart = 4, ChevronSpacing = 2.4f;

    /// <summary>Metres from the Tiger to the end of the marked lane of a tackle.</summary>
    public const float LaneEnd = LaneStart + ChevronCount * ChevronSpacing;

    const int SmokeCount = 4;

    static readonly Color Dust = Color.Hex("#C9B8D6");
    static readonly Mesh Lane = MakeLane(), Cloud = MakeCloud();
    static readonly AnimatorController Charge = BuildChargeController(), Slide = BuildSlideController();

    public static void AddTackle(BossTiger tiger, TigerBody body)
    {
        AfterImages.Add(tiger.Object.Child("AfterImages"), Lightning.Violet, tiger.Animator.Get<ModelRenderer>()!);
        var o = tiger.Object;
        var lane = tiger.TackleBodyEffect = o.Child("TackleLane").Add<Animator>();
        lane.Bone("Lane", at: new(0, 0.07f, LaneStart)).Object.AddShadowlessMesh(Lane, SpiritElement.Shine);
        lane.Controller = Charge;

        var hit = o.Child("TackleHit");
        AddBurst(hit, BulletModel.Hostile, count: 30, speed: 14, size: 0.8f).PlaysOnEnable = true;
        tiger.TackleHitEffect = HideAfter(hit, seconds: 1).Add<EffectController>();

        var smoke = o.Child("TackleSmoke");
        tiger.TackleSmokeEffect = smoke.Add(new BossTigerTackleSmokeEffect
        {
            _EffectPool = [.. Enumerable.Range(0, SmokeCount).Select(_ => BuildDust(smoke.Child("Puff"), radius: 1.6f))],
        });
        tiger.BackJumpSmokeEffect = BuildDust(o.Child("LandingSmoke"), radius: 5);
        tiger.RightFoot = body.Paws[0];
        tiger.LeftFoot = body.Paws[1];
        tiger.TackleSlideRightFootEffect = BuildSlide(tiger.RightFoot.Object.Child("Slide"));
        tiger.TackleSlideLeftFootEffect = BuildSlide(tiger.LeftFoot.Object.Child("Slide"));
    }

    public static void AddThunder(BossTiger tiger, TigerBody body)
    {
        var charge = tiger.Object.Child("ThunderCharge", c => c.SetActive(false));
        charge.Add(new PointLight { Color = Lightning.Violet, Range = 16, Intensity = 2 });
        tiger.ThunderChargeEffect = charge.Add(new BossTigerThunderChargeEffect
        {
            _ParentConstraintList = [Follow(body.Chest, radius: 3.4f), Follow(body.TailTip, radius: 1.6f)],
        });
        tiger.LaunchThunderController = Thunder.Build(body.TailTip.Object.Child("LaunchBolt"));
        tiger.LaunchThunderCastEffect = HideAfter(ThunderStrike.BuildBurst(body.TailTip.Object.Child("Cast"), radius: 3), seconds: 1);

        ParentConstraint Follow(Transform bone, float radius)
        {
            var sparks = charge.Child("Sparks");
            ThunderStrike.AddSparks(sparks, radius, rate: 50).Size *= 0.6f;
            return sparks.Add<ParentConstraint>(constraint => constraint.AddSource(bone));
        }
    }

    /// <summary>A wheel of cloud that spreads overhead and darkens the map.</summary>
    public static BossTigerThunderSkyEffect BuildStorm(SceneObject o)
    {
        const float DarkestBrightness = 0.72f;
        var cloud = o.Child("Cloud", c => c.SetActive(false));
        cloud.AddShadowlessMesh(Cloud, Surfaces.Gimmicks[0]);
        cloud.Add(new ConstantRotation { DegreesPerSecond = new Vector3(0, 9, 0) });
        var strength = 0f;
        return o.Add(new BossTigerThunderSkyEffect
        {
            _StartTimeline = Timeline("Gather", seconds: 1.4f, t => Show(t)),
            _EndTimeline = Timeline("Clear", seconds: 2, t => Show(MathF.Min(strength, 1 - t))),
        });

        Director Timeline(string name, float seconds, Action<float> apply)
        {
            var sequence = new Sequence(name).Signal(seconds, () => apply(1));
            sequence.Track<CurveTrack>().At(0, seconds, new CurveClip(Curve.Ease(0, 0, seconds, 1), apply));
            return o.Child(name, t => t.SetActive(false)).Add(new Director { Sequence = sequence, PlayOnActivate = true });
        }

        void Show(float amount)
        {
            strength = amount;
            cloud.SetActive(amount > 0);
            cloud.Transform.LocalScale = new Vector3(amount);
            if (o.GetInParents<Surroundings>() is { } map)
                map.PostEffect._GlobalColorGradient._Brightness = map.Grading._Brightness * Maths.Lerp(1, DarkestBrightness, amount);
        }
    }

    /// <summary>The state machine that makes the Tiger leak more sparks with every lost core.</summary>
    public static StateMachine BuildWounds(SceneObject o, int hitPoints)
    {
        const float SparksPerWound = 7;
        var sparks = ThunderStrike.AddSparks(o, radius: 1.2f);
        sparks.Extent = new Vector3(3);
        sparks.Rate = 0;
        return o.Add<StateMachine>(m =>
        {
            m.State("Whole");
            foreach (var left in Enumerable.Range(0, hitPoints))
            {
                m.State($"Left{left}", new Call(() => sparks.Rate = left == 0 ? 0 : SparksPerWound * (hitPoints - left)));
                m.On($"REMAIN_HP_{left}", $"Left{left}");
            }
        });
    }

    static SceneObject BuildDust(SceneObject o, float radius)
    {
        o.SetActive(false);
        AddDust(o, Dust, radius).PlaysOnEnable = true;
        return o;
    }

    static Animator BuildSlide(SceneObject o)
    {
        var animator = o.Add(new Animator { Controller = Slide });
        var sparks = AddStream(o, Palette.Gold, rate: 0, capacity: 40, speed: 10, size: 0.4f);
        o.Add(new AnimatorReader(animator, "Active", active => sparks.Rate = 70 * active));
        return animator;
    }

    /// <summary>Chevrons as wide as the tackle.</summary>
    static Mesh MakeLane()
    {
        const float HalfWidth = TigerModel.TackleWidth / 2, Sweep = 1.1f, Thickness = 0.4f;
        var m = new MeshBuilder().Paint(BulletModel.Hostile, glow: 1);
        for (var i = 0; i < ChevronCount; i++)
            m.At(0, 0, i * ChevronSpacing)
                .Face(new(-HalfWidth, 0, 0), new(-HalfWidth, 0, Thickness), new(0, 0, Sweep + Thickness), new(0, 0, Sweep))
                .Face(new(0, 0, Sweep), new(0, 0, Sweep + Thickness), new(HalfWidth, 0, Thickness), new(HalfWidth, 0, 0));
        return m.Build("TackleLane");
    }

    static Mesh MakeCloud()
    {
        const float GoldenAngle = 137.5f;
        var m = new MeshBuilder();
        for (var i = 0; i < 46; i++)
        {
            var at = Maths.Polar(i * GoldenAngle, 8 * MathF.Sqrt(i));
            var radius = m.RandomRange(8, 12);
            m.Paint(Color.Lerp(Color.Hex("#5B4A8C"), Color.Hex("#241C36"), m.RandomRange(0, 1)), glow: 0.5f)
                .At(at.X, m.RandomRange(0, 3) - i * 0.25f, at.Z)
                .Lathe(7, new(0, -1.6f), new(radius * 0.7f, -1.2f), new(radius, 0), new(radius * 0.5f, 2), new(0, 2.4f));
        }
        return m.Build("StormCloud");
    }

    static AnimatorController BuildChargeController()
    {
        var controller = new AnimatorController("TackleCharge").Bools("Active").Floats("Charge").Triggers("MoveStart");
        var layer = controller.Layer("Base Layer");
        var hidden = new AnimationClip(1, p => p.Scale("Lane", 0));
        layer.State("off", hidden).To("charging").When("Active").Over(0);
        // The lane reaches its full length half-way through the charge, and then throbs.
        layer.State("charging", new AnimationClip(0.25f, p =>
                p.Scale("Lane", new Vector3(1 + 0.1f * p["Charge"] * p.Wave(), 1, Maths.Clamp01(2 * p["Charge"])))).Looping())
            .To("running").When("MoveStart").Over(0).To("off").Unless("Active").Over(0);
        layer.State("running", hidden).To("off").Unless("Active").Over(0);
        return controller;
    }

    static AnimatorController BuildSlideController()
    {
        var controller = new AnimatorController("TackleSlide").Bools("Active");
        controller.Layer("Base Layer").State("idle");
        return controller;
    }
}
