using static Content.Kit;

namespace Content;

public static class JibPiece
{
    public const float BellRadius = 0.9f;

    const float RestSeconds = 5;

    /// <summary>Half the distance between the upper ends of the two chains.</summary>
    const float HalfSpan = 1.3f;

    static readonly Color Bronze = Color.Hex("#C9953F");

    /// <summary>
    /// A crane whose bell hangs on two chains, so that it swings only along the yaw. Pulled back and let go, it strikes what stands within
    /// about 40 % of the chains' length beyond it: a gong rings, and any other state machine on the struck object gets "STRUCK".
    /// </summary>
    /// <param name="foot">Where the mast stands: beside the swing, not in it.</param>
    /// <param name="bell">The centre of the bell at rest.</param>
    public static Pendulum Jib(this Kit kit, Vector3 foot, Vector3 bell, float yaw = 0, float length = 7)
    {
        var pivot = kit.Put("JibPivot", bell + Vector3.UnitY * length, yaw, o => kit.AddStaticMesh(o, m => AddCrossbar(m, kit.Palette)));
        kit.Put("Jib", foot, 0, o =>
        {
            var tip = o.Transform.PointToLocal(pivot.Transform.Position);
            AddSolidBox(o, new Vector3(0, 1.5f, 0), new Vector3(0.8f, 3, 0.8f));
            kit.AddStaticMesh(o, m => AddCrane(m, kit.Palette, tip));
        });
        return kit.Put("JibBell", bell, yaw, o => BuildBell(kit, o, pivot.Transform, length)).Get<Pendulum>()!;
    }

    static void BuildBell(Kit kit, SceneObject o, Transform pivot, float length)
    {
        o.Layer = Const.LayerPointable;
        o.Add(new SphereCollider { Radius = BellRadius });
        var body = o.Add(new Body { Mass = 15, Freeze = Freeze.Rotation });
        var model = o.Child("Model");
        var bell = kit.AddSharedMesh(model, "JibBell", m => AddBell(m, kit.Palette));
        // Their shadow would be thinner than a texel.
        var chains = kit.AddSharedMesh(model.Child("Chains"), $"JibChains {length}", m =>
        {
            m.Lacquer(Palette.Ink);
            foreach (var (from, to) in ChainsOf(length)) AddChain(m, from, to);
        });
        chains.CastsShadow = false;
        foreach (var renderer in (MeshRenderer[])[bell, chains])
        {
            renderer.Materials = Surfaces.Emissive(kit.Palette.Light * 0.5f)[..renderer.Materials.Length];
            renderer.Values.Set("_EmissionScale", 0);
        }
        var grabbable = o.Add(new Grabbable { _Rigidbody = body, _EmitRenderers = [bell, chains], _IsHandleBreakOnCollision = false });
        MagnetTuning.Tune(grabbable);
        // The tether's force is limited along each axis of the hand. The usual firm spring reaches the limit on two of them at once, which
        // turns a pull from the side away from the hand: the bell would hardly swing.
        grabbable._TetherOnGrabParams.HandXYZDrive = new JointDrive(5, 0.6f, 16);

        // The joint sits on the pivot, so that it stays valid wherever the kit's root is moved.
        pivot.Object.Add(new Body { IsKinematic = true });
        o.Add(new ConfigurableJoint
        {
            ConnectedBody = pivot.Object.Get<Body>(),
            ConnectedAnchor = Vector3.Zero,
            Settings = new() { X = JointMotion.Locked, Y = JointMotion.Limited, Z = JointMotion.Limited, LinearLimit = length },
        });
        o.Add(new Pendulum
        {
            _Grabbable = grabbable,
            _Pivot = pivot,
            _Model = model.Transform,
            _Striker = BuildStriker(o.Child("Striker"), grabbable),
            _StrikeSoundID = "SE_MAP_BELL_1",
        });
    }

    /// <summary>The part that stuns a boss. After the boss has answered with "HIT", the bell can't be used for a while.</summary>
    static SphereCollider BuildStriker(SceneObject o, Grabbable bell)
    {
        o.Layer = Const.LayerPointable;
        o.Tag = Const.TagStun;
        o.Add<StateMachine>(m =>
        {
            m.State("Ready", new Call(() => bell.IsEnabled = true)).On("HIT", "Rest");
            m.State("Rest", new Call(() => bell.IsEnabled = false), new WaitTime { Seconds = RestSeconds }).Then("Ready");
        });
        return o.Add(new SphereCollider { Radius = BellRadius * 1.3f, IsTrigger = true });
    }

