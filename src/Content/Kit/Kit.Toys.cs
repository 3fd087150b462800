namespace Content;

// What turns, rings, rolls and flies.
public sealed partial class Kit
{
    /// <summary>The golden field of a dial, in the degrees of its hand.</summary>
    public static readonly (float From, float To) DialField = (150, 260);

    /// <summary>A knob on a short post that does something each time a hand sets it off.</summary>
    public SceneObject Button(Vector3 at, Action press) => Put("Button", at, 0, o =>
    {
        o.Layer = Const.LayerPointable;
        Solid(o, new Vector3(0, 0.45f, 0), new Vector3(0.44f, 0.9f, 0.44f));
        Show(o, m => m.Paper(look.Stone * 0.8f).Prism(8, 0.24f, 0.62f, 0.05f).Lacquer(Palette.Gold).At(0, 0.6f, 0).Prism(8, 0.17f, 0.05f, 0.015f));
        var animator = o.Add<Animator>();
        var knob = animator.Bone("Arm", at: new Vector3(0, 0.64f, 0)).Object;
        animator.Controller = MachineLooks.Lever;
        Shine(animator, AddLight(knob, "Dome", m => m.Dome(0.14f, 8)));
        o.Add<Lever>(l =>
        {
            l._OnActivate = press;
            l.PointerEffectType = HandDeviceControlAction.PointerEffectType.AimWarpStone;
            React(l, animator);
        });
    });

    /// <summary>A stone that hovers and strays a little.</summary>
    public SceneObject DriftingRock(Vector3 at, float size) => Put("DriftingRock", at, 0, o =>
    {
        ShowAlike(o, "DriftingRock", m => m.Paper(look.Clay).Ball(0.5f, 7, 0.16f).Paper(look.Ground).At(0, 0.3f, 0)
            .Lathe(7, new(0.3f, 0), new(0.36f, 0.08f), new(0.2f, 0.16f)));
        o.Transform.LocalScale = new Vector3(size);
        o.Add<FloatingRock>();
    });

    /// <summary>A spark with wings. The place is its middle.</summary>
    public SceneObject Firefly(Vector3 at) => Put("Firefly", at, 0, o =>
    {
        AddLight(o, "Firefly", m => m.Ball(0.1f, 6));
        SpiritElement.Of(Spirit.SpiritType.Earth).AddHalo(o.Child("Halo"), 1);
    });

    /// <summary>
    /// A bell that is rung by activation. Its machine has to be told how many seconds later, as "Delay", and with which "Voice".
    /// </summary>
    public SceneObject Bell(Vector3 at, float size = 1) => Put("Bell", at, 0, o =>
    {
        var height = 1.3f + size * 0.5f;
        Solid(o, new Vector3(0, height / 2, 0), new Vector3(0.5f * size, height, 0.3f));
        Show(o, m =>
        {
            m.Lacquer(look.Accent);
            foreach (var side in Sides) m.At(side * 0.42f * size, 0, 0).Prism(6, 0.05f, height);
            m.Lacquer(Palette.Ink).At(0, 0, 0).Beam(new(-0.55f * size, height, 0), new(0.55f * size, height, 0), new(0.12f, 0.1f), 0.06f, 1.3f, 0.02f);
        });
        var animator = o.Add<Animator>();
        var disc = animator.Bone("Disc", at: new Vector3(0, height, 0)).Object;
        disc.Transform.LocalScale = new Vector3(size);
        ShowAlike(disc, "Bell", m => m.Lacquer(Color.Hex("#B98A3A"))
            .Lathe(12, new(0.3f, -0.72f), new(0.31f, -0.66f), new(0.22f, -0.5f), new(0.2f, -0.24f), new(0.1f, -0.12f), new(0.03f, 0)));
        animator.Controller = MachineLooks.Gong;
        o.Add<GimmickActivator>();
        o.Add<StateMachine>(m =>
        {
            var (delay, voice) = (m.Var<float>("Delay", exposed: true), m.Var("Voice", "", exposed: true));
            m.State("Still").On(Activate, "Wait");
            m.State("Wait", new WaitTime { Seconds = delay }).Then("Ring");
            m.State("Ring", new SetAnimatorTrigger { Parameter = "Strike" }, new Call(() => SoundManager.Instance.Play3D(voice.Value, o.Transform.Pose))).Then("Still");
        });
    });

