namespace Content;

/// <summary>How the fetters look: a riveted iron ball with a keyhole on every side, and the chain to the partner's ankle.</summary>
static class FettersLook
{
    public const float Radius = 0.25f;

    /// <summary>The ball is flattened below, so its centre is lower than its radius.</summary>
    public const float CentreHeight = 0.21f;

    const int Sides = 16;

    public static readonly Color Iron = Color.Hex("#454252"), Steel = Color.Hex("#9A9AAA");

    static readonly Mesh Ball = MakeBall();
    static readonly Mesh Locks = AroundBall("Locks", 4, m => m.Paint(Palette.Gold)
        .At(0, CentreHeight - 0.012f, Radius + 0.008f).Box(new Vector3(0.115f, 0.125f, 0.04f), 0.016f)
        .At(0, CentreHeight + 0.05f, Radius + 0.004f, new Vector3(90, 0, 0)).Link(0.11f, 0.085f, 0.018f));
    static readonly Mesh Keyholes = AroundBall("Keyholes", 4, m => m
        .At(0, CentreHeight + 0.004f, Radius + 0.02f, new Vector3(90, 0, 0)).Prism(10, 0.019f, 0.011f)
        .At(0, CentreHeight - 0.026f, Radius + 0.025f).Box(new Vector3(0.018f, 0.05f, 0.012f)));

    /// <summary>Adds the ball to the fetters' object, and returns the locks, which glow while the magnet can grab it.</summary>
    public static Renderer AddBall(SceneObject o)
    {
        var ball = o.Add(new MeshRenderer { Mesh = Ball, Materials = [Surfaces.Glossy] });
        var locks = o.Child("Locks").Add(new MeshRenderer
        {
            Mesh = Locks,
            Materials = [new Material("Locks", Color.White) { Emission = Palette.Of(1).Light * 0.6f }],
            CastsShadow = false,
        });
        locks.Values.Set("_EmissionScale", 0);
        var keyholes = o.Child("Keyholes").AddShadowlessMesh(Keyholes, new Material("Keyholes", Color.White) { Shader = "Unlit" });
        // While carried against a wall, the ball can reach the player's eyes.
        foreach (var renderer in (ReadOnlySpan<Renderer>)[ball, locks, keyholes]) renderer.FadesNearCamera = true;

        var controller = new AnimatorController("Fetters").Ints("Mode").Bools("Effect_BlackMode");
        controller.Layer("Base Layer").State("Relay").With(() => new FettersEmission());
        o.Add(new FettersGlow
        {
            _Animator = o.Add(new Animator { Controller = controller }),
            _Metal = [ball, locks],
            _Keyholes = keyholes,
        });
        return locks;
    }

    /// <summary>Adds the visible chain beside the ball, so that each can be hidden without the other.</summary>
    public static void AddChain(Partner partner)
    {
        var controller = new AnimatorController("Chain").Triggers("Fade", "ForcedReset").Curves(ChainRope.Faded);
        var layer = controller.Layer("Base Layer");
        layer.State("Shown").To("Fading").When("Fade").Over(0);
        layer.State("Fading", new AnimationClip(2).WithCurve(ChainRope.Faded, Curve.Linear(0, 0, 2, 1)))
            .To("Shown").When("ForcedReset").Over(0);

        var o = partner.Object.Child("Chain");
        var fetters = partner._Fetters;
        fetters.ChainAnimator = o.Add(new Animator { Controller = controller, Enabled = false });
        o.Add(new ChainRope(o) { _Partner = partner, _Animator = fetters.ChainAnimator });
        fetters._ChainsMeshRoot = o.Add<MeshRoot>();
    }

    static Mesh MakeBall()
    {
        var outline = Enumerable.Range(0, 9).Select(i => MathF.SinCos((33 + 15.5f * i) * Maths.DegToRad))
            .Select(a => new Vector2(a.Sin * Radius, CentreHeight - a.Cos * Radius));
        var m = new MeshBuilder().Vary(0.15f).Paint(Iron).Lathe(Sides, [.. outline]).Vary(0)
            .Paint(Palette.Red).At(0, CentreHeight - 0.035f, 0).Prism(Sides, Radius + 0.008f, 0.07f, 0.008f);
        var rivets = AroundBall("Rivets", Sides, r => r.Paint(Steel).At(0, CentreHeight, Radius + 0.002f).Sphere(0.014f, 4));
        return m.Add(rivets, part: 0, Matrix4x4.Identity).Build("Fetters");
    }

    static Mesh AroundBall(string name, int count, Action<MeshBuilder> shape)
    {
        var m = new MeshBuilder();
        for (var i = 0; i < count; i++) shape(m.From(Vector3.Zero, Vector3.UnitY * (360f * i / count)));
        return m.Build(name);
    }
}