    internal static void AddBell(MeshBuilder m, Palette palette)
    {
        m.Lacquer(Bronze, 0.15f).Lathe(14,
            new(0, -0.6f), new(0.78f, -0.95f), new(0.98f, -0.95f), new(0.98f, -0.8f), new(0.8f, -0.45f), new(0.72f, 0.35f),
            new(0.55f, 0.72f), new(0.2f, 0.88f), new(0, 0.9f));
        m.Lacquer(palette.Accent).At(0, -0.52f, 0).Prism(14, 0.86f, 0.16f, 0.02f).At(0, 0.25f, 0).Prism(14, 0.76f, 0.1f, 0.02f);
        m.Lacquer(Palette.PaleGold, 0.5f);
        for (var yaw = 0; yaw < 360; yaw += 90)
        {
            var boss = Maths.Polar(yaw, 0.73f, -0.08f);
            m.At(boss, new Vector3(90, yaw, 0)).Prism(8, 0.19f, 0.09f, 0.03f);
        }
        m.Lacquer(Palette.Ink).At(0, 0.85f, 0).Prism(6, 0.16f, 0.35f, 0.04f).At(0, -1.05f, 0).Sphere(0.2f, 6);
    }

    /// <summary>Where the two chains of a bell start and end.</summary>
    internal static IEnumerable<(Vector3 From, Vector3 To)> ChainsOf(float length) =>
        Sides.Select(side => (new Vector3(0, 1.1f, 0), new Vector3(side * HalfSpan, length, 0)));

    static void AddChain(MeshBuilder m, Vector3 from, Vector3 to)
    {
        const float LinkLength = 0.5f;
        var links = (int)(Vector3.Distance(from, to) / (LinkLength * 0.72f));
        for (var i = 0; i < links; i++)
        {
            var at = Vector3.Lerp(from, to, (i + 0.5f) / links);
            var euler = (Maths.LookRotation(to - from, Vector3.UnitZ) * Maths.Euler(0, 0, i % 2 * 90)).ToEuler();
            m.At(at, euler).Link(LinkLength, LinkLength * 0.5f, LinkLength * 0.15f, corners: 6, sides: 3);
        }
    }

    internal static void AddCrossbar(MeshBuilder m, Palette palette)
    {
        m.Lacquer(Palette.Ink).Beam(new(-HalfSpan - 0.5f, 0.1f, 0), new(HalfSpan + 0.5f, 0.1f, 0), new(0.3f, 0.26f), 0.2f, 1.3f, 0.04f);
        m.Lacquer(palette.Accent).At(0, 0.1f, 0).Prism(6, 0.22f, 0.7f, 0.05f).Lacquer(Palette.Gold);
        foreach (var side in Sides) m.At(side * HalfSpan, 0, 0).Sphere(0.2f, 6);
    }

    /// <summary>A mast with a boom to the tip, a stay above it, and a counterweight behind.</summary>
    internal static void AddCrane(MeshBuilder m, Palette palette, Vector3 tip)
    {
        var end = tip + Vector3.UnitY * 0.7f;
        var joint = Vector3.UnitY * (end.Y - 1.2f);
        var top = Vector3.UnitY * (end.Y + 2.4f);
        var tail = joint - (end - joint) * 0.35f;
        m.Paper(palette.Stone * 0.85f).Prism(8, 0.75f, 0.7f, 0.1f, top: 0.8f);
        m.Lacquer(palette.Accent).Prism(8, 0.3f, top.Y, top: 0.55f).Beam(tail, end, new(0.28f, 0.36f), bevel: 0.04f);
        m.Lacquer(Palette.Ink).Tube([tail, top, end], 0.04f, 4).Tube([joint * 0.7f, Vector3.Lerp(joint, end, 0.45f)], 0.09f, 5)
            .Tube([tail, tail - Vector3.UnitY * 1.2f], 0.04f, 4);
        m.Lacquer(Palette.Gold).At(0, top.Y, 0).Cone(6, 0.26f, 0.7f).At(0, joint.Y - 0.3f, 0).Prism(8, 0.34f, 0.6f, 0.06f);
        m.Paper(palette.Stone * 0.8f).At(tail.X, tail.Y - 2.1f, tail.Z).Prism(6, 0.55f, 1, 0.15f, top: 0.7f);
    }
}
