using static Content.Kit;

namespace Content;

public static class BelfryPiece
{
    /// <summary>The distance of the belfry's posts from its centre, along x and along z.</summary>
    const float PostOffset = 8;

    const float BeamHeight = 16.5f;
    const float LipHeight = 4.6f;
    const float LogHeight = 7.2f;

    /// <summary>Where the log hangs at rest, its head just touching the bell.</summary>
    const float LogZ = 7.6f;

    const float DrawnDegrees = -32;
    const float SwingSeconds = 1.4f;

    static readonly Color Bronze = Color.Hex("#C79A45");
    static readonly Color Patina = Color.Hex("#4F8F86");
    static readonly AnimatorController Controller = MakeController();

    /// <summary>
    /// A belfry with a bell as large as a house. A chain from <paramref name="winch"/> holds its striking log drawn back. Activation lets
    /// the log go, and the stroke activates the targets.
    /// </summary>
    public static SceneObject Belfry(this Kit kit, Vector3 at, Vector3 winch, params SceneObject[] opens) =>
        kit.Put("Belfry", at, 0, o =>
    {
        foreach (var x in Sides)
            foreach (var z in Sides)
                AddSolidBox(o, new Vector3(x * PostOffset, BeamHeight / 2, z * PostOffset), new Vector3(1.7f, BeamHeight, 1.7f));
        kit.AddStaticMesh(o, m => AddFrame(m, kit.Palette));
        kit.AddShell(at + Vector3.UnitY * (BeamHeight + 1.2f), 0, m => AddRoof(m, kit.Palette));

        var animator = o.Add<Animator>();
        kit.AddDynamicMesh(animator.Bone("Bell", at: Vector3.UnitY * BeamHeight).Object, AddBell);
        kit.AddDynamicMesh(animator.Bone("Log", at: new Vector3(0, BeamHeight, LogZ)).Object, m => AddLog(m, kit.Palette));
        kit.AddGlow(animator.Bone("Waves", at: Vector3.UnitY * LogHeight).Object, "BellWaves", AddWaves).SetActive(true);
        animator.Controller = Controller;

        var tail = new Vector3(0, BeamHeight, LogZ) + Maths.Euler(DrawnDegrees, 0, 0).Rotate(new Vector3(0, LogHeight - BeamHeight, 3.4f));
        var chain = o.Child("Tether");
        new Kit(chain, kit.Palette).Chain(tail, winch - at, sag: 0.8f, size: 0.6f);
        var petals = o.Child("Petals", AddPetalBurst);
        o.Add<StateMachine>(m =>
        {
            m.State("Drawn").On(Activate, "Swing");
            m.State("Swing", new Call(() => PaperDissolve.Remove(chain)), new SetAnimatorTrigger { Parameter = "Strike" },
                PlaySound(o, "SE_MAP_DOOR"), new WaitTime { Seconds = SwingSeconds }).Then("Rung");
            m.State("Rung", PlaySound(o, "SE_MAP_GREAT_BELL"), new ActivateObject { Object = petals }, SendEventTo(Activate, opens));
        });
    });

    static void AddFrame(MeshBuilder m, Palette palette)
    {
        for (var yaw = 0; yaw < 360; yaw += 90)
        {
            m.From(default, new Vector3(0, yaw, 0));
            m.Paper(palette.Stone * 0.8f).At(PostOffset, 0, PostOffset).Prism(8, 1.15f, 0.7f, 0.12f);
            m.Lacquer(Palette.Ink).Prism(12, 0.82f, 1.8f).Lacquer(palette.Accent).Prism(12, 0.78f, BeamHeight + 1, top: 0.8f);
            m.Lacquer(Palette.Gold).Prism(12, 0.8f, 2.05f);
            m.Lacquer(palette.Accent).At(0, BeamHeight + 0.4f, PostOffset).Box(new Vector3(2 * PostOffset + 4, 1.1f, 0.8f), 0.08f);
            foreach (var side in Sides)
            {
                m.Lacquer(palette.Accent).At(0, 0, 0)
                    .Beam(new(side * PostOffset, BeamHeight - 3.4f, PostOffset), new(side * 4.6f, BeamHeight, PostOffset), new(0.5f, 0.5f));
                m.Paper(palette.Light, glow: 0.4f).At(side * 6.2f, BeamHeight - 4.6f, PostOffset + 0.6f)
                    .Lathe(8, new(0.3f, 0), new(0.62f, 0.4f), new(0.62f, 1.1f), new(0.3f, 1.5f), new(0.03f, 1.5f), new(0.03f, 5));
            }
        }
        m.From(default).Paper(Palette.Wood).At(0, BeamHeight + 0.5f, 0).Box(new Vector3(1.4f, 1.2f, 2 * PostOffset + 8), 0.1f);
    }

