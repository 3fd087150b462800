using Game.Effect;

namespace Content;

/// <summary>
/// A charger as it stands in the land: a dark lotus on a lacquered foot, and over it, large and shining, the form of its element.
/// Its petals open to a hand that points at it.
/// </summary>
public static class ChargerModel
{
    const float FormHeight = 1.6f, FormSize = 0.62f;

    static readonly Color Ink = Color.Hex("#3B2C3D");
    static readonly Material Lacquer = new("Charger", Color.White), Scraps = new("Scraps", Color.White) { Shader = "Dissolve" };
    static readonly Mesh Foot = MakeFoot(), Petal = MakePetal();
    static readonly string[] PetalNames = [.. Enumerable.Range(1, 5).Select(i => $"Petal{i}")];
    static readonly AnimatorController Petals = MakePetals();

    public static Charger Build(SceneObject o, Spirit.SpiritType type)
    {
        var element = SpiritElement.Of(type);
        o.Layer = Const.LayerPointable;
        return o.Add<Charger>(c =>
        {
            c._SpiritType = type;
            c._Collider = o.Add(new BoxCollider { Center = new Vector3(0, 1.1f, 0), Size = new Vector3(1, 2.2f, 1) });
            c._Lv2Collider = o.Child("Wide", w => w.Layer = Const.LayerChargerLv2).Add(new BoxCollider
            {
                Center = Vector3.UnitY * 1.3f,
                Size = new Vector3(2.6f),
                Enabled = false,
            });
            c._MeshRenderer = o.Add(new MeshRenderer { Mesh = Foot, Materials = [Lacquer] });
            c._EmissionAnimator = o.Child("Petals", p => p.Transform.LocalPosition = Vector3.UnitY * 0.3f).Add<Animator>(BuildPetals);

            var look = o.Child("Light", l => l.Transform.LocalPosition = Vector3.UnitY * FormHeight).Add<ChargerLook>(l => BuildLight(l, c, element));
            c._EnableTimeline = Signal(o, "Enable", c._EnableDeadTime, () => look.Grow(c._EnableDeadTime));
            var ball = c._TrailBallEffect = look.Object.Add<TrailBallEffect>(b => SpiritTrail.SetUp(b, element));
            c._DisableTimeline = Signal(o, "Disable", c._DisableDeadTime, () =>
            {
                look.Shrink();
                ball.PlayEffect();
            });
            c._DecomposeTimeline = Signal(o, "Decompose", 1, look.GoOut);
            SetReactions(c);
            var covered = o.GetAll<MeshRenderer>().FindAll(r => r.Materials[0] == Lacquer);
            c._RemoveEffectDataList = [.. covered.Select(r => new ObjectRemoveController.RemoveEffectData(
                r, BuildCover(o, r), r == c._MeshRenderer ? BuildScraps(o, r, element) : null))];
        });
    }

    /// <summary>The same shape in scraps of paper, for when it dissolves.</summary>
    static MeshRenderer BuildCover(SceneObject o, MeshRenderer covered) => o.Child("Cover", c =>
    {
        c.SetActive(false);
        c.Show(covered.Mesh!, Scraps);
    }).Get<MeshRenderer>()!;

    /// <summary>They rise from it while it comes apart.</summary>
    static ParticleSystem BuildScraps(SceneObject o, Renderer surface, SpiritElement element)
    {
        var scraps = element.AddSparks(o.Child("Scraps", s => s.SetActive(false)));
        scraps.Surface = surface;
        scraps.Duration = 1;
        scraps.Loops = false;
        scraps.Rate = 24;
        scraps.Life = new(0.8f, 1.6f);
        scraps.Size = new(0.06f, 0.12f);
        scraps.Force = Vector3.UnitY * 1.4f;
        return scraps;
    }

    static Director Signal(SceneObject o, string name, float seconds, Action call) =>
        o.Child(name).Add(new Director { Sequence = new Sequence(name).Lasting(seconds).Signal(0, call) });

    /// <summary>A free hand and one that it can strengthen get a clear answer, one that would change its spirit a weak one.</summary>
    static void SetReactions(Charger c)
    {
        const Spirit.SpiritTypeFlags All = Spirit.SpiritTypeFlags.Fire | Spirit.SpiritTypeFlags.Earth | Spirit.SpiritTypeFlags.Wind;
        c._StrongReactionCondition.SetConditions(true, (Spirit.SpiritTypeFlags)(1 << (int)c._SpiritType), 0);
        c._WeakReactionCondition.SetConditions(false, All, All);
        c._StrongReactionSettings._Emission = PointReactionSettings.EmissionLevel.Strong;
        c._StrongReactionSettings._Vibration = PointReactionSettings.VibrationType.WeakOnce;
        c._WeakReactionSettings._Emission = PointReactionSettings.EmissionLevel.Weak;
    }

