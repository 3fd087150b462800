namespace Content;

/// <summary>What is left of the God: the Rival as a tiny clay figure, between the halves of a cup on a stack of kiln bricks.</summary>
sealed class ClayFigure
{
    const float TableHeight = 1.05f, FigureScale = 0.13f, HalfGap = 0.07f;

    static readonly AnimatorController Ashamed = BuildController();

    readonly VocalizationController _voice;
    readonly Transform[] _halves;
    readonly SceneObject _seam;

    /// <summary>The object stays inactive until the God's death shows it.</summary>
    public ClayFigure(SceneObject o)
    {
        Object = o;
        o.SetActive(false);
        AddMesh(o, AddBricks);
        var top = o.Child("Top", t => t.Transform.LocalPosition = Vector3.UnitY * TableHeight);
        ScrapEffects.AddBurst(top, Palette.PaleGold, count: 40, speed: 2.5f, size: 0.08f).PlaysOnEnable = true;
        top.Child("Light", l => l.Transform.LocalPosition = new(0.2f, 0.7f, -0.7f))
            .Add(new PointLight { Color = Palette.PaleGold, Range = 5 });

        var figure = top.Child("Sabi", f =>
        {
            f.Transform.LocalPose = new Pose(new(-0.14f, 0, -0.02f), Maths.Euler(0, 150, 0));
            f.Transform.LocalScale = new Vector3(FigureScale);
        });
        Figure.Add(figure, FigureOutfit.SabiInClay).Controller = Ashamed;
        _voice = Figure.AddVoice(figure);

        var cup = top.Child("Cup", c => c.Transform.LocalPosition = new(0.1f, 0, 0));
        _halves = Array.ConvertAll(Kit.Sides, side => cup.Child("Half", half => AddMesh(half, m => AddHalf(m, side))).Transform);
        _seam = cup.Child("Seam", seam => AddMesh(seam, AddSeam));
        _seam.SetActive(false);
        SetGap(HalfGap);
    }

    public SceneObject Object { get; }

    /// <summary>He owns up, and the two mend the cup.</summary>
    public void WriteScene(StoryScript s)
    {
        const float MendSeconds = 1.5f;
        s.PlacePartner(new(0.45f, 0, 2.1f), fetters: new(1.4f, 0, 2.5f)).LookAt(_voice.Object).Wait(1)
            .Say(_voice, "VO_GOD_Slipped_01", Mood.Pain, Mood.Sad).Wait(0.6f)
            .Say("VO_GOD_HoldThis_01", pose: "VoAction_Offer", Mood.Shy, Mood.Happy);
        s.Sequence.Track<CurveTrack>().At(s.Time, MendSeconds, new CurveClip(Curve.Ease(0, HalfGap, MendSeconds, 0), SetGap));
        s.Wait(MendSeconds).Sound("SE_BOSS_LIGHT_RETURNS").Do(() => _seam.SetActive(true)).LookAt(null).Pose("VoAction_Happy", 2)
            .Wait(2.2f);
    }

    void SetGap(float gap)
    {
        for (var i = 0; i < _halves.Length; i++) _halves[i].LocalPosition = Vector3.UnitX * (Kit.Sides[i] * gap / 2);
    }

    static void AddMesh(SceneObject o, Action<MeshBuilder> shape) =>
        o.Add(new MeshRenderer { Mesh = new MeshBuilder().Vary(0.06f).With(shape).Build(o.Name), Materials = [Surfaces.Glossy] });

    static void AddBricks(MeshBuilder m)
    {
        const int Courses = 7;
        const float Height = TableHeight / Courses;
        for (var i = 0; i < Courses; i++)
            m.Paint(KilnShapes.Brick * 1.3f).At(0, (i + 0.5f) * Height, 0, new Vector3(0, m.RandomRange(-9, 9), 0))
                .Box(new(i == Courses - 1 ? 0.62f : 0.42f, Height, 0.36f), bevel: 0.015f);
    }

    /// <summary>The cup's wall in cross-section, from its foot over the lip to the middle of its inside, turned by a yaw.</summary>
    static Vector3[] Section(float yaw) => Array.ConvertAll<Vector3, Vector3>(
        [new(0, 0, 0), new(0, 0, 0.04f), new(0, 0.04f, 0.08f), new(0, 0.1f, 0.1f), new(0, 0.1f, 0.09f), new(0, 0.045f, 0.07f),
            new(0, 0.02f, 0)],
        point => Maths.Euler(0, yaw, 0).Rotate(point));

    static void AddHalf(MeshBuilder m, int side) =>
        m.Paint(GodBody.Porcelain).Loft([.. Enumerable.Range(0, 7).Select(i => Section(side * 90 - 90 + i * 30))]);

    static void AddSeam(MeshBuilder m)
    {
        foreach (var yaw in new[] { 0, 180 }) m.Paint(Palette.Gold, glow: 0.8f).Tube(Section(yaw), 0.006f, sides: 4);
    }

    static AnimatorController BuildController()
    {
        var controller = new AnimatorController("ClayFigure");
        controller.Layer("Base Layer").State("idle", FigurePoses.Stand.Spine(6, 0, 0).Face(FacePose.Sad).Sway(5));
        return controller.WithFaceAndBreath();
    }
}
