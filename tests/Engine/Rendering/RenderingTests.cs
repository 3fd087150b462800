namespace Tests;

public sealed class RenderingTests : Yard
{
    static readonly Mesh Wall = new MeshBuilder().Plate(1, 1).Build("Wall");

    readonly Screen _screen;

    public RenderingTests()
    {
        SceneObject.Create("Eye", o => o.Add<Camera>());
        _screen = Screen.OffScreen(64, 64);
    }

    public override void Dispose()
    {
        _screen.Dispose();
        base.Dispose();
    }

    static MeshRenderer Show(Color color, float distance, Action<MeshRenderer>? set = null, float size = 40, Blend blend = Blend.Opaque)
    {
        MeshRenderer? made = null;
        SceneObject.Create("Wall", o =>
        {
            o.Transform.Position = new Vector3(0, 0, distance);
            o.Transform.LocalScale = new Vector3(size);
            made = o.Add<MeshRenderer>(r =>
            {
                r.Mesh = Wall;
                r.Materials = [new Material("Wall", color) { Shader = "Unlit", Blend = blend }];
                set?.Invoke(r);
            });
        });
        return made!;
    }

    Color Middle()
    {
        _screen.Draw();
        return _screen.Read()[32, 32];
    }

    static void Near(Color expected, Color actual) =>
        Assert.True(Vector4.Distance(expected, actual) < 0.02f, $"expected {expected}, drawn {actual}");

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(4)]
    public void Later_layers_lie_over_nearer_things_of_the_earlier_ones(int samples)
    {
        RenderSettings.Current.AntiAliasing = samples;
        Show(new Color(1, 0, 0), 2);
        Near(new Color(1, 0, 0), Middle());
        Show(new Color(0, 1, 0), 30, r => r.Pass = Pass.Menus);
        Near(new Color(0, 1, 0), Middle());
        Show(new Color(0, 0, 0, 0.5f), 5, r => r.Pass = Pass.Overlay, blend: Blend.Transparent);
        Near(new Color(0, 0.5f, 0), Middle());
        Show(new Color(1, 1, 1), 50, r => r.Pass = Pass.OnBlack);
        Near(new Color(1, 1, 1), Middle());
    }

    [Fact]
    public void What_lets_light_through_is_drawn_from_far_to_near()
    {
        Show(new Color(0, 0, 1, 0.5f), 3, blend: Blend.Transparent);
        Show(new Color(1, 0, 0, 0.5f), 9, blend: Blend.Transparent);
        Show(new Color(0, 0, 0), 12);
        Near(new Color(0.25f, 0, 0.5f), Middle());
    }

    [Fact]
    public void The_nearest_value_counts_and_reaches_no_other_renderer()
    {
        var (red, green, blue) = (Plain(new Color(1, 0, 0)), Plain(new Color(0, 1, 0)), Plain(new Color(0, 0, 1)));
        var front = Show(Color.White, 3);
        var behind = Show(Color.White, 6);
        Near(Color.White, Middle());

        ValueStore.Global.Set("_MainTex", red);
        Near(new Color(1, 0, 0), Middle());
        front.Materials[0].Values.Set("_MainTex", green);
        Near(new Color(0, 1, 0), Middle());
        front.Values.Set("_MainTex", blue);
        Near(new Color(0, 0, 1), Middle());
        front.SlotValues(0).Set("_MainTex", Texture.White);
        front.Values.Set("_Color", new Color(0.5f, 0.5f, 0));
        Near(new Color(0.5f, 0.5f, 0), Middle());

        front.ForcedOff = true;
        Near(new Color(1, 0, 0), Middle());
        Assert.True(behind.IsShown);

        static Texture Plain(Color color) => new("Plain", Image.Paint(2, 2, _ => color));
    }

    [Theory]
    [InlineData(0.8f, 0, 0)]
    [InlineData(0.8f, 0.5f, 0.4f)]
    [InlineData(0.8f, 1, 0.8f)]
    [InlineData(1.2f, 0, 1.2f)]
    public void Pictures_lie_between_steps_but_what_moved_over_a_metre_jumps(float moved, float blend, float drawn)
    {
        var wall = Show(Color.White, 2, size: 0.5f);
        Loop.Step();
        wall.Transform.Position = new Vector3(moved, 0, 2);
        Loop.Step();
        Assert.InRange(Place(blend), drawn - 0.06f, drawn + 0.06f);
    }

    [Fact]
    public void The_view_shows_a_turn_before_any_step_has_seen_it_and_the_head_takes_its_things_along()
    {
        var wall = Show(Color.White, 2, size: 0.3f);
        Loop.Step();
        Loop.Step();
        _screen.UnseenTurn = new Vector2(10, 0);
        Assert.InRange(Place(0.5f), -0.42f, -0.28f);

        wall.Transform.SetParent(Camera.Main!.Transform);
        Loop.Step();
        Assert.InRange(Place(0.5f), -0.04f, 0.04f);
    }

    /// <summary>The rendered x position, in metres, of the white quad two metres ahead.</summary>
    float Place(float blend)
    {
        _screen.Draw(blend);
        var picture = _screen.Read();
        var lit = Enumerable.Range(0, 64).Where(x => picture[x, 32].G > 0.99f && picture[x, 32].B > 0.99f).ToArray();
        return ((float)lit.Average() + 0.5f - 32) / 32 * 2 * MathF.Tan(37.5f * Maths.Rad);
    }

    [Fact]
    public void Fog_takes_what_is_far_away_in_the_world_but_never_a_menu()
    {
        new Weather { FogDistance = 5, FogLength = 10, Fog = new Color(0, 1, 0), MistHeight = -100 }.Apply();
        var wall = Show(new Color(1, 0, 0), 3);
        Near(new Color(1, 0, 0), Middle());
        wall.Transform.Position = new Vector3(0, 0, 30);
        Near(new Color(0, 1, 0), Middle());
        wall.Pass = Pass.Menus;
        Near(new Color(1, 0, 0), Middle());
    }

    [Fact]
    public void Grading_makes_each_colour_of_the_row_of_its_matrix()
    {
        Show(new Color(0.2f, 0.8f, 0.4f), 3);
        var redFromGreen = Matrix4x4.Identity with { M11 = 0, M12 = 1 };
        ValueStore.Global.Set("No_Post_Effect", 0);
        ValueStore.Global.Set("ColorGradientMixerMatrix", redFromGreen);
        Near(new Color(0.2f, 0.8f, 0.4f), Middle());
        ValueStore.Global.Set("ColorGradientRate", 1);
        Near(new Color(0.8f, 0.8f, 0.4f), Middle());
    }

    [Fact]
    public void The_sun_throws_shadows_of_things_that_the_eye_does_not_see()
    {
        new Weather { SunHeight = 45, SunYaw = 0 }.Apply();
        Camera.Main!.Transform.LocalEuler = new Vector3(90, 0, 0);
        Put(new Vector3(0, -3.5f, 0), new Vector3(20, 1, 20));
        var inSun = Middle();
        var roof = Put(new Vector3(0, -1.5f, 1.5f), new Vector3(1, 0.1f, 1));
        Assert.True(Middle().R < inSun.R * 0.8f);
        roof.CastsShadow = false;
        Near(inSun, Middle());

        static MeshRenderer Put(Vector3 at, Vector3 size) => SceneObject.Create("Box", o =>
        {
            o.Transform.Position = at;
            o.Add(new MeshRenderer
            {
                Mesh = new MeshBuilder().Box(size).Build("Box"),
                Materials = [new Material("Stone", Color.White * 0.6f)],
            });
        }).Get<MeshRenderer>()!;
    }

    [Fact]
    public void Every_shader_draws()
    {
        foreach (var file in Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "Shaders")))
            if (Path.GetFileNameWithoutExtension(file) is var name and not "Common")
                Show(Color.White, 5, r => r.Materials = [new Material(name, Color.White) { Shader = name }]);
        _screen.Draw();
    }

    [Fact]
    public void A_steady_picture_leaves_no_garbage()
    {
        new Weather().Apply();
        Show(Color.White, 5);
        Show(Color.Black, 6, r => r.Materials[0].TwoSided = true);
        Show(Color.White, 4, blend: Blend.Transparent);
        var glow = new Material("Glow", Color.White) { Shader = "Glow", Blend = Blend.Additive };
        SceneObject.Create("Sparks", o =>
        {
            o.Transform.Position = new Vector3(0, 0, 3);
            o.Add(new ParticleSystem { Materials = [glow], Capacity = 20, Rate = 1000 });
            o.Add(new TrailRenderer { Materials = [glow] });
            o.Add<LineRenderer>(l => { l.Materials = [glow]; l.Set([new(0, 0, 2), new(1, 0, 2)]); });
            o.Add(new TextMesh { Text = "Calm" });
            o.Add<ModelRenderer>(m => { m.Materials = [glow]; m.Parts.Add(new ModelPart(Wall, o.Transform)); });
        });
        for (var i = 0; i < 60; i++) Frame();
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 60; i++) Frame();
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);

        void Frame()
        {
            Loop.Step();
            _screen.Draw(0.5f);
        }
    }
}
