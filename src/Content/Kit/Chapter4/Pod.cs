using static Content.Growth;
using static Content.Kit;

namespace Content;

public static class PodPieces
{
    public const float PodMass = 12;
    const float Radius = 0.7f;
    const float KerbHeight = 0.5f;
    const float HoverMetres = 4.2f, HoverSeconds = 9;

    /// <summary>
    /// A seed pod that the magnet can't take. Spirits push it, and strong Wind lifts it. It returns when it lies still outside a box
    /// of the size <paramref name="home"/>, which is centred on its position.
    /// </summary>
    public static SceneObject Pod(this Kit kit, Vector3 at, Vector3 home) => kit.Put("Pod", at + Vector3.UnitY * Radius, 0, o =>
    {
        o.Add(new Body { Mass = PodMass, AngularDrag = 2.5f });
        o.Add(new SphereCollider { Radius = Radius });
        o.Add(new NavArea { Area = NavGeometry.Movable });
        kit.AddSharedMesh(o, "Pod", m => AddPod(m, kit.Palette, Color.Hex("#C9562F"), default, Radius));
        var target = SpiritTarget.Build(o, radius: 1.1f);
        target._ForceScale = 1.3f;
        target._WindLv2Settings.LiftForce = 10 * PodMass;
        target._WindLv2Settings.MaxHeight = o.Transform.Position.Y - Radius + HoverMetres;
        target._WindLv2Settings.StationaryDuration = HoverSeconds;
        o.Add(new PodRespawner { HomeSize = home });
    });

    /// <summary>A pod in a ring of roots, out of which only strong Wind gets it.</summary>
    public static SceneObject NestedPod(this Kit kit, Vector3 at)
    {
        kit.RootKerb([.. Enumerable.Range(0, 9).Select(i => at + Maths.Polar(i * 45, 1.15f))]);
        return kit.Pod(at, home: new Vector3(1.6f));
    }

    /// <summary>A low root through a row of points, which a pod can't roll over.</summary>
    public static void RootKerb(this Kit kit, params Vector3[] points)
    {
        foreach (var (from, to) in points.Zip(points.Skip(1)))
            kit.Put("RootKerb", from, Maths.LookRotation(to - from).Yaw(), o =>
            {
                var length = Vector3.Distance(from, to);
                AddSolidBox(o, new Vector3(0, KerbHeight / 2, length / 2), new Vector3(0.3f, KerbHeight, length));
                kit.AddStaticMesh(o, m => AddRoot(m.Paper(Bark), new(0, 0.18f, -0.15f), new(0.15f, 0.35f, length * 0.3f),
                    new(-0.15f, 0.1f, length * 0.7f), new(0, 0.2f, length + 0.15f), 0.27f, 0.23f));
            });
    }

    /// <summary>Bare soil. When the pod rolls onto it, or on activation, the pod turns into a tree and the targets are activated.</summary>
    public static SceneObject SeedBed(this Kit kit, Vector3 at, float radius, SceneObject pod, params SceneObject[] opens) =>
        kit.Put("SeedBed", at, 0, o =>
        {
            kit.AddStaticMesh(o, m =>
            {
                m.Paper(Palette.Wood * 0.6f).Prism(16, radius, 0.02f);
                SpiritShapes.AddRing(m.Paper(kit.Palette.Light, 0.6f).At(0, 0.02f, 0), radius * 0.85f, 0.06f, 0.03f, 24);
                AddCanes(m, kit.Palette, radius);
            });
            var tree = o.Child("Tree", t => kit.AddSharedMesh(t, "Sapling",
                m => kit.Palette.Style.AddTree(m, InBloom(kit.Palette), height: 5)));
            tree.SetActive(false);
            var growth = Curve.Through((0, 0.1f), (0.7f, 1.1f), (1, 1));
            var growing = new Sequence("Growing");
            growing.Track<CurveTrack>().At(0, growth.Length, new CurveClip(growth, size => tree.Transform.LocalScale = new Vector3(size)));
            var director = o.Child("Growing").Add(new Director { Sequence = growing });
            o.Add<StateMachine>(m =>
            {
                m.State("Bare", new Check(HoldsPod) { YesEvent = Activate, EveryFrame = true }).On(Activate, "Grown");
                m.State("Grown", new Call(() => PaperDissolve.Remove(pod)), new ActivateObject { Object = tree },
                    new Call(() => director.Play()), PlaySound(o, "SE_MAP_SEED_SPROUT"), SendEventTo(Activate, opens));
            });

            bool HoldsPod()
            {
                var local = o.Transform.PointToLocal(pod.Transform.Position);
                return local.Flat().Length() < radius && local.Y < Radius + 0.3f;
            }
        });

    /// <summary>Crossed canes with a light under them, which show a bed from behind a kerb or a hedge.</summary>
    static void AddCanes(MeshBuilder m, Palette palette, float radius)
    {
        var top = Vector3.UnitY * (2.2f + radius * 0.4f);
        for (var yaw = 45; yaw < 360; yaw += 90)
            AddRoot(m.Paper(palette.Accent), Maths.Polar(yaw, radius + 0.2f), Maths.Polar(yaw, radius + 0.4f, top.Y * 0.7f),
                Maths.Polar(yaw, radius * 0.4f, top.Y * 0.9f),
                top + Maths.Polar(yaw, -0.2f, 0.2f), 0.05f, 0.03f);
        AddBud(m.Paper(palette.Light, glow: 0.8f).At(0, top.Y, 0, new Vector3(180, 0, 0)), 0.22f);
    }

    internal static void AddPod(MeshBuilder m, Palette palette, Color color, Vector3 at, float radius)
    {
        m.Lacquer(color, glow: 0.12f).At(at).Sphere(radius * BallPiece.DrawnSize, 12).Paper(palette.Accent, glow: 0.2f);
        for (var yaw = 0; yaw < 180; yaw += 45)
            SpiritShapes.AddRing(m.At(at, new Vector3(90, yaw, 0)), radius * 1.05f, radius * 0.07f, radius * 0.1f, 16);
        AddBud(m.Lacquer(Palette.Jade, 0.3f).At(at.X, at.Y + radius * 0.9f, at.Z), radius * 0.17f);
    }
}

/// <summary>Puts a pod back that has fallen off the map or come to rest outside its home.</summary>
sealed class PodRespawner : Component
{
    const float DelaySeconds = 1.5f;
    const float RestingSpeed = 0.6f;

    public Vector3 HomeSize;

    Body _body = null!;
    SpiritCollisionController _target = null!;
    Pose _home;
    float _lostSeconds;

    protected override void Wake()
    {
        _body = Get<Body>()!;
        _target = Get<SpiritCollisionController>()!;
        _home = Transform.Pose;
    }

    protected override void Step()
    {
        var offset = _home.ToLocal(Transform.Pose).Position;
        var isAway = !Vector3.LessThanAll(Vector3.Abs(offset), HomeSize / 2) && !_target.IsWindLv2Effecting;
        var isLost = isAway && (_body.Velocity.Length() < RestingSpeed || offset.Y < -1);
        _lostSeconds = isLost ? _lostSeconds + Clock.Delta : 0;
        if (_lostSeconds < DelaySeconds) return;

        PaperDissolve.Return(_body, _home with { Position = _home.Position + Vector3.UnitY * 0.5f });
    }
}
