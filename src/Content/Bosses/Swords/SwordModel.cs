using Game.Effect;
using static Game.Spirit;

namespace Content;

/// <summary>
/// Builds the flying swords: 4 m long, with the origin at the guard and edges that glow in the colour of what they are doing.
/// </summary>
public static class SwordModel
{
    /// <summary>Where a story scene's cage shows its element, in metres above the ground.</summary>
    public const float EventCageLockHeight = 4.4f;

    const float BladeLength = 3.2f, StingLength = 2.6f;

    static readonly Color Steel = Color.Hex("#D8DCEA");
    static readonly Vector3 AlongBlade = new(90, 0, 0);
    static readonly Mesh Body = new MeshBuilder().With(m => AddShape(m)).Build("Sword"), Edge = MakeEdge();
    static readonly AnimatorController Controller = BuildController();

    /// <summary>Adds the list to the object, with hidden swords as its children. The object must not move with the boss.</summary>
    public static T AddList<T>(SceneObject o, T list, int count) where T : BossSwordListBase
    {
        o.Add(list);
        for (var i = 0; i < count; i++) list._Swords.Add(Build(o.Child($"Sword{i}"), list));
        return list;
    }

    /// <summary>Adds a formation whose swords appear in a fan, with its hub at a height above the boss's feet.</summary>
    public static BossTigerFormationThrowingSwords AddThrowingFormation(SceneObject o, int count, float height, float radius = 5)
    {
        const float DegreesApart = 20;
        return o.Add(new BossTigerFormationThrowingSwords
        {
            _FormationPositionList = [.. Enumerable.Range(0, count).Select(i =>
                Vector3.UnitY * height + Maths.Euler(0, 0, (i - (count - 1) / 2f) * DegreesApart).Rotate(Vector3.UnitY * radius))],
            _MaxHeight = height + radius + 1,
        });
    }

    /// <summary>
    /// Builds an inactive cage for a story scene, whose swords rise from the locator when it is activated. To end it, hide its swords and
    /// deactivate its effect.
    /// </summary>
    public static EventSwordCage BuildEventCage(SceneObject o, Transform locator)
    {
        var swords = AddList(o.Child("Swords"), new BossTigerSwordList(), EventSwordCage.SwordNum);
        var cage = new EventSwordCage { _AppearLocator = locator, _Swords = [.. swords._Swords] };
        cage._CageEffect = CageEffect.Build(o.Child("Effect"), cage._CageRadius, cage._CageRadius, EventCageLockHeight);
        return o.Child("Cage", c => c.SetActive(false)).Add(cage);
    }

    public static BossTigerSword Build(SceneObject o, BossSwordListBase? list = null)
    {
        o.Layer = Const.LayerBossBullet;
        var model = o.Child("Model");
        var animator = model.Add<Animator>();
        var blade = animator.Bone("Blade").Object;
        blade.Add(new MeshRenderer { Mesh = Body, Materials = [BossBuilder.Skin] });
        var edge = blade.Child("Edge").AddShadowlessMesh(Edge, SpiritElement.Shine);
        animator.Controller = Controller;
        model.Add(new EdgeTint(animator, edge));
        blade.Add(new Static2DTrail
        {
            _TrailMaterial = EffectMaterials.Ribbon,
            _TrailLife = 0.35f,
            _TrailWidth = Curve.Linear(0, 0.4f, 1, 0),
            _Color = new((0, BulletModel.Hostile.WithAlpha(0.7f)), (1, BulletModel.Hostile.WithAlpha(0))),
            _MaxDistance = 0.5f,
            _ClearOnEnable = true,
        });

        var receiver = Point("SpiritReceiver", BladeLength / 4);
        receiver.Layer = Const.LayerBossGimmick;
        receiver.Add(new CapsuleCollider { Axis = Axis.Z, Radius = 0.6f, Height = BladeLength + 1 });
        receiver.SetActive(false);
        return o.Add(new BossTigerSword
        {
            _Model = model,
            _Animator = animator,
            _AttackTrigger = o.Add(new CapsuleCollider
            {
                Axis = Axis.Z,
                Center = new Vector3(0, 0, BladeLength / 2),
                Radius = 0.32f,
                Height = BladeLength,
                IsTrigger = true,
            }),
            LightningEffectAnchor = Point("Anchor", 1.2f).Add(new LightningEffectAnchor
            {
                _Shape = LightningEffectAnchor.AnchorShape.Cube,
                _EmitterSize3D = new Vector3(0, 0, 0.9f),
                _SizeMinMax = new(0.6f, 0.9f),
                _MaxCount = 2,
            }),
            _Tip = Point("Tip", BladeLength).Transform,
            _StingLimit = Point("StingLimit", StingLength).Transform,
            _SpiritCollisionController = BossBuilder.AddSpiritReceiver(receiver),
            _ThreatObject = o.Add(new PartnerThreatObject { ThreatValue = 30, _ReactionDistance = 6 }),
            _SoundAgent = o.Child("Sound").Add<SoundAgent>(),
            _SwordList = list,
            _SummonSEID = "SE_SWORD_SUMMON",
            _HideSEID = "SE_SWORD_HIDE",
            _EntrySurroundSEID = "SE_SWORD_FLY",
            _AimingSurroundSEID = "SE_SWORD_AIM_LOOP",
            _SurroundSEID = "SE_SWORD_CIRCLE_LOOP",
            _AttackSEID = "SE_SWORD_THRUST",
            _MoveOverTargetSEID = "SE_SWORD_FLY",
            _FallSEID = "SE_SWORD_FALL",
        });

        SceneObject Point(string name, float z) => o.Child(name, p => p.Transform.LocalPosition = new Vector3(0, 0, z));
    }

