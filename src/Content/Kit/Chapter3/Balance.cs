using static Content.Kit;

namespace Content;

/// <summary>Tilts the beam of a great balance, and moves what hangs from its ends.</summary>
public sealed class Balance : Component
{
    public Transform Beam = null!;

    /// <summary>The pans, whose local x says which end they hang from.</summary>
    public List<Transform> Pans = [];

    /// <summary>How many metres the right end should be above its level position.</summary>
    public Func<float> TargetRise = () => 0;
    public float MetresPerSecond = 0.5f;

    float _rise;

    protected override void Start() => Tilt(TargetRise());

    protected override void PhysicsStep() => Tilt(Maths.MoveTowards(_rise, TargetRise(), MetresPerSecond * Clock.Step));

    void Tilt(float rise)
    {
        if (rise == _rise) return;
        foreach (var pan in Pans) pan.LocalPosition += Vector3.UnitY * MathF.Sign(pan.LocalPosition.X) * (rise - _rise);
        _rise = rise;
        Beam.LocalRotation = Maths.Euler(0, 0, MathF.Atan2(rise, BalancePiece.ArmMetres) * Maths.RadToDeg);
    }
}

public static class BalancePiece
{
    public const float ArmMetres = 7;

    const float PanRadius = 1.5f, PostMetres = 2.4f;

    /// <summary>Only a block weighs this much.</summary>
    const float PanMassKg = 40;

    /// <summary>A portal that carries a beam along x, without pans.</summary>
    public static Balance Balance(this Kit kit, Vector3 at, float height)
    {
        var o = kit.Put("Balance", at);
        foreach (var side in Sides) AddSolidBox(o, new Vector3(side * PostMetres, 1.5f, 0), new Vector3(0.6f, 3, 0.6f));
        kit.AddStaticMesh(o, m => AddPortal(m, kit.Palette, height));
        var beam = o.Child("Beam", b => b.Transform.LocalPosition = Vector3.UnitY * height);
        kit.AddSharedMesh(beam, "BalanceBeam", m => AddBeam(m, kit.Palette));
        return o.Add(new Balance { Beam = beam.Transform });
    }

    /// <summary>Hangs a pan at a height from the left (-1) or right (1) end. Returns the plate in it, which a block presses.</summary>
    public static SceneObject BalancePan(this Kit kit, Balance balance, int side, float height, params SceneObject[] opens)
    {
        var pan = kit.ForChild(balance.Object).Put("Pan", new(side * ArmMetres, height, 0));
        balance.Pans.Add(pan.Transform);
        pan.Add(new Body { IsKinematic = true });
        pan.Add(new NavArea { Area = NavGeometry.Movable });
        pan.Add(new HullCollider { Mesh = new MeshBuilder().At(0, -0.3f, 0).Prism(10, PanRadius, 0.3f).Build("Pan") });
        var moving = new Kit(pan, kit.Palette);
        moving.AddStaticMesh(pan, m =>
        {
            m.Lacquer(Palette.Gold, 0.15f)
                .Lathe(16, new(0.4f, -0.45f), new(PanRadius, -0.2f), new(PanRadius + 0.15f, 0.1f), new(PanRadius, -0.01f));
            AddCords(m, new Vector3(PanRadius, 0, PanRadius) * 0.72f, balance.Beam.LocalPosition.Y - height);
        });
        return moving.Plate(default, PanMassKg, opens);
    }

    /// <summary>Four cords from the corners of a rectangle to a hook above its centre.</summary>
    internal static void AddCords(MeshBuilder m, Vector3 corner, float height)
    {
        m.Paper(Palette.Ink).At(0, 0, 0);
        foreach (var x in Sides)
            foreach (var z in Sides) m.Tube([corner * new Vector3(x, 1, z), Vector3.UnitY * (height - 0.7f)], 0.04f, 4);
        m.Lacquer(Palette.Gold).At(0, height - 0.9f, 0).Prism(6, 0.22f, 0.9f, top: 0.4f);
    }

    static void AddPortal(MeshBuilder m, Palette palette, float height)
    {
        foreach (var side in Sides)
        {
            m.Paper(palette.Stone * 0.85f).At(side * PostMetres, 0, 0).Prism(8, 0.55f, 0.6f, 0.08f, top: 0.8f);
            m.Lacquer(palette.Accent).At(0, 0, 0)
                .Tube([new(side * PostMetres, 0, 0), new(side * PostMetres, height * 0.55f, 0), new(0, height - 0.3f, 0)], 0.24f, 6);
        }
        m.Beam(new(-PostMetres - 0.7f, height * 0.55f, 0), new(PostMetres + 0.7f, height * 0.55f, 0), new(0.3f, 0.26f), 0.2f, 1.3f, 0.03f);
    }

    /// <summary>The needle shows the tilt from afar.</summary>
    static void AddBeam(MeshBuilder m, Palette palette)
    {
        m.Lacquer(palette.Accent)
            .Beam(new(-ArmMetres - 0.7f, -0.2f, 0), new(ArmMetres + 0.7f, -0.2f, 0), new(0.4f, 0.45f), 0.35f, 0.7f, 0.05f);
        m.Lacquer(Palette.Gold, 0.2f).At(0, 0, 0.35f, FaceFront).Prism(14, 0.8f, 0.7f, 0.08f).At(0, 0.6f, 0).Cone(4, 0.28f, 3);
        foreach (var side in Sides) m.At(side * ArmMetres, 0.1f, 0).Sphere(0.38f, 8);
    }
}
