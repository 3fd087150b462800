/*
 * Builds what helps or hurts the player: crates and blocks for the magnet, warp stones, sources of
 * spirits, thorns, secret targets and the gate at the end. The public methods for these place an
 * object, furnish it with colliders and meshes and add the components that act. Whatever the
 * magnet takes goes through Carry, which adds the body, the mesh and the Grabbable in that order
 * and expects the colliders to be there already. AddLight and Shine make parts glow, and React
 * sets how a Pointable answers a hand.
 */
namespace Content;

// What helps the player on, or hurts.
public sealed partial class Kit
{
    /// <summary>A box for the magnet, in kilograms.</summary>
    public SceneObject Crate(Vector3 at, float size = 0.8f, float mass = 10, float yaw = 0) => Put("Crate", at, yaw, o =>
    {
        Solid(o, new Vector3(0, size / 2, 0), new Vector3(size));
        // The size is part of the name because ShowAlike goes by it: crates of 0.8 and 1.2 must
        // not pass for the same mesh.
        Carry(o, mass, $"Crate {size}", m => AddCrate(m, size));
    });

    /// <summary>A stone so heavy that the magnet lifts it only while the partner helps.</summary>
    public SceneObject Block(Vector3 at, float size = 1.3f, float yaw = 0) => Put("Block", at, yaw, o =>
    {
        Solid(o, new Vector3(0, size / 2, 0), new Vector3(size));
        Carry(o, 60, $"Block {size}", m => AddBlock(m, size)).IsLv2Grabbable = true;
    });

    /// <summary>Takes the player to another place, who then looks along that turn.</summary>
    public SceneObject WarpStone(Vector3 at, Vector3 to, float lookTurn = 0) => Put("WarpStone", at, 0, o =>
    {
        o.Layer = Const.LayerPointable;
        Solid(o, new Vector3(0, 0.9f, 0), new Vector3(0.8f, 1.8f, 0.8f));
        o.Add(new NavObstacle { Radius = 0.5f });
        Show(o, m => m.Paper(look.Stone * 0.75f).Prism(8, 0.62f, 0.16f, 0.04f).At(0, 0.15f, 0).Prism(8, 0.44f, 0.14f, 0.04f));
        var animator = o.Add<Animator>();
        // The lights hang from bones of the animator and not from the stone, so they can move
        // while plinth and collider stay still.
        var (ring, outer) = (animator.Bone("Ring", at: new Vector3(0, 1.15f, 0)).Object, animator.Bone("Outer", at: new Vector3(0, 0.42f, 0)).Object);
        animator.Controller = MachineLooks.WarpStone;
        Shine(animator,
            AddLight(ring, "Crystal", m => m.Lathe(5, new(0.05f, -0.5f), new(0.26f, -0.08f), new(0.2f, 0.2f), new(0, 0.46f))),
            AddLight(outer, "Shards", m => AddShards(m, 6, 0.5f)));
        // The destination is an object of its own, whose place and yaw carry to and lookTurn. The
        // component needs only its transform.
        o.Add(new WarpStone
        {
            _Animator = animator,
            _PlayerLocator = Put("WarpPlace", to, lookTurn).Transform,
            PointerEffectType = HandDeviceControlAction.PointerEffectType.AimWarpStone,
        });
    });

    /// <summary>A source of spirits. Nobody walks through it.</summary>
    public Charger Charger(Vector3 at, Spirit.SpiritType type, string name = "Charger") =>
        ChargerModel.Build(Put(name, at, 0, o => o.Add(new NavObstacle { Radius = 0.45f })), type);