    /// <summary>The sword without its glow, along z, for bosses that wear one.</summary>
    public static MeshBuilder AddShape(MeshBuilder m)
    {
        m.Paint(Steel).At(0, 0, 0)
            .Loft([Section(0, 0.2f, 0.08f), Section(BladeLength - 0.7f, 0.26f, 0.08f), Section(BladeLength - 0.1f, 0, 0)]);
        m.Paint(Palette.Gold).Loft([Section(-0.16f, 0.3f, 0.16f), Section(-0.04f, 0.6f, 0.2f), Section(0.1f, 0.24f, 0.12f)]);
        m.Paint(Palette.Ink).At(0, 0, -0.8f, AlongBlade).Prism(6, 0.08f, 0.7f);
        return m.Paint(Palette.Gold).At(0, 0, -0.86f).Sphere(0.15f, 5);
    }

    /// <summary>A flatter, wider blade around the steel, and a fin across it, so that the glow shows from every side.</summary>
    static Mesh MakeEdge() => new MeshBuilder().Paint(Color.White, glow: 1)
        .Loft([Section(0.1f, 0.3f, 0.03f), Section(BladeLength - 0.7f, 0.4f, 0.03f), Section(BladeLength + 0.1f, 0, 0)])
        .Loft([Section(0.1f, 0.04f, 0.12f), Section(BladeLength - 0.7f, 0.04f, 0.15f), Section(BladeLength, 0, 0)])
        .Build("SwordEdge");

    static Vector3[] Section(float z, float halfWidth, float halfThickness) =>
        [new(0, halfThickness, z), new(halfWidth, 0, z), new(0, -halfThickness, z), new(-halfWidth, 0, z)];

    static AnimatorController BuildController()
    {
        string[] elements = ["None", .. Enum.GetNames<SpiritType>()];
        var controller = new AnimatorController("Sword").Ints("Mode").Curves("Element")
            .Triggers(["FadeOut", "CageFinish", .. elements.Select(name => $"Spirit{name}")]);
        var layer = controller.Layer("Base Layer");
        layer.State("shown", new AnimationClip(0.2f, p => p.Scale("Blade", Maths.Clamp01(p.Phase)))).To("finish").When("CageFinish");
        layer.State("finish", new AnimationClip(0.3f, p =>
        {
            p.Rotate("Blade", 0, 0, 360 * p.Phase);
            // Slimmer, so that the partner stays visible in the tight ring.
            p.Scale("Blade", new Vector3(0.6f, 0.6f, 1));
        }).Looping());
        layer.State("SwordFadeOutAnimation", new AnimationClip(0.45f, p =>
        {
            var left = 1 - Maths.SmoothStep(Maths.Clamp01(p.Phase));
            p.Scale("Blade", new Vector3(left, left, 1.3f - 0.3f * left));
        }));
        layer.AnyState.To("SwordFadeOutAnimation").When("FadeOut").Over(0);

        var tint = controller.Layer("Element");
        foreach (var (index, name) in elements.Index())
        {
            tint.State(name, new AnimationClip(1, p => p.SetCurve("Element", index)));
            tint.AnyState.To(name).When($"Spirit{name}").Over(0);
        }
        return controller;
    }

    /// <summary>Colours the edge by the sword's element, or else by its emission mode; a finishing cage is violet.</summary>
    [Runs(Late = LateOrder.ReadBones)]
    sealed class EdgeTint(Animator animator, Renderer edge) : Component
    {
        static readonly NameHash Mode = "Mode", Element = "Element", Finish = "finish";
        static readonly Color[] ModeColors = [Color.Hex("#C9E4FF"), Lightning.Violet, BulletModel.Hostile];

        protected override void LateStep()
        {
            var element = (int)animator.GetFloat(Element) - 1;
            var modeColor = animator.Current().IsNamed(Finish) ? Lightning.Violet : ModeColors[animator.GetInt(Mode)];
            edge.Values.Set("_Color", element >= 0 ? SpiritElement.Of((SpiritType)element).Color : modeColor);
        }
    }
}
