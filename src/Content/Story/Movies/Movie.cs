namespace Content;

/// <summary>
/// A movie in cut paper: shots of equal length, shown in a dark theatre. Its scene stands at the world's origin facing +Z and is drawn
/// after the world, so it hides whichever map it plays in.
/// </summary>
sealed record Movie(string SceneName, string MusicId, params Action<Shot>[] Shots)
{
    const float ShotSeconds = 5, WashSeconds = 0.45f;
    const float MetresPerUnit = 0.75f;

    static readonly Vector3 ScreenCentre = new(0, Devices.EyeHeight + 0.15f, 6.3f);
    static readonly Vector2 HalfScreen = new Vector2(8, 4.5f) * MetresPerUnit;
    static readonly int ScreenValue = ShaderValue.Id("MovieScreen"), WashValue = ShaderValue.Id("MovieWash");

    public float Seconds => Shots.Length * ShotSeconds;

    public void Build(Scene scene) => scene.Create("Movie", o =>
    {
        var theatre = o.Child("Theatre", t => t.Transform.Position = ScreenCentre);
        BuildTheatre(theatre);
        var screen = theatre.Child("Screen", s => s.Transform.LocalScale = new Vector3(MetresPerUnit, MetresPerUnit, 1));
        var shots = Array.ConvertAll(Shots, compose =>
        {
            var shot = new Shot(screen.Child("Shot"), ShotSeconds);
            compose(shot);
            return shot;
        });
        o.Add(new MovieController
        {
            _EnvironmentRoot = theatre,
            _VideoPlayer = o.Add(new VideoPlayer { Length = Seconds, ShowFrame = time => ShowFrame(shots, time) }),
        });
    });

    static void ShowFrame(Shot[] shots, float time)
    {
        var current = Math.Min((int)(time / ShotSeconds), shots.Length - 1);
        for (var i = 0; i < shots.Length; i++) shots[i].Root.SetActive(i == current);
        time -= current * ShotSeconds;
        shots[current].Show(time);
        ValueStore.Global.Set(ScreenValue, new Vector4(ScreenCentre.X, ScreenCentre.Y, HalfScreen.X, HalfScreen.Y));
        ValueStore.Global.Set(WashValue, 1 - Maths.Clamp01(MathF.Min(time, ShotSeconds - time) / WashSeconds));
    }

    static void BuildTheatre(SceneObject o)
    {
        const float FrameWidth = 0.5f, FrameZ = -0.45f;
        const float RedInset = 0.03f, RedWidth = 0.26f;
        // The frame stands in front of the screen, so a smaller opening looks as large.
        var opening = HalfScreen * (1 + FrameZ / ScreenCentre.Z) - new Vector2(0.04f);
        var m = new MeshBuilder().Paint(Color.Hex("#0E0C13")).Sphere(14);
        AddBorder(Color.Hex("#0E0C13"), 0.3f, FrameWidth, FrameZ + 0.02f);
        AddBorder(Palette.Red * 0.5f, RedInset, RedWidth, FrameZ);
        AddBorder(Palette.Gold * 0.85f, 0, 0.04f, FrameZ - 0.02f);
        m.Paint(Palette.Red * 0.5f).At(0, 0, 0);
        Emblem.AddEmblem(m, new Vector3(0, opening.Y + 0.16f, FrameZ - 0.1f), 0.5f);
        var mesh = m.Build("Theatre");
        var material = new Material("Theatre", Color.White) { Shader = "Unlit", TwoSided = true };
        o.Add(new MeshRenderer { Mesh = mesh, Materials = [material, material], Pass = Pass.Menus, CastsShadow = false });

        // On the frame, it stays in view whatever the player's eye height is.
        var hintY = -opening.Y - RedInset - RedWidth / 2;
        var hint = o.Child("SkipHint", h => h.Transform.LocalPosition = new Vector3(0, hintY, FrameZ - 0.05f));
        var text = hint.Add(new TextMesh { Size = 1.7f, Color = Palette.PaleGold.WithAlpha(0.8f), Pass = Pass.Menus });
        hint.Add(new Sign { Captions = Kit.AddCaption(hint, "Event.Text.Skip", text) });

        void AddBorder(Color color, float inset, float width, float z)
        {
            var middle = opening + new Vector2(inset + width / 2);
            m.Paint(color);
            foreach (var side in Kit.Sides)
            {
                m.At(side * middle.X, 0, z).Plate(width, middle.Y * 2 + width);
                m.At(0, side * middle.Y, z).Plate(middle.X * 2 + width, width);
            }
        }
    }
}