    /// <summary>Ground that hurts whoever stands in it.</summary>
    public SceneObject Thorns(Vector3 at, float width = 2, float depth = 2, float yaw = 0) => Put("Thorns", at, yaw, o =>
    {
        Trigger(o, new Vector3(0, 0.4f, 0), new Vector3(width, 0.8f, depth));
        o.Add(new DamageArea { _DamageSEID = "SE_MAP_THORNS" });
        Show(o, m =>
        {
            // A thicket of bent stems on burnt ground.
            m.Paper(Palette.Ink).At(0, 0.01f, 0).Box(new Vector3(width, 0.03f, depth), 0.015f);
            // Eight stems for each square metre, cut down to a whole number: 2 by 2 gives 32, 1.5
            // by 0.9 gives 10. An area below 0.125 gives none.
            var count = (int)(width * depth * 8);
            for (var i = 0; i < count; i++)
            {
                var stem = Color.Lerp(Palette.Ink, Color.Hex("#A8285E"), m.Roll(0.1f, 0.9f));
                var (height, lean) = (m.Roll(0.3f, 0.75f), m.Roll(8, 34));
                m.Lacquer(stem).At(m.Roll(-0.46f, 0.46f) * width, 0, m.Roll(-0.46f, 0.46f) * depth, new Vector3(lean, m.Roll(0, 360), 0)).Cone(4, 0.065f, height);
                // No new At is given, so the bright tip takes the place and lean of the stem just
                // drawn. Stems 0, 3, 6 and so on get one, 11 out of 32. The tallest ends at 0.75 *
                // 1.04 = 0.78, still inside the trigger's 0.8.
                if (i % 3 == 0) m.Lacquer(Color.Hex("#FF5A7A"), 0.35f).Lathe(4, new(0.02f, height * 0.72f), new(0, height * 1.04f));
            }
        });
    });

    /// <summary>A hidden target, its middle at the place, that any spirit strikes down. Its ID is unique in the map.</summary>
    public SceneObject SecretTarget(Vector3 at, int id, float yaw = 0) => Put("SecretTarget", at, yaw, o =>
    {
        LetSpiritsStrike(o);
        // Collider and mesh share this child, which is handed over as _MeshRoot. Switching it off
        // removes both and leaves the parent with its scraps and state machines in place.
        var target = o.Child("Target", t =>
        {
            Solid(t, Vector3.Zero, new Vector3(0.6f, 0.6f, 0.14f));
            ShowAlike(t, "Target", AddTarget);
        });
        o.Add(new SecretPoint
        {
            _ID = id,
            _MeshRoot = target,
            _HitEffect = o.Child("Scraps", AddScraps),
            _FlavorEventFSM = o.Child("Remarks").Add<StateMachine>(m =>
            {
                // Quiet does nothing and waits for an event that comes from outside this method.
                // FIRST_SECRET_POINT leads through a pause of 1.2 seconds to the first remark, the
                // other event through the same pause to the second.
                m.State("Quiet");
                m.State("First", new WaitTime { Seconds = 1.2f }).Then("Praise");
                m.State("Praise", Say("VO_P0001_SecretPoint01_01"));
                m.State("More", new WaitTime { Seconds = 1.2f }).Then("Wonder");
                m.State("Wonder", Say("VO_P0001_SecretPoint02_01"));
                m.On("FIRST_SECRET_POINT", "First").On("MORE_SECRET_POINT_AFTER_CLEAR", "More");
            }),
        });
        o.Add<StateMachine>(m =>
        {
            // The callback ignores which spirit it was, so any of them gives HIT. Found has no
            // transition out, so this machine counts a target once, however often it is struck.
            m.State("Whole", HearSpirit(_ => "HIT")).On("HIT", "Found");
            m.State("Found", new AddSecretPoint { SecretPoint = o });
        });
    });

    /// <summary>Something that the partner has to say.</summary>
    static Call Say(string voiceId) => new(() => Partner.Instance.VocalizationController?.PlayVoice(voiceId));

    /// <summary>The way out: a gate with a veil of light. The object's trigger tells who walks in.</summary>
    public SceneObject Goal(Vector3 at, float yaw = 0, float width = 3, float height = 3.4f) => Put("Goal", at, yaw, o =>
    {
        // So deep that nobody warps past it.
        Trigger(o, new Vector3(0, height / 2, 1.2f), new Vector3(width - 0.5f, height, 3.2f));
        // Each post is a child with its own box, which keeps solid colliders off the object that
        // holds the trigger. At width 3 the posts leave 2.6 between them, and the trigger fills
        // 2.5 of it.
        foreach (var side in Sides) o.Child("Post", p => Solid(p, new Vector3(side * width / 2, height / 2, 0), new Vector3(0.4f, height, 0.4f)));
        Show(o, m =>
        {
            AddGate(m, width, height);
            // Streamers of light fall from the beam.
            const int Count = 11;
            for (var i = 0; i < Count; i++)
            {
                var length = height * 0.74f * m.Roll(0.7f, 1);
                m.Paper(Color.Lerp(look.Accent, Palette.Gold, m.Roll(0.4f, 1)), 0.7f);
                // Taking half the length from 0.78 of the height lines up the tops, while the
                // lower ends stay ragged. At height 3.4 the tops hang at 2.65, and the longest
                // streamer, 2.52, ends about 0.14 above the ground.
                m.At(((i + 0.5f) / Count - 0.5f) * (width - 0.5f), height * 0.78f - length / 2, m.Roll(-0.05f, 0.05f)).Box(new Vector3(0.05f, length, 0.02f));
            }
        });
    });

