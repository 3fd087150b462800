/*
 * Draws small scenes to an off-screen picture and checks the pixels that come back. The
 * constructor supplies a camera and a 64 by 64 screen, AddQuad places coloured squares in front of
 * that camera, and CenterPixel or RenderedX draws and measures the result. Changes to materials,
 * passes and shader values show in the next picture without a step, while the tests of movement
 * need Loop.Step to give the renderer an earlier and a later pose.
 */
namespace Tests;

public sealed class RenderingTests : EngineFixture
{
    /// <summary>
    /// One metre wide, so that an object's scale is the size of its quad in metres. The quads share
    /// this mesh.
    /// </summary>
    static readonly Mesh Wall = new MeshBuilder().Plate(1, 1).Build("Wall");

    readonly Screen _screen;

    /// <summary>
    /// xUnit creates the class anew for each test case, so each starts with its own camera and
    /// screen. RenderedX relies on the 75 degrees.
    /// </summary>
    public RenderingTests()
    {
        SceneObject.Create("Eye", o => o.Add(new Camera { FieldOfView = 75 }));
        _screen = Screen.OffScreen(64, 64);
    }

    public override void Dispose()
    {
        _screen.Dispose();
        base.Dispose();
    }

    /// <summary>
    /// Adds an unlit square facing the camera at the given distance. The callback runs last and can
    /// override the mesh, materials or pass. At 30 metres the view is 2 * 30 * tan 37.5° = 46
    /// metres high, so the default size of 40 no longer fills it but still covers the centre.
    /// </summary>
    static MeshRenderer AddQuad(Color color, float distance, Action<MeshRenderer>? set = null, float size = 40, Blend blend = Blend.Opaque)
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
        // Not null here, since the callbacks have already run when Create returns.
        return made!;
    }

    Color CenterPixel()
    {
        _screen.Draw();
        return _screen.Read()[32, 32];
    }

    /// <summary>
    /// Measures the distance over all four channels, alpha included. One step of an 8-bit channel
    /// is 0.004, so rounding passes.
    /// </summary>
    static void AssertColor(Color expected, Color actual) =>
        Assert.True(Vector4.Distance(expected, actual) < 0.02f, $"expected {expected}, drawn {actual}");

    [Fact]
    public void A_narrow_window_shows_more_above_and_below_instead_of_less_at_the_sides()
    {
        // At 2 metres, 75 degrees show 1.53 metres up and 0.77 to the side in this 1:2 window, so
        // the quad's half width of 1.5 reaches past the left edge. A minimum aspect of 4/3 widens
        // the side to 2.05 and the height to 4.09, which brings background into view both above
        // and beside the quad.
        AddQuad(new Color(1, 0, 0), 2, size: 3);
        AssertColor(new Color(1, 0, 0), Draw(minAspect: 0)[0, 32]);
        var widened = Draw(minAspect: 4 / 3f);
        AssertColor(new Color(1, 0, 0), widened[16, 32]);
        Assert.NotEqual(widened[16, 32], widened[0, 32]);
        Assert.NotEqual(widened[16, 32], widened[16, 2]);

        static Image Draw(float minAspect)
        {
            using var screen = Screen.OffScreen(32, 64, minAspect);
            screen.Draw();
            return screen.Read();
        }
    }

    [Theory]
    [InlineData(0)]
    [InlineData(1)]
    [InlineData(4)]
    public void Later_passes_cover_nearer_geometry_of_earlier_ones(int samples)
    {
        RenderSettings.Current.AntiAliasing = samples;
        AddQuad(new Color(1, 0, 0), 2);
        AssertColor(new Color(1, 0, 0), CenterPixel());
        // Each quad from here on is farther away than the first one, so it can only show if its
        // pass ignores the depth of the earlier passes.
        AddQuad(new Color(0, 1, 0), 30, r => r.Pass = Pass.Menus);
        AssertColor(new Color(0, 1, 0), CenterPixel());
        // Half-transparent black over green leaves 0.5 of the green.
        AddQuad(new Color(0, 0, 0, 0.5f), 5, r => r.Pass = Pass.Overlay, blend: Blend.Transparent);
        AssertColor(new Color(0, 0.5f, 0), CenterPixel());
        AddQuad(new Color(1, 1, 1), 50, r => r.Pass = Pass.OnBlack);
        AssertColor(new Color(1, 1, 1), CenterPixel());
    }

    [Fact]
    public void Transparent_surfaces_are_drawn_back_to_front()
    {
        // The nearer quad is added first, so drawing in order of creation would fail. Back to
        // front, black becomes (0.5, 0, 0) under red and then (0.25, 0, 0.5) under blue; the other
        // order would give (0.5, 0, 0.25).
        AddQuad(new Color(0, 0, 1, 0.5f), 3, blend: Blend.Transparent);
        AddQuad(new Color(1, 0, 0, 0.5f), 9, blend: Blend.Transparent);
        AddQuad(new Color(0, 0, 0), 12);
        AssertColor(new Color(0.25f, 0, 0.5f), CenterPixel());
    }

    [Fact]
    public void The_most_specific_shader_value_wins_and_does_not_leak_to_other_renderers()
    {
        var red = Plain(new Color(1, 0, 0));
        var green = Plain(new Color(0, 1, 0));
        var blue = Plain(new Color(0, 0, 1));
        var front = AddQuad(Color.White, 3);
        var behind = AddQuad(Color.White, 6);
        AssertColor(Color.White, CenterPixel());

        // From here each value is set at a more specific level than the last: global, material,
        // renderer, and finally one material slot of the renderer.
        ValueStore.Global.Set("_MainTex", red);
        AssertColor(new Color(1, 0, 0), CenterPixel());
        front.Materials[0].Values.Set("_MainTex", green);
        AssertColor(new Color(0, 1, 0), CenterPixel());
        front.Values.Set("_MainTex", blue);
        AssertColor(new Color(0, 0, 1), CenterPixel());
        // The white texture of the slot beats the renderer's blue one, so the colour set on the
        // next line shows unchanged.
        front.SlotValues(0).Set("_MainTex", Texture.White);
        front.Values.Set("_Color", new Color(0.5f, 0.5f, 0));
        AssertColor(new Color(0.5f, 0.5f, 0), CenterPixel());

        // With the front quad gone, the one behind must show the global red and none of the front
        // quad's own values.
        front.ForcedOff = true;
        AssertColor(new Color(1, 0, 0), CenterPixel());
        Assert.True(behind.IsShown);

        static Texture Plain(Color color) => new("Plain", Image.Generate(2, 2, _ => color));
    }

    [Theory]
    [InlineData(0.8f, 0, 0)]
    [InlineData(0.8f, 0.5f, 0.4f)]
    [InlineData(0.8f, 1, 0.8f)]
    [InlineData(1.2f, 0, 1.2f)]
    public void Frames_interpolate_between_steps_except_for_moves_over_a_metre(float moved, float blend, float drawn)
    {
        var wall = AddQuad(Color.White, 2, size: 0.5f);
        // Settles the starting pose, so that the next step has something to interpolate from.
        // Moving 0.8 at a blend of 0.5 is drawn at 0.4, while 1.2 is drawn at the target even at a
        // blend of 0.
        Loop.Step();
        wall.Transform.Position = new Vector3(moved, 0, 2);
        Loop.Step();
        Assert.InRange(RenderedX(blend), drawn - 0.06f, drawn + 0.06f);
    }

    [Fact]
    public void What_has_moved_while_hidden_appears_in_its_new_place()
    {
        var wall = AddQuad(Color.White, 2, size: 0.5f);
        Loop.Step();
        wall.Object.SetActive(false);
        wall.Transform.Position = new Vector3(0.8f, 0, 2);
        Loop.Step();
        wall.Object.SetActive(true);
        Loop.Step();
        // Interpolating from the pose before hiding would draw the quad at 0.4 instead of 0.8.
        Assert.InRange(RenderedX(blend: 0.5f), 0.74f, 0.86f);
    }

    [Fact]
    public void Pending_look_input_turns_the_view_at_once_along_with_the_cameras_children()
    {
        var wall = AddQuad(Color.White, 2, size: 0.3f);
        Loop.Step();
        Loop.Step();
        _screen.PendingLookDegrees = new Vector2(10, 0);
        // Turning right by 10 degrees shifts a quad 2 metres ahead to the left by 2 * tan 10° =
        // 0.35 metres.
        Assert.InRange(RenderedX(0.5f), -0.42f, -0.28f);

        // As a child of the camera, the quad turns with the view and stays in the middle.
        wall.Transform.SetParent(Camera.Main!.Transform);
        Loop.Step();
        Assert.InRange(RenderedX(0.5f), -0.04f, 0.04f);
    }

    /// <summary>The rendered x position, in metres, of the white quad two metres ahead.</summary>
    float RenderedX(float blend)
    {
        _screen.Draw(blend);
        var image = _screen.Read();
        // Takes the columns of the middle row that are almost white. If the quad isn't in the
        // picture, Average throws on the empty array and the test fails.
        var lit = Enumerable.Range(0, 64).Where(x => image[x, 32].G > 0.99f && image[x, 32].B > 0.99f).ToArray();
        // Turns the mean column into -1 to 1 and scales it by half the view's width at 2 metres. A
        // mean column of 40 gives 8.5 / 32 * 1.53 = 0.41. One pixel is 0.048 metres wide, a little
        // less than the tolerance of 0.06 in the tests.
        return ((float)lit.Average() + 0.5f - 32) / 32 * 2 * MathF.Tan(37.5f * Maths.DegToRad);
    }

    [Fact]
    public void Fog_hides_distant_world_geometry_but_never_a_menu()
    {
        var weather = new Weather { FogDistance = 5, FogLength = 10, Fog = new Color(0, 1, 0), MistHeight = -100 };
        SceneObject.Create("Map").Add(new Surroundings { Weather = weather });
        Steps(1);
        var wall = AddQuad(new Color(1, 0, 0), 3);
        AssertColor(new Color(1, 0, 0), CenterPixel());
        // 30 metres is well past 5 + 10, the fog's distance and length together, whereas the 3
        // metres before were short of its beginning.
        wall.Transform.Position = new Vector3(0, 0, 30);
        AssertColor(new Color(0, 1, 0), CenterPixel());
        wall.Pass = Pass.Menus;
        AssertColor(new Color(1, 0, 0), CenterPixel());
    }

    [Theory]
    [InlineData(0, 0)]
    [InlineData(130, 40)]
    public void A_painted_sky_looks_like_the_sky_that_is_drawn(float yaw, float up)
    {
        var weather = new Weather { SunYaw = 10, SunElevation = 20 };
        weather.Apply();
        Camera.Main!.Transform.LocalEuler = new Vector3(-up, yaw, 0);
        _screen.Draw();
        var sky = _screen.Read();
        var window = AddQuad(Color.White, 0);
        window.Materials = [new Material("Gate", Color.White) { Shader = "WarpGate", TwoSided = true }];
        window.Values.Set("_SeeThroughCubemap", weather.PaintSky("Painted", 128));
        // The camera stands at the origin, so its forward vector is also the point one metre ahead
        // of it. The window there covers the sky that was read before.
        window.Transform.Pose = new Pose(Camera.Main.Transform.Forward, Camera.Main.Transform.Rotation);
        _screen.Draw();
        var painted = _screen.Read();
        // Guards the comparison below, which two plain pictures of one colour would pass without
        // proving anything.
        Assert.True(sky.Pixels.Distinct().Count() > 20);
        Assert.InRange(sky.Pixels.Zip(painted.Pixels).Count(p => Math.Abs(p.First - p.Second) > 8), 0, 100);
    }

    [Fact]
    public void Each_row_of_the_grading_matrix_mixes_one_output_channel()
    {
        AddQuad(new Color(0.2f, 0.8f, 0.4f), 3);
        // The first row makes the new red 0 * red + 1 * green = 0.8. Read by columns instead, the
        // matrix would give a red of 0 and a green of 1.
        var redFromGreen = Matrix4x4.Identity with { M11 = 0, M12 = 1 };
        ValueStore.Global.Set("No_Post_Effect", 0);
        ValueStore.Global.Set("ColorGradientMixerMatrix", redFromGreen);
        // The matrix alone changes nothing; the rate set next turns it on.
        AssertColor(new Color(0.2f, 0.8f, 0.4f), CenterPixel());
        ValueStore.Global.Set("ColorGradientRate", 1);
        AssertColor(new Color(0.8f, 0.8f, 0.4f), CenterPixel());
    }

    [Fact]
    public void Objects_outside_the_view_still_cast_shadows()
    {
        new Weather { SunElevation = 45, SunYaw = 0 }.Apply();
        Camera.Main!.Transform.LocalEuler = new Vector3(90, 0, 0);
        Put(new Vector3(0, -3.5f, 0), new Vector3(20, 1, 20));
        var inSun = CenterPixel();
        // The roof is 1.5 above the floor's top at -3 and 1.5 to the side, so a sun at 45 degrees
        // throws its shadow onto the centre pixel, which the roof itself doesn't cover.
        var roof = Put(new Vector3(0, -1.5f, 1.5f), new Vector3(1, 0.1f, 1));
        Assert.True(CenterPixel().R < inSun.R * 0.8f);
        // Proves that the darkening came from the shadow and not from the roof's presence.
        roof.CastsShadow = false;
        AssertColor(inSun, CenterPixel());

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

    /// <summary>
    /// Reads no pixels: the test passes if one picture with a quad for each shader file but Common
    /// is drawn without an exception.
    /// </summary>
    [Fact]
    public void Every_shader_draws()
    {
        foreach (var file in Directory.GetFiles(Path.Combine(AppContext.BaseDirectory, "Shaders")))
            if (Path.GetFileNameWithoutExtension(file) is var name and not "Common")
                AddQuad(Color.White, 5, r => r.Materials = [new Material(name, Color.White) { Shader = name }]);
        _screen.Draw();
    }

    [Fact]
    public void A_steady_frame_allocates_nothing()
    {
        new Weather().Apply();
        AddQuad(Color.White, 5);
        AddQuad(Color.Black, 6, r => r.Materials[0].TwoSided = true);
        AddQuad(Color.White, 4, blend: Blend.Transparent);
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
        // The first frames may still allocate while buffers grow and code is compiled, so only the
        // second sixty are measured. The counter covers this thread alone.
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