    /// <summary>
    /// A dial that spirits can strike, with a golden field. Its animator takes the "Angle" of the hand and shows a "Turn" of the inner disc
    /// by a third, which <see cref="ReflectChildrenRotationAndSetTrigger"/> makes last. The place is its middle.
    /// </summary>
    public SceneObject Dial(Vector3 at, float radius = 1.1f)
    {
        var dial = Put("Dial", at, 0, o =>
        {
            LetSpiritsStrike(o);
            Solid(o, Vector3.Zero, new Vector3(radius * 1.8f, radius * 1.8f, 0.2f));
            Show(o, m =>
            {
                m.Paper(look.Stone * 0.75f).At(0, -at.Y, 0).Prism(8, 0.4f, 0.2f, 0.04f).Lacquer(look.Accent).At(0, 0.1f - at.Y, 0.1f).Prism(8, 0.12f, at.Y);
                m.Lacquer(Palette.Ink).At(0, 0, 0.08f, Ahead).Prism(24, radius + 0.08f, 0.1f, 0.03f);
                AddFace(m, radius);
            });
        });
        var animator = dial.Add<Animator>();
        // The plate keeps what the disc on it has turned.
        var plate = dial.Child("Plate", p => p.Transform.LocalPosition = new Vector3(0, 0, -0.06f));
        var disc = animator.Bone("Disc", parent: plate.Transform).Object;
        ShowAlike(disc, "Dial", m => AddDisc(m, radius * 0.5f));
        ShowAlike(animator.Bone("Hand", at: new Vector3(0, 0, -0.08f)).Object, "DialHand", m => m.Lacquer(look.Accent).At(0, radius * 0.42f, 0)
            .Box(new Vector3(0.07f, radius * 0.95f, 0.03f), 0.01f).Lacquer(Palette.Gold).At(0, 0, 0.01f, Ahead).Prism(8, 0.12f, 0.06f, 0.01f));
        animator.Controller = MachineLooks.Dial;
        var yaw = dial.Add(new AddChildRotationToParent
        {
            _Parent = plate.Transform,
            _Child = disc.Transform,
            _ParentAxis = AddChildRotationToParent.RotationAxis.Z,
            _Negate = true,
        });
        dial.Add(new ReflectChildrenRotationAndSetTrigger { _Animator = animator, _TriggerName = "Rest", _RotationReflectList = [yaw] });
        return dial;
    }

    /// <summary>A ball that machines play with. The place is its middle.</summary>
    public SceneObject RollingBall(Vector3 at, float radius, float mass) => Put("Ball", at, 0, o =>
    {
        o.Add(new Body { Mass = mass, MaxAngularVelocity = 60 });
        o.Add(new SphereCollider { Radius = radius });
        ShowApart(o, m =>
        {
            m.Paper(look.Stone * 0.9f).Ball(radius, 12).Lacquer(Palette.Ink);
            SpiritShapes.AddRing(m, radius * 1.01f, radius * 0.2f, radius * 0.1f, 20);
        });
    });

    /// <summary>A trough that falls from one end to the other along the x axis.</summary>
    public SceneObject BallTrack(Vector3 at, float length, float height) => Put("BallTrack", at, 0, o =>
    {
        var slope = MathF.Atan2(height - 0.1f, length) * Maths.Deg;
        o.Child("Bed", b =>
        {
            b.Transform.LocalPosition = new Vector3(length / 2, height / 2, 0);
            b.Transform.LocalRotation = Maths.Euler(0, 0, -slope);
            var along = length / MathF.Cos(slope * Maths.Rad);
            Solid(b, Vector3.Zero, new Vector3(along, 0.1f, 1));
            foreach (var side in Sides) Solid(b, new Vector3(0, 0.2f, side * 0.5f), new Vector3(along, 0.5f, 0.08f));
            Show(b, m =>
            {
                m.Paper(Palette.Wood).Box(new Vector3(along, 0.1f, 1), 0.02f).Lacquer(look.Accent);
                foreach (var side in Sides) m.At(0, 0.14f, side * 0.5f).Box(new Vector3(along, 0.3f, 0.08f), 0.02f);
            });
        });
        Show(o, m =>
        {
            m.Lacquer(Palette.Ink);
            foreach (var (x, share) in (ReadOnlySpan<(float, float)>)[(0.2f, 0.93f), (length * 0.55f, 0.42f)])
                foreach (var side in Sides) m.At(x, 0, side * 0.42f).Prism(6, 0.07f, height * share);
        });
    });