    /// <summary>Lets the magnet take something. What looks the same has the same name.</summary>
    public Grabbable Carry(SceneObject o, float mass, string name, Action<MeshBuilder> shape)
    {
        o.Layer = Const.LayerPointable;
        var body = o.Add(new Body { Mass = mass });
        var renderer = ShowAlike(o, name, shape);
        // Cuts the glowing materials to the number the renderer already has, so this must follow
        // ShowAlike. If the renderer had more than Glowing supplies, the range would throw.
        renderer.Materials = Surfaces.Glowing(look.Light * 0.5f)[..renderer.Materials.Length];
        renderer.Values.Set("_EmissionScale", 0);
        // The list is made once, here. A collider added after Carry is not in it, which is why
        // Crate, Block, Ball and Egg create theirs first.
        o.Add(new IgnoreCollisionController { _Rigidbody = body, _Colliders = [.. o.GetAll<Collider>()] });
        // Returned so that callers can adjust it: Block sets IsLv2Grabbable, and Egg switches
        // _IsEnabled off.
        return o.Add<Grabbable>(g =>
        {
            g._Rigidbody = body;
            g._EmitRenderers = [renderer];
            MagnetFeel.Tune(g);
        });
    }

    void AddCrate(MeshBuilder m, float size)
    {
        var middle = size / 2;
        m.Paper(Palette.Wood).At(0, middle, 0).Box(new Vector3(size * 0.94f), 0.02f).Lacquer(look.Accent);
        // reach is the distance from the middle to the axis of a bar, such that the outer faces
        // end at size / 2. At size 0.8 the bar is 0.104 and reach 0.348, and 0.348 + 0.052 = 0.4.
        var (bar, reach) = (size * 0.13f, (size - size * 0.13f) / 2);
        // Four pairs of signs with three bars each, along y, x and z, make the twelve edges of the
        // cube.
        foreach (var a in Sides)
            foreach (var b in Sides)
            {
                m.At(a * reach, middle, b * reach).Box(new Vector3(bar, size, bar), 0.015f);
                m.At(0, middle + a * reach, b * reach).Box(new Vector3(size, bar, bar), 0.015f);
                m.At(a * reach, middle + b * reach, 0).Box(new Vector3(bar, bar, size), 0.015f);
            }
        m.Lacquer(Palette.Gold).At(0, middle, 0).Box(new Vector3(size * 0.3f, size * 0.3f, size * 0.98f), 0.02f).Box(new Vector3(size * 0.98f, size * 0.3f, size * 0.3f), 0.02f);
    }

    void AddBlock(MeshBuilder m, float size)
    {
        m.Paper(look.Stone * 0.85f).At(0, size / 2, 0).Box(new Vector3(size), size * 0.1f);
        foreach (var yaw in (ReadOnlySpan<int>)[0, 90, 180, 270])
        {
            // The turned frame holds for what follows, so one drawing at -size / 2 serves the four
            // upright sides. Top and bottom stay bare.
            m.From(default, new Vector3(0, yaw, 0)).Lacquer(Palette.Ink);
            foreach (var y in (ReadOnlySpan<float>)[0.2f, 0.8f]) m.At(0, size * y, -size / 2).Box(new Vector3(size * 0.82f, size * 0.1f, 0.05f), 0.015f);
            m.Lacquer(Palette.Gold).At(0, size / 2, -size / 2).Box(new Vector3(size * 0.34f, size * 0.34f, 0.06f), 0.02f);
        }
    }

    /// <summary>A part that shines in the chapter's light.</summary>
    public MeshRenderer AddLight(SceneObject o, string name, Action<MeshBuilder> shape) =>
        o.Show(Same(name, m => shape(m.Paper(look.Light))), new Material("Light", Color.White * 0.4f) { Emission = look.Light });

