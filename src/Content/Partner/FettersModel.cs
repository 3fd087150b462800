namespace Content;

/// <summary>The weight the partner is chained to: a black lacquer drum with a lifting ring.</summary>
static class FettersModel
{
    const float Radius = 0.26f;
    const float Height = 0.36f;
    const float Mass = 12;

    static readonly Color Bone = Color.Hex("#F1EAD8");

    static readonly Mesh Drum = new MeshBuilder()
        .Paint(Palette.Ink).At(0, Height / 2, 0).Prism(8, Radius, Height * 0.94f, 0.035f)
        .Paint(Palette.Red).At(0, Height * 0.2f, 0).Prism(8, Radius * 1.03f, 0.045f, 0.01f)
        .At(0, Height * 0.8f, 0).Prism(8, Radius * 1.03f, 0.045f, 0.01f)
        .Paint(Palette.Gold).At(0, Height, 0).Prism(8, Radius * 0.55f, 0.035f, 0.012f)
        .Paint(Bone).At(0, Height + 0.12f, 0, new Vector3(0, 45, 90)).Link(0.3f, 0.3f, 0.045f)
        .Build("Fetters");

    /// <summary>A lock on each side; they glow while the magnet can grab the fetters.</summary>
    static readonly Mesh Locks = MakeLocks();

    public static void Build(SceneObject o)
    {
        o.Layer = Const.LayerFetters;
        o.Tag = "SingletonObject";
        var drum = o.Add(new BoxCollider
        {
            Center = Vector3.UnitY * Height / 2,
            Size = new Vector3(Radius * 1.75f, Height, Radius * 1.75f),
        });
        var body = o.Add(new Body { Mass = Mass, IsKinematic = true, Freeze = Freeze.Rotation });
        o.Add(new MeshRenderer { Mesh = Drum, Materials = [new Material("Fetters", Color.White)] });
        var locks = o.Child("Locks").Add(new MeshRenderer
        {
            Mesh = Locks,
            Materials = [new Material("Locks", Color.White * 0.5f) { Emission = Palette.Of(1).Light }],
        });
        locks.Values.Set("_EmissionScale", 0);
        var grab = o.Add<Grabbable>(g =>
        {
            g._Rigidbody = body;
            g._EmitRenderers = [locks];
            MagnetTuning.Tune(g);
        });
        o.Add(new Fetters
        {
            _Grab = grab,
            _Gravity = o.Add(new GravityController
            {
                _Enable = false,
                _Rigidbody = body,
                _LayerMask = Layers.Mask("Default"),
                _RaycastApproximatelyMin = 0.05f,
            }),
            _Animator = o.Add<Animator>(),
            _FettersMeshRenderer = o.Get<MeshRenderer>(),
            _ParentConstraint = o.Add<ParentConstraint>(),
            _PartnerMountCollider = o.Child("Seat", s => s.SetActive(false))
                .Add(new CapsuleCollider { Radius = 0.2f, Center = Vector3.UnitY }),
            CenterTopLocator = o.Child("Top", t => t.Transform.LocalPosition = Vector3.UnitY * Height).Transform,
            _IgnoreCollisionController = o.Add(new IgnoreCollisionController { _Rigidbody = body, _Colliders = [drum] }),
        });
    }

    static Mesh MakeLocks()
    {
        var builder = new MeshBuilder().Paint(Palette.Gold);
        for (var side = 0; side < 4; side++)
        {
            var rotation = Maths.Euler(0, side * 90, 0);
            var position = rotation.Rotate(new Vector3(0, Height / 2, Radius * 0.94f));
            builder.At(position.X, position.Y, position.Z, new Vector3(0, side * 90, 0)).Box(new Vector3(0.09f, 0.11f, 0.03f), 0.012f);
        }
        return builder.Build("Locks");
    }
}
