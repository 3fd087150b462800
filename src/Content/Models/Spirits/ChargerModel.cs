/*
 * Assembles a charger from colliders, a lacquered foot, five hinged petals and a glowing emblem,
 * and connects them to the Charger component. Build creates the parts in order of need: the
 * emblem's ChargerVisuals comes before the three timelines whose signals call it, and the dissolve
 * covers come last because they are made from the renderers already in place. Meshes, lacquer and
 * the petal controller are static and shared by all chargers. The petals follow the animator
 * parameter PointEmissionState, while the emblem is animated by ChargerVisuals.
 */
using Game.Effect;

namespace Content;

/// <summary>
/// Builds a charger: a dark lotus on a lacquered base under a large glowing emblem of its element.
/// The petals open when a hand points at it.
/// </summary>
public static class ChargerModel
{
    const float EmblemHeight = 1.6f;
    const float EmblemScale = 0.62f;

    /// <summary>The sunken part of the collider's lower cap.</summary>
    const float FootDepth = 0.2f;

    /// <summary>
    /// The outline of lotus and emblem, by element. One can point at a charger where one sees it, and beside it at what lies behind.
    /// </summary>
    static readonly (float Radius, float Top)[] Outlines = [(0.46f, 2.12f), (0.46f, 2), (0.5f, 2.18f)];

    /// <summary>
    /// Must stay above Petal: static fields are initialised in textual order, and MakePetal reads
    /// this colour at once.
    /// </summary>
    static readonly Color Ink = Color.Hex("#3B2C3D");
    static readonly Material Lacquer = new("Charger", Color.White);
    static readonly Mesh Foot = MakeFoot(), Petal = MakePetal();
    /// <summary>
    /// Petal1 to Petal5. The names tie the bones made in BuildPetals to the clips of MakePetals, so
    /// both must use this list.
    /// </summary>
    static readonly string[] PetalNames = [.. Enumerable.Range(1, 5).Select(i => $"Petal{i}")];
    static readonly AnimatorController Petals = MakePetals();

    public static Charger Build(SceneObject o, Spirit.SpiritType type)
    {
        var element = SpiritElement.Of(type);
        o.Layer = Const.LayerPointable;
        return o.Add<Charger>(c =>
        {
            c._SpiritType = type;
            // The type's number is the index, so the outlines must keep the order of the enum, and
            // a new element needs an entry here.
            var (radius, top) = Outlines[(int)type];
            // Reaches from -FootDepth to top. With a top of 2 the centre is at 0.9 and the height
            // 2.2, which spans -0.2 to 2.
            c._Collider = o.Add(new CapsuleCollider
            {
                Center = Vector3.UnitY * (top - FootDepth) / 2,
                Radius = radius,
                Height = top + FootDepth,
            });
            // A box standing on the ground, 2.4 high around a centre at 1.2. It starts disabled
            // and has a layer of its own, hence the separate child.
            c._Lv2Collider = o.Child("Wide", w => w.Layer = Const.LayerChargerLv2).Add(new BoxCollider
            {
                Center = Vector3.UnitY * 1.2f,
                Size = new Vector3(1.8f, 2.4f, 1.8f),
                Enabled = false,
            });
            c._MeshRenderer = o.Add(new MeshRenderer { Mesh = Foot, Materials = [Lacquer] });
            // The hinges sit at 0.3, the height at which the red profile of the foot ends.
            c._EmissionAnimator = o.Child("Petals", p => p.Transform.LocalPosition = Vector3.UnitY * 0.3f).Add<Animator>(BuildPetals);

            var look = o.Child("Light", l => l.Transform.LocalPosition = Vector3.UnitY * EmblemHeight)
                .Add<ChargerVisuals>(l => BuildEmblem(l, c, element));
            // Grow covers the way from the empty size to full in exactly the seconds it is given,
            // so the emblem is whole when the dead time ends. The sequence length is fixed here,
            // but the signal reads the field again when it fires.
            c._EnableTimeline = Signal(o, "Enable", c._EnableDeadTime, () => look.Grow(c._EnableDeadTime));
            var ball = c._TrailBallEffect = look.Object.Add<TrailBallEffect>(b => SpiritTrail.SetUp(b, element));
            c._DisableTimeline = Signal(o, "Disable", c._DisableDeadTime, () =>
            {
                look.Shrink();
                ball.PlayEffect();
            });
            c._DecomposeTimeline = Signal(o, "Decompose", 1, look.Extinguish);
            SetReactions(c);
            // Picks the foot and the petals by their shared material; the emblem uses another one
            // and is left out. This has to follow the building of both, or their covers would be
            // missing. Only the foot's cover is given the element's colour.
            var covered = o.GetAll<MeshRenderer>().FindAll(r => r.Materials[0] == Lacquer);
            c._RemoveEffectDataList =
                [.. covered.Select(r => DissolveCover.Build(r, r == c._MeshRenderer ? element.Color : null).Vanishing)];
        });
    }