    static void AddRoof(MeshBuilder m, Palette palette)
    {
        m.Paper(Palette.Wood, glow: 0.15f).At(0, -0.3f, 0).Box(new Vector3(22, 0.1f, 22)).Lacquer(palette.Accent);
        for (var x = -10.5f; x < 11; x += 1.5f) m.At(x, -0.45f, 0).Box(new Vector3(0.25f, 0.25f, 22.6f));
        m.Paper(Palette.Ink * 1.4f).At(0, 0, 0).Roof(25, 25, 6, lift: 1.8f, thickness: 0.25f);
        m.Paper(Palette.Paper).At(0, 4, 0).Box(new Vector3(7.4f, 3.6f, 7.4f));
        m.Paper(Palette.Ink * 1.4f).At(0, 5.8f, 0).Roof(13, 13, 4, lift: 1, thickness: 0.25f);
        m.Lacquer(Palette.Gold).At(0, 9.4f, 0).Lathe(6, new(0.5f, 0), new(0.8f, 0.8f), new(0.2f, 1.4f), new(0.5f, 2), new(0, 4.6f));
    }

    /// <summary>Hangs from the origin. The outline runs down the inside and up the outside.</summary>
    static void AddBell(MeshBuilder m)
    {
        const int Segments = 20;
        m.From(Vector3.UnitY * (LipHeight - BeamHeight));
        m.Lacquer(Bronze, glow: 0.12f)
            .Lathe(Segments, new(0, 8.6f), new(2.9f, 7.6f), new(3.6f, 2), new(4.1f, 0), new(4.7f, 0), new(4.6f, 0.6f),
            new(4.05f, 1.6f), new(3.8f, 5), new(3.5f, 8), new(2.6f, 9.5f), new(0.7f, 10.1f), new(0.5f, 12));
        SpiritShapes.AddRing(m.Lacquer(Patina).At(0, 0.55f, 0), 4.6f, 0.3f, 0.6f, Segments);
        SpiritShapes.AddRing(m.At(0, 2, 0), 3.55f, 0.2f, 0.5f, Segments);
        SpiritShapes.AddRing(m.At(0, 5, 0), 3.2f, 0.2f, 0.5f, Segments);
        SpiritShapes.AddRing(m.At(0, 4.6f, 0), 3.85f, 0.3f, 0.5f, Segments);
        SpiritShapes.AddRing(m.At(0, 8, 0), 3.5f, 0.3f, 0.4f, Segments);
        for (var yaw = 0; yaw < 360; yaw += 18)
        {
            m.From(Vector3.UnitY * (LipHeight - BeamHeight), new Vector3(0, yaw, 0)).Lacquer(Patina);
            for (var row = 0; row < 3; row++) m.At(0, 5.5f + row * 0.8f, -3.65f + row * 0.08f, FaceFront).Cone(5, 0.24f, 0.45f);
            if (yaw % 90 == 0) m.Lacquer(Palette.Red).At(0, LogHeight - LipHeight + 0.3f, -3.8f, FaceFront).Prism(12, 1, 0.3f, 0.08f);
        }
    }

    static void AddLog(MeshBuilder m, Palette palette)
    {
        const float Y = LogHeight - BeamHeight;
        m.Paper(Palette.Wood * 1.2f).At(0, Y, 3.5f, FaceFront).Prism(10, 0.75f, 7, 0.12f);
        foreach (var side in Sides)
        {
            m.Lacquer(palette.Accent).At(0, Y, side * 2.2f + 0.25f, FaceFront).Prism(10, 0.82f, 0.5f);
            m.Paper(Palette.Paper).At(0, 0, 0).Tube([default, new(0, Y, side * 2.2f)], 0.12f, 5);
        }
    }

    static void AddWaves(MeshBuilder m)
    {
        for (var i = 0; i < 3; i++) SpiritShapes.AddRing(m.At(0, 0.06f + i * 0.05f, 0), 1 - i * 0.16f, 0.01f, 0.004f, 40);
    }

    static void AddPetalBurst(SceneObject o)
    {
        o.SetActive(false);
        o.Transform.LocalPosition = Vector3.UnitY * LogHeight;
        o.Add(new ParticleSystem
        {
            Materials = [Surfaces.Particles],
            Loops = false,
            Duration = 0.1f,
            Rate = 0,
            Burst = 400,
            Capacity = 400,
            Shape = EmitterShape.Sphere,
            Extent = new Vector3(5),
            Life = new(5, 9),
            Speed = new(5, 18),
            Size = new(0.1f, 0.24f),
            Spin = new(-200, 200),
            Force = new Vector3(0, -0.7f, 0),
            Drag = 0.7f,
            ColorOverLife = new Gradient((0, Palette.Paper), (0.2f, Color.Hex("#F29CB0")), (1, Palette.Paper.WithAlpha(0))),
        });
    }

    static AnimatorController MakeController()
    {
        const float WaveSeconds = 3;
        var controller = new AnimatorController("Belfry").Triggers("Strike");
        var layer = controller.Layer("Bell");
        layer.State("Drawn", new AnimationClip(1, p => Pose(p, 0)).Looping()).To("Stroke").When("Strike").Over(0);
        layer.State("Stroke", new AnimationClip(14, p => Pose(p, p.Time)));
        return controller;

        static void Pose(PoseWriter p, float time)
        {
            var since = MathF.Max(time - SwingSeconds, 0);
            var fade = MathF.Exp(-0.4f * since);
            p.Rotate("Log", DrawnDegrees * MathF.Abs(MathF.Cos(time / SwingSeconds * MathF.PI / 2)) * fade * fade * fade, 0, 0);
            p.Rotate("Bell", 9 * fade * MathF.Sin(since * 1.9f), 0, 0);
            p.Scale("Waves", since is > 0 and < WaveSeconds ? 5 + since * 22 : 0);
        }
    }
}
