namespace Content;

/// <summary>
/// The master's bow, its quiver and its arrows. The bow's origin is its grip and it shoots along +Z; an arrow's origin is its nock.
/// </summary>
static class BowModel
{
    const int ArrowCount = 3;
    const float ArrowLength = 0.78f;
    const float QuiverLength = 0.46f;

    // An asymmetric longbow: the grip lies below the middle.
    public static readonly Vector3 UpperTip = new(0, 0.74f, -0.15f), LowerTip = new(0, -0.5f, -0.15f), StringRest = new(0, 0, -0.15f);

    static readonly Mesh Bow = BuildBowMesh(), Quiver = BuildQuiverMesh(), Arrow = BuildArrowMesh();

    /// <summary>Hangs a bow and a quiver on the back of a costume's model.</summary>
    public static void AddTo(PartnerModelBinding binding)
    {
        var torso = binding.TorsoTransform.Object;
        binding.PartnerBow = torso.Child("Bow").Add<PartnerBow>(bow =>
        {
            var o = bow.Object;
            o.Transform.LocalPose = new Pose(new Vector3(0.06f, -0.08f, -0.2f), Maths.Euler(0, 0, 28) * Maths.Euler(0, 90, 0));
            bow._PortableObject = o.Add<PortableObject>();
            bow.Mesh = AddRenderer(o, Bow);
            bow._ChargeEffectAnimator = BowEffects.BuildCharge(o.Child("Charge"));
            var line = o.Add(new LineRenderer
            {
                WorldSpace = false,
                Width = 0.006f,
                MinWidthPerMetre = 0.0012f,
                Materials = [new Material("Bowstring", Palette.Paper) { Shader = "Unlit", TwoSided = true }],
            });
            o.Add(new BowRig { _Bow = bow, _String = line });
        });

        var quiver = torso.Child("Quiver");
        quiver.Transform.LocalPose = new Pose(new Vector3(0.16f, -0.02f, -0.17f), Maths.Euler(66, -90, 0));
        Transform[] anchors = [.. Enumerable.Range(0, ArrowCount).Select(i => AddAnchor(quiver, i))];
        binding.PartnerQuiver = quiver.Add(new PartnerQuiver { _Arrows = anchors });

        // The quiver is drawn only while the bow is.
        var quiverCase = quiver.Child("Case", o => AddRenderer(o, Quiver));
        quiverCase.SetActive(false);
        binding.PartnerBow.Object.Add(new ShowTogether { _Other = quiverCase });
    }

    /// <summary>The arrows are shared by all costumes. They are root objects, so that a shot one does not move with her.</summary>
    public static PartnerArrowManager AddArrows(SceneObject partner) => partner.Add(new PartnerArrowManager
    {
        _PartnerArrows = [.. Enumerable.Range(0, ArrowCount).Select(_ => SceneObject.Create("Arrow", BuildArrow).Get<PartnerArrow>()!)],
    });

    static void BuildArrow(SceneObject o) => o.Add<PartnerArrow>(arrow =>
    {
        arrow._Rigidbody = o.Add(new Body { IsKinematic = true, UseGravity = false });
        arrow._PortableObject = o.Add(new PortableObject { _Rigidbody = arrow._Rigidbody });
        arrow._Collider = Kit.AddTriggerBox(o, Vector3.UnitZ * ArrowLength / 2, new Vector3(0.06f, 0.06f, ArrowLength));
        arrow._Collider.Enabled = false;
        arrow._ArrowModel = o.Child("Model");
        arrow.ArrowMesh = AddRenderer(arrow._ArrowModel, Arrow);
        arrow.Tip = o.Child("Tip", tip => tip.Transform.LocalPosition = Vector3.UnitZ * ArrowLength).Transform;
        arrow._TrailEffectAnimator = BowEffects.BuildTrail(arrow.Tip.Object.Child("Trail"));
        o.Add(new ArrowImpact { _Arrow = arrow });
    });

    static Transform AddAnchor(SceneObject quiver, int index)
    {
        var position = Maths.Euler(0, 0, index * 360f / ArrowCount).Rotate(new Vector3(0.022f, 0, QuiverLength - ArrowLength - 0.02f));
        return quiver.Child($"Anchor{index + 1}", o => o.Transform.LocalPosition = position).Transform;
    }

    static MeshRenderer AddRenderer(SceneObject o, Mesh mesh) =>
        o.Add(new MeshRenderer { Mesh = mesh, Materials = Surfaces.All[..mesh.Parts.Length] });

    static Mesh BuildBowMesh()
    {
        var m = new MeshBuilder();
        foreach (var tip in (ReadOnlySpan<Vector3>)[UpperTip, LowerTip])
        {
            // A recurved limb: it bends back towards the string, and its last tenth turns forward again.
            Vector3 Point(float along, float back) => new(0, tip.Y * along, tip.Z * back);
            m.Lacquer(Palette.Red).Tube([Point(0, 0), Point(0.25f, 0.05f), Point(0.5f, 0.3f), Point(0.72f, 0.66f)], 0.018f);
            m.Lacquer(Palette.Ink).Tube([Point(0.7f, 0.62f), Point(0.88f, 0.92f), tip, Point(1.07f, 0.88f)], 0.013f);
            m.Lacquer(Palette.Gold, 0.2f).Tube([Point(0.68f, 0.59f), Point(0.74f, 0.69f)], 0.023f);
            m.Tube([Point(0.12f, 0.02f), Point(0.16f, 0.03f)], 0.025f);
        }
        return m.Paper(Palette.Paper).At(0, -0.06f, 0).Prism(8, 0.024f, 0.14f, 0.005f).Build("Bow");
    }

    static Mesh BuildQuiverMesh()
    {
        Vector3 alongZ = new(90, 0, 0);
        var m = new MeshBuilder().Lacquer(Palette.Ink).At(0, 0, 0, alongZ).Prism(8, 0.055f, QuiverLength, 0.01f, top: 0.8f);
        m.Lacquer(Palette.Gold).At(0, 0, -0.01f, alongZ).Prism(8, 0.062f, 0.04f, 0.008f);
        return m.Paper(Palette.Red).At(0, 0, QuiverLength * 0.6f, alongZ).Prism(8, 0.054f, 0.05f).Build("Quiver");
    }

    static Mesh BuildArrowMesh()
    {
        const float HeadLength = 0.1f;
        Vector3 alongZ = new(90, 0, 0);
        var m = new MeshBuilder().Paper(Palette.Wood).At(0, 0, 0, alongZ).Prism(5, 0.008f, ArrowLength - HeadLength);
        m.Lacquer(Palette.Gold, 0.5f).At(0, 0, ArrowLength - HeadLength, alongZ)
            .Lathe(4, new(0.008f, 0), new(0.026f, 0.03f), new(0, HeadLength));
        for (var i = 0; i < 3; i++)
        {
            var roll = new Vector3(0, 0, i * 120);
            var offset = Maths.Euler(roll).Rotate(Vector3.UnitY * 0.022f);
            m.Paper(i == 0 ? Palette.Red : Palette.Paper).At(offset.X, offset.Y, 0.09f, roll).Box(new Vector3(0.004f, 0.034f, 0.13f));
        }
        return m.Build("Arrow");
    }

    /// <summary>Keeps another object active exactly while this one is.</summary>
    sealed class ShowTogether : Component
    {
        public SceneObject _Other = null!;

        protected override void OnEnable() => _Other.SetActive(true);
        protected override void OnDisable() => _Other.Alive()?.SetActive(false);
    }
}