    /// <summary>
    /// The call fires at the very start of the sequence; the seconds only set how long the sequence
    /// lasts.
    /// </summary>
    static Director Signal(SceneObject o, string name, float seconds, Action call) =>
        o.Child(name).Add(new Director { Sequence = new Sequence(name).WithDuration(seconds).Signal(0, call) });

    /// <summary>Strong highlight for an empty hand or one whose spirit would level up; weak for one that would swap its spirit.</summary>
    static void SetReactions(Charger c)
    {
        const Spirit.SpiritTypeFlags All = Spirit.SpiritTypeFlags.Fire | Spirit.SpiritTypeFlags.Earth | Spirit.SpiritTypeFlags.Wind;
        // Turns the type's number into its flag, so number 2 gives 1 << 2 = 4. This holds only
        // while the flags keep the order of the types.
        c._StrongReactionCondition.SetConditions(true, (Spirit.SpiritTypeFlags)(1 << (int)c._SpiritType), 0);
        c._WeakReactionCondition.SetConditions(false, All, All);
        c._StrongReactionSettings._Emission = PointReactionSettings.EmissionLevel.Strong;
        c._StrongReactionSettings._Vibration = PointReactionSettings.VibrationType.WeakOnce;
        // Vibration is set for the strong reaction only; the weak one keeps the value its settings
        // start with.
        c._WeakReactionSettings._Emission = PointReactionSettings.EmissionLevel.Weak;
    }

    static void BuildEmblem(ChargerVisuals look, Charger charger, SpiritElement element)
    {
        var o = look.Object;
        look.Charger = charger;
        look.Emblem = o.Child("Form").Transform;
        // The fixed scale sits on a child because ChargerVisuals overwrites the scale and rotation
        // of Form at each step.
        look.Emblem.Object.Child("Shape", s =>
        {
            s.Transform.LocalScale = new Vector3(EmblemScale);
            s.AddShadowlessMesh(element.StrongForm, SpiritElement.Shine);
        });
        // A sibling of Form, so it does not inherit the animated scale; ChargerVisuals sets its
        // SizeFactor instead.
        look.Halo = element.AddHalo(o.Child("Halo"), EmblemScale * 4);
        // Intensity is left out here because ChargerVisuals sets it at each step from the emblem's
        // size.
        look.Light = o.Add(new PointLight { Color = element.Color, Range = 6.5f });
        look.Sparks = element.AddSparks(o.Child("Sparks"));
        var sparks = look.Sparks;
        sparks.Shape = EmitterShape.Ring;
        sparks.Extent = new Vector3(0.35f);
        sparks.Rate = 7;
        sparks.Life = new(1.2f, 2.2f);
        sparks.Speed = new(0, 0.12f);
        sparks.Size = new(0.08f, 0.17f);
        sparks.Force = Vector3.UnitY * 0.9f;
        BuildOrbitingSparks(sparks.Object.Child("Ring"), element);
    }