    static void BuildLight(ChargerLook look, Charger charger, SpiritElement element)
    {
        var o = look.Object;
        look.Charger = charger;
        look.Form = o.Child("Form").Transform;
        look.Form.Object.Child("Shape", s =>
        {
            s.Transform.LocalScale = new Vector3(FormSize);
            s.Show(element.StrongForm, SpiritElement.Shine);
        });
        look.Halo = element.AddHalo(o.Child("Halo"), FormSize * 4);
        look.Sparks = element.AddSparks(o.Child("Sparks"));
        var sparks = look.Sparks;
        sparks.Shape = EmitterShape.Ring;
        sparks.Extent = new Vector3(0.35f);
        sparks.Rate = 7;
        sparks.Life = new(1.2f, 2.2f);
        sparks.Speed = new(0, 0.12f);
        sparks.Size = new(0.08f, 0.17f);
        sparks.Force = Vector3.UnitY * 0.9f;
        BuildRing(sparks.Object.Child("Ring"), element);
    }

    /// <summary>Scraps come from all around and circle the form.</summary>
    static void BuildRing(SceneObject o, SpiritElement element)
    {
        var scraps = element.AddSparks(o);
        scraps.Shape = EmitterShape.Sphere;
        scraps.Extent = new Vector3(1.3f);
        scraps.Rate = 6;
        scraps.Life = new(2, 4);
        scraps.Speed = default;
        scraps.Size = new(0.05f, 0.09f);
        o.Add(new ParticleAbsorber
        {
            _ParticleSystem = scraps,
            _TargetCenter = o.Transform,
            _TargetType = ParticleAbsorber.TargetType.Disc,
            _TargetRadius = 0.85f,
            _AbsorbSpeed = 1.1f,
            _OrbitSpeedScalar = 0.5f,
            _HorizontalApproachSpeedScalar = 2,
            _VerticalApproachSpeedScalar = 2,
            _Prewarm = true,
        });
    }

    static void BuildPetals(Animator it)
    {
        for (var i = 0; i < PetalNames.Length; i++)
        {
            var turn = Maths.Euler(0, i * 360 / PetalNames.Length, 0);
            it.Bone(PetalNames[i], at: turn.Forward() * 0.2f, turned: turn).Object.Add(new MeshRenderer
            {
                Mesh = Petal,
                Materials = [Lacquer],
            });
        }
        it.Controller = Petals;
    }

    static AnimatorController MakePetals()
    {
        var it = new AnimatorController("Charger").Ints("PointEmissionState");
        var layer = it.Layer("Petals");
        var states = new (string Name, float Angle)[] { ("Off", 0), ("Weak", 14), ("Strong", 34) };
        foreach (var (name, angle) in states)
        {
            var state = layer.State(name, new AnimationClip(3, p =>
            {
                for (var i = 0; i < PetalNames.Length; i++) p.Turn(PetalNames[i], angle + 2 * p.Wave(1, i * 0.2f));
            }).Looping());
            for (var level = 0; level < states.Length; level++)
                if (states[level].Name != name) state.To(states[level].Name).When("PointEmissionState", level).Over(0.12f);
        }
        return it;
    }

    static Mesh MakeFoot() => new MeshBuilder(7).Vary(0.05f)
        .Paint(Palette.Red).Lathe(8, new(0.46f, 0), new(0.46f, 0.1f), new(0.36f, 0.16f), new(0.2f, 0.2f), new(0.16f, 0.3f))
        .Paint(Palette.Gold).At(0, 0.1f, 0).Lathe(8, new(0.47f, 0), new(0.49f, 0.02f), new(0.47f, 0.045f))
        .Paint(Palette.Gold).At(0, 0.27f, 0).Lathe(8, new(0.17f, 0), new(0.24f, 0.04f), new(0.24f, 0.09f), new(0.12f, 0.11f))
        .Build("ChargerFoot");

    /// <summary>It stands up from its hinge and leans outwards along its z axis.</summary>
    static Mesh MakePetal()
    {
        Span<(float Up, float Out, float Width)> outline = [(0, 0, 0.09f), (0.16f, 0.12f, 0.19f), (0.36f, 0.17f, 0.2f), (0.54f, 0.14f, 0.13f), (0.7f, 0.2f, 0.015f)];
        var (rings, rib) = (new List<Vector3[]>(), new List<Vector3>());
        foreach (var (up, far, width) in outline)
        {
            rings.Add([new(-width, up, far - 0.04f), new(0, up, far - 0.015f), new(width, up, far - 0.04f), new(0, up, far + 0.02f)]);
            rib.Add(new Vector3(0, up, far + 0.022f));
        }
        return new MeshBuilder(5).Paint(Ink).Loft(rings).Paint(Palette.Gold).Bar([.. rib], 0.012f, 4).Build("ChargerPetal");
    }
}