    public static void Shine(Animator animator, params Renderer[] renderers) =>
        animator.Object.Add(new Glow { Animator = animator, Renderers = renderers });

    /// <summary>Answers every pointing hand by light and a short pulse.</summary>
    public static void React(Pointable it, Animator glow)
    {
        // ~0 sets every bit, so Any covers whatever spirit flags exist, including ones added
        // later.
        const Spirit.SpiritTypeFlags Any = (Spirit.SpiritTypeFlags)~0;
        it._EmissionAnimator = glow;
        it._StrongReactionCondition.SetConditions(true, Any, Any);
        it._StrongReactionSettings._Emission = PointReactionSettings.EmissionLevel.Strong;
        it._StrongReactionSettings._Vibration = PointReactionSettings.VibrationType.WeakOnce;
    }

    /// <summary>Splinters in a ring.</summary>
    static void AddShards(MeshBuilder m, int count, float radius)
    {
        for (var i = 0; i < count; i++)
        {
            // One angle gives both place and turn, so the long side of a splinter, 0.2 along x,
            // follows the ring instead of pointing outwards.
            var yaw = i * 360f / count;
            var place = Maths.Euler(0, yaw, 0).Forward() * radius;
            m.At(place.X, 0, place.Z, new Vector3(0, yaw, 0)).Box(new Vector3(0.2f, 0.05f, 0.04f), 0.015f);
        }
    }

    /// <summary>Rings of paper round a golden eye.</summary>
    static void AddTarget(MeshBuilder m)
    {
        // Four discs, each smaller and further towards -z than the one before, so a rim of each
        // shows round the next. Only palette colours are used and none from look, which suits the
        // single mesh name that SecretTarget gives them.
        m.Paper(Palette.Paper).At(0, 0, 0, Ahead).Prism(12, 0.3f, 0.04f).Paper(Palette.Red).At(0, 0, -0.03f, Ahead).Prism(12, 0.21f, 0.03f);
        m.Paper(Palette.Paper).At(0, 0, -0.05f, Ahead).Prism(12, 0.13f, 0.03f).Paper(Palette.Gold, 0.6f).At(0, 0, -0.07f, Ahead).Prism(6, 0.06f, 0.03f);
    }

    /// <summary>What is left of a target flutters down.</summary>
    static void AddScraps(SceneObject o)
    {
        // Off from the start, so that the single burst waits until the object is switched on.
        // SecretPoint holds it as _HitEffect. With Rate 0 and no loop, the 60 scraps are all that
        // come.
        o.SetActive(false);
        o.Add(new ParticleSystem
        {
            Materials = [Surfaces.Scraps],
            Loops = false,
            Duration = 0.1f,
            Rate = 0,
            Burst = 60,
            Shape = EmitterShape.Sphere,
            Extent = new Vector3(0.2f),
            Life = new(0.8f, 1.8f),
            Speed = new(0.5f, 2.5f),
            Size = new(0.03f, 0.08f),
            Spin = new(-400, 400),
            Force = new Vector3(0, -2.5f, 0),
            Drag = 1.5f,
            ColorOverLife = new Gradient((0, Palette.Gold), (0.6f, Palette.Paper), (1, Palette.Paper.WithAlpha(0))),
        });
    }

    /// <summary>Crumbs that fall from the edge of what moves.</summary>
    void AddDust(SceneObject o, float width, float depth)
    {
        // Switches off and moves the object it is given, so that has to be a child made for the
        // dust and not the moving thing itself. At most 40 * 2.5 = 100 crumbs live at once, under
        // the capacity of 120.
        o.SetActive(false);
        o.Transform.LocalPosition = new Vector3(0, -1, 0);
        o.Add(new ParticleSystem
        {
            Materials = [Surfaces.Scraps],
            Shape = EmitterShape.Box,
            Extent = new Vector3(width * 0.45f, 0.3f, depth * 0.45f),
            Rate = 40,
            Capacity = 120,
            Life = new(1, 2.5f),
            Speed = new(0, 0.3f),
            Size = new(0.03f, 0.1f),
            Spin = new(-200, 200),
            Force = new Vector3(0, -3, 0),
            ColorOverLife = Gradient.Between(look.Clay, look.Clay.WithAlpha(0)),
        });
    }
}
