using static Content.GimmickParts;
using static Content.Kit;

namespace Content;

public static class SecretTargetPiece
{
    const float ArmMetres = 0.4f, ArmRadius = 0.035f;

    /// <summary>A hidden target that any spirit destroys. The position is its centre; the ID must be unique within the map.</summary>
    public static SceneObject SecretTarget(this Kit kit, Vector3 at, int id, float yaw = 0) => kit.Put("SecretTarget", at, yaw, o =>
    {
        MakeSpiritTarget(o);
        var target = o.Child("Target", t =>
        {
            AddSolidBox(t, Vector3.Zero, new Vector3(0.6f, 0.6f, 0.14f));
            kit.AddSharedMesh(t, "Target", AddTarget);
            AddGlint(t);
        });
        o.Add(new SecretPoint
        {
            _ID = id,
            _MeshRoot = target,
            _HitEffect = o.Child("Scraps", AddScraps),
            _FlavorEventFSM = o.Child("Talks").Add<StateMachine>(m =>
            {
                m.State("Quiet");
                AddTalk(m, "First", "VO_P0001_SecretPoint01");
                AddTalk(m, "More", "VO_P0001_SecretPoint02");
                m.On("FIRST_SECRET_POINT", "First").On("MORE_SECRET_POINT_AFTER_CLEAR", "More");
            }),
        });
        o.Add<StateMachine>(m =>
        {
            m.State("Whole", OnSpiritHit(_ => "HIT")).On("HIT", "Found");
            m.State("Found", new AddSecretPoint { SecretPoint = o });
        });
    });

    /// <summary>Extends the arm of a target that has nothing right behind it to a point on what holds it.</summary>
    public static void ExtendArm(this Kit kit, SceneObject target, Vector3 to)
    {
        var board = target.Get<SecretPoint>()!._MeshRoot!;
        var end = board.Transform.PointToLocal(kit.Root.Transform.PointToWorld(to));
        kit.AddDynamicMesh(board.Child("Arm"), m => m.Lacquer(Palette.Ink).At(0, 0, 0).Tube([Vector3.UnitZ * ArmMetres, end], ArmRadius));
    }

    /// <summary>Her talk waits for the hit to die away, and for whatever she is saying.</summary>
    static void AddTalk(StateMachine m, string state, string talkId)
    {
        m.State(state, new WaitTime { Seconds = 1.2f }).Then($"{state}Talk");
        m.State($"{state}Talk", PartnerLines.Say(talkId, ScreenText.Always, failedEvent: "BUSY")).On("BUSY", state);
    }

    /// <summary>Concentric paper rings around a golden bullseye, on a board whose arm reaches back to what holds it.</summary>
    static void AddTarget(MeshBuilder m)
    {
        m.Paper(Palette.Wood).At(0, 0, 0.04f, FaceFront).Prism(12, 0.27f, 0.04f)
            .Lacquer(Palette.Ink).At(0, 0, ArmMetres, FaceFront).Prism(6, ArmRadius, 0.36f);
        m.Paper(Palette.Paper).At(0, 0, 0, FaceFront).Prism(12, 0.3f, 0.04f)
            .Paper(Palette.Red).At(0, 0, -0.03f, FaceFront).Prism(12, 0.21f, 0.03f);
        m.Paper(Palette.Paper).At(0, 0, -0.05f, FaceFront).Prism(12, 0.13f, 0.03f)
            .Paper(Palette.Gold, 0.6f).At(0, 0, -0.07f, FaceFront).Prism(6, 0.06f, 0.03f);
    }

    /// <summary>A flash every few seconds, which draws the eye to a target at the edge of the view.</summary>
    static void AddGlint(SceneObject o) => o.Child("Glint", glint =>
    {
        glint.Transform.LocalPosition = new Vector3(0, 0, -0.2f);
        glint.Add(new ParticleSystem
        {
            Materials = [SpiritElement.Glow],
            Color = Palette.Gold,
            WorldSpace = false,
            Shape = EmitterShape.Point,
            Rate = 0,
            Burst = 1,
            Duration = 2.5f,
            Life = new(0.7f, 0.7f),
            Speed = default,
            Size = new(1.6f, 1.6f),
            SizeOverLife = Curve.Through((0, 0), (0.3f, 1), (1, 0)),
        });
    });

    /// <summary>A burst of paper scraps for when the target is hit.</summary>
    static void AddScraps(SceneObject o)
    {
        o.SetActive(false);
        o.Add(new ParticleSystem
        {
            Materials = [Surfaces.Particles],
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
}