    /// <summary>Particles that drift in from all sides and orbit the emblem.</summary>
    static void BuildOrbitingSparks(SceneObject o, SpiritElement element)
    {
        var scraps = element.AddSparks(o);
        scraps.Shape = EmitterShape.Sphere;
        scraps.Extent = new Vector3(1.3f);
        scraps.Rate = 6;
        scraps.Life = new(2, 4);
        // The particles get no speed of their own; the absorber below moves them from the sphere
        // to its disc of radius 0.85.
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

    static void BuildPetals(Animator animator)
    {
        for (var i = 0; i < PetalNames.Length; i++)
        {
            // Integer division, exact for five petals at 72 degrees each. A count that does not
            // divide 360 would leave a wider gap after the last petal.
            var rotation = Maths.Euler(0, i * 360 / PetalNames.Length, 0);
            animator.Bone(PetalNames[i], at: rotation.Forward() * 0.2f, rotation: rotation).Object.Add(new MeshRenderer
            {
                Mesh = Petal,
                Materials = [Lacquer],
            });
        }
        animator.Controller = Petals;
    }

    static AnimatorController MakePetals()
    {
        var controller = new AnimatorController("Charger").Ints("PointEmissionState");
        var layer = controller.Layer("Petals");
        // The position in this array is the value of PointEmissionState that selects the state, so
        // the order matters: 0 is Off, 1 Weak and 2 Strong.
        var states = new (string Name, float Angle)[] { ("Off", 0), ("Weak", 14), ("Strong", 34) };
        foreach (var (name, angle) in states)
        {
            var state = layer.State(name, new AnimationClip(3, p =>
            {
                // The offset by index keeps the petals from swaying in step. Each clip captures
                // the angle of its own loop pass.
                for (var i = 0; i < PetalNames.Length; i++) p.Rotate(PetalNames[i], angle + 2 * p.Wave(1, i * 0.2f));
            }).Looping());
            // Links each state directly to the two others, so the petals can go from Strong to Off
            // without passing Weak.
            for (var level = 0; level < states.Length; level++)
                if (states[level].Name != name) state.To(states[level].Name).When("PointEmissionState", level).Over(0.12f);
        }
        return controller;
    }

    /// <summary>
    /// Profile points are radius and height. The upper gold collar is wider than 0.2 at height 0.3
    /// and so encloses the petal hinges.
    /// </summary>
    static Mesh MakeFoot() => new MeshBuilder(7).Vary(0.05f)
        .Paint(Palette.Red).Lathe(8, new(0.46f, 0), new(0.46f, 0.1f), new(0.36f, 0.16f), new(0.2f, 0.2f), new(0.16f, 0.3f))
        .Paint(Palette.Gold).At(0, 0.1f, 0).Lathe(8, new(0.47f, 0), new(0.49f, 0.02f), new(0.47f, 0.045f))
        .Paint(Palette.Gold).At(0, 0.27f, 0).Lathe(8, new(0.17f, 0), new(0.24f, 0.04f), new(0.24f, 0.09f), new(0.12f, 0.11f))
        .Build("ChargerFoot");

    /// <summary>Rises from its hinge at the origin and leans outwards along +z.</summary>
    static Mesh MakePetal()
    {
        Span<(float Up, float Out, float Width)> outline =
        [
            (0, 0, 0.09f), (0.16f, 0.12f, 0.19f), (0.36f, 0.17f, 0.2f), (0.54f, 0.14f, 0.13f), (0.7f, 0.2f, 0.015f),
        ];
        var rings = new List<Vector3[]>();
        var rib = new List<Vector3>();
        foreach (var (up, outwards, width) in outline)
        {
            // Four points in the same order for each ring, as the loft joins them by position: one
            // edge, the inner middle, the other edge, the outer middle. The edges lie further in
            // than the middle, which curves the petal.
            rings.Add([new(-width, up, outwards - 0.04f), new(0, up, outwards - 0.015f), new(width, up, outwards - 0.04f),
                new(0, up, outwards + 0.02f)]);
            // Lies 0.002 outside the outer middle, so that the gold tube stands out from the
            // surface.
            rib.Add(new Vector3(0, up, outwards + 0.022f));
        }
        return new MeshBuilder(5).Paint(Ink).Loft(rings).Paint(Palette.Gold).Tube([.. rib], 0.012f, 4).Build("ChargerPetal");
    }
}