    /// <summary>A figure of stone that machines move.</summary>
    public SceneObject Statue(Vector3 at, float yaw = 0) => Put("Statue", at, yaw, o =>
    {
        Move(o, new Vector3(0, 0.8f, 0), new Vector3(0.6f, 1.6f, 0.6f), barsWays: false);
        ShowApart(o, m =>
        {
            var stone = look.Stone * 0.85f;
            m.Paper(stone).Lathe(8, new(0.42f, 0), new(0.4f, 0.12f), new(0.3f, 0.5f), new(0.24f, 0.95f), new(0.3f, 1.05f), new(0.14f, 1.18f));
            m.At(0, 1.34f, 0).Ball(0.2f, 8);
            m.Paper(stone * 0.8f).At(0, 1.42f, 0).Lathe(10, new(0.4f, 0), new(0.38f, 0.03f), new(0.1f, 0.2f), new(0, 0.24f));
            foreach (var side in Sides) m.Lacquer(Palette.Ink).At(side * 0.075f, 1.35f, 0.185f).Ball(0.025f, 6);
            m.Lacquer(Palette.Gold);
            SpiritShapes.AddRing(m.At(0, 0.62f, 0), 0.3f, 0.05f, 0.04f, 8);
        });
    });

    /// <summary>A low stone on which something wants to stand.</summary>
    public SceneObject Pedestal(Vector3 at) => Put("Pedestal", at, 0, o => Show(o, m =>
        m.Paper(look.Stone * 0.7f).Prism(12, 0.75f, 0.05f, 0.02f).Lacquer(look.Accent).At(0, 0.04f, 0).Prism(12, 0.5f, 0.02f)));

    /// <summary>A lantern on a hook that figures can take down.</summary>
    public PortableObject HandLantern(Vector3 at, float height = 1.7f) => Put("Hook", at, 0, o => Show(o, m =>
    {
        m.Paper(look.Stone * 0.75f).Prism(6, 0.18f, 0.12f, 0.03f).Lacquer(Palette.Ink).At(0, 0.1f, 0).Prism(6, 0.035f, height);
        m.At(0.14f, height + 0.08f, 0).Box(new Vector3(0.34f, 0.035f, 0.035f));
    })).Child("HandLantern", o =>
    {
        o.Transform.LocalPosition = new Vector3(0.28f, height + 0.05f, 0);
        AddLight(o, "HandLantern", m => m.At(0, -0.36f, 0).Lathe(8, new(0.05f, 0), new(0.11f, 0.05f), new(0.12f, 0.12f), new(0.11f, 0.19f), new(0.05f, 0.24f)));
    }).Add<PortableObject>();

    /// <summary>Lamps side by side that take orders from cut-scenes: "LIGHT" and "DOUSE".</summary>
    public LampRow Row(Vector3 at, int count)
    {
        var row = Within("Row", at);
        return row.Root.Add(new LampRow { Lamps = [.. Enumerable.Range(0, count).Select(i => row.Lamp(new(0.6f * i, 0, 0), 0.9f))] });
    }

    /// <summary>Twelve marks and, from the lower right to the left, the golden field.</summary>
    static void AddFace(MeshBuilder m, float radius)
    {
        m.Paper(Palette.Paper).At(0, 0, 0, Ahead).Prism(24, radius, 0.05f, 0.015f);
        m.Lacquer(Palette.Gold, 0.3f).At(0, 0, -0.055f);
        const int Pieces = 8;
        for (var i = 0; i < Pieces; i++) m.Face(Vector3.Zero, Rim(i), Rim(i + 1));
        m.Lacquer(Palette.Ink);
        for (var i = 0; i < 12; i++)
        {
            var place = Maths.Euler(0, 0, i * 30).Rotate(Vector3.UnitY * (radius * 0.88f));
            m.At(place.X, place.Y, -0.05f, Ahead).Prism(6, i % 3 == 0 ? 0.06f : 0.03f, 0.02f);
        }

        Vector3 Rim(int piece) => Maths.Euler(0, 0, -Maths.Lerp(DialField.From, DialField.To, (float)piece / Pieces)).Rotate(Vector3.UnitY * (radius * 0.95f));
    }

    /// <summary>Three petals.</summary>
    void AddDisc(MeshBuilder m, float radius)
    {
        m.Lacquer(Palette.Ink).At(0, 0, 0, Ahead).Prism(18, radius, 0.04f, 0.01f).Lacquer(look.Accent);
        for (var i = 0; i < 3; i++)
        {
            var place = Maths.Euler(0, 0, i * 120).Rotate(Vector3.UnitY * (radius * 0.56f));
            m.At(place.X, place.Y, -0.035f, Ahead).Prism(10, radius * 0.34f, 0.03f, 0.01f);
        }
    }
}
